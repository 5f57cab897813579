/*
 * Turns one text into a player's picture. SetProfile puts up the default picture, then goes one of
 * two ways: a text that begins with "golf" is split at its commas and drawn from pictures at hand,
 * while another text is handed to ProfileTextureContainer, whose answer comes through a callback.
 * _suid and _isDownLoadTexture are shared by both ways and decide whether an answer still fits.
 * Frame, flag and trophies are set apart from the picture, and parts a template may lack are
 * tested before use.
 */
#include "ui/UiGolfUserProfile.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/StringEx.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "protocol/game/Profile.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbProfileEx.hpp"
#include "ui/ProfileTextureContainer.hpp"

COMPONENT(UiGolfUserProfile)

namespace {

constexpr Color white{1, 1, 1, 1};

Ptr<Texture> pictureOf(const Sprite& sprite) {
  return Ptr<Texture>::Make(Texture{sprite.Name, int(sprite.Size.x), int(sprite.Size.y)});
}

// The pictures that come with the program. Computer players have some of their own.
Sprite builtIn(std::string_view name, bool alsoOfComputers = false) {
  const auto& pictures = DummyResourceContainer::Instance();
  if (!pictures) return {};
  // A computer player's own picture goes first, then the extra pictures. The result is empty
  // without a container, so callers have to test it or pass it to showSprite.
  const Sprite found = alsoOfComputers ? pictures->GetUserDummyProfile(name) : Sprite();
  return found ? found : pictures->GetExtraProfileImages(name);
}

// Null without a table, so the row has to be tested before use.
Ptr<golf::TbProfilePicture> rowOf(std::int32_t index) {
  const auto table = TheTables().ProfileTextureData();
  return table ? FindRow(table->TableData(), index) : nullptr;
}

}  // namespace

void UiGolfUserProfile::OnWake() {
  if (button) Listen(button->Clicked, &UiGolfUserProfile::OnClickUserProfile);
}

// --- The picture

void UiGolfUserProfile::SetProfile(std::int64_t player, const std::string& url) {
  _suid = player;
  // From here on the callback of an earlier photo request drops its picture, even when the new
  // text is a code for the same player.
  _isDownLoadTexture = false;
  // The letter and the tint may be left over from a fakeGoogle code and would otherwise stay on
  // the next picture.
  defaultGoogleName->SetActive(false);
  profile->Color = white;
  const auto& photos = ProfileTextureContainer::Instance();
  if (photos) profile->Texture = photos->DefaultProfileImage();
  // An empty text doesn't begin with "golf", so it takes the way of a photo too.
  url.starts_with("golf") ? showCode(url) : showPhoto(url);
}

void UiGolfUserProfile::showPhoto(const std::string& url) {
  const auto& photos = ProfileTextureContainer::Instance();
  if (!photos) return;
  // Set before the request, because the callback tests it and would drop a picture that came at
  // once.
  _isDownLoadTexture = true;
  photos->GetProfileTexture(
      _suid,
      [self = Ref(*this)](const Ptr<Texture>& picture, std::int64_t player) {
        // By now the widget may show somebody else.
        if (self && self->_isDownLoadTexture && self->_suid == player) self->profile->Texture = picture;
      },
      url);
}

void UiGolfUserProfile::showSprite(const Sprite& sprite) {
  if (sprite) {
    profile->Texture = pictureOf(sprite);
  } else if (const auto& photos = ProfileTextureContainer::Instance()) {
    const bool isMe = LocalPlayer::Instance().Is(_suid);
    profile->Texture = isMe ? photos->MyDefaultProfileImage() : photos->DefaultProfileImage();
  }
}

