/*
 * Plays the show in which gold passes from those who pay for a stroke to those who win by it.
 * DebtsOf pairs payers with winners, StakesOf sums the pairs that involve this player, and play
 * turns both into icons, sounds and flying gold. StartDirection works out both before the routine
 * starts, so the show doesn't depend on the packet afterwards. A full show calls whenOver after
 * 1.3 + 0.3 + 0.7 + 1 + 1 = 4.3 s.
 */
#include "hud/UiStrokeEffectMaker.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/shows/Tween.hpp"
#include "foundation/LocalPlayer.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/LeaderBoardUserView.hpp"
#include "hud/UiDroppedOut.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "shot/UIIngameTimer.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UiParticleManager.hpp"

COMPONENT(UiStrokeEffectMaker, "InGame/StrokeEffect")

// Pairs each payer with each winner. Players who have nothing left to lose aren't among the payers.
std::vector<UiStrokeEffectMaker::Debt> UiStrokeEffectMaker::DebtsOf(
    const PinewickRTNetClass::NtStrokeMoneyInfo& money) {
  std::vector<std::int64_t> payers, winners;
  for (const Ptr<Player>& player : TheMatch().Players()) {
    // Whoever has holed out is looked up among the winners only, and the others among the payers
    // only, so nobody can owe himself.
    const auto& users = player->HoleIn() ? money.StrokePlusUsers : money.StrokeMinusUsers;
    if (std::ranges::count(users.OrEmpty(), player->UserUID) == 0) continue;
    (player->HoleIn() ? winners : payers).push_back(player->UserUID);
  }
  std::vector<Debt> debts;
  for (const std::int64_t payer : payers) {
    // Two payers and two winners make four debts.
    for (const std::int64_t winner : winners) debts.push_back({payer, winner});
  }
  return debts;
}

UiStrokeEffectMaker::Stakes UiStrokeEffectMaker::StakesOf(const PinewickRTNetClass::NtStrokeMoneyInfo& money) {
  const MatchManager& match = TheMatch();
  const auto tour = match.TourInfo();
  const Ptr<Player> me = match.MyPlayerData();
  Stakes gold;
  if (!tour || !me) return gold;
  for (const Debt& debt : DebtsOf(money)) {
    // Debts between two other players are left out. If this player and another win from two payers
    // at 100 each, the result is 200 for this player and -100 for each payer; the other winner has
    // no entry.
    if (debt.Payer != me->UserUID && debt.Winner != me->UserUID) continue;
    gold[debt.Payer] -= tour->ScratchMoney;
    gold[debt.Winner] += tour->ScratchMoney;
  }
  return gold;
}

// Runs on the scene, so that it goes on while the leaderboard is hidden.
void UiStrokeEffectMaker::StartDirection(const PinewickRTNetClass::NtStrokeMoneyInfo& money, Callback<> whenOver) {
  const auto host = SceneControler::Instance();
  _show.Start(host ? static_cast<Component&>(*host) : *this,
              play(StakesOf(money), DebtsOf(money), std::move(whenOver)));
}

Routine UiStrokeEffectMaker::play(Stakes stakes, std::vector<Debt> debts, Callback<> whenOver) {
  // The routine may run on the scene and outlive this object, so self is tested after a wait
  // before members are touched again. whenOver belongs to the routine itself and needs no such
  // test at the end.
  const Ref<UiStrokeEffectMaker> self = *this;
  root->SetActive(true);
  if (const auto& greetings = UiEmoticonManager::Instance()) greetings->PutOffOffer();
  descriptionIcon->SetActive(false);
  scratch->SetActive(false);  // until there is an amount
  goldIcon->Object().SetLocalScale({});
  if (const auto timer = UIIngameTimer::Instance()) timer->StopTimer();
  co_await Seconds(1.3f);
  if (!self) co_return;

  const auto board = IngameLeaderBoard::Instance();
  // With nothing to show for this player, or no board to show it on, the caller is still told,
  // right after the first wait.
  if (stakes.empty() || !board) {
    root->SetActive(false);
    whenOver();
    co_return;
  }
  const auto mine = stakes.find(LocalPlayer::Instance().UID);
  const bool won = mine != stakes.end() && mine->second >= 0;
  SoundManager::Play(won ? "MATCH_GOLD_UP_01" : "MATCH_GOLD_DOWN_01");
  descriptionIcon->Sprite = won ? prizeIcon : penaltyIcon;
  descriptionIcon->SetActive(true);
  scratch->SetActive(mine != stakes.end());
  if (mine != stakes.end()) scratch->UpdateGold(won, mine->second);
  board->ShowLeaderBoard(true);
  // Gold between other players goes from row to row. The player himself has a panel in place of a row.
  for (const Debt& debt : debts) {
    const auto row = board->userViewContainer.find(debt.Payer);
    if (row != board->userViewContainer.end()) row->second->ScratchDirectionStart(debt.Payer, debt.Winner);
  }
  const Vector3 middle = effectStartPos->Position();
  for (const auto& [uid, gold] : stakes) {
    // Payers go first. The slowest gold is given 1.0 s, as long as the two waits that follow (0.3
    // + 0.7), so the winners' gold sets out when the payers' is due in the middle.
    if (gold < 0) send(board->GetProfilePos(uid), middle, false);
  }
  co_await Seconds(0.3f);
  if (!self) co_return;
  ScaleTo(goldIcon->Object(), Vector3::One(), 0.7f).SetEase(Ease::InBounce);
  co_await Seconds(0.7f);
  // The board is tested again because it too may have gone during the waits.
  if (!self || !board) co_return;
  for (const auto& [uid, gold] : stakes) {
    if (gold >= 0) send(middle, board->GetProfilePos(uid), true);
  }
  co_await Seconds(1);
  if (self) root->SetActive(false);
  co_await Seconds(1);
  whenOver();
}

void UiStrokeEffectMaker::send(Vector3 from, Vector3 to, bool hasEndEffect) const {
  const auto gold = UiParticleManager::Instance();
  if (!gold) return;
  // Three pieces leave together with different times, so they are due one after another, at 0.6,
  // 0.8 and 1.0 s.
  for (const float seconds : {1.0f, 0.8f, 0.6f}) gold->SpawnHomingGold(from, to, seconds, hasEndEffect);
}
