#include <algorithm>

#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "peers/Neighbours.hpp"
#include "peers/PlayerRules.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/Profile.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

void PlayerServer::answerSocial() {
  answerFriends();
  answerInvitations();
  answerNews();
  answerProfiles();
  answerMail();
  GameRules rules = this->rules();
  _clans.Answer(rules);
  _clanLeague.Answer(rules);
}

// --- Who is who: neighbours, and the other players of this machine

void PlayerServer::befriend(std::int64_t player, bool isFriend) {
  const auto set = [isFriend](KeptPlayer& one, std::int64_t other) {
    std::erase(one.Friends, other);
    if (isFriend) one.Friends.push_back(other);
  };
  set(_player, player);
  KeptPlayer* const other = _players.Find(player);
  if (!other) return;
  set(*other, _player.Id);
  _players.Save(player);
}

// Counts the duels against a friend, in the matches that are remembered, the last one first.
static void countDuels(const std::vector<ProfileBattleHistory>& matches, Friend& with) {
  for (const ProfileBattleHistory& match : matches) {
    const bool isDuel = IsOneVsOne(ZRGameMode(match.GameMode));
    if (!isDuel || !std::ranges::count(match.RoomPlayers.OrEmpty(), with.FriendSuid)) continue;
    const bool isWon = match.Rank == 1;
    const std::int32_t before = with.WinCount + with.LoseCount;
    ++(isWon ? with.WinCount : with.LoseCount);
    std::int32_t& streak = isWon ? with.WinStreak : with.LoseStreak;
    if (streak == before) ++streak;
  }
}

// --- Friends. The token of an invitation names the player, and behind him a neighbour: whoever opens his own link
// makes that one his friend.

void PlayerServer::answerFriends() {
  on<FriendListReq, FriendListRes>([this](const auto&, auto& answer) {
    answer.Friends.Emplace();
    for (const std::int64_t id : _player.Friends) {
      if (!_players.IsKnown(id)) continue;
      Friend one;
      one.FriendSuid = id;
      one.FriendDetail = _players.CardOf(id);
      one.FriendLeagueGrade = _leagues.GradeOf(id);
      if (const Neighbour* neighbour = Neighbour::Find(id)) {
        one.FriendTrophy = neighbour->Trophies();
      } else {
        one.FriendTrophy = _players.Find(id)->TotalTrophy();
      }
      countDuels(_player.Matches, one);
      answer.Friends->push_back(one);
    }
  });
  on<FriendPlayStateReq, FriendPlayStateRes>([this](const auto& asked, auto& answer) {
    answer.PlayStates.Emplace();
    for (const std::int64_t id : asked.Suids.OrEmpty()) {
      if (const std::int32_t state = _players.StateOf(id); state != 0)
        answer.PlayStates->push_back(UserPlayState{id, state});
    }
  });
  on<FriendInviteTokenIssueReq, FriendInviteTokenIssueRes>([this](const auto&, auto& answer) {
    const auto stranger = std::ranges::find_if(
        Neighbour::All(), [this](const Neighbour& one) { return !std::ranges::count(_player.Friends, one.Id); });
    const std::int64_t neighbour = stranger == Neighbour::All().end() ? 0 : stranger->Id;
    answer.Token = std::to_string(_player.Id) + "-" + std::to_string(neighbour);
  });
  on<FriendInviteAcceptReq, FriendInviteAcceptRes>([this](const auto& asked, auto& answer) {
    const std::string token = asked.Token.OrEmpty();
    const std::size_t dash = std::min(token.find('-'), token.size());
    std::int64_t inviter = TryParseNumber<std::int64_t>(token.substr(0, dash)).ValueOr(0);
    if (inviter == _player.Id && dash < token.size()) {
      inviter = TryParseNumber<std::int64_t>(token.substr(dash + 1)).ValueOr(0);
    }
    if (!_players.IsKnown(inviter) || inviter == _player.Id)
      return void(answer.Result = Result::FriendInviteTokenInvalid);
    befriend(inviter, true);
    answer.InviterSuid = inviter;
  });
  on<FriendDeleteReq, FriendDeleteRes>([this](const auto& asked, auto& answer) {
    answer.FriendSuid = asked.FriendSuid;
    befriend(asked.FriendSuid, false);
    // Neither is invited by the other any more.
    for (auto& [id, one] : _friendsRooms) {
      if (one.Room.Suid == asked.FriendSuid) std::erase(one.Invited, _player.Id);
      if (one.Room.Suid == _player.Id) std::erase(one.Invited, asked.FriendSuid);
    }
  });
  on<FriendRewardsInfoReq, FriendRewardsInfoRes>(
      [this](const auto&, auto& answer) { answer.ReceivedRewardIds = _player.FriendRewards; });
  on<GetFriendsRewardItemReq, GetFriendsRewardItemRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.FriendsRewards, std::int32_t(asked.FriendRewardId));
    const bool isTaken = std::ranges::count(_player.FriendRewards, asked.FriendRewardId) > 0;
    if (!row || isTaken || std::int32_t(_player.Friends.size()) < row->FriendsCount) {
      return void(answer.Result = Result::ParameterError);
    }
    _player.FriendRewards.push_back(asked.FriendRewardId);
    answer.FriendRewardId = asked.FriendRewardId;
    _player.Grant({REWARD_TYPE(row->RewardType), row->RewardSubtype, row->RewardValue}, answer.ChestItem.Emplace());
    _player.TellGoods(answer);
  });
}

