/*
 * Plays matches to their end and checks what the HUD then tells: result, rewards, tiebreak,
 * tournament score and tower defence outcome. SeatAtPanel forces the HUD's own panel, while a
 * plain Seat gets the large screen. Most tests raise the game over event, let the wait pass
 * through End and read the texts; server news is fed in through the economy channel or the
 * tournament hooks, before or after that event. The last two tests build the ending's data
 * directly, without a HUD.
 */
#include "content/catalogues.h"
#include "engine/text/rich_text.h"
#include "engine/ui/group.h"
#include "match/board/contents/action_preview_icons.h"
#include "match/end/ended_match.h"
#include "match/end/match_end_screen.h"
#include "match/hud/end/td_ending.h"
#include "match/hud/seat.h"
#include "match/orchestration/hand_offs.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "match/playback/animation_player.h"
#include "net/economy/economy_channel.h"
#include "ui/loc/localization_manager.h"

using namespace match;

namespace {

// Without the large screen, every match ends on the HUD's own panel.
struct SeatAtPanel : Seat {
  ~SeatAtPanel() { MatchEndScreen::Config()->endPrefab = screen; }
  // The template is taken out of a configuration that outlives the seat and is held here, so that
  // the destructor can put it back. Without that, later tests would find no large screen.
  Ref<engine::Template> screen = std::exchange(MatchEndScreen::Config()->endPrefab, nullptr);
};

void End(Seat& seat, Name winnerId) {
  seat.game->OnGameOverEvent.Raise(winnerId);
  seat.Run(2.6f);
}

const TDCourseSO& Desert() { return *content::Get().FindCourse("desert"); }

}  // namespace

TEST_CASE("the end comes after 2.5 s, with its result and one sound") {
  // In the last case another player is named as winner, but the winning team is 0, and that makes
  // it a victory. With -1 the winner's id decides, and an empty id is a draw.
  const struct {
    std::string winner;
    int winningTeam;
    std::string title, sound;
  } ends[] = {{"player1", -1, "Victoire !", "victory"},
              {"player2", -1, "Défaite", "defeat"},
              {"", -1, "Égalité", "draw"},
              {"player3", 0, "Victoire !", "victory"}};
  SeatAtPanel seat;
  for (const auto& end : ends) {
    CAPTURE(end.winner);
    seat.At("GameOverPanel").SetActive(false);
    seat.State().WinnerTeamId = end.winningTeam;
    // Four seconds pass without the end showing, because the second raise starts the 2.5 s again;
    // another 0.6 s is then enough.
    for (int times = 0; times < 2; ++times) {  // the second begins the wait anew
      seat.game->OnGameOverEvent.Raise(end.winner);
      seat.Run(2);
      CHECK((GameHUD::EndScreenPending() && !GameHUD::EndScreenShown()));
    }
    seat.Run(0.6f);
    CHECK((!GameHUD::EndScreenPending() && GameHUD::EndScreenShown()));
    CHECK(seat.Reads("textScoreResult") == end.title);
    CHECK(seat.Plays("resultSkeleton") == end.sound + "_main start");
    seat.game->OnGameOverEvent.Raise(end.winner);
    CHECK(seat.TimesHeard(end.sound) == 1);
  }
}

TEST_CASE("rewards show whether they come before the end or after it, but not to who watches") {
  SeatAtPanel seat;
  net::EconomyChannel& economy = seat.server.network->economy;
  // Gold and ELO arrive before the end and are kept for the panel, while the XP arrives after it
  // and is filled in. The 7 XP of a quest are not added to the 40 of the match.
  economy.OnMatchRewards.Raise(30, -12, 988, {});
  End(seat, "player2");
  economy.OnXpGained.Raise(40, "match");
  economy.OnXpGained.Raise(7, "quest");
  CHECK(seat.Reads("eloDeltaText") == "ELO : -12 (988)");
  CHECK(seat.Reads("goldEarnedText") == "+30 or");
  CHECK(seat.Reads("xpEarnedText") == "+40 XP");

  seat.game->isLiveSpectator = true;
  // The name carries a rich text tag, which has to be shown as written instead of enlarging the
  // text.
  seat.game->OpponentUsername = "<size=900>Bob";
  End(seat, "player2");
  CHECK(seat.Reads("textScoreResult") == "Victoire de " + engine::EscapeRich("<size=900>Bob"));
  CHECK_FALSE(seat.Shows("goldEarnedText"));
}

