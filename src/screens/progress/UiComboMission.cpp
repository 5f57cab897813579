/*
 * Shows the combo missions of one grade as a row of steps with a final reward, and lets the player
 * claim the current step or clear it with gems. UiComboMission::Initialize takes the server's
 * record, looks up the missions of its grade and hands them to the total and the step views; the
 * current step opens a board whose buttons send the requests. The answers arrive in receive, which
 * shows the reward and then initializes everything again from the record in the answer.
 * ListenToServer must have been called, or no answer reaches the steps.
 */
#include "screens/progress/UiComboMission.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/ComboMissionManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Missions.hpp"
#include "screens/progress/UiMissionPopup.hpp"
#include "screens/rewards/GrantedChest.hpp"
#include "screens/rewards/OpenBoxRewardItemsView.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "screens/social/UiProfileImageChangeBoard.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Missions.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiExtensions.hpp"

COMPONENT(UiComboMissionDescriptionBoard)
COMPONENT(UiComboMissionView, "Home/ComboMission")
COMPONENT(UiComboMissionTotal)
COMPONENT(UiComboMission)

using golf::TbComboMission;
using PinewickGame::ComboMission;

namespace {

constexpr Color White{1, 1, 1, 1}, Red{1, 0, 0, 1};

void showReward(const Reward& reward, Image& icon, Label& amount) {
  icon.Sprite = RewardLook::Picture(reward);
  amount.SetText(tblStringEx::GetItemAmountText(reward.Type, reward.Amount));
  // Set for every type and not only hidden for boxes, so a label that showed a box before comes
  // back for the next reward.
  amount.SetActive(reward.Type != REWARD_TYPE::BOX);
  amount.Color = RewardLook::AmountColor(reward.Type);
}

void askForReward() { ClientNetworkManager::RequestMissionComboRewardReq(); }

}  // namespace

// --- Words

std::string ComboMissionText::Progress(std::int32_t done, std::int32_t needed) {
  return FormatText("({0}/{1})", done, needed);
}

Reward ComboMissionText::RewardOf(const TbComboMission& mission) {
  return {REWARD_TYPE(mission.RewardType), mission.RewardSubtype, mission.RewardCount};
}

// --- The current mission

void UiComboMissionDescriptionBoard::OnWake() {
  Listen(getRewardButton->Clicked, [this] {
    askForReward();
    forgetNotice();
  });
  Listen(useGemButton->Clicked, &UiComboMissionDescriptionBoard::pay);
  // Follows the balance while the board is open, so the price changes colour as soon as the gems
  // suffice or no longer do. It compares with the _cost that Initialize stored last.
  Listen(TheUser().Gem, [this](std::int32_t gems) { costText->Color = gems >= _cost ? White : Red; });
}

void UiComboMissionDescriptionBoard::Initialize(const TbComboMission& mission, const ComboMission& record) {
  // Order and cost are kept because the buttons and the gem listener run later, when the mission
  // is no longer at hand.
  _order = record.MissionOrder;
  _cost = mission.CompLeteCostValue;
  itemName->SetText(tblStringEx::GetItemName(REWARD_TYPE(mission.RewardType), mission.RewardSubtype));
  description->SetText(ComboMissionManager::Describe(mission) + "\n" +
                       ComboMissionText::Progress(record.MissionCount, mission.CompLeteCount));
  // Exactly one of the two buttons can be used: at 3 of 5 the one that costs gems, at 5 of 5 the
  // one for the reward.
  const bool isCleared = record.MissionCount >= mission.CompLeteCount;
  getRewardButton->SetInteractable(isCleared);
  useGemButton->SetInteractable(!isCleared);
  if (const auto& pictures = CommonResourceContainer::Instance()) {
    costIcon->Sprite = pictures->GetRewardIcon(REWARD_TYPE(mission.CompLeteCostType));
  }
  costText->SetText(tblStringEx::ToKMB(_cost));
  costText->Color = TheUser().Gem >= _cost ? White : Red;
}

