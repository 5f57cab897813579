/*
 * Lists the quests of the pass for one tab at a time and offers to exchange a quest for another. A
 * click on a tab and a change of the model both lead to show, which reads everything anew from
 * PremiumPassModel. Views are reused from one tab to the next, so a view has no fixed quest. A
 * refresh goes through a question to the player and then to the server; the list here isn't
 * changed by hand.
 */
#include "screens/progress/UiPremiumPassMissionTab.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "screens/progress/PremiumPassModel.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Missions.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiPremiumPassMissionView, "Home/PassQuest")
COMPONENT(UiPremiumPassMissionTab)

using PinewickCommon::PremiumQuest;
using PinewickCommon::PremiumQuestRefresh;

// --- One quest

void UiPremiumPassMissionView::Initialize(const PremiumQuest& quest) {
  _premiumQuest = quest;
  const auto quests = TheTables().TbPremiumMissionEx();
  // One index leads to two rows: the pass row has the points, the mission row the text. Without
  // both the view hides itself.
  const auto [row, mission] = quests ? quests->GetMissionDataByPremiumIdx(quest.QuestId)
                                     : std::pair<Ptr<golf::TbPremiumMission>, Ptr<golf::TbMission>>();
  // This also brings back a view that show had hidden as a spare.
  SetActive(row && mission);
  if (!row || !mission) return;
  // Progress past the goal is cut in the brackets: 7 of 5 reads (5/5).
  description->SetText(FormatText(GameText(mission->MissionText.OrEmpty()), quest.Count) +
                       FormatText(" ({0}/{1})", std::min(quest.Count, quest.MaxCount), quest.MaxCount));
  pointText->SetText(FormatText(GameText("PREMIUMPASS_MISSION_POINT_FORMAT"), row->PassPoint));
  clearMask->SetActive(quest.Count >= quest.MaxCount);
  refreshButton->SetInteractable(quest.Count < quest.MaxCount &&
                                 PremiumPassModel::Instance().DoesQuest(quest.QuestType));
}

// --- All quests

void UiPremiumPassMissionTab::OnWake() {
  for (std::size_t i = 0; i < tabButtons.size(); ++i) {
    // Types start at 1, so button 0 stands for type 1. The order of tabButtons has to follow the
    // enum, and show relies on the same step.
    Listen(tabButtons[i]->Clicked, [this, i] { OnClickMissionTab(Type(i + 1)); });
  }
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  Listen(PremiumPassModel::Instance().WhenChanged, &UiPremiumPassMissionTab::show);
}

void UiPremiumPassMissionTab::OnClickMissionTab(Type type) {
  _currentSelectedType = type;
  show();
}

void UiPremiumPassMissionTab::show() {
  const auto& data = PremiumPassModel::Instance().Data();
  if (!data) return;
  for (std::size_t i = 0; i < tabButtons.size(); ++i) {
    const bool isOpen = Type(i + 1) == _currentSelectedType;
    // The open tab can't be clicked again, and its text is larger. tabTexts needs an entry for
    // each button.
    tabButtons[i]->SetInteractable(!isOpen);
    tabTexts[i]->Object().SetLocalScale(Vector3::One() * (isOpen ? 1.3f : 1));
  }
  std::size_t shown = 0;
  for (const PremiumQuest& quest : Present(data->Quests)) {
    if (quest.QuestType != _currentSelectedType) continue;
    // shown is the number of views in use. With three views from before, a tab with two quests
    // fills the first two and hides the third below; a tab with four quests makes one more.
    if (shown == _missionViewList.size()) {
      UiPremiumPassMissionView& view = missionTemplate.Make(&scrollView->Content->Object());
      // Added once per view and asks for the quest at the click. A quest captured here would be
      // the wrong one after the view is filled again.
      Listen(view.refreshButton->Clicked, [this, &view] { onClickRefreshButton(view.Quest()); });
      _missionViewList.push_back(view);
    }
    _missionViewList[shown++]->Initialize(quest);
  }
  for (std::size_t i = shown; i < _missionViewList.size(); ++i) _missionViewList[i]->SetActive(false);

  const bool isOpen = TheUser().PremiumPassState == PremiumPassState::Open;
  // This PremiumPassState tells which pass the player has; the one of the user above tells how the
  // season stands.
  const bool needsPass =
      _currentSelectedType == Type::Premium && data->PremiumPassState == PremiumPassModel::Pass::NONE;
  maskObject->SetActive(isOpen && needsPass);
  maskText->SetTerm("PREMIUMPASS_MASK_PREMIUMPASS_NOTBUY");

  // The list needs a name of its own, because the iterator found below points into it.
  const std::vector<PremiumQuestRefresh> refreshes = Present(data->Refreshes);
  const auto refresh = std::ranges::find(refreshes, _currentSelectedType, &PremiumQuestRefresh::QuestType);
  const bool haveTime = isOpen && refresh != refreshes.end();
  timeText->SetActive(haveTime);
  // The countdown may belong to the tab shown before, and would go on writing its time into
  // timeText.
  _end.Stop();
  if (haveTime) countDown(PremiumPassModel::Instance().QuestTime(_currentSelectedType));
}

// Once the time is over the server has others.
void UiPremiumPassMissionTab::countDown(TimeSpan time) {
  // The extra second lets the change happen on the server before it is asked. With 5 seconds it
  // starts at 6 and shows 5, and at 0 it asks, if the tab is still active.
  _end.Start(time + TimeSpan::FromSeconds(1), [this](int left) {
    const std::string rest = BoxViewModel::TimeToString(std::max(left - 1, 0), 2);
    timeText->SetText(FormatText(GameText("PREMIUMPASS_QUESTS_NEXT"), rest));
    if (left == 0 && IsActive()) ClientNetworkManager::RequestPremiumPassDataReq();
  });
}

void UiPremiumPassMissionTab::onClickRefreshButton(const PremiumQuest& quest) {
  const auto& data = PremiumPassModel::Instance().Data();
  const std::vector<PremiumQuestRefresh> refreshes = Present(data->Refreshes);
  const auto refresh = std::ranges::find(refreshes, quest.QuestType, &PremiumQuestRefresh::QuestType);
  if (refresh == refreshes.end()) return;
  const std::int32_t price = TheTables().Balance()->PREMIUM_PASS_MISSION_REFRESH_PRICE2;
  // Exactly a RefreshCount of 1 is free; with 2 the message names the price in gems and adds the
  // time until the next quests.
  const bool isFree = refresh->RefreshCount == 1;
  const std::string cost =
      isFree ? GameText("PREMIUMPASS_REFRESH_DESCRIPTION_FREE") : std::to_string(price) + " " + GameText("SHOP_GEMS");
  std::string message = GameText("PREMIUMPASS_REFRESH_DESCRIPTION_MAIN") + "\n" +
                        FormatText(GameText("PREMIUMPASS_REFRESH_DESCRIPTION_COST"), cost);
  if (!isFree) {
    const auto seconds = std::int64_t(PremiumPassModel::Instance().QuestTime(quest.QuestType).TotalSeconds());
    message +=
        "\n" + FormatText(GameText("PREMIUMPASS_REFRESH_DESCRIPTION_TIME"), BoxViewModel::TimeToString(seconds, 2));
  }
  PopupManager::Instance()->ShowYesNoPopUp(
      FormatText(GameText("PREMIUMPASS_REFRESH_TITLE"), refresh->RefreshCount), message, {},
      [quest] { ClientNetworkManager::RequestPremiumPassQuestRefreshReq(quest.QuestType, quest.SlotId); });
}
