#pragma once

#include <cstdint>

#include "engine/Ptr.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickGame {
struct GetClanInfoRes;
}

// Shows any clan. The popup opens when the server has told of the clan.
class ClanProfilePopupViewModel : public ViewModel {
 public:
  ClanProfilePopupViewModel();
  ~ClanProfilePopupViewModel() override;

  void SetData(std::int64_t clan);
  Property<Ptr<PinewickGame::GetClanInfoRes>> Clan;

  void Dispose() override { _subscriptions.Clear(); }

 private:
  std::int64_t _wanted = 0;
  Subscriptions _subscriptions;
};
