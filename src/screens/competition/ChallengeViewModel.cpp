/*
 * Runs the challenge mode's state from server answers: season times, the player's tickets, the
 * price of a try, and the steps into the mode and into a match. User data goes through update into
 * two countdowns, from which IsOpen decides; the player's info goes through SetPlayerInfo into the
 * properties that the play button shows. Enter waits for that info before the screens appear, and
 * Play sets the choice of stage before it asks for a battle server. When the match scene is
 * joined, payForTry lowers the gems on show. The subscriptions and timers call back into this
 * model, so Dispose has to end them.
 */
#include "screens/competition/ChallengeViewModel.hpp"

#include <algorithm>

#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "match/MatchManager.hpp"
#include "protocol/game/Challenge.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/competition/ChallengeScrollViewModel.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/TbCourseEx.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"

LASTING_MODEL(ChallengeViewModel)

using PinewickCommon::ChestItem;
using PinewickCommon::TicketKind;

ChallengeViewModel::ChallengeViewModel() {
  const auto& scenes = SceneControler::Instance();
  if (const auto home = scenes ? scenes->GetScene(SCENE_TYPE::HOME) : nullptr) {
    _answers += home->WhenSceneExit.Subscribe([this](const auto&) { SetVisible(false); });
  }
  _answers += _close.Remaining.Subscribe([this](std::int64_t left) { WhenCloseTimerChanged = left; });
  _answers += _open.Remaining.Subscribe([this](std::int64_t left) { WhenOpenTimerChanged = left; });
  // User data may have arrived before this model was made, so what is known is taken at once and
  // later changes come by the signal.
  if (const auto& known = TheUser().Challenge) update(*known);
  _answers += TheNetwork().WhenUpdateUserData.Subscribe([this](const auto& answer) {
    if (answer->Challenge) update(*answer->Challenge);
  });
  _answers += TheNetwork().WhenReceiveChallengePlayerInfo.Subscribe([this](const auto& answer) {
    if (answer->Info) SetPlayerInfo(*answer->Info);
  });
  _answers += TheNetwork().WhenMailItemReceiveRes.Subscribe([this](const auto& answer, const auto&, bool isOk) {
    if (!isOk) return;
    for (const ChestItem& gift : Present(answer->Items)) {
      for (const auto& ticket : Present(gift.Ticket)) {
        if (ticket.TicketId == TicketKind::ChallengeTicket) {
          // Adds gifts from the mail to the count on show. The next SetPlayerInfo overwrites the
          // sum with the server's number.
          WhenTickCountChanged = WhenTickCountChanged + ticket.Count;
        }
      }
    }
  });
  _answers += TheMatch().joinSceneRoutine.Subscribe([this] { payForTry(); });
  _answers += TheNetwork().WhenReceiveChallengeReward.Subscribe([](const auto& answer) {
    const std::string first = Describe(answer->Reward1), second = Describe(answer->Reward2);
    // The line break goes in only between two texts: "300Gold" and an empty second reward give
    // just "300Gold".
    const std::string both = first.empty() || second.empty() ? first + second : first + "\n" + second;
    PopupManager::Instance()->ShowConfirmPopUp(GameText("CHALLENGE_REWARD_INFO_TITLE"), both);
  });
}

void ChallengeViewModel::Dispose() {
  _answers.Clear();
  _entering.End();
  _close.Stop();
  _open.Stop();
  _retry.Stop();
}

// --- The season

void ChallengeViewModel::update(const PinewickGame::Challenge& season) {
  // Stored first, because IsOpen reads the season together with the timers. A missing Current or
  // Next leaves its timer untouched, which does no harm there: IsOpen checks that Current exists,
  // and ignores the opening time without a Next.
  Challenge = season;
  if (season.Current) countDown(_close, season.Current->ClosedSec, WhenCloseTimerChanged);
  if (season.Next) countDown(_open, season.Next->OpenSec, WhenOpenTimerChanged);
  WhenChallengeUpdated.Raise(season);
}

// Counts `left` down to -1, which comes a second after the end: by then the server knows what is next.
void ChallengeViewModel::countDown(ServerCountdown& timer, std::int64_t seconds, Property<std::int64_t>& left) {
  // Keeps the seconds within what the cast to 32 bits can hold, about 2.1 billion.
  constexpr std::int64_t longest = 1'000'000'000;
  left = seconds;
  if (seconds < 0) return timer.Stop();
  // `left` is held by reference, so it must live as long as the timer; both are members of this
  // model.
  timer.Start(std::int32_t(std::min(seconds, longest)), [&left, seconds] {
    left = -1;
    const bool isAtHome = SceneControler::IsIn(SCENE_TYPE::HOME);  // the home screen asks by itself when it opens
    // A season that came with 0 seconds asks for nothing. Otherwise a server that keeps answering
    // 0 would be asked again after each answer.
    if (seconds > 0 && isAtHome) ClientNetworkManager::RequestUserDataLoad();
  });
}

bool ChallengeViewModel::IsOpen() const {
  const PinewickGame::Challenge& season = Challenge.OrEmpty();
  // With 3600 seconds to the close and no Next this is true. If there is a Next, its opening time
  // must have run down too: 0 gives true, 50 gives false.
  return season.Current && WhenCloseTimerChanged >= 1 && (!season.Next || WhenOpenTimerChanged <= 0);
}

// --- The player

