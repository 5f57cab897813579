/*
 * Boils a mail's goods down to one Reward and answers display questions from it. Of picks that
 * reward, and Picture, AmountText and Name each start from Of, so the three agree on which goods
 * of a mixed mail they show. ToLookInto goes its own way and prefers a chest, falling back to Of.
 * Nothing is kept between calls; each works from the mail alone.
 */
#include "screens/social/MailReward.hpp"

#include "foundation/RewardTypeExtention.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "tables/lookups/tblStringEx.hpp"

using PinewickCommon::TicketKind;

// The first list with an entry decides, in the order club, ball, gem, gold, ticket, chest, and
// just its front entry counts. A mail with 500 gold and a chest gives GOLD with 500 here, while
// ToLookInto gives the chest.
Reward MailReward::Of(const PinewickGame::Mail& mail) {
  const PinewickGame::PostItem& goods = mail.Item.OrEmpty();
  // Reads the front without a check, so it may be called only after has has found the same list
  // present and not empty.
  const auto first = [](const auto& list, auto make) -> Reward { return make(list->front().OrEmpty()); };
  const auto has = [](const auto& list) { return !list.OrEmpty().empty(); };
  if (has(goods.Club)) {
    return first(goods.Club, [](const auto& one) { return Reward{REWARD_TYPE::CLUB, one.ClubIdx, one.Amount}; });
  }
  if (has(goods.Ball)) {
    return first(goods.Ball, [](const auto& one) { return Reward{REWARD_TYPE::BALL, one.GolfBallIdx, one.Amount}; });
  }
  if (has(goods.Gem)) {
    return first(goods.Gem, [](const auto& one) { return Reward{REWARD_TYPE::GEM, 0, one.Amount}; });
  }
  if (has(goods.Gold)) {
    return first(goods.Gold, [](const auto& one) { return Reward{REWARD_TYPE::GOLD, 0, one.Amount}; });
  }
  if (has(goods.Ticket)) {
    return first(goods.Ticket, [](const auto& one) {
      // The key to the tour star chest becomes a type of its own with index 0. Other tickets keep
      // their id in Index, and Picture and Name turn it back into a TicketKind.
      const bool isKey = one.TicketId == TicketKind::TourStarChestKey;
      return isKey ? Reward{REWARD_TYPE::TOURCHEST_KEY, 0, one.Count}
                   : Reward{REWARD_TYPE::TICKET, Number(one.TicketId), one.Count};
    });
  }
  if (has(goods.ChestBox)) {
    return first(goods.ChestBox, [](const auto& one) { return Reward{REWARD_TYPE::BOX, one.ChestBoxIdx, 1}; });
  }
  return {REWARD_TYPE::MESSAGE, 0, 0};
}

Reward MailReward::ToLookInto(const PinewickGame::Mail& mail) {
  const auto& chests = mail.Item.OrEmpty().ChestBox.OrEmpty();
  return chests.empty() ? Of(mail) : Reward{REWARD_TYPE::BOX, chests.front().OrEmpty().ChestBoxIdx, 1};
}

Sprite MailReward::Picture(const PinewickGame::Mail& mail) {
  const Reward reward = Of(mail);
  if (reward.Type == REWARD_TYPE::MESSAGE) return CommonResourceContainer::Instance()->GetRewardIcon(reward.Type);
  // Index holds a ticket id for TICKET rewards only. For a club or ball this cast yields a chance
  // kind, so isPlayed counts only together with the type check below.
  const auto kind = TicketKind(reward.Index);
  const bool isPlayed = kind == TicketKind::ChallengeTicket || kind == TicketKind::NearpinChallengeTicket;
  return reward.Type == REWARD_TYPE::TICKET && isPlayed ? Sprite{"ticket"} : RewardLook::Picture(reward);
}

std::string MailReward::AmountText(const PinewickGame::Mail& mail) {
  const Reward reward = Of(mail);
  if (reward.Type == REWARD_TYPE::MESSAGE || reward.Type == REWARD_TYPE::BOX) return "";
  // Gold leaves here in its short form, ahead of the choice about the X. Another reward with
  // amount 3 reads "X3" or "3", as UseXString decides.
  if (IsGold(reward.Type)) return tblStringEx::ToKMB(reward.Amount);
  return (UseXString(reward.Type, &mail) ? "X" : "") + std::to_string(reward.Amount);
}

std::string MailReward::Name(const PinewickGame::Mail& mail) {
  const Reward reward = Of(mail);
  if (reward.Type == REWARD_TYPE::MESSAGE) return GameText("MAILBOX_ITEM_NAME_10");
  if (reward.Type == REWARD_TYPE::TOURCHEST_KEY) return "KEY";
  if (reward.Type != REWARD_TYPE::TICKET) return tblStringEx::GetItemName(reward.Type, reward.Index);
  const auto kind = TicketKind(reward.Index);
  return GameText(kind == TicketKind::ChallengeTicket          ? "MAILBOX_ITEM_NAME_07"
                  : kind == TicketKind::NearpinChallengeTicket ? "MAILBOX_ITEM_NAME_12"
                                                               : "CLUB_FITTING_SCREW");
}