// --- Matches among friends

// The first player in the room is the one who has opened it.
void PlayerServer::TellFriends(const PinewickRTNetClass::RsGameRoomInfo& room) {
  const std::scoped_lock lock(_lock);
  const auto& players = room.arrPlayerInfo.OrEmpty();
  if (room.RoomState != ZRGameRoomState::WAIT || players.empty()) return void(_friendsRooms.erase(room.ulGameRoomUID));
  FriendsRoom& known = _friendsRooms[room.ulGameRoomUID];
  if (known.Room.RoomId != 0) return;
  known.Invited = room.InviteFriends.OrEmpty();
  known.Room.RoomId = room.ulGameRoomUID;
  known.Room.Host = "127.0.0.1";
  known.Room.Port = _battlePort;
  known.Room.Suid = players.front()->UserUID;
  if (const KeptPlayer* const host = _players.Find(known.Room.Suid)) {
    // A friend may have left his list since he has looked at it.
    std::erase_if(known.Invited, [host](std::int64_t id) { return std::ranges::count(host->Friends, id) == 0; });
  }
  known.Room.UserDetail = players.front()->UserDetail;
  known.Room.CreateTime = now() * 1'000 + std::int64_t(room.ulGameRoomUID % 1'000);
  known.Room.TourId = std::uint8_t(Number(room.byTourType));
  known.Room.GameMode = std::uint8_t(Number(room.byGameMode));
}

// The friend's room may be on another tour, but never costs the player more than he has agreed to, and nobody whom he
// invites is left out.
std::uint64_t PlayerServer::RoomOfFriend(std::int64_t player, const PinewickRTNetClass::RsGameRoomInfo& wish) {
  const std::scoped_lock lock(_lock);
  const auto feeOf = [&](std::int32_t tour) { return _tables.Fees.TryGetValue(tour, wish.byGameMode).ValueOr(0); };
  for (const auto& [id, one] : _friendsRooms) {
    const auto isThere = [&one](std::int64_t other) {
      return other == one.Room.Suid || std::ranges::count(one.Invited, other) > 0;
    };
    const std::vector<std::int64_t>& invited = wish.InviteFriends.OrEmpty();
    if (!std::ranges::count(one.Invited, player) || !std::ranges::count(invited, one.Room.Suid)) continue;
    if (!std::ranges::all_of(invited, isThere) || one.Room.GameMode != Number(wish.byGameMode)) continue;
    if (feeOf(one.Room.TourId) > feeOf(Number(wish.byTourType))) continue;
    serve(player);
    _player.Tour = one.Room.TourId;
    keep();
    return id;
  }
  return 0;
}

void PlayerServer::answerInvitations() {
  on<FriendConnectReq, FriendConnectRes>([this](const auto& asked, auto& answer) {
    for (const auto& [id, one] : _friendsRooms) {
      if (one.Room.Suid == asked.InviterSuid && std::ranges::count(one.Invited, _player.Id)) answer.Room = one.Room;
    }
    if (!answer.Room) return void(answer.Result = Result::FriendUnknownError);
    _invitedTo[_player.Id] = answer.Room->TourId;
  });
}

// --- News

