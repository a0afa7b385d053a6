/*
 * Builds one skin of a figure from a rig that many can share. FigureSource::Paint reads the rig
 * afresh, moves its bones, adds slots for pieces and further slots, fades them for a ghost, paints
 * the pictures and then builds the skeleton data. Until the painting, slots and skins hold the
 * names of drawings with a place behind them. Painter turns these into keys of the figure's
 * pictures, and PicturesOf looks up the same keys during the build, so the order of these steps
 * matters.
 */
#include "figure.h"

#include "base/text.h"
#include "files.h"

namespace art {

namespace {

using engine::SkeletonFile, engine::SlotFile;

// "torso 12 -40 turn 5" with other numbers.
std::string Stretched(const std::string& bone, float width, float height) {
  // With width 2 and height 0.5, "torso 12 -40 turn 5" becomes "torso 24 -20 turn 5". What follows
  // the two numbers is kept as it is.
  auto words = base::Split(bone, " ");
  if (words.size() < 3) return bone;
  float x = base::ParseNumber<float>(words[1]).value(), y = base::ParseNumber<float>(words[2]).value();
  std::string rest;
  for (std::size_t i = 3; i < words.size(); ++i) rest += " " + std::string(words[i]);
  return std::string(words[0]) + " " + base::FormatNumber(x * width) + " " + base::FormatNumber(y * height) + rest;
}

// A bone with its own text in the figure takes it unstretched. The loop runs over the rig's bones,
// so a name that only the figure has adds no bone.
void ShapeBones(SkeletonFile& rig, const FigureFile& figure) {
  for (auto& [name, text] : rig.bones) {
    if (const std::string* own = figure.bones.Find(name)) text = *own;
    else text = Stretched(text, figure.width, figure.height);
  }
  // Comes after the loop because it replaces the whole text of the first bone, even one that the
  // figure gave. The rig needs at least one bone here.
  if (figure.size != 1) rig.bones.begin()->second = "- 0 0 scale " + base::FormatNumber(figure.size);
}

// The order of slots carries meaning, so the map is rebuilt to get the new one into its middle.
// With slots a, b, c and beside "b", the result is a, b, new, c if isOver is set, else a, new, b,
// c.
void InsertSlot(SkeletonFile& rig, const std::string& beside, bool isOver, const std::string& name,
                const SlotFile& slot) {
  // Without this check the loop would find no match and drop the new slot silently.
  if (!rig.slots.Find(beside)) throw std::runtime_error("a piece beside the unknown slot '" + beside + "'");
  base::OrderedMap<SlotFile> slots;
  for (auto& [other, file] : rig.slots) {
    if (other == beside && !isOver) slots[name] = slot;
    slots[other] = file;
    if (other == beside && isOver) slots[name] = slot;
  }
  rig.slots = std::move(slots);
}

// Returns a copy, which stays valid while InsertSlot replaces the map that the name came from.
std::string FirstFrontSlot(const SkeletonFile& rig) {
  for (const auto& [name, slot] : rig.slots)
    if (name.starts_with("front/")) return name;
  throw std::runtime_error("a rig without a front view");
}

// Each piece gets a slot in every view that shows it, and a picture in the skins from its level on.
void AddPieces(SkeletonFile& rig, const FigureFile& figure, const Artist& artist) {
  // Order counts: a piece can lie beside an earlier one, and of two pieces over the same slot the
  // later ends up directly on the slot, beneath the earlier.
  for (const auto& [drawing, piece] : figure.pieces)
    for (std::string view : {"front", "back"}) {
      if (!piece.view.empty() && piece.view != view) continue;
      // "head 0 40" gives the bone "head" and the place " 0 40". The place keeps its leading
      // space, so it can be appended to a picture's name.
      std::string slot = view + "/" + drawing, bone(base::Split(piece.on, " ")[0]);
      std::string place = piece.on.substr(bone.size());
      std::string picture = artist.Has(drawing + "_" + view) ? drawing + "_" + view : drawing;
      // If a piece names both, `over` wins. If it names neither, InsertSlot finds no such slot and
      // throws.
      bool isOver = !piece.over.empty();
      InsertSlot(rig, view + "/" + (isOver ? piece.over : piece.under), isOver, slot,
                 {.on = bone, .color = view == "front" ? "#FFFFFF" : "#FFFFFF00"});
      // The silver drawing appears plain in the skin "silver" and rimmed in "gold", while the gold
      // one appears only in "gold". Other pieces go into the slot itself and depend on neither
      // skin.
      if (drawing == "silver") {
        rig.skins["silver"][slot][drawing] = picture + place;
        rig.skins["gold"][slot][drawing] = picture + "+rim" + place;
      } else if (drawing == "gold") {
        rig.skins["gold"][slot][drawing] = picture + place;
      } else {
        rig.slots[slot].picture = picture + place;
      }
    }
}

// Ghosts: every slot as translucent as the skin, in either view.
void Fade(SkeletonFile& rig, float alpha) {
  // Only slots with exactly the text "#FFFFFF" change, which is how AddPieces writes the front
  // ones. This has to run after all slots are inserted, or later ones would stay opaque.
  for (auto& [name, slot] : rig.slots)
    if (slot.color == "#FFFFFF") slot.color = base::ColorText({1, 1, 1, alpha});
  for (std::string view : {"front", "back"})
    rig.layers[view].slots[view + "/*"] = "alpha 0:" + base::FormatNumber(alpha);
}

// A gold line around the whole part: what silver gave shows its new worth.
Raster WithRim(const Raster& raster, base::Color color) {
  float width = 5 * raster.scale;
  // At scale 2 the rim is 10 pixels wide and the margin 11, so both sides of the raster grow by 22
  // and no shifted copy is cut off. The origin moves by the margin too, which keeps the part in
  // its place.
  int margin = static_cast<int>(width) + 1;
  Raster rimmed{MakeSurface(raster.width + 2 * margin, raster.height + 2 * margin), raster.width + 2 * margin,
                raster.height + 2 * margin, raster.origin + base::Vec2{1, 1} * static_cast<float>(margin),
                raster.scale};
  Context to = Draw(rimmed.surface);
  cairo_set_source_rgb(to.get(), color.r, color.g, color.b);
  // Stamps the part's shape in the rim's colour 24 times around a circle, every 15 degrees. The
  // part itself is painted last, so the colour shows only where the part doesn't cover it.
  for (int i = 0; i < 24; ++i) {
    double angle = i * 3.14159265 / 12;
    cairo_mask_surface(to.get(), raster.surface.get(), margin + std::cos(angle) * width,
                       margin + std::sin(angle) * width);
  }
  cairo_set_source_surface(to.get(), raster.surface.get(), margin, margin);
  cairo_paint(to.get());
  return rimmed;
}

// Paints what slots and skins name. A drawing that neither the figure nor the shared folder has is left out.
class Painter {
 public:
  Painter(Figure& figure, const Artist& artist, const SkinFile& skin, float scale)
      : _figure(figure), _artist(artist), _skin(skin), _scale(scale) {}

