/*
 * Chooses the key that the account is kept under. MakeAccountKey builds it from the two dropdowns,
 * and Select writes it over the one in the project settings. OnWake therefore has the original key
 * remembered before a button can be pressed.
 */
#include "devtools/MultiEditorConfig.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "foundation/config/ProjectSettings.hpp"

COMPONENT(MultiEditorConfig)

template <class E>
static std::vector<std::string> namesOf() {
  std::vector<std::string> names;
  for (const Enumerator& one : Enumerators<E>()) names.emplace_back(one.Name);
  names.pop_back();  // COUNT, which is no choice
  return names;
}

void MultiEditorConfig::OnWake() {
  OriginalAccountIdKey();
  // Positions in the dropdowns are cast back to the enums, so the options must keep their order
  // from 0.
  Server->SetOptions(namesOf<SERVER_TYPE>());
  Slot->SetOptions(namesOf<PLAYER_SLOT>());
  Listen(selectButton->Clicked, &MultiEditorConfig::Select);
  Listen(removeButton->Clicked, &MultiEditorConfig::RemoveAccount);
}

std::string MultiEditorConfig::OriginalAccountIdKey() {
  static PerRuntime<std::string> asFirstSeen;
  if (asFirstSeen->empty()) asFirstSeen = Host<Norvik::ProjectSettings>().editorAccountIdKey;
  return asFirstSeen;
}

std::string MultiEditorConfig::MakeAccountKey() const {
  const auto slot = PLAYER_SLOT(Slot->Value());
  if (slot == PLAYER_SLOT::DEFAULT) return OriginalAccountIdKey();
  // QA and SLOT2 give GOLF_ID_QA_SLOT2, for example.
  return PlayerAccountKey + "_" + EnumName(SERVER_TYPE(Server->Value())) + "_" + EnumName(slot);
}

void MultiEditorConfig::Select() { Host<Norvik::ProjectSettings>().editorAccountIdKey = MakeAccountKey(); }
void MultiEditorConfig::RemoveAccount() {
  // Three entries belong to a key, with 0, 1 or 2 right behind it: GOLF_ID_DEV_SLOT1 has
  // GOLF_ID_DEV_SLOT10 as its first.
  for (const char copy : {'0', '1', '2'}) Host<Preferences>().Delete(MakeAccountKey() + copy);
}
