#include "screens/home/HomeNews.hpp"

#include <algorithm>
#include <memory>

#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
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

// So soon that the next one takes no tap meant for what is below.
static constexpr float pauseSeconds = 0.3f;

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

// Whether a season is being shown, or about to be. Its boards aren't popups, and while they are still asked for,
// nothing is open at all.
static bool isSeasonOnShow() {
  const PersonalUserData& user = TheUser();
  return user.HasTournamentReward || user.HasLeagueChange || HomeDirectionController::Instance().IsPlaying();
}

bool HomeNews::canCome(Kind kind) const {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  if (scenes && scenes->IsChangeProcess()) return false;  // what has waited since before a match would come too early
  const bool isAway = scenes && scenes->curScene() != SCENE_TYPE::HOME;
  const bool isOpening = Time::SinceStart() - _last < pauseSeconds;  // not yet known as a popup
  if (isAway || isOpening || Layout::IsPopupOpen() || isPlayerLed() || isWithFriends()) return false;
  if (kind == Kind::Season) return !HomeDirectionController::Instance().IsPlaying();
  // A match also leads to the tours, and its offers with it. New modes are told where they are chosen. Everything else
  // belongs to the first screen.
  return !isSeasonOnShow() && (kind == Kind::Offer || kind == Kind::NewMode || NewsPlace::IsQuiet());
}

Subscription HomeNews::Follow(Kind kind, const Callback<>& show) {
  const auto waiting = std::make_shared<Subscription>();
  const auto tell = [this, kind, show, waiting] {
    if (!canCome(kind)) return false;
    waiting->End();
    _last = Time::SinceStart();
    show();
    return true;
  };
  if (tell()) return {};
  *waiting = Every(pauseSeconds, tell);
  return Subscription([waiting] { waiting->End(); });
}
