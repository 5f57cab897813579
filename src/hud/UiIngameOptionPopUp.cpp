/*
 * Lets the player change a few options during a match and leave it after a question that names the
 * stakes. The board opens the question; a "yes" covers the screen, sends the request and waits for
 * the server's reply in a routine that runs on the scene controller. The reply is also what lowers
 * the trophies, through a listener of its own. If no reply comes in time, or the game ends first,
 * the cover is taken off again.
 */
#include "hud/UiIngameOptionPopUp.hpp"

#include "battle/PacketProxy.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/ScreensHost.hpp"
#include "hud/UiInGameCourseInfo.hpp"
#include "hud/UiMatchingWidgets.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "shot/Simulator.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/InputWidgets.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "view3d/BallRenderer.hpp"

COMPONENT(GiveUpPopup, "InGame/GiveUpPopup")
COMPONENT(UiIngameOptionPopUp)
COMPONENT(UiIngameOptionBoard, "InGame/OptionsPopup")
COMPONENT(UIInGameOptionButtonPositioner)

using PinewickCommon::ZRGameMode;

// May be null, so callers check the row, and the length of its list, before they read a place.
static Ptr<TbThrophyRewardEx> trophiesFor(std::int32_t players) {
  return TheTables().ThrophyRewardDatas.Find(TheMatch().GetGameMode(), TheMatch().tourIdx, players);
}

// --- The question

// The word on title and button: practice is just left, a match is given up.
static const char* termOfLeaving() {
  return IsPractice(TheMatch().GetGameMode()) ? "POPUP_EXIT_BUTTON" : "INGAME_GIVEUP_TITLE";
}

static std::string descriptionOf(ZRGameMode mode) {
  switch (mode) {
    case ZRGameMode::ONE_VS_ONE:
    case ZRGameMode::FRIEND_ONE_VS_ONE:
      return GameText("INGAME_OPTION_DESCRIPTION_ONEVSONE");
    case ZRGameMode::FOUR_BATTLE: {
      const Ptr<Player> me = TheMatch().MyPlayerData();
      // Without a tour there is no amount to put into the text, and a player who has holed out
      // gets the general question as well.
      const auto tour = TheMatch().TourInfo();
      if (!tour || (me && me->HoleOut())) return GameText("INGAME_GIVEUP_DESCRIPTION");
      return FormatText(GameText("INGAME_OPTION_DESCRIPTION_FOUR_BATTLE"), TbTourEx::GetMostScratchMoney(*tour));
    }
    case ZRGameMode::NEARPIN_CHALLENGE:
      return GameText("BACKBUTTON_APPLICATION_QUIT");
    case ZRGameMode::CHALLENGE:
      return GameText("INGAME_OPTION_DESCRIPTION_CHALLENGE");
    case ZRGameMode::PRACTICE:
      return GameText("TRAINNING_END_TEXT");
    case ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME: {
      const auto balance = TheTables().TbBalance();
      // The tournament text names a score taken from the balance table. Where that table is
      // missing, or the nearest to the pin wins, the general question is asked.
      if (TheMatch().isNearPinMode() || !balance) return GameText("INGAME_GIVEUP_DESCRIPTION");
      return FormatText(GameText("INGAME_OPTION_DESCRIPTION_TOURNAMENT"),
                        tblStringEx::GetParResultString(balance->TOURNAMENT_GIVE_UP_SHOT_COUNT));
    }
    default:
      return IsAllAtOnce(mode) ? GameText("INGAME_OPTION_DESCRIPTION_BRISANE") : GameText("INGAME_GIVEUP_DESCRIPTION");
  }
}

void GiveUpPopup::OnEnable() {
  // The touch that answers the question must not let go of a ball that was drawn back before.
  const auto view = TheView();
  if (view && !view->mBallRenderer->IsRender()) view->ClearGesture();
  title->SetTerm(termOfLeaving());
  buttonLocal->SetTerm(termOfLeaving());
  description->SetText(descriptionOf(TheMatch().GetGameMode()));
  showStakes();
}

