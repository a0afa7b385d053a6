#pragma once
// The trees of an elimination, and the tables of Swiss rounds and groups.

#include "features/tournaments/page/drawing.h"

namespace features::tournament_page {

constexpr float MatchHeight = 100, MatchGap = 18;

void RenderBracket(const Drawing& page);
void RenderStandings(const Drawing& page);

enum class TableLine { Header, Own, Other };
void AddTableRow(const Drawing& page, Part parent, TableLine kind, const std::vector<std::string>& cells);
inline TableLine LineOf(const std::string& userId) { return IsMe(userId) ? TableLine::Own : TableLine::Other; }

}  // namespace features::tournament_page
