/*
 * Builds a button on a canvas of its own that acts on the second press. The first press sets
 * _armedUntil, a press before that time calls _onSkip, and Frame disarms the button once the time
 * is over. Arming and disarming both end in Refresh, which asks _words for the texts of the
 * present state and writes them to the view that Build found.
 */
#include "features/tutorials/tutorial_skip_button.h"

#include "engine/assets/template.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "match/match_scene.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/phone/screen_edges.h"

namespace features {

using ui::Loc;

// How far to move inward from a corner, in canvas units. Right and top corners move by negative
// amounts. With 60 unsafe pixels on the left and a scale of 2, a left corner moves by 30. A scale
// of 0 gives no inset instead of a division by zero.
static Vec2 SafeInset(const engine::Canvas& canvas, Vec2 corner) {
  float scale = canvas.PixelsPerUnit();
  if (!engine::IsPhone() || scale <= 0) return {};
  engine::Edges unsafe = ui::UnsafePixels();
  return Vec2{corner.x > 0 ? -unsafe.right : unsafe.left, corner.y > 0 ? -unsafe.top : unsafe.bottom} / scale;
}

// words must not be null, as Refresh calls it unchecked. onSkip may be empty: the second press
// then does nothing.
TutorialSkipButton* TutorialSkipButton::Create(std::function<void()> onSkip, Words (*words)(bool isArmed)) {
  auto& skip = engine::World::Current().Create("TutorialSkip").Add<TutorialSkipButton>();
  skip._onSkip = std::move(onSkip);
  skip._words = words;
  skip.Build();
  ui::KeepTranslated(skip, [&skip] { skip.Refresh(); });
  return &skip;
}

void TutorialSkipButton::Build() {
  auto& canvas = object().Add<engine::Canvas>();
  canvas.order = 4750;  // over the tour, under the settings and what else is opened meanwhile
  canvas.scaling = engine::Scaling::Expand;
  canvas.Fit();

  Ref<engine::Template> look = engine::LoadForDevice<engine::Template>(PrefabPath);
  // If neither look can be made, _view stays null and Refresh does nothing.
  Object* made = look ? engine::Spawn(look, object()) : engine::Spawn("tutorials/plain_skip_button", object());
  if (!made) return;
  // On phones the player's bar fills the upper corner, or the map reaches there: it stands above the planned actions,
  // or where the map ends.
  bool isPhone = engine::IsPhone(), isInMatch = match::InMatch();
  Vec2 corner{isPhone && !isInMatch ? 1.0f : 0.0f, isPhone ? 0.0f : 1.0f};
  // Anchor and pivot share the corner, so place is the gap between the two corners: {28, -12} is
  // 28 to the right and 12 down from the upper left.
  made->transform().SetAnchors(corner, corner);
  made->transform().SetPivot(corner);
  Vec2 place = !isPhone ? Vec2{28, -12} : isInMatch ? Vec2{8, 136} : Vec2{-24, 8};
  auto keepClear = [&canvas, made = Ref(made), corner, place, hasInset = static_cast<bool>(look)] {
    SetPosition(made, place + (hasInset ? SafeInset(canvas, corner) : Vec2{}));
  };
  // Insets and scale can change with the screen, so the place is worked out again each time, and
  // once now.
  WhileAlive(engine::ScreenChanged(), keepClear);
  keepClear();
  _view = made->Get<TutorialSkipButtonView>();
  if (_view) WhenClicked(_view->button, *this, &TutorialSkipButton::OnClick);
}

void TutorialSkipButton::OnClick() {
  if (!Armed()) {
    _armedUntil = engine::Time().realTime + ConfirmWindow;
    Refresh();
  } else if (_onSkip) {
    _onSkip();
  }
}

void TutorialSkipButton::Frame() {
  // -1 means that the normal texts are back, so Refresh runs once per expiry. Armed at 10 s, the
  // button resets in the first frame at 14 s or later.
  if (_armedUntil < 0 || Armed()) return;
  _armedUntil = -1;
  Refresh();
}

void TutorialSkipButton::Refresh() {
  if (!_view) return;
  Words words = _words(Armed());
  SetText(_view->label, words.label);
  SetText(_view->sub, words.sub);
}

TutorialSkipButton::Words TutorialSkipButton::OfTutorial(bool isArmed) {
  if (isArmed)
    return {Loc::TOr("tutoskip.confirm", "CLIQUE POUR CONFIRMER"),
            Loc::TOr("tutoskip.confirm_sub", "Le tuto sera marqué comme fait")};
  return {Loc::TOr("tutoskip.button", "PASSER LE TUTO"),
          Loc::TOr("tutoskip.sub", "Tu pourras y revenir depuis le camp d'entraînement")};
}

TutorialSkipButton::Words TutorialSkipButton::OfTour(bool isArmed) {
  if (isArmed)
    return {Loc::TOr("tutoskip.confirm", "CLIQUE POUR CONFIRMER"),
            Loc::TOr("tutoskip.tour_confirm_sub", "L'île s'ouvre tout de suite")};
  return {Loc::TOr("tutoskip.tour", "PASSER LA VISITE"), Loc::TOr("tutoskip.tour_sub", "Explore l'île à ton rythme")};
}

}  // namespace features
