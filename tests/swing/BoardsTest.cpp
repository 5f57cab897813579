/*
 * Drives the boards for spin, balls and bags on a full stage with a player on the tee. A test
 * calls a board, hands a player a packet as if it had been received, or plays a camera state;
 * where the answer comes later it lets frames run. Then it looks at the board, the shot or the
 * packets in tee.sent. That list keeps growing, so tests that count packets clear it before the
 * step in question. Player 1 is the own player, others come in through EnterPlayer or as bare
 * Player objects.
 */
#include <gtest/gtest.h>

#include "engine/physics/MeshRenderer.hpp"
#include "engine/ui/RectTransform.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/Player.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "swing/boards/SpinScale.hpp"
#include "swing/boards/UiBallSelectBoard.hpp"
#include "swing/boards/UiBallStatus.hpp"
#include "swing/boards/UiClubInventory.hpp"
#include "tables/lookups/TbBallEx.hpp"
#include "view3d/BallMaterials.hpp"
#include "view3d/OnTheTee.hpp"

using namespace PinewickRTNetClass;

namespace {

// Sets nothing but the index. Whatever else a test reads from such a row is a default.
golf::TbBall ball(std::int32_t index) {
  golf::TbBall row;
  row.BallIdX = index;
  return row;
}

// The player at the ball, with all boards. His club and ball allow all spins.
struct Boards : testing::Test {
  // Has to stay the first member: the two references below are bound in the order of declaration,
  // and Instance() is dereferenced at once, so the stage with its board must stand by then.
  OnTheTee tee;
  UIBallSpin& spin = *UIBallSpin::Instance();
  UiBallSelectBoard& balls = *spin.uiBallSelectBoard;

  // Two pieces of ball 1003 are in the bag before each test. Tests that need it used up set the
  // quantity to 0 themselves.
  Boards() { give(*tee.me, 1003, 2); }
  static void give(Player& player, std::int32_t index, std::int32_t count) {
    player.invenModel.balls.Add(index, Ptr<TbBallEx>::Make(ball(index), count));
  }
};

}  // namespace

TEST_F(Boards, ChosenBallIsHeardByTheOthersAtOnce) {
  balls.SetTarget(*tee.me);
  tee.sent.clear();
  balls.SendEquipBallPacket(1003);
  ASSERT_EQ(tee.Sent<EquipBall>().size(), 1u);
  EXPECT_EQ(tee.Sent<EquipBall>()[0]->mBallID, 1003);
  EXPECT_EQ(tee.Sent<EquipBall>()[0]->UID, 1);
  EXPECT_EQ(tee.me->currentSelectedBallId(), 1003);
  EXPECT_EQ(balls.WhenCurrentUserBallChanged, 1003);
}

TEST_F(Boards, OpeningAndClosingIsHeardWithTheSpin) {
  tee.sent.clear();
  spin.ShowSpinUi(true, false);
  spin.ShowSpinUi(false, false);
  const auto heard = tee.Sent<SpinControl>();
  ASSERT_EQ(heard.size(), 2u);
  EXPECT_TRUE(heard[0]->mOpenDialog);
  EXPECT_FALSE(heard[1]->mOpenDialog);
  EXPECT_EQ(heard[0]->mBallAngle, SpinPad::Neutral);
}

TEST_F(Boards, OthersHearThatANewBoardIsClosed) {
  tee.sent.clear();
  // Making a second board is the whole step here. Whatever else it sends at its start, the last
  // packet has to say closed, or the others would go on showing an open one.
  tee.stage.Make<UIBallSpin>();
  const auto heard = tee.Sent<SpinControl>();
  ASSERT_FALSE(heard.empty());
  EXPECT_FALSE(heard.back()->mOpenDialog);
}

TEST_F(Boards, AtTheBallATouchClosesTheSpinBoardAndIsNoSwing) {
  tee.StandBehindTheBall();
  RectTransform::Of(spin).SetAnchoredPosition({-5000, 0});  // clear of the ball
  spin.ShowSpinUi(true, false);
  tee.stage.Frames();
  // The same pull is made twice. The first one meets the open board and may draw no gauge, and
  // letting go closes the board; the second shows that the swing is free again.
  tee.DrawBack(0.1f);
  EXPECT_FALSE(tee.view.mGaugeImpact->IsDrawn());
  tee.LetGo();
  EXPECT_FALSE(spin.IsBallSpinBoardOn());
  tee.DrawBack(0.1f);
  EXPECT_TRUE(tee.view.mGaugeImpact->IsDrawn());
}

