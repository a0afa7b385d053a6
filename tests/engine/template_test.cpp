// Screens are data: what an author writes and what the code finds in it.
#include <doctest/doctest.h>

#include "base/json.h"
#include "base/log.h"
#include "engine/assets/theme.h"
#include "engine/authored_files.h"
#include "engine/graphics/graphics_setup.h"
#include "engine/objects/action.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "engine/ui/kept_clear.h"

using namespace engine;
using base::Vec2;

namespace {

enum class Place { Left, MiddleRight };
// Makes the names known to the reader: "middle-right" in a template becomes MiddleRight, and an
// unknown value is answered with this list.
ENUM(Place, Left, MiddleRight)

struct Label : Component {
  static constexpr bool needsRectangle = true;
  std::string text = "?";
  float size = 20;
  Place align = Place::Left;
  FIELDS(Label, text, size, align)
};
struct Drawing : Component {
  // Templates and styles write this field as color, without the underscore.
  base::Color _color;
  Vec2 grid;
  FIELDS(Drawing, _color, grid)
};
struct Knob : Component {
  // Keeps the name of an operation. Call starts at the given component and finds the view above it
  // that offers the operation.
  Action click;
  Ref<Drawing> target;
  FIELDS(Knob, click, target)
};
struct Translated : Component {
  // Lets the attribute key on any element add this component, so a label with a key carries both.
  static constexpr std::string_view attribute = "key";
  std::string key;
  FIELDS(Translated, key)
};
// Not a component but a group of references, filled from one element: name is looked for inside
// the element that bears the id of the slot.
struct Slot {
  Ref<Object> root;
  Ref<Label> name;
  FIELDS(Slot, root, name)
};
struct RowView : Component {
  Ref<Label> name;
  FIELDS(RowView, name)
};
// The references are filled by ids of the same name, the array and the vector by ids that repeat.
// An attribute on the view's element can set a field such as holdSeconds. What is not listed in
// FIELDS, like closed, is out of a template's reach.
struct ShopView : Component {
  Ref<Label> title, missing;
  Ref<Drawing> drawing;
  std::array<Slot, 2> slots;
  std::vector<Ref<RowView>> rows;
  float holdSeconds = 2.5f;
  int closed = 0;
  FIELDS(ShopView, title, missing, drawing, slots, rows, holdSeconds)
  OPERATIONS(ShopView, Close)
  void Close() { ++closed; }
};

// The base writes the files before the world exists and outlives it. The components must be
// registered before a Spawn can know their elements.
struct Files : AuthoredFiles {
  World world;
  explicit Files(const std::map<std::string, std::string>& files) : AuthoredFiles(files) {
    Register<Label, Drawing, Knob, Translated, RowView, ShopView>();
  }
  // The phone setting is shared by the whole program, so it is put back for the tests that follow.
  ~Files() { SetPhone(false); }
};

}  // namespace

