#pragma once
// Short texts made of what the server says about puzzles, and how the community's windows paint their boxes.

#include <optional>

#include "engine/ui/panel.h"
#include "features/common.h"
#include "ui/loc/loc.h"

namespace features {

struct PuzzleBoxColors {
  Color fill, border, text;
};

// A tab: a panel that is a button.
struct MyPuzzlesTabView : Component {
  Ref<Text> label, countText;
  FIELDS(MyPuzzlesTabView, label, (countText, MayMiss))
};

struct PuzzleSocialUtil {
  using Moment = std::int64_t;

  static std::optional<Moment> TryParseUtc(std::string_view iso);  // none for the zero date, too
  static std::string AgeText(std::string_view iso);                // empty for what is no date

  // The count is {0}, the others follow.
  template <class... Values>
  static std::string PluralOr(int n, std::string_view key, std::string_view one, std::string_view other,
                              const Values&... extra) {
    return ui::Loc::TOr(std::string(key) + (IsSingular(n) ? ".one" : ".other"), IsSingular(n) ? one : other, n,
                        extra...);
  }
  static std::string FormatDecimal(float value);
  static std::string StripEmoji(std::string_view text);

  // Players' scores run from 0 to 100.
  static float OutOfFive(float score) { return score / 20; }
  static std::string OutOfFiveText(float score);  // "3,5 / 5", as players see them everywhere
  static int DifficultyLevel(float difficulty);  // 0 to 4
  static std::string DifficultyLabel(int level);
  static float StarFill(float outOfFive, int index);  // in half stars

  static void PaintBox(Part panel, Ref<Graphic> label, const PuzzleBoxColors& colors);
  static void PaintTab(Ref<MyPuzzlesTabView> tab, const PuzzleBoxColors& colors, Color countColor);
  static Ref<Button> ButtonOf(Part part) { return part ? part->Get<Button>() : nullptr; }

 private:
  static bool IsSingular(int n);
};

}  // namespace features
