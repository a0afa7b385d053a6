/*
 * Measures what the puzzle and match opponents think a turn is worth by scoring the same board
 * twice, with and without one change, so that whatever both share cancels out. Turned builds the
 * state after a turn from scenario text instead of resolving plans, which lets a case place any
 * outcome on the board. Since the scorers also read events, some tests attach these by hand and
 * compare again.
 */
#include <doctest/doctest.h>

#include "core/ai/match_score.h"
#include "core/ai/puzzle_score.h"
#include "core/rules/turn_resolver.h"
#include "core/setup.h"

using namespace core;

namespace {

// K stands on 0,0, A on 2,1, b on 8,3 and k on 9,4; the distances in the tests below rest on these
// tiles. The closing line break matters, because the tests append further lines directly.
const std::string clearing = R"(| K . . . . . . . . . |
| . . A . . . . . . . |
| . . . . . . . . . . |
| . . . . . . . . b . |
| . . . . . . . . . k |
A  DuelScore=-5
)";

struct Turn {
  GameState before;
  TurnResult result;
};

// A turn after which this stands on the board, whatever brought it there.
Turn Turned(const std::string& after) {
  Setup setup(clearing + after);
  CHECK(setup.run.Failures() == std::vector<std::string>());
  // The state before is the bare clearing, so whatever the appended text changes appears in the
  // new state alone and counts as the work of this turn.
  return {Setup(clearing).State(), {.NewState = setup.State()}};
}

// Scores from the side of p2, with p1 as the human; without rules the list of win conditions is
// empty.
float Score(const Turn& turn, std::vector<PuzzleWinRuleData> rules = {}) {
  PuzzleAIConfig config{.winConditions = std::move(rules), .humanPlayerId = "p1"};
  PuzzleAISettings settings;
  return PuzzleScore(config, settings).ScoreResult(turn.result, turn.before, "p2");
}
float Gain(const std::string& after) { return Score(Turned(after)) - Score(Turned("")); }

}  // namespace

TEST_CASE("what the puzzle opponent gains by a turn") {
  struct Case {
    std::string after;
    float gain;
  };
  // The same effect changes its worth with its victim: a freeze brings 400 on a champion, 800 on
  // the king and 100 on a summon. A spell that moves its caster cuts the freeze to 160 but leaves
  // the stun at 400. The pending rain names 2,1, the tile of A, and its first part rises from 50
  // to 200 once A is frozen there.
  for (auto& [after, gain] :
       {Case{"A  StatusEffects=Freeze:0:2", 400},
        Case{"A  StatusEffects=Freeze:0:2\n  dash  CasterMovesToTarget=true", 160},
        Case{"A  StatusEffects=Stun:0:2\n  dash  CasterMovesToTarget=true", 400},
        Case{"A  IsSummon=true StatusEffects=Freeze:0:2", 100}, Case{"K  StatusEffects=Freeze:0:2", 800},
        Case{"A  StatusEffects=Silence:0:2", 400}, Case{"A  StatusEffects=PredatorMark:0:2:mark:b", 450},
        Case{"A  StatusEffects=PredatorMark:0:2:mark:b;Invulnerability:0:2", 0}, Case{"b  Level=Gold", 300},
        Case{"k  StatusEffects=Silence:0:2", -900}, Case{"k  StatusEffects=Shield:1:2", 300},
        Case{"b\n  rain  Delay=2\nstate PendingDelayedSpells=b:rain:2,1:1:8,3",
             50 + 150},  // one step off the king's diagonal
        Case{"b\n  rain  Delay=2\nA  StatusEffects=Freeze:0:2\nstate PendingDelayedSpells=b:rain:2,1:1:8,3",
             400 + 200 + 150},
        Case{"K  IsAlive=false", 15000 + 200}}) {
    CAPTURE(after);
    // Compared approximately, since the scores are floats.
    CHECK(Gain(after) == doctest::Approx(gain));
  }
}

TEST_CASE("the puzzle's rule decides what kills and survivors are worth") {
  using enum PuzzleWinConditionType;
  // The rule is given to both scores, so the difference holds just what the change is worth under
  // that rule.
  auto gain = [](PuzzleWinConditionType rule, const std::string& after) {
    return Score(Turned(after), {{.Condition = rule}}) - Score(Turned(""), {{.Condition = rule}});
  };
  // One death of A, four prices: 3850 when the enemy king must die, 3200 when the human may lose
  // no pawn, 700 when the human must survive, and 200 when a tile must be reached. The 200 is
  // common to them.
  CHECK(gain(KillEnemyKing, "A  IsAlive=false") == 500 + 150 + 3000 + 200);
  CHECK(gain(DontLoseAnyPawn, "A  IsAlive=false") == 3000 + 200);
  CHECK(gain(SurviveNTurns, "A  IsAlive=false") == 500 + 200);
  CHECK(gain(ReachTileWithPawn, "A  IsAlive=false") == 200);
  CHECK(gain(KillAllEnemyChampions, "b  IsAlive=false") == -2000 - 1500 - 50);
  CHECK(gain(CollectNOrbs, "p1  TotalOrbsCollected=2") == -2000);
}

