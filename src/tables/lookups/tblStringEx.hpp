#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Maybe.hpp"
#include "protocol/Reward.hpp"

// Texts of the game in the current language, by key or by what they stand for.
class tblStringEx {
 public:
  // A fixed text that says so when the key has no translation.
  static std::string GetText(std::string_view key);

  // 1234567 as "1.235 million", with the words of the language and the decimal sign of the device.
  static std::string ToKMB(std::int32_t number);
  static std::string GetItemAmountText(REWARD_TYPE type, std::int32_t amount);
  // "Not ExistName" for what has no name.
  static std::string GetItemName(REWARD_TYPE type, std::int32_t index);

  static std::string GetLaegueName(std::string_view key) { return GetText(key); }
  static std::string GetChestNameByGrade(std::int32_t grade);
  static std::string GetClubGradeName(std::int32_t grade);  // "Normal", "Rare" or "Epic"; empty for another grade
  static std::string GetRankText(std::int32_t rank);

  static std::string GetTournamentNameTerm(std::int32_t season);
  static std::string GetTournamentName(std::int32_t season);
  // Nothing for a grade without tournaments.
  static Maybe<std::string> GetTournamentNameKeyByGrade(std::int32_t grade);
  static Maybe<std::string> GetTournamentNameByGrade(std::int32_t grade);

  // Strokes over or under par; nothing for a result without a name. The second one knows more of them.
  static Maybe<std::string> GetParResultString(std::int32_t result);
  static Maybe<std::string> GetParResutString(std::int32_t result);
};

// What everybody calls for a text.
inline std::string GameText(std::string_view key) { return tblStringEx::GetText(key); }
