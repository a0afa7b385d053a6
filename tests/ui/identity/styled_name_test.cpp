/*
 * Dresses a real player-name label in styles and checks the letters, sizes, meshes and materials
 * that result. StyledName gives a Text a NamePainter, which rewrites the name with tags, fits its
 * size and places capital and ornaments. LetterFrame, WordFrame and NameParticles are asked
 * directly for poses at a given time, without a label. NameStyleAssets hands out shared fonts and
 * materials, so a tick there reaches each name that uses the material.
 */
#include "ui/identity/styled_name.h"

#include <doctest/doctest.h>

#include "ui/game.h"
#include "ui/identity/name/name_painter.h"
#include "ui/identity/name/name_style_assets.h"

using namespace content;
using namespace engine;
using namespace ui;
using doctest::Approx;

namespace {

// Takes the kind without the "name_" that label ids carry. The kind has to exist, as the result is
// dereferenced.
const NameStyleDef& Style(std::string_view kind) { return *NameStyleData::Get(kind); }

// A size of 100 makes sizes read as percentages: 90 in use means that the style sets 0.9 of what
// the label asks for.
struct Label : Game {
  Text& text = *Spawn("elements/player_name", AddCanvas())->Get<Text>();
  Label() {
    SetSize(text, {1000, 200});
    text.size = 100;
    text.text = "Zoé";
  }
  const NamePainter& Wear(std::string_view id, bool animated = false) {
    const NamePainter* painter = StyledName::Apply(&text, id, animated)->Painter();
    REQUIRE(painter);
    // Lays the text out at once, so that the painter's Box() and Capital() belong to this style
    // when the caller reads them.
    text.Layout();
    return *painter;
  }
  // Reads the letters left after tags have been taken out, not the raw text field.
  std::string Letters() { return base::FromCharacters(text.Layout().Source().letters); }
};

}  // namespace

TEST_CASE_FIXTURE(Label, "a style leaves the label's own fields alone, and goes without a trace") {
  // Set before the plain mesh is recorded, so that going back to plain includes the label's own
  // bold and outline.
  text.bold = true;
  text.outlineWidth = 0.2f;
  std::vector<Vertex> plain = text.CurrentMesh().vertices;
  auto isPlain = [&] {
    // The last two arguments project each Vertex to its position, so colours are not compared.
    return std::ranges::equal(text.CurrentMesh().vertices, plain, {}, &Vertex::position, &Vertex::position);
  };
  for (std::string_view ending : {"name_classique", "name_unknown", "", "clear"}) {
    CAPTURE(ending);
    Wear("name_romain");
    CHECK(text.SizeInUse() == Approx(90));
    CHECK(text.Layout().Glyphs()[1].shape.font->Name() == "Cinzel");
    // Vertex 4 opens the second quad; its weight of 0 shows that the label's bold does not reach
    // the styled letters.
    CHECK(text.CurrentMesh().vertices[4].weight == 0);
    // The label's own material values are set aside while a style is worn, and _OutlineWidth must
    // be back once it is gone.
    CHECK(text.own.Empty());
    if (ending == "clear") StyledName::Clear(&text);
    else StyledName::Apply(&text, ending, true);
    CHECK(isPlain());
    CHECK(text.own.Find("_OutlineWidth"));
  }
}

TEST_CASE_FIXTURE(Label, "a styled name follows what its screen writes later") {
  const NamePainter* first = &Wear("name_romain");
  // The same address: applying the style already worn keeps its painter.
  CHECK(&Wear("name_romain") == first);
  text.text = "Max";
  text.size = 50;
  text.color = {1, 0, 0, 0.5f};
  CHECK(Letters() == "Max");
  CHECK(text.SizeInUse() == Approx(45));
  // The style brings the colours, so of the label's colour just the alpha of 0.5 is kept.
  CHECK(text.Tint() == Color{1, 1, 1, 0.5f});
  CHECK(text.CurrentMesh().vertices[4].color == Color{});
  // As the layout stays equal, the new material is what proves that the mesh follows a mere change
  // of style.
  Wear("name_royal");  // the same font and size
  CHECK(text.CurrentMesh().parts[0].material == &NameStyleAssets::GetMaterial(Style("royal"), NsPart::Body, false));
}

