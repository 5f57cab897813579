#include "screens/progress/GoodsBuffViewModel.hpp"

#include <algorithm>
#include <utility>

#include "engine/Stream.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Events.hpp"
#include "screens/home/HomeNews.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(GoodsBuffViewModel)

using PinewickCommon::GolfBuff;

static void ask() { TheNetwork().RequestProtocolToGameServer(PinewickGame::BuffInfosReq()); }

GoodsBuffViewModel::GoodsBuffViewModel() {
  using SelectDepth = UiMenu_HomeModel::SelectDepth;
  _subscriptions += Replies<PinewickGame::BuffInfosRes>().Subscribe([this](const auto& reply) {
    if (reply.Message) take(*reply.Message);
  });
  const auto home = TheModels().SafeResolve<UiMenu_HomeModel>();
  _subscriptions += home->WhenChangedDepth.Subscribe([this](SelectDepth depth) {
    if (depth == SelectDepth::Start && std::exchange(_isTutorialStep, false)) SetVisible(true);
  });
  // With the player's data home hears that a season has ended, which is greater news.
  const auto& player = TheUser().WhenUpdateUserData;
  _subscriptions += Stream(player).First().DelayFrames(1).Subscribe([this] {
    _isPlayerKnown = true;
    if (BuffState) announce(Buffs.front());
  });
  ask();
}
GoodsBuffViewModel::~GoodsBuffViewModel() = default;

void GoodsBuffViewModel::Dispose() {
  _subscriptions.Clear();
  _waiting.End();
  _nextStart.End();
  _end.Stop();
}

void GoodsBuffViewModel::take(const PinewickGame::BuffInfosRes& answer) {
  std::vector<GolfBuff> running = Present(answer.CurrentBuffs);
  BuffState = !running.empty();
  _nextStart.End();
  if (running.empty()) {
    _waiting.End();  // a bonus that is over needs no notice
    _isTutorialStep = false;
    const std::vector<GolfBuff> coming = Present(answer.NextBuffs);
    const auto next = std::ranges::min_element(coming, {}, &GolfBuff::BuffStartRemainSec);
    if (next != coming.end()) _nextStart = After(float(next->BuffStartRemainSec), ask, Span::Real);
    return;
  }
  Buffs = std::move(running);
  const GolfBuff buff = Buffs.front();
  _end.Start(buff.BuffEndRemainSec, ask);
  CurrentBuffType = buff.BuffType;
  BuffValue = buff.BuffValue;
  if (_isPlayerKnown) announce(buff);
}

// Tells the player once that a bonus has begun, as soon as home has nothing else to tell. A bonus that begins while he
// is led to his first chest is told the next time.
void GoodsBuffViewModel::announce(const GolfBuff& buff) {
  constexpr std::string_view buffPopupCheckKey = "buffPopupCheckKey";
  const std::string start = ToText(buff.StartTime);
  _waiting.End();
  if (PlayerPrefEx::GetPersonalString(buffPopupCheckKey, "") == start) return;
  _isTutorialStep = ChestOpenTutorialManager::nowPlayingtutorial;
  if (_isTutorialStep) return PlayerPrefEx::SetPersonalString(buffPopupCheckKey, start);
  _waiting = HomeNews::Instance().Follow(HomeNews::Kind::Buff, [this, start] {
    PlayerPrefEx::SetPersonalString(buffPopupCheckKey, start);
    SetVisible(true);
  });
}