TEST_F(Boards, BagStaysOpenUntilTheCameraGoesBehindTheBall) {
  UiClubInventory& bags = tee.stage.Make<UiClubInventory>();
  tee.cameras.Play(CAMERA_STATE::AIM, true);
  bags.SetActive(true);
  // Going from AIM to AIM_SECOND must leave the bag open. It closes with the step behind the ball,
  // not with just any change of the camera.
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  EXPECT_TRUE(bags.IsActive());
  tee.StandBehindTheBall();
  EXPECT_FALSE(bags.IsActive());
}

TEST_F(Boards, BagThatWasOpenBeforeAReturnDoesNotOpenAgainByItself) {
  UiClubInventory& bags = tee.stage.Make<UiClubInventory>();
  const auto sentBefore = Ptr<ChangeBag>::Make();
  sentBefore->mOpenDialog = true;
  sentBefore->mSelectBagID = 1;
  // The packet stays with the player as his last known state, so SetTarget(1) opens the bag from
  // it. Once he has closed the bag, the same old packet must not open it a second time.
  tee.me->ProcessPacket(sentBefore);
  bags.SetTarget(1);
  EXPECT_TRUE(bags.IsActive());
  bags.SetActive(false);
  bags.SetTarget(1);  // his next turn
  EXPECT_FALSE(bags.IsActive());
}

TEST_F(Boards, OnlyAnotherClubChangesTheSpinWhileThePlayerAims) {
  tee.sent.clear();
  SwingInfoEx aimed;
  aimed.Copy(tee.view.CurrentSwing());
  // Aiming hands over the swing again and again. With the same club that sends nothing, however
  // often it happens; the change to TYPE_SW then sends exactly one packet.
  for (int step = 0; step < 3; ++step) tee.view.mTrajectoryData->CopySwingInfoEx(aimed);
  EXPECT_TRUE(tee.Sent<SpinControl>().empty());
  aimed.club = CLUB_TYPE::TYPE_SW;
  tee.view.mTrajectoryData->CopySwingInfoEx(aimed);
  EXPECT_EQ(tee.Sent<SpinControl>().size(), 1u);
}

TEST_F(Boards, BallThatRanOutGivesWayToTheCommonOne) {
  balls.SetTarget(*tee.me);
  balls.SendEquipBallPacket(1003);
  // The ball keeps its entry in the bag with a quantity of 0, so finding the entry isn't enough to
  // count as having the ball.
  tee.me->invenModel.balls.Find(1003)->Get()->quantity = 0;
  spin.ShowSpinUi(true, true);
  EXPECT_EQ(tee.me->currentSelectedBallId(), TbBallEx::defaultBallIdx);
}

TEST_F(Boards, SpecialBallComesBackAfterWatchingSomebodyWithoutIt) {
  constexpr std::int32_t special = 9001;  // a ball that only its owners see
  // Has no balls at all, so the special one must vanish from the offer while he is the target. It
  // has to return without being given anew.
  const Player other{ZRPlayerInfo()};
  give(*tee.me, special, 1);
  balls.SetTarget(*tee.me);
  EXPECT_TRUE(balls.IsOffered(special));
  balls.SetTarget(other);
  EXPECT_FALSE(balls.IsOffered(special));
  balls.SetTarget(*tee.me);
  EXPECT_TRUE(balls.IsOffered(special));
}

TEST_F(Boards, OwnBallIsOnTheCourseAfterOthersWereWatched) {
  balls.SendEquipBallPacket(1003);
  const auto rivalsBall = Ptr<EquipBall>::Make();
  rivalsBall->mBallID = 1002;
  const Ptr<Player> rival = EnterPlayer(2), another = EnterPlayer(3);
  rival->ProcessPacket(rivalsBall);
  // The rival is visited twice, with a player in between who has chosen nothing, and the own
  // player comes last. The material must then be that of 1003, not of the rival's 1002.
  for (const Ptr<Player>& watched : {rival, another, rival, tee.me}) spin.BallSelectSetTarget(*watched);
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  const auto& look = tee.ball.mBallRendererObject->Get<MeshRenderer>()->SharedMaterials;
  EXPECT_EQ(look.front(), BallMaterials::Instance().GetBallMaterial(1003));
}

