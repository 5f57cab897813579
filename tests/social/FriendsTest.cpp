/*
 * Plays the server's part by hand to test what friends do together: the list and who is online,
 * invitations to rooms, the waiting room, the greeting window and the entrance fee. A typical test
 * asks through a view model or raises a packet, lets the stage run so that the request goes out,
 * answers it through the lobby, then looks at the model or at a view. The models come from one
 * shared container, so a view made later shows what the test has already changed in them. Order
 * matters: an answer needs its request to be waiting, and a model has to be resolved before the
 * packets it should hear.
 */
#include <gtest/gtest.h>

#include "battle/BattleClient.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/ScreenText.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "hud/UiIngameOptionPopUp.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/home/HomeNews.hpp"
#include "screens/home/SceneHome.hpp"
#include "screens/social/CommuicationPacketHandler.hpp"
#include "screens/social/FriendsBattleListView.hpp"
#include "screens/social/FriendsBattleWaitingRoomView.hpp"
#include "screens/social/FriendsGameInviteView.hpp"
#include "screens/social/FriendsView.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "sim/SwingInfoEx.hpp"
#include "support/CurrentScene.hpp"
#include "support/Lobby.hpp"
#include "support/PopupsAtHand.hpp"
#include "swing/gauge/GaugeDisplay.hpp"
#include "ui/PopupManager.hpp"
#include "ui/ServerConnectingMask.hpp"

using namespace PinewickGame;
using PinewickCommon::Friend;
using PinewickCommon::FriendRoom;
using PinewickCommon::UserPlayState;
using PinewickCommon::UserSocialDetail;
using PinewickCommon::ZRGameMode;

namespace {

struct FriendsTest : testing::Test {
  // Members are built in the order of their declaration, and the popup manager is made on this
  // lobby's stage, so the lobby has to stay first. It is also destroyed last.
  Lobby lobby;
  PopupManager& popups = lobby.stage.Make<PopupManager>();
  ViewModelContainer& models = TheModels();
  Ptr<FriendsViewModel> friends = models.SafeResolve<FriendsViewModel>();

  // The detail is optional and starts out empty, so it is emplaced before the nickname can be
  // written into it.
  static Friend friendOf(std::int64_t id, const char* name) {
    Friend one;
    one.FriendSuid = id;
    one.FriendDetail.Emplace().Nickname = name;
    return one;
  }
  // Answers with three friends: Ann plays, Ben is in the lobby, Cid is away.
  void answerList() {
    // The list request must be waiting already, so callers ask for the list and run the stage
    // before they come here.
    lobby.Answer<FriendListRes>([](auto& answer) {
      answer.Friends = {friendOf(3, "Cid"), friendOf(2, "Ben"), friendOf(1, "Ann")};
    });
    // The list itself doesn't say who is online. The client has to ask for the play states of all
    // three as soon as the list is in.
    EXPECT_EQ(lobby.Sent<FriendPlayStateReq>().Suids->size(), 3u);
    lobby.Answer<FriendPlayStateRes>([](auto& answer) {
      // Each pair is a friend's id and state: 2 for Ann, who plays, and 1 for Ben, who is in the
      // lobby. Cid is left out, and a friend without a state counts as away.
      answer.PlayStates = {UserPlayState{1, 2}, UserPlayState{2, 1}};
    });
  }
  // Answers all that is asked, with these friends for each list, of whom one is online.
  void answerAll(const std::vector<Friend>& all, std::int64_t online = 0) {
    // Requests go out while the stage runs, so without these frames the loop could find nothing to
    // answer.
    lobby.stage.Frames();
    // An answer can lead to a further question, as the list does to the play states, so the loop
    // goes on until nothing is waiting.
    while (lobby.IsAsked()) {
      if (lobby.Waiting().As<FriendListReq>()) {
        lobby.Answer<FriendListRes>([&](auto& answer) { answer.Friends.Emplace().assign(all.begin(), all.end()); });
      } else if (lobby.Waiting().As<FriendPlayStateReq>()) {
        // With the default of 0 the state belongs to none of the friends made here, whose ids
        // start at 1, so nobody is online.
        lobby.Answer<FriendPlayStateRes>([&](auto& answer) { answer.PlayStates = {UserPlayState{online, 1}}; });
      } else {
        // Whatever else the screens ask for is refused, so that it doesn't stand before the
        // friends' requests.
        lobby.Refuse(Result::UnknownError);
      }
    }
  }
  // Joins the names in the order of the model, each followed by a space, so one comparison checks
  // both who is listed and how they are sorted.
  std::string names(bool onlyOnline) {
    std::string names;
    for (const auto& one : friends->Sorted(onlyOnline)) names += one->Name() + " ";
    return names;
  }
  // Tells the client which rooms are open to it, the way the regular sign of life does. A room's
  // creation time doubles as the key that the tests compare with CurrentKey, and its Suid is one
  // higher: 100 gives 101.
  void alive(std::vector<std::int64_t> rooms) {
    lobby.network.RequestProtocolToGameServer(AliveReq());
    lobby.stage.Frames();
    lobby.Answer<AliveRes>([&](auto& answer) {
      answer.Rooms.Emplace();
      for (const std::int64_t time : rooms) {
        FriendRoom room;
        room.CreateTime = time;
        room.Suid = time + 1;
        answer.Rooms->push_back(room);
      }
    });
  }
};

}  // namespace

