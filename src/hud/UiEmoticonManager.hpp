#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <vector>

#include "engine/Template.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "ui/TapGuard.hpp"

class ToggleSlider;

// A greeting to choose.
class UiEmoticonBoard_Icon : public Component {
 public:
  Ref<Image> image;
  Ref<Button> btn;
  FIELDS(image, btn)

  void Initialize(const Sprite& sprite, std::int16_t index);
  std::int16_t emoticonidx = 0;
};

// The same in words.
class UiEmoticonBoard_Text : public Component {
 public:
  Ref<Label> text;
  Ref<Button> btn;
  FIELDS(text, btn)

  void Initialize(const std::string& words, std::int16_t index);
  std::int16_t emoticonidx = 0;
};

// A greeting that somebody has sent. It goes by itself.
class UiEmoticon : public Component {
 public:
  Ref<Image> frame;  // around what nobody has chosen to say
  Ref<Image> image;
  Ref<Label> text;
  Ref<Label> nameText;
  FIELDS(frame, image, text, nameText)

  // The name of the sender where nothing else tells who it is.
  void ShowEmoticon(const Sprite& sprite, const std::string& name, bool isAutomatic);
  // In words; a bubble that stands at the right is the mirrored one, with words that can be read.
  void ShowEmoticon(const std::string& term, bool isMirrored);
  void End() {
    _life.Kill();
    Object().Destroy();
  }

  void OnDestroyed() override { _life.Kill(); }

 private:
  void live();
  Tween _life;
};

// Whether the player wants greetings at all.
class UiEmoticonOnOffToggle : public Component {
 public:
  Ref<ToggleSlider> toggleSlider;
  Ref<Label> text;
  FIELDS(toggleSlider, text)

  void OnStart() override;
};

// Greetings between the players of a match: the window in which the player chooses one, and the bubbles in which they
// appear. Each scene that has them has one of these.
class UiEmoticonManager : public SingletonMono<UiEmoticonManager> {
 public:
  UiEmoticonManager() { m_DontDestroy = false; }

  Ref<Button> openButton;
  Ref<SceneObject> chatOffIcon;     // on the button, while the player wants no greetings
  Ref<SceneObject> emoticonMainBg;  // the window
  Ref<SceneObject> iconParent;      // holds the buttons of the greetings
  Ref<UiEmoticonOnOffToggle> chatToggle;
  Ref<SceneObject> whenLeaderboardOffSpawnTr;
  Ref<SceneObject> leftProfileTopPosit, rightProfileTopPosit;  // of a duel: the player and his rival
  Template<UiEmoticonBoard_Icon> iconTemplate;
  Template<UiEmoticon> iconEmoticonTemplate;
  std::string offeredPlace;  // of the window, as in a template, when nobody needs the room for a shot any more
  FIELDS(openButton, chatOffIcon, emoticonMainBg, iconParent, chatToggle, whenLeaderboardOffSpawnTr,
         leftProfileTopPosit, rightProfileTopPosit, iconTemplate, iconEmoticonTemplate, offeredPlace)

  // --- Bubbles
  // Where a player's greetings appear. A board that is on show can say so; without an answer the two of a duel have
  // their sides, and more players share one place.
  std::function<Ref<SceneObject>(std::int64_t player)> WhereIs;
  void ShowEmoticon(std::int64_t sender, std::int16_t emoticon);
  void ShowEmoticonInFriendWaitingRoom(std::int64_t sender, std::int16_t emoticon);
  void DestroyAllActivatedEmoticons();
  bool IsGameStart = false;  // not before the first shot of a match

  // --- The window
  void EmoticonWindowOnOff();
  void OfferEmoticonWindow();  // to who has time to say something; he closes it himself
  void PutOffOffer();          // when something comes that needs the room
  void ShowEmoticonWindow(bool show);
  bool IsEmoticonWindowOn() const { return _isEmoticonWindowOn && emoticonMainBg->IsActiveSelf(); }
  // Only for now: what the player chose stays, until it is shown by its flag again, or forgotten.
  void ShowEmoticonWindowWithoutSetFlag(bool show);
  void ShowEmoticonWindowByFlag() { ShowEmoticonWindowWithoutSetFlag(_isEmoticonWindowOn); }
  void ForgetHiddenWindow() { _isEmoticonWindowOn = IsEmoticonWindowOn(); }
  void ShowEmoticonButton(bool show) { openButton->SetActive(show); }
  void OnClickEmoticon(std::int16_t emoticon);  // shows it here and sends it

  void OnWake() override;
  void OnDisable() override;

 private:
  void makeWindow();
  void offerLater();
  bool canPlay() const;
  float freeHeight(const SceneObject& place) const;
  void show(std::int64_t sender, std::int16_t emoticon, const Ref<SceneObject>& place, const std::string& name);

  bool _isEmoticonWindowOn = false;
  std::map<std::int64_t, Ref<UiEmoticon>> _currentActivatedEmoticons;  // by sender
  TapGuard _sending{1};
  Tween _window;
  bool _isOffered = false;
  Subscription _offer;  // when there was no room at once
};
