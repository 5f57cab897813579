#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/Signal.hpp"
#include "engine/Template.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "tables/TablesFwd.hpp"

// Tells which modes the player has reached since he was here last, one after the other.
class UiModeOpenPopup : public Component {
 public:
  Ref<Label> title;
  Ref<SceneObject> modeOpenParticle;  // begins anew with each mode
  Ref<Image> modeImage;
  Ref<Label> modeDescription;
  Ref<SceneObject> rushModeNameObject;  // more about the mode for eight
  Ref<Button> okButton;
  Ref<Animator> animator;
  FIELDS(title, modeOpenParticle, modeImage, modeDescription, rushModeNameObject, okButton, animator)

  void ClearModeList() { _showingModes.clear(); }
  // Adds a mode to be shown. From then on it counts as announced, whatever the player does.
  void AddModeInfoPopup(PinewickCommon::ZRGameMode mode);
  void ActiveModeOpenPopup();
  void OnClickOkButton() { showNext(); }
  void OffOpenPopup();

  void OnWake() override;

 private:
  void showNext();
  std::vector<Ptr<golf::TbMode>> _showingModes;
  std::size_t _currentIndex = 0;
  Subscription _restart;
};

// Tells on the button of a mode that it opens on a later tour.
class UiEventModeLockMask : public Component {
 public:
  ServerBitMaskFlagType eventModeType = ServerBitMaskFlagType::NONE;
  Ref<Label> localizeText;  // the parameter "0" is the tour
  FIELDS(eventModeType, localizeText)

  void OnEnable() override;
};

// The button that leads into a mode.
class UiGameModeButton : public Component {
 public:
  Ref<Button> button;
  Ref<Image> modeImage;
  Ref<Label> modeName;
  Ref<Label> modeRules;  // the rules in a few words
  Ref<UiEventModeLockMask> lock;
  FIELDS(button, modeImage, modeName, modeRules, lock)

  void Initialize(const golf::TbMode& mode, ServerBitMaskFlagType family);
  void OnEnable() override;
};

// The screen on which the player chooses a mode.
class UiGameModeParent : public Component {
 public:
  struct Entry {
    PinewickCommon::ZRGameMode Mode = PinewickCommon::ZRGameMode::NONE;
    ServerBitMaskFlagType Family = ServerBitMaskFlagType::NONE;  // modes of a family open together on a later tour
    FIELDS(Mode, Family)
  };
  std::vector<Entry> modes;  // those that the tables don't have or haven't opened are left out
  Ref<SceneObject> buttons;
  Template<UiGameModeButton> buttonTemplate;
  FIELDS(modes, buttons, buttonTemplate)

  static bool IsUnlockBrisane() { return IsUnlocked(ServerBitMaskFlagType::RUSHMODE); }
  static bool IsUnlockFriend() { return IsUnlocked(ServerBitMaskFlagType::FRIEND); }
  static bool IsUnlockTournament() { return IsUnlocked(ServerBitMaskFlagType::TOURNAMENT); }
  static bool IsUnlockChallenge() { return IsUnlocked(ServerBitMaskFlagType::CHLLENGE); }
  // Whether a family of modes is open, named by the flag for its announcement. True for any other flag.
  static bool IsUnlocked(ServerBitMaskFlagType family);
  static std::int32_t TourOf(ServerBitMaskFlagType family);

  void OnWake() override;
  void OnStart() override;

 private:
  Subscription _news;  // of new modes, while something else is open
};
