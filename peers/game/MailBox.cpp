/*
 * Lists the player's mails, hands out what is in them and turns a coupon into a mail. Listing
 * first lets the other features write the mails that are due, then drops those whose time is over.
 * Taking a mail removes it from the player's list and grants its contents through ActivePlayer.
 */
#include "peers/game/MailBox.hpp"

#include <algorithm>
#include <string>
#include <utility>

#include "engine/text/Text.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/Clans.hpp"
#include "peers/game/DailyPackages.hpp"
#include "peers/game/Leagues.hpp"
#include "peers/game/Missions.hpp"
#include "peers/game/PremiumPass.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// Makes the message for a mail. A chest in it is opened as one of the player's league.
static Mail write(const KeptMail& kept, std::int32_t league) {
  Mail mail;
  mail.Seq = kept.Seq;
  mail.MailBoxTab = kept.Tab;
  mail.TextFormat = TextFormat::PreparedText;
  mail.Header = "MAIL_" + kept.Name + "_HEADER";
  mail.Body = "MAIL_" + kept.Name + "_BODY";
  mail.ExpiredSec = std::int32_t(kept.Until - now());
  // Only kinds with an amount above 0 are added, the same test that decides what is granted when
  // the mail is taken.
  PostItem& goods = mail.Item.Emplace();
  if (kept.Gold > 0) add(goods.Gold, GoldItem{kept.Gold});
  if (kept.Gem > 0) add(goods.Gem, GemItem{kept.Gem});
  if (kept.Balls > 0) add(goods.Ball, BallItem{kept.Ball, kept.Balls});
  if (kept.Chest > 0) add(goods.ChestBox, ChestBoxItem{kept.Chest, 1, league});
  return mail;
}

void MailBox::Answer(GameRules& rules) {
  rules.On<GetCouponRewardReq, GetCouponRewardRes>([this](const auto& asked, auto& answer) {
    if (ToLower(asked.Coupon.OrEmpty()) != "fairway") return void(answer.Result = Result::CouponNotExisted);
    // The exchange marks the coupon as used in the same step as it asks. It comes after the check
    // of the code, so a wrong code doesn't use it up.
    if (std::exchange(_player.HasCoupon, true)) return void(answer.Result = Result::CouponUserUsed);
    _player.Post({0, MailBoxTab::Normal, "COUPON", 0, 100, 0, now() + 30 * Day});
  });
  rules.On<MailListReq, MailListRes>([this](const auto&, auto& answer) {
    // These four calls come before the list is made, because they can add mails: TurnDay(), for
    // one, mails rewards that were earned but not taken. Called later, their mails would be
    // missing until the next request.
    _player.WriteFirstMails();
    _missions.TurnDay();
    _pass.TurnSeason();
    _dailyPackages.MailDue();
    std::erase_if(_player.Mails, [](const KeptMail& mail) { return mail.Until <= now(); });
    answer.Mails.Emplace();
    for (const KeptMail& kept : _player.Mails) answer.Mails->push_back(write(kept, _leagues.Mine().Grade));
    answer.ClanInviteList = listOf(_clans.Invitations());
  });
  rules.On<MailItemReceiveReq, MailItemReceiveRes>([this](const auto& asked, auto& answer) {
    const auto found = std::ranges::find(_player.Mails, asked.MailSeq, &KeptMail::Seq);
    answer.MailSeq = asked.MailSeq;
    // The time is checked here too, since a mail can run out between the listing and the taking.
    if (found == _player.Mails.end() || found->Until <= now()) {
      return void(answer.Result = Result::MailNotExist);
    }
    // A copy is needed because erasing destroys the element that found points to. With the mail
    // gone before anything is granted, a repeated request finds nothing to take.
    const KeptMail mail = *found;
    _player.Mails.erase(found);
    ChestItem goods;
    if (mail.Gold > 0) _player.Grant({REWARD_TYPE::GOLD, 0, mail.Gold}, goods);
    if (mail.Gem > 0) _player.Grant({REWARD_TYPE::GEM, 0, mail.Gem}, goods);
    if (mail.Balls > 0) _player.Grant({REWARD_TYPE::BALL, mail.Ball, mail.Balls}, goods);
    if (mail.Chest > 0) _player.Grant({REWARD_TYPE::BOX, mail.Chest, 1}, goods);
    add(answer.Items, goods);
    _player.TellGoods(answer);
  });
}
