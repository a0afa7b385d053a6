/*
 * Plays turns before the whole HUD and checks what tells a player where the turn stands: pills,
 * ready marks, ring, clock, banners and speed. Seat supplies the game and a server whose messages
 * the tests raise or write as JSON. Most checks follow a run of some frames, because animations
 * and labels catch up over time. Sounds are taken away when they are read, so a count covers what
 * came since the last reading. Later tests change the point of view: a puzzle, a spectator, a
 * caster, and a developer who swaps sides.
 */
#include "content/catalogues.h"
#include "engine/assets/template.h"
#include "match/hud/frame/developer_toggles.h"
#include "match/hud/frame/end_turn_button.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/hud/seat.h"
#include "match/hud/widgets/hud_icon_button.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/online/match_clock.h"
#include "match/orchestration/online/spectating.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "match/orchestration/turns/resolution_speed.h"
#include "net/connection/server_clock.h"
#include "net/match/match_channel.h"
#include "ui/notice/free_room.h"

using namespace match;

namespace {

// How full the ring's two parts are, from 0 to 1: first the half for one ready player, then the
// one that completes it for both.
std::pair<float, float> RingOf(Seat& seat) {
  const EndTurnFillRing& ring = *seat.hud->endTurnButton->endTurnFillRing;
  return {ring.firstPart->filled, ring.fullPart->filled};
}

// Turns the seat into a spectator's, with a copy of its own state under another game id. Messages
// for it must carry "watched" and not "g".
void Watch(Seat& seat) {
  GameState watched = seat.State();
  watched.GameId = "watched";
  seat.game->spectating().EnterLiveSpectator(watched, "player1");
  seat.Run(0.1f);
}

}  // namespace

TEST_CASE("a pill lights for each pawn that acts, on both sides") {
  Seat seat;
  seat.Step("shark");
  CHECK(seat.Plays("Info Blue") == "VALIDED_BLUE");
  CHECK(seat.TimesHeard("actionQueued") == 1);
  // Lets shark's pill finish its lighting animation. Otherwise both pills would still play
  // VALIDED_BLUE below and couldn't be told apart.
  seat.Run(1);
  seat.Step("wakz");
  CHECK(seat.Plays("Info Blue") == "PILLS_BLUE VALIDED_BLUE");
  CHECK(seat.Plays("Header") == "PILLS_BLUE VALIDED_BLUE");
  seat.ClickOn(seat.hud->ActionRowCancelRect(seat.Pawn("shark").Id));
  CHECK(seat.Plays("Info Blue") == "PILLS_BLUE");
  // Nine is more than there are pills; the count stops at the three that exist.
  seat.server.network->match.OnOpponentActionCount.Raise(9);
  seat.Run(0.05f);
  CHECK(seat.Plays("Info Red") == "VALIDED_RED VALIDED_RED VALIDED_RED");
}

TEST_CASE("online the ring fills as both get ready, and a submitted turn can be taken back") {
  Seat seat;
  net::MatchChannel& match = seat.server.network->match;
  seat.GoOnline();
  seat.ClickOn(seat.hud->SubmitTurnRect());
  seat.Run(1);
  CHECK(seat.Reads("endTurnLabel") == "Annuler");
  CHECK(seat.Plays("blueReady") == "READY_BLUE");
  // One player is ready, so the first part is full and the second still empty.
  CHECK(RingOf(seat) == std::pair(1.0f, 0.0f));

  match.OnOpponentReady.Raise();
  seat.Run(1);
  CHECK(seat.TimesHeard("opponentReady") == 1);
  CHECK(RingOf(seat) == std::pair(1.0f, 1.0f));

  seat.ClickOn(seat.hud->SubmitTurnRect());
  CHECK(seat.TimesHeard("turnUnsubmit") == 1);
  match.OnOpponentUnready.Raise();
  // The repeated message changes nothing and must not sound again.
  match.OnOpponentUnready.Raise();
  CHECK(seat.TimesHeard("opponentUnready") == 1);
  seat.Run(0.2f);
  // The ring empties in the reverse order of its filling, so after 0.2 s the first part hasn't
  // begun to shrink.
  CHECK(RingOf(seat).first == 1);  // it waits for the other half
  seat.Run(1);
  CHECK(RingOf(seat) == std::pair(0.0f, 0.0f));
  CHECK(seat.Reads("endTurnLabel") == "Valider");
  CHECK_FALSE(seat.Shows("blueReady"));
  CHECK_FALSE(seat.Shows("redReady"));
}

