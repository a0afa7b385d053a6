/*
 * Feeds small interface templates to the phone linter and compares what it reports with one
 * expected fragment per template. Each template is built afresh on a 2000 x 1000 phone whose safe
 * area is then narrowed, so that the same panel can pass in the middle and fail at an edge.
 */
#include "ui/linters.h"

#include <doctest/doctest.h>

#include "base/text.h"
#include "ui/phone/phone.h"

TEST_CASE("the phone's linter measures texts, touch areas and edges as they stand on the screen") {
  struct {
    // An empty fault means that the linter must stay silent. The text at half scale is asked for
    // size 41, about twice the 21 asked of the unscaled one, because the size on the screen
    // counts.
    std::string tree, fault;
  } cases[] = {
      {"<text size='22' phone.size='22'>Play</text>", ""},
      {"<rect scale='0.5 0.5' size='400 100'><text size='22' phone.size='22'>Play</text></rect>",
       "phone.size=\"41\" would do"},
      {"<text autoSize='yes' minSize='8' maxSize='30' wrap='no' rect.size='40 60'>Tournaments</text>",
       "phone.minSize=\"21\" would do"},
      {"<text size='30' phone.size='30' wrap='no' rect.size='60 60'>Tournaments</text>", "too long"},
      {"<group alpha='0.1'><text size='8' phone.size='8'>Play</text></group>", ""},
      {"<panel button='yes' size='300 200'/>", ""},
      {"<panel button='yes' size='300 200' anchor='left'/>", "under the notch"},
      {"<panel button='yes' size='300 200' anchor='bottom'/>", "under the home bar"},
      {"<rect inset='0' clip='rectangle' phone.padding='200 0 0 0'><panel button='yes' size='300 200' "
       "anchor='left'/></rect>",
       ""},
      {"<column size='300 120'><panel button='yes' preferred='300 40'/><panel button='yes' preferred='300 40'/>"
       "<panel button='yes' preferred='300 40'/></column>",
       "takes taps on"},
      {"<picture inputField='yes' size='300 100'/>", ""},
      {"<picture inputField='yes' size='300 100' offset='0 -40'/>", "the keyboard covers"},
      {"<rect inset='0' inputFieldLift.liftY='50'><picture inputField='yes' size='300 100' offset='0 -40'/></rect>",
       ""},
  };
  for (const auto& [tree, fault] : cases) {
    INFO(tree);
    OnPhone phone(tree);
    // Leaves 100 pixels on the left and 60 at the bottom outside the safe area; without them the
    // edge cases would find nothing.
    phone.Show({100, 60, 1800, 940});
    std::string found = base::Join(ui::LintPhoneScreen(phone.world), "\n");
    INFO(found);
    // The inner parentheses are needed: the macro takes its expression apart with an operator that
    // binds tighter than the conditional.
    CHECK((fault.empty() ? found.empty() : found.find(fault) != found.npos));
  }
}
