#include "gameclient/AnswerSteps.hpp"

#include "foundation/ResultEnumExtention.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"

static ClientNetworkManager& network() { return ClientNetworkManager::Instance(); }

bool AnswerSteps::IsRefused(const PinewickGame::ProtocolRes& answer, std::string_view titleKey,
                            const Callback<>& then) {
  if (IsOk(answer.Result)) return false;
  NetworkPopups::Refused(answer.Result, titleKey, then);
  return true;
}

void AnswerSteps::TakeInventory(const Inventory& inventory) {
  if (!inventory) return;
  network().WhenInvenChanged.Raise(inventory);
  PersonalUserData::Instance().Inventory = inventory;
}

void AnswerSteps::TakeGoods(const Inventory& inventory, std::int64_t gold, std::int32_t gems) {
  if (inventory) network().WhenInvenChanged.Raise(inventory);
  network().WhenGoldChanged.Raise(gold);
  network().WhenGemChanged.Raise(gems);
  if (inventory) PersonalUserData::Instance().Inventory = inventory;
}

void AnswerSteps::ShowChest(const ChestItem& contents, std::int32_t grade) {
  network().WhenRecvUsedChestGrade.Raise(std::int16_t(grade));
  network().WhenGetItemFromChest.Raise(contents);
}

void AnswerSteps::TakeTickets(const ChestItem& contents) {
  for (const auto& ticket : contents.OrEmpty().Ticket.OrEmpty()) {
    PersonalUserData::Instance().GetTourChestKeyFromChest(ticket);
    PersonalUserData::Instance().AddTicketItem(ticket);
  }
}
