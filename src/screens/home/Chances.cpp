/*
 * Turns table rows into translated text that tells a player the odds and bonuses behind chests,
 * lucky balls and the prize wheel. Nothing is kept between calls: the result is one string with
 * its line breaks already in it. Where a table or a chest is missing, the text gets shorter or
 * empty instead of failing.
 */
#include "screens/home/Chances.hpp"

#include <functional>
#include <map>

#include "engine/text/Text.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Chests.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/MatchRewards.hpp"

std::string Chances::In(const std::vector<NamedChest>& chests) {
  std::string lines;
  for (const auto& [name, chest] : chests) {
    lines += FormatText(GameText("CHANCES_CHEST"), name, chest->TotalCardCnt, chest->BallRate) + "\n";
  }
  return lines + "\n" + GameText("CHANCES_CLUBS");
}

std::string Chances::InChests() {
  constexpr std::int32_t grades = 5;
  std::vector<NamedChest> chests;
  for (std::int32_t grade = 1; grade <= grades; ++grade) {
    const auto chest = ShopGoods::Chest({REWARD_TYPE::ChestRandom, grade, 1});
    // A grade without a chest is left out, so the list may be shorter than the number of grades.
    if (chest) chests.emplace_back(tblStringEx::GetChestNameByGrade(grade), chest);
  }
  return In(chests);
}

std::string Chances::OfLuckyBalls() {
  std::string lines = GameText("CHANCES_BALLS") + "\n";
  const auto balls = TheTables().GachaBallDatas();
  // Without the table the loop runs over an empty one, and only the heading comes back.
  for (const auto& [index, ball] : balls ? *balls : Table<golf::TbGachaBall>()) {
    // Equal ends are written as one number: 3 and 3 give "3", while 3 and 5 give "3–5".
    const auto range = [](std::int32_t least, std::int32_t most) {
      return least == most ? std::to_string(least) : FormatText("{0}–{1}", least, most);
    };
    lines += FormatText("\n{0}: {1} / {2} / {3}", ShopGoods::Name({REWARD_TYPE::BALL, ball->BallIdX, 1}),
                        range(ball->Value1Min, ball->Value1Max), range(ball->Value2Min, ball->Value2Max),
                        range(ball->Value3Min, ball->Value3Max));
  }
  return lines;
}

// The prizes of the wheel with their chances. Prizes with the same chance share a place. The rarest one is the jackpot.
std::string Chances::OfTheWheel() {
  const auto table = TheTables().TourRouletteRewardListDatas();
  if (!table || table->empty()) return "";
  // Sorted from the greatest chance down, so the last entry is the rarest place.
  std::map<std::int32_t, std::string, std::greater<>> places;
  for (const auto& [index, prize] : *table) {
    const Reward goods(REWARD_TYPE(prize->RewardType), prize->RewardSubType, prize->RewardValue);
    std::string& names = places[prize->RewardProb];
    names += (names.empty() ? "" : " / ") + ShopGoods::NameAlone(goods) + " " + ShopGoods::Amount(goods);
  }
  // Replaces the names gathered for that place. The early return for an empty table guarantees
  // that there is a last entry.
  places.rbegin()->second = GameText("HOME_JACKPOT");
  // A double, so that the division below keeps the fraction that N1 shows.
  double all = 0;
  for (const auto& [chance, names] : places) all += chance;
  std::string lines;
  for (const auto& [chance, names] : places) {
    lines += FormatText(GameText("PERCENT"), FormatText("{0:N1}", chance * 100 / all)) + ": " + names + "\n";
  }
  return lines;
}
