/*
 * Chooses which list of puzzles is on screen and carries out what its windows ask. Playing,
 * editing and creating go to the editor; duplicating, deleting and hiding go to the server through
 * Ask, which notes each request in _unanswered under its puzzle's id. Replies take the note away
 * and refresh the lists, and notes still left are sent again when ui::AskServer calls back. The
 * editor must be wired before a list is shown.
 */
#include "features/puzzle_editor/puzzle_list_faces.h"

#include <algorithm>
#include <array>

#include "content/catalogues.h"
#include "features/community/comments/puzzle_comments_panel.h"
#include "features/community/comments/puzzle_comments_window.h"
#include "features/community/notifications/puzzle_notifications_window.h"
#include "features/puzzle_editor/older/notifications_panel.h"
#include "features/puzzle_editor/older/puzzle_browsers.h"
#include "features/puzzle_editor/puzzle_editor_ui.h"
#include "features/puzzle_editor/puzzle_post.h"
#include "features/puzzle_editor/puzzle_saving.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/outage.h"
#include "ui/connection/server_questions.h"

namespace features {

using core::PuzzleData;

namespace {

// Dereferences without a check, so it may only be called once the editor has been activated.
PuzzleEditorUI& Editor() { return *PuzzleEditorUI::Instance(); }

net::PuzzleChannel& Channel() { return net::NetworkManager::Instance().puzzles; }

}  // namespace

FIELDS_OF(PuzzleListFaces, browserPanel, publicCatalogPanel, notificationsPanel)

void PuzzleListFaces::Wire() {
  WhileAlive(PuzzleNotificationManager::Instance().OnUnreadChanged, [this](int) { RefreshBadges(); });
  ui::AskServer(*this, [this] {  // a refusal is no news then: the first request may have been heard
    // The map is emptied before the loop and the requests bypass Ask, so nothing is noted again.
    // If the server then refuses a repeated deletion, OnPuzzleError finds no note and stays
    // silent, unless another request was made since.
    for (const auto& [puzzleId, again] : std::exchange(_unanswered, {})) again();
  });
  WhileAlive(Channel().OnPuzzleNotificationPushed, [](const auto&) { MyPuzzlesPanel::RefreshList(); });
  WhileAlive(Channel().OnPuzzleDeleted, &PuzzleListFaces::OnOwnPuzzlesChanged);
  // The first id clears the note of the request; the copy's own id is the one to reveal, if the
  // reply brought a copy.
  WhileAlive(Channel().OnPuzzleDuplicated, [this](const net::Text& puzzleId, const base::Shared<PuzzleData>& copy) {
    OnOwnPuzzlesChanged(puzzleId);
    if (copy) MyPuzzlesPanel::Reveal(copy->PuzzleId);
  });
  WhileAlive(Channel().OnPuzzleError, &PuzzleListFaces::OnPuzzleError);
  WhileAlive(Channel().OnPuzzleHidden, [this](const net::Text& puzzleId) {
    _unanswered.erase(net::OrEmpty(puzzleId));
    if (browserPanel) browserPanel->MarkHidden(net::OrEmpty(puzzleId));
    MyPuzzlesPanel::RefreshList();
  });
}

void PuzzleListFaces::OnOwnPuzzlesChanged(const net::Text& puzzleId) {
  _unanswered.erase(net::OrEmpty(puzzleId));
  if (browserPanel) browserPanel->Reload();
  MyPuzzlesPanel::RefreshList();
}

void PuzzleListFaces::OnPuzzleError(const net::PuzzleError& error) {
  bool isMeant = std::ranges::any_of(std::array{"deletePuzzle", "duplicatePuzzle", "hidePuzzle"},
                                     [&error](const char* request) { return error.MayAnswer(request); });
  // The error is told only if it may answer one of the three requests sent by Ask and at least one
  // is still waiting.
  if (!isMeant || _unanswered.empty()) return;
  // One error takes one note off: of two waiting requests, one stays.
  _unanswered.erase(_unanswered.begin());  // an error names no puzzle
  TellRefusal(error.message);
}

// --- which list -------------------------------------------------------------------------------------------------

void PuzzleListFaces::HideAll() {
  CommunityCatalogPanel::Hide();
  MyPuzzlesPanel::Hide();
  SetActive(browserPanel, false);
  SetActive(publicCatalogPanel, false);
}

void PuzzleListFaces::ClearForList() {
  HideAll();
  // Leaving for the lists also saves the edited puzzle and clears the board.
  Editor().LeaveForLists();
}

template <class Window>
bool PuzzleListFaces::TryShow() {
  // Checked before anything is hidden, so on false the current face is untouched and the caller
  // can try the next list.
  if (!Window::IsAvailable()) return false;
  ClearForList();
  Window::Show(this);
  RefreshBadges();
  return true;
}

bool PuzzleListFaces::TryShowCommunityCatalog() { return TryShow<CommunityCatalogPanel>(); }
bool PuzzleListFaces::TryShowMyPuzzles() { return TryShow<MyPuzzlesPanel>(); }

void PuzzleListFaces::ShowHome() {
  if (!TryShowCommunityCatalog()) ShowBrowser();
}

void PuzzleListFaces::ShowBrowser() {
  // Read before any list is shown, because showing one leaves the Editing face and IsEditing would
  // then be false.
  std::string edited = PuzzleEditorUI::IsEditing() ? draft().data.PuzzleId : "";
  if (TryShowMyPuzzles()) return MyPuzzlesPanel::Reveal(edited);
  // With neither windows nor panels, ShowHome comes here, goes on to OnBrowserBackClicked, finds
  // no catalogue there either and ends in the main menu.
  if (!browserPanel) return OnBrowserBackClicked();
  ClearForList();
  browserPanel->Show();
}

void PuzzleListFaces::ShowPublicCatalog() {
  if (TryShowCommunityCatalog()) return;
  if (!publicCatalogPanel) return ShowBrowser();
  ClearForList();
  publicCatalogPanel->Show();
}

void PuzzleListFaces::OnBrowserBackClicked() {
  if (!TryShowCommunityCatalog()) CloseWindow();
}

void PuzzleListFaces::RefreshBadges() {
  // Both windows get the count, whichever of them is open.
  int unread = PuzzleNotificationManager::Instance().UnreadCount();
  CommunityCatalogPanel::SetNotificationCount(unread);
  MyPuzzlesPanel::SetNotificationCount(unread);
}

// --- for the windows --------------------------------------------------------------------------------------------

void PuzzleListFaces::PlayPuzzle(const PuzzleData& puzzle) { Editor().PlayPublicPuzzle(puzzle); }
void PuzzleListFaces::CreatePuzzle() { Editor().OnNewPuzzleClicked(); }
void PuzzleListFaces::CloseWindow() { Editor().QuitToMainMenu(); }
const content::PawnDatabase* PuzzleListFaces::Pawns() const { return &content::Get().pawns; }

void PuzzleListFaces::EditPuzzle(const PuzzleData& puzzle) {
  // Dropping the note only keeps the request from being sent again. A puzzle that is no longer a
  // draft keeps its note.
  if (!IsLocked(puzzle)) _unanswered.erase(puzzle.PuzzleId);  // a late deletion would take what he does now with it
  // ShowEditor takes its own copy, so the puzzle may come straight from a list that is about to be
  // hidden.
  Editor().ShowEditor(puzzle);
}

bool PuzzleListFaces::Ask(void (net::PuzzleChannel::*request)(const std::string&), const std::string& puzzleId) {
  if (!ui::CheckOnline()) return false;
  // Noted before it is sent, so that even an immediate answer finds it. There is one note for each
  // puzzle: a duplication asked for after a deletion of the same puzzle replaces it. The lambda
  // keeps its own copy of the id, as it may run long after the caller's puzzle is gone.
  _unanswered[puzzleId] = [=] { (Channel().*request)(puzzleId); };
  _unanswered[puzzleId]();
  return true;
}

void PuzzleListFaces::DuplicatePuzzle(const PuzzleData& puzzle) {
  Ask(&net::PuzzleChannel::SendDuplicatePuzzle, puzzle.PuzzleId);
}

void PuzzleListFaces::DeletePuzzle(const PuzzleData& puzzle) {
  // When offline nothing was asked, so the post keeps its draft.
  if (Ask(&net::PuzzleChannel::SendDeletePuzzle, puzzle.PuzzleId))
    PuzzlePost::Instance().Forget(puzzle.PuzzleId);  // else it would come back
}

void PuzzleListFaces::HidePuzzle(const PuzzleData& puzzle) {
  Ask(&net::PuzzleChannel::SendHidePuzzle, puzzle.PuzzleId);
}

void PuzzleListFaces::OpenComments(const PuzzleData& puzzle) {
  if (PuzzleCommentsWindow::IsAvailable()) PuzzleCommentsWindow::Show(puzzle.PuzzleId, puzzle.DisplayName, &puzzle);
  else if (auto* panel = PuzzleCommentsPanel::Instance()) panel->Open(puzzle.PuzzleId, puzzle.DisplayName);
}

void PuzzleListFaces::OpenNotifications() {
  if (PuzzleNotificationsWindow::IsAvailable()) PuzzleNotificationsWindow::Show(this);
  else if (notificationsPanel) notificationsPanel->Open();
}

// --- for notifications ------------------------------------------------------------------------------------------

const PuzzleData* PuzzleListFaces::FindOwnPuzzle(const std::string& puzzleId) const {
  // Null when neither list has the puzzle loaded, which doesn't mean that it doesn't exist.
  const PuzzleData* cached = browserPanel ? browserPanel->Find(puzzleId) : nullptr;
  return cached ? cached : MyPuzzlesPanel::FindLoaded(puzzleId);
}

std::string PuzzleListFaces::NotificationPuzzleName(const std::string& puzzleId) const {
  const PuzzleData* puzzle = FindOwnPuzzle(puzzleId);
  return puzzle ? puzzle->DisplayName : "";
}

void PuzzleListFaces::OpenNotificationPuzzle(const std::string& puzzleId) {
  // A puzzle that isn't loaded leads to the player's list, where OpenPuzzleById would only log a
  // warning.
  if (!puzzleId.empty()) FindOwnPuzzle(puzzleId) ? OpenPuzzleById(puzzleId) : ShowBrowser();
}

void PuzzleListFaces::OpenPuzzleById(const std::string& puzzleId) {
  if (puzzleId.empty()) return;
  if (const PuzzleData* puzzle = FindOwnPuzzle(puzzleId)) return EditPuzzle(*puzzle);
  base::LogWarning("[PuzzleEditorUI] OpenPuzzleById: puzzle " + puzzleId + " introuvable dans la liste chargée.");
}

void PuzzleListFaces::DuplicateNotificationPuzzle(const std::string& puzzleId) {
  if (puzzleId.empty()) return;
  Ask(&net::PuzzleChannel::SendDuplicatePuzzle, puzzleId);
  // The list is opened whether or not the request went out; when the reply arrives, the handler in
  // Wire reveals the copy there.
  if (!MyPuzzlesPanel::IsOpen()) ShowBrowser();
}

}  // namespace features
