/*
 * Keeps an attendance event in step with the server and decides when its popup opens and closes.
 * Home reaching its start asks for the event; the answer replaces what _event holds, and offer()
 * queues the popup among the home news if the step at hand is still to be claimed. The answer to a
 * claim runs through mark(), which adds the step to the received ones and hides the popup once
 * nothing waits.
 */
#include "screens/rewards/SpecialLoginEventPopupViewModel.hpp"

#include <algorithm>

#include "engine/Time.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Events.hpp"
#include "protocol/game/Result.hpp"
#include "screens/home/HomeNews.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/rewards/MonthlyRewardViewModel.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneParts.hpp"
#include "ui/WhileOpen.hpp"

HOME_MODEL(SpecialLoginEventPopupViewModel)

using namespace PinewickGame;

SpecialLoginEventPopupViewModel::SpecialLoginEventPopupViewModel() {
  // The monthly calendar is made first and so asks first, since home has a button for this event only.
  TheModels().SafeResolve<MonthlyRewardViewModel>();
  const auto home = TheModels().SafeResolve<UiMenu_HomeModel>();
  _subscriptions += home->WhenChangedDepth.Subscribe([this](UiMenu_HomeModel::SelectDepth depth) {
    // Asks at the start depth only, and not again before the time that the last answer named: with
    // 600 seconds left at second 100, nothing is sent until second 700.
    if (depth != UiMenu_HomeModel::SelectDepth::Start || (_outdated && Time::Real() < *_outdated)) return;
    TheNetwork().RequestOnce(SpecialLoginEventInfoReq());
  });
  _subscriptions += Replies<SpecialLoginEventInfoRes>().Subscribe([this](const auto& reply) {
    if (!reply.IsOk()) return;
    _outdated = Time::Real() + TimeSpan::FromSeconds(reply.Message->RefreshRemainSec);
    _event = reply.Message->EventSeason > 0 ? reply.Message : nullptr;
    offer();
    WhenSpecialLoginEventInfoRes.Raise();
  });
  _subscriptions += Replies<SpecialLoginRewardRes>().Subscribe([this](const auto& reply) {
    const auto* request = reply.Request.template As<SpecialLoginRewardReq>().Get();
    if (reply.IsOk()) {
      if (_event) {
        _event->CurrentStep = reply.Message->CurrentStep;
        _outdated = Time::Real() + TimeSpan::FromSeconds(reply.Message->RefreshRemainSec);
      }
      // The step is marked first, so listeners that get the goods already find it received.
      mark(reply.Message->RewardStep);
      WhenStepReceived.Raise(reply.Message);
    } else if (reply.Result == Result::SpecialLoginRewardAlreadyReceived) {
      tell("LOGIN_BONUS_REWARD_ERROR_DUPLICATE_ITEM");
      // The server has this claim on record, so the step that was asked for is marked here as
      // well.
      if (request) mark(request->RewardStep);
    } else if (reply.Result == Result::SpecialLoginRewardNotExists) {
      tell("FAILED_ACQUIRE_REWARD");
    } else if (reply.Result == Result::SpecialLoginEventClosed) {
      tell("GEM_USE_EVENT_EXPIRED_POPUP_TEXT");
      _event = nullptr;
      WhenSpecialLoginEventInfoRes.Raise();
    }
  });
}
SpecialLoginEventPopupViewModel::~SpecialLoginEventPopupViewModel() = default;

void SpecialLoginEventPopupViewModel::Dispose() {
  _subscriptions.Clear();
  _waiting.End();
}

bool SpecialLoginEventPopupViewModel::IsReceived(std::int32_t step) const {
  return _event && std::ranges::count(_event->RewardReceivedSteps.OrEmpty(), step) > 0;
}

// Opens the event while the step at hand can be claimed, or lets it wait for its turn. What is open when the event ends
// stays so: whoever still claims a step is told.
void SpecialLoginEventPopupViewModel::offer() {
  // An older wait ends before anything is decided, or it could still open the popup for an event
  // that has since closed or been claimed.
  _waiting.End();
  if (!_event) return;
  if (IsReceived(_event->CurrentStep)) return SetVisible(false);
  if (Visible()) return;
  _waiting = HomeNews::Instance().Follow(HomeNews::Kind::LoginEvent, [this] { SetVisible(true); });
}

bool SpecialLoginEventPopupViewModel::HasWaitingRewards() const {
  // Compares counts, not steps: at step 3 with steps 1 and 3 received, 2 differs from 3 and
  // something waits. This needs a list without duplicates, so mark() adds a step only if it is
  // missing.
  return _event && _event->CurrentStep > 0 &&
         _event->RewardReceivedSteps.OrEmpty().size() != std::size_t(_event->CurrentStep);
}

// Once everything that was reached is received, there is nothing more to do here.
void SpecialLoginEventPopupViewModel::mark(std::int32_t step) {
  if (!_event) return;
  if (!_event->RewardReceivedSteps) _event->RewardReceivedSteps = std::vector<std::int32_t>();
  if (!IsReceived(step)) _event->RewardReceivedSteps->push_back(step);
  if (!HasWaitingRewards()) SetVisible(false);
  WhenSpecialLoginEventInfoRes.Raise();
}

void SpecialLoginEventPopupViewModel::tell(const char* message) {
  PopupManager::Instance()->ShowConfirmPopUpTranslated(
      "COMMON_NOTICE_POPUP_TITLE", message,
      WhileOpen<SpecialLoginEventPopupViewModel>([](auto& event) { event.SetVisible(false); }));
}

void SpecialLoginEventPopupViewModel::SendSpecialLoginRewardReq(std::int32_t step) {
  SpecialLoginRewardReq request;
  // The request takes the step as one byte, so it must lie between 0 and 255.
  request.RewardStep = std::uint8_t(step);
  TheNetwork().RequestProtocolToGameServer(request);
}
