/*
 * Throws randomly damaged bytes at six readers and accepts both an answer and a std::exception.
 * Results are dropped, since only crashes and other foul play with memory matter here.
 */
#include <gtest/gtest.h>

#include <functional>
#include <sstream>

#include "engine/assets/Deflate.hpp"
#include "engine/maths/Random.hpp"
#include "engine/text/Base64.hpp"
#include "foundation/Base62.hpp"
#include "foundation/Coupon.hpp"
#include "foundation/XXTea.hpp"
#include "toolbox/Ini.hpp"

// Whatever bytes a reader gets, it must answer or refuse them. The sanitizers watch for anything else.
TEST(DamagedInput, IsAnsweredOrRefused) {
  const G::Util::XXTea cipher{G::Util::KeyWords{1, 2, 3, 4}};
  const std::function<void(const Bytes&)> readers[] = {
      [&](const Bytes& bytes) { cipher.Decrypt(bytes); },
      [](const Bytes& bytes) { Inflate(bytes, DeflateFormat::GZip, 100'000); },
      [](const Bytes& bytes) { FromBase64(AsText(bytes)); },
      [](const Bytes& bytes) { G::Util::Base62::FromBase62(AsText(bytes)); },
      [](const Bytes& bytes) { G::Util::Coupon::FromString(AsText(bytes)); },
      [](const Bytes& bytes) {
        std::istringstream stream{std::string(AsText(bytes))};
        Ini().Load(stream);
      },
  };
  const Bytes sound[] = {*cipher.Encrypt("some text"), Deflate(AsBytes("some text"), DeflateFormat::GZip),
                         Bytes("Zm9vYmFy"), Bytes("[a]\nb=c\n")};
  // The fixed seed gives the same bytes in each run, so a failure can be repeated.
  Random random(7);
  for (int i = 0; i < 20'000; ++i) {
    Bytes bytes = sound[i % std::size(sound)];
    // Range leaves out its upper end. Eight bytes thus become 0 to 11, which covers both cut data
    // and data with zeros added.
    bytes.resize(std::size_t(random.Range(0, int(bytes.size()) + 4)));
    // Up to three bytes are changed. The check for empty data comes first because there would be
    // no position to pick.
    for (int change = random.Range(0, 4); change > 0 && !bytes.empty(); --change) {
      bytes[std::size_t(random.Range(0, int(bytes.size())))] = std::uint8_t(random.Range(0, 256));
    }
    // Each reader also gets the bytes meant for the others, not just its own format.
    for (const auto& read : readers) {
      try {
        read(bytes);
      } catch (const std::exception&) {
        // The reader has refused the bytes.
      }
    }
  }
}
