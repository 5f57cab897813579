/*
 * Answers the packets that end a player's hole with two short announcements, and keeps a separate
 * running total of gold. UiDroppedOut sets the player's own failure beside the leader's result;
 * UiCutInBoard tells of another player's ball in the cup. Both listen to the same packets, sort
 * them by player, outcome and mode, fill their parts and start a routine that hides them again.
 * The words for a score are pictures, chosen by UiShotCountInfo.
 */
#include "hud/UiDroppedOut.hpp"

#include "battle/PacketHandlers.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/ObservingPlayerInfoView.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/PlayerFace.hpp"
#include "match/RoundHost.hpp"
#include "match/ZRGameResultEx.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(UiShotCountInfo)
COMPONENT(UiDroppedOutView)
COMPONENT(UiDroppedOut)
COMPONENT(UiCutInBoard)
COMPONENT(UiInGameScratch)

using namespace PinewickRTNetClass;

static std::string shotsOf(std::int32_t shots) {
  return FormatText(GameText(shots == 1 ? "INGAME_RESULT_SHOT_FORMAT" : "INGAME_RESULT_SHOTS_FORMAT"), shots);
}

static void showWord(Image& image, ImgFontKeys key) {
  const auto pictures = DummyResourceContainer::Instance();
  // Without a picture for the key the image keeps the one it had.
  if (const Sprite word = pictures ? pictures->GetImageFont(key) : Sprite()) image.Sprite = word;
}

// --- Out of the match

void UiShotCountInfo::InitShotCount(std::int32_t shots, bool holeIn) {
  const auto hole = TheMatch().HoleInfo();
  const ImgFontKeys score =
      hole ? ObservingPlayerInfoView::GetImgFontFromShotIntervalToPar(shots, hole->Par) : ImgFontKeys::END;
  // The number of shots counts just for a ball in the cup; any other gets the same word, however
  // many were played. Without hole data the score falls back to END.
  showWord(*shotCountImage, holeIn ? score : ImgFontKeys::DROPOUT_FAIL_HOLEIN);
}

void UiShotCountInfo::SetShotCountState(ShotCountInfoState state) {
  // Indexed by the number of the state, so the order has to follow ShotCountInfoState: DISCONNECT,
  // the second, gives RESULT_GIVE_UP. A new state needs a word here too, or the index runs past
  // the end.
  static constexpr ImgFontKeys words[] = {ImgFontKeys::END, ImgFontKeys::RESULT_GIVE_UP,
                                          ImgFontKeys::DROPOUT_FAIL_HOLEIN};
  showWord(*shotCountImage, words[Number(state)]);
}

void UiDroppedOutView::Initialize(const Ptr<Player>& player) {
  if (!player) return;
  userProfile->Sprite = FaceOf(*player);
  userName->SetText(Verbatim(player->Name()));
  shotCount->SetText(shotsOf(player->ShotCount()));
  shotCountInfo->InitShotCount(player->ShotCount(), player->HoleIn());
}

void UiDroppedOut::OnWake() {
  // Hidden from the start, but the listener below stays registered and brings it back.
  SetActive(false);
  Listen(TheMatch().WhenRecivecPacket, [this](const Ptr<GolfDataBase>& packet) {
    const MatchManager& match = TheMatch();
    const auto over = PacketAs<NtPlayComplete>(packet);
    // The packet comes for each player. This keeps the player's own ball that missed the cup, and
    // leaves out packets handled while processReconnect is set.
    const bool isMine = over && LocalPlayer::Instance().Is(over->UID);
    // Where two play, the results follow at once.
    if (!isMine || over->IsHoleInSuccess || !IsFourBalls(match.GetGameMode()) || match.processReconnect) return;
    const Ptr<Player> winner = match.GetLeastCountHollInPlayer();
    // The round's host has the last word: without its consent nothing is shown, though the ball
    // has missed.
    if (!Host<RoundHost>().CheckDropOut(winner)) return;
    Initialize(winner);
    SetActive(true);
    _showing.Start(*this, show());
  });
}

// The others may still play, and want to be seen.
Routine UiDroppedOut::show() {
  co_await Seconds(4);
  SetActive(false);
}

void UiDroppedOut::Initialize(const Ptr<Player>& winner) {
  winnerUserView->Initialize(winner);
  myUserView->Initialize(TheMatch().MyPlayerData());
}

// --- Another player's shot

void UiCutInBoard::OnWake() {
  DisableCutInBoard();
  Listen(TheMatch().WhenRecivecPacket, [this](const Ptr<GolfDataBase>& packet) {
    const MatchManager& match = TheMatch();
    const auto over = PacketAs<NtPlayComplete>(packet);
    // The opposite choice to UiDroppedOut: another player's ball, and one that is in the cup.
    if (!over || !over->IsHoleInSuccess || LocalPlayer::Instance().Is(over->UID)) return;
    if (IsAllAtOnce(match.GetGameMode()) && !match.processReconnect) {
      UpdateUserInfo(match.GetPlayerByUID(over->UID),
                     ZRGameResultEx::GetShotCount(over->ShotCount));  // the player doesn't know yet that he is done
    }
  });
}

void UiCutInBoard::UpdateUserInfo(const Ptr<Player>& player, std::int32_t shots) {
  if (!player) return;
  mCutInPlayerImage->Sprite = FaceOf(*player);
  description->SetText(FormatText(GameText("INGAME_CUT_IN"), Verbatim(player->Name()), shots));
  elementsParnet->SetActive(true);
  _fade.Start(*this, fade());
}

void UiCutInBoard::DisableCutInBoard() {
  // Stopping the routine also makes IsRender false at once; hiding the parts alone would leave it
  // true until the time is up.
  _fade.Stop();
  elementsParnet->SetActive(false);
}

Routine UiCutInBoard::fade() {
  for (float time = 0; time < mWaitTime; time += Time::UnscaledDelta()) {
    // The curve runs over 0 to 1, whatever mWaitTime is. By default the board is fully visible
    // from 0.2 to 0.8 of the time. Unscaled time keeps it going when the game is slowed.
    const float alpha = mAlphaCurve.Evaluate(time / mWaitTime);
    for (const Ref<Graphic>& part : elementsParnet->All<Graphic>()) part->SetAlpha(alpha);
    co_await NextFrame();
  }
  elementsParnet->SetActive(false);
}

// --- Gold

void UiInGameScratch::UpdateGold(bool isWinner, std::int32_t gold) {
  // The total grows until OnDisable sets it back to 0, so hiding the object starts a new sum.
  _totalGold += gold;
  // The colour follows this amount, the sign the total. A winner of 100 who stood at -300 sees
  // -200 in black, without a plus.
  goldText->Color = isWinner && gold >= 0 ? Color{0, 0, 0, 1} : Color{1, 0, 0, 1};
  goldText->SetText(FormatText(isWinner && _totalGold >= 0 ? "+{0}" : "{0}", _totalGold));
}
