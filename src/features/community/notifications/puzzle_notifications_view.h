/*
 * Declares the references and colours that the window and its rows are painted with. The window
 * drives it: it copies the two templates into `listContent`, has FillRow fill each copy and passes
 * counts for the tabs and the pill. The methods are const because they change the referenced
 * parts, not the view itself.
 */
#pragma once
// The parts of the notifications window, and how its tabs and rows are painted.

#include "engine/ui/scroll_view.h"
#include "features/community/notifications/notification_words.h"
#include "features/community/puzzle_social_util.h"
#include "ui/escape/escape_router.h"
#include "ui/style/rgb.h"

namespace features {

// A panel.
struct PuzzleNotificationRowView : Component {
  // Takes the colour of the notification's kind while the row is new, and the idle border
  // otherwise.
  Ref<engine::Panel> iconBorder;
  Ref<Picture> icon;
  Ref<Text> titleText, bodyText, dateText, actionLabel;
  Ref<Object> unreadDot;
  Ref<Button> actionButton;
  // Names each reference declared above, so a new one belongs here too.
  FIELDS(PuzzleNotificationRowView, iconBorder, icon, titleText, unreadDot, bodyText, dateText, actionButton,
         actionLabel)
};

struct PuzzleNotificationsView : ui::ClosableView {
  Ref<Object> newPill, listContent, emptyBox;
  // `groupTemplate` is the header of a day group. Like `rowTemplate` it stays hidden, and only its
  // copies are shown.
  Ref<Text> newPillText, groupTemplate, emptyTitleText, emptyBodyText, footerText;
  Ref<Button> markAllButton, dimButton;
  // The order carries meaning: position 0 is all, 1 comments, 2 the other news on puzzles, as in
  // the window's Filter. Further tabs would act like position 2.
  std::vector<Ref<MyPuzzlesTabView>> filters;
  Ref<engine::ScrollView> listScroll;
  Ref<PuzzleNotificationRowView> rowTemplate;
  Ref<Sprite> commentIcon, validatedIcon, rejectedIcon, withdrawnIcon, recordIcon;

  // One colour per kind, used for the icon and, in new rows, for its border.
  Color commentColor = ui::Rgb(0x9CC2FF), validatedColor = ui::Rgb(0xF0CF7A), rejectedColor = ui::Rgb(0xFF9C8A);
  Color withdrawnColor = ui::Rgb(0xFFB36B), recordColor = ui::Rgb(0xC7BEFF), iconIdleBorder = ui::Rgb(0x37427A);
  Color rowBackground = ui::Rgb(0x0F1640), rowBorder = ui::Rgb(0x223268);
  // For rows that were unread when the window showed them first, whatever their `read` flag says
  // by now.
  Color rowUnreadBackground = ui::Rgb(0x1C2A63), rowUnreadBorder = ui::Rgb(0xD4A64F);
  Color tabSelectedBackground = ui::Rgb(0x16205C), tabSelectedBorder = ui::Rgb(0xF0CF7A);
  Color tabSelectedText = ui::Rgb(0xF0CF7A), tabCountSelectedText = ui::Rgb(0xF0CF7A);
  Color tabIdleBackground = ui::Rgb(0x2B2D42), tabIdleBorder = ui::Rgb(0x37427A);
  Color tabIdleText = ui::Rgb(0xD6DDF2), tabCountIdleText = ui::Rgb(0x8A93C0);

  // Holds the view's own references and colours, in another order than they are declared.
  FIELDS_AFTER(ui::ClosableView, PuzzleNotificationsView, newPill, newPillText, markAllButton, dimButton, filters,
               listScroll, listContent, rowTemplate, groupTemplate, emptyBox, emptyTitleText, emptyBodyText, footerText,
               commentIcon, validatedIcon, rejectedIcon, withdrawnIcon, recordIcon, commentColor, validatedColor,
               rejectedColor, withdrawnColor, recordColor, rowBackground, rowBorder, rowUnreadBackground,
               rowUnreadBorder, iconIdleBorder, tabSelectedBackground, tabSelectedBorder, tabSelectedText,
               tabIdleBackground, tabIdleBorder, tabIdleText, tabCountSelectedText, tabCountIdleText)

  void PaintFilter(std::size_t index, bool isSelected, int count) const;
  void ShowNew(int count) const;
  void ShowEmpty(bool isEmpty, bool isFiltered) const;
  // `puzzleName` may be empty; the name quoted in the notification is tried then.
  void FillRow(PuzzleNotificationRowView& row, const net::PuzzleNotificationInfo& notification,
               const std::string& puzzleName, bool isNew) const;

 private:
  std::pair<Ref<Sprite>, Color> TypeStyle(std::optional<core::PuzzleNotificationType> kind) const;
};

}  // namespace features
