/*
 * Keeps the list of notifications and the unread count in step with the server. Pushes, counts and
 * whole lists arrive through the puzzle channel's events; each changes the state first and raises
 * the manager's own events afterwards, so listeners read the new values.
 */
#include "features/community/notifications/puzzle_notification_manager.h"

#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/pips/pip_counts.h"
#include "ui/sound/sound_manager.h"

namespace features {

using net::NetworkManager;

void PuzzleNotificationManager::Enabled() {
  NetworkManager& network = NetworkManager::Instance();
  WhileEnabled(network.puzzles.OnPuzzleNotificationPushed, &PuzzleNotificationManager::Add);
  WhileEnabled(network.puzzles.OnPuzzleNotificationUnreadChanged, &PuzzleNotificationManager::SetUnread);
  WhileEnabled(network.puzzles.OnPuzzleNotificationsReceived,
               [this](const PuzzleNotifications& all, int unread, const net::Text&) {
                 // A received list replaces the old one whole, pushed entries included. The unread
                 // count is the server's own and isn't counted from the list, which is asked for
                 // by the page.
                 _notifications = all;
                 SetUnread(unread);
                 OnListChanged.Raise();
               });
  ui::AskServer(*this, [this] { Refresh(); });
}

void PuzzleNotificationManager::Refresh() {
  if (NetworkManager& network = NetworkManager::Instance(); network.IsConnected())
    network.puzzles.SendGetPuzzleNotifications(PageSize);
}

void PuzzleNotificationManager::MarkAllRead() {
  if (NetworkManager& network = NetworkManager::Instance(); network.IsConnected())
    network.puzzles.SendMarkPuzzleNotificationsRead();
  // The flags must be set before OnListChanged is raised: the open window answers that event by
  // calling this method again as long as it finds an unread entry.
  for (net::PuzzleNotificationInfo& notification : _notifications) notification.read = true;
  SetUnread(0);
  OnListChanged.Raise();
}

void PuzzleNotificationManager::Add(const net::PuzzleNotificationInfo& pushed) {
  ui::SoundManager::Sfx(&ui::Sounds::puzzleNotification);
  // Put in front to keep the newest first.
  _notifications.insert(_notifications.begin(), pushed);
  SetUnread(_unreadCount + 1);
  OnListChanged.Raise();
}

void PuzzleNotificationManager::SetUnread(int count) {
  // Every change of the count passes here, so the pips and the listeners get the same number,
  // never below zero.
  _unreadCount = std::max(count, 0);
  ui::PipCounts::Publish(ui::PipSource::PuzzleNotifications, _unreadCount);
  OnUnreadChanged.Raise(_unreadCount);
}

}  // namespace features
