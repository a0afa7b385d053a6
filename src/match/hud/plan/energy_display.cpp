/*
 * Shows the energy left to spend in the bar and the header, and the opponent's in the bar. At rest
 * UpdateEnergy writes the player's energy less what the plan reserves; while a turn resolves, orbs
 * are pending or a count runs, it leaves the numbers alone and CountUp adds gains onto the last
 * number shown. For the tooltip, CaptureEnergyTurnStart has to store the energy from before a
 * turn, so that BuildEnergyBreakdown can set it against the energy after. The triggers fetch that
 * account through a callback when they show, with the reservations of the current plan added.
 */
#include "match/hud/plan/energy_display.h"

#include "base/maths.h"
#include "core/model/multiboard_state.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/hud/plan/energy_breakdown.h"
#include "match/hud/plan/turn_indicator.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "ui/loc/loc.h"
#include "ui/notice/on_screen.h"
#include "ui/sound/sound_manager.h"
#include "ui/tooltip/tooltip_manager.h"
#include "ui/tooltip/tooltip_trigger.h"

namespace match {
namespace {

// Explains the energy that it stands beside.
class EnergyTooltipTrigger : public ui::TooltipTrigger {
 public:
  using Provider = std::function<EnergyBreakdown()>;
  void Setup(Provider breakdownProvider) { _breakdownProvider = std::move(breakdownProvider); }

 protected:
  bool Show(ui::TooltipManager& tooltips) override;