TEST_CASE("a view finds its parts by the names of its fields") {
  // {i} counts from 0, so the two slots read "Slot 0" and "Slot 1". The second repeat runs once
  // for each word and puts it in place of {row}.
  Files files({{"ui/shop.xml", R"(
    <drawing view="ShopView" holdSeconds="4" size="400 300">
      <label id="title" text="BOUTIQUE" align="middle-right"/>
      <repeat count="2"><rect id="slots"><label id="name" text="Slot {i}"/></rect></repeat>
      <repeat each="a b c" as="row">
        <object id="rows" view="row-view" active="no"><label id="name" text="{row}"/></object>
      </repeat>
      <knob click="Close"/>
    </drawing>)"}});
  base::LogCapture log;
  auto* shop = Spawn<ShopView>("ui/shop");
  REQUIRE(shop);
  // A field without a matching id, here missing, stays empty and is not worth a line in the log.
  CHECK(log.Text() == "");
  CHECK(shop->holdSeconds == 4);
  CHECK(shop->title->text == "BOUTIQUE");
  CHECK(shop->title->align == Place::MiddleRight);
  CHECK_FALSE(shop->missing);
  CHECK(&shop->drawing->object() == &shop->object());  // the one beside it
  CHECK(shop->slots[1].name->text == "Slot 1");
  // No element inside the slot has the id root, and the slot's own element doesn't stand in for
  // it.
  CHECK(shop->slots[1].root == nullptr);
  REQUIRE(shop->rows.size() == 3);
  CHECK(shop->rows[2]->name->text == "c");
  CHECK_FALSE(shop->rows[2]->object().IsActiveSelf());
  auto* knob = shop->object().InChildren<Knob>();
  // The knob has no Close itself; the call goes up to the ShopView at the root.
  knob->click.Call(*knob);
  CHECK(shop->closed == 1);

  // Each spawned copy must refer to its own parts, not to those of the first.
  auto* second = Spawn<ShopView>("ui/shop");
  CHECK(&second->title->object() != &shop->title->object());
  CHECK(&second->title->object() == second->object().Find("title"));
}

TEST_CASE("a style gives way to the template, and the template to the code") {
  // The style called label holds for every label, so a plain one gets 24 instead of 20.
  // big-heading takes its text from heading and replaces the size, and size="70" on the element
  // beats both.
  Files files({{"theme.xml", R"(<theme>
      <color name="gold" value="#FF8000"/>
      <style name="label" size="24"/>
      <style name="heading" size="40" text="TITRE"/>
      <style name="big-heading" like="heading" size="60" drawing.color="gold 0.5"/>
    </theme>)"},
               {"ui/a.xml", R"(<rect>
      <label/><label style="heading"/><label style="big-heading"/><label style="big-heading" size="70"/>
    </rect>)"}});
  Object* root = Spawn("ui/a");
  std::string sizes;
  for (Label* label : root->AllInChildren<Label>())
    sizes += label->text + std::to_string(std::lround(label->size)) + " ";
  CHECK(sizes == "?24 TITRE40 TITRE60 TITRE70 ");
  // The dotted name in the style added a Drawing to the label. "gold 0.5" is the theme's colour
  // with its own alpha: FF is 1, 80 is 128 / 255.
  CHECK(root->Child(2)->Get<Drawing>()->_color == base::Color{1, 128 / 255.0f, 0, 0.5f});
  // A style applied by code replaces the 24 that the label was built with.
  ApplyStyle(root->Child(0), "heading");
  CHECK(root->Child(0)->Get<Label>()->size == 40);
}

TEST_CASE("files use other files, tell them things and put elements inside") {
  // The attributes of the template element are its parameters with their defaults. The file can be
  // used as gold-button or through use, and what stands inside the using element goes where
  // children is.
  Files files({{"elements/gold_button.xml", R"(<template text="OK" icon="">
      <rect size="200 60" style="">
        <drawing id="target" if="{icon}"/>
        <label id="caption" text="{text}"/>
        <children/>
      </rect>
    </template>)"},
               {"ui/a.xml", R"(<rect>
      <gold-button name="Duel Score " text="JOUER" width="300" knob="yes"><label text="extra"/></gold-button>
      <use template="elements/gold_button" icon="coin" knob="yes"/>
    </rect>)"}});
  base::LogCapture log;
  Object* root = Spawn("ui/a");
  CHECK(log.Text() == "");
  Object* first = root->Find("Duel Score ");
  REQUIRE(first);
  // width replaces only the first number of the file's 200 60.
  CHECK(first->transform().SizeDelta() == Vec2{300, 60});
  CHECK(first->Find("caption")->Get<Label>()->text == "JOUER");
  // The empty icon drops the drawing, so the caption is child 0 and the added label child 1.
  CHECK(first->Child(1)->Get<Label>()->text == "extra");
  // The knob is added from outside, yet its target is looked for among the ids of the button's
  // file. Only the second button has an icon and so a drawing to find.
  CHECK_FALSE(first->Get<Knob>()->target);
  CHECK(root->Child(1)->Get<Knob>()->target);
}

TEST_CASE("an element's file may dress up the component of the same name") {
  // Within its own file, knob means the component; otherwise the file would use itself without
  // end. The words between the tags, FERMER, arrive as the parameter text.
  Files files({{"elements/knob.xml", R"(<template text="">
      <knob size="90 30"><label id="caption" text="{text}"/></knob>
    </template>)"},
               {"ui/a.xml", "<rect view='ShopView'><knob click='Close'>FERMER</knob></rect>"}});
  base::LogCapture log;
  Object* root = Spawn("ui/a");
  CHECK(log.Text() == "");
  CHECK(root->Child(0)->Get<Knob>()->click.operation == "Close");
  CHECK(root->Child(0)->Child(0)->Get<Label>()->text == "FERMER");
}

TEST_CASE("rectangles stand where the author says") {
  struct Case {
    const char* attributes;
    base::Rect world;
  };
  // The parent spans 0 to 800 and 0 to 600, with y going up. Without an anchor a rectangle is
  // centred: (800 - 100) / 2 = 350. At the top left, y is 600 - 50 - 20 = 530. A stretched axis
  // ignores its size, so 300 becomes 800, and insets shorten it: 800 - 10 - 30 = 760.
  for (const Case& c : {
           Case{R"(size="100 50")", {350, 275, 100, 50}},
           Case{R"(size="100 50" anchor="top-left" offset="10 -20")", {10, 530, 100, 50}},
           Case{R"(height="40" anchor="bottom" stretch="x")", {0, 0, 800, 40}},
           Case{R"(size="300 40" anchor="bottom" stretch="x")", {0, 0, 800, 40}},
           Case{R"(height="40" anchor="top" inset="10 0 30 0" stretch="x")", {10, 560, 760, 40}},
           Case{R"(inset="25")", {25, 25, 750, 550}},
           Case{R"(anchor="0.25 0.5" size="10 10" pivot="0 0")", {200, 300, 10, 10}},
       }) {
    CAPTURE(c.attributes);
    Files files({{"ui/a.xml", "<rect size='800 600' pivot='0 0'><rect " + std::string(c.attributes) + "/></rect>"}});
    auto corners = Spawn("ui/a")->Child(0)->transform().Corners();
    // Corners 0 and 2 lie opposite each other, lower left and upper right, so their difference is
    // the size.
    CHECK(base::Rect{corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y} == c.world);
  }
}

TEST_CASE("a catalogue key stands beside the French text") {
  Files files({{"ui/a.xml", "<rect><label key='menu.play'>JOUER</label></rect>"}});
  Object* label = Spawn("ui/a")->Child(0);
  CHECK(label->Get<Label>()->text == "JOUER");
  CHECK(label->Get<Translated>()->key == "menu.play");
}

TEST_CASE("whatever is wrong is one line with file and line, and the rest stands") {
  struct Case {
    const char *text, *error;
  };
  // The line breaks put each fault on a known line. The whole log is compared, so a second message
  // for the same fault would fail the case.
  for (const Case& c : {
           Case{"<rect>\n<label txt='a'/></rect>", ":2: there is no attribute \"txt\" here"},
           Case{"<rect>\n\n<lable/></rect>", ":3: there is no element <lable>"},
           Case{"<rect>\n<label style='gold'/></rect>", ":2: there is no style \"gold\""},
           Case{"<rect>\n<label size='big'/></rect>", ":2: size: \"big\" is no number"},
           Case{"<rect>\n<label align='up'/></rect>", ":2: align: \"up\" is none of Left, MiddleRight"},
           Case{"<rect>\n<drawing color='reddish'/></rect>", ":2: color: \"reddish\" is no colour"},
           Case{"<rect>\n<knob target='x'/></rect>", ":2: there is no part \"x\""},
           Case{"<rect>\n<use template='ui/none'/></rect>", ":2: there is no template \"ui/none\""},
           Case{"<rect>\n<use template='ui/a'/></rect>", ":1: the file uses itself"},
           Case{"<rect view='ShopView'>\n<drawing id='title'/></rect>", ":2: the part \"title\" is no Label"},
           Case{"<rect>\n<label text='{who}'/></rect>", ":2: nothing is called {who}"},
       }) {
    CAPTURE(c.text);
    Files files({{"ui/a.xml", c.text}});
    base::LogCapture log;
    // A fault in an attribute or element costs only that part; the root is still made.
    CHECK(Spawn("ui/a"));
    CHECK(log.Text() == files.folder + "/ui/a.xml" + c.error + "\n");
  }
  // Tags that don't match leave no tree to build from, so here there is no object at all, as with
  // a file that doesn't exist.
  Files files({{"ui/a.xml", "<rect>\n<label></rect>"}});
  base::LogCapture log;
  CHECK(Spawn("ui/a") == nullptr);
  CHECK(log.Has("ui/a.xml:2: "));
  CHECK(Spawn("ui/nowhere") == nullptr);
}

TEST_CASE("a phone takes its own file where there is one") {
  for (bool isPhone : {false, true}) {
    // Attributes with phone. in front count only on a phone. The name "never" would show up if a
    // phone read the desktop's file.
    Files files({{"ui/a.xml", "<rect><use template='ui/b'/></rect>"},
                 {"ui/b.xml", "<rect name='desktop' phone.name='never'/>"},
                 {"ui/b_Mobile.xml", "<rect name='desktop' phone.name='phone'/>"}});
    SetPhone(isPhone);
    // The choice also holds for a file used by another one. ui/a has no file for phones, so both
    // kinds of device read the same one.
    CHECK(Spawn("ui/a")->Child(0)->Name() == (isPhone ? "phone" : "desktop"));
    CHECK(Spawn("ui/b")->Name() == (isPhone ? "phone" : "desktop"));
    CHECK(Spawn("ui/a")->Name() == "rect");
  }
}

TEST_CASE("a template that two scenes haven't used goes, and is read again when it is needed") {
  AuthoredFiles files({{"row.xml", "<object name='Row'/>"}});
  World world;
  // The reference doesn't keep the prototype alive; it turns empty when the template goes, which
  // is how the loop notices.
  Ref<Object> prototype = Load<Template>("row")->Prototype();
  // The template outlasts two calls after its last use and goes at the third.
  for (bool isKept : {true, true, false}) {
    Template::FreeUnused();
    CHECK(static_cast<bool>(prototype) == isKept);
  }
  Object* row = Spawn("row");
  REQUIRE(row);
  CHECK(row->Name() == "Row");
}

TEST_CASE("a scene's file holds its roots, with references between them") {
  // The title names a part in another root that comes later in the file, so references can be
  // resolved only when all roots are there.
  Files files({{"scenes/Game.xml", R"(<scene>
      <object name="hud" view="ShopView" title="score"/>
      <object name="board"><label id="score" text="7"/></object>
    </scene>)"}});
  AddScene(files.world.scenes(), "Game", "scenes/Game");
  files.world.scenes().Load("Game");
  files.world.RunFrame(0.1);
  REQUIRE(files.world.Roots().size() == 2);
  CHECK(files.world.Roots()[0]->Name() == "hud");
  CHECK(files.world.Find<ShopView>()->title->text == "7");
  CHECK(files.world.Roots()[1]->Scene() == "Game");
}

TEST_CASE("the game's own theme names fonts that exist and holds for every text") {
  Files files({{"ui/a.xml", "<rect><text/><text style='title' color='ally'/></rect>"}});
  // The test's folder holds only the screen; the theme and the fonts have to come from the other
  // two roots.
  SetAssetRoots({files.folder, "assets", "build/assets"});
  RegisterGraphics();
  Register<KeptClear, Text>();
  base::LogCapture log;
  Object* root = Spawn("ui/a");
  CHECK(log.Text() == "");
  auto* plain = root->Child(0)->Get<Text>();
  auto* title = root->Child(1)->Get<Text>();
  CHECK(plain->size == 24);
  CHECK(plain->color == ThemeColor("text"));
  CHECK(title->size == 44);
  CHECK(title->color == ThemeColor("ally"));
  CHECK(title->font);
  CHECK(title->font != plain->font);
  base::Color inJson;
  // ReadJson returns what went wrong, so false means that the colour was read. Names from the
  // theme work in JSON too.
  CHECK_FALSE(base::ReadJson(*base::Json::Parse("\"ally\""), inJson));
  CHECK(inJson == ThemeColor("ally"));
}
