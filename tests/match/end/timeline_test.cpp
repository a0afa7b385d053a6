/*
 * Runs callbacks that add to the timeline executing them or clear it: times of 1 are already due
 * at 1.5, so they run within the same Advance, and clearing drops the callbacks still waiting as
 * well as a tween's end.
 */
#include "match/end/kill_the_king/end_effects.h"

#include <doctest/doctest.h>

#include <string>

using match::Timeline;

TEST_CASE("what runs on a timeline may add more to it, or clear it") {
  Timeline timeline;
  std::string ran;
  timeline.At(1, [&, note = std::string("whatever it holds outlives the clearing")] {
    timeline.At(1, [&] { ran += "b"; });
    timeline.At(1, [&, note] {
      timeline.Clear();
      ran += note.empty() ? "" : "c";
    });
    timeline.At(1, [&] { ran += "d"; });
    ran += "a";
  });
  timeline.Tween(0, 2, [&](float) { ran += "t"; });
  timeline.Advance(0.5f);
  timeline.Advance(1);
  CHECK(ran == "tabc");
  CHECK(timeline.Now() == 0);

  timeline.Tween(
      0, 1, [&](float) { timeline.Clear(); }, [&] { ran += "e"; });
  timeline.Advance(2);
  timeline.Advance(2);
  CHECK(ran == "tabc");
}
