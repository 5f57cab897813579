/*
 * Leads the player to help, news and support, in the browser where there is a page and otherwise
 * with a text in the game. Open and OpenChances both try openPage first and show their own text
 * only when it returns false. The question from signedQuestion says who asks, for the page
 * addresses as well as for the support mail.
 */
#include "screens/home/PlayerHelp.hpp"

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "gameclient/GameHost.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "protocol/norvik/Terms.hpp"
#include "screens/home/Chances.hpp"
#include "sdk/AccountUtil.hpp"
#include "sdk/EULA.hpp"
#include "sdk/WebClient.hpp"
#include "tables/lookups/tblStringEx.hpp"

// Says who asks for help, signed for the help centre.
static Norvik::Help::Question signedQuestion() {
  constexpr int dash = 4;
  const PersonalUserData& user = TheUser();
  Norvik::Help::Question question;
  question.UserId = golf::AccountUtil::ToString(user.UID(), dash).OrEmpty();
  question.Nickname = user.Nickname().OrEmpty();
  question.AppVersion = Host<DeviceFacts>().ApplicationVersion;
  return question;
}

static void showTerms(std::int32_t kind) {
  const auto server = Norvik::WebClient::GetInstance();
  if (!server) return;
  // The terms are shown from the callback, so the kind is copied into it and outlives this call.
  // Nothing appears if no term in the list is of this kind.
  server->RequestTermsList([kind](auto, const Norvik::EULA::TermsList& terms) {
    for (const auto& term : terms.OrEmpty()) {
      if (term && term->Kind == kind) Host<GameHost>().Tell(term->Title.OrEmpty(), term->Content.OrEmpty());
    }
  });
}

static void tellChances(const std::string& chances) {
  Host<GameHost>().Tell(GameText("SHOP_BOX_CARD_RATE_INFO_TITLE"), chances);
}

// Shows a text within the game, where no page can be opened.
static void tellHere(Norvik::Help::HelpItem item) {
  using enum Norvik::Help::HelpItem;
  // Both items about probability share the text on chests. Items without a text of their own get
  // the basics of the game.
  switch (item) {
    case ZendeskTermsOfService:
      return showTerms(1);
    case ZendeskPrivacyPolicy:
      return showTerms(2);
    case ZendeskProbability:
    case ZendeskAcquirePossibility:
      return tellChances(Chances::InChests());
    case ZendeskGachaBallAcquirePossibility:
      return tellChances(Chances::OfLuckyBalls());
    case ZendeskTourRouletteAcquirePossibility:
      return tellChances(Chances::OfTheWheel());
    default:
      return Host<GameHost>().Tell(GameText("OPTION_BUTTON_HELP"), GameText("HELP_BASICS"));
  }
}

static bool openPage(Norvik::Help::HelpItem item) {
  const Norvik::Help::Question question = signedQuestion();
  // The address that carries the question comes first, and the page within the game is asked for
  // only when that is empty. IsPage then decides about whichever was found, and false sends the
  // caller to its own text.
  std::string page = Norvik::Help::AddressOf(item, "", question);
  if (page.empty()) page = Norvik::Help::PageInGame(item, "");  // some pages are only made for within the game
  if (!Norvik::Help::IsPage(page)) return false;
  Norvik::Help::OpenBrowserDirect(page);
  return true;
}

void PlayerHelp::Open(Norvik::Help::HelpItem item) {
  if (!openPage(item)) tellHere(item);
}

void PlayerHelp::OpenChances(const std::string& ofThisPlace) {
  // The page is the general one on probability wherever the player asks, so only the text in its
  // place is about this place.
  if (!openPage(Norvik::Help::HelpItem::ZendeskProbability)) tellChances(ofThisPlace);
}

bool PlayerHelp::OpenNewsPage() {
  const auto& news = TheUser().noticeInfo;
  const std::string page = news ? news->Url.OrEmpty() : "";
  if (page.empty() || !Norvik::Help::IsPage(page)) return false;
  Norvik::Help::OpenBrowserDirect(page);
  return true;
}

void PlayerHelp::OpenNews() {
  // Without notice data nothing happens at all. With it, the message below appears only if
  // OpenNewsPage could open no page.
  if (!TheUser().noticeInfo || OpenNewsPage()) return;
  Host<GameHost>().Tell(GameText("OPTION_BUTTON_NOTICE"), GameText("HELP_NO_NEWS"));
}

void PlayerHelp::Write() {
  const Norvik::Help::Question question = signedQuestion();
  Norvik::Help::SendSupportMail(question.UserId, question.Nickname, question.AppVersion);
}
