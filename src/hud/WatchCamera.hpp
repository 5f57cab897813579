#pragma once

#include "engine/Ptr.hpp"
#include "engine/ui/Camera.hpp"

class Player;

// Films one of the others from behind his ball.
class WatchCamera : public Component {
 public:
  Ptr<Player> Watched;

  const Ptr<Texture>& Picture() const { return _camera->Target; }
  void Film(bool on) { _camera->SetEnabled(on); }

  void OnWake() override;
  void OnLateFrame() override;

 private:
  Ref<Camera> _camera;
};
