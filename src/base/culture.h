#pragma once
// How the game's languages write numbers, dates and ranks.

#include <array>
#include <string>
#include <string_view>

#include "base/text.h"

namespace base {

struct Date;

struct Culture {
  std::string_view code;
  NumberMarks marks;
  std::string_view shortDate, shortTime;  // patterns
  std::array<std::string_view, 12> months, shortMonths;
  std::array<std::string_view, 7> shortDays;  // from Sunday
  std::string_view percent = "\u00A0%";       // as it stands behind a number

  // Patterns as in FormatNumber.
  std::string Number(double value, std::string_view pattern = "N0") const {
    return FormatNumber(value, pattern, marks);
  }

  std::string Percent(int value) const { return Number(value, "0").append(percent); }

  // Drawn with d dd ddd (short day), M MM MMM (short month) MMMM, yyyy, H HH, h hh tt, mm and ss; all else stands for
  // itself.
  std::string Text(const Date& date, std::string_view pattern) const;
  std::string DateText(const Date& date) const { return Text(date, shortDate); }
  std::string DateAndTimeText(const Date& date) const { return Text(date, shortDate) + " " + Text(date, shortTime); }

  std::string Ordinal(int rank) const;  // "1er", "2nd"; empty below 1
  bool IsSingular(int count) const;
};

// By language code; English for a code that isn't one of fr, en, es, de, it and pt.
const Culture& CultureOf(std::string_view code);

}  // namespace base
