// Rectangles that find their sizes and places by themselves.
#include <doctest/doctest.h>

#include <sstream>

#include "engine/assets/template.h"
#include "engine/authored_files.h"
#include "engine/graphics/counters.h"
#include "engine/graphics/graphics_setup.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "engine/ui/fitter.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/ui_setup.h"

using namespace engine;

namespace {

// Holds a template and the world it is spawned into. The constructor sets up what Spawn needs, and
// Make returns the canvas's first child, the element under test. No frame runs by itself, so tests
// call RebuildLayout or RunFrame.
struct LaidOut : AuthoredFiles {
  World world;
  explicit LaidOut(const std::string& tree) : AuthoredFiles({{"ui/a.xml", "<canvas>" + tree + "</canvas>"}}) {
    SetAssetRoots({folder, "build/assets"});
    RegisterGraphics();
    RegisterInterface();
  }
  Object& Make() { return *Spawn("ui/a")->Child(0); }
};

// Places from the upper left corner of the parent, with sizes: "0,0 100x50 | ...".
std::string Places(const Object& parent) {
  std::ostringstream text;
  for (const Object* child : parent.Children()) {
    if (!child->IsActive()) continue;
    const Transform& place = child->transform();
    base::Rect around = parent.transform().Rect(), rect = place.Rect();
    // The lower left corner of the child, counted from that of the parent. The rectangle is
    // relative to its pivot and unscaled, hence the scale.
    Vec2 at = place.LocalPosition().Flat() + rect.Min() * place.LocalScale().Flat() - around.Min();
    if (text.tellp() > 0) text << " | ";
    // Coordinates grow upwards, so y is turned round to count from the top. The size is written
    // unscaled, while the place takes the scale into account.
    text << std::lround(at.x) << "," << std::lround(around.height - at.y - rect.height * place.LocalScale().y) << " "
         << std::lround(rect.width) << "x" << std::lround(rect.height);
  }
  return text.str();
}

}  // namespace

// In a row of 300 with flexible shares of 1 and 3, the spare 200 splits into 50 and 150, giving
// 100 and 200. In a row of 60 the minimums take 40, and the other 20 is shared equally, giving 30
// each. In a row of 10 both keep their minimum of 20 and overflow.
TEST_CASE("groups give the minimum first, then the preferred size, then the rest") {
  struct Case {
    const char *group, *children, *places;
  };
  // Some of the sums: aligned to the bottom right, the second child starts at 300 - 5 - 70 = 225
  // and the first at 225 - 10 - 50 = 165. Expanding without controlling the width gives each child
  // 90 of the spare 180 and centres it there: 45, then 140 + 45 = 185. The inactive child takes no
  // room or spacing, and the ignored one keeps its own place. The grid from the bottom right fits
  // three cells, 3 * 30 + 2 * 5 = 100, and puts the fourth one row higher, at 80 - 21 = 59.
  for (const Case& c : {
           Case{"row size='300 50'", "<rect preferred='50 20'/><rect preferred='70 30'/>", "0,0 50x20 | 50,0 70x30"},
           Case{"row size='300 50' spacing='10' padding='5' align='bottom-right'",
                "<rect preferred='50 20'/><rect preferred='70 30'/>", "165,25 50x20 | 225,15 70x30"},
           Case{"row size='300 50' expandHeight='yes'",
                "<rect preferred='50 20' flexible='1 0'/><rect preferred='50 30' flexible='3 0'/>",
                "0,0 100x50 | 100,0 200x50"},
           Case{"row size='60 50'",
                "<rect layoutElement.min='20 0' preferred='60 20'/><rect layoutElement.min='20 0' preferred='60 20'/>",
                "0,0 30x20 | 30,0 30x20"},
           Case{"row size='10 50'",
                "<rect layoutElement.min='20 0' preferred='60 20'/><rect layoutElement.min='20 0' preferred='60 20'/>",
                "0,0 20x20 | 20,0 20x20"},
           Case{"row size='300 50' isReversed='yes'", "<rect preferred='50 20'/><rect preferred='70 30'/>",
                "70,0 50x20 | 0,0 70x30"},
           Case{"row size='300 50' controlWidth='no' controlHeight='no' expandWidth='yes' align='center'",
                "<rect size='50 20'/><rect size='70 30'/>", "45,15 50x20 | 185,10 70x30"},
           Case{"row size='300 50' controlWidth='no' controlHeight='no' countsScale='yes'",
                "<rect size='50 20' scale='2 2'/><rect size='70 30'/>", "0,0 50x20 | 100,0 70x30"},
           Case{"column size='100 100' spacing='4'",
                "<rect preferred='50 20'/><rect active='no'/><rect size='9 9' anchor='center' isIgnored='yes'/><rect "
                "preferred='200 30'/>",
                "0,0 50x20 | 46,46 9x9 | 0,24 100x30"},
           Case{"column size='100 100' expandWidth='yes'", "<rect preferred='50 20'/>", "0,0 100x20"},
           Case{"grid size='100 100' cell='30 20' spacing='5 1' columns='2'", "<rect/><rect/><rect/>",
                "0,0 30x20 | 35,0 30x20 | 0,21 30x20"},
           Case{"grid size='100 100' cell='30 20' spacing='5 1' corner='bottom-right' align='bottom-right'",
                "<rect/><rect/><rect/><rect/>", "70,80 30x20 | 35,80 30x20 | 0,80 30x20 | 70,59 30x20"},
       }) {
    CAPTURE(c.group);
    // The element's name ends at the first space, and the closing tag needs just that.
    std::string name(c.group, std::string_view(c.group).find(' '));
    LaidOut files("<" + std::string(c.group) + ">" + c.children + "</" + name + ">");
    Object& group = files.Make();
    RebuildLayout(group);
    CHECK(Places(group) == c.places);
  }
}

