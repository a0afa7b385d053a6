/*
 * Declares the window and the season strip inside it. The panel listens to the server, keeps one
 * list for each tab and leaves the numbering and timing of requests to RankingRequests; the strip
 * gets the season and the player's rank from the panel and then ticks its own countdown. Links to
 * scene objects are Refs that may be empty, and much of the code tests them before use.
 */
#pragma once
// The older, plain window of the ladder. It lies in the main menu, and stands in where the ladder screen has no
// template.

#include "engine/ui/input_field.h"
#include "features/ladder/ranking_requests.h"
#include "features/ladder/season_texts.h"
#include "ui/escape/escape_router.h"

namespace features {

class RankingSeasonStrip : public Component {
 public:
  Ref<Text> seasonNameText, seasonTimerText, seasonMyRewardText, seasonTiersText;
  FIELDS(RankingSeasonStrip, seasonNameText, seasonTimerText, seasonMyRewardText, seasonTiersText)

  void Show(const std::optional<net::SeasonInfo>& season, int playerRank);

  void Frame() override { _timer.Tick(); }

 private:
  SeasonTimer _timer;
};

// One flag, _showingAround, picks both the list and the container of the tab, while _searchActive
// lays the results over either. Calls that change a list must go through the container that
// belongs to it.
class RankingPanel : public ui::ClosableView {
 public:
  static constexpr Color SelectedTabTextColor{0.12f, 0.12f, 0.16f, 1}, UnselectedTabTextColor{0.85f, 0.85f, 0.9f, 1};

  Ref<Button> aroundTabButton, topTabButton;
  Ref<Object> topPlayersContainer, aroundPlayerContainer, searchContainer;
  // Copied for each row, and for the line that stands in for an empty search.
  Ref<Object> entryTemplate, noResultTemplate;
  Ref<Text> playerRankText, totalPlayersText;
  Ref<engine::InputField> searchField;
  Ref<engine::ScrollView> scroll;  // around all three containers
  Ref<RankingSeasonStrip> seasonRoot;
  Color selectedTabColor{1, 0.84f, 0.3f, 1}, unselectedTabColor{0.2f, 0.22f, 0.3f, 1};
  FIELDS_AFTER(ui::ClosableView, RankingPanel, aroundTabButton, topTabButton, topPlayersContainer,
               aroundPlayerContainer, searchContainer, entryTemplate, noResultTemplate, playerRankText,
               totalPlayersText, searchField, scroll, seasonRoot, selectedTabColor, unselectedTabColor)

  void Show();
  void Hide() { object().SetActive(false); }
  void ShowAroundTab() { SelectTab(true); }
  void ShowTopTab() { SelectTab(false); }
  void ShowAroundUser(const std::string& userId) { _requests.AskAround(userId); }

  void Created() override;
  void Enabled() override;
  void Frame() override;

 private:
  void SelectTab(bool isAround);
  void ShowContainer(Ref<Object> shown);
  void PaintTab(Ref<Button> tab, bool isSelected);
  void OnSearchChanged(const std::string& text);

  void OnRankingReceived(const net::RankingResult& ladder);
  void OnRankingPage(const net::RankingPageInfo& page);
  void TakeResults(const RankingEntries& entries);
  void TakeNeighbourhood(const net::RankingPageInfo& page);
  void TakeUpperPage(const RankingEntries& entries);

  void Rebuild(Part container, const RankingEntries& entries);
  void Append(Part container, const RankingEntries& entries);
  Object* CreateEntry(Part container, const net::RankingEntryInfo& entry);
  Sequence CentreOn(std::string userId);
  // This and TabContainer read the same flag, so a page joined to one is drawn in the other.
  RankingEntries& TabEntries() { return _showingAround ? _around : _top; }
  Ref<Object> TabContainer() const { return _showingAround ? aroundPlayerContainer : topPlayersContainer; }

  RankingRequests _requests;
  // What the tabs show, in order of rank; the first and last entries tell where the next pages
  // begin.
  RankingEntries _around, _top;
  // The focused player is the one last jumped to, highlighted beside the local one; empty means
  // nobody.
  std::string _localUserId, _focusUserId;
  // Kept from the last ladder, for the season strip that is drawn by another event.
  int _playerRank = 0;
  bool _showingAround = true, _searchActive = false;
};

}  // namespace features