void PlayerServer::tellNews(const AliveReq& asked, AliveRes& answer) {
  _players.Hear(asked.PlayState);
  answer.Rooms.Emplace();
  for (const auto& [id, one] : _friendsRooms) {
    if (std::ranges::count(one.Invited, _player.Id)) answer.Rooms->push_back(one.Room);
  }
  gossip();
  for (Brag& brag : _brags) {
    const bool isFriend = std::ranges::count(_player.Friends, brag.News.UserSocial->Suid) > 0;
    if (isFriend && brag.Told.insert(_player.Id).second) add(answer.Congratulations, brag.News);
  }
  for (const std::int64_t id : std::exchange(_applause[_player.Id], {})) add(answer.Congratulator, _players.CardOf(id));
}

// Tells others of a player's great shot. Neighbours who are online congratulate at once.
void PlayerServer::brag(std::int64_t player, std::int32_t score, std::int32_t hole) {
  using PinewickRTNetClass::ParResult;
  if (score != Number(ParResult::HOLE_IN_ONE) && score != Number(ParResult::ALBATROSS)) return;
  SocialCongratulation& news = _brags.emplace_back().News;
  const Neighbour* const neighbour = Neighbour::Find(player);
  news.Mode = std::int16_t(Number(neighbour ? ZRGameMode::ONE_VS_ONE : _player.Mode));
  news.TourId = std::uint16_t(neighbour ? _tables.HighestTour(neighbour->Trophies()) : _player.Tour);
  news.HoleId = std::uint16_t(hole);
  news.ParResult = std::int8_t(score);
  news.UserSocial = _players.CardOf(player);
  news.UniqueId = now() * 1'000 + std::int64_t(_brags.size());
  if (neighbour) return;
  if (KeptClan* const clan = _book.With(player)) {
    _book.WriteChat(*clan, eClanMessageType::CongraturationsPlay,
                    FormatText("{0}|{1}|{2}|{3}", news.Mode, news.TourId, hole, score), player);
    _book.Keep();
  }
  for (const std::int64_t id : _players.Find(player)->Friends) {
    if (Neighbour::Find(id) && _players.StateOf(id) != 0) _applause[player].push_back(id);
  }
}

// Now and then tells of a friend among the neighbours who has had luck. A player who still learns to play isn't
// disturbed.
void PlayerServer::gossip() {
  using enum PinewickRTNetClass::ParResult;
  constexpr std::int64_t pause = 3 * Day, first = 40;
  constexpr std::pair<std::int32_t, PinewickRTNetClass::ParResult> luck[] = {
      {1002, HOLE_IN_ONE}, {1008, HOLE_IN_ONE}, {1003, ALBATROSS}, {1005, HOLE_IN_ONE}, {1009, ALBATROSS}};
  if ((_player.Flags & Number(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR)) == 0) return;
  if (_player.NextGossip == 0) _player.NextGossip = now() + first;
  if (now() < _player.NextGossip) return;
  _player.NextGossip = now() + pause;
  // Friends in the player's own match are left out: he sees what they do.
  std::vector<std::int64_t> others;
  const auto match = _playing.find(_player.Id);
  for (const std::int64_t one : _player.Friends) {
    const bool isHere = match != _playing.end() && std::ranges::count(match->second.Others, one) > 0;
    if (Neighbour::Find(one) && _players.StateOf(one) != 0 && !isHere) others.push_back(one);
  }
  if (others.empty()) return;
  const auto turn = std::size_t(_player.Gossips++), who = turn % others.size(), round = turn / others.size();
  const auto& [hole, score] = luck[(who + round) % std::size(luck)];  // the same friend has another shot each time
  // All his friends have heard of it if another player was told first.
  const auto isTold = [one = others[who], hole](const Brag& brag) {
    return brag.News.UserSocial->Suid == one && brag.News.HoleId == hole;
  };
  if (std::ranges::none_of(_brags, isTold)) brag(others[who], Number(score), hole);
}

void PlayerServer::answerNews() {
  on<RewardCongratulationReq, RewardCongratulationRes>([this](const auto& asked, auto& answer) {
    const auto brag = std::ranges::find(_brags, asked.UniqueId, [](const Brag& one) { return one.News.UniqueId; });
    if (brag == _brags.end() || !brag->Congratulators.insert(_player.Id).second) {
      return void(answer.Result = Result::CongratulationRewardTimeExpired);
    }
    const std::int32_t gold = FindRow(_tables.Tours, _player.HighestTour())->CongratulationGoldRewards;
    _player.Gold += gold;
    _applause[brag->News.UserSocial->Suid].push_back(_player.Id);
    answer.UniqueId = asked.UniqueId;
    answer.GetGold = std::int16_t(gold);
    answer.TotalGold = _player.Gold;
  });
}

// --- Profiles