TEST_CASE("a duel ends on the large screen where there is one, which late rewards reach too") {
  Seat seat;
  seat.GoOnline();
  seat.input->SelectPawnById(seat.Pawn("shark").Id);
  REQUIRE(seat.Shows("InfoPawn"));
  End(seat, "player1");
  REQUIRE(MatchEndScreen::IsOpen());
  // Refreshing the texts for a new language must not bring back the pawn info that the end has
  // closed.
  ui::LocalizationManager::OnLanguageChanged.Raise();
  CHECK_FALSE(seat.Shows("InfoPawn"));
  CHECK_FALSE(seat.Shows("GameOverPanel"));
  seat.Run(3.1f);
  seat.server.network->economy.OnMatchRewards.Raise(30, 12, 1012, {{.displayName = "Un"}, {.displayName = "Deux"}});
  Object& screen = *MatchEndScreen::RootObject();
  CHECK(MatchEndScreen::OpenView()->questsRoot->IsActive());
  CHECK(MatchEndScreen::OpenView()->questsText->text == "Un\nDeux");
  CHECK(screen.FindDeep("goldCard")->FindDeep("amountText")->Get<engine::Text>()->text == "+30");
  screen.FindDeep("lobbyButton")->InChildren<engine::Button>()->Invoke();
  // The exchange reads the request for a lobby and empties it, since it is kept outside the seat
  // and could otherwise reach a later test.
  CHECK(std::exchange(HandOffs::Get().PendingReturnLobby, {}) == "duel");
  CHECK_FALSE(seat.game->CurrentState());
}

TEST_CASE("the panel steps aside while the last turn is played again") {
  SeatAtPanel seat;
  seat.Step("shark");
  seat.PlayTurn();
  auto& player = seat.world.Create("Animations").Add<AnimationPlayer>();
  player.boardRenderer = seat.game->board;
  seat.game->animations = player;
  End(seat, "player1");
  seat.ClickButton("ReplayLastTurnButton");
  // The panel steps aside through its group: at opacity 0 and without blocking the pointer, it
  // lets the board be seen and clicked until the replay is over.
  const engine::Group& cover = engine::GroupOf(seat.At("GameOverPanel"));
  CHECK((seat.game->IsReplayingHistory() && cover.alpha == 0 && !cover.blocksPointer));
  seat.RunUntil([&] { return cover.alpha == 1; });
  CHECK((!seat.game->IsReplayingHistory() && cover.blocksPointer));
}

TEST_CASE("a game of a series shows its score, and its outcome once the server has told it") {
  SeatAtPanel seat;
  net::TournamentHooks& server = TournamentClient::Hooks();
  seat.GoOnline();
  seat.State().TournamentId = "cup";
  seat.State().TournamentMatchId = "m";
  seat.State().Players[1].Name = "";
  server.OnGameStart(seat.State(),
                     net::TournamentLobbyInfo{.match = {.matchId = "m", .p1 = "player1", .p2 = "player2", .bo = 3}});
  seat.game->LastTurnResult = {.Tiebreak = core::TiebreakInfo{"resolutionOrder", "player1", "player2"}};
  // The result is received but held back, so the panel says it is still being worked out until
  // PumpHeldMessages delivers it. The message has no score2, which counts as 0 and gives 1 - 0.
  server.HandleMessage("tournamentMatchResult", *base::Json::Parse(R"({"result":{"outcome":"gameWon","youAreP1":true,
      "match":{"matchId":"m","bo":3,"p1":"player1","p2":"player2","score1":1}}})"));
  End(seat, "player1");
  const std::string tiebreak =
      "Égalité départagée. Le roi de Joueur 2 est tombé en premier dans l'ordre de résolution.\n";
  CHECK(seat.Reads("TournamentOutcome") == tiebreak + "Résultat du tournoi en cours de calcul...");
  TournamentClient::PumpHeldMessages();
  CHECK(seat.Reads("TournamentOutcome").starts_with(tiebreak + "Game gagnée ! BO3 : 1 - 0."));
  CHECK(seat.Reads("Red 3/username") == "Opponent  <color=#F5C765><b>0</b></color>");
  CHECK(seat.Reads("menuButton") == "Lobby de la game suivante");

  // doctest runs the whole test from its start for each SUBCASE, so both clicks begin at a newly
  // built panel.
  SUBCASE("without a lobby for the next game, the menu opens the tournament") {
    seat.ClickButton("menuButton");
    CHECK(TournamentClient::PendingOpenTournamentId == "cup");
    CHECK(HandOffs::Get().PendingReturnLobby == "");
  }
  SUBCASE("with one, the player goes there") {
    seat.server.Hear(R"({"type":"gameEnd","gameId":"g"})");
    TournamentClient::SetActiveLobby(TournamentLobbyInfo{.match = {.matchId = "m", .status = "lobby"}});
    seat.ClickButton("menuButton");
    CHECK(TournamentClient::LobbyModeActive());
    CHECK(TournamentClient::PendingOpenTournamentId == "");
  }
}

