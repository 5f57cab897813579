#pragma once

#include "foundation/SingletonMono.hpp"

// The bar that counts the player's money and keys.
class UserDataView : public SingletonMono<UserDataView> {
 public:
  Ref<SceneObject> goldTr, gemTr, keyTr;  // the places of the counters
  FIELDS(goldTr, gemTr, keyTr)
};
