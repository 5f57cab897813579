/*
 * Leads through the lobby by calling its menus directly and by setting off buttons by name,
 * without a finger and wherever they lie. Most steps end in save, which lets the screen settle,
 * closes notices and stores a picture. The order matters: a button is looked for only among those
 * present at that moment, so its screen must have been opened and given its frames before. A name
 * that isn't found is passed over silently, and the walk goes on.
 */
#include "app/Lobby.hpp"

#include "engine/ui/Button.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/home/SceneHome.hpp"
#include "screens/home/TrainingSelectHolePopupViewModel.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "screens/social/ClanProfilePopupViewModel.hpp"
#include "screens/social/FriendsView.hpp"
#include "screens/social/UiMailBoxPopup.hpp"
#include "ui/Popups.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ViewModelContainer.hpp"

namespace {

constexpr int FramesToSettle = 100;

// Closes what the player would have read first.
void closePopups() {
  for (const Ref<Button>& button : SceneObject::FindAll<Button>()) {
    // A notice is known by a ConfirmPopup above the button, or by the button's name. A board with
    // an okButton or getButton therefore doesn't last through save.
    const bool isNotice = button->Object().Above<PinewickPopup::ConfirmPopup>() || button->Name() == "okButton" ||
                          button->Name() == "getButton";
    if (isNotice) button->OnTap();
  }
}

void tap(std::string_view name) {
  // The last button of that name wins. It is set off after the search, so that what it opens or
  // removes can't disturb the loop.
  Ref<Button> last;
  for (const Ref<Button>& button : SceneObject::FindAll<Button>()) {
    if (button->Name() == name) last = button;
  }
  if (last) last->OnTap();
}

void save(Show& show, const std::string& name) {
  // Closes notices after each frame, since one can come up late or after another.
  for (int i = 0; i < FramesToSettle; ++i) {
    show.NextFrame();
    closePopups();
  }
  show.Save(name);
  show.NextFrame();
}

// Lets a new screen build up without closing anything on it.
void wait(Show& show) {
  for (int i = 0; i < FramesToSettle; ++i) show.NextFrame();
}

void showFriendsAndClans(Show& show) {
  FriendsButton::OnLobbyFriendButtonClicked();
  save(show, "friends");
  // The same call again, to put the list away before the mail opens.
  FriendsButton::OnLobbyFriendButtonClicked();
  UiMailBoxButton::Instance()->OnClickMailBoxButton();
  save(show, "mail");
  tap("closeButton");
  // The player's own profile, then that of somebody else. The cast gives both entries one type,
  // which the list needs.
  for (const std::int64_t player : {TheUser().UID(), std::int64_t(2003)}) {
    ClientNetworkManager::RequestProfileOtherPlayer(player);
    save(show, "profile");
    tap("closeButton");
  }
  UiHomeMenuSelector::Instance()->OnMenuItemSelected(MenuType::Event);
  wait(show);
  TheModels().SafeResolve<ClanProfilePopupViewModel>()->SetData(501);
  save(show, "clan profile");
  // A ClanId of 0 means no clan; a member skips the request.
  if (TheUser().ClanId == 0) tap("joinReqbutton");
  wait(show);
  save(show, "clan");
  for (const char* tab : {"tabs[1]", "tabs[2]"}) {
    tap(tab);
    save(show, "clan " + std::string(tab));
  }
  UiHomeMenuSelector::Instance()->OnMenuItemSelected(MenuType::Home);
}

// Presses a button, saves a picture of what that opens, and goes back.
void look(Show& show, const char* button, const std::string& name) {
  // The button must be on the present screen. Without it the picture shows that screen unchanged.
  tap(button);
  save(show, name);
  tap("closeButton");
}

void showCompetitions(Show& show) {
  using PinewickCommon::ZRGameMode;
  UiMenu_Home& home = *UiMenu_Home::Instance();
  tap("leagueButton");
  save(show, "league");
  for (const char* tab : {"buttons[1]", "buttons[2]"}) {
    tap(tab);
    save(show, "league " + std::string(tab));
  }
  tap("closeButton");
  home.EnterModeDepth(ZRGameMode::CHALLENGE);
  wait(show);
  look(show, "rewardButton", "challenge rewards");
  home.EnterModeDepth(ZRGameMode::NEARPIN_CHALLENGE);
  wait(show);
  // Not done by look, because the prizes and the best players are opened while the ranking is
  // still open. The closeButton after them is for the ranking itself.
  tap("rankingButton");
  save(show, "near pin ranking");
  look(show, "rewardsButton", "near pin prizes");
  look(show, "buttonBestPlayer", "near pin best players");
  tap("closeButton");
  home.EnterModeDepth(ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME);
  wait(show);
  // Each tap opens the place of the next: the grades, one grade, then its round.
  tap("gamePlayButton");
  save(show, "tournament grades");
  tap("grades[0]");
  save(show, "tournament grade");
  tap("enterButton");
  wait(show);
  save(show, "tournament round");
  look(show, "starsButton", "tournament stars");
  look(show, "rulesButton", "tournament rules");
  tap("closeButton");
}

}  // namespace

void WalkThroughLobby(Show& show) {
  using PinewickCommon::ZRGameMode;
  using Depth = UiMenu_HomeModel::SelectDepth;
  save(show, "home");
  UiHomeMenuSelector& menu = *UiHomeMenuSelector::Instance();
  // Home comes last, so that the walk goes on from there. It gets no second picture, as it was
  // saved at the start.
  for (const MenuType tab : {MenuType::PremiumPass, MenuType::Bag, MenuType::Shop, MenuType::Event, MenuType::Home}) {
    menu.OnMenuItemSelected(tab);
    if (tab != MenuType::Home) save(show, "tab " + EnumName(tab));
  }
  tap("UiMenuTab");
  wait(show);
  tap("options");
  save(show, "settings");
  for (const char* board : {"nicknameButton", "languageButton", "nationButton", "pushButton"}) {
    tap(board);
    save(show, board);
    tap("closeButton");
  }
  tap("closeButton");
  showFriendsAndClans(show);
  UiMenu_Home& home = *UiMenu_Home::Instance();
  home.SelectOrder(Depth::ModeSelect, false);
  save(show, "modes");
  for (const ZRGameMode mode : {ZRGameMode::ONE_VS_ONE, ZRGameMode::PRACTICE, ZRGameMode::CHALLENGE,
                                ZRGameMode::NEARPIN_CHALLENGE, ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME}) {
    home.EnterModeDepth(mode);
    save(show, EnumName(mode));
    if (mode == ZRGameMode::ONE_VS_ONE) {
      tap("infoButton");
      save(show, "tour");
      tap("closeButton");
    }
    // Only practice has a further popup to show.
    if (mode != ZRGameMode::PRACTICE) continue;
    TheModels().SafeResolve<TrainingSelectHolePopupViewModel>()->SetTour(3);
    save(show, "practice holes");
    tap("closeButton");
  }
  // Returns to the start, since showCompetitions enters the modes anew.
  home.SelectOrder(Depth::Start, false);
  wait(show);
  showCompetitions(show);
  home.SelectOrder(Depth::Start, false);
}
