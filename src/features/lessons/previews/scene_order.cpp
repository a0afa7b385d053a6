// One turn, phase by phase: moves, a swap, a duel, a bolt, an aura.

#include <numbers>

#include "features/lessons/previews/scene_words.h"

namespace features::preview_scene {

static void DrawPhaseBar(LessonDiorama& d, Moment t) {
  // The times must keep to those of the drawing functions below: the swap starts at 1.9 s, the
  // smoke of the duel at 3.4 s, the bolt at 5.1 s and the aura at 7.7 s, each within its phase.
  constexpr struct {
    float begins;
    const char *key, *fr;
  } phases[] = {{0, "lesson.preview.ph1", "Déplacements"}, {1.6f, "lesson.preview.ph2", "Avant duel"},
                {3.3f, "lesson.preview.ph3", "Duel 1"},    {4.9f, "lesson.preview.ph4", "Sorts"},
                {6.4f, "lesson.preview.ph5", "Duel 2"},    {7.6f, "lesson.preview.ph6", "Auras"}};
  constexpr int count = std::size(phases);
  constexpr float gap = 5;
  // The gaps come off before the width is shared out. With a width of 1000 the bar takes 820, and
  // a cell gets (820 - 25) / 6 = 132.5.
  float width = std::min(0.92f * d.W(), 820.0f), cell = (width - (count - 1) * gap) / count;
  for (int i = 0; i < count; ++i) {
    // The last phase has no successor, so it is never past, and the test of the count keeps the
    // read of the next entry within the table. At 2 s the first cell is past, the second is gold
    // and the rest are to come.
    bool isToCome = t < phases[i].begins, isPast = i + 1 < count && t >= phases[i + 1].begins;
    Vec2 at{(d.W() - width) / 2 + i * (cell + gap) + cell / 2, 37};
    d.Rect(Format("ph{0}", i), at, {cell, 30}, isToCome ? Rgb(0x141E48, 235) : isPast ? Rgb(0x3A3420, 235) : Gold);
    d.Text(Format("pht{0}", i), at, Format("{0}  {1}", i + 1, Upper(Loc::TOr(phases[i].key, phases[i].fr))),
           Rgb(isToCome ? 0x8A93BB
               : isPast ? 0xB89A5A
                        : 0x231806),
           14);
  }
}

static void DrawAura(LessonDiorama& d, const Board& b, Moment t) {
  float aura = t.Seg(7.7f, 8.6f);
  if (aura > 0)
    for (auto tile : Tiles{{4, 0}, {6, 0}, {5, 1}, {6, 1}, {4, 1}})
      d.Dia(Format("aura{0}{1}", tile.X, tile.Y), b, b.P(tile), Cyan, 0.45f * (1 - aura) + 0.12f);
  d.Unit("jeel", "jeel", b, b.P(5, 0), blueTeam);
  d.Unit("rtio", "tioo", b, b.P(6, 1), redTeam, {.alpha = 1 - t.Seg(8, 8.4f), .tint = aura > 0 ? Frost : Color{}});
}

static void DrawSwap(LessonDiorama& d, const Board& b, Moment t, Vec2 duel) {
  // The sine is 0 at both ends and 1 halfway, so the hop leaves and lands on the ground: at 2.3 s
  // the swap is at 0.5 and the hop at its full 0.3 of a tile.
  float swap = t.Eased(1.9f, 2.7f), hop = 0.3f * std::sin(std::numbers::pi_v<float> * swap);
  // Wakz is not faded but dropped at 4.4 s, the moment the red shards of DrawFirstDuel burst over
  // his tile.
  if (t <= 4.4f) d.Unit("rwakz", "wakz", b, duel, redTeam, {.alpha = t > 3.4f ? 0.6f : 1});
  // The swap moves both by one tile width sideways, not from tile to tile. It counts on (2, 3) and
  // (3, 2) lying that far apart at one height on the screen.
  d.Unit("rsakor", "sakor", b, Up(b, duel, 0, -swap), redTeam);
  d.Unit("shark", "shark", b, Up(b, b.P(2, 3), hop, swap), blueTeam, {.alpha = t.Within(3.4f, 4.5f) ? 0.6f : 1});
}

static void DrawFirstDuel(LessonDiorama& d, const Board& b, Moment t, Vec2 duel, bool mini) {
  float scores = t.Shown(3.6f, 3.8f, 4.4f, 4.6f), size = std::max(mini ? 9.0f : 15.0f, 0.2f * b.Tw);
  d.Smoke("smoke", b, duel, t.Shown(3.4f, 3.7f, 4.3f, 4.6f));
  d.Badge("b1", Up(b, duel, 1.1f, -0.32f), "4", Blue, scores, size);
  d.Badge("b2", Up(b, duel, 1.1f, 0.32f), "1", Red, scores, size);
  d.Shards("sh1", Up(b, duel, 0.4f), t.Seg(4.4f, 5), Red);
}

void DrawOrder(LessonDiorama& d, Moment t, bool mini) {
  Board b = d.MakeBoard(7, 4, 0, mini ? 0.02f : 0.05f, 0.9f, mini ? 0.8f : 0.7f);
  float walk = t.Eased(0.2f, 1.3f);
  // Worked out here because the bolt, the shards and the shield must follow these two as they
  // walk.
  Vec2 duel = b.P(3, 2), tioo = Lerp(b.P(6, 2), b.P(4, 2), walk), narkuss = Lerp(b.P(0, 1), b.P(2, 1), walk);

  d.Tiles(b);
  DrawAura(d, b, t);
  DrawSwap(d, b, t, duel);
  // This Tioo and the one in the aura are two units, so they need names of their own.
  d.Unit("rtio2", "tioo", b, tioo, redTeam, {.alpha = 1 - t.Seg(5.8f, 6.2f), .gray = t > 5.8f});
  d.Unit("narkuss", "narkuss", b, narkuss, blueTeam);
  DrawFirstDuel(d, b, t, duel, mini);
  // The tail trails the head by 0.35 of the way: at 5.45 s the bolt reaches from 0.15 to 0.5. It
  // ends at 5.8 s, when Tioo turns gray and the shards start.
  if (float bolt = t.Seg(5.1f, 5.8f); bolt < 1)
    d.Line("bolt", Up(b, narkuss, 0.5f), Up(b, tioo, 0.5f), bolt, Rgb(0xFFE7A0), 5, bolt - 0.35f);
  d.Shards("sh2", Up(b, tioo, 0.4f), t.Seg(5.8f, 6.5f), Red);
  if (float shield = t.Shown(1.7f, 2, 6.2f, 6.5f); shield > 0) DrawShield(d, b, narkuss, 0.28f * shield);
  if (!mini) DrawPhaseBar(d, t);
}

}  // namespace features::preview_scene
