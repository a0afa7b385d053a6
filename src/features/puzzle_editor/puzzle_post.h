#pragma once
// What players have made and won in the editor, on its way to the server: drafts, and wins in puzzles of the community
// with the votes on them. It stays on this device until the server has answered, and goes out again with every new
// connection.

#include "core/model/puzzle_data.h"
#include "features/common.h"
#include "net/connection/until_answered.h"
#include "net/wire/puzzle_records.h"
#include "ui/widgets/lasting.h"

namespace features {

struct PuzzleVote {
  int difficulty = 0, interest = 0;  // 1 to 100
  net::Text comment;
  FIELDS(PuzzleVote, difficulty, interest, comment)
};

class PuzzlePost : public ui::Lasting<PuzzlePost> {
 public:
  static constexpr std::string_view ObjectName = "PuzzlePost", StoredKey = "quenvale.puzzle_post";

  void Save(const core::PuzzleData& draft);  // in place of its earlier versions
  void Forget(const std::string& puzzleId);  // a draft that its author deletes
  void ReportWin(const std::string& puzzleId, int turns, std::vector<core::PuzzleSolutionTurnData> solution);
  void Rate(const std::string& puzzleId, const PuzzleVote& vote);      // the player hears if it is refused
  const core::PuzzleData* FindDraft(std::string_view puzzleId) const;  // newer than the server's

  base::Event<const std::string& /*puzzleId*/> draftSaved;  // its latest version

  void Created() override;

 private:
  struct Letter {
    std::string userId;
    bool isWin = false;
    std::optional<PuzzleVote> vote;  // on a puzzle that was won before
    core::PuzzleData puzzle;         // of wins and votes only its id and its solution
    FIELDS(Letter, userId, isWin, vote, puzzle)

    std::string_view Request() const;
    bool IsAbout(std::string_view request, std::string_view puzzleId) const {
      return Request() == request && puzzle.PuzzleId == puzzleId;
    }
  };
  using Letters = net::UntilAnswered<Letter>;

  static void Send(const Letter& letter);
  bool TakeAnswer(std::string_view request, const net::Text& puzzleId);  // whether it was to the latest version
  void TakeError(const net::PuzzleError& error);

  std::optional<Letters> _letters;
};

}  // namespace features
