/*
 * Shows the notifications by day and marks them read as soon as they are seen. Since that clears
 * the `read` flags, the keys of unread entries are first gathered in `_highlight`, which keeps
 * their rows lit through every redraw. Data comes from the manager or from preview examples,
 * always through Source. Changes lead back to Render, which throws the old rows away and builds
 * them anew; clicks on a row go to the host.
 */
#include "features/community/notifications/puzzle_notifications_window.h"

#include <algorithm>

#include "features/community/mine/my_puzzles_panel.h"
#include "features/parts.h"

namespace features {
namespace {

using net::PuzzleNotificationInfo;
using Filter = PuzzleNotificationsWindow::Filter;
using Kind = core::PuzzleNotificationType;
using Manager = PuzzleNotificationManager;
using Notice = PuzzleNotificationWords;

// Identifies a notification across lists, since each answer of the server replaces the objects.
// Without an id, type, puzzle and date stand in; two that agree in all three are lit together.
std::string Key(const PuzzleNotificationInfo& notification) {
  if (!notification.id.empty()) return notification.id;
  return notification.type + "|" + notification.puzzleId + "|" + notification.createdAt;
}

// A tab beyond the last filter is capped: index 5 gives Puzzles.
Filter FilterOfTab(std::size_t index) { return std::min(static_cast<Filter>(index), Filter::Puzzles); }

bool Passes(const PuzzleNotificationInfo& notification, Filter filter) {
  // Comments takes the comments and Puzzles all the rest, types unknown here included, so each
  // notification is in exactly one of the two.
  return filter == Filter::All || (Notice::KindOf(notification) == Kind::PuzzleComment) == (filter == Filter::Comments);
}

}  // namespace

void PuzzleNotificationsWindow::Preview(PuzzleNotifications examples) {
  // Set before Show, because opening already reads Source. There is no host then, so a click on a
  // row only closes the window.
  Instance()._preview = std::move(examples);
  Show(nullptr);
}

void PuzzleNotificationsWindow::Created() {
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] {
    // Texts are put into the rows when they are drawn, so a new language needs a redraw. A closed
    // window gets it on its next opening.
    if (IsOpen()) Render();
  });
}

void PuzzleNotificationsWindow::Built() {
  SetActive(_view->rowTemplate, false);
  SetActive(_view->groupTemplate, false);
  WhenClicked(_view->markAllButton, *this, &PuzzleNotificationsWindow::OnMarkAllClicked);
  for (std::size_t i = 0; i < _view->filters.size(); ++i)
    WhenClicked(PuzzleSocialUtil::ButtonOf(_view->filters[i]), *this, [this, i] { SelectFilter(FilterOfTab(i)); });
}

void PuzzleNotificationsWindow::OpenFor(IPuzzleNotificationsHost* host) {
  if (!Open()) return;
  _host = host;
  _highlight.clear();
  // Has to come before MarkRead, which wipes the flags it reads.
  CollectUnread();
  WhileAlive(Manager::Instance().OnListChanged, &PuzzleNotificationsWindow::OnListChanged, "list");
  // Asked before MarkRead sends its message, so that the request precedes the marking. Unread
  // entries in the answer are lit through OnListChanged.
  Manager::Instance().Refresh();
  MarkRead();
  ScrollToTop(_view->listScroll);
}

// --- what is new ------------------------------------------------------------------------------------------------

const PuzzleNotifications& PuzzleNotificationsWindow::Source() const {
  return _preview ? *_preview : Manager::Instance().Notifications();
}

bool PuzzleNotificationsWindow::CollectUnread() {
  // Only adds keys: a row once lit stays lit when a later list says it is read.
  for (const Info& notification : Source())
    if (!notification.read) _highlight.insert(Key(notification));
  return !std::ranges::all_of(Source(), &Info::read);
}

// Either way the list is drawn again, and nothing in it is unread then.
void PuzzleNotificationsWindow::MarkRead() {
  if (!_preview) return Manager::Instance().MarkAllRead();
  for (Info& example : *_preview) example.read = true;
  Render();
}

void PuzzleNotificationsWindow::OnListChanged() {
  // With unread entries MarkRead makes the manager raise this event again; the second time none is
  // left and Render runs, so it ends after one round. While closed nothing is marked, and the pips
  // keep their count.
  if (IsOpen()) CollectUnread() ? MarkRead() : Render();
}

