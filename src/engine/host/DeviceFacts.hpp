#pragma once

#include <cstdint>
#include <filesystem>
#include <set>
#include <string>

#include "engine/Enum.hpp"

ENUM(InternetReach, std::int32_t, None, Carrier, LocalNetwork)

// What the device says of itself. Plain values: the app fills them in at start, tests as they like.
struct DeviceFacts {
  DeviceFacts();
  ~DeviceFacts();

  std::string Model = "PC";
  std::string OperatingSystem = "Linux";
  std::string UniqueId;  // the same in every run; see DataFolders
  std::string SystemLanguage = "English";
  std::string LanguageCode = "en";
  std::string LongLanguageCode = "eng";
  std::string ShortDate = "yyyy-MM-dd";  // how its user writes them
  std::string ShortTime = "HH:mm";
  std::string CarrierName;
  std::string CarrierCountry;
  std::string GraphicsDeviceName;
  std::string GraphicsDeviceVersion;
  std::int32_t SdkLevel = 0;
  std::int32_t ScreenWidth = 1280;
  std::int32_t ScreenHeight = 720;
  float ScreenDotsPerInch = 160;
  InternetReach Internet = InternetReach::LocalNetwork;
  std::set<std::string, std::less<>> SystemFeatures;  // by their full names

  std::string ProductName = "golf";
  std::string PackageId;
  std::string ApplicationVersion = "1.0.0";
};

// Where the program keeps its files.
struct DataFolders {
  std::filesystem::path Persistent = "data";   // kept for good
  std::filesystem::path Cache = "data/cache";  // may be emptied by the system
  std::filesystem::path Content = "content";   // shipped with the program, never written

  // The folders that the system means for a user's data.
  static DataFolders OfUser();

  // A random text that is made once and kept under Persistent. Throws when it can't be kept.
  std::string DeviceId() const;
};
