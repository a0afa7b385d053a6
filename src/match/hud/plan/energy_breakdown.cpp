/*
 * Explains how a player's energy went from one amount to another over a turn. Compute sends the
 * events through an Account, which adds each gain or cost to its sum, first those of the board and
 * then, in a versus game, the global ones. What remains unexplained is booked as the cost of
 * spells, so an event that is wrongly left out shows up there. ToTooltipText turns the sums into
 * coloured lines and leaves out those that are zero.
 */
#include "match/hud/plan/energy_breakdown.h"

#include "core/model/events_of.h"
#include "match/playback/effects/energy.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

using namespace core;
using ui::Loc;

// The underscore keeps apart players whose ids begin alike: "player1" owns "player1_king" but not
// "player10_king". An empty player id owns nothing.
bool IsLocalPawn(Name pawnId, Name playerId) { return playerId && pawnId.Text().starts_with(playerId.String() + "_"); }

bool IsLocalDuelWinner(const DuelEvent& duel, Name playerId) {
  // The first source that knows the winner's player decides: the two pawns of the duel, then its
  // participants, and last the prefix of the pawn's id.
  Name winner = duel.WinnerId.value_or(Name());
  if (!winner) return false;
  if (duel.Pawn1Id == winner && duel.Pawn1PlayerId) return duel.Pawn1PlayerId == playerId;
  if (duel.Pawn2Id == winner && duel.Pawn2PlayerId) return duel.Pawn2PlayerId == playerId;
  if (duel.Participants)
    for (const DuelParticipant& participant : *duel.Participants)
      if (participant.PawnId == winner) return participant.PlayerId == playerId;
  return IsLocalPawn(winner, playerId);
}

constexpr EventKinds withoutEnergy =
    EventKinds::Of<MoveEvent, DuelPhaseMarkerEvent, RevealEvent, EliminationEvent, SpellCastEvent, SpellImpactEvent,
                   DamageEvent, HealEvent, ControlEffectEvent, DisplacementEvent, HookClashEvent, SwapEvent,
                   SummonEvent, SummonMoveEvent, DelayedSpellTickEvent, DelayedSpellCancelledEvent,
                   EnergyTileDestroyedEvent, BombMarkPlacedEvent, BombMarksClearedEvent, BombDetonatedEvent,
                   StatusEffectAppliedEvent, StatusEffectTickEvent, StatusEffectExpiredEvent, AuraEffectEvent,
                   PassiveAuraTickEvent, SummonAuraEvent, PredatorMarkBlockedEvent, EnemyReceivedEvent>();

// An overload for each kind of event that a player gains or pays by.
struct Account {
  EnergyBreakdown& sum;
  Name playerId;
  int killBonus = 0;

  template <class Event>
  void operator()(const Event&) {
    // Overload resolution prefers the exact overloads below, so this template gets just the kinds
    // without one. A kind that isn't in the list either stops the build.
    static_assert(withoutEnergy.Has<Event>(),
                  "Does the new event tell of energy? An overload below, or withoutEnergy: what isn't counted is taken "
                  "for the cost of spells");
  }

  void operator()(const EnergyIncomeEvent& income) {
    if (income.PlayerId != playerId) return;
    if (income.Source == "passive") sum.PassiveIncome += income.Amount;
    if (income.Source == "tile") sum.TileIncome += income.Amount;
  }
  void operator()(const EnergyCollectedEvent& orb) {
    if (orb.PlayerId == playerId) (orb.IsFromDeath ? sum.RecoveredFromKills : sum.TileIncome) += orb.Amount;
  }
  void operator()(const DuelEvent& duel) {
    if (IsLocalDuelWinner(duel, playerId)) sum.RecoveredFromKills += playback::DuelLootCollected(duel);
  }
  void operator()(const DeathEvent& death) {
    // The bonus is above 0 at most for the board's events in a versus game; elsewhere a death adds
    // nothing here.
    if (death.PawnId.Text().starts_with("player2_")) sum.RecoveredFromKills += killBonus;
  }
  void operator()(const EnergyStealEvent& theft) {
    // Gain and loss are separate amounts of the event. A theft between two pawns of the same
    // player counts as a gain only.
    if (IsLocalPawn(theft.SourcePawnId, playerId)) sum.StealGain += theft.Amount;
    else if (IsLocalPawn(theft.TargetPawnId, playerId)) sum.StealLoss += theft.TargetLoss;
  }
  void operator()(const EvolveEvent& evolution) {
    if (IsLocalPawn(evolution.PawnId, playerId)) sum.EvolveCost += evolution.EnergyCost;
  }
  void operator()(const ResurrectEvent& revival) {
    if (IsLocalPawn(revival.KingId, playerId)) sum.ResurrectCost += revival.EnergyCost;
  }
  void operator()(const TDIncomeEvent& income) {
    if (income.PlayerId == playerId) sum.TDIncome += income.IncomeGained;
  }
  void operator()(const EnemySentEvent& sent) {
    if (sent.SenderPlayerId == playerId) sum.TDSendCost += sent.Cost;
  }
};

