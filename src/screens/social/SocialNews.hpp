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

// What others have done, or said of the player, on its way to a card that shows one thing after the other. It comes
// with the signs of life of the game server and from the community server. Who practises isn't disturbed.
template <class News>
class SocialNews : public ViewModel {
 public:
  ~SocialNews() override;

  std::int32_t CountDataQueue() const { return std::int32_t(_waiting.size()); }
  virtual Maybe<News> Dequeue();  // the oldest; none when nothing waits
  void PutBack(const News& news) { _waiting.push_front(news); }

  Signal<News> WhenNewCongrArrive;              // to be shown at once
  Signal<> WhenNewCongrArriveFromCommuication;  // something waits

  void Dispose() override;

 protected:
  using List = Maybe<std::vector<Maybe<News>>>;
  SocialNews(List PinewickGame::AliveRes::*list, PinewickCommon::Communication::eSyncAlertType alert,
             std::int64_t (*idOf)(const News&));

 private:
  bool add(const News& news);  // false for what waits already
  bool isUnwelcome();

  std::int64_t (*const _idOf)(const News&);
  std::deque<News> _waiting;
  Subscriptions _subscriptions;
};
