#include "app/puzzle_editor/author.h"
#include "features/community/catalogue/community_catalog_panel.h"
#include "features/community/comments/puzzle_comments_window.h"
#include "features/community/notifications/puzzle_notifications_window.h"
#include "features/puzzle_editor/play/test_play.h"
#include "features/puzzle_editor/rating/vote_view.h"
#include "ui/pips/notification_pip.h"

namespace {

using namespace features;
using core::PuzzleData;

struct Rater : Author {
  using Author::Author;

  // In two turns, so that the record can be beaten.
  void Publish(net::NetworkManager& author) {
    PuzzleData puzzle = MateInOne();
    // Two empty turns pass for the author's solution, so the record is 2 and the win in one turn
    // beats it.
    puzzle.BestSolution = {{}, {}};
    puzzle.BestSolutionTurns = 2;
    // Publishing needs the id that the server gives on submission, so it is sent from the answer.
    // Settle has to come before Disconnect, or nobody would be listening when that answer arrives.
    base::Connection listening = author.puzzles.OnPuzzleSubmitted.Connect(
        [&](const net::Text& puzzleId, const net::Text&) { author.puzzles.SendPublishPuzzle(*puzzleId); });
    author.puzzles.SendSubmitPuzzle(puzzle);
    standIn.Settle();
    listening.Disconnect();
  }
  void FindAndWin() {
    // Selecting the whole field first replaces an earlier search, as this is called twice in one
    // game.
    Do("wait 0.5; click searchField; key LeftControl+A; type roi acculé; key Enter; wait 0.5; click playButton");
    Win({5, 3});
    RunUntil([&] { return Shows("PUZZLE RÉSOLU"); }, 30);
    Run(0.5);
  }
  // Of a puzzle that the server has not heard of.
  void AwaitRating() {
    Open();
    PuzzleData puzzle = MateInOne();
    puzzle.OwnerUsername = "<b>Bob";
    puzzle.BestSolutionTurns = 3;
    // The puzzle has to be in play before the panel waits: Hear takes its id from there.
    Editor().PlayPublicPuzzle(puzzle);
    Editor().testPlay->rating->ShowRatingPanelWaiting(puzzle, 2);
  }
  // A completion without an id is taken to be about the puzzle in play; one with an id keeps it,
  // which lets a test speak of another puzzle.
  void Hear(net::PuzzleCompletionEvent completion) {
    if (!completion.PuzzleId) completion.PuzzleId = Editor().testPlay->PublicPuzzleBeingPlayed()->PuzzleId;
    network().puzzles.OnPuzzleCompletionRecorded.Raise(completion);
    Run(0.1);
  }

  PuzzleVoteView& Card() { return *world().Find<PuzzleVoteView>(); }
  void Choose(Ref<Button> button) { ClickOn(&button->object()); }
  // The pip has to be visible and show exactly 1, so a second notification would fail this as
  // well.
  bool HasPip(std::string_view place) {
    auto* pip = world().FindObject(place)->InChildren<ui::NotificationPip>();
    return IsActive(pip->body) && pip->label->text == "1";
  }
};

}  // namespace

