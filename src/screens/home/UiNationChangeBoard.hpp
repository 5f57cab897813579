#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/game/Result.hpp"
#include "tables/TablesFwd.hpp"

class UiNationChangeBoard;

struct UiNationChangeCellData {
  Ptr<golf::TbNationList> nationTableData;
  Ref<UiNationChangeBoard> uiNationChangeBoard;
};

// A row of the list of nations.
class UiNationChangeViewCell : public ListRowOf<UiNationChangeCellData> {
 public:
  Ref<Button> button;
  Ref<Image> flagIcon;
  Ref<Label> nationName;
  Ref<SceneObject> selectedFrame;
  FIELDS(button, flagIcon, nationName, selectedFrame)

  void UpdateItemData(const Ptr<UiNationChangeCellData>& data) override;
  void OnWake() override;

 private:
  Ptr<UiNationChangeCellData> _currentCellData;
};

// Changes the nation that is shown with the player: free at first, for gems later.
class UiNationChangeBoard : public Component {
 public:
  Ref<Label> title;
  Ref<RecyclingList> infiniteScroll;
  Template<UiNationChangeViewCell> itemBase;
  Ref<Button> closeButton, changeButton;
  Ref<Label> freeButtonText, notFreeButtonText;
  Ref<Label> laterPriceText;  // says what later changes cost; that is its parameter "0"
  FIELDS(title, infiniteScroll, itemBase, closeButton, changeButton, freeButtonText, notFreeButtonText, laterPriceText)

  std::int32_t currentSelectedIdx = 0;  // the NationIdX of the chosen nation
  void ShowUiNationChangeBoard() { SetActive(!Object().IsActiveSelf()); }
  void SelectedCell(std::int32_t nation);
  void OnClickNationChangeButton();
  // The first row to be shown, so that the chosen one is in sight and the last page is full.
  static int FirstRowFor(int chosen, int count);

  void OnWake() override;
  void OnEnable() override;

 private:
  void makeDataView();
  void selectOwn();
  void showPrice(bool isFree);
  void tellTooFewGems() const;
  const golf::TbNationList* chosen() const;  // null for none

  std::vector<Ptr<UiNationChangeCellData>> _nationCellDatas;
  bool _isNationChangeFree = false;
  Subscription _jump;
};