void PlayerServer::answerProfiles() {
  on<SocialDetailReq, SocialDetailRes>(
      [this](const auto& asked, auto& answer) { answer.UserDetail = _players.CardOf(asked.Suid); });
  on<SocialDetailMultipleReq, SocialDetailMultipleRes>([this](const auto& asked, auto& answer) {
    answer.SocialDetails.Emplace();
    for (const std::int64_t id : asked.Suids.OrEmpty()) answer.SocialDetails->Add(id, _players.CardOf(id));
  });
  on<ChangePhotoReq, ChangePhotoRes>([this](const auto& asked, auto& answer) {
    _player.PhotoUrl = asked.PhotoPickId == 0 ? "" : "golf,11," + std::to_string(asked.PhotoPickId);
    answer.PhotoUrl = _player.PhotoUrl;
  });
  on<PlayerProfileReq, PlayerProfileRes>([this](const auto& asked, auto& answer) {
    PlayerProfile& profile = answer.Profile.Emplace();
    profile.UserDetail = _players.CardOf(asked.Suid);
    answer.ClanInfo = profile.UserDetail->ClanInfo;
    const Neighbour* neighbour = Neighbour::Find(asked.Suid);
    neighbour ? describe(*neighbour, profile) : describeOwn(asked.Suid, profile);
  });
}

void PlayerServer::describeOwn(std::int64_t player, PlayerProfile& profile) {
  const KeptPlayer* const known = _players.Find(player);
  if (!known) return;
  profile.TotalResult = known->Results;
  profile.TrophyMax = known->TrophyMax;
  profile.LeagueGrade = known->Competitions.League.Grade;
  profile.LeagueMaxGrade = known->Competitions.League.MaxGrade;
  profile.TourTrophies = listOf(known->Trophies);
  profile.SelectedBall = known->Ball;
  profile.ShotResult = known->LongestShots;
  _tournaments.Describe(player, profile);
  profile.BattleHistories.Emplace();
  for (ProfileBattleHistory match : known->Matches) {
    match.PastSec = std::int32_t(now() - match.HistoryId);
    match.RoomPlayers->push_back(player);
    profile.BattleHistories->push_back(match);
  }
  auto& bag = profile.SelectedBagItems.Emplace();
  for (const GolfBagItem& place : known->Bags) {
    const auto club = std::ranges::find(known->Inventory, place.ItemUID, &UserItem::ItemUID);
    if (place.BagIndex != known->SelectedBag || club == known->Inventory.end()) continue;
    bag.push_back(UserItemSummary{club->ItemIdx, std::uint8_t(club->ItemLevel)});
  }
  auto& fittings = profile.ClubFittingOptions.Emplace();
  for (const ClubFittingOption& option : known->Fittings) add(fittings[option.ClubIdx], option);
}

// Gives a neighbour a ball and clubs. The further he has come, the better they are.
static void equip(const Neighbour& neighbour, const auto& tables, PlayerProfile& profile) {
  const std::int32_t best = 1 + profile.TrophyMax / 1'500;
  std::map<std::int32_t, std::int32_t> seen;  // clubs of each type
  std::map<std::int32_t, UserItemSummary> clubs;
  for (const auto& [index, club] : tables.Clubs) {
    if (seen[club->ClubTypeIdX]++ > best) continue;
    clubs[club->ClubTypeIdX] = {index, std::uint8_t(std::min(neighbour.League, club->MaxLevel))};
  }
  auto& bag = profile.SelectedBagItems.Emplace();
  for (const auto& [type, club] : clubs) bag.push_back(club);
  profile.SelectedBall = std::next(tables.Balls.begin(), neighbour.Id % std::int64_t(tables.Balls.size()))->Key;
}

