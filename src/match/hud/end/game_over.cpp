/*
 * Turns the game-over event into what the player sees and hears: outside tower defence a pause
 * first, then the result with its melody, on the large end screen or on the HUD's panel. Rewards
 * and tournament news come by events of their own, before or after that moment, so rewards are
 * kept in a field and the texts are written again while the end is shown. Another game-over event
 * during that time takes the same path, without pause or melody. The buttons lead on from there to
 * a replay, a report, a restart or the menu, and the last two empty the stored rewards.
 */
#include "match/hud/end/game_over.h"

#include "base/maths.h"
#include "core/model/multiboard_state.h"
#include "engine/objects/world.h"
#include "engine/text/rich_text.h"
#include "engine/ui/group.h"
#include "match/end/ended_match.h"
#include "match/end/match_end_screen.h"
#include "match/end/report/match_report_panel.h"
#include "match/hud/end/td_ending.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/hand_offs.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/progress/td_progress.h"
#include "match/orchestration/solo/game_bootstrapper.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "match/orchestration/turns/turn_playback.h"
#include "match/playback/cues/countdown_audio_manager.h"
#include "match/tournament/tournament_client.h"
#include "match/tournament/tournament_outcome.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"
#include "ui/tooltip/tooltip_manager.h"

namespace match {
namespace {

using enum GameOverResult;
using ui::Loc, ui::Sounds;

// A team's victory counts before that of one player.
GameOverResult ResultOfPlayer(const GameManager& game, Name winnerId) {
  // A team id of 0 or more settles it alone, and winnerId is not looked at. If team 1 won and the
  // local player's TeamId is 1, that is a Victory even when winnerId names a teammate. Without a
  // local player it is a Defeat.
  if (const GameState* state = game.CurrentState(); state && state->WinnerTeamId >= 0)
    return game.GetLocalPlayer() && game.GetLocalPlayer()->TeamId == state->WinnerTeamId ? Victory : Defeat;
  if (winnerId) return winnerId == game.LocalPlayerId() ? Victory : Defeat;
  // Nobody is named as winner. If a multiboard match is not Finished yet, the others play on
  // without this player, which is a Defeat; with no such match, or a finished one, it is a Draw.
  bool othersGoOn = game.MultiboardState && game.MultiboardState->Phase != core::GamePhase::Finished;
  return othersGoOn ? Defeat : Draw;
}

std::string TitleOf(GameOverResult result) {
  return result == Victory  ? Loc::T("gameover.victory")
         : result == Defeat ? Loc::T("gameover.defeat")
                            : Loc::T("gameover.draw");
}

std::string TitleFor(const GameManager& game, GameOverResult result, Name winnerId) {
  // A player reads the plain result; someone watching reads who won. The name is escaped because
  // the title is rich text, and markup characters in a name would otherwise be taken for
  // formatting.
  if (!game.IsLiveSpectator() || !winnerId) return TitleOf(result);
  return Loc::T("gameover.victory_named", engine::EscapeRich(NameOfSide(game, winnerId)));
}

// The music makes room for the result's melody. After it comes the menu's, which goes on there.
Sequence PlayGameOverSound(GameOverResult result) {
  ui::SoundManager::Instance().StopMusic();
  ui::SoundManager::Sfx(result == Victory ? &Sounds::victory : result == Defeat ? &Sounds::defeat : &Sounds::draw);
  co_await engine::RealSeconds(GameOver::MelodySeconds);
  ui::SoundManager& sounds = ui::SoundManager::Instance();
  if (!sounds.CurrentMusic()) sounds.PlayMenuMusic();  // else the next match has begun
}

bool CanReplayLastTurn() { return GameManager::Instance().playback().CanReplayLastTurn(); }

// Those of a match that ended before its board stood have come already, when nobody could show them.
bool AreRewardsToCome(GameManager& game) {
  return game.IsOnlineMode() && !game.IsLiveSpectator() && !game.ending().EndedBeforeBoard();
}

// Leaves a note for the menu, so it has to run before ReturnToMainMenu. A course sets the panel to
// open, another game the lobby, and a tournament game outside a course neither.
void TellMenuWhereToGoOn(GameManager& game) {
  if (game.towerDefense().IsTDCourseMode()) TowerDefenseFlow::PendingOpenTDPanel = true;
  else if (!game.IsTournamentGame()) HandOffs::Get().PendingReturnLobby = LobbyAfter(game);
}

}  // namespace

void GameOver::Enabled() {
  WhileEnabled(GameManager::Instance().OnGameOverEvent, &GameOver::OnGameOver);
  // Takes any arguments, since three events with different signatures share it. It ignores what
  // they carry and reads the present state of the game again.
  auto tellAnew = [this](const auto&...) {
    if (IsShown() && !GameManager::Instance().IsPuzzleMode()) TellHowItEnded();  // a puzzle's end has its own words
  };
  WhileEnabled(TournamentClient::OnMatchResult, tellAnew);
  WhileEnabled(TournamentClient::OnLobbyState, tellAnew);  // watchers get no result
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, tellAnew);
  // Stands before the check for the panel, because the large screen needs the rewards even in a
  // scene without one.
  ListenToRewards();
  if (!gameOverPanel) return;
  auto onClick = [this](const Ref<engine::Button>& button, void (GameOver::*action)()) {
    if (button) WhileEnabled(button->clicked, action);
  };
  onClick(gameOverPanel->restartButton, &GameOver::OnRestartClicked);
  onClick(gameOverPanel->menuButton, &GameOver::OnMenuClicked);
  onClick(gameOverPanel->replayLastTurnButton, &GameOver::OnReplayLastTurnClicked);
}

