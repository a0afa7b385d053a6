/*
 * Shows energy changing hands: orbs that drop and are collected, thefts, and the numbers that fly
 * over the screen. Orbs come from two places, those the board keeps by tile and those spawned
 * here, which are listed in _spawnedOrbs until DestroySpawnedOrbs clears them. The paths for gains
 * end in SpawnFloatingEnergyTextFromOrb, which flies a number from a place on the board to the
 * player's counter or boat. If a camera, canvas or target is missing, that number is left out and
 * the rest goes on.
 */
#include "match/playback/effects/energy.h"

#include "base/log.h"
#include "base/maths.h"
#include "base/text.h"
#include "content/spells/spell_so.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/energy_orbs.h"
#include "match/board/parts/orb_controller.h"
#include "match/playback/directions.h"
#include "match/playback/motion.h"
#include "match/playback/spells/visual_spawner.h"
#include "match/playback/surroundings.h"
#include "ui/motion/ease.h"
#include "ui/notice/on_screen.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {

using engine::Seconds;

// --- orbs -------------------------------------------------------------------------------------------------------

void Energy::PlayEnergyCollectedFeedback(const core::EnergyCollectedEvent& collected) {
  constexpr float afterCollecting = 0.2f;
  base::LogInfo(base::Format("{0} collected {1} energy", collected.PawnId, collected.Amount));
  ui::SoundManager::Sfx(&ui::Sounds::orbCollect);
  if (!_stage.board()) return;
  Vec3 place = _stage.PlaceOf(collected.Position);
  OrbController* orb = _stage.board()->orbs().GetOrbControllerAt(collected.Position);
  // The board's own orb has precedence; a spawned one is looked for by its place if the tile has
  // none.
  OrbController* dropped = orb ? nullptr : FindSpawnedOrb(place);
  float seconds = 0;
  if (orb) {
    seconds = orb->PlayCollectAnimation();
    // A board orb is taken off through the board, which keeps it by tile, while a dropped one is
    // simply destroyed. Both wait until the collecting animation is over.
    _stage.Start(RemoveOrbAfterDelay(collected.Position, seconds + afterCollecting));
  } else if (dropped) {
    seconds = dropped->PlayCollectAnimation();
    engine::DestroyAfter(dropped, seconds + afterCollecting);
  }
  // The number leaves when the orb's animation ends, or at once if no orb was found.
  _stage.Start(
      SpawnFloatingEnergyTextDelayed(place, collected.Amount, orb ? orb : dropped, seconds, collected.PlayerId));
}

// Spawned orbs are not kept by tile, so the search goes by distance. Entries whose orb has since
// been destroyed are passed over.
OrbController* Energy::FindSpawnedOrb(Vec3 place) const {
  constexpr float near = 0.5f;
  for (Ref<Object> orb : _spawnedOrbs)
    if (orb && (orb->transform().Position() - place).Flat().Length() < near)
      if (auto* controller = orb->Get<OrbController>()) return controller;
  return nullptr;
}

Sequence Energy::RemoveOrbAfterDelay(Position tile, float delay) {
  co_await Seconds(delay);
  // The board may have gone during the wait.
  if (_stage.board()) _stage.board()->orbs().RemoveOrbAt(tile);
}

// Adds to the orb on the tile or spawns a new one, and returns the orb with the seconds its
// appearance takes. With no board, no prefab to spawn or an amount below 1 there is nothing to
// show, and the result is empty.
Energy::Dropped Energy::DropOrb(Position tile, int amount) {
  constexpr float counting = 0.5f, appearing = 0.8f;
  constexpr int beforePawns = 2;
  if (!_stage.board() || amount < 1) return {};
  OrbController* lying = _stage.board()->orbs().GetOrbControllerAt(tile);
  // An orb already being collected is about to be removed, so energy added to it would vanish with
  // it; a new orb is spawned instead. Otherwise a lying orb of 2 that gets 3 more counts up to 5.
  if (lying && !lying->IsCollecting()) {
    lying->ConvertToDeadOrb();
    lying->AnimateValueIncrease(lying->BaseAmount() + amount, counting);
    return {lying, counting};
  }
  Object* orb = _stage.settings.orbeVFXPrefab ? engine::Spawn(_stage.settings.orbeVFXPrefab, _stage.board()) : nullptr;
  if (!orb) return {};
  orb->transform().SetPosition(_stage.PlaceOf(tile));
  SortOrb(*orb, _stage.OrderAt(tile) + beforePawns);
  // Listed before the controller is looked up, so that an orb without one is cleaned up too.
  _spawnedOrbs.push_back(orb);
  auto* controller = orb->Get<OrbController>();
  if (controller) controller->Initialize(true, amount, true);
  return {controller, appearing};
}

