#include "screens/social/CommuicationPacketHandler.hpp"

#include "engine/Tasks.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Connection.hpp"

// Asks again where the community server is when the answer is lost. The player isn't told of that, and nobody could
// invite him until he starts the game anew.
void CommuicationPacketHandler::OnInstance() {
  _answers = Replies<PinewickGame::GetCommunityServerInfoRes>().Subscribe([this](const auto& reply) {
    if (!reply.Message) _askAgain = After(10, &ClientNetworkManager::SendGetCommunityServer);
  });
}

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
