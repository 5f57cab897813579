/*
 * Feed puts a match's gems into the player's bank, up to its capacity, and Next empties the bank
 * and moves to the following row, or starts the same row again when the table has no further one.
 */
#include "peers/game/PiggyBanks.hpp"

#include <algorithm>

#include "peers/game/GameTables.hpp"
#include "serialization/Codec.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

void PiggyBanks::Feed() {
  // Round 0, before the first bank, reads row 1.
  const auto row = FindRow(_tables.Banks, std::max<std::int32_t>(_player.Bank.Round, 1));
  if (!row) return;
  _player.Bank.Round = std::int16_t(row->IdX);
  _player.Bank.MaxValue = row->PiggyGemCount;
  _player.Bank.Value = std::min(_player.Bank.Value + row->PiggyPlayGainGem, row->PiggyGemCount);
}

Bytes PiggyBanks::Next() {
  const std::int32_t next = _player.Bank.Round + 1;
  _player.Bank.Round = std::int16_t(_tables.Banks.Contains(next) ? next : _player.Bank.Round);
  _player.Bank.Value = 0;
  _player.Bank.MaxValue = _tables.Banks.At(_player.Bank.Round)->PiggyGemCount;
  return Encode(_player.Bank);
}
