/*
 * Checks how profile pictures are fetched, kept and replaced by defaults. Requests are answered by
 * hand through http, and the names of the pictures handed out are collected in received.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "foundation/LocalPlayer.hpp"
#include "support/HandDrivenHttp.hpp"
#include "support/Stage.hpp"
#include "ui/ProfileTextureContainer.hpp"

namespace {

using testing::ElementsAre;

struct ProfileTextureTest : testing::Test {
  HandDrivenHttp http;
  Stage stage;
  ProfileTextureContainer& pictures = stage.Make<ProfileTextureContainer>();
  std::vector<std::string> received;

  void ask(std::int64_t id, const std::string& url) {
    pictures.GetProfileTexture(
        id, [this](const Ptr<Texture>& picture, std::int64_t) { received.push_back(picture->Name); }, url);
  }
  std::vector<std::string> taken() {
    // Lets a frame pass before collecting, so that answers that come with the next frame are
    // included.
    stage.Frames();
    return std::exchange(received, {});
  }
};

constexpr const char* address = "http://pictures.example/7.png";

}  // namespace

TEST_F(ProfileTextureTest, FetchesAPictureOnceAndTellsTheFirstWhoAsked) {
  ask(7, address);
  // Asked while the first request is still running: this makes no second request and gets no
  // answer of its own.
  ask(7, address);
  ASSERT_EQ(http.Calls.size(), 1u);
  http.Last().Answer(Bytes("\x89PNG..."));
  EXPECT_THAT(taken(), ElementsAre("profile 7"));
  // The picture is already there, so the address isn't looked at.
  ask(7, "nonsense");
  EXPECT_THAT(taken(), ElementsAre("profile 7"));
  EXPECT_EQ(http.Calls.size(), 1u);
}

TEST_F(ProfileTextureTest, WhoHasNoneGetsADefaultPictureAndFailuresAreTriedAgain) {
  LocalPlayer::Instance().UID = 1;
  ask(1, "");
  ask(2, "relative/path.png");
  ask(2, "file:///home/2.png");
  EXPECT_THAT(taken(), ElementsAre("my profile", "profile", "profile"));
  // A default given for want of a usable address isn't kept.
  EXPECT_FALSE(pictures.HasProfileTexture(1));

  ask(3, address);
  http.Last().Answer({}, 404);
  // A failed request tells nobody, and the next question sends a new one. An answer that is no
  // picture gives the default instead, and that one is kept.
  EXPECT_THAT(taken(), ElementsAre());
  ask(3, address);
  http.Last().Answer(Bytes("<html>"));
  EXPECT_THAT(taken(), ElementsAre("profile"));
  EXPECT_TRUE(pictures.HasProfileTexture(3));
}
