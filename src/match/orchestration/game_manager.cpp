/*
 * Keeps the one object that runs matches across scenes and owns the flows they are made of. A
 * match is chosen with a mode and an optional start function, its scene is loaded, and BeginIn
 * starts it once that scene stands. Scene loads refresh the references to board, map and
 * animations, and may start an online match that was pending. Leaving or reloading stops the
 * sequences first, then clears the flows, and drops the state before the next mode is chosen.
 */
#include "match/orchestration/game_manager.h"

#include "base/log.h"
#include "core/ai/opponent_knowledge.h"
#include "engine/objects/world.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/map_manager.h"
#include "match/match_scene.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/history/replays.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/match_bootstrapper.h"
#include "match/orchestration/online/match_clock.h"
#include "match/orchestration/online/online_match.h"
#include "match/orchestration/online/spectating.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/progress/progress.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "match/orchestration/puzzles/puzzle_sprint.h"
#include "match/orchestration/solo/local_turns.h"
#include "match/orchestration/solo/solo_match.h"
#include "match/orchestration/solo/staged_match.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "match/orchestration/tower_defence/versus_flow.h"
#include "match/orchestration/turns/resolution_speed.h"
#include "match/orchestration/turns/turn_playback.h"
#include "match/playback/animation_player.h"
#include "net/network_manager.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/scene_transition.h"

namespace match {

// Members are built in the order they are declared, and the constructors take references to
// earlier ones, so a flow must stand below those it uses. Calls back to later ones are wired in
// the body.
struct GameManager::Flows {
  explicit Flows(GameManager& game)
      : speed(game),
        clock(game),
        playback(game, speed, clock),
        ending(game, playback),
        localTurns(game, knowledge, playback),
        planning(game, localTurns),
        solo(game, knowledge),
        puzzles(game, {playback, speed, planning}),
        sprint(game, puzzles),
        staged(game, puzzles),
        towerDefense(game, {playback, speed}),
        versus(game, {playback, planning, clock, ending}),
        spectating(game, {clock, playback, speed, ending}),
        online(game, {clock, playback, spectating, versus, ending}),
        replays(game, {online, spectating, playback, speed}) {
    playback.onDecided = [this, &game](Name winnerId) {
      // In a replay the deciding turn raises ReplayReachedEnd instead of ending the match again.
      game.IsReplay ? replays.ReplayReachedEnd.Raise() : ending.OnGameOver(winnerId);
    };
    playback.hasMoreTurns = [this] { return spectating.SpectatorBufferedTurns() > 0 || versus.HasWaitingTurns(); };
    ending.onStreamEnded = [this] { spectating.StreamEnded(); };
  }

