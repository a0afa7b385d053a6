/*
 * Lets callers describe a small board anew each frame while the objects behind it live on. The
 * drawing methods reach Get, which finds or makes the prop of a key, stamps it with the current
 * frame and lists it in _order; EndFrame hides what has no fresh stamp and sorts the rest as
 * drawn. Because props keep their state between frames, each method rewrites whatever an earlier
 * call may have left different. MakeBoard works out the measures that the tile and unit methods
 * share.
 */
#include "features/lessons/previews/lesson_diorama.h"

#include <algorithm>
#include <numbers>

#include "base/maths.h"
#include "base/text.h"
#include "engine/ui/mesh_effects.h"
#include "ui/style/rgb.h"

namespace features {
namespace {

using base::Clamp01, base::Format, ui::Rgb;

constexpr Color markerGold = Rgb(0xF0CF7A), keyGold{0.94f, 0.81f, 0.48f}, night{0.047f, 0.078f, 0.2f};
constexpr float tileFlatness = 0.442f, degrees = 180 / std::numbers::pi_v<float>;

// Places count downwards but the engine's y grows upwards, hence the minus. Without a size the
// prop keeps its own, as Unit needs for figures.
void Place(Object& prop, Vec2 at, std::optional<Vec2> size = {}, float angle = 0) {
  engine::SetPosition(prop, {at.x, -at.y});
  if (size) engine::SetSize(prop, *size);
  engine::SetAngle(prop, angle);
}

template <class Shown>
Shown& GraphicOf(Object& prop) {
  Shown& graphic = prop.GetOrAdd<Shown>();
  graphic.isPointerTarget = false;
  return graphic;
}

void Surround(Picture& shape, Color color, Vec2 distance) {
  auto& outline = GraphicOf<engine::Outline>(shape.object());
  outline.SetEnabled(true);
  outline.color = color;
  outline.distance = distance;
}

// Ignores case. For East, idle_east wins at once; else the first name such as idle2_east; else one
// such as lv2_east_idle, which a later lv1_east_idle replaces. The result is a view into data, not
// into the lowered copy, and is empty if nothing fits.
std::string_view IdleFacing(const engine::SkeletonData& data, std::string_view facing) {
  std::string end = base::Lower(facing);
  std::string_view loose, ofLevel;
  for (const engine::Animation& animation : data.animations) {
    std::string name = base::Lower(animation.name);
    if (name == "idle_" + end) return animation.name;
    if (loose.empty() && name.starts_with("idle") && name.ends_with(end)) loose = animation.name;
    if (name.ends_with("_" + end + "_idle") && (ofLevel.empty() || name.starts_with("lv1"))) ofLevel = animation.name;
  }
  return loose.empty() ? ofLevel : loose;
}

void Face(engine::SkeletonGraphic& figure, std::string_view facing) {
  std::string_view idle = IdleFacing(*figure.skeleton->Data(), facing);
  if (!idle.empty()) engine::Play(figure, idle, true);
}

}  // namespace

// --- props ------------------------------------------------------------------------------------------------------

void LessonDiorama::BeginFrame() {
  ++_frame;
  _order.clear();
}

void LessonDiorama::EndFrame() {
  // Hidden rather than destroyed, so a prop that returns still has its figure and measured scale.
  for (auto& [key, prop] : _props)
    if (prop.Frame != _frame) prop.Rt->SetActive(false);
  // Going upwards, each move leaves the places already filled as they are.
  for (std::size_t i = 0; i < _order.size(); ++i)
    if (_order[i]->Rt->SiblingIndex() != i) _order[i]->Rt->SetSiblingIndex(i);
}

LessonDiorama::Prop& LessonDiorama::Get(Name key) {
  // A map never moves its entries, so the addresses in _order stay valid while new keys are added.
  Prop& prop = _props[key];
  if (!prop.Rt) {
    prop.Rt = &object().AddChild(key);
    prop.Rt->transform().SetAnchors({0, 1}, {0, 1});
  }
  prop.Frame = _frame;
  prop.Rt->SetActive(true);
  _order.push_back(&prop);
  return prop;
}

Picture& LessonDiorama::Sprite(Name key, Ref<engine::Sprite> sprite, Vec2 center, Vec2 size, Color color, float angle) {
  Picture& picture = GraphicOf<Picture>(*Get(key).Rt);
  picture.sprite = sprite;
  picture.color = color;
  Place(picture.object(), center, size, angle);
  return picture;
}

void LessonDiorama::Rect(Name key, Vec2 center, Vec2 size, Color color, std::optional<Color> outline) {
  Picture& shape = Sprite(key, nullptr, center, size, color);
  // The prop may still carry an outline from an earlier frame.
  if (outline) Surround(shape, *outline, {2, -2});
  else if (auto* earlier = shape.object().Get<engine::Outline>()) earlier->SetEnabled(false);
}

// --- the board --------------------------------------------------------------------------------------------------

LessonDiorama::Board LessonDiorama::MakeBoard(int cols, int rows, float dx, float dy, float wf, float hf) const {
  // The board spans half a tile's width for each column and row: 6 by 4 is 5 widths across.
  float across = (cols + rows) / 2.0f;
  // The tighter side decides. In 400 by 240 with the default parts, 6 by 4 gives min(360 / 5,
  // 187.2 / 2.51) = 72 wide and about 31.8 high.
  float width = std::min(W() * wf / across, H() * hf / (tileFlatness * across + 0.3f)), height = tileFlatness * width;
  // Ox and Oy are the middle of tile 0,0, set back so that the whole board is centred: here 200 -
  // 72 * 2 / 4 = 164, which leaves 20 free on both sides.
  return {.Tw = width,
          .Th = height,
          .Ox = W() / 2 + W() * dx - width * (cols - rows) / 4,
          .Oy = H() / 2 + H() * dy - height * (cols + rows - 2) / 4,
          .Cols = cols,
          .Rows = rows};
}

void LessonDiorama::Tiles(const Board& b, std::initializer_list<core::Position> energy) {
  // Diagonals run from back to front, so nearer tiles cover the sides of those behind them; their
  // parity also makes the checkerboard.
  for (int diagonal = 0; diagonal < b.Rows + b.Cols; ++diagonal)
    for (int y = 0; y < b.Rows; ++y) {
      int x = diagonal - y;
      if (x < 0 || x >= b.Cols) continue;
      Ref<engine::Sprite> plain = diagonal % 2 ? _cfg->tileDark : _cfg->tileLight;
      bool pays = std::ranges::count(energy, core::Position{x, y});
      Tile(Format("t{0}_{1}", x, y), b, b.P(x, y), pays ? _cfg->tileEnergy : plain);
    }
}

// A tile's side hangs below its face.
void LessonDiorama::Tile(Name key, const Board& b, Vec2 p, Ref<engine::Sprite> sprite) {
  float height = b.Tw * (sprite ? sprite->size.y / sprite->size.x : 0.54f);
  // Moved down so that the face, not the whole picture, is centred on p: at 0.54 widths high, the
  // top lies 0.27 - 0.049 = 0.221 widths above p, half of tileFlatness.
  Sprite(key, sprite, {p.x, p.y + 0.09f * height}, {b.Tw, height}, {});
}

void LessonDiorama::Dia(Name key, const Board& b, Vec2 p, Color color, float alpha, float scale, bool outline) {
  if (alpha <= 0) return;
  Sprite(key, outline ? _cfg->diamondSprite : _cfg->diamondFillSprite, p, Vec2{b.Tw, b.Th} * scale,
         color.WithAlpha(color.a * Clamp01(alpha)));
}

void LessonDiorama::Unit(Name key, base::Name pawnId, const Board& b, Vec2 p, int team, const DioramaUnitLook& look) {
  if (look.alpha <= 0) return;
  Color side = Rgb(team == 0 ? 0x4F8FE0 : 0xD9544A);
  Dia(key + ":ring", b, p, side, 0.55f * look.alpha, 0.62f, true);
  Dia(key + ":base", b, p, side.WithAlpha(0.28f), look.alpha, 0.62f);
  if (look.ring) Dia(key + ":sel", b, p, markerGold, look.alpha, 0.9f, true);

  Ref<engine::SkeletonAsset> skeleton = _cfg->SkeletonFor(pawnId);
  // Without a skeleton the unit is shown by its diamonds alone.
  if (!skeleton || !skeleton->Data()) return;
  Prop& prop = Get(key);
  std::string_view facing = !look.dir.empty() ? look.dir : team == 0 ? "East" : "West";
  Color color = look.gray ? Color{0.55f, 0.55f, 0.6f} : look.tint;
  Figure(prop, skeleton, facing, color.WithAlpha(look.alpha), 0.8f * b.Tw);
  // Must leave out the size, which Figure has set. Lift is subtracted because y runs downwards.
  Place(*prop.Rt, {p.x, p.y + 0.08f * b.Th - look.lift});
}

void LessonDiorama::Figure(Prop& prop, Ref<engine::SkeletonAsset> skeleton, std::string_view facing, Color color,
                           float height) {
  constexpr int drawsToSettle = 3;  // into its idle pose, in which it is measured
  constexpr float unseen = 0.0001f;
  auto& figure = GraphicOf<engine::SkeletonGraphic>(*prop.Rt);
  // The skeleton is set only once, so a key cannot change to another unit later.
  if (!figure.skeleton) {
    figure.material = _cfg->skeletonGraphicMaterial;
    prop.Rt->transform().SetPivot({0.5f, 0});
    engine::SetSize(figure, {10, 10});
    SetSkeletonData(figure, skeleton, {});
  }
  // Only a change of facing starts an animation; doing so in each frame would hold it at its
  // beginning.
  if (prop.Anim != facing) Face(figure, prop.Anim = facing);
  figure.color = color;
  // Age counts draws, so the fourth is the first to measure. A height of 1 or less is not accepted
  // and is tried again at the next draw.
  if (++prop.Age > drawsToSettle && prop.SkelScaleRef <= 0)
    if (float measured = figure.PoseBounds().height; measured > 1) prop.SkelScaleRef = measured;
  // Until it is measured the figure is drawn too small to see. Later, a pose 300 high on a tile 72
  // wide gets 57.6 / 300 = 0.192.
  engine::SetScale(figure, prop.SkelScaleRef > 0 ? height / prop.SkelScaleRef : unseen);
}

// --- what happens on it -----------------------------------------------------------------------------------------

void LessonDiorama::Smoke(Name key, const Board& b, Vec2 p, float k, float seed) {
  constexpr Color greys[] = {Rgb(0xD9DCEA), Rgb(0xA9B0CC), Rgb(0xC2C7DC)};
  if (k <= 0) return;
  // Nothing here is random: the same seed and k give the same cloud, so it does not flicker when
  // redrawn. Puffs drift outwards and swell with k, and reach full opacity at k = 0.5.
  for (int i = 0; i < 11; ++i) {
    float angle = 0.62f * i + seed;
    Vec2 away{std::cos(angle) * b.Tw * 0.24f * k, std::sin(angle) * b.Th * 0.4f * k - 0.28f * b.Tw};
    float diameter = 2 * (0.8f * k + 0.5f) * (0.13f + 0.05f * std::sin(1.7f * i + seed)) * b.Tw;
    Sprite(Format("{0}:{1}", key, i), Hex(), p + away, {diameter, diameter},
           greys[i % 3].WithAlpha(0.7f * Clamp01(2 * k)));
  }
}

void LessonDiorama::Shards(Name key, Vec2 at, float k, Color color) {
  constexpr int count = 9;
  // Unlike most effects this one is also gone at 1, having flown from 8 to 52 units away while
  // fading.
  if (k <= 0 || k >= 1) return;
  for (int i = 0; i < count; ++i) {
    float angle = i * 2 * std::numbers::pi_v<float> / count + 0.3f;
    Vec2 away = Vec2{std::cos(angle), 0.7f * std::sin(angle)} * (44 * k + 8);
    Sprite(Format("{0}:{1}", key, i), nullptr, at + away, {10, 4}, color.WithAlpha(1 - k), (3 * k + angle) * degrees);
  }
}

void LessonDiorama::Orb(Name key, Vec2 at, float r, float k) {
  if (k > 0) Sprite(key, DiamondFill(), at, {2 * r, 2.6f * r}, {0.47f, 0.82f, 1, Clamp01(k)});
}

void LessonDiorama::Line(Name key, Vec2 a, Vec2 b, float k, Color color, float thickness, float from) {
  Vec2 head = base::Lerp(a, b, k), tail = base::Lerp(a, b, from), way = head - tail;
  // Too short a line has no dependable direction.
  if (k <= 0 || way.Length() < 0.5f) return;
  // The bar lies between both ends and is turned to match; way.y is negated because the engine's
  // angles assume y upwards. From 0,0 to 100,100 gives -45 degrees.
  Sprite(key, nullptr, (head + tail) / 2, {way.Length(), thickness}, color, std::atan2(-way.y, way.x) * degrees);
}

void LessonDiorama::Arrow(Name key, Vec2 a, Vec2 b, float k) {
  if (k <= 0) return;
  Line(key, a, b, base::Smoothstep(k), markerGold);
  // Uses the same eased k as the shaft, so the head stays on its tip.
  Sprite(key + ":head", DiamondFill(), base::Lerp(a, b, base::Smoothstep(k)), {16, 12}, markerGold);
}

void LessonDiorama::Cursor(Name key, Vec2 at, float click) {
  // The ripple exists only during a click: halfway it is 40 by 24 at half opacity.
  if (click > 0 && click < 1)
    Sprite(key + ":ripple", _cfg->diamondSprite, at, {20 + 40 * click, 12 + 24 * click}, keyGold.WithAlpha(1 - click));
  // The offset puts the picture's upper left corner 3 left of and 2 above the point, so its tip
  // points there.
  Sprite(key, _cfg->cursorSprite, at + Vec2{8, 12}, {22, 28}, {}).keepsAspect = true;
}

// --- words ------------------------------------------------------------------------------------------------------

void LessonDiorama::Text(Name key, Vec2 at, std::string_view text, Color color, float size, float alpha, bool stroke) {
  auto& label = GraphicOf<engine::Text>(*Get(key).Rt);
  label.font = _cfg->titleFont;
  label.align = engine::Align::Center;
  label.wrap = false;
  label.text = text;
  label.size = size;
  label.color = color.WithAlpha(color.a * alpha);
  label.outlineWidth = stroke ? 0.25f : 0;
  label.outlineColor = Rgb(0x070B1E, 230);
  Place(label.object(), at, Vec2{400, 1.6f * size});
}

void LessonDiorama::Label(Name key, Vec2 at, std::string_view text, Color color, float size, float k) {
  if (k > 0) Text(key, at, text, color, size, Clamp01(k), true);
}

void LessonDiorama::Badge(Name key, Vec2 at, std::string value, Color color, float k, float size,
                          std::string_view sub) {
  if (k <= 0) return;
  k = Clamp01(k);
  // Grows from 0.6 of its size to all of it; k is clamped first, so it stops there.
  size *= 0.6f + 0.4f * base::Smoothstep(k);
  Rect(key + ":bg", at, Vec2{sub.empty() ? 1.3f : 2.1f, 1.1f} * size, night.WithAlpha(0.95f * k), color.WithAlpha(k));
  if (!sub.empty()) value = Format("<size=55%>{0}</size> {1}", sub, value);
  Text(key + ":t", at, value, color, 0.72f * size, k);
}

void LessonDiorama::Key(Name key, Vec2 at, std::string_view text, float k) {
  if (k <= 0) return;
  k = Clamp01(k);
  // Six characters need 11 * 6 + 22 = 88; four would need 66 and get the minimum of 70.
  float width = std::max(70.0f, 11.0f * base::Utf16Length(text) + 22);
  Surround(Sprite(key + ":bg", nullptr, at, {width, 26}, night.WithAlpha(0.95f * k)), keyGold.WithAlpha(k), {1, -1});
  Text(key + ":t", at, text, markerGold, 15, k);
}

}  // namespace features
