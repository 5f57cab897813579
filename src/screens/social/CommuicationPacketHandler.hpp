#pragma once

#include <vector>

#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/community/Messages.hpp"

// What the community server tells of friends and clan mates, each sort of message by a signal of its own. They are
// raised in the order in which the messages came.
class CommuicationPacketHandler : public Singleton<CommuicationPacketHandler> {
 public:
  using Message = Ptr<PinewickCommon::Communication::Protocol>;

  Signal<PinewickCommon::Communication::SyncInitialize> WhenRecieveSyncInitialize;
  Signal<PinewickCommon::Communication::SyncIn> WhenRecieveSyncIn;    // a friend or clan mate came online
  Signal<PinewickCommon::Communication::SyncOut> WhenRecieveSyncOut;  // a friend or clan mate went offline
  Signal<PinewickCommon::Communication::SyncStateChange> WhenRecieveSyncStateChange;
  // Brings an alert, whose record is read with VedivNorvikNetwork::MessagePacketDeserialize.
  Signal<PinewickCommon::Communication::SyncAlert> WhenRecieveSyncAlert;

  void OnPacketRecieved(const std::vector<Message>& messages);
  void ProcessPacket(const Message& message);  // messages of other sorts are passed over

 protected:
  void OnInstance() override;

 private:
  template <class T>
  bool tell(const Message& message, const Signal<T>& signal) const;

  Subscription _answers, _askAgain;
};
