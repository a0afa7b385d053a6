#include "base/maths.h"

#include <doctest/doctest.h>

#include "base/json.h"
#include "base/vector.h"

TEST_CASE("halves round to even, limits hold") {
  for (auto [value, rounded] :
       {std::pair{0.5, 0}, {1.5, 2}, {2.5, 2}, {-0.5, 0}, {-1.5, -2}, {2.51, 3}, {1e12, INT32_MAX}, {-1e12, INT32_MIN}})
    CHECK_MESSAGE(base::Round(value) == rounded, value);
  CHECK(base::Clamp(5, 10, 3) == 10);
  CHECK(base::Clamp(12, 10, 3) == 10);
  CHECK(base::Clamp(2.5f, 0.0f, 1.0f) == 1);
  CHECK(base::Repeat(-0.5, 2.0) == 1.5);
  CHECK(base::Repeat(4.5f, 2.0f) == 0.5f);
  CHECK(base::Lerp(base::Vec2{0, 2}, base::Vec2{4, 4}, 0.5f) == base::Vec2{2, 3});
  CHECK(base::Lerp(base::Color{0, 0, 0, 1}, base::Color{1, 1, 1, 1}, 7) == base::Color{1, 1, 1, 1});
}

TEST_CASE("approximately equal, relative to the size") {
  CHECK(base::Approximately(1, 1.0000001f));
  CHECK_FALSE(base::Approximately(1, 1.00001f));
  CHECK(base::Approximately(1000000, 1000000.06f));
  CHECK(base::Approximately(0, 0));
  CHECK_FALSE(base::Approximately(0, 1e-10f));
}

TEST_CASE("steps towards a target arrive and never pass it") {
  CHECK(base::MoveTowards(0, 1, 0.4f) == 0.4f);
  CHECK(base::MoveTowards(0, -1, 3) == -1);
  for (float delta : {0.001f, 1 / 60.0f, 0.5f, 10.0f})
    for (float target : {5.0f, -5.0f}) {
      float value = 0, velocity = 0, last = 0;
      for (int step = 0; step < 5 || step * delta < 5; ++step) {
        value = base::SmoothDamp(value, target, velocity, 0.3f, delta);
        CHECK(std::abs(value) >= std::abs(last));
        CHECK(std::abs(value) <= 5);
        last = value;
      }
      CHECK(value == doctest::Approx(target));
    }
  float velocity = 0;
  CHECK(base::SmoothDamp(0, 1000, velocity, 1, 0.1f, 10) <= 1);
}

TEST_CASE("a curve rests in its keys, a line does not") {
  base::Curve curve{.keys = {{0, 1}, {1, 3}, {3, 0}}};
  for (auto [time, value] : {std::pair{-1.0f, 1.0f}, {0, 1}, {0.5f, 2}, {0.25f, 1.3125f}, {1, 3}, {2, 1.5f}, {9, 0}})
    CHECK(curve.At(time) == doctest::Approx(value));
  CHECK(base::Curve::Line(2, 4).At(0.25f) == doctest::Approx(2.5f));
  CHECK(base::Curve{}.At(1) == 0);
}

TEST_CASE("text hashes are those of the other clients") {
  CHECK(base::Fnv1a("") == 2166136261u);
  CHECK(base::Fnv1a("abc") == 0x1A47E90B);
  CHECK(base::Fnv1a("é") == (2166136261u ^ 0xE9) * 16777619u);
}

TEST_CASE("colours as text") {
  struct Case {
    std::string_view text;
    base::Color color;
  };
  for (auto& [text, color] :
       {Case{"#FF0000", {1, 0, 0, 1}}, Case{"#00ff0000", {0, 1, 0, 0}}, Case{"#0f0", {0, 1, 0, 1}},
        Case{"#00FF", {0, 0, 1, 1}}, Case{"white", {1, 1, 1, 1}}, Case{"Cyan", {0, 1, 1, 1}}})
    CHECK_MESSAGE(base::ParseColor(text) == color, text);
  for (std::string_view text : {"", "#", "#12345", "#GG0000", "reddish", "#red"})
    CHECK_MESSAGE(!base::ParseColor(text), text);
  base::Color gold{1.9f, 0.5f, 0, 1}, read;
  CHECK_FALSE(base::ParseJson(base::WriteJson(gold), read));
  CHECK(read == gold);
  CHECK(base::WriteJson(base::Color{1, 0, 0, 1}) == "\"#FF0000\"");
}

TEST_CASE("hue, saturation and value") {
  CHECK(base::FromHsv(0.5f, 1, 1) == base::Color{0, 1, 1, 1});
  base::Color brown{0.35f, 0.19f, 0.03f, 1};
  base::Hsv hsv = base::ToHsv(brown);
  base::Color back = base::FromHsv(hsv.hue, hsv.saturation, hsv.value);
  CHECK(back.r == doctest::Approx(brown.r));
  CHECK(back.g == doctest::Approx(brown.g));
  CHECK(back.b == doctest::Approx(brown.b));
  CHECK(base::ToHsv({0.5f, 0.5f, 0.5f, 1}).saturation == 0);
}