void GameOver::Started() {
  if (auto* tooltips = ui::TooltipManager::Instance()) tooltips->RegisterBlocker(gameOverPanel);
}

// An end that still waits out its delay is dropped, so it can't appear once this part of the HUD
// is disabled.
void GameOver::Disabled() { _gameOverRoutine.Stop(); }

bool GameOver::IsShown() const { return engine::IsActive(gameOverPanel) || MatchEndScreen::IsOpen(); }

// Tower defence is left out here because ShowTDGameOver makes its own choice of screen. The state
// has to be there before its Mode can be read.
bool GameOver::UseNewEndScreen(const GameManager& game) const {
  bool isPlain = !game.Kind().isTowerDefence && game.Kind().hasCeremony;
  return MatchEndScreen::IsAvailable() && isPlain && game.CurrentState() &&
         game.CurrentState()->Mode == core::GameMode::Duel;
}

// The screen may outlive the scene.
std::function<void()> GameOver::WhileThere(void (GameOver::*action)()) {
  // The reference is tested when the button is pressed, not when the function is made, so a late
  // press does nothing once this object is gone.
  return [self = Ref<GameOver>(this), action] {
    if (self) (self.Get()->*action)();
  };
}

// --- the result -------------------------------------------------------------------------------------------------

void GameOver::OnGameOver(Name winnerId) {
  CountdownAudioManager::SilenceAll(world());
  // Tower defence and an end already on show skip the delay. Otherwise a second event during the
  // delay starts it again with the new winner: events at 0 and 1 seconds show the end at 3.5.
  if (GameManager::Instance().IsTowerDefenseMode() || IsShown()) ShowGameOverNow(winnerId);
  else _gameOverRoutine.Restart(*this, ShowGameOverAfterDelay(winnerId));
}

Sequence GameOver::ShowGameOverAfterDelay(Name winnerId) {
  co_await engine::RealSeconds(GameOverDelaySeconds);
  ShowGameOverNow(winnerId);
}

