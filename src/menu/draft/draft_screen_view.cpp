/*
 * Draws how a champion enters a showcase or a slot. DrawBan and DrawPick work out a frame from the
 * elapsed time alone, and the sequences call them until their time is up. Swap and PickReveal end
 * in ResetFx, BanReveal ends faded out, and LockIn runs until its caller stops it. A sequence can
 * be cut short at any wait, which is why ResetFx restores values that one may leave half way.
 */
#include "menu/draft/draft_screen_view.h"

#include "menu/draft/poses.h"

namespace menu::looks {
namespace {

constexpr Color BanTint{0.5f, 0.5f, 0.56f, 1};
// Sparks fly from {0, 0} to these offsets. DrawPick takes i % 8, so a ninth spark would share the
// first one's target.
constexpr Vec2 SparkTargets[] = {{-230, 120}, {240, 90},  {-200, -150}, {210, -160},
                                 {-40, 230},  {60, -220}, {-280, -20},  {285, -10}};

void Hold(const DraftSideView& side, float x, float scale, float alpha) {
  SetPosition(side.anim, {x, 0});
  SetScale(side.anim, scale);
  SetOpacity(side.anim, alpha);
}

void Sweep(const DraftSideView& side, float k, bool isRed) {
  // For a zone 1000 wide the sweep goes from x = -400 to 1200, so it starts and ends outside; red
  // runs it backwards.
  SetX(side.sweep, WidthOf(side.zone) * Lerp(-0.4f, 1.2f, isRed ? 1 - k : k));
  SetAlpha(side.sweep, 0.65f * Arch(k));
}

void DrawBan(const DraftSideView& side, float t) {
  float b = Clamp01(t);
  // The swing shrinks from about 10.9 at b = 0.12 to 0 at b = 0.55, so it ends without a jump.
  float shake = b > 0.12f && b < 0.55f ? 14 * (1 - b / 0.55f) * std::sin(60 * b) : 0;
  // Grows from 1 to 1.04 until b = 0.12, then eases down to 1.04 - 0.07 = 0.97. Both halves give
  // 1.04 where they meet.
  Hold(side, shake, b < 0.12f ? 1 + 0.04f * b / 0.12f : 1.04f - 0.07f * Ease::OutCubic((b - 0.12f) / 0.88f), 1);
  SetAlpha(side.pickFlash, 0.45f * Ease::Flash(b, 0.12f));
  float grey = Ease::K(t, 0.15f, 0.35f);
  SetColor(side.splash, {Lerp(1.0f, BanTint.r, grey), Lerp(1.0f, BanTint.g, grey), Lerp(1.0f, BanTint.b, grey), 1});

  float icon = Ease::K(t, 0.12f, 0.55f), shock = Ease::K(t, 0.12f, 0.7f), word = Ease::K(t, 0.3f, 0.45f);
  SetLook(side.banIcon, Bounce(icon, 3, 0.88f, 0.55f, 1.05f, 0.75f), 2 * icon);
  // Turns past upright to 4 and then back to 0; both halves give 4 at icon = 0.55.
  SetAngle(side.banIcon, icon < 0.55f ? Lerp(-40.0f, 4.0f, icon / 0.55f) : Lerp(4.0f, 0.0f, (icon - 0.55f) / 0.45f));
  SetLook(side.banShock, 0.2f + 2.4f * Ease::OutCubic(shock), 0.95f * Afterglow(shock));
  SetLook(side.banWord, Land(word, 2.4f, 0.92f, 0.6f), 2 * word);
}

void DrawPick(const DraftSideView& side, bool isRed, float t) {
  float a = Ease::K(t, 0, 0.8f), halo = Clamp01(t), shock = Ease::K(t, 0.1f, 0.8f);
  Hold(side, 0, Bounce(a, 1.25f, 0.97f, 0.3f, 1.02f, 0.55f), a / 0.3f);
  SetAlpha(side.pickFlash, 0.9f * Ease::Flash(Ease::K(t, 0, 0.7f), 0.15f));
  Sweep(side, Ease::K(t, 0.05f, 0.9f), isRed);
  SetLook(side.pickHalo, 0.3f + 1.2f * halo, Ease::Flash(halo, 0.3f));
  SetLook(side.pickShock, 0.2f + 2.2f * Ease::OutCubic(shock), Afterglow(shock));
  for (std::size_t i = 0; i < side.pickSparks.size(); ++i) {
    // The integer divisions stagger the sparks in pairs: 0 and 1 begin at 0.15, 2 and 3 at 0.2, 6
    // and 7 at 0.3.
    float flown = Ease::K(t, 0.15f + 0.05f * static_cast<float>(i / 2), 0.9f + 0.05f * static_cast<float>(i / 4));
    SetPosition(side.pickSparks[i], SparkTargets[i % 8] * Ease::OutCubic(flown));
    SetLook(side.pickSparks[i], 0.4f + 0.9f * flown, Afterglow(flown));
  }
  SetScale(side.plateName, Land(Ease::K(t, 0.15f, 0.55f), 1.8f, 0.96f, 0.6f));
}

}  // namespace

void Settle(const DraftSideView& side) { Hold(side, 0, 1, 1); }

// Also of what was cut short.
void ResetFx(const DraftSideView& side) {
  // Neither the plate's alpha nor the splash's tint is restored here; DraftScreenFx sets both
  // whenever it puts up a new champion or the king.
  SetActive(side.banStamp, false);
  SetOpacity(side.banStamp, 1);
  SetActive(side.pickFx, false);
  SetAlpha(side.sweep, 0);
  SetAlpha(side.pickFlash, 0);
  SetScale(side.plateName, 1);
  Settle(side);
}

// The side is taken by value, so the coroutine keeps its own copy of the references across its
// waits. Blue comes in from x = -80 and red from 80, as outside falls from 1 to 0.
Sequence Swap(DraftSideView side, bool isRed) {
  co_await DrawFor(0.9f, [&](float t) {
    float a = Ease::K(t, 0, 0.6f), outside = 1 - Ease::OutCubic(a);
    Hold(side, outside * (isRed ? 80 : -80), 1 + 0.05f * outside, a / 0.45f);
    SetAlpha(side.pickFlash, 0.35f * Ease::Flash(a, 0.2f));
    Sweep(side, t / 0.9f, isRed);
    SetAlpha(side.plate, Clamp01(1.5f * a));
  });
  ResetFx(side);
}

Sequence LockIn(DraftSideView side) {
  SetActive(side.pickFx, true);
  // A lock shows only the halo, so the shock and the sparks are made invisible.
  SetAlpha(side.pickShock, 0);
  for (Ref<Graphic> spark : side.pickSparks) SetAlpha(spark, 0);
  for (float t = 0;; t += ui::RealDelta()) {
    SetScale(side.anim, 1 + 0.045f * Ease::Flash(Ease::K(t, 0, 0.6f), 0.25f));
    SetLook(side.pickHalo, 1.1f, 0.25f + 0.2f * Wave(t / 1.2f));
    // Gives the frame back; without this wait the loop would never return.
    co_await engine::NextFrame();
  }
}

Sequence BanReveal(DraftSideView side) {
  SetActive(side.banStamp, true);
  co_await DrawFor(1.9f, [&](float t) { DrawBan(side, t); });
  // The fade brings the ban to 1.9 + 0.35 = 2.25 seconds. banRevealSeconds in draft_showcases.cpp
  // has to stay at least that long.
  co_await ui::RealTween(0.35f, [&](float gone) {
    for (Part part : {Part(side.anim), Part(side.plate), Part(side.banStamp)}) SetOpacity(part, 1 - gone);
  });
}

Sequence PickReveal(DraftSideView side, bool isRed) {
  SetActive(side.pickFx, true);
  co_await DrawFor(1.5f, [&](float t) { DrawPick(side, isRed, t); });
  ResetFx(side);
}

Sequence Stamp(Ref<Object> slot) {
  Ref<Object> icon = slot->Find("MaskIconChampion");
  // A slot may have no "Burst", so it is looked for before its Graphic is asked for.
  Ref<Graphic> burst = slot->Find("Burst") ? slot->Find("Burst")->Get<Graphic>() : nullptr;
  co_await DrawFor(0.75f, [&](float t) {
    SetScale(icon, Land(Ease::K(t, 0, 0.55f), 1.9f, 0.92f, 0.65f));
    float spread = Ease::K(t, 0, 0.7f);
    SetLook(burst, 0.6f + 1.3f * spread, 0.95f * (1 - spread));
  });
}

}  // namespace menu::looks
