/*
 * Checks that an affine transform times its inverse changes nothing, and that colours come back
 * from JSON in the form they had.
 */
#include "base/vector.h"

#include <doctest/doctest.h>

#include "base/json.h"

TEST_CASE("a transform is undone by its inverse") {
  auto there = base::Affine::From({3, -2}, 0.7f, {2, -0.5f});
  base::Vec2 back = (there.Inverse() * there).Apply({5, 9});
  CHECK(back.x == doctest::Approx(5));
  CHECK(back.y == doctest::Approx(9));
}

TEST_CASE("colours travel as texts, bright ones as numbers") {
  for (const char* text : {"\"#F0CF7A\"", "\"#00000080\"", "[1.25,0.5,0,1]"}) {
    base::Color color;
    REQUIRE_FALSE(base::ParseJson(text, color));
    CHECK(base::WriteJson(color) == text);
  }
  base::Color color;
  // ParseJson returns the error, so a true result means that the name was refused.
  CHECK(base::ParseJson("\"gold\"", color));
}
