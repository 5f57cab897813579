#pragma once

#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Label.hpp"
#include "screens/results/UiResultBoardBase.hpp"

class ResultFreeForAllUserView;
class SceneChangeResultParCountView;
class SceneChangeResultUserView;

// The standings between two rounds. It fills itself whenever it is shown, and stays away when no round is over.
class UiSceneChangeFreeForAllResult : public Component {
 public:
  using ZRGameResult = PinewickRTNetClass::ZRGameResult;

  Ref<Label> moveToText;  // its parameters "cur" and "max" are the rounds
  Ref<SceneObject> layoutGroup;
  Template<ResultFreeForAllUserView> rowTemplate;
  Template<SceneChangeResultUserView> classicRowTemplate;
  bool useClassic = true;  // whether there is a column for each round
  Ref<SceneChangeResultParCountView> parCountView;
  Ref<SceneObject> gridTitle;
  FIELDS(moveToText, layoutGroup, rowTemplate, classicRowTemplate, useClassic, parCountView, gridTitle)

  void OnEnable() override;

 private:
  using Results = UiResultBoardBase::Results;
  static Results lastRound();
  ResultUserView& row(std::size_t index);
  void setMoveToText();

  std::vector<Ref<ResultUserView>> _rows;
};
