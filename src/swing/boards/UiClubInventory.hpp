#pragma once

#include <map>
#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Widgets.hpp"
#include "protocol/BattleEnums.hpp"
#include "swing/boards/BoardRelay.hpp"

class Player;
struct TbClubEx;

// A club of the bag.
class UiClubInventoryView : public Component {
 public:
  Ref<Image> clubIcon, backGround, levelFrame;
  Ref<Label> clubType, clubLevel, clubName;
  std::vector<Ref<Image>> fittingSlotStarimages{3};
  FIELDS(clubIcon, backGround, levelFrame, clubType, clubLevel, clubName, fittingSlotStarimages)

  void Initialize(const TbClubEx& club, std::int32_t level);
};

// A button for one of the bags; a bag that the player doesn't have is locked.
class UiClubInventorySelectBagButton : public Component {
 public:
  Ref<Button> button;
  Ref<SceneObject> indexText, lockIcon;
  Sprite normalSprite, selectSprite, lockSprite;
  FIELDS(button, indexText, lockIcon, normalSprite, selectSprite, lockSprite)

  void SelectBag(bool select);
  void SetInteractable(bool interactable) { button->SetInteractable(interactable); }
};

// The clubs that a player has along, and the choice of the bag that they come out of. The others see it open and close.
class UiClubInventory : public Component {
 public:
  Template<UiClubInventoryView> clubInventoryTemplate;
  Ref<SceneObject> clubInventoryParent;
  std::vector<Ref<UiClubInventorySelectBagButton>> buttons{5};
  OptionalRef<Button> selectBagButton;     // opens the board
  OptionalRef<Label> selectedClubIdxText;  // the number of the bag, on its button
  FIELDS(clubInventoryTemplate, clubInventoryParent, buttons, selectedClubIdxText, selectBagButton)

  void SetTarget(std::int64_t uid);
  void ShowSelectBagButton(bool show);
  void ShowClubInventoryUi(bool show) { SetActive(show); }
  void ClubInventoryUiOnOff();
  bool IsOwnBagOpen() const { return IsActive() && _showsOwnBag; }
  void OnClickBagIndexButton(std::int32_t bag);  // from 1
  void UpdateBagUi(const Player& player);

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

 private:
  void sendOpen(bool open) const;

  std::map<PinewickRTNetClass::CLUB_TYPE, Ref<UiClubInventoryView>> _clubSlots;
  std::int64_t _currentWatchPlayer = 0;
  bool _showsOwnBag = true;  // otherwise that of the player who is watched, which only he can change
  TapBeside _tapBeside;
};
