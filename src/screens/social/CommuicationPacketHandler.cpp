#include "screens/social/CommuicationPacketHandler.hpp"

void CommuicationPacketHandler::OnPacketRecieved(const std::vector<Message>& messages) {
  for (const Message& message : messages) ProcessPacket(message);
}

// Raises the signal for a message. Its number must fit the record that came with it.
template <class T>
bool CommuicationPacketHandler::tell(const Message& message, const Signal<T>& signal) const {
  const Ptr<T> record = message.As<T>();
  if (!record || Number(message->ProtocolId) != T::UnionKey) return false;
  signal.RaiseToAll("community server", *record);
  return true;
}

void CommuicationPacketHandler::ProcessPacket(const Message& message) {
  if (!message) return;
  tell(message, WhenRecieveSyncInitialize) || tell(message, WhenRecieveSyncIn) || tell(message, WhenRecieveSyncOut) ||
      tell(message, WhenRecieveSyncStateChange) || tell(message, WhenRecieveSyncAlert);
}
