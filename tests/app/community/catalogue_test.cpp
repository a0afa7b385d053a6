#include "app/community/in_community.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "features/community/comments/puzzle_comments_panel.h"
#include "features/community/comments/puzzle_comments_window.h"

using namespace features;
using CatalogRow = CommunityCatalogRowView;

TEST_CASE("the catalogue is sorted, searched and filtered, and hands its puzzles to the host") {
  InCommunity game;
  game.OpenCatalogue();
  auto& view = game.Seen<CommunityCatalogView>();
  std::size_t all = game.Rows<CatalogRow>().size();
  CHECK(game.Rows<CatalogRow>()[0]->rankText->text == "#1");
  CHECK(view.previewTitleText->text == game.Rows<CatalogRow>()[0]->titleText->text);

  game.Act("click NewTab");
  CHECK(view.previewMetaText->text.find("il y a") != std::string::npos);  // the selection has stayed
  game.Act("click Row0");
  CHECK(view.previewTitleText->text == "Colis piégé");
  CHECK(view.interestValue->text == "Aucun vote");
  // Under this tab the row carries the pill for new puzzles in place of its rank.
  CHECK(IsActive(game.Rows<CatalogRow>()[0]->newPill));
  CHECK_FALSE(IsActive(game.Rows<CatalogRow>()[0]->rankRoot));
  CHECK(view.boardPreview->object().FindDeep("Unit_gobgg"));
  CHECK(view.boardPreview->object().AllInChildren<engine::SkeletonGraphic>().size() == 4);  // one is an aura
  CHECK(view.boardPreview->object().FindDeep("LevelStar"));
  CHECK(game.host.asked.empty());
  // The row is selected already, and selecting it asked nothing of the host. Three quick clicks
  // must lead to one request to play, not two.
  game.Act("click Row0; click Row0; click Row0");
  CHECK(game.host.asked == std::vector<std::string>{"play Colis piégé"});

  game.Do("click searchField; type maelle; wait 0.2");
  // The list waits for a pause in typing: after 0.2 it is unchanged, after another 0.4 it is
  // filtered. Neither title found contains the typed word, so the search looks at more than
  // titles.
  CHECK(game.Rows<CatalogRow>().size() == all);
  game.Run(0.4);
  CHECK(game.Titles<CatalogRow>() == "Chat perché, Peau de banane");
  // The pawn filter narrows the result of the search. It stays in force when the search is cleared
  // below, which is why the list doesn't grow again.
  game.Act("click pawnDropdown; wait 0.2; click Huz");
  CHECK(game.Titles<CatalogRow>() == "Peau de banane");
  game.Act("click searchClearButton; wait 0.2; click validatedChip");
  CHECK(game.Titles<CatalogRow>() == "Peau de banane");
  game.Act("click GemsTab");
  CHECK(game.Shows("Aucun puzzle ne correspond"));
  // With no row left, the preview must not go on showing a puzzle that isn't listed.
  CHECK_FALSE(IsActive(view.previewContent));

  game.Act("key Escape");
  CHECK_FALSE(CommunityCatalogPanel::IsOpen());
  CHECK(game.host.asked.back() == "close");
}

TEST_CASE("the catalogue loads more at its end, and says when the server is silent") {
  InCommunity game;
  app::OtherPlayer& bob = game.standIn.AddPlayer("Bob");
  for (int i = 0; i < 16; ++i) {
    core::PuzzleData puzzle = InCommunity::Made(i);
    // Markup in a name must appear as typed; the last row's title is checked for that below.
    puzzle.DisplayName = "<b>Essai";
    bob.network.puzzles.SendSubmitPuzzle(puzzle);
    bob.network.puzzles.SendPublishPuzzle(puzzle.PuzzleId);
  }
  game.standIn.Settle();
  // Holds one answer back for 11 seconds. The message must still stand after the 12 that follow,
  // when that time is over.
  game.Command("fault Ann publicPuzzles Hold 1 11000");
  game.OpenCatalogue();
  CHECK(game.Shows("Chargement..."));
  game.Run(12);
  CHECK(game.Shows("Pas de réponse du serveur"));

  game.Act("click PopularTab");
  auto& view = game.Seen<CommunityCatalogView>();
  // A page has 25 rows and the whole list 28, so scrolling to the end brings 3 more and the button
  // has nothing left to load.
  CHECK(game.Rows<CatalogRow>().size() == 25);
  CHECK(IsActive(view.loadMoreButton));
  view.listScroll->SetPosition({0, 0});
  game.Run(0.4);
  CHECK(game.Rows<CatalogRow>().size() == 28);
  CHECK_FALSE(IsActive(view.loadMoreButton));
  CHECK_FALSE(game.Rows<CatalogRow>().back()->titleText->rich);

  // The held answer belongs to NewTab, which is left at once. When it arrives after half a second
  // it must not replace the short list of GemsTab.
  game.Command("fault Ann publicPuzzles Hold 1 500");
  game.Act("click NewTab; click GemsTab; wait 0.6");
  CHECK(game.Rows<CatalogRow>().size() < 5);

  // Now both answers are late. The list must end up with one page, and loading more must still
  // work after that.
  game.Command("fault Ann publicPuzzles Hold 2 500");
  game.Act("click TrendingTab; click NewTab; wait 0.6");
  CHECK(game.Rows<CatalogRow>().size() == 25);
  view.listScroll->SetPosition({0, 0});
  game.Run(0.4);
  CHECK(game.Rows<CatalogRow>().size() == 28);
}

