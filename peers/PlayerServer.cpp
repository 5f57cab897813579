#include "peers/PlayerServer.hpp"

#include <algorithm>
#include <chrono>
#include <random>
#include <stdexcept>

#include "engine/Guard.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/Json.hpp"
#include "engine/text/ParseText.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "peers/PlayerRules.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Profile.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserData.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "serialization/Codec.hpp"
#include "tables/lookups/BalanceEx.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;
using PinewickRTNetClass::TERRAIN_TYPE;

// --- The server

PlayerServer::PlayerServer(const std::filesystem::path& content, std::filesystem::path players,
                           std::uint16_t battlePort, std::uint16_t communityPort)
    : _storage(std::move(players)), _battlePort(battlePort), _communityPort(communityPort), _tables(content) {
  _players.Load();
  meetPlayer();
  answerPlayer();
  GameRules rules = this->rules();
  _bags.Answer(rules);
  _chests.Answer(rules);
  _shop.Answer(rules);
  _dailyPackages.Answer(rules);
  _gifts.Answer(rules);
  _wheels.Answer(rules);
  answerMatches();
  _missions.Answer(rules);
  _pass.Answer(rules);
  _events.Answer(rules);
  answerSocial();
  answerCompetitions();
}

KeptPlayer PlayerServer::Player() const {
  const std::scoped_lock lock(_lock);
  return _player;
}
void PlayerServer::SetPlayer(KeptPlayer player) {
  const std::scoped_lock lock(_lock);
  _player = std::move(player);
  meetPlayer();
}

std::atomic<std::int64_t>& PlayerServer::StoppedAt = StoppedClock;

GameRules PlayerServer::rules() {
  return {_server, [this](std::int64_t player, const auto& rule) {
            const std::scoped_lock lock(_lock);
            serve(player);
            carryOut(rule);
          }};
}

void PlayerServer::carryOut(const std::function<void()>& change) {
  const KeptPlayer player = _player;
  const KeptClans clans = _book;
  const bool wasKept = std::exchange(_storage.IsKept, true);
  try {
    change();
    if (ToJson<KeptPlayer>(_player) != ToJson(player)) keep();  // requests that change nothing need no disk
    if (!_storage.IsKept) throw std::runtime_error("what was asked for can't be kept");
    if (!wasKept) keep();
  } catch (...) {
    _player = player;
    _book = clans;
    throw;
  }
}

// Makes this the player to whom the rules apply. A player without a name is the first to get one.
void PlayerServer::serve(std::int64_t player) {
  _clanLeague.TurnSeason();
  if (player != 0 && player != _player.Id) fetch(player);
  // A player who was seen in the future: the clock was ahead and is right again.
  if (_player.Seen > now()) _player.TurnBack(_player.Seen - now());
  _player.Seen = now();
}

void PlayerServer::fetch(std::int64_t player) {
  _players.Activate(player);
  meetPlayer();
  if (!_playing.contains(player)) returnStake();
}

void PlayerServer::keep() {
  if (_player.Id != 0) _storage.Keep("players", static_cast<const KeptPlayer&>(_player), _storage.Player(_player.Id));
}

// --- The player

void PlayerServer::meetPlayer() {
  if (_player.Inventory.empty()) _bags.EquipNewPlayer();
  if (_player.Competitions.Begun <= 0) _player.Competitions.Begun = now() - 1;
  if (_player.Clan.Id != 0) _book.TakeFrom(_player);
}

