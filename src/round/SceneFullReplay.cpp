/*
 * Plays one recorded shot again by giving its packets to the match at the pace at which they were
 * sent. OnLoad rebuilds the room and the player from the selected round and shot, WaitFinishReady
 * brings in the UI and the view, and OnFinishReady starts a short timeline whose second mark calls
 * StartReplay. The feed routine then delivers the packets; ProcessPacket notes when the finished
 * shot has come through, which feed waits for before it ends the replay. OnExit gives back what
 * the way in has borrowed or switched off: options, sending, touches.
 */
#include "round/SceneFullReplay.hpp"

#include <algorithm>

#include "battle/PacketHandlers.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/Template.hpp"
#include "engine/Time.hpp"
#include "engine/shows/Director.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/TouchArea.hpp"
#include "foundation/LocalPlayer.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/WebProcessors.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/UIInGameBase.hpp"
#include "match/CriticalError.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ReplayFullDataManager.hpp"
#include "match/VideoRecordManager.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/MatchStage.hpp"
#include "round/SceneGame.hpp"
#include "round/UIReplaySelect.hpp"
#include "serialization/Union.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/Clips.hpp"
#include "view3d/UiBallMarkController.hpp"

SCENE_STATE(SceneFullReplay, REPLAY)
COMPONENT(TimeLineFullReplay)

using namespace PinewickRTNetClass;
using enum OptionData::OptionKey;

namespace {

ReplayFullDataManager& replays() { return ReplayFullDataManager::Instance(); }

// OnLoad and enterPlayer change what they get from here, so they work on a packet made by Copy and
// not on the recorded one.
template <class T>
Ptr<T> copyOf(const T& packet) {
  return GolfDataBase::Members().Copy(packet).template As<T>();
}

bool beginsHole() {
  const auto& setup = replays().SelectedShot->mNtSetupShot;
  return setup && setup->CurrentCount == 0 && !TheMatch().IsAllLoadDone();
}

// Packets that end a movement get a frame of their own, so that the gauge is seen where the drag left it, and the ball
// in the cup.
bool endsMovement(const GolfDataBase& packet) {
  return packet.mID == CameraStateImpactEndDrag::Id || packet.mID == CameraStatePuttingEndDrag::Id ||
         packet.mID == NtPlayComplete::Id;
}

// The recorded packets after the ball has come to rest belong to the wait for the next turn.
std::vector<ReplayFullDataManager::Packet>::const_iterator endOfShot(
    const std::vector<ReplayFullDataManager::Packet>& packets) {
  const auto last = std::find_if(packets.rbegin(), packets.rend(), [](const auto& packet) {
    return packet->mID == NtBallFlightSync::Id || packet->mID == NtPlayComplete::Id;
  });
  // base() of a reverse iterator points one past the packet found, so that packet is still played.
  // If the last match is at index 7 of 10, the end is index 8 and packets 0 to 7 are fed. Without
  // a match all are.
  return last == packets.rend() ? packets.end() : last.base();
}

}  // namespace

// --- In

