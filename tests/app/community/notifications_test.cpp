/*
 * Follows notifications from their arrival to the buttons that act on them. AtTheBell is the
 * running game and the window's host at once, so a test rings, clicks and then finds the host's
 * request in asked. Two states are kept apart throughout: the unread count outside the window,
 * cleared by opening it, and the marks on new rows inside, which last until it closes. The final
 * test checks the wording of single notifications without a window.
 */
#include "app/community/in_community.h"
#include "base/date.h"
#include "features/community/notifications/puzzle_notifications_window.h"
#include "ui/pips/pip_counts.h"

namespace {

using namespace features;
using Info = net::PuzzleNotificationInfo;
using Words = PuzzleNotificationWords;

struct AtTheBell : InCommunity, IPuzzleNotificationsHost {
  // Holds the latest request; an earlier one is overwritten.
  std::string asked;

  void OpenNotificationPuzzle(const std::string& puzzleId) override { asked = "open " + puzzleId; }
  void DuplicateNotificationPuzzle(const std::string& puzzleId) override { asked = "duplicate " + puzzleId; }
  // An empty name stands for a puzzle that the host doesn't know.
  std::string NotificationPuzzleName(const std::string&) const override { return ""; }

  void Ring() {
    PuzzleNotificationsWindow::Show(this);
    Run(0.4);
  }
  static int Unread() { return ui::PipCounts::Of(ui::PipSource::PuzzleNotifications); }
  std::size_t RowCount() { return world().All<PuzzleNotificationRowView>().size(); }
  // A negative number gives a time in the future. The LL suffix makes the product 64 bits wide,
  // since 25 days in milliseconds are already too many for a 32-bit int.
  static std::string DaysAgo(int days) { return base::IsoText(base::UtcMilliseconds() - days * 86'400'000LL); }
};

// French typography puts no-break spaces around punctuation. They look like plain ones in a failed
// comparison, so they are replaced before comparing.
std::string Plain(std::string text) {
  for (std::string_view noBreak : {"\u00A0", "\u202F"}) text = base::Replace(text, noBreak, " ");
  return text;
}

}  // namespace

TEST_CASE_FIXTURE(AtTheBell, "notifications are counted as they come, and stay lit until the window is closed") {
  Run(0.2);
  Command("puzzles Ann 6");
  Run(0.2);
  int count = Unread();
  REQUIRE(count >= 3);
  Ring();
  // Opening the window clears the count, yet its rows are still marked as new.
  CHECK(Unread() == 0);
  CHECK(Shows(std::to_string(count) + " NOUVELLES"));

  std::string withdrawn = PuzzleNotificationManager::Instance().Notifications()[0].puzzleId;
  Command("puzzle " + withdrawn + " reset");
  Run(0.2);
  // What arrives while the window is open joins the new ones there without raising the count
  // outside.
  CHECK(Shows(std::to_string(count + 1) + " NOUVELLES"));
  CHECK(Unread() == 0);
  // Using a row's button closes the window, and that is what ends the marks checked after the next
  // Ring.
  Act("click PuzzlesTab; click Row_PuzzleWithdrawn/actionButton");
  CHECK(asked == "duplicate " + withdrawn);
  CHECK_FALSE(PuzzleNotificationsWindow::IsOpen());

  Ring();
  CHECK_FALSE(Shows("NOUVELLE"));
  CHECK_FALSE(Shows("a commenté"));  // the filter is kept
  CHECK_FALSE(Seen<PuzzleNotificationsView>().markAllButton->CanInteract());
  Act("click Row_RecordReset/actionButton");
  CHECK(asked == "open " + withdrawn);
}

TEST_CASE_FIXTURE(AtTheBell, "what was marked read offline is unread again when the connection returns") {
  Command("puzzles Ann 6");
  Run(0.2);
  int count = Unread();
  network().Disconnect();
  Ring();
  CHECK(Unread() == 0);
  Act("click markAllButton");
  CHECK_FALSE(Shows("NOUVELLE"));
  Act("key Escape");
  standIn.SignIn("Ann");
  Run(0.5);
  // Marking offline didn't reach the server, whose state counts again after signing in.
  CHECK(Unread() == count);
  // Without this the comparison above would also hold for no notifications whatsoever.
  CHECK(count > 0);
}

