#pragma once

#include "engine/SceneObject.hpp"
#include "engine/shows/Tween.hpp"

// Lets a picture swell and shrink as long as there is something to be taken.
class Swelling {
 public:
  void Show(SceneObject& picture, bool isReady) {
    constexpr float size = 1.15f, seconds = 0.5f;
    _tween.Kill();
    picture.SetLocalScale(Vector3::One());
    if (!isReady) return;
    _tween = ScaleTo(picture, Vector3::One() * size, seconds);
    _tween.SetEase(Ease::InOutQuad).SetLoops(-1, LoopType::Yoyo);
  }

 private:
  Tween _tween;
};
