/*
 * Plays one player's plan through the TurnResolver, on the board as that player sees it, and turns
 * the resulting events into answers about casts, places, revivals and falls. The constructor does
 * all the work: Reader visits the events in order, moves each pawn's Place along and credits
 * effects to the planned cast that caused them. If a planned cast is delayed, a second turn
 * without any orders is resolved and read to find its impact. The query methods afterwards only
 * look things up in the finished lists.
 */
#include "core/planning/forecast.h"

#include "core/model/events_of.h"
#include "core/model/spell.h"
#include "core/rules/turn_resolver.h"

namespace core {
namespace {

// Matches the overloads of Reader below. An event kind that gets a new overload there has to be
// added here as well, since this is what the resolver is told to deliver.
constexpr EventKinds told =
    EventKinds::Of<MoveEvent, SummonMoveEvent, SummonEvent, SwapEvent, DisplacementEvent, SpellCastEvent, DamageEvent,
                   StatusEffectAppliedEvent, ControlEffectEvent, SummonAuraEvent, ResurrectEvent>();

// Who can't be seen isn't there.
GameState AsSeenBy(base::Name playerId, const GameState& state) {
  // The filter gives unseen pawns no position, and the next line marks those as not alive. The
  // forecast thus can't give away a pawn that the player doesn't see.
  GameState seen = GameStateFilter::FilterForObserver(state, playerId);
  for (Pawn& pawn : seen.Pawns) pawn.IsAlive = pawn.IsAlive && !pawn.Position.IsNone();
  return seen;
}

}  // namespace

// Follows everybody through the events of the turn.
class Forecast::Reader {
 public:
  // At first a pawn's tile and the tile where the board shows it are the same; they part when
  // something other than its own planned walk moves it.
  Reader(Forecast& forecast, const GameState& before, const PlayerActions& plan) : _forecast(forecast), _plan(plan) {
    for (const Pawn& pawn : before.LivingPawns()) _forecast._places.push_back({pawn.Id, pawn.Position, pawn.Position});
  }

  // Of the plan's turn, and of the one after it if something comes only then.
  void Read(const TurnResult& turn) {
    // All events come first, because FindSpared needs the complete list of pawns that a cast
    // affects.
    for (const auto& event : turn.Events) Visit(*event, *this);
    // Falls are taken from the state after the plan's own turn only; a death in the turn after it
    // doesn't count.
    if (!_isNextTurn)
      for (Place& place : _forecast._places) {
        const Pawn* pawn = turn.NewState.FindPawn(place.pawnId);
        place.hasFallen = pawn && !pawn->IsAlive;
      }
    // Each cast is judged in the turn in which it strikes: an immediate one in the first reading,
    // a delayed one in the second.
    for (ForeseenCast& cast : _forecast._casts)
      if (IsDelayed(cast.CasterId) == _isNextTurn) FindSpared(cast, turn.NewState);
    _isNextTurn = true;
  }
  bool AwaitsNextTurn() const { return !_delayed.empty(); }

  // --- who goes where ---
  void operator()(const MoveEvent& move) { Walk(move.PawnId, move.To); }
  void operator()(const SummonMoveEvent& move) {
    const ForeseenCast* cast = _forecast.CastOf(move.CasterId);
    // Links a creature to the caster whose planned spell moves it, so that what it does later in
    // the turn is credited to that cast.
    if (cast && cast->SpellId == move.SpellId) _callers.emplace_back(move.SummonPawnId, move.CasterId);
    Walk(move.SummonPawnId, move.To);
  }
  void operator()(const SummonEvent& summon) {
    PlaceOf(summon.SummonPawnId).tile = summon.SpawnPosition;
    // A shadow is only remembered by its tile. Any other creature is linked to its caster, so that
    // Affect can credit its deeds to him.
    if (summon.IsShadow) _forecast._shadows.push_back(summon.SpawnPosition);
    else _callers.emplace_back(summon.SummonPawnId, summon.CasterId);
  }
  void operator()(const SpellCastEvent& cast) {  // one that comes together with another is told twice
    if (!IsPlanned(cast)) return;
    // The reference points into `_places`, which PlaceOf may enlarge. It holds here because
    // nothing else is looked up before its last use.
    Place& caster = PlaceOf(cast.CasterId);
    std::optional<Position> jumpsTo;
    if (cast.DashFromPosition) jumpsTo = cast.CasterPosition;
    // Keeps the first telling only. It must come before the jump below: a caster who dashes from
    // (1,1) to (4,1) has From (1,1) and JumpsTo (4,1), and only then is his tile changed.
    if (!_forecast.CastOf(cast.CasterId))
      _forecast._casts.push_back({cast.CasterId, cast.SpellId, caster.tile, jumpsTo, {}, {}});
    if (jumpsTo) caster.tile = *jumpsTo;
    if (cast.IsDelayed) _delayed.push_back(cast.CasterId);
  }
  void operator()(const ResurrectEvent& revival) {
    _forecast._revivals.push_back({revival.RevivedPawnId, PlaceOf(revival.KingId).tile, revival.SpawnPosition});
    PlaceOf(revival.RevivedPawnId).tile = revival.SpawnPosition;
  }
  // Each of the two is recorded on the tile it leaves. With the caster on (1,1) and the target on
  // (3,1), the cast finds one on (1,1) going to (3,1) and the other on (3,1) going to (1,1).
  void operator()(const SwapEvent& swap) {
    Move(swap.CasterId, swap.SpellId, swap.CasterId, swap.CasterTo);
    Move(swap.CasterId, swap.SpellId, swap.TargetPawnId, swap.TargetTo);
  }
  void operator()(const DisplacementEvent& moved) { Move(moved.CasterId, moved.SpellId, moved.TargetPawnId, moved.To); }

