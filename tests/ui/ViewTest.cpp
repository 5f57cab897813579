/*
 * Follows view models from the container that holds them to the views that show them. Making a
 * model visible loads the template of its view or screen on first use, and hiding it keeps what
 * was loaded for the next time. The tests also close, unbind and destroy things from inside
 * callbacks, where the order in which references are let go decides whether an object is still
 * alive.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/host/Files.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/View.hpp"

namespace {

struct ShopModel : ViewModel {
  // The counters are shared by all tests in the process, so the fixture sets them back to zero
  // before each one.
  static inline int made = 0, disposed = 0;
  ShopModel() { ++made; }
  void Dispose() override { ++disposed; }
};

struct FailingModel : ViewModel {
  FailingModel() { throw std::runtime_error("on purpose"); }
};

struct ShopView : View<ShopModel> {
  int loads = 0, unloads = 0;
  void OnFrameLoad() override { ++loads; }
  void OnFrameUnloaded() override { ++unloads; }
};

struct ShopScreen : MonoView<ShopModel> {
  void OnAwake() override { ShowWithModel(Object()); }
};
struct ShopLink : ViewLinker<ShopModel, ShopScreen> {};

struct ViewTest : testing::Test {
  ViewTest() { ShopModel::made = ShopModel::disposed = 0; }
  RecordingLog log;
  RecordingHost host;
  Stage stage;
  ViewModelContainer& container = TheModels();
  SceneObject& canvas = SceneObject::Create("canvas");
};

}  // namespace

TEST_F(ViewTest, HoldsOneModelOfEachTypeUntilItIsUnbound) {
  const Ptr<ShopModel> model = container.SafeResolve<ShopModel>();
  // Binding a type that is already bound keeps its model and makes no second one.
  container.Bind<ShopModel>();
  EXPECT_EQ(container.Resolve<ShopModel>(), model);
  const LazyViewModelHolder<ShopModel> holder;
  EXPECT_EQ(holder.Model(), model);
  // The restart disposes of the models and empties the container without making new ones.
  StormleaUtil::WhenRestartIOSApp.Raise();
  EXPECT_EQ(ShopModel::made, 1);
  EXPECT_EQ(ShopModel::disposed, 1);
  EXPECT_EQ(container.TypeDictionary().Count(), 0u);
  // Unbinding a type that is no longer there is allowed.
  container.UnBind<ShopModel>();
  container.Bind<ShopModel>();
  EXPECT_EQ(holder.Model(), model);  // the first model stays

  // An exception in the constructor does not leave Bind: it is logged as one line and the type
  // stays unbound. Only Resolve throws, and it names the type.
  container.Bind<FailingModel>();
  EXPECT_EQ(log.Lines.size(), 1u);
  try {
    container.Resolve<FailingModel>();
    FAIL();
  } catch (const std::runtime_error& error) {
    EXPECT_STREQ(error.what(), "Cannot Resolve FailingModel");
  }
}

TEST_F(ViewTest, AViewLoadsItsTemplateWhenItIsFirstShown) {
  const Ptr<ShopModel> model = container.SafeResolve<ShopModel>();
  std::vector<Ptr<IView>> list;
  const Ptr<ShopView> view = IViewExtension::AddTo(MakeView<ShopView>("ViewTest/Shop", canvas), list);
  model->SetVisible(true);
  EXPECT_FALSE(view->Frame());  // there is no template for this view yet
  model->SetVisible(false);
  // The path is the name of the view between a fixed folder and the ending. The earlier attempt
  // failed, and the next time the model is shown the view tries again.
  host.Assets.AddResource("UI/Prefab/ViewTest/Shop.template", Bytes("title"));
  model->SetVisible(true);
  EXPECT_TRUE(view->IsVisible());
  EXPECT_TRUE(canvas.FindChild("Shop/title"));
  model->SetVisible(false);
  EXPECT_FALSE(view->IsVisible());
  model->SetVisible(true);
  EXPECT_EQ(view->loads, 1);

  // A destroyed view takes its frame off the canvas and no longer follows its model, so showing
  // the model again brings nothing back.
  list.front()->FrameDestroy();
  EXPECT_EQ(view->unloads, 1);
  model->SetVisible(false);
  model->SetVisible(true);
  EXPECT_FALSE(view->IsVisible());
  EXPECT_EQ(canvas.ChildCount(), 0);
}

TEST_F(ViewTest, AViewThatClosesWhileItOpensStaysClosed) {
  struct HastyView : View<ShopModel> {
    // Hides the model while the view is still in the middle of showing it. The frame stays loaded,
    // so the second time this callback does not run and the view remains open.
    void OnFrameLoad() override { Model->SetVisible(false); }
  };
  host.Assets.AddResource("UI/Prefab/ViewTest/Hasty.template", Bytes("title"));
  const Ptr<ShopModel> model = container.SafeResolve<ShopModel>();
  const Ptr<HastyView> view = MakeView<HastyView>("ViewTest/Hasty", canvas);
  model->SetVisible(true);
  EXPECT_FALSE(view->IsVisible());
  model->SetVisible(true);
  EXPECT_TRUE(view->IsVisible());
}

TEST_F(ViewTest, AScreenMayEndInsideItsOwnCallback) {
  struct BriefModel : ViewModel {
    int rounds = 0;
    void Leave() {
      TheModels().UnBind<BriefModel>();
      ++rounds;
    }
  };
  struct BriefView : View<BriefModel> {
    std::vector<Ptr<IView>>* all = nullptr;
    // Clearing the list drops its reference to this very view, and Leave drops the container's
    // reference to the model and then still writes to it. Both objects have to outlive the call
    // that is running on them, and FrameDestroy comes last.
    void OnFrameLoad() override {
      all->clear();
      BriefModel& model = *Model;
      Model = nullptr;
      model.Leave();
      FrameDestroy();
    }
  };
  host.Assets.AddResource("UI/Prefab/ViewTest/Brief.template", Bytes("title"));
  container.Bind<BriefModel>();
  std::vector<Ptr<IView>> all;
  // The pointer returned here ends with the statement, so only the list goes on holding the view.
  IViewExtension::AddTo(MakeView<BriefView>("ViewTest/Brief", canvas), all).Get()->all = &all;
  // A raw pointer, so that the test does not keep the model alive itself.
  BriefModel* model = container.Resolve<BriefModel>().Get();
  model->SetVisible(true);
  stage.Frames();
  EXPECT_EQ(canvas.ChildCount(), 0);
}

TEST_F(ViewTest, ALinkPutsItsScreenIntoTheSceneOnce) {
  ShopLink& link = stage.Make<ShopLink>(&canvas);
  EXPECT_FALSE(link.Frame());
  link.Model->SetVisible(true);
  const Ref<SceneObject> screen = link.Frame();
  ASSERT_TRUE(screen);
  EXPECT_EQ(screen->Parent(), &link.Object());
  link.Model->SetVisible(false);
  EXPECT_FALSE(screen->IsActive());
  link.Model->SetVisible(true);
  // Hiding only deactivates the screen, and the same object is used again.
  EXPECT_EQ(link.Frame(), screen);
  EXPECT_TRUE(screen->IsActive());
}

TEST(NewScreen, IsThePageThatNewcomersRead) {
  // The page has to contain the whole test file letter for letter, so a change to one needs the
  // same change in the other. The paths are relative and depend on the directory the tests are run
  // from.
  const Bytes page = ReadFile("docs/extending.md"), code = ReadFile("tests/ui/NewScreenTest.cpp");
  EXPECT_NE(AsText(page).find(AsText(code)), std::string_view::npos);
}
