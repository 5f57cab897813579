#pragma once

#include <array>
#include <deque>
#include <mutex>

#include "engine/Bytes.hpp"
#include "engine/Maybe.hpp"

namespace G::Util {

// A plain object of which there is one for the whole process, for any thread.
template <class T>
class Singleton {
 public:
  static T& Instance() {
    static T instance;
    return instance;
  }
};

// Buffers of ten sizes that are used again instead of being made anew. A buffer keeps what its last user left in it.
class MemoryPool : public Singleton<MemoryPool> {
 public:
  // The smallest buffer that holds so many bytes; nothing above 8192.
  Maybe<Bytes> CheckOut(int size);
  Bytes CheckOut16() { return *CheckOut(16); }
  Bytes CheckOut32() { return *CheckOut(32); }
  Bytes CheckOut64() { return *CheckOut(64); }
  Bytes CheckOut128() { return *CheckOut(128); }
  Bytes CheckOut256() { return *CheckOut(256); }
  Bytes CheckOut512() { return *CheckOut(512); }
  Bytes CheckOut1024() { return *CheckOut(1024); }
  Bytes CheckOut2048() { return *CheckOut(2048); }
  Bytes CheckOut4096() { return *CheckOut(4096); }
  Bytes CheckOut8192() { return *CheckOut(8192); }

  // Takes a buffer back. One of another size is dropped.
  void CheckIn(Bytes buffer);

 private:
  struct Queue {
    std::mutex Lock;
    std::deque<Bytes> Buffers;
  };
  std::array<Queue, 10> _queues;
};

}  // namespace G::Util
