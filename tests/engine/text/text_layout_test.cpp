/*
 * Checks how text is broken into lines, styled, sized, cut and turned into a mesh. Most cases
 * build a layout with Set and compare the string that Lines makes of it, where a bar ends each
 * line. The layout needs real fonts, so each test creates Fonts before it measures or sets
 * anything.
 */
#include "engine/text/text_layout.h"

#include <doctest/doctest.h>

#include "base/text.h"

using namespace engine;

namespace {

struct Fonts {
  Fonts() {
    SetAssetRoots({"build/assets"});
    RegisterAssets<Font>({"font", {".font"}, &Font::Read});
  }
};

// A line covers the glyphs from first up to but not including end. Line breaks are glyphs too and
// are left out here, so an empty line shows as a lone bar.
std::string Lines(const TextLayout& layout) {
  std::string lines;
  for (const TextLine& line : layout.Lines()) {
    for (std::size_t i = line.first; i < line.end; ++i)
      if (layout.Glyphs()[i].letter != '\n') base::AppendCharacter(lines, layout.Glyphs()[i].letter);
    lines += '|';
  }
  return lines;
}

TextLayout Set(std::string_view text, TextFormat format = {}, Rect box = {0, 0, 400, 200}) {
  TextLayout layout;
  layout.Build(text, format, box);
  return layout;
}

}  // namespace

TEST_CASE("lines break at spaces, never at those that may not, and inside a word only when it is too long") {
  Fonts fonts;
  // Just wide enough for two words. The space after "deux" hangs over the edge without counting,
  // or "deux" would have to move down.
  float width = MeasureText("un deux", {}).x;
  CHECK(Lines(Set("un deux trois", {}, {0, 0, width, 200})) == "un deux |trois|");
  // The no-break space ties the mark to "deux"; together they are too wide and move down as one.
  CHECK(Lines(Set("un deux\xC2\xA0!", {}, {0, 0, width, 200})) == "un |deux\xC2\xA0!|");
  CHECK(Lines(Set("un deux\xE2\x80\xAF!", {}, {0, 0, width, 200})) == "un |deux\xE2\x80\xAF!|");
  CHECK(Lines(Set("a\n\nb")) == "a||b|");
  CHECK(Lines(Set("un deux trois", {.wrap = false}, {0, 0, width, 200})) == "un deux trois|");
  CHECK(Lines(Set("un deux · trois", {}, {0, 0, width, 200})) == "un |deux · |trois|");
  CHECK(Set("mmmmmmmm", {}, {0, 0, 90, 200}).Lines().size() > 2);
}

TEST_CASE("centred lines are about as long as each other, and take no more room than before") {
  Fonts fonts;
  const char* text = "Le roi dort dans son grand palais";
  // Filling each line leaves "palais" alone on the second. Centred text keeps the two lines but
  // evens them out.
  float width = MeasureText("Le roi dort dans son grand", {}).x;
  struct {
    TextFormat format;
    const char* lines;
  } cases[] = {{{}, "Le roi dort dans son grand |palais|"},
               {{.align = Align::Center}, "Le roi dort dans |son grand palais|"},
               {{.autoSize = true, .minSize = 10, .maxSize = 36, .align = Align::Center},
                "Le roi dort dans |son grand palais|"}};
  for (auto& [format, lines] : cases) {
    TextLayout layout = Set(text, format, {0, 0, width, 200});
    CHECK(Lines(layout) == lines);
    CHECK(layout.Size() == 36);
    // Setting the text again in a box as narrow as its own extent must not break it differently.
    CHECK(Lines(Set(text, format, {0, 0, layout.Extent().x, 200})) == lines);
  }
}

