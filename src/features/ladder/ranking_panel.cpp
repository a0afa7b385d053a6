/*
 * Runs the plain ladder window: two tabs, a search and a season strip, drawn by cloning a template
 * row for each entry. Show asks the server for the ladder; the answers come back as events, are
 * sorted by RankingRequests, and are joined to the list of the tab before rows are made. The list
 * in memory and the rows in its container must change together, because the ranks at the ends of
 * the list decide which page is asked for next. Jumps of the scroll position made by code are
 * followed or preceded by a short guard, so that they do not ask for pages.
 */
#include "features/ladder/ranking_panel.h"

#include "features/ladder/ranking_scroll.h"
#include "features/parts.h"
#include "net/economy/ranking_channel.h"
#include "net/network_manager.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using net::NetworkManager, net::RankingEntryInfo, ui::Loc;

std::string OwnRewardLine(const net::SeasonInfo& season, int rank) {
  // An index outside the tiers, such as -1, means no reward. The test has to come before the cast
  // below, which would turn -1 into a huge index.
  if (season.myTierIndex < 0 || season.myTierIndex >= std::ssize(season.tiers))
    return Loc::TOr("season.no_reward_yet", "Rang #{0} : aucune récompense à ce rang", rank);
  return Loc::TOr("season.your_reward", "Rang #{0} : tu gagnes {1}", rank,
                  SeasonTexts::Description(season.tiers[static_cast<std::size_t>(season.myTierIndex)]));
}

std::string TierLines(const net::SeasonInfo& season) {
  std::vector<std::string> lines;
  for (const net::SeasonTierInfo& tier : season.tiers) {
    std::string line =
        Loc::TOr("common.labelled", "{0} : {1}", SeasonTexts::RankRange(tier), SeasonTexts::Description(tier));
    // The number of lines so far is the index of the tier in hand: with myTierIndex 2, the third
    // line is marked.
    lines.push_back(std::ssize(lines) == season.myTierIndex ? "<color=#FFD95A><b>" + line + "</b></color>" : line);
  }
  return base::Join(lines, "\n");
}

Ref<Text> LabelIn(Object& row, std::string_view name) {
  Object* label = row.FindDeep(name);
  return label ? label->Get<Text>() : nullptr;
}

}  // namespace

void RankingSeasonStrip::Show(const std::optional<net::SeasonInfo>& season, int playerRank) {
  object().SetActive(season.has_value());
  if (!season) return;
  SetText(seasonNameText, SeasonTexts::Name(season));
  _timer.Set(seasonTimerText, season);
  SetText(seasonMyRewardText, OwnRewardLine(*season, playerRank));
  SetText(seasonTiersText, TierLines(*season));
}

void RankingPanel::Created() {
  WhenClicked(closeButton, *this, &RankingPanel::Hide);
  WhenClicked(aroundTabButton, *this, &RankingPanel::ShowAroundTab);
  WhenClicked(topTabButton, *this, &RankingPanel::ShowTopTab);
  if (searchField) WhileAlive(searchField->changed, &RankingPanel::OnSearchChanged);
  if (!scroll) return;
  WhileAlive(scroll->moved, [this](Vec2) {
    // Results of a search are not paged, so scrolling them must not ask for more of the ladder.
    if (!_searchActive) _requests.Scrolled(*scroll, TabEntries(), _showingAround);
  });
}

void RankingPanel::Enabled() {
  NetworkManager& network = NetworkManager::Instance();
  WhileEnabled(network.ranking.OnRankingReceived, &RankingPanel::OnRankingReceived);
  WhileEnabled(network.ranking.OnRankingPage, &RankingPanel::OnRankingPage);
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged,
               [this] { _requests.AskForLadder(); });  // the server names the season
  WhileEnabled(network.ranking.OnSeasonInfoReceived, [this](const auto& season, const auto&) {
    // The inner lambda keeps its own copy of the season, as the event's reference may be gone when
    // it runs again. The rank is read from the panel at that time.
    if (seasonRoot) ui::KeepTranslated(*seasonRoot, [this, season] { seasonRoot->Show(season, _playerRank); });
  });
}

