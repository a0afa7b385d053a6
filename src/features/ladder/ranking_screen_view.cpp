/*
 * Turns RankingLists into rows, a podium and an empty box, without changing the lists. RenderList
 * clears and rebuilds everything, while AddRowsAbove and AddRowsBelow extend the rows that stand
 * there already. All three reach PinOwnRow, which decides whether the local player's row must
 * stand apart. Rows and podium places alike go through Link, which turns clicks into the events
 * playerChosen and nameClicked.
 */
#include "features/ladder/ranking_screen_view.h"

#include "content/device/device_platform.h"
#include "features/ladder/ranking_scroll.h"
#include "features/parts.h"
#include "features/profile/profile_page.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using net::RankingEntryInfo, ui::Loc;
using Mode = RankingLists::Mode;

// Place in lists.top for each slot of podiums: slot 0 shows top[1], slot 1 shows top[0], slot 2
// shows top[2]. The array's size is also the number of entries that RenderList leaves out of the
// rows.
constexpr std::size_t podiumPlaces[] = {1, 0, 2};

std::string PlayersCount(int count) { return Loc::TOr("ranking.players_count", "{0} joueurs", count); }

}  // namespace

void RankingScreenView::ShowCount(int totalPlayers) {
  SetActive(playerCountText, totalPlayers >= 0);
  SetText(playerCountText, PlayersCount(totalPlayers));
}

void RankingScreenView::ShowOnline(int players) {
  SetActive(onlineRoot, players >= 0);
  SetText(onlineCountText, Loc::TOr("ranking.online_count", "{0} en ligne", players));
}

void RankingScreenView::PaintTabs(Mode mode) {
  if (aroundTab) aroundTab->SetSelected(mode == Mode::Around);
  if (topTab) topTab->SetSelected(mode == Mode::Top);
  // The search has no tab, so the border of its field marks the mode instead. A field without a
  // Panel is passed over.
  if (auto* box = searchField ? searchField->object().Get<engine::Panel>() : nullptr)
    box->borderColor = mode == Mode::Search ? rowSelectedBorder : rowBorder;
  SetActive(searchClearButton, mode == Mode::Search);
}

void RankingScreenView::RenderList(const RankingLists& lists) {
  if (!listContent || !rowTemplate) return;
  const RankingEntries& shown = lists.Shown();
  bool isSearch = lists.mode == Mode::Search;
  listContent->ClearChildren();
  SetActive(listScroll, !shown.empty());
  SetActive(columnsRow, !shown.empty());
  // When the podium is shown, the first three entries are drawn there and the rows begin with the
  // fourth, top[3]. The subspan stays in range because RenderPodium returns true only if those
  // three exist.
  AddRowsBelow(lists, std::span(shown).subspan(RenderPodium(lists) ? std::size(podiumPlaces) : 0));
  // An empty list counts as a finding only once its answer has been heard; until then neither rows
  // nor the empty box appear.
  RenderEmptyBox(shown.empty() && (isSearch ? lists.isSearchHeard : lists.isHeard), isSearch);
  SetActive(resultsHeader, isSearch && lists.isSearchHeard);
  SetText(resultsCountText, PlayersCount(static_cast<int>(lists.results.size())));
  SetActive(hintRow, isSearch && !shown.empty());
}

void RankingScreenView::AddRowsAbove(const RankingLists& lists, const RankingEntries& entries) {
  // The rows must be added inside the callback, since GrowAtTop compares the height before and
  // after it.
  RankingScroll::GrowAtTop(listContent, [&] {
    // Index 0, 1, 2 and so on puts the new rows above the old ones in the order of entries. A row
    // that could not be copied uses up no index, so no gap arises.
    for (std::size_t place = 0; const RankingEntryInfo& entry : entries)
      if (RankingRowView* row = AddRow(lists, entry)) row->object().SetSiblingIndex(place++);
    PinOwnRow(lists);
  });
}

void RankingScreenView::AddRowsBelow(const RankingLists& lists, std::span<const RankingEntryInfo> entries) {
  for (const RankingEntryInfo& entry : entries) AddRow(lists, entry);
  PinOwnRow(lists);
}

