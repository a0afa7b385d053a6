/*
 * Takes the bombs and countdown sounds of delayed spells through their stages. Status ticks set
 * the sounds, and the visuals of compressed countdowns; delayed spell ticks then show each bomb's
 * number in turn, and compressed countdowns get one more step at the end. Visuals are looked up by
 * caster and spell whenever needed, because board and bombs can vanish during a wait. Sounds go
 * through one audio component, added to the host on first use.
 */
#include "match/playback/cues/countdowns.h"

#include "base/log.h"
#include "base/text.h"
#include "content/spells/spell_so.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/countdown_stages.h"
#include "match/board/contents/delayed_spell_visuals.h"
#include "match/board/parts/bomb_countdown_visual.h"
#include "match/playback/cues/countdown_audio_manager.h"

namespace match::playback {

using content::SpellSO, engine::NextFrame, engine::Seconds;
using enum StatusEffectType;

// Null without a board, without a bomb, or when the bomb has no countdown component.
BombCountdownVisual* Countdowns::VisualOf(Name casterId, Name spellId) const {
  Object* bomb = _stage.board() ? _stage.board()->delayedSpells().GetDelayedSpellVisual(casterId, spellId) : nullptr;
  return bomb ? bomb->Get<BombCountdownVisual>() : nullptr;
}

// --- stages -----------------------------------------------------------------------------------------------------

void Countdowns::DispatchCountdownTicks(const TurnEvents& ordered) {
  for (const core::StatusEffectTickEvent& tick : EventsOf<core::StatusEffectTickEvent>(ordered)) {
    // Other effects tick as well, but have no countdown to show or play.
    if (tick.EffectType != KamikazeCountdown && tick.EffectType != BoomCountdown) continue;
    const SpellSO* spell = SpellOf(tick.SourceSpellId);
    int stage = CountdownStages::BeforeImpactTurn(spell, tick.NewRemainingTurns);
    EnterCountdownAudioState(tick.TargetPawnId, tick.SourceSpellId, tick.EffectType, stage);
    // Bombs of other spells are left to PlayDelayedSpellTicks, which shows the number from its own
    // event.
    BombCountdownVisual* visual =
        CountdownStages::IsCompressed(spell) ? VisualOf(tick.TargetPawnId, tick.SourceSpellId) : nullptr;
    if (visual) visual->SetTurnsLeft(stage);
  }
}

Sequence Countdowns::PlayDelayedSpellTicks(std::vector<core::DelayedSpellTickEvent> ticks) {
  for (const core::DelayedSpellTickEvent& tick : ticks) {
    // Asked before each bomb: after a cancel the remaining ones keep the number that they show.
    if (_stage.isCancelled) co_return;
    if (!_stage.board()) continue;
    std::string bomb = tick.CasterId.String() + ":" + tick.SpellId.String();
    if (!_stage.board()->delayedSpells().GetDelayedSpellVisual(tick.CasterId, tick.SpellId)) {
      base::LogWarning("[Bomb] Tick: bomb visual not found for " + bomb);
      continue;
    }
    base::LogInfo(base::Format("[Bomb] Tick: {0} turnLeft {1}", bomb, tick.NewTurnsRemaining));
    BombCountdownVisual* visual = VisualOf(tick.CasterId, tick.SpellId);
    if (!visual) continue;
    visual->SetTurnsLeft(tick.NewTurnsRemaining);
    // The visual gets a frame to take up its new stage before its clip is measured. It may be gone
    // by then, hence the second lookup; without it, or with length 0, the next bomb follows at
    // once.
    co_await NextFrame();
    visual = VisualOf(tick.CasterId, tick.SpellId);
    if (float length = visual ? visual->GetCurrentClipLength() : 0; length > 0) co_await Seconds(length);
  }
}

// Countdowns with more stages than turns take one more step as soon as the present one has been seen.
Sequence Countdowns::AdvanceCompressedCountdownsToPreparation(TurnEvents ordered) {
  // Each cast kept here has a visual, and nothing waits before the loop below, which therefore
  // uses it unchecked. After the wait it has to be looked up and tested again.
  auto casts = EventsWhere<core::SpellCastEvent>(ordered, [this](const core::SpellCastEvent& cast) {
    return cast.IsDelayed && CountdownStages::IsCompressed(SpellOf(cast.SpellId)) &&
           VisualOf(cast.CasterId, cast.SpellId);  // none once the caster has died
  });
  float seconds = 0;
  for (const core::SpellCastEvent& cast : casts)
    seconds = std::max(seconds, VisualOf(cast.CasterId, cast.SpellId)->RemainingFirstPlaySeconds());
  // One wait serves all bombs: with 0.4 and 1.2 seconds left it takes 1.2. If the clock refuses
  // the phase, the step follows without a wait.
  if (seconds > 0 && _stage.clock.BeginPhase(seconds)) co_await Seconds(seconds);
  if (_stage.isCancelled) co_return;
  for (const core::SpellCastEvent& cast : casts) {
    const SpellSO* spell = SpellOf(cast.SpellId);
    int stage = CountdownStages::DuringPreparation(spell, spell->Delay);
    if (BombCountdownVisual* visual = VisualOf(cast.CasterId, cast.SpellId)) visual->SetTurnsLeft(stage);
    // The sound moves on even if the visual has gone. Its type must be the one that later ticks
    // carry, because loops are keyed by pawn and type: another type would start a second loop
    // beside this one.
    EnterCountdownAudioState(cast.CasterId, cast.SpellId, spell->CountdownEffectType.value_or(KamikazeCountdown),
                             stage);
  }
}

void Countdowns::CleanupDelayedSpellVisualsForPawn(Name pawnId) {
  if (!_stage.board()) return;
  DelayedSpellVisuals& all = _stage.board()->delayedSpells();
  // Collected first, since removing a visual changes the list that is being walked.
  std::vector<Name> spellIds;
  for (const DelayedSpellVisuals::Visual& visual : all.All())
    if (visual.casterId == pawnId) spellIds.push_back(visual.spellId);
  for (Name spellId : spellIds) {
    base::LogInfo(base::Format("[Bomb] Destroying bomb visual for dead pawn {0}, spell {1}", pawnId, spellId));
    all.RemoveDelayedSpellVisual(pawnId, spellId);
  }
}

// --- sounds -----------------------------------------------------------------------------------------------------

CountdownAudioManager& Countdowns::Audio() {
  if (!_audio) _audio = _stage.host().Add<CountdownAudioManager>();
  return *_audio;
}

void Countdowns::EnterCountdownAudioState(Name pawnId, Name spellId, StatusEffectType type, int turnsRemaining) {
  // An unknown spell or an empty pawn id is passed over, and doesn't create the audio component
  // either.
  if (const SpellSO* spell = SpellOf(spellId); spell && pawnId)
    Audio().EnterState(pawnId, *spell, type, turnsRemaining);
}

void Countdowns::ExpireCountdownAudio(Name pawnId, const SpellSO* spell, StatusEffectType type) {
  // Creates the component if need be, as the expiry has a sound of its own even when no loop ran
  // before.
  if (spell) Audio().Expire(pawnId, *spell, type);
}

void Countdowns::StopAllLoops(Name pawnId) {
  // Uses `_audio` directly, so that stopping never adds a component just to silence it.
  if (_audio) _audio->StopAllLoops(pawnId);
}

void Countdowns::StopEverything() {
  if (_audio) _audio->StopEverything();
}

}  // namespace match::playback
