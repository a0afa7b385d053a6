/*
 * Names the page view's fields and draws the lines between bracket matches. Ends works out where
 * each line starts and stops from the current places of the boxes. Fill draws from that result and
 * keeps it in _drawn, and HasChanged compares a fresh result with it, so moved boxes show up as a
 * change without anyone reporting it.
 */
#include "features/tournaments/page/tournament_views.h"

#include "engine/ui/layout.h"

namespace features {

// The header only declares DescribedFields for this view, so a member added there must be named
// here too.
FIELDS_OF(TournamentPageView, listTabs, listContent, detailRoot, noSelection, listEmptyText, noSelectionText,
          upcomingButton, closeButton, heroFill, heroBorder, emblemRing, panelBorder, emblemRays, themedTitles,
          emblemSpin, factsRow, ctaDone, emblemGroup, statusChip, kickerText, nameText, timerLabel, timerValue, ctaMain,
          ctaSecondary, ctaOff, subLink, ctaMainLabel, ctaSecondaryLabel, ctaOffLabel, ctaDoneLabel, subLinkLabel,
          highlightBox, heroRect, stripRect, detailTabsRect, panelRect, highlightBorder, highlightGlow, highlightIcon,
          highlightKicker, highlightName, highlightText, highlightExtraHeight, leastBracketScale, stripFill,
          stripBorder, stripIcon, stripText, detailTabs, livePips, bracketPane, standingsPane, livePane, overviewPane,
          playersPane, resultsPane, bracketContent, standingsContent, roundContent, liveContent, rewardsContent,
          formatContent, playersContent, roundTitle, liveNote, rewardsLegend, tiebreakTitle, tiebreakText, rulesNote,
          playersNote, podiumRow, myResultBox, myRewardsRow, restContent, myPlaceText, myOfText, myRecordText,
          restTitle, cardTemplate, factTemplate, infoLineTemplate, rewardRowTemplate, rewardItemTemplate,
          cosmeticTemplate, sectionTitleTemplate, roundsTemplate, podiumCurrenciesTemplate, podiumObjectsTemplate,
          bracketColumnTemplate, matchTemplate, tableRowTemplate, liveCardTemplate, playerRowTemplate,
          resultRowTemplate, podiumTemplate)

std::vector<std::pair<Vec2, Vec2>> TournamentBracketLines::Ends() const {
  std::vector<std::pair<Vec2, Vec2>> ends;
  for (const Link& link : _links) {
    if (!link.from || !link.to) continue;
    // Each box's rectangle is in its own coordinates, so both ends are converted to this object's
    // before they can be joined.
    Rect from = link.from->transform().Rect(), to = link.to->transform().Rect();
    ends.emplace_back(engine::LocalToLocal(link.from, {from.Right(), from.Center().y}, object()),
                      engine::LocalToLocal(link.to, {to.x, to.Center().y}, object()));
  }
  return ends;
}

bool TournamentBracketLines::HasChanged() { return Ends() != _drawn; }

void TournamentBracketLines::Fill(engine::Mesh& mesh) {
  constexpr float width = 3;
  _drawn = Ends();
  mesh.Use(nullptr);
  for (std::size_t i = 0; i < _drawn.size(); ++i) {
    auto [from, to] = _drawn[i];
    // The bend lies halfway between the boxes. From (0, 0) to (40, 30) the line runs level to x
    // 20, then up, then level to x 40.
    float middle = (from.x + to.x) / 2, low = std::min(from.y, to.y), high = std::max(from.y, to.y);
    auto add = [&](Rect line) { mesh.AddQuad(line, {}, _links[i].ink); };
    add({from.x, from.y - width / 2, middle - from.x, width});
    // Half a width is added at both ends to fill the corners: in that example the upright covers y
    // from -1.5 to 31.5.
    add({middle - width / 2, low - width / 2, width, high - low + width});
    add({middle, to.y - width / 2, to.x - middle, width});
  }
}

}  // namespace features