void RankingPanel::Show() {
  object().SetActive(true);
  _localUserId = NetworkManager::Instance().UserId();
  _focusUserId.clear();
  _requests.ResetPaging();
  SelectTab(true);
  _requests.AskForLadder();
}

// --- tabs and search ---

void RankingPanel::SelectTab(bool isAround) {
  // Both flags must be set before ShowContainer, which paints the tabs by them. CancelSearch also
  // forgets a jump to a player that is still on its way, so its late answer cannot pull the player
  // off the chosen tab.
  _showingAround = isAround;
  _searchActive = false;
  _requests.CancelSearch();
  SetText(searchField, "");
  ShowContainer(TabContainer());
}

void RankingPanel::ShowContainer(Ref<Object> shown) {
  for (Ref<Object> one : {aroundPlayerContainer, topPlayersContainer, searchContainer}) SetActive(one, one == shown);
  // The scroll view has to follow the visible container, or its position would speak of a hidden
  // list. During a search neither tab is painted as selected.
  if (scroll) scroll->content = shown;
  PaintTab(aroundTabButton, !_searchActive && _showingAround);
  PaintTab(topTabButton, !_searchActive && !_showingAround);
}

void RankingPanel::PaintTab(Ref<Button> tab, bool isSelected) {
  if (!tab) return;
  SetColor(tab->target ? tab->target : tab->object().Get<Graphic>(),
           isSelected ? selectedTabColor : unselectedTabColor);
  SetColor(tab->object().InChildren<Text>(engine::Inactive::Include),
           isSelected ? SelectedTabTextColor : UnselectedTabTextColor);
}

void RankingPanel::OnSearchChanged(const std::string& text) {
  // _showingAround is left alone by a search, so emptying the field leads back to the tab it began
  // from.
  if (base::Trim(text).empty()) SelectTab(_showingAround);
  else _requests.ArmSearch();
}

void RankingPanel::Frame() {
  if (!searchField || !_requests.FireDueSearch(searchField->text)) return;
  // Take accepts results only while this flag is set, so it goes up as soon as the search is sent.
  _searchActive = true;
  ShowContainer(searchContainer);
}

// --- what the server says ---

void RankingPanel::OnRankingReceived(const net::RankingResult& ladder) {
  const RankingEntries &top = ladder.topPlayers, &around = ladder.aroundPlayer;
  _playerRank = ladder.playerRank;
  _requests.total = ladder.totalPlayers;
  // The lists are replaced as a whole, so a page asked for against the old ones must no longer be
  // joined.
  _requests.ResetPaging();
  _focusUserId.clear();
  SetText(playerRankText, base::Format("#{0}", ladder.playerRank));
  ui::KeepTranslated(*this, [this, count = ladder.totalPlayers] {
    SetText(totalPlayersText, Loc::T("code.rankingpanel.0_joueurs", count));
  });
  // The assignment comes first and yields the stored list, so the rows are drawn from what later
  // pages are joined to.
  Rebuild(topPlayersContainer, _top = top);
  Rebuild(aroundPlayerContainer, _around = around);
  if (!around.empty()) Start(CentreOn(_localUserId));
  // Without neighbours the top tab is shown, provided it has entries; with both lists empty the
  // chosen tab stays. The centring started above waits a frame, so it finds this choice made.
  SelectTab(_showingAround && (!around.empty() || top.empty()));
}

void RankingPanel::OnRankingPage(const net::RankingPageInfo& page) {
  using Answer = RankingRequests::Answer;
  // Take settles the request as it sorts the answer, so it is called once for a page.
  Answer answer = _requests.Take(page, _searchActive);
  if (answer == Answer::Search) TakeResults(page.entries);
  if (answer == Answer::Around) TakeNeighbourhood(page);
  if (answer == Answer::Upper) TakeUpperPage(page.entries);
  if (answer == Answer::Lower) Append(TabContainer(), JoinLowerPage(TabEntries(), page));
}

