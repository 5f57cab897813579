#pragma once

#include <cstdint>
#include <deque>
#include <string>

#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

namespace PinewickCommon {
struct GolfBaseMessage;
}
namespace PinewickGame {
struct MessageAlarmRes;
}

// Asks the game server every few seconds what is new for all players, and hands the messages out one by one: the next
// one waits until the one before is completed. While any wait, nothing is asked.
class MessageAlarmManager : public Singleton<MessageAlarmManager> {
 public:
  using Message = Ptr<PinewickCommon::GolfBaseMessage>;
  static constexpr float UpdateTime = 7;  // seconds between two questions
  static constexpr float UnseenTime = 5;  // for a message that nobody shows

  // Begins, after the login.
  void SendMessageAlarmReq() { sendMessageAlarmReq(""); }

  ~MessageAlarmManager() override;
  Signal<Message> WhenNewAllMessage;
  // The screen that shows a message calls this when it is done. The next message follows after so many seconds.
  void CompleteMessage(float remainSeconds);

 protected:
  void OnInstance() override;

 private:
  void sendMessageAlarmReq(const std::string& lastMessage);
  void takeAnswer(const PinewickGame::MessageAlarmRes& answer);
  void askLater();
  void handOutLater(float seconds);
  void handOut();
  Message next();

  std::string _completeMessageId;  // the newest one that the player doesn't need again
  Message _lastMessage;            // handed out and not completed
  std::deque<Message> _dataQueue;
  Subscription _answers;
  Subscription _ask;
  Subscription _complete;
  Subscription _handOut;
};
