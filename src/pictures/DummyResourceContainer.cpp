/*
 * Looks up built-in pictures and colours in the lists of one shared container. A key, a name, an
 * index or a user id is turned into a search or a position, and the small helpers at the top do
 * the reading. A failed lookup gives an empty picture or a fallback colour, so callers need no
 * check before asking.
 */
#include "pictures/DummyResourceContainer.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "sim/Terrain.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Presentation.hpp"

using PinewickRTNetClass::ParResult;
using PinewickRTNetClass::TERRAIN_TYPE;

COMPONENT(DummyResourceContainer)

namespace {

template <class Condition>
Sprite first(const std::vector<Sprite>& pictures, Condition condition) {
  const auto found = std::ranges::find_if(pictures, condition);
  return found == pictures.end() ? Sprite() : *found;
}

Sprite named(const std::vector<Sprite>& pictures, std::string_view name) {
  return first(pictures, [name](const Sprite& picture) { return picture.Name == name; });
}

// Ignores case and takes the first hit, so list order matters: "OB" would also match a picture
// named "Globe" if that came earlier.
Sprite containing(const std::vector<Sprite>& pictures, const std::string& text) {
  return first(pictures, [part = ToLower(text)](const Sprite& picture) {
    return ToLower(picture.Name).find(part) != std::string::npos;
  });
}

// Takes a 64-bit index so that a remainder of a user id fits without narrowing; negative or too
// large indexes give the fallback.
template <class T>
T at(const std::vector<T>& list, std::int64_t index, T otherwise = {}) {
  return index >= 0 && index < std::int64_t(list.size()) ? list[std::size_t(index)] : otherwise;
}

}  // namespace

// Goes from key to table row to file name, then needs a picture of exactly that name, case
// included.
Sprite DummyResourceContainer::GetImageFont(ImgFontKeys key) const {
  const auto texts = TheTables().ImageFontDatas();
  const auto* const text = texts ? texts->Find(key) : nullptr;
  return text ? named(imgaeFontImages, (*text)->ImageFileName.OrEmpty()) : Sprite();
}

Sprite DummyResourceContainer::GetTerrainInitializeSprite(TERRAIN_TYPE type) const {
  // A hazard keeps its own name even where it also counts as out of bounds.
  const bool isOut = Terrain::IsOB(type) && !Terrain::IsHazard(type);
  return containing(imgaeFontImages, isOut ? "OB" : EnumName(type));
}
Sprite DummyResourceContainer::GetParResultInitializeSprite(ParResult result) const {
  return containing(imgaeFontImages, EnumName(result));
}

Sprite DummyResourceContainer::GetResultIcon(std::int32_t userState) const {
  const auto found = _resultIconContainer.find(userState);
  return found == _resultIconContainer.end() ? Sprite() : found->second;
}

Sprite DummyResourceContainer::GetUserDummyProfile(std::string_view name) const { return named(profileImages, name); }
Sprite DummyResourceContainer::GetExtraProfileImages(std::string_view name) const {
  return named(extraProfileImages, name);
}
Sprite DummyResourceContainer::GetDummyProfile(std::int32_t index) const { return at(profileImages, index); }
Sprite DummyResourceContainer::GetDummyProfileByUid(std::int64_t uid) const {
  // The empty check keeps the remainder from dividing by zero. With 5 pictures, uid 17 gives index
  // 2.
  return profileImages.empty() ? Sprite() : at(profileImages, uid % std::int64_t(profileImages.size()));
}
Sprite DummyResourceContainer::GetRandomProfileTexture() const {
  return at(profileImages, ThreadSafeRandom::Next(std::int32_t(profileImages.size())));
}

Color DummyResourceContainer::GetDummyShotResultColor(std::int32_t index) const {
  // Magenta marks an index without a colour.
  return at(shotResultColors, index, Color{1, 0, 1});
}
Color DummyResourceContainer::GetClubGradeColor(std::int32_t grade) const {
  // Grades count from 1, so grade 2 reads index 1; anything below 1 gets the first colour.
  return at(clubGradeColors, std::clamp(grade, 1, 101) - 1);
}
