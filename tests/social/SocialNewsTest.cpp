/*
 * Feeds social news into the lobby through answers to AliveReq and watches the two cards that show
 * it, BragView for feats and CongratsView for congratulators. A card takes its news from a model
 * with a queue, and the model outlives the card, so several tests hold the model and read
 * CountDataQueue after the card is gone. Whether a card may come depends on shared state: the
 * current scene, the match at hand and objects given to NewsPlace::WaitWhileActive. Time passes
 * only when a test advances the stage.
 */
#include <gtest/gtest.h>

#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Friends.hpp"
#include "screens/social/BragView.hpp"
#include "screens/social/CongratsView.hpp"
#include "support/CurrentScene.hpp"
#include "support/Lobby.hpp"
#include "support/MatchAtHand.hpp"

using namespace PinewickGame;
using PinewickCommon::SocialCongratulation;
using PinewickCommon::UserSocialDetail;

namespace {

struct SocialNewsTest : testing::Test {
  Lobby lobby;

  // Plays one exchange with the game server: the request is queued, a frame passes, and only then
  // is it answered with what fill writes.
  void alive(std::function<void(AliveRes&)> fill) {
    lobby.network.RequestProtocolToGameServer(AliveReq());
    lobby.stage.Frames();
    lobby.Answer<AliveRes>(std::move(fill));
  }
  static UserSocialDetail player(const char* name) {
    UserSocialDetail one;
    one.Nickname = name;
    // The first letter serves as the id, here and in brag, so Ann is 'A' and two entries named Ben
    // are the same piece of news.
    one.Suid = name[0];
    return one;
  }
  static SocialCongratulation brag(const char* name, std::int8_t score, std::uint16_t hole = 1002) {
    SocialCongratulation news;
    news.UserSocial = player(name);
    news.UniqueId = name[0];
    news.HoleId = hole;
    news.TourId = 98;
    news.ParResult = score;
    return news;
  }
};

}  // namespace

TEST_F(SocialNewsTest, WhoIsCongratulatedMakesRoomForTheNext) {
  auto& card = lobby.stage.Make<BragView>();
  alive([](auto& answer) {
    // Four entries make two cards: hole 9999 is never shown, and the second Ben repeats an id.
    // With Ann gone and Ben on the card, the queue must be empty.
    answer.Congratulations = {brag("Ann", -10), brag("nobody", -3, 9999), brag("Ben", -3), brag("Ben", -3)};
  });
  EXPECT_EQ(card.nickName->Text(), "Ann");
  EXPECT_TRUE(card.holeIn->IsActiveSelf());
  EXPECT_FALSE(card.albatross->IsActiveSelf());
  card.congratulateButton->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<RewardCongratulationReq>().UniqueId, 'A');
  lobby.Answer<RewardCongratulationRes>([](auto& answer) { answer.TotalGold = 777; });
  EXPECT_EQ(TheUser().Gold, 777);
  lobby.stage.Seconds(0.5f);
  EXPECT_EQ(card.nickName->Text(), "Ben");
  EXPECT_EQ(card.Model->CountDataQueue(), 0);
}

TEST_F(SocialNewsTest, CongratulationsFollowEachOtherAlsoAfterAPause) {
  auto& card = lobby.stage.Make<CongratsView>();
  const auto come = [&](std::vector<const char*> names) {
    alive([&](auto& answer) {
      // Congratulator is optional, so the list has to be created before names can be added.
      answer.Congratulator.Emplace();
      for (const char* name : names) answer.Congratulator->push_back(player(name));
    });
  };
  come({"Ann", "Ben"});
  EXPECT_EQ(card.nickName->Text(), "Ann");
  lobby.stage.Seconds(card.displaySec + 1);
  EXPECT_EQ(card.nickName->Text(), "Ben");
  come({"Cid"});
  EXPECT_EQ(card.nickName->Text(), "Ben") << "nobody is cut short";
  lobby.stage.Seconds(card.displaySec + 1);
  EXPECT_EQ(card.nickName->Text(), "Cid");
  // After a minute the queue has long run dry. Dan must appear as soon as the answer is in, which
  // shows that the card still listens after its last name.
  lobby.stage.Seconds(60);
  come({"Dan"});
  EXPECT_EQ(card.nickName->Text(), "Dan");
}

