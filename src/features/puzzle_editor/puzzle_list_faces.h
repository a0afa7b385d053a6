#pragma once
// Which list of puzzles is shown, and what the community's windows ask of the editor. A window that is missing gives
// way to the next plainer list.

#include <map>

#include "features/community/catalogue/community_catalog_panel.h"
#include "features/community/mine/my_puzzles_panel.h"
#include "features/community/notifications/puzzle_notifications_window.h"
#include "features/puzzle_editor/editor_part.h"

namespace net {
class PuzzleChannel;
}

namespace features {

class OwnPuzzleBrowser;
class PublicPuzzleBrowser;
class PuzzleEditorNotificationsPanel;

class PuzzleListFaces : public EditorPart,
                        public ICommunityCatalogHost,
                        public IMyPuzzlesHost,
                        public ICommunityCatalogDevHost,
                        public IPuzzleNotificationsHost {
 public:
  Ref<OwnPuzzleBrowser> browserPanel;
  Ref<PublicPuzzleBrowser> publicCatalogPanel;
  Ref<PuzzleEditorNotificationsPanel> notificationsPanel;
  static std::span<const base::Field> DescribedFields();

  void ShowHome();     // the catalogue, else the player's own puzzles
  void ShowBrowser();  // the player's own puzzles
  void ShowPublicCatalog();
  void HideAll();
  void OnBrowserBackClicked();
  void RefreshBadges();

  // --- for the windows ---
  void PlayPuzzle(const core::PuzzleData& puzzle) override;
  void EditPuzzle(const core::PuzzleData& puzzle) override;
  void CreatePuzzle() override;
  void DuplicatePuzzle(const core::PuzzleData& puzzle) override;
  void DeletePuzzle(const core::PuzzleData& puzzle) override;
  void HidePuzzle(const core::PuzzleData& puzzle) override;
  void OpenComments(const core::PuzzleData& puzzle) override;
  void OpenNotifications() override;
  void OpenMyPuzzles() override { ShowBrowser(); }
  void BackToCommunity() override { ShowHome(); }
  void CloseCatalog() override { CloseWindow(); }
  void CloseWindow() override;
  bool IsLocked(const core::PuzzleData& puzzle) const override { return puzzle.Status != core::PuzzleStatus::Draft; }
  const content::PawnDatabase* Pawns() const override;
  void ExportPuzzleAsAssets(const core::PuzzleData&) override {}  // only the studio's tools write assets

  // --- for notifications ---
  void OpenNotificationPuzzle(const std::string& puzzleId) override;
  void DuplicateNotificationPuzzle(const std::string& puzzleId) override;
  std::string NotificationPuzzleName(const std::string& puzzleId) const override;
  void OpenPuzzleById(const std::string& puzzleId);

 private:
  void Wire() override;
  void ClearForList();
  template <class Window>
  bool TryShow();
  bool TryShowCommunityCatalog();
  bool TryShowMyPuzzles();
  void OnOwnPuzzlesChanged(const net::Text& puzzleId);
  void OnPuzzleError(const net::PuzzleError& error);
  bool Ask(void (net::PuzzleChannel::*request)(const std::string&), const std::string& puzzleId);
  const core::PuzzleData* FindOwnPuzzle(const std::string& puzzleId) const;

  std::map<std::string, std::function<void()>> _unanswered;  // the last request for each puzzle
};

}  // namespace features
