#include <algorithm>

#include "peers/Neighbours.hpp"
#include "peers/PlayerRules.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/Profile.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

void PlayerServer::answerSocial() {
  answerFriends();
  answerProfiles();
  answerMail();
  answerClans();
}

// --- Friends. The token of an invitation names the next neighbour who isn't one yet: whoever opens his own link makes
// a friend.

void PlayerServer::answerFriends() {
  on<FriendListReq, FriendListRes>([this](const auto&, auto& answer) {
    answer.Friends.Emplace();
    for (const std::int64_t id : _player.Friends) {
      const Neighbour* neighbour = Neighbour::Find(id);
      if (!neighbour) continue;
      Friend one;
      one.FriendSuid = id;
      one.FriendDetail = neighbour->Card();
      one.FriendLeagueGrade = neighbour->League;
      one.FriendTrophy = neighbour->Trophies;
      answer.Friends->push_back(one);
    }
  });
  on<FriendPlayStateReq, FriendPlayStateRes>([](const auto& asked, auto& answer) {
    answer.PlayStates.Emplace();
    for (const std::int64_t id : asked.Suids.OrEmpty()) {
      const Neighbour* neighbour = Neighbour::Find(id);
      if (neighbour && neighbour->PlayState != 0) answer.PlayStates->push_back(UserPlayState{id, neighbour->PlayState});
    }
  });
  on<FriendInviteTokenIssueReq, FriendInviteTokenIssueRes>([this](const auto&, auto& answer) {
    const auto stranger = std::ranges::find_if(
        Neighbour::All(), [this](const Neighbour& one) { return !std::ranges::count(_player.Friends, one.Id); });
    if (stranger == Neighbour::All().end()) return void(answer.Result = Result::FriendCountMax);
    answer.Token = std::to_string(stranger->Id);
  });
  on<FriendInviteAcceptReq, FriendInviteAcceptRes>([this](const auto& asked, auto& answer) {
    const auto named = [&](const Neighbour& one) { return std::to_string(one.Id) == asked.Token.OrEmpty(); };
    const auto inviter = std::ranges::find_if(Neighbour::All(), named);
    if (inviter == Neighbour::All().end()) return void(answer.Result = Result::FriendInviteTokenInvalid);
    if (!std::ranges::count(_player.Friends, inviter->Id)) _player.Friends.push_back(inviter->Id);
    answer.InviterSuid = inviter->Id;
  });
  on<FriendDeleteReq, FriendDeleteRes>([this](const auto& asked, auto& answer) {
    answer.FriendSuid = asked.FriendSuid;
    std::erase(_player.Friends, asked.FriendSuid);
  });
  on<FriendRewardsInfoReq, FriendRewardsInfoRes>(
      [this](const auto&, auto& answer) { answer.ReceivedRewardIds = _player.FriendRewards; });
  on<GetFriendsRewardItemReq, GetFriendsRewardItemRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables->FriendsRewards, std::int32_t(asked.FriendRewardId));
    const bool isTaken = std::ranges::count(_player.FriendRewards, asked.FriendRewardId) > 0;
    if (!row || isTaken || std::int32_t(_player.Friends.size()) < row->FriendsCount) {
      return void(answer.Result = Result::ParameterError);
    }
    _player.FriendRewards.push_back(asked.FriendRewardId);
    answer.FriendRewardId = asked.FriendRewardId;
    grant({REWARD_TYPE(row->RewardType), row->RewardSubtype, row->RewardValue}, answer.ChestItem.Emplace());
    tellGoods(answer);
  });
}

// --- Profiles

Maybe<ClanSimpleInfo> PlayerServer::clanCard() const {
  if (_player.Clan.Id == 0) return {};
  const tblClan clan = clanOf(_player.Clan.Id);
  const bool isOwner = !NeighbourClan::Find(clan.ClanId);
  return ClanSimpleInfo{clan.ClanId, clan.Name, clan.IconIndex, clan.LeagueGrade,
                        std::uint8_t(Number(isOwner ? eClanMemberGrade::Owner : eClanMemberGrade::Member))};
}

UserSocialDetail PlayerServer::cardOf(std::int64_t player) const {
  if (const Neighbour* neighbour = Neighbour::Find(player)) return neighbour->Card();
  UserSocialDetail card;
  card.Suid = player;
  card.Nickname = _player.Nickname;
  card.PhotoUrl = _player.PhotoUrl;
  card.Nation = _player.Country;
  card.ClanInfo = clanCard();
  return card;
}

