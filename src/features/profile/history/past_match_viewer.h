#pragma once
// Plays a match of the history again from its recorded turns, and shows it on the board or as a report.

#include "features/profile/history/past_match.h"
#include "features/profile/shown_player.h"

namespace net {
struct ReplayPayload;
}

namespace features {

struct PastMatchViewer {
  const net::MatchHistoryEntry& entry;
  const ShownPlayer& player;
  OpponentLooks::Worn opponent;

  void Replay(const net::ReplayPayload& payload) const;
  void Report(const net::ReplayPayload& payload) const;
  static void TellUnavailable(bool isTooOld = false);
};

}  // namespace features
