/*
 * Shows one mission with its reward, progress and button, and leads the player to where it can be
 * played. Initialize keeps the mission and its table row and derives _state from them; showButton
 * draws that state, and a later click acts on it. SetAdbuttonState reads the state as well, so it
 * has to come after Initialize. MissionDestination turns the code of the row into a menu, and a
 * depth or tab within it.
 */
#include "screens/progress/UiMissionView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Layout.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "screens/bag/EquipModel.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/progress/UiMissionPopup.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/VideoReward.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Missions.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiMissionView, "Home/Mission")

using enum UiMissionView::MissionViewButtonState;

void UiMissionView::OnWake() {
  Listen(button->Clicked, [this] {
    // The state is read at the click, not when the listener is added. DirectGo is set in the same
    // call that sets _row, so the row is there; the remaining states do nothing.
    if (_state == CanGet) return ask(false);
    if (_state == DirectGo) MissionDestination::Go(_row->MoveValue);
  });
  Listen(adButton->Clicked, [this] {
    // The video may end after this view is gone, so the callback holds a Ref and tests it instead
    // of using a bare this.
    VideoReward::Offer("daily_mission", [self = Ref(*this)] {
      if (self) self->ask(true);
    });
  });
}

void UiMissionView::ask(bool withVideo) const {
  // For a weekly mission withVideo has no effect.
  if (_isWeekly) return ClientNetworkManager::RequestWeeklyMissionReward(_mission.SlotId);
  ClientNetworkManager::RequestDailyMissionReward(_mission.SlotId, withVideo);
}

bool UiMissionView::Initialize(const PinewickCommon::DayWeekMission& mission, bool isWeekly) {
  const auto missions = TheTables().TbDayweekMissionEx();
  const auto row = missions ? missions->GetMissionTableById(mission.MissionId) : nullptr;
  // Nothing has been changed yet at this point, so a failed call leaves the earlier mission in
  // place.
  if (!row) return false;
  _mission = mission;
  _isWeekly = isWeekly;
  _row = row;
  rewardIcon->Sprite = RewardLook::Picture({REWARD_TYPE(row->RewardType), row->RewardSubtype, row->RewardValue});
  rewardText->SetText(tblStringEx::ToKMB(row->RewardValue));

  enum { Numbers, Ranks };
  const std::string text = GameText(row->MissionDesc.OrEmpty());
  if (row->DescType == Numbers) description->SetText(FormatText(text, row->MissionValue, row->MissionSubtype));
  if (row->DescType == Ranks) {
    description->SetText(
        FormatText(text, tblStringEx::GetRankText(row->MissionValue), tblStringEx::GetRankText(row->MissionSubtype)));
  }
  // The divisor is at least 1, so a row with a MissionValue of 0 doesn't divide by zero.
  gauge->SetFill(float(mission.Amount) / float(std::max(row->MissionValue, 1)));
  // Progress past the goal is cut: 12 of 10 reads 10/10.
  gaugeText->SetText(FormatText("{0}/{1}", std::min(mission.Amount, row->MissionValue), row->MissionValue));

  // IsRewarded counts just for a reached goal. 5 of 5 and not rewarded gives CanGet; 3 of 5 gives
  // DirectGo if the row has DirectMove, else CantDirectGo.
  if (mission.Amount >= row->MissionValue) {
    _state = mission.IsRewarded ? AlreadyRewarded : CanGet;
  } else {
    _state = row->DirectMove ? DirectGo : CantDirectGo;
  }
  showButton();
  return true;
}

void UiMissionView::showButton() {
  const bool isHome = SceneControler::IsIn(SCENE_TYPE::HOME);
  completeMask->SetActive(_mission.IsRewarded);
  button->SetActive(!_mission.IsRewarded);
  // Going somewhere needs the menu of the home scene, so that button is dead elsewhere. A reward
  // can be taken in any scene.
  button->SetInteractable(_state == CanGet || (_state == DirectGo && isHome));
  buttonText->SetTerm(_state == DirectGo ? "MISSIONBOARD_BUTTON_GO" : "MISSIONBOARD_BUTTON_GET");
  // Without a place to go to there is only a word, for what will be taken here.
  const bool isBare = _state == CantDirectGo;
  button->Image().Sprite = {isBare ? "clear" : ""};
  buttonText->Color = isBare ? Color{0.5f, 0.5f, 0.5f, 1} : Color{1, 1, 1, 1};
  // When several views are filled in turn, the last one with a reward to take ends up in front.
  if (_state == CanGet) Object().SetIndex(0);
  if (_state == AlreadyRewarded) Object().SetIndex(-1);
}

void UiMissionView::SetAdbuttonState(bool show) {
  const bool isOffered = show && (_state == DirectGo || _state == CantDirectGo);
  adButton->SetActive(isOffered);
  // Both cases are placed, so the button gets its old place back when the offer goes.
  Layout::Place(button->Object(), isOffered ? "top right 13 4 135 54" : "right 13 0 135 73");
}

// --- Where to play a mission

void MissionDestination::Go(std::int32_t moveValue) {
  using enum UiMenu_HomeModel::SelectDepth;
  struct Place {
    std::int32_t MoveValue;
    MenuType Menu;
    Maybe<UiMenu_HomeModel::SelectDepth> Depth;
    Maybe<EquipCategory> Tab;
  };
  static const Place places[] = {{1, MenuType::Home},
                                 {2, MenuType::Home, ModeSelect},
                                 {3, MenuType::Home, OneVsOne},
                                 {4, MenuType::Home, FreeForAll},
                                 {5, MenuType::Home, ModeSelect},
                                 {6, MenuType::Event},
                                 {7, MenuType::Bag, {}, EquipCategory::Clubs},
                                 {8, MenuType::Shop},
                                 {9, MenuType::Bag, {}, EquipCategory::Balls}};
  const Ref<UiHomeMenuSelector>& menu = UiHomeMenuSelector::Instance();
  // Without the home menu nothing happens, and the popup stays open. With it the popup closes,
  // even for a code that isn't in the list.
  if (!menu) return;
  UiMissionPopup::Close();
  const auto place = std::ranges::find(places, moveValue, &Place::MoveValue);
  if (place == std::end(places)) return;
  const bool isThere = menu->CurrentMenu() == place->Menu;
  if (place->Depth) {
    // The depth goes into the model before any move. Code 3 on the home menu sets OneVsOne and
    // moves there directly; from the shop it sets OneVsOne and then opens the home menu below.
    TheModels().SafeResolve<UiMenu_HomeModel>()->SetNextDepth(*place->Depth);
    if (isThere) return menu->MoveDirectByModelNextDepth();
  }
  if (!isThere) menu->OnMenuItemSelectedImple(place->Menu);
  if (place->Tab) TheModels().SafeResolve<EquipModel>()->SetEquipCategory(*place->Tab);
}
