#pragma once

#include <string>
#include <vector>

// This program once more, beside this one. They talk through its standard input, in both directions; when that ends, it
// isn't needed any more.
class OtherProcess {
 public:
  // What it prints goes into a file of that name among the player's.
  OtherProcess(std::vector<std::string> words, const std::string& output);
  ~OtherProcess();  // within a moment, whatever it is doing
  OtherProcess(const OtherProcess&) = delete;

  bool IsRunning();
  void HangUp() const;  // on any thread; whoever waits for an answer waits no longer
  bool Send(const void* bytes, std::size_t count) const;
  bool Receive(void* bytes, std::size_t count) const;  // waits; false at the end
  bool HasSaid() const;                                // something that can be received without waiting

  // --- In the other process
  static constexpr int Line = 0;
  // From now on this process ends on the spot when the other one does, whatever it is doing. All that it keeps is on
  // the disk already.
  static void EndWithOwner();

 private:
  int _process = 0;
  int _line = -1;
};

// All of them, or false.
bool SendAll(int line, const void* bytes, std::size_t count);
bool ReceiveAll(int line, void* bytes, std::size_t count);