TEST_F(FriendsTest, TheListFollowsTheServersAndForgetsWhoWasChosen) {
  friends->FriendListReq();
  lobby.stage.Frames();
  answerList();
  // The server sent Cid, Ben, Ann, so this order is the model's own work.
  EXPECT_EQ(names(false), "Ann Ben Cid ");
  EXPECT_EQ(names(true), "Ann Ben ");

  using namespace PinewickCommon::Communication;
  const auto arrival = Ptr<SyncIn>::Make();
  arrival->AlertType = eSyncType::FRIEND;
  arrival->Id = 3;
  // Id 1 is Ann's, but the notice is about a clan member. If the handler looked at the id alone,
  // she would drop out of the online list.
  const auto farewell = Ptr<SyncOut>::Make();
  farewell->AlertType = eSyncType::CLAN_MEMBER;
  farewell->Id = 1;
  // The empty entry comes first on purpose: it must be passed over without keeping the two after
  // it from being handled.
  CommuicationPacketHandler::Instance().OnPacketRecieved({nullptr, arrival, farewell});
  // Cid now stands before Ben, so the online list isn't sorted by name or by id.
  EXPECT_EQ(names(true), "Ann Cid Ben ") << "a clan mate who goes is no friend who goes";

  friends->Find(1)->TouchToggle(true);
  EXPECT_EQ(friends->CheckedCount(), 1);
  friends->FriendListReq();
  lobby.stage.Frames();
  // The same three friends come back, so the check mark goes because of the new list and not
  // because Ann is missing from it.
  answerList();
  EXPECT_EQ(friends->CheckedCount(), 0);
}

// Otherwise nobody could invite a player whose line was down for a moment at the login.
TEST_F(FriendsTest, TheirServerIsLookedForAgainWhenTheAnswerIsLost) {
  // Called only so that the handler exists and follows the network before the event below is
  // raised.
  CommuicationPacketHandler::Instance();
  // A request that ends with a null answer is one whose answer was lost.
  lobby.network.WhenRequestEnded.Raise({Ptr<PinewickGame::GetCommunityServerInfoReq>::Make(), nullptr});
  lobby.stage.Seconds(11);
  EXPECT_EQ(lobby.Waiting()->ProtocolId, PinewickGame::GetCommunityServerInfoReq::Id);
}

TEST_F(FriendsTest, FriendsStayOnlineWhileTheServerTellsOfThemAgain) {
  friends->FriendListReq();
  lobby.stage.Frames();
  answerList();
  friends->FriendListReq();
  lobby.stage.Frames();
  // Only the list is answered this time, not the play states. Ben keeps the state he had, Dan has
  // none yet, and Ann is gone because the new list lacks her, although she was online.
  lobby.Answer<FriendListRes>([](auto& answer) { answer.Friends = {friendOf(2, "Ben"), friendOf(4, "Dan")}; });
  EXPECT_EQ(names(true), "Ben ");
}