TEST_CASE("a turn's result brings the player's mark once more, and the next turn takes both away") {
  Seat seat;
  seat.GoOnline();
  seat.game->TurnSubmitted = true;
  seat.server.network->match.OnOpponentReady.Raise();
  seat.Run(1);
  seat.server.network->match.OnTurnResult.Raise(nullptr);
  seat.Run(0.05f);
  // The result plays another animation on the player's own mark, while the opponent's keeps the
  // one it had.
  CHECK(seat.Plays("blueReady") == "READY_UX_BLUE");
  CHECK(seat.Plays("redReady") == "READY_RED");
  seat.Sounds();
  // During the playback a ready opponent belongs to the turn after this one, so no sound may come
  // yet.
  seat.game->IsResolving = true;
  seat.server.network->match.OnOpponentReady.Raise();
  seat.Run(1);
  CHECK(seat.TimesHeard("opponentReady") == 0);  // but as the next turn begins
  // Both flags fall before the event is raised, as at a real end of turn. The marks are then
  // checked without a frame between, so the event itself has to remove them.
  seat.game->TurnSubmitted = seat.game->IsResolving = false;
  seat.game->OnTurnResolved.Raise();
  CHECK_FALSE(seat.Shows("blueReady"));
  CHECK_FALSE(seat.Shows("redReady"));
}

TEST_CASE("a solo turn: the button rests, the banner holds the playback, the next turn begins afresh") {
  Seat seat;
  // Switches the HUD off and on twice before play. If it subscribed anew each time without letting
  // go, the click below would be heard more than once.
  for (bool isOn : {false, true, false, true}) seat.hud->object().SetActive(isOn);
  seat.Step("shark");
  seat.Run(5);
  CHECK_FALSE(seat.Shows("timerRoot"));  // nobody waits for this player
  seat.Sounds();
  seat.ClickOn(seat.hud->SubmitTurnRect());
  CHECK(seat.TimesHeard("turnSubmit") == 1);
  CHECK_FALSE(seat.hud->endTurnButton->submitTurnButton->isInteractable);
  // The playback starts some time after the click, so the test waits for the flag and not for a
  // fixed time.
  seat.RunUntil([&] { return seat.game->IsResolving; });
  seat.Run(1.5f);
  CHECK(TurnAnnouncementController::IsHolding());
  // The language changes while the banner stands, and its text must follow at once, without a
  // frame between.
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::English);
  CHECK(seat.Reads("phaseText") == "RESOLUTION PHASE");
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::French);
  CHECK(seat.Reads("phaseText") == "PHASE DE RÉSOLUTION");
  CHECK(seat.Reads("Header") == "Tour 1 · Résolution");
  CHECK_FALSE(seat.Shows("timerRoot"));
  // The submitted flag falls when the playback is over, however long it took; one more short run
  // lets the labels follow.
  seat.RunUntil([&] { return !seat.game->TurnSubmitted; });
  seat.Run(0.1f);
  CHECK(seat.Reads("phaseText") == "PHASE DE PRÉPARATION");
  CHECK(seat.Reads("infoTourLabel") == "Tour 2");
  CHECK(seat.Plays("Info Blue") == "");
  seat.Run(3);
  CHECK_FALSE(seat.Shows("TurnAnnoucement"));
}

