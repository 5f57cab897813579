/*
 * Rolls a reel of profile pictures while a player is awaited and stops it on that player. The
 * controller draws four faces and hands them to Initialize, which builds the slots and sets the
 * reel moving. OnFrame then shifts the slots and turns the list round as the lowest one drops out.
 * StopSlotMachine writes the player into the top slot and marks it as _stopSlot; once that slot
 * reaches the middle, OnFrame calls InstantStop. Until a player has been given, InstantStop does
 * nothing.
 */
#include "hud/UiSlotMachine.hpp"

#include <algorithm>

#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/maths/Random.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Texture.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbProfileEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ProfileTextureContainer.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(SlotMachineSlot, "Matching/Slot", "Matching/SmallSlot")
COMPONENT(UiSlotMachine)
COMPONENT(UiSlotMachineController, "Matching/Place", "Matching/SmallPlace")

void SlotMachineSlot::SetSprite(const Sprite& face) {
  uiGolfUserProfile->profile->Texture =
      Ptr<Texture>::Make(Texture{face.Name, Math::ToInt(face.Size.x), Math::ToInt(face.Size.y)});
}

float SlotMachineSlot::Height() const { return RectTransform::Of(*this).Size().y; }

// --- The reel

void UiSlotMachine::Initialize(const std::vector<Sprite>& faces) {
  // The list is emptied before the slots are destroyed, so it never holds slots that are gone.
  for (const Ref<SlotMachineSlot>& slot : std::exchange(_slotList, {})) slot->Object().Destroy();
  _stopSlot = nullptr;
  nameText->SetText("");
  trophyText->SetText("");
  trophyFrame->SetActive(false);
  entreeFeeObject->SetActive(false);
  const auto& pictures = CommonResourceContainer::Instance();
  for (const Sprite& face : faces) {
    SlotMachineSlot& slot = slotTemplate.Make(slotParents.Get());
    slot.SetSprite(face);
    if (slot.uiGolfUserProfile->nationIcon && pictures) {
      slot.uiGolfUserProfile->nationIcon->Sprite = pictures->GetRandomNationFlagIcon();
    }
    _slotList.push_back(slot);
  }
  _rolled = 0;
  place();
  // An empty reel must stand still, because OnFrame takes the front slot without asking whether
  // there is one.
  _state = _slotList.empty() ? State::Stop : State::Moveing;
}

void UiSlotMachine::place() {
  for (std::size_t i = 0; i < _slotList.size(); ++i) {
    // With a height of 200 and _rolled at 50, the slots stand at -50, 150, 350 and 550.
    _slotList[i]->Object().SetLocalPosition({0, _slotList[i]->Height() * float(i) - _rolled, 0});
  }
}

void UiSlotMachine::OnFrame() {
  if (_state == State::Stop) return;
  const float step = rotateSpeed * Time::Delta(), height = _slotList.front()->Height();
  _rolled += step;
  // A long frame may pass several slots: with a height of 200, a _rolled of 450 turns the list
  // twice and leaves 50. Without the test for a height above 0 the loop would never end.
  while (height > 0 && _rolled > height) {
    _rolled -= height;
    std::ranges::rotate(_slotList, _slotList.begin() + 1);  // what has gone out below comes in again above
  }
  place();
  // A frame can carry the slot slightly past the middle, so one step on either side counts as
  // there. At 1100 units a second, a frame of 0.02 s makes that 22 units; InstantStop then sets
  // the slot exactly on the middle.
  if (_state == State::StopStart && std::abs(_stopSlot->Object().LocalPosition().y) <= step) InstantStop();
}

void UiSlotMachine::StopSlotMachine(const PinewickRTNetClass::ZRPlayerInfo& player) {
  // Without slots or user details the state stays as it is, so a rolling reel rolls on.
  if (_slotList.empty() || !player.UserDetail) return;
  // The list runs from the lowest up, so the last slot has the longest way left. The name and
  // trophies below appear at once, before the reel has stopped.
  _stopSlot = _slotList.back();
  _stopSlot->uiGolfUserProfile->SetUserSocialDetail(*player.UserDetail);
  nameText->SetText(Verbatim(player.UserDetail->Nickname.OrEmpty()));
  trophyText->SetText(std::to_string(player.TotalTrophy));
  trophyFrame->SetActive(true);
  if (const auto& pictures = CommonResourceContainer::Instance()) {
    trophyFrame->Sprite = pictures->GetProfileTrophyFrame(player.UserDetail->PhotoFrameId);
  }
  _state = State::StopStart;
}

void UiSlotMachine::InstantStop() {
  if (!_stopSlot) return;
  _state = State::Stop;
  // The other slots are only hidden. The next Initialize destroys them and makes new ones.
  for (const Ref<SlotMachineSlot>& slot : _slotList) slot->SetActive(slot == _stopSlot);
  _stopSlot->Object().SetLocalPosition({});
}

