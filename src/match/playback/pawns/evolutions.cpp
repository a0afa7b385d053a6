/*
 * Plays pawns reaching a new level and carries the change into the state that playback works from.
 * All evolutions of a batch start together, and the batch waits for the time that the longest
 * should need. Each one shows its visual, swaps the pawn's look partway through and then presents
 * the gained effects one by one. ApplyEvolveLevel changes only the data and can be used without
 * any animation.
 */
#include "match/playback/pawns/evolutions.h"

#include "base/log.h"
#include "base/text.h"
#include "core/model/spell.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/playback/cues/voices.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {
namespace {

using core::EvolveEvent, engine::Seconds;

constexpr float secondsPerGainedEffect = 0.5f;

struct Look {
  Ref<engine::Template> visual;
  float duration, swapDelay;
  ui::SoundPicker sound;

  // Starts with the silver look and replaces all of it for gold, so any other level is shown as
  // silver.
  Look(EvolutionLevel level, const PlaybackSettings& s)
      : visual(s.evolveSilverVFXPrefab),
        duration(s.evolveSilverDuration),
        swapDelay(s.evolveSilverSwapDelay),
        sound(&ui::Sounds::evolveSilver) {
    if (level != EvolutionLevel::Gold) return;
    visual = s.evolveGoldVFXPrefab, duration = s.evolveGoldDuration, swapDelay = s.evolveGoldSwapDelay;
    sound = &ui::Sounds::evolveGold;
  }
};

EvolutionLevel LevelOf(const EvolveEvent& evolution) { return static_cast<EvolutionLevel>(evolution.NewLevel); }

}  // namespace

Sequence Evolutions::PlayEvolveEventsSimultaneous(std::vector<EvolveEvent> evolutions) {
  float longest = 0;
  for (const EvolveEvent& evolution : evolutions) {
    _stage.Start(PlayEvolveEvent(evolution));
    std::size_t gained = evolution.GainedPassiveEffects ? evolution.GainedPassiveEffects->size() : 0;
    // Must match the waits in PlayEvolveEvent: a visual of 2 seconds with three gained effects
    // needs 2 + 3 * 0.5 = 3.5.
    longest = std::max(longest, Look(LevelOf(evolution), _stage.settings).duration +
                                    secondsPerGainedEffect * static_cast<float>(gained));
  }
  co_await Seconds(longest);
}

Sequence Evolutions::PlayEvolveEvent(EvolveEvent evolution) {
  base::LogInfo(base::Format("{0} evolved to {1}!", evolution.PawnId, base::NameOf(LevelOf(evolution))));
  if (!_stage.PawnObject(evolution.PawnId)) {
    co_await Seconds(0.5);
    co_return;
  }
  _voices.VoiceOnEvolve(evolution.PawnId);
  Look look(LevelOf(evolution), _stage.settings);
  ui::SoundManager::Sfx(look.sound);
  // Kept in a Ref because this sequence destroys the visual itself, after the last wait for it.
  Ref<Object> visual = _stage.SpawnOneShotAt(look.visual, *_stage.TileOf(evolution.PawnId), 0, overPawns);
  if (visual) co_await Seconds(look.swapDelay);
  ApplyEvolveVisuals(evolution.PawnId, LevelOf(evolution));
  // The total stays the same with or without a visual: for 2 seconds and a swap delay of 0.8, it
  // is 0.8 + 1.2 or 0 + 2. The max stops a longer swap delay from giving a negative wait.
  co_await Seconds(std::max(0.0f, look.duration - (visual ? look.swapDelay : 0)));
  engine::Destroy(visual);

  if (!evolution.GainedPassiveEffects) co_return;
  for (StatusEffectType gained : *evolution.GainedPassiveEffects) {
    co_await Seconds(secondsPerGainedEffect);
    // Asked after every wait, since the board may have gone meanwhile.
    if (!_stage.board()) co_return;
    _stage.board()->effects().ShowStatusEffectOnPawn(evolution.PawnId, gained, 0, -1, "passive");
  }
}

void Evolutions::ApplyEvolveVisuals(Name pawnId, EvolutionLevel level) {
  if (!_stage.board()) return;
  _stage.board()->pawns().RefreshPawnVisual(pawnId, level);
  // The state from before the turn is changed too, so that later steps that read it find the new
  // level.
  GameState* before = _stage.StateBefore();
  if (Pawn* pawn = before ? before->FindPawn(pawnId) : nullptr) ApplyEvolveLevel(*pawn, level, _stage.StateAfter());
}

void ApplyEvolveLevel(Pawn& pawn, EvolutionLevel level, const GameState* resolved) {
  // Makes a repeated call harmless: the score isn't raised twice.
  if (pawn.Level == level) return;
  const Pawn* evolved = resolved ? resolved->FindPawn(pawn.Id) : nullptr;
  bool evolvesOnCast = std::ranges::any_of(pawn.Spells, &core::Spell::EvolvesOnCast);
  // The resolved score counts only if the pawn has this same level there. Otherwise the score
  // grows by the difference between the levels, unless one of its spells evolves on cast; then it
  // stays as it is.
  if (evolved && evolved->Level == level) pawn.DuelScore = evolved->DuelScore;
  else if (!evolvesOnCast) pawn.DuelScore += static_cast<int>(level) - static_cast<int>(pawn.Level);
  // Set last, because the difference above needs the old level.
  pawn.Level = level;
}

}  // namespace match::playback