bool RankingScreenView::RenderPodium(const RankingLists& lists) {
  auto isFilled = [&](std::size_t place) {
    // The rank is checked as well as the size: if top began at rank 4, its first three entries
    // would have to stay ordinary rows. It is all or nothing, so with only two players, or one
    // podium view absent, everybody is listed in rows.
    return place < podiums.size() && podiums[place] && place < lists.top.size() &&
           lists.top[place].rank == static_cast<int>(place) + 1;
  };
  bool isShown = lists.mode == Mode::Top && podiumRow && std::ranges::all_of(podiumPlaces, isFilled);
  SetActive(podiumRow, isShown);
  if (!isShown) return false;
  for (std::size_t i = 0; std::size_t place : podiumPlaces) {
    RankingPodiumView& podium = *podiums[i++];
    podium.Show(lists.top[place], *this);
    Link(podium, podium.button, podium.nameText, lists.top[place].userId);
  }
  return true;
}

void RankingScreenView::RenderEmptyBox(bool isEmpty, bool isSearch) {
  SetActive(emptyBox, isEmpty);
  SetActive(emptyPlayButton, !isSearch);
  // Outside the search just one of the two play buttons is on: the one in the empty box when there
  // is nothing to list, this one otherwise. During a search this one stays on.
  SetActive(playButton, !isEmpty || isSearch);
  SetText(emptyTitleText, isSearch ? Loc::TOr("code.rankingpanel.search_none", "Aucun joueur trouvé")
                                   : Loc::TOr("ranking.unranked_title", "Tu n'es pas encore classé"));
  SetText(emptyBodyText,
          isSearch ? Loc::TOr("ranking.search_none_body", "Vérifie l'orthographe du pseudo, ou reviens au classement.")
                   : Loc::TOr("ranking.unranked_body",
                              "Termine une partie classée contre un autre joueur pour entrer au classement. "
                              "Tout le monde démarre à 100 d'ELO."));
}

// A phone has no room for it below the empty box.
void RankingScreenView::PinOwnRow(const RankingLists& lists) {
  // The own row is pinned only if the shown list lacks the local player; a place on the podium
  // counts as shown too. New entries must therefore be in the lists before this runs, or the
  // player would appear twice.
  const RankingEntries& shown = lists.Shown();
  bool isPinned = lists.me && !std::ranges::count(shown, lists.localUserId, &RankingEntryInfo::userId) &&
                  !(shown.empty() && content::DevicePlatform::IsMobile());
  SetActive(myRowBlock, isPinned);
  if (isPinned && myRow) BuildRow(*myRow, lists, *lists.me, false);
}

RankingRowView* RankingScreenView::AddRow(const RankingLists& lists, const RankingEntryInfo& entry) {
  RankingRowView* row = ShowCopy(rowTemplate, listContent);
  // Only search results can be clicked as a whole row. The pinned row is never clickable in that
  // way, whatever the mode.
  if (row) BuildRow(*row, lists, entry, lists.mode == Mode::Search);
  return row;
}

void RankingScreenView::BuildRow(RankingRowView& row, const RankingLists& lists, const RankingEntryInfo& entry,
                                 bool isClickable) {
  // Without the check for an empty focus, an entry with an empty userId would be highlighted while
  // nobody is in focus.
  bool isFocused = !lists.focusUserId.empty() && entry.userId == lists.focusUserId;
  row.Show(entry, *this, entry.userId == lists.localUserId, isFocused);
  SetActive(row.chevron, isClickable);
  SetInteractable(row.button, isClickable);
  Link(row, row.button, row.nameText, entry.userId);
}

void RankingScreenView::Link(Component& owner, Ref<Button> jump, Ref<Text> name, const std::string& userId) {
  // The id is captured by value because the entry it comes from may be gone from the lists by the
  // time of the click. Podium views and the pinned row are not fresh copies, so they pass through
  // here again on later renders.
  WhenClicked(
      jump, owner, [this, userId] { playerChosen.Raise(userId); }, "jump");
  // The jump is already linked at this point; without an id or an available profile page only the
  // link on the name is left out.
  if (!name || userId.empty() || !ProfilePage::IsAvailable()) return;
  name->isPointerTarget = true;
  WhenClicked(
      name->object().GetOrAdd<Button>(), owner, [this, userId] { nameClicked.Raise(userId); }, "profile");
}

}  // namespace features