  void PaintAll() {
    for (auto& [name, slot] : _figure.skeleton.slots) {
      if (!Paint(slot.picture)) slot.picture.clear();
      PaintEach(slot.pictures);
    }
    for (auto& [name, slots] : _figure.skeleton.skins)
      for (auto& [slot, pictures] : slots) PaintEach(pictures);
  }

 private:
  void PaintEach(base::OrderedMap<std::string>& pictures) {
    // Names are collected first, because removing entries inside the loop would disturb the
    // iteration.
    std::vector<std::string> missing;
    for (auto& [name, text] : pictures)
      if (!Paint(text)) missing.push_back(name);
    for (const std::string& name : missing) pictures.Remove(name);
  }

  // "head@blink 0 10" or "silver+rim": drawing, mood, place.
  bool Paint(std::string& text) {
    // "head@blink 0 10" splits into drawing "head", extra "@blink" and place " 0 10". Without a
    // space the place is empty.
    std::string wanted(text.substr(0, text.find(' '))), place = text.substr(wanted.size());
    std::string drawing = wanted.substr(0, wanted.find_first_of("@+"));
    std::string extra = wanted.substr(drawing.size());
    // The skin swaps only the drawing, so mood or rim carry over to the new one. An empty
    // replacement hides the part.
    if (const std::string* other = _skin.parts.Find(drawing)) drawing = *other;
    if (drawing.empty() || !_artist.Has(drawing)) return false;
    std::string name = "figures/" + _figure.name + "/" + drawing + extra;
    // Rewritten before the lookup below, so that a second use of a painted picture gets its key
    // too. The place is not in the key, so uses in different places share one raster.
    text = name + place;
    if (_figure.pictures.contains(name)) return true;
    Raster raster = _artist.Paint(drawing, _scale, extra.starts_with('@') ? extra.substr(1) : "");
    if (extra == "+rim") raster = WithRim(raster, _artist.Colors().Find("gold"));
    _figure.pictures[name] = raster;
    return true;
  }

