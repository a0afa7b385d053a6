#include "match/orchestration/tower_defence/cosmetic_correction.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/objects/world.h"
#include "match/companions/boats/boat_manager.h"
#include "match/companions/mascots/ridoz_manager.h"

namespace match {
namespace {

Sequence CorrectInNextFrame(const MatchSession* match) {
  co_await engine::NextFrame();
  auto* mascots = match->orchestrator.world().Find<RidozManager>();
  auto* boats = match->orchestrator.world().Find<BoatManager>();
  base::LogInfo(
      base::Format("[GM.CosmeticCorrection] Frame 1 — LocalRidozId='{0}', LocalBoatId='{1}', ridozMgr={2}, boatMgr={3}",
                   match->LocalRidozId, match->LocalBoatId, mascots != nullptr, boats != nullptr));
  if (mascots && !match->LocalRidozId.empty()) mascots->SwapLocalRidoz(match->LocalRidozId);
  if (boats && !match->LocalBoatId.empty()) boats->SwapLocalBoat(match->LocalBoatId);
}

}  // namespace

void CorrectLocalCosmeticsDelayed(MatchSession& match) { match.orchestrator.Start(CorrectInNextFrame(&match)); }

}  // namespace match
