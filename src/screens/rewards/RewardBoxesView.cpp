/*
 * Spreads the player's tour chests over four fixed slots and draws each slot from a box model of
 * its own. fill() gives every box a chest or a blank one, an unlock answer goes to the box with
 * the same slot id, and a BoxView redraws when its box reports a new state or new info. A tap runs
 * from the BoxView through its box model to the popup, which also learns which slot is already
 * being unlocked. What depends on all slots together is decided in RewardBoxesView::update().
 */
#include "screens/rewards/RewardBoxesView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Chests.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/OpenBoxPopupViewModel.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(BoxView, "Home/ChestSlot")
COMPONENT(RewardBoxesView, "Home/ChestSlots")
HOME_TAB(RewardBoxesView, Home)

using PinewickGame::TourChest;

// --- The slots

RewardBoxesViewModel::RewardBoxesViewModel() {
  const ClientNetworkManager& network = TheNetwork();
  for (Ptr<BoxViewModel>& box : _boxes) {
    box = Ptr<BoxViewModel>::Make();
    // box refers to an element of the fixed array _boxes, not to a copy, so the captured reference
    // outlives the loop and holds as long as this object does.
    _subscriptions += box->WhenBoxClicked.Subscribe([this, &box](std::uint8_t) {
      if (box->State == BoxViewModel::BoxState::EMPTY) return;
      TheModels().SafeResolve<OpenBoxPopupViewModel>()->Show(box, ProcessSlot());
    });
  }
  _subscriptions += network.WhenChestSlotChanged.Subscribe([this](const auto& chests) { fill(chests); });
  _subscriptions += network.WhenUnlockTourChest.Subscribe([this](const auto& answer) {
    for (const Ptr<BoxViewModel>& box : _boxes) {
      // Slot ids are unique among the boxes, so the search ends at the first match. An answer for
      // an unknown slot changes nothing.
      if (box->Info().SlotId == answer->SlotId) return box->Unlock(*answer);
    }
  });
  // Numbers the boxes before the first list arrives, since the unlock handler and BoxView::greet()
  // go by the slot id in Info().
  fill({});
}
RewardBoxesViewModel::~RewardBoxesViewModel() = default;

void RewardBoxesViewModel::fill(const Maybe<std::vector<Maybe<TourChest>>>& chests) {
  const std::vector<TourChest> known = Present(chests);
  for (int i = 0; i < MaxRewardBoxCount; ++i) {
    // Slot ids count from 1 and the array from 0: a chest with SlotId 3 lands in _boxes[2]. A slot
    // that the list doesn't name gets a blank chest carrying only its id, which clears a chest
    // that is gone.
    const auto chest = std::ranges::find(known, i + 1, &TourChest::SlotId);
    TourChest none;
    none.SlotId = std::uint8_t(i + 1);
    _boxes[std::size_t(i)]->SetInfo(chest != known.end() ? *chest : none);
  }
}

std::int32_t RewardBoxesViewModel::ProcessSlot() const {
  for (const Ptr<BoxViewModel>& box : _boxes) {
    if (box->State == BoxViewModel::BoxState::PROGRESS) return box->Info().SlotId;
  }
  return -1;
}

// --- What is seen of the slots

void BoxView::OnWake() {
  // _box is read when the tap comes, not when the listener is set up, so this may run before
  // SetModel().
  Listen(button->Clicked, [this] { _box->BoxClick(); });
}

void BoxView::SetModel(const Ptr<BoxViewModel>& box) {
  _box = box;
  Listen(box->State, &BoxView::show);
  // One chest can take the place of another without a change of state, and its picture, tour and
  // name have to follow as well.
  Listen(box->WhenSetInfo, [this] { show(_box->State); });
  // Time and price are written only here; show() merely decides whether they can be seen.
  Listen(box->LeftSecond, [this](std::int32_t seconds) {
    timerText->SetText(BoxViewModel::TimeToString(seconds, 1));
    diaText->SetText(R"(<sprite="coin_gem" name="gem"> )" + std::to_string(_box->OpenPrice()));
  });
}

