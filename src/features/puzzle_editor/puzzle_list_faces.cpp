#include "features/puzzle_editor/puzzle_list_faces.h"

#include "content/catalogues.h"
#include "features/community/comments/puzzle_comments_panel.h"
#include "features/community/comments/puzzle_comments_window.h"
#include "features/puzzle_editor/neighbours.h"
#include "features/puzzle_editor/puzzle_editor_ui.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"

namespace features {

using core::PuzzleData;

namespace {

PuzzleEditorUI& Editor() {
  return *PuzzleEditorUI::Instance();
}

net::PuzzleChannel* Server() {
  return net::NetworkManager::Instance() ? &net::NetworkManager::Instance()->puzzles : nullptr;
}

template <class Neighbour>
Neighbour* InScene() {
  return engine::World::Current().Find<Neighbour>(engine::Inactive::Include);
}

}  // namespace

void PuzzleListFaces::Wire() {
  if (!Server()) return;
  WhileAlive(Server()->OnPuzzleDeleted, [this](const net::Text&) { OnOwnPuzzlesChanged(); });
  WhileAlive(Server()->OnPuzzleDuplicated, [this](const net::Text&, const auto&) { OnOwnPuzzlesChanged(); });
  WhileAlive(Server()->OnPuzzleHidden, [](const net::Text& puzzleId) {
    if (auto* older = InScene<OlderPuzzleBrowsers>()) older->MarkHidden(net::OrEmpty(puzzleId));
    MyPuzzlesPanel::RefreshList();
  });
}

void PuzzleListFaces::OnOwnPuzzlesChanged() {
  if (auto* older = InScene<OlderPuzzleBrowsers>()) older->RefreshBrowser();
  MyPuzzlesPanel::RefreshList();
}

// --- which list -------------------------------------------------------------------------------------------------

void PuzzleListFaces::HideAll() {
  CommunityCatalogPanel::Hide();
  MyPuzzlesPanel::Hide();
  if (auto* older = InScene<OlderPuzzleBrowsers>()) older->HideBrowsers();
}

void PuzzleListFaces::ClearForList() {
  HideAll();
  Editor().LeaveForLists();
}

bool PuzzleListFaces::TryShowCommunityCatalog() {
  if (!CommunityCatalogPanel::IsAvailable()) return false;
  ClearForList();
  CommunityCatalogPanel::Show(this);
  RefreshBadges();
  return true;
}

bool PuzzleListFaces::TryShowMyPuzzles() {
  if (!MyPuzzlesPanel::IsAvailable()) return false;
  ClearForList();
  MyPuzzlesPanel::Show(this);
  RefreshBadges();
  return true;
}

void PuzzleListFaces::ShowHome() {
  if (!TryShowCommunityCatalog()) ShowBrowser();
}

void PuzzleListFaces::ShowBrowser() {
  if (TryShowMyPuzzles()) return;
  auto* older = InScene<OlderPuzzleBrowsers>();
  if (!older) return OnBrowserBackClicked();
  ClearForList();
  older->ShowOwnPuzzles();
}

void PuzzleListFaces::ShowPublicCatalog() {
  if (TryShowCommunityCatalog()) return;
  auto* older = InScene<OlderPuzzleBrowsers>();
  if (!older) return ShowBrowser();
  ClearForList();
  older->ShowPublicPuzzles();
}

void PuzzleListFaces::OnBrowserBackClicked() {
  if (!TryShowCommunityCatalog()) CloseWindow();
}

void PuzzleListFaces::RefreshBadges() {
  auto* notifications = InScene<PuzzleNotificationScreens>();
  int unread = notifications ? notifications->UnreadCount() : 0;
  CommunityCatalogPanel::SetNotificationCount(unread);
  MyPuzzlesPanel::SetNotificationCount(unread);
}

// --- for the windows --------------------------------------------------------------------------------------------

void PuzzleListFaces::PlayPuzzle(const PuzzleData& puzzle) {
  Editor().PlayPublicPuzzle(puzzle);
}
void PuzzleListFaces::EditPuzzle(const PuzzleData& puzzle) {
  Editor().ShowEditor(puzzle);
}
void PuzzleListFaces::CreatePuzzle() {
  Editor().OnNewPuzzleClicked();
}
void PuzzleListFaces::CloseWindow() {
  Editor().QuitToMainMenu();
}
const content::PawnDatabase* PuzzleListFaces::Pawns() const {
  return &content::Get().pawns;
}

void PuzzleListFaces::DuplicatePuzzle(const PuzzleData& puzzle) {
  if (Server()) Server()->SendDuplicatePuzzle(puzzle.PuzzleId);
}

void PuzzleListFaces::DeletePuzzle(const PuzzleData& puzzle) {
  if (Server()) Server()->SendDeletePuzzle(puzzle.PuzzleId);
}

void PuzzleListFaces::HidePuzzle(const PuzzleData& puzzle) {
  if (Server()) Server()->SendHidePuzzle(puzzle.PuzzleId);
}

void PuzzleListFaces::OpenComments(const PuzzleData& puzzle) {
  if (PuzzleCommentsWindow::IsAvailable())
    PuzzleCommentsWindow::Show(puzzle.PuzzleId, puzzle.DisplayName, &puzzle);
  else if (auto* panel = InScene<PuzzleCommentsPanel>())
    panel->Open(puzzle.PuzzleId, puzzle.DisplayName);
}

void PuzzleListFaces::OpenNotifications() {
  if (auto* notifications = InScene<PuzzleNotificationScreens>()) notifications->OpenNotifications();
  RefreshBadges();
}

// --- for notifications ------------------------------------------------------------------------------------------

const PuzzleData* PuzzleListFaces::FindOwnPuzzle(const std::string& puzzleId) const {
  auto* older = InScene<OlderPuzzleBrowsers>();
  const PuzzleData* cached = older ? older->FindOwnPuzzle(puzzleId) : nullptr;
  return cached ? cached : MyPuzzlesPanel::FindLoaded(puzzleId);
}

std::string PuzzleListFaces::NotificationPuzzleName(const std::string& puzzleId) const {
  const PuzzleData* puzzle = FindOwnPuzzle(puzzleId);
  return puzzle ? puzzle->DisplayName : "";
}

void PuzzleListFaces::OpenNotificationPuzzle(const std::string& puzzleId) {
  if (!puzzleId.empty()) FindOwnPuzzle(puzzleId) ? OpenPuzzleById(puzzleId) : ShowBrowser();
}

void PuzzleListFaces::OpenPuzzleById(const std::string& puzzleId) {
  if (puzzleId.empty()) return;
  if (const PuzzleData* puzzle = FindOwnPuzzle(puzzleId)) return EditPuzzle(*puzzle);
  base::LogWarning("[PuzzleEditorUI] OpenPuzzleById: puzzle " + puzzleId + " introuvable dans la liste chargée.");
}

void PuzzleListFaces::DuplicateNotificationPuzzle(const std::string& puzzleId) {
  if (puzzleId.empty()) return;
  if (Server()) Server()->SendDuplicatePuzzle(puzzleId);
  if (!MyPuzzlesPanel::IsOpen()) ShowBrowser();
}

}  // namespace features
