#pragma once
// What there is to win in a tournament, and how it is played.

#include "features/tournaments/page/drawing.h"

namespace features::tournament_page {

struct Fact {
  std::string key, value;
};
std::vector<Fact> ShortFacts(const Summary& summary);  // for the hero
void WriteFacts(Ref<TournamentFactView> line, Part container, const std::vector<Fact>& facts);

void RenderOverview(TournamentPageView& view, const Summary& summary);

}  // namespace features::tournament_page