TEST_F(FriendsTest, AListThatComesLateIsTheOneToChooseFrom) {
  SceneObject& home = SceneObject::Create("Home");
  const auto view = MakeView<FriendsBattleListView>("Home/Friends/FriendsListBattleView", home);
  // The view is shown while the list is still empty, so its rows have to appear when the answer
  // comes.
  view->Model->SetVisible(true);
  friends->FriendListReq();
  lobby.stage.Frames();
  answerList();
  const auto& rows = view->Frame()->Get<UiFriendListBattleView>()->ScrollView->Rows();
  // Two of the three friends are online, and only those can be chosen. The assertion also guards
  // the access to the first row below.
  ASSERT_EQ(rows.size(), 2u);
  dynamic_cast<FriendElementView&>(*rows.front()).toggle->Tap();
  EXPECT_EQ(friends->CheckedCount(), 1);
  view->FrameDestroy();
}

TEST_F(FriendsTest, TheListBeginsAtItsTopWheneverSomebodyHasComeOrGone) {
  lobby.stage.Make<CommonResourceContainer>();
  auto& view = lobby.stage.Make<FriendsView>();
  friends->SetVisible(true);
  // Sends the same forty friends each time and changes only who is online, so any jump of the list
  // comes from that.
  const auto tell = [&](std::int64_t online) {
    friends->FriendListReq();
    std::vector<Friend> all;
    for (int i = 1; i <= 40; ++i) all.push_back(friendOf(i, "Ann"));
    answerAll(all, online);
  };
  RecyclingList& list = *view.infiniteScroll;
  // Forty rows of 10 make 400 in a window of 100, which leaves 300 to scroll. With row 20 at the
  // top the position is about 1 - 200 / 300 = 0.33, well below the 0.9 checked later.
  list.RowHeight = 10;
  RectTransform::Of(list).SetSize({100, 100});
  tell(7);
  list.JumpTo(20);
  tell(7);
  EXPECT_LT(list.VerticalPosition(), 0.9f) << "nobody has moved";
  // Friend 7 goes and friend 8 comes, which changes the order and has to bring the list back to
  // its top, where the position is 1.
  tell(8);
  EXPECT_EQ(list.VerticalPosition(), 1);
  friends->SetVisible(false);
  friends->SetVisible(true);
  // No frame has run and nothing has been answered since it was reopened, so these rows come from
  // what the model kept.
  EXPECT_EQ(list.Count(), 40) << "before the server has answered";
}

// Until then a prize that the player has already taken would be offered again.
TEST_F(FriendsTest, PrizesAreOfferedWhenTheServerHasToldWhichAreTaken) {
  lobby.stage.Make<CommonResourceContainer>();
  friends->FriendListReq();
  lobby.stage.Frames();
  answerList();
  const auto& view = lobby.stage.Make<FriendsView>();
  friends->SetVisible(true);
  const FriendsInviteRewardElement& taken = *view.Rewards().at(0);
  const FriendsInviteRewardElement& open = *view.Rewards().at(1);
  // While the server hasn't told which prizes are taken, neither may be offered, not even the one
  // that turns out to be open.
  EXPECT_FALSE(taken.canAcquireObject->IsActive() || open.canAcquireObject->IsActive());
  while (!lobby.Waiting().As<FriendRewardsInfoReq>()) lobby.Refuse(Result::UnknownError);
  // Prize ids start at 1, so this one belongs to the element at index 0.
  lobby.Answer<FriendRewardsInfoRes>([&](auto& answer) { answer.ReceivedRewardIds.Emplace().push_back(1); });
  EXPECT_TRUE(taken.checkObject->IsActive() && !taken.canAcquireObject->IsActive());
  EXPECT_TRUE(open.canAcquireObject->IsActive());
}

TEST_F(FriendsTest, WhoIsNewIsMarkedWhenTheListOpensAndNotTheNextTime) {
  lobby.stage.Make<CommonResourceContainer>();
  lobby.stage.Make<FriendsButton>();
  const auto& view = lobby.stage.Make<FriendsView>();
  friends->FriendListReq();
  while (!lobby.Waiting().As<FriendListReq>()) lobby.Refuse(Result::UnknownError);
  answerList();
  const auto isFirstMarked = [&] {
    return dynamic_cast<FriendElementView&>(*view.infiniteScroll->Rows().front()).newFriend->IsActive();
  };
  // Hides the list first, so that the button's handler really opens it anew each time.
  const auto open = [&] {
    friends->SetVisible(false);
    FriendsButton::OnLobbyFriendButtonClicked();
  };
  open();
  EXPECT_TRUE(isFirstMarked());
  open();
  EXPECT_FALSE(isFirstMarked());

  // Nobody asks for the list here by hand: opening it has done so, and Dan now replaces the three
  // others.
  answerAll({friendOf(4, "Dan")});
  EXPECT_TRUE(isFirstMarked()) << "has come while the list was open";
  open();
  // An opening settles the marks only for friends who were there by the opening before. Dan came
  // after the second opening, so the third still marks him, and a fourth would not.
  EXPECT_TRUE(isFirstMarked()) << "has come since it was last opened";
}

