/*
 * Runs the linter over good and bad files and compares its complaints with the expected lines. The
 * three calls before LintAssets set up the graphics, the skeletons and the rules that look into
 * fonts and skeletons.
 */
#include "engine/app/lint_rules.h"

#include <doctest/doctest.h>

#include "engine/assets/linter.h"
#include "engine/authored_files.h"
#include "engine/graphics/graphics_setup.h"
#include "engine/skeleton/skeleton_asset.h"

using namespace engine;

TEST_CASE("the linter knows the letters of fonts, and what skeletons can play and wear") {
  // The real font comes from the built assets. The accents, the no-break space and the escaped
  // tags in good.xml must raise no complaint.
  AuthoredFiles files(
      {{"fonts/Kanit-Medium.font", base::ReadFile("build/assets/fonts/Kanit-Medium.font").value_or("")},
       {"puppet.skeleton",
        R"({"bones": {"body": ""}, "slots": {}, "skins": {"silver": {}}, "animations": {"wave": {"bones": {"body": "turn 0:0 1:90"}}}})"},
       {"broken.skeleton", "{"},
       {"good.xml",
        "<object><text>Où est-elle ?\xC2\xA0&lt;b>Là&lt;/b></text><skeletonGraphic skeleton='puppet' animation='wave' "
        "skin='silver'/></object>"},
       {"bad.xml",
        "<object>\n<text>Да</text>\n<skeletonGraphic skeleton='puppet' animation='wawe' skin='gold'/>\n"
        "<skeletonGraphic skeleton='broken'/></object>"}});
  RegisterGraphics();
  RegisterSkeletons();
  AddLintRules();
  std::string lines;
  for (const std::string& line : LintAssets()) lines += line.substr(files.folder.size() + 1) + "\n";
  INFO(lines);
  // Four lines are fixed word for word; of the fifth, about the broken skeleton, just the place
  // is.
  CHECK(
      lines.starts_with("bad.xml:2: no font has the letter \"Д\"\nbad.xml:2: no font has the letter \"а\"\n"
                        "bad.xml:3: puppet has no animation \"wawe\"\nbad.xml:3: puppet has no skin \"gold\"\n"
                        "bad.xml:4: "));
  CHECK(std::ranges::count(lines, '\n') == 5);
}
