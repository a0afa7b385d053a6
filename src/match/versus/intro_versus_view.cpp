/*
 * Draws the versus band for a given progress from 0 to 1. Every position, scale and opacity is
 * computed afresh from tables of keys, so no drawing depends on the one before and any moment can
 * be shown in any order. Only the sparks need preparing: they are cloned once, and their targets
 * kept, before drawing moves them. Bands, letters and impact share the same key times, which must
 * be changed together to stay in step.
 */
#include "match/versus/intro_versus_view.h"

#include <numbers>

#include "base/maths.h"
#include "ui/motion/ease.h"

namespace match {
namespace {

using engine::SetAlpha, engine::SetAngle, engine::SetPosition, engine::SetScale, ui::Ease;

// Keys of progress and value, eased from one to the next.
float At(float progress, std::initializer_list<std::pair<float, float>> keys) {
  // Before the first key its value holds, and after the last key the last one does. The first pass
  // compares the first key with itself, hence the test that avoids dividing by zero. With {0.46,
  // 1}, {0.62, 0.05} a progress of 0.54 is halfway, smoothstep leaves 0.5, and the result is
  // 0.525.
  auto [from, value] = *keys.begin();
  for (auto [to, next] : keys) {
    if (progress <= to)
      return to > from ? base::Lerp(value, next, base::Smoothstep((progress - from) / (to - from))) : value;
    from = to;
    value = next;
  }
  return value;
}

void Stretch(Ref<Object> part, float x, float y) {
  if (part) part->transform().SetLocalScale({x, y, 1});
}

float LeftOffset(float p) { return At(p, {{0, -IntroVersusView::SlideIn}, {0.1, 0}}); }
// The right band sets off 0.08 after the left one; whatever rides on it uses this same offset.
float RightOffset(float p) { return At(p, {{0.08, IntroVersusView::SlideIn}, {0.18, 0}}); }

}  // namespace

FIELDS_OF(IntroVersusView, shakeRoot, bandLeft, bandRight, trailLeft, trailRight, rays, wave, wave2, medal, letterV,
          letterS, dim, flash, white, bandLeftGroup, bandRightGroup, trailLeftGroup, trailRightGroup, raysGroup,
          waveGroup, wave2Group, medalGroup, letterVGroup, letterSGroup, letterVColor, letterSColor, letterVGold,
          letterSGold, blue, red, sparksRoot, sparkTemplate)

void IntroVersusView::BuildSparks() {
  constexpr int count = 12;
  // Without a template or a root there are simply no sparks. A second call would add twelve more.
  for (int i = 0; sparkTemplate && sparksRoot && i < count; ++i) {
    Object& spark = *engine::Clone(sparkTemplate, sparksRoot);
    spark.SetActive(true);
    // Neighbours fall on three rings in turn, with sides of 7, 10 and 13 and radii of 165, 233 and
    // 301. The angles are 30 degrees apart, turned by 0.3 radians, and the height is flattened to
    // three quarters.
    auto ring = static_cast<float>(i % 3);
    float side = 7 + 3 * ring, radius = 165 + 68 * ring;
    float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / count + 0.3f;
    engine::SetSize(spark, {side, side});
    _sparks.push_back({spark.Get<engine::Picture>(), {radius * std::cos(angle), 0.75f * radius * std::sin(angle)}});
  }
}

// The letters meet at 0.25; from 0.46 on all but the players makes way.
void IntroVersusView::Draw(float progress) const {
  DrawBands(progress);
  DrawPlayers(progress);
  DrawLetters(progress);
  DrawImpact(progress);
  DrawSparks(progress);
}

void IntroVersusView::DrawBands(float p) const {
  SetAlpha(dim, At(p, {{0, 0}, {0.1, 1}, {0.46, 1}, {0.62, 0}}));
  SetPosition(bandLeft, {LeftOffset(p) - BandX, 0});
  SetPosition(bandRight, {RightOffset(p) + BandX, 0});
  // The bands collapse to a twentieth of their height while they fade.
  for (Ref<Object> band : {bandLeft, bandRight}) Stretch(band, 1, At(p, {{0.46, 1}, {0.62, 0.05}}));
  SetAlpha(bandLeftGroup, At(p, {{0.46, 1}, {0.62, 0}}));
  // The red band stays hidden until its slide begins at 0.08; the two close keys make that a
  // switch, not a fade.
  SetAlpha(bandRightGroup, At(p, {{0.079, 0}, {0.08, 1}, {0.46, 1}, {0.62, 0}}));
}

// Each rides on its band, is pushed outwards by the impact, and glides to its rest.
void IntroVersusView::DrawPlayers(float p) const {
  constexpr Vec2 onBand{-15, 306};  // of the blue one, from its rest
  // At 0.3 the recoil is halfway back, 22.5, so blue is at (-37.5, 306) from its rest and red at
  // (37.5, -306).
  float recoil = At(p, {{0.25, 0}, {0.27, 45}, {0.33, 0}});
  // Scales the whole offset from the rest position: 1 while on the band, 0.5 at 0.58, and 0 from
  // 0.68 on.
  float riding = 1 - At(p, {{0.48, 0}, {0.68, 1}});
  float deploy = At(p, {{0.54, 0}, {0.72, 1}}), shine = Ease::K(p, 0.72f, 0.165f);
  blue.Draw((Vec2{LeftOffset(p) - recoil, 0} + onBand) * riding, At(p, {{0, 0}, {0.1, 1}, {0.82, 1}, {1, 0}}), deploy,
            shine);
  red.Draw((Vec2{RightOffset(p) + recoil, 0} - onBand) * riding, At(p, {{0.08, 0}, {0.18, 1}, {0.82, 1}, {1, 0}}),
           deploy, shine);
}

void IntroVersusView::DrawLetters(float p) const {
  for (auto trail : {trailLeft, trailRight}) Stretch(trail, At(p, {{0.17, 0}, {0.21, 1}, {0.25, 0.4}, {0.28, 0}}), 1);
  for (auto trail : {trailLeftGroup, trailRightGroup})
    SetAlpha(trail, At(p, {{0.17, 0}, {0.21, 0.95}, {0.25, 0.6}, {0.28, 0}}));

  // Half the gap between the letters, mirrored by its sign. They rush in from 930, press together
  // to 21 just after the impact and spring back to 28.
  float distance = At(p, {{0.17, 930}, {0.24, 28}, {0.255, 21}, {0.3, 28}});
  SetPosition(letterV, {-distance, 0});
  SetPosition(letterS, {distance, 0});
  for (auto letter : {letterV, letterS})
    SetScale(letter, At(p, {{0.24, 1}, {0.255, 1.3}, {0.3, 1}, {0.46, 1}, {0.56, 0.2}}));
  for (auto letter : {letterVGroup, letterSGroup})
    SetAlpha(letter, At(p, {{0.17, 0}, {0.24, 1}, {0.46, 1}, {0.56, 0}}));
  // The gold layer fades in exactly as the coloured one fades out, so at 0.275 each is at half.
  float gold = At(p, {{0.25, 0}, {0.3, 1}});
  for (auto layer : {letterVColor, letterSColor}) SetAlpha(layer, 1 - gold);
  for (auto layer : {letterVGold, letterSGold}) SetAlpha(layer, gold);
}

void IntroVersusView::DrawImpact(float p) const {
  // Overshoots to 1.2 before settling, then shrinks together with the letters.
  SetScale(medal, At(p, {{0.25, 0}, {0.28, 1.2}, {0.31, 1}, {0.46, 1}, {0.56, 0.2}}));
  SetAngle(medal, At(p, {{0.46, 0}, {0.56, -20}}));
  SetAlpha(medalGroup, At(p, {{0.25, 0}, {0.28, 1}, {0.46, 1}, {0.56, 0}}));
  SetScale(rays, At(p, {{0.25, 0.3}, {0.28, 1}, {0.46, 1.7}}));
  SetAngle(rays, -At(p, {{0.25, 0}, {0.28, 10}, {0.46, 45}}));
  SetAlpha(raysGroup, At(p, {{0.25, 0}, {0.28, 0.6}, {0.46, 0}}));
  SetAlpha(white, At(p, {{0.248, 0}, {0.256, 0.85}, {0.34, 0}}));
  SetAlpha(flash, At(p, {{0.25, 0}, {0.27, 0.8}, {0.4, 0}}));
  SetScale(wave, At(p, {{0.25, 0.4}, {0.42, 2.8}}));
  SetAlpha(waveGroup, At(p, {{0.25, 0}, {0.27, 0.9}, {0.42, 0}}));
  // The second wave starts 0.02 after the first, is fainter and spreads further.
  SetScale(wave2, At(p, {{0.27, 0.4}, {0.46, 3.6}}));
  SetAlpha(wave2Group, At(p, {{0.27, 0}, {0.29, 0.6}, {0.46, 0}}));
  // Both axes swing from side to side with shrinking strength and end on 0, so the root is back in
  // place from 0.31 on.
  SetPosition(shakeRoot,
              {At(p, {{0.248, 0}, {0.256, -18}, {0.266, 15}, {0.276, -12}, {0.286, 9}, {0.296, -4}, {0.31, 0}}),
               At(p, {{0.248, 0}, {0.256, 10}, {0.266, -12}, {0.276, 7}, {0.286, -4}, {0.296, 3}, {0.31, 0}})});
}

void IntroVersusView::DrawSparks(float p) const {
  // One value drives both flight and shrinking: at 1 a spark is on its target at 0.4 of its size.
  // Its opacity follows keys of its own and is gone by 0.44.
  float flown = Ease::K(p, 0.25f, 0.19f);
  for (const Spark& spark : _sparks) {
    SetPosition(spark.picture, spark.target * base::Smoothstep(flown));
    SetScale(spark.picture, 1 - 0.6f * flown);
    SetAlpha(spark.picture, At(p, {{0.25, 0}, {0.27, 1}, {0.44, 0}}));
  }
}

}  // namespace match
