#include "app/puzzle_editor/author.h"
#include "features/puzzle_editor/older/notifications_panel.h"
#include "features/puzzle_editor/older/puzzle_browsers.h"
#include "features/puzzle_editor/play/test_play.h"
#include "features/puzzle_editor/puzzle_list_faces.h"
#include "ui/loc/loc.h"

namespace {

using namespace features;
using core::PuzzleData, core::PuzzleStatus;

struct InOlderLists : Author {
  app::OlderPuzzleLists older;

  void OpenWith(int ownPuzzles) {
    if (ownPuzzles > 0) standIn.Command("puzzles Ann " + std::to_string(ownPuzzles));
    Open();
    Run(0.5);
  }
  std::size_t Rows() { return world().All<PuzzleBrowserEntry>().size(); }
  // Takes what follows the last "Sent: " in the log, up to the end of that line. HasAsked
  // therefore has to be called before another message goes out.
  std::string LastSent() { return std::string(base::Split(base::Split(logged.Text(), "Sent: ").back(), "\n")[0]); }
  bool HasAsked(std::string_view part) { return LastSent().find(part) != std::string::npos; }
};

}  // namespace

TEST_CASE_FIXTURE(InOlderLists, "the older list of own puzzles comes page by page, and searches after a pause") {
  OpenWith(30);
  CHECK(Rows() == 25);
  CHECK(Shows("d'autres sont disponibles"));
  // 30 puzzles come as a page of 25 and one of 5. Scrolling down asks for the second, hence two
  // requests in the log.
  Do("scroll BrowserPanel/scroll -90; wait 0.5");
  CHECK(Rows() == 30);
  CHECK(TimesLogged("getMyPuzzles") == 2);
  CHECK_FALSE(Shows("CHARGER PLUS"));
  CHECK(Editor().lists->browserPanel->scroll->Position().y < 0.5f);

  // Three typed letters raise the count from 2 to 3 only: the pause gathers them into one request.
  Do("click searchInput; type xyz; wait 1");
  CHECK(TimesLogged("getMyPuzzles") == 3);
  CHECK(Shows("Aucun résultat pour"));
}

TEST_CASE_FIXTURE(InOlderLists, "own rows hide, duplicate, delete and edit their puzzles") {
  OpenWith(2);
  Do("click Masquer; wait 0.5");
  CHECK(Shows("MASQUÉ"));
  CHECK_FALSE(Shows("Masquer"));
  Do("click Dupliquer; wait 0.5");
  CHECK(Rows() == 3);
  Do("click deleteButton; wait 0.5");
  CHECK(OnServer().size() == 2);
  Do("click Éditer; wait 0.5");
  CHECK(PuzzleEditorUI::IsEditing());
  CHECK(Rows() == 0);
  Do("click quitButton; wait 0.5; key Escape; wait 2");
  CHECK(engine::ActiveScene() == "MainMenu");
}

TEST_CASE_FIXTURE(InOlderLists, "pages that nobody waits for are dropped, and the next one is asked for once") {
  OpenWith(0);
  CHECK(Shows("Aucun puzzle créé"));
  auto& hear = network().puzzles.OnMyPuzzlesReceived;
  std::vector<PuzzleData> two{{.PuzzleId = "ab12", .DisplayName = "Été"}, {.PuzzleId = "cd34"}};
  // The first page answers a search that isn't in the field, the second wants to be appended
  // though no further page was asked for. Neither may add rows.
  hear.Raise({.Puzzles = two, .AppliedSearch = "older"});
  hear.Raise({.Puzzles = two, .AppendToList = true});
  CHECK(Rows() == 0);

  hear.Raise({.Puzzles = two});  // as from a server that doesn't search
  // The list filters these two by itself: case doesn't matter, the name or the id may match (CD3
  // finds cd34), and a lone space filters nothing.
  for (auto [typed, rows] : {std::pair("éT", 1u), {"CD3", 1u}, {" ", 2u}, {"x", 0u}}) {
    Editor().lists->browserPanel->searchInput->Set(typed);
    CHECK(Rows() == rows);
  }
  Editor().lists->browserPanel->searchInput->Set("");
  Run(1);

  hear.Raise({.Puzzles = two, .NextCursor = "next"});
  Ref<Button> more = world().FindObject("LoadMoreButton")->Get<Button>();
  // The second press comes before the first is answered, and must not ask for the same cursor
  // again.
  more->Invoke();
  more->Invoke();
  Run(0.1);
  CHECK(TimesLogged(R"("cursor":"next")") == 1);
}