  // --- what happens to them ---
  void operator()(const DamageEvent& damage) {
    Affect(damage.SourcePawnId, damage.SourceSpellId, damage.TargetPawnId,
           {.IsStruck = true, .IsKilled = damage.Killed});
  }
  void operator()(const StatusEffectAppliedEvent& applied) {
    if (applied.EffectType != StatusEffectType::Cancelled)  // which only follows a displacement
      Affect(applied.SourcePawnId, applied.SourceSpellId, applied.TargetPawnId, {});
  }
  // Credited to the cast recorded last, so it relies on the events coming in the order in which
  // things happen.
  void operator()(const ControlEffectEvent& control) {
    if (_forecast._casts.empty()) return;
    const ForeseenCast& latest = _forecast._casts.back();
    Affect(latest.CasterId, latest.SpellId, control.TargetPawnId, {});
  }
  // No spell is named, as Affect doesn't compare spells when the source is a linked creature.
  void operator()(const SummonAuraEvent& aura) {
    for (base::Name pawnId : aura.AffectedPawnIds) Affect(aura.SummonPawnId, {}, pawnId, {});
  }
  void operator()(const TurnEvent&) {}

 private:
  // Creatures charge by themselves.
  bool IsPlanned(const SpellCastEvent& cast) const {
    return std::ranges::any_of(_plan.Actions, [&cast](const GameAction& order) {
      return order.PawnId == cast.CasterId && order.SpellId == cast.SpellId;
    });
  }
  bool IsDelayed(base::Name casterId) const { return std::ranges::find(_delayed, casterId) != _delayed.end(); }

  // Adds a pawn that wasn't on the board at the start, such as a summoned one, without a tile and
  // without a `seen` position, so FindSpared passes it over. Adding may invalidate references
  // returned earlier.
  Place& PlaceOf(base::Name pawnId) {
    auto place = std::ranges::find(_forecast._places, pawnId, &Place::pawnId);
    return place != _forecast._places.end() ? *place
                                            : _forecast._places.emplace_back(Place{pawnId, Position::None, {}});
  }
  void Walk(base::Name pawnId, Position to) {
    Place& place = PlaceOf(pawnId);
    place.tile = to;
    if (OwnerOf(pawnId) == _plan.PlayerId) place.seen = to;  // the board shows no plan of enemies' creatures
  }
  void Move(base::Name casterId, base::Name spellId, base::Name pawnId, Position to) {
    // Must come before the tile changes, because Affect records where the cast finds the pawn.
    Affect(casterId, spellId, pawnId, {.To = to});
    PlaceOf(pawnId).tile = to;
  }

  // What a creature does is its caller's. A delayed spell strikes in the next turn; until then it may be an earlier
  // cast of the same spell that does.
  void Affect(base::Name sourceId, base::Name spellId, base::Name pawnId, ForeseenCast::Affected how) {
    // Replaces a creature by its caster, then drops whatever belongs to no planned cast or to the
    // other turn. For a delayed caster, IsDelayed is true: in the first reading `_isNextTurn` is
    // false and the effect is dropped, in the second both are true and it is kept.
    auto caller = std::ranges::find(_callers, sourceId, &std::pair<base::Name, base::Name>::first);
    if (caller != _callers.end()) sourceId = caller->second;
    auto cast = std::ranges::find(_forecast._casts, sourceId, &ForeseenCast::CasterId);
    if (cast == _forecast._casts.end() || IsDelayed(sourceId) != _isNextTurn) return;
    if (caller == _callers.end() && cast->SpellId != spellId) return;
    how.Tile = PlaceOf(pawnId).tile;
    cast->Pawns.push_back(how);
  }

