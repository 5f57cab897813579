/*
 * Answers a client's requests for what is kept of its player: a short and a full load, a sign of
 * life that brings news from other features, and changes of name and country. Answer registers the
 * handlers and has answerChanges add those for what the player changes himself. They capture this
 * and read _player when a request comes, so the object must live as long as the rules may call
 * them, and a change shows in the next load.
 */
#include "peers/game/Reception.hpp"

#include <algorithm>

#include "peers/game/ClanBook.hpp"
#include "peers/game/GameFeatures.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Matches.hpp"
#include "peers/game/Players.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Profile.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserData.hpp"
#include "protocol/game/UserDataLoad.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// Shared by both loads, so that they tell the same. The clan card comes from the clan book by the
// player's id, the rest from the player himself.
UserSocialDetail Reception::detail() {
  UserSocialDetail detail;
  detail.Nickname = _player.Nickname;
  detail.PhotoUrl = _player.PhotoUrl;
  detail.Nation = _player.Country;
  detail.PhotoFrameId = _player.Frame;
  detail.ClanInfo = _book.CardOf(_player.Id);
  return detail;
}

void Reception::Answer(GameRules& rules) {
  rules.On<ShortUserDataLoadReq, ShortUserDataLoadRes>([this](const auto&, auto& answer) {
    answer.UserDetail = detail();
    answer.ClientBitFlags = _player.Flags;
    answer.TrophyMax = _player.TrophyMax;
    answer.TourStars = _features.Chests.Stars();
    const TourStarChestKey held = _player.StarChestKeys();
    answer.TourStarChestKey = TicketItem{TicketKind::TourStarChestKey, held.Count, 0, held.NextRefreshRemainSec};
    answer.Reconnect = _matches.IsPlaying(_player.Id);
  });
  rules.On<UserDataLoadReq, UserDataLoadRes>([this](const auto&, auto& answer) {
    answer.GolfBagSlot = _features.Bags.Slot();  // first, as it may bring clubs
    _player.TellGoods(answer);
    answer.Reconnect = _matches.IsPlaying(_player.Id);
    answer.UserDetail = detail();
    answer.TotalTourResultSummary = _player.Results;
    answer.TrophyMax = _player.TrophyMax;
    answer.TourTrophys = mapOf(_player.Trophies, &TourTrophy::TourIdx);
    answer.TourStars = _features.Chests.Stars();
    answer.TourStarChestKey = _player.StarChestKeys();
    answer.GolfBag = listOf(_player.Bags);
    answer.PinSlot = _features.Chests.Pins();
    answer.ChoiceBall = _player.Ball;
    auto& fittings = answer.ClubFittingOptions.Emplace();
    for (const ClubFittingOption& option : _player.Fittings) add(fittings[option.ClubIdx], option);
    for (const TicketKind screw :
         {TicketKind::FittingScrewNormal, TicketKind::FittingScrewRare, TicketKind::FittingScrewEpic}) {
      _player.TicketOf(screw);  // tells of those that he has none of, too, so that his game can say which are missing
    }
    // Has to follow the loop over the screws, since it passes on just what stands in Tickets by
    // now.
    auto& tickets = answer.TicketItems.Emplace();
    for (const KeptTicket& ticket : _player.Tickets) tickets.push_back(TicketItem{ticket.Kind, ticket.Count});
    answer.NicknameChangeCount = _player.NicknameChanges;
    answer.TutorialStep = 3;
    answer.ModeOpenDisplayNo = _player.Flags;
    answer.ConnectCountry = _player.Country;
    _features.Tournaments.Tell(answer);
    _features.Leagues.Tell(answer);
    _features.Challenges.Tell(answer.Challenge.Emplace());
    _features.NearPin.Tell(answer.NearpinChallenge.Emplace());
    // A bank still at round 0 is fed first; the answer takes its copy afterwards and so has the
    // state that Feed leaves.
    if (_player.Bank.Round == 0) _features.PiggyBanks.Feed();
    answer.PiggyBank = _player.Bank;
    answer.TourRouletteRedDotInfo = _features.Wheels.Waiting();
  });
  answerChanges(rules);
  rules.On<AliveReq, AliveRes>([this](const auto& asked, auto& answer) {
    _players.Hear(asked.PlayState);
    _features.Friends.Tell(answer);
    _features.News.Tell(answer, _matches.RivalsOf(_player.Id));
    _features.Clans.Tell(answer);
  });
  rules.On<GetCommunityServerInfoReq, GetCommunityServerInfoRes>([this](const auto&, auto& answer) {
    // Port 0 stands for no community server. Otherwise the client is sent to the loopback address,
    // so it looks for that server on its own machine.
    if (_communityPort == 0) return void(answer.Result = Result::NotUseCommunityServer);
    answer.Address = "127.0.0.1";
    answer.Port = _communityPort;
  });
}

// The name, the country, and other things that a player changes himself.
void Reception::answerChanges(GameRules& rules) {
  rules.On<CurrencyDetailReq, CurrencyDetailRes>([this](const auto&, auto& answer) {
    answer.FreeGold = _player.Gold;
    answer.FreeGem = _player.Gem;
  });
  rules.On<SaveModeOpenDisplayReq, SaveModeOpenDisplayRes>(
      [this](const auto& asked, auto& answer) { answer.DisplayNo = _player.Flags = asked.DisplayNo; });
  rules.On<ChangeNickNameReq, ChangeNickNameRes>([this](const auto& asked, auto& answer) {
    // A missing name reads as an empty one here. The check comes before the payment, and it allows
    // NickName to be dereferenced below.
    if (asked.NickName.OrEmpty().empty()) return void(answer.Result = Result::ErrorInvalidNickName);
    const golf::tb_Balance& balance = _tables.Balance;
    // With NAME_CHANGE_FREE at 1, say, the change at count 0 is free and the one at count 1 costs
    // gems.
    const bool isFree = _player.NicknameChanges < balance.NAME_CHANGE_FREE;
    if (!isFree) answer.Result = _player.Pay(balance.NAME_CHANGE_GEM, PriceType::Gem);
    if (answer.Result != Result::OK) return;
    // Must come before the counter goes up, or the reward would be lost, and before Gem is copied
    // into the answer.
    if (_player.NicknameChanges == 0) _player.Gem += balance.FIRST_CHANGE_NICKNAME_GEM_REWARD_VALUE;
    answer.NickName = _player.Nickname = *asked.NickName;
    answer.Gem = _player.Gem;
    answer.NickNameChangeCount = ++_player.NicknameChanges;
  });
  rules.On<CountryChangeCountReq, CountryChangeCountRes>(
      [this](const auto&, auto& answer) { answer.Count = _player.NationChanges; });
  rules.On<ChangeCountryReq, ChangeCountryRes>([this](const auto& asked, auto& answer) {
    const golf::tb_Balance& balance = _tables.Balance;
    const bool isFree = _player.NationChanges < balance.NATION_CHANGE_FREE;
    if (!isFree) answer.Result = _player.Pay(balance.NATION_CHANGE_GEM, PriceType::Gem);
    // Copied before the check, so that a refused payment reports the gems, too.
    answer.Gem = _player.Gem;
    if (answer.Result != Result::OK) return;
    ++_player.NationChanges;
    answer.Country = _player.Country = asked.Country.OrEmpty();
  });
}
