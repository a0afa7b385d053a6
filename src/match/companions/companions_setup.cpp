/*
 * Makes the component types of mascots, emote wheel and boats known to the engine in one call, and
 * keeps no state of its own.
 */
#include "match/companions/companions_setup.h"

#include "match/companions/boats/boat_king_anchors.h"
#include "match/companions/boats/boat_manager.h"
#include "match/companions/mascots/emote_attachment_controller.h"
#include "match/companions/mascots/ridoz_manager.h"
#include "match/companions/mascots/versus_mascots.h"
#include "match/companions/wheel/emote_wheel_surface.h"
#include "match/companions/wheel/emote_wheel_tilt_vertex.h"
#include "match/companions/wheel/emote_wheel_view.h"
#include "match/companions/wheel/ridoz_emote_panel.h"

namespace match {

void RegisterCompanions() {
  engine::Register<RidozManager, EnvironmentRidozZone, EmoteAttachmentController, VersusMascotStand, ViewBoardButton>();
  engine::Register<RidozEmotePanel, EmoteWheelView, EmoteWheelPalette, EmoteWheelTiltVertex, EmoteWheelSurface>();
  // BoatClickInteraction is not listed: Boat adds it in code and configures it there, as it needs
  // a skeleton and a callback.
  engine::Register<BoatManager, BoatKingAnchors>();
}

}  // namespace match
