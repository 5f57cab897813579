#include "screens/home/PlayerHelp.hpp"

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "sdk/AccountUtil.hpp"

// Who asks.
static Norvik::Help::Question signedQuestion() {
  constexpr int dash = 4;
  const PersonalUserData& user = PersonalUserData::Instance();
  Norvik::Help::Question question;
  question.UserId = golf::AccountUtil::ToString(user.UID(), dash).OrEmpty();
  question.Nickname = user.Nickname().OrEmpty();
  question.AppVersion = Host<DeviceFacts>().ApplicationVersion;
  return question;
}

void PlayerHelp::Open(Norvik::Help::HelpItem item, const std::string& pageCode) {
  Norvik::Help::Question question = signedQuestion();
  question.ZendeskPageCode = pageCode;
  Norvik::Help::OpenHelpBrowserDirect(item, "", question);
}

void PlayerHelp::Write() {
  const Norvik::Help::Question question = signedQuestion();
  Norvik::Help::SendSupportMail(question.UserId, question.Nickname, question.AppVersion);
}