TEST_CASE("the clock follows the server's deadline, and is heard in the last ten seconds") {
  Seat seat;
  seat.GoOnline();
  // Puts the server a minute ahead of this machine. A countdown reckoned from the local clock
  // would show 72 instead of 12.
  net::ServerClock::Hear(base::UtcMilliseconds() + 60000);
  seat.State().TurnDeadlineUtc = seat.game->clock().ServerNowUtc() + 12000;
  // Each "later" is a step from the moment before. After 2 and 0.5 s there are 9.5 s left, shown
  // as 10, so seconds are rounded up and no new tick is due. A leap over several seconds, from 10
  // to 6, ticks once. Past the deadline the clock stays at 0, and expiry sounds one time.
  const struct {
    double later;
    std::string seconds, sounds;
  } moments[] = {{0, "12", ""},         {2, "10", "timerAppear timerTick"},     {0.5, "10", ""},
                 {4, "6", "timerTick"}, {3, "3", "timerLastSeconds timerTick"}, {9, "0", "timerExpired"},
                 {1, "0", ""}};
  for (const auto& moment : moments) {
    seat.server.clock.Advance(moment.later);
    seat.Run(0.2f);
    std::string heard = seat.Sounds();
    auto sounds = base::Split(heard, " ");
    // Sounds of the same moment have no fixed order, so they are sorted like the expected words.
    std::ranges::sort(sounds);
    CHECK(seat.Reads("timerValueText") == moment.seconds);
    CHECK(base::Join(sounds, " ") == moment.sounds);
  }
  seat.Run(1);
  CHECK(seat.At("coloLayer").Get<engine::Graphic>()->color.r == 1);
  seat.State().NoTurnLimit = true;
  seat.Run(0.05f);
  CHECK_FALSE(seat.Shows("timerRoot"));
}

TEST_CASE("the server is asked for its clock every 2 s without a deadline, every 10 s with one") {
  Seat seat;
  // Counts requests by cutting the sent text at the word: three requests make four pieces. Sent
  // gives what is new since the last call, so the counts don't add up.
  auto askedIn = [&](float seconds) {
    seat.Run(seconds);
    return base::Split(seat.server.Sent(), "syncTimer").size() - 1;
  };
  seat.GoOnline();
  CHECK(askedIn(5) == 3);
  CHECK_FALSE(seat.Shows("timerRoot"));
  // With a deadline known the timer appears, and two requests are enough for 15 s.
  seat.State().TurnDeadlineUtc = seat.game->clock().ServerNowUtc() + 40000;
  CHECK(askedIn(15) == 2);
  CHECK(seat.Shows("timerRoot"));
}

TEST_CASE("a puzzle has as many rows and pills as it allows actions, and no clock") {
  Seat seat;
  // A copy, so that changing the number of actions leaves the catalogue as it was.
  content::PuzzleSO puzzle = *content::Get().FindPuzzle("tuto-base");
  const struct {
    int actions, rows, pills;
    float height;
  } cases[] = {{1, 1, 1, 141}, {2, 2, 2, 208}, {4, 3, 3, 275}, {6, 3, 5, 275}};
  // Rows stop at 3, and each one adds 67 to the panel: 141, 208, 275. Pills don't match each
  // number of actions: 4 actions get 3 pills, and 6 get 5.
  for (const auto& one : cases) {
    CAPTURE(one.actions);
    puzzle.actionsPerTurn = one.actions;
    seat.game->puzzles().LoadPuzzle(puzzle);
    seat.Run(0.1f);
    CHECK(std::ranges::count_if(seat.hud->TurnRowsParent()->Children(), &Object::IsActive) == one.rows);
    CHECK(seat.hud->TurnIndicatorPanel()->transform().Size().y == one.height);
    CHECK(std::ssize(seat.hud->turnInfoBar->ActiveRed->pills) == one.pills);
    CHECK_FALSE(seat.Shows("timerRoot"));
  }
}

