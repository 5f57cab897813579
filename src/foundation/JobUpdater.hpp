#pragma once

namespace golf {

// Adds up the time that the steps of a job stand for and tells when whole frames of it have passed.
class JobUpdater {
 public:
  void Init();  // keeps the length of a frame
  void Init(float frameLength);
  // How many frame lengths are over since the last one; always 0 when frames have no length.
  int UpdateAccumTime(float delta);

  float mAccumTime = 0;
  float mAccumFrameTime = 0;
  float mOneFrameLenghth = 0;
};

// The stop mark of a job loop.
class WaitJobStop {
 public:
  bool Break = false;
  bool RunFinish = false;  // whether stopped jobs still get their callbacks

  void Stop(bool runFinish) {
    RunFinish = runFinish;
    Break = true;
  }
  void Start() { Break = false; }
};

}  // namespace golf
