#pragma once
// What players have made and won in the editor, on its way to the server: drafts, and wins in puzzles of the community.
// It stays on this device until the server has answered, and goes out again with every new connection.

#include "core/model/puzzle_data.h"
#include "features/common.h"
#include "ui/widgets/lasting.h"

namespace features {

class PuzzlePost : public ui::Lasting<PuzzlePost> {
 public:
  static constexpr std::string_view ObjectName = "PuzzlePost", StoredKey = "quenvale.puzzle_post";

  void Save(const core::PuzzleData& draft);  // in place of its earlier versions
  void ReportWin(const std::string& puzzleId, int turns, std::vector<core::PuzzleSolutionTurnData> solution);
  const core::PuzzleData* FindDraft(std::string_view puzzleId) const;  // newer than the server's

  base::Event<const std::string& /*puzzleId*/> draftSaved;  // its latest version

  void Created() override;

 private:
  struct Letter {
    std::string userId;
    bool isWin = false;
    core::PuzzleData puzzle;  // of a win only its id and its solution
    int unanswered = 0;       // how often it went out on this connection
    FIELDS(Letter, userId, isWin, puzzle)

    bool Is(bool win, std::string_view puzzleId) const;  // the player's
  };
  void Post(Letter letter);
  void Send(Letter& letter);
  void SendAll();
  template <class Test>
  bool TakeAnswer(Test isMeant, bool isFinal = true);  // whether it was to the latest version

  std::vector<Letter> _letters;  // other players' too, who have signed out since
};

}  // namespace features