TEST_F(FriendsTest, NamesOfOthersAreShownAsTheyAreWritten) {
  // Only the opening bracket is replaced. That is enough to keep the label from reading a tag, and
  // the closing one stays as it is.
  EXPECT_EQ(Verbatim("<color=red>x"), "<lt>color=red>x");
  Label& label = lobby.stage.Make<Label>();
  label.FontSize = 2;
  // At size 2 a character here is 1 wide, so the three written characters measure 3. The same text
  // read as a tag takes no room at all.
  EXPECT_EQ(label.WidthOf(Verbatim("<b>")), 3);
  EXPECT_EQ(label.WidthOf("<b>"), 0);
}

TEST_F(FriendsTest, InvitationsTakeTurnsAndStayAwayOnceAnswered) {
  const auto invitations = models.SafeResolve<FriendsGameInviteViewModel>();
  alive({200, 100});
  EXPECT_TRUE(invitations->Visible());
  // The rooms were sent with the newer one first, yet the older one gets the first turn. A turn
  // lasts about five seconds.
  EXPECT_EQ(invitations->CurrentKey(), 100);
  lobby.stage.Seconds(5.1f);
  EXPECT_EQ(invitations->CurrentKey(), 200);
  invitations->OnNotNowButtonClick(200);
  // The server still lists the room that was declined, so the client itself has to remember the
  // answer by the room's key.
  alive({200});
  EXPECT_FALSE(invitations->Visible());
  alive({200, 300});
  EXPECT_EQ(invitations->CurrentKey(), 300);
}

TEST_F(FriendsTest, HomeTellsNothingWhileAFriendWaits) {
  const auto invitations = models.SafeResolve<FriendsGameInviteViewModel>();
  const auto hasTurn = [] {
    bool isShown = false;
    // No frame runs before the return, so the flag is set only if the turn is given at once,
    // inside Follow. The flag is declared first because the callback refers to it for as long as
    // the subscription lives.
    const Subscription turn = HomeNews::Instance().Follow(HomeNews::Kind::Offer, [&] { isShown = true; });
    return isShown;
  };
  alive({100});
  EXPECT_FALSE(hasTurn()) << "he is asked";
  invitations->Accept(invitations->Rooms().Entries().begin()->Value);
  EXPECT_FALSE(hasTurn()) << "he is on his way";
  // Drops the accepted room, so that only the waiting room shown next can hold back the news.
  invitations->ClearToConnectRoom();
  const auto room = models.SafeResolve<FriendsBattleWaitingRoomViewModel>();
  FriendsViewController::Instance().BindHomeMode();
  room->SetVisible(true);
  EXPECT_FALSE(hasTurn()) << "he is there";
  room->SetVisible(false);
  EXPECT_TRUE(hasTurn());
}

TEST_F(FriendsTest, WhoeverInvitesFriendsGoesToNoRoomOfOthers) {
  const auto invitations = models.SafeResolve<FriendsGameInviteViewModel>();
  alive({100});
  invitations->Accept(invitations->Rooms().Entries().begin()->Value);
  // Opening a room of one's own takes back the invitation that was just accepted, or the player
  // would be bound for two rooms.
  models.SafeResolve<FriendsBattleListViewModel>()->InviteButtonClick();
  EXPECT_FALSE(invitations->toConnectRoom);
}

