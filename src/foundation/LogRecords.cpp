#include "foundation/LogRecords.hpp"

#include "foundation/LocalPlayer.hpp"

namespace PinewickLog {

ClientExceptionLog::ClientExceptionLog(std::string message, std::string callStack)
    : LogBase(::PinewickLog::LogId::NetClientException),
      PlayerId(LocalPlayer::Instance().UID),
      NickName(LocalPlayer::Instance().Nickname.OrEmpty()),
      Message(std::move(message)),
      CallStack(std::move(callStack)) {}

}  // namespace PinewickLog
