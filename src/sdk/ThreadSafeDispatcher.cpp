/*
 * Collects actions under a lock and runs them on the next frame, then hands a pressed back key to
 * the last listener in the pile. The single instance registers itself in OnWake, so Instance is
 * empty until Initialize has been called.
 */
#include "sdk/ThreadSafeDispatcher.hpp"

#include <stdexcept>

#include "engine/Guard.hpp"
#include "engine/SceneObject.hpp"
#include "engine/host/Application.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Keys.hpp"
#include "sdk/PushMessaging.hpp"
#include "sdk/WebClient.hpp"

namespace Norvik {
namespace {

Ref<ThreadSafeDispatcher> instance;

Routine invokeLater(ThreadSafeDispatcher& dispatcher, std::function<void()> action, float seconds) {
  // After the wait the action still goes through the queue, behind those already posted.
  co_await Seconds(seconds);
  dispatcher.Invoke(std::move(action));
}

Routine invokeForever(std::function<void()> action) {
  while (true) {
    co_await Seconds(1);
    action();
  }
}

}  // namespace

void ThreadSafeDispatcher::Initialize() {
  if (!instance) SceneObject::Create("ThreadSafeDispatcher").Add<ThreadSafeDispatcher>();
}

const Ref<ThreadSafeDispatcher>& ThreadSafeDispatcher::Instance() { return instance; }

void ThreadSafeDispatcher::OnWake() {
  // A further dispatcher leaves the first one in charge.
  if (instance) return;
  instance = this;
  Object().KeepAcrossScenes();
}

void ThreadSafeDispatcher::Invoke(std::function<void()> action, float seconds) {
  if (seconds > 0) {
    StartRoutine(invokeLater(*this, std::move(action), seconds));
    return;
  }
  const std::scoped_lock lock(_lock);
  _pending.push_back(std::move(action));
}

RoutineHandle ThreadSafeDispatcher::InvokeEvenyOneSeconds(std::function<void()> action) {
  return StartRoutine(invokeForever(std::move(action)));
}

void ThreadSafeDispatcher::OnFrame() {
  {
    // The lock covers just the swap. Actions run without it, so they may call Invoke themselves;
    // what they post lands in `_pending` and waits for the next frame.
    const std::scoped_lock lock(_lock);
    _running.swap(_pending);
  }
  for (const auto& action : _running) Guarded("dispatched action", action);
  _running.clear();

  // Comes after the actions, so a listener pushed by one of them can already hear this frame's
  // key.
  if (!Keys::WentDown(Key::Back) || _backKeyListeners.empty()) return;
  // A copy, as the listener may take itself off the list.
  const OnSystemBackKey listener = _backKeyListeners.back();
  listener();
}

void ThreadSafeDispatcher::PopSystemBackKeyListener() {
  if (_backKeyListeners.empty()) throw std::logic_error("there is no back-key listener to remove");
  _backKeyListeners.pop_back();
}

void ThreadSafeDispatcher::RemoveSystemBackKeyListener(const OnSystemBackKey& listener) {
  // Takes out each entry equal to the listener, also when it was pushed twice.
  std::erase(_backKeyListeners, listener);
}

Subscription ThreadSafeDispatcher::HoldBackKey(const OnSystemBackKey& listener) {
  if (!instance) return {};
  instance->PushSystemBackKeyListener(listener);
  return Subscription([listener] {
    // The subscription may outlive the dispatcher, so the instance is looked up again.
    if (instance) instance->RemoveSystemBackKeyListener(listener);
  });
}

void ThreadSafeDispatcher::ApplicationQuit() {
  // Raised before Quit, while listeners can still save.
  WhenQuitting.Raise();
  Host<Application>().Quit();
}

void ThreadSafeDispatcher::GetFCMToken() {
  Host<PushMessaging>().GetToken([](const Maybe<std::string>& token) {
    const auto client = WebClient::GetInstance();
    if (token && client) client->RequestFcmRegister(*token);
  });
}

}  // namespace Norvik
