#pragma once
// How many things wait for the player. Whoever keeps count says so whenever it changes, and all pips follow:
//
//   PipCounts::Publish(PipSource::ClaimableQuests, 2);

#include "base/descriptor.h"
#include "base/event.h"

namespace ui {

enum class PipSource {
  Manual,
  PuzzleNotifications,
  ClaimableQuests,
  FriendRequests,
  UnreadFriends,
  NewAvatars,
  NewThroneItems
};
ENUM(PipSource, Manual, PuzzleNotifications, ClaimableQuests, FriendRequests, UnreadFriends, NewAvatars, NewThroneItems)

struct PipCounts {
  static void Publish(PipSource source, int count);
  static int Of(PipSource source);  // 0 until somebody has said
  static base::Event<int>& Changed(PipSource source);
};

}  // namespace ui
