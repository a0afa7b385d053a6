/*
 * Exchanges two pawns in one of two ways, chosen by the spell. The lerp glides both at the same
 * time; the teleport fades both out, moves them unseen and fades them in, with visuals at both
 * tiles before and after. Either way Arrive then gives the board the tiles named by the event. If
 * one of the pawns has no object, neither moves and the sequence only waits.
 */
#include "match/playback/pawns/swaps.h"

#include "base/log.h"
#include "content/catalogues.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/playback/directions.h"
#include "match/playback/motion.h"
#include "match/playback/pawns/moves.h"
#include "match/playback/spells/visual_spawner.h"
#include "ui/motion/ease.h"

namespace match::playback {

using content::SpellPhase, content::SpellSO, core::SwapEvent, engine::Seconds, ui::Ease;

Sequence Swaps::PlaySwapEvent(SwapEvent swap) {
  constexpr float secondsWithoutSpell = 0.4f;
  base::LogInfo("Swap: " + swap.CasterId.String() + " <-> " + swap.TargetPawnId.String());
  const SpellSO* spell = content::Get().pawns.GetSpellSOById(swap.SpellId);
  if (spell && spell->swapAnimationType == content::SwapAnimationType::Teleport) co_await PlaySwapTeleport(swap, spell);
  else co_await PlaySwapLerp(swap, spell ? spell->swapLerpDuration : secondsWithoutSpell);
  if (spell && spell->postAnimationDelay > 0) co_await Seconds(spell->postAnimationDelay);
}

Sequence Swaps::PlaySwapLerp(SwapEvent swap, float seconds) {
  Object *caster = _stage.PawnObject(swap.CasterId), *target = _stage.PawnObject(swap.TargetPawnId);
  if (!caster || !target) {
    co_await Seconds(seconds);
    co_return;
  }
  // Both places are read before either pawn moves, as each one's start is the other's goal.
  Vec3 casterStart = caster->transform().Position(), targetStart = target->transform().Position();
  // Started without waiting, so the two glides overlap and the swap takes the given seconds once,
  // not twice.
  auto there = _stage.Start(Glide(caster, casterStart, targetStart, seconds, &Ease::OutCubic));
  co_await Glide(target, targetStart, casterStart, seconds, &Ease::OutCubic);
  co_await there;
  Arrive(_stage, swap.CasterId, swap.CasterTo);
  Arrive(_stage, swap.TargetPawnId, swap.TargetTo);
}

Sequence Swaps::PlaySwapTeleport(SwapEvent swap, const SpellSO* spell) {
  Ref<Object> caster = _stage.PawnObject(swap.CasterId), target = _stage.PawnObject(swap.TargetPawnId);
  if (!caster || !target) {
    co_await Seconds(0.5);
    co_return;
  }
  const SpellSO& s = *spell;
  ShowAtBoth(spell, SpellPhase::SwapCast, SpellPhase::Cast, swap.CasterFrom, swap.TargetFrom, swap);
  // The phase lasts until its latest part ends. Fades ending at 0.1 + 0.3 and 0.2 + 0.3 with a
  // visual ending at 0 + 0.8 give 0.8 s.
  float vanishing = std::max({s.swapFadeOutCasterDelay + s.swapFadeOutCasterDuration,
                              s.swapFadeOutTargetDelay + s.swapFadeOutTargetDuration,
                              s.swapCastVisualDelay + s.swapCastVisualDuration});
  co_await engine::Tween(vanishing, [&](float k) {
    // Back from a share of the phase to seconds, the unit of the delays and durations.
    float time = k * vanishing;
    SetPawnAlpha(caster.Get(), 1 - Ease::K(time, s.swapFadeOutCasterDelay, s.swapFadeOutCasterDuration));
    SetPawnAlpha(target.Get(), 1 - Ease::K(time, s.swapFadeOutTargetDelay, s.swapFadeOutTargetDuration));
  });

  // Done between the two fades, so that the jump isn't seen.
  Arrive(_stage, swap.CasterId, swap.CasterTo);
  Arrive(_stage, swap.TargetPawnId, swap.TargetTo);

  ShowAtBoth(spell, SpellPhase::SwapImpact, SpellPhase::Impact, swap.CasterTo, swap.TargetTo, swap);
  float appearing = std::max({s.swapFadeInCasterDelay + s.swapFadeInCasterDuration,
                              s.swapFadeInTargetDelay + s.swapFadeInTargetDuration,
                              s.swapImpactVisualDelay + s.swapImpactVisualDuration});
  co_await engine::Tween(appearing, [&](float k) {
    float time = k * appearing;
    SetPawnAlpha(caster.Get(), Ease::K(time, s.swapFadeInCasterDelay, s.swapFadeInCasterDuration));
    SetPawnAlpha(target.Get(), Ease::K(time, s.swapFadeInTargetDelay, s.swapFadeInTargetDuration));
  });
  // Leaves both pawns fully opaque whatever value the last tick of the fade gave.
  SetPawnAlpha(caster.Get(), 1);
  SetPawnAlpha(target.Get(), 1);
}

// Both look at where the other one came from.
void Swaps::ShowAtBoth(const SpellSO* spell, SpellPhase phase, SpellPhase otherwise, Position casterTile,
                       Position targetTile, const SwapEvent& swap) {
  // A spell without visuals for the swap's own phase uses those of the general one, at both tiles
  // alike.
  if (VisualsOf(spell, phase).empty()) phase = otherwise;
  // Directions come from the tiles before the swap in both phases: with the caster from (1,1) and
  // the target from (4,1), the caster's visual points towards higher X on departure and on
  // arrival.
  _visuals.Show(spell, phase, casterTile, ComputeFacingDirection(swap.CasterFrom, swap.TargetFrom));
  _visuals.Show(spell, phase, targetTile, ComputeFacingDirection(swap.TargetFrom, swap.CasterFrom));
}

}  // namespace match::playback
