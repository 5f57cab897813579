#pragma once

#include <cstdint>
#include <string>

// The device's service for downloads that go on beside the game, and for the expansion file. It answers with messages
// to the object "BGWebClient"; see there. This base class knows of no expansion file.
class BGDownloadPlugin {
 public:
  virtual ~BGDownloadPlugin() = default;

  // `title` is what the device shows while it downloads. A lost connection is tried again a few times. A file of more
  // than `most` bytes is a failure.
  virtual void downloads(const std::string& address, const std::string& file, const std::string& title,
                         std::uint64_t most);

  virtual std::string getObbFilePath(std::int32_t versionCode);
  virtual std::string getWritableObbDir();
  virtual void getOBBDownloadInfo(const std::string& publicKey);
  virtual std::string getEngineBuildId() { return ""; }
  // The id that the expansion file of this build must have.
  virtual std::string getEngineObbGuid() { return ""; }
  virtual std::string getEngineSplitApplicationBinarySize() { return ""; }
};
