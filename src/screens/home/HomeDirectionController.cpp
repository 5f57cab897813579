#include "screens/home/HomeDirectionController.hpp"

void HomeDirectionController::RegisterDirection(DirectionType type, Callback<> play) {
  if (type == DirectionType::Tournament && !tournamentReward) return;
  _directions.Add(type, std::move(play));
}

void HomeDirectionController::PlayNextDirection() {
  if (_directions.empty()) return;
  const DirectionType played = _directions.begin()->Key;
  if (played == DirectionType::Tournament) tournamentReward.Reset();
  _directions.Remove(played);
  playFirst();
}

void HomeDirectionController::playFirst() {
  if (_directions.empty()) return;
  const Callback<> play = _directions.begin()->Value;
  play();
}
