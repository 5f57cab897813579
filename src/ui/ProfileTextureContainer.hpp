#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/host/Http.hpp"
#include "engine/ui/Texture.hpp"
#include "foundation/SingletonMono.hpp"

// Players' pictures. Each is fetched once and kept for the run; who has none gets one of the two default pictures.
class ProfileTextureContainer : public SingletonMono<ProfileTextureContainer> {
 public:
  using Picture = Ptr<Texture>;
  using Received = Callback<Picture, std::int64_t>;

  Picture defaultProfileImage = Picture::Make(Texture{"profile", 128, 128});
  Picture myDefaultProfileImage = Picture::Make(Texture{"my profile", 128, 128});
  const Picture& DefaultProfileImage() const { return defaultProfileImage; }
  const Picture& MyDefaultProfileImage() const { return myDefaultProfileImage; }

  // Calls back at once with a picture that is there. While one is on its way only the first who asked is called.
  void GetProfileTexture(std::int64_t playerId, Received callback, const std::string& url);
  // Fetches a picture before anybody needs it.
  void ReserveTexture(std::int64_t playerId, const std::string& url);

  bool HasProfileTexture(std::int64_t playerId) const { return _profileTextureContainer.contains(playerId); }
  bool CurrentDownloaded(std::int64_t playerId) const { return _currentDownloadRoutines.contains(playerId); }
  Picture TryGetValue(std::int64_t playerId) const;
  // Whether what came is one that can be drawn.
  static bool IsPicture(ByteView bytes);

 private:
  const Picture& defaultOf(std::int64_t playerId) const;
  void download(std::int64_t playerId, Received callback, const std::string& url);
  void receive(std::int64_t playerId, const Received& callback, const HttpAnswer& answer);

  std::map<std::int64_t, Picture> _profileTextureContainer;
  std::map<std::int64_t, Ptr<HttpCall>> _currentDownloadRoutines;
};