void PlayerServer::answerPlayer() {
  const auto detail = [this] {
    UserSocialDetail detail;
    detail.Nickname = _player.Nickname;
    detail.PhotoUrl = _player.PhotoUrl;
    detail.Nation = _player.Country;
    detail.PhotoFrameId = _player.Frame;
    detail.ClanInfo = _book.CardOf(_player.Id);
    return detail;
  };
  on<HandshakeReq, HandshakeRes>([this](const auto&, auto& answer) {
    _server.GiveKey(answer);
    answer.Options.Emplace()["ShowGooglePlayReviewInGame"] = "1";  // there is no store here that asks for a rating
  });
  on<ShortUserDataLoadReq, ShortUserDataLoadRes>([this, detail](const auto&, auto& answer) {
    answer.UserDetail = detail();
    answer.ClientBitFlags = _player.Flags;
    answer.TrophyMax = _player.TrophyMax;
    answer.TourStars = _chests.Stars();
    const TourStarChestKey held = _player.StarChestKeys();
    answer.TourStarChestKey = TicketItem{TicketKind::TourStarChestKey, held.Count, 0, held.NextRefreshRemainSec};
    answer.Reconnect = _playing.contains(_player.Id);
  });
  on<UserDataLoadReq, UserDataLoadRes>([this, detail](const auto&, auto& answer) {
    _player.TellGoods(answer);
    answer.Reconnect = _playing.contains(_player.Id);
    answer.UserDetail = detail();
    answer.TotalTourResultSummary = _player.Results;
    answer.TrophyMax = _player.TrophyMax;
    answer.TourTrophys = mapOf(_player.Trophies, &TourTrophy::TourIdx);
    answer.TourStars = _chests.Stars();
    answer.TourStarChestKey = _player.StarChestKeys();
    answer.GolfBagSlot = _bags.Slot();
    answer.GolfBag = listOf(_player.Bags);
    answer.PinSlot = _chests.Pins();
    answer.ChoiceBall = _player.Ball;
    auto& fittings = answer.ClubFittingOptions.Emplace();
    for (const ClubFittingOption& option : _player.Fittings) add(fittings[option.ClubIdx], option);
    auto& tickets = answer.TicketItems.Emplace();
    for (const KeptTicket& ticket : _player.Tickets) tickets.push_back(TicketItem{ticket.Kind, ticket.Count});
    answer.NicknameChangeCount = _player.NicknameChanges;
    answer.TutorialStep = 3;
    answer.ModeOpenDisplayNo = _player.Flags;
    answer.ConnectCountry = _player.Country;
    tellCompetitions(answer);
    if (_player.Bank.Round == 0) _banks.Feed();
    answer.PiggyBank = _player.Bank;
    answer.TourRouletteRedDotInfo = _wheels.Waiting();
  });
  on<CurrencyDetailReq, CurrencyDetailRes>([this](const auto&, auto& answer) {
    answer.FreeGold = _player.Gold;
    answer.FreeGem = _player.Gem;
  });
  on<SaveModeOpenDisplayReq, SaveModeOpenDisplayRes>(
      [this](const auto& asked, auto& answer) { answer.DisplayNo = _player.Flags = asked.DisplayNo; });
  on<ChangeNickNameReq, ChangeNickNameRes>([this](const auto& asked, auto& answer) {
    if (asked.NickName.OrEmpty().empty()) return void(answer.Result = Result::ErrorInvalidNickName);
    const golf::tb_Balance& balance = _tables.Balance;
    const bool isFree = _player.NicknameChanges < balance.NAME_CHANGE_FREE;
    if (!isFree) answer.Result = _player.Pay(balance.NAME_CHANGE_GEM, PriceType::Gem);
    if (answer.Result != Result::OK) return;
    if (_player.NicknameChanges == 0) _player.Gem += balance.FIRST_CHANGE_NICKNAME_GEM_REWARD_VALUE;
    answer.NickName = _player.Nickname = *asked.NickName;
    answer.Gem = _player.Gem;
    answer.NickNameChangeCount = ++_player.NicknameChanges;
  });
  on<CountryChangeCountReq, CountryChangeCountRes>(
      [this](const auto&, auto& answer) { answer.Count = _player.NationChanges; });
  on<ChangeCountryReq, ChangeCountryRes>([this](const auto& asked, auto& answer) {
    const golf::tb_Balance& balance = _tables.Balance;
    const bool isFree = _player.NationChanges < balance.NATION_CHANGE_FREE;
    if (!isFree) answer.Result = _player.Pay(balance.NATION_CHANGE_GEM, PriceType::Gem);
    answer.Gem = _player.Gem;
    if (answer.Result != Result::OK) return;
    ++_player.NationChanges;
    answer.Country = _player.Country = asked.Country.OrEmpty();
  });

  on<AliveReq, AliveRes>([this](const auto& asked, auto& answer) {
    tellNews(asked, answer);
    _clans.Tell(answer);
  });
  on<GetCommunityServerInfoReq, GetCommunityServerInfoRes>([this](const auto&, auto& answer) {
    if (_communityPort == 0) return void(answer.Result = Result::NotUseCommunityServer);
    answer.Address = "127.0.0.1";
    answer.Port = _communityPort;
  });
}

