#pragma once

#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "ui/ViewModel.hpp"

namespace golf {
struct TbShop;
}

// What the popups that sell one thing have in common. A tap on the price closes them: at once when the player can't
// pay, or else after a second in which nothing else can be pressed.
class ShopBuyModel : public ViewModel {
 public:
  Ptr<golf::TbShop> tbShop;  // what is on sale; none where goods are only shown
  Signal<> WhenSet;          // another item is to be shown

  virtual void OnClickBuyButton();
  bool IsClosing() const { return bool(_closing); }
  void Dispose() override { _closing.End(); }

 protected:
  void open();
  // Asks the server for the item. Called when the player can pay.
  virtual void buy(const golf::TbShop& row);

 private:
  Subscription _closing;
};
