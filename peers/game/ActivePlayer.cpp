/*
 * Changes the active player's kept state for all features: prices, chest keys, rewards, chests and
 * mails. Grant and Open work hand in hand: a reward that is a chest goes to Open, which draws the
 * contents and hands each piece back to Grant. Grant books goods in the player's state and adds
 * them to the ChestItem that the screen shows, so the two stay in step. Mail packs rewards into
 * letters instead, and gives the rest to Grant.
 */
#include "peers/game/ActivePlayer.hpp"

#include <algorithm>
#include <cmath>
#include <random>
#include <utility>

#include "peers/game/Calendar.hpp"
#include "peers/game/ClanBook.hpp"
#include "peers/game/GameTables.hpp"
#include "protocol/game/Result.hpp"
#include "tables/lookups/BalanceEx.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

namespace {

std::mt19937& luck() {
  static std::mt19937 luck{std::random_device{}()};
  return luck;
}

// Both ends are included. If the table's upper end lies below the lower one, the result is
// `least`: among(5, 0) gives 5.
std::int32_t among(std::int32_t least, std::int32_t most) {
  return std::uniform_int_distribution(least, std::max(least, most))(luck());
}

// One drawn club: Count are the chest's own cards, Bonus those that the league adds. Club points
// into the tables and is not owned here.
struct Cards {
  const golf::TbClub* Club = nullptr;
  std::int32_t Count = 0, Bonus = 0;
};

}  // namespace

// Here Day and Week are the player's own, numbers of a day and a week; ::Day and ::Week are how long they last.

ActivePlayer::ActivePlayer(const GameTables& tables, ClanBook& book) : Tables(tables), _book(book) {}

std::int32_t ActivePlayer::HighestTour() const { return Tables.HighestTour(TrophyMax); }
bool ActivePlayer::IsNewcomer() const { return HighestTour() < Tables.Balance.MODE_TOURNAMENT_OPEN_TOUR_INDEX; }

// --- Money and goods

Result ActivePlayer::Pay(std::int32_t price, PriceType money) {
  // The balance is compared before anything is taken, so a refusal leaves the player as he was.
  // Gems also count towards the running gem event.
  if (money == PriceType::Gold) {
    if (Gold < price) return Result::LackGold;
    Gold -= price;
  } else if (money == PriceType::Gem) {
    if (Gem < price) return Result::LackGem;
    Gem -= price;
    RunningGemEvent().Spent += price;
  } else {
    return Result::ShopReceiptVerifyFailed;  // items for real money are sold by the store
  }
  return Result::OK;
}

KeptGemEvent& ActivePlayer::RunningGemEvent() {
  // Groups go from 1 to 250, one a week, and then start again: week 2899 gives 2899 % 250 + 1 =
  // 150. The first call in another group replaces the record, so what was spent in the old one
  // doesn't count in the new.
  const auto group = std::int32_t(now() / ::Week % 250) + 1;
  if (GemEvent.Group != group) GemEvent = {group};
  return GemEvent;
}

bool ActivePlayer::TakePaid(std::int32_t shopItem) {
  const auto paid = std::ranges::find(Paid, shopItem);
  if (paid == Paid.end()) return false;
  // Takes out a single entry, so an item that was paid for twice can be fetched twice.
  Paid.erase(paid);
  return true;
}

TourStarChestKey ActivePlayer::StarChestKeys() {
  const golf::tb_Balance& balance = Tables.Balance;
  const std::int64_t each = KeySeconds();
  // With a full store the wait starts afresh at each call, so that time spent at the maximum earns
  // no keys.
  if (Keys >= balance.TOUR_BOX_KEY_MAX) NextKey = now() + each;
  // Adds a key for every interval that has passed, and keeps the part that is left. With 100
  // seconds each and NextKey 150 seconds ago, two keys come and the next is 50 seconds away, if
  // there is room. A NextKey of 0 means that the clock never ran: one key comes at once.
  while (Keys < balance.TOUR_BOX_KEY_MAX && NextKey <= now()) {
    NextKey = NextKey == 0 ? now() + each : NextKey + each;
    ++Keys;
  }
  TourStarChestKey keys;
  keys.Count = Keys;
  keys.NextRefreshRemainSec = std::int32_t(NextKey - now());
  return keys;
}

std::int32_t ActivePlayer::KeySeconds() const {
  const float factor = Tables.PassEffects.KeyTime(Passes);
  return std::max(BalanceEx::KeySeconds(Tables.Balance, factor), 1);
}