  Figure& _figure;
  const Artist& _artist;
  const SkinFile& _skin;
  float _scale;
};

}  // namespace

engine::SkeletonData::FindPicture PicturesOf(const Figure& figure) {
  return [&figure](std::string_view name) -> std::optional<engine::SlotPicture> {
    auto found = figure.pictures.find(std::string(name));
    if (found == figure.pictures.end()) return std::nullopt;
    const Raster& raster = found->second;
    float k = 1 / raster.scale;
    // Turns pixels with y down into units with y up. A raster of 200 by 100 at scale 2 with its
    // origin at (100, 80) gives x -50, y -10, width 100 and height 50.
    return engine::SlotPicture{
        .box = {-raster.origin.x * k, (raster.origin.y - raster.height) * k, raster.width * k, raster.height * k}};
  };
}

FigureSource FigureSource::Read(const std::filesystem::path& assets, const std::string& id) {
  return {assets, id, ReadRecord<FigureFile>(assets / id / "figure.json")};
}

// Each Add overrides the ones before it, so the order runs from the general to the skin's own
// colours.
Palette FigureSource::Colors(const std::string& skin) const {
  Palette palette;
  palette.Add(ReadRecord<Palette::Colors>(assets / ".." / "art" / "colors.json"));
  palette.Add(ReadRecord<Palette::Colors>(assets / "shared" / "colors.json"));
  palette.Add(file.colors);
  palette.Add(file.skins.Find(skin)->colors);
  return palette;
}

const HomeFile& FigureSource::HomeOf(const std::string& skin) const {
  const SkinFile* one = file.skins.Find(skin);
  return one && one->home ? *one->home : file.home;
}

// Flat, so that whoever stands before it is seen first.
Raster FigureSource::PaintScene(const std::string& skin, float scale) const {
  Artist artist({assets / id, assets / "shared"}, Colors(skin), {.width = 0, .lit = 0});
  return artist.Paint(HomeOf(skin).scene, scale);
}

Figure FigureSource::Paint(const std::string& skinName, float scale) const {
  const SkinFile* skin = file.skins.Find(skinName);
  if (!skin) throw std::runtime_error(id + " has no skin '" + skinName + "'");
  Artist artist({assets / id, assets / "shared"}, Colors(skinName));

  Figure figure{.name = skinName, .skeleton = ReadRecord<SkeletonFile>(assets / "rigs" / (file.rig + ".json"))};
  figure.skeleton.swing = file.swing;
  ShapeBones(figure.skeleton, file);
  AddPieces(figure.skeleton, file, artist);
  // The front slot is looked up anew each time, since a further slot may itself start with
  // "front/".
  for (const auto& [name, slot] : file.slots)
    InsertSlot(figure.skeleton, FirstFrontSlot(figure.skeleton), false, name, slot);
  if (skin->alpha < 1) Fade(figure.skeleton, skin->alpha);
  Painter(figure, artist, *skin, scale).PaintAll();
  figure.data = engine::SkeletonData::Build(figure.skeleton, skinName, PicturesOf(figure));
  if (!figure.data) throw std::runtime_error("no skeleton for " + skinName);
  return figure;
}

}  // namespace art
