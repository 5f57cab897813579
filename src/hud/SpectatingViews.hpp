#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/BattleEnums.hpp"

class Player;
namespace PinewickRTNetClass {
struct NtTakeShotComplete;
}

// The player whom this one watches: picture, name and shots.
class SpectatingUserView : public Component {
 public:
  Ref<Image> userProfile;
  Ref<Label> userIDText, shotCountText;
  FIELDS(userProfile, userIDText, shotCountText)

  void SetShotCount(std::int32_t count) { shotCountText->SetText(std::to_string(count)); }
  void SetUserIdText(const std::string& name);
  void SetProfileSprite(const Sprite& picture) { userProfile->Sprite = picture; }
  void SetUserData(const Player& player);
};

// A player's picture, or what is seen of him right now.
class SpectatingView : public Component {
 public:
  Ref<RawImage> rawImage;
  Ref<Image> image;
  FIELDS(rawImage, image)

  void SetSprite(const Sprite& picture);
  void SetTexture(const Ptr<Texture>& picture);
};

// Where all play at once, the shots of the others are heard: the nearer to the player's ball, the louder.
class ObservingUserShotSoundPlayer : public Component {
 public:
  std::vector<float> soundPlayDistances{15, 40, 90};  // metres, rising
  std::vector<float> soundPlayVolumes{0.8f, 0.5f, 0.2f};
  FIELDS(soundPlayDistances, soundPlayVolumes)

  // 0 for a shot that isn't heard.
  float VolumeAt(float distance) const;
  void PlayClubHitSound(PinewickRTNetClass::CLUB_TYPE club, float volume) const;

  void OnStart() override;

 private:
  void hear(const PinewickRTNetClass::NtTakeShotComplete& shot) const;
};
