/*
 * Runs the ladder screen between the server, the lists and the view. Answers and clicks change
 * _lists first, then RefreshAll or one of the row calls draws from it, so the view holds no truth
 * of its own. Show resets the lists before it asks for the ladder; RankingRequests sorts the pages
 * that come back. Most drawing needs a view, so the entry points test IsOpen or _view and the
 * helpers below them rely on that.
 */
#include "features/ladder/ranking_screen_panel.h"

#include "base/storage.h"
#include "features/ladder/ranking_scroll.h"
#include "features/parts.h"
#include "features/profile/profile_page.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "net/economy/ranking_channel.h"
#include "net/network_manager.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using menu::MenuNavigator, net::NetworkManager, ui::Loc, ui::Sounds;

// While the screen is closed, what the server says draws nothing.
void RankingScreenPanel::Created() {
  net::RankingChannel& ranking = NetworkManager::Instance().ranking;
  WhileAlive(ranking.OnRankingReceived, &RankingScreenPanel::OnRankingReceived);
  WhileAlive(ranking.OnRankingPage, &RankingScreenPanel::OnRankingPage);
  WhileAlive(ranking.OnSeasonInfoReceived, [this](auto& season, auto&) { OnSeasonInfoReceived(season); });
  WhileAlive(ranking.OnOnlineCount, &RankingScreenPanel::OnOnlineCount);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] {
    // A view may stand while the screen does not count as open; it is redrawn all the same, but
    // the server is asked only for an open one.
    if (_view) RefreshAll();
    if (IsOpen()) _requests.AskForLadder();  // the server names the season
  });
}

// --- opening and closing ---

void RankingScreenPanel::Built() {
  // These handlers are tied to the view and not to the panel, so a view built anew gets its own
  // and none are left doubled.
  RankingScreenView& view = *_view;
  if (view.aroundTab) WhenClicked(view.aroundTab->Button(), view, [this] { SelectTab(Mode::Around); });
  if (view.topTab) WhenClicked(view.topTab->Button(), view, [this] { SelectTab(Mode::Top); });
  for (Ref<Button> play : {view.playButton, view.emptyPlayButton}) WhenClicked(play, view, [this] { PlayRanked(); });
  WhenClicked(view.searchClearButton, view, [this] { ClearSearch(); });
  if (view.searchField) view.WhileAlive(view.searchField->changed, [this](auto& text) { OnSearchChanged(text); });
  if (view.listScroll) view.WhileAlive(view.listScroll->moved, [this](Vec2) { OnScrollChanged(); });
  view.WhileAlive(view.playerChosen, [this](const std::string& userId) { ShowAroundUser(userId); });
  view.WhileAlive(view.nameClicked, [this](const std::string& userId) { OpenProfile(userId); });
}

void RankingScreenPanel::Show() {
  if (!Open()) return;
  // The fields not named here go back to their defaults, so nothing of an earlier visit or another
  // user stays.
  _lists = {.localUserId = NetworkManager::Instance().UserId()};
  _requests.total = 0;
  _requests.ResetPaging();
  // Needs the view that Open has provided, and also forgets a jump asked for before.
  EndSearch();
  _online = -1;
  _nextOnlineRefresh = engine::Time().realTime + OnlineRefreshSeconds;
  RefreshAll();
  ui::AskServer(_view, [this] {
    _requests.AskForLadder();
    // The ladder does not bring search results, so a search on screen is armed as well; Frame then
    // sends what the field holds.
    if (_lists.mode == Mode::Search) _requests.ArmSearch();
  });
}

void RankingScreenPanel::OpenProfile(const std::string& userId) {
  if (!IsPage()) {
    auto label = [] { return Loc::TOr("ranking.title", "CLASSEMENT 1V1"); };
    // With the view still there the screen comes back as it was left; otherwise Show begins
    // afresh.
    auto reopen = [this] { _view ? void(Open()) : Show(); };  // with the lists as they were
    _profile = ProfilePage::OpenFrom(userId, {label, reopen, &RankingScreenPanel::Hide});
    if (_profile) return;
    // The profile could not be laid over this screen, so the screen gives way and the profile
    // opens as a page.
    Hide();
  }
  ProfilePage::Open(userId);
}

