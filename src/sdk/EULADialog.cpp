/*
 * Opens the dialog in which the player accepts two or three terms, and the window that shows the
 * text of one of them. The first dialog stays reachable through `_eulaWin`, so that the second can
 * lock its controls on opening and give them back on closing. A choice is reported only once the
 * first two terms are on; the third is optional and its state is passed along.
 */
#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "sdk/CommonDialogs.hpp"
#include "sdk/Help.hpp"
#include "sdk/WebView.hpp"

namespace Norvik {

COMPONENT(EULATerm)
COMPONENT(EULAWindow, "EULADialog")
COMPONENT(EULADetailWindow, "EULADetailDialog")

std::vector<Ref<EULATerm>> EULAWindow::Terms() const {
  std::vector<Ref<EULATerm>> terms{List1, List2};
  if (List3) terms.push_back(List3);
  return terms;
}

// The order is the same on every call, because SetInteractable matches the controls with their
// saved states by index.
std::vector<Ref<Control>> EULAWindow::controls() const {
  std::vector<Ref<Control>> all{ButtonStart, ButtonAllAgree};
  for (const Ref<EULATerm>& term : Terms()) {
    all.push_back(term->EULAToggle);
    all.push_back(term->ButtonEULADetail);
  }
  return all;
}

// Locking saves the state of each control, and unlocking gives back only what was usable before.
// If the start button was off because a term wasn't accepted, it is still off afterwards.
void EULAWindow::SetInteractable(bool interactable) {
  const std::vector<Ref<Control>> all = controls();
  if (!interactable) {
    _before.clear();
    for (const Ref<Control>& one : all) _before.push_back(one->IsInteractable());
  }
  for (std::size_t i = 0; i < _before.size(); ++i) all[i]->SetInteractable(interactable && _before[i]);
}

void CommonDialogs::SetEULAInteractable(bool interactable) {
  if (_eulaWin) _eulaWin->SetInteractable(interactable);
}

void CommonDialogs::OpenEULADialog(const Template<EULAWindow>& original, SceneObject& canvas,
                                   const std::vector<std::string>& titles, const std::vector<std::string>& contents,
                                   const std::vector<bool>& checked, const OnOpenEULADetailDialog& onDetail,
                                   const Callback<bool, bool, bool>& onConfirm) {
  EULAWindow& window = Dialog::Open(original, canvas);
  _eulaWin = window;
  // With two terms the third row goes away. It must be cleared before Terms() is called below, or
  // the destroyed row would be among the terms.
  if (checked.size() < 3) {
    window.List3->Object().Destroy();
    window.List3 = nullptr;
  }
  const std::vector<Ref<EULATerm>> terms = window.Terms();
  // A missing term counts as off, so with two terms the third answer is false.
  const auto isOn = [terms](std::size_t i) { return i < terms.size() && terms[i]->EULAToggle->IsOn(); };
  const auto canStart = [isOn] { return isOn(0) && isOn(1); };
  const Callback<> refresh = [self = Ref(window), canStart] { self->ButtonStart->SetInteractable(canStart()); };

  // Titles and contents are read without a check, so both need at least as many entries as are
  // used here.
  for (std::size_t i = 0; i < std::min(terms.size(), checked.size()); ++i) {
    terms[i]->EULATitle->SetText(titles[i]);
    terms[i]->EULAToggle->SetOn(checked[i]);
    window.Listen(terms[i]->EULAToggle->Changed, [refresh](bool) { refresh(); });
    window.Listen(terms[i]->ButtonEULADetail->Clicked,
                  [onDetail, title = titles[i], content = contents[i]] { onDetail(title, content); });
  }
  // The toggles were set before their listeners were added, so the start button needs this first
  // update.
  refresh();

  // Also serves the back key, which therefore does nothing while one of the first two terms is
  // off. The third toggle is read before the window that holds it closes.
  const Callback<> confirm = [self = Ref(window), isOn, canStart, onConfirm] {
    if (!self || !canStart()) return;
    const bool third = isOn(2);
    self->CloseWindow();
    onConfirm(true, true, third);
  };
  window.OnBackKey(confirm);
  window.Listen(window.ButtonStart->Clicked, confirm);
  window.Listen(window.ButtonAllAgree->Clicked, [terms, confirm] {
    for (const Ref<EULATerm>& term : terms) term->EULAToggle->SetOn(true);
    confirm();
  });
}

namespace {

// Makes a page of a text, in the maker's style.
std::string pageOf(std::string_view text) {
  std::string page =
      "data:text/html;charset=utf-8,<html><head><meta name=\"viewport\" content=\"user-scalable=no\">"
      "<link rel=\"stylesheet\" href=\"" +
      Host<ProjectSettings>().policySite + "/cs/v2/style_golf.css\"></head><body><section><p>";
  // For example, "5%" and "#2" on two lines become "5%25<br>%232".
  for (const char c : text) {
    // These two signs have a meaning of their own in an address.
    if (c == '#' || c == '%') {
      page += c == '#' ? "%23" : "%25";
    } else if (c == '\n') {
      page += "<br>";
    } else {
      page += c;
    }
  }
  return page + "</p></section></body></html>";
}

}  // namespace

void CommonDialogs::ShowEULADetailWindow(const Template<EULADetailWindow>& original, SceneObject& canvas,
                                         const std::string& title, const std::string& content) {
  const bool isAddress = content.starts_with("http://") || content.starts_with("https://");
  // Returns before anything is locked. Without web views an address goes to the browser, and a
  // plain text isn't shown.
  if (!Host<WebViews>().IsAvailable()) return isAddress ? Help::OpenBrowserDirect(content) : void();
  SetEULAInteractable(false);
  EULADetailWindow& window = Dialog::Open(original, canvas);
  window.EULATitle->SetText(title);
  window.Object().SetActive(false);  // hidden until the page is there
  // Shows the window, also when the page can't be loaded: it has the button that leads back.
  const Callback<> show = [self = Ref(window)] {
    // The page may report back after the window has been closed.
    if (!self) return;
    self->Object().SetActive(true);
    self->Page->Show();
  };
  window.Page = Host<WebViews>().Open(*window.bg, {.Loaded = show, .Failed = [show](const std::string&) { show(); }});
  const Callback<> close = window.Closing([] { SetEULAInteractable(true); });
  window.OnBackKey(close);
  window.Listen(window.ButtonClose->Clicked, close);
  // Comes last, since `show` needs `Page` to be assigned.
  window.Page->Load(isAddress ? content : pageOf(content));
}

}  // namespace Norvik