TEST_CASE_FIXTURE(Label, "the first letter becomes the capital, if its font has it") {
  NamePainter painter(Style("cartoon"), false);
  struct Case {
    std::string_view text;
    TextFormat format;
    char32_t capital;
  };
  // Tags are stepped over in rich text. With rich off, or where "<3>" is no real tag, the "<"
  // itself comes first. Upper case is applied before the choice, so "élan" gives É. A leading
  // space or emoji gives 0, which means no capital.
  for (auto [name, format, capital] : {Case{"Zoé", {}, U'Z'},
                                       {"<b>Zoé</b>", {}, U'Z'},
                                       {"<b>Zoé</b>", {.rich = false}, U'<'},
                                       {"<3>", {}, U'<'},
                                       {"élan", {.upper = true}, U'É'},
                                       {" Zoé", {}, 0},
                                       {"😀Zoé", {}, 0},
                                       {"<b> </b>", {}, 0}}) {
    CAPTURE(name);
    CHECK(painter.Rewrite(name, format).capital == capital);
  }
  CHECK(painter.Rewrite("<b>Zoé</b>", {}).text.ends_with("Z</mspace></color><size=132%>o</size>é</b>"));
  CHECK(painter.Rewrite("<b> </b>", {}).text == "<b> </b>");
  painter.isDecorated = false;
  // Undecorated, the Z loses its colour and fixed-width tags and stays an ordinary letter, while
  // the sizes of the others remain.
  CHECK(painter.Rewrite("Zoé", {}).text == "<cspace=0.01em>Z<size=132%>o</size>é");
}

TEST_CASE_FIXTURE(Label, "what a player typed is never read as tags") {
  // The painter writes tags of its own into the name, so typed ones must survive as letters: as
  // they are with rich off, through EscapeRich with rich on.
  Wear("name_romain");
  text.text = "a<size=900>b";
  CHECK(Letters() == "a<size=900>b");
  text.rich = true;
  text.text = EscapeRich("<size=900>b");
  CHECK(Letters() == "<size=900>b");
}

TEST_CASE_FIXTURE(Label, "a name that is too wide shrinks, but not to nothing") {
  text.text = "Maximilienne";
  SetSize(text, {400, 200});
  // The share is how much of the label's width the name may fill: 0.97 of 400 is 388, 0.92 is 368.
  for (auto [id, share] : {std::pair("name_romain", 0.97), {"name_champion", 0.92}, {"name_enlumine", 0.92}}) {
    Wear(id);
    CHECK(text.Layout().Extent().x == Approx(400 * share).epsilon(0.002));
  }
  SetSize(text, {20, 200});
  // Shrinking stops at 30, three tenths of the size asked for, even though the name is then wider
  // than its label.
  CHECK(text.SizeInUse() == Approx(30));
  // PreferredSize answers for the full size even while the name is shrunk; otherwise the label
  // could not grow back to 100.
  SetSize(text, text.PreferredSize());
  CHECK(text.SizeInUse() == Approx(100));
  SetSize(text, {400, 200});
  // A wrapping label can break its lines instead, so its size is left alone.
  text.wrap = true;
  CHECK(text.SizeInUse() == Approx(100));
}

TEST_CASE_FIXTURE(Label, "a capital hangs below the line, less so in a frame") {
  for (auto [kind, drop] : {std::pair("gothique", 0.35f), {"manuscrit", 0.2f * 1.05f}}) {
    const NamePainter& painter = Wear(std::string("name_") + kind);
    const NameBox& name = painter.Box();
    Ref<Font> font = NameStyleAssets::GetFont("UnifrakturMaguntia");
    Rect box = painter.Capital().Box();
    CHECK(box.height == Approx(name.em * painter.style.CapScale));
    // The middle of the font's line lies (ascent + descent) / 2 ems above the baseline. Taking
    // that from the box's centre gives the capital's own baseline, which must lie drop ems below
    // the name's: 35 units for gothique at an em of 100.
    CHECK(box.Center().y - (font->Ascent() + font->Descent()) / 2 * box.height ==
          Approx(name.baseline - drop * name.em));
    CHECK(name.top >= box.Top());
  }
}

TEST_CASE_FIXTURE(Label, "ornaments stand mirrored on both sides, the last of the list next to the name") {
  const NameBox& name = Wear("name_champion").Box();
  auto middleOf = [&](std::size_t fromEnd) {
    // The ornaments are the last four quads of the mesh: left laurel, left star, right laurel,
    // right star. Corners 0 and 2 lie opposite each other, so their mean is the middle.
    const Vertex* quad = &*(text.CurrentMesh().vertices.end() - 4 * fromEnd);
    return (quad[0].position.x + quad[2].position.x) / 2;
  };
  float leftLaurel = name.left - middleOf(4), leftStar = name.left - middleOf(3);
  CHECK(leftLaurel > 0);
  CHECK(leftStar > leftLaurel);
  CHECK(middleOf(2) - name.right == Approx(leftLaurel));
  CHECK(middleOf(1) - name.right == Approx(leftStar));
  CHECK(middleOf(3) > text.transform().Rect().x);
  // A blank name draws nothing, not even its ornaments.
  text.text = "  ";
  CHECK(text.CurrentMesh().Empty());
}