void RankingScreenPanel::PlayRanked() {
  if (!IsPage()) Hide();
  MenuNavigator* navigator = MenuNavigator::Instance();
  if (!navigator || navigator->IsPageActive(LobbyPageName)) return;
  // Stored before the page opens, so the mode is there when the lobby starts up.
  base::StoredSettings().SetText(menu::MapNavigationHub::PREF_PENDING_LOBBY_MODE, "Duel");
  navigator->OpenPageAsRoot(LobbyPageName);
}

// --- what the player does ---

void RankingScreenPanel::SelectTab(Mode mode) {
  if (mode == Mode::Search || !_view) return;
  // The exchange gives the former mode, so pressing the tab already shown makes no sound, while
  // leaving a search for a tab does.
  if (std::exchange(_lists.mode, mode) != mode) ui::UiSfx::Replace(&Sounds::uiTab);
  EndSearch();
  RefreshAll();
  ScrollToTop();
  if (mode == Mode::Around) ReturnToOwnRow();
}

// After a jump to another player, the list may be far from it.
void RankingScreenPanel::ReturnToOwnRow() {
  // _lists.me comes from the last whole ladder, so it still tells that the player is ranked after
  // a jump has replaced the neighbours. Then the server is asked; otherwise the row is in the
  // list, or there is none to find.
  if (_lists.me && !std::ranges::count(_lists.around, _lists.localUserId, &net::RankingEntryInfo::userId))
    ShowAroundUser(_lists.localUserId);
  else Start(CentreOn(_lists.localUserId));
}

void RankingScreenPanel::OnSearchChanged(const std::string& text) {
  if (base::Trim(text).empty()) ClearSearch();
  else _requests.ArmSearch();
}

void RankingScreenPanel::ClearSearch() {
  if (!_view) return;
  EndSearch();
  // Unlike the tabs, this does not return to where the search began: neighbours come first if
  // there are some.
  _lists.mode = _lists.around.empty() ? Mode::Top : Mode::Around;
  RefreshAll();
}

// Uses the view untested, so callers must make sure there is one.
void RankingScreenPanel::EndSearch() {
  SetText(_view->searchField, "");
  _requests.CancelSearch();
  _lists.results.clear();
}

void RankingScreenPanel::OnScrollChanged() {
  if (IsOpen() && _lists.mode != Mode::Search)
    _requests.Scrolled(*_view->listScroll, _lists.Shown(), _lists.mode == Mode::Around);
}

void RankingScreenPanel::Frame() {
  if (!IsOpen()) return;
  RefreshOnlineCount();
  if (!_view->searchField || !_requests.FireDueSearch(_view->searchField->text)) return;
  _lists.mode = Mode::Search;
  _lists.results.clear();
  // Old results are gone and the new ones not yet here; the flag keeps this apart from a search
  // that found nobody.
  _lists.isSearchHeard = false;
  RefreshAll();
}

void RankingScreenPanel::RefreshOnlineCount() {
  if (engine::Time().realTime < _nextOnlineRefresh) return;
  // Counted from the question and not from the answer, so a lost answer does not stop the next
  // one.
  _nextOnlineRefresh = engine::Time().realTime + OnlineRefreshSeconds;
  NetworkManager::Instance().ranking.GetOnlineCount();
}

// --- what the server says ---

void RankingScreenPanel::OnRankingReceived(const net::RankingResult& ladder) {
  if (!IsOpen()) return;
  const RankingEntries &top = ladder.topPlayers, &around = ladder.aroundPlayer;
  _requests.total = ladder.totalPlayers;
  _requests.ResetPaging();
  _lists.isHeard = true;
  _lists.top = top;
  _lists.around = around;
  auto me = std::ranges::find(around, _lists.localUserId, &net::RankingEntryInfo::userId);
  // Copied out of the list, so it outlasts a jump that replaces the neighbours; empty when the
  // player is not among them.
  _lists.me = me == around.end() ? std::nullopt : std::optional(*me);
  _lists.focusUserId.clear();
  // A running search is left as it is; only an empty neighbourhood gives way to the top list.
  if (_lists.mode == Mode::Around && around.empty() && !top.empty()) _lists.mode = Mode::Top;
  RefreshAll();
  if (_lists.mode == Mode::Around) Start(CentreOn(_lists.localUserId));
}

