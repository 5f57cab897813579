#include "screens/results/SceneResult.hpp"

#include <algorithm>
#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/Template.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/WebProcessors.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "round/SceneGame.hpp"
#include "screens/bag/ClubPopupModels.hpp"
#include "screens/results/UIResultSceneBase.hpp"
#include "screens/results/UiFreeForAllResult.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UIManager.hpp"
#include "view3d/UiBallMarkController.hpp"

SCENE_STATE(SceneResult, RESULT)

using PinewickRTNetClass::ZRGameResult;

// What can be opened from the results: chests, and what they are paid with.
static constexpr std::array Models{"OpenBoxRewardItemsViewModel",   "KeyBuyPopupViewModel",
                                   "ShopBallConfirmPopupViewModel", "ShopClubConfirmPopupViewModel",
                                   "ShopChestPopupViewModel",       "ChallengeStagePopupViewModel"};
static constexpr std::array Popups{"UiGoodsParticleMaker", "ClubComparePopupViewLink", "ClubUpgradePopupViewLink",
                                   "OpenBoxRewardItemsViewLink", "ChallengeStagePopupViewLink"};

static bool isMine(const ZRGameResult& result) { return TheUser().IsMyID(result.UID); }

// --- What the match has brought

void SceneResult::SetResult(const Packet& packet) {
  if (!packet) return;
  _endGame = lastEndGame = packet;
  if (!packet->gameResults) return;
  sort(*packet->gameResults);
  if (packet->bReward) UpdateLocalData(*packet->gameResults);
}

// Sorts the results by rank. In a match against the clock this player comes first among those of his rank.
void SceneResult::sort(Results& results) {
  const MatchManager& match = TheMatch();
  const bool prefersMe = IsMaxTime(match.GetGameMode()) && !match.isNearPinMode();
  const auto order = [&](const Maybe<ZRGameResult>& result) {
    if (!result) return 2 * 256;
    return 2 * result->rank + (prefersMe && isMine(*result) ? 0 : 1);
  };
  std::ranges::stable_sort(results, {}, order);
}

void SceneResult::UpdateLocalData(const Results& results) {
  const auto mine = std::ranges::find_if(results, [](const auto& result) { return result && isMine(*result); });
  if (mine == results.end()) return;
  const ZRGameResult& result = **mine;
  TheUser().UpdateGold(std::int64_t(result.BettingGold) + result.RewardGold + result.ScratchPlusGold -
                       result.ScratchMinusGold);
}

void SceneResult::SetResultBoardType(ResultBoardType type) {
  _resultBoardType = type;
  _moveNearPin = true;
}

// --- In and out

// Makes the popups and models of this scene. They come before the board, whose stars fly at once.
static void makeParts(SceneObject& root) {
  for (const char* model : Models) SceneParts::Bind(model);
  for (const char* popup : Popups) {
    const ComponentKind* kind = ComponentKind::Find(popup);  // not every program has the popup
    if (kind) Templates::MakeBlank(*kind, &root, popup);
  }
}

void SceneResult::OnLoad() {
  mWebProcessor = Ptr<golf::WebProcessorResultScene>::Make();
  const bool isTied = _endGame && UiFreeForAllResult::IsNeedDisplayGoToNearPinFreeForAll(_endGame->gameResults, true);
  const Ref<RectTransform> root = UIManager::Instance()->LoadSceneBase("Result", isTied);
  if (root) makeParts(root->Object());
  const auto board = root ? root->Object().Get<UIResultSceneBase>() : nullptr;
  if (board && _endGame) board->OpenResultWindow(_endGame, _resultBoardType, _endGame->HolePos, _endGame->bReward);
  if (_moveNearPin) GotoNearPinMatching();
  if (const auto view = TheView()) view->WhenResult();
  if (const auto marks = UiBallMarkController::Instance()) marks->WhenResult();
}

void SceneResult::GotoNearPinMatching() {
  MatchManager& match = TheMatch();
  for (const Ptr<Player>& player : match.Players()) player->Clear(false);
  match.RemoveDisconnectedPlayer();
  if (match.roomInfo) match.roomInfo->byCreateMode = PinewickRTNetClass::ZRCreateMode::NEAR_PIN;
}

void SceneResult::OnExit() {
  SceneBase::OnExit();
  _endGame = nullptr;
  _resultBoardType = ResultBoardType::HoleOutFail;
  _moveNearPin = false;
  if (const auto game = SceneGame::Instance()) game->DestroySimulatorManager();
  if (const auto sounds = SoundManager::Instance()) {
    sounds->StopBgmAll();
    sounds->StopBgm2();  // the next search may begin at once, and there is no wind in it
  }
  for (const char* model : Models) SceneParts::UnBind(model);
  TheModels().SafeResolve<ClubComparePopupViewModel>()->SetVisible(false);  // it lasts, and would open at home again
  FriendsViewController::Instance().AwaitMatch(false);
}
