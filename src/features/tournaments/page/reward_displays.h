#pragma once
// What a place earns, as chips for amounts and tiles for chests and items.

#include "features/tournaments/page/drawing.h"
#include "net/wire/tournament_records.h"

namespace features::tournament_page {

using Tier = net::TournamentRewardTierInfo;

void FillRewards(TournamentPageView& view, Part row, const Tier* tier);
Object* FillPodiumRewards(TournamentPageView& view, Part block, const Tier* tier);  // gives its row of tiles, if any
void PaintPlace(TournamentRewardRowView& row, int rank);
void ShrinkToFit(Part row, float pivotX);

}  // namespace features::tournament_page
