/*
 * Runs the two states that come before the login. PRE_TITLE applies the graphic option and asks
 * for TITLE at once. TITLE loads its screen in OnLoad(), hangs the patch view into it in
 * OnReady(), and starts BundleLoad() there, which patches, reads tables, pictures and sounds, and
 * asks for LOGIN. The patch has to come first in that routine, because the later steps read what
 * it may have replaced. OnExit() takes the screen away again.
 */
#include <algorithm>

#include "downloads/PatcherAsyncBGController.hpp"
#include "downloads/PatcherView.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "gameclient/OptionData.hpp"
#include "match/AchievementManager.hpp"
#include "match/ComboMissionManager.hpp"
#include "match/PlatformAchievementManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/home/NotificationManager.hpp"
#include "screens/shop/IAPController.hpp"
#include "sim/BallFactors.hpp"
#include "tables/TableManager.hpp"
#include "ui/GameLanguage.hpp"
#include "ui/SceneBase.hpp"
#include "ui/SceneBases.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UIManager.hpp"

namespace {

// The texts that came with the last patch take the place of those that are built in.
void SetLocalizeTextInBundle() {
  const Maybe<Bytes> texts = Bundle::Service::Instance().TryLoadAsset("Default/string_bundle/string.txt");
  // A missing or empty file leaves the built-in texts in place.
  if (!texts || texts->empty()) return;
  Host<Localization>().Import(AsText(*texts));
  // Comes after the import, so that the language is set with the new texts already there.
  GameLanguage::Restore();
}

void applyGraphicOption() {
  GraphicOptionController::Apply(OptionData::GetIntValue(OptionData::OptionKey::GraphicOption, 0));
}

// Shows the title, brings what was downloaded up to date, reads it, and goes on to the login.
class SceneTitle : public SceneBase {
 public:
  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::TITLE; }

  void OnLoad() override {
    _titleSceneTr = UIManager::Instance()->LoadSceneBase("TitleScene", false);
    PatcherAsyncBGController::GetInstance();
  }

  void OnReady() override {
    SceneBase::OnReady();
    SceneParts::Bind("KeyTimerModel");
    _patcherView = Copy(*Templates::Find("PatcherView"), &_titleSceneTr->Object()).Get<PatcherView>();
    // The controller runs the routine, so it doesn't hang on the title's screen, which OnExit()
    // destroys.
    SceneControler::Instance()->StartRoutine(BundleLoad());
  }

  void OnExit() override {
    SceneBase::OnExit();
    UIManager::Instance()->DestroySceneBase();
  }

 private:
  Routine BundleLoad() {
    co_await PatcherAsyncBGController::GetInstance().Patch("", "Patch.bin");
    if (const auto title = _titleSceneTr->Object().Get<UITitleBase>()) title->SetProgressText("");
    // Leaves a frame for the cleared progress text before the tables are read.
    co_await NextFrame();
    co_await TheTables().LoadTablesAsync();
    if (const auto& atlases = CommonResourceContainer::Instance()) co_await atlases->LoadAtlasAsync();

    // The stored option was applied in PRE_TITLE already, so it is applied again just when this
    // call reports true.
    if (OptionData::MakeGraphicOption()) applyGraphicOption();
    if (const auto& sounds = SoundManager::Instance()) sounds->LoadSounds();
    AchievementManager::Instance();
    ComboMissionManager::Instance();
    PlatformAchievementManager::Instance();
    if (const auto& reminders = NotificationManager::Instance()) reminders->Initialize();
    // No co_await follows, so the remaining lines run in the same step as this request.
    SceneControler::Instance()->SetNextScene(SCENE_TYPE::LOGIN);
    IAPController::Instance().Init();
    SetLocalizeTextInBundle();
    // Needs the tables, which were loaded further up.
    TheBall().SetFactor(TheTables().FactorModel().Get());
  }

  Ref<RectTransform> _titleSceneTr;
  Ref<PatcherView> _patcherView;
};

// Only leads on to the title. What the player has chosen for his screen counts as soon as there are states.
class ScenePreTitle : public SceneBase {
 public:
  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::PRE_TITLE; }
  void OnInit() override { applyGraphicOption(); }
  void OnLoad() override { SceneControler::Instance()->SetNextScene(SCENE_TYPE::TITLE); }
};

}  // namespace

SCENE_STATE(SceneTitle, TITLE)
SCENE_STATE(ScenePreTitle, PRE_TITLE)
