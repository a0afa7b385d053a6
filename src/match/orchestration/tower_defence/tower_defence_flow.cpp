/*
 * Runs solo tower defence from the start of a level or free game to its outcome. StartTDLevel
 * turns a course level into a team and a config and passes them to StartTowerDefense, which sets
 * up the board and the wave manager; the first wave comes separately through SpawnInitialTDWave. A
 * turn is then resolved, played back and judged by Decide, and only an undecided game goes on to
 * PrepareNextTurn. Whether a course is set separates the two kinds of game, so Forget must clear
 * it before a free one.
 */
#include "match/orchestration/tower_defence/tower_defence_flow.h"

#include "account/cognito_auth_service.h"
#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/online/received_state.h"
#include "match/orchestration/preloading.h"
#include "match/orchestration/progress/td_progress.h"
#include "match/orchestration/tower_defence/cosmetic_correction.h"
#include "match/orchestration/tower_defence/destroyed_tiles.h"
#include "match/orchestration/turns/resolution_speed.h"
#include "match/orchestration/turns/turn_playback.h"
#include "net/network_manager.h"
#include "net/social/telemetry.h"
#include "ui/sound/sound_manager.h"

namespace match {

using base::Format;

namespace {

// The waves belong to a player id of their own, so pool, spawns and enemy plans all use "player2".
const Name playerId = "player1", enemyId = "player2";

// The board looks them up among the champions.
void RegisterEnemies(const content::TDConfig& config) {
  // Scripted waves are registered too, because they can name a type that isn't in the pool.
  content::PawnDatabase& pawns = content::Get().pawns;
  for (const content::TDPawnEntry& entry : config.EnemyPool) pawns.Register(entry.pawnSO);
  for (const content::TDWaveOverride& wave : config.ScriptedWaves)
    for (const content::PawnSO* enemy : wave.enemies) pawns.Register(enemy);
}

std::string Describe(TDLevelOutcome outcome, const TDLevelSO& level, TDDifficulty difficulty, int turn) {
  if (outcome == TDLevelOutcome::Win)
    return Format("[TD] Level WIN: '{0}' ({1}) at turn {2}", level.levelId, base::NameOf(difficulty), turn);
  if (outcome == TDLevelOutcome::Draw)
    return Format("[TD] Level DRAW: '{0}' — boss killed but king died the same turn", level.levelId);
  return Format("[TD] Level LOSE: '{0}' — king dead", level.levelId);
}

}  // namespace

// --- the start --------------------------------------------------------------------------------------------------

void TowerDefenseFlow::StartTDLevel(const TDCourseSO& course, int index, TDDifficulty difficulty) {
  if (course.levels.empty()) return base::LogError("[TD] StartTDLevel: course is null or empty");
  _course = &course;
  // With 5 levels an index of 9 becomes 4 and -1 becomes 0, so the level read next exists.
  CurrentTDLevelIndex = std::clamp(index, 0, TDLevelCount() - 1);
  const TDLevelSO& level = *CurrentTDLevel();
  // A difficulty the player hasn't reached on this level is lowered before the settings are worked
  // out from it.
  CurrentTDDifficulty =
      content::ClampTDDifficulty(difficulty, TDProgress().GetTDLevelMaxDifficulty(level.levelId.Text()));
  // Without this, PlayOn could take the win of an earlier level for a win of this one.
  LastTDOutcome = TDLevelOutcome::None;
  content::TDLevelSettings settings = content::SettingsOf(level, CurrentTDDifficulty);
  if (_match.mapManager && level.mapData) _match.mapManager->LoadMap(*level.mapData);
  // The boss comes from the level itself and not from the config, so RegisterEnemies can't be
  // relied on to cover it.
  content::Get().pawns.Register(level.bossPawnSO);
  StartTowerDefense(
      content::CreateTDPlayerTeam(level, content::Get().pawns, settings.energyCostMultiplier, SavedKingSkinId()),
      std::move(settings.config));
  OnTDLevelStarted.Raise();
  base::LogInfo(
      Format("[TD] Level started: '{0}' ({1}/{2}), win={3}, difficulty={4}, costMult={5:0.##}, budgetMult={6:0.##}",
             level.levelId, CurrentTDLevelIndex + 1, TDLevelCount(), base::NameOf(level.winCondition),
             base::NameOf(CurrentTDDifficulty), settings.energyCostMultiplier, settings.waveBudgetMultiplier));
}

void TowerDefenseFlow::PlayOn() {
  // After a loss or draw the same level starts again at the same difficulty; only a win moves on.
  // A course must be set.
  Progression next{TDProgressionKind::None, CurrentTDLevelIndex, CurrentTDDifficulty};
  if (LastTDOutcome == TDLevelOutcome::Win) next = GetTDWinProgression();
  StartTDLevel(*_course, next.levelIndex, next.difficulty);
}

void TowerDefenseFlow::StartTowerDefense(std::vector<Pawn> playerPawns, content::TDConfig config) {
  TurnHistoryManager::ClearInScene();
  _match.localPlayerId = playerId;
  _match.TakeEquippedCompanions();
  _match.Run(*this);
  net::NetworkManager::Instance().telemetry.SendTrackEvent("td_solo");
  const std::string& name = account::CognitoAuthService::Username();
  GameState state = content::NewTDBoard(_match.mapManager ? _match.mapManager->CurrentMap() : nullptr,
                                        std::move(playerPawns), name.empty() ? "Player" : name, config.EnergyStart);
  RestorePawnSkins(state, _match);
  _match.mirror = {.BoardWidth = state.BoardWidth, .BoardHeight = state.BoardHeight};
  // Has to run before the config is moved into the wave manager, and before the board is drawn.
  RegisterEnemies(config);
  _match.SetCurrentState(std::move(state));
  _manager.emplace(std::move(config), enemyId);
  _match.PlanOffline();
  PreloadMatch(_match);
  _match.DrawBoard();
  const GameState& board = *_match.CurrentState();
  base::LogInfo(Format("Tower Defense started - Map: {0} ({1}x{2}), MapDef: {3}, Player pawns: {4}, State.Map: {3}",
                       board.MapId, board.BoardWidth, board.BoardHeight, board.Map ? "OK" : "NULL",
                       board.Pawns.size()));
  CorrectLocalCosmeticsDelayed(_match);
}

void TowerDefenseFlow::SpawnInitialTDWave() {
  // The call comes after the start, so the game may be gone by then; in that case no sound or
  // event follows either.
  if (!_manager || !_match.State()) return;
  _manager->SpawnInitialWave(*_match.State());
  ui::SoundManager::Sfx(&ui::Sounds::tdWaveStart);
  ui::SoundManager::Sfx(&ui::Sounds::tdEnemySpawn);
  // The enemies weren't on the board at the start, so their passive effects are added now, before
  // the drawing.
  core::TurnResolver::EnsurePassiveSpellEffects(*_match.State());
  _match.DrawBoard();
  base::LogInfo(Format("[TD] Initial wave spawned: {0} enemies",
                       std::ranges::count(_match.CurrentState()->Pawns, enemyId, &Pawn::PlayerId)));
  OnTDLevelIntroComplete.Raise();
}

void TowerDefenseFlow::Forget() {
  _course = nullptr;
  // Without a manager, a turn still in its opening delay ends right after the wait.
  _manager.reset();
  CurrentTDLevelIndex = 0;
}

// --- turns ------------------------------------------------------------------------------------------------------

void TowerDefenseFlow::ResolveTurn() { _match.orchestrator.Start(ResolveTurnWithDelay()); }

Sequence TowerDefenseFlow::ResolveTurnWithDelay() {
  co_await engine::Seconds(1);
  // The game may have been forgotten during the second of waiting.
  if (!_manager) co_return;
  // Rules work on the whole board, so pawns hidden from the player are put back first. Playback
  // later gets a result with them hidden again.
  const GameState before = _hidden.PutBack(*_match.CurrentState());
  const core::PlayerActions& mine = *_match.actionServer->GetPendingActions();
  // The enemy plan is made with the player's submitted plan at hand. The reference to that plan is
  // last used here, before the next wait.
  core::TurnResult result = _resolver.Resolve(before, mine, _enemies.GenerateActions(before, enemyId, &mine));
  _match.OnPreTurnResolution.Raise(*_match.CurrentState());
  co_await _parts.playback.PlayTurn(_hidden.Hide(result, playerId, before), _parts.speed.PuzzleSpeedMultiplier());
  LogDestroyedTiles(result.Events, "[TD] EnergyTileDestroyed at {0} -> SO coords {0}");
  // A decided game gets no further wave and no new planning phase.
  if (!Decide()) PrepareNextTurn();
}

int TowerDefenseFlow::TurnLimit() const {
  // 0 means no limit, which covers free games and levels won in another way.
  const TDLevelSO* level = CurrentTDLevel();
  return level && level->winCondition == content::TDWinCondition::SurviveNTurns ? level->surviveTurns : 0;
}

bool TowerDefenseFlow::Decide() {
  const GameState& state = *_match.CurrentState();
  if (!_course) {
    const Pawn* king = state.GetKing(playerId);
    // A free game has no win: it lasts while the king lives, and a missing king counts as dead.
    if (king && king->IsAlive) return false;
    base::LogInfo(Format("[TD] Game Over! Survived {0} waves.", TDCurrentWave()));
    End({});
    return true;
  }
  const TDLevelSO& level = *CurrentTDLevel();
  TDLevelOutcome outcome = content::OutcomeOf(level, state, *_manager);
  // None means the level is still open, and the turn loop carries on.
  if (outcome == TDLevelOutcome::None) return false;
  LastTDOutcome = outcome;
  base::LogInfo(Describe(outcome, level, CurrentTDDifficulty, state.TurnNumber));
  // Progress is saved and synced for a win alone. A draw, with boss and king dead in the same
  // turn, saves nothing.
  if (outcome == TDLevelOutcome::Win) {
    TDProgress progress;
    progress.SaveTDLevelCompleted(level.levelId.String(), CurrentTDDifficulty);
    progress.SyncTDProgress(level.levelId.String(), CurrentTDDifficulty);
  }
  // Listeners get an empty winner for a draw as well as for a loss; LastTDOutcome tells the two
  // apart.
  End(outcome == TDLevelOutcome::Win ? playerId : Name());
  return true;
}

void TowerDefenseFlow::End(Name winnerId) {
  // The phase is set first, so listeners of the event already find a finished match.
  _match.State()->Phase = core::GamePhase::Finished;
  _match.OnGameOverEvent.Raise(winnerId);
}

void TowerDefenseFlow::PrepareNextTurn() {
  GameState& state = *_match.State();
  // Noted before the manager advances: if the wave goes from 3 to 4, the sound for a new wave is
  // played.
  int wave = _manager->CurrentWave;
  _manager->OnTurnResolved(state);
  if (_manager->CurrentWave > wave) ui::SoundManager::Sfx(&ui::Sounds::tdWaveStart);
  // Enemies can arrive without a new wave beginning, so their sound and passive effects hang on
  // the spawn itself.
  if (!_manager->SpawnPending(state).empty()) {
    ui::SoundManager::Sfx(&ui::Sounds::tdEnemySpawn);
    core::TurnResolver::EnsurePassiveSpellEffects(state);
  }
  base::LogInfo(Format("[TD] Turn {0} complete - Wave {1}, Energy: {2}", state.TurnNumber, TDCurrentWave(),
                       state.GetPlayer(playerId)->Energy));
  // Comes last, so that the next planning phase starts with the new enemies on the board.
  _parts.playback.PrepareNextTurn();
}

TowerDefenseFlow::Progression TowerDefenseFlow::GetTDWinProgression() const {
  int level = CurrentTDLevelIndex;
  // Nothing lies above Impossible, so the level stays and PlayOn would repeat it.
  if (!_course || CurrentTDDifficulty == TDDifficulty::Impossible)
    return {TDProgressionKind::None, level, CurrentTDDifficulty};
  // Between Normal and Impossible a win raises the difficulty by one step on the same level.
  if (CurrentTDDifficulty != TDDifficulty::Normal)
    return {TDProgressionKind::NextDifficulty, level,
            static_cast<TDDifficulty>(static_cast<int>(CurrentTDDifficulty) + 1)};
  // A win on Normal leads to the next level, again on Normal. At the end of the course the kind is
  // None and the index stays.
  return {HasNextTDLevel() ? TDProgressionKind::NextLevel : TDProgressionKind::None,
          HasNextTDLevel() ? level + 1 : level, TDDifficulty::Normal};
}

}  // namespace match
