/*
 * Runs the near-pin challenge: the rewards for plays, the week of days to scroll through, the
 * distance bands with their prizes, and the way into a try. NearpinChallengeMode asks for the
 * record when its screen opens and the record is due, and makes the view model visible once there
 * is something to show. NearpinChallengePopupView draws from that record, the chosen level kept in
 * TheUser and the day in focus, so a change of level or day is followed by drawing anew. Requests
 * go out mostly through the view model, and their answers come back to listeners set up at waking.
 */
#include "screens/competition/NearpinChallengeMode.hpp"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/ButtonRole.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "hud/HoleInfoAndMiniMap.hpp"
#include "protocol/game/Result.hpp"
#include "screens/home/Chances.hpp"
#include "screens/home/PlayerHelp.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/ShopChestPopupView.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/LoadingTips.hpp"
#include "ui/PinDistance.hpp"
#include "ui/PopupHere.hpp"
#include "ui/SceneControler.hpp"

COMPONENT(UiNearpinChallengeStarRewardCell, "Nearpin/PlayReward")
COMPONENT(NearpinChallengeRewardDayView, "Nearpin/Day")
COMPONENT(UiNearpinChallengeRewardDayScrollView)
COMPONENT(NearpinChallengeResultRewardBoxElement, "Nearpin/Band")
COMPONENT(NearpinChallengePopupView, "Nearpin/Challenge")
COMPONENT(NearpinChallengeMode, "Home/NearPinChallenge")

using State = NearpinChallengePopupViewModel;
using golf::TbNearpinChallengeReward;
using PinewickGame::Result;

// Levels count from 1. The choice lives in TheUser, so the day cells, the prizes and the requests
// read the same level; a change needs a refresh to be seen.
static std::int32_t currentLevel() { return TheUser().NearpinChallengeClientCurrentLevel; }

static Reward goodsOf(const TbNearpinChallengeReward& row) {
  return {REWARD_TYPE(row.ItemType), row.ItemSubtype, row.ItemValue};
}

// --- Rewards for plays

UiNearpinChallengeStarRewardCell::ViewState UiNearpinChallengeStarRewardCell::GetViewState(
    const TbNearpinChallengeReward& row) {
  // Checked in this order: too few plays lock the reward, whatever else is known, and without a
  // list of received rewards the state stays None. With a start of 5, four plays give Lock and
  // five give UnLock until the row's Id stands in the list.
  const PinewickGame::NearpinChallengeInfoRes& record = State::Record();
  if (record.TotalPlayCount < row.NearpinRewardStart) return ViewState::Lock;
  if (!record.PlayRewardReceived) return ViewState::None;
  return std::ranges::count(*record.PlayRewardReceived, row.Id) > 0 ? ViewState::Rewarded : ViewState::UnLock;
}

void UiNearpinChallengeStarRewardCell::OnWake() {
  Listen(bubble->button->Clicked, [this] {
    if (!_row) return;
    // The state is worked out again at the tap, as the record may have changed since the cell was
    // drawn. Just an unlocked reward is asked for; the other states show what it holds.
    if (GetViewState(*_row) != ViewState::UnLock) return RewardDetails::Show(goodsOf(*_row));
    TheModels().SafeResolve<State>()->SendNearpinChallengePlayReward(_row->Id);
  });
}

void UiNearpinChallengeStarRewardCell::UpdateItemData(const Row& row, const Row& before) {
  _row = row;
  const ViewState state = GetViewState(*row);
  bubble->Show(goodsOf(*row), state == ViewState::Lock, state == ViewState::Rewarded);
  stepCount->SetText(std::to_string(row->NearpinRewardStart));
  // The gauge covers the stretch from the reward before to this one: between 5 and 10, seven plays
  // fill (7 - 5) / 5 = 0.4. From 10 on it is full, and a stretch of 0 counts as full instead of
  // being divided by.
  const auto from = float(before ? before->NearpinRewardStart : 0), played = float(State::Record().TotalPlayCount);
  const float needed = float(row->NearpinRewardStart) - from;
  gaugeCount->SetFill(needed > 0 && played - from < needed ? (played - from) / needed : 1);
}

