#pragma once

#include "engine/ui/Canvas.hpp"
#include "foundation/SingletonMono.hpp"
#include "sdk/Account.hpp"
#include "ui/AccountDialogs.hpp"

// Asks the player what a sign-in has to know of him. Each question gets one answer, and the back key gives none.
class StormleaDialogController : public SingletonMono<StormleaDialogController> {
 public:
  Ref<Canvas> canvas;
  Template<UiCommonModuleLinkDialog> linkDialog;
  Template<StormleaSelectDialog> selectDialog;
  Template<UiCommonModuleLogoutDialog> logoutDialog;
  Template<CommonModuleYesNoPopup> commonModuleYesNoPopup;
  FIELDS(canvas, linkDialog, selectDialog, logoutDialog, commonModuleYesNoPopup)

  void OpenSelectDialog(Norvik::Account::DialogType type, const std::string& localAccount,
                        const std::string& authAccount, const Bytes& accounts,
                        const Norvik::Account::OnSelect& callback);
  // The same for a login.
  static Norvik::Account::OpenSelectDialog Opener();

 private:
  void open(Norvik::Account::DialogType type, const std::string& localAccount, const std::string& authAccount,
            const Bytes& accounts, const Callback<>& yes, const Callback<>& no);
};