void GameOver::ShowGameOverNow(Name winnerId) {
  TurnHistoryManager::CancelReplayInScene();  // or the last turn couldn't be played again
  GameManager& game = GameManager::Instance();
  // Read before anything is shown. ShowTDGameOver can make IsShown true, and asking only after it
  // would cost a first end its melody.
  bool isSilent = IsShown() || game.IsLiveSpectator();
  if (game.IsLiveSpectator()) ui::SoundManager::Instance().PlayMenuMusic();  // no melody is meant for who watches
  if (game.IsTowerDefenseMode()) {
    ShowTDGameOver(game);
    if (!isSilent) Start(PlayGameOverSound(ResultOfTowerDefence(game.towerDefense())));
    return;
  }
  // The report gets the local player's view, while the screen gets the one below. For a spectator
  // any named winner is a Victory and none is a Draw, so a Defeat is never shown to them.
  _outcomeOfFirst = ResultOfPlayer(game, winnerId);
  GameOverResult result = !game.IsLiveSpectator() ? _outcomeOfFirst : winnerId ? Victory : Draw;
  if (!isSilent) Start(PlayGameOverSound(result));
  if (UseNewEndScreen(game)) ShowOnScreen(game, result, winnerId);
  else ShowOnPanel(game, result, TitleFor(game, result, winnerId));
}

void GameOver::ShowOnScreen(GameManager& game, GameOverResult result, Name winnerId) {
  // The request is built once for each opening. If the screen is open already, only the rewards,
  // the texts and the buttons are brought up to date below, and a lobby label set meanwhile
  // survives.
  if (!MatchEndScreen::IsOpen()) {
    _endLobbyLabel.clear();
    _lastEnd = {.outcome = result,
                .resultText = TitleFor(game, result, winnerId),
                .resultColor = ColorForResult(result),
                .spectator = game.IsLiveSpectator(),
                .rewardsExpected = AreRewardsToCome(game),
                .onLobby = WhileThere(&GameOver::OnMenuClicked),
                .onReplay = WhileThere(&GameOver::OnReplayLastTurnClicked),
                .onReport = WhileThere(&GameOver::OpenMatchReport),
                .canReplay = &CanReplayLastTurn};
    // The copy is taken before anew is assigned, so the request doesn't contain itself. When
    // called, it looks up the title again, for instance in another language, and leaves outcome,
    // colour and callbacks as they were.
    _lastEnd.anew = [end = _lastEnd, winnerId] {
      EndRequest anew = end;
      anew.resultText = TitleFor(GameManager::Instance(), end.outcome, winnerId);
      return anew;
    };
    MatchEndScreen::Show(_lastEnd);
  }
  engine::SetActive(gameOverPanel, false);
  // This and TellHowItEnded ask MatchEndScreen::IsOpen where to write, so they come after Show;
  // before it they would fill the panel instead.
  ApplyRewardTexts();
  TellHowItEnded();
  MatchEndScreen::RefreshButtons();
}

void GameOver::ShowOnPanel(GameManager& game, GameOverResult result, std::string text) {
  if (!gameOverPanel) return;
  gameOverPanel->Show({.result = result, .title = std::move(text), .menuLabel = WayBackLabel(game)});
  ApplyRewardTexts();
  TellHowItEnded();
  engine::SetActive(gameOverPanel->replayLastTurnButton, game.playback().CanReplayLastTurn());
}

void GameOver::TellHowItEnded() {
  GameManager& game = GameManager::Instance();
  std::string text = engine::EscapeRich(WhyItEnded(game));
  std::optional<TournamentOutcome> outcome = TournamentOutcomeOf(game);
  // Outside tournaments the reason goes to the large screen alone, and the panel's text stays
  // untouched.
  if (!outcome) return MatchEndScreen::SetExtraText(text);
  // The line break is added only between two texts that both say something, so neither a leading
  // nor a trailing empty line appears.
  if (!text.empty() && !outcome->text.empty()) text += "\n";
  text += outcome->text;
  if (MatchEndScreen::IsOpen()) {
    // The label is also kept in the field, because OpenMatchReport hands it to the report, which
    // has a way out of its own.
    if (!outcome->menuLabel.empty()) MatchEndScreen::SetLobbyLabel(_endLobbyLabel = outcome->menuLabel);
    MatchEndScreen::SetExtraText(text);
  } else if (gameOverPanel) {
    if (!outcome->menuLabel.empty()) gameOverPanel->SetMenuButtonLabel(outcome->menuLabel);
    gameOverPanel->ShowTournamentOutcome(text);
  }
}

