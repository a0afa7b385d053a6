#pragma once

#include <string>

namespace features {

// Who opens the notifications window. Notifications know only a puzzle's id.
struct IPuzzleNotificationsHost {
  virtual void OpenNotificationPuzzle(const std::string& puzzleId) = 0;
  virtual void DuplicateNotificationPuzzle(const std::string& puzzleId) = 0;
  virtual std::string NotificationPuzzleName(const std::string& puzzleId) const = 0;  // empty for one it doesn't know

 protected:
  ~IPuzzleNotificationsHost() = default;
};

}  // namespace features