TEST_F(FriendsTest, AClosedRoomLeavesItsTurnToTheOthers) {
  const auto invitations = models.SafeResolve<FriendsGameInviteViewModel>();
  alive({100, 200});
  // In the first round room 200 closes before its turn, and 100 is still shown after the wait. In
  // the second, 100 closes while it is shown, and its place goes to 300.
  for (const std::vector<std::int64_t>& rooms : {std::vector<std::int64_t>{100, 300}, {300}}) {
    alive(rooms);
    lobby.stage.Seconds(5.1f);
    EXPECT_EQ(invitations->CurrentKey(), rooms.front());
  }
}

TEST_F(FriendsTest, AnInvitationDuringAMatchWaitsUntilThePlayerHasGivenItUp) {
  CurrentScene scene;
  scene = SCENE_TYPE::GAME;
  TheMatch().roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  TheMatch().roomInfo->byGameMode = ZRGameMode::ONE_VS_ONE;
  lobby.stage.Add<golf::PacketProxy>();
  auto& question = lobby.stage.Make<UiIngameOptionPopUp>();
  auto& card = lobby.stage.Make<FriendsGameInviteView>();
  const auto& accepted = models.SafeResolve<FriendsGameInviteViewModel>()->toConnectRoom;
  alive({100});
  // Gives up and then waits one second longer than the popup waits for user data, since no answer
  // to that comes here.
  const auto giveUp = [&] {
    question.giveUpPopup->giveUpButton->Tap();
    lobby.stage.Seconds(UiIngameOptionPopUp::userDataWaitMaxTime + 1);
  };
  card.nowButton->Tap();
  ASSERT_TRUE(question.IsOpen());
  // Saying no also has to forget the invitation that opened the question. Otherwise giving up
  // later from the options would lead into the friend's room.
  question.giveUpPopup->noButton->Tap();
  question.ShowOptionPopup();
  giveUp();
  EXPECT_FALSE(accepted) << "he gives up for another reason";
  card.nowButton->Tap();
  // The tap alone accepts nothing during a match. The room is taken only once the player has given
  // up.
  EXPECT_FALSE(accepted);
  giveUp();
  EXPECT_TRUE(accepted);
  question.CloseAndSetCantOpen();
  alive({200});
  lobby.stage.Frames();
  EXPECT_FALSE(card.nowButton->IsInteractable()) << "the hole is over";
}

TEST_F(FriendsTest, AnInvitationDuringAReplayLeadsHomeAtOnce) {
  CurrentScene scene;
  scene = SCENE_TYPE::REPLAY;
  const auto& question = lobby.stage.Make<UiIngameOptionPopUp>();
  const auto& card = lobby.stage.Make<FriendsGameInviteView>();
  alive({100});
  // There is no match to give up in a replay, so the room is accepted without a question and the
  // change of scene starts with the same tap.
  card.nowButton->Tap();
  EXPECT_FALSE(question.IsOpen());
  EXPECT_TRUE(models.SafeResolve<FriendsGameInviteViewModel>()->toConnectRoom);
  EXPECT_TRUE(SceneControler::Instance()->IsChangeProcess());
}

TEST_F(FriendsTest, WhoeverWaitsForFriendsIsNotInvitedMeanwhile) {
  FriendsViewController::Instance().BindHomeMode();
  const auto invitations = models.SafeResolve<FriendsGameInviteViewModel>();
  const auto mine = models.SafeResolve<FriendsBattleWaitingRoomViewModel>();
  mine->SetVisible(true);
  alive({100});
  EXPECT_FALSE(invitations->Visible());
  mine->SetVisible(false);
  // The same room 100 is offered now. Being held back doesn't count as an answer, unlike a tap on
  // the button that declines.
  alive({100});
  EXPECT_TRUE(invitations->Visible());
  SceneHome home;
  home.ActiveBaseUI(false);
  alive({100});
  EXPECT_FALSE(invitations->Visible()) << "a search lies over home, where an invitation leads";
  home.ActiveBaseUI(true);
  alive({100});
  EXPECT_TRUE(invitations->Visible());
}

