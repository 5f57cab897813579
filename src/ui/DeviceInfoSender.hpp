#pragma once

#include "engine/Component.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ref.hpp"
#include "engine/Signal.hpp"
#include "foundation/LogRecords.hpp"
#include "ui/FPSCounter.hpp"

// Reports once how smoothly a scene runs on a device for which the tables have no graphic option. The first second
// after the scene appears doesn't count.
class DeviceInfoSender : public Component {
 public:
  void OnWake() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

  void StartCollectFps() { collect(true); }
  void StopCollectFps() { collect(false); }

 private:
  void collect(bool on);

  Ref<FPSCounter> _counter;
  Maybe<DeviceInfo> _info;  // only when the device is to be measured
  Subscription _start;
  bool _isCollecting = false;
  int _qty = 0;
};
