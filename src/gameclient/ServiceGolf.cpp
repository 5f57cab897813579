/*
 * Replaces the game server's web client and gives it the login that the common client holds. Time
 * limit and login are set before onLive(true), so the caller can send requests from inside the
 * callback.
 */
#include "gameclient/ServiceGolf.hpp"

#include "gameclient/GolfClient.hpp"
#include "sdk/WebClient.hpp"
#include "web/ServerClients.hpp"

namespace Pinewick {

void ServiceGolf::CheckStatus(const std::string& url, const OnLive& onLive) {
  if (const auto old = ServerClients<GolfClient>::Find(url)) old->Object().Destroy();
  webClient = GolfClient::GetInstance(url, true);
  if (!webClient) return onLive(false);  // the server's address is unknown
  webClient->TimeOut = 5'000;
  SyncSuidHash();
  onLive(true);
}

void ServiceGolf::SyncSuidHash() {
  if (!webClient) return;
  if (const auto common = Norvik::WebClient::GetInstance()) webClient->SyncSuidHash(common->Suid, common->Hash);
}

}  // namespace Pinewick
