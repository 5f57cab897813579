#pragma once

#include <string>
#include <vector>

// Runs this program once more, beside this one. The two talk through the new one's standard input, in both directions;
// when that ends, the new one isn't needed any more.
class OtherProcess {
 public:
  // `words` are its command line. What it prints goes into a file of the name `output` among the player's.
  OtherProcess(std::vector<std::string> words, const std::string& output);
  ~OtherProcess();  // ends the process within a moment, whatever that is doing
  OtherProcess(const OtherProcess&) = delete;

  bool IsRunning();
  void HangUp() const;  // can be called on any thread; whoever waits for an answer waits no longer
  bool Send(const void* bytes, std::size_t count) const;
  bool Receive(void* bytes, std::size_t count) const;  // waits for so many bytes; false when the line has ended
  bool HasSaid() const;                                // whether something can be received without waiting

  // --- In the other process
  static constexpr int Line = 0;
  // From now on this process ends on the spot when the other one does, whatever it is doing. All that it keeps is on
  // the disk already.
  static void EndWithOwner();

 private:
  int _process = 0;
  int _line = -1;
};

// Sends all of the bytes, or returns false.
bool SendAll(int line, const void* bytes, std::size_t count);
bool ReceiveAll(int line, void* bytes, std::size_t count);
