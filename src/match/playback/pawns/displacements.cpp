/*
 * Moves pawns that a spell displaces or swaps, together with their visuals, sounds and aura zones.
 * Displacements in a group are started at once and awaited together, and each one ends in
 * PlaySingleDisplacement, which slides the pawn and keeps its drawing order in step with its tile.
 * A swap either glides both pawns across or fades them out, lands them and fades them in again.
 * Both kinds finish through Land, so the pawn is settled on its tile before its aura zone is
 * shown.
 */
#include "match/playback/pawns/displacements.h"

#include "base/log.h"
#include "base/text.h"
#include "content/device/art.h"
#include "content/spells/spell_so.h"
#include "engine/sound/audio_source.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/aura_zones.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/board/pawns/pawn_maker.h"
#include "match/playback/directions.h"
#include "match/playback/effects/hits.h"
#include "match/playback/motion.h"
#include "match/playback/pawns/arrivals.h"
#include "match/playback/pawns/moves.h"
#include "match/playback/spells/visual_spawner.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {

using content::SpellPhase, content::SpellSO, core::DisplacementEvent, core::SwapEvent, engine::Seconds, ui::Ease;

// Whoever has an aura takes its zone along.
static void Land(const Stage& stage, Name pawnId, Position tile) {
  // Needs a board, which is used below without a check.
  Arrive(stage, pawnId, tile);
  AuraZones& auras = stage.board()->auras();
  if (const GameState* state = stage.StateBefore(); state && auras.PawnHasAura(pawnId)) auras.FadeInAuraZone(*state);
}

Sequence Displacements::PlayDisplacementEventsSimultaneous(Events displacements) {
  return PlayDisplacementEventsWithDuration(std::move(displacements), _stage.settings.displacementDuration);
}

Sequence Displacements::PlayDisplacementEventsWithDuration(Events displacements, float duration) {
  // Slides run side by side, so three of 0.4 seconds take 0.4 in all, not 1.2. The handles let the
  // caller go on only when the last one has ended, including those that end early.
  std::vector<engine::SequenceHandle> slides;
  for (const DisplacementEvent& displacement : displacements)
    slides.push_back(_stage.Start(PlaySingleDisplacement(displacement, duration)));
  co_await WaitForAll(std::move(slides));
}

Sequence Displacements::PlayDisplacementsAfterDelay(Events displacements, float delay, float duration) {
  // The events are held by value, so they outlast the wait whatever the caller does with its own
  // list.
  if (delay > 0) co_await Seconds(delay);
  co_await PlayDisplacementEventsWithDuration(displacements, duration);
}

Sequence Displacements::PlaySingleDisplacementWithDelay(DisplacementEvent displacement, float delay, float duration) {
  if (delay > 0) co_await Seconds(delay);
  co_await PlaySingleDisplacement(displacement, duration);
}

Sequence Displacements::PlaySingleDisplacement(DisplacementEvent displacement, float duration) {
  Name pawnId = displacement.TargetPawnId;
  Position from = displacement.From, to = displacement.To;
  base::LogInfo(base::Format("Displacement: {0} from {1} to {2}", pawnId, from.ToString(), to.ToString()));
  // The order of the conditions matters: the jump animation is started only for a pawn that really
  // moves, and only with a board. If it doesn't play, the pawn may show a hit instead.
  bool jumps =
      from != to && _stage.board() && _stage.board()->animations().PlayPawnStateAnimation(pawnId, PawnStateAnim::Jump);
  if (!jumps) _hits.PlayHitIfEnemy(displacement.CasterId, pawnId);

  const SpellSO* spell = SpellOf(displacement.SpellId);
  PlayHitSound(spell, &ui::Sounds::displacement);

  // A displacement that leads nowhere ends here, after hit and sound, without taking up the
  // duration.
  if (from == to) co_return;
  // Must come before the lookup below, so that a hidden pawn can get an object at its starting
  // tile and be seen sliding.
  SpawnHiddenPawn(_stage, pawnId, from);
  Object* pawn = _stage.PawnObject(pawnId);
  if (!pawn) {
    // Waits as long as the slide would have taken, so that whatever follows keeps its timing.
    co_await Seconds(duration);
    co_return;
  }
  Vec3 start = _stage.PlaceOf(from), end = _stage.PlaceOf(to);
  // Sets the pawn on its starting tile, wherever its object stood, before the visuals are spawned
  // at its position.
  pawn->transform().SetPosition(start);
  GrabFollow visuals = SpawnGrabFollowVisuals(spell, displacement);
  Ref<engine::AudioSource> loop;
  if (spell)
    loop = ui::SoundManager::Instance().AttachLoop(pawn, spell->grabFollowLoopSound, spell->grabFollowLoopVolume,
                                                   spell->grabFollowLoopIsVoice);
  Sort(pawnId, from, visuals);
  // The lambda is mutable because it keeps the last known tile between steps. Sorting is repeated
  // only when the tile changes; if TileOf has no answer, the last one stays.
  co_await Animate(pawn, duration, [=, this, tile = from](Object& moved, float k) mutable {
    moved.transform().SetPosition(start + (end - start) * k);
    Position under = _stage.TileOf(pawnId).value_or(tile);
    if (std::exchange(tile, under) != under) Sort(pawnId, under, visuals);
  });
  Land(_stage, pawnId, to);
  // Sorts for the goal in any case, even if no step of the slide noticed the last change of tile.
  Sort(pawnId, to, visuals);
  // The loop was attached to the pawn, which lives on, so the sound has to be taken off
  // explicitly.
  engine::Remove(loop);
  if (spell)
    ui::SoundManager::Instance().PlaySound(spell->grabFollowEndSound, spell->grabFollowEndVolume,
                                           spell->grabFollowEndIsVoice);
}

