/*
 * Turns drawings, which are SVG with some tags and tokens of their own, into pictures trimmed to
 * what is drawn. The Artist keeps all drawings as text. Paint first expands one into plain SVG,
 * with the palette filling in colours as the last step, and then has librsvg render it, once small
 * to find the picture and once in full size. The Expander rewrites a single pugixml tree in place,
 * so the order in which it replaces, copies and removes nodes matters.
 */
#include "drawing.h"

#include <librsvg/rsvg.h>

#include <cstring>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

#include "files.h"

namespace art {

namespace {

namespace fs = std::filesystem;

// In the drawing's units, and the same as the viewBox in Render: -600 to 600 across and -700 to
// 500 down. What lies outside is cut off.
constexpr int canvas = 1200;  // how large a drawing can be

// A stream writes six significant digits and no trailing zeros, which keeps the SVG short.
std::string Number(double value) {
  std::ostringstream text;
  text << value;
  return text.str();
}

// The outline of a plain shape as a path.
std::string PathOf(const pugi::xml_node& shape) {
  auto at = [&](const char* name) { return shape.attribute(name).as_double(); };
  std::string kind = shape.name();
  if (kind == "path") {
    std::string path = shape.attribute("d").value();
    // Light puts this path behind a closed rectangle. A small "m" would then count from that
    // rectangle's corner instead of the origin, and the hole would land elsewhere.
    if (!path.starts_with('M')) throw std::runtime_error("a path has to begin with M: " + path.substr(0, 20));
    return path;
  }
  if (kind == "circle" || kind == "ellipse") {
    // Two half arcs, since an arc that ends where it starts draws nothing. A circle of radius 5 at
    // (10, 10) becomes "M5 10a5 5 0 1 0 10 0a5 5 0 1 0 -10 0z".
    double rx = kind == "circle" ? at("r") : at("rx"), ry = kind == "circle" ? at("r") : at("ry");
    std::string half = "a" + Number(rx) + " " + Number(ry) + " 0 1 0 ";
    return "M" + Number(at("cx") - rx) + " " + Number(at("cy")) + half + Number(2 * rx) + " 0" + half +
           Number(-2 * rx) + " 0z";
  }
  if (kind == "rect") {
    // Here w and h are the straight pieces between the corners: 20 by 10 with rx 2 leaves 16 and
    // 6. `rx` rounds both directions.
    double r = at("rx"), w = at("width") - 2 * r, h = at("height") - 2 * r;
    std::string corner = "a" + Number(r) + " " + Number(r) + " 0 0 1 ", R = Number(r), L = Number(-r);
    return "M" + Number(at("x") + r) + " " + Number(at("y")) + "h" + Number(w) + corner + R + " " + R + "v" +
           Number(h) + corner + L + " " + R + "h" + Number(-w) + corner + L + " " + L + "v" + Number(-h) + corner + R +
           " " + L + "z";
  }
  // Lines, groups and text have no outline here; IsLit takes the empty string as a no.
  return {};
}

// "{tilt}" and "{tilt:5}" become the part's attribute of that name, the latter 5 without one. Colours stay.
std::string FillParameters(std::string_view text, pugi::xml_node part) {
  std::string filled;
  while (true) {
    std::size_t open = text.find('{');
    filled += text.substr(0, open);
    if (open == text.npos) return filled;
    // The inner token of "{{c}-}" is filled on its own and the outer brace kept. With c="base"
    // this gives "{base-}", which the palette reads later.
    if (text.substr(open).starts_with("{{")) {
      filled += '{';
      ++open;
    }
    std::string_view token = text.substr(open, text.find('}', open) + 1 - open);
    // Without a colon this points at the closing brace. In "{tilt:5}" it is 5, the name is "tilt"
    // and the default the one character after it.
    std::size_t colon = std::min(token.find(':'), token.size() - 1);
    std::string name(token.substr(1, colon - 1));
    // An attribute beats the default, even an empty one. A token with neither stays as it is, as
    // it may be a colour. Values put in are not searched for tokens again.
    if (auto value = part.attribute(name.c_str())) filled += value.value();
    else if (colon == token.size() - 1) filled += token;
    else filled += token.substr(colon + 1, token.size() - colon - 2);
    text.remove_prefix(open + token.size());
  }
}

// Expands what our drawings have beyond SVG.
class Expander {
 public:
  using ReadDrawing = std::function<std::string(std::string_view)>;
  Expander(ReadDrawing read, std::string_view mood, int lit) : _read(std::move(read)), _mood(mood), _lit(lit) {}

