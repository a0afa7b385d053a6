// A tile pays Sakor. Tioo dies twice in one place, and Shark picks up both of his orbs.

#include "features/lessons/previews/scene_words.h"

namespace features::preview_scene {

// He fades out by 2.9 s, stays unseen until 3.2 s, comes back by 3.5 s and fades again from 3.9 s.
// The branch at 3.2 s falls where both sides give alpha 0, so the change from one life to the next
// does not show.
static DioramaUnitLook DyingTwice(Moment t) {
  float first = t.Seg(2.4f, 2.9f), second = t.Seg(3.9f, 4.4f);
  if (t < 3.2f) return {.alpha = 1 - first, .gray = first > 0};
  return {.alpha = t.Seg(3.2f, 3.5f) * (1 - second), .gray = second > 0};
}

static void DrawCounter(LessonDiorama& d, Moment t) {
  // The sums must agree with the labels of DrawOrbs: 4 + 4 = 8 while "+4" is up, then 8 + 6 = 14
  // when the orbs are gone at 6.8 s.
  int energy = t < 1.6f ? 4 : t < 6.8f ? 8 : 14;
  d.Rect("cntbg", {92, 36}, {150, 40}, Night.WithAlpha(0.92f), Cyan);
  d.Orb("cntorb", {40, 36}, 8, 1);
  d.Text("cnt", {104, 36}, Format("{0} {1}", energy, Loc::TOr("lesson.preview.energy", "énergie")), Rgb(0xE9E4D4), 18);
}

void DrawOrbs(LessonDiorama& d, Moment t, bool mini) {
  Board b = d.MakeBoard(6, 4, 0, 0.03f);
  Vec2 source = b.P(1, 2), grave = b.P(4, 1);
  // Starts when Shark reaches the grave at 6.4 s. It lifts and fades the orbs and fades their
  // badge, so all of them go together.
  float collected = t.Seg(6.4f, 6.8f);
  bool areTwo = t > 4.3f;

  d.Tiles(b, {{1, 2}});
  d.Unit("tio", "tioo", b, grave, redTeam, DyingTwice(t));
  d.Unit("sakor", "sakor", b, source, blueTeam);
  d.Unit("shark", "shark", b, Lerp(b.P(3, 2), grave, t.Eased(5.6f, 6.4f)), blueTeam);
  d.Shards("s1", Up(b, grave, 0.4f), t.Seg(2.4f, 3.2f), Red);
  d.Shards("s2", Up(b, grave, 0.4f), t.Seg(3.9f, 4.7f), Red);

  Vec2 orbs = Up(b, grave, 0.1f) - Vec2{0, 30 * collected};
  float radius = std::max(4.0f, 0.07f * b.Tw);
  // A lone orb lies in the middle. Once the second is there, each moves a tenth of a tile to its
  // own side.
  if (t > 2.8f) d.Orb("o1", Up(b, orbs, 0, areTwo ? -0.1f : 0), radius, 1 - collected);
  if (areTwo) d.Orb("o2", Up(b, orbs, 0, 0.1f), radius, 1 - collected);

  float size = std::max(mini ? 11.0f : 20.0f, 0.3f * b.Tw);
  d.Label("gain1", Up(b, source, 1.2f) - Vec2{0, 26 * t.Seg(0.6f, 2)}, "+4", Cyan, size,
          t.Shown(0.6f, 0.8f, 1.8f, 2.2f));
  // Each orb counts 3, so the badge goes from 3 to 6 with the second one, and "+6" repeats that
  // sum.
  d.Badge("orb", Up(b, grave, 1.15f), areTwo ? "6" : "3", Cyan, t.Seg(2.9f, 3.1f) * (1 - collected),
          std::max(mini ? 11.0f : 18.0f, 0.22f * b.Tw));
  d.Label("gain2", Up(b, grave, 1.3f) - Vec2{0, 24 * t.Seg(6.6f, 7.8f)}, "+6", Cyan, size,
          t.Shown(6.6f, 6.8f, 7.6f, 8));
  if (!mini) DrawCounter(d, t);
}

}  // namespace features::preview_scene