TEST_CASE("a won puzzle is rated and commented, and the pips and the bell lead its author to it") {
  Rater game;
  game.Publish(game.network());
  game.Kill();
  game.Launch({.scene = "MainMenu", .player = "Bob"});
  game.Open();
  game.FindAndWin();
  CHECK(game.Shows("NOUVEAU RECORD"));
  // Index 2 among the half-star buttons is two and a half stars, which leaves as interest 50.
  game.Choose(game.Card().starHalfButtons[2]);
  CHECK(game.Shows("2,5 / 5"));
  CHECK(game.Shows("Sympa"));
  // Stars alone are not enough: the button opens once a difficulty is chosen, too.
  CHECK_FALSE(game.Card().submitButton->CanInteract());
  game.Choose(game.Card().difficultyButtons[5]);
  CHECK(game.Shows("3 / 5 · Corsé"));
  game.Do("click commentInput; type Joli : bravo; click 0 COMMENTAIRE; wait 0.5");
  CHECK(PuzzleCommentsWindow::IsOpen());
  game.Do("key Escape; wait 0.1; click ENVOYER MA NOTE; wait 1");
  CHECK(game.TimesLogged(R"("difficulty":60,"interest":50,"comment":"Joli : bravo")") == 1);
  CHECK_FALSE(game.Shows("NOTE NON ENVOYÉE"));
  REQUIRE(CommunityCatalogPanel::IsOpen());

  // Winning again brings back the vote that was sent: difficulty 3, and a comment of 12
  // characters. Skipping then sends nothing, so the log still holds one rating.
  game.FindAndWin();
  CHECK(game.Shows("MODIFIER MA NOTE"));
  CHECK(game.Shows("record 1 par Bob"));
  CHECK(game.Shows("3 / 5 · Corsé"));
  CHECK(game.Shows("12 / 500"));
  game.Do("click skipButton; wait 0.5");
  CHECK(game.TimesLogged("submitPuzzleRating") == 1);

  game.Kill();
  game.Launch({.scene = "MainMenu"});
  game.Do("wait 1; move Observatory; wait 1");
  CHECK(game.HasPip("Observatory"));
  CHECK(game.HasPip("PanelInfoZoneBottom/Choices/LoadPuzzleEditor"));
  game.Do("click PanelInfoZoneBottom/Choices/LoadPuzzleEditor; wait 2");
  CHECK(game.world().FindObject("myPuzzlesBadge"));
  game.Do("click myPuzzlesButton; wait 0.5");
  CHECK(game.world().FindObject("notificationsBadge"));
  game.Do("click notificationsButton; wait 0.5");
  CHECK(game.Shows("Bob a commenté"));
  CHECK(game.Shows("Joli"));
  CHECK(game.Shows("1 NOUVELLE"));
  CHECK_FALSE(game.world().FindObject("notificationsBadge"));
  game.Do("click Row_PuzzleComment/actionButton; wait 1");
  CHECK_FALSE(PuzzleNotificationsWindow::IsOpen());
  REQUIRE(PuzzleEditorUI::IsEditing());
  CHECK(game.Puzzle().DisplayName == "Le roi acculé");
  CHECK(ui::PipCounts::Of(ui::PipSource::PuzzleNotifications) == 0);
}

TEST_CASE("an author cannot rate his own puzzle") {
  Rater game(true);
  game.Publish(game.network());
  game.Open();
  game.Editor().PlayPublicPuzzle(game.OnServer().at(0));
  // The panel has to be waiting before the completion is sent, since the answer to it carries the
  // refusal.
  game.Editor().testPlay->rating->ShowRatingPanelWaiting(game.OnServer().at(0), 2);
  game.network().puzzles.SendPuzzleCompletion(game.OnServer().at(0).PuzzleId, 2);
  game.Run(0.5);
  CHECK(game.Shows("tu ne peux pas le noter"));
  CHECK_FALSE(game.Shows("TU AS AIMÉ"));
  game.Do("click CONTINUER; wait 0.5");
  CHECK(CommunityCatalogPanel::IsOpen());
}

TEST_CASE_FIXTURE(Rater, "the vote card opens by itself without an answer, and keeps a vote that cannot be sent") {
  AwaitRating();
  // An answer about another puzzle doesn't end the wait. With the 0.1 seconds that Hear runs, 4.6
  // have passed at the first check and 5.2 at the second; the card opens in between.
  Hear({.PuzzleId = "another", .EligibleForRating = true});
  Run(4.5);
  CHECK(Shows("Enregistrement de ta victoire"));
  Run(0.6);
  CHECK(Shows("Clique une étoile"));
  CHECK(Shows("record 3 par <b>Bob"));

  // The answer comes after the card has opened and still fills it. An interest of 5 becomes half a
  // star, and so goes back as 10.
  Hear({.EligibleForRating = true, .YourDifficulty = 100, .YourInterest = 5, .NewRecord = true, .RecordTurns = 3});
  CHECK(Shows("NOUVEAU RECORD"));
  CHECK_FALSE(IsActive(Card().recordGroup));
  // The emoji counts for more than one character, so it doesn't fit behind the 499 letters and is
  // dropped whole.
  Card().commentInput->Set(std::string(499, 'a') + "😀");
  CHECK(Shows("499 / 500"));

  network().Disconnect();
  Do("click ENVOYER MA NOTE; wait 0.5");
  CHECK(Shows("NOTE NON ENVOYÉE"));
  REQUIRE(Card().Vote());
  CHECK(Card().Vote()->interest == 10);
  CHECK(Card().Vote()->difficulty == 100);
}

