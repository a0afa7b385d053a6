/*
 * Checks that a refusal is worded in the client's language from its key and values, with the
 * message sent along as the fallback.
 */
#include "app/running_game.h"
#include "core/rules/reasons.h"
#include "ui/loc/refusal_text.h"

TEST_CASE("an order is refused in the player's language, whatever the server knows") {
  RunningGame game({.language = "en"});
  auto told = [](const core::Refusal& refusal) { return ui::RefusalText(refusal.Message()); };
  CHECK(told(core::reasons::TileHeldByAlly) == "An ally already holds this tile");
  // The values are translated too: the name goes in as Roi and comes out as King.
  CHECK(told({core::reasons::AllyStands, base::Name("Roi")}) == "An ally (King) stands on this tile");
  CHECK(told(core::reasons::TurnSubmitted) == "Your turn is already confirmed.");
  CHECK(ui::RefusalText({.Message = "Non {0}"}) == "Non {0}");
  // An unknown key falls back on the message that came with it.
  CHECK(ui::RefusalText({.Key = "refusal.of_tomorrow", .Values = {"1"}, .Message = "Demain"}) == "Demain");
}
