/*
 * Connects the owned features with the rest of the program: it registers their components and
 * gives the lobby and the rarity popup one function that starts a showcase with its appearance.
 */
#include "features/features_setup.h"

#include "features/owned/new_throne_item_tracker.h"
#include "features/owned/prize.h"
#include "features/owned/purchase/purchase_popups.h"
#include "features/owned/showcase/cosmetic_showcase.h"
#include "features/owned/showcase/king_splash_viewer.h"
#include "menu/lobby/surroundings.h"
#include "ui/identity/rarity_unlock_popup.h"

namespace features {
namespace {

void ShowOff(engine::SkeletonGraphic& graphic, const std::string& idle) { CosmeticShowcase::Play(graphic, idle, true); }

}  // namespace

void RegisterOwned() {
  engine::Register<KingSplashThumb, KingSplashViewer, PrizeCard, PurchaseConfirmPopup, PurchaseSuccessPopup>();
  menu::LobbySurroundings::showOff = &ShowOff;
  // Static, so the connection outlives this call and a second call doesn't connect again.
  [[maybe_unused]] static base::Connection once = ui::RarityUnlockPopup::OnSkeletonShown().Connect(&ShowOff);
}

void TrackNewThroneItems() { NewThroneItemTracker::Instance(); }

}  // namespace features
