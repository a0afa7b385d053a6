#include <doctest/doctest.h>

#include "ui/motion/ease.h"

using doctest::Approx;
using ui::Ease;

TEST_CASE("easing curves pass through their known points") {
  // clang-format off
  const std::pair<float, float> cases[] = {
      {Ease::K(5, 4, 2), 0.5f},      {Ease::K(3, 4, 2), 0},         {Ease::K(9, 4, 2), 1},
      {Ease::K(4, 4, 0), 1},         {Ease::K(3.9f, 4, 0), 0},      {Ease::OutCubic(0.5f), 0.875f},
      {Ease::InCubic(0.5f), 0.125f}, {Ease::InOut(0.25f), 0.0625f}, {Ease::InOut(0.5f), 0.5f},
      {Ease::InOut(0.75f), 0.9375f}, {Ease::OutBack(0), 0},         {Ease::OutBack(0.5f), 1.075f},
      {Ease::OutBack(1), 1},         {Ease::Pop(0.3f, 0, 1.2f), 1.05f}, {Ease::Pop(0.6f, 0, 1.2f), 1.2f},
      {Ease::Pop(0.8f, 0, 1.2f), 1.025f}, {Ease::Pop(1.5f, 0, 1.2f), 1}, {Ease::Pop(-1, 0.5f, 1.2f), 0.5f},
      {Ease::Flash(0), 0},           {Ease::Flash(0.075f), 0.5f},   {Ease::Flash(0.5f), 0.588f}, {Ease::Flash(1), 0},
  };
  // clang-format on
  for (auto [value, expected] : cases) CHECK(value == Approx(expected).epsilon(0.001));
}
