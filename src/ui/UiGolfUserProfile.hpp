#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Texture.hpp"

namespace PinewickCommon {
struct UserSocialDetail;
}

// A player's picture, wherever one is shown, with his frame, trophies and flag. A tap opens his profile.
//
// A picture is named by one text: the address of a photo, or a code for one that comes with the program, such as
// "golf,11,5" or "golf,1,letter_a,#FF8800".
class UiGolfUserProfile : public Component {
 public:
  enum class ProfileType : std::int32_t { formedUrl, fakeGoogle, defaultImage, dummyImage, SelectedProfile = 11 };

  Ref<RawImage> profile;
  Ref<Image> defaultGoogleName;  // the letter on a picture that is one
  // A template may do without any of these.
  Ref<Image> profileFrame;
  Ref<Image> nationIcon;  // above the frame, whose leaves would hide the flag
  Ref<Image> trophyFrame;
  Ref<Label> trophyText;
  Ref<Button> button;
  bool useFrame = true;
  FIELDS(profile, defaultGoogleName, profileFrame, nationIcon, trophyFrame, trophyText, button, useFrame)

  // Id 0 and an empty text show nobody.
  void SetProfile(std::int64_t suid, const std::string& url);
  void SetUserSocialDetail(const PinewickCommon::UserSocialDetail& detail);
  void SetProfileFrame(std::int32_t index);
  void SetNationIcon(std::string_view nation);
  void SetTrophy(std::int32_t trophies);

  const Ref<RawImage>& ProfileTr() const { return profile; }  // where goods for the player fly to
  void OnClickUserProfile();

  // Hidden for a nation without one.
  static void ShowFlag(Image& icon, std::string_view nation);
  // Whether the text names a picture of the table, and the number of that picture; 0 for none.
  static bool IsSelectedProfile(std::string_view url);
  static std::int32_t GetSelectedProfileIndex(std::string_view url);

  void OnWake() override;

 private:
  void showCode(std::string_view code);
  void showPhoto(const std::string& url);
  void showSprite(const Sprite& sprite);  // the player's default picture when there is none

  std::int64_t _suid = 0;
  bool _isDownLoadTexture = false;  // a photo may still come
};
