/*
 * Fetches the terms and reports which ones the player accepted. TermsListRes gives the Kind and
 * Version of each text, and TermsConfirmReq sends such pairs back. Its answer has no fields of its
 * own, so the outcome is the inherited Result.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/norvik/Enums.hpp"
#include "protocol/norvik/Protocol.hpp"

namespace NorvikGame {

struct Terms {
  std::int32_t Kind = 0;  // from 1
  std::int32_t Version = 0;
  Maybe<std::string> Title;
  Maybe<std::string> Content;  // address of the full text
  bool IsRequired = false;
  bool IsConfirmed = false;

  FIELDS(Kind, Version, Title, Content, IsRequired, IsConfirmed)
};

struct TermsListReq : Request<202> {
  Norvik::Language Language{};

  FIELDS_OF(Protocol, Language)
};

struct TermsListRes : Response<202> {
  Maybe<std::vector<Maybe<Terms>>> List;  // one for each kind

  FIELDS_OF(ProtocolRes, List)
};

// Terms that the player accepted.
struct TermsKindVersion {
  std::int32_t Kind = 0;
  // Goes with Kind, so that a consent is for one version and not for the kind as a whole.
  std::int32_t Version = 0;

  FIELDS(Kind, Version)
};

struct TermsConfirmReq : Request<203> {
  Maybe<std::vector<Maybe<TermsKindVersion>>> Confirms;

  FIELDS_OF(Protocol, Confirms)
};

struct TermsConfirmRes : Response<203> {};

}  // namespace NorvikGame
