/*
 * Turns placed glyphs into quads, with the bars behind and across them. Fill adds marks, then
 * letters, then underlines and strikes, so that later ones cover earlier ones. MaterialOf chooses
 * what a run is drawn with, and ReachOf tells from it how much of the distance field's rim the
 * quads must include. A finished Build has to come first; AddGlyphs then writes `part` and
 * `firstVertex` into the glyph records, through which effects find a letter's vertices.
 */
#include <algorithm>

#include "engine/text/text_layout.h"

namespace engine {
namespace {

constexpr float boldWeight = 0.09f;  // in the unit of "_FaceDilate"
constexpr float slant = 0.2f;
// Far above `boldWeight`, so that one number carries both: 8.09 is the face alone of a bold
// letter.
constexpr float faceAlone = 8;  // added to a vertex's weight: paint the letter without its outline

Material& MaterialOf(const Run& run, const TextLook& look) {
  if (run.material) return *run.material;
  return look.material ? *look.material : run.font->OwnMaterial();
}

Color ColorOf(const Run& run, Color text) {
  if (!run.hasColor) return text.WithAlpha(text.a * run.color.a);
  return run.color.WithAlpha(run.color.a * text.a);
}

bool HasOutline(const TextLook& look) {
  static const base::Name outlineWidth = "_OutlineWidth";
  const Properties::Value* width = look.own ? look.own->Find(outlineWidth) : nullptr;
  return width && (*width)[0] > 0;
}

void AddQuadOf(Mesh& mesh, std::size_t firstVertex) {
  auto first = static_cast<std::uint32_t>(firstVertex);
  mesh.AddTriangle(first, first + 1, first + 2);
  mesh.AddTriangle(first, first + 2, first + 3);
}

// The outline of a letter lies over the letter before it, which is therefore painted once more.
void AddFacesAgain(Mesh& mesh, std::size_t firstVertex, std::size_t count) {
  for (std::size_t i = 0; i < 4 * count; ++i) {
    // The copies stand 4 * count behind their originals, in the same order, and their triangles
    // follow all the first ones, so the faces cover the neighbours' outlines.
    Vertex vertex = mesh.vertices[firstVertex + i];
    vertex.weight += faceAlone;
    mesh.AddVertex(vertex);
  }
  for (std::size_t quad = 0; quad < count; ++quad) AddQuadOf(mesh, firstVertex + 4 * (count + quad));
}

struct Bar {
  float y, height;
  Color color;
  bool operator==(const Bar&) const = default;
};

// A solid bar with clean edges at any thickness. The block in the font is stretched in its middle, and bars that are
// thinner than the block are made from its edges alone.
void AddBar(Mesh& mesh, const Font& font, const Rect& bar, float em, Color color, float reach) {
  const Glyph& block = font.Block();
  float texel = em / Font::texelsPerEm, uvTexel = block.uv.width / (block.box.width * Font::texelsPerEm);
  float inner = block.advance * Font::texelsPerEm;  // of the block, in texels
  struct Cut {
    float place, uv;
  };
  // Each axis has four cuts: the outer rims and two corners between them. With a block 8 texels
  // wide, a bar of 20 gets corners of 4, and the 12 between them stretch the single middle
  // coordinate. A bar of 3 gets corners of 1.5 that meet, so the middle patch has no size and the
  // loop below skips it.
  auto cuts = [&](float from, float length, float uv) {
    float corner = std::min(inner / 2, length / texel / 2), rim = std::min(reach, Font::rim);
    float first = uv + Font::rim * uvTexel, last = first + inner * uvTexel;
    return std::array<Cut, 4>{{{from - rim * texel, first - rim * uvTexel},
                               {from + corner * texel, first + corner * uvTexel},
                               {from + length - corner * texel, last - corner * uvTexel},
                               {from + length + rim * texel, last + rim * uvTexel}}};
  };
  auto xs = cuts(bar.x, bar.width, block.uv.x), ys = cuts(bar.y, bar.height, block.uv.y);
  auto corner = [&](int x, int y) { return Vertex{{xs[x].place, ys[y].place}, {xs[x].uv, ys[y].uv}, color}; };
  for (int y = 0; y < 3; ++y)
    for (int x = 0; x < 3; ++x)
      if (xs[x + 1].place > xs[x].place && ys[y + 1].place > ys[y].place)
        mesh.AddQuad(corner(x, y), corner(x, y + 1), corner(x + 1, y + 1), corner(x + 1, y));
}

void AddGlyph(Mesh& mesh, GlyphRecord& glyph, const Run& run, Color color, float reach) {
  const Glyph& shape = *glyph.shape.glyph;
  // Rim that the effects don't reach is cut off all round: with a rim of 9 and a reach of 3, say,
  // 6 texels on each side. Box and uv must shrink by the same share, or the letter would be
  // distorted.
  float spare = std::max(0.0f, Font::rim - reach) / Font::texelsPerEm;  // of the rim
  float uvSpare = spare * shape.uv.width / shape.box.width, uvSpareY = spare * shape.uv.height / shape.box.height;
  Rect box{glyph.origin + (shape.box.x + spare) * glyph.size, glyph.baseline + (shape.box.y + spare) * glyph.size,
           (shape.box.width - 2 * spare) * glyph.size, (shape.box.height - 2 * spare) * glyph.size};
  Rect uv{shape.uv.x + uvSpare, shape.uv.y + uvSpareY, shape.uv.width - 2 * uvSpare, shape.uv.height - 2 * uvSpareY};
  Vec2 letter{std::max(glyph.advanceEnd - glyph.origin, 0.01f), std::max(glyph.ascent - glyph.descent, 0.01f)};
  auto corner = [&](float x, float y, float u, float v) {
    // The place within the letter's cell is taken before x is slanted; the floors of 0.01 above
    // keep the division from zero.
    Vec2 face{(x - glyph.origin) / letter.x, (y - glyph.descent) / letter.y};
    // Slants about the baseline: a corner 10 above it moves 2 to the right, one below it to the
    // left.
    if (run.italic) x += slant * (y - glyph.baseline);
    return Vertex{{x, y}, {u, v}, color, face, run.bold ? boldWeight : 0};
  };
  // Must be read before the corners are added; their order is the one that GlyphRecord promises.
  glyph.firstVertex = static_cast<std::uint32_t>(mesh.vertices.size());
  mesh.AddVertex(corner(box.x, box.y, uv.x, uv.y));
  mesh.AddVertex(corner(box.x, box.Top(), uv.x, uv.Top()));
  mesh.AddVertex(corner(box.Right(), box.Top(), uv.Right(), uv.Top()));
  mesh.AddVertex(corner(box.Right(), box.y, uv.Right(), uv.y));
}

}  // namespace

float ReachOf(const Material& material, const Properties* own) {
  static const base::Name faceDilate = "_FaceDilate", outlineWidth = "_OutlineWidth",
                          outlineSoftness = "_OutlineSoftness", offsetX = "_UnderlayOffsetX",
                          offsetY = "_UnderlayOffsetY", underlayDilate = "_UnderlayDilate",
                          underlaySoftness = "_UnderlaySoftness", glowOffset = "_GlowOffset", glowOuter = "_GlowOuter",
                          gradientScale = "_GradientScale", underlay = "UNDERLAY_ON", glow = "GLOW_ON";
  auto value = [&](base::Name name) {
    const Properties::Value* set = own ? own->Find(name) : nullptr;
    return set ? (*set)[0] : material.Float(name);
  };
  float dilate = value(faceDilate);
  float reach = dilate + value(outlineWidth) + value(outlineSoftness) / 2;
  if (material.HasFeature(underlay)) {
    float offset = std::max(std::abs(value(offsetX)), std::abs(value(offsetY)));
    reach = std::max(reach, dilate + value(underlayDilate) + value(underlaySoftness) + offset);
  }
  if (material.HasFeature(glow)) reach = std::max(reach, dilate + value(glowOffset) + value(glowOuter));
  constexpr float step = 3;  // so that a pulsing glow doesn't change the mesh in every frame
  // The result is in texels, rounded up to steps of 3: a reach of 0.25 at a scale of 10 gives 3.5,
  // which becomes 6. The field holds nothing beyond its rim, hence the limit.
  return std::min(Font::rim, std::ceil((reach * value(gradientScale) + 1) / step) * step);
}

void TextLayout::Fill(Mesh& mesh, const TextLook& look) {
  auto mark = [](const Run& run, const GlyphRecord& glyph) -> std::optional<Bar> {
    if (run.mark.a <= 0) return std::nullopt;
    return Bar{glyph.descent, glyph.ascent - glyph.descent, run.mark};
  };
  auto underline = [&](const Run& run, const GlyphRecord& glyph) -> std::optional<Bar> {
    float thickness = run.font->LineThickness() * glyph.size;
    if (!run.underline) return std::nullopt;
    return Bar{glyph.baseline + run.font->Underline() * glyph.size - thickness / 2, thickness,
               ColorOf(run, look.color)};
  };
  auto strike = [&](const Run& run, const GlyphRecord& glyph) -> std::optional<Bar> {
    float thickness = run.font->LineThickness() * glyph.size;
    if (!run.strike) return std::nullopt;
    // Centred on half the x-height: with 20 for that height and a thickness of 2, the bar runs
    // from 9 to 11 above the baseline.
    return Bar{glyph.baseline + (run.font->XHeight() * glyph.size - thickness) / 2, thickness,
               ColorOf(run, look.color)};
  };
  AddBars(mesh, look, mark);
  AddGlyphs(mesh, look);
  AddBars(mesh, look, underline);
  AddBars(mesh, look, strike);
}

// `barOf` gives the bar of a glyph, or none; neighbours with equal bars share one.
template <class BarOf>
void TextLayout::AddBars(Mesh& mesh, const TextLook& look, BarOf barOf) {
  for (const TextLine& line : _lines)
    for (std::size_t i = line.first, next; i < line.end; i = next) {
      next = i + 1;
      const GlyphRecord& glyph = _glyphs[i];
      const Run& run = _text.runs[glyph.run];
      std::optional<Bar> bar = barOf(run, glyph);
      if (!bar) continue;
      while (next < line.end && barOf(_text.runs[_glyphs[next].run], _glyphs[next]) == bar) ++next;
      // `line.right` leaves out the spaces at the line's end, so they get no bar; one that is left
      // without width is skipped below.
      float right = std::min(_glyphs[next - 1].advanceEnd, line.right);
      Material& material = MaterialOf(run, look);
      mesh.Use(run.font->Page(run.font->Block().page), &material);
      if (right > glyph.origin)
        AddBar(mesh, *run.font, {glyph.origin, bar->y, right - glyph.origin, bar->height}, glyph.size, bar->color,
               ReachOf(material, look.own));
    }
}

// Vertices stand in reading order; the indices are sorted by what they are drawn with.
void TextLayout::AddGlyphs(Mesh& mesh, const TextLook& look) {
  // A layout can be filled again without being built, so the parts of the last mesh are cleared
  // first; in the loop below -1 means not yet drawn.
  for (GlyphRecord& glyph : _glyphs) glyph.part = -1;
  for (std::size_t i = 0; i < _glyphs.size(); ++i) {
    if (!_glyphs[i].isVisible || _glyphs[i].part >= 0) continue;
    Ref<Texture> page = _glyphs[i].shape.font->Page(_glyphs[i].shape.glyph->page);
    Material& material = MaterialOf(_text.runs[_glyphs[i].run], look);
    float reach = ReachOf(material, look.own);
    mesh.Use(page, &material);
    auto part = static_cast<std::int32_t>(mesh.parts.size()) - 1;
    std::size_t firstVertex = mesh.vertices.size();
    // Gathers all later letters that share material and page with this one, so each such pair
    // takes one pass even when its letters are scattered.
    for (std::size_t j = i; j < _glyphs.size(); ++j) {
      GlyphRecord& glyph = _glyphs[j];
      const Run& run = _text.runs[glyph.run];
      if (!glyph.isVisible || &MaterialOf(run, look) != &material ||
          glyph.shape.font->Page(glyph.shape.glyph->page) != page)
        continue;
      glyph.part = part;
      AddGlyph(mesh, glyph, run, ColorOf(run, look.color), reach);
    }
    std::size_t count = (mesh.vertices.size() - firstVertex) / 4;
    // What is drawn later lies on top: three letters go in as 0, 1, 2, or as 2, 1, 0 with
    // `firstOnTop`.
    for (std::size_t quad = 0; quad < count; ++quad)
      AddQuadOf(mesh, firstVertex + 4 * (look.firstOnTop ? count - 1 - quad : quad));
    // A lone letter has no neighbour whose face its outline could cover.
    if (count > 1 && HasOutline(look)) AddFacesAgain(mesh, firstVertex, count);
  }
}

}  // namespace engine
