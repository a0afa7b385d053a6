#pragma once
// What a player reports to the moderators.

#include <string>
#include <string_view>

namespace features {

struct ReportTarget {
  std::string Kind;                      // "chat", "player", "puzzle" or "comment"
  std::string TargetUserId, TargetName;  // the player, or the author
  std::string PuzzleId, PuzzleName;
  std::string MessageId;
  std::string Preview;

  using Words = const std::string&;
  static ReportTarget Chat(Words userId, Words name, Words messageId, Words content) {
    return {.Kind = "chat", .TargetUserId = userId, .TargetName = name, .MessageId = messageId, .Preview = content};
  }
  static ReportTarget Player(Words userId, Words name) {
    return {.Kind = "player", .TargetUserId = userId, .TargetName = name, .Preview = name};
  }
  static ReportTarget Puzzle(Words puzzleId, Words puzzleName, Words ownerId, Words ownerName) {
    return {"puzzle", ownerId, ownerName, puzzleId, puzzleName, "", puzzleName};
  }
  static ReportTarget Comment(Words puzzleId, Words puzzleName, Words userId, Words name, Words comment) {
    return {"comment", userId, name, puzzleId, puzzleName, "", comment};
  }

  bool IsReportable() const;
  static bool IsSelf(std::string_view userId);
  static bool SameId(std::string_view a, std::string_view b);
};

}  // namespace features