void Energy::DestroySpawnedOrbs() {
  // The list is emptied as it is taken, so a second call finds nothing to destroy.
  for (Ref<Object> orb : std::exchange(_spawnedOrbs, {})) engine::Destroy(orb);
}

Sequence Energy::PlayDuelEnergyOrb(core::DuelEvent duel, Position tile) {
  constexpr float afterDeath = 0.5f;
  // Checked before the pause, so that a duel without an orb costs no time and makes no sound.
  // CollectDuelEnergyOrb checks again, as the board may have gone meanwhile.
  if (!IsOrbSeen(duel)) co_return;
  co_await Seconds(afterDeath);
  ui::SoundManager::Sfx(&ui::Sounds::orbSpawn);
  co_await CollectDuelEnergyOrb(duel, tile);
}

bool Energy::IsOrbSeen(const core::DuelEvent& duel) const {
  // If both pawns died, no one is left to collect.
  return !duel.BothDied && duel.EnergyDropAmount > 0 && _stage.settings.orbeVFXPrefab && _stage.board();
}

Sequence Energy::CollectDuelEnergyOrb(core::DuelEvent duel, Position tile) {
  constexpr float afterCollecting = 0.3f;
  if (!IsOrbSeen(duel)) co_return;
  Dropped dropped = DropOrb(tile, duel.EnergyDropAmount);
  co_await Seconds(dropped.seconds);
  if (dropped.orb) co_await Seconds(dropped.orb->PlayCollectAnimation());
  // A winner who is not the first pawn is taken to be the second.
  Name collector = duel.WinnerId == duel.Pawn1Id ? duel.Pawn1PlayerId : duel.Pawn2PlayerId;
  _stage.Start(SpawnFloatingEnergyTextFromOrb(_stage.PlaceOf(tile), DuelLootCollected(duel), dropped.orb, collector));
  // The flying number takes its colour and font from the orb, so the orb is kept for a moment
  // after the number has started.
  engine::DestroyAfter(dropped.orb, afterCollecting);
}

int DuelLootCollected(const core::DuelEvent& duel) {
  // An amount of 0 collected falls back on what was dropped: 0 collected of 3 dropped shows 3.
  return duel.EnergyCollectedAmount > 0 ? duel.EnergyCollectedAmount : duel.EnergyDropAmount;
}

// --- theft ------------------------------------------------------------------------------------------------------

Sequence Energy::PlayEnergyStealFeedback(core::EnergyStealEvent steal, int loot) {
  // The loot is the thief's sum for the turn, passed with one of his thefts and 0 with the others.
  // The amount lost is shown for each victim, whatever the loot.
  constexpr float untilStolen = 3;
  base::LogInfo(base::Format("Energy steal: {0} stole {1} energy from {2}", steal.SourcePawnId, steal.Amount,
                             steal.TargetPawnId));
  ui::SoundManager::Sfx(&ui::Sounds::energySteal);
  if (!_stage.board()) co_return;
  _visuals.Show(SpellOf(steal.SpellId), content::SpellPhase::HitOnPawn, steal.TargetPosition,
                ComputeFacingDirection(steal.TargetPosition, steal.SourcePosition));
  co_await Seconds(untilStolen);
  const Pawn* thief = _stage.FindPawn(steal.SourcePawnId);  // a shadow steals as soon as it is there
  // A thief without a position gets no flying gain, but the victim's loss still appears below.
  if (loot > 0 && !steal.SourcePosition.IsNone())
    _stage.Start(SpawnFloatingEnergyTextFromOrb(_stage.PlaceOf(steal.SourcePosition), loot, nullptr,
                                                thief ? thief->PlayerId : Name()));
  _stage.Start(SpawnFloatingStealText(_stage.PlaceOf(steal.TargetPosition), steal.Amount));
}

// --- flying numbers, in pixels of the screen --------------------------------------------------------------------

std::optional<Vec2> Energy::OnScreen(Vec3 place) const {
  auto* camera = engine::Camera::Main(_stage.world());
  if (!camera) return std::nullopt;
  return camera->WorldToScreen(place.Flat());
}

// The local player's numbers fly to the counter's own target, or to the panel from the settings if
// there is none. Other players' numbers fly to their boat. The panel is already on the screen,
// while the boat stands in the world and has to go through the camera.
std::optional<Vec2> Energy::TargetOf(Name playerId) const {
  if (playerId == _stage.match().LocalPlayerId()) {
    auto* counter = _stage.world().Find<EnergyCounter>();
    Object* target = counter ? counter->EnergyFlyTarget() : nullptr;
    if (!target) target = _stage.settings.energyPanelTarget.Get();
    if (!target) return std::nullopt;
    return ui::OnScreen(*target).Center();
  }
  auto* boats = _stage.world().Find<BoatsInMatch>();
  Object* boat = boats ? boats->GetBoatAnchorForPlayer(playerId) : nullptr;
  return boat ? OnScreen(boat->transform().Position()) : std::nullopt;
}