TEST_CASE_FIXTURE(InOlderLists, "the older catalogue filters by status, champion and record, and plays a puzzle") {
  OpenWith(0);
  Do("click openPublicCatalogButton; wait 0.5");
  CHECK(HasAsked(R"("statusFilter":"Published","maxTurns":0)"));
  CHECK_FALSE(HasAsked("pawnIds"));
  Do("click publicTabPublishedButton; wait 0.3");
  CHECK(HasAsked(R"("statusFilter":"Validated")"));
  Do("click publicTabPublishedButton; wait 0.3");
  CHECK(HasAsked(R"("statusFilter":"")"));
  CHECK(Rows() == 12);

  PublicPuzzleBrowser& list = *Editor().lists->publicCatalogPanel;
  auto& champions = list.pawnDropdown->options;
  CHECK(std::ranges::count(champions, "Roi") == 0);
  // Looked up in the options before the language changes. The request for sakor further down shows
  // that the choice outlives the relabelling.
  list.pawnDropdown->Set(static_cast<int>(std::ranges::find(champions, "Sakor") - champions.begin()));
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::German);
  CHECK(champions[0] == "Alle");
  Do("click MaxTurnsFilterDropdown; wait 0.2; key Escape; wait 0.2");
  list.maxTurnsDropdown->Set(1);
  Run(0.5);
  CHECK(HasAsked(R"("maxTurns":1,"pawnIds":["sakor"])"));

  Do("click playButton; wait 1");
  CHECK(Editor().testPlay->PublicPuzzleBeingPlayed());
  Do("click quitButton; wait 0.5; click searchInput; type xyz; key Enter; wait 0.2");
  CHECK(Shows("Keine öffentlichen Rätsel"));
}

TEST_CASE_FIXTURE(InOlderLists, "a row's statistics tell of votes, record and the player's own result") {
  auto line = [](const PuzzleData& puzzle) { return PuzzleBrowserEntry::StatsLine(puzzle); };
  PuzzleData puzzle{.OwnerUsername = "Bob", .BestSolutionTurns = 3};
  CHECK(line(puzzle) == "");
  puzzle.Status = PuzzleStatus::Published;
  CHECK(line(puzzle).find("0 vote</color>  D:—  ★:—") != std::string::npos);
  CHECK(line(puzzle).ends_with("3T par Bob</color>"));
  // The votes and the player's own turns both become 2. 61.7 is shown as 62 and the unset interest
  // as 0; once the puzzle is completed, the line ends with the player's own result instead of the
  // record.
  puzzle.RatingsCount = puzzle.YourBestTurns = 2;
  puzzle.RatingDifficulty = 61.7f;
  puzzle.YouCompleted = true;
  CHECK(line(puzzle).find("2 votes</color>  D:62  ★:0") != std::string::npos);
  CHECK(line(puzzle).ends_with("Résolu (2T)</color>"));
}

TEST_CASE_FIXTURE(InOlderLists, "without their window notifications stand in a plain panel, and lead to the puzzle") {
  OpenWith(6);
  PuzzleEditorNotificationsPanel& panel = *Editor().lists->notificationsPanel;
  Editor().lists->OpenNotifications();
  Run(0.5);
  CHECK_FALSE(Shows("Désolé"));
  Do("move eventLabel; wait 0.2");
  CHECK(Shows("Désolé"));
  Do("click viewPuzzleButton; wait 0.5");
  CHECK(Puzzle().Status == PuzzleStatus::Withdrawn);
  CHECK_FALSE(IsActive(panel.panelRoot));

  // Without a row prefab the panel makes plain rows. Of the 45 notifications raised below it shows
  // 30.
  panel.rowPrefab = nullptr;
  panel.Toggle();
  Run(0.5);
  network().puzzles.OnPuzzleNotificationsReceived.Raise(
      {45, {.fromUsername = "Bob", .createdAt = "2020-03-05T12:00:00Z"}}, 45, {});
  CHECK(world().All<PlainNotificationRow>().size() == 30);
  CHECK(Shows("Bob · 05/03/2020"));
}
