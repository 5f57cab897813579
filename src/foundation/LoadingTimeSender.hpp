#pragma once

namespace PinewickRTNetClass {
struct RsGameRoomInfo;
}

// Measures how long matches take to load and reports the slow ones.
namespace LoadingTimeSender {

// The battle server announced the start of a game.
void DoOnReceiveStartGame();
// Reports that a match is loaded; `room` is its room, or null.
void DoOnLoadingDone(const PinewickRTNetClass::RsGameRoomInfo* room);
// Reports that starts and ends don't match, and counts anew.
void ResetSeq();

}  // namespace LoadingTimeSender