Object* Energy::MakeText(std::string_view name, std::string_view text, Color color, Vec2 pixel) const {
  constexpr float longest = 3;  // whatever becomes of its sequence
  engine::Part canvas = _stage.settings.hudCanvas;
  // The counter's canvas stands in when the settings name none; the world is searched in that case
  // alone.
  if (auto* counter = canvas ? nullptr : _stage.world().Find<EnergyCounter>()) canvas = engine::CanvasOf(counter);
  Object* made = canvas ? engine::Spawn("match/floating_energy", canvas) : nullptr;
  if (!made) return nullptr;
  made->Rename(name);
  made->transform().SetPosition(pixel);
  engine::SetText(made->Get<engine::Text>(), text);
  engine::SetColor(made->Get<engine::Text>(), color);
  // Two safeguards beside the sequence that moves the text: it expires by itself, and the stage
  // can clear it away.
  engine::DestroyAfter(made, longest);
  _stage.TrackForCleanup(*made);
  return made;
}

Sequence Energy::SpawnFloatingEnergyTextDelayed(Vec3 place, int amount, Ref<OrbController> orb, float delay,
                                                Name playerId) {
  // The orb may be destroyed during the wait; the number then flies in the plain colour.
  if (delay > 0) co_await Seconds(delay);
  co_await SpawnFloatingEnergyTextFromOrb(place, amount, orb, playerId);
}

Sequence Energy::SpawnFloatingEnergyTextFromOrb(Vec3 place, int amount, Ref<OrbController> orb, Name playerId) {
  constexpr Color plain{1, 0.85f, 0.2f};
  constexpr float sizeAtStart = 1.2f, sizeAtEnd = 0.6f, fadesFrom = 0.7f;
  // Both ends are fixed here in pixels, so the number does not follow a camera that moves during
  // the flight.
  std::optional<Vec2> from = OnScreen(place), to = TargetOf(playerId);
  if (!from || !to) co_return;
  Ref<Object> text =
      MakeText("FloatingEnergyText", "+" + std::to_string(amount), orb ? orb->TextColor().WithAlpha(1) : plain, *from);
  if (!text) co_return;
  if (orb && orb->TextFont()) text->Get<engine::Text>()->font = orb->TextFont();
  bool isNews = !_stage.isReplay && !_stage.isCancelled;  // else the number has it already
  // What the turn costs is known to the player alone: a watcher's number would climb, and fall again.
  bool counts = isNews && !_stage.match().IsLiveSpectator() && playerId == _stage.match().LocalPlayerId();
  auto* counter = counts ? _stage.world().Find<EnergyCounter>() : nullptr;
  // The counter is told of the gain while it is still in the air, and adds it when the number
  // arrives.
  if (counter) counter->RegisterPendingEnergyOrbText(*text);

  // Place and size follow the eased way, fast at first: at half time the way is 0.875 and the
  // scale has dropped from 1.2 to 0.675. Fading goes by plain time instead and sets in at 0.7.
  co_await Animate(text, _stage.settings.floatingTextFlyDuration, [=](Object& flying, float k) {
    float way = ui::Ease::OutCubic(k);
    flying.transform().SetPosition(*from + (*to - *from) * way);
    flying.transform().SetLocalScale(base::Lerp(sizeAtStart, sizeAtEnd, way));
    engine::SetAlpha(flying.Get<engine::Text>(), 1 - ui::Ease::K(k, fadesFrom, 1 - fadesFrom));
  });
  // Looked up again, because the counter found before the flight may no longer exist.
  if (auto* arrived = counts ? _stage.world().Find<EnergyCounter>() : nullptr) arrived->AnimateEnergyGain(amount);
  engine::Destroy(text);
}

Sequence Energy::SpawnFloatingStealText(Vec3 place, int amount) {
  constexpr float seconds = 1.5f, height = 60;
  std::optional<Vec2> from = OnScreen(place);
  if (!from) co_return;
  Ref<Object> text = MakeText("FloatingStealText", "-" + std::to_string(amount), {1, 0.3f, 0.3f}, *from);
  if (!text) co_return;
  Vec3 start = text->transform().LocalPosition();
  // Rises in the canvas's local units and fades evenly: at half time it is 30 higher and half
  // transparent.
  co_await Animate(text, seconds, [=](Object& rising, float k) {
    rising.transform().SetLocalPosition(start + Vec3{0, height * k, 0});
    engine::SetAlpha(rising.Get<engine::Text>(), 1 - k);
  });
  engine::Destroy(text);
}

}  // namespace match::playback
