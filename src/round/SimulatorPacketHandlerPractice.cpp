/*
 * Runs a match in which the player's own game takes the server's part. A filter on outgoing
 * packets notes the type of each shot and judges the ball once it rests; the verdict, a new setup
 * or the end of the hole, goes back in through the packet hub. On the way in, ProcessPacketPlayer
 * adds the reset button and the closing question, then leaves the packet to the base class. A
 * restart must first stop whatever the last try left pending, since banner, question and flight
 * all run on by themselves.
 */
#include "round/SimulatorPacketHandlerPractice.hpp"

#include "battle/PacketProxy.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/LocalPlayer.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/PracticeResetButtonView.hpp"
#include "hud/TimeLineTurnOver.hpp"
#include "match/MatchManager.hpp"
#include "match/MatchModes.hpp"
#include "match/Player.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "view3d/CameraManager.hpp"

using namespace PinewickRTNetClass;

namespace {

// Hands a packet to the game as if a server had sent it.
void receive(const Ptr<GolfDataBase>& packet) {
  if (const auto hub = golf::PacketProxy::Instance()) hub->ReceivePacket(packet);
}

}  // namespace

SimulatorPacketHandlerPractice::SimulatorPacketHandlerPractice(golf::Simulator& simulator)
    : SimulatorPacketHandlerOneVsOne(simulator), _windMaker(TheMatch().tourIdx) {
  if (const auto hub = golf::PacketProxy::Instance()) {
    // The filter only listens: it returns true for every packet, so none is held back. It captures
    // this object, and _filter keeps the registration.
    _filter = hub->RegisterSendFilter([this](const Packet& packet) {
      onSend(packet);
      return true;
    });
  }
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (!me) return;
  me->Clear(false);
  me->MakeShotList(0, nullptr);
}

// --- The referee

void SimulatorPacketHandlerPractice::onSend(const Packet& packet) {
  // The report of a resting ball is judged by the type of the shot before it, so that type is
  // remembered here. Reports for a player who is not being watched are not judged.
  const auto shot = PacketAs<NtTakeShotComplete>(packet);
  if (shot && shot->Data) _lastShotType = shot->Data->shotType;
  const auto rest = PacketAs<NtBallFlightSync>(packet);
  if (rest && rest->UID == _simulator.CurrentWatchPlayerUID()) judge(*rest);
}

std::int32_t SimulatorPacketHandlerPractice::ShotsAllowed() { return ShotsInPractice(); }

void SimulatorPacketHandlerPractice::judge(const NtBallFlightSync& rest) {
  // The rest is handed back before its verdict, because the base class finishes the turn on it and
  // the setup that follows clears that mark.
  receive(Ptr<NtBallFlightSync>::Make(rest));
  if (rest.IsHoleCupCompletion || rest.ShotCount >= ShotsAllowed()) {
    // The cup is passed on separately from the limit, so a last allowed shot that drops still ends
    // the hole as holed.
    endHole(rest.ShotCount, rest.IsHoleCupCompletion);
  } else {
    setUpShot(rest.ShotCount, _lastShotType == SHOT_TYPE::OB);
  }
}

void SimulatorPacketHandlerPractice::setUpShot(std::int32_t shots, bool wasOut) {
  const auto setup = Ptr<NtSetupShot>::Make();
  setup->UID = LocalPlayer::Instance().UID;
  setup->CurrentCount = shots;
  setup->WindSpeed = _windMaker.GetRandomSpeed();
  setup->WindDirection = _windMaker.GetRandomDirection();
  // With 2 shots played, the flag is set only if the last one went out; with 0, at the start of a
  // try, it is set regardless.
  setup->bChangeBall = shots == 0 || wasOut;
  if (const Ptr<Player> me = TheMatch().MyPlayerData()) setup->CastClubRandomOptions = me->MakeCastClubRandomOption();
  receive(setup);
}

