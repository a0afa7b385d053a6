/*
 * Checks how snapshots become a lead of one player over the other, and how turns are tallied into
 * a summary. MomentumOf sets up one board, wraps its snapshot in a report and computes that single
 * turn for p1 against p2. A positive Delta favours p1, and 10 either way is the limit, also used
 * for a lost king. The summary test records the same turn again and again to reach the limits of
 * the tally.
 */
#include <doctest/doctest.h>

#include "core/report/match_report_builder.h"
#include "core/report/match_summary_tally.h"
#include "core/report/momentum_calculator.h"
#include "core/told_turn.h"

using namespace core;
using doctest::Approx;

namespace {

MomentumTurn MomentumOf(const std::string& text) {
  MatchReport report;
  report.Snapshots = {MatchReportBuilder::Snapshot(Setup(text).State())};
  return MomentumCalculator::Compute(report, "p1", "p2").at(0);
}

}  // namespace

TEST_CASE("a champion is worth what it can do to the enemy king") {
  // Value is power, scaled by place, plus a flat 0.3. In the first case the king is 5 away and the
  // spell reaches 2, so at one step a move it takes three moves, worth a factor of 0.35. Standing
  // nearer the enemy's king multiplies by 1.25, and 0.35 * 1.25 is the 0.4375. Midway between the
  // kings, with the king in range, both factors are 1.
  struct {
    std::string title, board;
    float power, value;
    int distance;
  } cases[] = {
      {"three moves away, in the enemy's half",
       "| K . . . . . A . . . . k |\nA DuelScore=3 Mobility=1\n  arrow Range=2", 1.55f, 1.55f * 0.4375f + 0.3f, 5},
      {"as far from both kings", "| K . A . k |\nA Mobility=1\n  arrow Range=2", 1.1f, 1.1f + 0.3f, 2},
      {"far off", "| A . . . . . . . k K |\n  x Range=9 IsPassive=true", 0, 0.3f, 8},
      {"no enemy king", "| K A . b |\nA DuelScore=-2\n  arrow RequiredLevel=Gold", 0, 0.3f, -1},
      {"a wide spell and a long one",
       "| K . A k |\n  a AreaWidth=4 AreaHeight=4\n  b Shape=Line AreaHeight=3 Range=20\n", 1 + 0.9f + 1 + 0.3f + 0.5f,
       (3.7f) * 1.25f + 0.3f, 1},
      {"all kinds of spells",
       "| K . A k |\n  a Type=Swap\n  b Type=Control\n  c Type=Support\n  d Type=Support CasterMovesToTarget=true\n  e "
       "NoDamage=true CasterMovesToTarget=true\n  f NoDamage=true",
       0.4f + 0.5f + 0.2f + 0.4f + 0.4f, 1.9f * 1.25f + 0.3f, 1},
      {"a god", "| K . A k |\nA StatusEffects=WinAllDuels", 2.5f, 2.5f * 1.25f + 0.3f, 1},
      {"a summon", "| K . A k |\nA IsSummon=true DuelScore=9", 0.35f, 0.35f * 1.25f + 0.3f, 1},
  };
  for (const auto& [title, text, power, value, distance] : cases) {
    CAPTURE(title);
    // Spell lines belong to the unit line above them, so a board followed directly by spells gets
    // a line "A" put in between. Such a text needs a line break after its board, or substr throws.
    MomentumTurn turn = MomentumOf(
        text.find("\nA ") == text.npos ? text.substr(0, text.find('\n')) + "\nA" + text.substr(text.find('\n')) : text);
    REQUIRE(turn.ContributionsA.size() == 1);
    CHECK(turn.ContributionsA[0].Power == Approx(power));
    CHECK(turn.ContributionsA[0].Value == Approx(value));
    CHECK(turn.ContributionsA[0].DistanceToKing == distance);
  }
}

