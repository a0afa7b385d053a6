#pragma once
// What happened to the player's puzzles, by day. Opening it marks everything read; what was unread stays lit until it
// is closed.

#include <set>
#include <string>

#include "features/community/community_screens.h"
#include "features/community/notifications/puzzle_notification_manager.h"
#include "features/community/notifications/puzzle_notifications_view.h"
#include "menu/shell/window.h"

namespace features {

// Who opens the notifications window. Notifications know only a puzzle's id.
struct IPuzzleNotificationsHost {
  virtual void OpenNotificationPuzzle(const std::string& puzzleId) = 0;
  virtual void DuplicateNotificationPuzzle(const std::string& puzzleId) = 0;
  virtual std::string NotificationPuzzleName(const std::string& puzzleId) const = 0;  // empty for one it doesn't know

 protected:
  ~IPuzzleNotificationsHost() = default;
};

class PuzzleNotificationsWindow : public menu::Window<PuzzleNotificationsWindow, PuzzleNotificationsView> {
 public:
  enum class Filter { All, Comments, Puzzles };
  static constexpr std::string_view ObjectName = "PuzzleNotificationsWindow";
  static constexpr int RetentionDays = 30, MaxRows = 80;

  static content::Layouts Look() { return content::Layouts::Of(&PuzzleSocialScreenSO::notificationsPrefab); }
  static void Show(IPuzzleNotificationsHost* host) { Instance().OpenFor(host); }  // which lives as long as the scene
  static void Preview(PuzzleNotifications examples);  // in place of the player's own

  void Created() override;

 private:
  using Info = net::PuzzleNotificationInfo;

  void Built() override;
  void OpenFor(IPuzzleNotificationsHost* host);
  const PuzzleNotifications& Source() const;
  bool CollectUnread();  // whether there are any
  void MarkRead();
  void OnListChanged();
  void OnMarkAllClicked();
  void SelectFilter(Filter filter);
  void Render();
  int RenderRows();
  void SpawnGroup(PuzzleNotificationWords::DayGroup group);
  void SpawnRow(const Info& notification);
  void Follow(const Info& notification);
  std::string PuzzleName(const std::string& puzzleId) const;

  IPuzzleNotificationsHost* _host = nullptr;
  Filter _filter = Filter::All;
  std::optional<PuzzleNotifications> _preview;
  std::set<std::string> _highlight;
  std::vector<Ref<Object>> _spawned;
};

}  // namespace features
