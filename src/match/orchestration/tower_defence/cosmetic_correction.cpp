/*
 * Waits for the next frame, then raises the event for the local mascot and boat and logs their
 * ids.
 */
#include "match/orchestration/tower_defence/cosmetic_correction.h"

#include "base/log.h"
#include "base/text.h"

namespace match {
namespace {

// The ids are read after the wait, so the session must still exist by then.
Sequence CorrectInNextFrame(const MatchSession* match) {
  co_await engine::NextFrame();
  MatchSession::CompanionsThere there;
  match->OnLocalCompanionsKnown.Raise(there);
  base::LogInfo(
      base::Format("[GM.CosmeticCorrection] Frame 1 — LocalRidozId='{0}', LocalBoatId='{1}', ridozMgr={2}, boatMgr={3}",
                   match->LocalRidozId, match->LocalBoatId, there.mascots, there.boats));
}

}  // namespace

void CorrectLocalCosmeticsDelayed(MatchSession& match) { match.orchestrator.Start(CorrectInNextFrame(&match)); }

}  // namespace match
