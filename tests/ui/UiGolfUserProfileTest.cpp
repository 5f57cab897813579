/*
 * Gives a profile widget a player number and a picture code and checks by name which texture it
 * ends up with. A code may pick a built-in picture, a coloured letter or a photo from the web.
 * Whatever cannot be resolved falls back to a default picture. Photos arrive later than the call
 * that asked for them, so the widget has to know whom it shows by then.
 */
#include <gtest/gtest.h>

#include "engine/ui/ScreenText.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "protocol/game/Profile.hpp"
#include "support/Lobby.hpp"
#include "ui/ProfileTextureContainer.hpp"
#include "ui/UiGolfUserProfile.hpp"

namespace {

struct UiGolfUserProfileTest : testing::Test {
  Lobby lobby;
  ProfileTextureContainer& photos = lobby.stage.Make<ProfileTextureContainer>();
  DummyResourceContainer& pictures = lobby.stage.Make<DummyResourceContainer>();
  UiGolfUserProfile& widget = lobby.stage.Make<UiGolfUserProfile>();

  UiGolfUserProfileTest() {
    pictures.extraProfileImages = {{"profile_5"}, {"letter_a"}, {"robot"}};
    pictures.profileImages = {{"bot_1"}};
  }
  std::string shown() { return widget.profile->Texture->Name; }
};

}  // namespace

TEST_F(UiGolfUserProfileTest, ACodeNamesABuiltInPicture) {
  // Where a picture or a field is missing, player 77 gets "my profile" and the others get
  // "profile". A kind that is not a number gives "profile" even for 77. A letter may come without
  // a colour, but an unknown letter falls back like the rest.
  const struct {
    std::int64_t Player;
    const char* Code;
    const char* Shown;
    bool HasLetter = false;
  } cases[] = {
      {5, "golf,11,5", "profile_5"},
      {5, "golf,11,99", "profile"},
      {5, "golf,3,bot_1", "bot_1"},
      {5, "golf,3,robot", "robot"},
      {5, "golf,3,nobody", "profile"},
      {77, "golf,3,nobody", "my profile"},
      {5, "golf,1,letter_a,#FF8000", "letter_ground", true},
      {5, "golf,1,letter_a", "letter_ground", true},
      {77, "golf,1,letter_z,#FF8000", "my profile"},
      {77, "golf,2,x", "my profile"},
      {77, "golf,x,5", "profile"},
      {77, "golf,11", "my profile"},
      {0, "", "profile"},
  };
  for (const auto& one : cases) {
    widget.SetProfile(one.Player, one.Code);
    EXPECT_EQ(shown(), one.Shown) << one.Code;
    EXPECT_EQ(widget.defaultGoogleName->IsActive(), one.HasLetter) << one.Code;
  }
  widget.SetProfile(5, "golf,1,letter_a,#FF8000");
  // FF8000 has no blue. The next picture needs the white tint back, or it would be shown in the
  // colour of the letter.
  EXPECT_EQ(widget.profile->Color.b, 0);
  widget.SetProfile(5, "golf,11,5");
  EXPECT_EQ(widget.profile->Color.b, 1);
}

TEST_F(UiGolfUserProfileTest, APhotoThatComesLateIsNotShownForSomebodyElse) {
  HandDrivenHttp web;
  const Bytes photo("\x89PNG");
  // The photo of player 5 is still under way when the widget turns to player 6, so its answer must
  // not replace the picture.
  widget.SetProfile(5, "https://photos/5");
  widget.SetProfile(6, "golf,11,5");
  web.Last().Answer(photo);
  lobby.stage.Frames();
  EXPECT_EQ(shown(), "profile_5");
  // The late photo was not lost: it is shown at once, with no further answer and no frame. Its
  // name has a blank, unlike the built-in "profile_5".
  widget.SetProfile(5, "https://photos/5");
  EXPECT_EQ(shown(), "profile 5");
}

TEST_F(UiGolfUserProfileTest, ATapAsksForThePlayersProfile) {
  widget.SetProfile(5, "");
  widget.button->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<PinewickGame::PlayerProfileReq>().Suid, 5);
}
