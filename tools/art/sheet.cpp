#include "sheet.h"

#include "stage.h"

namespace art {

namespace {

Context Paper(const Surface& surface, const char* color) {
  Context to = Draw(surface);
  base::Color paper = *base::ParseColor(color);
  cairo_set_source_rgb(to.get(), paper.r, paper.g, paper.b);
  cairo_paint(to.get());
  return to;
}

void Label(cairo_t* to, const std::string& text, double x, double y) {
  cairo_set_source_rgb(to, 0.1, 0.1, 0.2);
  cairo_select_font_face(to, "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
  cairo_set_font_size(to, 16);
  cairo_move_to(to, x, y);
  cairo_show_text(to, text.c_str());
}

std::pair<std::string, std::string> FigureAndSkin(const std::filesystem::path& figures, const std::string& name) {
  std::size_t colon = name.find(':');
  if (colon != name.npos) return {name.substr(0, colon), name.substr(colon + 1)};
  return {name, FigureSource::Read(figures, name).file.skins.At(0).first};
}

}  // namespace

void WriteFigureSheet(const std::filesystem::path& figures, const std::vector<std::string>& names, const std::string& file) {
  constexpr int cell = 300, row = 350;
  constexpr float large = 0.62f;
  int height = row * static_cast<int>(names.size());
  Surface surface = MakeSurface(cell * 5 + 420, height);
  Context to = Paper(surface, "#8CCB5E");
  for (std::size_t i = 0; i < names.size(); ++i) {
    auto [id, skin] = FigureAndSkin(figures, names[i]);
    Figure figure = FigureSource::Read(figures, id).Paint(skin);
    float feet = static_cast<float>(row * (i + 1)) - 22;
    struct Look {
      const char *skin, *animation;
    };
    const Look looks[] = {{"default", "pawn_east_IDLE"}, {"silver", "pawn_east_IDLE"}, {"gold", "pawn_east_IDLE"},
                          {"default", "pawn_north_IDLE"}, {"gold", "pawn_north_IDLE"}};
    for (int k = 0; k < 5; ++k) {
      DrawFigure(to.get(), figure, {looks[k].animation, 0, looks[k].skin}, {cell * (k + 0.5f), feet}, large);
      // As small as on the board of a phone: 60 pixels for the body.
      DrawFigure(to.get(), figure, {looks[k].animation, 0, looks[k].skin}, {cell * 5 + 45.f + 78 * k, feet}, 60 / 450.f);
    }
    Label(to.get(), names[i], 8, row * i + 18);
  }
  WritePng(surface, file);
}

void WriteStrips(const std::filesystem::path& figures, const std::string& name, const std::string& file) {
  constexpr int cell = 190, row = 250, moments = 10;
  auto [id, skin] = FigureAndSkin(figures, name);
  Figure figure = FigureSource::Read(figures, id).Paint(skin);
  std::vector<const engine::Animation*> shown;
  for (const engine::Animation& animation : figure.data->animations)
    if (animation.name.starts_with("pawn_east_") && !animation.name.ends_with("_INV")) shown.push_back(&animation);
  Surface surface = MakeSurface(cell * moments, row * static_cast<int>(shown.size()));
  Context to = Paper(surface, "#8CCB5E");
  for (std::size_t i = 0; i < shown.size(); ++i) {
    float ground = static_cast<float>(row * (i + 1)) - 20;
    cairo_set_source_rgba(to.get(), 0, 0, 0, 0.15);
    cairo_rectangle(to.get(), 0, ground, cell * moments, 2);
    cairo_fill(to.get());
    for (int k = 0; k < moments; ++k) {
      float time = shown[i]->duration * k / (moments - 1);
      DrawFigure(to.get(), figure, {shown[i]->name, time, "silver"}, {cell * (k + 0.5f), ground}, 0.42f);
    }
    Label(to.get(), shown[i]->name, 8, row * i + 18);
  }
  WritePng(surface, file);
}

}  // namespace art
