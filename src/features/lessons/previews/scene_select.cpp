// Sakor is selected, sent to a tile, sent to another, and let go.

#include "features/lessons/previews/scene_words.h"

namespace features::preview_scene {

static Vec2 PointerPlace(const LessonDiorama& d, Moment t, Vec2 sakor, Vec2 first, Vec2 second) {
  const Vec2 entry{0.9f * d.W(), 0.18f * d.H()}, exit{0.9f * d.W(), 0.8f * d.H()};
  // Two stops in a row at one place are a pause, and the clicks of ClickRipple fall within these
  // pauses. A change of one table needs the same in the other.
  const std::pair<float, Vec2> stops[] = {{0, entry},    {0.9f, sakor}, {2.6f, sakor},  {3, first},     {4.3f, first},
                                          {4.7f, sakor}, {4.9f, sakor}, {5.1f, second}, {6.2f, second}, {9, exit}};
  Vec2 place = entry;
  for (std::size_t i = 1; i < std::size(stops); ++i) {
    auto [leaves, from] = stops[i - 1];
    auto [arrives, to] = stops[i];
    // Neighbouring stretches share their end, where both give the same point, so it does not
    // matter which one wins. After 9 s none fits, and the pointer is back at the entry.
    if (t >= leaves && t <= arrives) place = Lerp(from, to, t.Eased(leaves, arrives));
  }
  return place;
}

static float ClickRipple(Moment t) {
  constexpr float lasts = 0.45f;
  // The latest click comes first, as two of them overlap: at 5.18 s the one of 4.75 s is still
  // running, but the one of 5.15 s must show.
  for (float click : {5.15f, 4.75f, 3.05f, 1.0f})
    if (t.Within(click, click + lasts)) return (t - click) / lasts;
  return 0;
}

void DrawSelect(LessonDiorama& d, Moment t, bool mini) {
  Board b = d.MakeBoard(6, 4, 0, mini ? 0.04f : -0.02f);
  Vec2 sakor = b.P(2, 1), first = b.P(4, 0), second = b.P(3, 3), target = t < 4.8f ? first : second;
  // The target changes at 4.8 s but its order comes at 5.1 s. In between this is negative, and the
  // clamps below keep diamond and arrow at 0. At 5.25 s it is 0.15: half the diamond's strength
  // and 0.3 of the arrow.
  float sinceOrder = t - (t < 4.8f ? 3.1f : 5.1f);
  bool isSelected = t.Within(1.1f, 6.6f);

  d.Tiles(b);
  // The tiles are written out by hand: those within two steps of Sakor on (2, 1) that lie on the
  // board. They must change when he moves.
  if (isSelected)
    for (auto tile : Tiles{{1, 1}, {3, 1}, {2, 0}, {2, 2}, {1, 0}, {3, 2}, {1, 2}, {3, 0}, {2, 3}, {4, 1}, {0, 1}})
      d.Dia(Format("reach{0}_{1}", tile.X, tile.Y), b, b.P(tile), Cyan, 0.35f * t.Seg(1.1f, 1.5f));
  d.Dia("target", b, target, GoldText, 0.95f * Clamp01(sinceOrder / 0.3f), 0.62f, true);
  d.Unit("wakz", "wakz", b, b.P(4, 3), redTeam);
  d.Unit("sakor", "sakor", b, sakor, blueTeam, {.ring = isSelected});
  d.Arrow("arrow", sakor, target, Clamp01(2 * sinceOrder));
  if (mini) return;

  d.Cursor("cursor", PointerPlace(d, t, Up(b, sakor, 0.45f) + Vec2{8, 0}, first, second), ClickRipple(t));
  Vec2 keys{d.W() / 2, 0.14f * d.H()};
  d.Key("esc", keys - Vec2{70, 0}, Upper(Loc::TOr("lesson.key.esc", "Échap")), t.Shown(6.4f, 6.7f, 8.4f, 8.8f));
  d.Key("rclick", keys + Vec2{40, 0}, Upper(Loc::TOr("lesson.key.rightclick", "Clic droit")),
        t.Shown(6.55f, 6.85f, 8.4f, 8.8f));
}

}  // namespace features::preview_scene