void GiveUpPopup::showStakes() const {
  const ZRGameMode mode = TheMatch().GetGameMode();
  const auto tour = TheMatch().TourInfo();
  // Modes without an entry fee count as having no winnings, and that hides the prize.
  const std::int32_t winnings = IsNeedEntryFee(mode) ? UiInGameCourseInfo::Prize() : 0;
  prize->SetActive(winnings > 0);
  prize->Initialize(winnings);
  prize->SetRibbonFrame();
  coinObject->SetActive(IsOneVsOne(mode) && tour);
  if (tour) {
    coinText->SetText(FormatText("{0} <sprite name=coin> {1:n0}", GameText("HOME_TOURVIEW_ENTRY"),
                                 TbTourEx::GetEntryFee(*tour, mode)));
  }
  // Two players share this row, so index 1 is the second and last place: what the one who gives up
  // gets. A row with fewer than two entries hides the trophies.
  const auto trophies = mode == ZRGameMode::ONE_VS_ONE ? trophiesFor(2) : nullptr;
  const bool isKnown = trophies && trophies->Throphys.size() > 1;
  trophyObject->SetActive(isKnown);
  if (isKnown) trophyText->SetText(FormatText("<sprite name=trophy> {0}", trophies->Throphys[1]));
}

void UiIngameOptionPopUp::OnWake() {
  giveUpPopup->SetActive(false);
  Listen(giveUpPopup->giveUpButton->Clicked, &UiIngameOptionPopUp::OnClickYesButton);
  // The popup is open when this button can be touched, so the toggle closes it and drops the
  // action of a "yes".
  Listen(giveUpPopup->noButton->Clicked, &UiIngameOptionPopUp::ShowOptionPopup);
  Listen(TheMatch().WhenReceiveRsLeaveGameRoom, [](const auto&) { lowerTrophies(); });
}

// Closing forgets the action that was set for a "yes", so it can't run for a later question.
// Opening leaves it alone, because it may have been set beforehand. Once _canOpen is false,
// nothing opens any more.
void UiIngameOptionPopUp::ShowOptionPopup() {
  if (IsOpen()) _okAction = {};
  if (_canOpen) giveUpPopup->SetActive(!IsOpen());
}

// An answer ends the display, and the popup with it: so the scenes host what follows.
void UiIngameOptionPopUp::OnClickYesButton() {
  const auto host = SceneControler::Instance();
  // A second "yes" while the first one still waits would send another request.
  if (_surrenderRoutine.IsRunning() || !host) return;
  TheNetwork().MaskForcedOnOff(true);
  giveUpPopup->SetActive(false);
  // The routine is static and takes the action with it, so it needs nothing of this popup while it
  // waits. The exchange also leaves the next question without an action.
  _surrenderRoutine = host->StartRoutine(giveUp(std::exchange(_okAction, {})));
}

// Nobody has answered, so the player sees how the match goes on, or how it has ended.
static void uncoverMatch() {
  TheNetwork().MaskForcedOnOff(false);
  if (const auto picture = UISceneChangeEffectMaker::Instance()) picture->OffCapturedTexture();
}

Routine UiIngameOptionPopUp::giveUp(Callback<> whenDone) {
  const ZRGameMode mode = TheMatch().GetGameMode();
  bool isAnswered = false;
  // Subscribed before the request goes out, so that no reply is missed. The handler writes to a
  // local variable and therefore must not outlive this routine.
  const Subscription answer = TheMatch().WhenReceiveRsLeaveGameRoom.Subscribe([&](const auto&) { isAnswered = true; });
  if (IsSaveLastTour(mode)) Host<ScreensHost>().KeepTour();
  const auto hub = golf::PacketProxy::Instance();
  if (!IsPractice(mode) && hub) hub->SendPacket(Ptr<PinewickRTNetClass::RqLeaveGameRoom>::Make());
  if (const auto mask = UiSceneChangeMask::Instance()) mask->SetDefault();
  // The picture has to be taken before practice answers itself below, since an answer ends the
  // display.
  if (const auto picture = UISceneChangeEffectMaker::Instance()) co_await picture->CaptureScreen();
  // Nobody else takes part in practice, so nobody else answers.
  if (IsPractice(mode)) TheMatch().ProcessPacketSystem(Ptr<PinewickRTNetClass::RsLeaveGameRoom>::Make());
  // The wait counts unscaled time, up to 20 seconds. A reply that is already here skips it.
  for (float waited = 0; !isAnswered && waited < userDataWaitMaxTime; waited += Time::UnscaledDelta()) {
    co_await NextFrame();
  }
  if (!isAnswered) uncoverMatch();
  // Runs after a reply and also after a wait in vain, but not when CloseAndSetCantOpen stops the
  // routine.
  whenDone();
}

