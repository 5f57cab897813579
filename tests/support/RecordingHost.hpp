#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>
#include <vector>

#include "engine/assets/Assets.hpp"
#include "engine/host/Application.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/host/Preferences.hpp"

// A folder of its own for a test, which is deleted with this object.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    std::string name = (std::filesystem::temp_directory_path() / "golf-XXXXXX").string();
    if (::mkdtemp(name.data()) == nullptr) throw std::runtime_error("no temporary folder");
    Path = name;
  }
  ~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(Path, ignored);
  }
  TemporaryFolder(const TemporaryFolder&) = delete;

  std::filesystem::path Path;
};

// Keeps every line of the log, as "warning: text".
class RecordingLog : public LogSink {
 public:
  RecordingLog() : _before(Log::SetSink(this)) {}
  ~RecordingLog() override { Log::SetSink(_before); }

  void Write(LogLevel level, std::string_view text) override {
    static constexpr const char* names[] = {"info", "warning", "error"};
    Lines.push_back(std::string(names[int(level)]) + ": " + std::string(text));
  }
  std::vector<std::string> Lines;

 private:
  LogSink* _before;
};

// The device that tests run on: fixed facts, files in a folder of their own, and a list of what the program asked for.
class RecordingHost : public Application {
 public:
  RecordingHost() { Facts.UniqueId = "the-device-of-the-tests"; }

  void Quit() override { Calls.push_back("quit"); }
  void Relaunch() override { Calls.push_back("relaunch"); }
  bool openPage(std::string_view url) override { return Calls.push_back("open " + std::string(url)), true; }
  void Vibrate() override { Calls.push_back("vibrate"); }

  std::vector<std::string> Calls;
  TemporaryFolder Folder;
  DeviceFacts Facts;
  DataFolders Folders{Folder.Path / "data", Folder.Path / "cache", Folder.Path / "content"};
  Preferences Stored;
  ::Assets Assets{Folders};

 private:
  UseHost<Application> _useApplication{*this};
  UseHost<DeviceFacts> _useFacts{Facts};
  UseHost<DataFolders> _useFolders{Folders};
  UseHost<Preferences> _useStored{Stored};
  UseHost<::Assets> _useAssets{Assets};
};
