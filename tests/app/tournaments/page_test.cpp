#include "app/tournaments/entrant.h"
#include "base/json.h"
#include "engine/objects/scenes.h"
#include "features/tournaments/caster_overlay.h"
#include "features/tournaments/match_alert_views.h"
#include "features/tournaments/page/banner_strip.h"
#include "features/tournaments/page/player_painting.h"
#include "features/tournaments/registration.h"
#include "features/tournaments/tournament_reward_popup.h"
#include "ui/notice/error_toast.h"
#include "ui/notice/on_screen.h"
#include "ui/sound/now_playing_widget.h"
#include "ui/tooltip/reward_tooltip.h"

using namespace features::tournament_page;
using features::TournamentPanel, features::TournamentPasswordPopup;

namespace {

template <class Record>
Record Parsed(const std::string& json) {
  Record record;
  auto fault = base::ParseJson(json, record);
  // The parser's own message is shown on failure, so a slip in a test's JSON can be found.
  REQUIRE_MESSAGE(!fault, fault.value_or(""));
  return record;
}

}  // namespace

TEST_CASE("a tournament offers the panes that it has something for") {
  using enum Pane;
  // The second detail is a copy of the first with group standings added, so it has both a bracket
  // and standings.
  Detail tree{.matches = {{.stage = "upper"}}}, both = tree;
  both.groupStandings = {{{}}};
  // Matches alone don't bring the bracket: during registration it is left out although the detail
  // has one.
  CHECK(PanesFor({.status = "registration"}, &tree) == std::vector{Overview, Players});
  CHECK(PanesFor({.status = "running"}, &tree) == std::vector{Bracket, Live, Overview, Players});
  // Without a detail the format decides. Swiss is enough for Standings while the data is still
  // missing.
  CHECK(PanesFor({.status = "running", .format = "swiss"}, nullptr) == std::vector{Standings, Live, Overview, Players});
  CHECK(PanesFor({.status = "finished"}, &both) == std::vector{Results, Standings, Bracket, Overview, Players});
  CHECK(PanesFor({.status = "finished"}, nullptr) == std::vector{Results, Overview, Players});
}

TEST_CASE("a name gives its disc the same colour everywhere") {
  // The fixed values pin the way from a name to its colour. A change to it would repaint the discs
  // that players know. An empty name has a colour too.
  CHECK(DiscColorOf("") == ui::Rgb(0x4F8BFF));
  CHECK(DiscColorOf("Zoé") == ui::Rgb(0x5FD4E8));
}

TEST_CASE("a caster sees plans in the order in which they came, and a plan without a word keeps the ready mark") {
  features::CasterPlans plans;
  // This plan belongs to another game and is gone once one for "g" arrives. Otherwise the first
  // Reveal would return 1, as its time of 0 lies before 5.
  plans.Add({.gameId = "old", .playerId = "bob", .turnNumber = 3}, 0);
  plans.Add({.gameId = "g", .playerId = "ann", .turnNumber = 3, .ready = true}, 10);
  plans.Add({.gameId = "g", .playerId = "ann", .turnNumber = 3, .actions = {.Actions = {{}}}}, 20);
  CHECK(plans.Reveal(3, 5) == 0);
  CHECK(plans.Reveal(3, 15) == 1);
  CHECK(plans.Visible().at("ann").actions.Actions.empty());
  // Reveal counts the plans of the turn that came up to the given time, not just the new ones: 1
  // at 15 and 2 at 25.
  CHECK(plans.Reveal(3, 25) == 2);
  CHECK(plans.Visible().at("ann").actions.Actions.size() == 1);
  CHECK(plans.Visible().at("ann").ready == true);
  // Asking for another turn also empties what is visible, so plans of turn 3 don't stay on the
  // board in turn 4.
  CHECK(plans.Reveal(4, 25) == 0);
  CHECK(plans.Visible().empty());
}

