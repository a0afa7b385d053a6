/*
 * Paints what the window hands over: filter tabs, the pill of new entries, the empty box and
 * single rows. It holds no list and decides nothing about what is new or which rows are shown;
 * counts and flags come in as arguments. Row texts come from PuzzleNotificationWords, boxes and
 * ages from PuzzleSocialUtil.
 */
#include "features/community/notifications/puzzle_notifications_view.h"

#include "features/parts.h"

namespace features {

using ui::Loc;
using Util = PuzzleSocialUtil;
using Kind = core::PuzzleNotificationType;

// `index` has to be within `filters`, as it isn't checked. The tab there may be null: PaintTab
// returns at once then, and the count has its own test.
void PuzzleNotificationsView::PaintFilter(std::size_t index, bool isSelected, int count) const {
  Ref<MyPuzzlesTabView> tab = filters[index];
  if (isSelected)
    Util::PaintTab(tab, {tabSelectedBackground, tabSelectedBorder, tabSelectedText}, tabCountSelectedText);
  else Util::PaintTab(tab, {tabIdleBackground, tabIdleBorder, tabIdleText}, tabCountIdleText);
  if (tab) SetText(tab->countText, std::to_string(count));
}

// `count` is the number of lit rows, not of unread notifications, which are already marked read
// while the window is open. At zero the pill is hidden and the button can't be pressed.
void PuzzleNotificationsView::ShowNew(int count) const {
  SetActive(newPill, count > 0);
  SetText(newPillText, Util::PluralOr(count, "notifpz.new", "{0} NOUVELLE", "{0} NOUVELLES"));
  SetInteractable(markAllButton, count > 0);
}

// `isFiltered` tells an empty category from an empty list: it is true when notifications exist but
// none passes the chosen tab.
void PuzzleNotificationsView::ShowEmpty(bool isEmpty, bool isFiltered) const {
  SetActive(emptyBox, isEmpty);
  if (isFiltered) {
    SetText(emptyTitleText, Loc::TOr("notifpz.empty.filtered_title", "Rien ici"));
    SetText(emptyBodyText, Loc::TOr("notifpz.empty.filtered_body", "Aucune notification dans cette catégorie."));
  } else {
    SetText(emptyTitleText, Loc::TOr("notifpz.empty.title", "Aucune notification"));
    SetText(emptyBodyText,
            Loc::TOr("notifpz.empty.body",
                     "Les commentaires laissés sur tes puzzles et les décisions de l'équipe arriveront ici."));
  }
}

void PuzzleNotificationsView::FillRow(PuzzleNotificationRowView& row, const net::PuzzleNotificationInfo& notification,
                                      const std::string& puzzleName, bool isNew) const {
  std::optional<Kind> kind = PuzzleNotificationWords::KindOf(notification);
  auto [icon, color] = TypeStyle(kind);
  // No label is given, so the box's text colour is left out; only fill and border count.
  Util::PaintBox(row, nullptr, {isNew ? rowUnreadBackground : rowBackground, isNew ? rowUnreadBorder : rowBorder});
  SetBorder(row.iconBorder, isNew ? color : iconIdleBorder);
  // Without a sprite for this kind the row keeps the one its template has.
  if (icon) SetSprite(row.icon, icon);
  SetColor(row.icon, color);
  SetActive(row.unreadDot, isNew);

  auto words = PuzzleNotificationWords::Describe(notification, puzzleName);
  SetText(row.titleText, words.title);
  SetOrHide(row.bodyText, words.body);
  SetText(row.dateText, Util::AgeText(notification.createdAt));
  // Without an id there is no puzzle to open or duplicate. The window may hide the button
  // afterwards as well, so it calls this first.
  SetActive(row.actionButton, !notification.puzzleId.empty());
  SetText(row.actionLabel, kind == Kind::PuzzleWithdrawn ? Loc::TOr("notifpz.action.duplicate", "DUPLIQUER")
                                                         : Loc::TOr("notifpz.action.view", "VOIR"));
}

// Comments and unknown kinds share the last style, since an empty optional equals none of the
// kinds above.
std::pair<Ref<Sprite>, Color> PuzzleNotificationsView::TypeStyle(std::optional<Kind> kind) const {
  if (kind == Kind::PuzzleValidated) return {validatedIcon, validatedColor};
  if (kind == Kind::PuzzleRejected) return {rejectedIcon, rejectedColor};
  if (kind == Kind::PuzzleWithdrawn) return {withdrawnIcon, withdrawnColor};
  if (kind == Kind::RecordReset) return {recordIcon, recordColor};
  return {commentIcon, commentColor};
}

}  // namespace features