void ActivePlayer::Grant(const Reward& reward, ChestItem& to) {
  switch (reward.Type) {
    case REWARD_TYPE::GOLD:
    case REWARD_TYPE::GOLD2:
      Gold += reward.Amount;
      return add(to.Gold, GoldItem{reward.Amount});
    case REWARD_TYPE::GEM:
      Gem += reward.Amount;
      return add(to.Gem, GemItem{reward.Amount});
    case REWARD_TYPE::BALL:
      Item(reward.Index).Quantity += reward.Amount;
      return add(to.Ball, BallItem{reward.Index, reward.Amount});
    case REWARD_TYPE::CLUB: {
      const auto club = FindRow(Tables.Clubs, reward.Index);
      // A club that the tables don't know is neither kept nor shown.
      if (!club) return;
      Item(reward.Index).Quantity += reward.Amount;
      return add(to.Club, ClubItem{reward.Index, club->ClubTypeIdX, reward.Amount});
    }
    case REWARD_TYPE::TOURCHEST_KEY: {
      // Books the keys that are due before adding the reward. Otherwise a reward that fills the
      // store would restart the clock, and they would be lost. A reward may lift Keys above the
      // maximum; nothing cuts it back.
      StarChestKeys();
      Keys += reward.Amount;
      const TourStarChestKey held = StarChestKeys();
      return add(to.Ticket,
                 TicketItem{TicketKind::TourStarChestKey, held.Count, 0, held.NextRefreshRemainSec, reward.Amount});
    }
    case REWARD_TYPE::TICKET: {
      KeptTicket& ticket = TicketOf(TicketKind(reward.Index));
      ticket.Count += reward.Amount;
      // For near the pin the screen gets the free tries first and the tickets in a field of their
      // own; other kinds have their count in the first field. FreeNearpinTries must be set by
      // then, as calling an empty std::function throws.
      const bool isForNearpin = ticket.Kind == TicketKind::NearpinChallengeTicket;
      const std::int32_t free = isForNearpin ? FreeNearpinTries() : ticket.Count;
      return add(to.Ticket, TicketItem{ticket.Kind, free, isForNearpin ? ticket.Count : 0, 0, reward.Amount});
    }
    case REWARD_TYPE::BOX: {
      // Here the index is that of one certain chest, while the random kinds below look theirs up
      // by the player's tour. If there is none, Open gets a null pointer and does nothing.
      const auto chest = std::ranges::find(Tables.Chests, reward.Index, [](const auto& row) { return row->IdX; });
      return Open(chest == Tables.Chests.end() ? nullptr : chest->Get(), to);
    }
    case REWARD_TYPE::ChestRandom:
      return Open(Tables.Chest(HighestTour(), reward.Index), to);
    case REWARD_TYPE::ChestRandomUpTour: {
      const golf::TbChest* better = Tables.Chest(HighestTour() + 1, reward.Index);
      return Open(better ? better : Tables.Chest(HighestTour(), reward.Index), to);
    }
    case REWARD_TYPE::ProfileFrame:
      Frame = reward.Index;
      return;
    default:
      return;  // this server doesn't keep goods of other kinds
  }
}

// Whether these are cards of a club that has its highest level. They serve its fittings alone.
bool ActivePlayer::IsForFittings(const Reward& goods) const {
  const auto club = goods.Type == REWARD_TYPE::CLUB ? FindRow(Tables.Clubs, goods.Index) : nullptr;
  const auto owned = std::ranges::find(Inventory, goods.Index, &UserItem::ItemIdx);
  return club && owned != Inventory.end() && owned->ItemLevel >= club->MaxLevel;
}

// Open books a club's cards with the extra ones among them, and lists the extra ones again in
// DisplayBonusClub. With 20 cards and 2 extra, Club says 22 and is set back to 20 here; the
// inventory keeps all 22. `to` should come in empty, or extras from an earlier call would be
// subtracted once more.
void ActivePlayer::GrantWithExtraCardsApart(const Reward& reward, ChestItem& to) {
  Grant(reward, to);
  for (const auto& extra : to.DisplayBonusClub.OrEmpty()) {
    for (auto& club : *to.Club) {
      if (club->ClubIdx == extra->ClubIdx) club->Amount -= extra->Amount;
    }
  }
}

// --- What is in a chest