TEST_CASE("the bar at the top makes way for a search's banner, and what hangs below it follows") {
  Seat seat;
  auto heightOf = [&](const char* name) { return seat.At(name).transform().AnchoredPosition().y; };
  float bar = heightOf("Panel Info Tour"), timer = heightOf("Timer");
  Object& banner = seat.hud->object().AddChild("Search");
  banner.transform().SetAnchors({0.5f, 1}, {0.5f, 1});
  // Centred on the top edge, 74 of the 148 reach into the screen. The 80 that the timer gives way
  // below clears them.
  banner.transform().SetSize({300, 148});  // half of it above the screen
  ui::FreeRoom::banner = banner;
  seat.Run(0.1f);
  // Caught in the middle of the slide: 40 after 0.1 s, half of the full way.
  CHECK(heightOf("Panel Info Tour") == doctest::Approx(bar - 40));
  seat.Run(1);
  CHECK(heightOf("Timer") == doctest::Approx(timer - 80));
  // The banner stays registered as the one to avoid, but takes no room while it is inactive.
  banner.SetActive(false);
  seat.Run(1);
  CHECK(heightOf("Panel Info Tour") == doctest::Approx(bar));
}

TEST_CASE("online duels have a speed, and tell the opponent's") {
  Seat seat;
  // The speed is a stored setting that outlives a test. Starting at index 0 makes three clicks go
  // x3, x5 and round again to x1.
  base::StoredSettings().SetInt("Quenvale.ResolutionSpeedIndex", 0);
  CHECK_FALSE(seat.Shows("ButtonSpeedResolution"));
  seat.GoOnline();
  seat.Run(0.1f);
  for (std::string speed : {"x3", "x5", "x1"}) {
    seat.ClickButton("ButtonSpeedResolution");
    CHECK(seat.TimesHeard("hudButtonClick") == 1);
    CHECK(seat.Reads("ButtonSpeedResolution") == speed);
    // Normal speed is the resting state, so the button is dimmed at x1 alone.
    CHECK(seat.At("ButtonSpeedResolution").Get<HudIconButton>()->IsDimmed() == (speed == "x1"));
  }
  const HudIconButton& look = *seat.At("ButtonSpeedResolution").Get<HudIconButton>();
  // The last click has left the pointer on the button, and the hover colour wins over the dimmed
  // one until the pointer moves away.
  CHECK(look.icon->color == look.contentHover);
  seat.Point({900, 500});
  CHECK(look.icon->color == look.contentDimmed);

  CHECK(seat.Reads("Red 3/opponentSpeed") == "");
  seat.server.Hear(R"({"type":"opponentSpeed","gameId":"g","speed":3,"resolutionSpeed":3})");
  CHECK(seat.Reads("Red 3/opponentSpeed") == "x3");
}

TEST_CASE("who watches can do nothing, and sees the clock only of the turn that is shown") {
  Seat seat;
  Watch(seat);
  seat.input->OnPawnSelected.Raise(seat.Pawn("shark"));
  for (std::string control : {"Fin Tour", "IndicateurTour", "InfoPawn/Spells", "InfoPawn/Evolutions", "timerRoot"})
    CHECK_MESSAGE(!seat.Shows(control), control);
  // This deadline is for turn 2 while the board still shows an earlier turn, so no timer may
  // appear until the turn number catches up below.
  seat.game->clock().SetSpectatorDeadline(2, seat.game->clock().ServerNowUtc() + 5000);
  seat.Run(0.05f);
  CHECK_FALSE(seat.Shows("timerRoot"));
  seat.State().TurnNumber = 2;
  seat.State().NoTurnLimit = false;
  seat.Sounds();
  seat.Run(0.05f);
  CHECK(seat.Reads("timerValueText") == "5");
  // Five seconds left would tick for a player; a spectator hears nothing.
  CHECK(seat.Sounds() == "");
  seat.game->IsReplay = true;  // the turns of a recorded match have no end
  seat.Run(0.05f);
  CHECK_FALSE(seat.Shows("timerRoot"));
}

