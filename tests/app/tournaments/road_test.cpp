// From the menu through a tournament to its prize, by clicks.
#include "app/stand_in/other_player.h"
#include "app/tournaments/entrant.h"
#include "engine/objects/scenes.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/planned_views.h"
#include "match/end/match_end_screen.h"
#include "match/hud/frame/spectator_view.h"
#include "match/orchestration/game_manager.h"
#include "menu/draft/draft_panel.h"
#include "menu/shell/destinations.h"
#include "net/connection/connection.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"
#include "ui/settings/settings_panel.h"
#include "ui/sound/sound_manager.h"

namespace {

using match::GameManager, match::TournamentClient;

struct OnTheRoad : AtTournament {
  OnTheRoad() { step = 0.1; }

  void GetReady() {
    Run(0.6);
    Do("click GoToMatch");
    Reach("MainMenu");
    // The two trailing blanks count: once LobbyPlay is clicked the same button text reads "PRÊT
    // ✓", so this wait matches only the state before the click.
    WaitFor("PRÊT  ");
    CHECK_FALSE(IsActive("GoToMatch"));
    Do("wait 0.5; click LobbyPlay");
  }
  // Picks up to six champions out of eight names. Each circle is tested just before its click, so
  // one that is no longer free is passed over. With huz and jeel gone, the other six are taken. It
  // returns once turn 0 can be played.
  void Draft() {
    RunUntil([&] { return world().Find<menu::DraftPanel>() && world().Find<menu::DraftPanel>()->IsPlayable(); }, 40);
    Run(0.6);
    int chosen = 0;
    for (std::string name : {"huz", "kyria", "jeel", "sakor", "tioo", "wakz", "shark", "narkuss"})
      if (chosen < 6 && world().FindObject("Circle_" + name)->Get<engine::Button>()->CanInteract()) {
        Do("click Circle_" + name + "; click Action; wait 0.3");
        ++chosen;
      }
    WaitForTurn(0);
  }
  // Waits until the board stands at exactly this turn, with nothing resolving. A player also needs
  // a running deadline, while a live spectator is let through without one. The turn is compared
  // for equality, so call this before the game has moved past it.
  void WaitForTurn(int turn) {
    RunUntil([&] {
      const GameManager& game = GameManager::Instance();
      // The state is read only in the Game scene; elsewhere the null keeps the wait going.
      const core::GameState* state = engine::ActiveScene() == "Game" ? game.CurrentState() : nullptr;
      return state && state->TurnNumber == turn && !game.IsResolving &&
             (game.IsLiveSpectator() || state->TurnDeadlineUtc > 0);
    });
    Run(0.6);
  }
  void End(const std::string& outcome) {
    REQUIRE(standIn.Command("end Ann " + outcome) == "ok");
    RunUntil(&match::MatchEndScreen::IntroDone);
  }
};

}  // namespace