void UiNearpinChallengeStarRewardCell::OnReceiveReward(const PinewickGame::NearpinChallengePlayRewardRes& answer) {
  if (!_row || _row->Id != answer.RewardId || answer.Result != Result::OK) return;
  const Reward goods = goodsOf(*_row);
  if (goods.Type != REWARD_TYPE::BOX) UiGoodsParticleMaker::Fly(goods, bubble->goodsIcon->Object());
}

// --- A day

void NearpinChallengeRewardDayView::OnWake() {
  Listen(button->Clicked, [this] { _context->OnPressedCell.Raise(DataIndex); });
}

void NearpinChallengeRewardDayView::UpdateContent(const std::int32_t& place) {
  static constexpr const char* names[] = {"SUN", "MON", "TUE", "WED", "THU", "FRI", "SAT"};
  // A place in the list isn't a weekday: DayOf turns it into one, from 0 for Sunday to 6 for
  // Saturday, by which the name and the record are looked up.
  const std::int32_t day = DayOf(place);
  const auto info = State::DayInfo(currentLevel(), day);
  textDay->SetText(GameText(names[day]));
  textRecord->SetText(info && info->Distance >= 0 ? FormatText(GameText("NEARPIN_MODE_YD"), PinDistance(info->Distance))
                                                  : "-");
}

void NearpinChallengeRewardDayView::UpdatePosition(float position) {
  RectTransform& rect = RectTransform::Of(*this);
  // The position is a share of the view's width, and the cell spans one interval around it: 0.5
  // with an interval of 0.2 gives anchors at 0.4 and 0.6.
  rect.SetAnchors({position - interval / 2, 0}, {position + interval / 2, 1});
  rect.SetOffsets({2, 0}, {-2, 0});
  const bool isToday = DataIndex == PlaceOf(State::Record().CurrentDay);
  // In focus is the cell whose middle lies less than half an interval from the centre. Today's
  // look goes before that of the focus.
  const bool isFocused = std::abs(position - 0.5f) < interval / 2;
  button->Image().Sprite = {isToday ? "today" : isFocused ? "mine" : "card"};
}

void UiNearpinChallengeRewardDayScrollView::OnWake() {
  // The context comes first: the next line listens to it, and the cells raise their taps through
  // it.
  SetContext(Ptr<NearpinChallengeRewardDayscrollViewContext>::Make());
  Listen(SharedContext()->OnPressedCell, [this](std::int32_t place) { ScrollTo(place); });
  Listen(scrollPositionController->PositionChanged, [this](float position) { UpdatePosition(position); });
  std::vector<std::int32_t> week(NearpinChallengeRewardDayView::Days);
  std::iota(week.begin(), week.end(), 0);
  scrollPositionController->SetCount(int(week.size()));
  UpdateContents(std::move(week));
}

void UiNearpinChallengeRewardDayScrollView::ScrollTo(std::int32_t place) {
  constexpr float seconds = 0.33f;
  scrollPositionController->ScrollTo(std::clamp(place, 0, NearpinChallengeRewardDayView::Days - 1), seconds);
}

// --- A distance

std::string NearpinChallengeResultRewardBoxElement::RangeText(std::size_t index, const TbNearpinChallengeReward& row) {
  constexpr float thousandths = 1000;
  // The first band is the hole in one and names no distance. The others show their end divided by
  // 1000, so 1500 reads as 1.5, and the last band has a text of its own.
  if (index == 0) return GameText("NEARPIN_BAND_HOLE_IN_ONE");
  return FormatText(GameText(index + 1 < NearpinChallengePopupView::Bands ? "NEARPIN_BAND" : "NEARPIN_BAND_OUT"),
                    float(row.NearpinRewardEnd) / thousandths);
}