TEST_CASE_FIXTURE(Label, "only names in which something moves are filled again and again") {
  // It takes both the animated flag and a style with moving parts: vague fails without the flag,
  // romain even with it.
  CHECK(Wear("name_vague", true).MovesVertices());
  CHECK(Wear("name_manuscrit", true).MovesVertices());
  CHECK_FALSE(Wear("name_vague", false).MovesVertices());
  CHECK_FALSE(Wear("name_romain", true).MovesVertices());
  CHECK_FALSE(Wear("name_pinceau", true).MovesVertices());  // its material scrolls
}

TEST_CASE("letters and words move by the clock") {
  struct Case {
    std::string_view kind;
    int letter;
    double time;
    float lift, turn, width, alpha;
  };
  // At stillTime marqueur is still tilted, so its turn is part of the style and not motion. Times
  // such as 2.6 * 0.12 name a share of a round: rebond is lifted by 0.28 at 12 percent, down again
  // and widened to 1.1 at 24, and at rest at 2 s. Letters of samourai have alpha 0 at 0.1 s and
  // 5.4 s and stand in full at 3 s.
  for (auto [kind, letter, time, lift, turn, width, alpha] : {
           Case{"marqueur", 0, stillTime, 0, -3, 1, 1},
           {"marqueur", 1, stillTime, 0, 2, 1, 1},
           {"comics", 0, 5, 0, -8, 1, 1},
           {"vague", 1, 1.1 - 0.12 * 4, 0.12f, 0, 1, 1},
           {"rebond", 0, 2.6 * 0.12, 0.28f, 0, 0.94f, 1},
           {"rebond", 0, 2.6 * 0.24, 0, 0, 1.1f, 1},
           {"rebond", 0, 2, 0, 0, 1, 1},
           {"surf", 0, 0.8, 0, -7, 1, 1},
           {"surf", 1, 0.7, 0, 7, 1, 1},
           {"samourai", 0, 0.1, 0.35f, 0, 1.6f, 0},
           {"samourai", 2, 3, 0, 0, 1, 1},
           {"samourai", 0, 5.4, -0.1f, 0, 0.8f, 0},
           {"phenix", 1, 0.36 + 0.09, 0.05f, 0, 1.28f, 1},
           {"glitch", 0, 3.2 * 0.91, 0.02f, 0, 1, 1},
       }) {
    CAPTURE(kind);
    CAPTURE(time);
    LetterPose pose = LetterFrame(Style(kind), letter, 5, time);
    CHECK(pose.offset.y == Approx(lift));
    CHECK(pose.turn == Approx(turn));
    CHECK(pose.scale.x == Approx(width));
    CHECK(pose.alpha == Approx(alpha));
  }
  NameBox box{.em = 100, .right = 200, .top = 100};
  CHECK(WordFrame(Style("neonbleu"), box, 1).alpha == Approx(0.2));
  CHECK(WordFrame(Style("sang"), box, 1.6 * 0.08).Apply({200, 40}).x == Approx(207));
  CHECK(WordFrame(Style("vitesse"), box, 1.8).Apply({0, 150}).x == Approx(-18 - 32.49).epsilon(0.001));
  CHECK(SweepImageX(0, 3, 0) == Approx(-2.34));
  CHECK(SweepImageX(2, 3, 0) == Approx(-0.66));
  CHECK(HueColumn(NsFaceAnim::Volt, stillTime, 3) == 1 / 64.f);
  CHECK(HueColumn(NsFaceAnim::HueSteps, 1.3, 0) == 0.5f);
}

TEST_CASE_FIXTURE(Game, "particles keep their times and colours") {
  NameParticles burst(Style("gladiateur")), galaxy(Style("galaxie")), confetti(Style("trophee"));
  CHECK(burst.Count() == 6);
  CHECK(burst.PoseOf(5, 8, 2.6 * 0.69).alpha == 0);
  CHECK(burst.PoseOf(5, 8, 2.6 * 0.74).alpha == Approx(1));
  // The time is worked back from the phase: particle 11 runs 3.4 s ahead in a round of 6 s, so
  // phase 0.7 falls at 4.2 - 3.4 = 0.8 s.
  for (auto [phase, alpha] : {std::pair(0.59, 0), {0.7, 1}, {0.87, 0}})
    CHECK(galaxy.PoseOf(11, 8, 6 * phase - 3.4).alpha == alpha);
  // Skips the first character and keeps the two hex digits of red.
  auto initial = [&](int k) { return base::ColorText(confetti.ColorOf(k)).substr(1, 2); };
  CHECK(base::Upper(base::Join(std::vector{0, 1, 2, 3, 4, 5, 6, 7}, " ", initial)) == "E8 FF 3D FF FF 3D E8 FF");
}

