#pragma once
// Knows who is a friend, and counts for the menu who waits for the player: for an answer to a request, or to be read.

#include <set>

#include "ui/widgets/lasting.h"

namespace features {

class FriendRequestTracker : public ui::Lasting<FriendRequestTracker> {
 public:
  static constexpr std::string_view ObjectName = "FriendRequestTracker";

  base::Event<int> Changed;
  int PendingCount() const { return static_cast<int>(_pending.size()); }
  bool IsFriend(const std::string& userId) const { return _friends.contains(userId); }

  void Created() override;

 private:
  void Announce();
  void AnnounceUnread() const;

  std::set<std::string> _friends, _pending, _unread;
};

}  // namespace features
