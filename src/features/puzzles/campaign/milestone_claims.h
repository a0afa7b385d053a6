#pragma once
// Claims what the server's campaigns give for their milestones, one at a time, and fetches what that brought.

#include "net/wire/puzzle_records.h"

namespace features {

class MilestoneClaims {
 public:
  void Claim(const net::PuzzleCampaignInfo& campaign, int stars);  // if that waits for it
  // Given or refused, the milestone waits no longer.
  void Settle(net::PuzzleCampaignInfo& campaign, const net::PuzzleMilestoneClaimed& answer);
  bool IsUnderWay() const { return _isUnderWay; }
  void Forget() { _isUnderWay = false; }  // an answer that never came holds up no other claim

 private:
  bool _isUnderWay = false;
};

}  // namespace features
