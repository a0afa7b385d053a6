#pragma once
// A small board drawn inside a rectangle of the interface. Each frame names all that is to be seen, from back to front:
//
//   diorama.BeginFrame();
//   LessonDiorama::Board board = diorama.MakeBoard(6, 4);
//   diorama.Tiles(board);
//   diorama.Unit("sakor", "sakor", board, board.P(2, 1), 0, {.ring = true});
//   diorama.EndFrame();
//
// A key names one prop for good. Places count from the upper left corner, y downwards. `k` runs from 0, where nothing
// is drawn, to 1.

#include <map>

#include "core/model/position.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "features/lessons/model/arena_lessons_config_so.h"

namespace features {

struct DioramaUnitLook {
  float alpha = 1;
  std::string_view dir;  // none: towards the other team
  bool gray = false;
  float lift = 0;
  bool ring = false;  // it is selected
  Color tint;
};

class LessonDiorama : public Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr std::string_view attribute = "lessonDiorama";
  using Name = const std::string&;

  struct Board {
    float Tw = 0, Th = 0;  // of one tile
    float Ox = 0, Oy = 0;  // the middle of the top one
    int Cols = 0, Rows = 0;
    Vec2 P(int x, int y) const { return {Ox + (x - y) * Tw / 2, Oy + (x + y) * Th / 2}; }
    Vec2 P(core::Position tile) const { return P(tile.X, tile.Y); }
  };

  void Init(Ref<ArenaLessonsConfigSO> config) { _cfg = config; }
  float W() const { return transform().Size().x; }
  float H() const { return transform().Size().y; }
  Ref<engine::Sprite> Hex() const { return _cfg ? _cfg->hexSprite : nullptr; }
  Ref<engine::Sprite> DiamondFill() const { return _cfg ? _cfg->diamondFillSprite : nullptr; }

  void BeginFrame();
  void EndFrame();

  // --- the board; shifts and room are parts of the rectangle ---
  Board MakeBoard(int cols, int rows, float dx = 0, float dy = 0, float wf = 0.9f, float hf = 0.78f) const;
  void Tiles(const Board& b, std::initializer_list<core::Position> energy = {});
  void Dia(Name key, const Board& b, Vec2 p, Color color, float alpha, float scale = 0.78f, bool outline = false);
  void Unit(Name key, base::Name pawnId, const Board& b, Vec2 p, int team, const DioramaUnitLook& look = {});

  // --- what happens on it ---
  void Smoke(Name key, const Board& b, Vec2 p, float k, float seed = 1);
  void Shards(Name key, Vec2 at, float k, Color color);
  void Orb(Name key, Vec2 at, float r, float k);
  void Line(Name key, Vec2 a, Vec2 b, float k, Color color, float thickness = 4, float from = 0);
  void Arrow(Name key, Vec2 a, Vec2 b, float k);
  void Cursor(Name key, Vec2 at, float click);

  // --- words ---
  void Text(Name key, Vec2 at, std::string_view text, Color color, float size, float alpha = 1, bool stroke = false);
  void Label(Name key, Vec2 at, std::string_view text, Color color, float size, float k);
  void Badge(Name key, Vec2 at, std::string value, Color color, float k, float size, std::string_view sub = {});
  void Key(Name key, Vec2 at, std::string_view text, float k);

  // --- plain shapes ---
  void Rect(Name key, Vec2 center, Vec2 size, Color color, std::optional<Color> outline = {});
  Picture& Sprite(Name key, Ref<engine::Sprite> sprite, Vec2 center, Vec2 size, Color color, float angle = 0);

 private:
  struct Prop {
    Object* Rt = nullptr;
    std::string Anim;
    float SkelScaleRef = 0;  // the height of its figure, once that is measured
    int Frame = 0, Age = 0;
  };

  Prop& Get(Name key);
  void Tile(Name key, const Board& b, Vec2 p, Ref<engine::Sprite> sprite);
  void Figure(Prop& prop, Ref<engine::SkeletonAsset> skeleton, std::string_view facing, Color color, float height);

  std::map<std::string, Prop> _props;
  std::vector<Prop*> _order;
  Ref<ArenaLessonsConfigSO> _cfg;
  int _frame = 0;
};

}  // namespace features
