/*
 * Makes a button for each account in the loaded list, which marks that account as the one to use
 * and opens the title scene; the way for a new user opens the title directly.
 */
#include "devtools/UIPreTitleBase.hpp"

#include "devtools/EditorAccountManager.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Label.hpp"
#include "ui/SceneControler.hpp"

COMPONENT(UIPreTitleBase)

static void openTitle() {
  if (const auto& scenes = SceneControler::Instance()) scenes->SetNextScene(SCENE_TYPE::TITLE);
}

void UIPreTitleBase::MakeUserLists() {
  EditorAccountManager::Instance().LoadAccountList();
  for (const std::string& account : EditorAccountManager::Instance().availableAccountList) {
    Button& button = buttonTemplate.Make(buttonParents.Get());
    const Ref<Label> label = button.Object().First<Label>();
    (label ? *label : SceneObject::Create("Text", &button.Object()).Add<Label>())
        .SetText(std::string(CutText(account, 0, 3)));
    // Captures a copy of the account, as the click comes long after the loop. The choice is stored
    // before the scene is requested.
    button.Clicked.AddListener([account] {
      EditorAccountManager::Instance().useExistAccount = true;
      EditorAccountManager::Instance().selectedAccountUID = account;
      openTitle();
    });
  }
}
void UIPreTitleBase::MakeNewUserButton() { openTitle(); }
