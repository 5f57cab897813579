/*
 * Fills new records with what is known at that moment: the local player's id and name, or the
 * match as RoomLogHost describes it.
 */
#include "foundation/LogRecords.hpp"

#include "engine/host/Host.hpp"
#include "foundation/LocalPlayer.hpp"

namespace PinewickLog {

ClientExceptionLog::ClientExceptionLog(std::string message, std::string callStack)
    : LogBase(::PinewickLog::LogId::NetClientException),
      PlayerId(LocalPlayer::Instance().UID),
      NickName(LocalPlayer::Instance().Nickname.OrEmpty()),
      Message(std::move(message)),
      CallStack(std::move(callStack)) {}

}  // namespace PinewickLog

// Runs before the fields of a derived record exist, so Describe may only touch those of RoomLog.
RoomLog::RoomLog(PinewickLog::LogId id) : LogBase(id) { Host<RoomLogHost>().Describe(*this); }