// --- tower defence ----------------------------------------------------------------------------------------------

// A win is stored before its end is shown, so what was won before has to be read when the level begins.
void GameOver::TrackTDLevelStart(GameManager& game) {
  const TDLevelSO* level = game.towerDefense().CurrentTDLevel();
  Name gameId = game.CurrentState()->GameId;
  // Called each frame, but passes once for each game: the first frame of game A stores A and goes
  // on, the next finds A and returns. Without a level nothing is stored, so the game is still
  // tracked when its level appears later.
  if (!level || std::exchange(_tdTrackedGame, gameId) == gameId) return;
  _tdMaxBefore = TDProgress().GetTDLevelMaxDifficulty(level->levelId.Text());
  // Emptied so that the reward of the level before isn't shown for this one.
  // OnTDRewardConfigForEnd fills it when the rewards are known.
  _tdLevelReward = {};
  net::NetworkManager::Instance().economy.GetTDRewards();
}

void GameOver::ShowTDGameOver(GameManager& game) {
  const TowerDefenseFlow& flow = game.towerDefense();
  int turn = game.CurrentState() ? game.ending().TurnOnShow() : 0;
  if (!flow.IsTDCourseMode()) {
    // Called even when there is no panel, because it also stores the record of turns.
    GameOverPanel::Content content = EndFreeTowerDefence(flow.TDCurrentWave(), turn);
    if (gameOverPanel) gameOverPanel->Show(content);
    return;
  }
  TDLevelEnd end{flow,
                 turn,
                 _tdMaxBefore,
                 _tdLevelReward,
                 WhileThere(&GameOver::OnRestartClicked),
                 WhileThere(&GameOver::OnMenuClicked)};
  if (MatchEndScreen::IsAvailable()) {
    engine::SetActive(gameOverPanel, false);
    // If the screen declines, the panel takes over below with the same TDLevelEnd, so both tell
    // the same result.
    if (MatchEndScreen::Show(end.ForScreen())) return;
  }
  if (!gameOverPanel) return;
  gameOverPanel->Show(end.ForPanel());
  gameOverPanel->ShowRewards({});
}

// --- rewards: they come before or after the end is shown ---------------------------------------------------------

void GameOver::ListenToRewards() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileEnabled(network.economy.OnMatchRewards, [this](int gold, int eloDelta, int newElo, const auto& quests) {
    // Replaces the whole record, so quests from an earlier message don't add up with the new ones.
    _rewards = {.has = true, .gold = gold, .eloDelta = eloDelta, .newElo = newElo};
    for (const net::CompletedQuestInfo& quest : quests) _rewards.completedQuests.push_back(quest.displayName);
    if (IsShown()) ApplyRewardTexts();
  });
  WhileEnabled(network.economy.OnXpGained, [this](int xp, const std::string& source) {
    // Experience from other sources is no part of this match's end.
    if (source != "match") return;
    _rewards.xp = xp;
    if (IsShown()) ApplyRewardTexts();
  });
  WhileEnabled(network.economy.OnTDRewards, &GameOver::OnTDRewards);
  WhileEnabled(network.economy.OnTDRewardConfig,
               [this](const auto& rewards, const auto&) { OnTDRewardConfigForEnd(rewards); });
}

// Works for both orders: the events call it if the end is already shown, and showing the end calls
// it for rewards that came earlier. A spectator's panel gets an empty record, which clears what it
// showed before.
void GameOver::ApplyRewardTexts() {
  bool isSpectator = GameManager::Instance().IsLiveSpectator();
  if (MatchEndScreen::IsOpen()) {
    if (!isSpectator) MatchEndScreen::SetRewards(_rewards);
  } else if (gameOverPanel) {
    gameOverPanel->ShowRewards(isSpectator ? MatchRewards() : _rewards);
  }
}

