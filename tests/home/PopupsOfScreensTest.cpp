/*
 * Checks where popups live and how long: which screen they stand under, whether they are made anew
 * or used again, and whether they take only the data meant for them. Most tests call PopupManager
 * or raise a network event, then search the tree of objects for the result. The scene decides
 * where a profile is placed, so it is set before one is shown.
 */
#include <gtest/gtest.h>

#include "gameclient/ClientNetworkManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Profile.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/shop/ShopClubConfirmPopupViewModel.hpp"
#include "screens/shop/ShopTicketConfirmPopupView.hpp"
#include "screens/social/UserProfilePopup.hpp"
#include "support/CurrentScene.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/PopupManager.hpp"
#include "ui/UIManager.hpp"
#include "ui/ViewModelContainer.hpp"

namespace {

using PinewickPopup::UserProfilePopup;

struct PopupsOfScreensTest : testing::Test {
  RecordingHost host;
  Stage stage;
  PopupManager& popups = stage.Make<PopupManager>();
};

}  // namespace

TEST_F(PopupsOfScreensTest, AProfileGoesWithTheScreenUnderWhichItStands) {
  CurrentScene scene;
  UIManager& ui = stage.Make<UIManager>();
  stage.Make<CommonResourceContainer>();
  // A template of one word is enough for LoadSceneBase to make a lobby that popups can stand
  // under.
  host.Assets.AddResource("UI/Prefab/Lobby.template", Bytes("title"));
  const Ref<RectTransform> lobby = ui.LoadSceneBase("Lobby", false);
  const auto profile = Ptr<PinewickGame::PlayerProfileRes>::Make();
  scene = SCENE_TYPE::HOME;
  // Raising the event, instead of calling ShowUserProfile, also checks that the manager listens to
  // the network.
  TheNetwork().WhenReceiveProfileOtherPlayer.Raise(profile, 77);
  const Ref<UserProfilePopup> first = lobby->Object().First<UserProfilePopup>();
  ASSERT_TRUE(first);
  EXPECT_EQ(first->UserId, 77);

  ui.DestroySceneBase();
  stage.Frames();
  // The Ref turns false once its object is gone, which takes a frame after the scene is destroyed.
  EXPECT_FALSE(first);
  scene = SCENE_TYPE::GAME;
  popups.ShowUserProfile(profile, 78);  // the new scene gets a new popup
  EXPECT_EQ(popups.Object().First<UserProfilePopup>()->UserId, 78);
}

// A profile has a thousand parts, too many for one to stay in the lobby after each look at a player.
TEST_F(PopupsOfScreensTest, AClosedProfileIsUsedAgain) {
  CurrentScene scene;
  scene = SCENE_TYPE::HOME;
  stage.Make<CommonResourceContainer>();
  const auto profile = Ptr<PinewickGame::PlayerProfileRes>::Make();
  for (const std::int64_t player : {77, 78}) {
    popups.ShowUserProfile(profile, player);
    // The true counts closed popups as well. Finding one in the second round means that the popup
    // of player 77 was used again, and its id must now be 78.
    const auto all = popups.Object().All<UserProfilePopup>(true);
    ASSERT_EQ(all.size(), 1U);
    EXPECT_TRUE(all.front()->IsActive());
    EXPECT_EQ(all.front()->UserId, player);
    all.front()->ClosePopup();
  }
}

TEST_F(PopupsOfScreensTest, AProfileTakesOnlyThePlayersOfItsOwnMatches) {
  CurrentScene scene;
  scene = SCENE_TYPE::HOME;
  stage.Make<CommonResourceContainer>();
  for (const std::int64_t player : {77, 78}) {  // the second is in the clan of the first, and was chosen there
    const auto profile = Ptr<PinewickGame::PlayerProfileRes>::Make();
    PinewickCommon::ProfileBattleHistory match;
    match.RoomPlayers = {player};
    profile->Profile.Emplace().BattleHistories.Emplace().push_back(match);
    // Neither popup is closed, so both are open when the answer arrives.
    popups.ShowUserProfile(profile, player);
  }
  const auto asked = Ptr<PinewickGame::SocialDetailMultipleReq>::Make();
  // Both popups hear the end of this request, but it asked only about 78. The profile of 77 must
  // leave its list of matches hidden, since the answer says nothing of its players.
  asked->Suids = {78};
  TheNetwork().WhenRequestEnded.Raise({asked, Ptr<PinewickGame::SocialDetailMultipleRes>::Make()});
  for (const auto& profile : popups.Object().All<UserProfilePopup>()) {
    EXPECT_EQ(profile->uiUserProfileLastest->infiniteScroll->IsActive(), profile->UserId == 78);
  }
}

TEST_F(PopupsOfScreensTest, OpensTheClubPopupThroughItsModel) {
  stage.Make<UIManager>();
  // No view is made here, so the call can be seen only in the model: 5 and 2 become the reward,
  // and 7 the target level.
  const auto model = TheModels().SafeResolve<ShopClubConfirmPopupViewModel>();
  popups.ShowClubInfo(5, 2, 7);
  EXPECT_TRUE(model->Visible());
  EXPECT_EQ(model->Reward, (Reward{REWARD_TYPE::CLUB, 5, 2}));
  EXPECT_EQ(model->OtherTargetLevel, 7);
}

// The popup isn't there on the results, and has to be made when it is asked for.
TEST_F(PopupsOfScreensTest, AScrewIsShownWhereverItIsTapped) {
  UIManager& ui = stage.Make<UIManager>();
  stage.Make<CommonResourceContainer>();
  host.Assets.AddResource("UI/Prefab/Lobby.template", Bytes("title"));
  ui.LoadSceneBase("Lobby", false);
  // No view of this popup was made before, so Show has to make it.
  RewardDetails::Show({REWARD_TYPE::TICKET, Number(PinewickCommon::TicketKind::FittingScrewNormal), 2});
  EXPECT_TRUE(SceneObject::FindFirst<ShopTicketConfirmPopupView>());
  ui.DestroySceneBase();
  stage.Frames();
  // The link alone must not bring up the popup. The lobby and the first popup are destroyed before
  // this, so that one found here could only come from the link.
  stage.Make<ShopTicketConfirmPopupViewLink>();
  EXPECT_FALSE(SceneObject::FindFirst<ShopTicketConfirmPopupView>()) << "it would open by itself at home";
}
