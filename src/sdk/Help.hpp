#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"

namespace Norvik {

// The pages that help a player, in his language, and the mail to the people who can.
class Help {
 public:
  ENUM_MEMBER(HelpItem, std::int32_t, None, Main, PrivacyPolicy, TermsOfService, AcquirePossibility, ZendeskMain,
              ZendeskPrivacyPolicy, ZendeskTermsOfService, ZendeskAcquirePossibility, ZendeskProbability,
              ZendeskDirectPage, ZendeskRestrictedUserReport, ZendeskGachaBallAcquirePossibility = 100,
              ZendeskTourRouletteAcquirePossibility)

  // Who asks for help, and what for. Goes along with the address.
  struct Question {
    std::string UserId;
    std::string Nickname;
    std::string AppVersion;
    std::string ZendeskPageCode;  // the page for ZendeskDirectPage
    std::string RestrictedUser;   // the player who is reported, and why
    std::string ReportBody;
    std::string ReportBodyDetails;
  };

  // The address of a page. `baseUrl` leads to the maker's own pages, which are in English and Korean unless listed.
  static std::string AddressOf(HelpItem item, const std::string& baseUrl, const Question& question = {},
                               const Maybe<std::vector<std::string>>& supportedLanguages = {});
  // The same for a page that is shown inside the game. When the page has loaded, it gets what is known of the player.
  static std::string PageInGame(HelpItem item, const std::string& baseUrl, const std::string& zendeskPageCode = "",
                                const Maybe<std::vector<std::string>>& supportedLanguages = {});
  // The name that pages have for a language of the game: "ko", "ja", or else "en_us".
  static std::string LanugageToLocale(std::string_view lang);
  static void OpenHelpBrowserDirect(HelpItem item, const std::string& baseUrl, const Question& question = {},
                                    const Maybe<std::vector<std::string>>& supportedLanguages = {});
  static void OpenBrowserDirect(const std::string& url);
  static bool IsPage(const std::string& url);  // false while the settings name no site

  // Shows a page inside the game, with a distance to each edge of the screen in pixels. There is one page at a time: a
  // second call only closes the first. Where the game can't show pages, the browser does.
  struct Margins {
    int Left = 0, Top = 0, Right = 0, Bottom = 0;
  };
  static void OpenHelpWebView(HelpItem item, const std::string& baseUrl, const Margins& margins,
                              const Question& question = {}, const Callback<>& onLoaded = {},
                              const Maybe<std::vector<std::string>>& supportedLanguages = {});
  static void CloseHelpWebView();

  static void SendSupportMail(const std::string& userId, const std::string& nickname, const std::string& appVersion);
  static std::string SupportMailLink(const std::string& userId, const std::string& nickname,
                                     const std::string& appVersion);
};

}  // namespace Norvik