void GameOver::OnTDRewards(int gold, int xp) {
  MatchEndScreen::SetTDRewards(gold, xp);
  if (gameOverPanel) gameOverPanel->ShowRewardsToClaim(gold, xp);
}

void GameOver::OnTDRewardConfigForEnd(const std::vector<net::TDRewardInfo>& rewards) {
  GameManager& game = GameManager::Instance();
  const TDLevelSO* level = game.towerDefense().CurrentTDLevel();
  if (!level) return;
  int tier = static_cast<int>(game.towerDefense().CurrentTDDifficulty);
  auto own = std::ranges::find_if(rewards, [&](const net::TDRewardInfo& reward) {
    return reward.levelId == level->levelId.Text() && reward.tier == tier;
  });
  // Level and tier must both fit: a reward for the same level at tier 1 is not taken at difficulty
  // 2. With no match the record stays empty, which TDLevelEnd reads as no gold, xp or chests.
  _tdLevelReward = own == rewards.end() ? net::TDRewardInfo() : *own;
}

// --- the buttons ------------------------------------------------------------------------------------------------

void GameOver::OnReplayLastTurnClicked() {
  // Only one replay at a time. A second would read the alpha that the first has set to 0, take it
  // for the real one and leave the end invisible afterwards.
  if (_replay.IsRunning() || !CanReplayLastTurn()) return;
  Object* screen = MatchEndScreen::RootObject();
  _replay = Start(ReplayLastTurnRoutine(screen ? screen : engine::Part(gameOverPanel).Get()));
}

Sequence GameOver::ReplayLastTurnRoutine(Ref<Object> cover) {
  Ref<engine::Group> group = cover ? &engine::GroupOf(*cover) : nullptr;
  float opacity = group ? std::exchange(group->alpha, 0) : 1;
  // An invisible group would still catch the pointer over the board.
  if (group) group->blocksPointer = false;
  GameManager& game = GameManager::Instance();
  // The replay runs on the game, and this sequence only waits for it. One more second leaves the
  // last position visible before the end covers it again.
  engine::SequenceHandle replay = game.Start(game.playback().ReplayLastTurn());
  co_await replay;
  co_await engine::RealSeconds(1);
  engine::SetAlpha(group, opacity);
  if (group) group->blocksPointer = true;
}

void GameOver::OpenMatchReport() {
  // 0 stands for no rating to show. A change of +12 to 1512 gives 1512, but a change of 0 gives 0
  // even though newElo is known.
  int eloAfter = _rewards.has && _rewards.eloDelta != 0 ? _rewards.newElo : 0;
  MatchReportPanel::OpenForCurrentGame(_outcomeOfFirst, _lastEnd, _endLobbyLabel, eloAfter);
}

void GameOver::OnRestartClicked() {
  engine::SetActive(gameOverPanel, false);
  // Cleared on leaving rather than when the next end is shown, since the next rewards may arrive
  // before that end.
  _rewards = {};
  GameManager& game = GameManager::Instance();
  if (game.IsTowerDefenseMode()) {
    TowerDefenseFlow& levels = game.towerDefense();
    // In a course this button can mean another try or the next level, and PlayOn decides which
    // once the scene is loaded again. A free game passes an empty function and simply starts over.
    game.ReloadTDScene(levels.IsTDCourseMode() ? [&levels] { levels.PlayOn(); } : std::function<void()>());
  } else if (auto* bootstrapper = world().Find<GameBootstrapper>()) {
    bootstrapper->Restart();
    ui::SoundManager::Instance().PlayGameMusic();
  }
}

void GameOver::OnMenuClicked() {
  ui::UiSfx::Replace(&Sounds::backToLobby);
  MatchReportPanel::Hide();
  _rewards = {};
  GameManager& game = GameManager::Instance();
  // True means that the tournament has dealt with the click, and then neither the note for the
  // menu nor the usual return may follow.
  if (HandleTournamentMenuClick(game)) return;
  TellMenuWhereToGoOn(game);
  game.ReturnToMainMenu();
}

}  // namespace match