// Gives null for goods that aren't a chest and for a chest the table doesn't have, so callers must
// test it.
static Ptr<golf::TbChest> chestOf(const Reward& goods) {
  return goods.Type == REWARD_TYPE::BOX ? TheTables().ChestDatas.Find(goods.Index) : nullptr;
}

void NearpinChallengeResultRewardBoxElement::OnWake() {
  Listen(bubble->button->Clicked, [this] {
    const auto chest = chestOf(_goods);
    if (!chest) return RewardDetails::Show(_goods);
    MakePopupHere<ShopChestPopupViewLink>();
    TheModels().SafeResolve<ShopChestPopupViewModel>()->SetChestForNearpinChallenge(chest);
  });
}

void NearpinChallengeResultRewardBoxElement::SetData(std::size_t index, const TbNearpinChallengeReward& row,
                                                     bool isRewardReceived) {
  textMessage->SetText(RangeText(index, row));
  _goods = goodsOf(row);
  bubble->Show(_goods, false, isRewardReceived);
  const auto chest = chestOf(_goods);
  if (chest) bubble->goodsIcon->Sprite = {FormatText("nearpinbox_{0:D2}", TbChestExtension::NearpinNumber(*chest))};
}

// --- The screen

// The chests of the chosen level, which hold something else than those of the same name on the tours.
static std::string chancesInChests() {
  std::vector<Chances::NamedChest> chests;
  for (const auto& row : State::RewardsOf(NearpinChallengeRewardType::DayDistance, currentLevel())) {
    const auto chest = chestOf(goodsOf(*row));
    if (chest) chests.emplace_back(ShopChestPopupView::NearpinName(*chest), chest);
  }
  return Chances::In(chests);
}

void NearpinChallengePopupView::OnAwake() {
  ShowWithModel(Object());
  for (std::size_t i = 0; i < levels.size(); ++i) {
    Listen(levels[i]->Clicked, [this, i] { SelectLevel(std::int32_t(i) + 1); });
  }
  // Arrows, taps on a day and refresh just scroll; _day, the prizes and the play buttons follow
  // from the place that comes into focus.
  Listen(days->scrollPositionController->FocusedIndex(), [this](int place) {
    _day = NearpinChallengeRewardDayView::DayOf(place);
    leftButton->SetInteractable(place > 0);
    rightButton->SetInteractable(place + 1 < NearpinChallengeRewardDayView::Days);
    showDay();
    UpdatePlayButton();
  });
  const auto lead = [this](int by) { days->ScrollTo(days->scrollPositionController->FocusedIndex() + by); };
  Listen(leftButton->Clicked, [lead] { lead(-1); });
  Listen(rightButton->Clicked, [lead] { lead(1); });
  for (std::size_t i = 0; i < shopItems.size(); ++i) {
    Listen(shopItems[i]->Clicked, [this, i] { Model->OnClickBuy(shopIdxs[i]); });
  }
  Listen(freePlay->Clicked, [this] { OnClickPlay(false); });
  Listen(payPlay->Clicked, [this] { OnClickPlay(true); });
  Listen(rankingButton->Clicked, &NearpinChallengePopupView::OnClickRanking);
  // Gathered at the tap, so that the chances are those of the level chosen by then.
  Listen(helpButton->Clicked, [] { PlayerHelp::OpenChances(chancesInChests()); });
  Listen(tipButton->Clicked, [this] {
    constexpr std::int32_t tipsOfNearpin = 6;
    if (!_tip) _tip = tip.Make(&Object());
    _tip->Initalize(tipsOfNearpin);
    _tip->OpenPopup();
  });
  Listen(rankingPopup->rewardsButton->Clicked, [this] { prizesPopup->SetActive(true); });
  Listen(rankingPopup->buttonBestPlayer->Clicked, [this] {
    _isShowBestPlayers = true;
    if (!Model->SendNearpinChallengeBestPlayers()) showPending();
  });
  Listen(_course.Progress, [this](float share) {
    progress->SetActive(share > 0);
    progress->SetFill(share);
  });
  // The popups follow one another: closing the best players leads to a season prize that waits,
  // and closing that one leads to the list of prizes.
  bestPlayersPopup->WhenClosed = [this] { showPending(); };
  seasonPopup->WhenClosed = [this] { prizesPopup->SetActive(true); };
  listenToAnswers();
}