TEST_CASE("who watches is told whom, who is ready, and who has lost the connection") {
  Seat seat;
  Watch(seat);
  auto red = seat.State().Players[1].Id.String();
  auto says = [&](const std::string& words) { return seat.Reads("watchingText").find(words) != std::string::npos; };
  // Speaks as the server about the red player. The run afterwards lets the HUD take the message
  // in.
  auto hear = [&](const std::string& type) {
    seat.server.Hear(R"({"type":")" + type + R"(","gameId":"watched","playerId":")" + red + "\"}");
    seat.Run(0.1f);
  };
  CHECK(says("Tu regardes"));
  hear("playerReady");
  CHECK(seat.Shows("redReady"));
  CHECK_FALSE(seat.Shows("blueReady"));
  // The end of an earlier turn must not wipe a mark that was set for the next one, unlike for a
  // player, whose marks go with this event.
  seat.game->OnTurnResolved.Raise();  // the turn before was still on the board
  seat.Run(0.1f);
  CHECK(seat.Shows("redReady"));
  hear("playerUnready");
  seat.Run(1);
  CHECK_FALSE(seat.Shows("redReady"));
  // The time to come back is an end point on the server's clock, in milliseconds: 61'000 from now
  // reads 1:01.
  seat.server.network->match.OnOpponentDisconnected.Raise(red, net::ServerClock::NowUtc() + 61'000, 0);
  seat.Run(0.1f);
  CHECK(says("1:01 pour revenir"));
  seat.server.network->match.OnOpponentReconnected.Raise(red);
  seat.Run(0.1f);
  CHECK(says("Tu regardes"));
}

TEST_CASE("a caster sees both plans, one at each edge") {
  Seat seat;
  Watch(seat);
  // Hiding panels that were never shown must not create them.
  seat.hud->ShowCasterTurnPanels(false);
  CHECK_FALSE(seat.canvas->FindDeep("CasterTurnRed"));
  const core::GameAction red[] = {{.PawnId = "player2_king", .TargetPosition = {2, 9}}};
  // Blue's plan is empty and still gets its panel, with a row that says there is no move. Red's
  // tile {2, 9} is C1: third letter, 10 - 9 = 1.
  seat.hud->ShowCasterTurnPanels(true, {}, red);
  seat.hud->SetCasterReady(true, false);
  seat.Run(0.1f);
  CHECK(seat.Reads("CasterTurnRed/Row 0/moveTile") == "C1");
  CHECK(seat.Shows("CasterTurnBlue/Row 0/noMove"));
  CHECK_FALSE(seat.Shows("CasterTurnRed/Row 0/cancelButton"));
  // Both panels stand equally far from the middle, at opposite edges.
  CHECK(seat.At("CasterTurnRed").transform().LocalPosition().x ==
        -seat.At("CasterTurnBlue").transform().LocalPosition().x);
  CHECK(seat.Shows("blueReady"));
  CHECK_FALSE(seat.Shows("redReady"));
  seat.hud->ShowCasterTurnPanels(false);
  CHECK_FALSE(seat.Shows("CasterTurnBlue"));
}

TEST_CASE("a developer plays the other side, seen from there") {
  Seat seat;
  auto& toggles = *engine::Spawn<DeveloperToggles>("hud/developer_toggles", seat.hud);
  seat.State().Players[1].Name = "Bob";
  // Both positions are copied before the switch, which turns the board and with it what the king's
  // position means.
  Position home = seat.Pawn("king").Position, far = seat.State().GetKing("player2")->Position;
  toggles.debugMirrorToggle->Invoke();
  CHECK(seat.game->LocalPlayerId() == "player2");
  CHECK(seat.hud->turnInfoBar->ActiveBlue->username->text == "Bob");
  // On a board of 10 by 10 the other side's view is a half turn: {4, 9} is seen at {5, 0}. "king"
  // now means player2's own.
  CHECK(seat.Pawn("king").Position == Position{9 - far.X, 9 - far.Y});
  toggles.debugMirrorToggle->Invoke();
  CHECK(seat.Pawn("king").Position == home);
  // Seat starts with the AI disabled, so the first press turns it on and the second off again; the
  // button is red while it is off.
  for (bool isOff : {false, true}) {
    toggles.debugDisableAIToggle->Invoke();
    seat.Run(0.5f);
    CHECK(seat.game->DisableAI == isOff);
    CHECK(toggles.debugDisableAIToggle->object().Get<engine::Graphic>()->shade ==
          (isOff ? Color{1, 0, 0, 1} : Color{}));
  }
}
