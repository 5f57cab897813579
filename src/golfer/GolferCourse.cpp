/*
 * Sets up the content of a folder and plays single turns on its holes. The constructor registers
 * the bundles, and Play then opens the hole of a turn, unless it is open already, lets a new
 * Golfer choose a stroke, and packs swing, flight and timing into the answer. Scene, tee and view
 * are kept between turns and belong together, while wind and player are set anew for each turn.
 */
#include "golfer/GolferCourse.hpp"

#include <algorithm>

#include "engine/Runtime.hpp"
#include "engine/Scenes.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"
#include "foundation/bundles/AssetBundleUtility.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "golfer/Golfer.hpp"
#include "match/Player.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Terrain.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"
#include "tables/text/ContentPack.hpp"

using namespace PinewickRTNetClass;

GolferCourse::GolferCourse(std::filesystem::path content) : _content(std::move(content)) {
  const ContentPack pack(_content);
  const auto folder = Norvik::AssetBundleUtility::GetAssetBundlesPath();
  for (const ZipFile& bundle : pack.Bundles) Host<Assets>().AddFile((folder / bundle.Name).string(), bundle.Data);
  // The manifests are read last, when the bundles have been added.
  Bundle::Service::Instance().ReadManifests();
}

Bytes GolferCourse::read(const std::string& scene) const {
  const std::string file = scene + ".scene";
  const auto builtIn = _content / "resources" / "Scenes" / file;
  // A built-in scene goes first; otherwise C01H02 is read from courses/C01/C01H02.scene.
  return ReadFile(exists(builtIn) ? builtIn : _content / "courses" / scene.substr(0, 3) / file);
}

void GolferCourse::Load(const std::string& scene) {
  Scenes::LoadNow(scene, SceneMode::Alone);
  Runtime::Current().Frame(TimeSpan::FromMilliseconds(20));
  // Golfer::Fly works through the BallPhysics instance, so one is added after each load.
  SceneObject::Create("physics").Add<BallPhysics>();
}

void GolferCourse::Open(const std::string& scene) {
  Scenes::Define(scene, read(scene));
  Load(scene);
}

// Writes into a swing what the other players have to know of its flight.
static void tellResult(SwingInfo& swing, const BallTrajectoryData& flight, std::int32_t hole) {
  swing.startTerrain = TheTerrain().GetTerrainType(swing.srcPos);
  swing.posCount = flight.BallPosCount();
  swing.resultPos = flight.ResultPos();
  swing.resultTerrain = flight.ResultTerrainType();
  swing.holeIn = flight.IsHoleIn();
  swing.shotType = flight.IsOB() ? SHOT_TYPE::OB : SHOT_TYPE::SHOT;
  swing.holeNo = hole;
  // Direct means that no bounce touched other ground: one on the fairway makes it false. Without
  // bounces it is true as well, so it tells something only together with holeIn.
  swing.directHoleOut = std::ranges::all_of(flight.mBallBoundIndex, [&](int index) {
    const TERRAIN_TYPE surface = flight.mBallTerrainType[std::size_t(index)];
    return surface == TERRAIN_TYPE::HOLE || surface == TERRAIN_TYPE::NOWHERE;
  });
}

GolferStroke GolferCourse::Play(const GolferTurn& turn) {
  auto& tables = TheTables();
  const auto hole = tables.HoleDatas.Find(turn.HoleNo);
  const auto tour = tables.TourDatas.Find(turn.Tour);
  const std::string scene = hole->HoleSceneFileName.OrEmpty();
  const int tee = tour ? tour->TeeIdX : 1;
  // The tee counts too, because MakeView sets up the terrain for it.
  if (_scene != scene || _tee != tee) {
    // If the old name stayed after a failure, the next turn on that hole would skip the opening
    // and play on whatever was left.
    _scene.clear();  // opening a hole may fail
    Open(scene);
    _view = &Golfer::MakeView(tee);
    _scene = scene;
    _tee = tee;
  }
  golf::Simulator& view = *_view;
  view.SetWindInfo(turn.WindDirection, turn.WindSpeed);
  Golfer golfer(view, *turn.Player, GolferSkill::Of(turn.Clumsiness), turn.Luck);
  const Vector3 from = turn.IsOnTee ? TheTerrain().GetBallPosOnTee() : turn.Ball;
  golfer.Self().SetCurPos(from, TheTerrain().GetTerrainType(from));

  const auto swing = golfer.Play(from);
  // Flown once more, since the golfer's last trial was hardly ever the swing he returned.
  const BallTrajectoryData& flight = golfer.Fly(*swing);
  GolferStroke stroke;
  stroke.Aim = Ptr<SwingInfo>::Make(*golfer.Wanted);
  stroke.Swing = Ptr<SwingInfo>::Make(*swing);
  // Only the played swing gets the result; Aim stays what the golfer wanted.
  tellResult(*stroke.Swing, flight, turn.HoleNo);
  stroke.Arrow = golfer.Arrow;
  const float most = view.GetPlayerTotalClubMaxDistance(swing->club);
  // A putt shows the power that was wanted, not the missed one: 6 of 20 gives 0.3, and 1 of 20 is
  // raised from 0.05 to 0.1.
  stroke.Power = swing->club == CLUB_TYPE::TYPE_LP ? std::clamp(golfer.Wanted->distance() / most, 0.1f, 1.0f) : 1;
  stroke.Seconds = float(flight.BallPosCount()) * TheBall().TIME_DELTA_MIN() * 0.001f;
  return stroke;
}
