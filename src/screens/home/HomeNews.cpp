#include "screens/home/HomeNews.hpp"

#include <algorithm>

#include "engine/Tasks.hpp"
#include "engine/ui/Layout.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/common/Tours.hpp"
#include "screens/home/HomeDirectionController.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "ui/NewsPlace.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ViewModelContainer.hpp"

void HomeNews::OnInstance() {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  const Ptr<SceneBase> game = scenes ? scenes->GetScene(SCENE_TYPE::GAME) : nullptr;
  if (game) _match = game->WhenOnReadyFinished.Subscribe([this] { BeginAnew(); });
}

// Whether the player is about to be led to the first full chest that he ever gets. The hint for that stands on the
// tour's card, and begins a moment after he has come home.
static bool isFirstChestNext() {
  using Depth = UiMenu_HomeModel::SelectDepth;
  const PersonalUserData& user = TheUser();
  if (user.HasBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_CHESTOPEN_CLEAR)) return false;
  if (TheModels().SafeResolve<UiMenu_HomeModel>()->NextDepth() == Depth::Start) return false;
  return std::ranges::any_of(user.TourStars.OrEmpty(),
                             [&user](const auto& stars) { return user.CanOpenTourChest(stars.Key); });
}

static bool isPlayerLed() { return ChestOpenTutorialManager::nowPlayingtutorial || isFirstChestNext(); }

// Whether friends wait for the player, or for his answer.
static bool isWithFriends() {
  const auto invitation = TheModels().SafeResolve<FriendsGameInviteViewModel>();
  return invitation->Visible() || invitation->toConnectRoom || FriendsViewController::Instance().IsInvitePause();
}

bool HomeNews::Take(Kind kind) {
  if (isPlayerLed() || isWithFriends() || (_told && *_told != kind)) return false;
  _told = kind;
  return true;
}

// Whether a season is being shown, or about to be. Its boards aren't popups, and while they are still asked for,
// nothing is open at all.
static bool isSeasonOnShow() {
  const PersonalUserData& user = TheUser();
  return user.HasTournamentReward || user.HasLeagueChange || HomeDirectionController::Instance().IsPlaying();
}

bool HomeNews::isFree() const {
  if (_told == Kind::Season && isSeasonOnShow()) return false;
  const bool isQuiet = SceneControler::IsIn(SCENE_TYPE::HOME) && NewsPlace::IsQuiet() && !Layout::IsPopupOpen();
  return isQuiet && !isPlayerLed() && !isWithFriends();
}

Subscription HomeNews::Follow(Kind kind, const Callback<>& show) {
  if (!Layout::IsPopupOpen() && Take(kind)) {
    show();
    return {};
  }
  constexpr float soon = 0.3f;  // so that it takes no tap meant for what is below
  return Every(soon, [this, kind, show] {
    if (!isFree()) return;
    _told = kind;
    show();
  });
}
