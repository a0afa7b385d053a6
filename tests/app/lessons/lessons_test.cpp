// Every lesson from its first line to its last: the board does what the narrator says.

#include <set>

#include "app/lessons/in_lesson.h"
#include "base/text.h"
#include "features/lessons/runner/lesson_narrator.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"

namespace {

using base::Format;

// What the board must show while the narrator waits at this line, before the learner goes on.
struct Claim {
  std::string line;
  std::vector<std::string> facts;  // "no …" must not hold
};

// The claims must stand in the order in which the lesson speaks their lines, since ReadThrough
// passes over them once. The number of lines counts every line read, with or without a claim.
struct LessonClaims {
  std::string id;
  int lines;
  std::vector<Claim> claims;
};

// Our pawns go by their champions, theirs as "red wakz".
std::string Who(base::Name pawnId) {
  // Cuts the id after its first underscore: "player1_sakor" becomes "sakor" and "player2_wakz"
  // becomes "red wakz". An id without an underscore stays whole, because npos + 1 wraps to 0.
  std::string_view id = pawnId.Text();
  return (id.starts_with("player2") ? "red " : "") + std::string(id.substr(id.find('_') + 1));
}

std::string Where(core::Position tile) { return Format("{0},{1}", tile.X, tile.Y); }

// Writes the match down as short phrases that claims look up by exact equality. A change of
// wording here must be made in the table too; otherwise a positive claim fails, and a "no …" claim
// passes without testing anything.
std::set<std::string> FactsOf(features::ArenaLessonRunner& tutor) {
  const core::GameState& state = *tutor.Gm->CurrentState();
  // Only the energy of the first player, the learner's side, is told.
  std::set<std::string> facts{Format("energy {0}", state.Players[0].Energy)};
  if (tutor.Gm->IsResolving) facts.insert("paused");
  if (!tutor.Gm->PendingActions().empty()) facts.insert("orders");
  if (tutor.Input->selectedSpellId) facts.insert("aiming");
  // Either a selected pawn or "idle" is told, never both, so "idle" also claims that nothing is
  // selected.
  facts.insert(tutor.Input->selectedPawnId ? "selected " + Who(tutor.Input->selectedPawnId) : "idle");
  for (const core::Pawn& pawn : state.Pawns) {
    std::string who = Who(pawn.Id);
    // A dead pawn gives "dead" in place of its tile, but its level, duel score and mobility are
    // still told.
    facts.insert(who + (pawn.IsAlive ? " at " + Where(pawn.Position) : " dead"));
    facts.insert(Format("{0} level {1}", who, static_cast<int>(pawn.Level)));
    facts.insert(Format("{0} duel {1}", who, pawn.DuelScore));
    facts.insert(Format("{0} mobility {1}", who, pawn.EffectiveMobility()));
    if (pawn.Shield > 0) facts.insert(who + " shielded");
    for (const core::StatusEffect& effect : pawn.StatusEffects)
      facts.insert(Format("{0} {1}", who, base::NameOf(effect.Type)));
  }
  // The bare "orbs" lets a claim say "no orbs" without knowing amount or tile. Energy that does
  // not come from a death is left out.
  for (const core::EnergyPickup& orb : state.EnergyPickups)
    if (orb.IsFromDeath) facts.insert({"orbs", Format("orb of {0} at {1}", orb.Amount, Where(orb.Position))});
  // Each order is told twice, with and without its target: "sakor Move 4,3" and "sakor Move". So
  // "no sakor Move" rules out a move to any tile.
  for (const core::GameAction& order : tutor.Gm->PendingActions()) {
    // A spell goes by its own name, as in "narkuss banana"; other orders go by their type.
    std::string what(order.SpellId ? order.SpellId->Text() : base::NameOf(order.Type));
    facts.insert({Who(order.PawnId) + " " + what, Who(order.PawnId) + " " + what + " " + Where(order.TargetPosition)});
  }
  return facts;
}

void CheckClaim(features::ArenaLessonRunner& tutor, const Claim& claim) {
  std::set<std::string> facts = FactsOf(tutor);
  for (const std::string& fact : claim.facts) {
    // "no orbs" is looked up as "orbs" and must be absent; a phrase without the prefix must be
    // present.
    bool holds = fact.starts_with("no ") ? !facts.contains(fact.substr(3)) : facts.contains(fact);
    CHECK_MESSAGE(holds, claim.line, " wants \"", fact, "\", but the board has: ", base::Join(facts, "; "));
  }
}

// Shared by the full reading and the late start, so both must reach the recap with the same
// orders.
const std::vector<std::string> plannedByBoth{"sakor Move 4,3", "narkuss Move 3,2", "narkuss Evolve",
                                             "no narkuss banana", "idle"};

// The lessons stand in the order of the catalog, because the test expects each one to unlock the
// next. A line added to or taken from a lesson changes its count here.
const LessonClaims lessons[] = {
    {"select",
     33,
     {{"select.done", {"selected sakor"}},
      {"deselect.esc", {"selected sakor"}},
      {"deselect.button", {"selected sakor"}},
      {"switch.done", {"selected narkuss", "no orders"}},
      {"move.spells", {"sakor Move 1,3", "selected sakor"}},
      {"move.changed", {"sakor Move 4,3", "no sakor Move 1,3", "idle"}},
      {"spell.pick", {"narkuss Move 3,2", "aiming"}},
      {"spell.aim", {"narkuss Move 3,2", "narkuss banana 1,4", "idle"}},
      {"delete.recap", plannedByBoth},
      {"delete.done", {"no sakor Move", "narkuss Evolve"}},
      {"delete.end", {"narkuss at 3,2", "narkuss level 2", "narkuss duel 3", "sakor at 2,5", "red king Immobile"}}}},
    {"revive",
     9,
     {{"who.intro", {"sakor dead", "narkuss dead"}},
      {"who.panel", {"selected king"}},
      {"revive.paid", {"king Resurrect 2,2"}},
      {"revive.end", {"sakor at 2,2", "sakor level 1", "narkuss dead", "energy 7"}}}},
    {"duel",
     17,
     {{"panel.other", {"selected shark", "shark duel 4", "shark mobility 1"}},
      {"same.pause", {"paused", "sakor duel 2", "red wakz duel 1"}},
      {"same.after", {"sakor at 3,2", "red wakz dead", "energy 13"}},
      {"tie.pause", {"paused", "narkuss duel 2", "red jiraya duel 2"}},
      {"tie.after", {"narkuss dead", "red jiraya dead", "orb of 6 at 3,2"}},
      {"level.pause1", {"paused", "jiraya duel 2", "red narkuss duel 2"}},
      {"level.pause2", {"paused", "jiraya level 2", "jiraya duel 3"}},
      {"level.after", {"jiraya at 3,2", "jiraya duel 3", "red narkuss dead"}}}},
    {"orbs",
     13,
     {{"tile.gain", {"sakor at 3,2", "energy 4"}},
      {"tile.again", {"energy 8"}},
      {"drop.orb", {"red wakz dead", "orb of 3 at 5,2", "energy 0"}},
      {"drop.pick", {"energy 3", "no orbs"}},
      {"stack.orb", {"orb of 6 at 3,2", "energy 0"}},
      {"stack.pick", {"energy 6", "no orbs"}},
      {"duel.loot", {"red wakz dead", "energy 3", "no orbs"}},
      {"double.gain", {"shark at 2,2", "energy 8"}}}},
    {"order",
     26,
     {{"turn.orders", {"tioo Move 4,3", "tioo Evolve", "tioo duel -1"}},
      {"turn.p_moves_row", {"paused"}},
      {"turn.p_pre", {"tioo duel 0"}},
      {"turn.p_duel1", {"shark duel 4", "red jiraya duel 2"}},
      {"turn.p_duel2", {"sakor at 1,1", "sakor duel 2", "red tioo duel -1"}},
      {"turn.p_energy", {"paused"}},
      {"turn.end",
       {"shark at 4,3", "red jiraya dead", "red wakz dead", "tioo dead", "sakor at 1,1", "red tioo dead", "jeel at 6,3",
        "red narkuss Freeze"}}}},
    {"states",
     17,
     {{"where.panel", {"selected narkuss", "narkuss Silence"}},
      {"immobile.select", {"selected sakor", "sakor Immobile", "sakor mobility 0"}},
      {"frozen.none", {"selected sakor", "sakor Freeze", "sakor mobility 0", "wakz Immobile"}},
      {"silence.try", {"selected narkuss", "no aiming"}},
      {"shield.hit", {"paused", "shark shielded"}},
      {"shield.after", {"shark at 2,2", "no shark shielded"}},
      {"punish.after", {"red wakz dead", "orb of 3 at 5,2"}}}},
    {"mirror",
     15,
     {{"apart.before", {"paused"}},
      {"apart.after", {"sakor dead", "red wakz dead"}},
      {"clash.after", {"sakor at 4,2", "red sakor at 2,2"}},
      {"hooks.after", {"jiraya at 1,2", "red jiraya at 5,2"}},
      {"levels.after", {"jiraya at 1,2", "red jiraya at 2,2"}}}},
};

// Gives the number of its lines.
int ReadThrough(InLesson& game, const LessonClaims& lesson) {
  int lines = 0;
  auto claim = lesson.claims.begin();
  // An empty key means that the lesson is over. The count rises only after the learner has gone
  // on, so it ends as the number of lines read.
  for (std::string line = game.AwaitLine(); !line.empty(); line = game.AwaitLine(), ++lines) {
    INFO(lesson.id, ": ", line, ", ", features::LessonBubble::DebugLastBubble);
    CHECK(ui::Loc::Has(features::LessonKey(lesson.id, line)));
    const std::string& bubble = features::LessonBubble::DebugLastBubble;
    // A bubble that starts with "Dim" may lack a target, and so may the line "shield.invuln";
    // elsewhere "target=none" is a failure.
    CHECK_MESSAGE((bubble.starts_with("Dim") || line == "shield.invuln" || bubble.find("target=none") == bubble.npos),
                  "it points at nothing");
    // The claim is checked before going on, as the next line may change the board. The iterator
    // moves only on a match, so a claim whose line is misspelt or out of order holds up those
    // after it.
    if (claim != lesson.claims.end() && claim->line == line) CheckClaim(game.tutor(), *claim++);
    game.GoOn();
  }
  // Catches such a claim that was never reached, which would otherwise go unnoticed.
  CHECK(claim == lesson.claims.end());
  return lines;
}

}  // namespace