void NearpinChallengePopupView::listenToAnswers() {
  Listen(Model->WhenUpdateNearpinChallengeInfo, [this] {
    refresh();
    // The list of best players may have stayed away; then the reward is shown at once.
    if (_seasonReward && !bestPlayersPopup->Object().IsActiveSelf()) showPending();
  });
  Listen(Model->WhenUpdateTicketCount, &NearpinChallengePopupView::UpdatePlayButton);
  // Nothing opens here. The prize is kept, if the answer holds one, and the flag puts the list of
  // best players ahead of it.
  Listen(Model->WhenUpdateNearpinChallengeRankReward, [this](const auto& answer) {
    if (!Present(answer.Rewards).empty()) _seasonReward = answer;
    _isShowBestPlayers = true;
  });
  Listen(Model->WhenUpdateNearpinChallengeBestPlayers, [this](const auto& answer) {
    // showBest must come first: it drops the flag when there is nobody to show, and showPending
    // then goes on to the prize.
    showBest(answer);
    showPending();
  });
  Listen(Model->WhenUpdateNearpinChallengeRanks, [this](const auto& answer) {
    rankingPopup->SetActive(true);
    rankingPopup->SetDataScrollView(answer);
  });
  Listen(Model->WhenUpdateNearpinChallengePlayerRecord, [this](const auto& answer) { playerPopup->SetData(answer); });
}

void NearpinChallengePopupView::OnDisable() {
  // What still waits is dropped, so the next opening doesn't begin with an old list or prize.
  _isShowBestPlayers = false;
  _seasonReward.Reset();
  for (Component* popup : std::initializer_list<Component*>{rankingPopup.Get(), prizesPopup.Get(), seasonPopup.Get(),
                                                            bestPlayersPopup.Get(), playerPopup.Get()}) {
    if (popup) popup->SetActive(false);
  }
}

// Shows what there is to play now. The hole of the day may have changed while the player looked at the screen.
void NearpinChallengePopupView::refresh() {
  for (std::size_t i = 0; i < levels.size(); ++i) {
    const auto level = std::int32_t(i) + 1;
    // The chosen level takes no tap. Locked ones still do, because SelectLevel then tells which
    // tour opens them.
    levels[i]->SetInteractable(level != currentLevel());
    const Ref<Label> caption = levels[i]->Object().First<Label>(true);
    const std::string name = GameText("NEARPIN_MODE_LEVEL_0" + std::to_string(level));
    if (caption) caption->SetText(State::IsUnlock(level) ? name : "🔒 " + name);
  }
  days->UpdateContents();
  days->ScrollTo(NearpinChallengeRewardDayView::PlaceOf(State::Record().CurrentDay));
  // The scroll may leave the focus where it was, for instance when just the level changes, so the
  // day is drawn here too and not left to the focus listener.
  showDay();
  UpdatePlayButton();
}

// Chooses a level, or says which tour opens it.
void NearpinChallengePopupView::SelectLevel(std::int32_t level) {
  if (!State::IsUnlock(level)) {
    const std::int32_t tour = State::GetNearpinChallengeCourse(level)->NearpinUnlockTour;
    return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "SHOP_OPEN_TOUR_FORMAT", {}, tour);
  }
  TheUser().NearpinChallengeClientCurrentLevel = level;
  refresh();
}

