/*
 * Cuts a resolved turn or a game state down to what one player may know. Viewer decides whose pawn
 * counts as allied and which pawns are unseen; HidePawns uses it to blank positions in a copied
 * state. EventFilter walks the events in order and keeps a list of the pawns hidden at that
 * moment, because a pawn can vanish or be revealed in the middle of a turn. The source state and
 * events are left unchanged, since masking happens on copies.
 */
#include "core/model/turn_result.h"

#include "core/model/events_of.h"
#include "core/model/spell.h"
#include "core/model/turn_events.h"

namespace core {

FIELDS_OF(TurnResult, NewState, Events, WinnerId, Tiebreak)

namespace {

// What one player may know of the others' pawns.
class Viewer {
 public:
  // Keeps the pointer, so the state must outlive the viewer. With null, only the player's own
  // pawns pass IsAllyOf.
  Viewer(base::Name playerId, const GameState* alliances) : _playerId(playerId), _alliances(alliances) {}

  bool IsAllyOf(base::Name pawnId) const {
    base::Name owner = OwnerOf(pawnId);
    return owner == _playerId || (_alliances && _alliances->AreAllies(owner, _playerId));
  }
  bool CannotSee(const Pawn& pawn) const {
    return pawn.HasEffect(StatusEffectType::Invisibility) && !IsAllyOf(pawn.Id);
  }

  // Blanks only the position; the pawn stays in the list with its effects and other values.
  void HidePawns(GameState& state) const {
    for (Pawn& pawn : state.Pawns)
      if (CannotSee(pawn)) pawn.Position = Position::None;
  }

 private:
  base::Name _playerId;
  const GameState* _alliances;
};

// An event that could betray a hidden pawn is masked or kept back in `EventFilter::See`.
constexpr EventKinds guarded = EventKinds::Of<MoveEvent, EnergyCollectedEvent, EnergyStealEvent, SpellCastEvent>();
// See has no case for these kinds and hands them to every player unmasked, so a kind belongs here
// only if nothing in it gives away a hidden pawn.
constexpr EventKinds shownToAll =
    EventKinds::Of<DuelEvent, DuelPhaseMarkerEvent, RevealEvent, DeathEvent, EliminationEvent, EvolveEvent,
                   ResurrectEvent, SpellImpactEvent, DamageEvent, HealEvent, ControlEffectEvent, DisplacementEvent,
                   HookClashEvent, SwapEvent, SummonEvent, SummonMoveEvent, DelayedSpellTickEvent,
                   DelayedSpellCancelledEvent, EnergyTileDestroyedEvent, BombMarkPlacedEvent, BombMarksClearedEvent,
                   BombDetonatedEvent, StatusEffectAppliedEvent, StatusEffectTickEvent, StatusEffectExpiredEvent,
                   AuraEffectEvent, PassiveAuraTickEvent, SummonAuraEvent, PredatorMarkBlockedEvent, EnergyIncomeEvent,
                   EnemySentEvent, EnemyReceivedEvent, TDIncomeEvent>();
static_assert(ArePartedBetween(guarded, shownToAll), "May everybody see the new event?");

// Walks a turn's events in order and knows at each of them which pawns are hidden.
class EventFilter {
 public:
  // Starts from the state before the turn, not the one after it: a pawn revealed in the third
  // event must still be hidden in the first two. Without that state the list starts empty and
  // fills only from the events.
  EventFilter(const Viewer& viewer, const GameState* before) : _viewer(viewer) {
    if (!before) return;
    for (const Pawn& pawn : before->Pawns)
      if (viewer.CannotSee(pawn)) _hidden.push_back(pawn.Id);
  }

