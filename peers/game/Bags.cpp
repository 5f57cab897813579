/*
 * Looks after the player's bags, his ball, and the levels and fittings of his clubs, and answers
 * the requests about them. A bag isn't an object but a set of rows in one flat list, one for each
 * type of club, tied together by the bag's number. The handlers check a request first and set a
 * Result if they refuse it; otherwise they change the player and copy his new state into the
 * answer. Slot also repairs and completes the rows, so it has to run before they are listed.
 */
#include "peers/game/Bags.hpp"

#include <algorithm>
#include <random>

#include "peers/game/Calendar.hpp"
#include "peers/game/ClanBook.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Missions.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Result.hpp"
#include "serialization/Codec.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// Meant for a player without any bags: `fill` only appends, so a second call would double every
// place.
void Bags::EquipNewPlayer() {
  for (std::int16_t bag = 1; bag <= _player.BagCount; ++bag) fill(bag);
  if (!_tables.Balls.empty()) _player.Ball = _tables.Balls.begin()->Key;
}

// Fills a bag with the clubs that everybody has.
void Bags::fill(std::int16_t bag) {
  // Clubs with a single level are the ones that everybody has. Each makes one place in the bag,
  // and its type decides which clubs can take that place later. The caller sees to it that the bag
  // has no rows yet.
  for (const auto& [index, club] : _tables.Clubs) {
    if (club->MaxLevel != 1) continue;
    _player.Bags.push_back({bag, _player.Item(index).ItemUID, std::int16_t(club->ClubTypeIdX)});
  }
}

// A new version of the game may lack a club that the player has chosen, or the level that it has reached. The one that
// everybody has takes its place, or he couldn't strike with any other either. He keeps the club as it is.
void Bags::replaceLostClubs() {
  for (GolfBagItem& place : _player.Bags) {
    const UserItem* chosen = _player.FindItem(place.ItemUID);
    const auto known = chosen ? FindRow(_tables.Clubs, chosen->ItemIdx) : nullptr;
    // The choice stands if the tables know the club and its level: a club of level 9 is replaced
    // when the table ends at 8.
    if (known && chosen->ItemLevel <= known->MaxLevel) continue;
    for (const auto& [index, club] : _tables.Clubs) {
      if (club->MaxLevel == 1 && club->ClubTypeIdX == place.ClubType) place.ItemUID = _player.Item(index).ItemUID;
    }
  }
}

// The player's bags. Those that his clan lends come after the ones that he can own, and are as he left them.
GolfBagSlot Bags::Slot() {
  replaceLostClubs();
  const std::int32_t lent = _book.BonusOf(_player.Id).ClubBag;
  // Lent bags are numbered from Most + 1. If Most were 5, two lent bags would be 6 and 7. Only
  // those without rows are filled, and rows stay when the clan stops lending, so a bag that comes
  // back is unchanged.
  for (std::int32_t bag = Most + 1; bag <= Most + lent; ++bag) {
    if (!std::ranges::count(_player.Bags, bag, &GolfBagItem::BagIndex)) fill(std::int16_t(bag));
  }
  // The selected bag may be one that the clan no longer lends.
  if (_player.SelectedBag > Most + lent) _player.SelectedBag = 1;
  // Two numbers in one: the tens count the lent bags, the units his own. Three own bags and two
  // lent ones give 23.
  return {_player.SelectedBag, _player.BagCount + 10 * lent};
}

// Takes a ball with which the player has finished a hole. The one that everybody has never runs out.
void Bags::UseBall(std::int32_t ball) {
  const auto row = FindRow(_tables.Balls, ball);
  const auto owned = std::ranges::find(_player.Inventory, ball, &UserItem::ItemIdx);
  // Grade 0 marks the ball that everybody has. Balls that are unknown or that he doesn't hold are
  // passed over as well.
  if (!row || row->Grade == 0 || owned == _player.Inventory.end()) return;
  owned->Quantity = std::max(owned->Quantity - 1, 0);
  // After the last one he plays on with the first ball of the table. That exists, because a row
  // was found above.
  if (owned->Quantity == 0 && _player.Ball == ball) _player.Ball = _tables.Balls.begin()->Key;
}

// Adds the next bag and returns the encoded state of all bags. The price is the caller's business:
// nothing is paid here.
Bytes Bags::Buy() {
  fill(std::int16_t(++_player.BagCount));
  GetBagStateRes bags;
  bags.GolfBagSlot = Slot();
  bags.GolfBagItems = listOf(_player.Bags);
  return Encode(bags);
}

