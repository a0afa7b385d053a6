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

TEST_CASE("the linter finds what the screen's edge cuts, and texts that touch each other or their frame") {
  const std::string column = "<text size='30' align='right' offset='-100 0' rect.size='200 90'>Play&#10;it</text>";
  const std::pair<std::string, std::string_view> cases[] = {
      {"<text size='30'>Play</text>", ""},
      {"<text size='60' align='center' anchor='bottom' offset='0 -20' rect.size='300 60'>Play</text>",
       "out of the screen"},
      {"<panel button='yes' anchor='top' offset='0 20' size='200 100'/>", "out of the screen"},
      {"<text size='30'>Play</text><text size='30' offset='10 0'>Stop</text>", "runs into"},
      {"<text size='30'>Play</text><panel inset='0'/><text size='30' offset='10 0'>Stop</text>", ""},  // a page
      {"<text size='30'>Play</text><text size='30' offset='0 60'>Stop</text>", ""},
      {column + "<text size='30' align='left' offset='106 0' rect.size='200 90'>Stop&#10;it</text>", "touches"},
      {column + "<text size='30' align='left' offset='120 0' rect.size='200 90'>Stop&#10;it</text>", ""},
      {"<panel border='4' size='300 200'><text size='30' align='left' inset='0'>Play&#10;it</text></panel>",
       "its frame"},
      {"<panel border='4' size='300 200'><text size='30' align='left' inset='9'>Play&#10;it</text></panel>", ""},
  };
  for (const auto& [screen, fault] : cases) {
    CAPTURE(screen);
    Desk desk((ui::RegisterUi(), "<rect inset='0'><rect inset='0'>" + screen + "</rect></rect>"), {1920, 1080});
    auto faults = ui::LintCrowded(desk.world);
    CAPTURE(base::Join(faults, "\n"));
    CHECK(faults.size() == (fault.empty() ? 0 : 1));
    if (!faults.empty()) CHECK(faults[0].find(fault) != std::string::npos);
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