void ChallengeViewModel::SetPlayerInfo(const PinewickGame::ChallengePlayerInfo& info) {
  PlayerInfo = info;
  WhenTickCountChanged = info.Ticket;
  // RetrySeconds follows this countdown, and its 0 is what showPrice and payForTry take for a free
  // try.
  _retry.Start(TimeSpan::FromSeconds(info.RetrySec), [this](int left) { RetrySeconds = left; });
  const auto balance = TheTables().TbBalance();
  const auto price = balance ? BalanceEx::ChallengeTicketPrice(*balance, info.RetryCount) : std::nullopt;
  if (price) EntryTicketPrice = *price;  // otherwise the old price stays
  // Raised last, so that listeners find tickets and price already up to date.
  WhenChallengePlayerInfoChanged.Raise(info);
}

void ChallengeViewModel::Enter() {
  // Subscribes before the request goes out, so the reply can't be missed. A reply without a result
  // keeps the subscription; any other ends it, and then either opens the screens or leads back
  // home.
  _entering = Replies<PinewickGame::ChallengePlayerInfoRes>().Subscribe([this](const auto& reply) {
    // The server was silent. The player is asked to try again, and then another answer comes.
    if (!reply.Result) return;
    _entering.End();
    if (reply.IsOk()) return SetVisible(true);
    if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnMenuItemSelected(MenuType::Home);
    if (reply.Message) NetworkPopups::Refused(*reply.Result, "ERROR");
  });
  ClientNetworkManager::SendChallengePlayerInfoReq();
}

void ChallengeViewModel::Leave() {
  // Ends the wait first: a late reply would otherwise make the model visible again after the
  // player has left.
  _entering.End();
  SetVisible(false);
}

void ChallengeViewModel::Play(std::int32_t stage) {
  const auto map = TheModels().SafeResolve<ChallengeScrollViewModel>();
  // MyDatas holds only open stages, so a locked one isn't found here.
  const auto* mine = map->MyDatas.Find(stage);
  if (!mine || ChallengeStageExtensions::IsMissionClear(*mine)) return;
  auto& choice = TheUser().modeInfo;
  choice.ChallengeStageIndex = stage;
  choice.selectedTourNo = TourOf(stage);
  choice.isDevMode = false;
  TheNetwork().gameMode = PinewickCommon::ZRGameMode::CHALLENGE;
  TheNetwork().RequestBattleServerConnectToChallenge(stage);
  // Remembers the highest open stage, against which TakeNewlyOpened compares later.
  map->SaveMaxStageIndex();
}

// Takes the price of a try from the gems that are shown. The server takes it when the match begins, and tells the new
// totals only after it.
void ChallengeViewModel::payForTry() {
  const bool isTry = TheNetwork().GameMode() == PinewickCommon::ZRGameMode::CHALLENGE && !TheMatch().processReconnect;
  // A reconnect isn't a new try, and a free try or a ticket costs no gems. Otherwise 200 gems at a
  // price of 80 become 120, and 50 become 0 rather than a negative number.
  if (!isTry || RetrySeconds == 0 || WhenTickCountChanged > 0) return;
  auto& gems = TheUser().Gem;
  gems = std::max(gems - EntryTicketPrice, 0);
}

std::int32_t ChallengeViewModel::CourseOf(const golf::TbChallenge& stage) {
  const auto courses = TheTables().CourseDatas();
  if (!courses) return 0;
  const auto course = std::ranges::find_if(*courses, [&](const auto& one) {
    return std::ranges::count(TbCourseEx::GetHoleIndexes(*one.Value), stage.HoleIdX) > 0;
  });
  // Gives the first course in the table's order that lists the hole. TourOf relies on 0 meaning
  // none.
  return course == courses->end() ? 0 : course->Key;
}

std::int32_t ChallengeViewModel::TourOf(std::int32_t stage) {
  const auto tours = TheTables().TourDatas();
  const auto row = TheTables().TbChallenge.Find(stage);
  const std::int32_t course = row ? CourseOf(*row) : 0;
  if (!tours || course == 0) return 0;
  std::int32_t found = 0;
  for (const auto& [number, tour] : *tours) {
    const bool hasCourse = std::ranges::count(TbTourEx::GetCoursesIndex(*tour), course) > 0;
    // Picks the lowest number whatever the order of the table: if tours 4 and 2 both have the
    // course, the result is 2. 0 stands for nothing found yet.
    if (hasCourse && (found == 0 || number < found)) found = number;
  }
  return found;
}

// --- Rewards

std::string ChallengeViewModel::Describe(const Maybe<ChestItem>& reward) {
  std::string text;
  // Items of one kind share a line, and a kind without any text gets none. Gold of 300 and 5 gems
  // become "300Gold" and "5Gem" on two lines; a club that the table lacks adds no name.
  const auto addKind = [&](const auto& items, const char* between, const auto& write) {
    std::string line;
    for (const auto& item : items) line += (line.empty() ? "" : between) + write(item);
    if (!line.empty()) text += (text.empty() ? "" : "\n") + line;
  };
  const ChestItem& chest = reward.OrEmpty();
  addKind(Present(chest.Gold), " ", [](const auto& gold) { return std::to_string(gold.Amount) + "Gold"; });
  addKind(Present(chest.Gem), " ", [](const auto& gems) { return std::to_string(gems.Amount) + "Gem"; });
  addKind(Present(chest.Club), " ", [&](const auto& won) {
    const auto club = TheTables().ClubDatas.Find(won.ClubIdx);
    return club ? FormatText("{0} {1}", GameText(club->ClubNameTerm), won.Amount) : "";
  });
  addKind(Present(chest.Ball), " ", [&](const auto& won) {
    const auto ball = TheTables().BallDatas.Find(won.GolfBallIdx);
    return ball ? FormatText("{0} {1}", GameText(ball->BallName.OrEmpty()), won.Amount) : "";
  });
  return text;
}