TEST_CASE("each lesson plays to its end, does what it says, and opens the next") {
  using features::ArenaLessonCatalog;
  InLesson game({.language = "de"});
  // Twice the usual step of InLesson, so that seven whole lessons take fewer frames.
  game.step = 0.2;
  // "done" is both the index of the lesson to play and the number finished before it. In the first
  // round lesson 0 is open and lesson 1 is not; in the last, index 7 lies past the end and must
  // count as locked.
  for (int done = 0; const LessonClaims& lesson : lessons) {
    CAPTURE(lesson.id);
    CHECK(ArenaLessonCatalog::IsUnlocked(done));
    CHECK_FALSE(ArenaLessonCatalog::IsUnlocked(done + 1));
    game.Open(lesson.id);
    CHECK(ReadThrough(game, lesson) == lesson.lines);
    CHECK(engine::ActiveScene() == "MainMenu");
    CHECK(InLesson::Runner::JustCompletedLessonId == lesson.id);
    // The increment sits inside the check and moves the loop on to the next lesson, so it must not
    // be dropped with the check.
    CHECK(ArenaLessonCatalog::CompletedCount() == ++done);
  }
}

TEST_CASE("a late chapter of the first lesson begins with the orders that those before it give") {
  InLesson game;
  // Chapter 99 lies far past the end, and the lesson must still start, at the recap. The chapters
  // skipped on the way must leave their orders behind.
  game.Open("select", 99);
  CHECK(game.AwaitLine() == "delete.recap");
  CheckClaim(game.tutor(), {"delete.recap", plannedByBoth});
  // The start chapter is used up by the launch; if it stayed, the next lesson would also begin
  // late.
  CHECK(InLesson::Runner::DebugStartChapter == 0);
}