TEST_CASE("the dead, kings and shadows weigh nothing, and no lead is larger than ten") {
  MomentumTurn turn = MomentumOf("| K b A B . k |\nA IsAlive=false\nB IsShadow=true\np1 Energy=10\nb DuelScore=200");
  // No champion contributes here: A is dead, B a shadow, and the king is not counted.
  CHECK(turn.ScoreA == Approx(0.3));
  CHECK(turn.ContributionsA.empty());
  // The score of b is far beyond the limit, so the lead is cut to -10.
  CHECK(turn.Delta == -10);
  CHECK(MomentumCalculator::Compute({}, "p1", "p2").empty());
  CHECK(MomentumOf("| K A . k a b |\nk IsAlive=false").Delta == 10);  // whoever has a king left
  // A lost king decides alone, although p1 has two champions here against one.
  CHECK(MomentumOf("| K A B k a |\nK IsAlive=false").Delta == -10);
}

TEST_CASE("graphs have room for the leads before a victory") {
  // A closing 10 is the mark of the victory and is left out; the sign of a lead does not matter.
  CHECK(MomentumCalculator::LargestLead(std::array{1.0f, -3.0f, 2.0f, 10.0f}) == 3);
  CHECK(MomentumCalculator::LargestLead(std::array{1.0f, -3.0f, -4.0f}) == 4);
}

TEST_CASE("a summary keeps kills, levels and moments of two players") {
  ToldTurn turn(R"(Y is p1_kyria_0
C is p1_kyria_cat
| K Y C S |
| k a b . |
C IsSummon=true
b IsShadow=true
->
Damage SourcePawnId=C TargetPawnId=a SourceSpellId=summon_aura Killed=true
Damage SourcePawnId=Y TargetPawnId=b SourceSpellId=arrow Killed=true
Evolve PawnId=S NewLevel=3
Evolve PawnId=Y NewLevel=3
Evolve PawnId=Y NewLevel=3
Summon CasterId=Y SummonPawnId=C)");
  MatchSummaryTally tally;
  MatchSummaryTally::RecordTurn(tally, turn.before, turn.result);
  CHECK(tally.PlayerA == "p1");
  CHECK(tally.Momentum.size() == 2);
  // Kings, the summon and the shadow get no entry, which leaves kyria_0, s and a.
  REQUIRE(tally.Pawns.size() == 3);
  // One kill by the cat, credited to its owner, and one of the shadow b.
  CHECK(tally.Pawns["p1_kyria_0"].Kills == 2);
  CHECK(tally.Pawns["p2_a"].Deaths == 1);
  // The order in which pawns reached level 3. A repeated event does not move a pawn back, and one
  // that skipped level 2 keeps 0 there.
  CHECK(tally.Pawns["p1_s"].Lv3Order == 1);
  CHECK(tally.Pawns["p1_kyria_0"].Lv3Order == 2);
  CHECK(tally.Pawns["p1_kyria_0"].Lv2Order == 0);
  auto told = [](const MatchSummaryMoment& moment) {
    return moment.Kind + " " + moment.Actor.String() + " " + moment.Target.String();
  };
  // The kill names the cat itself. The shadow's fall and the summoning make no moment.
  CHECK(base::Join(tally.Moments, ", ", told) == "Kill kyria_cat a, Evolve s , Evolve kyria_0 , Evolve kyria_0 ");

  for (int i = 0; i < 30; ++i) MatchSummaryTally::RecordTurn(tally, turn.before, turn.result);
  // 31 turns of four moments would be 124. The list stops at 80, so the last one kept is of turn
  // 20, while the counts go on to 31.
  CHECK(tally.Moments.size() == 80);
  CHECK(tally.Moments.back().Turn == 20);
  CHECK(tally.Pawns["p2_a"].Deaths == 31);

  MatchSummaryTally other;
  // A PlayerA set beforehand is kept, and the lead is told from that side.
  other.PlayerA = "p2";
  MatchSummaryTally::RecordTurn(other, turn.before, turn.result);
  CHECK(other.Momentum[0] == -tally.Momentum[0]);
  // With a third player, nothing is recorded.
  turn.before.Players.push_back({.Id = "p3"});
  MatchSummaryTally none;
  MatchSummaryTally::RecordTurn(none, turn.before, turn.result);
  CHECK(none.Momentum.empty());
  // Halves go to the even digit: 12.5 hundredths become 12, and -237.5 become -238.
  CHECK(MatchSummaryTally::Round(0.125f) == 0.12f);
  CHECK(MatchSummaryTally::Round(-2.375f) == -2.38f);
}
