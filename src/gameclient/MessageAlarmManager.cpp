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
    if (!reply.Message) return;  // after a failure nothing is asked until the next login
    askLater();
    takeAnswer(*reply.Message);
  });
}

void MessageAlarmManager::sendMessageAlarmReq(const std::string& lastMessage) {
  PinewickGame::MessageAlarmReq request;
  request.MessageId = lastMessage;
  TheNetwork().RequestProtocolToGameServer(request, false);
}

void MessageAlarmManager::askLater() {
  _ask = After(UpdateTime, [this] { _dataQueue.empty() ? sendMessageAlarmReq(_completeMessageId) : askLater(); });
}

void MessageAlarmManager::takeAnswer(const PinewickGame::MessageAlarmRes& answer) {
  // For the server a message is new until it is completed, so it tells again of the one that is being shown.
  const std::string shown = _lastMessage ? _lastMessage->MessageId.OrEmpty() : _completeMessageId;
  if (!answer.MessageId.OrEmpty().empty()) _completeMessageId = *answer.MessageId;
  if (!answer.Messages) return;
  _dataQueue.assign(answer.Messages->begin(), answer.Messages->end());
  std::erase_if(_dataQueue,
                [&](const Message& one) { return !one || (!shown.empty() && one->MessageId.OrEmpty() == shown); });
  handOutLater(0);
}

void MessageAlarmManager::handOutLater(float seconds) {
  _handOut = After(seconds, [this] { handOut(); });
}

// Hands out the next message. During the login and in a match nobody shows it, and the ones after it mustn't wait for
// ever.
void MessageAlarmManager::handOut() {
  if (const Message message = next()) {
    WhenNewAllMessage.HasSubscribers() ? WhenNewAllMessage.Raise(message) : CompleteMessage(UnseenTime);
  }
  if (!_dataQueue.empty()) handOutLater(1);
}

MessageAlarmManager::Message MessageAlarmManager::next() {
  while (!_lastMessage && !_dataQueue.empty()) {
    const Message message = _dataQueue.front();
    _dataQueue.pop_front();
    if (message->MessageType != GolfMessageType::ExpiredMessage) return _lastMessage = message;
    _completeMessageId = message->MessageId.OrEmpty();
  }
  return {};
}

void MessageAlarmManager::CompleteMessage(float remainSeconds) {
  _complete = After(std::max(remainSeconds, 0.0f), [this] {
    if (_lastMessage) _completeMessageId = _lastMessage->MessageId.OrEmpty();
    _lastMessage.Reset();
    handOutLater(0);
  });
}