void SceneFullReplay::OnLoad() {
  mWebProcessor = Ptr<golf::WebProcessorOutGame>::Make();
  // feed waits for this flag, so a value left from an earlier shot would let it end too soon.
  _processTakeShot = false;
  _sceneGame = SceneGame::Instance();
  replays().UnRegister();
  _filmFailed = golf::VideoRecordManager::Instance().WhenFailed.Subscribe([this] {
    EnableTouch(true);
    EndReplay(false);
  });
  // Both options are on loan until OnExit calls GiveBack.
  OptionData::Lend(FpsOption, 2);
  OptionData::Lend(Vibration, 0);
  if (const auto& popups = PopupManager::Instance()) popups->RemoveSystemDialogs();

  std::int32_t players = TheMatch().PlayingUserNum(), nearPin = 0;  // none after another replay
  if (const auto& played = TheMatch().roomInfo) {
    players += std::int32_t(played->LeavePlayers.OrEmpty().size());  // a play-off leaves the others out
    nearPin = std::int32_t(played->GameStartPlayersForNearpin.OrEmpty().size());
  }
  // Has to be worked out before Clear below. Two playing and two who left give 4; with six
  // near-pin players it is 6. If nobody is counted, the earlier number stays.
  lastGamePlayerCount = std::max(players > 0 ? players : lastGamePlayerCount, nearPin);
  TheMatch().Clear();
  const auto round = replays().SelectedRound;
  // When this fails, no manager is made and no player enters; OnFinishReady leaves the replay if
  // either is missing.
  if (!round || !round->mRoomInfo) {
    return CriticalError::SendErrorStackTrace(CriticalError::ErrorType::REPLAY_ROUND_NULL, nullptr, "");
  }
  const auto room = copyOf(*round->mRoomInfo);
  // The recorded players are dropped, as enterPlayer brings in the one whose shot is shown.
  room->arrPlayerInfo.Reset();
  room->LeavePlayers.Reset();
  TheMatch().ProcessPacketSystem(room);
  SceneGame::SizeCup();  // or the ball falls by the rules of the hole that was played last
  Make<MatchStage>();
  _manager = Make<SimulatorManager>();
  if (!replays().SelectedShot || !round->mPlayerInfo) {
    return CriticalError::SendErrorStackTrace(CriticalError::ErrorType::REPLAY_SHOT_NULL, nullptr, "");
  }
  if (const auto& hub = golf::PacketProxy::Instance()) {
    // Registered before enterPlayer and the feed hand packets to the match, and kept until OnExit.
    _sendFilter = hub->RegisterSendFilter([](const Packet&) { return false; });
  }
  enterPlayer();
  _manager->StartSimul();
  GestureRecognizer::TakesTouches = false;
}

// Brings the player in with the ball and the bag that he had for this shot.
void SceneFullReplay::enterPlayer() {
  const golf::ReplayFullShotData& shot = *replays().SelectedShot;
  const auto entered = copyOf(*replays().SelectedRound->mPlayerInfo);
  // The recorded player takes the local UID, because the turn order, the watched player and the
  // leaderboard here all go by it.
  entered->playerInfo->UserUID = LocalPlayer::Instance().UID;
  entered->playerInfo->SelectedBallIdx = shot.mStartBallID;
  if (entered->playerInfo->GolfBagSlot) entered->playerInfo->GolfBagSlot->SelectedSlot = shot.mStartBagID;
  TheMatch().ProcessPacketSystem(entered);
  const auto turns = Ptr<RqStartCountdown>::Make();
  turns->TurnInfo.Emplace().TurnSequence.Emplace().push_back(entered->playerInfo->UserUID);
  TheMatch().ProcessPacketSystem(turns);

  const Ptr<Player> me = TheMatch().MyPlayerData();
  const auto& taken = shot.mTakeShotComplete;
  const std::int32_t number = taken ? taken->ShotCount : 1;
  Ptr<SwingInfo> start;
  // For shot 3 the list is made with number 3 and a start taken from the recorded swing. For a
  // first shot, or without a recorded result, start stays null.
  if (number > 1 && taken->Data) {
    start = Ptr<SwingInfo>::Make(*taken->Data);
    start->holeIn = false;
    start->shotType = SHOT_TYPE::OB;  // so that the ball lies where this shot began
  }
  me->Clear(false);
  me->MakeShotList(number, start);
}

// The UI must be loaded before OnFinishReady, since EnableTouch(false) hangs its shield on the
// HUD.
Routine SceneFullReplay::WaitFinishReady() {
  if (!TheMatch().MyPlayerData() || !_manager) co_return;
  co_await _sceneGame->LoadInGameUi();
  if (const auto& hud = UIInGameBase::Instance()) hud->ShowNetworkIcon(false);
  golf::Simulator& view = *_manager->mFocusing;
  view.mCameraManager->Play(CAMERA_STATE::WAIT_INIT, true);
  view.SetWatchPlayer(LocalPlayer::Instance().UID);
  if (const auto& marks = UiBallMarkController::Instance()) marks->ShowAllBallRenderer(false);
  BallPhysics::Instance()->StopAsyncShot(true);
  co_await NextFrame();
}

