/*
 * Turns marked-up text into placed glyphs. Build parses it, finds a shape for each letter, breaks
 * lines at a given or searched size, cuts what doesn't fit, evens out centred lines and at last
 * places everything in the box. Until Place runs, pens count from the line's start and heights are
 * negative numbers below the first line's top; afterwards both are box coordinates, on which
 * LinkAt, CaretAt, CharacterAt and Bounds rely. Breaking can be repeated at will before Cut, since
 * it rewrites sizes and positions but not the list of glyphs.
 */
#include "engine/text/text_layout.h"

#include <algorithm>

#include "base/text.h"
#include "engine/text/emoji.h"

namespace engine {
namespace {

constexpr float unlimited = 1e8f;
constexpr float smallCapital = 0.8f;
constexpr float boldAdvance = 0.03f;  // ems that thicker letters need
constexpr char32_t narrowSpace = 0x202F, ellipsis = 0x2026, partingDot = 0xB7;

bool HasNoWidth(char32_t letter) {
  return letter < 0x20 || letter == 0x200B || letter == 0xFEFF || ChangesEmoji(letter);
}
bool IsInvisible(char32_t letter) { return HasNoWidth(letter) || base::IsSpace(letter); }
bool MayBreakAfter(char32_t letter) {
  return letter == ' ' || letter == '\t' || letter == '-' || letter == 0x200B || letter == 0x2013 || letter == 0x2014;
}

// Within which the lines are about as long as each other: the narrowest width that takes no more of them.
template <class CountLines>
float EvenWidth(float width, CountLines linesWithin) {
  // Halves the span between half the width and the full one; `width` stays one that was tried and
  // took no more lines. From 400 the span shrinks from 200 to 200 / 64, about 3.
  constexpr int steps = 6;
  std::size_t lines = linesWithin(width);
  float tooNarrow = width / 2;
  for (int i = 0; i < steps; ++i) {
    float middle = (tooNarrow + width) / 2;
    (linesWithin(middle) > lines ? tooNarrow : width) = middle;
  }
  return width;
}

char32_t InCase(char32_t letter, const TextFormat& format) {
  if (format.upper || format.smallCaps) return base::Upper(letter);
  return format.lower ? base::Lower(letter) : letter;
}

Font::Letter ShapeOf(const Font& font, char32_t letter) {
  static constexpr Glyph nothing;
  if (letter == narrowSpace && !font.Own(letter)) letter = ' ';  // its width is cut where it is set
  if (letter == '\t') letter = ' ';
  if (HasNoWidth(letter)) return {&font, &nothing};
  return font.Search(letter);
}

// A monospace run overrides all else. Otherwise the advance is in ems until the last line: a tab,
// set as a space of 0.25, takes 0.25 * 4 * 20 = 20 at size 20.
float AdvanceOf(const GlyphRecord& glyph, const Run& run, float room) {
  if (run.monospace.value != 0) return run.monospace.In(glyph.size, room);
  float advance = glyph.shape.glyph->advance + (run.bold ? boldAdvance : 0);
  if (glyph.letter == narrowSpace && !glyph.shape.font->Own(narrowSpace)) advance *= 0.6f;
  if (glyph.letter == '\t') advance *= 4;
  return advance * glyph.size;
}

}  // namespace

void TextLayout::Build(std::string_view text, const TextFormat& format, const Rect& box) {
  _text.Parse(text, format);
  _isCut = false;
  Rect inner = format.margins.Inside(box);
  Vec2 room = inner.Size();
  FindShapes(format);
  if (format.autoSize) FitSize(format, room);
  else BreakLines(format, room, format.size);
  if (format.ellipsis) Cut(room);
  bool isCentred = static_cast<int>(format.align) % 3 == 1;
  if (isCentred && format.wrap && room.x < unlimited && _lines.size() > 1 && !_splitWord && !_isCut) {
    auto linesWithin = [&](float width) {
      BreakLines(format, {width, room.y}, _size);
      // A width that splits a word counts as one line per glyph, so that the search turns it down.
      return _splitWord ? _glyphs.size() : _lines.size();
    };
    // The search may end on a width it rejected, so the lines are broken once more for the one it
    // returned.
    linesWithin(EvenWidth(_extent.x, linesWithin));
  }
  Place(format.align, inner);
  _extent += {format.margins.Width(), format.margins.Height()};
}

void TextLayout::FindShapes(const TextFormat& format) {
  Ref<Font> standard;
  for (Run& run : _text.runs)
    if (!run.font) run.font = standard ? standard : standard = Font::Default();
  _glyphs.clear();
  std::uint32_t run = 0;
  for (std::size_t i = 0; i < _text.letters.size(); ++i) {
    while (run + 1 < _text.runs.size() && _text.runs[run + 1].first <= i) ++run;
    char32_t letter = InCase(_text.letters[i], format);
    GlyphRecord glyph{.letter = letter, .run = run};
    // In small capitals "Ab" becomes A at full size and B at 0.8 of it; a letter that was a
    // capital already keeps its size.
    if (format.smallCaps && letter != _text.letters[i]) glyph.scale = smallCapital;
    if (const Font* font = _text.runs[run].font.Get()) glyph.shape = ShapeOf(*font, letter);
    glyph.isVisible = glyph.shape.glyph && glyph.shape.glyph->box.width > 0 && !IsInvisible(letter);
    if (glyph.shape.glyph) _glyphs.push_back(glyph);  // without any font there is no text
  }
}

// Glyphs go on the line until one that isn't a space would pass the edge; then the loop steps back
// to the last break. With letters and spaces 10 wide and room for 35, the second word of "aa bb"
// fails at 30 + 10, the line ends after the space with `right` at 20, and the first b starts again
// at 0.
void TextLayout::BreakLines(const TextFormat& format, Vec2 room, float size) {
  constexpr std::size_t none = static_cast<std::size_t>(-1);
  _size = size;
  _lines.clear();
  _extent = {};
  _splitWord = false;
  float whole = room.x < unlimited ? room.x : 0;  // what percentages mean
  float pen = 0, right = 0;
  std::size_t lineStart = 0, lastBreak = none;
  float rightAtBreak = 0;
  auto endLine = [&](std::size_t end, float lineRight) {
    EndLine(format, end, lineRight);
    lineStart = end;
    lastBreak = none;
    pen = right = 0;
  };
  for (std::size_t i = 0; i < _glyphs.size(); ++i) {
    GlyphRecord& glyph = _glyphs[i];
    const Run& run = _text.runs[glyph.run];
    glyph.size = run.size.In(size, size) * glyph.scale;
    if (i == lineStart || glyph.run != _glyphs[i - 1].run) pen = std::max(pen, run.indent.In(glyph.size, whole));
    float advance = AdvanceOf(glyph, run, whole);
    float spacing = run.characterSpacing.In(glyph.size, whole) + format.characterSpacing * glyph.size / 100;
    bool isSpace = IsInvisible(glyph.letter);
    // `i > lineStart` gives even a glyph wider than the box its line; without it the loop would
    // step back forever. Spaces may hang over the edge.
    if (format.wrap && !isSpace && i > lineStart && pen + advance > room.x + 0.01f) {
      bool atWord = lastBreak != none;
      _splitWord |= !atWord;
      i = atWord ? lastBreak : i - 1;  // goes on behind it, on a new line
      endLine(i + 1, atWord ? rightAtBreak : right);
      continue;
    }
    glyph.origin = pen;
    glyph.advanceEnd = pen + advance + spacing;
    // Spaces at the end and the spacing behind the last letter stay out of what alignment and
    // extent see.
    if (!isSpace) right = pen + advance;
    pen = glyph.advanceEnd;
    bool isBeforeDot = i + 1 < _glyphs.size() && _glyphs[i + 1].letter == partingDot;  // which begins no line
    if (MayBreakAfter(glyph.letter) && !isBeforeDot) {
      lastBreak = i;
      rightAtBreak = right;
    }
    if (glyph.letter == '\n') endLine(i + 1, right);
  }
  // An empty text and one that ends in a line break still get a last line, so a caret has
  // somewhere to stand: "a\n" has two.
  if (lineStart < _glyphs.size() || _glyphs.empty() || _glyphs.back().letter == '\n')
    EndLine(format, _glyphs.size(), right);
}

// Heights are distances below the first line's top until the text is placed.
void TextLayout::EndLine(const TextFormat& format, std::size_t end, float right) {
  TextLine line{.first = _lines.empty() ? 0 : _lines.back().end, .end = end, .right = right};
  float gap = 0;
  auto measure = [&](const Run& run, float size) {
    if (!run.font) return;
    float raise = run.raise.In(size, 0);
    line.ascent = std::max(line.ascent, run.font->Ascent() * size + raise);
    line.descent = std::min(line.descent, run.font->Descent() * size + raise);
    gap = std::max(gap, (run.font->LineHeight() - run.font->Ascent() + run.font->Descent()) * size);
  };
  // An empty line has no glyph to measure and takes its height from the last run.
  if (line.first == end) measure(_text.runs.back(), _size);
  for (std::size_t i = line.first; i < end; ++i)
    if (i == line.first || _glyphs[i].run != _glyphs[i - 1].run || _glyphs[i].scale != _glyphs[i - 1].scale)
      measure(_text.runs[_glyphs[i].run], _glyphs[i].size);
  // The gap goes between lines, not above the first. With ascent 30, descent -10, gap 5 and no
  // extra spacing, two lines have their baselines at -30 and -75 and an extent of 85.
  if (!_lines.empty()) _extent.y += gap + format.lineSpacing * _size / 100;
  line.baseline = -_extent.y - line.ascent;
  _extent.y += line.ascent - line.descent;
  _extent.x = std::max(_extent.x, right);
  _lines.push_back(line);
}

// A size fits when no word is split and nothing passes the box. From 18 to 72 the span of 54 is
// halved ten times until it is below 0.1. `low` is a size that fitted or else the smallest one,
// which is used whether it fits or not. The loop may end on a size that failed, hence the last
// breaking.
void TextLayout::FitSize(const TextFormat& format, Vec2 room) {
  auto fits = [&](float size) {
    BreakLines(format, room, size);
    return !_splitWord && _extent.x <= room.x + 0.01f && _extent.y <= room.y + 0.01f;
  };
  if (fits(format.maxSize)) return;
  float low = std::min(format.minSize, format.maxSize), high = format.maxSize;
  constexpr float fineness = 0.1f;
  while (high - low > fineness) {
    float middle = (low + high) / 2;
    (fits(middle) ? low : high) = middle;
  }
  BreakLines(format, room, low);
}

void TextLayout::Cut(Vec2 room) {
  std::size_t kept = 1;
  while (kept < _lines.size() && _lines[kept].baseline + _lines[kept].descent >= -room.y - 0.01f) ++kept;
  bool tooWide = std::ranges::any_of(_lines, [&](const TextLine& line) { return line.right > room.x + 0.01f; });
  if (_glyphs.empty() || (kept == _lines.size() && !tooWide)) return;
  TextLine& last = _lines[kept - 1];
  const Run& run = _text.runs[_glyphs[last.first].run];
  GlyphRecord dots{.letter = ellipsis,
                   .isVisible = true,
                   .size = _glyphs[last.first].size,
                   .run = _glyphs[last.first].run,
                   .shape = ShapeOf(*run.font, ellipsis)};
  float width = AdvanceOf(dots, run, room.x);
  std::size_t end = last.end;
  while (end > last.first && (IsInvisible(_glyphs[end - 1].letter) || _glyphs[end - 1].advanceEnd + width > room.x))
    --end;
  dots.origin = end > last.first ? _glyphs[end - 1].advanceEnd : 0;
  last.right = dots.advanceEnd = dots.origin + width;
  // The lines below lose their glyphs here, so `_lines` must shrink as well before anything walks
  // it.
  _glyphs.resize(end);
  _glyphs.push_back(dots);
  last.end = end + 1;
  _extent = {0, -last.baseline - last.descent};
  _lines.resize(kept);
  for (const TextLine& line : _lines) _extent.x = std::max(_extent.x, line.right);
  // Keeps Build from evening out the lines, which would break them anew with the dots in the list.
  _isCut = true;
}

void TextLayout::Place(Align align, const Rect& inner) {
  // Align counts row by row: Right is 5, so column 2 and row 1, which takes all the spare width
  // and half the spare height. Spare room may be negative; centred text then sticks out equally on
  // both sides.
  int column = static_cast<int>(align) % 3, row = static_cast<int>(align) / 3;
  float top = inner.Top() - (inner.height - _extent.y) * static_cast<float>(row) / 2;
  for (TextLine& line : _lines) {
    float shift = inner.x + (inner.width - line.right) * static_cast<float>(column) / 2;
    line.left = shift;
    line.right += shift;
    line.baseline += top;
    for (std::size_t i = line.first; i < line.end; ++i) {
      GlyphRecord& glyph = _glyphs[i];
      const Run& run = _text.runs[glyph.run];
      glyph.origin += shift;
      glyph.advanceEnd += shift;
      glyph.baseline = line.baseline + run.raise.In(glyph.size, 0);
      glyph.ascent = glyph.baseline + run.font->Ascent() * glyph.size;
      glyph.descent = glyph.baseline + run.font->Descent() * glyph.size;
    }
  }
}

Rect TextLayout::Bounds() const {
  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (const GlyphRecord& glyph : _glyphs) {
    if (!glyph.isVisible) continue;
    const Rect& box = glyph.shape.glyph->box;
    constexpr float rim = Font::rim / Font::texelsPerEm;
    low = {std::min(low.x, glyph.origin + (box.x + rim) * glyph.size),
           std::min(low.y, glyph.baseline + (box.y + rim) * glyph.size)};
    high = {std::max(high.x, glyph.origin + (box.Right() - rim) * glyph.size),
            std::max(high.y, glyph.baseline + (box.Top() - rim) * glyph.size)};
  }
  return low.x > high.x ? Rect{} : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

std::string_view TextLayout::LinkAt(Vec2 point) const {
  for (const GlyphRecord& glyph : _glyphs) {
    int link = _text.runs[glyph.run].link;
    // The area is the glyph's advance by its font's full height, so a link has no holes at its
    // spaces or around small letters.
    if (link >= 0 && point.x >= glyph.origin && point.x < glyph.advanceEnd && point.y >= glyph.descent &&
        point.y < glyph.ascent)
      return _text.links[link];
  }
  return {};
}

Vec2 TextLayout::CaretAt(std::size_t character) const {
  if (_lines.empty()) return {};
  auto line = std::ranges::find_if(_lines, [&](const TextLine& one) { return character < one.end; });
  if (line == _lines.end()) --line;
  if (character < line->end) return {_glyphs[character].origin, line->baseline};
  // Behind the last character the caret stands at the last advance; in an empty line, at the
  // line's aligned start.
  return {line->first < line->end ? _glyphs[line->end - 1].advanceEnd : line->left, line->baseline};
}

std::size_t TextLayout::CharacterAt(Vec2 point) const {
  if (_lines.empty()) return 0;
  auto line = std::ranges::find_if(_lines, [&](const TextLine& one) { return point.y >= one.baseline + one.descent; });
  if (line == _lines.end()) --line;
  // Left of a glyph's middle means the gap before it. A line break ends the search, so a point far
  // to the right stays on its line.
  for (std::size_t i = line->first; i < line->end; ++i)
    if (_glyphs[i].letter == '\n' || point.x < (_glyphs[i].origin + _glyphs[i].advanceEnd) / 2) return i;
  return line + 1 == _lines.end() ? line->end : line->end - 1;  // a wrapped line ends before its last space
}

Vec2 MeasureText(std::string_view text, const TextFormat& format, float width) {
  // Shared by all calls, so one must be done before another begins; only the extent leaves it.
  static TextLayout& layout = *new TextLayout;  // keeps its memory
  TextFormat plain = format;
  plain.ellipsis = false;
  layout.Build(text, plain, {0, 0, width, 1e9f});
  return layout.Extent();
}

}  // namespace engine
