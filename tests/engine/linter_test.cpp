/*
 * Writes small sets of authored files, runs the linter over them and compares its whole report as
 * text. The structs declare what a view expects: parts by field, objects by name and records by
 * reference. An empty report means that every expectation was met, and each further case breaks a
 * few of them.
 */
#include "engine/assets/linter.h"

#include <doctest/doctest.h>

#include "engine/authored_files.h"
#include "engine/objects/world.h"

using namespace engine;

namespace {

struct Caption : Component {
  std::string text;
  FIELDS(Caption, text)
};
struct Gem : Asset {
  int Value = 0;
  Ref<Gem> Next;
  FIELDS(Gem, Value, Next)
};
struct CardView : Component {
  // The space at the end belongs to the name, and the markup below has to repeat it.
  static constexpr std::string_view names[] = {"Duel Score "};
  static constexpr std::span<const std::string_view> lookedUp = names;
  Ref<Caption> title, body;
  std::vector<Ref<Object>> stars;
  Ref<Object> badge;
  Ref<Gem> gem;
  // badge may be absent, so none of the reports below mention it.
  FIELDS(CardView, title, body, stars, (badge, MayMiss), gem)
};

std::string Lint(const std::map<std::string, std::string>& files) {
  AuthoredFiles authored(files);
  RegisterRecords<Gem>("gem", "gems");
  Register<Caption, CardView>();
  std::string lines;
  // Cuts the folder off the front of a line, so the expected text does not depend on where the
  // files were written.
  for (const std::string& line : LintAssets())
    lines += (line.starts_with(authored.folder) ? line.substr(authored.folder.size() + 1) : line) + "\n";
  return lines;
}

}  // namespace

TEST_CASE("the linter names what code would silently do without") {
  // The title is found by its id, while the body comes in through the template, so parts must be
  // looked for after templates are filled in.
  const char* good = R"(<rect view="CardView" gem="gems/a">
      <caption id="title"/><use template="ui/body"/><object id="stars"/><object name="Duel Score "/>
    </rect>)";
  const char* body = "<caption id='body'/>";
  const char* gem = R"({"Value": 3, "Next": "gems/a"})";
  CHECK(Lint({{"ui/card.xml", good}, {"ui/body.xml", body}, {"gems/a.json", gem}}) == "");

  // No complaint about stars, which the markup itself declares to be left out.
  CHECK(Lint({{"ui/card.xml", "<rect view='CardView' without='stars' gem='gems/b'>\n<caption id='titel'/></rect>"}}) ==
        "ui/card.xml:1: CardView looks for an object \"Duel Score \"\n"
        "ui/card.xml:1: gem: there is no Gem \"gems/b\"\n"
        "ui/card.xml:1: there is no part for CardView.body\n"
        "ui/card.xml:1: there is no part for CardView.title\n"
        "ui/card.xml:2: no field is called \"titel\"\n");

  CHECK(Lint({{"gems/a.json", "{\"Value\": 3,\n\"Next\": \"gems/b\"}"}, {"gems/c.json", "{\"Valeu\": 3}"}}) ==
        "gems/a.json:2: there is no Gem \"gems/b\"\n"
        "gems/c.json: Valeu: is unknown (line 1)\n");

  // The variant is held against its base child by child: the first child is a caption there and a
  // plain rect here.
  CHECK(Lint({{"ui/a.xml", "<rect><caption/><rect/></rect>"}, {"ui/a_Mobile.xml", "<rect><rect/></rect>"}}) ==
        "ui/a_Mobile: rect has 1 children instead of 2\n"
        "ui/a_Mobile: rect/rect has no Caption\n");
}
