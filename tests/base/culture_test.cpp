#include "base/culture.h"

#include <doctest/doctest.h>

#include "base/date.h"

TEST_CASE("dates, numbers and ranks in six languages") {
  base::Date date{2024, 3, 5, 15, 7};  // a Tuesday
  struct Case {
    const char *code, *day, *shortDay, *when, *number, *first, *third;
  };
  for (auto [code, day, shortDay, when, number, first, third] :
       {Case{"fr", "5 mars 2024", "mar. 5 mars", "05/03/2024 15:07", "-1\u202F234,5", "1er", "3e"},
        Case{"en", "5 March 2024", "Tue 5 Mar", "05/03/2024 3:07 PM", "-1,234.5", "1st", "3rd"},
        Case{"es", "5 de marzo de 2024", "mar 5 mar", "5/3/2024 15:07", "-1.234,5", "1.º", "3.º"},
        Case{"de", "5. März 2024", "Di 5. März", "05.03.2024 15:07", "-1.234,5", "1.", "3."},
        Case{"it", "5 marzo 2024", "mar 5 mar", "05/03/2024 15:07", "-1.234,5", "1º", "3º"},
        Case{"pt", "5 de março de 2024", "ter. 5 mar.", "05/03/2024 15:07", "-1.234,5", "1º", "3º"}}) {
    const base::Culture& culture = base::CultureOf(code);
    CHECK(culture.Text(date, "d MMMM yyyy") == day);
    CHECK(culture.Text(date, "ddd d MMM") == shortDay);
    CHECK(culture.DateAndTimeText(date) == when);
    CHECK(culture.Number(-1234.5, "N1") == number);
    CHECK(culture.Ordinal(1) == first);
    CHECK(culture.Ordinal(3) == third);
    CHECK(culture.Ordinal(0).empty());
    bool isClose = culture.code == "en" || culture.code == "it" || culture.code == "pt";
    CHECK(culture.Percent(64) == (isClose ? "64%" : "64\u00A0%"));
    CHECK(culture.IsSingular(0) == (culture.code == "fr"));
    CHECK(culture.IsSingular(1));
    CHECK_FALSE(culture.IsSingular(2));
  }
  CHECK(base::CultureOf("xx").code == "en");
}

TEST_CASE("the first of a month") {
  for (auto [code, text] : {std::pair{"fr", "1er juin"},
                            {"en", "1 June"},
                            {"es", "1 de junio"},
                            {"de", "1. Juni"},
                            {"it", "1 giugno"},
                            {"pt", "1º de junho"}})
    CHECK(base::CultureOf(code).Text({2030, 6, 1}, "d MMMM") == text);
}

TEST_CASE("English ranks") {
  for (auto [rank, text] : {std::pair{2, "2nd"},
                            {4, "4th"},
                            {11, "11th"},
                            {12, "12th"},
                            {13, "13th"},
                            {21, "21st"},
                            {101, "101st"},
                            {111, "111th"}})
    CHECK(base::CultureOf("en").Ordinal(rank) == text);
}

TEST_CASE("midnight and noon on a twelve-hour clock") {
  for (auto [hour, text] : {std::pair{0, "12:05 AM"}, {1, "1:05 AM"}, {12, "12:05 PM"}, {23, "11:05 PM"}})
    CHECK(base::CultureOf("en").Text({.hour = hour, .minute = 5}, "h:mm tt") == text);
}
