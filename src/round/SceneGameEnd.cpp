/*
 * Ends a game when the server says so and leads to the results. NtEndGame hands the packet to
 * ResultState, and endFreeForAll then tells whether a banner delays the change of scene.
 * changeSceneToResult makes the change, either at once or from a timer in _disposables, so
 * clearing those calls a delayed change off.
 */
#include <algorithm>

#include "battle/PacketProxy.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/text/Text.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/AttributionController.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/TimeLineTurnOver.hpp"
#include "hud/UiInGameHoleRankingView.hpp"
#include "hud/UiIngameOptionPopUp.hpp"
#include "match/MatchManager.hpp"
#include "match/ResultState.hpp"
#include "match/ZRGameResultEx.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "round/SceneGame.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "shot/UIIngameTimer.hpp"
#include "ui/SceneControler.hpp"

// The end of the game, and the way to its results.

using PinewickCommon::ZRGameMode;
using BoardType = ResultState::ResultBoardType;

void SceneGame::NtEndGame(const Ptr<PinewickRTNetClass::NtEndGame>& packet) {
  MatchManager& match = TheMatch();
  if (const auto hub = golf::PacketProxy::Instance()) hub->ProcessEndGamePacket();
  if (const auto options = UiIngameOptionPopUp::Instance()) options->CloseAndSetCantOpen();
  if (const auto& milestones = AttributionController::Instance()) milestones->Firstgame_completion(packet->bReward);
  const Ptr<ResultState> results = SceneControler::Instance()->GetScene<ResultState>(SCENE_TYPE::RESULT);
  results->SetResult(packet);
  updateTutorialStep(packet->bReward);

  const bool isNearPinNext = ZRGameResultEx::IsNearPinNext(packet->gameResults, true);
  const bool isDelayed = endFreeForAll(*packet, isNearPinNext);
  // With a reward the game is decided, and the board shows its winner. Without one, NearPinEnter
  // is chosen if a near-pin round follows or nothing is delayed. In the case left over, a delayed
  // end with neither, no board is set, since no change of scene is planned here.
  if (packet->bReward) {
    results->SetResultBoardType(match.isNearPinMode() ? BoardType::NearPinResult : BoardType::WinOnePlayer);
  } else if (!isDelayed || isNearPinNext) {
    match.ClearBettingUserList();
    results->SetResultBoardType(BoardType::NearPinEnter);
  }
  if (isDelayed) return;
  changeSceneToResult();
  WhenProcessPacket.Raise(packet->mID);
}

// Where all play at once, a banner comes before the results. False in other modes.
bool SceneGame::endFreeForAll(const PinewickRTNetClass::NtEndGame& packet, bool isNearPinNext) {
  using enum TimeLineTurnOver::PLAY_TYPE;
  const MatchManager& match = TheMatch();
  const ZRGameMode mode = match.GetGameMode();
  if (!IsAllAtOnce(mode)) return false;
  // A setup that still waits would otherwise begin a turn after the end.
  _ackSetupHelper.Stop();
  if (const auto banner = TimeLineTurnOver::Instance()) {
    if (match.isNearPinMode() && !IsNearPinChallenge(mode)) {
      banner->Play(HOLE_OUT_NEARPIN);
    } else {
      banner->Play(IsClassicOneHolePlay(mode) ? HOLE_OUT_CLASSIC_ONE_HOLE_PLAY : HOLE_OUT, match.roomInfo->Round);
    }
  }
  if (const auto timer = UIIngameTimer::Instance()) timer->StopTimer();
  _waitFreeForAllEndGame = isNearPinNext;
  // Out of the game without a near-pin round to come: true keeps NtEndGame from changing the
  // scene, and no timer is started.
  if (!packet.bReward && !isNearPinNext) {
    const auto views = SimulatorManager::Instance();
    if (views && views->uiIngameHoleRankView) views->uiIngameHoleRankView->GiveWay();
    return true;
  }

  const auto turn = UiTurnAlarm::Instance();
  const float finished = turn ? turn->ScaleEffectFinishedTime : 0;
  const float now = float(Time::Game().TotalSeconds());
  // The results wait for the turn alarm's effect, with 0 meaning that there is no time to wait
  // for. If it finishes at 100 and now is 99, the delay is 3 + 2.5 = 5.5 seconds; if it finished
  // at 90, it is 2.5; with 0 it is 4.5.
  _disposables +=
      After(finished == 0 ? 4.5f : std::max(0.0f, finished - now + 2) + 2.5f, [this] { changeSceneToResult(); });
  return true;
}

void SceneGame::changeSceneToResult() {
  _disposables.Clear();  // the scene isn't left on this way, and plays the next match, too
  // Left set, it would make CanProcess refuse the packets of the next round.
  _waitFreeForAllEndGame = false;
  if (const auto banner = TimeLineTurnOver::Instance()) banner->Stop();
  if (const auto& words = ImageFontManager::Instance()) words->SetActive(false);  // the results stand there
  if (_manager) _manager->mFocusing->ClearGesture();
  SceneControler::Instance()->SetNextScene(SCENE_TYPE::RESULT, "", SCENE_TYPE::RESULT, false, true);
  RemoveWebClinet();
}

void SceneGame::updateTutorialStep(bool reward) const {
  if (TheNetwork().GameMode() != ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME) return;
  const MatchManager& match = TheMatch();
  if (reward) {
    TheUser().AddBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_AI_EIGHTBATTLE_CLEAR);
    if (const auto& milestones = AttributionController::Instance()) milestones->Tutorial_completion_02_all();
  }
  // A reward does not end the method above, so a won round is counted too, for round 2 as
  // TutorialMultiEnd2. Near-pin rounds are not counted.
  if (match.isNearPinMode()) return;
  PinewickLog::GolfClientLogger::LogKeyValueCount(FormatText("TutorialMultiEnd{0}", match.roomInfo->Round));
}