// The account is copied, but it holds a reference to the sum, so several calls add to the same
// one. Empty entries are skipped.
void Count(const TurnEvents& events, Account account) {
  for (const auto& event : events)
    if (event) Visit(*event, account);
}

// No event tells what a spell has cost: spells take what the rest leaves unexplained.
int Unexplained(const EnergyBreakdown& sum) {
  int gained = sum.TileIncome + sum.RecoveredFromKills + sum.PassiveIncome + sum.StealGain + sum.TDIncome;
  int lost = sum.StealLoss + sum.EvolveCost + sum.ResurrectCost + sum.TDSendCost;
  // Start 10, gained 5, lost 4 and end 8 leave 3 for spells. If the end is higher than the events
  // explain, the result is 0 and not a negative cost.
  return std::max(0, sum.StartEnergy + gained - lost - sum.EndEnergy);
}

void AppendLine(std::string& text, const std::string& label, int signedAmount) {
  if (signedAmount == 0) return;
  if (!text.empty()) text += "\n";
  // The plus has to be written out, while a negative number brings its own minus: 3 becomes +3 and
  // -3 stays -3.
  std::string_view look = signedAmount > 0 ? "<color=#4ade80>+{0}</color>" : "<color=#f87171>{0}</color>";
  text += Loc::T("common.labelled", label, base::Format(look, signedAmount));
}

}  // namespace

EnergyBreakdown EnergyBreakdown::Compute(Name localPlayerId, int startEnergy, int endEnergy,
                                         const TurnEvents& boardEvents, const std::optional<Versus>& versus) {
  EnergyBreakdown sum{.StartEnergy = startEnergy,
                      .EndEnergy = endEnergy,
                      .IsTDMultiplayer = versus.has_value(),
                      .HasPreviousTurnData = true};
  int killBonus = versus ? std::max(0, versus->killBonusEnergy) : 0;
  Count(boardEvents, {sum, localPlayerId, killBonus});
  // The global events are matched against the versus user's id, not the local id of the board.
  if (versus) Count(versus->globalEvents, {sum, versus->userId});
  // Must follow both counts, or the global gains and costs would distort the remainder.
  sum.SpellCost = Unexplained(sum);
  return sum;
}

std::string EnergyBreakdown::ToTooltipText() const {
  std::string text;
  if (HasPreviousTurnData) {
    text = Loc::T("code.energybreakdown.debut_du_tour_precedent") + std::to_string(StartEnergy);
    AppendLine(text, Loc::T("code.energybreakdown.orbes_des_cases_energies"), TileIncome);
    AppendLine(text, Loc::T("code.energybreakdown.orbes_recuperes_des_morts"), RecoveredFromKills);
    if (IsTDMultiplayer) AppendLine(text, Loc::T("code.energybreakdown.revenus_des_envois"), TDIncome);
    else AppendLine(text, Loc::T("energy.passive_income"), PassiveIncome);
    // Costs are summed as positive numbers and negated here, which makes AppendLine show them as
    // losses.
    AppendLine(text, Loc::T("code.energybreakdown.cout_des_unites_envoyees"), -TDSendCost);
    AppendLine(text, Loc::T("code.energybreakdown.orbes_voles"), StealGain);
    AppendLine(text, Loc::T("code.energybreakdown.orbes_voles"), -StealLoss);
    AppendLine(text, Loc::T("code.energybreakdown.cout_des_sorts"), -SpellCost);
    AppendLine(text, Loc::T("code.energybreakdown.cout_des_evolutions"), -EvolveCost);
    AppendLine(text, Loc::T("code.energybreakdown.cout_des_resurrections"), -ResurrectCost);
  }
  // The pending costs belong to the turn being planned: Compute doesn't fill them, and they appear
  // even without data of the previous turn.
  AppendLine(text, Loc::T("code.energybreakdown.evolution_ce_tour"), -PendingEvolveCost);
  AppendLine(text, Loc::T("code.energybreakdown.resurrection_ce_tour"), -PendingResurrectCost);
  return text;
}

}  // namespace match