void BoxView::show(BoxState state) {
  const TourChest& chest = _box->Info();
  const auto& pictures = CommonResourceContainer::Instance();
  const bool isThere = state != BoxState::EMPTY;
  button->SetInteractable(isThere);
  boxImage->SetActive(isThere);
  if (isThere && pictures) boxImage->Sprite = pictures->GetChestIcon(chest.ChestGrade);
  slotOpened->SetActive(state == BoxState::UNLOCKED);
  lockObject->SetActive(state == BoxState::LOCKED);
  tourText->SetActive(state == BoxState::LOCKED);
  tourText->SetText(FormatText(GameText("TOUR"), chest.TourId));
  chestText->SetActive(state == BoxState::LOCKED);
  chestText->SetText(tblStringEx::GetChestNameByGrade(chest.ChestGrade));
  timerText->SetActive(state == BoxState::LOCKED || state == BoxState::PROGRESS);
  diaText->SetActive(state == BoxState::PROGRESS);
  canOpenText->SetActive(state == BoxState::UNLOCKED);
  rock(state == BoxState::UNLOCKED);
  greet();
}

// A chest that can be opened rocks.
void BoxView::rock(bool rocks) {
  constexpr float degrees = 7;
  _rocking.Kill();
  // The swing starts at -7 degrees, runs to 7 and back without end. A chest at rest has to be set
  // upright, because a killed tween leaves the picture at the angle it had reached.
  boxImage->Object().SetLocalRotation(Quaternion::Euler({0, 0, rocks ? -degrees : 0}));
  if (rocks) {
    _rocking = TurnTo(boxImage->Object(), {0, 0, degrees}, 0.5f).SetEase(Ease::InOutSine).SetLoops(-1, LoopType::Yoyo);
  }
}

void BoxView::OnEnable() {
  // greet() does nothing while the slot is hidden, so a chest that came in the meantime gets its
  // entrance here. Before SetModel() there is no box to greet.
  if (_box) greet();
}

// A chest that the player hasn't seen yet drops into its slot.
void BoxView::greet() {
  if (!IsActive()) return;
  Preferences& device = Host<Preferences>();
  const std::string seen = FormatText("BoxView{0}", _box->Info().SlotId - 1);
  // The mark belongs to the slot, not to the chest: slot 1 uses "BoxView0". It must go when the
  // slot empties, or the next chest there would count as seen and appear without its entrance.
  if (_box->State == BoxState::EMPTY) return device.Delete(seen);
  if (device.Has(seen)) return;
  device.SetText(seen, "a");
  device.Save();
  // Shrinks the picture to nothing, so that the tween has the whole way up to full size.
  boxImage->Object().SetLocalScale({});
  ScaleTo(boxImage->Object(), Vector3::One(), 0.5f).SetEase(Ease::OutBounce);
}

void RewardBoxesView::OnAwake() {
  // Pairs views and models by position, and does so before the listeners below exist, since
  // update() calls SetUnlockable(), which may read the view's box.
  for (std::size_t i = 0; i < std::min(boxes.size(), Model->BoxModels().size()); ++i) {
    boxes[i]->SetModel(Model->BoxModels()[i]);
  }
  for (const Ptr<BoxViewModel>& box : Model->BoxModels()) {
    Listen(box->State, [this](BoxViewModel::BoxState) { update(); });
  }
}

void RewardBoxesView::update() {
  const auto isThere = [](const Ptr<BoxViewModel>& box) { return box->State != BoxViewModel::BoxState::EMPTY; };
  const bool isAny = std::ranges::any_of(Model->BoxModels(), isThere);
  for (const Ref<BoxView>& box : boxes) {
    // Slots appear or vanish together: one chest in slot 3 shows all the slots, and empty ones
    // then mark free places.
    box->SetActive(isAny);
    // A chest in progress anywhere takes the hint to tap from all locked chests, so a change in
    // one slot has to refresh every view.
    box->SetUnlockable(Model->ProcessSlot() < 0);
  }
}
