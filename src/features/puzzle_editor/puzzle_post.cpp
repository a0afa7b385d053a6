/*
 * Turns drafts, wins and votes into letters that wait in _letters until the server answers, and
 * matches each reply to its letter. Save, ReportWin and Rate differ only in the fields they fill
 * in; Send reads those fields back to choose the channel call. Successful replies are matched by
 * request name and puzzle id, errors by request name alone. Created must run before the other
 * methods, because _letters is empty until then.
 */
#include "features/puzzle_editor/puzzle_post.h"

#include "engine/text/rich_text.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace features {
namespace {

using core::PuzzleData, net::NetworkManager, ui::Loc;

// Besides naming a letter's kind, these are the names that PuzzleError::MayAnswer is asked about,
// so they must agree with the requests that Send makes.
constexpr std::string_view saving = "submitPuzzle", winning = "submitPuzzleCompletion", rating = "submitPuzzleRating";

}  // namespace

// A vote outranks isWin here and in Send. If the two orders differed, a letter would go out as one
// request and wait for the answer to another.
std::string_view PuzzlePost::Letter::Request() const { return vote ? rating : isWin ? winning : saving; }

void PuzzlePost::Created() {
  NetworkManager& network = NetworkManager::Instance();
  _letters.emplace(
      network.sender,
      Letters::Kind{
          .send = &PuzzlePost::Send,
          .isSame = [](auto& one, auto& other) { return one.IsAbout(other.Request(), other.puzzle.PuzzleId); },
          .storedAs = StoredKey,
          .needsPlayer = false});
  _letters->SendAgain();
  net::PuzzleChannel& server = network.puzzles;
  WhileAlive(server.OnPuzzleSubmitted, [this](const net::Text& puzzleId, const net::Text&) {
    // An answer to an older version raises nothing while a newer one waits. PuzzleSaving relies on
    // this: it publishes on draftSaved.
    if (TakeAnswer(saving, puzzleId)) draftSaved.Raise(net::OrEmpty(puzzleId));
  });
  WhileAlive(server.OnPuzzleCompletionRecorded,
             [this](const net::PuzzleCompletionEvent& win) { TakeAnswer(winning, win.PuzzleId); });
  WhileAlive(server.OnPuzzleRatingRecorded,
             [this](const net::PuzzleRatingRecorded& rated) { TakeAnswer(rating, rated.puzzleId); });
  WhileAlive(server.OnPuzzleError, &PuzzlePost::TakeError);
  // There is room again for a draft that was one too many.
  WhileAlive(server.OnPuzzleDeleted, [this](const net::Text&) {
    _letters->SendUnsent([](const Letter&) { return true; }, [](const Letter&) { return false; });
  });
}

void PuzzlePost::Save(const PuzzleData& draft) { _letters->Send({.puzzle = draft}); }

void PuzzlePost::Forget(const std::string& puzzleId) {
  _letters->Forget([&](const Letter& letter) { return letter.IsAbout(saving, puzzleId); });
}

void PuzzlePost::ReportWin(const std::string& puzzleId, int turns, std::vector<core::PuzzleSolutionTurnData> solution) {
  _letters->Send({.isWin = true,
                  .puzzle = {.PuzzleId = puzzleId, .BestSolutionTurns = turns, .BestSolution = std::move(solution)}});
}

void PuzzlePost::Rate(const std::string& puzzleId, const PuzzleVote& vote) {
  _letters->Send({.vote = vote, .puzzle = {.PuzzleId = puzzleId}});
}

// The pointer leads into the stored letter, so read it before the letters change. Null means that
// no draft of this puzzle is waiting.
const PuzzleData* PuzzlePost::FindDraft(std::string_view puzzleId) const {
  const Letter* draft = _letters->Find([&](const Letter& letter) { return letter.IsAbout(saving, puzzleId); });
  return draft ? &draft->puzzle : nullptr;
}

void PuzzlePost::Send(const Letter& letter) {
  net::PuzzleChannel& server = NetworkManager::Instance().puzzles;
  const PuzzleData& puzzle = letter.puzzle;
  if (letter.vote)
    server.SendPuzzleRating(puzzle.PuzzleId, letter.vote->difficulty, letter.vote->interest, letter.vote->comment);
  else if (letter.isWin) server.SendPuzzleCompletion(puzzle.PuzzleId, puzzle.BestSolutionTurns, puzzle.BestSolution);
  else server.SendSubmitPuzzle(puzzle);
}

bool PuzzlePost::TakeAnswer(std::string_view request, const net::Text& puzzleId) {
  auto isMeant = [&](const Letter& letter) { return letter.IsAbout(request, net::OrEmpty(puzzleId)); };
  return _letters->TakeAnswer(isMeant).has_value();
}

// An error names no puzzle. Answers keep the order of the requests.
void PuzzlePost::TakeError(const net::PuzzleError& error) {
  auto isMeant = [&error](const Letter& letter) { return error.MayAnswer(letter.Request()); };
  // "too_many" is treated like a passing failure, because deleting another puzzle can make room
  // for this draft.
  if (error.mayTryAgain || error.code == "too_many") return _letters->TakeFailure(isMeant);
  std::optional<Letter> refused = _letters->TakeAnswer(isMeant);
  bool isMuted = error.code == "muted";  // he hears it from the moderation
  // Only votes are reported here: PuzzleSaving tells about refused drafts, and a refused win is
  // dropped without a toast.
  if (refused && refused->vote && !isMuted)
    ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.note", "Note non envoyée"),
                                engine::EscapeRich(net::OrEmpty(error.message)));
}

}  // namespace features
