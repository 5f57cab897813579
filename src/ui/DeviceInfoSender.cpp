/*
 * Gathers the lowest, highest and mean frame rate on a device that the tables don't know, and logs
 * them when the component is disabled. OnWake fills the record for such a device and otherwise
 * destroys the component, so the later steps take a filled record as leave to measure.
 */
#include "ui/DeviceInfoSender.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Scenes.hpp"
#include "engine/Tasks.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "gameclient/OptionData.hpp"
#include "tables/TableFile.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Clubs.hpp"

COMPONENT(DeviceInfoSender)

namespace {

bool isUnknown(const DeviceFacts& device) {
  const auto supports = [&](const char* version) {
    return device.GraphicsDeviceVersion.find(version) != std::string::npos;
  };
  // A graphics version that names neither of these is unknown, whatever the tables hold.
  if (!supports("OpenGL ES 3.2") && !supports("Metal")) return true;
  const auto devices = TheTables().DeviceOption();
  const auto chipsets = TheTables().ChipsetOption();
  // One table that knows the device is enough, and a table that isn't there counts as knowing it.
  return devices && chipsets && !devices->Contains(device.Model) && !chipsets->Contains(device.GraphicsDeviceName);
}

}  // namespace

void DeviceInfoSender::OnWake() {
  const DeviceFacts& device = Host<DeviceFacts>();
  _counter = SceneObject::FindFirst<FPSCounter>();
  if (!_counter || !isUnknown(device)) return Destroy();
  DeviceInfo& info = _info.Emplace();
  info.DeviceModel = device.Model;
  info.GraphicsDeviceName = device.GraphicsDeviceName;
  info.GraphicsDeviceVersion = device.GraphicsDeviceVersion;
  info.SceneName = Scenes::Active().Name();
  info.GraphicOption = OptionData::GetIntValue(OptionData::OptionKey::GraphicOption, 0);
}

void DeviceInfoSender::OnEnable() {
  if (_info) _start = After(1, [this] { StartCollectFps(); });
}

void DeviceInfoSender::OnFrame() {
  if (!_isCollecting || !_counter) return;
  const std::int32_t fps = _counter->FramesPerSec;
  // A minimum below 0 means that no reading has been taken yet.
  _info->MinFps = _info->MinFps < 0 ? fps : std::min(_info->MinFps, fps);
  _info->MaxFps = std::max(_info->MaxFps, fps);
  // A running mean that needs no sum: the first reading is divided by 1 and becomes the mean, so
  // 60 and then 50 give 60 - 10 / 2 = 55.
  _info->AvgFps += (fps - _info->AvgFps) / ++_qty;
}

void DeviceInfoSender::OnDisable() {
  _start.End();
  // When disabled before collecting has begun, it sends nothing and stays, so the next enabling
  // starts the wait again.
  if (_info && _isCollecting) {
    PinewickLog::GolfClientLogger::WebLog(*_info);
    Destroy();
  }
  StopCollectFps();
}

void DeviceInfoSender::collect(bool on) {
  _isCollecting = on && _info;
  _qty = 0;
}