TEST_CASE_FIXTURE(AtTournament, "the strip tells where the player stands") {
  // Puts the matches into a small detail, writes the player's real id for ME and turns
  // non-breaking spaces into plain ones, so the expected sentences can be typed normally. The
  // further fields come after the list of matches and bring their own comma.
  auto told = [&](const std::string& matches, const std::string& more = "") {
    Detail detail = Parsed<Detail>(base::Replace(
        R"({"upperRounds": 2, "players": [{"userId": "ME"}, {"userId": "b", "pseudo": "Bob"},
                                          {"userId": "c", "pseudo": "Cleo"}],
            "matches": [)" +
            matches + "]" + more + "}",
        "ME", network().UserId()));
    return base::Replace(StripText({.status = "running"}, &detail).text, "\u00A0", " ");
  };
  const std::string won =
      R"({"matchId": "a", "stage": "upper", "round": 1, "index": 1, "p1": "ME", "p2": "x",
          "status": "done", "winnerId": "ME"},)";
  const std::string other =
      R"({"matchId": "b", "stage": "upper", "round": 1, "index": 2, "p1": "b", "p2": "c",
          "status": "ingame", "bo": 3, "gameNumber": 2})";
  // The sides of the final are given by where they come from: W:a is the winner of match a, here
  // the player, and W:b the winner of the match that still runs.
  const std::string last =
      R"(, {"matchId": "f", "stage": "upper", "round": 2, "index": 1, "wave": 2,
            "p1From": "W:a", "p2From": "W:b", "status": "pending"})";
  CHECK(told(won + other + last) ==
        "Prochain match : Finale contre Vainqueur Demi-finale 2. Il attend la fin de : Bob - Cleo (Demi-finale 2, "
        "game 2).");
  CHECK(told(won + other) == "En attente de ton prochain match. 1 match en cours.");
  // The text is cut off before the round's number, and the caller adds it with the closing brace.
  // Round 3 of 4 promises another round, and round 4 of 4 doesn't.
  const std::string swiss = R"(, "swissStandings": [{"userId": "ME", "wins": 2, "losses": 1}],
                                 "summary": {"swissRounds": 4, "currentSwissRound": )";
  CHECK(told(other, swiss + "3}").starts_with("Bilan 2 - 1. La ronde suivante"));
  CHECK(told(other, swiss + "4}") == "Tu es à 2 - 1 dans la ronde suisse.");
  // The player is the second side here, so the opponent has to be taken from p1.
  CHECK(told(R"({"stage": "swiss", "round": 2, "p1": "c", "p2": "ME", "status": "lobby"})")
            .starts_with("Ton match est prêt contre Cleo (Ronde 2)."));
  CHECK(StripText({.status = "running"}, nullptr).text == "Chargement...");
  // The opening lies a second ahead, so it is still to come when the text is made. The start is 45
  // * 60'000 ms later, which gives the 45 min.
  std::int64_t soon = TournamentClient::ServerNowMs() + 1000;
  CHECK(StripText({.status = "registration", .startAt = soon + 45 * 60'000, .registrationOpensAt = soon}, nullptr)
            .text.starts_with("Inscriptions 45 min avant"));
}

TEST_CASE_FIXTURE(AtTournament, "a player registers and withdraws, and hears why he can't be in two at once") {
  Announce("cup");
  Look();
  Do("click TournamentMain; wait 0.3");
  CHECK_FALSE(IsActive("TournamentMain"));
  CHECK(Shows("1\u00A0/\u00A08"));
  Do("click Card_swiss-1; wait 0.3; click TournamentMain");
  WaitFor("tu es déjà inscrit à Coupe des Ridoz");
  Do("click Card_" + id + "; wait 0.3; click Unregister; wait 0.3");
  CHECK(IsActive("TournamentMain"));
}

TEST_CASE_FIXTURE(AtTournament, "an announced tournament opens while the player looks at it") {
  // This tournament is on the server from the start, so its id is set directly instead of being
  // announced.
  id = "groups-1";
  Look();
  CHECK_FALSE(IsActive("TournamentMain"));
  CHECK(page().statusChip->label->text == "ANNONCÉ");
  // Puts the clock forward to 3 seconds before the opening. The second Look fetches the data anew
  // and still finds registration closed. The button then has to appear by time alone, with no
  // further Look.
  standIn.Command(base::Format("forward {0}", Find(id)->registrationOpensAt - TournamentClient::ServerNowMs() - 3000));
  Look();
  CHECK_FALSE(IsActive("TournamentMain"));
  Run(3);
  CHECK(IsActive("TournamentMain"));
}

TEST_CASE_FIXTURE(AtTournament, "a private tournament asks for its password") {
  Announce("cup");
  Command("password", "sesame");
  Look();
  Do("click TournamentMain; wait 0.3; click SubmitPassword");
  CHECK(Shows("Entre le mot de passe."));
  // An empty password is turned down in the window itself, and no registration is sent.
  CHECK(Sent("\"tournamentRegistration") == 0);
  Do("wait 0.5; click Password; type barley; key Enter; wait 0.5");
  CHECK(Shows("Mot de passe incorrect."));
  // A wrong password is told in the window, not with the page's general error.
  CHECK_FALSE(Shows("INSCRIPTION IMPOSSIBLE"));
  auto* field = world().Find<features::TournamentPasswordPopupView>()->passwordField.Get();

  SUBCASE("the right one closes the window, and is in no log") {
    // Spaces around the password are dropped, and typing a new one takes the old message away.
    field->Set(" sesame ");
    CHECK_FALSE(Shows("Mot de passe incorrect."));
    Do("click SubmitPassword");
    WaitFor("Tu es inscrit.");
    CHECK_FALSE(TournamentPasswordPopup::IsOpen());
    CHECK(logged.Text().find("sesame") == std::string::npos);
  }
  SUBCASE("it closes with the page, as when the player goes to his match") {
    // The answer is held back so that it arrives after the window has closed. Its message must
    // still be shown, without opening the window again.
    standIn.Command("fault Ann tournamentRegistration Hold 1 1000");
    Do("click SubmitPassword");
    navigator().OpenPage("Lobby");
    Run(0.5);
    CHECK_FALSE(TournamentPasswordPopup::IsOpen());
    WaitFor("Mot de passe incorrect.", 2);
    CHECK_FALSE(TournamentPasswordPopup::IsOpen());
  }
  SUBCASE("who guesses has to wait") {
    // With the first try, barley, these make five wrong answers. The field is then locked for 30
    // seconds.
    for (int i = 0; i < 4; ++i) Do("click SubmitPassword; wait 0.5");
    CHECK(Shows("ATTENDS 30 S"));
    CHECK_FALSE(field->isInteractable);
    Run(30);
    CHECK(field->isInteractable);
  }
  SUBCASE("a silent server is given up") {
    standIn.Command("fault Ann tournamentRegistration Swallow");
    // After 7 seconds the window still waits, and it has to give up within 2 more.
    Do("click SubmitPassword; wait 7");
    CHECK(Shows("VÉRIFICATION..."));
    WaitFor("Pas de réponse du serveur", 2);
  }
}

TEST_CASE_FIXTURE(AtTournament, "the columns of a bracket share one height, and the panes follow the choice") {
  Announce("cup");
  Command("start");
  Look();
  std::string columns;
  for (auto* column : world().All<features::TournamentBracketColumnView>())
    columns +=
        base::Format("{0} {1} {2}; ", column->titleText->text, column->matches->spacing, column->matches->padding.top);
  // Each column gives the spacing and the top padding of its boxes. The numbers fit boxes 100
  // high: four with gaps of 18 make 454. Two boxes leave 254, so 127 for each and half of that,
  // 64, on top. One box leaves 354, with 177 on top. The first column has 54 / 4 = 13.5 per box,
  // half of which is 7, but keeps its gap of 18.
  CHECK(columns == "QUART DE FINALE · BO1 18 7; DEMI-FINALE · BO1 127 64; FINALE · BO3 354 177; ");
  const engine::Transform& tree = page().bracketContent->transform();
  CHECK(tree.Size().y * tree.LocalScale().y < page().bracketContent->Parent()->transform().Size().y);  // no scrolling
  CHECK(TextsOf("Match_U3-1") == "Vainqueur Demi-finale 1||Vainqueur Demi-finale 2||Adversaire inconnu");

  Do("click TabPlayers");
  // The reference turns false when its object is destroyed. That tells whether the list was
  // rebuilt: it must not be while nothing has changed, and has to be after the advance.
  engine::Ref<engine::Object> row = page().playersContent->Child(0);
  Run(11);
  CHECK(row);
  Command("advance");
  Run(11);
  CHECK_FALSE(row);
  CHECK(Shows("Éliminé"));

  Command("advance", "5");
  Run(11);
  // The tournament is over and has results now, but the player stays on the pane that he chose.
  CHECK(page().playersPane->IsActive());
  Do("click TabResults");
  // Three on the podium and five below make the cup's eight players. The player never entered, so
  // his own box stays hidden.
  CHECK(page().podiumRow->ChildCount() == 3);
  CHECK(page().restContent->ChildCount() == 5);
  CHECK_FALSE(page().myResultBox->IsActive());
}

TEST_CASE("on a phone the boxes of a bracket hold the longest way into them, and what is scrolled stays in its place") {
  AtTournament game({.isPhone = true});
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::Spanish);
  game.Announce("double");
  game.Command("start");
  game.Look();
  // Makes sure that one of the longest names is on the screen, as the loop below would prove
  // little without it.
  REQUIRE(game.Shows("Ganador Ronda de perdedores 2, partido 1"));
  for (auto* box : game.world().All<features::TournamentMatchView>()) {
    CAPTURE(box->name1->text);
    // The preferred width is scaled from the largest size to the one in use. A name 300 wide at
    // size 20 and drawn at 15 needs 225. One pixel is allowed for rounding.
    CHECK(box->name1->PreferredSize().x * box->name1->SizeInUse() / box->name1->maxSize <=
          box->name1->transform().Size().x + 1);
  }
  auto* pane = game.page().bracketPane->Get<engine::ScrollView>();
  pane->SetPosition({1, 0});
  game.Run(11);  // drawn anew
  CHECK(pane->Position().x == doctest::Approx(1));
}

