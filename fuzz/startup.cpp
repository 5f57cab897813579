/*
 * Fuzzes the reader of patch lists at three depths: plain lines, compressed data and enciphered
 * bytes. A listed name that leads out of the patch folder ends the program.
 */
#include <cstdlib>

#include "engine/assets/Deflate.hpp"
#include "foundation/XXTea.hpp"
#include "foundation/bundles/PatchList.hpp"
#include "fuzz/Reader.hpp"

namespace {

constexpr G::Util::KeyWords Key{1, 2, 3, 4};

void expectInside(const std::string& name) {
  // Resolved as text only: "a/../b" becomes /patch/b and passes, while "../b" becomes /b and
  // aborts. An abort isn't an exception, so readList can't swallow it.
  if (!(std::filesystem::path("/patch") / name).lexically_normal().string().starts_with("/patch/")) std::abort();
}

void readList(ByteView enciphered) {
  try {
    for (const auto& item : G::Network::ReadPatchList(enciphered, Key)) {
      expectInside(item->FileName);
      expectInside(item->ZipName);
    }
  } catch (const std::exception&) {
    // refused
  }
}

// Hardly any damaged list can be deciphered, so the lines are damaged, too.
constexpr FuzzReader Readers[] = {
    [](ByteView text) { readList(*G::Util::XXTea(Key).Encrypt(Deflate(text, DeflateFormat::ZLib))); },
    [](ByteView zlib) { readList(*G::Util::XXTea(Key).Encrypt(zlib)); },
    readList,
};

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  return RunFuzzReader(Readers, data, size);
}
