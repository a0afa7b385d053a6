#pragma once
// Calendar dates. Moments are UTC milliseconds since 1970.

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace base {

struct Date {
  int year = 1970, month = 1, day = 1;
  int hour = 0, minute = 0, second = 0, millisecond = 0;

  int Weekday() const;  // 0 is Sunday
  bool IsSameDay(const Date& other) const { return year == other.year && month == other.month && day == other.day; }
  friend bool operator==(const Date&, const Date&) = default;
};

Date UtcDate(std::int64_t moment);
Date LocalDate(std::int64_t moment);  // in the device's time zone
std::int64_t MomentOf(const Date& utc);

// ISO 8601, with or without time, fractions and zone; UTC where it names no zone.
std::optional<std::int64_t> ParseDate(std::string_view text);
std::string IsoText(std::int64_t moment);  // 2024-03-05T09:07:01.1230000Z

}  // namespace base
