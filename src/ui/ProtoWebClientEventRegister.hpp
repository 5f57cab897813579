#pragma once

#include "sdk/CommonDialogs.hpp"

// Tells the player when the common server can't be reached, and begins the program anew when he agrees.
class ProtoWebClientEventRegister : public Component {
 public:
  Template<Norvik::DialogWindow> systemDialog;
  Template<Label> eulaText;  // a line of the dialog
  FIELDS(systemDialog, eulaText)

  void OnWake() override;

 private:
  void showError();
};
