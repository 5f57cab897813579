#pragma once

#include <functional>
#include <mutex>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Component.hpp"

namespace Norvik {

// Brings the callbacks of platform services home to the main thread, and gives the back key to the listener on top.
class ThreadSafeDispatcher : public Component {
 public:
  using OnSystemBackKey = Callback<>;

  // Makes the one dispatcher, if there is none. It outlives all scenes.
  static void Initialize();
  static const Ref<ThreadSafeDispatcher>& Instance();

  // Runs an action in the next frame, after all that were posted before. Without a delay it may be called from any
  // thread; a delay is measured in game time.
  void Invoke(std::function<void()> action, float seconds = 0);
  RoutineHandle InvokeEvenyOneSeconds(std::function<void()> action);

  // Only the listener on top hears the key. An empty one keeps it from all below.
  void PushSystemBackKeyListener(OnSystemBackKey listener) { _backKeyListeners.push_back(std::move(listener)); }
  void PopSystemBackKeyListener();                                    // throws when there is no listener
  void RemoveSystemBackKeyListener(const OnSystemBackKey& listener);  // removes a listener from any place in the pile
  // Pushes a listener that is removed with the subscription, wherever in the pile it is by then.
  [[nodiscard]] static Subscription HoldBackKey(const OnSystemBackKey& listener);
  std::size_t systemBackKeyListenersSize() const { return _backKeyListeners.size(); }

  static void ApplicationQuit();
  // Raised when the program ends: the last moment to save something.
  static inline Signal<> WhenQuitting;

  // Fetches this device's address for push messages and registers it with the common server.
  void GetFCMToken();

  void OnWake() override;
  void OnFrame() override;

 private:
  std::mutex _lock;
  std::vector<std::function<void()>> _pending;  // a member, so that it keeps its memory from frame to frame
  std::vector<std::function<void()>> _running;  // keeps its memory from frame to frame
  std::vector<OnSystemBackKey> _backKeyListeners;
};

}  // namespace Norvik