// Opens a chest: gold, with some luck a ball, the cards that the chest guarantees, and the rest of its cards for other
// clubs. The player's league may add more.
void ActivePlayer::Open(const golf::TbChest* chest, ChestItem& to) {
  if (!chest) return;
  Grant({REWARD_TYPE::GOLD, 0, among(chest->GoldMin, chest->GoldMax)}, to);
  if (const std::int32_t gems = among(chest->GemMin, chest->GemMax); gems > 0) {
    Grant({REWARD_TYPE::GEM, 0, gems + percentOf(gems, _book.BonusOf(Id).BuffChestGem)}, to);
  }
  std::vector<std::int32_t> balls{chest->BallIdX1, chest->BallIdX2, chest->BallIdX3};
  // A 0 marks an unused place. Without this it could be drawn as if it were a ball.
  std::erase(balls, 0);
  if (!balls.empty() && among(1, 100) <= chest->BallRate) {
    const std::int32_t ball = balls[std::size_t(among(0, std::int32_t(balls.size()) - 1))];
    Grant({REWARD_TYPE::BALL, ball, among(chest->BallCntMin, chest->BallCntMax)}, to);
  }

  const auto league = Tables.Leagues.TryGetValue(Competitions.League.Grade);
  const float extra = league ? float(league->BuffChestCard) * 0.01f : 0;
  // Rounded as on the chest's own page, which says how many there are in all and of the better grades.
  const auto extraFor = [extra](std::int32_t count) {
    // With 10 percent, 24 cards become 26.4, rounded 26, so 2 are extra.
    return std::int32_t(std::round((1 + extra) * float(count))) - count;
  };
  std::vector<Cards> drawn;
  // Draws clubs that aren't drawn yet. The first is one that the player doesn't have.
  const auto draw = [&](std::int32_t count, std::int32_t bonus, std::int32_t kinds, const auto& fits) {
    if (count <= 0) return;
    std::vector<const golf::TbClub*> clubs;
    for (const auto& [index, club] : Tables.Clubs) {
      const bool isDrawn = std::ranges::count(drawn, club.Get(), &Cards::Club) > 0;
      // Clubs with a single level are those that everybody has, so no cards are drawn for them.
      if (club->MaxLevel > 1 && !isDrawn && fits(*club)) clubs.push_back(club.Get());
    }
    if (clubs.empty()) return;
    // The order of these three steps matters. The shuffle makes the choice random, the partition
    // moves most of the finished clubs back, and the last step brings clubs that he lacks to the
    // front. That one has to be stable, or it would undo the order made before it.
    std::ranges::shuffle(clubs, luck());
    // Of three clubs that have their highest level, two make room for others: their cards serve fittings alone.
    std::ranges::partition(clubs, [this](const golf::TbClub* club) {
      return !IsForFittings({REWARD_TYPE::CLUB, club->ClubIdX, 0}) || among(1, 3) == 1;
    });
    std::ranges::stable_partition(clubs, [this](const golf::TbClub* club) {
      return std::ranges::count(Inventory, club->ClubIdX, &UserItem::ItemIdx) == 0;
    });
    // At least one club, and no more than there are cards or clubs, so each drawn club gets a
    // card. Both `count` and `clubs` are above zero here, which std::clamp needs for its bounds.
    kinds = std::clamp(kinds, 1, std::min(count, std::int32_t(clubs.size())));
    for (std::int32_t i = 0; i < kinds; ++i) {
      // The first clubs get what doesn't divide evenly: 10 cards for 3 clubs are 4, 3 and 3.
      const auto share = [&](std::int32_t all) { return all / kinds + (i < all % kinds); };
      drawn.push_back({clubs[std::size_t(i)], share(count), share(bonus)});
    }
  };
  const auto isOf = [&](std::int32_t grade) {
    // Captures by value, because `grade` is gone when the returned function runs.
    return [=](const golf::TbClub& club) { return club.GradeIdX == grade && club.TourGradeIdX <= chest->Tour; };
  };
  const std::int32_t sure = chest->GuaranteedClub1Value + chest->GuaranteedClub2Value;
  const std::int32_t kinds = among(chest->ClubCardGoodsCntMin, chest->ClubCardGoodsCntMax);
  const int sureKinds = (chest->GuaranteedClub1Value > 0) + (chest->GuaranteedClub2Value > 0);
  const std::int32_t extra1 = extraFor(chest->GuaranteedClub1Value), extra2 = extraFor(chest->GuaranteedClub2Value);
  // The common cards get what the guaranteed ones leave of the total's extra, so that the sum
  // matches the rounded total. With 50 cards, 10 and 4 of them guaranteed, and 10 percent: 5 extra
  // in all, 1 and 0 for the guaranteed, 4 for the other 36.
  draw(chest->TotalCardCnt - sure, extraFor(chest->TotalCardCnt) - extra1 - extra2, kinds - sureKinds, isOf(1));
  draw(chest->GuaranteedClub1Value, extra1, 1, isOf(chest->GuaranteedClub1Grade));
  draw(chest->GuaranteedClub2Value, extra2, 1, isOf(chest->GuaranteedClub2Grade));
  // These cards come on top of TotalCardCnt, and from exactly that tour, whatever their grade.
  draw(chest->BonusTourClubCnt, extraFor(chest->BonusTourClubCnt), 1,
       [&](const golf::TbClub& club) { return club.TourGradeIdX == chest->BonusTourClubTour; });
  for (const auto& [club, count, bonus] : drawn) {
    Grant({REWARD_TYPE::CLUB, club->ClubIdX, count + bonus}, to);
    if (bonus > 0) add(to.DisplayBonusClub, ClubItem{club->ClubIdX, club->ClubTypeIdX, bonus});
  }
}

