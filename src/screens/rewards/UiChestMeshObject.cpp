/*
 * Drives a chest built from flat pictures. Initialize resets it to closed and drops it from above,
 * MakeRoom slides it aside, Unlock flies the key to it, and Open trades the cover for the inside
 * of the lid. OnFrame turns the light and shakes the closed chest by one clock, _age, which
 * Initialize sets back to zero. Falling and sliding share the tween _fall, and both halves of the
 * lid's swing share _lid.
 */
#include "screens/rewards/UiChestMeshObject.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "screens/rewards/RewardLook.hpp"

COMPONENT(UiChestMeshObject)

void UiChestMeshObject::Initialize(std::int32_t chestGrade, bool nearpinChallenge) {
  // Grades count from 1, places from 0. With five pictures, grade 7 gives place 4 and grade 0
  // gives place 0. The upper bound is kept at 0 or more, since std::clamp needs its bounds in
  // order even for an empty list.
  const auto lookOf = [chestGrade](const std::vector<Sprite>& looks) {
    const std::int32_t place = std::clamp(chestGrade - 1, 0, std::max(std::int32_t(looks.size()) - 1, 0));
    return looks.empty() ? Sprite() : looks[std::size_t(place)];
  };
  // A swing still under way would go on scaling the lid of the chest that is being closed here.
  _lid.Kill();
  _isOpen = false;
  _age = 0;
  box->Sprite = lookOf(nearpinChallenge ? nearpinBoxes : boxes);
  boxCover->Sprite = lookOf(nearpinChallenge ? nearpinCovers : boxCovers);
  inside->Sprite = lookOf(insides);
  boxCover->SetActive(true);
  boxCover->Object().SetLocalScale(Vector3::One());
  inside->SetActive(false);
  light->SetActive(false);
  key->SetActive(false);
  StopAllCoinParticles();

  _fall.Complete();
  Layout::Place(Object(), "bottom 0 140 280 280 | middle 0 -60 280 280");
  RectTransform& rect = RectTransform::Of(*this);
  // The layout sets the resting place, which is read back before the chest is lifted 900 units
  // above it to fall.
  const Vector2 ground = rect.AnchoredPosition();
  constexpr float height = 900;
  rect.SetAnchoredPosition(ground + Vector2{0, height});
  _fall = MoveTo(rect, ground, FallSeconds).SetEase(Ease::OutBounce);
}

// The earlier move is completed first, so that the slide starts from the resting place. Placing
// the chest makes it jump, so the lost x is added back: from 0 to -300 it starts 300 to the right
// of its new place.
void UiChestMeshObject::MakeRoom() {
  _fall.Complete();
  const float before = Object().LocalPosition().x;
  Layout::Place(Object(), "bottom 0 140 280 280 | left 60 -60 280 280");
  RectTransform& rect = RectTransform::Of(*this);
  const Vector2 place = rect.AnchoredPosition();
  rect.SetAnchoredPosition(place + Vector2{before - Object().LocalPosition().x, 0});
  _fall = MoveTo(rect, place, 0.35f).SetEase(Ease::OutCubic);
}

void UiChestMeshObject::Unlock(const Ref<SceneObject>& keys) {
  constexpr float way = 0.55f, turn = 0.3f;
  SceneObject& object = key->Object();
  const Vector3 lock = box->Object().Position();
  key->SetActive(true);
  object.SetLocalRotation({});
  object.SetPosition(keys ? keys->Position() : lock);
  MoveInWorldTo(object, lock, way).SetEase(Ease::InOutCubic);
  // The delay equals the time of the flight, so the key turns only once it is in the lock.
  TurnTo(object, {0, 0, -90}, turn).SetDelay(way);
}

// Swings the lid up: from the front it gets lower, and then shows its other side.
void UiChestMeshObject::Open() {
  // A second call does nothing until Initialize closes the chest again.
  if (std::exchange(_isOpen, true)) return;
  key->SetActive(false);
  light->SetActive(true);
  light->Object().SetLocalScale({});
  ScaleTo(light->Object(), Vector3::One(), 0.5f).SetEase(Ease::OutBack);
  swing(*boxCover, 1, 0, 0.08f, Ease::InQuad, [this] {
    boxCover->SetActive(false);
    inside->SetActive(true);
    swing(*inside, 0, 1, 0.3f, Ease::OutBack);
  });
}

void UiChestMeshObject::swing(Image& part, float from, float to, float seconds, Ease ease, Callback<> then) {
  part.Object().SetLocalScale({1, from, 1});
  _lid = ScaleTo(part.Object(), {1, to, 1}, seconds).SetEase(ease).OnComplete(std::move(then));
}

// Shakes a closed chest now and then, as if the goods in it wanted out.
void UiChestMeshObject::OnFrame() {
  _age += Time::Delta();
  constexpr float turn = 14, pause = 1.7f, shake = 0.5f, widest = 4;
  light->Object().SetLocalRotation(Quaternion::Euler(0, 0, _age * turn));
  // The result is above zero only in the last 0.5 s of each 1.7 s, so the first shake lasts from
  // age 1.9 to 2.4. During the fall std::fmod gives a negative number, which also means no
  // shaking. The swing starts at up to 4 degrees and fades to 0 as since reaches 0.5.
  const float since = std::fmod(_age - FallSeconds, pause) - (pause - shake);
  const bool isShaking = !_isOpen && since > 0;
  const float angle = isShaking ? std::sin(since * 40) * widest * (1 - since / shake) : 0;
  for (const Ref<Image>& part : {box, boxCover}) part->Object().SetLocalRotation(Quaternion::Euler(0, 0, angle));
}

void UiChestMeshObject::FireRewardParticle(const Reward& reward) {
  light->Color = RewardLook::Light(reward);
  // A medal colours the light but throws no particles, and a burst from the card before it is
  // ended.
  if (reward.Type == REWARD_TYPE::TOURNAMENT_MEDAL) return StopAllCoinParticles();
  const bool isClub = reward.Type == REWARD_TYPE::CLUB;
  const std::string word =
      isClub ? EnumName(RewardLook::CLUBTYPE(RewardLook::ClubGrade(reward))) : EnumName(reward.Type);
  coinEffect->SetActive(true);
  coinEffect->Play(RewardLook::FindByWord(rewardTextures, word),
                   chestParticleOption.GetRewardAmount(reward.Type, reward.Amount), box->Object().Position(),
                   coinEffectEndPos);
}
