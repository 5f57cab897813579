#pragma once

#include <string>

#include "engine/Operations.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"
#include "sdk/CommonDialogs.hpp"
#include "sdk/ServiceMaintenance.hpp"
#include "ui/ScreenFades.hpp"

namespace Norvik {
class WebClient;
}

// What the scenes before the title have in common. They ask with the dialogs of the SDK, since the game's own popups
// and texts aren't there yet.
class BootScene : public Component {
 public:
  Ref<Canvas> canvas;
  OptionalRef<UiMaskSlowActivator> waiting;  // shows that the game goes on when a server takes its time
  Template<Norvik::DialogWindow> systemDialog;
  Template<Label> eulaText;  // a line in a dialog
  Template<Norvik::VersionUpWindow> updateMessage;
  Template<Norvik::ServiceCheckWindow> serviceCheckDialog;
  Template<Norvik::PermissionWindow> requestPermissionDialog;
  FIELDS(canvas, waiting, systemDialog, eulaText, updateMessage, serviceCheckDialog, requestPermissionDialog)

  void OnSystemBackKey();
  OPERATIONS(OnSystemBackKey)

  void OnFrame() override {
    if (waiting) waiting->SetActive(!Layout::IsPopupOpen());
  }

 protected:
  using StringTag = Norvik::TextManager::StringTag;

  // The first scene of a build prepares the SDK and finds the servers.
  static bool isFirst();
  void prepareSdk();
  void showSplash(const Callback<>& closed);

  // --- Is the service up?
  const std::string& gateAddress() const;
  const std::string& serverName() const;
  void showMaintenance(const std::string& contents, const std::string& time, const Callback<>& retry);
  void OnServerMaintenanceAction(Norvik::ServiceMaintenance::Action action, const std::string& contents,
                                 const std::string& time);

  // --- The common server
  virtual void OnNetworkError(std::int32_t protocol) = 0;  // a request has used up its attempts
  void listenTo(Norvik::WebClient& client);
  // Once the addresses of all servers are known.
  Norvik::WebClient& connect(const std::string& common, const std::string& game, const std::string& patches);
  // Goes on also when there is a newer version, if the player can do without it and has seen that.
  void shakeHands(const Callback<>& onFinished, const Callback<>& onFailed);

  // --- Messages. Every way out of them leads on.
  void tell(StringTag title, const std::string& message, const Callback<>& onOk, const std::string& button = "");
  void tell(StringTag title, StringTag message, const Callback<>& onOk) {
    tell(title, Norvik::TextManager::GetString(message), onOk);
  }

 private:
  Ref<Norvik::ServiceCheckWindow> _serviceCheckDialogWin;
  bool _isTelling = false;
};