// The handlers keep a pointer to this object, so it must live as long as `rules` may call them.
void Bags::Answer(GameRules& rules) {
  rules.On<GetBagStateReq, GetBagStateRes>([this](const auto&, auto& answer) {
    answer.GolfBagSlot = Slot();
    answer.GolfBagItems = listOf(_player.Bags);
  });
  rules.On<ChoiceGolfBagSlotReq, ChoiceGolfBagSlotRes>([this](const auto& asked, auto& answer) {
    const std::int32_t bag = asked.GolfBagSlot;
    const bool isLent = bag > Most && bag <= Most + _book.BonusOf(_player.Id).ClubBag;
    // Numbers between his own bags and the lent ones are refused. With 2 own bags, Most 5 and one
    // lent, he can choose 1, 2 and 6.
    if (!isLent && (bag < 1 || bag > _player.BagCount)) return void(answer.Result = Result::WrongGolfBagIndex);
    answer.GolfBagSlot = _player.SelectedBag = bag;
  });
  rules.On<ChoiceBallReq, ChoiceBallRes>([this](const auto& asked, auto& answer) {
    if (!_tables.Balls.Contains(asked.BallIdx)) return void(answer.Result = Result::NotExistBallIdx);
    answer.BallIdx = _player.Ball = asked.BallIdx;
  });
  rules.On<SetGolfBagClubReq, SetGolfBagClubRes>([this](const auto& asked, auto& answer) {
    const UserItem* club = _player.FindItem(asked.ClubUID);
    const auto row = club ? FindRow(_tables.Clubs, club->ItemIdx) : nullptr;
    if (!row) return void(answer.Result = Result::NotExistClubIdx);
    for (GolfBagItem& place : _player.Bags) {
      // The club can only go where one of its type is. If the bag has no such place, or there is
      // no such bag, the answer stays without an item and is refused below.
      if (place.BagIndex != asked.GolfBagIndex || place.ClubType != row->ClubTypeIdX) continue;
      place.ItemUID = asked.ClubUID;
      answer.GolfBagItem = place;
    }
    if (!answer.GolfBagItem) answer.Result = Result::WrongGolfBagIndex;
  });
  rules.On<UpgradeClubReq, UpgradeClubRes>([this](const auto& asked, auto& answer) {
    UserItem* const club = _player.FindItem(asked.ClubUID);
    if (!club) return void(answer.Result = Result::NotExistClubIdx);
    // The row for the level he has now says what the next one costs. No row, or one that asks for
    // 0 cards, means that there is no further level.
    const auto step = _tables.ClubLevels.TryGetValue(club->ItemIdx, club->ItemLevel);
    if (!step || step->UpgradeCardCnt == 0) return void(answer.Result = Result::NotUpgradeLevel);
    if (club->Quantity < step->UpgradeCardCnt) return void(answer.Result = Result::LackClubCard);
    // Pay comes after all other checks, since it takes the gold at once. The cards go only when it
    // succeeded.
    answer.Result = _player.Pay(step->UpgradeCost, PriceType::Gold);
    answer.Gold = _player.Gold;
    if (answer.Result != Result::OK) return;
    club->Quantity -= step->UpgradeCardCnt;
    ++club->ItemLevel;
    answer.InventoryItem = *club;
    _missions.Count(ComboMissionType::CLUB_UPGRADE_COUNT, 1);
  });
  rules.On<FittingClubReq, FittingClubRes>([this](const auto& asked, auto& answer) {
    const auto cost = FindRow(_tables.FittingCosts, asked.ClubIdx);
    answer.UseCurrency = asked.UseCurrency;
    if (!cost) return void(answer.Result = Result::NotExistClubIdx);
    UserItem& club = _player.Item(asked.ClubIdx);
    const bool takesScrews = asked.UseCurrency == ClubFittingUseCurrencyType::FittingScrew;
    // Each way of paying has its own least level for the club.
    const std::int32_t needed = takesScrews ? cost->ScrewLevelMin : cost->NoRmalFittngLevelMin;
    if (club.ItemLevel < needed) return void(answer.Result = Result::WrongClubLevel);
    if (takesScrews) {
      KeptTicket& screws = _player.TicketOf(TicketKind(cost->ScrewTicketId));
      if (screws.Count < cost->FittingScrewCnt) return void(answer.Result = Result::LackScrew);
      screws.Count -= cost->FittingScrewCnt;
      answer.ScrewResult = TicketItem{screws.Kind, screws.Count};
    } else {
      // Cards are checked before the gold is taken, so a lack of either leaves both untouched.
      if (club.Quantity < cost->NoRmalFittingCardCnt) return void(answer.Result = Result::LackClubCard);
      answer.Result = _player.Pay(cost->NoRmalFittingCost, PriceType::Gold);
      if (answer.Result != Result::OK) return;
      club.Quantity -= cost->NoRmalFittingCardCnt;
      answer.GoldResult = ClubFittingUseGoldResult{club, _player.Gold};
    }
    // Reached only once the price is paid. Gives at least one option, even if the table says 0.
    fit(asked.ClubIdx, std::max(cost->OptionCnt, 1));
    for (const ClubFittingOption& option : _player.Fittings) {
      if (option.ClubIdx == asked.ClubIdx) add(answer.FittingClubOptions, option);
    }
  });
}

// Gives a club new options in place of the old ones.
void Bags::fit(std::int32_t club, std::int32_t options) {
  static std::mt19937 random{std::random_device()()};
  std::erase_if(_player.Fittings, [&](const ClubFittingOption& one) { return one.ClubIdx == club; });
  std::vector<const golf::TbClubFittingOption*> rows;
  for (const auto& [index, row] : _tables.FittingOptions) {
    if (row->ClubIdX == club) rows.push_back(row.Get());
  }
  std::ranges::shuffle(rows, random);
  // Cutting the shuffled rows picks at random without taking a row twice. If there are fewer rows
  // than options, he gets them all.
  rows.resize(std::min(rows.size(), std::size_t(options)));
  for (const golf::TbClubFittingOption* row : rows) {
    // The effect is a random multiple of EffectMin, up to EffectMax, and is kept as a fraction.
    // From 5 to 20 there are four steps: 0.05, 0.10, 0.15 and 0.20. A maximum of 23 gives the same
    // four. The lower bounds of 1 prevent a division by zero and an empty range.
    const std::int32_t step = std::max(row->EffectMin, 1);
    const std::int32_t steps = std::uniform_int_distribution(1, std::max(row->EffectMax / step, 1))(random);
    _player.Fittings.push_back(
        {club, std::int16_t(row->OptionType), std::int16_t(row->EffectGrade), float(steps * step) * 0.01f});
  }
}
