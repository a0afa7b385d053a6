/*
 * Runs the list of past matches: it asks the server for pages, adds a row per match and shows the
 * selected one in the detail. Wire comes first, then Begin loads the list once until Forget.
 * Requests go out through RequestHistoryPage and answers return through HandleHistory, which
 * ignores those for another player or filter. A replay is awaited by its match id in the same way.
 * A static note of the match last looked at lets the list find it again after the player has been
 * elsewhere.
 */
#include "features/profile/history/profile_history.h"

#include "features/parts.h"
#include "features/profile/history/past_match_viewer.h"
#include "features/profile/profile_page.h"
#include "features/profile/profile_style.h"
#include "net/network_manager.h"
#include "net/social/profile_channel.h"
#include "net/wire/replay_payload.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"

namespace features {

using net::NetworkManager, ui::Loc;

void ProfileHistory::Wire(const ShownPlayer& player) {
  _player = &player;
  // Buttons are numbered in their order, which must be that of FilterIds. A click on a filter also
  // gives up the search for the match looked at before.
  for (int filter = 0; Ref<Button> button : filterButtons)
    WhenClicked(button, *this, [this, filter = filter++] {
      _lookedAt.reset();
      SetFilter(filter);
    });
  if (historyScroll) WhileAlive(historyScroll->moved, [this](Vec2) { MaybeLoadMore(); });
  if (!detailRoot) return;
  WhenClicked(detailRoot->detailOpponentButton, *this, &ProfileHistory::VisitOpponent);
  WhenClicked(detailRoot->detailReportButton, *this, [this] { RequestReplay(false); });
  WhenClicked(detailRoot->detailReplayButton, *this, [this] { RequestReplay(true); });
}

// Keeps the filter and the match looked at; Begin decides whether the latter still belongs to the
// player shown.
void ProfileHistory::Forget() {
  _historyStarted = false;
  _replayWanted.clear();
  ClearHistory();
}

void ProfileHistory::Begin() {
  if (_historyStarted) return;
  if (_lookedAt && _lookedAt->userId != _player->userId) _lookedAt.reset();
  SetFilter(_lookedAt ? _lookedAt->filter : _filter);
}

void ProfileHistory::SetFilter(int filter) {
  // Set before ClearHistory, which paints the chips from it.
  _filter = filter;
  _historyStarted = true;
  ClearHistory();
  ui::AskServer(*this, [this] { AskForMissing(); });
}

// What is listed stays, with the player's place in it.
void ProfileHistory::AskForMissing() {
  // The loading flag is lowered first, since RequestHistoryPage does nothing while it is up. A
  // page still awaited is thus asked for again, while a list that is filled and waits for nothing
  // is left alone.
  bool isPageMissing = std::exchange(_historyLoading, false) || _listed.empty();
  if (isPageMissing) RequestHistoryPage();
  if (!_replayWanted.empty()) NetworkManager::Instance().profiles.RequestReplay(_replayWanted);
}

void ProfileHistory::ClearHistory() {
  // The list is emptied before its rows are destroyed, so nothing can reach a dead row through it.
  for (const Listed& listed : std::exchange(_listed, {})) Destroy(listed.row);
  _opponents = {};
  _historyLastKey.clear();
  _selectedMatch.reset();
  // Lets the new filter ask at once, even if an answer for the old one is still on its way.
  _historyLoading = false;
  ProfileStyle::StyleChips(filterButtons, _filter);
  SetText(historySummaryText, "");
  if (historyFormContainer) historyFormContainer->Show({});
  SetPosition(historyContent, {});
  SetActive(detailRoot, false);
}

// --- pages ---

void ProfileHistory::RequestHistoryPage() {
  if (std::exchange(_historyLoading, true)) return;
  ShowWhyEmpty();
  NetworkManager::Instance().profiles.RequestMatchHistory(_player->IdToAskFor(), std::string(FilterIds[_filter]),
                                                          net::UnlessEmpty(_historyLastKey), PageSize);
}

void ProfileHistory::MaybeLoadMore() {
  constexpr float nearTheEnd = 0.08f;
  // An empty key means that no further page is known, so scrolling asks for nothing. The position
  // falls towards 0 at the end of the list, so the last 8 % trigger a request.
  if (!_historyLastKey.empty() && historyScroll->Position().y < nearTheEnd) RequestHistoryPage();
}

void ProfileHistory::HandleHistory(const net::MatchHistoryPage& page) {
  if (page.userId != _player->userId || page.filter != FilterIds[_filter]) return;
  // The key and the flag must be up to date before FindLookedAt below, which may ask for the next
  // page at once.
  _historyLastKey = page.lastKey;
  _historyLoading = false;
  _opponents.Take(page);
  // A filter that is clicked twice gets its first page twice.
  for (const net::MatchHistoryEntry& match : page.matches)
    if (match.GameId.empty() || !FindListed(match.GameId)) AddMatchRow(match);
  ShowWhyEmpty();
  FillSummary();
  if (!_selectedMatch) SelectMatch(0);
  if (_lookedAt) FindLookedAt();
}

// Walks through the pages until the match turns up: as the 45th in pages of 20 it is found on the
// third, each answer leading back here. It gives up when no key is left.
void ProfileHistory::FindLookedAt() {
  auto found = std::ranges::find(_listed, _lookedAt->gameId, [](const Listed& one) { return one.match.GameId; });
  if (found == _listed.end() && !_historyLastKey.empty()) return RequestHistoryPage();
  // Cleared once the search ends, or later pages would move the selection again.
  _lookedAt.reset();
  if (found == _listed.end()) return;
  SelectMatch(static_cast<std::size_t>(found - _listed.begin()));
  if (historyScroll) historyScroll->ScrollTo(found->row);
}

void ProfileHistory::ShowWhyEmpty() {
  SetActive(historyEmptyText, _listed.empty());
  SetText(historyEmptyText, _historyLoading ? Loc::TOr("profile.loading", "Chargement...")
                                            : Loc::TOr("profile.history_empty", "Aucune partie à afficher."));
  SetActive(playButton, !_historyLoading && _player->IsOwn());
}

// The totals come from the profile and not from the listed matches, so the filter does not change
// them. Without a profile the summary stays as it is.
void ProfileHistory::FillSummary() {
  constexpr float crownHeight = 14;
  if (!_player->profile) return;
  const net::PlayerProfileInfo& profile = *_player->profile;
  SetText(historySummaryText, base::Upper(Loc::TOr("profile.history_summary", "{0} parties · {1} % de victoires",
                                                   profile.games, ProfileStyle::WinRate(profile.wins, profile.games))));
  if (historyFormContainer) historyFormContainer->Show(profile.form, crownHeight);
}

// --- rows ---

void ProfileHistory::AddMatchRow(const net::MatchHistoryEntry& match) {
  ProfileMatchRowView* row = ShowCopy(matchRowTemplate, historyContent, "Match" + std::to_string(_listed.size()));
  if (!row) return;
  row->Fill(match, pawnIconTemplate);
  // The size before the push is this row's index. It stays right because the list only grows at
  // its end or is cleared whole.
  WhenClicked(row->button, *row, [this, index = _listed.size()] { SelectMatch(index); });
  _listed.push_back({match, row});
}

void ProfileHistory::SelectMatch(std::size_t index) {
  if (index >= _listed.size()) return;
  _selectedMatch = index;
  // A replay asked for from the former selection is no longer awaited, and its answer will be
  // ignored.
  _replayWanted.clear();
  for (const Listed& listed : _listed) SetActive(listed.row->selectedFrame, &listed == &_listed[index]);
  if (detailRoot) detailRoot->ShowDetail(*Selected(), _opponents);
}

void ProfileHistory::Rewrite() {
  for (const Listed& listed : _listed) listed.row->Write(listed.match);
  ShowWhyEmpty();
  if (_selectedMatch) SelectMatch(*_selectedMatch);
}

// The pointer leads into the list, and holds only until a row is added or the list is cleared.
const net::MatchHistoryEntry* ProfileHistory::FindListed(const std::string& gameId) const {
  auto found = std::ranges::find_if(_listed, [&gameId](const Listed& one) { return one.match.GameId == gameId; });
  return found == _listed.end() ? nullptr : &found->match;
}

void ProfileHistory::VisitOpponent() {
  if (!Selected()) return;
  // The match is noted by value now but stored only on the way back, so the opponent's own history
  // opens without a search.
  auto comeBack = [match = LookedAt{_player->userId, Selected()->GameId, _filter}] {
    _lookedAt = match;
    ProfilePage::Instance()->SelectTab(ProfilePage::History);
  };
  ProfilePage::OpenFrom(Selected()->OpponentId, {.reopen = comeBack}, ProfilePage::Overview, true);
}

// --- report and replay ---

void ProfileHistory::RequestReplay(bool play) {
  if (!Selected()) return;
  _replayWanted = Selected()->GameId;
  _replayPlay = play;
  detailRoot->SetReplayButtonsBusy(true);
  NetworkManager::Instance().profiles.RequestReplay(_replayWanted);
}

void ProfileHistory::StopWaitingForReplay() {
  // The buttons are freed only if an answer was really awaited.
  if (!std::exchange(_replayWanted, {}).empty() && detailRoot) detailRoot->SetReplayButtonsBusy(false);
}

// A refusal names no match, and is taken for the one that is awaited.
void ProfileHistory::HandleReplayData(const std::optional<net::ReplayPayload>& payload, const net::Text& error) {
  if (_replayWanted.empty() || (payload && payload->GameId != _replayWanted)) return;
  // Ends the wait, so a second answer is ignored. The match can be null if the list has changed
  // since.
  const net::MatchHistoryEntry* match = FindListed(std::exchange(_replayWanted, {}));
  detailRoot->SetReplayButtonsBusy(false);
  if (!payload || !match) return PastMatchViewer::TellUnavailable(error == "no_start_state");
  PastMatchViewer viewer{*match, *_player, _opponents.Of(match->OpponentId)};
  // Noted only for a replay on the board, and before it begins, as the list is searched for this
  // match when the player returns.
  if (_replayPlay) _lookedAt = {_player->userId, match->GameId, _filter};
  if (_replayPlay) viewer.Replay(*payload);
  else viewer.Report(*payload);
}

}  // namespace features