TEST_CASE_FIXTURE(OnTheRoad, "a player registers, is called to his matches, wins them and gets the prize") {
  id = "express-1";
  Do("wait 1; click ButtonTournaments; wait 0.6; click Card_express-1; click TournamentMain");
  WaitFor("Tu es inscrit.");
  // Three bots and Ann make four entrants, so a first win leads straight to the final, and the
  // last text reads "1er sur 4".
  Command("enter", "bot 3");
  WaitFor("Le tournoi Coupe Éclair commence !");
  WaitFor("TON MATCH EST PRÊT");
  GetReady();
  CHECK_FALSE(features::TournamentPanel::IsOpenNow());
  Draft();
  CHECK(GameManager::Instance().IsTournamentGame());
  Do("click submitTurnButton");
  WaitForTurn(1);
  End("win");
  CHECK(Shows("Bravo, tu passes au tour suivant : Finale !"));

  Command("advance");
  WaitFor("Match de tournoi prêt");
  CHECK_FALSE(Shows("TON MATCH EST PRÊT"));  // the player still reads what the last one has brought
  Do("click lobbyButton");
  Reach("MainMenu");
  WaitFor("TON MATCH EST PRÊT");
  // Putting the call off must not lose the match: the tournament still shows it with the time left
  // before forfeit. The way back is its card, with no GoToMatch to click, so GetReady would not
  // fit here.
  Do("wait 0.3; click MatchLater");
  WaitFor("Ton match est prêt contre");
  CHECK(Shows("Forfait dans"));
  CHECK(TextsOf("Match_U2-1").find("Ann") != std::string::npos);
  Do("click Match_U2-1; wait 1; click LobbyPlay");
  Draft();
  End("win");
  CHECK(Shows("Tu remportes Coupe Éclair !"));
  // The end screen names the victory but keeps the rewards back; they are shown after the return
  // to the menu.
  CHECK_FALSE(Shows("TES RÉCOMPENSES"));

  Do("click lobbyButton");
  Reach("MainMenu");
  WaitFor("Tu remportes le tournoi !");
  Run(2);
  // The texts are joined with "|", so this checks the order and the neighbours of the amounts as
  // well as their presence.
  CHECK(TextsOf("Veil").find("300|OR|60|EXPÉRIENCE|Coffre rare") != std::string::npos);
  // The news come one after another: the prize, the new level with its claim, then the
  // tournament's reward message. This one must not show yet.
  CHECK_FALSE(Shows("RÉCOMPENSE DE TOURNOI"));
  Do("click Primary");
  WaitFor("NIVEAU SUPÉRIEUR");
  Do("wait 2; click ClaimLevel; wait 0.3");
  WaitFor("PASSAGE DE NIVEAU");
  // Space moves on through what lies between, ten presses at most. The check below fails if the
  // message has still not come.
  for (int press = 0; press < 10 && !Shows("RÉCOMPENSE DE TOURNOI"); ++press) Do("key Space; wait 2");
  CHECK(Shows("RÉCOMPENSE DE TOURNOI"));
  CHECK(Shows("Tournoi terminé. Tu finis 1er sur 4."));
}

TEST_CASE_FIXTURE(OnTheRoad, "from the end of a game the way leads straight to the next one of the series") {
  Announce("cup");
  Command("enter", "Ann");
  Command("start");
  Command("advance", "2 Ann");
  WaitFor("Finale · BO3");
  GetReady();
  Draft();
  // One loss does not decide a best of three, so the next call is for game 2 at 0 - 1.
  End("loss");
  WaitFor("Match de tournoi prêt");
  Do("click TabGoToMatch");
  Reach("MainMenu");
  WaitFor("Game 2 · 0 - 1");
}

TEST_CASE_FIXTURE(OnTheRoad, "whom his opponent leaves in the draft reads what that means for him") {
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  // Ratings this far apart make the two meet in the first round. With 900 and 800, as in the next
  // case, they can both get as far as the final.
  for (std::string far : {"Ann 900", "Bob 1"}) standIn.Command("rating " + far);
  Announce("cup");
  for (std::string player : {"Ann", "Bob"}) Command("enter", player);
  Command("start");
  WaitFor("TON MATCH EST PRÊT");
  // Bob has no screen here, so he reports himself ready by message, using the match id from Ann's
  // lobby. That lobby exists only after the call, hence the wait before it.
  bob.network.tournaments.TournamentLobby(id, TournamentClient::ActiveLobby()->match.matchId, "ready");
  GetReady();
  RunUntil([&] { return world().Find<menu::DraftPanel>() && world().Find<menu::DraftPanel>()->IsPlayable(); }, 40);
  bob.network.match.ForfeitGame();
  WaitFor("Bravo, tu passes au tour suivant : Demi-finale !", 3);
}

