/*
 * Cuts drawings into pictures and a tree of layers that says how they move. Cutter expands a
 * drawing to SVG, takes its shared definitions out and walks the rest: still neighbours merge into
 * one picture, and whatever moves becomes a group with children of its own. BakeBorder and
 * BakePlate put the pictures on an atlas page, write the tree as JSON beside it and add a
 * thumbnail to the shared atlas.
 */
#include "layered.h"

#include <pugixml.hpp>
#include <sstream>

#include "content/cosmetics/layer_file.h"
#include "files.h"

namespace art {

namespace {

using content::LayerItem, content::LayerStep;

std::string Print(pugi::xml_node node) {
  std::ostringstream text;
  node.print(text, "", pugi::format_raw);
  return text.str();
}

bool Moves(pugi::xml_node node) { return node.attribute("move"); }

// "translate(3 4) rotate(90) scale(2)"
std::vector<LayerStep> StepsOf(const std::string& transform) {
  // Each round reads a name up to "(" and its numbers up to ")". In "scale(2)" reading y fails, so
  // y becomes 2 as well; a rotation without a centre keeps the defaults of LayerStep.
  std::vector<LayerStep> steps;
  std::istringstream text(transform);
  for (std::string op, inside; std::getline(text >> std::ws, op, '(') && std::getline(text, inside, ')');) {
    std::istringstream numbers(inside);
    LayerStep& step = steps.emplace_back(LayerStep{op});
    if (op == "rotate") numbers >> step.a >> step.cx >> step.cy;
    else if (op != "translate" && op != "scale") throw std::runtime_error("no " + op + " around what moves");
    else if (!(numbers >> step.x >> step.y) && op == "scale") step.y = step.x;
  }
  return steps;
}

// A drawing as plain SVG, and the layers that are cut from it. Equal ones share their picture.
class Cutter {
 public:
  Cutter(const Artist& artist, const std::string& drawing, base::Vec2 middle = {}) : _artist(artist), _middle(middle) {
    try {
      _document.load_string(artist.Expand(drawing).c_str());
    } catch (const std::exception& problem) { throw std::runtime_error(drawing + ": " + problem.what()); }
    // The definitions leave the tree but are kept as text, because Paint puts them before every
    // layer, which would otherwise lose its gradients.
    for (const pugi::xpath_node& defs : _document.select_nodes("//defs")) {
      _defs += Print(defs.node());
      defs.parent().remove_child(defs.node());
    }
  }

  bool Equals(const Cutter& other) const { return _defs == other._defs && Print(_document) == Print(other._document); }
  Raster PaintWhole(float scale, const std::string& over = {}) const {
    return Paint(Print(_document) + over, scale, _middle);
  }

  std::vector<LayerItem> Cut(Atlas& page, const std::string& folder, float scale, bool onlyMoving) {
    return Cut(_document, {page, folder, scale, 0, onlyMoving});
  }

  // Takes out the outermost mover with all it contains, until none is left. Cutting has to happen
  // before, as the tree is changed for good.
  void RemoveMoving() {
    while (pugi::xml_node moving = _document.find_node(&Moves)) moving.parent().remove_child(moving);
  }

 private:
  struct Place {
    Atlas& page;
    std::string folder;
    float scale, delay;
    bool onlyMoving;
  };

  // The canvas lies around the origin, so a drawing that has its middle elsewhere is shifted there.
  Raster Paint(const std::string& svg, float scale, base::Vec2 middle) const {
    std::string shift = "translate(" + std::to_string(-middle.x) + " " + std::to_string(-middle.y) + ")";
    Raster raster = _artist.Render(_defs + "<g transform='" + shift + "'>" + svg + "</g>", scale);
    // Undoes the shift, so that the origin is again the drawing's own zero point: a middle of
    // (480, 150) at scale 2 moves it by (-960, -300) pixels.
    raster.origin -= middle * scale;
    return raster;
  }

  // Keeps the painting order. Children a, b, a mover and c become a picture of a and b, a group,
  // and a picture of c.
  std::vector<LayerItem> Cut(pugi::xml_node parent, const Place& place) {
    std::vector<LayerItem> items;
    std::string still;
    auto endStill = [&] {
      if (!still.empty() && !place.onlyMoving) items.push_back(Picture(still, place));
      still.clear();
    };
    for (pugi::xml_node node : parent.children()) {
      // A node that stands still but has a mover somewhere inside becomes a group as well.
      if (!Moves(node) && !node.find_node(&Moves)) {
        still += Print(node);
        continue;
      }
      endStill();
      items.push_back(Group(node, place));
    }
    endStill();
    return items;
  }