// --- Goods

void PlayerServer::Deliver(std::int64_t player, const std::string& productId, const std::string& order) {
  const std::scoped_lock lock(_lock);
  serve(player);
  carryOut([&] { _shop.Deliver(productId, order); });
}

void PlayerServer::GiveWhatIsAskedFor() {
  on<BuyItemReq, BuyItemRes>([this](const auto& asked, auto& answer) {
    const BuyItem& wish = asked.Item.OrEmpty();
    ChestItem goods;
    for (const auto& gold : wish.Gold.OrEmpty()) _player.Grant({REWARD_TYPE::GOLD, 0, gold.OrEmpty().Amount}, goods);
    for (const auto& gems : wish.Gem.OrEmpty()) _player.Grant({REWARD_TYPE::GEM, 0, gems.OrEmpty().Amount}, goods);
    for (const auto& club : wish.Club.OrEmpty()) {
      _player.Grant({REWARD_TYPE::CLUB, club.OrEmpty().ClubIdx, club.OrEmpty().Amount}, goods);
    }
    for (const auto& ball : wish.Ball.OrEmpty()) {
      const std::int32_t index = ball.OrEmpty().GolfBallIdx;
      if (FindRow(_tables.Balls, index)) _player.Grant({REWARD_TYPE::BALL, index, ball.OrEmpty().Amount}, goods);
    }
    if (wish.Chest != 0) _player.Grant({REWARD_TYPE::BOX, wish.Chest, 1}, goods);
    answer.Item = asked.Item;
    _player.TellGoods(answer);
  });
}

// --- Matches

void PlayerServer::answerMatches() {
  on<BattleConnectReq, BattleConnectRes>([this](const auto& asked, auto& answer) {
    answer.Reconnect = answer.OnlyReconnect = asked.OnlyReconnect;
    answer.GameMode = asked.OnlyReconnect ? _player.Mode : asked.GameMode;
    answer.Host = "127.0.0.1";
    answer.Port = _battlePort;
    if (_battlePort == 0 || (asked.OnlyReconnect && !_playing.contains(_player.Id))) {
      return void(answer.Result = Result::NotAllocateBattleServer);
    }
    if (asked.OnlyReconnect) return;
    answer.Result = enterCompetition(asked);
    if (answer.Result != Result::OK) return;
    // A player who enters a friend's room plays for that room's stake, whatever tour he names.
    const std::int32_t invited = std::exchange(_invitedTo[_player.Id], 0);
    const std::int32_t tour = IsFriends(asked.GameMode) && invited != 0 ? invited : asked.TourIdx;
    const std::int32_t fee = _tables.Fees.TryGetValue(tour, asked.GameMode).ValueOr(0);
    if (_player.Gold < fee) return void(answer.Result = Result::LackGold);
    // No battle server sees a practice match, so it is paid for here.
    if (IsPractice(asked.GameMode)) _player.Pay(fee, PriceType::Gold);
    answer.LastGold = _player.Gold;
    const bool isSearch = !IsSingleMode(asked.GameMode) && !IsFriends(asked.GameMode);
    const BattleWorld world;
    if (isSearch) answer.MatchingExpectTimeSecond = std::int32_t((world.Courtesy + world.Patience).TotalSeconds());
    _player.Mode = asked.GameMode;
    _player.Tour = tour;
  });
  on<BattleResultLoadReq, BattleResultLoadRes>([this](const auto&, auto& answer) {
    answer.Gold = _player.Gold;
    answer.Gem = _player.Gem;
    answer.TrophyMax = _player.TrophyMax;
    answer.TourTrophies = mapOf(_player.Trophies, &TourTrophy::TourIdx);
    answer.PinChest = _chests.Pins();
  });
}