TEST_CASE_FIXTURE(OnTheRoad, "who waits in the lobby wins a series to which the other one never comes") {
  standIn.AddPlayer("Bob");
  for (std::string best : {"Ann 900", "Bob 800"}) standIn.Command("rating " + best);
  Announce("cup");
  for (std::string player : {"Ann", "Bob"}) Command("enter", player);
  Command("start");
  for (int round = 0; round < 2; ++round)
    for (std::string winner : {"1 Ann", "1 Bob"}) Command("advance", winner);
  WaitFor("Finale · BO3");
  GetReady();
  Run(0.3);
  network().connection.Break();
  Run(3);
  // Ann's ready mark has to outlast the broken connection, or her waiting would not count for the
  // series.
  CHECK(Shows("PRÊT ✓"));
  // A best of three takes two won games, so the time limit has to run out twice. The short run
  // before each jump lets the previous step arrive first.
  for (int game = 0; game < 2; ++game) {
    Run(1);
    standIn.Command("forward 300000");
  }
  WaitFor("Tu remportes le tournoi !");
}

TEST_CASE_FIXTURE(OnTheRoad,
                  "a caster comes from the live pane, and sees the plans of the live turn only without delay") {
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  Announce("express");
  Command("enter", "Bob");
  Command("caster", "Ann");
  Command("start");
  bob.playsByItself = true;
  // Sent for both first-round matches, so it reaches Bob's whichever of them he was drawn into.
  for (const char* matchId : {"U1-1", "U1-2"}) bob.network.tournaments.TournamentLobby(id, matchId, "ready");
  RunUntil([&] { return bob.state && bob.state->Phase == core::GamePhase::Preparation; });
  // Bob stops once he is in preparation, so the turn does not run on while Ann finds her way to
  // the game.
  bob.playsByItself = false;
  Look();
  Do("click TournamentWatch; wait 0.2");
  // Renames the card button that can be clicked, giving the click below a name of its own among
  // the live cards.
  for (auto* card : world().All<features::TournamentLiveCardView>())
    if (card->watchButton->isInteractable) card->watchButton->object().Rename("WatchBob");
  CHECK(TextsOf("WatchBob") == "CASTER");
  Do("click WatchBob");
  WaitFor("VUE CASTER");
  Run(8);

  // Counts the moves and spells the board currently shows as plans, so hiding them brings the
  // number to 0.
  auto planned = [] {
    auto& plans = GameManager::Instance().board->plans();
    return plans.Moves().size() + plans.Spells().size();
  };
  CHECK(Shows("Différé (1 tour) · Rattraper"));
  CHECK(planned() > 0);
  Do("click Delay");
  WaitForTurn(1);
  CHECK(Shows("Direct · Remettre en différé"));
  RunUntil([&] { return planned() > 0; }, 20);
  // Kept to prove that leaving the clean view brings back the same number of plans.
  std::size_t all = planned();
  Do("click CleanView; wait 0.2");
  CHECK(planned() == 0);
  CHECK(match::GameHUD::Live()->spectatorView->watchingPlate->transform().AnchoredPosition().y >
        72);  // over the toolbar
  Do("click CleanView; wait 0.2");
  CHECK(planned() == all);
  Do("click Delay; wait 0.2");
  CHECK(planned() == 0);
  // Live again, but with the plans of both sides switched off, which must leave none.
  Do("click Delay; click BluePlan; click RedPlan; wait 0.2");
  CHECK(planned() == 0);
}

