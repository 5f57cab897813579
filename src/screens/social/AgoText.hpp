#pragma once

#include "screens/rewards/BoxViewModel.hpp"
#include "tables/lookups/tblStringEx.hpp"

// A time that is over, as "11h 31m ago".
inline std::string AgoText(std::int64_t seconds) {
  std::string text = BoxViewModel::TimeToString(seconds, 2);
  while (text.ends_with(' ')) text.pop_back();
  return text + " " + GameText("USERPROFILE_POPUP_AGO");
}
