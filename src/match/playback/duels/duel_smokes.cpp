/*
 * Keeps at most one smoke for a tile, each with one hold on the shared smoke loop. Spawning
 * acquires the loop and lifting releases it, so the two must stay paired.
 */
#include "match/playback/duels/duel_smokes.h"

#include "content/catalogues.h"
#include "match/board/pawns/pawn_maker.h"
#include "ui/sound/sound_manager.h"

namespace match::playback {

constexpr int overDuels = 200;

void DuelSmokes::SpawnPreDuelSmokes(const std::vector<core::DuelEvent>& duels) {
  for (const core::DuelEvent& duel : duels) SpawnSmokeAtPosition(duel.Position);
}

void DuelSmokes::SpawnSmokeAtPosition(Position tile) {
  if (!_stage.board() || std::ranges::find(_preDuelSmokes, tile, &Smoke::tile) != _preDuelSmokes.end()) return;
  Object* smoke = _stage.ReplayInstantiate(_stage.settings.smokePreDuelPrefab, _stage.PlaceOf(tile));
  // Returning before the loop is acquired keeps the holds equal to the entries.
  if (!smoke) return;
  SetRenderersOrder(smoke, _stage.OrderAt(tile) + overDuels);
  _preDuelSmokes.push_back({tile, smoke});
  ui::SoundManager::Instance().AcquireLoop(content::Get().sounds.duelSmoke);
}

void DuelSmokes::LiftSmokeAt(Position tile) {
  auto smoke = std::ranges::find(_preDuelSmokes, tile, &Smoke::tile);
  if (smoke == _preDuelSmokes.end()) return;
  // The entry is erased only after its object has been used, as erasing ends the iterator.
  engine::Destroy(smoke->object);
  _preDuelSmokes.erase(smoke);
  ui::SoundManager::Instance().ReleaseLoop(content::Get().sounds.duelSmoke);
}

// Each pass removes an entry through LiftSmokeAt, so the loop sound is released as often as it was
// acquired.
void DuelSmokes::CleanupPreDuelSmokes() {
  while (!_preDuelSmokes.empty()) LiftSmokeAt(_preDuelSmokes.back().tile);
}

}  // namespace match::playback
