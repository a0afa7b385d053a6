/*
 * Scores both sides of a match at each snapshot and turns the difference into a lead for player A.
 * Compute calls Side once per player; Side multiplies the power of a living champion or summon by
 * how soon it can reach the enemy king, and adds flat worth for material and energy. Power sums
 * the worth of unlocked active spells and of duels. A fallen king overrides the scores.
 */
#include "core/report/momentum_calculator.h"

#include <algorithm>
#include <cmath>

#include "base/maths.h"

namespace core {
namespace {

float AreaValue(const MatchReportSpell& spell, const MomentumWeights& w) {
  constexpr int largest = 25;
  bool isFilled = spell.Shape == SpellShape::Rectangle || spell.Shape == SpellShape::Ring;
  int tiles = isFilled ? spell.AreaWidth * spell.AreaHeight : std::max(spell.AreaWidth, spell.AreaHeight);
  // By default a 2 by 2 square has 3 tiles beyond the first and earns 0.45, while a 3 by 3 would
  // earn 1.2 and is cut to 0.9.
  return std::min(w.AreaCap, w.AreaPerTile * static_cast<float>(std::max(0, std::min(tiles, largest) - 1)));
}

float RangeValue(const MatchReportSpell& spell, const MomentumWeights& w) {
  constexpr int longest = 10;
  return std::min(w.RangeCap, w.RangePerTile * static_cast<float>(std::min(spell.Range, longest)));
}

float SpellValue(const MatchReportSpell& spell, const MomentumWeights& w) {
  using enum SpellType;
  if (spell.Type == Displacement || spell.Type == Swap) return w.Displacement;
  // Tested before the dash, so a damaging spell that also moves its caster earns the damage worth;
  // one with NoDamage falls through to the lines below.
  if (spell.Type == Damage && !spell.NoDamage) return w.DamageSpell + AreaValue(spell, w) + RangeValue(spell, w);
  if (spell.CasterMovesToTarget) return w.Displacement;
  if (spell.Type == Control) return w.Control;
  return spell.Type == Support || spell.Type == Summon ? w.Support : 0;
}

// By the moves that it takes a pawn to get to the enemy king.
float Proximity(const MatchReportPawn& pawn, int distance, const MomentumWeights& w) {
  // The 1 keeps an immobile pawn from dividing by zero. With mobility 2 and distance 7, 7 / 3
  // rounds up to 3 moves and yields 0.35.
  double reach = std::max(pawn.Mobility, 0) + 1;
  auto moves = static_cast<std::size_t>(std::ceil(distance / reach));
  return moves < w.Proximity.size() ? w.Proximity[moves] : w.FarProximity;
}

const MatchReportPawn* KingOf(const MatchTurnSnapshot& snap, base::Name playerId) {
  const MatchReportPawn* king = nullptr;
  for (const MatchReportPawn& pawn : snap.Pawns)
    if (pawn.IsKing && pawn.PlayerId == playerId) king = &pawn;
  return king;
}

bool HasLostKing(const MatchTurnSnapshot& snap, base::Name playerId) {
  const MatchReportPawn* king = KingOf(snap, playerId);
  // A king that the snapshot doesn't hold at all is not a lost one.
  return king && !king->IsAlive;
}

}  // namespace

std::vector<MomentumTurn> MomentumCalculator::Compute(const MatchReport& report, base::Name playerA, base::Name playerB,
                                                      const MomentumWeights& w) {
  std::vector<MomentumTurn> turns;
  for (const MatchTurnSnapshot& snap : report.Snapshots) {
    MomentumTurn& turn = turns.emplace_back(MomentumTurn{.Turn = snap.Turn});
    turn.ScoreA = Side(snap, playerA, playerB, w, turn.ContributionsA);
    turn.ScoreB = Side(snap, playerB, playerA, w, turn.ContributionsB);
    bool hasALost = HasLostKing(snap, playerA), hasBLost = HasLostKing(snap, playerB);
    // A difference of 12 is cut to 10, but a single lost king gives the full 10 whatever the
    // scores say.
    turn.Delta = hasALost == hasBLost ? base::Clamp(turn.ScoreA - turn.ScoreB, -w.Clamp, w.Clamp)
                 : hasBLost           ? w.Clamp
                                      : -w.Clamp;
  }
  return turns;
}

float MomentumCalculator::Side(const MatchTurnSnapshot& snap, base::Name me, base::Name enemy, const MomentumWeights& w,
                               Contributions& contributions) {
  const MatchReportPawn *king = KingOf(snap, me), *enemyKing = KingOf(snap, enemy);
  float score = 0;
  for (const MatchReportPawn& pawn : snap.Pawns) {
    if (pawn.PlayerId != me || !pawn.IsAlive || pawn.IsKing || pawn.IsShadow) continue;
    float power = pawn.IsSummon ? w.Summon : Power(pawn, w), threat = 0;
    int distance = -1;
    if (enemyKing) {
      distance = Manhattan(pawn, *enemyKing);
      threat = Proximity(pawn, distance, w);
      if (king && distance < Manhattan(pawn, *king)) threat *= w.EnemyHalf;
    }
    // With power 2, one move to go and the nearer half, this is 2 * 1.25 + 0.3 = 2.8; without an
    // enemy king the threat stays 0 and 0.3 is left.
    float value = power * threat + w.Material;
    score += value;
    contributions.push_back({pawn.Id, pawn.Template, pawn.Level, pawn.IsSummon, power, distance, value});
  }
  // Energy belongs to the side and not to a pawn, so the contributions needn't add up to the
  // score.
  if (const int* energy = snap.Energy.Find(me.Text())) score += w.Energy * static_cast<float>(*energy);
  std::ranges::stable_sort(contributions, std::greater(), &MomentumContribution::Value);
  return score;
}

float MomentumCalculator::LargestLead(std::span<const float> leads) {
  // A final lead at the bound is taken for the victory and left out: 1, -3, 10 gives 3. The bound
  // is the default Clamp, whatever weights made the leads.
  if (!leads.empty() && std::abs(leads.back()) >= MomentumWeights().Clamp) leads = leads.first(leads.size() - 1);
  float largest = 0;
  for (float lead : leads) largest = std::max(largest, std::abs(lead));
  return largest;
}

float MomentumCalculator::Power(const MatchReportPawn& p, const MomentumWeights& w) {
  float power = 0;
  for (const MatchReportSpell& spell : p.Spells)
    if (spell.Unlocked && !spell.IsPassive) power += SpellValue(spell, w);
  power += w.DuelScore * static_cast<float>(std::max(0, p.DuelScore));
  return p.WinsAllDuels ? power + w.WinAllDuels : power;
}

}  // namespace core
