#pragma once

#include "engine/ui/Canvas.hpp"
#include "sdk/Account.hpp"
#include "sdk/CommonDialogs.hpp"

// Asks the player what a sign-in has to know of him, in the plainest way. The game has StormleaDialogController.
class AccountDialogController : public Component {
 public:
  Ref<Canvas> canvas;
  Template<Norvik::DialogWindow> dialog;
  Template<Label> line;
  FIELDS(canvas, dialog, line)

  Norvik::Account::OpenSelectDialog Opener();

 private:
  void open(Norvik::Account::DialogType type, const std::string& localAccount, const std::string& authAccount,
            const Norvik::Account::OnSelect& callback);
};
