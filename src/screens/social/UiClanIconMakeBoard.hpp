#pragma once

#include <array>
#include <set>
#include <vector>

#include "engine/OrderedMap.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "ui/BuyButton.hpp"
#include "ui/UiClanIcon.hpp"

// The button of a shape. A locked one must be bought first.
class UiIconMakeBoardIconView : public Component {
 public:
  Ref<UiClanIcon> uiClanIcon;
  Ref<Button> button;
  Ref<SceneObject> lockIcon;
  FIELDS(uiClanIcon, button, lockIcon)

  void SetLock(bool lock);
  bool IsLocked() const { return _isLocked; }

 private:
  bool _isLocked = false;
};

class UiIconMakeBoardColorView : public Component {
 public:
  Ref<Image> colorIcon;
  Ref<Button> button;
  FIELDS(colorIcon, button)
};

// Sells a shape to the player's clan.
class UiClanIconBuyPopup : public Component {
 public:
  Ref<UiClanIcon> uiClanIcon;
  Ref<Label> priceText;
  Ref<BuyButton> buyButton;
  Ref<Button> closeButton;
  FIELDS(uiClanIcon, priceText, buyButton, closeButton)

  void Initilaize(std::int32_t index);  // opens the popup for a shape
  Signal<> WhenLeftForShop;             // the player has left to buy gems

  void OnWake() override;

 private:
  void buy();
  void showPrice();

  std::int32_t _price = 0;
};

// The board on which an owner puts the badge of his clan together.
class UiClanIconMakeBoard : public Component {
 public:
  using Icons = OrderedMap<std::int32_t, Ref<UiIconMakeBoardIconView>>;
  using Colors = OrderedMap<std::string, Ref<UiIconMakeBoardColorView>>;
  enum class Frame { MainIcon, White, Background };  // the part whose colour the frame takes

  Ref<SceneObject> mainIcons, mainIconColors, bgIcons, bgColors;  // parents of the buttons
  // Marks on the buttons that are chosen.
  Ref<SceneObject> selectedMainIcon, selectedMainColor, selectedBg, selectedBgColor, selectedFrame;
  std::array<Ref<UiClanIcon>, 3> clanFrameIcons;  // the whole badge, once with each frame
  std::array<Ref<Button>, 3> frameButtons;
  Template<UiIconMakeBoardIconView> iconTemplate;
  Template<UiIconMakeBoardColorView> colorTemplate;
  Ref<UiClanIconBuyPopup> uiClanIconBuyPopup;
  Ref<Button> randomButton, saveButton, closeButton;
  FIELDS(mainIcons, mainIconColors, bgIcons, bgColors, selectedMainIcon, selectedMainColor, selectedBg, selectedBgColor,
         selectedFrame, clanFrameIcons, frameButtons, iconTemplate, colorTemplate, uiClanIconBuyPopup, randomButton,
         saveButton, closeButton)

  void OpenPopup() { SetActive(true); }
  void ClosePopup() { SetActive(false); }
  // Begins with a badge that there is, written as text.
  void InitByString(std::string_view text);
  void RegisterClanIconSaveEvent(Callback<SelectedClanIconInfo> save) { _save = std::move(save); }

  void OnClickMainIcon(std::int32_t index);
  void OnClickBgIcon(std::int32_t index);
  void OnClickMainIconColor(Color color);
  void OnClickBgColor(Color color);
  void OnClickFrameColor(Frame frame);
  void OnClickRandomButton();
  void OnClickSaveButtonClick();

  const SelectedClanIconInfo& Composition() const { return _composition; }
  const Icons& MainIcons() const { return _mainIcons; }

  void OnWake() override;
  void OnEnable() override;

 private:
  void makeCells();
  void makeColors(SceneObject& parent, Colors& colors, void (UiClanIconMakeBoard::*choose)(Color));
  void unlock(std::int32_t index);

  SelectedClanIconInfo _composition;
  Frame _frame = Frame::White;
  Icons _mainIcons, _bgs;
  Colors _mainColors, _bgColors;
  std::set<std::int32_t> _owned;  // the shapes that the clan has bought
  Callback<SelectedClanIconInfo> _save;
};
