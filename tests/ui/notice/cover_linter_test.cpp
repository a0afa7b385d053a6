#include <doctest/doctest.h>

#include "base/text.h"
#include "engine/ui/desk.h"
#include "ui/linters.h"
#include "ui/ui_setup.h"

TEST_CASE("the linter names what something floating covers, as players see it") {
  const std::string button = "<panel name='Go' button='yes' offset='150 0' size='200 100'/>";
  struct {
    std::string below;
    bool isShort, isCovered;
  } cases[] = {
      {"<text size='30'>Play</text>", false, true},
      {"<text size='30'>Play</text>", true, false},
      {"<text size='60'>Play</text>", true, true},
      {"<text size='30' anchor='left'>Play</text>", false, false},
      {"<text size='30'>Play</text><panel inset='0'/>", false, false},  // a page lies over it
      {"<text size='30' active='no'>Play</text>", false, false},
      {button, false, true},
      {button, true, false},
  };
  for (const auto& [below, isShort, isCovered] : cases) {
    CAPTURE(below);
    CAPTURE(isShort);
    Desk desk(
        (ui::RegisterUi(), "<rect inset='0'>" + below +
                               "</rect><canvas order='9' size='300 300'><panel name='Notice' inset='0'/></canvas>"),
        {1920, 1080});
    auto faults = ui::LintCovered(desk.world, {"a notice", desk.root->FindDeep("Notice"), isShort});
    CAPTURE(base::Join(faults, "\n"));
    CHECK(faults.size() == (isCovered ? 1 : 0));
  }
}

TEST_CASE("the linter finds lines that end inside a word") {
  struct {
    std::string text;
    bool isBroken;
  } cases[] = {
      {"Wiederbeleben", true}, {"Wieder beleben", false}, {"Wieder-beleben", false}, {"Wieder\nbeleben", false}};
  for (const auto& [text, isBroken] : cases) {
    CAPTURE(text);
    Desk desk((ui::RegisterUi(), "<text size='30' rect.size='130 200'>" + text + "</text>"), {1920, 1080});
    CHECK(ui::LintBrokenWords(desk.world).empty() != isBroken);
  }
}
