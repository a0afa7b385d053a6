/*
 * Converts between moments, calendar fields and ISO text. Going from fields to a moment is plain
 * integer arithmetic on day numbers, while the other way uses the platform's time functions.
 * Parsing moves a scanner over the text from front to back, and the first part that doesn't fit
 * refuses the whole text.
 */
#include "base/date.h"

#include <time.h>

#include "base/text.h"

namespace base {
namespace {

constexpr std::int64_t secondMs = 1000, minuteMs = 60 * secondMs, dayMs = 24 * 60 * minuteMs;

// Days since 1970 in the calendar of today, for any year.
std::int64_t DaysSince1970(std::int64_t year, int month, int day) {
  if (month <= 2) --year;  // years begin in March, so that the leap day is their last
  // Eras are 400 years of 146097 days. Taking 399 off a negative year makes the division round
  // down: year -1 falls in era -1 as its year 399.
  std::int64_t era = (year >= 0 ? year : year - 399) / 400, ofEra = year - era * 400;
  // Gives the days before a month counted from March: April is (153 + 2) / 5 = 31, May (306 + 2) /
  // 5 = 61.
  std::int64_t ofYear = (153 * (month > 2 ? month - 3 : month + 9) + 2) / 5 + day - 1;
  // The last number makes 1 January 1970 day 0: 4 * 146097 + 369 * 365 + 92 - 3 + 306 = 719468.
  return era * 146097 + ofEra * 365 + ofEra / 4 - ofEra / 100 + ofYear - 719468;
}

// Measures from the first of the month to the first of the next; December wraps to January of the
// following year.
int DaysIn(int year, int month) {
  return static_cast<int>(DaysSince1970(month == 12 ? year + 1 : year, month % 12 + 1, 1) -
                          DaysSince1970(year, month, 1));
}

// `split` is gmtime_r or localtime_r.
Date ToDate(std::int64_t moment, tm* split(const time_t*, tm*)) {
  std::int64_t millisecond = (moment % secondMs + secondMs) % secondMs;  // never negative, before 1970 either
  // With the milliseconds taken off, the division is exact. Moment -1 becomes second -1 and
  // millisecond 999, the last instant of 1969.
  time_t seconds = (moment - millisecond) / secondMs;
  tm parts{};
  split(&seconds, &parts);
  return {parts.tm_year + 1900,         parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec,
          static_cast<int>(millisecond)};
}

class Scanner {
 public:
  explicit Scanner(std::string_view text) : _rest(text) {}
  bool AtEnd() const { return _rest.empty(); }
  bool Skip(std::string_view anyOf) {
    if (_rest.empty() || anyOf.find(_rest[0]) == anyOf.npos) return false;
    _rest.remove_prefix(1);
    return true;
  }
  // Exactly so many digits, at most `most` in value.
  bool Number(int digits, int most, int& value) {
    if (_rest.size() < static_cast<std::size_t>(digits)) return false;
    value = 0;
    for (char c : _rest.substr(0, static_cast<std::size_t>(digits))) {
      if (c < '0' || c > '9') return false;
      value = value * 10 + (c - '0');
    }
    _rest.remove_prefix(static_cast<std::size_t>(digits));
    // A number that is too large has already been consumed, so callers give up on failure instead
    // of trying another reading.
    return value <= most;
  }
  void Fraction(int& milliseconds) {
    // After three digits `place` is 0, so further digits are consumed without effect: ".1234567"
    // gives 123.
    for (int place = 100, digit; Number(1, 9, digit); place /= 10) milliseconds += digit * place;
  }

 private:
  std::string_view _rest;
};

bool ReadTime(Scanner& scan, Date& date) {
  if (!scan.Number(2, 23, date.hour) || !scan.Skip(":") || !scan.Number(2, 59, date.minute)) return false;
  // Seconds are optional, hours and minutes are not.
  if (!scan.Skip(":")) return true;
  if (!scan.Number(2, 59, date.second)) return false;
  if (scan.Skip(".,")) scan.Fraction(date.millisecond);
  return true;
}

// "Z", "+02:00", "-0330", "+02" or nothing.
bool ReadZone(Scanner& scan, std::int64_t& offset) {
  if (scan.AtEnd() || scan.Skip("Zz")) return true;
  bool east = scan.Skip("+");
  int hours, minutes = 0;
  if ((!east && !scan.Skip("-")) || !scan.Number(2, 14, hours)) return false;
  scan.Skip(":");
  // Minutes may be missing, but anything after the hours must be two digits.
  if (!scan.AtEnd() && !scan.Number(2, 59, minutes)) return false;
  // "-0330" gives -(3 * 60 + 30) minutes, or -12600000 ms.
  offset = (hours * 60 + minutes) * minuteMs * (east ? 1 : -1);
  return true;
}

}  // namespace

// Day 0 was a Thursday, hence the 4. The second modulo keeps days before 1970 within 0 to 6.
int Date::Weekday() const { return static_cast<int>(((DaysSince1970(year, month, day) + 4) % 7 + 7) % 7); }

Date UtcDate(std::int64_t moment) { return ToDate(moment, gmtime_r); }
Date LocalDate(std::int64_t moment) { return ToDate(moment, localtime_r); }

// Reads the fields as UTC; those from LocalDate would give a moment shifted by the zone's offset.
std::int64_t MomentOf(const Date& utc) {
  return DaysSince1970(utc.year, utc.month, utc.day) * dayMs + (utc.hour * 60 + utc.minute) * minuteMs +
         utc.second * secondMs + utc.millisecond;
}

std::optional<std::int64_t> ParseDate(std::string_view text) {
  Scanner scan(Trim(text));
  Date date;
  std::int64_t offset = 0;
  if (!scan.Number(4, 9999, date.year) || !scan.Skip("-") || !scan.Number(2, 12, date.month) || !scan.Skip("-") ||
      !scan.Number(2, 31, date.day))
    return {};
  // The scanner checks only upper limits, so zeros are refused here, before DaysIn needs a real
  // month. 2023-02-29 fails on the last test.
  if (date.year == 0 || date.month == 0 || date.day == 0 || date.day > DaysIn(date.year, date.month)) return {};
  // Once a separator is there, a time must follow, and a zone can come only after a time.
  if (scan.Skip("Tt ") && !(ReadTime(scan, date) && ReadZone(scan, offset))) return {};
  if (!scan.AtEnd()) return {};
  // Local time runs ahead of UTC in the east, so 12:00+02:00 becomes 10:00.
  return MomentOf(date) - offset;
}

// The four zeros before the Z are fixed text: moments hold milliseconds, but the fraction has
// seven digits.
std::string IsoText(std::int64_t moment) {
  Date date = UtcDate(moment);
  return Format("{0:D4}-{1:D2}-{2:D2}T{3:D2}:{4:D2}:{5:D2}.{6:D3}0000Z", date.year, date.month, date.day, date.hour,
                date.minute, date.second, date.millisecond);
}

}  // namespace base
