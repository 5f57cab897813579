#include "match/PhysicsVersionInfo.hpp"

#include "battle/BattleClient.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/text/ParseText.hpp"
#include "protocol/battle/PlayerInfo.hpp"

using enum PinewickRTNetClass::PHSYSICS_VERSION;

// The revision that the build writes into the resource Version, as " rev123 "; -1 without one.
static std::int32_t revision() {
  const Maybe<Bytes> text = Host<Assets>().LoadResource("Version");
  const std::string_view all = text ? AsText(*text) : std::string_view();
  const std::size_t mark = all.find("rev");
  if (mark == all.npos) return -1;
  const std::string_view rest = all.substr(mark + 3);
  return TryParseNumber<std::int32_t>(rest.substr(0, rest.find_first_of(" \r\n"))).ValueOr(-1);
}

void PhysicsVersionInfo::InitVersion() {
  constexpr std::int32_t Android = 11;  // the platform that servers know this client by
  BattleClient& client = BattleClient::Instance();
  client.SetPhysicsVersion(PLAYER, Android);
  const std::int32_t number = revision();
  for (const auto part : {BALL_FACTOR, FACTOR_MODEL, PHSYSIC_PARABOLA, TERRAIN, TERRAIN_REF}) {
    client.SetPhysicsVersion(part, number);
  }
}
