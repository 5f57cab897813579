/*
 * Feeds congratulations to a card, one at a time. The constructor tells SocialNews which list of
 * AliveRes and which type of alert to use, and the card takes the nickname and profile from each
 * entry.
 */
#include "screens/social/CongratsView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Verbatim.hpp"
#include "protocol/game/Connection.hpp"
#include "screens/home/HomeParts.hpp"
#include "ui/SceneParts.hpp"

COMPONENT(CongratsView, "Home/Congrats")
COMPONENT(CongratsViewLink)
LASTING_MODEL(CongratsViewModel)
HOME_POPUP(CongratsViewLink)
SCENE_POPUP(CongratsViewLink, InGameBase)
SCENE_POPUP(CongratsViewLink, Result)

using PinewickCommon::UserSocialDetail;

CongratsViewModel::CongratsViewModel()
    : SocialNews(&PinewickGame::AliveRes::Congratulator, PinewickCommon::Communication::eSyncAlertType::CONGRATURATOR,
                 [](const UserSocialDetail& who) { return who.Suid; }) {}

Maybe<UserSocialDetail> CongratsViewModel::Dequeue() {
  const Maybe<UserSocialDetail> next = SocialNews::Dequeue();
  // Counted after the base has taken its entry, so the last one hides the model and is still
  // returned.
  if (CountDataQueue() == 0) SetVisible(false);
  return next;
}

bool CongratsView::fill(const UserSocialDetail& news) {
  nickName->SetText(Verbatim(news.Nickname.OrEmpty()));
  profile->SetUserSocialDetail(news);
  return true;
}
