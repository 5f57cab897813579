#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "peers/KeptPlayer.hpp"
#include "peers/game/GameRules.hpp"
#include "protocol/PriceType.hpp"
#include "protocol/Reward.hpp"

class ClanBook;
struct GameTables;
namespace golf {
struct TbChest;
}
namespace PinewickGame {
enum class Result : std::int32_t;
}

// The player to whom the rules apply, the last one who asked, with what all features do for him. Each of them is handed
// this object, which is another player with each request.
class ActivePlayer : public KeptPlayer {
 public:
  ActivePlayer(const GameTables& tables, ClanBook& book);
  using KeptPlayer::operator=;

  // Takes a price, unless he can't pay it.
  PinewickGame::Result Pay(std::int32_t price, PinewickGame::PriceType money);
  bool TakePaid(std::int32_t shopItem);  // whether the store has taken money for it; then he gets it once
  // Hands out goods, and adds them to what his screen shows.
  void Grant(const Reward& reward, PinewickCommon::ChestItem& to);
  // The same for the screens that count the extra cards of his league besides the others, not among them.
  void GrantWithExtraCardsApart(const Reward& reward, PinewickCommon::ChestItem& to);
  void Open(const golf::TbChest* chest, PinewickCommon::ChestItem& to);
  // Sends rewards that he has won and not fetched. The mail's texts are MAIL_<name>_HEADER and MAIL_<name>_BODY.
  void Mail(const std::string& name, const std::vector<Reward>& rewards);
  void Post(KeptMail mail);
  void WriteFirstMails();

  std::int32_t HighestTour() const;
  bool IsNewcomer() const;  // whether tournaments are still closed to him
  bool IsForFittings(const Reward& goods) const;
  PinewickCommon::TourStarChestKey StarChestKeys();  // with those that have come meanwhile
  std::int32_t KeySeconds() const;                   // until the next key comes
  KeptGemEvent& RunningGemEvent();

  template <class Answer>
  void TellGoods(Answer& answer) const {
    answer.Inventory = listOf(Inventory);
    answer.Gold = Gold;
    answer.Gem = Gem;
  }

  const GameTables& Tables;
  // Tells how many tries he has besides his tickets. Near the pin puts its answer here.
  std::function<std::int32_t()> FreeNearpinTries;

 private:
  ClanBook& _book;
};
