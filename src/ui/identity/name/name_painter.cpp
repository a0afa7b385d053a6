/*
 * Turns a name into tagged text, fits it to its label and fills one mesh with letters, capital,
 * ornaments and particles. LayOut stores the rewritten text's flags and the name's box, and Fill
 * reads both, so a layout has to go through LayOut before it is filled. Capital and ornaments have
 * only invisible placeholders in the text; their pictures are drawn into those gaps afterwards.
 * Motion is applied to the finished vertices, so a new moment needs another Fill but no new
 * layout.
 */
#include "ui/identity/name/name_painter.h"

#include "content/cosmetics/ns_math.h"
#include "ui/identity/layers.h"
#include "ui/identity/name/name_style_assets.h"

namespace ui {
namespace {

using namespace content;
using namespace engine;

constexpr float halfLetter = 0.575f;  // ems from a letter's middle to the ends of its face

std::string Ems(float length) { return base::FormatNumber(length, "0.###") + "em"; }

// The holder has to show exactly one character: mspace then makes the gap as wide as asked, and
// Letters counts one record for each pad.
std::string EmptyPlace(float ems, std::string_view holder) {
  return base::Format("<color=#00000000><mspace={0}>{1}</mspace></color>", Ems(ems), holder);
}

std::u32string LettersOf(std::string_view text, const TextFormat& format) {
  RichText parsed;
  parsed.Parse(text, format);
  return std::move(parsed.letters);
}

// What stands at the text's start and shows no letter: a tag, or a mark of escaping. Empty where a letter does.
std::string_view UnseenAtStart(std::string_view text, const TextFormat& format) {
  // Parses only the first character, or all up to the first '>' if that is '<'. For "<b>Al" the
  // piece "<b>" shows no letter and is returned; if the piece does show letters, the '<' is taken
  // as a letter by itself.
  std::size_t end = 0;
  if (base::ReadCharacter(text, end) == '<' && text.find('>') != text.npos) end = text.find('>') + 1;
  return LettersOf(text.substr(0, end), format).empty() ? text.substr(0, end) : "";
}

// The capital's glyph must be the one for the shown case, since the text engine won't convert it.
char32_t InCase(char32_t letter, const TextFormat& format) {
  if (format.upper || format.smallCaps) return base::Upper(letter);
  return format.lower ? base::Lower(letter) : letter;
}

}  // namespace

NamePainter::NamePainter(const NameStyleDef& style, bool animated)
    : style(style),
      animated(animated),
      _font(NameStyleAssets::GetFont(style.Font)),
      _material(&NameStyleAssets::GetMaterial(style, NsPart::Body, animated)),
      _mode(FaceTextures::TexMode(style.Fill, style.FaceAnim)),
      _capital(style, animated),
      _left(style.Left, NameOrnaments::Left),
      _right(style.Right, NameOrnaments::Right),
      _particles(style) {
  // An empty tag later means that alternate letters keep the ordinary material.
  if (_font && style.AltOutline)
    _altTag = NameStyleAssets::RegisterTag(*_font, NameStyleAssets::GetMaterial(style, NsPart::Alt, animated));
}

// A face that only flows is left to the material. Ornaments count as moving by their width alone,
// even if their animation does nothing.
bool NamePainter::MovesVertices() const {
  auto moves = [](NsFaceAnim anim) { return anim != NsFaceAnim::None && anim != NsFaceAnim::Flow; };
  bool letters = style.Motion != NsMotion::None || style.WordMotion != NsWordMotion::None || style.FlickerPeriod > 0;
  bool faces = moves(style.FaceAnim) || moves(style.CapFaceAnimResolved());
  bool around = style.HasFx() || style.CapHorns || _capital.HasMovingBackdrop() || _left.Width() + _right.Width() > 0;
  return animated && (letters || faces || around);
}

// --- setting ---

NamePainter::Rewritten NamePainter::Rewrite(std::string_view text, const TextFormat& format) const {
  // A name of spaces alone, or of nothing, gets no pads, so no ornaments stand around an empty
  // place.
  if (std::ranges::all_of(LettersOf(text, format), &base::IsSpace)) return {format.rich ? std::string(text) : ""};
  Rewritten name{.hasLeftPad = isDecorated && _left.Width() > 0, .hasRightPad = isDecorated && _right.Width() > 0};
  if (std::abs(style.LetterSpacing) > 0.0001f) name.text += "<cspace=" + Ems(style.LetterSpacing) + ">";
  if (name.hasLeftPad) name.text += EmptyPlace(_left.Width(), "|");
  int count = 0;
  for (std::size_t at = 0; at < text.size();) {
    // Tags are copied without raising `count`, so capital and alternation go by shown letters.
    if (std::string_view tag = UnseenAtStart(text.substr(at), format); !tag.empty()) {
      name.text += tag;
      at += tag.size();
      continue;
    }
    std::size_t from = at;
    char32_t shown = InCase(base::ReadCharacter(text, at), format);
    // Styled turns rich text on, so a '<' from a plain name must be escaped or it could be read as
    // a tag.
    std::string letter = EscapeRich(text.substr(from, at - from));
    // Only the very first shown letter can become the capital; if it is a space, the name has
    // none.
    if (float width = count == 0 && isDecorated ? _capital.WidthFor(shown) : 0; width > 0) {
      name.capital = shown;
      letter = EmptyPlace(width, letter);
    }
    name.text += count++ % 2 ? AlternateLetter(letter) : letter;
  }
  if (name.hasRightPad) name.text += EmptyPlace(_right.Width(), "|");
  return name;
}

std::string NamePainter::AlternateLetter(const std::string& letter) const {
  std::string outlined = _altTag.empty() ? letter : _altTag + letter + "</font>";
  return style.AltSize ? "<size=132%>" + outlined + "</size>" : outlined;
}

TextFormat NamePainter::Styled(TextFormat format, float fit) const {
  // Must come before the next line, which overwrites the label's own font.
  if (_font) _font->AddFallback(format.font ? format.font : Font::Default());
  format.font = _font;
  format.size *= style.Fz * fit;
  format.maxSize *= style.Fz * fit;
  format.minSize = std::min(format.minSize * style.Fz * fit, format.maxSize);
  format.bold = format.italic = false;
  format.rich = true;
  return format;
}

// Of the label's width; what stands beside the letters moves, and wants air.
float NamePainter::Share() const {
  return style.Left.empty() && style.Right.empty() && style.CapBg == NsCapBg::None ? 0.97f : 0.92f;
}

// So much that a label which gets it has no need to shrink.
Vec2 NamePainter::Measure(std::string_view text, const TextFormat& format, float width) const {
  // The inverse of the share that FitFor allows: at 0.92, text 92 wide asks for 100, and FitFor
  // then finds 92 of room.
  Vec2 size = MeasureText(Rewrite(text, format).text, Styled(format, 1), width);
  return {format.wrap ? size.x : size.x / Share(), size.y};
}

float NamePainter::FitFor(const TextLayout& layout, const TextFormat& format, float width) const {
  float room = (width - format.margins.Width()) * Share(), wanted = layout.Extent().x - format.margins.Width();
  if (format.wrap || width <= 1 || wanted <= std::max(0.f, room * 1.01f)) return 1;
  // Auto-sizing may have shrunk the text already, and `wanted` is measured after that. With room
  // 97, wanted 194 and a size at 0.8 of the largest, the fit is 0.4 rather than 0.5.
  float current = format.autoSize ? layout.Size() / std::max(0.01f, format.maxSize * style.Fz) : 1;
  return std::max(SmallestFit, room * current / wanted);
}

void NamePainter::LayOut(TextLayout& layout, std::string_view text, const TextFormat& format, const Rect& box) {
  _laidOut = Rewrite(text, format);
  // The first pass runs without an ellipsis, because a cut text would hide how wide the whole name
  // is. The second applies the fit and lets the ellipsis back in.
  TextFormat uncut = Styled(format, 1);
  uncut.ellipsis = false;
  layout.Build(_laidOut.text, uncut, box);
  float fit = FitFor(layout, format, box.width);
  if (fit != 1 || format.ellipsis) layout.Build(_laidOut.text, Styled(format, fit), box);
  // The right pad ends the text, so a cut takes it away. The flag must fall before ComputeExtents,
  // or Letters would drop a real letter in its place.
  if (layout.IsCut()) _laidOut.hasRightPad = false;
  ComputeExtents(layout);
}

std::span<const GlyphRecord> NamePainter::Letters(const TextLayout& layout) const {
  std::span<const GlyphRecord> all = layout.Glyphs();
  // The flags count as 0 or 1: seven records with both pads leave the five from the second on.
  std::size_t pads = _laidOut.hasLeftPad + _laidOut.hasRightPad;
  return all.size() > pads ? all.subspan(_laidOut.hasLeftPad, all.size() - pads) : all.first(0);
}

void NamePainter::ComputeExtents(const TextLayout& layout) {
  std::span<const GlyphRecord> letters = Letters(layout);
  // A box with no letters makes Fill draw nothing.
  _box = {};
  if (std::ranges::none_of(letters, &GlyphRecord::isVisible)) return;
  const GlyphRecord& first = letters.front();
  float em = std::max(0.01f, first.size), middle = (first.ascent + first.descent) / 2;
  _box = {.em = em,
          .left = first.origin,
          .right = std::max(first.origin, letters.back().advanceEnd - em * style.LetterSpacing),
          .baseline = first.baseline,
          .top = middle + halfLetter * em * (style.AltSize ? 1.15f : 1),
          .bottom = middle - halfLetter * em,
          .letterCount = static_cast<int>(letters.size())};
  // Comes last, since Place reads em, left and baseline from the box and then widens its top and
  // bottom.
  if (_laidOut.capital) _capital.Place(_laidOut.capital, _box);
}

// --- drawing ---

void NamePainter::Fill(TextLayout& layout, Mesh& mesh, double time) const {
  if (_box.letterCount == 0) return;
  if (!animated) time = stillTime;
  WordPose word = WordFrame(style, _box, time);
  if (_laidOut.capital) _capital.AddBackdropTo(mesh, _box, word, time);
  // Has to run before MoveLetter, which changes the vertices written here. The backdrop is already
  // in the mesh and so lies beneath the letters.
  layout.Fill(mesh, {.material = _material, .firstOnTop = style.ReverseDraw});
  for (int index = 0; const GlyphRecord& glyph : Letters(layout)) {
    // Spaces use up an index too. The capital's placeholder is skipped, as AddTo draws the real
    // letter.
    if (glyph.isVisible && (index > 0 || !_laidOut.capital)) MoveLetter(mesh, glyph, index, word, time);
    ++index;
  }
  if (_laidOut.capital) _capital.AddTo(mesh, _box, word, time);
  if (_laidOut.hasLeftPad) _left.AddTo(mesh, _box, time);
  if (_laidOut.hasRightPad) _right.AddTo(mesh, _box, time);
  if (animated && isDecorated) _particles.AddTo(mesh, _box, time);
}

void NamePainter::MoveLetter(Mesh& mesh, const GlyphRecord& glyph, int index, const WordPose& word, double time) const {
  LetterPose pose = LetterFrame(style, index, _box.letterCount, time);
  Vec2 pivot{(glyph.origin + glyph.advanceEnd) / 2,
             (glyph.ascent + glyph.descent) / 2 - (pose.fromBottom ? halfLetter * glyph.size : 0)};
  Affine place = Placed(pivot + pose.offset * glyph.size, pose.turn, pose.scale);
  Color tint = pose.tint.WithAlpha(base::Clamp01(pose.alpha * word.alpha));
  LetterFace face{_mode, index, halfLetter, SweepImageX(time, style.FacePeriod, 0.05f * static_cast<float>(index)),
                  HueColumn(style.FaceAnim, time, index)};
  bool carriesLight = NameStyleAssets::IsVertexSweep(style);
  for (Vertex& vertex : std::span(mesh.vertices).subspan(glyph.firstVertex, 4)) {
    // Read before the position is overwritten, so that the face follows the letter and not its
    // motion.
    Vec2 onFace = face.BaseAt(glyph, vertex.position);
    vertex.position = word.Apply(place.Apply(vertex.position - pivot));
    vertex.uv2 = face.Moved(onFace);
    vertex.color = vertex.color * tint;
    if (!carriesLight) continue;
    // A band of light around sweep + 2 that fades to nothing at a distance of 0.45: at 0.225 the
    // factor is 1.11.
    float light = 1 + 0.22f * base::Clamp01(1 - std::abs(onFace.x - (face.sweep + 2)) / 0.45f);
    vertex.color = NsMath::Bright(vertex.color, NameStyleAssets::VertexSweepBase * light);
  }
}

}  // namespace ui
