#pragma once

#include <cstdint>
#include <deque>
#include <vector>

#include "engine/Maybe.hpp"
#include "protocol/community/Messages.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickGame {
struct AliveRes;
}

// News of what others have done, or said of the player, on its way to a card that shows it piece by piece. It comes
// from the community server, and with the signs of life of the game server. A player in practice isn't disturbed.
template <class News>
class SocialNews : public ViewModel {
 public:
  ~SocialNews() override;

  std::int32_t CountDataQueue() const { return std::int32_t(_waiting.size()); }
  virtual Maybe<News> Dequeue();  // takes the oldest news; none when nothing waits
  void PutBack(const News& news) { _waiting.push_front(news); }

  Signal<News> WhenNewCongrArrive;              // news that is to be shown at once
  Signal<> WhenNewCongrArriveFromCommuication;  // tells that news waits

  void Dispose() override;

 protected:
  using List = Maybe<std::vector<Maybe<News>>>;
  SocialNews(List PinewickGame::AliveRes::*list, PinewickCommon::Communication::eSyncAlertType alert,
             std::int64_t (*idOf)(const News&));

 private:
  bool add(const News& news);  // false for news that waits already
  bool isUnwelcome();

  std::int64_t (*const _idOf)(const News&);
  std::deque<News> _waiting;
  Subscriptions _subscriptions;
};
