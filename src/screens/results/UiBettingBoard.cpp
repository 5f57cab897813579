/*
 * Puts the offer to double the stake to the player, sends the answer through the match and shows
 * the answers of both. The match keeps the list of answers; this board reads its size to choose
 * the words and to see when both are in. The second answer opens the contest near the pin, whether
 * or not the stake was doubled.
 */
#include "screens/results/UiBettingBoard.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/Player.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "screens/results/SceneResult.hpp"
#include "screens/results/UIResultBoard.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UiOneOnOneDoubleUpText)
COMPONENT(UiBettingBoard)

enum : std::int16_t { Accepted, Declined };  // codes of a player's answer

void UiOneOnOneDoubleUpText::Initialize(const std::string& key) {
  doubleupDescription->SetTerm(key);
  // Starts at size zero and grows to full size in half a second.
  Object().SetLocalScale({});
  ScaleTo(Object(), Vector3::One(), 0.5f).SetEase(Ease::InQuart);
}

// --- The player's answer

static std::int32_t stake() {
  const MatchManager& match = TheMatch();
  const auto tour = match.TourInfo();
  // Without a known tour the stake is 0.
  return tour ? TbTourEx::GetEntryFee(*tour, match.GetGameMode()) : 0;
}

void UiBettingBoard::ShowBettingBoard(bool show) {
  SetActive(show);
  OkButtonSetActive(show);
  if (show) return offer->SetText(FormatText(GameText("RESULT_DOUBLEUP_OFFER"), stake()));
  myText->SetActive(false);
  otherUserText->SetActive(false);
}

void UiBettingBoard::OnClickOkButton() {
  if (TheUser().Gold < stake()) return;
  SendBettingPacket(true);
  SoundManager::Play("GAME_RESULT_GOLD_02");
}

void UiBettingBoard::SendBettingPacket(bool betting) {
  directionAnimator->SetEnabled(false);
  OkButtonSetActive(false);
  // From here on SendbettingPacekt reports that the player has answered, whether with yes or no.
  _sendBettingPacket = true;
  TheMatch().RequestDoubleUpBetting(betting);
}

// --- Everybody's

void UiBettingBoard::OnWake() {
  Listen(okButton->Clicked, &UiBettingBoard::OnClickOkButton);
  myText->SetActive(false);
  otherUserText->SetActive(false);
  if (TheMatch().isNearPinMode()) return;  // the contest for which the stake was offered is over
  // Goes through a copy, so the loop does not depend on the match's own list while the answers are
  // handled.
  for (const MatchManager::Bet& bet : std::vector(TheMatch().BettingUserDatas())) {
    ReceiveBettingPacket(bet);  // answers that came before this board
  }
}

void UiBettingBoard::ReceiveBettingPacket(const MatchManager::Bet& packet) {
  if (!packet) return;
  const MatchManager& match = TheMatch();
  const std::vector<MatchManager::Bet> bets = match.BettingUserDatas();
  UiOneOnOneDoubleUpText& text = TheUser().IsMyID(packet->UID) ? *myText : *otherUserText;
  const Ptr<Player> player = match.GetPlayerByUID(packet->UID);
  text.userName->SetText(player ? Verbatim(player->Name()) : "");
  text.SetActive(true);
  if (packet->retCode == Declined) text.Initialize("RESULT_DOUBLEUP_NO");
  if (packet->retCode == Accepted && bets.size() == 1) text.Initialize("RESULT_DOUBLEUP_FIRSTOK");
  if (packet->retCode == Accepted && bets.size() == 2) text.Initialize("RESULT_DOUBLEUP_SECONDOK");
  // One answer is not enough to go on. If the first player accepts, he gets FIRSTOK and the board
  // waits; if the second then declines, he gets NO and the contest still follows.
  if (bets.size() != 2) return;

  const auto& screen = UIResultBoard::Instance();
  // The stakes are only shown moving when the match also counts two betting users.
  if (match.BettingUserNum() == 2 && screen) {
    for (const MatchManager::Bet& bet : bets) screen->StartBettingDirection(bet->UID);
  }
  const auto& scenes = SceneControler::Instance();
  const auto results = scenes ? scenes->GetScene<SceneResult>(SCENE_TYPE::RESULT) : nullptr;
  if (results) results->GotoNearPinMatching();
}
