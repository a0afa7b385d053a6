#pragma once
// What players said when they rated a puzzle, under a summary of their votes.

#include "core/model/puzzle_data.h"
#include "features/community/comments/puzzle_comments_view.h"
#include "features/community/community_screens.h"
#include "menu/shell/window.h"

namespace features {

class PuzzleCommentsWindow : public menu::Window<PuzzleCommentsWindow, PuzzleCommentsView> {
 public:
  enum class Sort { Recent, Best, Worst };
  using Comments = std::vector<net::PuzzleCommentInfo>;
  static constexpr std::string_view ObjectName = "PuzzleCommentsWindow";

  static content::Layouts Look() { return content::Layouts::Of(&PuzzleSocialScreenSO::commentsPrefab); }
  // With the puzzle's record the summary is that of all votes, and is there before the comments.
  static void Show(const std::string& puzzleId, const std::string& puzzleName, const core::PuzzleData* puzzle);

  static Comments Sorted(Comments comments, Sort sort);
  static PuzzleRatingSummary Summary(const core::PuzzleData* puzzle, const Comments& comments);

  void Created() override;
  void Frame() override;

 private:
  enum class ListState { Loading, Ready, Error, Offline };

  void Built() override;
  void OpenFor(const std::string& puzzleId, const std::string& puzzleName, const core::PuzzleData* puzzle);
  void Ask();
  void OnComments(const std::string& puzzleId, const Comments& comments);
  void SelectSort(Sort sort);
  void Render();
  void SpawnRow(const net::PuzzleCommentInfo& comment);
  std::string EmptyText() const;

  std::string _puzzleId, _puzzleName;
  std::optional<core::PuzzleData> _puzzle;
  Comments _comments;
  ListState _state = ListState::Loading;
  Sort _sort = Sort::Recent;
  double _sentAt = 0;
  std::vector<Ref<Object>> _spawned;
};

}  // namespace features
