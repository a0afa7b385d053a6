#pragma once
// Who has the upper hand, turn by turn: what a side's champions can do, and how near they are to the enemy king.

#include <array>
#include <span>

#include "core/report/match_report.h"

namespace core {

struct MomentumWeights {
  // What a champion's spells and duels are worth.
  float DamageSpell = 1;
  float AreaPerTile = 0.15f, AreaCap = 0.9f;  // beyond the first tile
  float RangePerTile = 0.05f, RangeCap = 0.5f;
  float Displacement = 0.4f;  // swaps and dashes, too
  float Control = 0.5f;
  float Support = 0.2f;     // and summons
  float DuelScore = 0.15f;  // a point
  float WinAllDuels = 2.5f;
  float Summon = 0.35f;  // all that a summoned creature is worth

  // How much of it threatens the enemy king, by the moves that it takes to get there.
  std::array<float, 5> Proximity{1, 1, 0.6f, 0.35f, 0.18f};
  float FarProximity = 0.06f;
  float EnemyHalf = 1.25f;  // nearer to the enemy king than to the own one

  float Material = 0.3f;  // every living champion
  float Energy = 0.03f;   // a point
  float Clamp = 10;       // no lead is larger
};

struct MomentumContribution {
  base::Name PawnId, Template;
  int Level = 0;
  bool IsSummon = false;
  float Power = 0;
  int DistanceToKing = -1;  // without an enemy king
  float Value = 0;
  FIELDS(MomentumContribution, PawnId, Template, Level, IsSummon, Power, DistanceToKing, Value)
};

struct MomentumTurn {
  int Turn = 0;
  float ScoreA = 0, ScoreB = 0;
  float Delta = 0;                                                   // above 0 player A is ahead
  std::vector<MomentumContribution> ContributionsA, ContributionsB;  // the largest first
  FIELDS(MomentumTurn, Turn, ScoreA, ScoreB, Delta, ContributionsA, ContributionsB)
};

struct MomentumCalculator {
  using Contributions = std::vector<MomentumContribution>;

  static std::vector<MomentumTurn> Compute(const MatchReport& report, base::Name playerA, base::Name playerB,
                                           const MomentumWeights& w = {});  // a point for each snapshot
  static float Side(const MatchTurnSnapshot& snap, base::Name me, base::Name enemy, const MomentumWeights& w,
                    Contributions& contributions);
  // While both kings stood: a graph that also had room for the victory would be flat before it.
  static float LargestLead(std::span<const float> leads);
  static float Power(const MatchReportPawn& p, const MomentumWeights& w);
  static int Manhattan(const MatchReportPawn& a, const MatchReportPawn& b) {
    return a.Position().DistanceTo(b.Position());
  }
};

}  // namespace core
