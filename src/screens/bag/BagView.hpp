#pragma once

#include <map>
#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/ScrollView.hpp"
#include "engine/ui/Toggle.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "ui/BackButton.hpp"
#include "ui/EquipCategory.hpp"
#include "ui/RedDots.hpp"
#include "ui/View.hpp"

class BallGroupView;
class ClubTypeGroupView;
class EquipView;

// The bag screen: a list with the bag in use, all clubs by type, and the balls. Bookmarks lead to these three places.
class BagView : public MonoView<BagViewModel> {
 public:
  using CLUB_TYPE = BagViewModel::CLUB_TYPE;

  Ref<ScrollView> scroll;
  Template<EquipView> equipView;
  Template<ClubTypeGroupView> originItem;
  Template<BallGroupView> ballGroupView;
  std::vector<Ref<Toggle>> bookmarks{3};
  Ref<ToggleGroup> bookmarkGroup;
  OptionalRef<UiBasicRedDot> newClubs;  // counts new clubs on the way to them
  Ref<BackButtonHandler> backButton;
  FIELDS(scroll, equipView, originItem, ballGroupView, bookmarks, bookmarkGroup, newClubs, backButton)

  void OnAwake() override;

 private:
  void showNews();
  void makeRows();
  void updateRows();
  void bringForward(CLUB_TYPE first);
  void showCategory(EquipCategory category);
  void goTo(float position);
  float positionOfClubs() const;
  float shareAboveClubs() const;

  std::map<CLUB_TYPE, Ref<ClubTypeGroupView>> _rows;
  Ref<BallGroupView> _balls;
  CLUB_TYPE _first = CLUB_TYPE::TYPE_1W;  // the type of clubs whose row stands first
};

class BagViewLink : public ViewLinker<BagViewModel, BagView> {};