void SimulatorPacketHandlerPractice::endHole(std::int32_t shots, bool isHoled) {
  const auto over = Ptr<NtPlayComplete>::Make();
  over->UID = LocalPlayer::Instance().UID;
  over->ShotCount = std::int16_t(shots + 1);
  over->IsHoleInSuccess = isHoled;
  over->FinishType = isHoled ? PlayCompleteType::HOLE_COMPLETE : PlayCompleteType::MAX_PAR_OF_SHOT_COMPLETE;
  receive(over);
}

// --- What the player sees

bool SimulatorPacketHandlerPractice::ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) {
  const auto setup = PacketAs<NtSetupShot>(packet);
  const auto button = PracticeResetButtonView::Instance();
  if (setup && button) {
    // A restart also sends a setup with count 0, so the load check keeps the action from being set
    // again once loading is done.
    if (setup->CurrentCount == 0 && !TheMatch().IsAllLoadDone()) button->InitButtonAction([this] { askBackToTee(); });
    button->OnNtSetupShot();
  }
  if (const auto over = PacketAs<NtPlayComplete>(packet); over && over->UID == _simulator.CurrentWatchPlayerUID()) {
    const auto banner = TimeLineTurnOver::Instance();
    if (over->IsHoleInSuccess) {
      _question = After(7, [this] { askWhatNext(); });
    } else if (banner) {
      // Here the question hangs on the end of the banner: its callback changes the camera and only
      // then starts the delay. A holed ball starts its delay directly.
      banner->Play(over->FinishType, [this] {
        _simulator.mCameraManager->Play(CAMERA_STATE::OBSERVER_SPEED);
        _question = After(3, [this] { askWhatNext(); });
      });
    }
  }
  return SimulatorPacketHandlerOneVsOne::ProcessPacketPlayer(packet, useTimeOffset);
}

static std::string title() { return GameText("TRAINNING_TITLE"); }

void SimulatorPacketHandlerPractice::askBackToTee() {
  // The callback may run after this handler's course is gone, so it holds its own Ref to the
  // simulator and tests that before it touches this.
  const auto goBack = [this, view = Ref(_simulator)] {
    if (!view) return;  // the question has outlasted the course
    if (const auto board = IngameLeaderBoard::Instance()) board->SetActive(true);
    startAgain();
  };
  PopupManager::Instance()->ShowYesNoPopUp(title(), GameText("TRAINING_RETRY_SHOT"), {}, goBack);
}

// This question leads home, so one that is still open, such as whether to go back to the tee, is answered first.
void SimulatorPacketHandlerPractice::askWhatNext() {
  if (Layout::IsPopupOpen()) {
    // Asks itself again after each short delay until no popup is open. The pending call sits in
    // _question, so startAgain can end it.
    _question = After(0.5f, [this] { askWhatNext(); });
    return;
  }
  PopupManager::Instance()->ShowYesNoNotClosePopUp(
      title(), GameText("TRAINING_MODE_RESET_POPUP_DESC"), [] { TheNetwork().MoveHomeScene(); },
      [this] { startAgain(); });
}

void SimulatorPacketHandlerPractice::startAgain() {
  // The banner that ends a try leads to the question, which the player has answered.
  if (const auto banner = TimeLineTurnOver::Instance()) banner->Stop();
  // This comes after the banner is stopped, as the banner's callback could otherwise fill
  // _question again.
  _question.End();
  _simulator.StopFireSend();  // a ball in the air belongs to the last try
  _lastShotType = SHOT_TYPE::SHOT;
  if (TheMatch().roomInfo) TheMatch().roomInfo->RoomState = ZRGameRoomState::PLAYING;
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (me) {
    me->Clear(false);
    me->MakeShotList(1, nullptr);
  }
  // The player's shots are cleared and listed anew before this call, which asks the same player
  // for club options.
  setUpShot(0, false);
  if (const auto board = IngameLeaderBoard::Instance(); board && me) board->ChangeTargetShotCount(me->UserUID);
}