TEST_CASE_FIXTURE(AtTheBell, "the window groups by day, draws 80 rows at most, and says why it is empty") {
  Ring();
  CHECK(Shows("Les commentaires laissés"));
  // An unreadable date must not lose the row: these 97 land in the last group, with the one that
  // is 7 days old.
  PuzzleNotifications many(100, {.type = "RecordReset", .createdAt = "unreadable"});
  // A day ahead, as with a clock that runs slow, still counts for the first group. 6 days is the
  // last age that fits the second.
  many[0].createdAt = DaysAgo(-1);
  many[1].createdAt = DaysAgo(6);
  many[2].createdAt = DaysAgo(7);
  PuzzleNotificationsWindow::Preview(many);
  Run(0.1);
  CHECK(RowCount() == 80);
  // The heading counts the whole hundred, though 80 are drawn.
  CHECK(Shows("100 NOUVELLES"));
  CHECK_FALSE(Shows("VOIR"));
  auto listed = Seen<PuzzleNotificationsView>().listContent->Children().subspan(2, 7);  // behind the patterns
  // Six letters of the object's name are enough to tell a heading from a row: "Group0", or
  // "Row_Re" for Row_RecordReset.
  CHECK(base::Join(listed, " ", [](Object* part) { return part->Path().substr(part->Path().rfind('/') + 1, 6); }) ==
        "Group0 Row_Re Group1 Row_Re Group2 Row_Re Row_Re");
  Act("click CommentsTab");
  CHECK(Shows("Rien ici"));
}

TEST_CASE_FIXTURE(AtTheBell, "no button leads to a puzzle that its author has deleted") {
  Command("puzzles Ann 6");
  // Loads the author's own list, against which the window can tell that "deleted" is gone.
  OpenMine();
  std::string known = PuzzleNotificationManager::Instance().Notifications()[0].puzzleId;
  Ring();
  PuzzleNotificationsWindow::Preview({{.type = "PuzzleRejected", .puzzleId = known},
                                      {.type = "PuzzleRejected", .puzzleId = "deleted"},
                                      {.type = "PuzzleWithdrawn", .puzzleId = "deleted"}});
  Run(0.1);
  auto button = [](auto* row) { return IsActive(row->actionButton) ? row->actionLabel->text : "-"; };
  // The known puzzle can be opened and the deleted one can't. The withdrawn one may still be
  // duplicated, even though it isn't in the list.
  CHECK(base::Join(world().All<PuzzleNotificationRowView>(), " ", button) == "VOIR - DUPLIQUER");
}

TEST_CASE_FIXTURE(AtTheBell, "a notification keeps only what people typed of the server's texts") {
  struct Case {
    Info told;
    std::string knownName, expected;
  };
  // The name is taken from between the quotation marks, and the text begins after the first colon
  // behind them, so "Super : bravo" stays whole. Without quotation marks, "Note : 5" is a comment
  // as it stands. A name known here wins over the quoted one: « Avant » becomes « Après ».
  const Case cases[] = {
      {{.type = "PuzzleComment", .body = "💬 « Ma grille » : Super : bravo", .fromUsername = "Bob"},
       "",
       "Bob a commenté « Ma grille » | « Super : bravo »"},
      {{.type = "PuzzleComment", .body = "Note : 5"}, "", "Nouveau commentaire sur ton puzzle | « Note : 5 »"},
      {{.type = "PuzzleComment", .body = "« Avant » : "}, "Après", "Nouveau commentaire sur « Après » | "},
      {{.type = "PuzzleValidated", .title = "Puzzle remis en ligne"},
       "",
       "Ton puzzle est de nouveau en ligne | L'équipe l'a remis dans le catalogue."},
      {{.type = "PuzzleRejected", .body = "Votre puzzle a été refusé : « A »"},
       "",
       "« A » a été refusé | L'équipe l'a refusé."},
      {{.type = "PuzzleWithdrawn", .body = "Copié"}, "", "Un de tes puzzles a été retiré | Copié"},
      {{.type = "Gift", .title = "🎁", .body = "Tiens"}, "A", "Notification | Tiens"}};
  for (const Case& one : cases) {
    Words words = Words::Describe(one.told, one.knownName);
    CHECK(Plain(words.title + " | " + words.body) == one.expected);
  }
}