  // The event itself, a masked copy, or nothing.
  std::shared_ptr<TurnEvent> See(const std::shared_ptr<TurnEvent>& event) {
    // Comes before the checks, so that `_hidden` is up to date for this event. Events must
    // therefore arrive in their order, each of them once.
    Follow(*event);
    if (auto* move = event->As<MoveEvent>(); move && IsHidden(move->PawnId)) return nullptr;
    if (auto* collected = event->As<EnergyCollectedEvent>(); collected && IsHidden(collected->PawnId)) return nullptr;
    if (auto* steal = event->As<EnergyStealEvent>(); steal && IsHidden(steal->SourcePawnId)) {
      // The event is shared with the full result, so the position is blanked in a copy; otherwise
      // it would be lost for everybody else too.
      auto masked = std::make_shared<EnergyStealEvent>(*steal);
      masked->SourcePosition = Position::None;
      return masked;
    }
    // Depends on the caster's side and not on `_hidden`: even a visible enemy's delayed cast keeps
    // its target to itself. The affected tiles go as well, since they would show where it aims.
    if (auto* cast = event->As<SpellCastEvent>();
        cast && cast->IsDelayed && cast->IsTargetHidden && !_viewer.IsAllyOf(cast->CasterId)) {
      auto masked = std::make_shared<SpellCastEvent>(*cast);
      masked->TargetPosition = Position::None;
      masked->AffectedTiles.clear();
      return masked;
    }
    return event;
  }

 private:
  void Follow(const TurnEvent& event) {
    if (auto* applied = event.As<StatusEffectAppliedEvent>()) {
      if (applied->EffectType == StatusEffectType::Invisibility && !_viewer.IsAllyOf(applied->TargetPawnId))
        _hidden.push_back(applied->TargetPawnId);
    } else if (auto* reveal = event.As<RevealEvent>()) {
      // Removes every entry of the pawn. One that was hidden from the start and gets Invisibility
      // again stands in the list twice.
      std::erase(_hidden, reveal->PawnId);
    } else if (auto* expired = event.As<StatusEffectExpiredEvent>()) {
      if (expired->EffectType == StatusEffectType::Invisibility) std::erase(_hidden, expired->TargetPawnId);
    }
  }
  bool IsHidden(base::Name pawnId) const { return std::ranges::find(_hidden, pawnId) != _hidden.end(); }

  // Held by reference, so the viewer must outlive the filter.
  const Viewer& _viewer;
  std::vector<base::Name> _hidden;
};

}  // namespace

TurnResult TurnResult::FilterForPlayer(base::Name playerId, const GameState* before) const {
  Viewer viewer(playerId, before);
  TurnResult view{.NewState = NewState, .WinnerId = WinnerId, .Tiebreak = Tiebreak};
  viewer.HidePawns(view.NewState);

  // Copies the pointers, because this method is const and the sort would reorder `Events`. If
  // Invisibility has Order 2 and a move Order 5, the filter must meet them that way round, or the
  // move would be shown. The stable sort keeps events of equal Order as they were.
  TurnEvents inOrder = Events;
  std::ranges::stable_sort(inOrder, {}, [](const auto& event) { return event->Order; });
  EventFilter filter(viewer, before);
  for (const auto& event : inOrder)
    if (auto seen = filter.See(event)) view.Events.push_back(std::move(seen));
  return view;
}

GameState GameStateFilter::FilterForObserver(const GameState& state, base::Name observerPlayerId) {
  Viewer observer(observerPlayerId, &state);
  GameState view = state;
  observer.HidePawns(view);
  for (PendingDelayedSpell& pending : view.PendingDelayedSpells) {
    const Pawn* caster = state.FindPawn(pending.CasterId);
    // Spells of the observer and of allies keep their target and caster positions.
    if (!caster || observer.IsAllyOf(caster->Id)) continue;
    const Spell* spell = caster->Spells.Find(pending.SpellId);
    if (spell && spell->HideTargetOnCast) pending.TargetPosition = Position::None;
    // The caster's position would betray an unseen pawn, so both are blanked here, even if the
    // spell doesn't hide its target.
    if (observer.CannotSee(*caster)) pending.TargetPosition = pending.CasterPosition = Position::None;
  }
  return view;
}

}  // namespace core
