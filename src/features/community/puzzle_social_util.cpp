/*
 * Makes short display texts from the server's dates, scores and difficulties, and paints boxes and
 * tabs. The functions keep no state; the language and the server's clock are read at each call, so
 * a text on screen doesn't age by itself.
 */
#include "features/community/puzzle_social_util.h"

#include <algorithm>

#include "base/date.h"
#include "base/maths.h"
#include "net/connection/server_clock.h"
#include "ui/loc/culture_in_use.h"

namespace features {

using ui::Loc;

std::optional<PuzzleSocialUtil::Moment> PuzzleSocialUtil::TryParseUtc(std::string_view iso) {
  return iso.starts_with("0001-01-01") ? std::nullopt : base::ParseDate(iso);
}

std::string PuzzleSocialUtil::AgeText(std::string_view iso) {
  auto then = TryParseUtc(iso);
  if (!then) return "";
  // Whole units, rounded down, in spans of 24 hours and not calendar days: 1500 minutes are 25
  // hours and 1 day, so "hier", while 23 hours stay hours even past midnight. A date ahead of the
  // clock gives less than 1 minute and reads as now.
  std::int64_t minutes = (net::ServerClock::NowUtc() - *then) / 60'000, hours = minutes / 60, days = hours / 24;
  if (minutes < 1) return Loc::TOr("mypz.age.now", "à l'instant");
  if (hours < 1) return Loc::TOr("mypz.age.minutes", "il y a {0} min", minutes);
  if (days < 1) return Loc::TOr("mypz.age.hours", "il y a {0} h", hours);
  return days == 1 ? Loc::TOr("mypz.age.yesterday", "hier") : Loc::TOr("mypz.age.days", "il y a {0} j", days);
}

bool PuzzleSocialUtil::IsSingular(int n) { return ui::CultureInUse().IsSingular(n); }

std::string PuzzleSocialUtil::FormatDecimal(float value) { return ui::CultureInUse().Number(value, "0.0"); }

std::string PuzzleSocialUtil::OutOfFiveText(float score) {
  // 70 becomes 3.5; 120 would be 6 and is held at 5.
  return Loc::TOr("communitypz.stars_value", "{0} / 5", FormatDecimal(std::clamp(OutOfFive(score), 0.0f, 5.0f)));
}

std::string PuzzleSocialUtil::StripEmoji(std::string_view text) {
  constexpr char32_t lastOfBasicPlane = 0xFFFF, emojiSelector = 0xFE0F;
  // Works on whole characters, not bytes. Symbols of the basic plane stay: a heart U+2764 loses
  // only its selector.
  std::u32string letters = base::Characters(text);
  std::erase_if(letters, [](char32_t letter) { return letter > lastOfBasicPlane || letter == emojiSelector; });
  // Trimmed last, as an emoji removed at either end can leave a space.
  return std::string(base::Trim(base::FromCharacters(letters)));
}

int PuzzleSocialUtil::DifficultyLevel(float difficulty) {
  constexpr float bounds[] = {25, 45, 65, 85};
  // Counts the bounds not above the difficulty, so a bound belongs to the higher level: 24.9 gives
  // 0, 25 gives 1, 85 gives 4.
  return static_cast<int>(std::ranges::upper_bound(bounds, difficulty) - bounds);
}

std::string PuzzleSocialUtil::DifficultyLabel(int level) {
  switch (level) {
    case 0: return Loc::TOr("communitypz.diff.easy", "Facile");
    case 1: return Loc::TOr("communitypz.diff.medium", "Moyen");
    case 2: return Loc::TOr("communitypz.diff.tough", "Corsé");
    case 3: return Loc::TOr("communitypz.diff.hard", "Difficile");
    // Level 4, and any number outside the range.
    default: return Loc::TOr("communitypz.diff.extreme", "Extrême");
  }
}

float PuzzleSocialUtil::StarFill(float outOfFive, int index) {
  // Rounds to halves, then takes this star's share; `index` starts at 0. For 3.3, 6.6 rounds to 7,
  // so 3.5: stars 0 to 2 are full, star 3 is half, star 4 empty.
  return std::clamp(static_cast<float>(base::Round(2 * outOfFive)) / 2 - static_cast<float>(index), 0.0f, 1.0f);
}

void PuzzleSocialUtil::PaintBox(Part panel, Ref<Graphic> label, const PuzzleBoxColors& colors) {
  // A part without a panel is skipped, and the label is still coloured.
  if (auto* box = panel ? panel->Get<engine::Panel>() : nullptr) {
    box->color = colors.fill;
    box->borderColor = colors.border;
  }
  SetColor(label, colors.text);
}

void PuzzleSocialUtil::PaintTab(Ref<MyPuzzlesTabView> tab, const PuzzleBoxColors& colors, Color countColor) {
  if (!tab) return;
  PaintBox(tab, tab->label, colors);
  SetColor(tab->countText, countColor);
}

}  // namespace features
