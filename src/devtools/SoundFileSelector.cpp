/*
 * Fills one list with the sounds of the table and a second with the files of the selected sound,
 * and remembers a chosen file for each sound. Selecting a sound refills the second list and
 * restores its earlier choice; selecting a file updates _chosen, tells SoundManager and plays the
 * sound. _chosen is static, so selectors and callers of GetSelectFile share it.
 */
#include "devtools/SoundFileSelector.hpp"

#include "engine/ComponentKind.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(SoundFileSelector)

static Ptr<golf::TbSound> soundOf(std::int32_t key) { return TheTables().TbSounds.Find(key); }

std::string SoundFileSelector::GetSelectFile(SoundKeys key) {
  const auto found = _chosen->find(key);
  return found == _chosen->end() ? "" : found->second;
}

void SoundFileSelector::OnWake() {
  Listen(mKey->Changed, &SoundFileSelector::OnSelectKey);
  Listen(mFileName->Changed, &SoundFileSelector::OnSelectFile);
  std::vector<std::string> names;
  if (const auto sounds = TheTables().TbSounds()) {
    for (const auto& [key, sound] : *sounds) {
      // Both lists grow together, so an index in the dropdown is also an index in _keys.
      _keys.push_back(key);
      names.push_back(sound->StringName.OrEmpty());
    }
  }
  mKey->SetOptions(std::move(names));
  OnSelectKey(mKey->Value());
}

void SoundFileSelector::OnSelectKey(int index) {
  const auto sound = index < int(_keys.size()) ? soundOf(_keys[std::size_t(index)]) : nullptr;
  if (!sound) return;
  std::vector<std::string> files{"NONE"};
  for (const auto file : {&golf::TbSound::FileName01, &golf::TbSound::FileName02, &golf::TbSound::FileName03,
                          &golf::TbSound::FileName04, &golf::TbSound::FileName05, &golf::TbSound::FileName06}) {
    if (const std::string name = ((*sound).*file).OrEmpty(); !name.empty()) files.push_back(name);
  }
  SoundKeys key{};
  const bool isKnown = TryParseEnum(sound->StringName.OrEmpty(), key);
  // No empty name gets into files, so a sound without a choice finds nothing and falls back to
  // entry 0, NONE.
  const auto chosen = std::ranges::find(files, isKnown ? GetSelectFile(key) : "");
  mFileName->SetOptions(files);
  mFileName->SetValue(chosen == files.end() ? 0 : int(chosen - files.begin()));
}

void SoundFileSelector::OnSelectFile(int index) {
  SoundKeys key{};
  if (mKey->Options().empty() || !TryParseEnum(mKey->Options()[std::size_t(mKey->Value())], key)) return;
  // Entry 0 is NONE: the choice is dropped, and UseFile below gets an empty name.
  if (index == 0) {
    _chosen->erase(key);
  } else {
    _chosen->insert_or_assign(key, mFileName->Options()[std::size_t(index)]);
  }
  if (const auto& sounds = SoundManager::Instance()) sounds->UseFile(EnumName(key), GetSelectFile(key));
  SoundManager::Play(key);
}
