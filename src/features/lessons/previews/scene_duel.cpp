// Two walk onto one tile, and the higher score stays. Then two equals meet, and both fall.

#include "features/lessons/previews/scene_words.h"

namespace features::preview_scene {

// Only the effects of the tie wait for this moment. Narkuss and Jiraya stand on the board from the
// start, and from here Narkuss makes room by a tenth of a tile.
constexpr float tieBegins = 5.4f;

static void DrawEquals(LessonDiorama& d, const Board& b, Moment t, Vec2 tile) {
  // One fall serves both, so neither outlasts the other. Gray comes at once when the fall leaves
  // 0, while alpha goes down slowly: at 7.25 s both are gray at half strength.
  float fall = t.Seg(7, 7.5f);
  DioramaUnitLook look{.alpha = 1 - fall, .gray = fall > 0};
  d.Unit("narkuss", "narkuss", b, t > tieBegins ? Up(b, tile, 0, -0.1f) : tile, blueTeam, look);
  d.Unit("jiraya", "jiraya", b, Lerp(b.P(5, 2), Up(b, tile, 0, 0.12f), t.Eased(5.6f, 6.1f)), redTeam, look);
}

static void DrawVictory(LessonDiorama& d, const Board& b, Moment t, Vec2 tile, float badgeSize, bool mini) {
  // Both are drawn at 0.6 while the smoke is about. The fall multiplies into that for Wakz alone,
  // so Sakor is whole again from 4.4 s and Wakz is gone at 4.9 s.
  float walk = t.Eased(0.3f, 1.5f), alpha = t.Within(1.6f, 4.4f) ? 0.6f : 1, fall = t.Seg(4.3f, 4.9f);
  Vec2 wakz = Lerp(b.P(5, 1), Up(b, tile, 0, 0.14f), walk);
  d.Unit("sakor", "sakor", b, Lerp(b.P(0, 1), Up(b, tile, 0, -0.12f), walk), blueTeam, {.alpha = alpha});
  d.Unit("wakz", "wakz", b, wakz, redTeam, {.alpha = (1 - fall) * alpha, .gray = fall > 0, .lift = 14 * fall});
  d.Smoke("smoke", b, tile, t.Shown(1.5f, 1.9f, 4.2f, 4.5f), t / 2);

  std::string word = mini ? "" : Loc::TOr("lesson.preview.duelword", "DUEL");
  d.Badge("b1", Up(b, tile, 1.2f, -0.5f), "2", Blue, t.Shown(2.2f, 2.5f, 4.4f, 4.7f), badgeSize, word);
  d.Badge("b2", Up(b, tile, 1.2f, 0.5f), "1", Red, t.Shown(2.3f, 2.6f, 4.4f, 4.7f), badgeSize, word);
  if (!mini)
    d.Label("gt", Up(b, tile, 1.65f), "2 > 1", GoldText, std::max(18.0f, 0.26f * b.Tw), t.Shown(3, 3.3f, 4.3f, 4.6f));
  // Bound to the place of Wakz and to the start of his fall, so that the burst comes from the
  // loser and not from the middle of the tile.
  d.Shards("sh1", Up(b, wakz, 0.4f), t.Seg(4.3f, 5.1f), Red);
}

static void DrawTie(LessonDiorama& d, const Board& b, Moment t, Vec2 tile, float badgeSize, bool mini) {
  float scores = t.Shown(6.3f, 6.5f, 7.2f, 7.5f);
  d.Smoke("smoke2", b, tile, t.Shown(6.1f, 6.3f, 6.9f, 7.1f), 2);
  d.Badge("b3", Up(b, tile, 1.15f, -0.38f), "2", Blue, scores, badgeSize);
  d.Badge("b4", Up(b, tile, 1.15f, 0.38f), "2", Red, scores, badgeSize);
  if (!mini)
    d.Label("tie", Up(b, tile, 1.6f), Loc::TOr("lesson.preview.tieword", "ÉGALITÉ"), Cream,
            std::max(14.0f, 0.2f * b.Tw), t.Shown(6.5f, 6.7f, 7.4f, 7.7f));
  d.Shards("sh2", Up(b, tile, 0.4f), t.Seg(7, 7.8f), Rgb(0x9FB3E6));
}

void DrawDuel(LessonDiorama& d, Moment t, bool mini) {
  Board b = d.MakeBoard(6, 3, 0, 0.05f);
  Vec2 first = b.P(2, 1), second = b.P(4, 0);
  // A quarter of a tile, with a floor to stay readable: tiles 60 wide give 15, which a miniature
  // keeps and the full scene raises to 20.
  float badgeSize = std::max(mini ? 11.0f : 20.0f, 0.25f * b.Tw);
  d.Tiles(b);
  d.Dia("duel", b, first, Gold, 0.4f * t.Shown(0.2f, 1.4f, 4.6f, 5));
  DrawEquals(d, b, t, second);
  DrawVictory(d, b, t, first, badgeSize, mini);
  // Nothing in the tie shows before 6.1 s, so the check only spares calls. The badges shrink
  // because they stand closer together, 0.38 of a tile from the middle instead of 0.5.
  if (t > tieBegins) DrawTie(d, b, t, second, 0.85f * badgeSize, mini);
}

}  // namespace features::preview_scene
