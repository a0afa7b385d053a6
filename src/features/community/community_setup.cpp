/*
 * Makes the component types and screen records of the community's windows known to the engine, and
 * starts the notification manager. The two functions are independent and keep no state here. A new
 * view or screen record for these windows is added to the lists in RegisterCommunity.
 */
#include "features/community/board/puzzle_board_preview.h"
#include "features/community/board/puzzle_facts_place.h"
#include "features/community/catalogue/community_catalog_view.h"
#include "features/community/comments/puzzle_comments_panel.h"
#include "features/community/comments/puzzle_comments_view.h"
#include "features/community/community_screens.h"
#include "features/community/mine/my_puzzles_view.h"
#include "features/community/notifications/puzzle_notification_manager.h"
#include "features/community/notifications/puzzle_notifications_view.h"
#include "features/features_setup.h"

namespace features {

void RegisterCommunity() {
  using engine::Register, engine::RegisterRecords;
  // Small parts such as cells, rows and tabs are registered along with the views that hold them.
  Register<CommunityCatalogCellView, CommunityCatalogUnitView, PuzzleBoardPreview, PuzzleFactsPlace>();
  Register<CommunityCatalogRowView, CommunityCatalogTabView, CommunityCatalogView>();
  Register<MyPuzzlesRowView, MyPuzzlesTabView, MyPuzzlesView>();
  Register<PuzzleCommentRowUI, PuzzleCommentRowView, PuzzleCommentsPanel, PuzzleCommentsView>();
  Register<PuzzleNotificationRowView, PuzzleNotificationsView>();
  RegisterRecords<CommunityCatalogScreenSO>("catalogue window", "");
  RegisterRecords<MyPuzzlesScreenSO>("window of own puzzles", "");
  RegisterRecords<PuzzleSocialScreenSO>("windows of comments and notifications", "");
  RegisterRecords<PuzzleBoardPreviewSO>("board preview", "");
}

// The result is dropped on purpose: the call matters only for reaching the manager's instance.
void TrackPuzzleNotifications() { PuzzleNotificationManager::Instance(); }

}  // namespace features