// They belong to the pawn's object and so move with it.
Displacements::GrabFollow Displacements::SpawnGrabFollowVisuals(const SpellSO* spell,
                                                                const DisplacementEvent& displacement) {
  // The caller must have made sure that the pawn has an object, since it is used below without a
  // check. With no visuals for the phase the list stays empty, and Sort then handles the pawn
  // alone.
  GrabFollow made;
  Name pawnId = displacement.TargetPawnId;
  FacingDirection facing = ComputeFacingDirection(displacement.From, displacement.To);
  for (const content::SpellVisual* visual : VisualsOf(spell, SpellPhase::GrabFollow)) {
    // A visual with nothing for this direction is skipped before its sound is played.
    if (!visual->Get(facing)) continue;
    ui::SoundManager::Instance().PlayVisualSound(*visual);
    Object* pawn = _stage.PawnObject(pawnId);
    Object* instance = _stage.ReplayInstantiate(content::Load(visual->Get(facing)), pawn->transform().Position());
    if (!instance) continue;
    // Parent first, then a local position of zero, which puts the visual exactly on the pawn.
    instance->SetParent(pawn);
    instance->transform().SetLocalPosition({});
    ApplyVisualTint(*instance, visual->tint);
    content::SpellVisualPlane plane = visual->GetPlane(facing);
    // A foreground visual would lie over the pawn's effect display, which is ducked for as long as
    // the visual lasts.
    if (plane == content::SpellVisualPlane::Foreground)
      _stage.board()->effects().DuckEffectDisplayForPawn(pawnId, visual->duration);
    // Ends after its own duration, or earlier if the stage cleans up first.
    _stage.TrackForCleanup(*instance);
    engine::DestroyAfter(instance, visual->duration);
    // Computed from a base of 0, so it is an offset: with an offset of 5 on a tile of order 40,
    // Sort gives 45.
    made.push_back({*instance, ComputeVisualSortingOrder(0, plane)});
  }
  return made;
}

void Displacements::Sort(Name pawnId, Position tile, const GrabFollow& visuals) const {
  _stage.board()->pawns().UpdatePawnSortingOrder(pawnId, tile);
  for (const GrabFollowVfx& visual : visuals)
    SetRenderersOrder(visual.instance.Get(), _stage.OrderAt(tile) + visual.order);
}

// --- two pawns that change places: they glide, or vanish and appear ---------------------------------------------

Sequence Displacements::PlaySwapEvent(SwapEvent swap) {
  constexpr float secondsWithoutSpell = 0.4f;
  base::LogInfo("Swap: " + swap.CasterId.String() + " <-> " + swap.TargetPawnId.String());
  const SpellSO* spell = SpellOf(swap.SpellId);
  // Without a spell the swap is a glide of 0.4 seconds.
  if (spell && spell->swapAnimationType == content::SwapAnimationType::Teleport) co_await PlaySwapTeleport(swap, spell);
  else co_await PlaySwapLerp(swap, spell ? spell->swapLerpDuration : secondsWithoutSpell);
  if (spell && spell->postAnimationDelay > 0) co_await Seconds(spell->postAnimationDelay);
}

