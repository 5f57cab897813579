/*
 * Shows and hides the matching screen, and takes the match down when the player leaves.
 */
#include "match/UIMatchingBase.hpp"

#include "battle/BattleClient.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/ComponentKind.hpp"
#include "match/MatchManager.hpp"
#include "match/SceneGame.hpp"

COMPONENT(UIMatchingBase, "Matching")

float UIMatchingBase::GetGameEnterDelayTime() {
  return IsSingleMode(MatchManager::Instance().GetGameMode()) ? 0.1f : 3.3f;
}

void UIMatchingBase::ActiveCanvas(bool active) {
  mMatchingCanvas->SetEnabled(active);
  cancelButton->SetActive(active);
}

void UIMatchingBase::OnCancelConfirm() {
  // The connection is closed first; then the simulators, the match and the queued packets go, so
  // that this match leaves none of them behind when the home screen opens.
  BattleClient::Instance().Disconnect();
  if (const auto game = SceneGame::Instance()) game->DestroySimulatorManager();
  MatchManager::Instance().Clear();
  MatchManager::Instance().ClearPrefGamePacketQueue();
  if (const auto hub = golf::PacketProxy::Instance()) hub->Clear();
  GotoHome();
}