TEST_CASE("who watches a series reads its new score as soon as the server has told it") {
  SeatAtPanel seat;
  seat.GoOnline();
  seat.game->isLiveSpectator = true;
  seat.State().TournamentId = "cup";
  seat.State().TournamentMatchId = "m";
  net::TournamentMatchInfo series{.matchId = "m", .p1 = "player1", .p2 = "player2", .bo = 3, .score2 = 1};
  net::TournamentHooks& server = TournamentClient::Hooks();
  server.OnGameStart(seat.State(), net::TournamentLobbyInfo{.tournamentId = "cup", .match = series});
  // The win of player1 does not change the score by itself: it stays at 0 - 1, in the order p1 and
  // p2, until the server's lobby state has been pumped.
  End(seat, "player1");
  CHECK(seat.Reads("TournamentOutcome") == "BO3 : 0 - 1");
  server.HandleMessage("tournamentLobbyState", *base::Json::Parse(R"({"lobby":{"tournamentId":"cup",
      "match":{"matchId":"m","bo":3,"p1":"player1","p2":"player2","score1":1,"score2":1}}})"));
  TournamentClient::PumpHeldMessages();
  CHECK(seat.Reads("TournamentOutcome") == "BO3 : 1 - 1");
}

TEST_CASE("where both kings fell, players read why one of them has won") {
  Seat seat;
  seat.State().TurnNumber = 9;
  // Each call leaves its tiebreak in LastTurnResult, so the end screen opened below shows the
  // reason given last, the drawing of lots.
  auto told = [&](std::optional<core::TiebreakInfo> tiebreak) {
    seat.game->LastTurnResult = {.Tiebreak = std::move(tiebreak)};
    return WhyItEnded(*seat.game);
  };
  CHECK(told({}) == "");
  CHECK(told({{"energy", "player2", "player1", 12, 7}}) ==
        "Les deux rois sont tombés. Ordinateur a plus d'énergie (12 contre 7).");
  std::string byLot = told({{"seed", "player2", "player1"}});
  CHECK(byLot == "Les deux rois sont tombés. Tout était à égalité, le sort a désigné Ordinateur.");
  End(seat, "player2");
  CHECK(MatchEndScreen::OpenView()->extraText->text == byLot);
  // Without a tiebreak there is nothing to explain unless the match is drawn; then the text names
  // the turn, here 9.
  seat.State().IsDraw = true;
  CHECK(told({}) == "Les deux rois sont tombés au tour 9");
}

