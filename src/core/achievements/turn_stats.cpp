/*
 * Answers what the counting rules ask about one turn and books their results on the players'
 * tallies. The states, events and tallies are held by reference and must outlive the object, while
 * the deaths are worked out once, by running the turn through a match report. Most questions build
 * on each other: a pawn is looked up, then its owner, its base and its credited champion. Counting
 * ends at the owner's tally, so a pawn without an owner changes nothing.
 */
#include "core/achievements/turn_stats.h"

#include <algorithm>

#include "core/report/match_report_builder.h"

namespace core {

TurnStats::TurnStats(const GameState& pre, const TurnResult& result, AchievementTurnAnalyzer::Tallies& tallies)
    : before(pre), after(result.NewState), _events(result.Events), _tallies(tallies) {
  // Owner searches this list for pawns that neither state knows.
  for (const Player& player : pre.Players) players.push_back(player.Id);
  MatchReportBuilder report;
  report.Start(pre);
  report.Record(result);
  for (const MatchMoment& moment : report.Report.Moments)
    if (moment.Kind == MatchMomentKind::Kill || moment.Kind == MatchMomentKind::Death) deaths.push_back(moment);
}

const Pawn* TurnStats::Find(base::Name pawnId) const {
  if (!pawnId) return nullptr;
  // The earlier state goes first, so a pawn is seen as it was when the turn began. The later one
  // supplies those that appeared during the turn.
  const Pawn* pawn = before.FindPawn(pawnId);
  return pawn ? pawn : after.FindPawn(pawnId);
}

base::Name TurnStats::Owner(base::Name pawnId) const {
  if (const Pawn* pawn = Find(pawnId)) return pawn->PlayerId;
  // For a pawn in neither state the id must tell: with a player "p1", "p1_king" belongs to p1. The
  // underscore keeps "p1" from claiming "p10_king".
  for (base::Name player : players)
    if (pawnId.Text().starts_with(player.String() + "_")) return player;
  return {};
}

std::string_view TurnStats::Base(base::Name pawnId) const {
  if (!pawnId) return {};
  // Derived from the id and not from the pawn, so it also works for pawns in neither state.
  return AchievementTurnAnalyzer::BaseTemplate(MatchReportBuilder::TemplateFromId(pawnId, Owner(pawnId)));
}

std::string_view TurnStats::Champion(base::Name pawnId) const {
  std::string_view champion = AchievementTurnAnalyzer::CreditedChampion(Base(pawnId));
  // A name the catalog does not list as a champion becomes empty, which makes Challenge skip the
  // pawn.
  return AchievementCatalog::Game::IsChampion(champion) ? champion : std::string_view();
}

bool TurnStats::IsKing(base::Name pawnId) const {
  const Pawn* pawn = Find(pawnId);
  return pawn ? pawn->IsKing : Base(pawnId) == "king";
}

bool TurnStats::IsShadow(base::Name pawnId) const {
  const Pawn* pawn = Find(pawnId);
  return pawn ? pawn->IsShadow : pawnId.Text().find("_shadow_") != std::string_view::npos;
}

bool TurnStats::AreEnemies(base::Name a, base::Name b) const {
  base::Name ownerA = Owner(a), ownerB = Owner(b);
  // Both owners must be known, or two pawns of nobody, or one of them, could pass for enemies.
  return ownerA && ownerB && ownerA != ownerB;
}

bool TurnStats::HadEffect(base::Name pawnId, StatusEffectType type) const {
  const Pawn* pawn = before.FindPawn(pawnId);
  return pawn && pawn->HasEffect(type);
}

bool TurnStats::HasOrHadEffect(base::Name pawnId, StatusEffectType type) const {
  const Pawn* pawn = after.FindPawn(pawnId);
  return (pawn && pawn->HasEffect(type)) || HadEffect(pawnId, type);
}

const Pawn* TurnStats::KingOf(const GameState& state, base::Name playerId) {
  const Pawn* king = nullptr;
  for (const Pawn& pawn : state.Pawns) {
    if (!pawn.IsKing || pawn.PlayerId != playerId) continue;
    // A living king ends the search at once. The first dead one is only kept in case no living one
    // follows.
    if (pawn.IsAlive) return &pawn;
    if (!king) king = &pawn;
  }
  return king;
}

bool TurnStats::IsStun(StatusEffectType type) {
  using enum StatusEffectType;
  return type == Paralysis || type == Immobile || type == Stun;
}

int TurnStats::Highest(const Pawn& pawn, StatusEffectType type) {
  // Starting from 0 means that a pawn without such an effect gives 0, and so does one with only
  // negative values.
  int highest = 0;
  for (const StatusEffect& effect : pawn.StatusEffects)
    if (effect.Type == type) highest = std::max(highest, effect.Value);
  return highest;
}

TurnStats::Targets TurnStats::HookedEnemies() const {
  return Enemies(&DisplacementEvent::CasterId, [](const DisplacementEvent& event) { return IsHook(event.SpellId); });
}

base::OrderedMap<base::Name, base::Name> TurnStats::Hookers() const {
  base::OrderedMap<base::Name, base::Name> hookers;
  for (const DisplacementEvent& event : All<DisplacementEvent>())
    if (IsHook(event.SpellId) && AreEnemies(event.CasterId, event.TargetPawnId) &&
        !hookers.Contains(event.TargetPawnId))
      hookers[event.TargetPawnId] = event.CasterId;
  return hookers;
}

void TurnStats::Inc(base::Name pawnId, std::string_view stat, std::int64_t by) {
  if (base::Name owner = Owner(pawnId)) Of(owner).Inc(stat, by);
}

void TurnStats::Flag(base::Name pawnId, std::string_view achievementId) {
  if (base::Name owner = Owner(pawnId)) Of(owner).Flag(achievementId);
}

void TurnStats::Challenge(base::Name pawnId, std::string_view stat, std::int64_t by) {
  // The champion only forms the key; the amount still goes to the pawn's owner through Inc.
  if (std::string_view champion = Champion(pawnId); !champion.empty())
    Inc(pawnId, ChampionChallenges::Key(champion, stat), by);
}

std::int64_t TurnStats::InMatch(base::Name pawnId, std::string_view counter, std::int64_t by) {
  base::Name owner = Owner(pawnId);
  if (!owner) return 0;
  // The prefix sets the match counters apart from the plain stats. The amount is added before
  // reading, so a counter at 2 raised by 1 returns 3, and an amount of 0 returns the 2 unchanged.
  std::string stat = std::string(AchievementTally::GamePrefix) + std::string(counter);
  Of(owner).Inc(stat, by);
  return Of(owner).Get(stat);
}

}  // namespace core