TEST_CASE("tags style letters and are none themselves; what is no tag stays") {
  Fonts fonts;
  struct {
    const char *text, *letters;
  } cases[] = {
      {"<b>A</b><i>B</i>", "AB|"},
      {"1 < 2 > 0 <c>", "1 < 2 > 0 <c>|"},
      {"<color=#FF0000>R</color><size=50%>s</size>", "Rs|"},
      {"<color=nonsense>x", "<color=nonsense>x|"},
      {"<noparse><b></noparse>", "<b>|"},
      {"</b>x", "x|"},
      {"<", "<|"},
      {"e\xCC\x81", "\xC3\xA9|"},
  };
  // An unknown tag or a bad value stays as text, while a closing tag without an opening one
  // vanishes. An e with a combining accent becomes the single letter é.
  for (auto& [text, letters] : cases) CHECK(Lines(Set(text)) == letters);
  // Escaped text must come out as typed, even when it contains the very tag that switches tags
  // off.
  CHECK(Lines(Set(EscapeRich("<b>x</b><noparse>"))) == "<b>x</b><noparse>|");
  CHECK(Lines(Set("<b>x", {.rich = false})) == "<b>x|");
}

TEST_CASE("overlapping tags end one by one") {
  Fonts fonts;
  TextLayout layout = Set("<b>a<size=50%>b</b>c</size>d");
  const auto& runs = layout.Source().runs;
  auto glyphs = layout.Glyphs();
  CHECK(runs[glyphs[1].run].bold);
  CHECK_FALSE(runs[glyphs[2].run].bold);
  // The end of bold leaves the size tag open: c has half of 36, and d is back at 36.
  CHECK(glyphs[2].size == doctest::Approx(18));
  CHECK(glyphs[3].size == doctest::Approx(36));
}

TEST_CASE("auto size takes the largest size that fits and never splits a word for it") {
  Fonts fonts;
  TextFormat format{.autoSize = true, .minSize = 10, .maxSize = 40};
  CHECK(Set("Jouer", format).Size() == 40);
  TextLayout tight = Set("Jouer", format, {0, 0, 60, 200});
  CHECK(tight.Size() < 40);
  CHECK(tight.Extent().x <= 60.01f);
  // The lower bound shows that the size was not chosen much smaller than needed.
  CHECK(tight.Extent().x > 58);
  // Nothing fits in this box, so the smallest size is used and the text runs over.
  CHECK(Set("Jouer une partie", format, {0, 0, 1, 1}).Size() == 10);
}

TEST_CASE("a text ends with dots where its box ends") {
  Fonts fonts;
  TextLayout layout = Set("Le roi dort au palais", {.wrap = false, .ellipsis = true}, {0, 0, 200, 60});
  CHECK(layout.IsCut());
  CHECK(Lines(layout).ends_with("…|"));
  // The dots count towards the width, so letters give way to them.
  CHECK(layout.Extent().x <= 200);
  CHECK_FALSE(Set("Le roi", {.ellipsis = true}).IsCut());
}

TEST_CASE("alignment, links, carets") {
  Fonts fonts;
  TextLayout layout = Set("<link=\"profile\">Zoé</link> !", {.align = Align::BottomRight});
  CHECK(layout.Lines()[0].right == doctest::Approx(400));
  const GlyphRecord& o = layout.Glyphs()[1];
  // Slightly right of the middle of the o, so the nearest gap is the one after it: 2, not 1.
  Vec2 inO{(o.origin + o.advanceEnd) / 2 + 0.5f, o.baseline + 3};
  CHECK(layout.LinkAt(inO) == "profile");
  CHECK(layout.LinkAt({5, 5}) == "");
  CHECK(layout.CharacterAt(inO) == 2);
  CHECK(layout.CaretAt(2).x == doctest::Approx(o.advanceEnd));
  // An index past the end is held at the end of the text.
  CHECK(layout.CaretAt(99).x == doctest::Approx(400));
}

TEST_CASE("letters that the font lacks come from another") {
  Fonts fonts;
  TextLayout layout = Set("A★Ж\xE4\xB8\xAD");
  auto glyphs = layout.Glyphs();
  CHECK(glyphs[0].shape.font->Name() == "Kanit-Medium");
  CHECK(glyphs[1].shape.font->Name() == "DejaVuSans");
  CHECK(glyphs[2].shape.font->Name() == "LiberationSans");
  CHECK(glyphs[3].isVisible);  // the sign for unknown letters
  Mesh mesh;
  layout.Fill(mesh, {});
  // Four glyphs from three fonts: one part for each font, and four vertices for each glyph.
  CHECK(mesh.parts.size() == 3);
  CHECK(mesh.vertices.size() == 16);
}
