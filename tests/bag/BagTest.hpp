#pragma once

#include <gtest/gtest.h>

#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/bag/EquipModel.hpp"
#include "support/Lobby.hpp"
#include "ui/ViewModelContainer.hpp"

// A player with a bag. The uid of a club is its index, and of another one of the same kind 1000 more.
struct BagTest : testing::Test {
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;
  static constexpr int Driver = 101, Heron = 102, Wood = 201;  // Driver is the basic one of two drivers

  Lobby lobby;
  Ptr<BagViewModel> bag = TheModels().SafeResolve<BagViewModel>();
  Ptr<EquipModel> equipment = TheModels().Resolve<EquipModel>();

  static PinewickCommon::UserItem item(int index, int level = 1, int quantity = 1) {
    return {index, index, level, quantity, 0};
  }
  static PinewickCommon::GolfBagItem inBag(int number, int club, CLUB_TYPE type = CLUB_TYPE::TYPE_1W) {
    return {std::int16_t(number), club, std::int16_t(type)};
  }
  // Loads the whole player, as the server tells of him.
  void load(std::vector<Maybe<PinewickCommon::UserItem>> inventory,
            std::vector<Maybe<PinewickCommon::GolfBagItem>> bags, int selected = 1, int slots = 2) {
    const auto answer = Ptr<PinewickGame::UserDataLoadRes>::Make();
    answer->Inventory = std::move(inventory);
    answer->GolfBag = std::move(bags);
    answer->GolfBagSlot = PinewickCommon::GolfBagSlot{selected, slots};
    answer->ChoiceBall = 1001;
    answer->Gold = 1000;
    TheUser().UpdateUserData(*answer);
    lobby.network.WhenUpdateUserData.Raise(answer);
    lobby.stage.Frames();
  }
  std::int64_t equipped(CLUB_TYPE type = CLUB_TYPE::TYPE_1W) const {
    return equipment->CurrentEquipClubUids().At(type);
  }
};
