#pragma once
// The tournament page: a page of the main menu, elsewhere a window. It keeps what is chosen and keeps that fresh; the
// folder "page" draws it.
//
//   TournamentPanel::Instance().ShowTournament(id);

#include "features/social/lasting.h"
#include "features/tournaments/page/detail_panes.h"
#include "features/tournaments/page/hero.h"
#include "ui/escape/escape_router.h"

namespace features {

class TournamentPanel : public Lasting<TournamentPanel>, public ui::Closable {
 public:
  using ListGroup = tournament_page::ListGroup;
  using Pane = tournament_page::Pane;
  static constexpr std::string_view ObjectName = "TournamentPanel", PageName = "menu.page.tournaments";
  static constexpr double RefreshSeconds = 10;

  static bool IsOpenNow() { return HasInstance() && Instance().IsOpen(); }
  bool IsOpen() const;
  bool Show();  // false: it has no template
  void ShowTournament(const std::string& tournamentId);
  void Hide();

  void Select(const std::string& id);
  void SelectGroup(ListGroup group);
  void SelectPane(Pane pane);
  const std::string& SelectedId() const { return _selectedId; }

  void Created() override;
  void Frame() override;
  bool CanCloseOnEscape() const override { return !_isPage && IsOpen(); }
  void CloseOnEscape() override { Hide(); }
  Part EscapeWindow() const override { return _view; }

 private:
  bool Build();
  void Wire(TournamentPageView& view);
  bool Open();
  Sequence OpenNextFrame(std::string tournamentId);
  void OnSceneLoaded(const std::string& scene);
  void OnDetail(const net::TournamentDetailInfo& detail);
  void OnRegistration(bool success, const std::string& error, const std::string& tournamentId, bool joins);
  void Refresh();

  void TakeSelection(const std::string& id);
  void KeepSelectionAmong(const std::vector<net::TournamentSummaryInfo>& items);
  const net::TournamentSummaryInfo* Selected() const;
  void RenderIfOpen();
  void RenderAll();
  void TickCountdowns();

  Ref<TournamentPageView> _view;
  bool _isPage = false, _wasOpen = false;
  std::string _selectedId;
  ListGroup _group = ListGroup::Running;
  std::optional<net::TournamentDetailInfo> _detail;  // always of the selected one
  double _nextRefresh = 0, _nextTick = 0;
  tournament_page::Countdowns _countdowns;
  tournament_page::Hero _hero;
  tournament_page::DetailPanes _panes;
};

}  // namespace features
