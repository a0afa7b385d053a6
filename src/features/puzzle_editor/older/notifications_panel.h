/*
 * Declares the panel and the two kinds of row it can fill. The panel does the opening, closing and
 * drawing, while a row only shows what its Bind is given. The prefab row also listens to the
 * pointer, to unfold its details and to offer a way to the puzzle.
 */
#pragma once
// A plain list of notifications, for an editor that has no window for them.

#include <functional>

#include "engine/assets/template.h"
#include "engine/text/font.h"
#include "engine/ui/pointer_event.h"
#include "features/common.h"
#include "net/wire/puzzle_records.h"
#include "ui/escape/escape_router.h"

namespace features {

// Unfolds under the pointer.
struct PuzzleNotificationRowUI : Component, engine::HoverHandler {
  Ref<Text> eventLabel, puzzleNameText, dateText, bodyText;
  Ref<Object> unreadDot, detailsRoot;
  Ref<Button> viewPuzzleButton;
  FIELDS(PuzzleNotificationRowUI, eventLabel, puzzleNameText, dateText, unreadDot, detailsRoot, bodyText,
         viewPuzzleButton)

  void Bind(const net::PuzzleNotificationInfo& notification, const std::string& puzzleName,
            std::function<void()> onView);
  // Also rebuilds the row's layout, so call this rather than switching detailsRoot directly.
  void SetDetails(bool on);
  void PointerEnter(engine::PointerEvent&) override { SetDetails(true); }
  void PointerExit(engine::PointerEvent&) override { SetDetails(false); }
};

// The server's own words, and no button.
struct PlainNotificationRow : Component {
  Ref<Text> titleText, bodyText, metaText;
  Ref<Object> unreadDot;
  FIELDS(PlainNotificationRow, titleText, bodyText, metaText, unreadDot)

  void Bind(const net::PuzzleNotificationInfo& notification);
};

class PuzzleEditorNotificationsPanel : public ui::ClosableView {
 public:
  // Upper bound on the rows spawned by one draw; notifications past it aren't shown.
  static constexpr std::size_t MaxRows = 30;

  // panelRoot may be the panel's own object, in which case Created leaves it on.
  Ref<Object> panelRoot, content, emptyLabel;
  Ref<Button> openButton;
  Ref<engine::Font> font;           // of plain rows
  Ref<engine::Template> rowPrefab;  // none: plain rows
  FIELDS_AFTER(ui::ClosableView, PuzzleEditorNotificationsPanel, panelRoot, content, emptyLabel, (openButton, MayMiss),
               font, rowPrefab)

  void Open();
  void Close();
  // Reads the state from panelRoot itself rather than from a flag, so it stays right even if
  // something else switched the root.
  void Toggle() { IsActive(panelRoot) ? Close() : Open(); }

  void Created() override;

 private:
  // Clears content and fills it again; does nothing when content is not set.
  void Render();
  void AddRow(const net::PuzzleNotificationInfo& notification);
  void AddPlainRow(const net::PuzzleNotificationInfo& notification);
};

}  // namespace features
