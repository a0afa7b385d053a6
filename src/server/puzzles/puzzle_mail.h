#pragma once
// Tells authors what happens to their puzzles. The texts are French: clients know their form, and word them anew.

#include "core/model/puzzle_data.h"
#include "server/desk_parts.h"
#include "server/players/user.h"

namespace server {

class PuzzleMail {
 public:
  explicit PuzzleMail(const DeskParts& parts);

  void TellComment(const core::PuzzleData& puzzle, const std::string& from, const std::string& comment);
  void TellValidated(const core::PuzzleData& puzzle);
  void TellRestored(const core::PuzzleData& puzzle);
  void TellRejected(const core::PuzzleData& puzzle);
  void TellWithdrawn(const core::PuzzleData& puzzle);
  void TellRecordReset(const core::PuzzleData& puzzle);

 private:
  void Post(const core::PuzzleData& puzzle, core::PuzzleNotificationType type, const std::string& title,
            const std::string& body, const std::string& from = {});
  void ForgetOld(const UserId& reader);
  void TellPage(const UserId& reader, int limit, const std::string& beforeId);
  void MarkRead(const UserId& reader);

  DeskParts _parts;
};

}  // namespace server