// The player has asked for a match in the room. Without that room it would open an empty one.
TEST_F(FriendsTest, ARoomThatIsGoneStartsNoMatch) {
  const auto invitations = models.SafeResolve<FriendsGameInviteViewModel>();
  FriendRoom room;
  // Time and Suid differ, so the check below shows that the inviter is sent and not the room's
  // key.
  room.CreateTime = 5;
  room.Suid = 9;
  invitations->OnNowButtonClick(room);
  invitations->OnPlayButtonClick();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<FriendConnectReq>().InviterSuid, 9);
  lobby.Answer<FriendConnectRes>([](auto& answer) { answer.Result = Result::UnknownError; });
  EXPECT_TRUE(invitations->IsRefused());
  // The refusal belongs to the accepted room and has to go with it, or it would also stop a match
  // that the player starts alone.
  invitations->ClearToConnectRoom();
  EXPECT_FALSE(invitations->IsRefused()) << "the next match is his own";
}

TEST_F(FriendsTest, WhoComesLateSeesWhoIsThere) {
  using namespace PinewickRTNetClass;
  MatchManager& match = TheMatch();
  match.roomInfo = Ptr<RsGameRoomInfo>::Make();
  match.roomInfo->byGameMode = ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME;
  // The master sits at seat 0 and the invited follow in this order: 77 at seat 1, 5 at seat 2 and
  // 6 at seat 3. Arriving changes a seat's state, not its place.
  match.roomInfo->InviteFriends = {77, 5, 6};
  lobby.network.gameMode = match.roomInfo->byGameMode;
  const auto enter = [&](std::int64_t id) {
    const auto arrival = Ptr<NtEnterRoomPlayer>::Make();
    arrival->playerInfo.Emplace().UserUID = id;
    arrival->playerInfo->UserDetail.Emplace().Nickname = "Player " + std::to_string(id);
    match.WhenRecivecPacket.Raise(arrival);
  };
  // The result isn't needed. The model has to be there to hear the arrivals, because the screen is
  // made only after them.
  TheModels().SafeResolve<FriendsBattleWaitingRoomViewModel>();
  for (const std::int64_t id : {1, 5}) enter(id);
  const auto master = Ptr<NtChangeMaster>::Make();
  master->Suid = 1;
  match.WhenRecivecPacket.Raise(master);
  // Made while the room is open already, as for the first room of an evening.
  auto& screen = lobby.stage.Make<FriendsBattleWaitingRoomView>();
  ASSERT_TRUE(screen.Object().IsActive());
  const auto state = [&](int seat) { return screen.freeForAll->friendSlots[std::size_t(seat)]->state->Term(); };
  EXPECT_EQ(state(0), "FRIEND_READY");
  EXPECT_EQ(state(2), "FRIEND_READY");
  EXPECT_EQ(state(3), "FRIEND_WAIT_ACCEPT");
  enter(6);
  EXPECT_EQ(state(3), "FRIEND_READY");
  EXPECT_FALSE(screen.startButton->IsActive()) << "only the master starts";
  match.WhenRecivecPacket.Raise(Ptr<NtStartGame>::Make());
  // Long enough for a room that still waits to be given up as late. The start packet has to end
  // that wait.
  lobby.stage.Seconds(70);
  EXPECT_TRUE(screen.Object().IsActive()) << "a match that has begun isn't late any more";
}

TEST_F(FriendsTest, WhoIsOnTheWayToTheirRoomHearsThatTheLineBroke) {
  PopupsAtHand told;
  CurrentScene scene;
  models.SafeResolve<FriendsBattleWaitingRoomViewModel>();
  // Connects in the given mode and scene, breaks the line and tells whether a popup came of it.
  // The mode is taken from the server's answer, so that answer has to come before the break.
  const auto hears = [&](ZRGameMode mode, SCENE_TYPE where) {
    scene = where;
    lobby.network.RequestProtocolToGameServer(BattleConnectReq());
    lobby.stage.Frames();
    lobby.Answer<BattleConnectRes>([mode](auto& answer) { answer.GameMode = mode; });
    BattleClient::Instance().Disconnected.Raise();
    return !told.Read().empty();
  };
  EXPECT_FALSE(hears(ZRGameMode::ONE_VS_ONE, SCENE_TYPE::HOME));
  EXPECT_FALSE(hears(ZRGameMode::FRIEND_ONE_VS_ONE, SCENE_TYPE::MATCHING)) << "that one offers a new line";
  // Both conditions are needed: a friends' mode, and a player who is still at home. Each of the
  // two cases above lacks one of them.
  EXPECT_TRUE(hears(ZRGameMode::FRIEND_ONE_VS_ONE, SCENE_TYPE::HOME));
  lobby.stage.Frames();
  lobby.Sent<UserDataLoadReq>();  // would tell of a match that has just begun
}

