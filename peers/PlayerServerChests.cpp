#include <algorithm>
#include <random>

#include "engine/maths/Math.hpp"
#include "peers/PlayerRules.hpp"

// The contents of chests.

using namespace PinewickCommon;

namespace {

std::mt19937& luck() {
  static std::mt19937 luck{std::random_device{}()};
  return luck;
}

std::int32_t among(std::int32_t least, std::int32_t most) {
  return std::uniform_int_distribution(least, std::max(least, most))(luck());
}

struct Cards {
  const golf::TbClub* Club = nullptr;
  std::int32_t Count = 0, Bonus = 0;
};

}  // namespace

// Opens a chest: gold, with some luck a ball, the cards that the chest guarantees, and the rest of its cards for other
// clubs. The player's league may add more.
void PlayerServer::open(const golf::TbChest* chest, ChestItem& to) {
  if (!chest) return;
  grant({REWARD_TYPE::GOLD, 0, among(chest->GoldMin, chest->GoldMax)}, to);
  if (const std::int32_t gems = among(chest->GemMin, chest->GemMax); gems > 0) {
    grant({REWARD_TYPE::GEM, 0, gems + percentOf(gems, clanBonus().BuffChestGem)}, to);
  }
  std::vector<std::int32_t> balls{chest->BallIdX1, chest->BallIdX2, chest->BallIdX3};
  std::erase(balls, 0);
  if (!balls.empty() && among(1, 100) <= chest->BallRate) {
    const std::int32_t ball = balls[std::size_t(among(0, std::int32_t(balls.size()) - 1))];
    grant({REWARD_TYPE::BALL, ball, among(chest->BallCntMin, chest->BallCntMax)}, to);
  }

  const auto league = _tables->Leagues.TryGetValue(_player.Competitions.League.Grade);
  const float extra = league ? float(league->BuffChestCard) * 0.01f : 0;
  std::vector<Cards> drawn;
  // Draws clubs that aren't drawn yet. The first is one that the player doesn't have.
  const auto draw = [&](std::int32_t count, std::int32_t kinds, const auto& fits) {
    if (count <= 0) return;
    std::vector<const golf::TbClub*> clubs;
    for (const auto& [index, club] : _tables->Clubs) {
      const bool isDrawn = std::ranges::count(drawn, club.Get(), &Cards::Club) > 0;
      if (club->MaxLevel > 1 && !isDrawn && fits(*club)) clubs.push_back(club.Get());
    }
    if (clubs.empty()) return;
    std::ranges::shuffle(clubs, luck());
    // Of three clubs that have their highest level, two make room for others: their cards serve fittings alone.
    std::ranges::partition(clubs, [this](const golf::TbClub* club) {
      return !isForFittings({REWARD_TYPE::CLUB, club->ClubIdX, 0}) || among(1, 3) == 1;
    });
    std::ranges::stable_partition(clubs, [this](const golf::TbClub* club) {
      return std::ranges::count(_player.Inventory, club->ClubIdX, &UserItem::ItemIdx) == 0;
    });
    const std::int32_t bonus = Math::RoundToInt(extra * float(count));
    kinds = std::clamp(kinds, 1, std::min(count, std::int32_t(clubs.size())));
    for (std::int32_t i = 0; i < kinds; ++i) {
      const auto share = [&](std::int32_t all) { return all / kinds + (i < all % kinds); };
      drawn.push_back({clubs[std::size_t(i)], share(count), share(bonus)});
    }
  };
  const auto isOf = [&](std::int32_t grade) {
    return [=](const golf::TbClub& club) { return club.GradeIdX == grade && club.TourGradeIdX <= chest->Tour; };
  };
  const std::int32_t sure = chest->GuaranteedClub1Value + chest->GuaranteedClub2Value;
  const std::int32_t kinds = among(chest->ClubCardGoodsCntMin, chest->ClubCardGoodsCntMax);
  const int sureKinds = (chest->GuaranteedClub1Value > 0) + (chest->GuaranteedClub2Value > 0);
  draw(chest->TotalCardCnt - sure, kinds - sureKinds, isOf(1));
  draw(chest->GuaranteedClub1Value, 1, isOf(chest->GuaranteedClub1Grade));
  draw(chest->GuaranteedClub2Value, 1, isOf(chest->GuaranteedClub2Grade));
  draw(chest->BonusTourClubCnt, 1,
       [&](const golf::TbClub& club) { return club.TourGradeIdX == chest->BonusTourClubTour; });
  for (const auto& [club, count, bonus] : drawn) {
    grant({REWARD_TYPE::CLUB, club->ClubIdX, count + bonus}, to);
    if (bonus > 0) add(to.DisplayBonusClub, ClubItem{club->ClubIdX, club->ClubTypeIdX, bonus});
  }
}

// Takes a ball with which the player has finished a hole. The one that everybody has never runs out.
void PlayerServer::useBall(std::int32_t ball) {
  const auto row = FindRow(_tables->Balls, ball);
  const auto owned = std::ranges::find(_player.Inventory, ball, &UserItem::ItemIdx);
  if (!row || row->Grade == 0 || owned == _player.Inventory.end()) return;
  owned->Quantity = std::max(owned->Quantity - 1, 0);
  if (owned->Quantity == 0 && _player.Ball == ball) _player.Ball = _tables->Balls.begin()->Key;
}
