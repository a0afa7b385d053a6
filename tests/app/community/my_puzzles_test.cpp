/*
 * Checks an author's own puzzles: the tabs with their counts, the buttons of a row, loading page
 * by page, and the drawn thumbnails. Most of it goes through the window by clicks. The paging test
 * feeds MyPuzzlesPages by hand instead, to fix the order in which answers arrive, and uses the
 * game merely to let time pass.
 */
#include "app/community/in_community.h"

using namespace features;
using OwnRow = MyPuzzlesRowView;

TEST_CASE("an author sorts his puzzles by status, hides, duplicates and deletes them") {
  InCommunity game;
  game.OpenMine();
  CHECK(game.Shows("Aucun puzzle créé pour le moment"));
  game.Act("click emptyCreateButton");
  game.Command("puzzles Ann 6");
  MyPuzzlesPanel::RefreshList();
  MyPuzzlesPanel::SetNotificationCount(100);
  game.Run(0.2);
  auto& view = game.Seen<MyPuzzlesView>();
  auto counts = [&] { return base::Join(view.tabs, " ", [](auto tab) { return tab->countText->text; }); };
  // The first tab counts the whole list and the others one status each: 1 + 1 + 1 + 3 = 6.
  CHECK(counts() == "6 1 1 1 3");
  CHECK(view.notificationsBadgeText->text == "99+");
  CHECK(game.Shows("Trop proche d'un puzzle"));

  game.Act("click TestingTab");
  CHECK(view.hintText->text.starts_with("Encore 2 votes pour être validé"));
  CHECK(view.hintText->text.ends_with("d'au moins 1,8 / 5."));
  CHECK(view.primaryLabel->text == "VOIR");
  // The copy becomes a draft, which makes 7 puzzles with 2 drafts. The side button then moves the
  // tested one to the last tab, from 3 to 4, and leaves this tab empty.
  game.Act("click DUPLIQUER; wait 0.3; click Row0/Actions/sideButton");
  CHECK(counts() == "7 2 0 1 4");
  CHECK(game.Shows("Rien dans cette catégorie"));

  // Deleting a draft takes two clicks on the same button. The question goes away by itself within
  // 3 seconds.
  game.Act("click DraftsTab; wait 0.1; click Row0/Actions/sideButton");
  CHECK(game.Shows("Confirmer"));
  game.Run(3);
  CHECK_FALSE(game.Shows("Confirmer"));
  // Asking on one row and clicking on another deletes nothing; the question moves to the second
  // row.
  game.Act("click Row1/Actions/sideButton; click Row0/Actions/sideButton");
  CHECK(counts() == "7 2 0 1 4");
  // Row0 was asked about by the last click above, so this one is the answer, and a draft goes.
  game.Act("wait 0.6; click Row0/Actions/sideButton");
  CHECK(counts() == "6 1 0 1 4");
  game.Act("click Row0; click Row0");
  CHECK(game.host.asked == std::vector<std::string>{"create", "edit Peau de banane 1"});

  game.Act("click searchField; type zzz; key Enter");
  CHECK(game.Shows("Aucun résultat pour"));
}

TEST_CASE("own puzzles load ten pages by themselves, and a refresh keeps the old list until it is whole") {
  InCommunity game;
  MyPuzzlesPages pages;
  auto page = [](int number, bool isLast = false) {
    // Puzzle 0 comes with each page but must be listed once, so page 3 brings the list to 4
    // puzzles and not to 8.
    return net::PuzzleListPage{.Puzzles = {InCommunity::Made(number), InCommunity::Made(0)},
                               .NextCursor = isLast ? net::Text() : "more",
                               .AppendToList = number > 0};
  };
  pages.Query(true);
  // Two answers that don't fit the query are refused: one for another search, and one that
  // continues a list whose first page hasn't come.
  CHECK_FALSE(pages.Take({.AppliedSearch = "older"}));
  CHECK_FALSE(pages.Take(page(1)));
  for (int number = 0; number < 10; ++number) {
    REQUIRE(pages.Take(page(number)));
    CHECK(std::ssize(pages.Puzzles()) == number + 1);
  }
  // Ten pages are the limit for loading unasked. The cursor still says there is more, but the
  // eleventh page has to be requested.
  CHECK_FALSE(pages.Loading());
  CHECK((pages.RequestNextPage() && pages.Take(page(10)) && !pages.Loading()));

  pages.Query(false);
  pages.Take(page(0));
  // A refresh collects its pages aside. The 11 old puzzles stay until the last page is in, and
  // then the 2 new ones take their place.
  CHECK(pages.Puzzles().size() == 11);
  pages.Take(page(1, true));
  CHECK(pages.Puzzles().size() == 2);

  pages.Query(false);
  game.Run(0.2);
  // Giving up on a refresh falls back to the old list, which is still good. After Query(true)
  // there is no list to fall back on, so the state becomes Error.
  CHECK(pages.GiveUpAfter(0.1f));
  CHECK((pages.Puzzles().size() == 2 && pages.State() == MyPuzzlesPages::ListState::Ready));
  pages.Query(true);
  game.Run(0.2);
  CHECK((pages.GiveUpAfter(0.1f) && pages.State() == MyPuzzlesPages::ListState::Error));
}

TEST_CASE("own puzzles appear when the connection is back") {
  // Without a player name the game starts signed out. The puzzle is made for Ann's account
  // meanwhile, and has to appear without another click once she is signed in.
  InCommunity game({.player = ""});
  game.standIn.AccountOf("Ann");
  game.Command("puzzles Ann 1");
  game.OpenMine();
  CHECK(game.Shows("Pas connecté au serveur"));
  game.standIn.SignIn("Ann");
  game.Run(0.5);
  CHECK(game.Rows<OwnRow>().size() == 1);
}

TEST_CASE("a thumbnail has the player at its foot, and is drawn anew when its puzzle changes") {
  InCommunity game;
  game.OpenMine();
  PuzzleThumbnails thumbnails(game.Seen<MyPuzzlesView>());
  core::PuzzleData puzzle{.PuzzleId = "p", .GridWidth = 2, .GridHeight = 3};
  puzzle.PlayerPawns = {{"sakor", {1, 2}}};
  puzzle.EnemyPawns = {{"king", {0, 0}}};
  Ref<engine::Texture> first = thumbnails.Thumbnail(puzzle, {});
  engine::Image image = first->Pixels().value();
  CHECK((image.width == 15 && image.height == 22));
  // Cells are turned over in the picture: the player in row 2 is found at pixel row 1, and the
  // king in row 0 at pixel row 15. Of the 15 columns, 8 lies in the right cell and 1 in the left.
  CHECK(image.At(8, 1)[2] == 0xFA);
  CHECK(image.At(1, 15)[1] == 0x8A);
  // An unchanged puzzle gets the same texture again.
  CHECK(thumbnails.Thumbnail(puzzle, {}) == first);
  puzzle.Status = core::PuzzleStatus::Hidden;
  CHECK(thumbnails.Thumbnail(puzzle, {}));
  // The reference has become empty, so the old texture was destroyed when the changed puzzle was
  // drawn.
  CHECK_FALSE(first);
}
