#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Toggle.hpp"
#include "sdk/Dialog.hpp"
#include "sdk/Help.hpp"
#include "sdk/TextManager.hpp"

class WebPage;

namespace Norvik {

// A window for messages and questions, with the buttons of both; those that a kind doesn't need are removed.
class DialogWindow : public Dialog {
 public:
  Ref<Label> DialogTitle;
  Ref<SceneObject> DialogContent;  // gets the lines of the message
  Ref<Button> DialogYes;
  Ref<Button> DialogNo;
  Ref<Button> DialogOk;
  FIELDS(DialogTitle, DialogContent, DialogNo, DialogYes, DialogOk)
};

class PermissionWindow : public Dialog {
 public:
  Ref<Label> ReqTitle;
  Ref<Label> ReqMessage;
  Ref<Button> Okay;
  FIELDS(ReqTitle, ReqMessage, Okay)
};

class VersionUpWindow : public Dialog {
 public:
  Ref<SceneObject> UpdateContent;  // gets the lines that describe the new version
  Ref<Button> GoToUpdate;
  Ref<Button> Cancel;
  FIELDS(UpdateContent, GoToUpdate, Cancel)
};

// Says that the service is being maintained. The back key keeps its meaning.
class ServiceCheckWindow : public Component {
 public:
  Ref<Label> MaintenanceContents;
  Ref<Label> MaintenanceTime;
  Ref<Button> ServerCheckWinButtonRetry;
  FIELDS(MaintenanceContents, MaintenanceTime, ServerCheckWinButtonRetry)
};

class PromoEventWindow : public Dialog {
 public:
  Ref<Button> EventImage;
  Ref<RawImage> Picture;   // stands on EventImage
  ::Ref<::Toggle> Toggle;  // the player wants to see no more events today
  Ref<Button> Close;
  FIELDS(EventImage, Picture, Toggle, Close)
};

// One of the terms in the window that lists them.
class EULATerm : public Component {
 public:
  Ref<Label> EULATitle;
  Ref<Toggle> EULAToggle;
  Ref<Button> ButtonEULADetail;
  FIELDS(EULATitle, EULAToggle, ButtonEULADetail)
};

class EULAWindow : public Dialog {
 public:
  Ref<EULATerm> List1;  // terms of service
  Ref<EULATerm> List2;  // use of personal information
  Ref<EULATerm> List3;  // advertisements; nobody has to accept these
  Ref<Button> ButtonStart;
  Ref<Button> ButtonAllAgree;
  FIELDS(List1, List2, List3, ButtonStart, ButtonAllAgree)

  // The terms that this window has.
  std::vector<Ref<EULATerm>> Terms() const;
  void SetInteractable(bool interactable);  // false locks the terms; true makes them as they were before

 private:
  std::vector<Ref<Control>> controls() const;
  std::vector<bool> _before;
};

// Shows the whole text of one of the terms.
class EULADetailWindow : public Dialog {
 public:
  Ref<Label> EULATitle;
  Ref<SceneObject> bg;  // the area for the page
  Ref<Button> ButtonClose;
  FIELDS(EULATitle, bg, ButtonClose)

  std::shared_ptr<WebPage> Page;
};

// Dialogs that work before the game has its own texts and popups. The caller brings the templates of the window and of
// a line, and the canvas. A message has its line ends at each "|".
class CommonDialogs {
 public:
  ENUM_MEMBER(ButtonType, std::int32_t, Yes, No, Ok)
  using OnButtonDelegate = Callback<ButtonType>;
  using StringTag = TextManager::StringTag;

  // Asks a question. Both here and in a message the back key counts as No.
  static void ShowYesNoDialog(const Template<DialogWindow>& window, const Template<Label>& line, SceneObject& canvas,
                              const std::string& title, const std::string& message, const OnButtonDelegate& onButton);
  // Without a label the button says OK.
  static void ShowMessageDialog(const Template<DialogWindow>& window, const Template<Label>& line, SceneObject& canvas,
                                const std::string& title, const std::string& message, const OnButtonDelegate& onButton,
                                const std::string& buttonLabel = "");

  // Asks for permissions. The back key counts as Ok.
  static PermissionWindow& ShowRequestPermission(const Template<PermissionWindow>& window, SceneObject& canvas,
                                                 const std::string& title, const std::string& message,
                                                 const OnButtonDelegate& onButton);
  // Asks for an update. Without an option the player can't go on with the old version.
  static void ShowVersionUpWindow(const Template<VersionUpWindow>& window, const Template<Label>& line,
                                  SceneObject& canvas, const Callback<>& onFinished, bool isOption,
                                  const std::string& version, const std::string& updateUrl);
  // The dialog stays until it is closed from outside.
  static ServiceCheckWindow& ShowServiceCheckDialog(const Template<ServiceCheckWindow>& window, SceneObject& canvas,
                                                    const std::string& contents, const std::string& time,
                                                    const Callback<>& onRetry);
  static void CloseServiceCheckDialog(const Ref<ServiceCheckWindow>& window);
  // Shows an event, and reports whether the player wants to see no more today.
  static void OpenPromoEventWindow(const Template<PromoEventWindow>& window, SceneObject& canvas,
                                   const Ptr<Texture>& image, const std::string& url, const Callback<bool>& onClose);

  // --- Terms, with their titles, contents and whether they are accepted already. There are two or three.
  using OnOpenEULADetailDialog = Callback<std::string, std::string>;
  static void OpenEULADialog(const Template<EULAWindow>& window, SceneObject& canvas,
                             const std::vector<std::string>& titles, const std::vector<std::string>& contents,
                             const std::vector<bool>& checked, const OnOpenEULADetailDialog& onDetail,
                             const Callback<bool, bool, bool>& onConfirm);
  static void SetEULAInteractable(bool interactable);
  // Shows the whole text of one of the terms. `content` is the address of a page, or the text itself. The list of terms
  // can't be touched meanwhile. Where the game can't show pages, the browser opens the address.
  static void ShowEULADetailWindow(const Template<EULADetailWindow>& window, SceneObject& canvas,
                                   const std::string& title, const std::string& content);

  // Opens a page of the help centre in the browser, and reports at once that the page is closed.
  ENUM_MEMBER(HelpDialogAction, std::int32_t, Open, Close)
  using OnHelpDialog = Callback<HelpDialogAction>;
  static void ShowHelpWindow(Help::HelpItem item, const std::string& baseUrl, const Help::Question& question,
                             const OnHelpDialog& onHelp = {});

  static void ResetCanvasReferenceSize(const Ref<Canvas>& canvas);
  // The distances from the edges of the screen to a window in the middle of a canvas, in pixels. The factor, in units
  // of the canvas, moves the window down.
  static Help::Margins GetCurrentScreenMargin(const Ref<Canvas>& canvas, const Ref<SceneObject>& window, float factor);
  // The child of that name, or else that of the first child, and so on down.
  static Ref<SceneObject> FindObject(Ref<SceneObject> root, std::string_view name);

 private:
  static inline Ref<EULAWindow> _eulaWin;
};

}  // namespace Norvik
