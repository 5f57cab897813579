/*
 * Asks a gate server whether the service is up, and repeats the question whenever the player wants
 * it, until one answer reports the service live. CheckStatus and CheckStatusV2 differ in the
 * request that they hand to Check as `_ask` and in the addresses that they pass on. Answers go to
 * OnAnswer and client errors to onUnreachable; either can open a dialog, whose retry leads to
 * askAgain and so to the next question. While `_isWaitingForPlayer` or `_isLive` is set, further
 * answers and errors are dropped. The ThreadSafeDispatcher must exist before a check begins, as
 * dialogs are opened through it.
 */
#include "sdk/ServiceMaintenance.hpp"

#include <memory>

#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"

namespace Norvik {
namespace {

using Action = ServiceMaintenance::Action;

// One check, from the first question to the answer that the service is live. The object lives as long as the gate's
// client.
class Check : public std::enable_shared_from_this<Check> {
 public:
  using Ask = std::function<void(WebClient&, const std::shared_ptr<Check>&)>;

  Check(ServiceMaintenance::ShowDialog showDialog, ServiceMaintenance::OnAction onAction, Ask ask)
      : _showDialog(std::move(showDialog)), _onAction(std::move(onAction)), _ask(std::move(ask)) {}

  void Begin(const std::string& url) {
    _client = WebClient::GetInstance(url, false);
    if (!_client) return onUnreachable();
    _client->RetryMax = 5;
    _client->TimeOut = 5'000;
    // The subscriptions share ownership of the check, which keeps it alive after CheckStatus has
    // let go of its own pointer.
    _client->Own(_client->ErrorOccurred.Subscribe([self = shared_from_this()](const auto&) { self->onUnreachable(); }));
    _client->Own(_client->RetryFailed.Subscribe([self = shared_from_this()](const auto&) { self->onUnreachable(); }));
    _client->Own(_client->MaintenanceStarted.Subscribe([self = shared_from_this()] { self->onMaintenanceStarted(); }));
    // Asked last, so that the listeners are in place for an error of the very first question.
    _ask(*_client, shared_from_this());
  }

  // Deals with an answer. A question that was sent again can be answered twice, also while the player looks at an
  // error.
  void OnAnswer(bool isMaintenance, const Maybe<std::string>& contents, DateTime from, DateTime to,
                const std::function<void()>& onLive) {
    if (_isLive || _isWaitingForPlayer) return;
    if (isMaintenance) {
      // A missing message and an empty one count the same: both give way to the general
      // maintenance text.
      const std::string known = contents.OrEmpty();
      return onMaintenance(known.empty() ? TextManager::GetString(TextManager::StringTag::ServerMaintenance) : known,
                           windowText(from, to));
    }
    // Set before the client goes and `onLive` runs, so that a second answer or a late error is
    // turned away at the top.
    _isLive = true;
    _client->Object().Destroy();
    onLive();
  }

 private:
  // Both ends are shown in the device's time: 09:00 to 10:00 UTC becomes 11:00 to 12:00 on a
  // device two hours ahead.
  static std::string windowText(DateTime from, DateTime to) {
    if (from.Ticks == 0) return "";  // the server hasn't said when
    const DeviceFacts& device = Host<DeviceFacts>();
    const std::string format = device.ShortDate + " " + device.ShortTime;
    return ToText(from.ToLocal(), format) + " ~ " + ToText(to.ToLocal(), format);
  }

  // The first notice opens the dialog. Later ones find it there and change it with EnableInput, so
  // that the player can try again.
  void onMaintenance(const std::string& contents, const std::string& time) {
    _contents = contents;
    _time = time;
    if (_hasMaintenanceDialog) {
      _isWaitingForPlayer = true;
      return _onAction(Action::EnableInput, contents, time);
    }
    _hasMaintenanceDialog = true;
    show(false, contents, time);
  }

  // Deals with a notice that maintenance has begun. The gate tells neither the reason nor the time, so an hour is
  // assumed.
  void onMaintenanceStarted() {
    const DateTime now = Time::UtcNow();
    // The empty callback isn't reached, as OnAnswer returns earlier for maintenance.
    OnAnswer(true, {}, now, now + TimeSpan{TimeSpan::TicksPerHour}, {});
  }

  void onUnreachable() {
    if (_isLive || _isWaitingForPlayer) return;
    const DateTime now = Time::UtcNow();
    show(true, "", windowText(now, now + TimeSpan{TimeSpan::TicksPerHour}));
  }

  void show(bool isError, const std::string& contents, const std::string& time) {
    // Set now and not when the dialog opens, which happens in a later frame: an answer in between
    // must not open a second one.
    _isWaitingForPlayer = true;
    ThreadSafeDispatcher::Instance()->Invoke(
        [=, self = shared_from_this()] { self->_showDialog(isError, contents, time, [self] { self->askAgain(); }); });
  }

  void askAgain() {
    if (!_isWaitingForPlayer) return;
    // From here a second press asks nothing, and the answer to the new question is let through.
    _isWaitingForPlayer = false;
    if (!_client) return onUnreachable();
    if (_hasMaintenanceDialog) _onAction(Action::DisableInput, _contents, _time);
    _ask(*_client, shared_from_this());
  }

  const ServiceMaintenance::ShowDialog _showDialog;
  const ServiceMaintenance::OnAction _onAction;
  const Ask _ask;
  Ref<WebClient> _client;
  // The last maintenance texts, sent along again when askAgain disables the input.
  std::string _contents, _time;
  bool _hasMaintenanceDialog = false;
  bool _isWaitingForPlayer = false;
  bool _isLive = false;
};

}  // namespace

void ServiceMaintenance::CheckStatus(const std::string& url, const std::string& serverName,
                                     const ShowDialog& showDialog, const OnAction& onAction, const OnLive& onLive) {
  // The arguments are captured as copies, since the question may be sent again long after this
  // call has returned.
  std::make_shared<Check>(showDialog, onAction, [=](WebClient& client, const std::shared_ptr<Check>& check) {
    client.RequestMaintenanceCheck(serverName, [=](auto, bool isMaintenance, const auto& contents, auto from, auto to,
                                                   const auto& servers, const auto& patch) {
      check->OnAnswer(isMaintenance, contents, from, to, [=] { onLive(servers.OrEmpty(), patch.OrEmpty()); });
    });
  })->Begin(url);
}

void ServiceMaintenance::CheckStatusV2(const std::string& url, const std::string& serverName,
                                       const ShowDialog& showDialog, const OnAction& onAction, const OnLiveV2& onLive) {
  std::make_shared<Check>(showDialog, onAction, [=](WebClient& client, const std::shared_ptr<Check>& check) {
    client.RequestMaintenanceCheckV2(serverName, [=](auto, bool isMaintenance, const auto& contents, auto from, auto to,
                                                     const auto& common, const auto& game, const auto& patch) {
      check->OnAnswer(isMaintenance, contents, from, to,
                      [=] { onLive(common.OrEmpty(), game.OrEmpty(), patch.OrEmpty()); });
    });
  })->Begin(url);
}

}  // namespace Norvik
