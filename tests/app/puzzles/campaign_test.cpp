/*
 * Plays the king's campaign from its window to the end screen and back, then checks the texts and
 * figures of that screen without playing. In play, a win gives stars, stars open the next level
 * and reach reward tiers, and a reward is claimed in the window. The later tests hand made-up
 * results and tiers straight to the code that fills the end screen, so that rare cases need no
 * match.
 */
#include "app/puzzles/at_puzzles.h"
#include "features/puzzles/campaign/kill_the_king_end.h"
#include "features/puzzles/campaign/kill_the_king_panel.h"
#include "match/end/match_end_screen.h"
#include "net/account/player_profile.h"

using namespace features;
using match::MatchEndScreen;

TEST_CASE("a level of the campaign is played from its window, and its stars bring the first reward") {
  AtPuzzles game;
  game.hub().LoadPuzzleKillTheKing();
  game.Do("wait 0.3; click Level3");
  CHECK(game.Shows("au niveau 2 pour débloquer"));
  game.Do("click Level2");
  CHECK(game.Shows("VERROUILLÉ"));
  // Trying to play a locked level leaves the window open and starts nothing.
  game.Do("click SolveLevel; wait 0.3");
  CHECK(KillTheKingPanel::IsOpen());
  CHECK(!game.Shows("RÉCUPÉRER"));

  game.Do("click Level1; click SolveLevel");
  game.WaitForBoard();
  game.Solve();
  game.RunUntil(&MatchEndScreen::IntroDone);
  CHECK(game.Shows("PARFAIT"));
  game.RunUntil([&] { return game.Shows("PALIER DÉBLOQUÉ · 100 or"); }, 10);

  game.Do("click replayButton; wait 0.5");
  REQUIRE(KillTheKingPanel::IsOpen());
  CHECK(game.Shows("TA MÉDAILLE"));
  // Read before the claim, so that the check sees just the 100 gold of this tier. The claim may be
  // made once: its button is gone afterwards.
  int gold = game.network().profile.Cached().Gold;
  game.Do("click Tier3/Claim; wait 0.3");
  CHECK(game.network().profile.Cached().Gold == gold + 100);
  CHECK(game.Shows("Obtenu"));
  CHECK(!game.Shows("RÉCUPÉRER"));
  CHECK(!game.logged.Has("ne suit pas la liste"));

  game.Do("click CurrentLevel; click SolveLevel; wait 0.3");
  CHECK(game.Puzzles().CurrentPuzzleIndex() == 1);
  // Ending turns without a move loses the level, which leaves the next one without a star to open
  // it.
  game.DoNothingUntil(&MatchEndScreen::IsOpen);
  game.RunUntil(&MatchEndScreen::IntroDone);
  CHECK(game.Shows("ÉCHEC"));
  game.Do("click replayButton; wait 0.2");
  CHECK(MatchEndScreen::IsOpen());  // the next level is still locked
  game.Do("click lobbyButton; wait 0.3");
  CHECK(game.Puzzles().PuzzleTurnCount() == 0);
  game.Do("click ButtonPuzzleList; wait 0.3; click LeaveCampaign");
  game.Reach("MainMenu");
}

TEST_CASE("stars that were won on another device open the campaign's levels") {
  AtPuzzles game;
  // The medals reach the server before the window opens. Three levels won in a row open the one
  // after them, and their six stars are enough for a reward to be waiting.
  game.HasWon("kill_the_king", {3, 1, 2});
  game.hub().LoadPuzzleKillTheKing();
  game.Run(0.2);
  CHECK(KillTheKingPanel::Instance().Selected() == 3);
  CHECK(game.Shows("RÉCUPÉRER"));
  game.Do("key Escape; wait 0.2");
  CHECK(!KillTheKingPanel::IsOpen());
}

