#pragma once

#include <vector>

#include "engine/ui/Image.hpp"

// How well the line to the battle server is.
class UiNetworkIcon : public Component {
 public:
  std::vector<Sprite> mIconSprites{16};  // receiving * 4 + sending
  Ref<Image> mIconImage;
  FIELDS(mIconSprites, mIconImage)

  void OnWake() override;
  void OnFrame() override;

 private:
  int state() const;  // the number of the picture to show; below 1 none
};

// Says that the device is off the net.
class UiNetworkDisconnectChecker : public Component {
 public:
  Ref<SceneObject> disconnectIcon;
  float waitTime = 1;  // seconds without a net before it shows, and the least that it stays
  FIELDS(disconnectIcon, waitTime)

  void OnWake() override { disconnectIcon->SetActive(false); }
  void OnFrame() override;

 private:
  float _timer = 0, _shown = 0;
};
