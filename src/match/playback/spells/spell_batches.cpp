/*
 * Plays a list of spell events one after the other, and hands the showing to the players in Needs.
 * An index walks the list; a cast or a group looks ahead for events it caused and marks them as
 * taken, so that the walk passes over them later. Damage and status effects aren't in that walk
 * but are looked up in the ordered events of the turn. The resolution plan is fed the orders of
 * casts and impacts before they are played, and smoke rises only after pawns have arrived. Waits
 * can end in a cancelled stage, so the stage is asked again before more is shown.
 */
#include "match/playback/spells/spell_batches.h"

#include "content/spells/spell_so.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/bomb_marks.h"
#include "match/board/contents/countdown_stages.h"
#include "match/board/contents/energy_orbs.h"
#include "match/board/ground/map_manager.h"
#include "match/board/parts/orb_controller.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/playback/cues/countdowns.h"
#include "match/playback/pawns/arrivals.h"
#include "match/playback/pawns/displacements.h"
#include "match/playback/resolution_plan.h"
#include "match/playback/spells/simultaneous_group.h"
#include "match/playback/spells/spell_casts.h"
#include "match/playback/spells/spell_impacts.h"
#include "match/playback/turn_phases.h"

namespace match::playback {
namespace {

using namespace core;
using content::SpellSO, engine::Seconds;

// One pass over spell events, in the order of the turn. A cast takes along what it caused further on.
class SpellBatch {
 public:
  // The walk goes over the spells; the ordered events are only searched for what a cast or an
  // impact caused.
  SpellBatch(Stage& stage, const SpellBatches::Needs& needs, TurnEvents spells, TurnEvents ordered,
             std::vector<DuelEvent> duels);
  Sequence Play();

 private:
  Sequence PlayEvent(const TurnEvent* event);  // nothing for events that aren't played here
  Sequence PlayGroup(const SpellCastEvent& first);
  Sequence PlayCast(SpellCastEvent cast);
  void ShowWaitingEffects(const SpellCastEvent& cast);
  Sequence PlayImpact(const SpellImpactEvent& impact);
  Sequence PlayDisplacements(DisplacementEvent first);
  Sequence PlayTileDestruction(EnergyTileDestroyedEvent destroyed);
  void ShowMark(const BombMarkPlacedEvent& placed);
  void RemoveMarks(const BombMarksClearedEvent& cleared);

  // Events behind this index that pass the test. They aren't played on their own then.
  template <class Event, class Test>
  std::vector<Event> TakeAfter(std::size_t index, Test test);

