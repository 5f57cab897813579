/*
 * Looks up a formatter by the run-time type of a message, writes the message through it and reads
 * the bytes back.
 */
#include <gtest/gtest.h>

#include "protocol/game/Protocol.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/norvik/Protocol.hpp"
#include "serialization/Union.hpp"
#include "support/Hex.hpp"
#include "toolbox/PinewickResolver.hpp"

using Pinewick::Resolvers::PinewickResolver;

TEST(PinewickResolver, FormatsATypeThatIsOnlyKnownAtRunTime) {
  const auto* formatter = PinewickResolver::GetFormatter(typeid(PinewickGame::ErrorRes));
  ASSERT_TRUE(formatter);
  Writer out;
  const PinewickGame::ErrorRes error(PinewickGame::Result::LackGem);
  // The formatter gets a bare address, so the object must be of the very type that was looked up.
  formatter->Write(out, &error);
  const Bytes bytes = out.Take();
  EXPECT_EQ(ToHex(bytes), "92 63 d1 fc 17");

  Reader in(bytes);
  PinewickGame::ErrorRes read;
  formatter->Read(in, &read);
  EXPECT_EQ(read.Result, PinewickGame::Result::LackGem);

  // Two types that share the name ErrorRes must not share a formatter, so the namespace counts.
  EXPECT_NE(formatter, PinewickResolver::GetFormatter(typeid(NorvikGame::ErrorRes)));
  EXPECT_FALSE(PinewickResolver::GetFormatter(typeid(std::int32_t)));
}
