#pragma once
// The window with the puzzles that the player has made. It only loads them: whatever changes one, or leads out of the
// window, is its host's business.

#include "features/community/community_screens.h"
#include "features/community/lists/puzzle_list_view.h"
#include "features/community/mine/my_puzzles_entries.h"
#include "features/community/mine/my_puzzles_pages.h"
#include "menu/shell/window.h"

namespace features {

struct IMyPuzzlesHost {
  virtual void EditPuzzle(const core::PuzzleData& puzzle) = 0;
  virtual void DuplicatePuzzle(const core::PuzzleData& puzzle) = 0;
  virtual void DeletePuzzle(const core::PuzzleData& puzzle) = 0;
  virtual void HidePuzzle(const core::PuzzleData& puzzle) = 0;
  virtual void OpenComments(const core::PuzzleData& puzzle) = 0;
  virtual void OpenNotifications() = 0;
  virtual void CreatePuzzle() = 0;
  virtual void BackToCommunity() = 0;
  virtual void CloseWindow() = 0;
  virtual bool IsLocked(const core::PuzzleData& puzzle) const = 0;
  virtual const content::PawnDatabase* Pawns() const = 0;

 protected:
  ~IMyPuzzlesHost() = default;
};

class MyPuzzlesPanel : public menu::Window<MyPuzzlesPanel, MyPuzzlesView> {
 public:
  enum class StatusTab { All, Drafts, Testing, Validated, Removed };
  static constexpr std::string_view ObjectName = "MyPuzzlesPanel";
  static constexpr float DeleteConfirmSec = 3;

  static content::Layouts Look() {
    return content::Layouts::Of(&MyPuzzlesScreenSO::panelPrefab, &MyPuzzlesScreenSO::panelPrefabMobile);
  }
  static void Show(IMyPuzzlesHost* host) { Instance().OpenFor(host); }   // who lives as long as the scene
  static void RefreshList();                                             // in the background
  static void Reveal(const std::string& puzzleId);                       // once the list has it, in whatever tab
  static const core::PuzzleData* FindLoaded(std::string_view puzzleId);  // until the next page comes
  static bool IsGone(std::string_view puzzleId);                         // false where it isn't known
  static void SetNotificationCount(int count);

  void Created() override;
  void Frame() override;

 private:
  using Deed = void (IMyPuzzlesHost::*)(const core::PuzzleData&);

  void Built() override;
  void Closed() override;
  void WireButtons();
  void OpenFor(IMyPuzzlesHost* host);

  void Search(const std::string& text, bool mayRetry);
  void Query(bool progressive);
  void OnPage(const net::PuzzleListPage& page);
  void OnListScrolled();

  void RenderAll();
  void RefreshTabs();
  void RenderRows();
  void WireRow(MyPuzzlesRowView& row, std::size_t index);
  void RenderSelection();
  void RefreshListState();
  bool ExplainEmptyList();  // whether the player has no puzzles at all
  void RefreshBadge();

  void SelectTab(StatusTab tab);
  void OnRowClicked(std::size_t index);
  void OnSideClicked(std::size_t index);
  void HandOver(Deed deed, const core::PuzzleData* puzzle);
  const core::PuzzleData* Visible(std::size_t index) const {
    return index < _visible.size() ? &_visible[index] : nullptr;
  }
  const core::PuzzleData* Selected() const { return _choice.In(_visible); }
  PuzzleCast Cast() const { return {_host ? _host->Pawns() : nullptr}; }

  static inline int _notificationCount = 0;
  IMyPuzzlesHost* _host = nullptr;
  MyPuzzlesPages _pages;
  StatusTab _tab = StatusTab::All;
  PuzzleList _visible;  // those of the tab
  PuzzleChoice _choice;
  std::string _revealedId;
  std::optional<std::string> _confirmDeleteId;
  double _confirmUntil = 0;
  ReusedViews<MyPuzzlesRowView> _rows;
  std::optional<PuzzleSearchBox> _search;  // these three are there as soon as the view is
  std::optional<MyPuzzlesRowFiller> _filler;
  std::optional<MyPuzzlesPreview> _preview;
};

}  // namespace features
