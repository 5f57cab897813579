/*
 * Keeps a second ground circle centred on the aim and turns the aim's signals into the circle's
 * size and pulsing opacity. Follow has to come first: until it has stored the aim, OnFrame moves
 * nothing. After that the radius follows changes of scale and the pulse follows changes of mode.
 */
#include "swing/aim/AimCriticalController.hpp"

#include "engine/ComponentKind.hpp"
#include "shot/Simulator.hpp"
#include "swing/AimControler.hpp"
#include "swing/aim/GroundCircle.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(AimCriticalController)

void AimCriticalController::Follow(AimControler& aim) {
  _aim = aim;
  Listen(aim.WhenScaleChanged,
         [this, &aim](float) { root->radius = aim.CircleRadius() * targetCritcalProjectorScaleFactor; });
  Listen(aim.WhenCricitalModeChanged, [this, &aim](AimControler::CRITICAL_MODE mode) {
    using enum AimControler::CRITICAL_MODE;
    const bool aims = aim.mSimulator->mCameraManager->CurState() == PinewickRTNetClass::CAMERA_STATE::AIM_SECOND;
    // A pulse repeats without end, so the old one is killed before another starts; otherwise both
    // would write the same alpha.
    _pulse.Kill();
    root->SetActive(mode != NONE && aims);
    if (mode == READY) pulse(alphaReadyMin, alphaReadyMax);
    if (mode == CRITICAL) pulse(alphaCriticalMin, alphaCriticalMax);
  });
}

void AimCriticalController::OnFrame() {
  if (_aim) root->Object().SetPosition(_aim->CarryPosiotion());
}

void AimCriticalController::pulse(float from, float to) {
  _pulse = Tween::Value(*this, from, to, 1, [this](float alpha) { root->color.a = alpha; })
               .SetEase(Ease::InOutSine)
               .SetLoops(-1, LoopType::Yoyo)
               .SetTimeScale(timeScale);
}
