/*
 * Shows the comments on one puzzle, sorted and under a summary of votes, and follows the request
 * that fetches them. Show leads to OpenFor, which resets the fields and hands Ask over to be run;
 * Ask sends the request. The answer comes back through OnComments, or Frame gives up when the wait
 * grows too long. These steps update _state and end in Render, which rebuilds what is visible from
 * the fields, so any new change should set a field first and then call Render.
 */
#include "features/community/comments/puzzle_comments_window.h"

#include <algorithm>
#include <limits>

#include "features/parts.h"
#include "features/social/moderation/report_target.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/server_questions.h"

namespace features {
namespace {

using net::PuzzleCommentInfo, ui::Loc;
using Comments = PuzzleCommentsWindow::Comments;

// Those without a readable date keep their places.
void PutNewestFirst(Comments& comments) {
  auto dateOf = [](const PuzzleCommentInfo& comment) { return PuzzleSocialUtil::TryParseUtc(comment.ratedAt); };
  Comments dated;
  // These are copies, so the originals can still tell the loop below which places held a dated
  // comment.
  std::ranges::copy_if(comments, std::back_inserter(dated), [&](const auto& one) { return dateOf(one).has_value(); });
  std::ranges::stable_sort(dated, std::greater(), dateOf);
  auto next = dated.begin();
  // Only dated places are refilled: March 1, undated, March 3 becomes March 3, undated, March 1.
  // The loop meets as many dated places as were copied, so next cannot run past the end.
  for (PuzzleCommentInfo& comment : comments)
    if (dateOf(comment)) comment = std::move(*next++);
}

// A vote of 0 means none was given and is left out: 80, 0 and 60 give a mean of 70 from 2 votes.
// With no votes at all the divisor is held at 1, and the mean is 0.
std::pair<float, int> MeanAndCount(const Comments& comments, int PuzzleCommentInfo::*vote) {
  float sum = 0;
  int count = 0;
  for (const PuzzleCommentInfo& comment : comments)
    if (comment.*vote > 0) {
      sum += static_cast<float>(comment.*vote);
      ++count;
    }
  return {sum / static_cast<float>(std::max(count, 1)), count};
}

}  // namespace

Comments PuzzleCommentsWindow::Sorted(Comments comments, Sort sort) {
  // Dates go first because the later sorts are stable: comments of equal interest stay newest
  // first.
  PutNewestFirst(comments);
  if (sort == Sort::Best) std::ranges::stable_sort(comments, std::greater(), &PuzzleCommentInfo::interest);
  if (sort == Sort::Worst)
    std::ranges::stable_sort(comments, {}, [](const PuzzleCommentInfo& comment) {
      // Without this, unrated comments would lead the list as the lowest: 40, 0, 20 must become
      // 20, 40, 0.
      return comment.interest > 0 ? comment.interest : std::numeric_limits<int>::max();
    });
  return comments;
}

PuzzleRatingSummary PuzzleCommentsWindow::Summary(const core::PuzzleData* puzzle, const Comments& comments) {
  // A record without votes is passed over, so that loaded comments can still supply the means.
  if (puzzle && puzzle->RatingsCount > 0)
    return {puzzle->RatingInterest, puzzle->RatingDifficulty, puzzle->RatingsCount};
  auto [interest, interestVotes] = MeanAndCount(comments, &PuzzleCommentInfo::interest);
  auto [difficulty, difficultyVotes] = MeanAndCount(comments, &PuzzleCommentInfo::difficulty);
  return {interest, difficulty, std::max(interestVotes, difficultyVotes)};
}

void PuzzleCommentsWindow::Show(const std::string& puzzleId, const std::string& puzzleName,
                                const core::PuzzleData* puzzle) {
  if (!puzzleId.empty()) Instance().OpenFor(puzzleId, puzzleName, puzzle);
}

void PuzzleCommentsWindow::Created() {
  WhileAlive(net::NetworkManager::Instance().puzzles.OnPuzzleCommentsReceived, &PuzzleCommentsWindow::OnComments);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] {
    if (IsOpen()) Render();
  });
}

void PuzzleCommentsWindow::Built() {
  SetActive(_view->rowTemplate, false);
  // The index is cast to Sort, and a button beyond the last sort falls back on Worst.
  for (std::size_t i = 0; i < _view->sorts.size(); ++i)
    WhenClicked(PuzzleSocialUtil::ButtonOf(_view->sorts[i]), *this,
                [this, i] { SelectSort(std::min(static_cast<Sort>(i), Sort::Worst)); });
}

