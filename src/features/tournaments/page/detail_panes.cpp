#include "features/tournaments/page/detail_panes.h"

#include "features/tournaments/page/bracket_panes.h"

namespace features::tournament_page {

void DetailPanes::Render(const Drawing& page) {
  TournamentPageView& view = page.view;
  std::vector<Pane> offered = PanesFor(page.summary, page.detail);
  if (!_paneChosen || !std::ranges::count(offered, _pane)) _pane = offered.front();
  RenderTabs(page, offered);
  int index = 0;
  for (Ref<Object> pane : {view.bracketPane, view.standingsPane, view.livePane, view.overviewPane, view.playersPane,
                           view.resultsPane})
    SetActive(pane, static_cast<Pane>(index++) == _pane);

  switch (_pane) {
    case Pane::Bracket: return RenderBracket(page);
    case Pane::Standings: return RenderStandings(page);
    case Pane::Live: return RenderLive(page);
    case Pane::Overview: return _overview.Render(view, page.summary);
    case Pane::Players: return _players.Render(page);
    case Pane::Results: return _results.Render(page);
  }
}

void DetailPanes::RenderTabs(const Drawing& page, const std::vector<Pane>& offered) const {
  const Detail* detail = page.detail;
  auto live = detail ? std::ranges::count(detail->matches, "ingame", &Match::status) : page.summary.liveMatchCount;
  auto players = detail ? std::ssize(detail->players) : page.summary.playerCount;
  const std::string labels[] = {Loc::TOr("tournament.tab.bracket", "Arbre"),
                                Loc::TOr("tournament.tab.standings", "Classement"),
                                Loc::TOr("tournament.tab.live", "En direct") + " · " + std::to_string(live),
                                Loc::TOr("tournament.tab.overview", "Aperçu"),
                                Loc::TOr("tournament.tab.players", "Joueurs") + " · " + std::to_string(players),
                                Loc::TOr("tournament.tab.results", "Résultats")};
  const auto& tabs = page.view.detailTabs;
  for (std::size_t i = 0; i < std::min(tabs.size(), std::size(labels)); ++i) {
    SetActive(tabs[i], std::ranges::count(offered, static_cast<Pane>(i)) > 0);
    tabs[i]->SetLabel(Upper(labels[i]));
    tabs[i]->SetSelected(static_cast<Pane>(i) == _pane);
  }
  for (std::size_t place = 0; place < offered.size(); ++place)
    if (auto i = static_cast<std::size_t>(offered[place]); i < tabs.size()) tabs[i]->object().SetSiblingIndex(place);
  for (Ref<Object> pip : page.view.livePips) SetActive(pip, live > 0);
}

}  // namespace features::tournament_page