TEST_CASE("the end of a level has the words and buttons of its result") {
  RunningGame game;
  PuzzleSO level{.goldNbTurns = 3, .silverNbTurns = 7, .bronzeNbTurns = 9};
  struct Case {
    bool success;
    int stars, before, turns;
    bool hasNext;
    std::string title, line, buttons;
  };
  // The level gives gold up to 3 turns, silver up to 7 and bronze up to 9. So 9 turns are 2 too
  // many for the next star, 4 turns are 1 too many, and a win in 10 earns no star and counts as
  // too slow. After a failure the next level is named by its number while it is locked, and
  // plainly as the next one if an earlier star has opened it.
  for (const Case& one : std::vector<Case>{
           {false, 0, 0, 2, true, "ÉCHEC", "<b>Niveau raté.</b> Gagne en 9 tours pour ta première étoile.",
            "TOUS LES NIVEAUX|RÉESSAYER|NIVEAU 4"},
           {false, 0, 2, 2, true, "ÉCHEC", "<b>Niveau raté.</b> Ton record reste 2 étoiles.",
            "TOUS LES NIVEAUX|RÉESSAYER|NIVEAU SUIVANT"},
           {true, 1, 0, 9, true, "NIVEAU RÉUSSI !", "<b>Première étoile !</b> Le niveau 4 est débloqué.",
            "RÉESSAYER|NIVEAU SUIVANT|TOUS LES NIVEAUX"},
           {true, 1, 0, 9, false, "NIVEAU RÉUSSI !",
            "<b>Première étoile !</b> 2 tours de moins pour l'étoile suivante.", "RÉESSAYER|TOUS LES NIVEAUX|"},
           {true, 2, 1, 4, false, "NOUVEAU RECORD !", "Résolu en 4 tours. 1 tour de moins pour l'étoile suivante.",
            "RÉESSAYER|TOUS LES NIVEAUX|"},
           {true, 3, 3, 3, false, "PARFAIT !", "Résolu en 3 tours. Toujours les 3 étoiles !",
            "RÉESSAYER|TOUS LES NIVEAUX|"},
           {true, 2, 3, 5, false, "NIVEAU RÉUSSI", "Résolu en 5 tours. Ton record reste 3 étoiles.",
            "RÉESSAYER|TOUS LES NIVEAUX|"},
           {true, 0, 0, 10, true, "TROP LENT", "Résolu en 10 tours. Finis en 9 tours pour débloquer le niveau 4.",
            "TOUS LES NIVEAUX|RÉESSAYER|NIVEAU 4"}}) {
    PuzzleResult result{level, one.success, one.stars, one.before, one.turns, 2, true, one.hasNext};
    match::EndRequest request = KillTheKingEnd::RequestFor(result, {});
    const match::KtkEnd& end = *request.ktk;
    CHECK(PlainSpaces(request.resultText) == one.title);
    CHECK(PlainSpaces(end.line) == one.line);
    // The left and main buttons must exist; the right one may be missing, which leaves an empty
    // last part, as in the rows that end with a bar.
    CHECK(end.left->label + "|" + end.main->label + "|" + (end.right ? end.right->label : "") == one.buttons);
  }
}

TEST_CASE("the gauge and the track stand between the tiers around the total") {
  RunningGame game;
  std::vector<CampaignTier> tiers{{{.gold = 10}, 5}, {{.chests = {"rare"}}, 10, 2}, {.stars = 20}};
  auto fill = [&](int total, int gain) {
    match::KtkEnd end{.starsNow = gain, .totalBefore = total};
    // The tier at 5 stars counts as claimed, those at 10 and 20 don't.
    KillTheKingEnd::FillCampaign(end, tiers, [](int stars) { return stars == 5; });
    return end;
  };
  // 12 stars and 1 gained make 13: past the tier at 10, 7 short of 20, with the reward at 10 still
  // to be claimed. With 4 and 1 the tier at 5 is reached, but it is claimed already, so nothing is
  // pending.
  CHECK(fill(12, 1).prevMilestone == 10);
  CHECK(fill(12, 1).captionRemaining == "Encore 7 étoiles");
  CHECK(fill(12, 1).pendingCount == 1);
  CHECK(fill(4, 1).pendingCount == 0);
  // The tenth star reaches the tier with two chests, hence the x2.
  CHECK(fill(9, 1).reachedChip.ends_with(" x2"));
  CHECK(fill(8, 1).chestClosed == fill(4, 1).chestClosed);  // what waits comes before what is still far
  CHECK(fill(20, 0).nextMilestone == -1);
  CHECK(fill(20, 0).captionRemaining == "Tous les paliers sont atteints");
  // Three tiers stand at 1, 3 and 5 sixths of the track, and the fill moves evenly between them:
  // 15 is halfway from 10 to 20, so 4 sixths. Beyond the last tier it stays at 5.
  for (auto [total, sixths] : {std::pair{0, 0}, {5, 1}, {10, 3}, {15, 4}, {99, 5}})
    CHECK(KtkTrackView::FillFor(tiers, total) == doctest::Approx(sixths / 6.0));
}