TEST_CASE("a king that falls later in the turn is the smaller loss; a cast loses a point for each tile it misses by") {
  Turn fallen = Turned("k  IsAlive=false");
  // This first score has no death event to read; the event added below is thus the single
  // difference.
  float early = Score(fallen);
  auto death = std::make_shared<DeathEvent>();
  death->PawnId = "p2_king";
  // The order within the turn is added to the score: a king falling at 7 costs 7 points less.
  death->Order = 7;
  fallen.result.Events = {death};
  CHECK(Score(fallen) == early + 7);

  Turn cast = Turned("");
  // The spell is put into the state before the turn, and the score without the event is taken
  // after that, so the spell itself doesn't count in the difference.
  cast.before = Setup(clearing + "b\n  shot").State();
  float silent = Score(cast);
  auto shot = std::make_shared<SpellCastEvent>();
  shot->CasterId = "p2_b";
  shot->SpellId = "shot";
  // The nearest enemy is A on 2,1: two columns and one row away from 4,2, which makes the 3 points
  // lost.
  shot->AffectedTiles = {{4, 2}};
  cast.result.Events = {shot};
  CHECK(Score(cast) == silent - 3);
}

TEST_CASE("what threatens the puzzle opponent's king, and what its summons promise") {
  // A on 5,2, B on 6,2 and k on 11,2 share a row, which the pull and the attack on the king depend
  // on. The later lines override these values where a test appends its own.
  const std::string line = R"(| K . . . . . . . . . . . |
| . . . . . . . . . . . . |
| . . . . . A B . . . . k |
| . . . . . . . . . . . . |
| . . . . . . . . . . . . |
| . . . . . . . . . . . s |
| . . . . . . . . . . . b |
A  Mobility=0 DuelScore=-5
B  Mobility=0 DuelScore=-5
b  Mobility=0
s  Id=p2_cat Mobility=0 IsSummon=true SummonOwnerPawnId=b
)";
  // What stands in the first text is part of both states, what stands in the second appears during
  // the turn. Comparing two calls with the same first text leaves the second text or the events as
  // the cause.
  auto score = [&line](const std::string& before, const std::string& after, TurnEvents events = {}) {
    Setup from(line + before), to(line + before + after);
    CHECK(to.run.Failures() == std::vector<std::string>());
    return Score({from.State(), {.NewState = to.State(), .Events = std::move(events)}});
  };
  const std::string hook = "A\n  hook  Type=Displacement DisplacementMode=Pull Range=9\n";
  // A reaches k, six tiles away, with its range of 9. The possible pull alone costs 100.
  CHECK(score(hook, "") - score("", "") == -100);
  const std::string strong = "B  DuelScore=9\n";
  // Pulled towards A on 5,2, the king would end on 6,2, where B waits with 9. Subtracting the
  // score with the strong B but without the hook keeps B's own threat out of the 1600.
  CHECK(score(strong + hook, "") - score(strong, "") == -1600);  // it would land on the strong one

  const std::string frozen = "k  StatusEffects=Freeze:0:2\n", near = "B  DuelScore=9 Mobility=5\n";
  CHECK(score("", frozen) - score("", "") == -1200);
  // B needs exactly its 5 steps from 6,2 to 11,2. With such an attacker in reach, the frozen king
  // costs 2400 instead of 1200.
  CHECK(score(near, frozen) - score(near, "") == -2400);

  auto move = std::make_shared<MoveEvent>();
  move->PawnId = "p2_cat";
  // 7,3 is diagonal to B on 6,2, while A on 5,2 is two columns off.
  move->To = {7, 3};  // touches one of them, far from their king
  // The text ends in the middle of a setting, so that the caller completes it with an aura. The
  // cat finds its aura through its owner b, which has the summoning spell.
  const std::string caller = "b\n  call  Type=Summon SummonPawnId=cat SummonAuraType=";
  CHECK(score(caller + "Paralyze\n", "", {move}) - score(caller + "Paralyze\n", "") == 300);
  CHECK(score(caller + "Kill\n", "", {move}) - score(caller + "Kill\n", "") == 600);
}

TEST_CASE("what the match opponent gains by a turn") {
  auto gain = [](const std::string& after) {
    Turn with = Turned(after), without = Turned("");
    // The match scorer takes no configuration and no win rules, just the result, the state before
    // and the player to judge for.
    return MatchScore::ScoreForAI(with.result, with.before, "p2") -
           MatchScore::ScoreForAI(without.result, without.before, "p2");
  };
  CHECK(gain("K  IsAlive=false") == 8000 + 200 + 300 + 1500);
  // A champion's death nets 1750, as 250 are taken off again; the fallen king above brings 10000.
  CHECK(gain("A  IsAlive=false") == 200 + 300 + 1500 - 250);
  CHECK(gain("k  IsAlive=false") == -10000 - 100 - 50);
  CHECK(gain("A  StatusEffects=Silence:0:2") == 400);
  CHECK(gain("b  StatusEffects=Silence:0:2") == -400);
  CHECK(gain("k  StatusEffects=Freeze:0:2") == -1200);
  CHECK(gain("k  StatusEffects=Shield:1:2") == 300);
  Turn hurt = Turned("b  IsAlive=false"), whole = Turned("");
  // From the human's side the loss of b is a gain of 2000, without such a deduction.
  CHECK(MatchScore::ScoreForHuman(hurt.result, hurt.before, "p1", "p2") ==
        MatchScore::ScoreForHuman(whole.result, whole.before, "p1", "p2") + 200 + 300 + 1500);
}