TEST_CASE_FIXTURE(AtTournament, "a reward's tooltip follows the mouse, and sticks after a click") {
  Announce("cup");
  Look();
  auto isShown = [] { return engine::IsActive(ui::RewardTooltip::Instance()->box); };
  Do("move Tile_epic");
  CHECK(isShown());
  CHECK(Shows("Coffre épique"));
  Do("move TabPlayers");
  CHECK_FALSE(isShown());
  Do("click Tile_epic; move 900,60");
  CHECK(isShown());
  Do("key Escape; wait 0.2");
  // The first Escape closes the tooltip alone and must not reach the page behind it.
  CHECK((!isShown() && TournamentPanel::IsOpenNow()));
  Do("click Tile_epic");
  Do("click 900,60");
  CHECK_FALSE(isShown());
}

TEST_CASE_FIXTURE(AtTournament, "the alert shrinks to a tab, gets urgent, and goes with the forfeit") {
  Announce("express");
  Command("enter", "Ann");
  Command("start");
  WaitFor("TON MATCH EST PRÊT");
  auto* alert = world().Find<features::TournamentMatchPopupView>();
  CHECK(alert->forfeitBar->filled > 0.99f);
  // The 11 seconds take the alert through a refresh, which must not open the big window again.
  Do("wait 0.3; click MatchLater; wait 11");
  CHECK_FALSE(alert->popupRoot->IsActive());
  CHECK(alert->tabTimer->color == alert->timerColor);
  network().connection.Break();
  Do("click TabGoToMatch; wait 0.1");
  CHECK(Shows("Réessaie quand elle sera revenue."));
  // About 262 seconds have passed after the next run, and the timer shows its urgent colour.
  // Another minute leads past the deadline, and the tab goes.
  standIn.Command("forward 240000");
  Run(11);
  CHECK(alert->tabTimer->color == alert->urgentColor);
  standIn.Command("forward 60000");
  Run(1);
  CHECK_FALSE(alert->tabRoot->IsActive());
}

