#pragma once
// What the two older lists share: a search that waits until the player pauses, and pages that come by a button or by
// scrolling to the end.

#include "engine/ui/input_field.h"
#include "engine/ui/scroll_view.h"
#include "features/puzzle_editor/editor_part.h"
#include "features/puzzle_editor/older/browser_entry.h"
#include "net/wire/puzzle_records.h"
#include "ui/escape/escape_router.h"

namespace net {
class PuzzleChannel;
}

namespace features {

class PuzzleListFaces;

class PagedPuzzleBrowser : public EditorPart, public ui::Closable {
 public:
  static constexpr int PuzzlePageSize = 25;
  static constexpr float SearchDebounceSec = 0.35f, LoadMoreRetryAfterSec = 8, AutoLoadBottomSlackPx = 4;

  Ref<Object> listContainer;
  Ref<engine::ScrollView> scroll;
  Ref<engine::Template> entryPrefab;
  Ref<Text> statusText;
  Ref<engine::InputField> searchInput;
  Ref<Button> backButton;
  FIELDS(PagedPuzzleBrowser, listContainer, scroll, entryPrefab, statusText, searchInput, backButton)

  void Show();
  virtual void Reload() = 0;

  void Frame() override;
  void CloseOnEscape() override;

 protected:
  static net::PuzzleChannel* Connected();
  static PuzzleListFaces& Lists();
  // What the lists do with the puzzle of a row.
  static PuzzleBrowserEntry::Action Doing(void (PuzzleListFaces::*deed)(const core::PuzzleData&),
                                          const core::PuzzleData& puzzle);

  void Wire() override;
  virtual void Ask(net::PuzzleChannel& server, const net::Text& cursor) = 0;
  void AskFirstPage(net::PuzzleChannel& server);
  bool Take(const net::PuzzleListPage& page);  // false for one that nobody waits for
  std::string Typed() const { return searchInput ? searchInput->text : ""; }
  bool IsSearchDue() const { return _searchDebounceAt.has_value(); }
  bool HasMore() const { return !_nextCursor.empty(); }

  PuzzleBrowserEntry* AddRow();
  void EndList();  // with the button that loads more, if there is more

  std::vector<core::PuzzleData> _cache;
  std::string _appliedSearch;
  Ref<Object> _loadMoreButton;

 private:
  void LoadMore();
  bool CanSendLoadMore() const;
  void LabelLoadMoreButton();
  bool IsScrolledToBottom() const;

  std::string _nextCursor;
  std::optional<double> _searchDebounceAt, _loadMoreSentAt;
};

}  // namespace features