TEST_CASE_FIXTURE(Game, "materials are shared, and only animated ones move") {
  // The reference in the return type matters: plain auto would give a copy, whose address says
  // nothing about sharing.
  auto material = [](std::string_view kind, bool animated, NsPart part = NsPart::Body) -> Material& {
    return NameStyleAssets::GetMaterial(Style(kind), part, animated);
  };
  CHECK(&material("phenix", true) == &material("phenix", true));
  CHECK(material("phenix", true).Float("_FaceUVSpeedY") == Approx(-0.714286));
  CHECK(material("phenix", false).Float("_FaceUVSpeedY") == 0);
  CHECK(material("dragon", true).GetColor("_FaceColor").r == Approx(1.2195122));
  CHECK(material("dragon", true, NsPart::Cap).GetColor("_FaceColor").r == 1);
  CHECK(material("samourai", true, NsPart::Cap).Float("_OutlineWidth") == 0);
  CHECK(material("bloc", true).Float("_OutlineWidth") == Approx(0.09 * 56 / 48));
  CHECK(material("bloc", true).Float("_UnderlayOffsetY") == Approx(-0.07 * 56 / 12));
  CHECK_FALSE(material("marqueur", true).HasFeature("UNDERLAY_ON"));

  Material &breathing = material("neonbleu", true), &still = material("neonbleu", false);
  for (auto [time, alpha] : {std::pair(2.6, 0.15), {3.9, 0.5}}) {
    // Each tick gives glow and underlay the same alpha on the animated material; its still twin is
    // a separate object and keeps 0.425.
    NameStyleAssets::Tick(time);
    CHECK(breathing.GetColor("_GlowColor").a == Approx(alpha));
    CHECK(breathing.GetColor("_UnderlayColor").a == Approx(alpha));
    CHECK(still.GetColor("_GlowColor").a == Approx(0.425));
  }

  base::LogCapture log;
  // Two failed requests leave one message, as two pieces mean one match: the missing font is
  // remembered.
  for (int i = 0; i < 2; ++i) CHECK_FALSE(NameStyleAssets::GetFont("Nowhere"));
  CHECK(base::Split(log.Text(), "Police introuvable").size() == 2);
}

TEST_CASE("a fill and its animation choose the texture of the faces") {
  using enum NsTexMode;
  FaceTextures::Fill plain = NsFill::Parse("#ffffff, #dfe3ee"), fire = NsFill::Parse("#ff0000", NsFillKind::Fire);
  // An empty fill stays vertical despite the sweep, and a fire fill goes before the animation; a
  // plain colour list leaves the choice to the animation.
  CHECK(FaceTextures::TexMode({}, NsFaceAnim::Sweep) == Vertical);
  CHECK(FaceTextures::TexMode(fire, NsFaceAnim::Sweep) == Fire);
  CHECK(FaceTextures::TexMode(plain, NsFaceAnim::Flow) == Horizontal);
  CHECK(FaceTextures::TexMode(plain, NsFaceAnim::Volt) == HueCols);

  Image gradient = *FaceTextures::GetTexture(plain, Vertical, NsFaceAnim::None).Pixels();
  // The first colour of the list lies in row 127 and the last in row 0, so the list runs against
  // the row numbers.
  CHECK(gradient.At(0, 127)[0] == 0xFF);
  CHECK(gradient.At(1, 0)[0] == 0xDF);
  Image sweep = *FaceTextures::GetTexture(NsFill::Parse("#000000"), Sweep, NsFaceAnim::Sweep).Pixels();
  CHECK(sweep.At(64, 32)[0] > 230);
  CHECK(sweep.At(40, 32)[0] == 0);
  // Fill and mode are equal in both calls, yet the wrap differs, so the animation has to be part
  // of what tells textures apart.
  CHECK(FaceTextures::GetTexture(plain, HueCols, NsFaceAnim::Volt).Options().wrapX == Wrap::Clamp);
  CHECK(FaceTextures::GetTexture(plain, HueCols, NsFaceAnim::HueWhole).Options().wrapX == Wrap::Repeat);
}
