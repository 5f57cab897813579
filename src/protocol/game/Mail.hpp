/*
 * Lists a player's mails and clan invites, then takes the goods out of one mail, named by its
 * sequence number.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/common/Clans.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/game/MailRecords.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct MailListReq : Request<1301> {};

struct MailListRes : Response<1301> {
  Maybe<std::vector<Maybe<Mail>>> Mails;
  Maybe<std::vector<Maybe<PinewickCommon::ClanInvite>>> ClanInviteList;

  FIELDS_OF(ProtocolRes, Mails, ClanInviteList)
};

struct MailItemReceiveReq : Request<1302> {
  std::int64_t MailSeq = 0;

  FIELDS_OF(Protocol, MailSeq)
};

// MailSeq comes back so that the answer can be matched to its mail. Either list can be missing,
// and so can an entry in it.
struct MailItemReceiveRes : Response<1302> {
  std::int64_t MailSeq = 0;
  Maybe<std::vector<Maybe<PinewickCommon::ChestItem>>> Items;  // from the mail
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, MailSeq, Items, Inventory, Gold, Gem)
};

}  // namespace PinewickGame