  void Expand(pugi::xml_node parent) {
    for (pugi::xml_node node = parent.first_child(); node;) {
      // Taken first, because the handlers remove the node. What they insert lies before it and
      // isn't visited by this loop, so each handler has to expand its own content.
      pugi::xml_node next = node.next_sibling();
      // Comes before all else, so that a part in the wrong mood is never looked up.
      if (!IsInMood(node)) parent.remove_child(node);
      else if (!std::strcmp(node.name(), "part")) Include(parent, node);
      else if (!std::strcmp(node.name(), "repeat")) Repeat(parent, node);
      else if (!std::strcmp(node.name(), "mirror")) Mirror(parent, node);
      else if (IsLit(node)) Light(parent, node);
      else Expand(node);
      node = next;
    }
  }

 private:
  bool IsInMood(pugi::xml_node node) {
    pugi::xml_attribute moods = node.attribute("in");
    if (!moods) return true;
    // The stream holds a copy of the words, so the attribute can go before they are compared. With
    // an empty mood no word matches, and whatever names moods is dropped.
    std::istringstream words(moods.value());
    node.remove_attribute(moods);
    for (std::string word; words >> word;)
      if (word == _mood) return true;
    return false;
  }

  void Include(pugi::xml_node parent, pugi::xml_node part) {
    // Filling the text before it is parsed also fills the attributes of parts inside it, which is
    // how a value is handed down through several drawings.
    std::string text = FillParameters(_read(part.attribute("src").value()), part);
    pugi::xml_node group = parent.insert_child_before("g", part);
    if (auto transform = part.attribute("transform")) group.append_copy(transform);
    auto result = group.append_buffer(text.data(), text.size());
    if (!result) throw std::runtime_error(std::string(part.attribute("src").value()) + ": " + result.description());
    parent.remove_child(part);
    // The new group may hold further parts. A drawing must not include itself, directly or through
    // others, without a mood that stops it, or this never ends.
    Expand(group);
  }

  static pugi::xml_node CopyInside(pugi::xml_node parent, pugi::xml_node of, const std::string& transform) {
    // Inserted before the original, copies keep their order, and later ones are painted over
    // earlier ones. Only the children are copied; the tag's own attributes stay behind.
    pugi::xml_node group = parent.insert_child_before("g", of);
    group.append_attribute("transform") = transform.c_str();
    for (pugi::xml_node child : of.children()) group.append_copy(child);
    return group;
  }

  static std::string PlaceOfCopy(pugi::xml_node repeat, int index) {
    double x = 0, y = 0, width = 0, height = 0;
    auto moved = [](double right, double down) { return "translate(" + Number(right) + " " + Number(down) + ")"; };
    // A `step` with two numbers wins over `within`, and that over plain turning.
    if (std::istringstream(repeat.attribute("step").value()) >> x >> y) return moved(x * index, y * index);
    // Eight copies without a `turn` stand 45 degrees apart, so the one with index 3 is at 135.
    // Strewn copies don't use this value: without a `turn` they stay upright.
    double turn = repeat.attribute("turn").as_double(360 / repeat.attribute("count").as_double());
    if (!(std::istringstream(repeat.attribute("within").value()) >> x >> y >> width >> height))
      return "rotate(" + Number(turn * index) + ")";
    // The fraction lies from 0 up to but not including 1 and depends on the index alone, so each
    // run strews alike. In "0 0 100 50" the first copy gets 0.1249 and 0.9398, thus x = 12.49 and
    // y = 46.99.
    auto strewn = [index](double stride) { return std::fmod(0.37 + stride * (index + 1), 1); };  // evenly, without rows
    std::string size = Number(std::lerp(repeat.attribute("least").as_double(1), 1, strewn(0.4142)));
    // SVG applies these from right to left: a copy is scaled and turned around its own origin and
    // only then moved.
    return moved(x + width * strewn(0.7549), y + height * strewn(0.5698)) + " rotate(" +
           Number(repeat.attribute("turn").as_double() * index) + ") scale(" + size + ")";
  }

  void Repeat(pugi::xml_node parent, pugi::xml_node repeat) {
    // Expanded once, before copying, so all copies are alike, down to the ids of their clip paths.
    Expand(repeat);
    for (int i = 0; i < repeat.attribute("count").as_int(); ++i)
      CopyInside(parent, repeat, PlaceOfCopy(repeat, i)).append_attribute("delay") =
          i * repeat.attribute("stagger").as_float();
    parent.remove_child(repeat);
  }

