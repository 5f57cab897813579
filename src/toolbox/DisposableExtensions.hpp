#pragma once

#include "engine/Signal.hpp"

// The game's words for ending subscriptions. A subscription that is over already may be ended again.
inline void SafeDispose(Subscription& subscription) { subscription.End(); }
inline void SafeDispose(Subscriptions& subscriptions) { subscriptions.Clear(); }
inline void SafeClear(Subscriptions& subscriptions) { subscriptions.Clear(); }
inline void SafeDisposeKill(Subscription& subscription) { subscription.End(); }
inline void SafeDisposeKill(Subscriptions& subscriptions) { subscriptions.Clear(); }