  Stage& _stage;
  // Refers to the Needs inside SpellBatches, which therefore has to outlive the sequence.
  const SpellBatches::Needs& _needs;
  TurnEvents _spells;
  TurnContext _turn;
  // One flag for each entry of _spells. Set for events that a cast or group took along, so that
  // they aren't shown twice.
  std::vector<bool> _isTaken;
  // The event being played. PlayDisplacements moves it forward too, and nothing sets it back, so a
  // batch can be played only once.
  std::size_t _at = 0;
};

}  // namespace

// The flags are counted from the member _spells, as the parameter is already moved from. For that,
// _spells has to stay declared before _isTaken.
SpellBatch::SpellBatch(Stage& stage, const SpellBatches::Needs& needs, TurnEvents spells, TurnEvents ordered,
                       std::vector<DuelEvent> duels)
    : _stage(stage),
      _needs(needs),
      _spells(std::move(spells)),
      _turn{std::move(ordered), std::move(duels)},
      _isTaken(_spells.size()) {}

// The pause follows events that show nothing as well, but not those that were taken along: these
// are skipped before it.
Sequence SpellBatch::Play() {
  for (; _at < _spells.size(); ++_at) {
    if (_stage.isCancelled) co_return;
    if (_isTaken[_at]) continue;
    co_await PlayEvent(_spells[_at].get());
    if (_stage.isCancelled) co_return;
    co_await Seconds(_stage.settings.delayBetweenEvents);
  }
}

// A new kind in spellKinds stops the build here, as a reminder that it needs a branch below;
// otherwise it would end in the empty sequence unseen.
static_assert(
    spellKinds.bits ==
        EventKinds::Of<SpellCastEvent, SpellImpactEvent, DisplacementEvent, SwapEvent, EnergyTileDestroyedEvent,
                       SummonEvent, SummonMoveEvent, BombMarkPlacedEvent, BombMarksClearedEvent>()
            .bits,
    "Each of them is played below");
// Not a coroutine itself: it picks the player and passes its sequence on for Play to await. Marks
// are the exception, they change during the call and leave nothing to wait for.
Sequence SpellBatch::PlayEvent(const TurnEvent* event) {
  if (!event) return {};
  if (auto* cast = event->As<SpellCastEvent>()) return IsGrouped(*cast) ? PlayGroup(*cast) : PlayCast(*cast);
  if (auto* impact = event->As<SpellImpactEvent>()) return PlayImpact(*impact);
  if (auto* displacement = event->As<DisplacementEvent>()) return PlayDisplacements(*displacement);
  if (auto* swap = event->As<SwapEvent>()) return _needs.displacements.PlaySwapEvent(*swap);
  if (auto* destroyed = event->As<EnergyTileDestroyedEvent>()) return PlayTileDestruction(*destroyed);
  if (auto* summon = event->As<SummonEvent>()) return _needs.arrivals.PlaySummonEvent(*summon);
  if (auto* move = event->As<SummonMoveEvent>()) return _needs.arrivals.PlaySummonMoveEvent(*move);
  if (auto* placed = event->As<BombMarkPlacedEvent>()) ShowMark(*placed);
  if (auto* cleared = event->As<BombMarksClearedEvent>()) RemoveMarks(*cleared);
  return {};
}

// Copies keep the order of the list. Events that are null or already taken are passed over, so no
// event can end up with two casts.
template <class Event, class Test>
std::vector<Event> SpellBatch::TakeAfter(std::size_t index, Test test) {
  std::vector<Event> taken;
  for (std::size_t i = index + 1; i < _spells.size(); ++i) {
    const Event* event = _spells[i] && !_isTaken[i] ? _spells[i]->As<Event>() : nullptr;
    if (!event || !test(*event)) continue;
    taken.push_back(*event);
    _isTaken[i] = true;
  }
  return taken;
}

// --- casts ------------------------------------------------------------------------------------------------------

Sequence SpellBatch::PlayGroup(const SpellCastEvent& first) {
  GroupEvents group{.casts = {first}};
  // The casts of a group needn't be neighbours in the list. The id isn't empty here, since
  // PlayEvent tested it with IsGrouped.
  auto others = TakeAfter<SpellCastEvent>(
      _at, [&](const SpellCastEvent& cast) { return cast.SimultaneousGroupId == first.SimultaneousGroupId; });
  group.casts.insert(group.casts.end(), others.begin(), others.end());

  std::vector<int> orders;
  for (const SpellCastEvent& cast : group.casts) orders.push_back(cast.Order);
  _needs.plan.FeedSpells(orders);

  auto append = [](auto& all, const auto& more) { all.insert(all.end(), more.begin(), more.end()); };
  // Looks at the casts again without asking _isTaken, because the group's own casts have just been
  // marked. Each takes what lies behind itself. With cast A, cast B, a displacement of A and a
  // swap of B at 0 to 3, A takes 2 and B takes 3, and Play then skips 1 to 3.
  for (std::size_t i = _at; i < _spells.size(); ++i) {
    const SpellCastEvent* cast = _spells[i] ? _spells[i]->As<SpellCastEvent>() : nullptr;
    if (!cast || cast->SimultaneousGroupId != first.SimultaneousGroupId) continue;
    append(group.displacements, TakeAfter<DisplacementEvent>(i, IsOf(*cast)));
    append(group.swaps, TakeAfter<SwapEvent>(i, IsOf(*cast)));
  }
  // The sequence gets pointers into this batch, so it mustn't run on after the batch is gone. Play
  // awaits it, which keeps that true.
  return PlaySimultaneousSpellGroup(&_stage, &_needs, std::move(group), &_turn);
}

// Takes along displacements but no swaps: a swap after a single cast is played as an event of its
// own.
Sequence SpellBatch::PlayCast(SpellCastEvent cast) {
  _needs.plan.FeedSpells({cast.Order});
  CastOutcome outcome;
  // A delayed cast gets no damage and no effects in its outcome; those come with the impact.
  if (cast.IsDelayed) ShowWaitingEffects(cast);
  else outcome = _turn.OutcomeOf(cast);
  // Filled in for delayed casts too, as OutcomeOf leaves displacements out.
  outcome.displacements = TakeAfter<DisplacementEvent>(_at, IsOf(cast));
  // Read before the outcome is moved away below.
  core::Tiles arrivals = ArrivalsOf(outcome.displacements);
  // A caster that dashes arrives somewhere as well, though no displacement tells of it.
  if (cast.DashFromPosition) arrivals.push_back(cast.CasterPosition);
  co_await _needs.casts.PlaySpellEvent(cast, std::move(outcome));
  if (!_stage.isCancelled) _turn.SmokeAt(_needs.smokes, arrivals);
}

// What a spell that waits does to its caster already.
void SpellBatch::ShowWaitingEffects(const SpellCastEvent& cast) {
  // Countdowns count for whichever pawn carries them and go to the audio state. Other effects are
  // shown only if the caster is their target.
  for (const StatusEffectAppliedEvent& effect :
       CausedBy<StatusEffectAppliedEvent>(_turn.ordered, cast.CasterId, cast.SpellId)) {
    using enum StatusEffectType;
    if (effect.EffectType == KamikazeCountdown || effect.EffectType == BoomCountdown) {
      const SpellSO* spell = SpellOf(cast.SpellId);
      // The spell's own countdown goes first; the duration of the effect serves only if the
      // catalogue doesn't know the spell.
      int turns = spell ? CountdownStages::AtCast(spell) : effect.Duration;
      _needs.countdowns.EnterCountdownAudioState(effect.TargetPawnId, effect.SourceSpellId, effect.EffectType, turns);
    } else if (effect.TargetPawnId == cast.CasterId && _stage.board()) {
      _stage.board()->effects().ShowStatusEffectOnPawn(effect.TargetPawnId, effect.EffectType, effect.Value,
                                                       effect.Duration, effect.SourceSpellId);
    }
  }
}

// Damage and effects are matched by caster and spell, the same pair that ties a cast to what it
// caused.
Sequence SpellBatch::PlayImpact(const SpellImpactEvent& impact) {
  _needs.plan.FeedSpells({impact.Order});
  return _needs.impacts.PlaySpellImpactEvent(
      impact, CausedBy<DamageEvent>(_turn.ordered, impact.CasterId, impact.SpellId),
      CausedBy<StatusEffectAppliedEvent>(_turn.ordered, impact.CasterId, impact.SpellId));
}

// --- what happened without a cast of its own --------------------------------------------------------------------

Sequence SpellBatch::PlayDisplacements(DisplacementEvent first) {
  // Gathers direct neighbours of the same spell, whoever cast it, and stops at the first entry
  // that is null, taken or different. The index moves along: with first at 4 and matches at 5 and
  // 6, it ends at 6 and Play goes on at 7.
  std::vector<DisplacementEvent> together{first};
  while (_at + 1 < _spells.size() && !_isTaken[_at + 1] && _spells[_at + 1]) {
    const DisplacementEvent* next = _spells[_at + 1]->As<DisplacementEvent>();
    if (!next || next->SpellId != first.SpellId) break;
    together.push_back(*next);
    ++_at;
  }
  co_await _needs.displacements.PlayDisplacementEventsSimultaneous(together);
  if (!_stage.isCancelled) _turn.SmokeAt(_needs.smokes, ArrivalsOf(together));
}

Sequence SpellBatch::PlayTileDestruction(EnergyTileDestroyedEvent destroyed) {
  constexpr float fadeSeconds = 1.5f;
  if (!_stage.board()) co_return;
  EnergyOrbs& orbs = _stage.board()->orbs();
  if (OrbController* orb = orbs.GetOrbControllerAt(destroyed.Position)) {
    // An orb loses the tile value of the state before the turn, or 1 if that state or its map is
    // missing. An orb of 3 and a value of 1 leave 2, which is displayed; an orb of 1 leaves 0 and
    // is removed.
    const GameState* before = _stage.StateBefore();
    int left = orb->BaseAmount() - (before && before->Map ? before->Map->EnergyTileValue : 1);
    if (left < 1) orbs.RemoveOrbAt(destroyed.Position);
    else orb->UpdateValueDisplay(left);
  }
  // Without a map manager the orb has still changed, only the ground isn't animated.
  if (!_stage.board()->mapManager) co_return;
  Position tile = destroyed.Position;  // the ground lies the same way for both seats
  co_await _stage.board()->mapManager->AnimateEnergyTileDestruction(tile.X, tile.Y, fadeSeconds);
}

void SpellBatch::ShowMark(const BombMarkPlacedEvent& placed) {
  // For spells that the catalogue doesn't know.
  constexpr float usualFadeIn = 0.25f;
  const SpellSO* spell = SpellOf(placed.SpellId);
  if (_stage.board())
    _stage.board()->bombMarks().ShowBombMark(placed.OwnerPawnId, placed.Position,
                                             spell ? spell->bombMarkFadeInSeconds : usualFadeIn);
}

void SpellBatch::RemoveMarks(const BombMarksClearedEvent& cleared) {
  constexpr float fadeOut = 0.3f;
  if (_stage.board())
    for (Position tile : cleared.Positions)
      _stage.board()->bombMarks().RemoveBombMark(cleared.OwnerPawnId, tile, fadeOut);
}

Sequence SpellBatches::PlaySpellEventsBatch(TurnEvents spells, TurnEvents ordered,
                                            std::vector<core::DuelEvent> displacementDuels) {
  // Lives in this coroutine until Play has ended, so references and pointers to its members hold
  // during all the waits.
  SpellBatch batch(_stage, _needs, std::move(spells), std::move(ordered), std::move(displacementDuels));
  co_await batch.Play();
}

}  // namespace match::playback