void PlayerServer::BeginMatch(std::int64_t player, const std::vector<std::int64_t>& everybody) {
  const std::scoped_lock lock(_lock);
  serve(player);
  _player.Stake = _tables.Fees.TryGetValue(_player.Tour, _player.Mode).ValueOr(0);
  _player.Pay(_player.Stake, PriceType::Gold);
  payForCompetition();
  _playing[player] = {_player.Mode, _player.Tour, everybody};
  std::erase(_playing[player].Others, player);
  keep();
}

void PlayerServer::LeaveMatch(std::int64_t player) {
  const std::scoped_lock lock(_lock);
  if (!_playing.contains(player)) return;
  serve(player);
  _playing.erase(player);
  _player.Stake = 0;
  keep();
}

// Gives a stake back by mail when the match has ended with the server on which it ran.
void PlayerServer::returnStake() {
  const std::int32_t stake = std::exchange(_player.Stake, 0);
  if (stake == 0) return;
  _player.Post({0, MailBoxTab::Normal, "BROKEN_OFF", stake, 0, 0, now() + 30 * Day});
  if (IsTournament(_player.Mode)) _tournaments.ForgetUnfinishedHoles();
}

void PlayerServer::Describe(PinewickRTNetClass::ZRPlayerInfo& player) {
  const std::scoped_lock lock(_lock);
  serve(player.UserUID);
  auto& card = player.UserDetail ? *player.UserDetail : player.UserDetail.Emplace();
  card.Nickname = _player.Nickname;
  card.PhotoUrl = _player.PhotoUrl;
  card.Nation = _player.Country;
  card.PhotoFrameId = _player.Frame;
  player.TotalTrophy = _player.TotalTrophy();
  player.winningStreak = std::uint8_t(std::min(_player.Results.WinStreak, 255));
  player.SelectedBallIdx = _player.Ball;
  player.GolfBagSlot = _bags.Slot();
  auto& items = player.Inventory.Emplace();
  for (const UserItem& item : _player.Inventory) {
    const ZRItemType type = FindRow(_tables.Clubs, item.ItemIdx) ? ZRItemType::CLUB : ZRItemType::BALL;
    items.push_back(PinewickRTNetClass::ZRUserItem{item.ItemUID, item.ItemIdx, type, item.ItemLevel, item.Quantity});
  }
  auto& bags = player.BagItem.Emplace();
  for (const GolfBagItem& club : _player.Bags) {
    bags.push_back(PinewickRTNetClass::ZRBagItemInfo{club.BagIndex, club.ItemUID, club.ClubType});
  }
  auto& fittings = player.ClubFittingOptions.Emplace();
  for (const ClubFittingOption& option : _player.Fittings) add(fittings[option.ClubIdx], option);
  if (IsNearPinChallenge(_player.Mode)) _nearPin.Describe(player);
  if (IsTournament(_player.Mode)) _tournaments.Describe(player);
}

