#pragma once
// What all screens say about a player's puzzle. What players typed comes as it is; only `Highlight` makes rich text.

#include "base/vector.h"
#include "core/model/puzzle_data.h"

namespace features {

struct PuzzleWords {
  static std::string DisplayTitle(const core::PuzzleData& puzzle, const std::string& untitled);
  static std::string DisplayTitle(const core::PuzzleData& puzzle);
  static std::string Owner(const core::PuzzleData& puzzle);
  static std::string ShortId(const core::PuzzleData& puzzle);
  static const core::DateText& PublicationDate(const core::PuzzleData& puzzle);  // else that of its creation

  static int AbsoluteRecord(const core::PuzzleData& puzzle);  // below 1: none
  static std::string RecordHolder(const core::PuzzleData& puzzle, const std::string& nobody = "?");
  static bool HasSolution(const core::PuzzleData& puzzle);
  static bool TellsLimit(const core::PuzzleData& puzzle);  // a goal of surviving names its turns itself
  static std::optional<std::string> OtherGoal(const core::PuzzleData& puzzle);  // none: to kill the king
  static std::string ObjectiveText(const core::PuzzleData& puzzle);

  static std::string Turns(int n);
  static std::string Facts(const std::vector<std::string>& facts);  // lines break only between them
  static std::string Highlight(std::string_view plain, base::Color color);
};

}  // namespace features
