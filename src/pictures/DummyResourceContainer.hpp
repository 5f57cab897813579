#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "engine/ui/Sprite.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"
#include "tables/ImgFontKeys.hpp"

// Pictures and colours that come with the program: words in pictures, and faces for players without a photo.
class DummyResourceContainer : public SingletonMono<DummyResourceContainer> {
 public:
  // Of several pictures with one name the first counts.
  std::vector<Sprite> imgaeFontImages;
  std::vector<Sprite> profileImages;
  std::vector<Sprite> extraProfileImages;
  std::vector<Color> shotResultColors;
  std::vector<Color> clubGradeColors{{1, 1, 0.96f, 1}, {1, 0.79f, 0.24f, 1}, {0.79f, 0.55f, 0.94f, 1}};
  FIELDS(imgaeFontImages, profileImages, extraProfileImages, shotResultColors, clubGradeColors)

  Sprite GetImageFont(ImgFontKeys key) const;
  // The first picture whose name contains that of the terrain or the result.
  Sprite GetTerrainInitializeSprite(PinewickRTNetClass::TERRAIN_TYPE type) const;
  Sprite GetParResultInitializeSprite(PinewickRTNetClass::ParResult result) const;
  // A sign for a player's place on the leaderboard, as LeaderBoardUserView counts it. No build has pictures for it.
  Sprite GetResultIcon(std::int32_t userState) const;

  Sprite GetUserDummyProfile(std::string_view name) const;
  Sprite GetExtraProfileImages(std::string_view name) const;
  const std::vector<Sprite>& GetExtraProfileImages() const { return extraProfileImages; }
  const std::vector<Sprite>& DummyProfileImages() const { return profileImages; }
  Sprite GetDummyProfile(std::int32_t index) const;
  Sprite GetDummyProfileByUid(std::int64_t uid) const;  // always the same for a player
  Sprite GetRandomProfileTexture() const;

  Color GetDummyShotResultColor(std::int32_t index) const;
  Color GetClubGradeColor(std::int32_t grade) const;

 private:
  std::map<std::int32_t, Sprite> _resultIconContainer;
};