  void Mirror(pugi::xml_node parent, pugi::xml_node mirror) {
    // Shapes get their light before they are copied, so in the flipped half it falls from the
    // upper right. The flip is around x = 0.
    Expand(mirror);
    for (const char* side : {"scale(1)", "scale(-1 1)"}) CopyInside(parent, mirror, side);
    parent.remove_child(mirror);
  }

  bool IsLit(pugi::xml_node shape) const {
    std::string_view fill = shape.attribute("fill").value();
    // Only a colour by name has tones to pick from; one that already ends in "-" or "+" is such a
    // tone and stays plain.
    if (!fill.starts_with('{') || fill.ends_with("-}") || fill.ends_with("+}")) return false;
    return shape.attribute("lit").as_int(_lit) > 0 && std::string_view(shape.attribute("stroke").value()) != "none" &&
           !PathOf(shape).empty();
  }

  // The shape in its colour, a crescent of light at the upper left and one of shade at the lower right, the outline.
  void Light(pugi::xml_node parent, pugi::xml_node shape) {
    std::string path = PathOf(shape), fill = shape.attribute("fill").value();
    // "{base}" gives "base", from which the tones "{base+}" and "{base-}" are made below. The
    // counter keeps clip ids apart within one expanded drawing.
    std::string color = fill.substr(1, fill.size() - 2), clip = "lit" + Number(++_clips);
    double width = shape.attribute("lit").as_double(_lit);
    pugi::xml_node group = parent.insert_child_before("g", shape);
    // On the group they act once on the whole. Opacity on each layer would let the lower ones
    // shine through. Apart from these, fill, width of light, outline and stroke, nothing of the
    // shape is carried over.
    for (const char* name : {"transform", "opacity"})
      if (auto value = shape.attribute(name)) group.append_copy(value);
    auto add = [](pugi::xml_node to, const std::string& d, const std::string& colorName) {
      pugi::xml_node drawn = to.append_child("path");
      drawn.append_attribute("d") = d.c_str();
      drawn.append_attribute("fill") = colorName.c_str();
      return drawn;
    };
    pugi::xml_node clipPath = group.append_child("clipPath");
    clipPath.append_attribute("id") = clip.c_str();
    add(clipPath, path, "#000000");
    add(group, path, fill).append_attribute("stroke") = "none";
    pugi::xml_node inside = group.append_child("g");
    inside.append_attribute("clip-path") = ("url(#" + clip + ")").c_str();
    inside.append_attribute("stroke") = "none";
    auto crescent = [&](double x, double y, const char* tone) {
      // A huge rectangle with a hole in the shape's form. Moved aside and clipped to the unmoved
      // shape, it leaves a strip on the side the hole has moved away from.
      pugi::xml_node drawn = add(inside, "M-3000-3000h6000v6000h-6000z" + path, "{" + color + tone + "}");
      drawn.append_attribute("fill-rule") = "evenodd";
      drawn.append_attribute("transform") = ("translate(" + Number(x) + " " + Number(y) + ")").c_str();
    };
    // With a width of 9 the hole moves by 6.3 and 8.1 to the lower right, which leaves light at
    // the upper left. The shade moves by -9 and -10.8.
    crescent(width * 0.7, width * 0.9, "+");
    crescent(-width, -width * 1.2, "-");
    // Comes last, or the crescents would cover the inner half of the line. A shape without a
    // stroke of its own inherits the pen's from the group in Render.
    pugi::xml_node outline = add(group, path, "none");
    for (const char* name : {"stroke", "stroke-width"})
      if (auto value = shape.attribute(name)) outline.append_copy(value);
    parent.remove_child(shape);
  }

