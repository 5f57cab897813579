#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Label.hpp"
#include "sdk/Account.hpp"
#include "sdk/Dialog.hpp"

class AccountQuestion : public Norvik::Dialog {
 public:
  Ref<Label> MsgText;
  Ref<Button> Yes, No;
  FIELDS(MsgText, Yes, No)
};

class AccountNotice : public Norvik::Dialog {
 public:
  Ref<Label> MsgText;
  Ref<Button> Ok;
  FIELDS(MsgText, Ok)
};

// Asks the player in the plainest way for what a sign-in must know. He can't leave without an answer. The game itself
// uses StormleaDialogController.
class AccountDialogController : public Component {
 public:
  Ref<Canvas> canvas;
  Template<AccountQuestion> linkDialog, selectDialog;
  Template<AccountNotice> logoutDialog;
  FIELDS(canvas, linkDialog, selectDialog, logoutDialog)

  Norvik::Account::OpenSelectDialog Opener();

 private:
  void open(Norvik::Account::DialogType type, const std::string& localAccount, const std::string& authAccount,
            const Norvik::Account::OnSelect& callback);
};
