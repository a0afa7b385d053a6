/*
 * Checks the order in which spells are listed for a turn, and the marks on each row. A ToldTurn
 * supplies two equal sides; a test changes levels, deaths or summons in its PreState, and RowsOf
 * turns the rows of one spell into a line of words to compare. Sides are seen from "p1", so p1 is
 * blue and p2 is red.
 */
#include "match/hud/resolution/spell_order.h"

#include "match/hud/told_turn.h"

using namespace match;
using enum EvolutionLevel;

namespace {

// The rows of one spell: section, owners, marks.
std::string RowsOf(const GameState& state, Name spellId) {
  // The order is built for the whole state and filtered afterwards, so the rows of one spell keep
  // the order that they have among the others.
  std::vector<SpellRowEntry> rows = BuildSpellOrder(state, "p1");
  std::erase_if(rows, [spellId](const SpellRowEntry& row) { return row.SpellId != spellId; });
  return base::Join(rows, " | ", [](const SpellRowEntry& row) {
    // The section's value is the index here, so these words must stay in the order of the enum.
    std::string words = std::array{"pre", "post", "aura"}[static_cast<std::size_t>(row.Section)];
    for (auto [holds, word] : {std::pair<bool, const char*>(row.LocalOwner, " blue"),
                               {row.RemoteOwner, " red"},
                               {row.IsLocked, " locked"},
                               {row.IsImpact, " impact"},
                               {row.LocalDead, " blue-dead"},
                               {row.RemoteDead, " red-dead"}})
      if (holds) words += word;
    return words;
  });
}

}  // namespace

TEST_CASE("of one spell the higher level goes first, and who can't cast it comes last") {
  // Equal levels share one row and different levels split it, the higher first. Bronze can't cast
  // this spell yet: against Gold its row is locked and last.
  const std::tuple<EvolutionLevel, EvolutionLevel, std::string> cases[] = {
      {Silver, Silver, "post blue red"},
      {Silver, Gold, "post red | post blue"},
      {Bronze, Bronze, "post blue red locked"},
      {Bronze, Gold, "post red | post blue locked"}};
  ToldTurn turn;
  for (const auto& [blue, red, rows] : cases) {
    turn.PreState.RequirePawn("p1_narkuss").Level = blue;
    turn.PreState.RequirePawn("p2_narkuss").Level = red;
    CHECK(RowsOf(turn.PreState, "jetpack") == rows);
  }
}

TEST_CASE("spells stand where they take effect") {
  ToldTurn turn;
  GameState& state = turn.PreState;
  turn.Add("p1", "tioo");
  state.RequirePawn("p2_shark").IsAlive = false;
  CHECK(RowsOf(state, "swap") == "pre blue red red-dead");
  // One spell can have two rows, here the impact before the cast's own row.
  CHECK(RowsOf(state, "arrow") == "post blue red impact | post blue red");
  CHECK(RowsOf(state, "steal") == "aura blue");
  CHECK(RowsOf(state, "god") == "");
}

TEST_CASE("an upgrade takes the place of its spell as soon as anybody has it") {
  ToldTurn turn;
  turn.Add("p1", "jiraya");
  // The reference points into the state, so it is taken after the last Add: another could move the
  // pawns.
  Pawn& theirs = turn.Add("p2", "jiraya");
  CHECK(RowsOf(turn.PreState, "hook").ends_with("blue red"));
  CHECK(RowsOf(turn.PreState, "hook_gold") == "");
  theirs.Level = Gold;
  CHECK(RowsOf(turn.PreState, "hook") == "");
  CHECK(RowsOf(turn.PreState, "hook_gold").ends_with("blue locked"));
}

TEST_CASE("the aura of a summoning spell lives as long as its creature does") {
  ToldTurn turn;
  turn.Add("p1", "kyria");
  turn.Add("p2", "kyria");
  // Only p2 gets a creature. The aura row still names both owners, but blue is marked dead for
  // want of one.
  turn.PreState.Pawns.push_back({.Id = "p2_kyria_cat_1", .PlayerId = "p2", .IsSummon = true});
  CHECK(RowsOf(turn.PreState, "kyria_minou").ends_with("blue red | aura blue red blue-dead"));
}