// Describes a neighbour who has played as much as his trophies say.
void PlayerServer::describe(const Neighbour& neighbour, PlayerProfile& profile) {
  const std::int32_t trophies = neighbour.Trophies();
  TotalResult& results = profile.TotalResult.Emplace();
  results.TwoSkinsMode = trophies / 2 + 3;
  results.Win = results.TwoSkinsMode * 5 / 9;
  results.BrisaneMode = trophies / 3;
  results.FirstRank = results.BrisaneMode / 4;
  results.Birdie = trophies;
  results.Eagle = trophies / 12;
  results.HoleInOne = trophies / 300;
  results.TotalReward = trophies * std::int64_t(950);
  results.TotalShotCnt = trophies * 30;
  results.PerfectShotCnt = trophies * 7;
  profile.ShotResult = ShotResult{240 + float(trophies) / 170, 61.5f, 14.25f};
  profile.TrophyMax = trophies;
  profile.LeagueGrade = profile.LeagueMaxGrade = _leagues.GradeOf(neighbour.Id);
  profile.TourTrophies.Emplace().push_back(TourTrophy{1, trophies});
  _tournaments.Describe(neighbour.Id, profile);
  auto& matches = profile.BattleHistories.Emplace();
  for (std::int32_t i = 0; i < 4; ++i) {
    const Neighbour& rival = Neighbour::All()[std::size_t(neighbour.Id + i * 3) % Neighbour::All().size()];
    ProfileBattleHistory match;
    match.GameMode = Number(i % 2 == 0 ? ZRGameMode::ONE_VS_ONE : ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME);
    match.TourId = 1 + i % 3;
    match.HoleNo = 1001 + i;
    match.Rank = i % 2 == 0 ? i / 2 + 1 : i % 3 + 1;  // there are only two in a duel
    match.PastSec = 1'500 + i * 40'000;
    match.RoomPlayers = {neighbour.Id, rival.Id};
    matches.push_back(match);
  }
  equip(neighbour, _tables, profile);
}

void PlayerServer::remember(const PinewickRTNetClass::ZRGameResult& result, bool isDuel, bool isTie, std::int32_t hole,
                            std::vector<std::int64_t> others) {
  TotalResult& all = _player.Results;
  ++all.TotalGame;
  all.TotalReward += result.RewardGold;
  const bool isFirst = result.rank == 1;
  if (isDuel) {
    ++all.TwoSkinsMode;
    ++(isTie ? all.Draw : isFirst ? all.Win : all.Lose);
    if (!isTie) {  // which neither continues a run of victories nor ends it
      all.WinStreak = isFirst ? all.WinStreak + 1 : 0;
      all.LoseStreak = isFirst ? 0 : all.LoseStreak + 1;
      all.MaxWinStreak = std::max(all.MaxWinStreak, all.WinStreak);
    }
  } else {
    ++all.BrisaneMode;
    all.FirstRank += isFirst;
  }
  ProfileBattleHistory match;
  match.GameMode = Number(_player.Mode);
  match.TourId = _player.Tour;
  match.HoleNo = hole;
  match.Rank = result.retire ? 0 : result.rank;
  match.HistoryId = now();
  match.RoomPlayers = std::move(others);
  constexpr std::size_t kept = 10;
  _player.Matches.insert(_player.Matches.begin(), match);
  _player.Matches.resize(std::min(_player.Matches.size(), kept));
}

// --- Mail

// Makes the message for a mail. A chest in it is opened as one of the player's league.
static Mail write(const KeptMail& kept, std::int32_t league) {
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
  if (kept.Balls > 0) add(goods.Ball, BallItem{kept.Ball, kept.Balls});
  if (kept.Chest > 0) add(goods.ChestBox, ChestBoxItem{kept.Chest, 1, league});
  return mail;
}

void PlayerServer::answerMail() {
  on<GetCouponRewardReq, GetCouponRewardRes>([this](const auto& asked, auto& answer) {
    if (ToLower(asked.Coupon.OrEmpty()) != "fairway") return void(answer.Result = Result::CouponNotExisted);
    if (std::exchange(_player.HasCoupon, true)) return void(answer.Result = Result::CouponUserUsed);
    _player.Post({0, MailBoxTab::Normal, "COUPON", 0, 100, 0, now() + 30 * Day});
  });
  on<MailListReq, MailListRes>([this](const auto&, auto& answer) {
    _player.WriteFirstMails();
    _missions.TurnDay();
    _pass.TurnSeason();
    _dailyPackages.MailDue();
    std::erase_if(_player.Mails, [](const KeptMail& mail) { return mail.Until <= now(); });
    answer.Mails.Emplace();
    for (const KeptMail& kept : _player.Mails) answer.Mails->push_back(write(kept, _leagues.Mine().Grade));
    answer.ClanInviteList = listOf(_clans.Invitations());
  });
  on<MailItemReceiveReq, MailItemReceiveRes>([this](const auto& asked, auto& answer) {
    const auto found = std::ranges::find(_player.Mails, asked.MailSeq, &KeptMail::Seq);
    answer.MailSeq = asked.MailSeq;
    if (found == _player.Mails.end() || found->Until <= now()) {
      return void(answer.Result = Result::MailNotExist);
    }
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
