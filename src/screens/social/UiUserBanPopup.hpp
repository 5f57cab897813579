#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

// Tells a player that his account is blocked. The popup can't be closed.
class UiUserBanPopup : public Component {
 public:
  Ref<Label> title;
  Ref<Label> banDescription;
  Ref<Label> uid;
  Ref<Label> banTime;
  Ref<Button> okButton;
  FIELDS(title, banDescription, uid, banTime, okButton)

  void Initialize(const std::string& titleText, const std::string& content, const std::string& time,
                  std::int64_t blockSuid);
  void OnClickOkButton();

  void OnWake() override { Listen(okButton->Clicked, &UiUserBanPopup::OnClickOkButton); }
};