// Sends the request only if the balance covers the cost. No gems are taken off here; the answer
// brings the new balance.
void UiComboMissionDescriptionBoard::pay() {
  if (TheUser().Gem >= _cost) {
    ClientNetworkManager::RequestMissionComboClearByCurrencyReq();
    return forgetNotice();
  }
  const auto& scenes = SceneControler::Instance();
  // Without a scene controller the home scene is assumed. There the player is led to the offer for
  // gems, in the result scene he only gets a notice, and in other scenes nothing happens.
  const SCENE_TYPE scene = scenes ? scenes->curScene() : SCENE_TYPE::HOME;
  if (scene == SCENE_TYPE::HOME) ShopSpecialDealGroupViewModel::PopupNotEnoughGem(UiMissionPopup::Close);
  if (scene == SCENE_TYPE::RESULT) NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "NOT_ENOUGH_GEM_TITLE");
}

void UiComboMissionDescriptionBoard::forgetNotice() const {
  PlayerPrefEx::DeletePersonalKey("LastDirectionKey" + std::to_string(_order));
}

// --- A step

static constexpr float originHeight = 92, expandedHeight = 240;

void UiComboMissionView::OnWake() {
  Listen(itemButton->Clicked, [this] { RewardDetails::Show(_reward); });
}

void UiComboMissionView::Initialize(const TbComboMission& mission, const ComboMission& record, bool isLastStep) {
  // Steps below the record's MissionOrder are done, the equal one is current and higher ones are
  // ahead. With MissionOrder 3, steps 1 and 2 are checked, step 3 is expanded with its board, and
  // step 4 is locked. The links join the steps up to the current one.
  const bool isCurrent = mission.DisplayOrder == record.MissionOrder,
             isAhead = mission.DisplayOrder > record.MissionOrder;
  topLink->SetActive(!isAhead && !isCurrent && !isLastStep);
  bottomLink->SetActive(!isAhead && mission.DisplayOrder > 1);
  currentDot->SetActive(!isAhead);
  if (const auto ground = Object().Get<Image>()) ground->Color = mission.DisplayOrder % 2 == 0 ? evenColor : oddColor;
  _reward = ComboMissionText::RewardOf(mission);
  gradeText->SetTerm("COMBO_MISSION_STEP");
  gradeText->SetParameter("0", mission.DisplayOrder);
  lockIcon->SetActive(isAhead || isCurrent);
  selectedIcon->SetActive(isCurrent);
  checkIcon->SetActive(mission.DisplayOrder < record.MissionOrder);
  specialIcon->SetActive(mission.DifficultyLevel > 1);
  showReward(_reward, *itemIcon, *amountText);
  descriptionBoard->SetActive(isCurrent);
  if (isCurrent) descriptionBoard->Initialize(mission, record);
  // A size tween left from before would overwrite the height that is set next, so it is stopped
  // first.
  _height.Kill();
  setBgYSize(isCurrent ? expandedHeight : originHeight);
}

void UiComboMissionView::OnDisable() {
  // Takes the tween straight to its end, so a step hidden halfway does not come back with a height
  // in between.
  if (_height) _height.Complete();
}

void UiComboMissionView::setBgYSize(float height) const {
  LayoutElement& size = Object().GetOrAdd<LayoutElement>();
  size.SetPreferredSize(size.PreferredWidth(), height);
}

void UiComboMissionView::changeSize(float from, float to) {
  // The tween can outlast the view, so it holds a Ref and tests it before each change of height.
  _height = Tween::Value(from, to, 0.3f, [self = Ref(*this)](float height) {
    if (self) self->setBgYSize(height);
  });
  _height.SetEase(Ease::InOutBack);
}

void UiComboMissionView::ChangeSizeToShrink() { changeSize(expandedHeight, originHeight); }
void UiComboMissionView::ChangeSizeToExpand() {
  // Starts from the closed height although Initialize has already set the expanded one, so the
  // step is seen to open. The board grows from almost nothing over the same 0.3 seconds to match.
  changeSize(originHeight, expandedHeight);
  SceneObject& board = descriptionBoard->Object();
  board.SetLocalScale(Vector3::One() * 0.0001f);
  ScaleTo(board, Vector3::One(), 0.3f).SetEase(Ease::InOutBack);
}

// --- The last one of a grade

void UiComboMissionTotal::OnWake() {
  Listen(getRewardButton->Clicked, askForReward);
  Listen(itemButton->Clicked, [this] {
    // Shows all that the club can do, not what this many cards of it are good for.
    if (_reward.Type == REWARD_TYPE::CLUB) _reward.Amount = 0;
    RewardDetails::Show(_reward);
  });
}

