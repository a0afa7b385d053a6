/*
 * Paints a folder of drawings as its "pictures.json" asks, and either bakes them into an atlas or
 * lays them out on one sheet to look at. PictureSet holds the settings and folders, and makes an
 * Artist with the right colours for each picture. BakePictureSet hands borders and plates on to
 * their own bakers, and packs the paintings of the other sets itself.
 */
#include "picture_set.h"

#include "atlas.h"
#include "files.h"
#include "layered.h"

namespace art {

namespace {

class PictureSet {
 public:
  // Drawings may draw on the folders of the parts, but only names from the set's own folder are
  // listed in _own, so shared parts are not baked by themselves.
  PictureSet(const std::filesystem::path& art, const std::string& set)
      : file(ReadRecord<PictureSetFile>(art / set / "pictures.json")) {
    _folders.push_back(art / set);
    for (const std::string& part : file.parts) _folders.push_back(art / part);
    _common = ReadRecord<Palette::Colors>(art / "colors.json");
    _own = Artist({art / set}, {}).Names();
  }

  std::vector<Painted> Paint() const {
    std::vector<Painted> all;
    // Without palettes each picture is painted once under its plain name. With palettes "a" and
    // "b", a picture "tile" comes out as "tile_a" and "tile_b".
    if (file.palettes.empty()) PaintIn({}, "", all);
    for (const auto& [name, colors] : file.palettes) PaintIn(colors, "_" + name, all);
    return all;
  }

  Artist ArtistIn(const Palette::Colors& theme = {}, const Palette::Colors& own = {}) const {
    Palette palette;
    // Later colours win: those of the art folder, then the set's, the theme's and the picture's
    // own.
    for (const Palette::Colors* colors : {&_common, &file.colors, &theme, &own}) palette.Add(*colors);
    return Artist(_folders, palette, file.pen);
  }
  const std::vector<std::string>& Drawings() const { return _own; }

  PictureSetFile file;

 private:
  void PaintIn(const Palette::Colors& theme, const std::string& suffix, std::vector<Painted>& all) const {
    auto paint = [&](const std::string& name, const PictureFile& picture) {
      Artist::Parameters with(picture.with.begin(), picture.with.end());
      // An entry without a drawing uses the one of its own name, so several entries can show one
      // drawing with different colours or parameters.
      const std::string& drawing = picture.drawing.empty() ? name : picture.drawing;
      Artist artist = ArtistIn(theme, picture.colors);
      Raster raster = artist.Paint(drawing, file.scale, {}, with);
      if (file.haze > 0 && !raster.IsEmpty()) Veil(raster.surface, artist.Colors().Find("mist").WithAlpha(file.haze));
      // A frame width of 0 means that the picture has none of its own, and the set's frame
      // applies.
      all.push_back({name + suffix, raster, picture.border, picture.frame[0] ? picture.frame : file.frame});
    };
    // Drawings without an entry get default settings. Those with one are skipped here, or they
    // would be painted twice.
    if (file.paintsAll)
      for (const std::string& name : _own)
        if (!file.pictures.Find(name)) paint(name, {});
    for (const auto& [name, picture] : file.pictures) paint(name, picture);
  }

  std::vector<std::filesystem::path> _folders;
  std::vector<std::string> _own;
  Palette::Colors _common;
};

}  // namespace

std::vector<Painted> PaintPictureSet(const std::filesystem::path& art, const std::string& set) {
  return PictureSet(art, set).Paint();
}

void BakePictureSet(const std::filesystem::path& art, const std::string& set, const std::string& out) {
  PictureSet pictures(art, set);
  const PictureSetFile& file = pictures.file;
  Atlas atlas;
  atlas.pixelsPerUnit = 100 * file.scale;
  atlas.perPage = file.perPage;
  std::string folder = file.path.empty() ? set : file.path;
  // In this branch the shared atlas receives only the thumbnails, as each border or plate writes
  // its layers to a page of its own. The atlas must be written after the loop has filled it.
  if (file.kind != SetKind::Pictures) {
    Artist artist = pictures.ArtistIn(), red = pictures.ArtistIn(file.red);
    for (const std::string& name : pictures.Drawings())
      if (file.kind == SetKind::Borders) BakeBorder(artist, name, {out, folder, file.scale, atlas});
      else BakePlate(artist, red, name, {out, folder, file.scale, atlas});
    return atlas.Write(out + "/" + set);
  }
  for (const Painted& painted : pictures.Paint()) {
    std::string path = folder + "/" + painted.name;
    // Frames are given in units and centred on the origin: 96 at scale 1.5 makes 144 pixels,
    // starting at -72. With a width of 0 the picture is added unframed.
    int width = static_cast<int>(painted.frame[0] * file.scale),
        height = static_cast<int>(painted.frame[1] * file.scale);
    if (width) atlas.AddFramed(path, painted.raster, width, height, {-width / 2.f, -height / 2.f}, painted.border);
    else atlas.Add(path, painted.raster, painted.border);
  }
  atlas.Write(out + "/" + set);
}

void WritePictureSheet(const std::filesystem::path& art, const std::vector<std::string>& sets,
                       const std::string& file) {
  std::vector<Painted> all;
  for (const std::string& set : sets) {
    std::vector<Painted> painted = PaintPictureSet(art, set);
    std::ranges::move(painted, std::back_inserter(all));
  }
  constexpr int across = 10, cell = 150, row = 160;
  // Rounds up, so 23 pictures take 3 rows.
  int rows = (static_cast<int>(all.size()) + across - 1) / across;
  Surface surface = MakeSurface(across * cell, rows * row);
  Context to = Draw(surface);
  cairo_set_source_rgb(to.get(), 0.12, 0.17, 0.36);
  cairo_paint(to.get());
  cairo_select_font_face(to.get(), "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
  cairo_set_font_size(to.get(), 11);
  for (std::size_t i = 0; i < all.size(); ++i) {
    const Raster& raster = all[i].raster;
    double x = static_cast<double>(i % across) * cell, y = static_cast<double>(i / across) * row;
    auto show = [&](double left, double top, double side) {
      // Fits the picture into the square, but treats it as at least 96 pixels large, so small ones
      // stay small: one of 48 pixels fills only half of the side.
      double zoom = std::min({side / raster.width, side / raster.height, side / 96});
      cairo_save(to.get());
      cairo_translate(to.get(), left + (side - raster.width * zoom) / 2, top + (side - raster.height * zoom) / 2);
      cairo_scale(to.get(), zoom, zoom);
      cairo_set_source_surface(to.get(), raster.surface.get(), 0, 0);
      cairo_pattern_set_filter(cairo_get_source(to.get()), CAIRO_FILTER_GOOD);
      cairo_paint(to.get());
      cairo_restore(to.get());
    };
    // An empty picture has no size to divide by and gets just its name. Others appear twice, large
    // and at 26 pixels, to judge them at a small size.
    if (!raster.IsEmpty()) {
      show(x + 6, y + 6, 106);
      show(x + 116, y + 88, 26);
    }
    cairo_set_source_rgb(to.get(), 1, 0.94, 0.76);
    cairo_move_to(to.get(), x + 6, y + 132);
    cairo_show_text(to.get(), all[i].name.c_str());
  }
  WritePng(surface, file);
}

}  // namespace art