TEST_F(SocialNewsTest, WhatFindsNoRoomOrIsCutShortComesAgain) {
  auto* card = &lobby.stage.Make<BragView>();
  // Held apart from the card, since the model is still asked for its count after the card has been
  // destroyed.
  const Ptr<BragViewModel> model = card->Model;
  SceneObject& guide = SceneObject::Create("guide");
  NewsPlace::WaitWhileActive(guide);  // the game does that during a shot
  alive([](auto& answer) { answer.Congratulations = {brag("Ann", -10)}; });
  lobby.stage.Seconds(1);
  EXPECT_EQ(model->CountDataQueue(), 1);
  // Each pass lasts two seconds, less than the five after which news counts as read. Ann is
  // therefore cut short by the first shot and has to come back after it.
  const auto pass = [&](bool isShot) {
    guide.SetActive(isShot);
    lobby.stage.Seconds(2);
  };
  pass(false);
  EXPECT_TRUE(card->IsActive());
  pass(true);
  EXPECT_FALSE(card->IsActive());
  pass(false);
  EXPECT_EQ(card->nickName->Text(), "Ann");
  EXPECT_TRUE(card->IsActive());
  card->Object().Destroy();  // the card goes with its scene
  lobby.stage.Frames();
  // The news that the destroyed card was showing is back in the queue, ready for the card of the
  // next scene.
  EXPECT_EQ(model->CountDataQueue(), 1);
  card = &lobby.stage.Make<BragView>();
  lobby.stage.Seconds(5);
  pass(true);
  pass(false);
  EXPECT_FALSE(card->IsActive()) << "after five seconds it has been read";
}

TEST_F(SocialNewsTest, ComesInAMatchOnceTheOwnHoleIsOver) {
  MatchAtHand match;
  CurrentScene scene;
  scene = SCENE_TYPE::GAME;
  const auto& card = lobby.stage.Make<BragView>();
  alive([](auto& answer) { answer.Congratulations = {brag("Ann", -10)}; });
  lobby.stage.Seconds(1);
  EXPECT_FALSE(card.IsActive()) << "between two strokes it would come in pieces";
  // The scene is still GAME; this flag alone lets the card come.
  match.Waits = true;
  lobby.stage.Seconds(1);
  EXPECT_TRUE(card.IsActive());
}

TEST_F(SocialNewsTest, WaitsUntilTheFirstLessonsAreOver) {
  CurrentScene scene;
  scene = SCENE_TYPE::TUTORIAL_SINGLE;
  const auto& card = lobby.stage.Make<BragView>();
  alive([](auto& answer) { answer.Congratulations = {brag("Ann", -10)}; });
  lobby.stage.Seconds(1);
  EXPECT_FALSE(card.IsActive()) << "it would lie between the ball and the hole";
  scene = SCENE_TYPE::RESULT;
  lobby.stage.Seconds(1);
  EXPECT_TRUE(card.IsActive());
}

TEST_F(SocialNewsTest, IsntTakenByACardThatGoesWithItsScene) {
  auto& card = lobby.stage.Make<BragView>();
  const Ptr<BragViewModel> model = card.Model;
  SceneObject& guide = SceneObject::Create("guide");
  NewsPlace::WaitWhileActive(guide);
  alive([](auto& answer) { answer.Congratulations = {brag("Ann", -10)}; });
  lobby.stage.Seconds(1);
  card.Object().Destroy();
  // Card and guide go before the same frame, so the place becomes free just as the card ends. The
  // news must stay in the queue, or it would vanish with the card.
  guide.Destroy();
  lobby.stage.Frames();
  EXPECT_EQ(model->CountDataQueue(), 1);
}

// While an opponent is looked for, no screen has one.
TEST_F(SocialNewsTest, WaitsWhereThereIsNoCard) {
  // Resolving the model is enough to collect news. Two separate answers add up to a queue of 2,
  // although no card ever takes one.
  const auto model = TheModels().SafeResolve<BragViewModel>();
  for (const char* name : {"Ann", "Ben"}) {
    alive([name](auto& answer) { answer.Congratulations = {brag(name, -10)}; });
  }
  EXPECT_EQ(model->CountDataQueue(), 2);
}
