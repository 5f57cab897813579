#include "screens/home/PlayerHelp.hpp"

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "sdk/AccountUtil.hpp"

void PlayerHelp::Open(Norvik::Help::HelpItem item, const std::string& pageCode) {
  constexpr int dash = 4;
  const PersonalUserData& user = PersonalUserData::Instance();
  Norvik::Help::Question question;
  question.UserId = golf::AccountUtil::ToString(user.UID(), dash).OrEmpty();
  question.Nickname = user.Nickname().OrEmpty();
  question.AppVersion = Host<DeviceFacts>().ApplicationVersion;
  question.ZendeskPageCode = pageCode;
  Norvik::Help::OpenHelpBrowserDirect(item, "", question);
}
