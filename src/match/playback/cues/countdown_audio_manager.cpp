/*
 * Keeps one list of the loops that pawns hold, keyed by pawn and effect type, and another of
 * volume fades, one for each clip. EnterState exchanges a pawn's loop for that of its new stage,
 * at once or after a delay, and Frame lowers the volume towards the background. Every way of
 * ending a loop leads through ReleaseLoop, which keeps both lists and the sound manager in step.
 */
#include "match/playback/cues/countdown_audio_manager.h"

#include <algorithm>

#include "base/maths.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

void PlayOneShot(const content::CountdownSound& once) {
  ui::SoundManager::Instance().PlaySoundDelayed(once.sound.clip, once.delay, once.sound.volume, once.sound.isVoice);
}

}  // namespace

void CountdownAudioManager::EnterState(Name pawnId, const content::SpellSO& spell, StatusEffectType type,
                                       int turnsRemaining) {
  // Stages must match exactly: with entries for 3 and 1, a 2 finds none, and the old loop stops
  // without a successor.
  auto stage = std::ranges::find(spell.countdownStates, turnsRemaining, &content::CountdownStateEntry::turnsRemaining);
  const LoopSound* loop = stage != spell.countdownStates.end() ? &stage->loop : nullptr;
  if (loop) PlayOneShot(stage->transition);
  content::ClipId clip = loop ? loop->sound.clip : content::ClipId();

  ActiveLoop* current = Find(pawnId, type);
  // The same clip plays on and only becomes loud again; its entry keeps the earlier config, so
  // that acquire and release name the same sound.
  if (current && clip && current->config->sound.clip == clip) return ResetFade(*loop);
  ReleaseLoop(pawnId, type);
  if (!clip) return;
  ActiveLoop& active = _loops.emplace_back(pawnId, type, loop);
  if (loop->delay > 0) active.start = Start(AcquireLoopDelayed(pawnId, type, loop->delay));
  else Acquire(active);
}

Sequence CountdownAudioManager::AcquireLoopDelayed(Name pawnId, StatusEffectType type, float delay) {
  co_await engine::Seconds(delay);
  // Looked up anew, since the vector may have moved or dropped its elements during the wait.
  if (ActiveLoop* loop = Find(pawnId, type)) Acquire(*loop);
}

void CountdownAudioManager::Acquire(ActiveLoop& loop) {
  ui::SoundManager::Instance().AcquireLoop(loop.config->sound);
  loop.isAcquired = true;
  ResetFade(*loop.config);
}

CountdownAudioManager::ActiveLoop* CountdownAudioManager::Find(Name pawnId, StatusEffectType type) {
  auto loop = std::ranges::find_if(
      _loops, [=](const ActiveLoop& active) { return active.pawnId == pawnId && active.type == type; });
  return loop == _loops.end() ? nullptr : &*loop;
}

void CountdownAudioManager::ReleaseLoop(Name pawnId, StatusEffectType type) {
  ActiveLoop* loop = Find(pawnId, type);
  if (!loop) return;
  // Copied because the erase invalidates the pointer. A loop still in its delay has its start
  // stopped and, not being acquired, releases nothing.
  ActiveLoop released = *loop;
  _loops.erase(_loops.begin() + (loop - _loops.data()));
  released.start.Stop();
  if (released.isAcquired) ui::SoundManager::Instance().ReleaseLoop(released.config->sound);
  auto playsIt = [&](const auto* other) { return other->sound.clip == released.config->sound.clip; };
  // Two pawns on one clip share its fade, which goes only when the second lets go.
  if (std::ranges::none_of(_loops, playsIt, &ActiveLoop::config))
    std::erase_if(_fades, [&](const ClipFade& fade) { return playsIt(fade.loop); });
}

void CountdownAudioManager::Expire(Name pawnId, const content::SpellSO& spell, StatusEffectType type) {
  ReleaseLoop(pawnId, type);
  PlayOneShot(spell.countdownExpire);
}

void CountdownAudioManager::StopAllLoops(Name pawnId) {
  while (true) {
    // Searches from the beginning each time, as ReleaseLoop erases from this vector.
    auto loop = std::ranges::find(_loops, pawnId, &ActiveLoop::pawnId);
    if (loop == _loops.end()) return;
    ReleaseLoop(pawnId, loop->type);
  }
}

void CountdownAudioManager::StopEverything() {
  while (!_loops.empty()) StopAllLoops(_loops.back().pawnId);
}

void CountdownAudioManager::SilenceAll(engine::World& world) {
  for (auto* countdowns : world.All<CountdownAudioManager>()) countdowns->StopEverything();
}

// --- volume -----------------------------------------------------------------------------------------------------

void CountdownAudioManager::ResetFade(const LoopSound& loop) {
  // The latest pawn to enter restarts the fade for all that share the clip. Frame then sets the
  // volume without waiting for the next one.
  std::erase_if(_fades, [&](const ClipFade& fade) { return fade.loop->sound.clip == loop.sound.clip; });
  _fades.push_back({&loop, engine::Time().time});
  Frame();
}

void CountdownAudioManager::Frame() {
  for (const auto& [loop, since] : _fades) {
    float k = ui::Ease::K(static_cast<float>(engine::Time().time - since), loop->backgroundFadeDelay,
                          loop->backgroundFadeDuration);
    // From volume 0.8 to background 0.2, a k of 0.5 gives 0.5.
    ui::SoundManager::Instance().SetLoopVolume(loop->sound, base::Lerp(loop->sound.volume, loop->backgroundVolume, k));
  }
}

}  // namespace match
