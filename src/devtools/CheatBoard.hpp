#pragma once

#include <vector>

#include "engine/Operations.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/Toggle.hpp"

// Shows one of several panels.
class CheatRoot : public Component {
 public:
  ENUM_MEMBER(CheatType, std::int32_t, ITEM, MODE)  // the first two panels

  std::vector<Ref<SceneObject>> cheatObject;
  FIELDS(cheatObject)

  // Shows the panel with this index. Does nothing when there is none.
  void SelectedCheatType(int index);
  // The game calls this by its name when the player leaves the tab of the clan.
  void AllObjectOff();
  OPERATIONS(AllObjectOff)

  void OnWake() override;
  void OnEnable() override { SelectedCheatType(_selected); }

 private:
  int _selected = Number(CheatType::ITEM);
};

// The board with all tools that change or show something in the game. A panel's tools wake when it is first opened.
class CheatBoard : public Component {
 public:
  Ref<Dropdown> panel;
  Ref<CheatRoot> root;
  FIELDS(panel, root)

  void OnWake() override;
};

// The switch that opens the tools' board beside itself.
class CheatToggle : public Component {
 public:
  Template<CheatBoard> cheatBoardTemplate;
  Ref<Toggle> tools;
  FIELDS(cheatBoardTemplate, tools)

  void OnToggleClicked(bool isOn);
  void OnWake() override { Listen(tools->Changed, &CheatToggle::OnToggleClicked); }

 private:
  Ref<CheatBoard> _cheatBoard;  // made at the first use
};