// --- Mail

void ActivePlayer::Post(KeptMail mail) {
  // Any number that the mail brings is replaced by one above the highest kept: after 1, 2 and 5
  // comes 6, and 1 if there are none.
  mail.Seq = 1;
  for (const KeptMail& other : Mails) mail.Seq = std::max(mail.Seq, other.Seq + 1);
  Mails.push_back(std::move(mail));
}

void ActivePlayer::WriteFirstMails() {
  // Sets the mark and reads its old value in one step, so these mails are written once for each
  // player.
  if (std::exchange(HasMail, true)) return;
  Post({0, MailBoxTab::Normal, "WELCOME", 1'500, 0, 0, now() + 30 * ::Day});
  Post({0, MailBoxTab::Normal, "CHEST", 0, 0, 103, now() + 7 * ::Day});
  Post({0, MailBoxTab::System, "MAINTENANCE", 0, 20, 0, now() + 3 * ::Day});
}

// A mail holds goods of one kind. What no mail can hold he gets at once.
void ActivePlayer::Mail(const std::string& name, const std::vector<Reward>& rewards) {
  WriteFirstMails();
  std::vector<KeptMail> mails;
  // Finds a letter of this round that fits, or starts one. The reference holds only until the next
  // call, since a new letter may move the others.
  const auto mailWith = [&](const auto& holds) -> KeptMail& {
    const auto found = std::ranges::find_if(mails, holds);
    return found != mails.end()
               ? *found
               : mails.emplace_back(KeptMail{0, MailBoxTab::Normal, name, 0, 0, 0, now() + 30 * ::Day});
  };
  for (const Reward& reward : rewards) {
    // Besides being worthless, an amount of 0 would leave a letter that the tests for `> 0` below
    // don't recognise.
    if (reward.Amount < 1) continue;
    // The chest is settled now, by the tour he has reached today, and the letter keeps its index.
    const golf::TbChest* const chest =
        reward.Type == REWARD_TYPE::ChestRandom ? Tables.Chest(HighestTour(), reward.Index) : nullptr;
    if (reward.Type == REWARD_TYPE::GOLD) {
      mailWith([](const KeptMail& mail) { return mail.Gold > 0; }).Gold += reward.Amount;
    } else if (reward.Type == REWARD_TYPE::GEM) {
      mailWith([](const KeptMail& mail) { return mail.Gem > 0; }).Gem += reward.Amount;
    } else if (reward.Type == REWARD_TYPE::BOX || chest) {
      // The test fails for every letter, so each chest gets its own, while gold of 500 and 300
      // shares one letter of 800.
      mailWith([](const KeptMail&) { return false; }).Chest = chest ? chest->IdX : reward.Index;
    } else if (reward.Type == REWARD_TYPE::BALL) {
      KeptMail& mail = mailWith([&](const KeptMail& one) { return one.Balls > 0 && one.Ball == reward.Index; });
      mail.Ball = reward.Index;
      mail.Balls += reward.Amount;
    } else {
      // Booked at once; the list for the screen is dropped, as there is no screen to show it.
      ChestItem atOnce;
      Grant(reward, atOnce);
    }
  }
  for (KeptMail& mail : mails) Post(std::move(mail));
}
