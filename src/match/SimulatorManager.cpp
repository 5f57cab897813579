/*
 * Hands both views to the simulator code when the component wakes.
 */
#include "match/SimulatorManager.hpp"

#include "engine/Template.hpp"
#include "shot/Simulator.hpp"

COMPONENT(SimulatorManager)

void SimulatorManager::OnWake() { golf::Simulator::SetViewer(mFocusing, mObserving); }

// Without a focused view the answer is false.
bool SimulatorManager::IsMyPlayerFocusing() const { return mFocusing && !mFocusing->NowWatchingOtherPlayer(); }