void SceneFullReplay::OnFinishReady() {
  SceneBase::OnFinishReady();
  if (!TheMatch().MyPlayerData() || !_manager) return EndReplay(false);
  EnableTouch(false);
  // Comes before the timeline, whose second mark sets off the feed.
  _manager->StartProcessPacket();
  Make<TimeLineFullReplay>().Play();
}

void TimeLineFullReplay::OnWake() {
  // Marks that exist already mean that the clips do too, and a second pass would add them twice.
  if (!mDirector->Marks.empty()) return;
  constexpr float recording = 0.1f, setup = 0.2f;
  mDirector->Marks = {{"StartRecording", recording}, {"NtSetup", setup}};
  CameraStateClip& view = SceneObject::Create("View", &mDirector->Object()).Add<CameraStateClip>();
  view.mState = CAMERA_STATE::WAIT_INIT;
  view.Length = recording;
  // Only a recorder needs a moment before the shot.
  JumpOrWaitClip& recorder = SceneObject::Create("Recorder", &mDirector->Object()).Add<JumpOrWaitClip>();
  recorder.Seconds = recording;
  // 0.2 - 0.1 = 0.1 seconds, the gap between the two marks. The clip waits through it only if the
  // replay is recorded, and jumps otherwise.
  recorder.Length = setup - recording;
  recorder.AddAction(
      [] { return replays().PlayWithRecord ? JumpOrWaitClip::STATE_JUMP::WAIT : JumpOrWaitClip::STATE_JUMP::JUMP; });
}

void TimeLineFullReplay::Play() {
  mDirector->At("StartRecording", [] {
    if (replays().PlayWithRecord) golf::VideoRecordManager::Instance().StartRecording();
  });
  mDirector->At("NtSetup", [] {
    SceneControler::Instance()->GetScene<SceneFullReplay>(SCENE_TYPE::REPLAY)->StartReplay();
    if (const auto& hud = UIInGameBase::Instance()) hud->ShowMainUi(true);  // only a first shot has an intro
    const auto& board = IngameLeaderBoard::Instance();
    if (board) board->ChangeTargetShotCount(LocalPlayer::Instance().UID);
    // So that a film of the replay tells where it was.
    if (const auto words = ImageFontManager::Instance()) words->ShowCourseInfoEffect();
  });
  mDirector->Play();
}

// --- The shot

void SceneFullReplay::StartReplay() {
  // A feed that still runs is stopped first, or two would deliver packets side by side.
  _receiveCO.Stop();
  _receiveCO = SceneControler::Instance()->StartRoutine(feed());
}

