/*
 * Shows the popup with texts that the caller has already worded, and the blocked account's number
 * as AccountUtil writes it; its only button asks the application to quit.
 */
#include "screens/social/UiUserBanPopup.hpp"

#include "engine/ComponentKind.hpp"
#include "sdk/AccountUtil.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

COMPONENT(UiUserBanPopup)

void UiUserBanPopup::Initialize(const std::string& titleText, const std::string& content, const std::string& time,
                                std::int64_t blockSuid) {
  uid->SetText(golf::AccountUtil::ToString(blockSuid, 4).OrEmpty());
  SetActive(true);
  title->SetText(titleText);
  banDescription->SetText(content);
  banTime->SetText(time);
}

void UiUserBanPopup::OnClickOkButton() { Norvik::ThreadSafeDispatcher::ApplicationQuit(); }