void UiComboMissionTotal::Initialize(const TbComboMission& mission, const ComboMission& record, bool isOverMaxGrade) {
  // The final mission comes one place after the ordinary steps, so its order less one is their
  // number. With DisplayOrder 11 and MissionOrder 4 the text reads (3/10); past the highest grade
  // it reads (10/10).
  const std::int32_t steps = mission.DisplayOrder - 1;
  const std::int32_t done = isOverMaxGrade ? steps : record.MissionOrder - 1;
  _reward = ComboMissionText::RewardOf(mission);
  showReward(_reward, *itemIcon, *amountText);
  itemName->SetText(tblStringEx::GetItemName(_reward.Type, _reward.Index));
  // Must come after the name is set above, because for a profile frame it puts the text of the
  // layout row in its place.
  showFrame();
  title->SetText(ComboMissionManager::Describe(mission));
  // A grade without ordinary steps shows a full bar and avoids dividing by zero.
  progress->SetFill(steps > 0 ? float(done) / float(steps) : 1);
  progressText->SetText(ComboMissionText::Progress(done, steps));
  completeIcon->SetActive(isOverMaxGrade);
  // Of the complete icon, the reward button and the text for later, exactly one is on show.
  const bool isDue = record.MissionOrder == mission.DisplayOrder;
  getRewardButton->SetActive(!isOverMaxGrade && isDue);
  laterText->SetActive(!isOverMaxGrade && !isDue);
}

void UiComboMissionTotal::showFrame() {
  const bool isFrame = _reward.Type == REWARD_TYPE::ProfileFrame;
  itemIcon->SetActive(!isFrame);
  profile->SetActive(isFrame);
  if (!isFrame) return;
  const PersonalUserData& me = TheUser();
  profile->SetProfile(me.UID(), me.ProfileUrl.OrEmpty());
  profile->SetNationIcon(me.CountryCode.OrEmpty());
  profile->SetProfileFrame(_reward.Index);
  // A frame that has no row in the table gets an empty name.
  const auto row = TheTables().ProfileLayoutItems.Find(_reward.Index);
  itemName->SetText(row ? GameText(row->Desc.OrEmpty()) : "");
}

// --- All of a grade

void UiComboMission::ListenToServer() {
  const ClientNetworkManager& network = TheNetwork();
  // Only a claimed reward can bring up the popup for a profile frame; a step cleared with gems
  // goes through receive alone.
  Listen(network.WhenReceiveMissionComboRewardRes, [this](const auto& answer) {
    receive(*answer);
    celebrateFrame({REWARD_TYPE(answer->RewardType), answer->RewardSubType, answer->RewardCount});
  });
  Listen(network.WhenReceiveMissionComboClearByCurrencyRes, [this](const auto& answer) { receive(*answer); });
}

void UiComboMission::OnEnable() { snapToCurrent(); }

