/*
 * Looks a player's picture up by id, downloads it if need be, and hands it to whoever asked.
 * GetProfileTexture tries the stored pictures, falls back to a default if the address is unusable,
 * and otherwise starts a download unless one is running. The answer arrives in receive, which
 * clears the running entry and, on success, stores the result for later calls. The id alone is the
 * key, so a different url doesn't replace a picture that is already stored.
 */
#include "ui/ProfileTextureContainer.hpp"

#include <cctype>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "foundation/LocalPlayer.hpp"

COMPONENT(ProfileTextureContainer)

namespace {

constexpr std::uint64_t mostBytes = 8 * 1024 * 1024;

// Whether the picture is on the web. Other players say where theirs are, so only safe addresses count.
bool isAddress(std::string_view url) {
  const std::size_t host = url.starts_with("https://") ? 8 : url.starts_with("http://") ? 7 : url.size();
  return host < url.size() && std::isalnum(std::uint8_t(url[host]));
}

}  // namespace

bool ProfileTextureContainer::IsPicture(ByteView bytes) {
  const std::string_view text = AsText(bytes);
  return text.starts_with("\x89PNG") || text.starts_with("\xFF\xD8\xFF");
}

ProfileTextureContainer::Picture ProfileTextureContainer::TryGetValue(std::int64_t playerId) const {
  const auto found = _profileTextureContainer.find(playerId);
  return found != _profileTextureContainer.end() ? found->second : nullptr;
}

const ProfileTextureContainer::Picture& ProfileTextureContainer::defaultOf(std::int64_t playerId) const {
  return LocalPlayer::Instance().Is(playerId) ? myDefaultProfileImage : defaultProfileImage;
}

void ProfileTextureContainer::GetProfileTexture(std::int64_t playerId, Received callback, const std::string& url) {
  if (const Picture known = TryGetValue(playerId)) {
    callback(known, playerId);
  } else if (!isAddress(url)) {
    callback(defaultOf(playerId), playerId);
  } else if (!CurrentDownloaded(playerId)) {
    download(playerId, std::move(callback), url);
  }
}

void ProfileTextureContainer::ReserveTexture(std::int64_t playerId, const std::string& url) {
  if (isAddress(url) && !CurrentDownloaded(playerId)) download(playerId, {}, url);
}

void ProfileTextureContainer::download(std::int64_t playerId, Received callback, const std::string& url) {
  HttpRequest request;
  request.Url = url;
  request.MaxSize = mostBytes;
  request.OnlyPublic = true;
  const auto done = [self = Ref(*this), playerId, callback](const HttpAnswer& answer) {
    if (self) self->receive(playerId, callback, answer);
  };
  _currentDownloadRoutines[playerId] = Host<Http>().Send(std::move(request), done);
}

// After a failure the next request tries again. An answer that is no picture counts as the default one.
void ProfileTextureContainer::receive(std::int64_t playerId, const Received& callback, const HttpAnswer& answer) {
  // Erased before the success check, since an entry left behind would make CurrentDownloaded block
  // later downloads for this player.
  _currentDownloadRoutines.erase(playerId);
  if (!answer.IsSuccess()) return;
  const Picture picture = IsPicture(answer.Body)
                              ? Picture::Make(Texture{"profile " + std::to_string(playerId), 128, 128, answer.Body})
                              : defaultOf(playerId);
  _profileTextureContainer.emplace(playerId, picture);
  callback(picture, playerId);
}