Routine SceneFullReplay::feed() {
  const ReplayFullDataManager::Shot shot = replays().SelectedShot;
  co_await NextFrame();
  if (beginsHole()) {
    co_await _sceneGame->RefreshFocusBall(TheMatch().MyPlayerData());
    if (const auto& intro = TimeLineHoleIntro::Instance()) intro->Play();
    co_await NextFrame();
    if (const auto& mask = UiSceneChangeMask::Instance()) mask->StopFadeEvent();
  }
  std::uint32_t sequence = 0;
  const std::vector<Packet>& packets = shot->mPackets.OrEmpty();
  // Send times are in milliseconds, the clock in seconds. It starts at the first packet's time, so
  // that one is due at once: with 5000 and then 5500, the second follows half a second later.
  float time = packets.empty() ? 0 : packets.front()->mSendTime * 0.001f;
  const auto end = endOfShot(packets);
  for (auto next = packets.begin(); next != end; ++next) {
    const Packet& recorded = *next;
    // Not the own answer to the setup, which is given again, nor aims that the drag brings by itself.
    if (recorded->mID == AckSetupShot::Id || recorded->mID == CameraStateAimDragUpdate::Id) continue;
    // Sent to players who waited for their turns, beside the drag itself.
    if (const auto putt = PacketAs<CameraStatePuttingDrag>(recorded); putt && putt->Points) continue;
    // This extra frame isn't added to the clock.
    if (endsMovement(*recorded)) co_await NextFrame();
    const float due = recorded->mSendTime * 0.001f;
    // The clock carries over from packet to packet, so a frame that overshoots one due time
    // shortens the next wait and the error doesn't add up.
    for (; time < due; time += Time::Delta()) co_await NextFrame();
    // Numbered anew from 1, so skipped packets leave no gap: if the second of three is left out,
    // the others get 1 and 2.
    recorded->mRcvSequence = ++sequence;
    TheMatch().RecievePacket(recorded);
    // After the setup the feed holds until the hole intro is over. The clock stands still
    // meanwhile, so later packets keep their distance.
    if (recorded->mID != NtSetupShot::Id) continue;
    while (TimeLineHoleIntro::Instance() && !TimeLineHoleIntro::Instance()->IsEnd()) co_await NextFrame();
  }
  // Delivering the last packet isn't the end: the shot must have been processed and the ball no
  // longer drawn.
  const BallRenderer& ball = *_manager->mFocusing->mBallRenderer;
  while (!_processTakeShot || ball.IsRender()) co_await NextFrame();
  // A banner is shown to its end, with four seconds after it. Without one the replay ends right
  // away.
  const Ref<TimeLineTurnOver> banner = TimeLineTurnOver::Instance();
  if (banner && banner->IsPlay()) {
    while (banner->IsPlay()) co_await NextFrame();
    co_await Seconds(4);
  }
  golf::VideoRecordManager::Instance().StopRecording();
  EnableTouch(true);
  EndReplay(replays().PlayWithRecord);
}

void SceneFullReplay::ProcessPacket(const Packet& packet) {
  _sceneGame->ProcessPacket(packet);
  if (packet->mID == NtTakeShotComplete::Id) _processTakeShot = true;
}

// --- Out

bool SceneFullReplay::OnBackKey() {
  // Stopped first, so that feed can't reach its own EndReplay after this one.
  _receiveCO.Stop();
  EndReplay(false);
  return true;
}

// Turning touches on only removes the shield; TakesTouches stays false until OnExit. Any old
// shield goes first, so repeated calls never leave two.
void SceneFullReplay::EnableTouch(bool enable) {
  if (_shield) _shield->Destroy();
  _shield = nullptr;
  const auto& hud = UIInGameBase::Instance();
  if (enable || !hud) return;
  GestureRecognizer::TakesTouches = false;
  _shield = SceneObject::Create("shield", &hud->Object());
  _shield->Add<TouchArea>();
  Layout::Place(*_shield, "fill 0 0 0 0");
}

// Offers sharing only when asked to and when there is a HUD to hold it; otherwise the next scene
// is the replay selection.
void SceneFullReplay::EndReplay(bool showSave) {
  const auto& hud = UIInGameBase::Instance();
  if (showSave && hud) {
    Template<UIReplayShare>().Make(&hud->Object());
  } else {
    SceneControler::Instance()->SetNextScene(SCENE_TYPE::REPLAY_SELECT);
  }
}

void SceneFullReplay::OnExit() {
  SceneBase::OnExit();
  _receiveCO.Stop();
  _filmFailed.End();
  golf::VideoRecordManager::Instance().DiscardRecording();
  OptionData::GiveBack();
  if (_manager) _manager->Object().Destroy();
  TheMatch().Clear();
  if (const auto& sounds = SoundManager::Instance()) sounds->StopBgmAll();
  // Ended only after the manager and the match are cleared, so the filter still covers whatever
  // they do on the way out.
  _sendFilter.End();
  EnableTouch(true);
  // Set here because EnableTouch(true) doesn't do it.
  GestureRecognizer::TakesTouches = true;
}
