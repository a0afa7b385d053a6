/*
 * The window joins three parts: RankingLists holds what is known, RankingRequests does the asking,
 * and RankingScreenView draws. Season and online count are kept beside the lists, each with a
 * value that means unknown. The public methods take what the player or other screens want, and the
 * private ones are grouped by input from the view, answers from the server, and refreshing or
 * scrolling.
 */
#pragma once
// The ranked ladder: a page of the main menu, elsewhere a window. It keeps the pages that the server has sent; its view
// draws them.

#include "features/ladder/ranking_screen_view.h"
#include "menu/shell/window.h"

namespace features {

class RankingScreenPanel : public menu::Window<RankingScreenPanel, RankingScreenView> {
 public:
  using Mode = RankingLists::Mode;
  static constexpr std::string_view ObjectName = "RankingScreenPanel";
  static constexpr std::string_view PageName = "menu.page.ranking", LobbyPageName = "Lobby";
  static constexpr double OnlineRefreshSeconds = 30;

  static content::Layouts Look() {
    return content::Layouts::Of(&RankingScreenSO::panelPrefab, &RankingScreenSO::panelPrefabMobile);
  }
  void Show();
  void SelectTab(Mode mode);
  void ClearSearch();
  void ShowAroundUser(const std::string& userId) { _requests.AskAround(userId); }
  void PlayRanked();
  // Hands out the live member, not a copy, so the reference must not be kept longer than the
  // panel.
  const RankingLists& Lists() const { return _lists; }

  void Created() override;
  void Frame() override;

 private:
  void Built() override;
  void Closed() override { _requests.CancelSearch(); }
  void OpenProfile(const std::string& userId);

  void OnSearchChanged(const std::string& text);
  void OnScrollChanged();
  void ReturnToOwnRow();
  void EndSearch();
  void RefreshOnlineCount();

  void OnRankingReceived(const net::RankingResult& ladder);
  void OnRankingPage(const net::RankingPageInfo& page);
  void TakeNeighbourhood(const net::RankingPageInfo& page);
  void TakeUpperPage(const RankingEntries& entries);
  void TakeLowerPage(const net::RankingPageInfo& page);
  void OnSeasonInfoReceived(const std::optional<net::SeasonInfo>& season);
  void OnOnlineCount(int players);

  void RefreshAll();
  void RefreshSeason();
  void ScrollToTop();
  Sequence CentreOn(std::string userId);

  RankingLists _lists;
  RankingRequests _requests;
  std::optional<net::SeasonInfo> _season;
  // Below 0 means unknown: the view's ShowOnline hides its block for -1, while 0 would be drawn as
  // a real count.
  int _online = -1;
  double _nextOnlineRefresh = 0;
};

}  // namespace features
