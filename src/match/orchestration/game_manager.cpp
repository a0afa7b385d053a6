#include "match/orchestration/game_manager.h"

#include "engine/objects/world.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/solo/local_turns.h"
#include "match/orchestration/solo/opponent_knowledge.h"
#include "match/orchestration/solo/solo_match.h"
#include "match/orchestration/turns/resolution_speed.h"
#include "match/orchestration/turns/turn_playback.h"
#include "match/playback/animation_player.h"
#include "ui/sound/sound_manager.h"

namespace match {

struct GameManager::Flows {
  explicit Flows(GameManager& game)
      : speed(game), playback(game, speed), ending(game, playback), localTurns(game, knowledge, playback),
        planning(game, localTurns), solo(game, knowledge) {
    playback.onDecided = [this](Name winnerId) { ending.OnGameOver(winnerId); };
    ending.leaveToMenu = [&game] { game.ReturnToMainMenu(); };
  }

  ResolutionSpeed speed;
  TurnPlayback playback;
  MatchEnd ending;
  OpponentKnowledge knowledge;
  LocalTurns localTurns;
  TurnPlanning planning;
  SoloMatch solo;
};

GameManager::GameManager() : MatchSession(static_cast<Component&>(*this)), _flows(std::make_unique<Flows>(*this)) {}
GameManager::~GameManager() = default;

TurnPlanning& GameManager::planning() { return _flows->planning; }
TurnPlayback& GameManager::playback() { return _flows->playback; }
ResolutionSpeed& GameManager::speed() { return _flows->speed; }
SoloMatch& GameManager::solo() { return _flows->solo; }
LocalTurns& GameManager::localTurns() { return _flows->localTurns; }
MatchEnd& GameManager::ending() { return _flows->ending; }

void GameManager::Created() {
  if (_instance) return engine::Destroy(object());
  _instance = *this;
  object().SurviveScenes();
  WhileAlive(world().scenes().loaded, [this](const std::string&, engine::Scenes::Mode) { RefreshSceneReferences(); });
  RefreshSceneReferences();
}

void GameManager::Destroyed() {
  if (_instance == this) _instance = nullptr;
}

void GameManager::RefreshSceneReferences() {
  board = world().Find<BoardRenderer>();
  mapManager = world().Find<MapManager>();
  animations = world().Find<AnimationPlayer>();
  if (board) board->SetMatch(*this);
}

void GameManager::ResetPerGameRuntimeState() {
  IsResumedGame = TurnSubmitted = IsPlayerReady = IsResolving = false;
  if (std::exchange(isReplayingHistory, false)) engine::SetTimeScale(1);
  viewedPlayerId = {};
  LastTurnResult.reset();
  _flows->knowledge.Clear();
  _flows->playback.Reset();
}

void GameManager::ReturnToMainMenu() {
  engine::SetTimeScale(1);
  StopSequences();
  HandOffs::PendingBootMode.reset();
  HandOffs::ClearPendingMatches();
  DisableAI = IsLessonMode = SkipResultFilter = IsPuzzlePlayLocked = false;
  ScriptedSoloActions.clear();
  ResetPerGameRuntimeState();
  DropCurrentState();
  actionServer.reset();
  static_cast<MatchParticipants&>(*this) = {};
  isLiveSpectator = IsReplay = false;
  gameMode = GameMode::Solo;
  if (auto* sounds = ui::SoundManager::Instance()) sounds->PlayMenuMusic();
  engine::LoadScene("MainMenu");
}

}  // namespace match