  ReadDrawing _read;
  // Not a copy: the caller's text has to outlive the Expander.
  std::string_view _mood;
  int _lit;
  int _clips = 0;
};

}  // namespace

Artist::Artist(const std::vector<fs::path>& folders, Palette palette, Pen pen)
    : _palette(std::move(palette)), _pen(pen) {
  for (const fs::path& folder : folders) ReadFolder(folder);
}

void Artist::ReadFolder(const fs::path& folder) {
  // The order within a folder is not defined, and the first drawing of a name stays, so a name
  // should appear only once in each folder.
  for (const auto& entry : fs::directory_iterator(folder)) {
    if (entry.path().extension() != ".svg") continue;
    std::string name = entry.path().stem(), text = ReadText(entry.path());
    if (name != "drawings") {
      _drawings.emplace(name, text);
      continue;
    }
    pugi::xml_document all;
    // As a fragment the file may hold many drawings side by side, without a root around them.
    if (auto result = all.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_fragment); !result)
      throw std::runtime_error(entry.path().string() + ": " + result.description());
    for (pugi::xml_node drawing : all.children("drawing")) {
      std::ostringstream inside;
      for (pugi::xml_node part : drawing.children()) part.print(inside, "", pugi::format_raw);
      _drawings.emplace(drawing.attribute("id").value(), inside.str());
    }
  }
}

std::vector<std::string> Artist::Names() const {
  std::vector<std::string> names;
  // Sorted, as the map is.
  for (const auto& [name, text] : _drawings) names.push_back(name);
  return names;
}

Raster Artist::Paint(std::string_view drawing, float scale, std::string_view mood, const Parameters& with) const {
  // Puts the name of the requested drawing in front, since the problem may lie in a part deep
  // inside it.
  try {
    return Render(Expand(drawing, mood, with), scale);
  } catch (const std::exception& problem) { throw std::runtime_error(std::string(drawing) + ": " + problem.what()); }
}

std::string Artist::Expand(std::string_view drawing, std::string_view mood, const Parameters& with) const {
  auto read = [this](std::string_view name) {
    auto found = _drawings.find(name);
    if (found == _drawings.end()) throw std::runtime_error("no drawing '" + std::string(name) + "'");
    return found->second;
  };
  pugi::xml_document document;
  // The drawing is wrapped as a part, so the outermost one takes the same way as those within:
  // parameters become attributes, and one named "transform" moves the whole.
  pugi::xml_node whole = document.append_child("part");
  whole.append_attribute("src") = std::string(drawing).c_str();
  for (const auto& [name, value] : with) whole.append_attribute(name.c_str()) = value.c_str();
  Expander(read, mood, _pen.lit).Expand(document);
  std::ostringstream expanded;
  document.save(expanded, "", pugi::format_raw | pugi::format_no_declaration);
  // The palette comes last, because parts and lights leave new colour tokens in the text.
  return _palette.Fill(expanded.str());
}

Raster Artist::Render(const std::string& svg, float scale) const {
  std::string text = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='-600 -700 1200 1200'><g stroke='" +
                     base::ColorText(_palette.Find(_pen.color)) + "' stroke-width='" + Number(_pen.width) +
                     "' stroke-linejoin='round' stroke-linecap='round' fill='none'>" + svg + "</g></svg>";
  GError* error = nullptr;
  std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error), &g_object_unref);
  if (!handle) throw std::runtime_error(error->message);
  auto render = [&](double zoom, double left, double top, int width, int height) {
    Surface surface = MakeSurface(width, height);
    // Where the whole canvas lies, in pixels of the surface. Shifting it by left and top makes the
    // surface a window onto a part of it.
    RsvgRectangle all{-left, -top, canvas * zoom, canvas * zoom};
    if (!rsvg_handle_render_document(handle.get(), Draw(surface).get(), &all, &error))
      throw std::runtime_error(error->message);
    return surface;
  };
  // A rough picture tells where something is; only that part is painted in full size.
  constexpr int rough = canvas / 5;
  Raster found = Trim(render(0.2, 0, 0, rough, rough), {}, 1);
  // Nothing visible, or all of it outside the canvas.
  if (found.IsEmpty()) return {};
  // One rough pixel is 5 * scale final ones, and one more is kept on each side for faint edges. At
  // scale 2, something found at 100 and 20 wide starts at 99 * 10 = 990 and gets 22 * 10 + 1 = 221
  // pixels. Whole numbers keep the pixel grid in place.
  double zoom = 5 * scale, left = std::floor((-found.origin.x - 1) * zoom),
         top = std::floor((-found.origin.y - 1) * zoom);
  Surface full = render(scale, left, top, static_cast<int>((found.width + 2) * zoom) + 1,
                        static_cast<int>((found.height + 2) * zoom) + 1);
  // The origin lies at (600, 700) of the canvas; in the example above that is 1200 - 990 = 210
  // pixels from the left edge.
  return Trim(full, {static_cast<float>(600 * scale - left), static_cast<float>(700 * scale - top)}, scale);
}

}  // namespace art
