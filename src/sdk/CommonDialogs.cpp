/*
 * Makes dialogs from templates, fills in their texts and passes the player's choice to the
 * caller's callback. Most windows are opened by Dialog::Open, with the back key and a button
 * leading to the same end. The service check window is made directly from its template and stays
 * until CloseServiceCheckDialog removes it. Help and update links go to the browser.
 */
#include "sdk/CommonDialogs.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/PictureShapes.hpp"
#include "engine/ui/RectTransform.hpp"

namespace Norvik {

COMPONENT(DialogWindow, "SystemDialog")
COMPONENT(PermissionWindow, "RequestPermissionDialog")
COMPONENT(VersionUpWindow, "UpdateMessageDialog")
COMPONENT(ServiceCheckWindow, "ServiceCheckDialog")
COMPONENT(PromoEventWindow, "PromoEventDialog")

namespace {

using ButtonType = CommonDialogs::ButtonType;

// Each '|' begins a new label, and the labels are named 0, 1, 2 and so on. "a||b" gives three
// lines with an empty one in the middle; an empty message gives one empty line.
void addLines(SceneObject& content, const Template<Label>& line, const std::string& message) {
  int number = 0;
  for (std::size_t start = 0, end = 0; end != std::string::npos; start = end + 1) {
    end = message.find('|', start);
    Label& label = line.Make(&content);
    label.Object().SetName(std::to_string(number++));
    // For the last line end is npos, and the huge length makes substr take the rest.
    label.SetText(message.substr(start, end - start));
  }
}

Callback<> answer(Dialog& window, const CommonDialogs::OnButtonDelegate& onButton, ButtonType button) {
  return window.Closing([=] { onButton(button); });
}

DialogWindow& open(const Template<DialogWindow>& original, const Template<Label>& line, SceneObject& canvas,
                   const std::string& title, const std::string& message,
                   const CommonDialogs::OnButtonDelegate& onButton) {
  DialogWindow& window = Dialog::Open(original, canvas);
  window.DialogTitle->SetText(title);
  addLines(*window.DialogContent, line, message);
  // The back key counts as No, also in a message dialog, where the only button answers Ok. Callers
  // must be ready for both.
  window.OnBackKey(answer(window, onButton, ButtonType::No));
  return window;
}

// Shows a picture of any shape undistorted, as large as its frame has room for.
void fit(const RawImage& picture, Vector2 frame) {
  const Vector2 size = Host<PictureShapes>().SizeOf(*picture.Texture);
  // The smaller of the two ratios makes both sides fit: a picture of 800 by 400 in a frame of 400
  // by 400 is scaled by 0.5 to 400 by 200. A size of zero is skipped, since it would be divided
  // by.
  if (size.x > 0 && size.y > 0) picture.Rect().SetSize(size * std::min(frame.x / size.x, frame.y / size.y));
}

}  // namespace

void CommonDialogs::ShowYesNoDialog(const Template<DialogWindow>& original, const Template<Label>& line,
                                    SceneObject& canvas, const std::string& title, const std::string& message,
                                    const OnButtonDelegate& onButton) {
  DialogWindow& window = open(original, line, canvas, title, message, onButton);
  // The template carries the buttons of both kinds of dialog, so the one that isn't needed here is
  // removed.
  window.DialogOk->Object().Destroy();
  window.Listen(window.DialogYes->Clicked, answer(window, onButton, ButtonType::Yes));
  window.Listen(window.DialogNo->Clicked, answer(window, onButton, ButtonType::No));
}

void CommonDialogs::ShowMessageDialog(const Template<DialogWindow>& original, const Template<Label>& line,
                                      SceneObject& canvas, const std::string& title, const std::string& message,
                                      const OnButtonDelegate& onButton, const std::string& buttonLabel) {
  DialogWindow& window = open(original, line, canvas, title, message, onButton);
  window.DialogYes->Object().Destroy();
  window.DialogNo->Object().Destroy();
  window.Listen(window.DialogOk->Clicked, answer(window, onButton, ButtonType::Ok));
  // The button may have no label of its own. An empty buttonLabel takes the translated word for
  // okay.
  const Ref<Label> label = window.DialogOk->Object().First<Label>();
  if (label) label->SetText(buttonLabel.empty() ? TextManager::GetString(StringTag::Okay) : buttonLabel);
}

PermissionWindow& CommonDialogs::ShowRequestPermission(const Template<PermissionWindow>& original, SceneObject& canvas,
                                                       const std::string& title, const std::string& message,
                                                       const OnButtonDelegate& onButton) {
  PermissionWindow& window = Dialog::Open(original, canvas);
  // Here the back key counts as Ok, unlike in the dialogs made by open. The parts below may be
  // missing from the template, so each is checked before use.
  window.OnBackKey(answer(window, onButton, ButtonType::Ok));
  if (window.ReqTitle) window.ReqTitle->SetText(title);
  if (window.ReqMessage) window.ReqMessage->SetText(message);
  if (window.Okay) window.Listen(window.Okay->Clicked, answer(window, onButton, ButtonType::Ok));
  return window;
}

void CommonDialogs::ShowVersionUpWindow(const Template<VersionUpWindow>& original, const Template<Label>& line,
                                        SceneObject& canvas, const Callback<>& onFinished, bool isOption,
                                        const std::string& version, const std::string& updateUrl) {
  VersionUpWindow& window = Dialog::Open(original, canvas);
  addLines(*window.UpdateContent, line, version);
  // Going to the update leaves the window open, so the player still finds it when he comes back
  // from the browser.
  window.Listen(window.GoToUpdate->Clicked, [updateUrl] { Help::OpenBrowserDirect(updateUrl); });
  // A required update has no way out: the cancel button goes, no back key is set, and onFinished
  // isn't called.
  if (!isOption) return window.Cancel->Object().Destroy();
  const Callback<> close = window.Closing(onFinished);
  window.OnBackKey(close);
  window.Listen(window.Cancel->Clicked, close);
}

ServiceCheckWindow& CommonDialogs::ShowServiceCheckDialog(const Template<ServiceCheckWindow>& original,
                                                          SceneObject& canvas, const std::string& contents,
                                                          const std::string& time, const Callback<>& onRetry) {
  // A retry doesn't close this window. The caller keeps the returned window and closes it when the
  // service is back.
  ServiceCheckWindow& window = original.Make(&canvas);
  window.MaintenanceContents->SetText(contents);
  window.MaintenanceTime->SetText(time);
  window.Listen(window.ServerCheckWinButtonRetry->Clicked, onRetry);
  return window;
}

void CommonDialogs::CloseServiceCheckDialog(const Ref<ServiceCheckWindow>& window) {
  // The Ref is empty once the window is gone, so closing twice does no harm.
  if (window) window->Object().Destroy();
}

void CommonDialogs::OpenPromoEventWindow(const Template<PromoEventWindow>& original, SceneObject& canvas,
                                         const Ptr<Texture>& image, const std::string& url,
                                         const Callback<bool>& onClose) {
  PromoEventWindow& window = Dialog::Open(original, canvas);
  // The texture must be set before fit, which reads the picture's shape from it. The button around
  // the picture serves as the frame.
  window.Picture->Texture = image;
  fit(*window.Picture, window.EventImage->Rect().Size());
  window.Listen(window.EventImage->Clicked, [url] { Help::OpenBrowserDirect(url); });
  // Written out instead of using Closing with a fixed answer, because the state of the toggle
  // counts at the moment of closing. It is read before CloseWindow, while the window surely
  // exists. A second call after the window is gone does nothing.
  const Callback<> close = [self = Ref(window), onClose] {
    if (!self) return;
    const bool isEnough = self->Toggle->IsOn();
    self->CloseWindow();
    onClose(isEnough);
  };
  window.OnBackKey(close);
  window.Listen(window.Close->Clicked, close);
}

void CommonDialogs::ShowHelpWindow(Help::HelpItem item, const std::string& baseUrl, const Help::Question& question,
                                   const OnHelpDialog& onHelp) {
  Help::OpenHelpBrowserDirect(item, baseUrl, question);
  // Help appears in the browser and no window stays open here, so the end is reported at once and
  // not when the player returns.
  onHelp(HelpDialogAction::Close);
}

Help::Margins CommonDialogs::GetCurrentScreenMargin(const Ref<Canvas>& canvas, const Ref<SceneObject>& window,
                                                    float factor) {
  if (!canvas || !window) return {};
  // Half of what the window leaves free, in canvas units; the scale then makes it pixels, cut to
  // whole numbers. A canvas of 1600 by 2560, a window of 1200 by 2000, a scale of 0.5 and a factor
  // of 20 give 100, 150, 100 and 130. The factor moves the window up or down without changing the
  // sum of the margins.
  const Vector2 gap = (canvas->Size() - RectTransform::Of(*window).Size()) * 0.5f;
  const auto pixels = [scale = canvas->ScaleFactor()](float units) { return int(units * scale); };
  return {pixels(gap.x), pixels(gap.y + factor), pixels(gap.x), pixels(gap.y - factor)};
}

// Asks the root first, then its first child, then the first child of that, until one finds the
// name or has no children. Children beside the first aren't entered in this way.
Ref<SceneObject> CommonDialogs::FindObject(Ref<SceneObject> root, std::string_view name) {
  while (root) {
    if (const Ref<SceneObject> found = root->FindChild(name)) return found;
    root = root->ChildCount() > 0 ? root->Child(0) : Ref<SceneObject>();
  }
  return {};
}

void CommonDialogs::ResetCanvasReferenceSize(const Ref<Canvas>& canvas) {
  if (!canvas) return;
  const Vector2 screen = Canvas::ScreenSize();
  // A square screen gets the upright size, since only a width greater than the height counts as
  // landscape.
  canvas->ReferenceResolution = screen.x > screen.y ? Vector2{2560, 1600} : Vector2{1600, 2560};
}

}  // namespace Norvik
