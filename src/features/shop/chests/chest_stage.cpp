/*
 * Animates the chest through one routine at a time: idling, charging, then sinking. ShowClosed
 * starts the idling, StartCharge replaces it, and Burst ends the charge by setting _isAnswered,
 * which the charging loop reads each frame. Burst plays in its caller's sequence, and StartSinking
 * follows it.
 */
#include "features/shop/chests/chest_stage.h"

#include <numbers>

#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/sound_manager.h"

namespace features {

using base::Clamp01, base::Lerp, std::sin, ui::RealDelta, ui::RealTween;

void ChestStage::Created() {
  ChestHoverProbe& probe = chestImage->object().GetOrAdd<ChestHoverProbe>();
  probe.onExit = [this] { _isHovered = false; };
  probe.onEnter = [this] {
    // After the chest has been clicked the pointer no longer counts, so there is neither tremble
    // nor sound.
    _isHovered = _isClosed;
    if (_isHovered) ui::SoundManager::Sfx(&ui::Sounds::chestHover);
  };
}

void ChestStage::ShowClosed(const ChestLook& look) {
  _look = look;
  _isClosed = true;
  burst->Clear();
  ambience->Dress(look.fx);
  ApplyChestSprite(false);
  SetActive(chestImage, true);
  // Reads the sprite that ApplyChestSprite has just set. There is one only when look.art exists,
  // so the tint can be read.
  SetColor(chestImage, chestImage->sprite ? look.art->tint : FallbackChestColor);
  SetColor(floorShadow, {0, 0, 0, 0.7f});
  SetColor(floorRing, look.fx.accent.WithAlpha(0.3f));
  SetActive(ripple, look.fx.ripple);
  SetColor(flash, {1, 1, 1, 0});
  _routine.Restart(*this, Idling());
}

void ChestStage::ApplyChestSprite(bool opened) {
  Ref<Sprite> sprite = !_look.art ? nullptr : opened ? _look.art->Opened() : _look.art->Closed();
  // A sprite of 300 by 200 gives 1.5, a box half as wide again as it is high. No sprite, or one
  // without height, gives a square.
  float aspect = sprite && sprite->size.y > 0 ? sprite->size.x / sprite->size.y : 1;
  SetSprite(chestImage, sprite);
  SetSize(chestBox, Vec2{aspect, 1} * (_look.fx.chestScale * ChestLook::Height));
}

void ChestStage::PlaceChest(Vec2 offset, float degrees, float scale) {
  SetPosition(chestBox, Vec2{0, ChestLook::BaseY} + offset);
  SetAngle(chestBox, degrees);
  SetScale(chestBox, scale);
}

// --- closed -----------------------------------------------------------------------------------------

Sequence ChestStage::Idling() {
  float hover = 0;
  for (float t = 0;; t += RealDelta()) {
    // At 6 per second, the change from floating to trembling takes a sixth of a second.
    hover = base::MoveTowards(hover, _isHovered ? 1 : 0, 6 * RealDelta());
    Idle(t, hover);
    co_await engine::NextFrame();
  }
}

// It floats and kicks now and then; under the pointer it trembles.
void ChestStage::Idle(float t, float h) {
  // The first kick comes after 2 seconds, then one every 2.4, each dying away within 0.4.
  float sinceKick = base::Repeat(t - 2, KickPeriod);
  float kick = sinceKick < 0.4f ? sin(sinceKick * 24) * (1 - sinceKick / 0.4f) : 0;
  PlaceChest({h * sin(55 * t) * 2.5f, (1 - h) * sin(2.1f * t) * 8},
             (1 - h) * (sin(1.7f * t) * 1.2f + kick * 5) + h * (sin(42 * t) * 3.2f + sin(27 * t) * 1.4f),
             1 + std::abs(kick) * 0.03f + h * 0.07f);

  float pulse = sin(t * 2 * std::numbers::pi_v<float> / 2.6f);
  SetScale(halo, 1 + 0.06f * pulse + 0.06f * h);
  SetColor(halo, _look.fx.accent.WithAlpha(0.62f + 0.18f * pulse + 0.15f * h));

  // Falls from 1 at a kick to 0 just before the next. Halfway, at 0.5, the ripple has grown to 0.6
  // + 1.3 * 0.75 = 1.575 and its alpha is down to 0.275.
  float left = 1 - sinceKick / KickPeriod;
  SetScale(ripple, 0.6f + 1.3f * Clamp01(1 - left * left));
  SetColor(ripple, _look.fx.accent.WithAlpha(0.55f * left));
  ambience->TurnOrbit(RealDelta() * 0.7f * (1 + h));
}

// --- while the server is asked ----------------------------------------------------------------------

void ChestStage::StartCharge() {
  _isClosed = _isHovered = _isAnswered = false;
  _routine.Restart(*this, Charging());
}

Sequence ChestStage::Charging() {
  SetAlpha(ripple, 0);
  // An answer after 0.3 seconds still leaves the full 1.1 seconds of shaking; one after 4 seconds
  // ends it on the next frame.
  for (float t = 0; !_isAnswered || t < MinChargeSeconds; t += RealDelta()) {
    Charge(t);
    co_await engine::NextFrame();
  }
  PlaceChest({}, 0, 1);
}

void ChestStage::Charge(float t) {
  // Reaches 1 after 1.1 seconds and stays there, so a slow answer means steady shaking at full
  // strength.
  float k = Clamp01(t / MinChargeSeconds);
  PlaceChest({sin(46 * t) * 12 * k, 0}, k * sin(38 * t) * 4, 1 + 0.08f * k);
  SetScale(halo, 1 + 0.9f * k);
  SetColor(halo, Lerp(_look.fx.accent, Color{}, 0.4f * k).WithAlpha(0.6f + 0.4f * k));
  ambience->raySpeed = 1 + 14 * k;
  SetScale(ambience->orbitRoot, 1 - 0.45f * k);
  ambience->TurnOrbit((0.7f + 8 * k) * RealDelta());
}

// --- open -------------------------------------------------------------------------------------------

Sequence ChestStage::Burst() {
  _isAnswered = true;
  // Idling has no end, so without a StartCharge before it this would wait forever.
  co_await engine::Until([this] { return !_routine.IsRunning(); });
  ambience->HideOrbit();
  ambience->raySpeed = 2;
  burst->Play(_look);
  co_await RealTween(0.55f, [this](float k) {
    SetAlpha(flash, _look.fx.flashPeak * (k < 0.25f ? 4 * k : 1 - (k - 0.25f) / 0.75f));
    // The sprite changes at 0.22, just before the flash peaks at 0.25, so the bright flash covers
    // the swap.
    ApplyChestSprite(k >= 0.22f);
    SetScale(chestBox, k < 0.5f ? 1.3f - 0.35f * 2 * k : 0.95f + 0.05f * (2 * k - 1));
  });
}

Sequence ChestStage::Sink() {
  co_await RealTween(0.5f, [this](float k) {
    PlaceChest({0, -90 * k}, 0, 1);
    SetAlpha(chestImage, 1 - k);
    SetAlpha(floorShadow, 0.7f * (1 - k));
    SetAlpha(floorRing, 0.3f * (1 - k));
    ambience->DimRays(1 - 0.6f * k);
    if (!halo) return;
    // Starts from the halo's present size on each frame, so it needs no stored start value and
    // still lands on 1 when k does.
    SetScale(halo, Lerp(halo->transform().LocalScale().x, 1.0f, k));
    SetColor(halo, _look.fx.accent.WithAlpha(Lerp(halo->color.a, 0.25f, k)));
  });
  SetActive(chestImage, false);
  ambience->raySpeed = 1;
}

}  // namespace features