void NearpinChallengePopupView::showDay() {
  const std::int32_t level = currentLevel();
  const auto rewards = State::RewardsOf(NearpinChallengeRewardType::DayDistance, level);
  const auto info = State::DayInfo(level, _day);
  for (std::size_t i = 0; i < bands.size(); ++i) {
    bands[i]->SetActive(i < rewards.size());
    if (i < rewards.size()) bands[i]->SetData(i, *rewards[i], State::IsTaken(info, rewards[i]->Id));
  }
  const auto* mine = State::Record().LevelInfos.OrEmpty().Find(level);
  const std::int32_t rank = mine ? mine->OrEmpty().Rank : 0;
  textRank->SetParameter("0", rank > 0 ? std::to_string(rank) : "-");

  const auto course = State::GetNearpinChallengeCourse(level);
  const std::int32_t hole = course ? State::HoleOf(*course, _day) : -1;
  // A hole's number holds its course in the thousands: 12003 is hole 3 of course 12. Numbers from
  // 9900 to 9999 would give course 9 that way, but belong to course 99.
  const bool isSpecial = hole >= 9900 && hole <= 9999;
  const auto row = TheTables().CourseDatas.Find(isSpecial ? 99 : hole / 1000);
  const auto tour = course ? TheTables().TourDatas.Find(course->TourNo) : nullptr;
  if (row) {
    courseName->SetText(FormatText(GameText("NEARPIN_COURSE"), course->TourLevel) + " · " +
                        GameText("HOME_COURSE_NAME" + std::to_string(row->CourseNameIdX)) + " " +
                        FormatText(GameText("NEARPIN_MODE_HOLE_02"), hole % 1000));
  }
  if (tour) conditions->SetRuleInfo(*tour);
  const auto played = TheTables().HoleDatas.Find(hole);
  // The picture needs the hole, its course and the tour. When one is lacking the sprite is empty,
  // and picture and tee are hidden rather than left over from another day.
  holeImage->Sprite = played && row && tour
                          ? HoleInfoAndMiniMap::GetHolePreviewSprite(*played, row->CourseNo, course->TourNo)
                          : Sprite();
  holeImage->SetActive(bool(holeImage->Sprite));
  tee->SetActive(bool(holeImage->Sprite));
  if (played && tour) tee->SetTourAndHole(tour->TourNo, hole);
}

// Shows the ways into a try. Tickets are sold to a player who has no free one left.
void NearpinChallengePopupView::UpdatePlayButton() {
  const std::int32_t free = State::Record().FreeTicketCount, bought = State::Record().BuyTicketCount;
  freePlay->SetActive(free >= 1);
  payPlay->SetActive(bought >= 1);
  // With both kinds of ticket the two buttons share the space; alone, a button gets a different
  // place. The role is cleared again too, as the same buttons serve both cases.
  const bool hasBoth = free >= 1 && bought >= 1;
  Layout::Place(freePlay->Object(), hasBoth ? "bottom 86 66 336 72 | top right 16 332 282 72"
                                            : "bottom 0 66 508 72 | top right 16 332 430 72");
  Layout::Place(payPlay->Object(), hasBoth ? "bottom -172 66 164 72 | top right 306 332 140 72"
                                           : "bottom 128 66 252 72 | top right 16 332 212 72");
  payPlay->Object().GetOrAdd<ButtonRole>().Role = hasBoth ? "detail" : "";
  const bool isToday = _day == State::Record().CurrentDay;  // from any other day a tap only leads back there
  freePlayText->SetParameter("0", free, false);
  freePlayText->SetTerm(isToday ? "NEARPIN_PLAY_FREE" : "NEARPIN_PLAY_FREE_TODAY");
  // Goes from the shop item to its package and takes the amount of the first reward; 0 when a link
  // is missing, which later picks the caption pattern NEARPIN_BUY_BUTTON_02.
  const auto amountOf = [](std::int32_t item) {
    const auto row = TheTables().ShopDatas.Find(item);
    const auto package = row ? TheTables().ShopPackageDatas.Find(row->GoodsIndex()) : nullptr;
    return package && !package->Rewards().empty() ? package->Rewards().front().Amount : 0;
  };
  // The text gets the bought tickets and a maximum: with a last package of 10, four tickets give 4
  // and 10, and twelve give 12 and 12.
  payPlayText->SetParameter("cur", bought, false);
  // Single tickets may come on top of the largest package.
  payPlayText->SetParameter("max", std::max(bought, amountOf(shopIdxs.back())), false);
  payPlayText->SetTerm(isToday ? "NEARPIN_PLAY_TICKET" : "NEARPIN_PLAY_TICKET_TODAY");
  for (std::size_t i = 0; i < shopItems.size(); ++i) {
    const auto item = TheTables().ShopDatas.Find(shopIdxs[i]);
    const auto price = IAPController::Instance().TryGetPriceString(shopIdxs[i]);
    // An offer needs an item and a price. With a free try none is shown; with bought tickets left
    // just the first one stays.
    shopItems[i]->SetActive(item && price && free < 1 && (i == 0 || bought < 1));
    if (!item || !price) continue;
    const std::int32_t amount = amountOf(shopIdxs[i]);
    const std::string pattern = GameText(amount >= 1 ? "NEARPIN_BUY_BUTTON_01" : "NEARPIN_BUY_BUTTON_02");
    const Ref<Label> caption = shopItems[i]->Object().First<Label>(true);
    if (caption) caption->SetText(FormatText(pattern, amount, *price));
  }
}