TEST_CASE("rectangles fit their contents, however deep") {
  LaidOut files(R"(<column fit="height" size="200 0" padding="10" spacing="5" expandWidth="yes">
      <text size="20">Un texte assez long pour prendre plusieurs lignes dans cette colonne</text>
      <row spacing="5"><column padding="3"><rect preferred="40 40"/></column><rect preferred="10 10"/></row>
    </column>)");
  Object& column = files.Make();
  RebuildLayout(column);
  auto* text = column.Child(0)->Get<Text>();
  CHECK(text->Layout().Lines().size() > 1);
  // The column is 200 wide with a padding of 10 on both sides, so the text wraps at 180, and its
  // height depends on that width.
  float height = text->PreferredSize(180).y;
  CHECK(column.Child(0)->transform().Size() == Vec2{180, height});
  // Padding 20, the text, spacing 5, and the row's 46, which is 40 plus the inner column's padding
  // of 3 on both sides.
  CHECK(column.transform().Size().y == doctest::Approx(20 + height + 5 + 46));
  SetText(text, "court");
  RebuildLayout(column);
  CHECK(text->Layout().Lines().size() == 1);
  CHECK(column.transform().Size().y == doctest::Approx(20 + text->PreferredSize().y + 5 + 46));
  // The width adds up the same way: 46 + 5 + 10 = 61.
  CHECK(PreferredSize(column.Child(1)) == Vec2{61, 46});
}

TEST_CASE("a text is as wide as it wants, in one line") {
  for (const char* words : {"a", "Le roi", "Prêt ?", "12 345 énergies", "« Wakz » — niveau 3…"}) {
    LaidOut files("<row fit='both'><text size='27' fit='both'>" + std::string(words) + "</text></row>");
    Object& row = files.Make();
    RebuildLayout(row);
    CAPTURE(words);
    // The text is laid out in exactly the width it asked for. If measuring and breaking lines
    // rounded differently, the last word would wrap.
    CHECK(row.Child(0)->Get<Text>()->Layout().Lines().size() == 1);
  }
}

TEST_CASE("pictures keep their form inside or around their parent") {
  struct Case {
    const char *fit, *places;
  };
  // With an aspect of 2 in a frame of 100x100, "inside" is limited by the width, 100x50, and
  // "cover" by the height, 200x100, overhanging by 50 on both sides. The other two keep 40 or 20
  // and derive the other side. As 40x20 already has that form, both give the same centred place.
  for (const Case& c : {Case{"inside", "0,25 100x50"}, Case{"cover", "-50,0 200x100"},
                        Case{"width-leads", "30,40 40x20"}, Case{"height-leads", "30,40 40x20"}}) {
    LaidOut files("<rect size='100 100'><picture aspect='2' aspectFit='" + std::string(c.fit) +
                  "' size='40 20'/></rect>");
    Object& frame = files.Make();
    RebuildLayout(frame);
    CAPTURE(c.fit);
    CHECK(Places(frame) == c.places);
  }
}

TEST_CASE("moving and fading arrange nothing; sizes, texts, children and settings do") {
  LaidOut files(R"(<column fit="height" controlHeight="no"><rect/><rect/><text>a</text></column>)");
  Object &column = files.Make(), &first = *column.Child(0);
  // The first frame does the initial layout, which must not be counted as the cost of a change.
  files.world.RunFrame(0.1);
  // Counts the layouts of one change together with the frame that follows it, as the work is done
  // in the frame.
  auto layouts = [&](auto change) {
    Count() = {};
    change();
    files.world.RunFrame(0.1);
    return Count().layouts;
  };
  CHECK(layouts([] {}) == 0);
  CHECK(layouts([&] { SetPosition(first, {7, -3}); }) == 0);
  CHECK(layouts([&] {
          SetAngle(first, 30);
          SetScale(first, 2);
          SetAlpha(column.Child(2)->Get<Text>(), 0.5f);
        }) == 0);
  // The column did not run again, so it has not put the moved child back in its row.
  CHECK(first.transform().AnchoredPosition() == Vec2{7, -3});
  CHECK(layouts([&] { SetSize(first, {100, 50}); }) > 0);
  CHECK(layouts([&] { SetText(column.Child(2)->Get<Text>(), "longer"); }) > 0);
  CHECK(layouts([&] { SetActive(first, false); }) > 0);
  // A plain field is written here, without a setter, and still has to be noticed in the frame.
  CHECK(layouts([&] { column.Get<Column>()->spacing = 3; }) > 0);
  CHECK(layouts([&] { MarkLayout(column); }) > 0);
  // Nothing may stay marked after the changes above, or an idle interface would keep arranging.
  CHECK(layouts([] {}) == 0);
}

TEST_CASE("a list is cloned, cleared and measured in one call") {
  LaidOut files(R"(<column fit="height" spacing="2"><rect active="no" preferred="100 30"/></column>)");
  Object& list = files.Make();
  Object* row = list.Child(0);
  auto fill = [&](int count) {
    // Child 0 is the inactive pattern for the rows and survives the clearing. Its clones start
    // inactive as well, so each is switched on.
    list.ClearChildren(1);
    for (int i = 0; i < count; ++i) SetActive(Clone(row, list), true);
    RebuildLayout(list);
    return list.transform().Size().y;
  };
  // Three rows of 30 and two gaps of 2 are 94. For 50 rows that is 50 * 30 + 49 * 2, and without
  // rows no gap may be counted. The height is right within the same call, with no frame between.
  CHECK(fill(3) == 94);
  CHECK(fill(50) == 50 * 32 - 2);
  CHECK(fill(1) == 30);
  CHECK(fill(0) == 0);
}