void RankingPanel::TakeResults(const RankingEntries& entries) {
  if (!searchContainer) return;
  searchContainer->ClearChildren();
  for (const RankingEntryInfo& entry : entries)
    if (Object* row = CreateEntry(searchContainer, entry)) {
      // The row may come from a template without a button. The id is copied, since the entry
      // belongs to the answer and is gone by the time of a click.
      Button& button = row->GetOrAdd<Button>();
      WhenClicked(button, button, [this, userId = entry.userId] { ShowAroundUser(userId); });
    }
  if (entries.empty()) ShowCopy(noResultTemplate, searchContainer);
  ScrollToTop(scroll);
  _requests.IgnoreScrollFor(RankingScroll::GuardAfterJump);
}

void RankingPanel::TakeNeighbourhood(const net::RankingPageInfo& page) {
  SelectTab(true);
  // CreateEntry compares rows with the focused id, so it must be set before the rebuild for the
  // highlight to appear.
  _focusUserId = page.aroundUserId;
  Rebuild(aroundPlayerContainer, _around = page.entries);
  Start(CentreOn(page.aroundUserId));
}

void RankingPanel::TakeUpperPage(const RankingEntries& entries) {
  // The join puts the new entries into _around and hands back just those, so rows already drawn
  // are not made twice.
  RankingEntries added = JoinUpperPage(_around, entries);
  if (added.empty()) return;
  RankingScroll::GrowAtTop(aroundPlayerContainer, [&] {
    // New rows take the places 0, 1, 2 and so on, which keeps the page in order above the older
    // rows. An entry without a row uses up no place.
    for (std::size_t place = 0; const RankingEntryInfo& entry : added)
      if (Object* row = CreateEntry(aroundPlayerContainer, entry)) row->SetSiblingIndex(place++);
  });
  _requests.IgnoreScrollFor(RankingScroll::GuardAfterJump);
}

// --- rows ---

void RankingPanel::Rebuild(Part container, const RankingEntries& entries) {
  if (container) container->ClearChildren();
  Append(container, entries);
}

void RankingPanel::Append(Part container, const RankingEntries& entries) {
  for (const RankingEntryInfo& entry : entries) CreateEntry(container, entry);
}

// Gives null when the container or the template is missing, which callers that use the row have to
// check.
Object* RankingPanel::CreateEntry(Part container, const RankingEntryInfo& entry) {
  if (!container || !entryTemplate) return nullptr;
  Object& row = *ShowCopy(entryTemplate, container);
  // CentreOn finds a row again by this name.
  row.Rename(RankingScroll::RowName(entry.userId));
  bool isMe = entry.userId == _localUserId;
  Ref<Text> name = LabelIn(row, "NameText");
  SetText(name, entry.username);
  if (name) name->bold = isMe;
  SetText(LabelIn(row, "RankText"), base::Format("#{0}", entry.rank));
  SetText(LabelIn(row, "EloText"), std::to_string(entry.eloRating));
  SetText(LabelIn(row, "WLText"),
          base::Format("{0}V / {1}N / {2}D", entry.rankedWins, entry.rankedDraws, entry.rankedLosses));
  // An empty focus means nobody, so it must not match an entry whose id is empty.
  SetActive(row.FindDeep("Highlight"), isMe || (!_focusUserId.empty() && entry.userId == _focusUserId));
  return &row;
}

// The id is taken by value because the sequence goes on after its caller has returned. Scrolling
// is ignored from before the wait, and the row is looked up a frame later, when the rebuilt list
// is in place.
Sequence RankingPanel::CentreOn(std::string userId) {
  _requests.IgnoreScrollFor(RankingScroll::GuardAfterCentring);
  co_await engine::NextFrame();
  if (aroundPlayerContainer)
    RankingScroll::CentreOn(scroll, aroundPlayerContainer->Find(RankingScroll::RowName(userId)));
}

}  // namespace features
