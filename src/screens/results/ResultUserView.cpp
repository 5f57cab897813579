/*
 * Fills a player's row from a result, from his details alone, or for the nearest to the pin. Each
 * way notes the player's id first, because the setters and their overrides look him up by it, and
 * then sets name, trophies, strokes or distance, and the state of the bag button. The result and
 * the details are copied, so that a later click can open the bag. The text of the mask is set
 * early, but here the mask itself waits for WhenWinnerDirectionEnd.
 */
#include "screens/results/ResultUserView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Verbatim.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "sim/SwingInfoEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PinDistance.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiExtensions.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(ResultUserView, "Result/User")

using PinewickRTNetClass::ParResult;

// The row starts without any of its marks; later calls switch on what applies.
void ResultUserView::OnWake() {
  winnerIcon->SetActive(false);
  maskObject->SetActive(false);
  ShowRetireMask(false);
  userBagInfoButton->SetActive(false);
  Listen(userBagInfoButton->Clicked, &ResultUserView::OnClickUserBagInfo);
}

// --- Who it is

void ResultUserView::InitNormalGameResult(const ZRGameResult& result) {
  const MatchManager& match = TheMatch();
  _uid = result.UID;
  Ptr<Player> player = match.GetPlayerByUID(_uid);
  if (!player) player = match.GetLeavedPlayer(_uid);
  if (!player) player = match.GetPrefPlayer(_uid);
  if (!player) return SetActive(false);
  InitNormalGameResult(result, {player->UserDetail, player->TotalTrophy});
}

void ResultUserView::InitNormalGameResult(const ZRGameResult& result,
                                          const PinewickRTNetClass::UserDisplyInfo& player) {
  // Without social details there is nothing to name the player by, so the whole row is hidden.
  if (!player.Social) return SetActive(false);
  // This must come before the strokes: SceneChangeResultUserView searches the score book for this
  // id while it sets them.
  _uid = result.UID;
  showPlayer(*player.Social, player.TotalTrophy);
  SetBottomText1ShotCount(result);
  SetResultInfo(&result);
}

void ResultUserView::InitNormalGameResult(const Maybe<UserSocialDetail>& player, std::int32_t trophies,
                                          std::int32_t shots) {
  if (!player) return SetActive(false);
  _uid = player->Suid;
  showPlayer(*player, trophies);
  SetBottomText1ShotCount(shots, false);
  // Null drops the result kept for the bag and hides its button, so the row can't offer the bag of
  // somebody shown before.
  SetResultInfo(nullptr);
}

void ResultUserView::showPlayer(const UserSocialDetail& player, std::int32_t trophies) {
  SetPlayerBasicInfo(player);
  uiGolfUserProfile->SetTrophy(trophies);
}

void ResultUserView::SetPlayerBasicInfo(const UserSocialDetail& player) {
  // A long name gets smaller before it is cut. The row may have shown one before.
  constexpr float smallest = 17;
  // Zero means that the normal size isn't known yet. It has to be read before the first long name
  // changes it, and is put back for each name before measuring.
  if (_nameSize == 0) _nameSize = userIDText->FontSize;
  userIDText->FontSize = _nameSize;
  const std::string name = Verbatim(player.Nickname.OrEmpty());
  if (userIDText->WidthOf(name) > userIDText->Rect().Size().x) userIDText->FontSize = smallest;
  TextExtension::SetTextWithEllipsis(*userIDText, name);
  uiGolfUserProfile->SetUserSocialDetail(player);
  // Kept for OnClickUserBagInfo, which needs it together with the result.
  _userBagUserSocialDetail = player;
}

// --- How he did

static float distanceOf(const Player& player) {
  // Measures from where the ball is now to the hole position that the board holds. Without a board
  // this gives 0, which reads like a ball in the cup, so InitNearPinResult checks for the board
  // before it asks.
  const auto& board = UIResultBoard::Instance();
  return board ? Distance(player.CurPos(), board->ServerHolePos()) : 0;
}

// Takes a player's result, or none. The button that shows his bag is only there after the match, and not before the
// nearest to the pin is known.
void ResultUserView::SetResultInfo(const ZRGameResult* result) {
  // A copy, because the click comes after the caller's pointer may have ended.
  _userBagGameResult = result != nullptr ? Maybe<ZRGameResult>(*result) : std::nullopt;
  const auto& scenes = SceneControler::Instance();
  userBagInfoButton->SetActive(result != nullptr && result->ResultEquipItem && scenes &&
                               scenes->curScene() == SCENE_TYPE::RESULT && !TheMatch().isNearPinModeByClient);
}

void ResultUserView::SetBottomText1ShotCount(std::int32_t shots, bool) {
  // Only exactly one stroke takes the singular; 0 takes the plural. This version has no use for
  // the flag, but an override may.
  const char* const format = shots == 1 ? "INGAME_RESULT_SHOT_FORMAT" : "INGAME_RESULT_SHOTS_FORMAT";
  bottomText1->SetText(FormatText(GameText(format), shots));
}