 private:
  Provider _breakdownProvider;
};

// The account is asked for on each showing, so the text follows changes of the plan between two
// showings. Without a provider or without text, no tooltip opens and the result is false.
bool EnergyTooltipTrigger::Show(ui::TooltipManager& tooltips) {
  std::string text = _breakdownProvider ? _breakdownProvider().ToTooltipText() : "";
  if (text.empty()) return false;
  tooltips.ShowSpellTooltip(ui::Loc::T("code.energytooltiptrigger.energie"), text, ui::OnScreen(object()));
  return true;
}

}  // namespace

// Goes by the order of Players and stops at the first who is not the local one; further opponents
// are passed over. It needs a current state, and the pointer leads into that state, so it should
// not be kept beyond it.
const core::Player* FirstOpponent(const MatchSession& match) {
  for (const core::Player& player : match.CurrentState()->Players)
    if (player.Id != match.LocalPlayerId()) return &player;
  return nullptr;
}

std::string EnergyText(const core::Player* player) { return player ? std::to_string(player->Energy) : "-"; }

void EnergyDisplay::Enabled() {
  // Orbs left over from before the puzzle would hold UpdateEnergy back for as long as their texts
  // exist.
  WhileEnabled(GameManager::Instance().puzzles().OnPuzzleStarted, &EnergyDisplay::ClearPendingEnergyOrbTexts);
}

void EnergyDisplay::Bind(const TurnInfoBar& bar) {
  // Blue is taken as the player's side and red as the opponent's. A side that the bar lacks leaves
  // the earlier references as they were.
  if (bar.ActiveBlue) _bar = {bar.ActiveBlue->energyValue, bar.ActiveBlue->energyZone};
  if (bar.ActiveRed) _opponentEnergyText = bar.ActiveRed->energyValue;
  AttachEnergyTrigger(_bar);
  // The numbers are filled in at once here; the header's overload does not do so, and its number
  // waits for the next update.
  UpdateEnergy();
}

void EnergyDisplay::Bind(const TurnIndicator& indicator) {
  _header = {indicator.headerEnergyText, indicator.headerEnergyZone};
  AttachEnergyTrigger(_header);
}

// The number lies inside its zone: with a trigger of its own, leaving it would close the zone's tooltip.
void EnergyDisplay::AttachEnergyTrigger(const Counter& counter) {
  // The text takes the trigger only where there is no zone.
  engine::Graphic* target = counter.zone ? counter.zone.Get() : counter.text.Get();
  if (!target) return;
  target->isPointerTarget = true;
  // A second Bind to the same graphic finds the trigger there and only replaces its provider. The
  // callback holds a Ref and tests it on each call, so a display that has gone gives an empty
  // account.
  target->object().GetOrAdd<EnergyTooltipTrigger>().Setup(
      [self = Ref<EnergyDisplay>(this)] { return self ? self->GetEnergyBreakdownForTooltip() : EnergyBreakdown(); });
}

Object* EnergyDisplay::EnergyRect() const { return engine::Part(_bar.text).Get(); }

// --- the numbers ------------------------------------------------------------------------------------------------

void EnergyDisplay::UpdateEnergy() {
  GameManager& game = GameManager::Instance();
  // Writing now would jump ahead of what the player sees: orbs still in flight or a running count
  // have yet to add their share to the shown number. Both numbers wait, the opponent's too.
  if (!game.CurrentState() || _isAnimatingEnergy || HasPendingEnergyOrbTexts() || game.IsResolving) return;
  if (const core::Player* player = game.GetLocalPlayer()) ShowSpendable(game, *player);
  engine::SetText(_opponentEnergyText, EnergyText(FirstOpponent(game)));
}

void EnergyDisplay::ShowSpendable(GameManager& game, const core::Player& player) {
  const GameState& state = *game.CurrentState();
  int reserved = game.planning().GetReservedEnergy();
  // The sound marks a reservation that grows within one preparation. From 0 to 3 in the same turn
  // it plays, from 3 down to 1 it does not, and from 1 to 3 it plays again. The first call in a
  // new turn only stores the amount to compare with.
  bool isSamePlan = state.Phase == core::GamePhase::Preparation && state.TurnNumber == _energySfxTurn;
  if (isSamePlan && reserved > _energySfxReserved) ui::SoundManager::Sfx(&ui::Sounds::energySpend);
  _energySfxReserved = reserved;
  _energySfxTurn = state.TurnNumber;
  // With 10 energy and 3 reserved, 7 is shown.
  SetEnergyText(player.Energy - reserved);
}

void EnergyDisplay::SetEnergyText(int value) {
  // CountUp goes on from this value, so a number written past this method would be lost at its
  // next step.
  _shown = value;
  for (const Counter* counter : {&_bar, &_header}) engine::SetText(counter->text, std::to_string(value));
}

// --- orbs that fly to it ----------------------------------------------------------------------------------------

// Tower defence has no bar at the top.
Object* EnergyDisplay::EnergyFlyTarget() {
  // The first active part wins: the bar's zone, then its number, then the header's zone. If none
  // is active the result is null.
  for (engine::Part target : {engine::Part(_bar.zone), engine::Part(_bar.text), engine::Part(_header.zone)})
    if (engine::IsActive(target)) return target.Get();
  return nullptr;
}

bool EnergyDisplay::HasPendingEnergyOrbTexts() {
  // Texts are never signed off one by one. A reference whose object is gone turns false and is
  // dropped here, so the last orb to vanish lets UpdateEnergy through again.
  std::erase_if(_pendingEnergyOrbTexts, [](const Ref<Object>& text) { return !text; });
  return !_pendingEnergyOrbTexts.empty();
}

void EnergyDisplay::ClearPendingEnergyOrbTexts() {
  // The list is emptied before the first text is destroyed, so whatever runs on the destruction
  // finds nothing pending.
  for (const auto& text : std::exchange(_pendingEnergyOrbTexts, {})) engine::Destroy(text);
}

void EnergyDisplay::AnimateEnergyGain(int amount) {
  // Zero or less starts no count and so does not hold up UpdateEnergy.
  if (amount > 0) Start(CountUp(amount));
}

// Gains that overlap add up.
Sequence EnergyDisplay::CountUp(int amount) {
  constexpr float seconds = 0.3f;
  constexpr double betweenTicks = 0.06;
  // Keeps UpdateEnergy from overwriting the number between two steps of the count.
  _isAnimatingEnergy = true;
  co_await engine::Tween(seconds, [this, amount, counted = 0](float t) mutable {
    // Only the difference to the step before is added to the shown number. For a gain of 10, t =
    // 0.5 has counted 5 and t = 0.6 has counted 6, so that step adds 1. Since no step writes a
    // total of its own, a second count can run in between without undoing the first.
    int before = std::exchange(counted, base::Round(amount * static_cast<double>(t)));
    // Ticks need a changed number and 0.06 s of real time since the last one. The time is kept in
    // the display and not in the count, so overlapping counts share one rhythm.
    if (double now = engine::Time().realTime; counted != before && now - _lastEnergyTickTime >= betweenTicks) {
      ui::SoundManager::Sfx(&ui::Sounds::energyGainTick);
      _lastEnergyTickTime = now;
    }
    SetEnergyText(_shown + counted - before);
  });
  _isAnimatingEnergy = false;
}

// --- the account ------------------------------------------------------------------------------------------------

void EnergyDisplay::CaptureEnergyTurnStart(const GameManager& game, const GameState& preState) {
  // Has to see the state from before the turn. If the player is not in it, the earlier value
  // stays.
  if (const core::Player* player = preState.GetPlayer(game.LocalPlayerId())) _energyAtTurnStart = player->Energy;
}

void EnergyDisplay::BuildEnergyBreakdown(GameManager& game) {
  const core::Player* player = game.GetLocalPlayer();
  // Without a captured start there is nothing to compare, and the last account stays as it is.
  if (!_energyAtTurnStart || !player) return;
  const std::optional<core::TurnResult>& played = game.LastTurnResult;
  // The result must have led to the turn that is current now; otherwise its events do not explain
  // the present energy. The captured start goes too, so no later account is built on it.
  if (!played || played->NewState.TurnNumber != game.CurrentState()->TurnNumber) {  // begun anew, or leapt in a replay
    _energyAtTurnStart.reset();
    _lastEnergyBreakdown = {};
    return;
  }
  const core::MultiboardTurnResult* boards = game.IsTDMultiplayerMode() ? game.LastMultiboardResult.get() : nullptr;
  std::optional<EnergyBreakdown::Versus> versus;
  int killBonus = game.MultiboardState ? game.MultiboardState->KillBonusEnergy : 0;
  // Filled only when there is a result for several boards; otherwise Compute gets an empty
  // optional and works from the board's own events.
  if (boards) versus = {game.TDMultiUserId(), boards->GlobalEvents, killBonus};
  // The player's present energy serves as the end, so the new state must already be in place. With
  // 8 captured and 11 now, Compute gets 8 and 11.
  _lastEnergyBreakdown =
      EnergyBreakdown::Compute(player->Id, *_energyAtTurnStart, player->Energy, played->Events, versus);
}

EnergyBreakdown EnergyDisplay::GetEnergyBreakdownForTooltip() const {
  GameManager& game = GameManager::Instance();
  // Works on a copy: the last turn's part stays as built, while the pending costs are read anew on
  // each call. Without a last result the stored account is passed over and only the pending costs
  // are filled.
  EnergyBreakdown breakdown = game.LastTurnResult ? _lastEnergyBreakdown : EnergyBreakdown();
  auto reserved = game.planning().GetReservedEnergyBreakdown();
  breakdown.PendingEvolveCost = reserved.Evolve;
  breakdown.PendingResurrectCost = reserved.Resurrect;
  return breakdown;
}

}  // namespace match
