/*
 * Sets up the lobby as it wakes: its popups, the loading of the user's data, the frame rate and
 * the distance at which a touch becomes a drag. Parts of the lobby ask it which object should hold
 * what they open. It also owns the league board, which is made on first use, shown when league
 * data arrives and hidden once the player turns to something else.
 */
#include "screens/home/UIHomeBase.hpp"

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "engine/ui/Touches.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "screens/competition/UiLeagueBoard.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UIHomeBase, "Home")

static SceneObject* placeIn(const Component& part, Ref<SceneObject> UIHomeBase::*place) {
  const auto home = part.Object().Above<UIHomeBase>();
  // A place that isn't set counts like a missing lobby, so the result is never null.
  return home && (*home).*place ? ((*home).*place).Get() : &part.Object().Root();
}
SceneObject* UIHomeBase::AboveTabs(const Component& part) { return placeIn(part, &UIHomeBase::homeTr); }
SceneObject* UIHomeBase::BelowCounters(const Component& part) { return placeIn(part, &UIHomeBase::leagueBoardParent); }

void UIHomeBase::OnWake() {
  HomeParts::MakePopups(*homeTr);
  ClientNetworkManager& network = TheNetwork();
  network.RequestUserDataLoad();
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::LOBBY);
  Listen(network.WhenLeagueRankDivisionReceived, &UIHomeBase::WhenReceiveLeagueDataPacket);
  constexpr float centimetresOfInch = 2.54f;
  // A value of 0 leaves the threshold as it is. Otherwise centimetres become pixels: 0.5 cm on a
  // screen with 254 dots per inch gives 0.5 * 254 / 2.54 = 50.
  if (dragThresholdPixelCM > 0) {
    Touches::SetDragThreshold(
        Math::ToInt(dragThresholdPixelCM * Host<DeviceFacts>().ScreenDotsPerInch / centimetresOfInch));
  }
}

UiLeagueBoard& UIHomeBase::UileagueBoard() {
  // The listeners are added together with the board, so later calls don't add them a second time.
  if (!_uileagueBoard) {
    _uileagueBoard = uileagueBoardTemplate.Make(leagueBoardParent.Get());
    // Starts hidden, since a caller may want the board without showing it.
    _uileagueBoard->ShowLeagueBoard(false);
    // The board would cover what was asked for, such as the shop behind the counter of gold, or a friend's tour.
    const auto close = [this](auto) { _uileagueBoard->ShowLeagueBoard(false); };
    if (const auto& tabs = UiHomeMenuSelector::Instance()) Listen(tabs->WhenMenuItemSelected, close);
    Listen(TheModels().SafeResolve<UiMenu_HomeModel>()->WhenSelectOrder, close);
  }
  return *_uileagueBoard;
}

void UIHomeBase::WhenReceiveLeagueDataPacket() { UileagueBoard().ShowLeagueBoard(true); }
void UIHomeBase::MoveTourSelectView() {
  if (const auto& home = UiMenu_Home::Instance()) home->OnClickCancelButton();
}
void UIHomeBase::StartTutorial() {
  if (const auto& scenes = SceneControler::Instance()) {
    scenes->SetNextScene(SCENE_TYPE::TUTORIAL_SINGLE, TheTables().Balance()->TUTORIAL_SINGLEPLAY_HOLENAME.OrEmpty());
  }
}
