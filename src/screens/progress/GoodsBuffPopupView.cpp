/*
 * Opens a small popup about a running bonus and counts its time down. ShowBuff looks the bonus up
 * in GoodsBuffViewModel, copies it, starts a countdown of its own and then switches the
 * visibility. The view follows the model's properties: it fills in its texts when it becomes
 * visible, and redraws the time whenever RemainSec changes.
 */
#include "screens/progress/GoodsBuffPopupView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Touches.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/progress/RushBuffLook.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(GoodsBuffPopupViewModel)
COMPONENT(GoodsBuffPopupView, "Popup/GoodsBuffInfoPopup")
COMPONENT(GoodsBuffPopupViewLink)
HOME_POPUP(GoodsBuffPopupViewLink)

GoodsBuffPopupViewModel::GoodsBuffPopupViewModel() {
  const auto home = TheModels().SafeResolve<UiMenu_HomeModel>();
  // The popup closes whenever home changes its depth, whichever way.
  _depth = home->WhenChangedDepth.Subscribe([this](auto) { SetVisible(false); });
}
GoodsBuffPopupViewModel::~GoodsBuffPopupViewModel() = default;

void GoodsBuffPopupViewModel::Dispose() {
  _depth.End();
  _time.Stop();
}

void GoodsBuffPopupViewModel::ShowBuff(PinewickCommon::BuffType type) {
  const auto running = TheModels().SafeResolve<GoodsBuffViewModel>();
  const auto buff = std::ranges::find(running->Buffs, type, &PinewickCommon::GolfBuff::BuffType);
  // A type that isn't running closes the popup instead of switching it.
  if (buff == running->Buffs.end()) return SetVisible(false);
  _buff = *buff;
  RemainSec = std::max<std::int64_t>(running->ExpireTime(), 0);
  // The countdown of an earlier call must not go on writing RemainSec beside the new one.
  _time.Stop();
  if (RemainSec > 0) {
    _time.Start(TimeSpan::FromSeconds(double(RemainSec.Get())), [this](int seconds) {
      RemainSec = seconds;
      if (seconds == 0) SetVisible(false);
    });
  }
  // The bonus and its time are set before this, because the view reads them as soon as it is told
  // of the change.
  SetVisible(!Visible());
}

void GoodsBuffPopupView::OnAwake() {
  Listen(Model->VisibleProperty(), [this](bool visible) {
    if (visible) show();
    SetActive(visible);
  });
  Listen(Model->RemainSec, [this](std::int64_t seconds) { RushBuffLook::ShowTime(*timerText, seconds); });
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
}

// A tap beside the popup closes it. The popup lies over its icon, so another tap on the icon closes it too.
void GoodsBuffPopupView::OnFrame() {
  // Moves the origin from the corner of the screen to its middle: on a screen of 1080 by 1920, a
  // finger at (540, 960) becomes (0, 0).
  const Vector2 finger = Touches::Position() - Canvas::ScreenSize() * 0.5f;
  const bool isBeside = !RectTransform::Of(*this).Contains({finger.x, finger.y, 0});
  if (Touches::WentDown() && isBeside) Model->SetVisible(false);
}

void GoodsBuffPopupView::show() {
  const RushBuffLook& look = RushBuffLook::Of(Model->Buff().BuffType);
  icon->Sprite = {look.Goods};
  // A look without a kind has no texts to choose, so only the picture changes.
  if (look.Kind.empty()) return;
  const int value = Model->Buff().BuffValue;
  // The format gets the value twice, plain and as a percentage, and can use either.
  buffText->SetText(FormatText(look.Amount, value, FormatText(GameText("PERCENT"), value)));
  titleLoc->SetTerm(look.Term("TOGGLE_POPUP_TITLE"));
  timeLoc->SetTerm(look.Term("TIME_LIMIT"));
  buffDescription->SetTerm(look.Term("EFFECT_DESC"));
  buffDescription->SetParameter("0", value);
}