TEST_F(FriendsTest, NobodyLeavesTheRoomOnceTheirMatchHasBegun) {
  const auto& mask = lobby.stage.Make<ServerConnectingMask>().maskObjects;
  MatchManager& match = TheMatch();
  match.roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  match.roomInfo->byGameMode = ZRGameMode::FRIEND_ONE_VS_ONE;
  match.ProcessPacketSystem(Ptr<PinewickRTNetClass::NtStartGame>::Make());
  // The mask covers the screen from the start packet on, so the player can't leave by a button in
  // the meantime.
  EXPECT_TRUE(mask->IsActive()) << "he has paid";
  match.ProcessPacketSystem(Ptr<PinewickRTNetClass::NtDisconnectFromBattleServer>::Make());
  EXPECT_FALSE(mask->IsActive()) << "no match comes, and home is his again";
}

TEST_F(FriendsTest, GreetingsHaveAPlaceInTheRoomOfADuel) {
  const auto master = Ptr<PinewickRTNetClass::NtChangeMaster>::Make();
  MatchManager& match = TheMatch();
  match.roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  // The mode is set both in the room and in the network.
  match.roomInfo->byGameMode = lobby.network.gameMode = ZRGameMode::FRIEND_ONE_VS_ONE;
  auto& screen = lobby.stage.Make<FriendsBattleWaitingRoomView>();
  master->Suid = 1;
  match.WhenRecivecPacket.Raise(master);
  // Nobody has entered yet, and 2 is an id that the room has never heard of. The guest's place
  // must still be found, and it must differ from the master's.
  const auto maker = screen.uiEmoticonManager->WhereIs(1), guest = screen.uiEmoticonManager->WhereIs(2);
  ASSERT_TRUE(maker && guest);
  EXPECT_TRUE(maker->IsActive() && guest->IsActive());
  EXPECT_NE(&*maker, &*guest);
}

TEST_F(FriendsTest, AWindowThatIsOpenedAgainStaysOpen) {
  auto& greetings = lobby.stage.Make<UiEmoticonManager>();
  greetings.EmoticonWindowOnOff();
  lobby.stage.Seconds(1);
  greetings.EmoticonWindowOnOff();
  lobby.stage.Seconds(0.1f);
  // Comes only 0.1 seconds after the closing tap, so whatever that closing still had to do would
  // now hit a window that is open again.
  greetings.EmoticonWindowOnOff();
  lobby.stage.Seconds(1);
  EXPECT_TRUE(greetings.emoticonMainBg->IsActive());
}

TEST_F(FriendsTest, AWindowThatMadeRoomForAShotOpensAtTheNextTap) {
  auto& greetings = lobby.stage.Make<UiEmoticonManager>();
  greetings.EmoticonWindowOnOff();
  // The swing closes the window without a tap. If the manager still took it for open, the next tap
  // would close it and the player would have to tap twice.
  Host<GaugeDisplay>().FullSwingBegins();
  Host<GaugeDisplay>().FullSwingDone({}, {}, false);
  greetings.EmoticonWindowOnOff();
  lobby.stage.Seconds(1);
  EXPECT_TRUE(greetings.emoticonMainBg->IsActive());

  Host<GaugeDisplay>().FullSwingBegins();
  greetings.EmoticonWindowOnOff();
  // The end of a swing must leave the window as the player has set it, and not close it a second
  // time.
  Host<GaugeDisplay>().FullSwingDone({}, {}, false);
  lobby.stage.Seconds(1);
  EXPECT_TRUE(greetings.emoticonMainBg->IsActive()) << "opened again while the rival draws his ball";
}

TEST_F(FriendsTest, CanEnterTheirMatches) {
  TheUser().Gold = 100;
  // The fee depends on the mode set in the network, so each friends' mode is tried with the same
  // 100 gold. The mode's name is printed if one fails.
  for (const ZRGameMode mode : {ZRGameMode::FRIEND_ONE_VS_ONE, ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE,
                                ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME}) {
    lobby.network.gameMode = mode;
    EXPECT_TRUE(lobby.network.IsEnoughEntreeFee(1)) << EnumName(mode);
  }
}
