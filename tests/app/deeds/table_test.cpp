/*
 * Holds the table of deeds against the list of messages that the server itself gives.
 */
#include <set>

#include "app/deeds/doer.h"

TEST_CASE("every message that changes something is tried while the line breaks") {
  app::StandIn standIn;
  std::set<std::string_view> tried;
  for (const Deed& deed : AllDeeds()) tried.insert(deed.message);
  std::string known = standIn.Command("actions");
  for (std::string_view line : base::Split(known, "\n")) {
    std::string_view message = line.substr(0, line.find(' '));
    // Unequal means exactly one of the two: a message in neither place fails, and so does one in
    // both.
    CHECK_MESSAGE(tried.contains(message) != ChangesNothing(message), message, ": how does a player send it?");
  }
}
