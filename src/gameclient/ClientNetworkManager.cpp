#include "gameclient/ClientNetworkManager.hpp"

#include "gameclient/GolfClient.hpp"
#include "gameclient/ServiceGolf.hpp"

using Pinewick::ServiceGolf;

Subscription ClientNetworkManager::RegisterWebClientProcessingEvent(
    std::function<void(const Ptr<Pinewick::ReqAndRes>&)> listener) const {
  return ServiceGolf::webClient ? ServiceGolf::webClient->Processing.Subscribe(std::move(listener)) : Subscription();
}

Subscription ClientNetworkManager::RegisterWebClientRetry(
    std::function<void(const Ptr<PinewickGame::Protocol>&)> listener) const {
  return ServiceGolf::webClient ? ServiceGolf::webClient->RetryFailed.Subscribe(std::move(listener)) : Subscription();
}

Subscription ClientNetworkManager::RegisterWebClientErrorOccurred(
    std::function<void(const std::int32_t&)> listener) const {
  return ServiceGolf::webClient ? ServiceGolf::webClient->ErrorOccurred.Subscribe(std::move(listener)) : Subscription();
}

void ClientNetworkManager::Enable(bool enabled) {
  if (ServiceGolf::webClient) ServiceGolf::webClient->SetEnabled(enabled);
  if (!enabled) WhenDisable.Raise();
}

void ClientNetworkManager::StopAlivePing() {
  if (ServiceGolf::webClient) ServiceGolf::webClient->StopAlivePing();
}
