#pragma once
// The tabs below the hero, and the one pane that is shown.

#include "features/tournaments/page/drawing.h"
#include "features/tournaments/page/overview_pane.h"
#include "features/tournaments/page/results_pane.h"

namespace features::tournament_page {

// Who plays right now, and who takes part.
void RenderLive(const Drawing& page);

class PlayersPane {
 public:
  void Render(const Drawing& page);

 private:
  std::string _playersSig;
};

class DetailPanes {
 public:
  Pane Shown() const { return _pane; }
  void Choose(Pane pane) { _pane = pane, _paneChosen = true; }
  void ForgetChoice() { _paneChosen = false; }  // the first one that is offered is shown then

  void Render(const Drawing& page);
  void Frame(TournamentPageView& view) { _results.Frame(view); }
  void ForgetRewards() { _overview.ForgetRewards(); }

 private:
  void RenderTabs(const Drawing& page, const std::vector<Pane>& offered) const;

  Pane _pane = Pane::Overview;
  bool _paneChosen = false;
  OverviewPane _overview;
  PlayersPane _players;
  ResultsPane _results;
};

}  // namespace features::tournament_page
