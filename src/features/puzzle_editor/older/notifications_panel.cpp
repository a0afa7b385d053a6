/*
 * Shows notifications as rows in a panel that opens and closes. Open subscribes Render to the
 * manager's change event, then asks for a refresh and marks everything read; Close drops that
 * subscription and hides the root. Render redraws the list from nothing, with prefab rows if there
 * is a prefab and plain rows otherwise. A row copies its texts once in Bind, so later changes to a
 * notification reach the screen through the next Render.
 */
#include "features/puzzle_editor/older/notifications_panel.h"

#include "engine/ui/layout.h"
#include "features/community/comments/puzzle_comments_panel.h"
#include "features/community/notifications/notification_words.h"
#include "features/community/notifications/puzzle_notification_manager.h"
#include "features/parts.h"
#include "features/puzzle_editor/puzzle_editor_ui.h"
#include "features/puzzle_editor/puzzle_list_faces.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using net::PuzzleNotificationInfo, ui::Loc;
using Kind = core::PuzzleNotificationType;
using Manager = PuzzleNotificationManager;

// Open connects under this name and Close disconnects by it, so the two must use the same one.
constexpr std::string_view listLink = "list";

std::pair<std::string, Color> EventInfo(const PuzzleNotificationInfo& notification) {
  // The optional may be empty. An empty one equals no Kind, so it falls through every test to the
  // last return.
  std::optional<Kind> kind = PuzzleNotificationWords::KindOf(notification);
  if (kind == Kind::PuzzleValidated)
    return {Loc::T("code.puzzleeditornotificationspanel.valide"), {0.94f, 0.81f, 0.48f, 1}};
  if (kind == Kind::PuzzleRejected)
    return {Loc::T("code.puzzleeditornotificationspanel.refuse"), {0.95f, 0.32f, 0.32f, 1}};
  if (kind == Kind::PuzzleWithdrawn) return {Loc::T("code.puzzleeditornotificationspanel.retire"), {1, 0.7f, 0.28f, 1}};
  if (kind == Kind::PuzzleComment) return {"Commentaire", {0.62f, 0.83f, 1, 1}};
  if (kind == Kind::RecordReset) return {"Record", {0.78f, 0.6f, 1, 1}};
  // A kind without a case above shows its raw type text; "Notif" stands in only when that text is
  // empty too.
  return {notification.type.empty() ? "Notif" : notification.type, {0.86f, 0.9f, 0.96f, 1}};
}

std::string FormatWhen(const PuzzleNotificationInfo& notification) {
  return PuzzleCommentsPanel::FormatWhen(notification.createdAt,
                                         Loc::T("code.puzzleeditornotificationspanel.a_l_instant"));
}

}  // namespace

void PuzzleNotificationRowUI::Bind(const PuzzleNotificationInfo& notification, const std::string& puzzleName,
                                   std::function<void()> onView) {
  auto [event, color] = EventInfo(notification);
  Write(eventLabel, event, color);
  SetText(puzzleNameText, puzzleName.empty() ? Loc::T("code.puzzlenotificationrowui.puzzle") : puzzleName);
  SetText(dateText, FormatWhen(notification));
  SetText(bodyText, notification.body);
  SetActive(unreadDot, !notification.read);
  // onView is moved into the click handler, so it can't be used below this line.
  if (onView) WhenClicked(viewPuzzleButton, *this, std::move(onView), "view");
  // The details start folded; the pointer handlers open and fold them from then on.
  SetActive(detailsRoot, false);
}

void PuzzleNotificationRowUI::SetDetails(bool on) {
  SetActive(detailsRoot, on);
  // Switching the details can change the row's height, so the layout has to be worked out again.
  engine::RebuildLayout(*this);
}

void PlainNotificationRow::Bind(const PuzzleNotificationInfo& notification) {
  std::vector<std::string> meta{notification.fromUsername, FormatWhen(notification)};
  // Empty parts go before the join, so no separator is left hanging: without a sender the line is
  // just the time, not " · " and the time.
  std::erase(meta, "");
  SetText(titleText, notification.title.empty() ? "Notification" : notification.title);
  SetOrHide(bodyText, notification.body);
  SetText(metaText, base::Join(meta, " · "));
  SetActive(unreadDot, !notification.read);
}

// --- the panel --------------------------------------------------------------------------------------------------

void PuzzleEditorNotificationsPanel::Created() {
  WhenClicked(openButton, *this, &PuzzleEditorNotificationsPanel::Open);
  WhenClicked(closeButton, *this, &PuzzleEditorNotificationsPanel::Close);
  // The panel may be its own root. Hiding it here would then switch off the object this component
  // sits on, so only a separate root starts hidden.
  if (panelRoot.Get() != &object()) SetActive(panelRoot, false);
}

void PuzzleEditorNotificationsPanel::Open() {
  SetActive(panelRoot, true);
  // Connected before the two calls below, so that a change announced by either one already reaches
  // Render.
  WhileAlive(Manager::Instance().OnListChanged, &PuzzleEditorNotificationsPanel::Render, listLink);
  Manager::Instance().Refresh();
  Manager::Instance().MarkAllRead();  // which draws the list
}

void PuzzleEditorNotificationsPanel::Close() {
  // A closed panel isn't redrawn when the list changes; the next Open connects again.
  Disconnect(listLink);
  SetActive(panelRoot, false);
}

void PuzzleEditorNotificationsPanel::Render() {
  if (!content) return;
  const PuzzleNotifications& all = Manager::Instance().Notifications();
  content->ClearChildren();
  SetActive(emptyLabel, all.empty());
  // Draws from the front of the manager's list and stops at MaxRows: of 45 notifications the first
  // 30 get a row, of 4 all do.
  for (std::size_t i = 0; i < std::min(all.size(), MaxRows); ++i) rowPrefab ? AddRow(all[i]) : AddPlainRow(all[i]);
  engine::RebuildLayout(content);
}

void PuzzleEditorNotificationsPanel::AddRow(const PuzzleNotificationInfo& notification) {
  // Without the editor UI, lists is null: the name falls back to the general label, and the view
  // button only closes the panel.
  Ref<PuzzleListFaces> lists = PuzzleEditorUI::Instance() ? PuzzleEditorUI::Instance()->lists : nullptr;
  std::string name = lists ? lists->NotificationPuzzleName(notification.puzzleId) : "";
  if (name.empty()) name = Loc::T("code.puzzleeditornotificationspanel.puzzle");
  auto& row = engine::Spawn(rowPrefab, content)->GetOrAdd<PuzzleNotificationRowUI>();
  // The id is copied into the callback, because the click comes long after this draw and the
  // notification reference may be gone by then.
  row.Bind(notification, name, [this, lists, puzzleId = notification.puzzleId] {
    if (lists) lists->OpenPuzzleById(puzzleId);
    Close();
  });
}

void PuzzleEditorNotificationsPanel::AddPlainRow(const PuzzleNotificationInfo& notification) {
  auto* row = engine::Spawn<PlainNotificationRow>("puzzle_editor/older/plain_notification", content);
  row->Bind(notification);
  // Without a font set on the panel, the lines keep those they were spawned with.
  if (font)
    for (Text* line : row->object().AllInChildren<Text>()) line->font = font;
}

}  // namespace features
