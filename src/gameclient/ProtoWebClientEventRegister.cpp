/*
 * Shows one network error dialog when the common web client raises RetryFailed or ErrorOccurred,
 * and restarts the game if the player presses Ok. Both signals lead to showError, where _isOpen
 * keeps a burst of errors from stacking dialogs.
 */
#include "gameclient/ProtoWebClientEventRegister.hpp"

#include "engine/ComponentKind.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/WebClient.hpp"
#include "startup/StormleaUtil.hpp"
#include "ui/PopupManager.hpp"

using Norvik::CommonDialogs;
using Norvik::TextManager;

COMPONENT(ProtoWebClientEventRegister)

void ProtoWebClientEventRegister::OnWake() {
  const auto client = Norvik::WebClient::GetInstance();
  if (!client) return;
  Own(client->RetryFailed.Subscribe([this](const auto&) { showError(); }));
  Own(client->ErrorOccurred.Subscribe([this](std::int32_t) { showError(); }));
}

void ProtoWebClientEventRegister::showError() {
  const auto popups = PopupManager::Instance();
  // Without a canvas nothing is shown and _isOpen stays false, so a later error can still open the
  // dialog.
  if (!popups || !popups->PopupCanvas() || _isOpen) return;
  _isOpen = true;
  CommonDialogs::ShowMessageDialog(systemDialog, eulaText, popups->PopupCanvas()->Object(),
                                   TextManager::GetString(TextManager::StringTag::NetworkError),
                                   TextManager::GetString(TextManager::StringTag::NetworkErrorMessage),
                                   [self = Ref<ProtoWebClientEventRegister>(this)](CommonDialogs::ButtonType button) {
                                     // The component may be gone before the player answers; the
                                     // restart doesn't depend on it.
                                     if (self) self->_isOpen = false;
                                     if (button == CommonDialogs::ButtonType::Ok) StormleaUtil::RestartApp();
                                   });
}