void NearpinChallengePopupView::OnClickPlay(bool useBuyCount) {
  if (!_taps.Accept()) return;
  const std::int32_t today = State::Record().CurrentDay;
  if (_day != today) return days->ScrollTo(NearpinChallengeRewardDayView::PlaceOf(today));
  // May run later, after the question below, so it holds a reference and tests whether the screen
  // is still there.
  const auto play = [self = Ref(*this), useBuyCount, today] {
    const auto course = State::GetNearpinChallengeCourse(currentLevel());
    if (!self || !course) return;
    const auto begin = [model = self->Model, useBuyCount, today] {
      // The day may have ended over a question or a download: the new one has another hole, and free tries.
      if (State::Record().CurrentDay != today) return;
      TheUser().NearpinChallengeUseBuyCount = useBuyCount;
      model->SendNearpinChallengeRealServer(currentLevel(), useBuyCount);
    };
    self->_course.Open(course->TourNo, useBuyCount ? self->payPlay : self->freePlay, begin, true);
  };
  const auto rewards = State::RewardsOf(NearpinChallengeRewardType::DayDistance, currentLevel());
  const auto info = State::DayInfo(currentLevel(), today);
  // With 6 rewards, five taken start the try directly and six bring the question first. A day
  // without a record counts as not taken.
  const bool isAllTaken = info && info->DistanceRewardReceived.OrEmpty().size() >= rewards.size();
  if (!isAllTaken) return play();
  PopupManager::Instance()->ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("NEARPIN_SELECT_POPUP"), {},
                                           play);
}

void NearpinChallengePopupView::OnClickRanking() {
  if (_taps.Accept()) Model->SendNearpinChallengeRanks(currentLevel());
}

void NearpinChallengePopupView::showBest(const PinewickGame::NearpinChallengeBestPlayersRes& answer) {
  std::vector<BestPlayer> best;
  for (const auto& one : Present(answer.Players)) {
    if (one.UserSocialDetail) best.push_back({one.ChallengeLevel, one.Rank, one.Suid, *one.UserSocialDetail});
  }
  // The flag can be dropped here but not raised, so an answer nobody waits for fills the popup
  // without opening it.
  _isShowBestPlayers = _isShowBestPlayers && !best.empty();
  bestPlayersPopup->Initialize(
      best, [](std::int32_t level) { return GameText("NEARPIN_MODE_LEVEL_0" + std::to_string(level)); },
      [model = Model](const BestPlayer& player) {
        // The record asked for is that of the season before the current one: in season 8 it is
        // season 7.
        model->SendNearpinChallengePlayerRecord(player.Group, State::Record().CurrentSeason - 1, player.Suid);
      });
}

void NearpinChallengePopupView::showPending() {
  // Opens one popup for each call. The flag is cleared before the list opens, so that its closing,
  // which calls this again, goes on to the prize instead of the list.
  if (std::exchange(_isShowBestPlayers, false)) return bestPlayersPopup->SetActive(true);
  if (!_seasonReward) return;
  seasonPopup->SetActive(true);
  seasonPopup->SetData(*std::exchange(_seasonReward, {}));
}

