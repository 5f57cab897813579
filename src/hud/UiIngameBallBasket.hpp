#pragma once

#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Image.hpp"
#include "foundation/SingletonMono.hpp"

// At the first shot of a hole a basket with the player's balls slides in, one flies to the button of the ball, and the
// basket goes.
class UiIngameBallBasket : public SingletonMono<UiIngameBallBasket> {
 public:
  static constexpr int Slots = 9;

  std::vector<Ref<RawImage>> balls{Slots};
  Ref<SceneObject> basketObject;
  Ref<SceneObject> basketRightPos, basketCenterPos, basketLeftPos;
  Ref<RawImage> movedBall;
  OptionalRef<SceneObject> target;  // where the ball flies to
  float appearTime = 0.5f, stopTime = 0.5f, disappearTime = 0.5f, ballMoveTime = 0.5f;
  float earlyEndOffset = 0.05f;  // the ball is gone just before it is there
  FIELDS(balls, basketObject, basketRightPos, basketCenterPos, basketLeftPos, movedBall, target, appearTime, stopTime,
         disappearTime, ballMoveTime, earlyEndOffset)

  void Initialize(std::int32_t ball);
  void PlayAnim();
  void ResetDirection();  // ends the basket's way

  // The last slots are filled. The first of these is the one that flies; Slots for none.
  static int FirstShownSlot(std::int32_t quantity);

  void OnWake() override;
  void OnDisable() override { ResetDirection(); }
  void OnDestroyed() override;

 private:
  std::int32_t quantity() const;
  void showPivot(bool isShown) const;
  Routine show(int first);
  Routine fly(int slot);

  void film(SceneObject& ball);

  std::int32_t _ballid = 0;
  Ref<Camera> _basketCam;  // films the model that all slots show
  RoutineSlot _show, _flight;
};
