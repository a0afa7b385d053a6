#pragma once
// What the server has told about the player's own puzzles, and how much of it is unread. It feeds the pips of the menu.

#include "net/wire/puzzle_records.h"
#include "ui/widgets/lasting.h"

namespace features {

using PuzzleNotifications = std::vector<net::PuzzleNotificationInfo>;

class PuzzleNotificationManager : public ui::Lasting<PuzzleNotificationManager> {
 public:
  static constexpr std::string_view ObjectName = "PuzzleNotificationManager";
  static constexpr int PageSize = 30;

  base::Event<int> OnUnreadChanged;
  base::Event<> OnListChanged;

  int UnreadCount() const { return _unreadCount; }
  const PuzzleNotifications& Notifications() const { return _notifications; }  // the newest first
  void Refresh();
  void MarkAllRead();  // offline too, until the server's next list

  void Created() override { SetUnread(0); }
  void Enabled() override;

 private:
  void Add(const net::PuzzleNotificationInfo& pushed);
  void SetUnread(int count);

  PuzzleNotifications _notifications;
  int _unreadCount = 0;
};

}  // namespace features
