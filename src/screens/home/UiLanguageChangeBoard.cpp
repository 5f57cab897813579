/*
 * Lists the game's languages as toggles and applies the chosen one on confirmation. OnWake builds
 * the views once, OnEnable marks the current language when the board is opened, and the confirm
 * handler reads the choice back from the toggles. Nothing is changed before that, so closing the
 * board leaves the language as it is.
 */
#include "screens/home/UiLanguageChangeBoard.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/GameLanguage.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiLanguageChangeView, "Home/LanguageView")
COMPONENT(UiLanguageChangeBoard, "Home/LanguagePopup")

void UiLanguageChangeBoard::OnWake() {
  const std::vector<std::string>& languages = Host<Localization>().Languages();
  if (languages.empty()) Log::Error("Cant make language view");
  for (const std::string& language : languages) {
    UiLanguageChangeView& view = uiLanguageChangeViewTemplate.Make(viewParents.Get());
    view.Nation = language;
    view.nationText->SetText(GameText(language));
    // The shared group ties the toggles together; OnClickConfirmButton relies on it and takes the
    // first one that is on.
    view.toggle->SetGroup(group);
    _viewDatas.push_back(view);
  }
  Listen(confirmButton->Clicked, &UiLanguageChangeBoard::OnClickConfirmButton);
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

void UiLanguageChangeBoard::OnEnable() {
  for (const auto& view : _viewDatas) {
    if (EqualIgnoringCase(view->Nation, Host<Localization>().CurrentLanguage())) view->toggle->SetOn(true);
  }
}

void UiLanguageChangeBoard::OnClickConfirmButton() {
  const auto chosen = std::ranges::find_if(_viewDatas, [](const auto& view) { return view->toggle->IsOn(); });
  if (chosen == _viewDatas.end()) return;
  const std::string language = (*chosen)->Nation;
  PopupManager& popups = *PopupManager::Instance();
  if (language == Host<Localization>().CurrentLanguage()) {
    return popups.ShowConfirmPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"),
                                   GameText("OPTION_LANGUAGE_CHANGE_FAIL_POPUP_DESC"));
  }
  // If the choice isn't taken, neither the success message nor the restart follows.
  if (!GameLanguage::Choose(language)) return;
  // The restart is handed to the popup as a callback instead of being called here, so that the
  // message comes first.
  popups.ShowConfirmPopUp(GameText("OPTION_LANGUAGE_CHANGE_SUCCESS_POPUP_TITLE"),
                          GameText("OPTION_LANGUAGE_CHANGE_SUCCESS_POPUP_DESC"), &StormleaUtil::RestartApp);
}
