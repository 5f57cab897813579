/*
 * Packs and unpacks whole buffers with zlib. Both directions run the same loop: feed hands over
 * input, makeRoom provides space for output, one zlib call moves both on, and `used` is read from
 * where it stopped writing. zlib counts in 32 bits, so larger buffers pass through in portions.
 */
#include "engine/assets/Deflate.hpp"

#include <zlib.h>

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <string>

namespace {

using Stream = std::unique_ptr<z_stream, int (*)(z_stream*)>;

constexpr std::size_t FirstRoom = 4096;

void check(int result, int wanted, const char* doing) {
  if (result != wanted) throw std::runtime_error(std::string(doing) + " failed: " + zError(result));
}

void feed(z_stream& stream, ByteView& input) {
  if (stream.avail_in > 0 || input.empty()) return;
  const std::size_t count = std::min<std::size_t>(input.size(), UINT32_MAX);
  stream.next_in = const_cast<Bytef*>(input.data());
  stream.avail_in = uInt(count);
  input = input.subspan(count);
}

// Gives the stream the free end of the output, which is made larger first when there is none.
void makeRoom(z_stream& stream, Bytes& output, std::size_t& used, std::size_t most) {
  if (used == output.size()) output.resize(std::min(most, std::max(FirstRoom, 2 * used)));
  stream.next_out = output.data() + used;
  stream.avail_out = uInt(std::min<std::size_t>(output.size() - used, UINT32_MAX));
}

// A gzip file may be several in a row.
bool startsMember(const z_stream& stream) {
  return stream.avail_in >= 2 && stream.next_in[0] == 0x1F && stream.next_in[1] == 0x8B;
}

}  // namespace

Bytes Deflate(ByteView bytes, DeflateFormat format) {
  z_stream state{};
  check(deflateInit2(&state, Z_DEFAULT_COMPRESSION, Z_DEFLATED, int(format), 8, Z_DEFAULT_STRATEGY), Z_OK,
        "compression");
  // Frees zlib's inner state also when a check throws. zlib keeps a pointer back to `state`, which
  // therefore must not be moved.
  const Stream stream(&state, &deflateEnd);
  Bytes output;
  std::size_t used = 0;
  for (int result = Z_OK; result != Z_STREAM_END;) {
    feed(state, bytes);
    makeRoom(state, output, used, SIZE_MAX);
    // `bytes` is empty once the last portion is with zlib. From then on Z_FINISH has to be passed
    // until the end is written.
    result = deflate(&state, bytes.empty() ? Z_FINISH : Z_NO_FLUSH);
    if (result != Z_STREAM_END) check(result, Z_OK, "compression");
    used = std::size_t(state.next_out - output.data());
  }
  output.resize(used);
  return output;
}

Bytes Inflate(ByteView bytes, DeflateFormat format, std::size_t most) {
  z_stream state{};
  check(inflateInit2(&state, int(format)), Z_OK, "decompression");
  const Stream stream(&state, &inflateEnd);
  Bytes output;
  std::size_t used = 0;
  for (int result = Z_OK; result != Z_STREAM_END;) {
    feed(state, bytes);
    // One byte beyond the limit is enough to notice too much data. With `most` at 10000 the output
    // grows to 4096, 8192 and 10001 bytes.
    makeRoom(state, output, used, most + 1);
    result = inflate(&state, Z_NO_FLUSH);
    // Data that is cut off ends here: with nothing left to read, zlib returns Z_BUF_ERROR.
    if (result != Z_STREAM_END) check(result, Z_OK, "decompression");
    used = std::size_t(state.next_out - output.data());
    if (used > most) throw std::runtime_error("more compressed data than " + std::to_string(most) + " bytes");
    // The reset returns Z_OK, so the loop goes on and the next member's bytes follow in the same
    // output. Other bytes after the end are ignored.
    if (result == Z_STREAM_END && format == DeflateFormat::GZip && startsMember(state)) result = inflateReset(&state);
  }
  output.resize(used);
  return output;
}
