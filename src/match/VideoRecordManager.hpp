#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

namespace golf {

// Films replays.
class VideoRecordManager : public Singleton<VideoRecordManager> {
 public:
  ENUM_MEMBER(INIT_STATE, std::int32_t, NOT_INIT, PRCESS_INIT, END_INIT)

  void Initialise();  // called once; the service takes its time
  bool CanRecord() const;
  bool StartRecording();
  void StopRecording();
  void DiscardRecording();
  void Save(std::function<void(Maybe<std::string> error)> done);
  void Share();
  Signal<> WhenFailed;  // in the middle of a film, which is lost

  INIT_STATE InitRecord = INIT_STATE::NOT_INIT;

 private:
  void onFailed();

  bool _enableRecodrd = false;
  Subscription _failed;
};

}  // namespace golf
