#pragma once
// The tournament page: a page of the main menu, elsewhere a window. It keeps what is chosen and keeps that fresh; the
// folder "page" draws it.
//
//   TournamentPanel::Instance().ShowTournament(id);

#include "features/tournaments/page/detail_panes.h"
#include "features/tournaments/page/hero.h"
#include "features/tournaments/registration.h"
#include "menu/shell/window.h"
#include "ui/widgets/tournament_ui.h"

namespace features {

class TournamentPanel : public menu::Window<TournamentPanel, TournamentPageView> {
 public:
  using ListGroup = tournament_page::ListGroup;
  using Pane = tournament_page::Pane;
  static constexpr std::string_view ObjectName = "TournamentPanel", PageName = "menu.page.tournaments";
  static constexpr double RefreshSeconds = 10;

  static content::Layouts Look() {
    return content::Layouts::Of(&ui::TournamentScreenSO::page, &ui::TournamentScreenSO::pageMobile);
  }
  void Show();
  void ShowTournament(const std::string& tournamentId);

  void Select(const std::string& id);
  void SelectGroup(ListGroup group);
  void SelectPane(Pane pane);
  const std::string& SelectedId() const { return _selectedId; }

  void Created() override;
  void Frame() override;

 private:
  void Built() override;
  void Opened() override;
  void CameBack() override;
  void Closed() override { TournamentPasswordPopup::Abandon(); }
  Sequence OpenNextFrame(std::string tournamentId);
  void OnSceneLoaded(const std::string& scene);
  void OnDetail(const net::TournamentDetailInfo& detail);
  void OnRegistration(bool success, const std::string& error, const std::string& tournamentId, bool joins);
  void Refresh();

  void TakeSelection(const std::string& id);
  void KeepSelectionAmong(const std::vector<const net::TournamentSummaryInfo*>& items);
  const net::TournamentSummaryInfo* Selected() const;
  void RenderAll();
  Sequence FitScreen();
  void TickCountdowns();

  std::string _selectedId;
  ListGroup _group = ListGroup::Running;
  std::optional<net::TournamentDetailInfo> _detail;  // always of the selected one
  double _nextRefresh = 0, _nextTick = 0;
  bool _isStale = false;  // it is drawn once a frame at most
  tournament_page::Countdowns _countdowns;
  tournament_page::Hero _hero;
  tournament_page::DetailPanes _panes;
};

}  // namespace features
