#pragma once

#include <string>

#include "engine/Enum.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Dropdown.hpp"

// Keeps several accounts on one device, in a slot for each server and number. The next sign-in uses the chosen one.
class MultiEditorConfig : public Component {
 public:
  ENUM_MEMBER(SERVER_TYPE, std::int32_t, DEV, QA, COUNT)
  ENUM_MEMBER(PLAYER_SLOT, std::int32_t, DEFAULT, SLOT1, SLOT2, SLOT3, SLOT4, SLOT5, SLOT6, SLOT7, SLOT8, COUNT)

  std::string PlayerAccountKey = "GOLF_ID";
  Ref<Dropdown> Server, Slot;
  Ref<Button> selectButton, removeButton;
  FIELDS(PlayerAccountKey, Server, Slot, selectButton, removeButton)

  // The key of this device's own account, whatever is chosen now.
  static std::string OriginalAccountIdKey();
  std::string MakeAccountKey() const;
  void Select();
  void RemoveAccount();  // forgets the account of this slot

  void OnWake() override;
};
