/*
 * Reports a secret when a count of clicks hits its number exactly, so clicking on past it doesn't
 * report again. Exhibits get their count from the caller, while a peephole keeps its own.
 */
#include "features/achievements/secret_deeds.h"

#include "content/catalogues.h"
#include "net/network_manager.h"
#include "net/social/profile_channel.h"

namespace features {
namespace {

constexpr int clicksToTickle = 10, clicksToPolish = 50, knocksOnHull = 7, clicksToPeek = 5;

void ReportSecret(const std::string& id) { net::NetworkManager::Instance().profiles.ReportClientAchievement(id); }

}  // namespace

void NoteExhibitClicks(const engine::SkeletonGraphic& exhibit, int clicks) {
  // Whatever isn't found among the boats takes the other two secrets, at 10 and 50 clicks.
  bool isBoat = content::Get().boats.FindBySkeleton(exhibit.skeleton->Path());
  if (isBoat && clicks == knocksOnHull) ReportSecret("SECRET_STOWAWAY");
  if (!isBoat && clicks == clicksToTickle) ReportSecret("SECRET_TICKLE");
  if (!isBoat && clicks == clicksToPolish) ReportSecret("SECRET_GOLDEN_RIDOZ");
}

void SecretPeephole::PointerClick(engine::PointerEvent&) {
  if (++_clicks == clicksToPeek) ReportSecret("SECRET_PEEK");
}

}  // namespace features