void PlayerServer::AddPrizes(PinewickRTNetClass::ZRGameResult& result, std::int32_t players, std::int32_t sharing,
                             ZRGameMode mode, std::int32_t tour) const {
  const std::size_t rank = std::size_t(std::max<int>(result.rank, 1) - 1);
  const auto at = [rank](const std::vector<std::int32_t>& list) { return rank < list.size() ? list[rank] : 0; };
  if (const auto prizes = FindRow(_tables.Prizes, players); prizes && !result.retire) {
    const TbRewardEx prize(prizes);
    const std::int64_t stake = _tables.Fees.TryGetValue(tour, TaughtMode(mode)).ValueOr(0);
    // Players who share a place share its prize and those of the next places, which nobody has got because of it.
    std::int64_t percents = 0;
    for (std::size_t i = rank; i < std::min(rank + std::size_t(sharing), prize.RewardGolds.size()); ++i) {
      percents += prize.RewardGolds[i];
    }
    result.RewardGold = std::int32_t(stake * players * percents / 100 / std::max(sharing, 1));
    result.TourStarPoint = at(prize.RewardStars);
  }
  if (const auto row = _tables.Trophies.TryGetValue(mode, tour, players)) result.RewardTrophy = at(row->Throphys);
}

// Whether a match has done a mission.
bool PlayerServer::isDone(const golf::TbMission& mission, const Match& match) const {
  const bool isForScore = mission.MissionType == Number(PinewickRTNetClass::MissionGroup::GROUP_HOLE_OUT);
  return isForScore ? match.OverPar && float(*match.OverPar) <= mission.MissionValue
                    : match.PerfectShots >= mission.MissionCount;
}

void PlayerServer::RecallMissions(std::int64_t player, PinewickRTNetClass::RsGameRoomInfo& room) {
  const std::scoped_lock lock(_lock);
  const auto match = _playing.find(player);
  if (match == _playing.end() || !room.arrInGameMission) return;
  for (auto& known : *room.arrInGameMission) {
    const auto mission = known ? FindRow(_tables.MatchMissions, known->MissionId) : nullptr;
    if (mission) known->bSuccess = isDone(*mission, match->second);
  }
}

std::int32_t PlayerServer::endMissions(const Match& match, PinewickRTNetClass::ZRGameResult& result) const {
  std::int32_t gold = 0;
  for (const std::int32_t index : MissionsOf(match.Mode)) {
    const auto mission = FindRow(_tables.MatchMissions, index);
    if (!mission) continue;
    const std::int32_t reward = isDone(*mission, match) && !result.retire ? std::int32_t(mission->MissionReward) : 0;
    add(result.arrInGameMissionResult, PinewickRTNetClass::UserInGameMissionResult{index, reward > 0, reward});
    gold += reward;
  }
  return gold;
}

// Notes a shot for the player's profile.
static void record(KeptPlayer& player, const BattleWorld::Shot& shot) {
  const PinewickRTNetClass::SwingInfo& swing = shot.Swing;
  TotalResult& all = player.Results;
  ++all.TotalShotCnt;
  all.PerfectShotCnt += ComboMissionShots::IsPerfect(swing);
  const auto lengthen = [&shot](float& longest) { longest = std::max(longest, shot.Length()); };
  if (swing.startTerrain == TERRAIN_TYPE::TEE) lengthen(player.LongestShots.MaxDriverShot);
  if (!swing.holeIn) return;
  ++all.HoleInCount;
  if (shot.Number == 1) return void(++all.HoleInOne);
  lengthen(swing.startTerrain == TERRAIN_TYPE::GREEN ? player.LongestShots.MaxPuttingShot
                                                     : player.LongestShots.MaxChipShot);
  std::int32_t* const scores[] = {&all.Par, &all.Birdie, &all.Eagle, &all.Albatross};
  const std::int32_t underPar = shot.Par - shot.Number;
  if (underPar >= 0 && underPar < std::int32_t(std::size(scores))) ++*scores[underPar];
}

void PlayerServer::EndShot(std::int64_t player, const BattleWorld::Shot& shot) {
  const std::scoped_lock lock(_lock);
  serve(player);
  _bags.UseBall(shot.Ball);
  record(_player, shot);
  _missions.EndShot(shot);
  if (const auto match = _playing.find(player); match != _playing.end()) {
    match->second.PerfectShots +=
        ComboMissionShots::IsPerfect(shot.Swing) && shot.Swing.club <= PinewickRTNetClass::CLUB_TYPE::TYPE_SW;
  }
  _pass.EndShot(shot);
  keep();
}