void UiSlotMachine::SetEntreeFee(std::int32_t value) {
  entreeFeeObject->SetActive(value > 0);
  entreeFeeText->SetParameter("0", tblStringEx::ToKMB(value));
}

void UiSlotMachine::SetRandomProfile() {
  const auto& built = DummyResourceContainer::Instance();
  std::vector<Sprite> faces = built ? built->DummyProfileImages() : std::vector<Sprite>();
  ShuffleList(faces, 0);
  // If there are fewer pictures than slots, the remaining slots keep theirs.
  for (std::size_t i = 0; i < std::min(faces.size(), _slotList.size()); ++i) _slotList[i]->SetSprite(faces[i]);
}

void UiSlotMachine::ShuffleList(std::vector<Sprite>& faces, std::int32_t seed) {
  // With no faces there is no valid index to draw.
  if (faces.empty()) return;
  constexpr int swaps = 50;
  // The time counts in whole units, so two calls with the same seed within one unit start from the
  // same number.
  Random random(std::uint32_t(seed) + std::uint32_t(Time::SinceSceneLoad()));
  const auto any = [&]() -> Sprite& { return faces[std::size_t(random.Range(0, std::int32_t(faces.size())))]; };
  for (int i = 0; i < swaps; ++i) std::swap(any(), any());
}

Ref<SlotMachineSlot> UiSlotMachine::FindNextSlot() const {
  const auto next = std::ranges::find_if(_slotList, [this](const Ref<SlotMachineSlot>& slot) {
    const float y = slot->Object().LocalPosition().y, height = slot->Height();
    return y >= height - rotateSpeed && y <= 2 * height + rotateSpeed;
  });
  return next == _slotList.end() ? nullptr : *next;
}

// --- What it shows

UiSlotMachineController::Face UiSlotMachineController::FaceFor(float roll, const Curve& rate) {
  // A missing key counts as time 0, which no roll from 0 upwards is below. A curve with fewer than
  // two keys therefore gives only computer faces.
  const auto until = [&](std::size_t key) { return key < rate.Keys.size() ? rate.Keys[key].Time : 0; };
  // With the default keys, a roll of 0.02 gives League, 0.05 gives Guest and 0.5 gives Computer. A
  // roll equal to a key's time belongs to the next kind.
  return roll < until(1) ? Face::League : roll < until(2) ? Face::Guest : Face::Computer;
}

namespace {

std::vector<Sprite> leagueFaces() {
  const auto& built = DummyResourceContainer::Instance();
  const auto table = TheTables().ProfileTextureData();
  const std::vector<std::int32_t>* icons = table ? table->GetLeagueIconsIdxList(2) : nullptr;
  std::vector<Sprite> faces;
  if (!built || icons == nullptr) return faces;
  for (const std::int32_t icon : *icons) {
    const auto row = FindRow(table->TableData(), icon);
    // Icons without a row or a picture are left out, so the list may be shorter than the table's,
    // or empty.
    if (const Sprite face = row ? built->GetExtraProfileImages(row->PictureId.OrEmpty()) : Sprite()) {
      faces.push_back(face);
    }
  }
  return faces;
}

Sprite guestFace() {
  const auto& photos = ProfileTextureContainer::Instance();
  return photos ? Sprite{photos->DefaultProfileImage()->Name} : Sprite();
}

}  // namespace

void UiSlotMachineController::StartSlotMachine(std::int32_t slotIdx) {
  constexpr int count = 4;
  const auto& built = DummyResourceContainer::Instance();
  const std::vector<Sprite> league = leagueFaces();
  const std::vector<Sprite> computers = built ? built->DummyProfileImages() : std::vector<Sprite>();
  // The last key's time is the upper end of the roll, so the kinds share out that span whatever
  // its length.
  const float most = profilePictureRandomRate.Keys.empty() ? 0 : profilePictureRandomRate.Keys.back().Time;

  // The added 1 keeps the second factor from being 0 at the start of the count, when each place
  // would otherwise get the seed 0.
  Random random(std::uint32_t(slotIdx) * std::uint32_t(Time::Game().TotalSeconds() + 1));
  std::vector<Sprite> faces;
  for (int i = 0; i < count; ++i) {
    const Face kind = FaceFor(random.Range(0.0f, most), profilePictureRandomRate);
    const std::vector<Sprite>& pool = kind == Face::League ? league : computers;
    // An empty pool falls back to the guest's face, which also keeps the draw below from indexing
    // an empty list.
    const bool isGuest = kind == Face::Guest || pool.empty();
    faces.push_back(isGuest ? guestFace() : pool[std::size_t(random.Range(0, std::int32_t(pool.size())))]);
  }
  slotMachine->Initialize(faces);
}
