/*
 * Paints overviews of figures into PNG files: a table of looks, strips of animation moments, and a
 * board with figures standing on it. Each writer reads its figures from the asset folders, fills a
 * surface with a paper colour, draws with DrawFigure and saves at the end. Both strip writers only
 * choose the animations, zoom and ground, then share DrawStrips. Two kinds of skin meet here: one
 * is given to Paint when a figure is made, the other is the skeleton's skin in a Pose.
 */
#include "sheet.h"

#include "engine/skeleton/rig/skeleton.h"
#include "files.h"
#include "picture_set.h"
#include "stage.h"

namespace art {

namespace {

Context Paper(const Surface& surface, const char* color) {
  Context to = Draw(surface);
  // The text has to be a colour that ParseColor can read. Its alpha is ignored, so the paper is
  // opaque.
  base::Color paper = *base::ParseColor(color);
  cairo_set_source_rgb(to.get(), paper.r, paper.g, paper.b);
  cairo_paint(to.get());
  return to;
}

void Label(cairo_t* to, const std::string& text, double x, double y) {
  cairo_set_source_rgb(to, 0.1, 0.1, 0.2);
  cairo_select_font_face(to, "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
  cairo_set_font_size(to, 16);
  // The point is the left end of the baseline, so text at y lies mostly above it.
  cairo_move_to(to, x, y);
  cairo_show_text(to, text.c_str());
}

std::pair<std::string, std::string> FigureAndSkin(const std::filesystem::path& figures, const std::string& name) {
  // "fox:red" gives "fox" and "red"; without a colon, the first skin listed in the figure's file
  // is taken.
  std::size_t colon = name.find(':');
  if (colon != name.npos) return {name.substr(0, colon), name.substr(colon + 1)};
  return {name, FigureSource::Read(figures, name).file.skins.At(0).first};
}

}  // namespace

void WriteFigureSheet(const std::filesystem::path& figures, const std::vector<std::string>& names,
                      const std::string& file) {
  constexpr int cell = 300, row = 350;
  constexpr float large = 0.62f;
  int height = row * static_cast<int>(names.size());
  // Five large cells take 1500 pixels. The small figures stand at 1545, 1623 and so on up to 1857,
  // within the 420 added here.
  Surface surface = MakeSurface(cell * 5 + 420, height);
  Context to = Paper(surface, "#8CCB5E");
  for (std::size_t i = 0; i < names.size(); ++i) {
    auto [id, skin] = FigureAndSkin(figures, names[i]);
    Figure figure = FigureSource::Read(figures, id).Paint(skin);
    // The feet stand 22 pixels above the lower edge of their row, at 328 in the first.
    float feet = static_cast<float>(row * (i + 1)) - 22;
    struct Look {
      const char *skin, *animation;
    };
    const Look looks[] = {{"default", "pawn_east_IDLE"},
                          {"silver", "pawn_east_IDLE"},
                          {"gold", "pawn_east_IDLE"},
                          {"default", "pawn_north_IDLE"},
                          {"gold", "pawn_north_IDLE"}};
    for (int k = 0; k < 5; ++k) {
      DrawFigure(to.get(), figure, {looks[k].animation, 0, looks[k].skin}, {cell * (k + 0.5f), feet}, large);
      // As small as on the board of a phone: 60 pixels for the body.
      DrawFigure(to.get(), figure, {looks[k].animation, 0, looks[k].skin}, {cell * 5 + 45.f + 78 * k, feet},
                 60 / 450.f);
    }
    // Written after the figures, so the name stays readable where they reach into it.
    Label(to.get(), names[i], 8, row * i + 18);
  }
  WritePng(surface, file);
}

// The ground is how far the origin lies above the lower edge of each row. The animations are
// borrowed and have to outlive the call.
void DrawStrips(const Figure& figure, const std::vector<const engine::Animation*>& shown, std::string_view skin,
                const char* paper, float zoom, float ground, const std::string& file) {
  constexpr int row = 250;
  // Taken from the skeleton before any animation moves it, so wide gestures do not count.
  float width = engine::Skeleton(figure.data).Bounds().width * engine::skeletonPixelsPerUnit * zoom;
  // Wide figures get wider cells and fewer moments: a width of 150 gives cells of 190 and 10
  // moments, 480 gives 500 and 3, and from 880 on it is 900 and 2. At least two are needed, as the
  // time below is divided by moments - 1.
  const int cell = std::clamp(static_cast<int>(width) + 20, 190, 900), moments = std::max(2, 1900 / cell);
  Surface surface = MakeSurface(cell * moments, row * static_cast<int>(shown.size()));
  Context to = Paper(surface, paper);
  for (std::size_t i = 0; i < shown.size(); ++i) {
    float floor = static_cast<float>(row * (i + 1)) - ground;
    cairo_set_source_rgba(to.get(), 0, 0, 0, 0.15);
    cairo_rectangle(to.get(), 0, floor, cell * moments, 2);
    cairo_fill(to.get());
    for (int k = 0; k < moments; ++k) {
      // The first moment is the start and the last one the very end: 10 moments of 0.9 seconds lie
      // 0.1 apart.
      float time = shown[i]->duration * k / (moments - 1);
      cairo_save(to.get());
      cairo_rectangle(to.get(), cell * k, row * i, cell, row);
      // Limbs that reach beyond the cell would otherwise be painted over the neighbouring moments.
      // The restore below lifts the clip again.
      cairo_clip(to.get());
      DrawFigure(to.get(), figure, {shown[i]->name, time, skin}, {cell * (k + 0.5f), floor}, zoom);
      cairo_restore(to.get());
    }
    Label(to.get(), shown[i]->name, 8, row * i + 18);
  }
  WritePng(surface, file);
}

void WriteStrips(const std::filesystem::path& figures, const std::string& name, const std::string& file) {
  auto [id, skin] = FigureAndSkin(figures, name);
  Figure figure = FigureSource::Read(figures, id).Paint(skin);
  std::vector<const engine::Animation*> shown;
  // Having this animation is what marks a pawn. Pawns show their eastern animations without those
  // ending in "_INV"; other figures show everything.
  bool isPawn = figure.data->FindAnimation("pawn_east_IDLE");
  // Taken by reference, since the addresses stored have to point into the figure's own data and
  // not at a copy in the loop.
  for (const engine::Animation& animation : figure.data->animations)
    if (!isPawn || (animation.name.starts_with("pawn_east_") && !animation.name.ends_with("_INV")))
      shown.push_back(&animation);
  float height = engine::Skeleton(figure.data).Bounds().height * engine::skeletonPixelsPerUnit;
  // Aims at 170 of the 250 pixels of a row, leaving room for the ground and the label: a height of
  // 500 gives 0.34, while 340 would give 0.5 and is held at 0.42.
  DrawStrips(figure, shown, "silver", "#8CCB5E", std::min(0.42f, 170 / height), 24, file);
}

void WriteRigStrips(const std::filesystem::path& assets, const std::string& name, float height,
                    const std::string& file) {
  // Such a rig has no figure source to paint from, so the figure is put together here from the
  // skeleton file and the painted sets.
  Figure figure{.name = name, .skeleton = ReadRecord<engine::SkeletonFile>(assets / "rigs" / (name + ".skeleton"))};
  for (const char* set : {"rigs", "title"})
    for (const Painted& painted : PaintPictureSet(assets / "art", set))
      figure.pictures["rigs/" + painted.name] = painted.raster;
  // Needs the pictures above to be in place, as they are handed to Build.
  figure.data = engine::SkeletonData::Build(figure.skeleton, name, PicturesOf(figure));
  if (!figure.data) throw std::runtime_error("no skeleton " + name);
  std::vector<const engine::Animation*> shown;
  for (const engine::Animation& animation : figure.data->animations) shown.push_back(&animation);
  bool isCentred = height < 0;  // a negative height puts the origin in the middle
  // The sign only moves the origin, so 460 and -460 both give 0.5. Zero is no valid height.
  float zoom = 230 / std::abs(height);
  DrawStrips(figure, shown, "default", "#47608C", zoom, isCentred ? 120.f : 24.f, file);
}

void WriteBoard(const std::filesystem::path& assets, const std::vector<std::string>& names, const std::string& theme,
                const std::string& file) {
  constexpr int width = 1920, height = 1080, cells = 10;
  constexpr float zoom = 0.82f;
  std::map<std::string, Raster> tiles;
  for (Painted& painted : PaintPictureSet(assets / "art", "tiles")) tiles[painted.name] = painted.raster;
  Surface surface = MakeSurface(width, height);
  // A theme not named here gets the last colour, but it still needs tiles of its own: a missing
  // one makes the lookup below throw.
  Context to = Paper(surface, theme == "observatoire" ? "#10173A"
                              : theme == "swamp"      ? "#2F4A4A"
                              : theme == "desert"     ? "#F6DFB2"
                                                      : "#BFE6F2");
  // From cells to the screen: a step in x goes 86.1 right and 43.05 down, a step in y as far right
  // but up. The middle of the ten cells, 4.5 and 4.5, lands on (960, 560), and cell (0, 0) on
  // about (185, 560).
  auto place = [&](float x, float y) {
    return base::Vec2{width / 2 + (x - 4.5f + y - 4.5f) * 105 * zoom,
                      height / 2 + (x - 4.5f - y + 4.5f) * 52.5f * zoom + 20};
  };
  // Columns 2, 4 and 6 of the second row from either end.
  auto isStart = [](int x, int y) { return (y == 1 || y == 8) && x % 2 == 0 && x > 1 && x < 7; };
  // From the far side to the near one: a higher y lies further up the screen and a higher x
  // further down, so each tile is painted before the neighbours in front of it and they may
  // overlap it.
  for (int y = cells - 1; y >= 0; --y)
    for (int x = 0; x < cells; ++x) {
      bool isEnergy = (x == 1 || x == 7) && (y == 4 || y == 5);
      // The first match wins, so special cells come before the patterns. The remainder by 11
      // scatters a variant over the plain cells, among them (0, 0); the others alternate like a
      // chessboard.
      std::string kind = isEnergy                     ? "tile_energy_"
                         : x == 4 && y % 9 == 0       ? "tile_kingstart_"
                         : isStart(x, y)              ? "tile_pawnstart_"
                         : (x * 7 + y * 13) % 11 == 0 ? "tile_normal3_"
                         : (x + y) % 2                ? "tile_normal2_"
                                                      : "tile_normal_";
      const Raster& tile = tiles.at(kind + theme);
      base::Vec2 at = place(x, y);
      cairo_save(to.get());
      cairo_translate(to.get(), at.x, at.y);
      cairo_scale(to.get(), zoom, zoom);
      cairo_set_source_surface(to.get(), tile.surface.get(), -tile.origin.x, -tile.origin.y);
      cairo_paint(to.get());
      cairo_restore(to.get());
    }
  struct Stand {
    int x, y;
    const char *animation, *skin;
  };
  const Stand stands[] = {{4, 9, "pawn_south_IDLE", "default"}, {2, 8, "pawn_south_IDLE", "default"},
                          {4, 7, "pawn_south_WALK", "silver"},  {6, 8, "pawn_south_IDLE", "gold"},
                          {7, 6, "pawn_west_IDLE", "silver"},   {3, 5, "pawn_south_ACTION", "default"},
                          {5, 4, "pawn_east_IDLE", "gold"},     {1, 3, "pawn_north_IDLE", "default"},
                          {4, 2, "pawn_north_IDLE", "silver"},  {6, 2, "pawn_east_VICTORY", "default"},
                          {2, 1, "pawn_north_IDLE", "gold"},    {5, 1, "pawn_north_WALK", "default"},
                          {7, 1, "pawn_east_IDLE", "default"},  {4, 0, "pawn_north_IDLE", "default"},
                          {8, 4, "pawn_east_IDLE", "default"}};
  // The names take the stands in their order. Names beyond the fifteen stands are left out, and
  // stands without a name stay empty.
  for (std::size_t i = 0; i < std::size(stands) && i < names.size(); ++i) {
    auto [id, skin] = FigureAndSkin(assets / "figures", names[i]);
    Figure figure = FigureSource::Read(assets / "figures", id).Paint(skin);
    base::Vec2 at = place(stands[i].x, stands[i].y);
    cairo_save(to.get());
    cairo_translate(to.get(), at.x, at.y);
    cairo_scale(to.get(), 1, 0.45);
    // 7 is a little more than a full turn, so the circle closes. It is filled only after the
    // restore, which leaves the path flattened.
    cairo_arc(to.get(), 0, 0, 38 * zoom, 0, 7);
    cairo_restore(to.get());
    cairo_set_source_rgba(to.get(), 0.1, 0.11, 0.22, 0.3);
    cairo_fill(to.get());
    DrawFigure(to.get(), figure, {stands[i].animation, 0.2f, stands[i].skin}, at, 0.5f * zoom);
  }
  WritePng(surface, file);
}

}  // namespace art