void PlayerServer::answerProfiles() {
  on<SocialDetailReq, SocialDetailRes>(
      [this](const auto& asked, auto& answer) { answer.UserDetail = cardOf(asked.Suid); });
  on<SocialDetailMultipleReq, SocialDetailMultipleRes>([this](const auto& asked, auto& answer) {
    answer.SocialDetails.Emplace();
    for (const std::int64_t id : asked.Suids.OrEmpty()) answer.SocialDetails->Add(id, cardOf(id));
  });
  on<ChangePhotoReq, ChangePhotoRes>([this](const auto& asked, auto& answer) {
    _player.PhotoUrl = asked.PhotoPickId == 0 ? "" : "golf,11," + std::to_string(asked.PhotoPickId);
    answer.PhotoUrl = _player.PhotoUrl;
  });
  on<PlayerProfileReq, PlayerProfileRes>([this](const auto& asked, auto& answer) {
    PlayerProfile& profile = answer.Profile.Emplace();
    profile.UserDetail = cardOf(asked.Suid);
    answer.ClanInfo = profile.UserDetail->ClanInfo;
    const Neighbour* neighbour = Neighbour::Find(asked.Suid);
    neighbour ? describe(*neighbour, profile) : describeOwn(asked.Suid, profile);
  });
}

void PlayerServer::describeOwn(std::int64_t player, PlayerProfile& profile) const {
  profile.TotalResult = _player.Results;
  profile.TrophyMax = _player.TrophyMax;
  profile.LeagueGrade = _player.Competitions.League.Grade;
  profile.LeagueMaxGrade = _player.Competitions.League.MaxGrade;
  profile.TourTrophies = listOf(_player.Trophies);
  profile.SelectedBall = _player.Ball;
  profile.ShotResult.Emplace();
  describeTournaments(player, profile);
  profile.BattleHistories.Emplace();
  for (ProfileBattleHistory match : _player.Matches) {
    match.PastSec = std::int32_t(now() - match.HistoryId);
    match.RoomPlayers->push_back(player);
    profile.BattleHistories->push_back(match);
  }
  auto& bag = profile.SelectedBagItems.Emplace();
  for (const GolfBagItem& place : _player.Bags) {
    const auto club = std::ranges::find(_player.Inventory, place.ItemUID, &UserItem::ItemUID);
    if (place.BagIndex != _player.SelectedBag || club == _player.Inventory.end()) continue;
    bag.push_back(UserItemSummary{club->ItemIdx, std::uint8_t(club->ItemLevel)});
  }
}

// Somebody who has played as much as his trophies say.
void PlayerServer::describe(const Neighbour& neighbour, PlayerProfile& profile) const {
  TotalResult& results = profile.TotalResult.Emplace();
  results.TwoSkinsMode = neighbour.Trophies / 2 + 3;
  results.Win = results.TwoSkinsMode * 5 / 9;
  results.BrisaneMode = neighbour.Trophies / 3;
  results.FirstRank = results.BrisaneMode / 4;
  results.Birdie = neighbour.Trophies;
  results.Eagle = neighbour.Trophies / 12;
  results.HoleInOne = neighbour.Trophies / 300;
  results.TotalReward = neighbour.Trophies * std::int64_t(950);
  results.TotalShotCnt = neighbour.Trophies * 30;
  results.PerfectShotCnt = neighbour.Trophies * 7;
  profile.ShotResult = ShotResult{240 + float(neighbour.Trophies) / 30, 61.5f, 14.25f};
  profile.TrophyMax = neighbour.Trophies;
  profile.LeagueGrade = profile.LeagueMaxGrade = neighbour.League;
  profile.TourTrophies.Emplace().push_back(TourTrophy{1, neighbour.Trophies});
  describeTournaments(neighbour.Id, profile);
  auto& matches = profile.BattleHistories.Emplace();
  for (std::int32_t i = 0; i < 4; ++i) {
    const Neighbour& rival = Neighbour::All()[std::size_t(neighbour.Id + i * 3) % Neighbour::All().size()];
    ProfileBattleHistory match;
    match.GameMode = Number(i % 2 == 0 ? ZRGameMode::ONE_VS_ONE : ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME);
    match.TourId = 1 + i % 3;
    match.HoleNo = 1001 + i;
    match.Rank = i % 3 + 1;
    match.PastSec = 1'500 + i * 40'000;
    match.RoomPlayers = {neighbour.Id, rival.Id};
    matches.push_back(match);
  }
  profile.SelectedBall = _player.Ball;
  auto& bag = profile.SelectedBagItems.Emplace();
  for (const auto& [index, club] : _tables->Clubs) {
    const bool isNew = std::ranges::none_of(
        bag, [&](const auto& one) { return FindRow(_tables->Clubs, one->ItemCode)->ClubTypeIdX == club->ClubTypeIdX; });
    if (isNew) bag.push_back(UserItemSummary{index, std::uint8_t(std::min(neighbour.League, club->MaxLevel))});
  }
}

