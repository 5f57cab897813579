#pragma once

#include <string>
#include <vector>

#include "engine/Operations.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/TouchArea.hpp"
#include "foundation/SingletonMono.hpp"

// --- Screens of other shapes

// Places the game's icon higher the more the screen differs from 9:16.
class UiMainBg : public Component {
 public:
  float originYPos = 483;
  float valueByResolusionDiff = 525.6f;
  Ref<SceneObject> gameIcon;
  FIELDS(originYPos, valueByResolusionDiff, gameIcon)

  void SetIconPos();
  void OnStart() override;
};

// Lets the canvas of its object keep the side that needs more room.
class CanvasScalerSetter : public Component {
 public:
  void OnWake() override;
};

// Asks for as much room as the other elements of its object, up to a limit.
class LayoutElementMaxSize : public LayoutElement {
 public:
  float maxHeight = 0;
  float maxWidth = 0;
  bool useMaxWidth = false;
  bool useMaxHeight = false;
  FIELDS_OF(LayoutElement, maxHeight, maxWidth, useMaxWidth, useMaxHeight)

  float PreferredWidth() const override;
  float PreferredHeight() const override;
  int Priority() const override { return ignoreOnGettingPreferedSize ? -1 : LayoutElement::Priority(); }

 private:
  mutable bool ignoreOnGettingPreferedSize = false;
};

// Moves an image to the place that goes with its sprite. The first entry whose name the sprite's begins with counts.
class AdjustYposBySpriteName : public Component {
 public:
  struct NameAndPos {
    std::string spriteName;
    Vector2 pos;
    FIELDS(spriteName, pos)
  };
  std::vector<NameAndPos> nameAndPos;
  FIELDS(nameAndPos)

  void OnWake() override;
  void OnFrame() override;

 private:
  void place();
  Ref<Image> image;
  Vector2 defaultPos;
  std::string _placedFor;
};

// --- What comes and goes

// Switches another component on some time after its object was shown.
class ComponentEnableDelayTimer : public Component {
 public:
  OptionalRef<Component> component;
  float delayTimeSec = 0;
  FIELDS(component, delayTimeSec)

  void OnWake() override { enable(false); }
  void OnEnable() override;
  void OnDisable() override { timerDisposable.End(); }

 private:
  void enable(bool on);
  Subscription timerDisposable;
};

// An explanation that goes with the next touch.
class UiDescriptionBubble : public Component {
 public:
  Ref<SceneObject> rootObject;
  Ref<Label> descriptionText;
  std::string stringKey;
  FIELDS(rootObject, descriptionText, stringKey)

  void ShowBubble() { rootObject->SetActive(true); }
  OPERATIONS(ShowBubble)
  void OnWake() override;
  void OnFrame() override;
};

class UiOffWhenAnyInput : public Component {
 public:
  void OnFrame() override;
};

class ActiveFalseWhenPublish : public Component {
 public:
  void OnWake() override { SetActive(false); }
};

// Blocks the whole screen.
class UiCommonTouchMask : public SingletonMono<UiCommonTouchMask> {
 public:
  Ref<SceneObject> maskObject;
  FIELDS(maskObject)
  void ShowMask(bool show);
  void OnWake() override { maskObject->SetActive(false); }
};

// Keeps drags from what lies behind it.
class EmptyDragFunction : public TouchArea {
 public:
  bool TakesDrags() const override { return true; }
};

// --- Places for others

// Shows what a camera of its own sees.
class UiLockIconViwer : public Component {
 public:
  Ref<RawImage> rawImage;
  Ref<Camera> camera;
  FIELDS(rawImage, camera)
  void OnWake() override;
};

// The canvas that is drawn last, and what moves there.
class UiLastRenderCanvas : public SingletonMono<UiLastRenderCanvas> {};
class UiMoveToLastCanvas : public Component {
 public:
  void OnStart() override;
};

// Popups of the home screen stand below this.
class UiLobbyPopupParent : public SingletonMono<UiLobbyPopupParent> {};

class UiImageAfterEffect : public Component {
 public:
  Ref<Graphic> gr;
  FIELDS(gr)
};

// The course without anything over it.
namespace ShowUI {
void Show(bool show);
}

// Gives a mesh the picture of a partner while his event runs.
class TextureChangeForPartner : public Component {
 public:
  Ptr<Texture> lgTexture;
  FIELDS(lgTexture)
  void OnStart() override;
};

// The player's gold. What he loses flies away.
class UiUserResources : public Component {
 public:
  Ref<Label> userGold;
  Ref<SceneObject> goldStartPosit;
  Ref<SceneObject> goldEndPosit;
  FIELDS(userGold, goldStartPosit, goldEndPosit)

  void StartGoldLostDirection();
  void OnWake() override;

 private:
  void show(std::int64_t gold);
};
