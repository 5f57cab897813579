#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/ui/Label.hpp"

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
