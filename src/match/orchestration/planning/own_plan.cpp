/*
 * Answers questions about a player's plan by playing it through in a Forecast, without changing
 * the state or the plan it was given. A proposed order is queued into a copy of the plan, and the
 * orders in that copy are checked against one common forecast. Where the outcome hangs on the
 * server's choice among equal tiles, state and plan are first turned to the server's board and the
 * result is turned back. Charges and the forecast without one caster's spells are cached and not
 * refreshed, so an object must not be used after the state has changed.
 */
#include "match/orchestration/planning/own_plan.h"

#include <algorithm>

#include "core/model/spell.h"
#include "core/rules/path_finder.h"
#include "core/rules/reasons.h"
#include "core/rules/spell_executor.h"

namespace match {

using core::ActionType, core::ActionValidator, core::Forecast, core::GameAction, core::Spell, core::SpellExecutor,
    core::ValidationResult;
namespace reasons = core::reasons;

namespace {

bool NeedsFreeTile(const Spell& spell) { return spell.CasterMovesToTarget || spell.Type == core::SpellType::Summon; }

}  // namespace

// The match must have a current state. It is held by reference and has to outlive this object.
OwnPlan::OwnPlan(const MatchSession& match)
    : OwnPlan(*match.CurrentState(), match.localPlayerId,
              {match.PendingActions().begin(), match.PendingActions().end()}, match.mirror) {}

// --- tiles ------------------------------------------------------------------------------------------------------

const Pawn* OwnPlan::MoverTo(Position tile) const {
  for (const GameAction& action : _actions)
    if (action.Type == ActionType::Move && action.TargetPosition == tile) return _state.FindLivingPawn(action.PawnId);
  return nullptr;
}

bool OwnPlan::HasAllyAt(Position tile, const Pawn& caster) const {
  for (const Pawn& pawn : _state.GetPlayerPawns(_playerId))
    if (pawn.Id != caster.Id && TileOf(pawn) == tile) return true;
  return false;
}

core::TileSet OwnPlan::OccupiedTiles(std::span<const Name> ignored) const {
  auto counts = [ignored](Name pawnId) { return std::ranges::find(ignored, pawnId) == ignored.end(); };
  std::vector<Step> steps = SummonSteps();
  core::TileSet occupied;
  for (const Pawn& pawn : _state.GetPlayerPawns(_playerId)) {
    if (!counts(pawn.Id)) continue;
    // A summon that charges or is called elsewhere counts where that takes it, not on its planned
    // tile.
    auto step = std::ranges::find(steps, &pawn, &Step::pawn);
    occupied.Add(step != steps.end() ? step->to : TileOf(pawn));
  }
  for (const GameAction& action : _actions) {
    if (!counts(action.PawnId)) continue;
    const Spell* spell = SpellOf(action);
    if (action.Type == ActionType::Resurrect ||
        (spell && (spell->CasterMovesToTarget || spell->Type == core::SpellType::Summon)))
      occupied.Add(action.TargetPosition);
  }
  return occupied;
}

bool OwnPlan::IsHeldByOwn(Position tile) const {
  for (const Pawn& pawn : _state.GetPawnsAt(tile))
    if (IsOwn(pawn)) return true;
  return false;
}

bool OwnPlan::IsFreeForRevival(Position tile) const {
  if (!_state.IsValidPosition(tile) || MoverTo(tile)) return false;
  // Own pawns who plan to leave don't block their tile, but the tile they go to is taken: with a
  // single pawn moving from (3,4) to (3,5), the first is free and the second is not. Enemies are
  // not looked at.
  for (const Pawn& pawn : _state.GetPawnsAt(tile))
    if (IsOwn(pawn) && TileOf(pawn) == tile) return false;
  return true;
}

// --- revivals ---------------------------------------------------------------------------------------------------

// Who will be exchanged revives beside his new place. The rules take no order for a tile there: they choose it.
std::vector<OwnPlan::Revival> OwnPlan::Revivals(const Pawn& reviver, Name fallenId) const {
  std::vector<Revival> revivals;
  auto offer = [&](Position wanted) {
    GameAction order{ActionType::Resurrect, reviver.Id, wanted, {}, fallenId};
    if (!Check(order)) return;
    // An accepted order can still bring him elsewhere, so the plan is played through with this
    // order in it. A named tile is offered only if he comes to that very one.
    Position tile = OwnPlan(_state, _playerId, With(order), _mirror).ComesTo(order);
    if (!tile.IsNone() && (tile == wanted || wanted.IsNone())) revivals.push_back({order, tile});
  };
  for (Position step : core::directions) {
    Position tile = TileOf(reviver) + step;
    if (IsFreeForRevival(tile) && !ActionValidator::HasPendingResurrectAt(_actions, tile)) offer(tile);
  }
  // If no neighbouring tile works, an order without a tile is tried, and the place that the
  // forecast gives is reported.
  if (revivals.empty()) offer(Position::None);
  return revivals;
}

Position OwnPlan::ComesTo(const GameAction& revival) const {
  // The forecast runs on the server's board so that its choice of tile matches, and its result has
  // to be turned back into the view. Without a foreseen revival the order's own tile is returned.
  auto [state, plan] = OnServer();
  Forecast forecast(state, _playerId, plan.Actions);
  const Forecast::Revival* foreseen = revival.TargetPawnId ? forecast.RevivalOf(*revival.TargetPawnId) : nullptr;
  return foreseen ? _mirror.Apply(foreseen->To) : revival.TargetPosition;
}

// --- spells -----------------------------------------------------------------------------------------------------

const Spell* OwnPlan::SpellOf(const GameAction& action) const {
  const Pawn* caster = action.Type == ActionType::CastSpell ? _state.FindPawn(action.PawnId) : nullptr;
  return caster ? caster->FindAvailableSpellById(action.SpellId) : nullptr;
}

bool OwnPlan::Reaches(const Pawn& caster, const Spell& spell, Position tile) const {
  if (!(spell.CanTargetNonWalkable ? _state.IsInBounds(tile) : _state.IsValidPosition(tile))) return false;
  // Measured from the caster's planned tile, so a move opens and closes targets. CheckCast
  // measures again, from where the forecast lets him act.
  return ActionValidator::IsWithinSpellRange(spell, TileOf(caster), tile) &&
         (!spell.AllyTargetOnly || HasAllyAt(tile, caster));
}

// What is aimed at allies can pass them by, an exchange can spoil what they have planned, and a tile that others leave
// or come to by spells may not be free in time.
bool OwnPlan::MayTarget(const Pawn& caster, const Spell& spell, Position tile) const {
  if (!Reaches(caster, spell, tile)) return false;
  GameAction cast{.Type = ActionType::CastSpell, .PawnId = caster.Id, .TargetPosition = tile, .SpellId = spell.Id};
  const Forecast& others = ForecastWithout(caster);
  bool mayBeHeld = NeedsFreeTile(spell) && (IsHeldByOwn(tile) || others.CountOn(tile, _playerId));
  // A cast that aims at allies, or needs a tile that may be held, is tried within the whole plan,
  // since other orders matter to it. The rest are checked alone against the cached forecast, which
  // spares building new ones for each tile asked about.
  return (spell.AllyTargetOnly || mayBeHeld ? Check(cast) : CheckOrder(cast, others)).IsValid;
}

Forecast OwnPlan::ForeseeWith(const GameAction& order) const { return {_state, _playerId, With(order)}; }

const Forecast& OwnPlan::ForecastWithout(const Pawn& caster) const {
  // One forecast is kept, for the caster last asked about. The returned reference holds until
  // another caster is asked for, because that overwrites it.
  if (!_others || _others->casterId != caster.Id) {
    core::Plan rest = _actions;
    std::erase_if(rest, [&caster](const GameAction& action) {
      return action.Type == ActionType::CastSpell && action.PawnId == caster.Id;
    });
    _others = {caster.Id, Forecast(_state, _playerId, rest)};
  }
  return _others->forecast;
}

std::vector<OwnPlan::Step> OwnPlan::SummonSteps() const {
  std::vector<Step> steps;
  for (const GameAction& action : _actions)
    if (const Pawn* summon = RelocatedBy(action)) steps.push_back({summon, action.TargetPosition});
  for (const Charge& charge : Charges()) {
    const Pawn* summon = _state.FindPawn(charge.SummonId);
    // A summon that a cast already calls elsewhere gets no second step, so the cast wins over the
    // charge.
    if (std::ranges::find(steps, summon, &Step::pawn) == steps.end()) steps.push_back({summon, charge.To});
  }
  return steps;
}

const Pawn* OwnPlan::RelocatedBy(const GameAction& cast) const {
  const Spell* spell = SpellOf(cast);
  if (!spell || spell->Type != core::SpellType::Summon || !spell->SummonPawnId) return nullptr;
  return SpellExecutor::FindSummonToRelocate(_state, _state.RequirePawn(cast.PawnId), *spell, cast.TargetPosition,
                                             [this](const Pawn& pawn) {
                                               auto charge = std::ranges::find(Charges(), pawn.Id, &Charge::SummonId);
                                               // A summon that charges is judged by where the
                                               // charge takes it, not by where it stands. Both
                                               // calls of Charges return the same stored vector, so
                                               // the iterators can be compared.
                                               return charge == Charges().end() ? pawn.Position : charge->To;
                                             });
}

const std::vector<OwnPlan::Charge>& OwnPlan::Charges() const {
  if (_charges) return *_charges;
  auto [state, plan] = OnServer();
  // Kept because RelocatedBy asks for it again with each pawn it looks at. The tiles are found on
  // the server's board and turned into the view once, before they are stored.
  _charges = ActionValidator::ChargeDestinations(state, _playerId, plan.Actions);
  for (Charge& charge : *_charges) charge.To = _mirror.Apply(charge.To);
  return *_charges;
}

std::pair<GameState, core::PlayerActions> OwnPlan::OnServer() const {
  std::pair there{_state, core::PlayerActions{_playerId, _actions}};
  // Four steps make a full turn, so a view turned by 1 is turned back by 3. The state needs this
  // opposite mirror, while the actions go through _mirror itself, as they do in ForServer.
  int back = 4 - _mirror.EffectiveRotation();
  PositionMirror toServer{.RotationSteps = back, .BoardWidth = _state.Width(), .BoardHeight = _state.Height()};
  toServer.MirrorGameStateInPlace(there.first);
  _mirror.MirrorActionsInPlace(there.second);
  return there;
}

// --- edits ------------------------------------------------------------------------------------------------------

core::Plan OwnPlan::With(const GameAction& order) const {
  core::Plan actions = _actions;
  ActionValidator::QueueAction(_state, actions, order);
  return actions;
}

// A plan that came with such an order, from a server or a lesson, can still be changed.
ValidationResult OwnPlan::Check(const GameAction& order) const {
  ValidationResult after = CheckAll(With(order));
  // The whole plan is tested, so an order that spoils an earlier one fails too. If the plan
  // already fails without the new order, that order passes, as the failure can't be laid to it.
  return after || !CheckAll(_actions) ? ValidationResult::Success() : after;
}

ValidationResult OwnPlan::CheckAll(const core::Plan& actions) const {
  Forecast forecast(_state, _playerId, actions);
  for (const GameAction& order : actions)
    if (auto kept = CheckOrder(order, forecast); !kept) return kept;
  return ValidationResult::Success();
}

ValidationResult OwnPlan::CheckOrder(const GameAction& order, const Forecast& forecast) const {
  const Pawn* pawn = _state.FindPawn(order.PawnId);
  const Spell* spell = SpellOf(order);
  if (pawn && order.Type == ActionType::Resurrect) return CheckRevival(*pawn, order, forecast);
  // Moves pass here, and so do orders with an unknown pawn or a spell that is not available: this
  // judges revivals and casts.
  if (!pawn || !spell) return ValidationResult::Success();
  Position tile = order.TargetPosition;
  if (auto cast = CheckCast(*pawn, *spell, tile, forecast); !cast) return cast;
  if (NeedsFreeTile(*spell) && forecast.LeavesShadowOn(tile)) return ValidationResult::Fail(reasons::ShadowStays);
  const core::ForeseenCast* cast = forecast.CastOf(pawn->Id);
  if (cast && cast->JumpsTo && cast->JumpsTo != tile) return ValidationResult::Fail(reasons::DashTileHeld);
  // The new summon is one of those counted, so it takes a second own pawn on the tile to refuse
  // it.
  if (spell->Type == core::SpellType::Summon && forecast.CountOn(tile, _playerId) > 1)
    return ValidationResult::Fail(reasons::SummonTileHeld);
  return ValidationResult::Success();
}

ValidationResult OwnPlan::CheckRevival(const Pawn& reviver, const GameAction& order, const Forecast& forecast) const {
  const Pawn* fallen = _state.FindPawn(order.TargetPawnId);
  const Forecast::Revival* revival = fallen ? forecast.RevivalOf(fallen->Id) : nullptr;
  if (!revival) {  // an enemy who stands still may win a duel against the reviver, but he may also leave
    bool mayCome = !fallen || forecast.HasFallen(reviver);
    return mayCome ? ValidationResult::Success() : ValidationResult::Fail(reasons::StaysFallen, fallen->Name);
  }
  Position tile = order.TargetPosition;
  // Refused if the named tile is at most 1 away from where the revival starts and he still comes
  // elsewhere: from (2,2), asked for (2,3), but coming to (3,2). A named tile farther off passes.
  bool isPassedOver = order.HasTargetPosition() && revival->From.DistanceTo(tile) <= 1 && revival->To != tile;
  if (!isPassedOver) return ValidationResult::Success();
  return ValidationResult::Fail(forecast.LeavesShadowOn(tile) ? reasons::ShadowStays : reasons::RevivalTileHeld);
}

ValidationResult OwnPlan::CheckCast(const Pawn& caster, const Spell& spell, Position tile,
                                    const Forecast& forecast) const {
  if (spell.CountdownEffectType && caster.HasEffect(*spell.CountdownEffectType))
    return ValidationResult::Fail(reasons::CountsDownAlready, spell.Name);
  if (spell.SelfTarget) return ValidationResult::Success();
  int distance = forecast.ActsFrom(caster).DistanceTo(tile);
  // With MinRange 2 and Range 3, distances 2 and 3 pass, 4 is too far and 1 too near.
  if (distance > spell.Range) return ValidationResult::Fail(reasons::TooFar, spell.Name, spell.Range, distance);
  if (distance < spell.MinRange) return ValidationResult::Fail(reasons::TooNear, spell.Name, spell.MinRange, distance);
  // Shields pass through shadows, and creatures may charge away.
  const core::ForeseenCast* cast = spell.AllyTargetOnly ? forecast.CastOf(caster.Id) : nullptr;
  if (cast && cast->Pawns.empty()) return ValidationResult::Fail(reasons::AimsAtNoAlly, spell.Name);
  return ValidationResult::Success();
}

bool OwnPlan::HasCollision(core::Plan actions) const {
  return !ActionValidator::CheckFinalPositionCollisions(_state, {_playerId, std::move(actions)}).IsValid;
}

bool OwnPlan::CollidesWith(const GameAction& proposed) const {
  core::Plan actions = _actions;
  // The proposed order replaces the pawn's earlier one of the same type, so a changed move is not
  // tested against its old self.
  std::erase_if(actions,
                [&](const GameAction& old) { return old.PawnId == proposed.PawnId && old.Type == proposed.Type; });
  actions.push_back(proposed);
  return HasCollision(std::move(actions));
}

bool OwnPlan::CollidesWithout(Name pawnId) const {
  core::Plan actions = _actions;
  std::erase_if(actions, [pawnId](const GameAction& old) { return old.PawnId == pawnId; });
  return HasCollision(std::move(actions));
}

bool OwnPlan::IsEnterableWithout(Name pawnId) const {
  core::PlayerActions remaining{_playerId, {}};
  // Uses the rules' own cancellation, as RemoteActionServer does when it drops a pawn's orders,
  // while CollidesWithout merely strikes out what the pawn himself does.
  ActionValidator::BuildCancelledActions(_state, _actions, pawnId, remaining.Actions);
  return ActionValidator::CheckHumanEnterable(_state, remaining).IsValid;
}

}  // namespace match