void UiComboMission::Initialize(Maybe<ComboMission> record, bool snap, bool useDirection) {
  const auto table = TheTables().TbComboMissionEx();
  if (!record || !table) return;
  // A grade above the table's highest means that all are done. With 5 as the highest, a record of
  // grade 6 is turned back to the last order of grade 5, so the final grade stays on show, and the
  // flag marks it as complete.
  const bool isOverMaxGrade = record->MissionGrade > table->MaxGrade;
  if (isOverMaxGrade) {
    record->MissionGrade = table->MaxGrade;
    record->MissionOrder = table->GetLastOrder(table->MaxGrade);
  }
  const auto* missions = table->GetComboMissionDataByGrade(record->MissionGrade);
  if (!missions || missions->empty()) return;

  const auto current = std::ranges::find(*missions, record->MissionOrder,
                                         [](const Ptr<TbComboMission>& mission) { return mission->DisplayOrder; });
  // The dot marks a current mission whose count is reached and whose reward is still to be
  // claimed.
  redDot->Initialize(!isOverMaxGrade && current != missions->end() &&
                     record->MissionCount >= (*current)->CompLeteCount);
  total->Initialize(*missions->front(), *record, isOverMaxGrade);
  if (LastMissionView) LastMissionView->Initialize(*missions->front(), *record, isOverMaxGrade);
  // The first mission in the list is the final one, which the total shows. receive compares later
  // records with this order.
  _lastStep = missions->front()->DisplayOrder;
  // Rewards fly from the total's icon unless the loop below finds a current step among the
  // ordinary ones.
  _spawn = total->itemIcon->Object();
  _current = _previous = nullptr;
  while (_steps.size() + 1 < missions->size()) _steps.push_back(stepTemplate.Make(&scrollView->Content->Object()));
  // The views are reused, and those that a shorter grade does not need are hidden. View i shows
  // mission i + 1, as the first mission belongs to the total: 6 missions need 5 views.
  for (std::size_t i = 0; i < _steps.size(); ++i) {
    const bool isThere = i + 1 < missions->size();
    _steps[i]->SetActive(isThere);
    if (!isThere) continue;
    const TbComboMission& mission = *(*missions)[i + 1];
    _steps[i]->Initialize(mission, *record, i == 0);
    if (mission.DisplayOrder == record->MissionOrder - 1) _previous = _steps[i];
    if (mission.DisplayOrder != record->MissionOrder || isOverMaxGrade) continue;
    _current = _steps[i];
    _spawn = _current->itemIcon->Object();
  }
  if (!snap) return;
  // At order 1 there is no step before it that could shrink, so the grade opens without the
  // animation.
  if (useDirection && record->MissionOrder != 1) {
    if (_current) _current->ChangeSizeToExpand();
    if (_previous) _previous->ChangeSizeToShrink();
  }
  snapToCurrent();
}

// Scrolls to the current step, once all steps have found their places.
void UiComboMission::snapToCurrent() {
  _snap = AfterFrames(1, [this] {
    // There is no current step when only the final reward is left or all is done; the list then
    // stays where it is.
    if (_current) UIExtensions::ScrollToCeneterVertical(*scrollView, RectTransform::Of(*_current));
  });
}

template <class Answer>
void UiComboMission::receive(const Answer& answer) {
  const Reward reward(REWARD_TYPE(answer.RewardType), answer.RewardSubType, answer.RewardCount);
  // Only a box or a club can lead the player away from the missions, and what the call returns
  // decides that. The popup is closed further down, after the reward was shown.
  const bool leadsToBag = reward.Type == REWARD_TYPE::BOX
                              ? GrantedChest::Show(answer.ChestItem, reward, answer.LeagueGrade)
                              : reward.Type == REWARD_TYPE::CLUB && OpenBoxRewardItemsView::CheckBagMoveTutorial();
  // _spawn still points at the icon of the step just rewarded. Initialize moves it to the next
  // step, so the goods must fly before that.
  show(reward);
  if (leadsToBag) UiMissionPopup::Close();
  Initialize(answer.Mission, true, true);
  // The next step may have been cleared before it came up.
  if (answer.Mission && answer.Mission->MissionOrder != _lastStep) ComboMissionManager::Instance().ClearCheck(false);
}

void UiComboMission::celebrateFrame(const Reward& reward) {
  if (reward.Type != REWARD_TYPE::ProfileFrame) return;
  // The popup is made for the first frame that is won and used again for later ones.
  if (!_frameShow) {
    _frameShow = frameShowTemplate.Make(Object().Parent());
    _frameShow->Object().SetName("ProfileFramePopup");
  }
  _frameShow->Initialize(reward);
}

void UiComboMission::show(const Reward& reward) {
  // There is no place to fly from until Initialize has found the missions of a grade.
  if (!_spawn) return;
  switch (reward.Type) {
    case REWARD_TYPE::CLUB:
    case REWARD_TYPE::BALL:
    case REWARD_TYPE::GOLD:
    case REWARD_TYPE::GEM:
    case REWARD_TYPE::GOLD2:
      return UiGoodsParticleMaker::Fly(reward, *_spawn);
    case REWARD_TYPE::TOURCHEST_KEY:
      // Flies with a fixed amount of 2, whatever amount the reward names.
      return UiGoodsParticleMaker::Fly({REWARD_TYPE::TOURCHEST_KEY, 0, 2}, *_spawn);
    default:
      return;
  }
}
