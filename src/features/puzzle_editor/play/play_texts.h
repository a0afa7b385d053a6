#pragma once
// What the screens around a puzzle that is played from the editor add to `PuzzleWords`: their own wording and colours.

#include "core/model/puzzle_data.h"
#include "ui/style/rgb.h"

namespace features {

// None of them is safe as rich text, but `GoldName`.
struct PlayTexts {
  static constexpr base::Color PlayGold = ui::Rgb(0xFFE29A), PlayDim = ui::Rgb(0xC9D0EA);

  static std::string PlayTitle(const core::PuzzleData& puzzle);
  static std::string PlayObjective(const core::PuzzleData& puzzle);
  static std::string Turns(int count);
  static std::string TurnsCaps(int count);
  static std::string GoldName(std::string_view name);
};

}  // namespace features
