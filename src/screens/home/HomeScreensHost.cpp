/*
 * Carries out what lower layers ask of the screens through ScreensHost, by handing each call to
 * the menu, a view model or a result board. The class adds no state of its own: it looks its
 * targets up anew at each call, so a call for a tab does nothing while the menu doesn't exist. The
 * answer to a friends' match passes through here on its way to MatchManager, and the invitation's
 * model decides whether it starts a room or joins one.
 */
#include "engine/SceneObject.hpp"
#include "engine/host/Host.hpp"
#include "foundation/LocalPlayer.hpp"
#include "gameclient/ScreensHost.hpp"
#include "match/MatchManager.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "screens/bag/ClubInfoPopupView.hpp"
#include "screens/home/HomeDirectionController.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/results/SceneResult.hpp"
#include "screens/results/UiFreeForAllResult.hpp"
#include "screens/shop/ShopClubConfirmPopupView.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "ui/PopupHere.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UIManager.hpp"
#include "ui/ViewModelContainer.hpp"

// Does what the folders below want of the screens.

namespace {

class HomeScreensHost : public ScreensHost {
 public:
  // --- At home
  void ShowHomeTab() override {
    if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnMenuItemSelected(MenuType::Home);
  }
  void ShowGold() override {
    if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnGold();
  }
  void ShowGem() override {
    if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnGem();
  }
  void ShowClub(const Reward& club, std::int32_t level,
                const std::vector<PinewickCommon::ClubFittingOption>& options) override {
    MakePopupHere<ShopClubConfirmPopupViewLink>();
    MakePopupHere<ClubComparePopupViewLink>();
    TheModels().SafeResolve<ShopClubConfirmPopupViewModel>()->SetReward(nullptr, club, level, options);
  }
  // News has room only on the first screen of the Home tab, with no direction playing. Without a
  // menu or a Home screen there is nothing to be in the way, so the answer is true.
  bool HasRoomForNews() override {
    if (HomeDirectionController::Instance().IsPlaying()) return false;  // a season's board covers the home screen
    const auto& menu = UiHomeMenuSelector::Instance();
    const auto& home = UiMenu_Home::Instance();
    if (!menu || !home) return true;
    return menu->CurrentMenu() == MenuType::Home && home->CurrentSelectDepth() == UiMenu_HomeModel::SelectDepth::Start;
  }
  bool HasLeagueChange() override { return HomeDirectionController::Instance().HasLeagueChange; }

  // --- Around a match
  void EnterFriendsRoom(const PinewickGame::BattleConnectRes& answer, std::int32_t tour) override {
    MatchManager& match = TheMatch();
    const std::int64_t me = LocalPlayer::Instance().UID;
    const auto invitation = TheModels().SafeResolve<FriendsGameInviteViewModel>();
    // Once the invitation is refused, the server's answer is dropped and no match starts.
    if (invitation->IsRefused()) return;
    // The id is read before ClearToConnectRoom below. 0 means that there is no room to join, so
    // this player starts one with the friends he has checked.
    const std::uint64_t room = invitation->toConnectRoom.OrEmpty().RoomId;
    if (room == 0) {
      match.MatchFriendStart(answer.Host.OrEmpty(), answer.Port, tour, Number(answer.GameMode), me,
                             TheModels().SafeResolve<FriendsViewModel>()->CheckedPlayers());
      return;
    }
    // Forgotten before joining, so that a later answer isn't taken for this same room.
    invitation->ClearToConnectRoom();
    match.MatchFriendJoinStart(answer.Host.OrEmpty(), answer.Port, tour, me, 0, room);
  }
  void KeepTour() override { TheModels().SafeResolve<UiMenu_HomeModel>()->SaveCurrentTourIdx(); }
  void ReturnToChoice() override { UIResultBoard::SetLobbyNextDepth(); }
  bool ShowWhoGoesOn(SceneObject& board) override {
    const Ref<UiFreeForAllResult> standings = board.Get<UiFreeForAllResult>();
    // Needs both a board with free-for-all standings and the end of a last match. False tells the
    // caller that nothing was shown.
    if (!standings || !*SceneResult::lastEndGame) return false;
    standings->SetActive(true);
    standings->ResetUiObject();
    standings->MakeNormalGameResult(**SceneResult::lastEndGame, UIResultBoard::ResultBoardType::NearPinEnter);
    return true;
  }
};

HomeScreensHost host;
// Must stand after the host: objects of one source file are made in the order of their definition
// and destroyed in reverse, so the host outlives its registration.
const UseHost<ScreensHost> inPlace(host);

}  // namespace
