#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Items.hpp"

namespace PinewickGame {

ENUM(MailBoxTab, std::int32_t, None, Normal, System, InviteClan, Max = System)

ENUM(TextFormat, std::int32_t, None, PreparedText, DirectText)

struct PostTicketItem {
  PinewickCommon::TicketKind TicketId{};
  std::int32_t Count = 0;

  FIELDS(TicketId, Count)
};

struct ChestBoxItem {
  std::int32_t ChestBoxIdx = 0;  // row of the chest table
  std::int32_t Amount = 0;
  std::int32_t LeagueGrade = 0;  // the league whose extra cards the chest holds

  FIELDS(ChestBoxIdx, Amount, LeagueGrade)
};

// Goods attached to a mail. It shows the first list that has an entry.
struct PostItem {
  Maybe<std::vector<Maybe<PinewickCommon::ClubItem>>> Club;
  Maybe<std::vector<Maybe<PinewickCommon::BallItem>>> Ball;
  Maybe<std::vector<Maybe<PinewickCommon::GemItem>>> Gem;
  Maybe<std::vector<Maybe<PinewickCommon::GoldItem>>> Gold;
  Maybe<std::vector<Maybe<PostTicketItem>>> Ticket;
  Maybe<std::vector<Maybe<ChestBoxItem>>> ChestBox;

  FIELDS(Club, Ball, Gem, Gold, Ticket, ChestBox)
};

struct Mail {
  std::int64_t Seq = 0;
  ::PinewickGame::MailBoxTab MailBoxTab{};
  ::PinewickGame::TextFormat TextFormat{};
  Maybe<std::string> Header;  // a text key or the text, as TextFormat says
  Maybe<std::vector<Maybe<std::string>>> HeaderParam;
  Maybe<std::string> Body;  // likewise
  Maybe<std::vector<Maybe<std::string>>> BodyParam;
  Maybe<PostItem> Item;
  DateTime CreatedAt;
  std::int32_t ExpiredSec = 0;

  FIELDS(Seq, MailBoxTab, TextFormat, Header, HeaderParam, Body, BodyParam, Item, CreatedAt, ExpiredSec)
};

}  // namespace PinewickGame