  // The place is a copy, so delay, scale and onlyMoving change for this branch alone. Delays add
  // up: 1 outside and 0.5 inside make 1.5.
  LayerItem Group(pugi::xml_node node, Place place) {
    LayerItem group{.t = "group", .ops = StepsOf(node.attribute("transform").value())};
    place.delay += node.attribute("delay").as_float();
    for (const LayerStep& step : group.ops)
      if (step.op == "scale") place.scale *= std::max(1.f, std::abs(step.x));
    // Parts that a group enlarges are painted with more pixels to stay sharp: scale(2) doubles the
    // scale, while scale(0.5) leaves it alone.
    if (Moves(node)) {
      group.anim = {.type = node.attribute("move").value(),
                    .dur = node.attribute("dur").as_float(1),
                    .delay = place.delay,
                    .alt = node.attribute("alt").as_bool()};
      std::istringstream(node.attribute("around").value()) >> group.anim->px >> group.anim->py;
      // Still parts inside a mover travel with it, so from here on they are needed too.
      place.onlyMoving = false;
    }
    group.children = Cut(node, place);
    return group;
  }

  LayerItem Picture(const std::string& svg, const Place& place) {
    // The SVG text alone is the key, so a repeated layer reuses the first picture, along with the
    // scale that one was painted at. The new entry already counts, so names start at "layer1".
    auto [known, isNew] = _pictures.try_emplace(svg);
    if (!isNew) return known->second;
    Raster raster = Paint(svg, place.scale, _middle);
    if (raster.IsEmpty()) throw std::runtime_error(place.folder + ": a layer shows nothing");
    std::string name = "layer" + std::to_string(_pictures.size());
    place.page.Add(place.folder + "/" + name, raster);
    // Back from pixels to units: a raster 300 wide with origin x 150 at scale 2 gives x -75 and w
    // 150.
    return known->second = {.t = "img",
                            .file = name,
                            .x = -raster.origin.x / place.scale,
                            .y = -raster.origin.y / place.scale,
                            .w = raster.width / place.scale,
                            .h = raster.height / place.scale};
  }

  const Artist& _artist;
  base::Vec2 _middle;
  pugi::xml_document _document;
  std::string _defs;
  std::map<std::string, LayerItem> _pictures;
};

template <class Record>
void WriteRecord(const std::string& file, const Record& record) {
  if (!base::WriteFile(file, base::WriteJson(record))) throw std::runtime_error("cannot write " + file);
}

}  // namespace

void BakeBorder(const Artist& artist, const std::string& kind, const LayeredOutput& to) {
  constexpr float thumbScale = 1.5f, thumbSide = 260 * thumbScale;
  std::string path = to.folder + "/" + kind;
  Cutter cutter(artist, kind);
  to.thumbs.AddFramed(path + "/thumb", cutter.PaintWhole(thumbScale), thumbSide, thumbSide,
                      {-thumbSide / 2, -thumbSide / 2});
  Atlas page;
  content::LayerFile file{cutter.Cut(page, path, to.scale, false)};
  page.Write(to.root + "/" + path);
  WriteRecord(to.root + "/" + path + ".json", file);
}

void BakePlate(const Artist& artist, const Artist& redArtist, const std::string& kind, const LayeredOutput& to) {
  constexpr base::Vec2 middle{480, 150};
  constexpr float thumbScale = 0.45f;
  std::string path = to.folder + "/" + kind;
  Cutter cutter(artist, kind, middle), red(redArtist, kind, middle);
  to.thumbs.Add(path + "/thumb", cutter.PaintWhole(thumbScale, artist.Expand("plate_sitter")));
  Atlas page;
  // Compared while the movers are still in, so a red version that differs only in them counts as
  // well.
  content::PlateFile file{.kind = kind, .ppu = static_cast<int>(to.scale), .hasRed = !red.Equals(cutter)};
  // Takes just the movers, since everything else goes into the one still picture below. The
  // thumbnail above and this cut both need the complete drawing, hence RemoveMoving afterwards.
  file.tree = cutter.Cut(page, path, to.scale, true);
  file.animated = !file.tree.empty();
  cutter.RemoveMoving();
  red.RemoveMoving();
  Raster still = cutter.PaintWhole(to.scale);
  file.width = still.width;
  file.height = still.height;
  file.blockX = static_cast<int>(std::lround(still.origin.x));
  file.blockY = static_cast<int>(std::lround(still.origin.y));
  page.Add(path + "/plate", still);
  if (file.hasRed) page.Add(path + "/plate_red", red.PaintWhole(to.scale));
  page.Write(to.root + "/" + path + "/page");
  WriteRecord(to.root + "/" + path + "/" + kind + ".json", file);
}

}  // namespace art