// --- The depth

// Leads back. The Home tab takes no orders while it still changes to this screen.
Routine NearpinChallengeMode::leave() {
  const Ref<UiMenu_Home> home = UiMenu_Home::Instance();
  // At least one frame passes, then as many as the change of screen takes. The menu may be gone by
  // then, hence the second test.
  co_await NextFrame();
  while (home && home->IsChanging()) co_await NextFrame();
  if (home) home->OnClickBackButton();
}

void NearpinChallengeMode::tellClosed() {
  NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "CLAN_LEAGUE_END_SETTLE_01", [self = Ref(*this)] {
    if (self) self->StartRoutine(self->leave());
  });
}

static Ptr<State> state() { return TheModels().SafeResolve<State>(); }

void NearpinChallengeMode::OnWake() {
  const Ptr<State> model = state();
  Listen(model->WhenErrorBack, [this] {
    state()->SetVisible(false);
    if (Object().IsActive()) tellClosed();
  });
  Listen(Replies<PinewickGame::NearpinChallengeInfoRes>(), [this](const auto& reply) {
    if (!reply.IsOk()) return;
    // The timer is set anew for a good answer even while the screen is closed; whether the screen
    // is open is tested when it fires.
    awaitNewDay(*reply.Message);
    if (Object().IsActive()) show();
  });
  Listen(model->WhenUpdateNearpinChallengePlayReward, [this](const auto& answer) {
    for (const auto& cell : starRewardCells) cell->OnReceiveReward(answer);
    updatePlayRewardReceived();
  });
}

void NearpinChallengeMode::OnEnable() {
  const Ptr<State> model = state();
  // Hidden until there is something to show, so that nothing old stands there while the answer is
  // awaited.
  model->SetVisible(false);
  for (const auto& cell : starRewardCells) cell->SetActive(false);
  if (!State::IsModeLock()) return void(StartRoutine(leave()));
  // After a request this returns without showing: the reply listener from OnWake calls show.
  if (model->IsUpdateTime() && model->IsAvailableSendInfo()) return model->SendNearpinChallengeInfo();
  model->IsSeasonClose() ? tellClosed() : show();
}

void NearpinChallengeMode::OnDisable() { state()->SetVisible(false); }

void NearpinChallengeMode::show() {
  updatePlayRewardReceived();
  state()->SetVisible(true);
}

// Asks for the next day when this one ends while the player looks at it: nobody should pay for a try that is free by
// then. That is done once for each day, as a server whose clock is late tells of the old one again.
void NearpinChallengeMode::awaitNewDay(const PinewickGame::NearpinChallengeInfoRes& today) {
  // An earlier timer is stopped first, so one runs at most. If day 3 has 3600 seconds left, the
  // request goes out after that time; an answer that still says day 3 then sets no new timer.
  _today.Stop();
  if (today.UpdateRemainSeconds < 1 || today.CurrentDay == _endedDay) return;
  _today.Start(today.UpdateRemainSeconds, [this, day = today.CurrentDay] {
    if (!Object().IsActive() || !SceneControler::IsIn(SCENE_TYPE::HOME)) return;  // it asks by itself when it opens
    _endedDay = day;
    TheNetwork().RequestOnce(PinewickGame::NearpinChallengeInfoReq());
  });
}

void NearpinChallengeMode::updatePlayRewardReceived() {
  const auto rewards = State::RewardsOf(NearpinChallengeRewardType::PlayCount);
  for (std::size_t i = 0; i < starRewardCells.size(); ++i) {
    starRewardCells[i]->SetActive(i < rewards.size());
    // The row before gives the start of the gauge, so the rewards must come with rising
    // NearpinRewardStart; the first one starts from 0.
    if (i < rewards.size()) starRewardCells[i]->UpdateItemData(rewards[i], i > 0 ? rewards[i - 1] : nullptr);
  }
}
