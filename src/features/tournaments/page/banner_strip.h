#pragma once
// One sentence below the hero: where the player stands in the tournament, and what comes next.

#include "features/tournaments/page/drawing.h"

namespace features::tournament_page {

struct StripLine {
  enum class Tone { Blue, GoldSoft, Gold };
  std::string text;
  Tone tone = Tone::Blue;
};
StripLine StripText(const Summary& summary, const Detail* detail);
void RenderStrip(const Drawing& page);

}  // namespace features::tournament_page
