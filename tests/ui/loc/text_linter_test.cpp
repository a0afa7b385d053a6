#include <doctest/doctest.h>

#include "engine/authored_files.h"
#include "ui/game.h"
#include "ui/linters.h"
#include "ui/loc/lint/text_keys.h"

using namespace ui;

TEST_CASE("texts are found in the code, with the French beside them") {
  std::string found;
  auto tell = [&](const TextUse& use) {
    found += use.key + "=" + use.french + "@" + use.place + (use.isFilled ? "" : " bare") + "\n";
  };
  FindTextsIn(R"(#include "ui/loc.h"
// Loc::T("not.this")
SetText(title, Loc::TOr("shop.title", "BOUTIQUE"));
label = Loc::T("shop.count", 3) + '"' + ReadFile("settings.json");
left = LocFormat::Plural(turns(2), "tip.left");
Add("shop.long", "Une phrase "
                 "en deux lignes");
Loc::TOr("tip.verb." + name, name);
Play("sounds/uiClick");
)",
              "a.cpp", tell);
  CHECK(found ==
        "shop.title=BOUTIQUE@a.cpp:3 bare\nshop.count=@a.cpp:4\ntip.left.one=@a.cpp:5\ntip.left.other=@a.cpp:5\n"
        "shop.long=Une phrase en deux lignes@a.cpp:6\n");
}

TEST_CASE("the linter names texts that are missing, unknown, unlike French or too long") {
  Game game;
  AuthoredFiles files(
      {{"Localization/fr.json",
        "{\n  \"a.new\": \"{0} pièces\",\n  \"a.long\": \"Oui\",\n  \"a.won\": \"En {0} tours\",\n  \"a.hint\": "
        "\"Clique ici\",\n  \"a.point\": \"Survole-le\"\n}\n"},
       {"Localization/de.json",
        "{\n  \"a.long\": \"Selbstverständlich\",\n  \"a.new\": \"{1} Münzen\",\n  \"a.old\": \"Alt\"\n}\n"},
       {"ui/a.xml",
        "<rect><text key='a.long' wrap='no' rect.size='80 40' text.size='20'>Oui</text><text "
        "key='a.lost'>Perdu</text></rect>"}});
  std::filesystem::create_directory_symlink(std::filesystem::absolute("build/assets/fonts"), files.folder + "/fonts");
  std::string lines = base::Join(LintTexts(), "\n");
  auto has = [&](const char* line) { return lines.find(line) != lines.npos; };
  CHECK(has("assets/Localization/fr.json is out of order"));
  CHECK_FALSE(has("assets/Localization/de.json is out of order"));
  CHECK(has("de.json: \"a.old\" is unknown in French"));
  CHECK(has("de.json: \"a.new\" has other values in {} than French: {0} pièces"));
  CHECK(has("it.json: \"a.long\" is missing: Oui"));
  CHECK(has("fr.json: \"a.won\" counts, and wants a form for one thing, \"a.won.one\""));
  CHECK(has("fr.json: \"a.hint\" asks for a mouse, and wants other words for phones, \"a.hint_mobile\""));
  CHECK(has("fr.json: \"a.point\" asks for a mouse"));
  CHECK(has("assets/ui/a.xml: \"a.lost\" has no text in assets/Localization"));

  lines = base::Join(LintTextFits(), "\n");
  CHECK(has("assets/ui/a.xml: \"a.long\" does not fit Canvas/rect/text: Selbstverständlich"));
  CHECK_FALSE(has("Oui"));
}
