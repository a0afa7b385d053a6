/*
 * Enemies pass through a queue between being made and standing on the board. StartNextWave fills
 * it with the wave that CurrentWave points to, and SpawnPending empties it from the front as far
 * as tiles are free, so a crowded board delays enemies but loses none. MakeEnemy writes the pawn
 * id into each enemy's own id; buffs, the check for unique kinds and the sign that the boss has
 * come all look for it there.
 */
#include "content/tower_defence/tower_defence_manager.h"

#include "base/log.h"
#include "base/text.h"
#include "core/td/td_multiplayer_resolver.h"

namespace content {
namespace {

bool IsOfKind(const core::Pawn& pawn, base::Name pawnId) {
  return pawn.Id.Text().find(pawnId.Text()) != std::string::npos;
}

}  // namespace

// --- waves ----------------------------------------------------------------------------------------------

std::vector<core::Pawn> TowerDefenseManager::GenerateWave(int waveNumber, const core::GameState& state) {
  // Waves count from 0. One past the script, or with an empty list, is bought at random; a list
  // with nothing but empty links still counts as scripted and brings nobody.
  if (waveNumber >= std::ssize(_config.ScriptedWaves) || _config.ScriptedWaves[waveNumber].enemies.empty())
    return GenerateRandomWave(waveNumber, state);
  std::vector<core::Pawn> wave;
  // A scripted wave pays no budget and doesn't ask whether a unique kind is already there.
  for (const PawnSO* kind : _config.ScriptedWaves[waveNumber].enemies)
    if (kind) wave.push_back(MakeEnemy(*kind));
  return wave;
}

std::vector<core::Pawn> TowerDefenseManager::GenerateRandomWave(int waveNumber, const core::GameState& state) {
  std::vector<core::Pawn> wave;
  std::vector<const TDPawnEntry*> offers;
  // A cost of 0 has to be kept out: it would not lower the budget, and the loop below would not
  // end.
  for (const TDPawnEntry& entry : _config.EnemyPool)
    if (entry.pawnSO && entry.waveCost > 0 && !IsTaken(*entry.pawnSO, state)) offers.push_back(&entry);
  // With a start of 3 and an increment of 2, wave 2 has 7 to spend. Offers at 5 and 2 may give the
  // 5 first, then the 2, and then nothing is affordable.
  for (int budget = GetWaveBudget(waveNumber);;) {
    std::erase_if(offers, [budget](const TDPawnEntry* entry) { return entry->waveCost > budget; });
    if (offers.empty()) return wave;
    // This refers to the entry in the config, not to the list of offers, so it stays valid when
    // offers are erased below.
    const TDPawnEntry& bought = *_random.Pick(offers);
    budget -= bought.waveCost;
    wave.push_back(MakeEnemy(*bought.pawnSO));
    if (bought.unique)
      std::erase_if(offers,
                    [&bought](const TDPawnEntry* entry) { return entry->pawnSO->pawnId == bought.pawnSO->pawnId; });
  }
}

// One entry marked unique makes the whole kind unique, even if the pool lists it again without the
// mark.
bool TowerDefenseManager::IsTaken(const PawnSO& kind, const core::GameState& state) const {
  if (std::ranges::none_of(_config.EnemyPool, [&kind](const TDPawnEntry& entry) {
        return entry.unique && entry.pawnSO && entry.pawnSO->pawnId == kind.pawnId;
      }))
    return false;
  auto isOne = [&kind](const core::Pawn& pawn) { return IsOfKind(pawn, kind.pawnId); };
  for (const core::Pawn& pawn : state.GetPlayerPawns(_enemyPlayerId))
    if (isOne(pawn)) return true;
  // Those still waiting count too, or a second one could be bought while the first has no tile.
  return std::ranges::any_of(_queue, isOne);
}

core::Pawn TowerDefenseManager::MakeEnemy(const PawnSO& kind) {
  core::Pawn pawn = kind.ToPawnModel(_enemyPlayerId, {0, 0});
  // The counter runs on through all waves, so two enemies of one kind never share an id.
  pawn.Id = base::Format("{0}_{1}_{2}", _enemyPlayerId, kind.pawnId, ++_pawnCounter);
  pawn.TeamId = 1;
  // The buffs come after the id is set, since they find their targets by it.
  ApplyEnemyBuffs(pawn);
  return pawn;
}

void TowerDefenseManager::ApplyEnemyBuffs(core::Pawn& pawn) const {
  for (const TDEnemyBuff& buff : _config.EnemyBuffs) {
    if (pawn.Id.Text().find(buff.targetPawnId) == std::string::npos) continue;
    pawn.StatusEffects.push_back({.Type = buff.type, .Value = buff.value, .RemainingTurns = buff.remainingTurns});
    // The status effect alone doesn't fill the pawn's own shield value, so it is raised here as
    // well.
    if (buff.type == core::StatusEffectType::Shield) pawn.Shield += buff.value;
  }
}

// --- their coming ---------------------------------------------------------------------------------------

void TowerDefenseManager::StartNextWave(const core::GameState& state, std::string_view logPattern) {
  std::vector<core::Pawn> wave = GenerateWave(CurrentWave, state);
  // The budget is read for the wave just made, and then the number moves on; the log therefore
  // counts waves from 1.
  int budget = GetWaveBudget(CurrentWave++);
  TurnsSinceLastWave = 0;
  _queue.insert(_queue.end(), wave.begin(), wave.end());
  base::LogInfo(base::Format(logPattern, wave.size(), budget, CurrentWave));
}

void TowerDefenseManager::SpawnInitialWave(core::GameState& state) {
  StartNextWave(state, "[TD] Initial wave generated: {0} enemies (budget {1})");
  SpawnPending(state);
}

void TowerDefenseManager::OnTurnResolved(const core::GameState& state) {
  // With an interval of 5 a wave is queued at every fifth resolved turn. It gets onto the board
  // only with the next SpawnPending.
  if (++TurnsSinceLastWave >= _config.WavesInterval)
    StartNextWave(state, "[TD] Wave {2} generated: {0} enemies (budget {1})");
}

std::vector<core::Pawn> TowerDefenseManager::SpawnPending(core::GameState& state) {
  std::vector<core::Pawn> placed;
  if (_queue.empty()) return placed;
  std::vector<core::Position> tiles = GetAvailableSpawnPositions(state);
  if (tiles.empty())
    base::LogInfo(base::Format("[TD] No spawn positions available, {0} enemies waiting in queue.", _queue.size()));
  // The tiles are shuffled and the queue is not: places are random, but those who have waited
  // longest come first.
  _random.Shuffle(tiles);
  for (core::Position tile : tiles) {
    if (_queue.empty()) return placed;
    core::Pawn pawn = std::move(_queue.front());
    _queue.pop_front();
    pawn.Position = tile;
    // Once set, this stays set after the boss is gone, which is what lets CheckTDLevelWin tell a
    // dead boss from one still to come.
    _hasBossSpawned |= _config.BossPawnId && IsOfKind(pawn, _config.BossPawnId);
    base::LogInfo(base::Format("[TD] Spawned {0} ({1}) at ({2},{3})", pawn.Id, pawn.Name, tile.X, tile.Y));
    state.Pawns.push_back(pawn);
    placed.push_back(std::move(pawn));
  }
  if (!placed.empty() && !_queue.empty())
    base::LogInfo(base::Format("[TD] {0} enemies still in queue (overflow).", _queue.size()));
  return placed;
}

std::vector<core::Position> TowerDefenseManager::GetAvailableSpawnPositions(const core::GameState& state) {
  if (!state.Map) return core::TDMultiplayerResolver::GetDefaultSpawnPositions(state);
  std::vector<core::Position> tiles;
  // A tile shared by two starts is taken once, or two enemies could be put on it.
  auto add = [&](const core::SpawnPoint& spawn) {
    if (!state.GetPawnAt(spawn.Position) && std::ranges::find(tiles, spawn.Position) == tiles.end())
      tiles.push_back(spawn.Position);
  };
  for (int team = 1; team < 4; ++team) {
    if (auto king = state.Map->GetKingSpawn(team)) add(*king);
    std::ranges::for_each(state.Map->GetPawnSpawns(team), add);
  }
  return tiles;
}

}  // namespace content