void PlayerServer::remember(const PinewickRTNetClass::ZRGameResult& result, std::int32_t players) {
  TotalResult& all = _player.Results;
  ++all.TotalGame;
  all.TotalReward += result.RewardGold;
  const bool isFirst = result.rank == 1;
  players == 2 ? void((++all.TwoSkinsMode, all.Win += isFirst)) : void((++all.BrisaneMode, all.FirstRank += isFirst));
  ProfileBattleHistory match;
  match.GameMode = Number(_player.Mode);
  match.TourId = _player.Tour;
  match.Rank = result.retire ? 0 : result.rank;
  match.HistoryId = now();
  match.RoomPlayers.Emplace();
  constexpr std::size_t kept = 10;
  _player.Matches.insert(_player.Matches.begin(), match);
  _player.Matches.resize(std::min(_player.Matches.size(), kept));
}

// --- Mail

void PlayerServer::writeFirstMails() {
  const std::int64_t day = 24 * 60 * 60;
  _player.Mails = {{1, MailBoxTab::Normal, "WELCOME", 1'500, 0, 0, now() + 30 * day},
                   {2, MailBoxTab::Normal, "CHEST", 0, 0, 103, now() + 7 * day},
                   {3, MailBoxTab::System, "MAINTENANCE", 0, 20, 0, now() + 3 * day}};
}

static Mail write(const KeptMail& kept) {
  Mail mail;
  mail.Seq = kept.Seq;
  mail.MailBoxTab = kept.Tab;
  mail.TextFormat = TextFormat::PreparedText;
  mail.Header = "MAIL_" + kept.Name + "_HEADER";
  mail.Body = "MAIL_" + kept.Name + "_BODY";
  mail.ExpiredSec = std::int32_t(kept.Until - now());
  PostItem& goods = mail.Item.Emplace();
  if (kept.Gold > 0) add(goods.Gold, GoldItem{kept.Gold});
  if (kept.Gem > 0) add(goods.Gem, GemItem{kept.Gem});
  if (kept.Chest > 0) add(goods.ChestBox, ChestBoxItem{kept.Chest, 1, 1});
  return mail;
}

void PlayerServer::answerMail() {
  on<MailListReq, MailListRes>([this](const auto&, auto& answer) {
    if (!std::exchange(_player.HasMail, true)) writeFirstMails();
    std::erase_if(_player.Mails, [](const KeptMail& mail) { return mail.Until <= now(); });
    answer.Mails.Emplace();
    for (const KeptMail& kept : _player.Mails) answer.Mails->push_back(write(kept));
    answer.ClanInviteList = listOf(clanInvitations());
  });
  on<MailItemReceiveReq, MailItemReceiveRes>([this](const auto& asked, auto& answer) {
    const auto found = std::ranges::find(_player.Mails, asked.MailSeq, &KeptMail::Seq);
    answer.MailSeq = asked.MailSeq;
    if (found == _player.Mails.end()) return void(answer.Result = Result::MailNotExist);
    const KeptMail mail = *found;
    _player.Mails.erase(found);
    ChestItem goods;
    if (mail.Gold > 0) grant({REWARD_TYPE::GOLD, 0, mail.Gold}, goods);
    if (mail.Gem > 0) grant({REWARD_TYPE::GEM, 0, mail.Gem}, goods);
    if (mail.Chest > 0) grant({REWARD_TYPE::BOX, mail.Chest, 1}, goods);
    add(answer.Items, goods);
    tellGoods(answer);
  });
}
