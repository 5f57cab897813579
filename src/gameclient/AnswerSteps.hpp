#pragma once

#include <cstdint>
#include <string_view>

#include "gameclient/AnswerHandler.hpp"
#include "gameclient/ClientNetworkManager.hpp"

// What the handlers of answers have in common.
namespace AnswerSteps {

using Inventory = ClientNetworkManager::Inventory;
using ChestItem = Maybe<PinewickCommon::ChestItem>;

// True for an answer that refuses; the player is told.
bool IsRefused(const PinewickGame::ProtocolRes& answer, std::string_view titleKey = "COMMON_NOTICE_POPUP_TITLE",
               const Callback<>& then = {});

// Tells all screens what the player owns now, and then updates his state: a listener still finds the old inventory
// there. An answer without an inventory changes nothing.
void TakeInventory(const Inventory& inventory);
void TakeGoods(const Inventory& inventory, std::int64_t gold, std::int32_t gems);
template <class Answer>
void TakeGoods(const Answer& answer) {
  TakeGoods(answer.Inventory, answer.Gold, answer.Gem);
}

// Shows a chest that is being opened.
void ShowChest(const ChestItem& contents, std::int32_t grade);
// The keys in the chest count at once, and all of its tickets are kept.
void TakeTickets(const ChestItem& contents);

}  // namespace AnswerSteps

// An answer that only has to be told, or its refusal:
//
//   static const PlainAnswer<PinewickGame::MailListRes> mails(&ClientNetworkManager::WhenReceiveMailListRes);
template <class Answer>
class PlainAnswer : AnswerHandler<Answer> {
 public:
  explicit PlainAnswer(ServerSignal<Ptr<Answer>> ClientNetworkManager::*signal,
                       std::string_view titleKey = "COMMON_NOTICE_POPUP_TITLE")
      : AnswerHandler<Answer>([=](const Ptr<Answer>& answer, const auto&) {
          if (AnswerSteps::IsRefused(*answer, titleKey)) return;
          (TheNetwork().*signal).Raise(answer);
        }) {}
};
