#include "match/MissingCourse.hpp"

#include <utility>

#include "foundation/bundles/BundleService.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "sdk/TextManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/ViewModelContainer.hpp"

Routine MissingCourse::Fetch(Ptr<const golf::TbTour> tour, std::string scene) {
  Bundle::Service& bundles = Bundle::Service::Instance();
  if (bundles.HasScene(scene) || !tour) co_return;
  // Downloaded before this start of the game: then no server is asked, which may be out of reach just now.
  _patch = Ptr<TourPatchModel>::Make();
  _patch->FindCourses(*tour);
  while (!bundles.HasScene(scene) && _state != State::Refused) {
    download(tour);
    co_await While([this] { return _state == State::Asking; });
    if (_state == State::Here) co_return;
    if (_state == State::Failed) {
      askAgain();
      co_await While([this] { return _state == State::Asking; });
    }
  }
}

void MissingCourse::download(const Ptr<const golf::TbTour>& tour) {
  _state = State::Asking;
  TheNetwork().MaskForcedOnOff(false);  // the player is asked, also on the way back into a match
  // There is one patch at a time: that of the lobby ends here, or no tour could be downloaded any more.
  const Ptr<TourPatchModel> lobby = TheModels().SafeResolve<TourPatchModel>();
  _heard.Clear();
  lobby->Cancel();
  // On the way back from home, 'Play' on another tour ends this patch, and the match comes first.
  _heard += lobby->OnPopupCancel.Subscribe([this] { _state = State::Replaced; });
  _heard += _patch->WhenAllComplete.Subscribe([this] { _state = State::Here; });
  _heard += _patch->OnPopupCancel.Subscribe([this] { _state = State::Refused; });
  _patch->OnFailed = [this] { _state = State::Failed; };
  _patch->Patch(tour);
}

void MissingCourse::askAgain() {
  _state = State::Asking;
  const auto alive = std::weak_ptr(_alive);
  const auto choose = [this, alive](State state) {
    return [this, alive, state] {
      if (!alive.expired()) _state = state;
    };
  };
  const std::string title = Norvik::TextManager::GetString(Norvik::TextManager::StringTag::DownloadAssetTitle);
  PopupManager::Instance()->ShowYesNoPopUp(title, GameText("COURSE_DOWNLOAD_AGAIN"), choose(State::Refused),
                                           choose(State::Failed));
}
