#include "features/puzzle_editor/puzzle_post.h"

#include <algorithm>

#include "base/stored_list.h"
#include "match/orchestration/progress/pending_wins.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/server_questions.h"

namespace features {

using core::PuzzleData, match::ProgressOwner, net::NetworkManager;

bool PuzzlePost::Letter::Is(bool win, std::string_view puzzleId) const {
  return isWin == win && puzzle.PuzzleId == puzzleId && userId == ProgressOwner();
}

void PuzzlePost::Created() {
  _letters = base::LoadStoredList<Letter>(StoredKey);
  net::PuzzleChannel& server = NetworkManager::Instance().puzzles;
  WhileAlive(server.OnPuzzleSubmitted, [this](const net::Text& puzzleId, const net::Text&) {
    std::string id = net::OrEmpty(puzzleId);
    if (TakeAnswer([&](const Letter& letter) { return letter.Is(false, id); })) draftSaved.Raise(id);
  });
  WhileAlive(server.OnPuzzleCompletionRecorded, [this](const net::PuzzleCompletionEvent& win) {
    TakeAnswer([&](const Letter& letter) { return letter.Is(true, net::OrEmpty(win.PuzzleId)); });
  });
  // An error names no puzzle. Answers keep the order of the requests.
  WhileAlive(server.OnPuzzleError, [this](const net::PuzzleError& error) {
    auto isMeant = [&error](const Letter& letter) {
      return letter.unanswered > 0 && error.MayAnswer(letter.isWin ? "submitPuzzleCompletion" : "submitPuzzle");
    };
    TakeAnswer(isMeant, !error.mayTryAgain);
  });
  ui::AskServer(*this, [this] { SendAll(); });
}

// --- what goes out ----------------------------------------------------------------------------------------------

void PuzzlePost::Save(const PuzzleData& draft) {
  Post({ProgressOwner(), false, draft});
}

void PuzzlePost::ReportWin(const std::string& puzzleId, int turns, std::vector<core::PuzzleSolutionTurnData> solution) {
  Post(
      {ProgressOwner(), true, {.PuzzleId = puzzleId, .BestSolutionTurns = turns, .BestSolution = std::move(solution)}});
}

const PuzzleData* PuzzlePost::FindDraft(std::string_view puzzleId) const {
  auto found = std::ranges::find_if(_letters, [&](const Letter& letter) { return letter.Is(false, puzzleId); });
  return found == _letters.end() ? nullptr : &found->puzzle;
}

void PuzzlePost::Post(Letter letter) {
  auto same =
      std::ranges::find_if(_letters, [&](const Letter& one) { return one.Is(letter.isWin, letter.puzzle.PuzzleId); });
  if (same == _letters.end())
    same = _letters.insert(same, std::move(letter));
  else
    same->puzzle = std::move(letter.puzzle);
  Send(*same);
  base::StoreList(StoredKey, _letters);
}

void PuzzlePost::Send(Letter& letter) {
  NetworkManager& network = NetworkManager::Instance();
  if (!network.IsConnected()) return;
  ++letter.unanswered;
  const PuzzleData& puzzle = letter.puzzle;
  if (letter.isWin)
    network.puzzles.SendPuzzleCompletion(puzzle.PuzzleId, puzzle.BestSolutionTurns, puzzle.BestSolution);
  else
    network.puzzles.SendSubmitPuzzle(puzzle);
}

// What was made before anybody had signed in is the player's, too.
void PuzzlePost::SendAll() {
  for (Letter& letter : _letters) {
    letter.unanswered = 0;
    if (letter.userId.empty()) letter.userId = ProgressOwner();
    if (letter.userId == ProgressOwner()) Send(letter);
  }
  if (!_letters.empty()) base::StoreList(StoredKey, _letters);
}

// --- what comes back --------------------------------------------------------------------------------------------

template <class Test>
bool PuzzlePost::TakeAnswer(Test isMeant, bool isFinal) {
  auto letter = std::ranges::find_if(_letters, isMeant);
  if (letter == _letters.end() || --letter->unanswered > 0 || !isFinal) return false;
  _letters.erase(letter);
  base::StoreList(StoredKey, _letters);
  return true;
}

}  // namespace features
