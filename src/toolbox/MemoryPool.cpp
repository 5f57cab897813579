/*
 * Lends byte buffers from queues that each have their own lock, and knows a returned one by its
 * size alone.
 */
#include "toolbox/MemoryPool.hpp"

namespace G::Util {

namespace {

constexpr std::size_t sizeOf(std::size_t queue) { return std::size_t(16) << queue; }

}  // namespace

Maybe<Bytes> MemoryPool::CheckOut(int size) {
  // Sizes double from 16 to 16 << 9 = 8192, so 100 passes 16, 32 and 64 and stops at index 3, a
  // buffer of 128.
  std::size_t index = 0;
  while (index < _queues.size() && size > int(sizeOf(index))) ++index;
  if (index == _queues.size()) return {};
  auto& [lock, buffers] = _queues[index];
  const std::lock_guard guard(lock);
  if (buffers.empty()) return Bytes(sizeOf(index));
  Bytes oldest = std::move(buffers.front());
  buffers.pop_front();
  return oldest;
}

void MemoryPool::CheckIn(Bytes buffer) {
  for (std::size_t index = 0; index < _queues.size(); ++index) {
    if (buffer.size() != sizeOf(index)) continue;
    const std::lock_guard guard(_queues[index].Lock);
    _queues[index].Buffers.push_back(std::move(buffer));
    return;
  }
}

}  // namespace G::Util
