/*
 * Adds the unread counts of two badges into one on a button, and opens and closes the small menu
 * that the button belongs to. The menu object hides itself when one of its ways is taken; the
 * button's component keeps both counts, toggles the menu and closes it on a touch elsewhere.
 */
#include "screens/home/UiMenuTab.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Touches.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/home/UiOptionBoard.hpp"
#include "screens/social/UiMailBoxPopup.hpp"

COMPONENT(UiMenuTabObject)
COMPONENT(UiMenuTab, "Home/MenuTab")
HOME_TAB(UiMenuTab, Home)

UiBasicRedDot& UiMenuTabObject::OptionRedDotObject() const { return *options->Object().First<UiBasicRedDot>(true); }
UiBasicRedDot& UiMenuTabObject::MailRedDotObject() const { return *mail->redDotObject; }

void UiMenuTabObject::OnWake() {
  Listen(options->button->Clicked, &UiMenuTabObject::OffTab);
  Listen(mail->button->Clicked, &UiMenuTabObject::OffTab);
  Listen(lessonButton->Clicked, [this] {
    if (const auto home = Object().Above<UIHomeBase>()) home->StartTutorial();
  });
}

void UiMenuTab::OnStart() {
  // Each badge writes its own field, then the sum is shown: 2 from the options and 3 from the mail
  // give 5.
  const auto follow = [this](const UiBasicRedDot& badge, int& count) {
    Listen(badge.whenCurrentRedDotNumChanged(), [this, &count](int now) {
      count = now;
      basicRedDot->Initialize(_optionRedDotNum + _mailRedDotNum);
    });
  };
  follow(tabObject->OptionRedDotObject(), _optionRedDotNum);
  follow(tabObject->MailRedDotObject(), _mailRedDotNum);
  Listen(button->Clicked, &UiMenuTab::OnClickTab);
  tabObject->OffTab();
}

void UiMenuTab::OnClickTab() {
  Object().SetIndex(-1);  // the open menu lies over its neighbours
  tabObject->SetActive(!tabObject->Object().IsActiveSelf());
}

// A touch beside the menu closes it.
void UiMenuTab::OnFrame() {
  if (!Touches::WentDown()) return;
  // Touches on these buttons are left to their clicks. If a touch on the tab's own button closed
  // the menu here, the click after it would open it again.
  for (const Ref<Button>& own :
       {button, tabObject->options->button, tabObject->mail->button, tabObject->lessonButton}) {
    if (Touches::Holds(*own)) return;
  }
  tabObject->OffTab();
}
