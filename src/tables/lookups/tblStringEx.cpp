/*
 * Turns ids, grades, ranks and amounts into texts for the player. Most methods pick or build a
 * text key and hand it to GetText, which asks the hosted Localization for the translation; names
 * of clubs, balls and tournaments first need a row from TheTables(). No state is kept here between
 * calls. Input that has no text ends in a fixed string, an empty string or an empty Maybe,
 * depending on the method, so callers have to know which one they get.
 */
#include "tables/lookups/tblStringEx.hpp"

#include <cstdlib>

#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Text.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/rows/Tournaments.hpp"

std::string tblStringEx::GetText(std::string_view key) {
  return Host<Localization>().Translation(key).ValueOr("Translation not found");
}

std::string tblStringEx::ToKMB(std::int32_t number) {
  // Widened before abs, because the lowest int32 has no positive counterpart in 32 bits. Only the
  // choice of unit uses size; the number itself is formatted, so its sign stays.
  const std::int64_t size = std::abs(std::int64_t{number});
  if (size < 1'000) return std::to_string(number);
  // 999 995 rounds to 1000 thousand, not to a million: the unit goes by the number itself.
  if (size < 1'000'000) return FormatText("{0:0,.##}", number) + GetText("NUMBER_THOUSAND");
  // Each comma after the 0 divides by 1000. The unit is appended as it is, so a space before it
  // has to come from the translation.
  if (size < 1'000'000'000) return FormatText("{0:0,,.###}", number) + GetText("NUMBER_MILLION");
  // With four decimals, 2147483647 becomes 2.1475 and the word for billion.
  return FormatText("{0:0,,,.####}", number) + GetText("NUMBER_BILLION");
}

std::string tblStringEx::GetItemAmountText(REWARD_TYPE type, std::int32_t amount) {
  // Only GOLD is shortened. GOLD2 shows the full number like the other types, as in "X 1500".
  return type == REWARD_TYPE::GOLD ? ToKMB(amount) : "X " + std::to_string(amount);
}

std::string tblStringEx::GetItemName(REWARD_TYPE type, std::int32_t index) {
  constexpr std::int32_t tourChestKey = 2;
  // The index matters only for clubs, balls and tickets. A missing row or another ticket breaks
  // out to the untranslated text at the end.
  switch (type) {
    case REWARD_TYPE::GOLD:
    case REWARD_TYPE::GOLD2:
      return GetText("MAILBOX_ITEM_NAME_02");
    case REWARD_TYPE::GEM:
      return GetText("MAILBOX_ITEM_NAME_03");
    case REWARD_TYPE::BOX:
      return GetText("MAILBOX_ITEM_NAME_09");
    case REWARD_TYPE::CLUB: {
      const auto club = TheTables().ClubDatas.Find(index);
      if (club) return GetText(club->ClubNameTerm);
      break;
    }
    case REWARD_TYPE::BALL: {
      const auto ball = TheTables().BallDatas.Find(index);
      if (ball) return GetText(ball->BallName.OrEmpty());
      break;
    }
    case REWARD_TYPE::TICKET:
      if (index == tourChestKey) return GetText("MAILBOX_ITEM_NAME_11");
      break;
    default:
      break;
  }
  return "Not ExistName";
}

std::string tblStringEx::GetChestNameByGrade(std::int32_t grade) {
  return GetText("CHEST_NAME_GRADE" + std::to_string(grade));
}

std::string tblStringEx::GetClubGradeName(std::int32_t grade) {
  constexpr const char* keys[] = {"CLUB_GRADE_NORMAL", "CLUB_GRADE_RARE", "CLUB_GRADE_EPIC"};
  // Grades count from 1 and the keys from 0; the range check comes first to keep the index inside
  // the array.
  return grade >= 1 && grade <= 3 ? GetText(keys[grade - 1]) : "";
}

std::string tblStringEx::GetRankText(std::int32_t rank) {
  constexpr std::string_view keys[] = {"RANK_OTHER", "RANK_FIRST", "RANK_SECOND", "RANK_THIRD"};
  // In English the three words come again with 21st to 23rd, but not with 11th to 13th.
  const bool comeAgain = Host<Localization>().CurrentLanguage() == "English" && rank / 10 % 10 != 1;
  // 22 gives word 2 and RANK_SECOND; 112 has a 1 as its tens digit, stays 112 and falls back to
  // keys[0], RANK_OTHER. The text still receives the full rank.
  const std::int32_t word = comeAgain ? rank % 10 : rank;
  return FormatText(GetText(keys[word >= 1 && word <= 3 ? word : 0]), rank);
}

std::string tblStringEx::GetTournamentNameTerm(std::int32_t season) {
  return "TOURNAMENT_NAME" + std::to_string(season);
}

std::string tblStringEx::GetTournamentName(std::int32_t season) {
  const auto row = TheTables().TournamentName.Find(season);
  // The key in the season's row goes first. If it has no translation, the key built from the
  // number is tried, TOURNAMENT_NAME7 for season 7.
  const auto name = Host<Localization>().Translation(row ? row->TournamnetNameKey.OrEmpty() : "");
  return name ? *name : GetText(GetTournamentNameTerm(season));
}

Maybe<std::string> tblStringEx::GetTournamentNameKeyByGrade(std::int32_t grade) {
  constexpr const char* keys[] = {"TOURNAMENT_TAB_ROOKIE", "TOURNAMENT_TAB_AMATEUR", "TOURNAMENT_TAB_SEMIPRO",
                                  "TOURNAMENT_TAB_PRO"};
  return grade >= 1 && grade <= 4 ? Maybe<std::string>(keys[grade - 1]) : std::nullopt;
}

Maybe<std::string> tblStringEx::GetTournamentNameByGrade(std::int32_t grade) {
  const auto key = GetTournamentNameKeyByGrade(grade);
  return key ? Maybe<std::string>(GetText(*key)) : std::nullopt;
}

Maybe<std::string> tblStringEx::GetParResultString(std::int32_t result) {
  // Narrower on purpose of the range check: -3 gives nothing here, but the albatross text when
  // GetParResutString is called directly.
  return result >= -2 && result <= 2 ? GetParResutString(result) : std::nullopt;
}

Maybe<std::string> tblStringEx::GetParResutString(std::int32_t result) {
  // The cases are single values, not ranges: -10 shares the text of -4, and 10 that of 2 and 3,
  // while -5 or 4 gives an empty Maybe.
  switch (result) {
    case -10:
    case -4:
      return GetText("SHOTRESULT_HOLEINONE");
    case -3:
      return GetText("SHOTRESULT_ALBATROSS");
    case -2:
      return GetText("SHOTRESULT_EAGLE");
    case -1:
      return GetText("SHOTRESULT_BIRDIE");
    case 0:
      return GetText("SHOTRESULT_PAR");
    case 1:
      return GetText("SHOTRESULT_BOGEY");
    case 2:
    case 3:
    case 10:
      return GetText("SHOTRESULT_DOUBLEBOGEY");
    default:
      return {};
  }
}
