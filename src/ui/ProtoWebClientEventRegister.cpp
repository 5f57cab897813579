/*
 * Turns two signals of the web client into one dialog, whose Ok button restarts the app. On waking
 * it subscribes to both; each handler first decides whether the player should be bothered now,
 * then calls showError. General errors are dropped during a match, failed retries depending on the
 * request.
 */
#include "ui/ProtoWebClientEventRegister.hpp"

#include "engine/ComponentKind.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "protocol/norvik/ProtocolId.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/WebClient.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"

using Norvik::CommonDialogs;
using Norvik::TextManager;

COMPONENT(ProtoWebClientEventRegister)

// Nobody is torn out of a match because of a sign of life.
static bool isPlaying() { return SceneControler::IsIn(SCENE_TYPE::GAME); }

// The shop tells whoever has paid.
static bool isHeardOtherwise(NorvikGame::ProtocolId request) {
  using enum NorvikGame::ProtocolId;
  // A failed receipt stays silent in any scene, a failed Alive in a match alone. Other requests
  // whose retry fails still show the dialog in the middle of a match.
  return request == ConsumeGoogleReceipt || (isPlaying() && request == Alive);
}

void ProtoWebClientEventRegister::OnWake() {
  const auto client = Norvik::WebClient::GetInstance();
  if (!client) return;
  Own(client->ErrorOccurred.Subscribe([this](std::int32_t) {
    if (!isPlaying()) showError();
  }));
  Own(client->RetryFailed.Subscribe([this](const Ptr<NorvikGame::Protocol>& request) {
    if (!isHeardOtherwise(request->ProtocolId)) showError();
  }));
}

void ProtoWebClientEventRegister::showError() {
  const auto popups = PopupManager::Instance();
  // Without a canvas the error is dropped, not kept for later.
  if (!popups || !popups->PopupCanvas()) return;
  // Errors come in rows, and one dialog is enough.
  if (popups->PopupCanvas()->Object().First<Norvik::DialogWindow>()) return;
  CommonDialogs::ShowMessageDialog(systemDialog, eulaText, popups->PopupCanvas()->Object(),
                                   TextManager::GetString(TextManager::StringTag::NetworkError),
                                   TextManager::GetString(TextManager::StringTag::NetworkErrorMessage),
                                   [](CommonDialogs::ButtonType button) {
                                     if (button == CommonDialogs::ButtonType::Ok) StormleaUtil::RestartApp();
                                   });
}
