/*
 * Connects the screen of the starting patch with its view model. OnAwake sets the model's
 * callbacks, which drive the text, the bar and the popups. When the size is known, ask opens a
 * dialog or goes straight on to confirm, which closes the dialog, shows the bar and calls
 * Model->Confirm to let the patch continue.
 */
#include "downloads/PatcherView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Template.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "sdk/TextManager.hpp"
#include "ui/PopupManager.hpp"

using Norvik::TextManager;

COMPONENT(ConfirmDialog, "ConfirmDialog")
COMPONENT(PatcherView, "PatcherView")

void PatcherView::OnAwake() {
  ShowWithModel(Object());
  // The model outlives this screen, so its callbacks first look whether the screen is still there.
  const auto onScreen = [self = Ref(*this)](auto show) {
    // Takes any number of values, so one wrapper fits callbacks of different signatures.
    return [self, show](const auto&... values) {
      if (self) show(*self, values...);
    };
  };
  Model->WhenCheckDownloadFiles = onScreen([](PatcherView& view) {
    view.progressSlider->Object().SetActive(false);
    view.message->SetText(TextManager::GetString(TextManager::StringTag::CheckDownloadFiles));
  });
  Model->WhenPatchBinDownComplete = onScreen([](PatcherView& view, std::int64_t size) { view.ask(size); });
  Model->WhenTotalProgressed = onScreen([](PatcherView& view, const auto&... values) { view.showProgress(values...); });
  Model->WhenFileCompleted = onScreen([](PatcherView& view, const std::string&, std::int32_t done, std::int32_t count) {
    // The file counts also serve as the bar's range: 3 of 10 files gives the text "3/10" and the
    // value 3 between 0 and 10.
    view.showProgress(done, count, done, count);
  });
  Model->WhenAllCompleted = onScreen([](PatcherView& view) { view.closeDialog(); });
  Model->WhenErrorOccurred = onScreen([](PatcherView& view, const auto&...) { view.tellError(); });
}

// Shows one popup, however many files bring an error: the patch doesn't go on after the first.
void PatcherView::tellError() {
  const std::string text = TextManager::GetString(TextManager::StringTag::ErrorDownloadFiles);
  message->SetText(text);
  const Ref<PopupManager>& popups = PopupManager::Instance();
  // The flag is set only when there is a popup manager, so an error that comes without one doesn't
  // use up the single popup.
  if (!popups || std::exchange(_hasFailed, true)) return;
  popups->ShowConfirmPopUp(TextManager::GetString(TextManager::StringTag::DownloadAssetTitle), text,
                           &StormleaUtil::RestartApp);
}

void PatcherView::showProgress(std::int64_t received, std::int64_t size, std::int32_t done, std::int32_t count) {
  message->SetText(std::to_string(done) + "/" + std::to_string(count));
  progressSlider->SetRange(0, float(size));
  progressSlider->SetValue(float(received));
}

void PatcherView::ask(std::int64_t size) {
  const Ref<GlobalConfig>& config = GlobalConfig::Instance();
  const Ref<PopupManager>& popups = PopupManager::Instance();
  const bool asks = config && config->Execute.UseConfirmPopupOnDefaultBundle && popups;
  // Without the config, its setting, the popup manager or the template, the patch goes on without
  // a question.
  if (const Ref<SceneObject> dialog = asks ? Templates::Find("ConfirmDialog") : nullptr) {
    _popupDialog = Copy(*dialog, &popups->Object()).Get<ConfirmDialog>();
    _popupDialog->WIFIText->SetText(PatcherViewModel::DownloadQuestion(size));
    // The routine is started on this view and not on the dialog, because confirm destroys the
    // dialog in its first step.
    Listen(_popupDialog->Okay->Clicked, [this] { StartRoutine(confirm()); });
  } else {
    StartRoutine(confirm());
  }
}

Routine PatcherView::confirm() {
  closeDialog();
  co_await EndOfFrame();
  progressSlider->Object().SetActive(true);
  co_await EndOfFrame();
  Model->Confirm();
}

void PatcherView::closeDialog() {
  if (_popupDialog) _popupDialog->Object().Destroy();
  // Cleared so that a further call, as from OnFrameDestroy after completion, finds nothing to
  // destroy.
  _popupDialog = nullptr;
}
