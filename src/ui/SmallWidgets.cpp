/*
 * Fits icons, canvases and layouts to the screen, shows and hides things by time or touch, and
 * gives some objects their parent, texture or text. Most of the components stand alone and are
 * driven by the engine: OnWake or OnStart prepares them, and OnFrame watches for touches or a
 * changed sprite. The touch mask, ShowUI::Show and the loss of gold act only when other code calls
 * them.
 */
#include "ui/SmallWidgets.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/config/GolfServiceOptionManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/UIInGameBase.hpp"
#include "match/SimulatorManager.hpp"
#include "screens/home/HomeBannerView.hpp"
#include "shot/Simulator.hpp"
#include "swing/AimControler.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/UiParticleManager.hpp"

COMPONENT(UiMainBg)
COMPONENT(CanvasScalerSetter)
COMPONENT(LayoutElementMaxSize)
COMPONENT(AdjustYposBySpriteName)
COMPONENT(ComponentEnableDelayTimer)
COMPONENT(UiDescriptionBubble)
COMPONENT(UiOffWhenAnyInput)
COMPONENT(ActiveFalseWhenPublish)
COMPONENT(UiCommonTouchMask)
COMPONENT(EmptyDragFunction)
COMPONENT(UiLockIconViwer)
COMPONENT(UiLastRenderCanvas)
COMPONENT(UiMoveToLastCanvas)
COMPONENT(UiLobbyPopupParent)
COMPONENT(UiImageAfterEffect)
COMPONENT(TextureChangeForPartner)
COMPONENT(UiUserResources)

static float aspectOf(Vector2 size) { return size.x / size.y; }

// --- Screens of other shapes

void UiMainBg::OnStart() {
  gameIcon->SetActive(true);
  SetIconPos();
}

void UiMainBg::SetIconPos() {
  constexpr float designed = 0.5625f;
  // The difference counts in both directions. A screen of 1080 x 2400 has the ratio 0.45, which is
  // 0.1125 off, so with the default fields the icon stands at 483 + 59.13 = 542.13; one of 3:4 is
  // 0.1875 off and gives 581.55.
  const float y = originYPos + std::abs(aspectOf(Canvas::ScreenSize()) - designed) * valueByResolusionDiff;
  gameIcon->SetLocalPosition({gameIcon->LocalPosition().x, y, 0});
}

void CanvasScalerSetter::OnWake() {
  const Ref<Canvas> canvas = Object().Get<Canvas>();
  // Without a height there is no ratio to compare.
  if (!canvas || canvas->ReferenceResolution.y <= 0) return;
  // A reference of 1080 x 1920 has the ratio 0.5625. On a narrower screen, such as 0.45, the width
  // decides (0); on a wider one, such as 0.75, the height does (1).
  canvas->SetMatchHeight(aspectOf(canvas->ReferenceResolution) >= aspectOf(Canvas::ScreenSize()) ? 0 : 1);
}

float LayoutElementMaxSize::PreferredWidth() const {
  if (!useMaxWidth) return LayoutElement::PreferredWidth();
  // The query below asks this object's elements, of which this is one. While the flag is set
  // Priority() is -1, so that the others decide and this method isn't asked for its own answer. It
  // has to be reset before returning, or the element would stay without weight in the layout.
  ignoreOnGettingPreferedSize = true;
  const float others = Layout::PreferredWidth(Object());
  ignoreOnGettingPreferedSize = false;
  // With a maxWidth of 200, others that want 300 get 200, and others that want 120 get 120.
  return std::min(others, maxWidth);
}
float LayoutElementMaxSize::PreferredHeight() const {
  if (!useMaxHeight) return LayoutElement::PreferredHeight();
  // The same flag as for the width; the two queries don't overlap, as each resets it before it
  // returns.
  ignoreOnGettingPreferedSize = true;
  const float others = Layout::PreferredHeight(Object());
  ignoreOnGettingPreferedSize = false;
  return std::min(others, maxHeight);
}

