#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/OrderedMap.hpp"
#include "engine/Routine.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/InputField.hpp"

// Finds out whether this device flies recorded swings to where other devices did.
//
// A file holds the swings of one hole, whose number ends its name: "A_1012.txt". Each swing is two lines: its record in
// Base64, and the device that it was recorded on. Those that match go to Diff/RESULT, into a file for each device.
class SwingResultCompare {
 public:
  struct DiffInfo {
    std::string swingData;
    std::string device;
  };
  using Matches = OrderedMap<std::string, std::vector<DiffInfo>>;  // by device

  static std::int32_t HoleFromFileName(std::string_view name);  // -1 for a name without a number
  static std::vector<DiffInfo> ReadData(const std::filesystem::path& file);
  static void SaveResult(const Matches& result, std::int32_t hole);

  // Compares all holes of a folder, one after the other, each in a practice of its own. Starts from the home screen.
  static void CompareFolder(const std::filesystem::path& folder);
  static Routine CompareScene(std::vector<std::filesystem::path> files);
  // Compares the hole that is being played, with the file in Diff that bears its number.
  static void ComapreSame(std::int32_t hole);
  static Routine CompareSwing(std::vector<DiffInfo> infos, std::int32_t hole);
};

class SwingResultPanel : public Component {
 public:
  Ref<InputField> folder;
  Ref<Button> compareFolder, compareThisHole;
  FIELDS(folder, compareFolder, compareThisHole)

  void OnWake() override;
};