// Shows the strokes. The loser of a duel has taken as many as the winner, but only one of them is in the cup.
void ResultUserView::SetBottomText1ShotCount(const ZRGameResult& result) {
  const Ptr<Player> player = TheMatch().GetPlayerByUID(result.UID);
  // For more than three over par the server has no other name.
  const bool isHoleOut = result.ParResult != ParResult::NOT_COMPLETE || (player && player->HoleIn());
  // The plain count is written first, because the lines below read it back from the label and wrap
  // it in a longer text.
  SetBottomText1ShotCount(result.ShotCount, isHoleOut);
  if (result.retire) return;  // the mask tells more
  if (isHoleOut) {
    bottomText1->SetText(FormatText(GameText("INGAME_RESULT_HOLED"), bottomText1->Text()));
  } else if (player) {
    // Below 10 one decimal is shown, from there on none: 9.47 reads 9.5 and 12.6 reads 13. When
    // the player isn't found, the plain count stays.
    const float left = distanceOf(*player);
    bottomText1->SetText(FormatText(GameText("INGAME_RESULT_NOT_HOLED"), bottomText1->Text(),
                                    FormatText(left < 10 ? "{0:N1}" : "{0:N0}", left)));
  }
}

void ResultUserView::SetBottomText2(std::int64_t amount, Color color) {
  bottomText2->SetActive(true);
  bottomText2->SetText(FormatText("<sprite name=coin> {0}", amount));
  // The caller's alpha is ignored: gold is shown fully opaque.
  bottomText2->Color = {color.r, color.g, color.b, 1};
}

void ResultUserView::SetRank(const Rank& rank) {
  rankText->SetActive(true);
  // The badge is picked by the number of the place as its name, so place 2 takes the sprite "2".
  rankText->Sprite = {std::to_string(rank.RankIndex)};
}

// A plain row doesn't colour its strokes; a kind of row that does overrides this.
void ResultUserView::SetShotCountColor(const std::vector<std::int32_t>&, std::int32_t) {}

// --- Near the pin

void ResultUserView::InitNearPinResult(const ZRGameResult& result, const Results& others) {
  const MatchManager& match = TheMatch();
  _uid = result.UID;
  if (!UIResultBoard::Instance()) return;
  Ptr<Player> player = match.GetPlayerByUID(_uid);
  if (!player) {
    player = match.TryGetLeavedInMatchPlayer(_uid);
    // Somebody who has left is shown only if he has played a stroke. Otherwise the row stays as it
    // was, apart from the id.
    if (!player || player->ShotList().Items().empty()) return;
  }
  SetResultInfo(&result);
  // A hole in one counts as 0 without measuring where the ball is.
  SetNearPinDistance(result.ParResult == ParResult::HOLE_IN_ONE ? 0 : distanceOf(*player), others);
  // The distance is already set, so missing details cost only the name and the trophies. The
  // trophies come from the result here, not from the player.
  if (player->UserDetail) showPlayer(*player->UserDetail, result.UserTotalTrophy);
}

void ResultUserView::SetNearPinDistance(float distance, const Results&) {
  bottomText1->SetText(FormatText(GameText("INGAME_RESULT_NEAR_PIN_SCORE"), PinDistance(distance)));
}

bool ResultUserView::IsSameDistance(float distance, const Results& others) const {
  // Whole centimetres are compared, so 1.234 m and 1.2341 m, both 123, count as equal.
  const auto centimetres = [](float metres) { return Math::ToInt(metres * 100); };
  for (const ZRGameResult& other : UiResultBoardBase::Present(others)) {
    // The row's own result is skipped, or each distance would match itself. Results whose player
    // can't be found are passed over too.
    const Ptr<Player> player = other.UID != _uid ? TheMatch().GetPlayerByUID(other.UID) : nullptr;
    if (player && centimetres(distanceOf(*player)) == centimetres(distance)) return true;
  }
  return false;
}

// --- Shows

void ResultUserView::ShowWinnerIcon(bool show) {
  winnerIcon->SetActive(show);
  if (!show) return;
  // The icon starts at eight times its size and shrinks to normal within a second.
  winnerIcon->Object().SetLocalScale(Vector3::One() * 8);
  ScaleTo(winnerIcon->Object(), Vector3::One(), 1);
}

void ResultUserView::SetMaskText(const std::string& text) {
  // Only the flag is set here; WhenWinnerDirectionEnd reads it to show or hide the mask.
  _showRetireFlag = true;
  maskText->SetText(text);
}

// Goes through the virtual SetMaskText, so a row that shows its mask differently does so for
// leavers too.
void ResultUserView::SetRetired() { SetMaskText(GameText("RESULT_RETIRED")); }

Vector3 ResultUserView::GoldDirectionStartPosit() const {
  return uiGolfUserProfile ? uiGolfUserProfile->ProfileTr()->Object().Position() : Vector3();
}

void ResultUserView::OnClickUserBagInfo() {
  const auto& board = UIResultBoard::Instance();
  // A row filled without a result has nothing to open, and neither has a screen without a board.
  if (board && _userBagGameResult && _userBagUserSocialDetail) {
    board->OnClickUserBagInfoButton(*_userBagGameResult, *_userBagUserSocialDetail);
  }
}