TEST_CASE("tower defence: the enemies' spells show, a turn can be skipped, a won level leads to the next") {
  SeatAtPanel seat;
  TowerDefenseFlow& towers = seat.game->towerDefense();
  towers.StartTDLevel(Desert(), 1, TDDifficulty::Normal);
  // The second pawn is a copy and needs an id of its own, or the preview list could not tell the
  // two apart. Being stunned, it gets no preview.
  Pawn wakz = *content::Get().pawns.CreatePawn("wakz", "player2", {0, 0}), stunned = wakz;
  stunned.Id = "player2_wakz_1";
  stunned.StatusEffects.push_back({.Type = StatusEffectType::Stun, .RemainingTurns = 2});
  for (const Pawn& enemy : {wakz, stunned}) seat.State().Pawns.push_back(enemy);
  seat.Run(0.1f);
  CHECK(seat.hud->focus.tdEnemyPreviewPawnIds == std::vector{wakz.Id});
  seat.game->DrawBoard();  // as after a look at the history
  seat.hud->inputController->RestoreActionPreviews();
  CHECK(seat.world.All<ActionPreviewIcon>().size() == 1);
  CHECK_FALSE(seat.Shows("Panel Info Tour"));
  CHECK(seat.server.Sent().find("getTDRewards") != std::string::npos);

  seat.ClickOn(seat.hud->SubmitTurnRect());
  seat.RunUntil([&] { return seat.game->IsResolving; });
  seat.ClickButton("skipResolutionButton");
  CHECK_FALSE(seat.Shows("skipResolutionButton"));
  seat.RunUntil([&] { return !seat.game->IsResolving; });

  // The outcome has to be set before the event is raised, since title and button follow from it.
  // No time is run before the checks: here the end shows at once, without the 2.5 s of a duel.
  towers.LastTDOutcome = TDLevelOutcome::Win;
  seat.game->OnGameOverEvent.Raise("player1");
  CHECK(seat.Reads("textScoreResult") == "Niveau réussi !");
  CHECK(seat.Reads("restartButton") == "NIVEAU SUIVANT");
  seat.ClickButton("restartButton");
  CHECK_FALSE(seat.game->CurrentState());
  CHECK(seat.game->gameMode == GameMode::TowerDefense);
  // The click leaves the finished level but keeps the mode; PlayOn then starts the next one, going
  // from index 1 to 2.
  towers.PlayOn();
  CHECK(towers.CurrentTDLevelIndex == 2);
}

TEST_CASE("the end of a level tells its reward, or what was missing") {
  InFrench french;
  Arena arena;
  TDCourseSO course = Desert();
  // Cut to two levels, the course ends with index 1, so a win there completes it and no next level
  // can be offered.
  course.levels.resize(2);
  TDLevelSO& level = course.levels[1];
  level.isTutorial = false;
  level.winCondition = content::TDWinCondition::SurviveNTurns;
  level.surviveTurns = 15;
  TowerDefenseFlow& towers = arena.game->towerDefense();
  towers.StartTDLevel(course, 1, TDDifficulty::Normal);
  // ForScreen works from the current state of flow and level, so a changed outcome or win
  // condition shows at the next call. The level ends in turn 4, which leaves 3 turns survived and
  // 15 - 3 = 12 missing.
  TDLevelEnd end{.flow = towers, .turn = 4, .reward = {.gold = 50, .xp = 20}, .onRestart = [] {}};

  towers.LastTDOutcome = TDLevelOutcome::Lose;
  TDEnd lost = *end.ForScreen().td;
  CHECK((lost.survived == 3 && lost.onPrimary && !lost.rewardsVisible));
  CHECK(lost.objectiveHint == "Il te restait 12 tours à tenir.");
  CHECK(lost.rewardNote == "La récompense du niveau (+50 or, +20 XP) t'attend à la première réussite.");

  towers.LastTDOutcome = TDLevelOutcome::Draw;
  level.winCondition = content::TDWinCondition::KillBoss;
  level.bossPawnSO = level.enemyPool.front().pawnSO;
  CHECK(end.ForScreen().td->objectiveText == "Le Boss est tombé, mais ton roi aussi");
  CHECK(end.ForScreen().td->bossSkeleton);

  towers.LastTDOutcome = TDLevelOutcome::Win;
  CHECK(end.ForScreen().td->showDifficulties);
  // With 0 as the best difficulty won before, another win on Normal unlocks nothing: the reward
  // counts as already obtained and the row of difficulties is left out.
  end.maxBefore = 0;
  TDEnd again = *end.ForScreen().td;
  CHECK((again.alreadyObtained && !again.showDifficulties && !again.onPrimary));
  CHECK(again.subtitle == "Niveau 2 / 2 · Normal · 4 tours");
  CHECK(end.ForScreen().resultText == "PARCOURS TERMINÉ");
  CHECK(end.ForPanel().restartLabel == "");
}

TEST_CASE("the best number of turns is kept, and only beaten") {
  InFrench french;
  // The stored 9 is beaten by 12, which is saved in its place. The second call, with 9 turns, is
  // therefore measured against 12 and leaves the record as it is.
  base::StoredSettings().SetInt("TD_BestTurns", 9);
  CHECK(WithPlainSpaces(EndFreeTowerDefence(3, 12).record) == "Nouveau record : 12 tours !");
  CHECK(WithPlainSpaces(EndFreeTowerDefence(3, 9).record) == "Record : 12 tours");
}
