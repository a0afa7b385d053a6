#include "match/hud/plan/energy_breakdown.h"

#include "match/playback/effects/energy.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

using ui::Loc;

bool IsLocalPawn(Name pawnId, Name playerId) { return playerId && pawnId.Text().starts_with(playerId.String() + "_"); }

bool IsLocalDuelWinner(const core::DuelEvent& duel, Name playerId) {
  Name winner = duel.WinnerId.value_or(Name());
  if (!winner) return false;
  if (duel.Pawn1Id == winner && duel.Pawn1PlayerId) return duel.Pawn1PlayerId == playerId;
  if (duel.Pawn2Id == winner && duel.Pawn2PlayerId) return duel.Pawn2PlayerId == playerId;
  if (duel.Participants)
    for (const core::DuelParticipant& participant : *duel.Participants)
      if (participant.PawnId == winner) return participant.PlayerId == playerId;
  return IsLocalPawn(winner, playerId);
}

void CountBoardEvent(EnergyBreakdown& sum, const core::TurnEvent& event, Name playerId, int killBonus) {
  if (auto* income = event.As<core::EnergyIncomeEvent>(); income && income->PlayerId == playerId) {
    if (income->Source == "passive") sum.PassiveIncome += income->Amount;
    if (income->Source == "tile") sum.TileIncome += income->Amount;
  }
  if (auto* orb = event.As<core::EnergyCollectedEvent>(); orb && orb->PlayerId == playerId)
    (orb->IsFromDeath ? sum.RecoveredFromKills : sum.TileIncome) += orb->Amount;
  if (auto* duel = event.As<core::DuelEvent>(); duel && IsLocalDuelWinner(*duel, playerId))
    sum.RecoveredFromKills += playback::DuelLootCollected(*duel);
  if (auto* theft = event.As<core::EnergyStealEvent>()) {
    if (IsLocalPawn(theft->SourcePawnId, playerId)) sum.StealGain += theft->Amount;
    else if (IsLocalPawn(theft->TargetPawnId, playerId)) sum.StealLoss += theft->TargetLoss;
  }
  if (auto* evolution = event.As<core::EvolveEvent>(); evolution && IsLocalPawn(evolution->PawnId, playerId))
    sum.EvolveCost += evolution->EnergyCost;
  if (auto* revival = event.As<core::ResurrectEvent>(); revival && IsLocalPawn(revival->KingId, playerId))
    sum.ResurrectCost += revival->EnergyCost;
  if (auto* death = event.As<core::DeathEvent>(); death && death->PawnId.Text().starts_with("player2_"))
    sum.RecoveredFromKills += killBonus;
}

void CountGlobalEvent(EnergyBreakdown& sum, const core::TurnEvent& event, Name playerId) {
  if (auto* income = event.As<core::TDIncomeEvent>(); income && income->PlayerId == playerId)
    sum.TDIncome += income->IncomeGained;
  if (auto* sent = event.As<core::EnemySentEvent>(); sent && sent->SenderPlayerId == playerId)
    sum.TDSendCost += sent->Cost;
}

// No event tells what a spell has cost: spells take what the rest leaves unexplained.
int Unexplained(const EnergyBreakdown& sum) {
  int gained = sum.TileIncome + sum.RecoveredFromKills + sum.PassiveIncome + sum.StealGain + sum.TDIncome;
  int lost = sum.StealLoss + sum.EvolveCost + sum.ResurrectCost + sum.TDSendCost;
  return std::max(0, sum.StartEnergy + gained - lost - sum.EndEnergy);
}

void AppendLine(std::string& text, const std::string& label, int signedAmount) {
  if (signedAmount == 0) return;
  if (!text.empty()) text += "\n";
  text += label + (signedAmount > 0 ? " : <color=#4ade80>+" : " : <color=#f87171>") + std::to_string(signedAmount) +
          "</color>";
}

}  // namespace

EnergyBreakdown EnergyBreakdown::Compute(Name localPlayerId, int startEnergy, int endEnergy,
                                         const core::TurnEvents& boardEvents, const std::optional<Versus>& versus) {
  EnergyBreakdown sum{.StartEnergy = startEnergy, .EndEnergy = endEnergy, .IsTDMultiplayer = versus.has_value(),
                      .HasPreviousTurnData = true};
  int killBonus = versus ? std::max(0, versus->killBonusEnergy) : 0;
  for (const auto& event : boardEvents)
    if (event) CountBoardEvent(sum, *event, localPlayerId, killBonus);
  if (versus)
    for (const auto& event : versus->globalEvents)
      if (event) CountGlobalEvent(sum, *event, versus->userId);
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
    AppendLine(text, Loc::T("code.energybreakdown.cout_des_unites_envoyees"), -TDSendCost);
    AppendLine(text, Loc::T("code.energybreakdown.orbes_voles"), StealGain);
    AppendLine(text, Loc::T("code.energybreakdown.orbes_voles"), -StealLoss);
    AppendLine(text, Loc::T("code.energybreakdown.cout_des_sorts"), -SpellCost);
    AppendLine(text, Loc::T("code.energybreakdown.cout_des_evolutions"), -EvolveCost);
    AppendLine(text, Loc::T("code.energybreakdown.cout_des_resurrections"), -ResurrectCost);
  }
  AppendLine(text, Loc::T("code.energybreakdown.evolution_ce_tour"), -PendingEvolveCost);
  AppendLine(text, Loc::T("code.energybreakdown.resurrection_ce_tour"), -PendingResurrectCost);
  return text;
}

}  // namespace match
