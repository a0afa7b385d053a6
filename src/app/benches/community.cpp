#include "app/benches/community.h"

#include "app/stand_in/stand_in.h"
#include "content/catalogues.h"
#include "features/community/comments/puzzle_comments_panel.h"
#include "features/community/comments/puzzle_comments_window.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"

namespace app {
namespace {

using namespace features;

net::PuzzleChannel& Puzzles() { return net::NetworkManager::Instance().puzzles; }

// The second in the list is solved and rated, the third only solved.
void SolveSome(StandIn& standIn) {
  std::vector<core::PuzzleData> best;
  base::Connection listening =
      Puzzles().OnPublicPuzzlesReceived.Connect([&](const net::PuzzleListPage& page) { best = page.Puzzles; });
  Puzzles().SendGetPublicPuzzles({.sort = "popular"});
  standIn.Settle();
  listening.Disconnect();
  // Index 1 is the second puzzle and 2 the third. A list with fewer than three puzzles ends in an
  // exception from at.
  for (std::size_t i : {1, 2}) Puzzles().SendPuzzleCompletion(best.at(i).PuzzleId, 3);
  Puzzles().SendPuzzleRating(best[1].PuzzleId, 60, 80, "Trois essais, mais je l'ai eu !");
  standIn.Settle();
}

engine::Sequence ShowWindow(BareCommunityHost* host, StandIn* standIn, std::string state) {
  co_await engine::Until([] { return net::NetworkManager::Instance().IsConnected(); });
  SolveSome(*standIn);
  if (state == "mine") standIn->Command("puzzles Ann 12");
  if (state == "older") {
    // Takes the prefab from the newer comments window and spawns the older panel, which
    // OpenComments turns to when the window is not available.
    PuzzleSocialScreenSO::Load()->commentsPrefab = nullptr;
    engine::Spawn("community/comments_panel");
  }
  CommunityCatalogPanel::SetNotificationCount(3);
  MyPuzzlesPanel::SetNotificationCount(3);
  state == "mine" || state == "empty" ? host->OpenMyPuzzles() : host->BackToCommunity();
  auto* view = host->world().Find<PuzzleListView>();
  if (state == "cells") engine::Destroy(view->boardPreview);
  standIn->Settle();
  // The cast holds because both states went to BackToCommunity above, so the view that was found
  // is the catalogue's and not that of the player's own puzzles.
  if (state == "comments" || state == "older") static_cast<CommunityCatalogView*>(view)->commentsButton->Invoke();
}

}  // namespace

void BareCommunityHost::Created() {
  // One handler for three signals with different arguments: it takes whatever they send and
  // ignores it. WhileAlive ties the connections to the life of this host.
  auto refresh = [](const auto&...) { MyPuzzlesPanel::RefreshList(); };
  WhileAlive(Puzzles().OnPuzzleDeleted, refresh);
  WhileAlive(Puzzles().OnPuzzleHidden, refresh);
  WhileAlive(Puzzles().OnPuzzleDuplicated, refresh);
}

void BareCommunityHost::OpenComments(Puzzle puzzle) {
  if (PuzzleCommentsWindow::IsAvailable()) PuzzleCommentsWindow::Show(puzzle.PuzzleId, puzzle.DisplayName, &puzzle);
  else if (auto* panel = PuzzleCommentsPanel::Instance()) panel->Open(puzzle.PuzzleId, puzzle.DisplayName);
}

void BareCommunityHost::OpenMyPuzzles() {
  // Hides the other window first, as BackToCommunity does the other way round, so that the two do
  // not lie on top of each other.
  CommunityCatalogPanel::Hide();
  MyPuzzlesPanel::Show(this);
}

void BareCommunityHost::BackToCommunity() {
  MyPuzzlesPanel::Hide();
  CommunityCatalogPanel::Show(this);
}

void BareCommunityHost::DuplicatePuzzle(Puzzle puzzle) { Puzzles().SendDuplicatePuzzle(puzzle.PuzzleId); }
void BareCommunityHost::DeletePuzzle(Puzzle puzzle) { Puzzles().SendDeletePuzzle(puzzle.PuzzleId); }
void BareCommunityHost::HidePuzzle(Puzzle puzzle) { Puzzles().SendHidePuzzle(puzzle.PuzzleId); }
const content::PawnDatabase* BareCommunityHost::Pawns() const { return &content::Get().pawns; }

void ShowCommunity(engine::World& world, const std::string& state) {
  StandIn& standIn = StandIn::SignedIn(world);
  auto& host = world.Create("Host").Add<BareCommunityHost>();
  host.Start(ShowWindow(&host, &standIn, state));
}

}  // namespace app
