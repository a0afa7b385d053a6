/*
 * Checks base's clocks and dates against known moments, counted in milliseconds since 1970. Faked
 * time comes first, then dates read from text, written back and split into UTC or local fields.
 * The local test changes the TZ of the whole process and puts it back before it ends.
 */
#include <doctest/doctest.h>

#include <cstdlib>
#include <ctime>

#include "base/clock.h"
#include "base/date.h"

TEST_CASE("a fake clock stands in for all clocks, then gives them back") {
  {
    base::FakeClock clock(1'700'000'000'000);
    CHECK(base::UtcMilliseconds() == 1'700'000'000'000);
    // Uptime counts from a start of its own, so the test compares differences alone.
    double start = base::Uptime();
    clock.Advance(1.5);
    CHECK(base::UtcMilliseconds() == 1'700'000'001'500);
    // A tick is 100 ns, so this is 1'700'000'001'500 ms times 10'000.
    CHECK(base::UtcTicks() == 17'000'000'015'000'000);
    CHECK(base::Uptime() - start == 1.5);
  }
  CHECK(base::UtcMilliseconds() > 1'700'000'001'500);
  CHECK(base::UtcMilliseconds() / 2000 == std::time(nullptr) / 2);
}

TEST_CASE("dates are read with or without time, fraction and zone") {
  struct Case {
    std::string_view text;
    std::int64_t moment;
  };
  // 14:00 at +02:00 and 08:30 at -0330 are both 12:00 UTC; a text without a zone counts as UTC.
  for (auto [text, moment] : {Case{"1970-01-01", 0},
                              {"2024-02-29T12:00:00Z", 1709208000000},
                              {"2024-02-29T12:00:00.1234567Z", 1709208000123},
                              {"2024-02-29T14:00:00+02:00", 1709208000000},
                              {"2024-02-29 08:30-0330", 1709208000000},
                              {" 2024-02-29T12:00:00 ", 1709208000000},
                              {"1969-12-31T23:59:59.5Z", -500},
                              {"0001-01-01", -62135596800000}})
    CHECK_MESSAGE(base::ParseDate(text) == moment, text);
  for (std::string_view text : {"", "permanent", "2023-02-29", "2024-13-01", "2024-1-1", "2024-02-29T25:00",
                                "2024-02-29T12:00:00Q", "2024-02-29Z", "2024-02-29T"})
    CHECK_MESSAGE(!base::ParseDate(text), text);
  for (std::int64_t moment : {0ll, -1ll, 1709208000123ll, -62135596800000ll}) {
    CHECK(base::ParseDate(base::IsoText(moment)) == moment);
    CHECK(base::MomentOf(base::UtcDate(moment)) == moment);
  }
  CHECK(base::IsoText(1709208000123) == "2024-02-29T12:00:00.1230000Z");
  CHECK(base::UtcDate(1709208000123).Weekday() == 4);
  CHECK(base::UtcDate(-62135596800000).Weekday() == 1);
}

TEST_CASE("local dates follow the device's zone and its summer time") {
  // setenv may invalidate what getenv returned, so the value is copied first; later the pointer
  // tells just whether TZ was set.
  const char* set = std::getenv("TZ");
  std::string before = set ? set : "";
  setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
  tzset();
  // 23:59:59 UTC on 29 February is already 1 March one hour further east.
  CHECK(base::LocalDate(1709251199000) == base::Date{2024, 3, 1, 0, 59, 59});
  CHECK(base::LocalDate(1720000000000).hour == base::UtcDate(1720000000000).hour + 2);
  set ? setenv("TZ", before.c_str(), 1) : unsetenv("TZ");
  tzset();
}
