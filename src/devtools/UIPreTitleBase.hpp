/*
 * Declares a component that makes account buttons from a template under a common parent, or goes
 * on without choosing an account.
 */
#pragma once

#include "engine/Operations.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"

// Lets a developer choose an account.
class UIPreTitleBase : public Component {
 public:
  Template<Button> buttonTemplate;
  Ref<SceneObject> buttonParents;
  FIELDS(buttonTemplate, buttonParents)

  void MakeUserLists();
  void MakeNewUserButton();
  OPERATIONS(MakeUserLists, MakeNewUserButton)
};