TEST_CASE_FIXTURE(Rater, "what is chosen and written before the server's answer stays") {
  AwaitRating();
  Run(5.5);
  // Index 3 among the full stars is four stars, so interest 80. The answer below brings no earlier
  // vote and must not clear what was chosen.
  Choose(Card().starFullButtons[3]);
  Choose(Card().difficultyButtons[5]);
  Do("click commentInput; type Joli");
  Hear({.EligibleForRating = true, .NewRecord = true, .RecordTurns = 3});
  CHECK(Shows("NOUVEAU RECORD"));
  REQUIRE(Card().Vote());
  CHECK(Card().Vote()->interest == 80);
  CHECK(Card().Vote()->comment == "Joli");
}

TEST_CASE_FIXTURE(Rater, "without the vote card two sliders rate a puzzle, and a refusal is told") {
  app::OlderEditorPanels older;
  AwaitRating();
  CHECK(Shows("Enregistrement..."));
  // The reason for the refusal outweighs EligibleForRating: the record is shown, but nothing to
  // send a vote with.
  Hear({.EligibleForRating = true, .RatingBlockedReason = "own_puzzle", .BestSolutionTurns = 3});
  CHECK(Shows("3T par"));
  CHECK_FALSE(Shows("ENVOYER"));

  Hear({.EligibleForRating = true, .AlreadyRated = true, .YourDifficulty = 72});
  CHECK(Shows("Modifie ta note"));
  Do("drag ratingInterestSlider ratingInterestValue");
  CHECK(Shows("100"));
  Do("click METTRE À JOUR MA NOTE; wait 0.5");
  // The slider that wasn't touched keeps 72 instead of rounding it to half stars. The closing
  // brace right after the interest shows that no comment is sent.
  CHECK(TimesLogged(R"("difficulty":72,"interest":100})") == 1);
  CHECK(CommunityCatalogPanel::IsOpen());
  CHECK(Shows("NOTE NON ENVOYÉE"));  // the server knows no such puzzle
}

TEST_CASE_FIXTURE(Rater, "a muted player is told once that the vote was refused") {
  AwaitRating();
  Hear({.EligibleForRating = true, .YourDifficulty = 60, .YourInterest = 50});
  // The earlier vote has filled both scales, so it can be sent as it is.
  Card().submitButton->clicked.Raise();
  network().puzzles.OnPuzzleError.Raise({.message = "muted", .code = "muted"});
  Run(0.5);
  CHECK(Shows("MESSAGE NON ENVOYÉ"));
  CHECK_FALSE(Shows("NOTE NON ENVOYÉE"));
}

TEST_CASE("scores become halves of stars, and an exact half goes to the even one") {
  // Tens are rounded to whole halves: 45 is 4.5 halves and goes to 4, so 2 stars, while 55 goes to
  // 6, so 3. A score of 5 would round to nothing, yet shows half a star.
  for (auto [score, shown] : {std::pair(0, 0.0f), {5, 0.5f}, {45, 2.0f}, {50, 2.5f}, {55, 3.0f}, {100, 5.0f}})
    CHECK(VoteScale::FromServerScale(score) == shown);
  // A started star counts as a full level, and levels begin at 0: 1.5 stars give 1, 4.5 give 4.
  // Without stars there is no level, hence -1.
  for (auto [shown, level] : {std::pair(0.0f, -1), {0.5f, 0}, {1.0f, 0}, {1.5f, 1}, {3.0f, 2}, {4.5f, 4}})
    CHECK(VoteScale::DifficultyLevel(shown) == level);
}
