#include "gameclient/MessageAlarmManager.hpp"

#include <algorithm>

#include "engine/Tasks.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/common/ServerMessages.hpp"
#include "protocol/game/Connection.hpp"

using PinewickCommon::GolfMessageType;

MessageAlarmManager::~MessageAlarmManager() = default;

void MessageAlarmManager::OnInstance() {
  _answers = Replies<PinewickGame::MessageAlarmRes>().Subscribe([this](const auto& reply) {
    askLater();
    if (reply.Message) takeAnswer(*reply.Message);
  });
}

void MessageAlarmManager::SendMessageAlarmReq(const std::string& lastMessage) {
  PinewickGame::MessageAlarmReq request;
  request.MessageId = lastMessage;
  ClientNetworkManager::Instance().RequestProtocolToGameServer(request, false);
}

void MessageAlarmManager::askLater() {
  _ask = After(UpdateTime, [this] { dataQueue.empty() ? SendMessageAlarmReq(completeMessageId) : askLater(); });
}

void MessageAlarmManager::takeAnswer(const PinewickGame::MessageAlarmRes& answer) {
  if (!answer.MessageId.OrEmpty().empty()) completeMessageId = *answer.MessageId;
  if (!answer.Messages) return;
  dataQueue.assign(answer.Messages->begin(), answer.Messages->end());
  std::erase(dataQueue, Message());
  handOutLater(0);
}

void MessageAlarmManager::handOutLater(float seconds) {
  _handOut = After(seconds, [this] { handOut(); });
}

// During the login and in a match nobody shows it, and the ones after it mustn't wait for ever.
void MessageAlarmManager::handOut() {
  if (const Message message = next()) {
    WhenNewAllMessage.HasSubscribers() ? WhenNewAllMessage.Raise(message) : CompleteMessage(UnseenTime);
  }
  if (!dataQueue.empty()) handOutLater(1);
}

MessageAlarmManager::Message MessageAlarmManager::next() {
  while (!lastMessage && !dataQueue.empty()) {
    const Message message = dataQueue.front();
    dataQueue.pop_front();
    if (message->MessageType != GolfMessageType::ExpiredMessage) return lastMessage = message;
    completeMessageId = message->MessageId.OrEmpty();
  }
  return {};
}

void MessageAlarmManager::CompleteMessage(float remainSeconds) {
  _complete = After(std::max(remainSeconds, 0.0f), [this] {
    if (lastMessage) completeMessageId = lastMessage->MessageId.OrEmpty();
    lastMessage.Reset();
    handOutLater(0);
  });
}