TEST_CASE_FIXTURE(OnTheRoad, "a stranger watches a game from its draft on, and is led back to the tournament") {
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  Announce("express");
  Command("enter", "Bob");
  Command("start");
  Command("advance", "1 Bob");
  bob.network.tournaments.TournamentLobby(id, "U2-1", "ready");
  Look();
  CHECK(TextsOf("Match_U2-1").ends_with("Draft"));
  Do("click Match_U2-1; wait 3");
  bob.playsByItself = true;
  // Bob must play until the draft is complete, and drop out only then; the log line marks that
  // moment on the watcher's side.
  RunUntil([this] { return logged.Has("[Spectate] Draft complete"); });
  bob.playsByItself = false;
  bob.network.connection.Drop();
  RunUntil([] { return engine::ActiveScene() == "Game"; });
  Run(3);
  CHECK(GameManager::Instance().IsLiveSpectator());
  CHECK(Shows("Bob s'est déconnecté"));
  CHECK_FALSE(Shows("VUE CASTER"));
  REQUIRE(standIn.Command("end Bob win") == "ok");
  RunUntil(&match::MatchEndScreen::IntroDone);
  // Compares addresses: it must be the menu's own track that plays.
  CHECK(ui::SoundManager::Instance().CurrentMusic() == &ui::SoundManager::Instance().menuMusic);
  Do("click lobbyButton");
  Reach("MainMenu");
  WaitFor("CLASSEMENT FINAL");
}

TEST_CASE_FIXTURE(OnTheRoad, "who is called to his match while he looks at the lessons sees its lobby") {
  // REQUIRE, because the later check that the lessons are closed would pass for nothing if they
  // had never opened.
  REQUIRE(menu::Destinations::TryOpen(menu::Destination::ArenaLessons));
  ui::SettingsPanel::OfScene()->Open();
  Announce("cup");
  Command("enter", "Ann");
  Command("start");
  WaitFor("TON MATCH EST PRÊT");
  Do("wait 0.6; click GoToMatch; wait 1");
  CHECK_FALSE(menu::Destinations::IsOpen(menu::Destination::ArenaLessons));
  CHECK(Shows("PRÊT  "));
}

TEST_CASE_FIXTURE(OnTheRoad, "friends keep nobody from his match, and its call lies over no draft of his own") {
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  bob.network.lobby.CreateLobby("Duel");
  Run(0.3);
  bob.network.lobby.StartBotMatch();
  Run(1);
  standIn.Command("watch Ann Bob");
  Run(3);
  // Empty on purpose: doctest runs the case once per subcase, and at this point Ann is already
  // watching the draft. The other one plays on to the board.
  SUBCASE("he watches a draft") {}
  SUBCASE("he watches the board") {
    bob.playsByItself = true;
    RunUntil([] { return engine::ActiveScene() == "Game"; });
    bob.playsByItself = false;
  }
  Announce("cup");
  Command("enter", "Ann");
  Command("start");
  WaitFor("TON MATCH EST PRÊT");
  CHECK_FALSE(Shows("quitte ce puzzle"));
  Do("wait 0.6; click GoToMatch");
  Reach("MainMenu");
  WaitFor("PRÊT  ");

  // Ends Bob's bot match, so that he can open a new lobby and invite Ann.
  bob.network.match.ForfeitGame();
  Run(0.3);
  bob.network.lobby.CreateLobby("Duel");
  Run(0.3);
  bob.network.lobby.InviteToLobby(network().UserId());
  Do("wait 0.3; click acceptButton; wait 0.6");
  CHECK(Shows("DUEL PRIVÉ"));
  // Over a private lobby the call may lie, but it has to go once the draft starts and shrink to
  // the small notice checked below.
  CHECK(Shows("TON MATCH EST PRÊT"));
  bob.network.lobby.StartLobbyGame("Duel");
  bob.playsByItself = true;
  Run(1);
  CHECK_FALSE(Shows("TON MATCH EST PRÊT"));
  Draft();
  CHECK_FALSE(Shows("TON MATCH EST PRÊT"));
  CHECK(Shows("Match de tournoi prêt"));
  standIn.Command("end Ann loss");
  bool isCovered = false;
  // End is not used, as it would miss a call that shows up during the intro. This wait stops at
  // whichever comes first and remembers if it was the call.
  RunUntil([&] { return match::MatchEndScreen::IntroDone() || (isCovered = Shows("TON MATCH EST PRÊT")); });
  CHECK_FALSE(isCovered);
  standIn.Command("forward 300000");
  WaitFor("Désolé, tu es éliminé en Quart de finale.");
}