// The last place counts for whoever leaves. The server does the same.
void UiIngameOptionPopUp::lowerTrophies() {
  const ZRGameMode mode = TheMatch().GetGameMode();
  const auto row = TheTables().ModeDatas.Find(Number(mode));
  // Without a room, in a mode without trophies or without a row for the mode, the trophies stay as
  // they are.
  if (!TheMatch().roomInfo || IsNoTrophy(mode) || !row) return;
  const auto trophies = trophiesFor(row->UserMax);
  // Places count from 0, so 3 is the fourth and 7 the eighth. The row is the one for a full room,
  // however many really play. The check below rules out the other modes and lists that are too
  // short for the place.
  const std::size_t place = IsMaxTime(mode) ? 3 : 7;
  if (!trophies || (!IsMaxTime(mode) && !IsFreeForAll(mode)) || trophies->Throphys.size() <= place) return;
  TheUser().UpdateTrophyData(TheMatch().tourIdx, trophies->Throphys[place]);
}

void UiIngameOptionPopUp::CloseAndSetCantOpen() {
  _canOpen = false;
  giveUpPopup->SetActive(false);
  // Stopping the routine skips its end, where the cover would come off, so that is done here. The
  // action of the "yes" is dropped with it.
  if (_surrenderRoutine.IsRunning()) {
    _surrenderRoutine.Stop();
    uncoverMatch();
  }
  if (const auto mask = UiSceneChangeMask::Instance()) mask->OffSceneChangeMask();
}

// --- The options

void UiIngameOptionBoard::OnWake() {
  using enum OptionData::OptionKey;
  // The stored value is shown before the callbacks are attached, so showing it can't write the
  // option back through them. They outlive this call and therefore hold the key by value.
  const auto follow = [](ToggleSlider& slider, OptionData::OptionKey key) {
    slider.ViewOnOff(OptionData::GetBoolValue(key));
    slider.SetCallBack([key] { OptionData::SetOption(key, 1); }, [key] { OptionData::SetOption(key, 0); });
  };
  follow(*bgmSlider, Bgm);
  follow(*soundEfxSlider, SoundEfx);
  follow(*vibrationSlider, Vibration);
  buttonLocal->SetTerm(termOfLeaving());
  Listen(closeButton->Clicked, &UiIngameOptionBoard::ShowOptionBoard);
  Listen(giveUpButton->Clicked, [] {
    // The popup is looked up at each click, so the board does nothing here when there is none.
    if (const auto wayOut = UiIngameOptionPopUp::Instance()) wayOut->ShowOptionPopup();
  });
  SetActive(false);
}

void UiIngameOptionBoard::ShowOptionBoard() {
  const auto wayOut = UiIngameOptionPopUp::Instance();
  if (wayOut && wayOut->IsOpen()) return wayOut->ShowOptionPopup();
  SetActive(!Object().IsActiveSelf());
}

void UIInGameOptionButtonPositioner::OnWake() {
  if (!button) return;  // a replay has none
  // Every mode that isn't one against one uses the place for free-for-all.
  const Ref<SceneObject>& place = IsOneVsOne(TheMatch().GetGameMode()) ? _1Vs1 : freeForAll;
  button->Object().SetParent(place.Get(), false);
}