void PuzzleNotificationsWindow::OnMarkAllClicked() {
  // The entries are read already; what the button removes is the light. It is cleared first
  // because MarkRead draws the list.
  _highlight.clear();
  MarkRead();
}

// --- the list ---------------------------------------------------------------------------------------------------

void PuzzleNotificationsWindow::SelectFilter(Filter filter) {
  // A click on the tab already chosen changes nothing and keeps the scroll position.
  if (std::exchange(_filter, filter) == filter) return;
  Render();
  ScrollToTop(_view->listScroll);
}

void PuzzleNotificationsWindow::Render() {
  auto count = [this](auto holds) { return static_cast<int>(std::ranges::count_if(Source(), holds)); };
  // Tabs count everything in Source, so a number may exceed the rows drawn, which stop at MaxRows.
  for (std::size_t i = 0; i < _view->filters.size(); ++i)
    _view->PaintFilter(i, i == static_cast<std::size_t>(_filter),
                       count([i](const Info& one) { return Passes(one, FilterOfTab(i)); }));
  _view->ShowNew(count([this](const Info& one) { return _highlight.contains(Key(one)); }));
  _view->ShowEmpty(RenderRows() == 0, !Source().empty());
  SetText(_view->footerText,
          ui::Loc::TOr("notifpz.footer", "Les notifications sont gardées {0} jours.", RetentionDays));
  // Comes last, when rows and texts are in place.
  engine::RebuildLayout(_view->listContent);
}

int PuzzleNotificationsWindow::RenderRows() {
  // Headers and rows alike are in `_spawned`, which is emptied before the new ones are added.
  for (Ref<Object> old : std::exchange(_spawned, {})) engine::Destroy(old);
  if (!_view->rowTemplate || !_view->listContent) return 0;
  int rows = 0;
  std::optional<Notice::DayGroup> above;
  for (const Info& notification : Source()) {
    if (!Passes(notification, _filter)) continue;
    Notice::DayGroup group = Notice::GroupOf(notification);
    // A header is added when the group differs from that of the row above; the first row always
    // gets one, as `above` is empty. Two of today and one of this week make two headers. This
    // relies on the newest coming first: in a mixed order headers would repeat.
    if (std::exchange(above, group) != group) SpawnGroup(group);
    SpawnRow(notification);
    if (++rows == MaxRows) break;
  }
  return rows;
}

void PuzzleNotificationsWindow::SpawnGroup(Notice::DayGroup group) {
  if (!_view->groupTemplate) return;
  Text& header = *ShowCopy(_view->groupTemplate, _view->listContent);
  header.object().Rename("Group" + std::to_string(static_cast<int>(group)));
  header.text = Notice::GroupTitle(group);
  _spawned.push_back(header.object());
}

void PuzzleNotificationsWindow::SpawnRow(const Info& notification) {
  PuzzleNotificationRowView& row = *ShowCopy(_view->rowTemplate, _view->listContent);
  row.object().Rename("Row_" + notification.type);
  _view->FillRow(row, notification, PuzzleName(notification.puzzleId), _highlight.contains(Key(notification)));
  // Must follow FillRow, which shows the button for any id. A puzzle that is gone can't be viewed,
  // but a withdrawn one keeps its button to be duplicated.
  if (Notice::KindOf(notification) != Kind::PuzzleWithdrawn && MyPuzzlesPanel::IsGone(notification.puzzleId))
    SetActive(row.actionButton, false);
  // The notification is captured by value, since the list it comes from may be replaced while the
  // row stands.
  WhenClicked(row.actionButton, row, [this, notification] { Follow(notification); });
  _spawned.push_back(row.object());
}

void PuzzleNotificationsWindow::Follow(const Info& notification) {
  Close();
  if (!_host) return;
  if (Notice::KindOf(notification) == Kind::PuzzleWithdrawn) _host->DuplicateNotificationPuzzle(notification.puzzleId);
  else _host->OpenNotificationPuzzle(notification.puzzleId);
}

// Asks the host first, then the loaded lists. An empty result lets Describe use the name quoted in
// the text.
std::string PuzzleNotificationsWindow::PuzzleName(const std::string& puzzleId) const {
  if (puzzleId.empty()) return "";
  if (std::string name = _host ? _host->NotificationPuzzleName(puzzleId) : ""; !name.empty()) return name;
  const core::PuzzleData* loaded = MyPuzzlesPanel::FindLoaded(puzzleId);
  return loaded ? loaded->DisplayName : "";
}

}  // namespace features