void PuzzleCommentsWindow::OpenFor(const std::string& puzzleId, const std::string& puzzleName,
                                   const core::PuzzleData* puzzle) {
  if (!Open()) return;
  _puzzleId = puzzleId;
  _puzzleName = puzzleName;
  // A copy, so the caller's record need not outlive this call.
  _puzzle = puzzle ? std::optional(*puzzle) : std::nullopt;
  _comments.clear();
  _sort = Sort::Recent;
  ScrollToTop(_view->listScroll);
  // Set before the request, because Ask leaves it as it is when there is no connection, and Render
  // then shows the offline text.
  _state = ListState::Offline;
  ui::AskServer(_view, [this] { Ask(); });
}

void PuzzleCommentsWindow::Ask() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  // Comments already received stay Ready when they are asked for again, so neither the loading
  // text nor the timeout takes over.
  if (_state != ListState::Ready && network.IsConnected()) _state = ListState::Loading;
  _sentAt = engine::Time().realTime;
  network.puzzles.SendGetPuzzleComments(_puzzleId);
  Render();
}

void PuzzleCommentsWindow::OnComments(const std::string& puzzleId, const Comments& comments) {
  // An answer may arrive after the window has closed or moved on to another puzzle. One that comes
  // after the timeout is still taken and replaces the error.
  if (!IsOpen() || puzzleId != _puzzleId) return;
  _comments = comments;
  _state = ListState::Ready;
  Render();
}

void PuzzleCommentsWindow::Frame() {
  if (!IsOpen() || _state != ListState::Loading || engine::Time().realTime - _sentAt <= CommunityPatience) return;
  _state = ListState::Error;
  Render();
}

void PuzzleCommentsWindow::SelectSort(Sort sort) {
  // The new sort is stored and the old one compared in one step; choosing the current sort again
  // keeps the scroll position.
  if (std::exchange(_sort, sort) == sort) return;
  ScrollToTop(_view->listScroll);
  Render();
}

void PuzzleCommentsWindow::Render() {
  SetActive(_view->puzzlePlate, !_puzzleName.empty());
  SetText(_view->puzzleNameText, _puzzleName);
  // The record's count serves until the comments arrive, then the number received replaces it.
  // Without either, the count stays unknown, which differs from 0.
  std::optional<int> count = _puzzle ? std::optional(_puzzle->CommentsCount) : std::nullopt;
  if (_state == ListState::Ready) count = static_cast<int>(_comments.size());
  _view->RenderSummary(Summary(_puzzle ? &*_puzzle : nullptr, _comments), count);
  _view->PaintSorts(static_cast<std::size_t>(_sort));
  for (Ref<Object> row : std::exchange(_spawned, {})) engine::Destroy(row);
  if (_view->rowTemplate && _view->listContent)
    for (const PuzzleCommentInfo& comment : Sorted(_comments, _sort)) SpawnRow(comment);
  // An empty list can also mean loading, offline or error; EmptyText picks the words from _state.
  SetActive(_view->emptyBox, _comments.empty());
  SetText(_view->emptyText, EmptyText());
  engine::RebuildLayout(_view->listContent);
}

void PuzzleCommentsWindow::SpawnRow(const PuzzleCommentInfo& comment) {
  Object& made = *engine::Clone(_view->rowTemplate, _view->listContent, "Comment");
  made.SetActive(true);
  _spawned.push_back(made);
  PuzzleCommentRowView& row = *made.Get<PuzzleCommentRowView>();
  std::string author = comment.username.empty() ? Loc::TOr("commentspz.player", "Joueur") : comment.username;
  _view->FillRow(row, comment, author);
  auto target = ReportTarget::Comment(_puzzleId, _puzzleName, comment.userId, author, comment.comment);
  // The target is captured by value, as the callback may run after this function has returned.
  auto* report = ReportHoverButton::Attach(row, [target] { return target; }, {1, 0}, {1, 0}, {-12, row.ReportBottom});
  // The room needed is the button's own size, so this can only follow the attachment.
  if (engine::IsPhone() && report && report->ButtonRect() && target.IsReportable())
    row.LeaveRoomForReport(report->ButtonRect()->transform().Size());
}

std::string PuzzleCommentsWindow::EmptyText() const {
  switch (_state) {
    case ListState::Loading: return Loc::TOr("commentspz.loading", "Chargement...");
    case ListState::Ready: return Loc::TOr("commentspz.empty", "Aucun commentaire pour le moment.");
    case ListState::Error: return Loc::TOr("commentspz.error", "Pas de réponse du serveur. Réessaie plus tard.");
    default: return Loc::TOr("commentspz.offline", "Pas de connexion au serveur.");
  }
}

}  // namespace features