Sequence Displacements::PlaySwapLerp(SwapEvent swap, float seconds) {
  Object *caster = _stage.PawnObject(swap.CasterId), *target = _stage.PawnObject(swap.TargetPawnId);
  // A glide needs both objects, as each supplies the other's goal; otherwise only the time passes.
  if (!caster || !target) {
    co_await Seconds(seconds);
    co_return;
  }
  Vec3 casterStart = caster->transform().Position(), targetStart = target->transform().Position();
  // One glide is started and the other awaited, so they run together. Waiting for the handle as
  // well makes sure that both have ended before either pawn lands.
  auto there = _stage.Start(Glide(caster, casterStart, targetStart, seconds, &Ease::OutCubic));
  co_await Glide(target, targetStart, casterStart, seconds, &Ease::OutCubic);
  co_await there;
  Land(_stage, swap.CasterId, swap.CasterTo);
  Land(_stage, swap.TargetPawnId, swap.TargetTo);
}

Sequence Displacements::PlaySwapTeleport(SwapEvent swap, const SpellSO* spell) {
  // Held as Ref because both are used again after waits that span many frames.
  Ref<Object> caster = _stage.PawnObject(swap.CasterId), target = _stage.PawnObject(swap.TargetPawnId);
  if (!caster && !target) {  // one of them may be hidden
    co_await Seconds(0.5);
    co_return;
  }
  const SpellSO& s = *spell;
  ShowAtBoth(spell, SpellPhase::SwapCast, SpellPhase::Cast, swap.CasterFrom, swap.TargetFrom, swap);
  // The latest end of the three decides: with ends at 0.4, 0.5 and 0.8 seconds, the phase lasts
  // 0.8 and both pawns are gone well before the change of places.
  float vanishing = std::max({s.swapFadeOutCasterDelay + s.swapFadeOutCasterDuration,
                              s.swapFadeOutTargetDelay + s.swapFadeOutTargetDuration,
                              s.swapCastVisualDelay + s.swapCastVisualDuration});
  co_await engine::Tween(vanishing, [&](float k) {
    // Turns progress back into seconds, so that each pawn can follow its own delay and duration
    // within the shared tween.
    float time = k * vanishing;
    SetPawnAlpha(caster.Get(), 1 - Ease::K(time, s.swapFadeOutCasterDelay, s.swapFadeOutCasterDuration));
    SetPawnAlpha(target.Get(), 1 - Ease::K(time, s.swapFadeOutTargetDelay, s.swapFadeOutTargetDuration));
  });

  // The pawns change tiles between the two tweens, when both have faded out, so the jump itself
  // isn't seen.
  Land(_stage, swap.CasterId, swap.CasterTo);
  Land(_stage, swap.TargetPawnId, swap.TargetTo);

  ShowAtBoth(spell, SpellPhase::SwapImpact, SpellPhase::Impact, swap.CasterTo, swap.TargetTo, swap);
  float appearing = std::max({s.swapFadeInCasterDelay + s.swapFadeInCasterDuration,
                              s.swapFadeInTargetDelay + s.swapFadeInTargetDuration,
                              s.swapImpactVisualDelay + s.swapImpactVisualDuration});
  co_await engine::Tween(appearing, [&](float k) {
    float time = k * appearing;
    SetPawnAlpha(caster.Get(), Ease::K(time, s.swapFadeInCasterDelay, s.swapFadeInCasterDuration));
    SetPawnAlpha(target.Get(), Ease::K(time, s.swapFadeInTargetDelay, s.swapFadeInTargetDuration));
  });
  // Makes both fully opaque whatever the last step of the tween left.
  SetPawnAlpha(caster.Get(), 1);
  SetPawnAlpha(target.Get(), 1);
}

// Both look at where the other one came from.
void Displacements::ShowAtBoth(const SpellSO* spell, SpellPhase phase, SpellPhase otherwise, Position casterTile,
                               Position targetTile, const SwapEvent& swap) {
  // A spell without visuals for the swap phase shows those of its ordinary cast or impact instead.
  if (VisualsOf(spell, phase).empty()) phase = otherwise;
  _visuals.Show(spell, phase, casterTile, ComputeFacingDirection(swap.CasterFrom, swap.TargetFrom));
  _visuals.Show(spell, phase, targetTile, ComputeFacingDirection(swap.TargetFrom, swap.CasterFrom));
}

}  // namespace match::playback