void AdjustYposBySpriteName::OnWake() {
  image = Object().Get<Image>();
  if (!image) return;
  // Read before the first place(), which may move the image; sprites without an entry go back
  // here.
  defaultPos = image->Rect().AnchoredPosition();
  place();
}
void AdjustYposBySpriteName::OnFrame() {
  // Compares the name as it is written, so the search through the list runs only after a change of
  // sprite.
  if (image && image->Sprite.Name != _placedFor) place();
}
void AdjustYposBySpriteName::place() {
  _placedFor = image->Sprite.Name;
  const std::string name = ToLower(_placedFor);
  // Upper and lower case don't matter: an entry "icon_gold" fits the sprite "Icon_Gold_02". An
  // entry with an empty name fits every sprite, so the ones after it are never reached.
  const auto fits = [&](const NameAndPos& one) { return name.starts_with(ToLower(one.spriteName)); };
  const auto found = std::find_if(nameAndPos.begin(), nameAndPos.end(), fits);
  image->Rect().SetAnchoredPosition(found != nameAndPos.end() ? found->pos : defaultPos);
}

// --- What comes and goes

void ComponentEnableDelayTimer::enable(bool on) {
  if (component) component->SetEnabled(on);
}
void ComponentEnableDelayTimer::OnEnable() {
  // Each time the object is shown the wait begins anew: the component goes off again unless there
  // is no delay. OnDisable ends a running timer, so it can't switch the component on while the
  // object is hidden.
  enable(delayTimeSec <= 0);
  if (delayTimeSec > 0) timerDisposable = After(delayTimeSec, [this] { enable(true); });
}

void UiDescriptionBubble::OnWake() {
  descriptionText->SetText(tblStringEx::GetText(stringKey));
  rootObject->SetActive(false);
}
void UiDescriptionBubble::OnFrame() {
  // The place of the touch isn't looked at, so one on the bubble itself closes it too.
  if (Touches::WentDown()) rootObject->SetActive(false);
}

void UiOffWhenAnyInput::OnFrame() {
  if (Touches::AnythingWentDown()) SetActive(false);
}

void UiCommonTouchMask::ShowMask(bool show) {
  if (show) Object().SetIndex(-1);
  maskObject->SetActive(show);
}

// --- Places for others

void UiLockIconViwer::OnWake() { rawImage->Texture = camera->Target = Texture::OfScreenSize("lock icon"); }

void UiMoveToLastCanvas::OnStart() {
  const Ref<UiLastRenderCanvas>& canvas = UiLastRenderCanvas::Instance();
  if (!canvas) return;
  Object().SetParent(&canvas->Object(), false);
  // Set after the change of parent, so that the size doesn't depend on a scale from the old place.
  Object().SetLocalScale(Vector3::One());
  RectTransform::Of(*this).SetOffsets({0, -300}, {0, 300});
}

void ShowUI::Show(bool show) {
  const Ref<SimulatorManager>& simulators = SimulatorManager::Instance();
  // Each link is checked, since there may be no simulator, none in focus, or one without an aim
  // control.
  if (simulators && simulators->mFocusing && simulators->mFocusing->mAimControler) {
    simulators->mFocusing->mAimControler->SetActive(show);
  }
  if (UIInGameBase::Instance()) UIInGameBase::Instance()->SetActive(show);
}

void TextureChangeForPartner::OnStart() {
  // Decided once, at the start; a later change of the option doesn't reach a mesh that has already
  // started.
  const bool isOn = PinewickOption::GolfServiceOptionManager::FindInt("EventBoard") != 0 && HomeBannerView::IsKR();
  const Ref<MeshRenderer> mesh = Object().Get<MeshRenderer>();
  if (isOn && lgTexture && mesh) mesh->OwnMaterial().Textures["_MainTex"] = lgTexture;
}

void UiUserResources::OnWake() { Listen(PersonalUserData::Instance().WhenGoldChanged, &UiUserResources::show); }
void UiUserResources::show(std::int64_t gold) { userGold->SetText(FormatText("{0:n0}", gold)); }

void UiUserResources::StartGoldLostDirection() {
  // The label shows the present amount even when there is no particle manager to let the coins
  // fly.
  show(PersonalUserData::Instance().Gold());
  if (const Ref<UiParticleManager>& particles = UiParticleManager::Instance()) {
    particles->SpawnMagnetGold(goldStartPosit->Position(), goldEndPosit->Position(), 1, {}, true);
  }
}