TEST_CASE("puzzles and comments are reported, by mouse and by finger") {
  for (bool isPhone : {false, true}) {
    CAPTURE(isPhone);
    InCommunity game({.isPhone = isPhone});
    game.OpenCatalogue();
    std::string report = "click ReportButton; wait 0.2; click Spam; click submitButton";
    // With a mouse the pointer has to be over the row before its report button can be clicked; on
    // a phone the button is there without it.
    game.Act((isPhone ? "" : "move Row0; wait 0.1; ") + report);
    game.Run(3);
    game.Act("click commentsButton");
    auto rows = game.Seen<PuzzleCommentsView>().listContent->AllInChildren<PuzzleCommentRowView>();
    REQUIRE(rows.size() > 1);
    CHECK(game.Seen<PuzzleCommentsView>().countValueText->text == std::to_string(rows.size()));
    game.Act("move Comment; wait 0.1; click Comment/ReportButton; wait 0.2; click Spam; click submitButton");
    std::string reports = game.standIn.Command("reports");
    CHECK(reports.find(game.Seen<CommunityCatalogView>().previewTitleText->text) != std::string::npos);
    CHECK(reports.find(rows[0]->commentText->text) != std::string::npos);
  }
}

TEST_CASE("comments that come late are still shown, and those of another puzzle never") {
  InCommunity game;
  game.OpenCatalogue();
  game.Command("fault Ann puzzleComments Hold 1 11000");
  // With the 0.4 that Act adds, 10.4 seconds have passed and the answer is still held, so the
  // window has given up. One second more brings the answer, and the comments replace the message.
  game.Act("click commentsButton; wait 10");
  CHECK(game.Shows("Réessaie plus tard"));
  game.Run(1);
  CHECK(game.world().Find<PuzzleCommentRowView>());
  game.Act("key Escape");
  CHECK((!PuzzleCommentsWindow::IsOpen() && CommunityCatalogPanel::IsOpen()));

  // The held comments are those of the first puzzle. They arrive while the window is open for
  // another one, which has none and must go on saying so.
  game.Command("fault Ann puzzleComments Hold 1 2500");
  game.Act("click commentsButton; key Escape; click NewTab; wait 0.2; click Row0; click commentsButton; wait 3");
  CHECK(game.Shows("Aucun commentaire pour le moment."));
}

TEST_CASE("without their usual parts the comments are a plain list, and the board a grid") {
  InCommunity game;
  game.OpenCatalogue();
  auto& view = game.Seen<CommunityCatalogView>();
  // The asset is shared with the other tests, so the prefab is put back as soon as the comments
  // have been opened. Nothing between the two lines may end the test early.
  auto usual = std::exchange(PuzzleSocialScreenSO::Load()->commentsPrefab, nullptr);
  engine::Spawn("community/comments_panel");
  engine::Destroy(view.boardPreview);
  game.Act("click commentsButton");
  PuzzleSocialScreenSO::Load()->commentsPrefab = usual;
  CHECK(std::to_string(game.world().All<PuzzleCommentRowUI>().size()) == view.commentsCountText->text);

  core::PuzzleData puzzle{.GridWidth = 10, .GridHeight = 10};
  // A pawn of either side stands on {0, 9}; the checks below expect the player's ring there.
  puzzle.PlayerPawns = {{"sakor", {0, 9}}};
  puzzle.EnemyPawns = {{"wakz", {0, 9}}, {.PawnId = "king", .Position = {1, 0}, .StartsDead = true}};
  view.boardGrid->object().ClearChildren(1);
  view.boardArea = nullptr;
  PreviewedBoard(view, {400, 320}).RenderBoard(puzzle, {game.host.Pawns()});
  // The area is wider than high, but a board of 10 by 10 keeps a square frame.
  CHECK(view.boardFrame->transform().Size() == Vec2{313, 313});
  auto cells = view.boardGrid->object().AllInChildren<CommunityCatalogCellView>();
  REQUIRE(cells.size() == 100);
  // Cells are stored row by row: {0, 9} is 9 * 10 + 0 = 90, and the king on {1, 0} is cell 1. His
  // crown is faint because he starts dead.
  CHECK(cells[90]->unit->ring->borderColor == view.playerRing);
  CHECK(cells[1]->crown->color == view.enemyCrown.WithAlpha(0.4f));
}