void RankingScreenPanel::OnRankingPage(const net::RankingPageInfo& page) {
  using Answer = RankingRequests::Answer;
  if (!IsOpen()) return;
  switch (_requests.Take(page, _lists.mode == Mode::Search)) {
    case Answer::Search:
      _lists.results = page.entries;
      _lists.isSearchHeard = true;
      RefreshAll();
      return ScrollToTop();
    case Answer::Around: return TakeNeighbourhood(page);
    case Answer::Upper: return TakeUpperPage(page.entries);
    case Answer::Lower: return TakeLowerPage(page);
    case Answer::Stale: return;
  }
}

void RankingScreenPanel::TakeNeighbourhood(const net::RankingPageInfo& page) {
  // The focus and the mode must be set before RefreshAll draws by them, and the centring comes
  // last, as it needs the new rows.
  EndSearch();
  _lists.mode = Mode::Around;
  _lists.focusUserId = page.aroundUserId;
  _lists.around = page.entries;
  RefreshAll();
  Start(CentreOn(page.aroundUserId));
}

void RankingScreenPanel::TakeUpperPage(const RankingEntries& entries) {
  RankingEntries added = JoinUpperPage(_lists.around, entries);
  // The entries are joined even when another tab is shown; the next full drawing of the neighbours
  // brings them in.
  if (added.empty() || _lists.mode != Mode::Around) return;
  _view->AddRowsAbove(_lists, added);
  _requests.IgnoreScrollFor(RankingScroll::GuardAfterJump);
}

void RankingScreenPanel::TakeLowerPage(const net::RankingPageInfo& page) {
  // The page may have been asked for by the other tab. The join then refuses it if it would leave
  // a gap, and during a search the entries are kept without being drawn.
  RankingEntries added = JoinLowerPage(_lists.mode == Mode::Top ? _lists.top : _lists.around, page);
  if (_lists.mode != Mode::Search) _view->AddRowsBelow(_lists, added);
}

void RankingScreenPanel::OnSeasonInfoReceived(const std::optional<net::SeasonInfo>& season) {
  // Kept even while the screen is closed, so the next opening has a season to show at once.
  _season = season;
  if (IsOpen()) RefreshSeason();
}

void RankingScreenPanel::OnOnlineCount(int players) {
  _online = players;
  if (IsOpen()) _view->ShowOnline(_online);
}

// --- drawing ---

void RankingScreenPanel::RefreshAll() {
  // Before the first answer the total is 0, which would read as an empty ladder, so -1 is passed
  // as unknown.
  _view->ShowCount(_lists.isHeard ? _requests.total : -1);
  _view->ShowOnline(_online);
  _view->PaintTabs(_lists.mode);
  _view->RenderList(_lists);
  RefreshSeason();
}

void RankingScreenPanel::RefreshSeason() {
  if (_view->seasonColumn) _view->seasonColumn->Show(_season, _lists.isHeard, *_view);
}

void RankingScreenPanel::ScrollToTop() {
  // Without the qualifier the name would find this member function and not the free one.
  features::ScrollToTop(_view->listScroll);
  _requests.IgnoreScrollFor(RankingScroll::GuardAfterJump);
}

// Until then the list stands at its top, which is no wish for the page above.
Sequence RankingScreenPanel::CentreOn(std::string userId) {
  _requests.IgnoreScrollFor(RankingScroll::GuardAfterCentring);
  co_await engine::NextFrame();
  // The screen may have been closed during the wait, so the view is tested again.
  if (!_view || !_view->listContent) co_return;
  // The guard starts anew after a successful jump, because the jump itself moves the list and the
  // first guard has partly run out.
  if (RankingScroll::CentreOn(_view->listScroll, _view->listContent->Find(RankingScroll::RowName(userId))))
    _requests.IgnoreScrollFor(RankingScroll::GuardAfterCentring);
}

}  // namespace features