void PlayerServer::EndHole(std::int64_t player, std::int32_t overPar) {
  const std::scoped_lock lock(_lock);
  serve(player);
  if (const auto match = _playing.find(player); match != _playing.end()) match->second.OverPar = overPar;
  if (IsTournament(_player.Mode) && _tournaments.EndHole(overPar)) keep();
}

void PlayerServer::EndMatch(PinewickRTNetClass::ZRGameResult& result, std::int32_t players, std::int32_t hole,
                            std::int32_t sharing) {
  const std::scoped_lock lock(_lock);
  serve(result.UID);
  // The player may be looking for his next match already.
  const Match wanted{_player.Mode, _player.Tour, {}};
  std::vector<std::int64_t> others;
  std::int32_t fromMissions = 0;
  _player.Stake = 0;
  if (auto match = _playing.extract(_player.Id)) {
    fromMissions = endMissions(match.mapped(), result);
    others = std::move(match.mapped().Others);
    _player.Mode = match.mapped().Mode;
    _player.Tour = match.mapped().Tour;
  }
  brag(result.UID, Number(result.ParResult), hole);
  AddPrizes(result, players, sharing, _player.Mode, _player.Tour);
  result.RewardGold += percentOf(result.RewardGold, _pass.MoreGold());
  if (result.RewardTrophy > 0)
    result.RewardTrophy += percentOf(result.RewardTrophy, _book.BonusOf(_player.Id).AddThrophies);
  // Gold for strokes, from the other players.
  const std::int32_t strokes = result.ScratchPlusGold - result.ScratchMinusGold;
  const std::int32_t earned = result.RewardGold + result.BettingGold + strokes + fromMissions;
  _player.Gold = std::max<std::int64_t>(_player.Gold + earned, 0);
  _missions.Count(ComboMissionType::EARN_GOLD, result.RewardGold + std::max(strokes, 0));
  if (IsTournament(_player.Mode)) {
    _tournaments.TakeStars(result);
  } else {
    _player.StarOf(TourOfRewards(_player.Tour)).Amount += result.TourStarPoint;
  }
  _events.EndMatch(result);
  _missions.Count(ComboMissionType::EARN_STAR_POINT_COUNT, result.TourStarPoint);

  TourTrophy& trophy = _player.TrophyOf(_player.Tour);
  const auto tour = FindRow(_tables.Tours, _player.Tour);
  result.MaxTrophy = tour ? tour->TrophyMax : 0;
  result.UserTourTrophy = std::min(trophy.Trophy, result.MaxTrophy);
  trophy.Trophy = std::clamp(result.UserTourTrophy + result.RewardTrophy, 0, result.MaxTrophy);
  _missions.Count(ComboMissionType::EARN_TROPHY_COUNT, std::max(result.RewardTrophy, 0));
  result.AddClanPoint = _clanLeague.EndMatch(result);
  trophy.MaxComplete |= tour && trophy.Trophy >= tour->TrophyMax;
  const std::int32_t total = _player.TotalTrophy();
  _player.TrophyMax = std::max(_player.TrophyMax, total);
  result.UserTotalTrophy = total;
  const bool isTie = result.rank == 1 && sharing > 1;
  const bool isDuel = players == 2 && IsOneVsOne(_player.Mode);  // two friends can also play another mode
  if (result.rank <= 1 && isDuel && !isTie) _missions.Achieve(AchievementType::ACHIEVEMENT_2P_BATTLE_VICTORIES, 1);
  if (!result.retire) {
    if (_player.Mode == ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME)
      _missions.Count(ComboMissionType::CLASSICMODE_PLAY_COUNT, 1);
    ++_player.Pins;
    _wheels.AddPin(_player.Tour);
    _banks.Feed();
  }
  remember(result, isDuel, isTie, hole, std::move(others));
  endCompetition(result);
  _player.Mode = wanted.Mode;
  _player.Tour = wanted.Tour;
  keep();
}
