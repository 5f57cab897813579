#include "screens/home/UiMenu_HomeModel.hpp"

#include "match/MatchManager.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "ui/SceneParts.hpp"

SCENE_MODEL(UiMenu_HomeModel)

using PinewickCommon::ZRTourType;

void UiMenu_HomeModel::SaveCurrentTourIdx() {
  if (const MatchManager::Room& room = TheMatch().roomInfo) SaveCurrentTourIdx(Number(room->byTourType));
}

// Notes the tour that was played last. After the tutorial's matches that is the first tour.
void UiMenu_HomeModel::SaveCurrentTourIdx(std::int32_t tour) {
  const bool isTutorial = tour == Number(ZRTourType::TOUR_97) || tour == Number(ZRTourType::TUTORIAL);
  LastTourIdx = isTutorial ? Number(ZRTourType::TOUR_01) : tour;
}
