#pragma once

#include <cstdint>
#include <string>

#include "protocol/common/Items.hpp"

class Label;

// How the timed bonuses on gold and stars are shown.
struct RushBuffLook {
  std::string Kind;     // in the text keys; empty for a bonus that has no look
  std::string Picture;  // in the names of frames and titles
  std::string Goods;    // the picture of what there is more of
  std::string Amount;   // the pattern for the bonus: {0}, or {1} in percent

  static const RushBuffLook& Of(PinewickCommon::BuffType type);
  std::string Term(const std::string& which) const { return Kind.empty() ? "" : "RUSH_BUFF_" + Kind + "_" + which; }
  std::string PictureOf(const std::string& part) const { return Picture.empty() ? "" : part + Picture; }

  // Hours and minutes, red in the last half hour.
  static void ShowTime(Label& label, std::int64_t seconds);
};
