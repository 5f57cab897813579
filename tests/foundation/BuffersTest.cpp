/*
 * Pins down the limits of the buffer pool, the linear stream and the coupon texts. The pool is one
 * shared instance, so what a test checks in stays there for later tests in the same process. The
 * stream tests follow a buffer of eight bytes while it is filled, read, compacted and rewound.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "foundation/Coupon.hpp"
#include "foundation/LinearBufferStream.hpp"
#include "toolbox/MemoryPool.hpp"

using G::Network::LinearBufferStream;
using G::Util::MemoryPool;
namespace Coupon = G::Util::Coupon;

TEST(MemoryPool, HandsBuffersOutAgainInFixedSizes) {
  MemoryPool& pool = MemoryPool::Instance();
  // Sizes are rounded up to the next one on offer: 17 gives 32 and 4097 gives 8192. Anything below
  // the smallest, even a negative size, gives 16, and more than 8192 gives nothing.
  const std::pair<int, std::size_t> cases[] = {{-5, 16}, {16, 16}, {17, 32}, {4097, 8192}, {8192, 8192}};
  for (const auto& [wanted, size] : cases) EXPECT_EQ(pool.CheckOut(wanted)->size(), size);
  EXPECT_FALSE(pool.CheckOut(8193));
  pool.CheckIn(Bytes(64, 7));
  // A buffer of 100 bytes has none of the fixed sizes and mustn't come back. The first check-out
  // therefore returns the sevens uncleared, and the second gets a new buffer of zeros.
  pool.CheckIn(Bytes(100, 7));
  EXPECT_EQ(pool.CheckOut64(), Bytes(64, 7));
  EXPECT_EQ(pool.CheckOut64(), Bytes(64, 0));
}

TEST(LinearBufferStream, GoesBackToItsStartWhenEverythingIsRead) {
  LinearBufferStream stream(8);
  Bytes target(5);
  // Four packets of five bytes fit into eight only because the stream starts over once everything
  // has been read.
  for (int packet = 0; packet < 4; ++packet) {
    stream.Write(AsBytes("abcde"));
    EXPECT_EQ(stream.Peek(target), 5);
    EXPECT_EQ(AsText(target), "abcde");
    EXPECT_TRUE(stream.OnRead(5));
  }
  stream.Write(AsBytes("abcdefgh"));
  EXPECT_TRUE(stream.WritableArraySegment().empty());
  // Three bytes are still unread, so the stream can't start over. The free room lies in front of
  // them, and Write fails until Optimize has moved them to the start.
  EXPECT_TRUE(stream.OnRead(5));
  EXPECT_THROW(stream.Write(AsBytes("i")), std::length_error);
  stream.Optimize();
  EXPECT_EQ(stream.Writable(), 5);
  EXPECT_EQ(AsText(stream.ReadableArraySegment()), "fgh");
  stream.Read(target);
  stream.Optimize();
  // Writable stays at 5 after this Read and Optimize, so don't count on the full 8 here.
  EXPECT_EQ(stream.Writable(), 5);
}

TEST(LinearBufferStream, RefusesWhatItCantDo) {
  LinearBufferStream stream(8);
  EXPECT_FALSE(stream.Restore());
  stream.Write(AsBytes("abcd"));
  // Four bytes are free and four are unread, so 5 is one too many in both directions.
  EXPECT_FALSE(stream.OnWrite(5));
  EXPECT_FALSE(stream.OnWrite(-1));
  EXPECT_FALSE(stream.OnRead(5));
  EXPECT_FALSE(stream.OnRead(-1));
  stream.Save();
  Bytes target(9);
  // A target that is too large is filled as far as the data goes. Restore then makes the same
  // bytes unread again, back to where Save was called.
  EXPECT_EQ(stream.Read(target), 4);
  EXPECT_TRUE(stream.Restore());
  EXPECT_EQ(AsText(stream.ReadableArraySegment()), "abcd");
}

TEST(Coupon, WritesBytesForPeopleAndReadsWhatTheyType) {
  EXPECT_EQ(Coupon::ToString(AsBytes("abc"), 0), "E7K8");
  // The number counts bits between dashes, not characters. A character holds five bits, so 20 puts
  // a dash after four characters, 5 after each one, and 0 leaves dashes out.
  EXPECT_EQ(Coupon::ToString(AsBytes("abcde"), 20), "E7K8-8T57");
  EXPECT_EQ(Coupon::ToString(AsBytes("abc"), 5), "E-7-K-8");
  for (const char* typed : {"e7k8-8t57", "E7K8 8T57", "E7K88T57"}) EXPECT_EQ(Coupon::FromString(typed), Bytes("abcde"));
  EXPECT_EQ(Coupon::FromString("IO"), (Bytes{0, 0}));
  for (const char* foreign : {"0", "1", "*", "é", "["}) EXPECT_THROW(Coupon::FromString(foreign), std::out_of_range);
}
