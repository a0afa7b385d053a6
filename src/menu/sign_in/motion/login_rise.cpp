/*
 * Moves and fades parts of the sign-in panel over real time. Both components measure their offsets
 * from a stored base position, so repeated plays don't drift. Switching on starts a sequence, and
 * switching off stops it and puts the part back on its base. CrownTheKing can give a crown a new
 * base, worked out from the king's drawn pose.
 */
#include "menu/sign_in/motion/login_rise.h"

#include <numbers>

#include "base/maths.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/group.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace menu {
namespace {

using base::Vec2;

constexpr float dropSeconds = 0.75f, lightSeconds = 0.8f;
constexpr float landsAt = 0.55f;  // of the drop
constexpr float bounce = 18, overHead = 40;

}  // namespace

void LoginRise::Enabled() {
  if (!_base) _base = transform().AnchoredPosition();
  Place(0);
  _rise.Restart(*this, ui::RealTween(
                           duration, [this](float k) { Place(ui::Ease::OutCubic(k)); }, delay));
}

void LoginRise::Disabled() {
  _rise.Stop();
  Place(1);
}

void LoginRise::Place(float risen) {
  SetAlpha(engine::Ref(object().Get<engine::Group>()), risen);
  transform().SetAnchoredPosition(*_base - base::Vec2{0, (1 - risen) * distance});
}

void LoginCrownDrop::SetBase(Vec2 place) {
  // The colour is read only with the first base, before Paint has dimmed or faded the graphic. A
  // later call moves the base alone, since the colour seen then may be one that Paint set.
  if (!_base) {
    _graphic = object().Get<engine::Graphic>();
    if (_graphic) _onColor = _graphic->color;
  }
  _base = place;
  transform().SetAnchoredPosition(place);
}

void LoginCrownDrop::Enabled() {
  if (!_base) SetBase(transform().AnchoredPosition());
  _hasLanded = false;
  Paint(0);
  _drop.Restart(*this, Play());
}

void LoginCrownDrop::Disabled() {
  _drop.Stop();
  transform().SetAnchoredPosition(*_base);
}

engine::Sequence LoginCrownDrop::Play() {
  co_await ui::RealTween(
      dropSeconds, [this](float u) { Fall(u); }, delay);
  // With the default of -1 the sequence ends here, and the crown keeps the colour that Paint gave
  // it.
  if (lightUpAfter <= 0) co_return;
  co_await engine::RealSeconds(lightUpAfter);
  co_await ui::RealTween(lightSeconds, [this](float k) { SetColor(_graphic, base::Lerp(offColor, _onColor, k)); });
  SetColor(_graphic, _onColor);
}

void LoginCrownDrop::Fall(float u) {
  // _hasLanded limits the sound to one for each drop, and the shared frame number limits it to one
  // for all crowns that land in the same frame.
  if (u >= landsAt && !std::exchange(_hasLanded, true))
    if (std::exchange(_sfxFrame, engine::Time().frame) != engine::Time().frame)
      ui::SoundManager::Sfx(&ui::Sounds::crownDrop);
  // The fall is a parabola: with height 170 the offset is 170 at u = 0, 42.5 at 0.275 and 0 at
  // 0.55. After that the absolute sine makes two hops that shrink with 1 - u, about 6 units high
  // and then about 2.
  float left = 1 - u / landsAt, swing = std::sin(2 * std::numbers::pi_v<float> * (u - landsAt) / (1 - landsAt));
  float offset = u < landsAt ? height * left * left : bounce * (1 - u) * std::abs(swing);
  transform().SetAnchoredPosition(*_base + Vec2{0, offset});
  // Fully faded in at a third of the drop, so before it lands.
  Paint(std::min(3 * u, 1.0f));
}

void LoginCrownDrop::Paint(float alpha) {
  base::Color color = staysOff || lightUpAfter > 0 ? offColor : _onColor;
  // The fade scales the colour's own alpha: an offColor with alpha 0.5 ends at 0.5, not at 1.
  SetColor(_graphic, color.WithAlpha(color.a * alpha));
}

void CrownTheKing(engine::Part page, engine::Part crown) {
  constexpr float canvasUnits = 100;  // in one of the skeleton's
  auto* king = page && crown ? page->InChildren<engine::SkeletonGraphic>(engine::Inactive::Include) : nullptr;
  if (!king) return;
  king->Advance(0);
  const engine::Slot* slot = king->Pose() ? king->Pose()->FindSlot("south/SOUTH_Crown") : nullptr;
  if (!slot || !slot->attachment) return;
  auto corners = king->Pose()->CornersOf(*slot);
  auto [left, right] = std::ranges::minmax(corners, {}, &Vec2::x);
  // Middle of the attachment's upper edge: corners with x from -1 to 1 and a highest y of 3 give
  // (0, 3), which is (0, 300) in canvas units.
  Vec2 top{(left.x + right.x) / 2, std::ranges::max(corners, {}, &Vec2::y).y};
  // The world position is set first so that the anchored position can be read back in the crown's
  // own terms; overHead is then added to that.
  crown->transform().SetPosition(king->transform().ToWorld({top * canvasUnits, 0}));
  Vec2 place = crown->transform().AnchoredPosition() + Vec2{0, overHead};
  if (auto* drop = crown->Get<LoginCrownDrop>()) drop->SetBase(place);
  else crown->transform().SetAnchoredPosition(place);
}

}  // namespace menu
