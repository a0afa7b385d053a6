#pragma once
// The left side of the page: a tab for each group, and a card for each tournament of the chosen one.

#include "features/tournaments/page/drawing.h"

namespace features::tournament_page {

struct Listing {
  ListGroup group;
  const std::vector<const Summary*>& items;
  const std::string& selectedId;
  std::function<void(const std::string& id)> select;
};
void RenderList(TournamentPageView& view, Countdowns& countdowns, const Listing& listing);

}  // namespace features::tournament_page