  // Whoever is seen on a tile where the cast finds nobody, unless he has fallen there before.
  void FindSpared(ForeseenCast& cast, const GameState& after) const {
    for (const Place& place : _forecast._places) {
      const Pawn* pawn = after.FindPawn(place.pawnId);
      if (!place.seen || !pawn || cast.On(*place.seen)) continue;
      // A pawn shown on (2,2) that is pushed to (3,2) and dies there still counts as spared on
      // (2,2), if this cast did nothing on that tile. Had it died on (2,2) itself, it wouldn't
      // count.
      if (pawn->IsAlive || place.tile != *place.seen) cast.Spared.push_back(*place.seen);
    }
  }

  Forecast& _forecast;
  const PlayerActions& _plan;
  bool _isNextTurn = false;
  std::vector<base::Name> _delayed;                         // who casts something that comes later
  std::vector<std::pair<base::Name, base::Name>> _callers;  // of creatures that come
};

// The reader keeps references to this object and to `actions`, so both have to live until the last
// Read. The second turn starts from the first one's NewState, which still holds what was delayed.
Forecast::Forecast(const GameState& state, base::Name playerId, const Plan& plan) {
  PlayerActions actions{playerId, plan};
  TurnResolver resolver;
  resolver.Wanted = told;
  resolver.WantsPaths = false;
  GameState seen = AsSeenBy(playerId, state);
  Reader reader(*this, seen, actions);
  TurnResult turn = resolver.Resolve(seen, {&actions, 1});
  reader.Read(turn);
  if (reader.AwaitsNextTurn()) reader.Read(resolver.Resolve(turn.NewState, {}));
}

const ForeseenCast::Affected* ForeseenCast::On(Position tile) const {
  auto affected = std::ranges::find(Pawns, tile, &Affected::Tile);
  return affected == Pawns.end() ? nullptr : &*affected;
}

// One kill on the tile outweighs all other hits: a pawn that survives the first hit and dies of
// the second gives false. A tile where nobody is struck gives false too.
bool ForeseenCast::IsWithstoodOn(Position tile) const {
  bool isStruck = false;
  for (const Affected& pawn : Pawns) {
    if (pawn.Tile != tile || !pawn.IsStruck) continue;
    if (pawn.IsKilled) return false;
    isStruck = true;
  }
  return isStruck;
}

// An entry that is neither a hit nor a move stands for an effect. A pawn that is both struck and
// affected has two entries, and the second one makes this true.
bool ForeseenCast::BringsEffectTo(Position tile) const {
  return std::ranges::any_of(Pawns,
                             [tile](const Affected& pawn) { return pawn.Tile == tile && !pawn.IsStruck && !pawn.To; });
}

const ForeseenCast* Forecast::CastOf(base::Name pawnId) const {
  auto cast = std::ranges::find(_casts, pawnId, &ForeseenCast::CasterId);
  return cast == _casts.end() ? nullptr : &*cast;
}

Position Forecast::ActsFrom(const Pawn& pawn) const {
  const ForeseenCast* cast = CastOf(pawn.Id);
  return cast ? cast->From : EndsOn(pawn);
}

const Forecast::Revival* Forecast::RevivalOf(base::Name pawnId) const {
  auto revival = std::ranges::find(_revivals, pawnId, &Revival::PawnId);
  return revival == _revivals.end() ? nullptr : &*revival;
}

bool Forecast::HasFallen(const Pawn& pawn) const {
  auto place = std::ranges::find(_places, pawn.Id, &Place::pawnId);
  return place != _places.end() && place->hasFallen;
}

// Counts creatures summoned during the turn too, as PlaceOf has added them.
int Forecast::CountOn(Position tile, base::Name playerId) const {
  return static_cast<int>(std::ranges::count_if(_places, [&](const Place& place) {
    return place.tile == tile && !place.hasFallen && OwnerOf(place.pawnId) == playerId;
  }));
}

// A pawn that the forecast doesn't know is taken to stay where it is.
Position Forecast::EndsOn(const Pawn& pawn) const {
  auto place = std::ranges::find(_places, pawn.Id, &Place::pawnId);
  return place == _places.end() ? pawn.Position : place->tile;
}

}  // namespace core
