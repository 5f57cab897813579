#pragma once

#include <map>
#include <string>

#include "engine/PerRuntime.hpp"
#include "engine/ui/Dropdown.hpp"
#include "ui/SoundKeys.hpp"

// Chooses one of the files that the sound table names for a key. The game plays it from then on.
class SoundFileSelector : public Component {
 public:
  Ref<Dropdown> mKey, mFileName;
  FIELDS(mKey, mFileName)

  // Empty when no file was chosen.
  static std::string GetSelectFile(SoundKeys key);

  void OnSelectKey(int index);
  void OnSelectFile(int index);

  void OnWake() override;

 private:
  static inline PerRuntime<std::map<SoundKeys, std::string>> _chosen;
  std::vector<std::int32_t> _keys;  // keys of the sound table, in the order of the list's entries
};