TEST_F(Boards, OfManyBallsTheChosenOneIsInSight) {
  balls.SetTarget(*tee.me);
  balls.SendEquipBallPacket(1003);
  ScrollView& list = *balls.scrollRect;
  list.Rect().SetSize({100, 100});
  list.Content->SetSize({100, 1000});
  SceneObject& content = list.Content->Object();
  // The view is 100 high and its content 1000, so an entry 950 down is out of sight until the list
  // scrolls. The test takes the last child to be the chosen ball; near the lower end
  // VerticalPosition goes towards 0.
  RectTransform::Of(*content.Child(content.ChildCount() - 1)).SetAnchoredPosition({0, -950});
  spin.ShowSpinUi(true, true);
  tee.stage.Frames(2);
  EXPECT_LT(list.VerticalPosition(), 0.1f);
}

TEST_F(Boards, CommonBallsStandFirstThoughTheBoardWasNeverOpen) {
  tee.stage.Make<CommonResourceContainer>();
  SceneObject& shut = SceneObject::Create("shut");
  // The parent is switched off before the board is made, so the board never becomes active.
  // SetTarget alone has to fill and sort the list.
  shut.SetActive(false);
  UiBallSelectBoard& unseen = Template<UiBallSelectBoard>().Make(&shut);
  give(*tee.me, 1, 1);  // in the order of the table this ball would come first
  unseen.SetTarget(*tee.me);
  const UiBallBoardView& first = *unseen.scrollRect->Content->Object().Child(0)->Get<UiBallBoardView>();
  EXPECT_NE(first.ballName->Text(), "");
  EXPECT_TRUE(first.ballIcon->Sprite);
}

TEST_F(Boards, ARivalsBagIsOnlyShown) {
  const Ptr<Player> rival = EnterPlayer(2);
  rival->equipModel.SetEquipIndex(3);  // the rival uses a bag that this player doesn't have
  TheUser().ClanSlot = 1;
  UiClubInventory& bags = tee.stage.Make<UiClubInventory>();
  bags.selectBagButton = tee.stage.Make<Button>();
  for (const auto& bag : bags.buttons) bag->lockSprite = {"locked"};
  // Shows the bags of the given player, taps the fourth button and returns the own bag afterwards.
  // Buttons count from 0 and bags from 1, so buttons[3] stands for bag 4.
  const auto bagAfterTap = [&](std::int64_t shown) {
    bags.SetTarget(shown);
    bags.SetActive(true);
    bags.buttons[3]->button->Tap();
    return tee.me->equipModel.EquipIndex();
  };
  // The rival's bags come first, because the tap on the own ones really changes the bag to 4 and
  // would spoil this check.
  EXPECT_NE(bagAfterTap(2), 4);
  // This is bag 3, the one the rival uses. It shows the lock, since the own player doesn't have
  // it.
  EXPECT_EQ(bags.buttons[2]->button->Image().Sprite.Name, "locked");
  EXPECT_TRUE(bags.selectBagButton->Object().IsActive()) << "he may choose while the other one aims";
  EXPECT_EQ(bagAfterTap(1), 4);
}

TEST_F(Boards, OwnBagIsClosedByATapBesideItAlsoWhileTheOtherOnePlays) {
  const Ptr<Player> rival = EnterPlayer(2);
  UiClubInventory& bags = tee.stage.Make<UiClubInventory>();
  RectTransform::Of(bags).SetAnchoredPosition({-5000, 0});
  tee.view.SetWatchPlayer(2);
  // The bags were moved 5000 to the left, so a touch in the middle of the screen lands beside
  // them.
  const auto tapBeside = [&] {
    Touches::Press(Canvas::ScreenSize() * 0.5f);
    tee.stage.Frames();
    tee.LetGo();
  };
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  bags.SetActive(false);
  bags.ClubInventoryUiOnOff();
  // Plays the state that is already on, as happens when the watched rival aims. The own bag must
  // outlast it.
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  EXPECT_TRUE(bags.IsOwnBagOpen()) << "the rival has only aimed";
  tapBeside();
  EXPECT_FALSE(bags.IsActive());

  const auto opened = Ptr<ChangeBag>::Make();
  opened->mOpenDialog = true;
  rival->ProcessPacket(opened);
  bags.SetTarget(2);
  tapBeside();
  EXPECT_TRUE(bags.IsActive()) << "the rival closes his own";
}

TEST_F(Boards, AnotherBagsAimIsSeenByTheOthers) {
  // The second bag gets the clubs of the first, so that the change to bag 2 finds a club to aim
  // with.
  tee.me->equipModel.Equips[1] = tee.me->equipModel.Equips[0];
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  // Lets the update that belongs to the camera's change go out first. Without this frame it could
  // be counted together with the one for the new bag.
  tee.stage.Frames();
  tee.sent.clear();
  tee.me->equipModel.SetEquipIndex(2);
  tee.stage.Frames();
  ASSERT_EQ(tee.Sent<CameraStateAimDragUpdate>().size(), 1u);
  EXPECT_EQ(tee.Sent<CameraStateAimDragUpdate>()[0]->Data->club, tee.view.currentSimulatorClubType());
}

