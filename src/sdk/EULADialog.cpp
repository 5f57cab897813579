#include "engine/ComponentKind.hpp"
#include "sdk/CommonDialogs.hpp"

namespace Norvik {

COMPONENT(EULATerm)
COMPONENT(EULAWindow, "EULADialog")

std::vector<Ref<EULATerm>> EULAWindow::Terms() const {
  std::vector<Ref<EULATerm>> terms{List1, List2};
  if (List3) terms.push_back(List3);
  return terms;
}

std::vector<Ref<Control>> EULAWindow::controls() const {
  std::vector<Ref<Control>> all{ButtonStart, ButtonAllAgree};
  for (const Ref<EULATerm>& term : Terms()) {
    all.push_back(term->EULAToggle);
    all.push_back(term->ButtonEULADetail);
  }
  return all;
}

void EULAWindow::SetInteractable(bool interactable) {
  const std::vector<Ref<Control>> all = controls();
  if (!interactable) {
    _before.clear();
    for (const Ref<Control>& one : all) _before.push_back(one->IsInteractable());
  }
  for (std::size_t i = 0; i < _before.size(); ++i) all[i]->SetInteractable(interactable && _before[i]);
}

void CommonDialogs::SetEULAInteractable(bool interactable) {
  if (EULAWin) EULAWin->SetInteractable(interactable);
}

void CommonDialogs::OpenEULADialog(const Template<EULAWindow>& original, SceneObject& canvas,
                                   const std::vector<std::string>& titles, const std::vector<std::string>& contents,
                                   const std::vector<bool>& checked, const OnOpenEULADetailDialog& onDetail,
                                   const Callback<bool, bool, bool>& onConfirm) {
  EULAWindow& window = Dialog::Open(original, canvas);
  EULAWin = window;
  if (checked.size() < 3) {
    window.List3->Object().Destroy();
    window.List3 = nullptr;
  }
  const std::vector<Ref<EULATerm>> terms = window.Terms();
  const auto isOn = [terms](std::size_t i) { return i < terms.size() && terms[i]->EULAToggle->IsOn(); };
  const auto canStart = [isOn] { return isOn(0) && isOn(1); };
  const Callback<> refresh = [self = Ref(window), canStart] { self->ButtonStart->SetInteractable(canStart()); };

  for (std::size_t i = 0; i < std::min(terms.size(), checked.size()); ++i) {
    terms[i]->EULATitle->SetText(titles[i]);
    terms[i]->EULAToggle->SetOn(checked[i]);
    window.Listen(terms[i]->EULAToggle->Changed, [refresh](bool) { refresh(); });
    window.Listen(terms[i]->ButtonEULADetail->Clicked,
                  [onDetail, title = titles[i], content = contents[i]] { onDetail(title, content); });
  }
  refresh();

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

}  // namespace Norvik
