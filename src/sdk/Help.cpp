/*
 * Builds the addresses of help pages and support mails from the project's settings and the
 * player's language, and opens them outside the game. AddressOf and PageInGame share one table of
 * pages, but only AddressOf appends what is known of the player. Everything that is opened ends in
 * OpenBrowserDirect, which shows a toast when opening fails. Values that come from the player or
 * the device must be escaped exactly once on their way into an address.
 */
#include "sdk/Help.hpp"

#include <algorithm>
#include <cctype>
#include <map>

#include "engine/Time.hpp"
#include "engine/host/Application.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Text.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/Toast.hpp"

namespace Norvik {
namespace {

using enum Help::HelpItem;

// Works on bytes, so a letter outside ASCII becomes several codes: "é" in UTF-8 gives "%C3%A9",
// and a space gives "%20".
std::string escape(std::string_view text) {
  std::string escaped;
  for (const char c : text) {
    // A plain char can be negative, which isalnum doesn't allow and which would spoil the index of
    // the upper digit below.
    const auto byte = static_cast<unsigned char>(c);
    if (std::isalnum(byte) != 0 || std::string_view("-_.~").find(c) != std::string_view::npos) {
      escaped += c;
    } else {
      escaped += '%';
      escaped += "0123456789ABCDEF"[byte >> 4];
      escaped += "0123456789ABCDEF"[byte & 15];
    }
  }
  return escaped;
}

// The name that the help centre has for a language.
std::string localeOf(const std::string& language) {
  static const std::map<std::string, std::string> locales{
      {"English", "/en-us"}, {"Korean", "/ko"},     {"ChineseTraditional", "/zh-tw"},
      {"Japanese", "/ja"},   {"Spanish", "/es"},    {"German", "/de"},
      {"French", "/fr"},     {"Indonesian", "/id"}, {"ChineseSimplified", "/zh-cn"},
      {"Portuguese", "/pt"}, {"Italian", "/it"},    {"Thai", "/th"},
      {"Vietnamese", "/vi"}, {"Arabic", "/ar"},
  };
  const auto found = locales.find(language);
  return found == locales.end() ? "/en-us" : found->second;
}

// Without a list only Korean has pages of its own, so German leads to "/English". With a list that
// alone decides, and an empty one sends even Korean to "/English".
std::string languageOfPage(const std::string& language, const Maybe<std::vector<std::string>>& supported) {
  const bool isThere = supported ? std::ranges::find(*supported, language) != supported->end() : language == "Korean";
  return isThere ? "/" + language : "/English";
}

std::string siteCode(const std::string& language) {
  return language == "Korean" ? "KOR" : language == "Japanese" ? "JP" : "ENG";
}

// Gives the address without the player's data, or an empty text for an item that has no page here.
// Both callers then fall back to `baseUrl`. In German and without a list, PrivacyPolicy gives
// `baseUrl` + "/English_PP.html?reload=" and the ticks.
std::string pageOf(Help::HelpItem item, const std::string& baseUrl, const std::string& zendeskPage,
                   const Maybe<std::vector<std::string>>& supported) {
  const ProjectSettings& settings = Host<ProjectSettings>();
  const std::string language = TextManager::GetLanguageSetting();
  const std::string ticks = std::to_string(Time::LocalNow().Ticks);  // keeps the browser from showing an old page
  const std::string page = baseUrl + languageOfPage(language, supported);
  const std::string centre = settings.helpCentre + localeOf(language);
  const std::string site = settings.policySite + "/management_view.php?type=";
  const std::string ofSite = "&ca_name=" + siteCode(language) + "&reload=" + ticks;
  switch (item) {
    case Main:
      return page + ".html?reload=" + ticks;
    case PrivacyPolicy:
      return page + "_PP.html?reload=" + ticks;
    case TermsOfService:
      return page + "_ToS.html?reload=" + ticks;
    case AcquirePossibility:
      return page + "_AP.html?reload=" + ticks;
    case ZendeskMain:
      return centre;
    case ZendeskPrivacyPolicy:
      return site + "PP" + ofSite;
    case ZendeskTermsOfService:
      return site + "ToS" + ofSite;
    case ZendeskAcquirePossibility:
      return centre + "/articles/" + settings.ZendeskHelpAPPageID;
    case ZendeskProbability:
      return centre + "/articles/" + settings.ZendeskProbabilityAPPageID;
    case ZendeskDirectPage:
      return centre + "/articles/" + zendeskPage;
    case ZendeskRestrictedUserReport:
      return centre + "/requests/new?ticket_form_id=" + settings.reportFormId;
    // Also reached by the two items from 100 on, which only PageInGame knows.
    default:
      return "";
  }
}

}  // namespace

std::string Help::AddressOf(HelpItem item, const std::string& baseUrl, const Question& question,
                            const Maybe<std::vector<std::string>>& supportedLanguages) {
  const std::string page = pageOf(item, baseUrl, question.ZendeskPageCode, supportedLanguages);
  // The fallback is returned bare, without the player's data.
  if (page.empty()) return baseUrl;
  const DeviceFacts& device = Host<DeviceFacts>();
  // The fixed parts are written in escaped form already, so only the values pass through escape().
  // Escaping the whole would turn each "%20" into "%2520".
  const std::string info = "UserID%20:%20" + escape(question.UserId) + "%0ANickname%20:%20" +
                           escape(question.Nickname) + "%0AApplication%20Version%20:%20" + escape(question.AppVersion) +
                           "%0ADevice%20Model%20:%20" + escape(device.Model) + "%0ADevice%20OS%20Version%20:%20" +
                           escape(device.OperatingSystem);
  // The main page already has "?reload=", so the data follows with "&". An article of the help
  // centre has no query yet and gets "?".
  return page + (page.find('?') == std::string::npos ? "?" : "&") + "userinfo=" + info +
         "&suid=" + escape(question.UserId) + "&nickname=" + escape(question.Nickname) +
         "&rep_id=" + escape(question.RestrictedUser) + "&rep_detail=" + escape(question.ReportBodyDetails) +
         "&rep_desc=" + escape(question.ReportBody);
}

// Four items have addresses of their own inside the game; the others share pageOf(). The player's
// data is left out.
std::string Help::PageInGame(HelpItem item, const std::string& baseUrl, const std::string& zendeskPageCode,
                             const Maybe<std::vector<std::string>>& supportedLanguages) {
  const ProjectSettings& settings = Host<ProjectSettings>();
  const std::string language = TextManager::GetLanguageSetting();
  // There are no such pages in Arabic.
  const std::string locale = localeOf(language == "Arabic" ? "English" : language);
  // For Korean, "/PP" gives `policySite` + "/cs/v2/ko/PP.html?game=stormlea&reload=" and the
  // ticks. The slash before the language comes from localeOf().
  const auto policy = [&](const char* name) {
    return settings.policySite + "/cs/v2" + locale + name +
           ".html?game=stormlea&reload=" + std::to_string(Time::LocalNow().Ticks);
  };
  switch (item) {
    case ZendeskPrivacyPolicy:
      return policy("/PP");
    case ZendeskTermsOfService:
      return policy("/ToS");
    case ZendeskGachaBallAcquirePossibility:
      return settings.helpCentre + locale + "/articles/" + settings.ballPackagePageId;
    case ZendeskTourRouletteAcquirePossibility:
      return settings.helpCentre + locale + "/articles/" + settings.tourRoulettePageId;
    default:
      break;
  }
  // pageOf() reads the language again, so the change from Arabic to English doesn't reach these
  // pages.
  const std::string page = pageOf(item, baseUrl, zendeskPageCode, supportedLanguages);
  return page.empty() ? baseUrl : page;
}

std::string Help::LanugageToLocale(std::string_view lang) {
  return lang == "Korean" ? "ko" : lang == "Japanese" ? "ja" : "en_us";
}

void Help::OpenHelpBrowserDirect(HelpItem item, const std::string& baseUrl, const Question& question,
                                 const Maybe<std::vector<std::string>>& supportedLanguages) {
  OpenBrowserDirect(AddressOf(item, baseUrl, question, supportedLanguages));
}

// The ending ".invalid" is reserved for names that never exist. Addresses that don't start with
// "http", such as "mailto:", always pass.
bool Help::IsPage(const std::string& url) { return !url.starts_with("http") || url.find(".invalid") == url.npos; }

// Opens an address in the browser. If nothing can open it, the player can at least read it.
void Help::OpenBrowserDirect(const std::string& url) {
  // The check comes first, so an address without a real site is never handed to the system.
  if (IsPage(url) && Host<Application>().OpenUrl(url)) return;
  // The query is cut off, as it can hold the player's data and would be too long to read. From
  // "mailto:a@b?subject=x" only "a@b" is left.
  std::string address = url.substr(0, url.find('?'));
  if (constexpr std::string_view mail = "mailto:"; address.starts_with(mail)) address.erase(0, mail.size());
  // Without a real site the address is of no use to the player, so he gets a translated message.
  // The address is shown only if that translation is missing.
  Toast::ShowToast(IsPage(url) ? address : Host<Localization>().Translation("HELP_NO_PAGE").ValueOr(address));
}

// Unlike in AddressOf, the body is put together as plain text and escaped once as a whole, so its
// line breaks become "%0A".
std::string Help::SupportMailLink(const std::string& userId, const std::string& nickname,
                                  const std::string& appVersion) {
  const DeviceFacts& device = Host<DeviceFacts>();
  const std::string body = "UserID : " + userId + "\nNick Name : " + nickname +
                           "\nApplication Version : " + appVersion + "\nDevice Model : " + device.Model +
                           "\nDevice OS Version : " + device.OperatingSystem + "\n\n--- " +
                           TextManager::GetString(TextManager::StringTag::EmailContent1) + " ---\n";
  return "mailto:" + Host<ProjectSettings>().supportMail +
         "?subject=" + escape("[" + device.ProductName + " Inquiry]") + "&body=" + escape(body);
}

// If no mail program opens, the toast shows the support address without subject and body.
void Help::SendSupportMail(const std::string& userId, const std::string& nickname, const std::string& appVersion) {
  OpenBrowserDirect(SupportMailLink(userId, nickname, appVersion));
}

}  // namespace Norvik
