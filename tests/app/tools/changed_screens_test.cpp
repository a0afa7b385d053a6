/*
 * Checks two functions that work on lines of text, each made of a place, a source position, a path
 * and a text split by tabs. The first test holds one older reading and two fresh ones against a
 * single line at a time and looks at the first fault that CompareChanged returns. The second has
 * TakePlaces cut such lists out of a mixed output.
 */
#include "app/changed_screens.h"

#include <doctest/doctest.h>

using app::Standing;

namespace {

std::string At(std::string place, std::string path, std::string text = "") {
  return place + "\tassets/a.xml:3\t" + path + "\t" + text;
}

}  // namespace

TEST_CASE("a changed screen is told what it wouldn't show if it had begun so") {
  // The two fresh readings differ in the Cloud's x alone, 0 against 4. That marks it as moving by
  // itself, so finding it at 90 later is no fault.
  const std::vector<Standing> fresh{{At("10\t10\t50\t20", "Title", "Boutique"), At("0\t0\t9\t9", "Cloud"),
                                     At("5\t5\t20\t20", "Row_1dc09d2c1dc0", "Ann")},
                                    {At("10\t10\t50\t20", "Title", "Boutique"), At("4\t0\t9\t9", "Cloud"),
                                     At("5\t5\t20\t20", "Row_1dc09d2c1dc0", "Ann")}};
  const Standing before{At("10\t10\t50\t20", "Title", "Shop")};
  auto faults = [&](const std::string& line) {
    std::vector<std::string> found = app::CompareChanged(before, {line}, fresh);
    return found.empty() ? "" : found[0];
  };
  // One pixel off in x and y passes, while 50 pixels to the right are reported further down.
  CHECK(faults(At("11\t11\t50\t20", "Title", "Boutique")) == "");
  // "Shop" is a fault because it is the text from before the change. "Soldes" is in neither
  // reading, so it passes.
  CHECK(faults(At("10\t10\t50\t20", "Title", "Shop")) ==
        "assets/a.xml:3: \"Shop\" stands there instead of \"Boutique\" after a change of size and language (Title)");
  CHECK(faults(At("10\t10\t50\t20", "Title", "Soldes")) == "");     // something has happened meanwhile
  CHECK(faults(At("60\t10\t50\t20", "Title", "Boutique")) ==
        "assets/a.xml:3: it is 50 x 20 at 60, 10 instead of 50 x 20 at 10, 10 after a change of size and language "
        "(Title)");
  CHECK(faults(At("90\t0\t9\t9", "Cloud")) == "");               // it moves by itself
  CHECK(faults(At("5\t5\t20\t20", "Row_99ffab2c1dc0", "Ann")) == "");  // ids are new in each game
  CHECK(faults(At("5\t5\t20\t20", "Notice", "Bravo")) == "");       // it may have come meanwhile
}

TEST_CASE("lists of places are taken out of a program's output") {
  // A line with a lone tab opens a list and lines of places fill it, so the second tab gives an
  // empty list. Other lines stay in the output, which is changed in place.
  std::string output = "\t\n1\t2\t3\t4\ta\tb\tc\na fault\n\t\n";
  std::vector<Standing> all = app::TakePlaces(output);
  CHECK(all == std::vector<Standing>{{"1\t2\t3\t4\ta\tb\tc"}, {}});
  CHECK(output == "a fault\n");
}