TEST_F(Boards, AimMovesInWithItsArrowForAWeakerBall) {
  constexpr std::int32_t far = 1010;
  balls.SendEquipBallPacket(far);
  const float reach = tee.view.GetPlayerTotalClubMaxDistance(CLUB_TYPE::TYPE_1W);
  const Vector3 place = tee.me->CurPos(), way = Util::GetXZVector(TheTerrain().GetHolePos() - place).Normalized();
  // The aim starts at the full reach of the far ball, in a level line to the hole. That leaves no
  // room to spare, so a ball with less reach has to pull it in.
  tee.view.RefreshBall(place, place + way * reach, nullptr, golf::REFRESH_TYPE::SYNC, true);
  tee.stage.Seconds(1);
  const AimControler& aim = *tee.view.mAimControler;
  const Vector3 before = aim.CarryPosiotion();
  balls.SendEquipBallPacket(TbBallEx::defaultBallIdx);
  tee.stage.Frames();
  EXPECT_GT(Distance(before, aim.CarryPosiotion()), 5);
  // The circle has moved by more than 5, and the arrow must have come along instead of staying at
  // the old place.
  EXPECT_LT(Distance(aim.ArrowPosiotion(), aim.CarryPosiotion()), 0.1f);
}

TEST_F(Boards, AnotherBagsGuideKeepsTheChosenSpin) {
  tee.me->equipModel.Equips[1] = tee.me->equipModel.Equips[0];
  UiClubInventory& bags = tee.stage.Make<UiClubInventory>();
  tee.cameras.Play(CAMERA_STATE::AIM_SECOND, true);
  // The club's number is changed directly, so WhenBagIdxChanged is called afterwards to let the
  // board take up the new limit. An x of 0.25 is a top spin of -0.5, which a BackSpin of 50 still
  // allows.
  ClubOf(*tee.me, tee.view.currentSimulatorClubType()).BackSpin = 50;
  spin.WhenBagIdxChanged();
  SpinControl& heard = *tee.me->mCurrentCameraSync.mSpinControl;
  heard.mBallAngle = {0.25f, 0.5f, 0};
  spin.OnReceivePacket(*tee.me);
  ASSERT_FLOAT_EQ(tee.view.TopSpin, -0.5f);
  bags.OnClickBagIndexButton(2);
  tee.stage.Frames();
  EXPECT_FLOAT_EQ(tee.view.CurrentSwing().topspin, -0.5f);
}

TEST_F(Boards, AnotherBagsClubsFlyAsFarAsTheyCanAlsoWhenChosenAtTheBall) {
  tee.me->equipModel.Equips[1] = tee.me->equipModel.Equips[0];
  tee.StandBehindTheBall();
  float longest = 0;
  // The assignment inside shortens each club to three tenths and yields the new Power, so one pass
  // both changes the clubs and finds the longest reach that is left.
  for (const auto club : tee.world.Bag) longest = std::max(longest, ClubOf(*tee.me, club).Power *= 0.3f);
  // Makes sure that the present swing goes farther than any shortened club can. Otherwise the last
  // check would hold even if the change of bags did nothing.
  ASSERT_GT(tee.view.CurrentSwing().distancexz(), longest);
  tee.me->equipModel.SetEquipIndex(2);
  tee.stage.Frames();
  EXPECT_LE(tee.view.CurrentSwing().distancexz(), longest);
}

TEST_F(Boards, ARivalsChoiceOfABallTakesThePlaceOfTheHints) {
  spin.limitsHint = SceneObject::Create("hint", &spin.Object());
  const Ptr<Player> rival = EnterPlayer(2);
  tee.view.SetWatchPlayer(2);
  // Plays a packet of player 2 that opens a board. It takes either kind of packet, as both have
  // UID and mOpenDialog.
  const auto hear = [&](const auto& packet) {
    packet->UID = 2;
    packet->mOpenDialog = true;
    rival->ProcessPacket(packet);
  };
  hear(Ptr<SpinControl>::Make());
  EXPECT_TRUE(spin.limitsHint->IsActive());
  hear(Ptr<ChangeBall>::Make());
  EXPECT_TRUE(balls.Object().IsActive());
  EXPECT_FALSE(spin.limitsHint->IsActive());
  EXPECT_FALSE(spin.swapBallButton->Object().IsActive()) << "he chooses, not the one who watches";
}