  ResolutionSpeed speed;
  MatchClock clock;
  TurnPlayback playback;
  MatchEnd ending;
  core::OpponentKnowledge knowledge;
  LocalTurns localTurns;
  TurnPlanning planning;
  SoloMatch solo;
  PuzzleFlow puzzles;
  PuzzleSprint sprint;
  StagedMatch staged;
  TowerDefenseFlow towerDefense;
  VersusFlow versus;
  Spectating spectating;
  OnlineMatch online;
  Replays replays;
};

// Component is the first base and so is built before MatchSession, which takes a reference to it;
// the flows come last, since they take the whole manager.
GameManager::GameManager() : MatchSession(static_cast<Component&>(*this)), _flows(std::make_unique<Flows>(*this)) {}
// Written here because unique_ptr needs the full type of Flows to destroy it.
GameManager::~GameManager() = default;

TurnPlanning& GameManager::planning() { return _flows->planning; }
TurnPlayback& GameManager::playback() { return _flows->playback; }
ResolutionSpeed& GameManager::speed() { return _flows->speed; }
SoloMatch& GameManager::solo() { return _flows->solo; }
StagedMatch& GameManager::staged() { return _flows->staged; }
LocalTurns& GameManager::localTurns() { return _flows->localTurns; }
PuzzleFlow& GameManager::puzzles() { return _flows->puzzles; }
PuzzleSprint& GameManager::sprint() { return _flows->sprint; }
TowerDefenseFlow& GameManager::towerDefense() { return _flows->towerDefense; }
VersusFlow& GameManager::versus() { return _flows->versus; }
OnlineMatch& GameManager::online() { return _flows->online; }
Replays& GameManager::replays() { return _flows->replays; }
MatchClock& GameManager::clock() { return _flows->clock; }
Spectating& GameManager::spectating() { return _flows->spectating; }
MatchEnd& GameManager::ending() { return _flows->ending; }

GameManager& GameManager::Instance() {
  if (_instance) return *_instance;
  Object& object = engine::World::Current().Create("GameManager");
  object.SurviveScenes();
  return object.Add<GameManager>();
}

void GameManager::Created() {
  _instance = *this;
  WhileAlive(world().scenes().loaded, [this](const std::string& scene, engine::Scenes::Mode) { SceneLoaded(scene); });
  // The scene that already stands sends no load event to this new listener, so its references are
  // fetched at once.
  RefreshSceneReferences();
  _flows->online.ListenTo(net::NetworkManager::Instance());
  ListenToProgress(*this);
}

void GameManager::Frame() {
  _flows->sprint.Update();
  // A game still pending has to be taken over first, so a spectator's backlog waits until there is
  // a state and a board.
  if (isLiveSpectator && CurrentState() && board && !_flows->online.HasPending()) _flows->spectating.AdoptCastBacklog();
}

void GameManager::SceneLoaded(const std::string& scene) {
  // References come first, because the pending match below needs the new scene's board.
  RefreshSceneReferences();
  if (scene == "SceneConnection") LeaveMatch();  // whoever is sent there, in the middle of whatever
  if (scene == MatchSceneName && board && _flows->online.HasPending()) _flows->online.InitGameFromPending();
}

void GameManager::RefreshSceneReferences() {
  board = world().Find<BoardRenderer>();
  mapManager = world().Find<MapManager>();
  animations = world().Find<AnimationPlayer>();
  if (board) board->SetMatch(*this);
  if (animations && !animations->boardRenderer) animations->boardRenderer = board;
}

void GameManager::ResetPerGameRuntimeState() {
  IsResumedGame = TurnSubmitted = IsPlayerReady = IsResolving = false;
  if (std::exchange(isReplayingHistory, false)) engine::SetTimeScale(1);
  LastTurnResult.reset();
  TurnHistoryManager::ClearInScene();
  _flows->knowledge.Clear();
  _flows->playback.Reset();
  _flows->ending.Forget();
  _flows->clock.ForgetCachedTimer();
  _flows->versus.Forget();
  _flows->spectating.ResetSpectatorPlayback();
  _flows->online.DropPending();
}

void GameManager::Choose(GameMode mode, std::function<void()> begin) {
  Run(mode);
  _begin = std::move(begin);
}

void GameManager::Begin(GameMode mode, std::function<void()> begin, std::string_view scene) {
  Choose(mode, std::move(begin));
  ui::SoundManager& sounds = ui::SoundManager::Instance();
  mode == GameMode::PuzzleEdit ? sounds.PlayMenuMusic() : sounds.PlayGameMusic();
  ui::SceneTransition::Load(scene);
}

void GameManager::BeginIn(MatchBootstrapper& scene) {
  // A state that is already there means the match has begun, so a scene can't begin it twice.
  if (scene.Mode() != gameMode || CurrentState()) return;
  // Emptied before the call, so it runs once and may itself choose the next start without having
  // it wiped.
  if (auto begin = std::exchange(_begin, {})) begin();
  else scene.Begin();
}

void GameManager::ReloadTDScene(std::function<void()> begin) {
  engine::SetTimeScale(1);
  StopSequences();
  if (animations) animations->StopAllAnimations();
  ResetPerGameRuntimeState();
  actionServer.reset();
  // BeginIn turns away while a state is present, so the old one has to go before the scene loads
  // again.
  DropCurrentState();
  Begin(GameMode::TowerDefense, std::move(begin));
}

void GameManager::LeaveMatch() {
  engine::SetTimeScale(1);
  // Stopped before anything is cleared, or a waiting sequence could wake in a match half taken
  // apart.
  StopSequences();
  IsPuzzlePlayLocked = false;
  _flows->staged.Leave();
  _flows->puzzles.Forget();
  _flows->towerDefense.Forget();
  ResetPerGameRuntimeState();
  DropCurrentState();
  actionServer.reset();
  // Assigns the base part alone, which resets the participants and leaves the rest of the manager.
  static_cast<MatchParticipants&>(*this) = {};
  isLiveSpectator = IsReplay = false;
  // Also replaces a stored start function with an empty one, so a new match must be chosen after
  // leaving, not before.
  Choose(GameMode::Solo);
}

void GameManager::ReturnToMainMenu() {
  LeaveMatch();
  ui::SoundManager::Instance().PlayMenuMusic();
  ui::SceneTransition::Load("MainMenu");
}

}  // namespace match
