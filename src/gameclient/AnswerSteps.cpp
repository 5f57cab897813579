/*
 * Steps that handlers share once an answer is there: turn a refusal into a popup, pass on new
 * goods through the network's signals, and bring the user's state up to date. A handler asks
 * IsRefused first and stops when it is true.
 */
#include "gameclient/AnswerSteps.hpp"

#include "foundation/ResultEnumExtention.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"

bool AnswerSteps::IsRefused(const PinewickGame::ProtocolRes& answer, std::string_view titleKey,
                            const Callback<>& then) {
  // For an accepted answer the callback isn't used; it is only handed to the popup of a refusal.
  if (IsOk(answer.Result)) return false;
  NetworkPopups::Refused(answer.Result, titleKey, then);
  return true;
}

void AnswerSteps::TakeInventory(const Inventory& inventory) {
  if (!inventory) return;
  TheNetwork().WhenInvenChanged.Raise(inventory);
  TheUser().Inventory = inventory;
}

void AnswerSteps::TakeGoods(const Inventory& inventory, std::int64_t gold, std::int32_t gems) {
  if (inventory) TheNetwork().WhenInvenChanged.Raise(inventory);
  // Gold and gems are told even when the answer has no inventory. Their listeners, too, run before
  // the user's inventory is replaced.
  TheNetwork().WhenGoldChanged.Raise(gold);
  TheNetwork().WhenGemChanged.Raise(gems);
  if (inventory) TheUser().Inventory = inventory;
}

void AnswerSteps::ShowChest(const ChestItem& contents, std::int32_t grade) {
  // The grade goes out first, so it has been told by the time the contents arrive. It has to fit
  // in 16 bits.
  TheNetwork().WhenRecvUsedChestGrade.Raise(std::int16_t(grade));
  TheNetwork().WhenGetItemFromChest.Raise(contents);
}

void AnswerSteps::TakeTickets(const ChestItem& contents) {
  for (const auto& ticket : contents.OrEmpty().Ticket.OrEmpty()) {
    TheUser().GetTourChestKeyFromChest(ticket);
    TheUser().AddTicketItem(ticket);
  }
}
