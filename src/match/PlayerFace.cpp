/*
 * Picks a player's picture by going down a list of sources until one has something to show: the
 * picture chosen from the profile table, the default picture when there is no photo, and last a
 * dummy that depends on the UserUID.
 */
#include "match/PlayerFace.hpp"

#include "match/Player.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbProfileEx.hpp"
#include "ui/ProfileTextureContainer.hpp"
#include "ui/UiGolfUserProfile.hpp"

Sprite FaceOf(const Player& player) {
  const auto& pictures = DummyResourceContainer::Instance();
  if (!pictures) return {};
  const std::string photo = player.UserDetail ? player.UserDetail->PhotoUrl.OrEmpty() : "";
  const auto table = TheTables().ProfileTextureData();
  if (table && UiGolfUserProfile::IsSelectedProfile(photo)) {
    const auto row = FindRow(table->TableData(), UiGolfUserProfile::GetSelectedProfileIndex(photo));
    const Sprite chosen = row ? pictures->GetExtraProfileImages(row->PictureId.OrEmpty()) : Sprite();
    // A missing row or an empty sprite doesn't end the search; the choices below still apply.
    if (chosen) return chosen;
  }
  const auto& photos = ProfileTextureContainer::Instance();
  // The same picture as beside the player's name.
  if (photo.empty() && photos) return {photos->DefaultProfileImage()->Name};
  return pictures->GetDummyProfileByUid(player.UserUID);
}