TEST_F(Boards, TellWhatTheBallOfWhoeverPlaysDoesBetter) {
  // Looked at with IsActiveSelf below, that is by its own switch, because the board around it
  // isn't opened in this test.
  const SceneObject& power = spin.uiBallStatus->views[Number(BallStatusType::POWER)]->Object();
  balls.SendEquipBallPacket(1003);
  EXPECT_TRUE(power.IsActiveSelf());
  spin.BallSelectSetTarget(Player{ZRPlayerInfo()});
  EXPECT_FALSE(power.IsActiveSelf());
  spin.BallSelectSetTarget(*tee.me);
  EXPECT_TRUE(power.IsActiveSelf());
}

TEST_F(Boards, TellTheBallOfWhoeverTakesTheViewAfterTheOwnShot) {
  // Stands 100 farther back than the own player, which makes player 2 the next to play. He has
  // chosen no ball, so the board must tell the default one instead of 1003.
  EnterPlayer(2)->SetCurPos(tee.me->CurPos() + Vector3::Forward() * -100, TERRAIN_TYPE::FAIRWAY);
  balls.SendEquipBallPacket(1003);
  ASSERT_EQ(tee.view.FindAndSetFarthestPlayerFromHole(), 2);
  EXPECT_EQ(balls.WhenCurrentUserBallChanged, TbBallEx::defaultBallIdx);
}

TEST_F(Boards, SpinOfTheWatchedPlayerTurnsTheShotAndIsNotSentAgain) {
  ClubOf(*tee.me, tee.view.currentSimulatorClubType()).TopSpin = 50;
  spin.WhenBagIdxChanged();
  SpinControl& heard = *tee.me->mCurrentCameraSync.mSpinControl;
  // An x of 0.9 asks for more than the club gives: 0.75 would already be a top spin of 0.5, the
  // limit that a TopSpin of 50 sets.
  heard.mBallAngle = {0.9f, 0.5f, 0};
  tee.sent.clear();
  spin.OnReceivePacket(*tee.me);
  EXPECT_FLOAT_EQ(tee.view.TopSpin, 0.5f) << "as much as the club allows";
  const SpinScale& scale = *spin.topScale;
  EXPECT_FLOAT_EQ(scale.limits->Rect().Size().x, 0.25f * scale.whole->Rect().Size().x);
  // A spin that came from a packet must not go out as a new one, or it would be echoed.
  EXPECT_TRUE(tee.Sent<SpinControl>().empty());
}

TEST_F(Boards, InPracticeAnotherBallIsFreeForWhoeverHasOne) {
  TheMatch().roomInfo = Ptr<RsGameRoomInfo>::Make();
  TheMatch().roomInfo->byGameMode = PinewickCommon::ZRGameMode::PRACTICE;
  const auto isFree = [&] {
    SceneObject& screen = SceneObject::Create("screen");
    // The screen stays off while the board is put together, so that its objects are in place when
    // it wakes up with SetActive(true). The notice starts switched off, which proves that the
    // board itself turned it on.
    screen.SetActive(false);
    UIBallSpin& practice = Template<UIBallSpin>().Make(&screen);
    practice.freeObject = SceneObject::Create("free", &screen);
    practice.practiceNotice = SceneObject::Create("notice", &screen);
    practice.practiceNotice->SetActive(false);
    screen.SetActive(true);
    EXPECT_TRUE(practice.practiceNotice->IsActiveSelf());
    tee.me->SetbChangeBall(true);
    return practice.freeObject->IsActiveSelf();
  };
  EXPECT_TRUE(isFree());
  tee.me->invenModel.balls.Find(1003)->Get()->quantity = 0;
  EXPECT_FALSE(isFree());
}

TEST_F(Boards, TwoFingersOnThePadLeaveTapsAsTheyWere) {
  const int before = Touches::DragThreshold();
  spin.ShowSpinUi(true, false);
  tee.stage.Frames();
  const Vector2 pad = Touches::MiddleOf(*spin.pad);
  // With two fingers down the threshold could be remembered twice, the second time with the
  // board's own value. Then the releases would bring back the wrong one; the last check compares
  // with the value from before the board opened.
  for (const int finger : {0, 1}) Touches::Press(pad, finger);
  tee.stage.Frames();
  EXPECT_EQ(Touches::DragThreshold(), spin.ballSpinDragThreshold);
  for (const int finger : {0, 1}) Touches::Release(finger);
  tee.stage.Frames();
  EXPECT_EQ(Touches::DragThreshold(), before);
}
