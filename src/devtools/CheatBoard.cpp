/*
 * Builds one hidden panel for each entry of a fixed table and lets a dropdown choose which one is
 * active. The toggle creates the board at its first use and afterwards only shows or hides it.
 * CheatRoot holds the panels and remembers the last choice, so the same panel returns when it is
 * enabled again.
 */
#include "devtools/CheatBoard.hpp"

#include <string>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Layout.hpp"
#include "screens/social/ClanMainView.hpp"

COMPONENT(CheatRoot)
COMPONENT(CheatBoard)
COMPONENT(CheatToggle)

namespace {

struct Panel {
  const char* Name;
  std::vector<std::string_view> Tools;
};

// The order matters: the position here is also the index in the dropdown and in cheatObject, and
// CheatRoot::CheatType names the first two. A new panel in front would shift them.
const std::vector<Panel>& panels() {
  static const std::vector<Panel> all{
      {"Goods", {"BallBuyForTest", "ChestBuyForTest", "UiClubBuyForTest"}},
      {"Match", {"UiGameModeSelectorForTest"}},
      {"Challenge stages", {"ChallengeScrollViewTester"}},
      {"Shot", {"CheatInputPannel"}},
      {"Camera", {"TestCamera"}},
      {"Latest flight", {"FlightViews"}},
      {"Recorded swings", {"SwingResultPanel"}},
      {"Clubs", {"ClubTester"}},
      {"Physics", {"TableDataTester"}},
      {"Materials and meshes", {"ProfileUI"}},
      {"Log", {"LogView"}},
      {"Sounds", {"SoundFileSelector"}},
      {"Store and help", {"SceneStoreController"}},
      {"Accounts", {"MultiEditorConfig"}},
  };
  return all;
}

}  // namespace

// --- The panels

void CheatRoot::OnWake() {
  for (const Ref<UiMenu_Event>& menu : SceneObject::FindAll<UiMenu_Event>(true)) menu->cheatRoot = Ref<Component>(this);
}

// With fourteen panels, -1 and 14 change nothing and keep the current choice.
void CheatRoot::SelectedCheatType(int index) {
  if (index < 0 || index >= int(cheatObject.size())) return;
  _selected = index;
  for (int i = 0; i < int(cheatObject.size()); ++i) cheatObject[std::size_t(i)]->SetActive(i == index);
}

// Leaves _selected alone, so the next OnEnable brings the last panel back.
void CheatRoot::AllObjectOff() {
  for (const Ref<SceneObject>& panel : cheatObject) panel->SetActive(false);
}

// --- The board

void CheatBoard::OnWake() {
  std::vector<std::string> names;
  for (const Panel& one : panels()) {
    // Created inactive, which keeps the tools inside from waking until SelectedCheatType activates
    // their panel.
    SceneObject& object = SceneObject::Create(one.Name, &root->Object(), false);
    Layout::Place(object, "fill 14 82 14 14");
    for (const std::string_view tool : one.Tools) {
      // The result of Find is used unchecked, so each name in the table must match a registered
      // component.
      Templates::MakeBlank(*ComponentKind::Find(tool), &object, std::string(tool));
    }
    // Panel and name are added in the same pass, which keeps both lists in step.
    root->cheatObject.emplace_back(object);
    names.emplace_back(one.Name);
  }
  panel->SetOptions(std::move(names));
  // The choice stays where it is, whatever the panel below it holds and however far that is scrolled.
  Layout::Place(panel->Object(), "top 0 14 300 56");
  Layout::Place(root->Object(), "fill 0 0 0 0");
  Listen(panel->Changed, [this](int index) { root->SelectedCheatType(index); });
}

void CheatToggle::OnToggleClicked(bool isOn) {
  // The board is placed beside the toggle, under the same parent, so hiding it doesn't hide the
  // toggle.
  if (!_cheatBoard) {
    _cheatBoard = cheatBoardTemplate.Make(Object().Parent());
    _cheatBoard->Object().Add<Image>().Sprite = {"card"};
    Layout::Place(_cheatBoard->Object(), "fill 12 440 12 110 | left 100 0 420 0");
  }
  _cheatBoard->SetActive(isOn);
}
