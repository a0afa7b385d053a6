// Sakor goes through four states, two seconds each.

#include "features/lessons/previews/scene_words.h"

namespace features::preview_scene {

namespace {

// The order is that of the table below, which is read by these values. StateCount stays last, so
// that it gives their number.
enum ShownState { Immobile, Silence, Frozen, Shielded, StateCount };

constexpr struct {
  const char *key, *fr;
  Color color;
} states[] = {{"lesson.preview.st1", "Immobile", Rgb(0xE0A34A)},
              {"lesson.preview.st2", "Silence", Rgb(0xB48CF0)},
              {"lesson.preview.st3", "Gelé", Cyan},
              {"lesson.preview.st4", "Bouclier", Rgb(0x7FB2FF)}};

std::string NameOf(int state) { return Upper(Loc::TOr(states[state].key, states[state].fr)); }

// The tiles are the four beside Sakor on (2, 1), written by hand. Each cross is two strokes
// through the middle of its tile, and everything fades with k.
void CrossOutSteps(LessonDiorama& d, const Board& b, float k) {
  const Color red{1, 0.42f, 0.36f, k};
  const Vec2 falling{0.12f * b.Tw, 0.25f * b.Th}, rising{falling.x, -falling.y};
  for (auto tile : Tiles{{1, 1}, {3, 1}, {2, 0}, {2, 2}}) {
    Vec2 p = b.P(tile);
    d.Dia(Format("no{0}{1}", tile.X, tile.Y), b, p, Rgb(0xE0584A), 0.35f * k);
    d.Line(Format("x1{0}{1}", tile.X, tile.Y), p - falling, p + falling, 1, red);
    d.Line(Format("x2{0}{1}", tile.X, tile.Y), p + rising, p - rising, 1, red);
  }
}

void DrawIcon(LessonDiorama& d, Vec2 at, float radius, int state, float k) {
  d.Sprite("iconbg", nullptr, at, Vec2{2, 2} * radius, Night.WithAlpha(k), 45);
  // The icon is the first letter of the translated name. The cut goes by UTF-16 units because a
  // letter such as É takes more than one byte in UTF-8.
  d.Text("icon", at, base::CutToUtf16(NameOf(state), 1), states[state].color, 1.2f * radius, k);
}

void DrawPanel(LessonDiorama& d, int state, float k) {
  constexpr float y = 46;
  float width = std::min(0.46f * d.W(), 360.0f), right = d.W() - 20;
  bool isSilent = state == Silence;
  d.Rect("panel", {right - width / 2, y}, {width, 56}, Night.WithAlpha(0.95f), Rgb(0xB8913F));
  for (int slot = 0; slot < 3; ++slot) {
    // Counted from the right edge inwards, so the last slot keeps its place at any width. With a
    // scene 800 wide the right edge is 780, and the slots stand at 658, 704 and 750.
    Vec2 at{right - 30 - (2 - slot) * 46, y}, slash{14, -14};
    d.Rect(Format("slot{0}", slot), at, {38, 38}, Rgb(isSilent ? 0x252C48 : 0x2B3F86),
           isSilent ? Rgb(0x4A5070) : GoldText);
    if (isSilent) d.Line(Format("slash{0}", slot), at - slash, at + slash, 1, {0.7f, 0.55f, 0.94f, k}, 3);
  }
  // The name never goes below 0.35, so the panel is not left blank between two states, when k is
  // 0.
  d.Text("stname", {right - width + 80, y}, NameOf(state), states[state].color, 20, std::max(0.35f, k));
}

}  // namespace

void DrawStates(LessonDiorama& d, Moment t, bool mini) {
  Board b = d.MakeBoard(5, 4, 0, mini ? 0.03f : -0.06f, 0.9f, mini ? 0.8f : 0.68f);
  // At 5 s this gives 2, the frozen state. From 8 s on the remainder starts again with the first,
  // so the index stays within the table.
  int state = static_cast<int>(t / 2) % StateCount;
  // Starts anew with each state: at 5.9 s the state is 1.9 s old and k is 0.4. As k is 0 at the
  // change, the parts that fade with it swap unseen; the tint and the slots change at once.
  float k = Moment{std::fmod(t.seconds, 2.0f)}.Shown(0, 0.25f, 1.75f, 2);
  Vec2 sakor = b.P(2, 1);

  d.Tiles(b);
  if (state == Immobile) CrossOutSteps(d, b, k);
  d.Unit("sakor", "sakor", b, sakor, blueTeam,
         {.dir = "South", .ring = true, .tint = state == Frozen ? Frost : Color{}});
  d.Unit("wakz", "wakz", b, b.P(4, 3), redTeam);
  if (state == Frozen && k > 0)
    d.Sprite("ice", d.DiamondFill(), Up(b, sakor, 0.45f), Vec2{0.7f, 1} * b.Tw, {0.67f, 0.88f, 1, 0.45f * k});
  if (state == Shielded) DrawShield(d, b, sakor, 0.3f * k);
  DrawIcon(d, Up(b, sakor, 1.25f), std::max(9.0f, 0.13f * b.Tw), state, k);
  if (!mini) DrawPanel(d, state, k);
}

}  // namespace features::preview_scene
