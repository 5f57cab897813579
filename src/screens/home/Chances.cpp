#include "screens/home/Chances.hpp"

#include <algorithm>

#include "engine/text/Text.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Chests.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/MatchRewards.hpp"

std::string Chances::InChests() {
  constexpr std::int32_t grades = 5;
  std::string lines;
  for (std::int32_t grade = 1; grade <= grades; ++grade) {
    const auto chest = ShopGoods::Chest({REWARD_TYPE::ChestRandom, grade, 1});
    if (!chest) continue;
    lines += FormatText(tblStringEx::GetText("CHANCES_CHEST"), tblStringEx::GetChestNameByGrade(grade),
                        chest->TotalCardCnt, chest->BallRate) +
             "\n";
  }
  return lines + "\n" + tblStringEx::GetText("CHANCES_CLUBS");
}

std::string Chances::OfLuckyBalls() {
  std::string lines = tblStringEx::GetText("CHANCES_BALLS") + "\n";
  const auto balls = TableManager::Instance().GachaBallDatas();
  for (const auto& [index, ball] : balls ? *balls : Table<golf::TbGachaBall>()) {
    const auto range = [](std::int32_t least, std::int32_t most) {
      return least == most ? std::to_string(least) : FormatText("{0}–{1}", least, most);
    };
    lines += FormatText("\n{0}: {1} / {2} / {3}", ShopGoods::Name({REWARD_TYPE::BALL, ball->BallIdX, 1}),
                        range(ball->Value1Min, ball->Value1Max), range(ball->Value2Min, ball->Value2Max),
                        range(ball->Value3Min, ball->Value3Max));
  }
  return lines;
}

// The rarest one is the jackpot.
std::string Chances::OfTheWheel() {
  const auto table = TableManager::Instance().TourRouletteRewardListDatas();
  if (!table || table->empty()) return "";
  std::vector<Ptr<golf::TbTourRouletteRewardList>> prizes;
  double all = 0;
  for (const auto& [index, prize] : *table) {
    prizes.push_back(prize);
    all += prize->RewardProb;
  }
  std::ranges::stable_sort(prizes, std::greater(), [](const auto& prize) { return prize->RewardProb; });
  std::string lines;
  for (const auto& prize : prizes) {
    const Reward goods(REWARD_TYPE(prize->RewardType), prize->RewardSubType, prize->RewardValue);
    const bool isJackpot = prize == prizes.back();
    lines += FormatText(
        "{0:N1} %: {1}\n", prize->RewardProb * 100 / all,
        isJackpot ? tblStringEx::GetText("HOME_JACKPOT") : ShopGoods::Name(goods) + " " + ShopGoods::Amount(goods));
  }
  return lines;
}