void UiGolfUserProfile::showCode(std::string_view code) {
  const std::vector<std::string_view> parts = G::Util::StringEx::Split(',', code);
  // A code needs a third part: "golf,11" has only two and ends in the default picture.
  if (parts.size() < 3) return showSprite({});
  const Maybe<std::int32_t> type = TryParseNumber<std::int32_t>(parts[1]);
  // With an unreadable type, the default picture from SetProfile stays.
  if (!type) return;
  switch (ProfileType(*type)) {
    case ProfileType::SelectedProfile:
      // "golf,11,5" looks up row 5 and shows the picture its PictureId names. A number that can't
      // be read counts as 0, and without a row the picture from SetProfile stays.
      if (const auto row = rowOf(TryParseNumber<std::int32_t>(parts[2]).ValueOr(0))) {
        showSprite(builtIn(row->PictureId.OrEmpty()));
      }
      return;
    case ProfileType::dummyImage:
      return showSprite(builtIn(parts[2], true));
    case ProfileType::fakeGoogle:
      // "golf,1,letter_a,#FF8800" puts the sprite letter_a on a 128 by 128 ground in the colour of
      // the fourth part. Without that part the ground keeps the white set in SetProfile.
      if (const Sprite letter = builtIn(parts[2])) {
        profile->Texture = Ptr<Texture>::Make(Texture{"letter_ground", 128, 128});
        if (parts.size() > 3) ReadMember(parts[3], profile->Color);
        defaultGoogleName->Sprite = letter;
        defaultGoogleName->SetActive(true);
        return;
      }
      return showSprite({});
    default:
      return showSprite({});
  }
}

bool UiGolfUserProfile::IsSelectedProfile(std::string_view url) {
  const std::vector<std::string_view> parts = G::Util::StringEx::Split(',', url);
  return parts.size() >= 3 && TryParseNumber<std::int32_t>(parts[1]) == Number(ProfileType::SelectedProfile);
}
std::int32_t UiGolfUserProfile::GetSelectedProfileIndex(std::string_view url) {
  // The check has to come first, since taking part 2 needs three parts. "golf,11,5" gives 5,
  // "golf,1,letter_a,#FF8800" gives 0.
  return IsSelectedProfile(url) ? TryParseNumber<std::int32_t>(G::Util::StringEx::Split(',', url)[2]).ValueOr(0) : 0;
}

// --- What stands around the picture

void UiGolfUserProfile::SetUserSocialDetail(const PinewickCommon::UserSocialDetail& detail) {
  SetNationIcon(detail.Nation.OrEmpty());
  SetProfile(detail.Suid, detail.PhotoUrl.OrEmpty());
  SetProfileFrame(detail.PhotoFrameId);
}

void UiGolfUserProfile::SetProfileFrame(std::int32_t index) {
  if (!profileFrame) return;
  profileFrame->SetActive(useFrame);
  const auto& pictures = CommonResourceContainer::Instance();
  if (!useFrame || !pictures) return;
  profileFrame->Sprite = pictures->GetProfileFrame(index);
  if (trophyFrame) trophyFrame->Sprite = pictures->GetProfileTrophyFrame(index);
  const auto row = TheTables().ProfileLayoutItems.Find(index);
  const std::string effect = row ? row->EffectMatName.OrEmpty() : "";
  // A frame without an effect sets null, so that the material of the frame before it doesn't stay.
  profileFrame->SetMaterial(effect.empty() ? nullptr : pictures->GetProfileMaterial(effect));
}

void UiGolfUserProfile::SetNationIcon(std::string_view nation) {
  if (nationIcon) ShowFlag(*nationIcon, nation);
}

void UiGolfUserProfile::ShowFlag(Image& icon, std::string_view nation) {
  const auto& pictures = CommonResourceContainer::Instance();
  icon.Sprite = pictures ? pictures->GetNationFlagIcon(nation) : Sprite();
  icon.SetActive(bool(icon.Sprite));
}

void UiGolfUserProfile::SetTrophy(std::int32_t trophies) {
  if (trophyFrame) trophyFrame->SetActive(true);
  if (trophyText) trophyText->SetText(std::to_string(trophies));
}

void UiGolfUserProfile::OnClickUserProfile() {
  PinewickGame::PlayerProfileReq request;
  request.Suid = _suid;
  TheNetwork().RequestProtocolToGameServer(request);
}