TEST_CASE("the news that a tournament begins leaves the call to its first match in sight") {
  for (bool isPhone : {false, true}) {
    CAPTURE(isPhone);
    AtTournament game({.isPhone = isPhone});
    game.Announce("express");
    game.Command("enter", "Ann");
    game.Command("start");
    game.WaitFor("TON MATCH EST PRÊT");
    game.Run(0.3);
    // The toast has to be there, or the check that the two don't overlap would pass without
    // meaning.
    REQUIRE(game.Shows("Le tournoi Coupe Éclair commence !"));
    auto* alert = game.world().Find<features::TournamentMatchPopupView>();
    CHECK_FALSE(ui::Meet(ui::OnScreen(game.world().Find<ui::ErrorToastView>()->object()),
                         ui::OnScreen(*alert->titleText->object().Parent())));
  }
}

TEST_CASE("on a phone the music makes room for the alert's tab, and comes back after it") {
  using Mode = ui::NowPlayingWidget::Mode;
  AtTournament game({.isPhone = true});
  game.Announce("express");
  game.Look();
  auto* music = game.world().Find<ui::NowPlayingWidget>();
  REQUIRE(music->CurrentMode() == Mode::Full);
  game.Command("enter", "Ann");
  game.Command("start");
  game.WaitFor("TON MATCH EST PRÊT");
  game.Do("wait 0.3; click MatchLater; wait 0.5");
  CHECK(music->CurrentMode() != Mode::Full);
  // 301 seconds lead past the deadline for the match, so the tab goes and its room is free again.
  game.standIn.Command("forward 301000");
  game.Run(1);
  CHECK(music->CurrentMode() == Mode::Full);
}

