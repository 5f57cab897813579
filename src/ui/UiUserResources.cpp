#include "ui/UiUserResources.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "ui/UiParticleManager.hpp"

COMPONENT(UiUserResources)

// Hides the gold of a newcomer on his way into his first match: his data hasn't been asked for yet.
void UiUserResources::OnWake() {
  goldStartPosit->Parent()->SetActive(TheUser().ReceivedUserDataLoadRes);
  Listen(TheUser().Gold, &UiUserResources::show);
}

void UiUserResources::show(std::int64_t gold) { userGold->SetText(FormatText("{0:n0}", gold)); }

void UiUserResources::StartGoldLostDirection() {
  show(TheUser().Gold);
  if (const Ref<UiParticleManager>& particles = UiParticleManager::Instance()) {
    particles->SpawnMagnetGold(goldStartPosit->Position(), goldEndPosit->Position(), 1, {}, true);
  }
}
