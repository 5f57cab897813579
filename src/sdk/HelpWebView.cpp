/*
 * Shows a help page inside the game, on a canvas of its own, and fills in the page's form by
 * script. The one open page is held in `helpWebView`; opening, closing and the page's callbacks
 * all go through it. The page is created first and loaded last, and it becomes visible only when
 * it reports that it has loaded.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/ComponentKind.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/RectTransform.hpp"
#include "sdk/Help.hpp"
#include "sdk/WebView.hpp"

namespace Norvik {
namespace {

// Takes the place of a page that can't be loaded.
constexpr const char* NotResponding =
    "data:text/html,<html><body><br><br><p style=\"font-size: 3.0em; text-align: center;\">Server Not "
    "Responding</p></body></html>";

// Holds the page on a canvas of its own.
class HelpWebView : public Component {
 public:
  std::unique_ptr<WebPage> Page;
};

// Null while no page is open. Callbacks must check it, since they can come after the page was
// closed.
Ref<HelpWebView> helpWebView;

// Writes a text as a literal of the page's script.
std::string quoted(const std::string& text) {
  // A JSON text is also a valid script literal, so quotes and line breaks can't end it early: A"b
  // becomes "A\"b". Broken UTF-8 is replaced, where the default would throw.
  return nlohmann::json(text).dump(-1, ' ', true, nlohmann::json::error_handler_t::replace);
}

// A script that fills the fields of the page's form with what the game knows.
std::string scriptFor(const Help::Question& question) {
  std::string script;
  // Each piece has its own braces, so that `e` can be declared again and again. A page without the
  // element is left as it is.
  const auto set = [&](const char* element, const char* property, const std::string& value) {
    script += std::string("{const e=document.getElementById('") + element + "');if(e){e." + property + "=" +
              quoted(value) + ";e.readOnly=true;}}";
  };
  // All three are needed; if one is missing, neither the link nor the user's information is filled
  // in.
  if (!question.UserId.empty() && !question.Nickname.empty() && !question.AppVersion.empty()) {
    const DeviceFacts& device = Host<DeviceFacts>();
    set("support_link", "href", Help::SupportMailLink(question.UserId, question.Nickname, question.AppVersion));
    set("request_user_information", "value",
        "UserID : " + question.UserId + "\nNick Name : " + question.Nickname +
            "\nApplication Version : " + question.AppVersion + "\nDevice Model : " + device.Model +
            "\nDevice OS Version : " + device.OperatingSystem);
  }
  if (!question.RestrictedUser.empty()) set("request_restricted_user", "value", question.RestrictedUser);
  if (!question.ReportBody.empty()) {
    set("request_report", "value", question.ReportBody);
    // Moving the focus can scroll the page, so it is sent back to the top afterwards.
    script += "document.getElementById('request_anonymous_requester_email')?.focus();window.scrollTo(0,0);";
  }
  return script;
}

}  // namespace

COMPONENT(HelpWebView)

void Help::CloseHelpWebView() {
  // Closing when nothing is open does nothing.
  if (helpWebView) helpWebView->Object().Destroy();
  helpWebView = nullptr;
}

void Help::OpenHelpWebView(HelpItem item, const std::string& baseUrl, const Margins& margins, const Question& question,
                           const Callback<>& onLoaded, const Maybe<std::vector<std::string>>& supportedLanguages) {
  if (helpWebView) return CloseHelpWebView();
  std::string url = PageInGame(item, baseUrl, question.ZendeskPageCode, supportedLanguages);
  // The browser gets the address with the player's data in it, because no script can fill in the
  // form there.
  if (!Host<WebViews>().IsAvailable()) return OpenHelpBrowserDirect(item, baseUrl, question, supportedLanguages);
  // The search goes on from the "%" just written, which is no space, so it always moves forward.
  for (std::size_t at = url.find(' '); at != std::string::npos; at = url.find(' ', at)) url.replace(at, 1, "%20");

  SceneObject& screen = SceneObject::Create("HelpWebView");
  screen.Add<Canvas>();
  helpWebView = screen.Add<HelpWebView>();
  SceneObject& place = SceneObject::Create("page", &screen);
  // The second corner is measured from the upper right, hence the minus signs. Margins of 10 left,
  // 20 top, 30 right and 40 bottom give (10, 40) and (-30, -20).
  RectTransform::Of(place).SetOffsets({float(margins.Left), float(margins.Bottom)},
                                      {-float(margins.Right), -float(margins.Top)});
  const auto load = [](const std::string& address) {
    if (helpWebView) helpWebView->Page->Load(address);
  };
  helpWebView->Page =
      Host<WebViews>().Open(place, {.Loaded =
                                        [question, onLoaded] {
                                          if (!helpWebView) return;
                                          // Runs before the page is shown, so that the player
                                          // doesn't see the fields empty.
                                          if (const std::string script = scriptFor(question); !script.empty()) {
                                            helpWebView->Page->Run(script, {});
                                          }
                                          helpWebView->Page->Show();
                                          onLoaded();
                                        },
                                    .Failed = [load](const std::string&) { load(NotResponding); }});
  // Both callbacks use `Page`, so loading starts only after it has been assigned.
  load(url);
}

}  // namespace Norvik