TEST_CASE_FIXTURE(AtTournament, "results wait for each other, and each shows its own cards") {
  // Two rare chests share one card marked x2, while the single epic one has no number. The item
  // "odd" isn't known to the game's texts and is shown by its id.
  Hear(R"({"type":"tournamentFinished","name":"A","rank":4,"totalPlayers":16,)"
       R"("chestIds":["rare","epic","rare"],"items":["odd"]})");
  Hear(R"({"type":"tournamentFinished","tournamentId":"cup-1","name":"B","rank":9,"rankTo":16,"totalPlayers":16})");
  Run(1.5);
  CHECK(Shows("Tu finis 4e sur 16 joueurs."));
  CHECK(TextsOf("Veil").find("x2|COFFRE RARE|Coffre épique|COFFRE|odd|OBJET|OUVRIR MES COFFRES") != std::string::npos);
  Do("click Primary; wait 1.5");
  CHECK(Shows("Pas de récompense à cette place."));
  CHECK(world().Find<features::TournamentRewardView>()->cardsRow->ChildCount() == 0);
  // The second result carries a tournamentId, and that is the tournament that this button opens.
  Do("click Secondary; wait 0.5");
  CHECK_FALSE(IsActive("Veil"));
  CHECK(TournamentPanel::IsOpenNow());
  CHECK(TournamentPanel::Instance().SelectedId() == "cup-1");
}

TEST_CASE_FIXTURE(AtTournament, "a card that is pressed stays, whatever the server says meanwhile") {
  Announce("cup");
  // The card's name is taken before the next Announce, which overwrites id. Look then shows the
  // express tournament, so the cup can be selected at the end only through the press and release.
  std::string card = "Card_" + id;
  Announce("express");
  Look();
  Do("press " + card);
  // A new list arrives while the card is held. If the cards were replaced, the release would meet
  // another object and the click would be lost.
  network().tournaments.GetTournaments();
  standIn.Settle();
  Do("wait 0.2; release " + card);
  CHECK("Card_" + TournamentPanel::Instance().SelectedId() == card);
}

TEST_CASE_FIXTURE(AtTournament, "outside the menu the page is a window, and back in the menu a page again") {
  Announce("cup");
  engine::LoadScene("Empty");
  Reach("Empty");
  Look();
  CHECK(IsActive("CloseTournaments"));
  Do("key Escape; wait 0.2");
  CHECK_FALSE(TournamentPanel::IsOpenNow());

  // The id is left before the menu loads. The menu then opens the page by itself and selects this
  // tournament.
  TournamentClient::PendingOpenTournamentId = id;
  engine::LoadScene("MainMenu");
  Reach("MainMenu");
  CHECK(navigator().IsPageActive(TournamentPanel::PageName));
  CHECK(TournamentPanel::Instance().SelectedId() == id);
  CHECK_FALSE(IsActive("CloseTournaments"));
}

TEST_CASE_FIXTURE(AtTournament, "the plain alert says the same in a banner, and then in a pill") {
  auto* view = engine::Spawn<features::PlainMatchAlertView>(features::PlainMatchAlertView::ResourcePath);
  net::TournamentLobbyInfo lobby{.tournamentName = "Coupe", .match = {.stage = "swiss", .round = 3, .gameNumber = 2}};
  // The flag chooses the banner or the pill. The time is passed twice, as 90'000 ms and as the
  // text 1:30 that is shown.
  view->Show({lobby, true, 90'000, 90'000, "Bob", "1:30"});
  CHECK(Shows("Coupe : game 2 prête"));
  CHECK(Shows("Ronde 3 contre Bob. Rejoins avant 1:30,"));
  view->Show({lobby, false, 5'000, 90'000, "Bob", "0:05"});
  CHECK(TextsOf("Pill") == "Match de tournoi prêt · 0:05|Y aller");
  CHECK_FALSE(view->banner->IsActive());
}
