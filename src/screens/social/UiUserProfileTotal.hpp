#pragma once

#include <string>
#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/Label.hpp"

namespace PinewickCommon {
struct PlayerProfile;
}

// A title with a value beside it. Every other row of a list has a ground.
class UiProfileTextView : public Component {
 public:
  Ref<Label> titleText, description;
  Ref<SceneObject> frameImage;
  FIELDS(titleText, description, frameImage)

  void Initialize(const std::string& title, const std::string& text);
  void SetFrame(int index) { frameImage->SetActive(index % 2 == 0); }
};

// Shows what a player has done in all of his matches.
class UiUserProfileTotal : public Component {
 public:
  Ref<Label> oneVsOneTotalGame, oneVsOneWin, oneVsOneLose, oneVsOneWinRate;
  Ref<Label> brisaneTotalPlayNum, brisaneWin, brisaneLose, brisaneWinRate;
  Ref<Label> holeInOneNum, albatrossNum, eagleNum, birdieNum;
  Ref<SceneObject> textViews;
  Template<UiProfileTextView> textViewTemplate;
  FIELDS(oneVsOneTotalGame, oneVsOneWin, oneVsOneLose, oneVsOneWinRate, brisaneTotalPlayNum, brisaneWin, brisaneLose,
         brisaneWinRate, holeInOneNum, albatrossNum, eagleNum, birdieNum, textViews, textViewTemplate)

  void Initialize(const PinewickCommon::PlayerProfile& profile);

 private:
  void setProfileText(const char* titleKey, const std::string& text);

  std::vector<Ref<UiProfileTextView>> _rows;
  std::size_t _next = 0;
};

// Shows what a player has done on one tour. No tour tells of itself yet, so there is none to choose.
class UiUserProfileTour : public Component {
 public:
  Ref<Dropdown> tourDropDown;
  FIELDS(tourDropDown)

  void MakeTourDropDown() { tourDropDown->SetOptions({}); }
  void OnWake() override { MakeTourDropDown(); }
};
