#pragma once

#include <cstdint>
#include <string>

#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "match/CriticalError.hpp"
#include "match/ReplayFullData.hpp"

// Records what the player does in matches against strangers, hole by hole and shot by shot, so that he can look at his
// shots again after the match.
class ReplayFullDataManager : public Singleton<ReplayFullDataManager> {
 public:
  using Packet = golf::ReplayFullRoundData::Packet;
  using Room = PinewickRTNetClass::RsGameRoomInfo;
  using Round = Ptr<golf::ReplayFullRoundData>;
  using Shot = Ptr<golf::ReplayFullShotData>;

  static constexpr const char* REMOVE_DATA_ON_RECONNECT = "REMOVE_DATA_ON_RECONNECT";  // a service option
  static constexpr std::int32_t NearPinRound = 4;  // the number of the play-off in the records

  struct SaveData {
    Maybe<OrderedMap<std::int32_t, Round>> mRoundDatas;
    Round mCurRoundData;
    FIELDS(mRoundDatas, mCurRoundData)

    // Of the first round that has one; none without a match.
    Ptr<Room> RoomInfo() const;
  };
  SaveData mData;

  // --- Recording. The match tells each room that it accepts.
  void Register(const Room& room);
  void UnRegister() { _recording.Clear(); }
  void ClearAllReplay();
  // The line to the match was gone for a while. The service decides by an option whether the records go with it.
  void WhenReconnected();

  // --- Choosing a shot. Rounds and shots count from 1.
  bool CanReplay() const;
  Round GetRound(std::int32_t round) const { return FindRow(mData.mRoundDatas.OrEmpty(), round); }
  bool SelectShot(std::int32_t round, std::int32_t shot);  // false when there is no such shot
  bool IsNearPinMode() const;
  Round SelectedRound;
  Shot SelectedShot;

  // Shows the chosen shot. False, after telling the player why, when that can't be.
  bool Replay(bool withRecord);
  bool PlayWithRecord = false;

  // --- A file for the whole match: a count of four bytes, the lowest first, and as many bytes behind it
  void Save() const;
  void Load();  // changes nothing when there is no sound file

 private:
  void recvPacket(const Packet& packet);
  void beginRound(const Room& room);
  void finishRound(CriticalError::ErrorType ifKnown);

  Subscriptions _recording;
};
