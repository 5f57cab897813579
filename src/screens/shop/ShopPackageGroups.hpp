#pragma once

#include "engine/Template.hpp"
#include "screens/shop/ShopDealPages.hpp"

// Shows packages of one kind, with a headline.
class ShopPackageGroup : public Widget {
 public:
  Ref<Label> title;
  Ref<ShopDealPages> pages;
  FIELDS(title, pages)

  void Show(const char* term, const ShopTourDealGroupViewModel::Deals& deals);
};

// Shows the packages that stand among the other goods.
class ShopTourDealGroupView : public ShopPackageGroup {
 public:
  void OnWake() override;
};

// Leads to the machine for lucky balls.
class ShopGachaBallDataSet : public ShopPackageGroup {
 public:
  void OnWake() override;
};

// The page of the packages, kind by kind.
class ShopSpecialPackageView : public Component {
 public:
  Template<ShopPackageGroup> group;
  FIELDS(group)

  void OnWake() override;

 private:
  void show();

  std::vector<Ref<ShopPackageGroup>> _groups;
};
