/*
 * Plays one turn as a fixed row of phase coroutines, each drawing on the events sorted into
 * `_turn`. `SetUp` first resets the shared stage, picks the time scale and restarts the clock. A
 * timed phase then tells the clock how long it expects to take and plays only if `BeginPhase`
 * agrees. Kills gathered in `_stage.turn.kills` tie a spell phase to the death phase behind it.
 * The stage's cancel flag is read after each phase and inside the longer ones, so a cancelled turn
 * stops at the next of these checks.
 */
#include "match/playback/turn_script.h"

#include "match/board/board_renderer.h"
#include "match/board/contents/energy_orbs.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/playback/animation_player.h"

namespace match::playback {
namespace {

using namespace core;
using engine::Seconds;

// Estimates for phases whose length no setting gives. They only feed `BeginPhase`, except
// `secondsOfEnergy`, which is also the time that `Energy` really waits.
constexpr float secondsPerExpiry = 0.3f, secondsPerAura = 1, secondsPerReveal = 0.5f, secondsPerMark = 1.5f,
                secondsPerTick = 1, secondsOfEnergy = 2;

// Counts from 1, so that moves with empty paths still take the time of one step.
float LongestPath(const std::vector<MoveEvent>& moves) {
  std::size_t longest = 1;
  for (const MoveEvent& move : moves) longest = std::max(longest, move.Path.size());
  return static_cast<float>(longest);
}

float MovesDuration(const std::vector<MoveEvent>& moves, const PlaybackSettings& settings) {
  return moves.empty() ? 0 : settings.delayBetweenMoves + settings.displacementDuration * LongestPath(moves);
}

// Duels overlap: each starts one delay after the one before it. Three duels with cards of 2 s and
// a delay of 0.5 s take 3 s. Zero is kept apart because `count - 1` would wrap round in the
// unsigned type.
float DuelsDuration(std::size_t count, const PlaybackSettings& settings) {
  return count ? settings.duelCardDuration + settings.delayBetweenDuelStarts * static_cast<float>(count - 1) : 0;
}

float Times(float seconds, std::size_t count) { return seconds * static_cast<float>(count); }

}  // namespace

// Adds the groups up as if none overlapped. Auras, reveals, expiries, ticks and energy are not
// part of the sum.
float EstimateEventsDuration(const TurnEvents& events, const PlaybackSettings& settings) {
  std::size_t spells = EventsOf<SpellCastEvent>(events).size() + EventsOf<SpellImpactEvent>(events).size();
  return MovesDuration(EventsOf<MoveEvent>(events), settings) +
         Times(settings.spellAnimationDuration + settings.delayBetweenEvents, spells) +
         DuelsDuration(EventsOf<DuelEvent>(events).size(), settings) +
         Times(settings.delayBetweenDeaths, EventsOf<DeathEvent>(events).size()) +
         Times(settings.evolveSilverDuration, EventsOf<EvolveEvent>(events).size()) +
         Times(settings.resurrectVFXDuration, EventsOf<ResurrectEvent>(events).size());
}

// `_stage` and `_settings` refer into `players`, which must therefore outlive the script.
TurnScript::TurnScript(Players& players, const TurnEvents& events, float skipUntilWall)
    : _players(players),
      _stage(players.stage),
      _settings(players.stage.settings),
      _turn(events),
      _skipUntilWall(skipUntilWall) {}

Sequence TurnScript::Play() {
  // Comes before any phase, since they all rely on the fresh stage, clock and plan.
  SetUp();
  using Phase = Sequence (TurnScript::*)();
  // clang-format off
  static constexpr Phase phases[] = {
      &TurnScript::Moves, &TurnScript::EarlyExpiries, &TurnScript::SmokesOfFirstDuels, &TurnScript::Evolutions,
      &TurnScript::SpellsBeforeDuels, &TurnScript::DeathsBeforeDuels,
      &TurnScript::FirstDuels, &TurnScript::DeathsOfFirstDuels,
      &TurnScript::SpellsAfterDuels, &TurnScript::DeathsOfThoseSpells, &TurnScript::Revivals,
      &TurnScript::SecondDuels, &TurnScript::DeathsOfSecondDuels,
      &TurnScript::Auras, &TurnScript::Reveals, &TurnScript::PredatorMarks, &TurnScript::Energy,
      &TurnScript::EndOfTurnExplosions, &TurnScript::LateExpiries, &TurnScript::DelayedSpellTicks,
      &TurnScript::CountdownAdvance, &TurnScript::End};
  // clang-format on
  for (Phase phase : phases) {
    // Each phase ends before the next begins, so the order in the table is the order on screen.
    co_await (this->*phase)();
    // A phase that was cancelled simply returns early, so the flag alone tells that the rest must
    // not follow.
    if (_stage.isCancelled) co_return;
  }
}

void TurnScript::SetUp() {
  _stage.isCancelled = false;
  _stage.turn = TurnMemory(_turn.ordered);
  _players.emotes.BeginTurn();
  _players.projectiles.Forget();
  _players.energy.DestroySpawnedOrbs();
  _players.smokes.CleanupPreDuelSmokes();

  // Speeds a long turn up to fit the cap, but never slows a short one: 90 s estimated against a
  // cap of 60 give a scale of 1.5, while 40 s give 1.
  if (float cap = _settings.resolutionDurationCap; _stage.match().IsTDMultiplayerMode() && cap > 0)
    engine::SetTimeScale(std::max(1.0f, EstimateEventsDuration(_turn.ordered, _settings) / cap));
  // Must follow the choice of the time scale, which converts the wall seconds to skip: 4 of them
  // at a scale of 1.5 become 6 on the clock.
  _stage.clock.Restart(_skipUntilWall * std::max(1.0f, engine::TimeScale()));

  _players.voices.VoicePrescan(_turn.ordered);
  _players.countdowns.DispatchCountdownTicks(_turn.ordered);
  // Started but not awaited, so the shadows run beside the moves.
  for (const SummonEvent& shadow : _turn.shadows) _stage.Start(_players.arrivals.PlaySummonEvent(shadow));
  // Must precede the plan, which is built from `_turn`: this step may still add to `collected`.
  CollectFromTiles();
  _players.plan.BuildResolutionPlan(_turn);
}

// A server's states hold no orbs on energy tiles: what these pay is told as income. Who comes out of hiding may only
// appear after his orb would go.
void TurnScript::CollectFromTiles() {
  // Without a state after the turn no earner is found, and `collected` stays as it was.
  const GameState* after = _stage.StateAfter();
  for (const EnergyIncomeEvent& income : EventsOf<EnergyIncomeEvent>(_turn.ordered)) {
    const Pawn* earner = after && income.Source == "tile" ? after->FindPawn(income.PawnId) : nullptr;
    if (!earner || earner->Position.IsNone()) continue;
    // Matched by tile, so income joins an orb already known there: an entry of 2 and an income of
    // 3 make one entry of 5.
    auto orb = std::ranges::find(_turn.collected, earner->Position, &EnergyCollectedEvent::Position);
    if (orb == _turn.collected.end()) {
      if (_stage.FindPawn(earner->Id)->Position.IsNone()) continue;
      // Inserting may move the vector's elements, so `orb` is taken anew from the result. The new
      // entry then gets its amount below, like one that was found.
      orb = _turn.collected.insert(
          orb, {.PlayerId = income.PlayerId, .PawnId = income.PawnId, .Position = earner->Position});
    }
    orb->Amount += income.Amount;
  }
}

// --- the phases, in this order ----------------------------------------------------------------------------------

Sequence TurnScript::Moves() {
  // Stands before the test for events, so the phase is announced even when nothing moves.
  co_await Gate("moves");
  // An empty phase returns before it asks the clock, and so claims no time from it.
  if (_turn.moves.empty() || !BeginPhase(_settings.delayBetweenEvents + MovesDuration(_turn.moves, _settings)))
    co_return;
  co_await _players.moves.PlayMoveEvents(_turn.moves);
  if (!_stage.isCancelled) co_await Pause();
}

Sequence TurnScript::EarlyExpiries() { return PlayExpiries(_turn.earlyExpiries); }

Sequence TurnScript::SmokesOfFirstDuels() {
  // These stay up through the evolutions and spells, until `PlayDuels` clears them behind the
  // wave.
  _players.smokes.SpawnPreDuelSmokes(_turn.movementDuels1);
  co_await AnimationPlayer::LessonGate("smokes");
}

// The viewer's own pawns first.
Sequence TurnScript::Evolutions() {
  co_await Gate("evolutions");
  std::vector<EvolveEvent> blue, red;
  for (const EvolveEvent& evolution : _turn.evolutions)
    (OwnerOf(evolution.PawnId) == _stage.match().ViewerId() ? blue : red).push_back(evolution);
  // The pause parts the two sides, so it is dropped when only one of them evolves.
  float between = !blue.empty() && !red.empty() ? _settings.delayBetweenEvolveSides : 0;
  // A side's evolutions play together and count once: three of the viewer's and one of the
  // opponent's take two durations, not four.
  float sides = _settings.evolveSilverDuration * static_cast<float>(!blue.empty() + !red.empty());
  if (_turn.evolutions.empty() || !BeginPhase(sides + between + _settings.delayBetweenEvents)) co_return;

  if (!blue.empty()) co_await _players.evolutions.PlayEvolveEventsSimultaneous(blue);
  if (!_stage.isCancelled && between > 0) co_await Seconds(between);
  if (!_stage.isCancelled && !red.empty()) co_await _players.evolutions.PlayEvolveEventsSimultaneous(red);
  if (!_stage.isCancelled) co_await Pause();
}

Sequence TurnScript::SpellsBeforeDuels() {
  co_await Gate("spells_pre");
  co_await PlaySpells(_turn.preDuelSpells);
}

Sequence TurnScript::DeathsBeforeDuels() { return PlayDeathsOfSpells(_turn.deathsPreDuelSpells); }

Sequence TurnScript::FirstDuels() {
  co_await Gate("duel1");
  co_await PlayDuels(_turn.duels1);
}

Sequence TurnScript::DeathsOfFirstDuels() { return PlayDeaths(_turn.deathsOfDuels1); }

Sequence TurnScript::SpellsAfterDuels() {
  co_await Gate("spells_post");
  // The kills of the first batch have had their turn in `DeathsBeforeDuels`. Without this reset
  // they would count again in `DeathsOfThoseSpells`.
  _stage.turn.kills = {};
  co_await PlaySpells(_turn.postDuelSpells);
}

Sequence TurnScript::DeathsOfThoseSpells() {
  co_await PlayDeathsOfSpells(_turn.deathsOfPostDuelSpells);
  bool isOfMatch = !_stage.stateBeforeOverride;  // where a single spell is shown, its outcome stays in sight
  if (isOfMatch && _stage.board()) _stage.board()->effects().EndShieldsOfTurn();
}

Sequence TurnScript::Revivals() {
  co_await Gate("revive");
  if (_turn.revivals.empty() || !BeginPhase(Each(_settings.resurrectVFXDuration, _turn.revivals.size()))) co_return;
  for (const ResurrectEvent& revival : _turn.revivals) {
    if (_stage.isCancelled) co_return;
    co_await _players.arrivals.PlayResurrectEvent(revival);
    co_await Pause();
  }
}

Sequence TurnScript::SecondDuels() {
  _players.smokes.SpawnPreDuelSmokes(_turn.movementDuels2);
  // This phase comes after `Revivals`, so these smokes don't rise before the pawns are back.
  _players.smokes.SpawnPreDuelSmokes(_turn.resurrectDuels);
  co_await Gate("duel2");
  co_await PlayDuels(_turn.duels2);
}

Sequence TurnScript::DeathsOfSecondDuels() { return PlayDeaths(_turn.deathsAfterDuel2); }

Sequence TurnScript::Auras() {
  co_await Gate("auras");
  if (!_turn.mobilityAuras.empty() && BeginPhase(Times(secondsPerAura, _turn.mobilityAuras.size())))
    co_await _players.auras.PlayAuraEffects(_turn.mobilityAuras);
  // Runs whatever the clock said of the mobility auras, and gets the whole turn instead of one
  // sorted list.
  co_await _players.auras.PlayAllAuraEffects(_turn.ordered, _turn.allDeaths);
}

Sequence TurnScript::Reveals() {
  if (_turn.reveals.empty() || !BeginPhase(Times(secondsPerReveal, _turn.reveals.size()))) co_return;
  for (const RevealEvent& reveal : _turn.reveals) {
    if (_stage.isCancelled) co_return;
    co_await _players.arrivals.PlayRevealEvent(reveal);
  }
}

Sequence TurnScript::PredatorMarks() {
  const auto& deaths = _turn.predatorMarkDeaths;
  const auto& blocked = _turn.predatorMarkBlocked;
  // Deaths and blocked marks are timed apart, so the clock may leave out one and still play the
  // other. Two deaths ask for 3 s.
  if (!deaths.empty() && BeginPhase(Times(secondsPerMark, deaths.size())))
    co_await _players.deaths.PlayPredatorMarkDeaths(deaths);
  if (_stage.isCancelled) co_return;
  if (!blocked.empty() && BeginPhase(Times(secondsPerMark, blocked.size())))
    co_await _players.deaths.PlayPredatorMarkBlocked(blocked);
}

Sequence TurnScript::Energy() {
  co_await Gate("energy");
  // Set before the early return, so it also holds for turns in which no energy was collected.
  if (_stage.board()) _stage.board()->orbs().SetOrbSortingBehindPawns(false);
  if (_turn.collected.empty() || !BeginPhase(secondsOfEnergy)) co_return;
  for (const EnergyCollectedEvent& collected : _turn.collected) _players.energy.PlayEnergyCollectedFeedback(collected);
  // The feedbacks above are not awaited and run together, so this one wait covers them however
  // many there are.
  co_await Seconds(secondsOfEnergy);
}

Sequence TurnScript::EndOfTurnExplosions() {
  const auto& deaths = _turn.endOfTurnExplosionDeaths;
  if (deaths.empty() || !BeginPhase(Each(_settings.delayBetweenDeaths, deaths.size()))) co_return;
  for (const DeathEvent& death : deaths) {
    if (_stage.isCancelled) co_return;
    co_await _players.deaths.PlayEndOfTurnExplosionDeath(death);
    co_await Pause();
  }
}

Sequence TurnScript::LateExpiries() { return PlayExpiries(_turn.lateExpiries); }

Sequence TurnScript::DelayedSpellTicks() {
  if (!_turn.ticks.empty() && BeginPhase(Times(secondsPerTick, _turn.ticks.size())))
    co_await _players.countdowns.PlayDelayedSpellTicks(_turn.ticks);
}

Sequence TurnScript::CountdownAdvance() {
  // Not put to `BeginPhase` here, so the countdowns are advanced even where the clock leaves timed
  // phases out.
  return _players.countdowns.AdvanceCompressedCountdownsToPreparation(_turn.ordered);
}

Sequence TurnScript::End() {
  co_await AnimationPlayer::LessonGate("end");
  // Takes back the speed that `SetUp` may have chosen. It follows the gate, so the whole turn
  // keeps one speed.
  engine::SetTimeScale(1);
}

// --- what several phases do -------------------------------------------------------------------------------------

Sequence TurnScript::Gate(std::string phase) {
  // Announced first, so the plan already shows the phase while a lesson holds it at the gate.
  _players.plan.AnnouncePhase(phase);
  co_await AnimationPlayer::LessonGate(phase);
}

Sequence TurnScript::PlayExpiries(std::vector<StatusEffectExpiredEvent> expired) {
  if (!expired.empty() && BeginPhase(Times(secondsPerExpiry, expired.size())))
    co_await _players.effects.PlayCCExpiredEvents(expired);
}

Sequence TurnScript::PlaySpells(TurnEvents spells) {
  // No test for an empty batch: it asks for 0 seconds and is handed on if the clock agrees.
  if (BeginPhase(Each(_settings.spellAnimationDuration, spells.size())))
    co_await _players.spells.PlaySpellEventsBatch(spells, _turn.ordered, _turn.displacementDuels);
}

Sequence TurnScript::PlayDuels(std::vector<DuelEvent> duels) {
  if (duels.empty()) co_return;
  if (BeginPhase(DuelsDuration(duels.size(), _settings))) co_await _players.duels.PlayDuelEventsStaggered(duels);
  // Also needed when the clock left the duels out, since their smokes were put up regardless.
  if (!_stage.isCancelled) _players.smokes.CleanupPreDuelSmokes();
}

Sequence TurnScript::PlayDeaths(std::vector<DeathEvent> deaths) {
  if (BeginPhase(Each(_settings.delayBetweenDeaths, deaths.size()))) co_await _players.deaths.PlayDeathEvents(deaths);
}

Sequence TurnScript::PlayDeathsOfSpells(std::vector<DeathEvent> deaths) {
  // Kills made by the spells need time too: with two deaths listed and one kill, the clock is
  // asked for three. The kills play first.
  std::size_t killed = _stage.turn.kills.pawnIds.size();
  if (!BeginPhase(Each(_settings.delayBetweenDeaths, deaths.size() + killed))) co_return;
  if (killed) co_await _players.deaths.PlaySpellKillDeathAnimations(&_stage.turn.kills);
  co_await _players.deaths.PlayDeathEvents(deaths);
}

float TurnScript::Each(float seconds, std::size_t count) const {
  // Four events of 0.5 s with a pause of 0.25 s make 3 s.
  return Times(seconds + _settings.delayBetweenEvents, count);
}

Sequence TurnScript::Pause() const { co_await Seconds(_settings.delayBetweenEvents); }

}  // namespace match::playback
