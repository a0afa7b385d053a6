/*
 * Connects the tournament feature to the engine and the menu. Registration makes the view types
 * known to the engine and gives the menu two ways in: a destination that opens the page, and a
 * hook by which the lobby can show one tournament by its id. The second function then brings the
 * feature's shared objects into use.
 */
#include "features/features_setup.h"

#include "features/tournaments/caster_overlay.h"
#include "features/tournaments/page/tournament_views.h"
#include "features/tournaments/registration.h"
#include "features/tournaments/tournament_match_notifier.h"
#include "features/tournaments/tournament_panel.h"
#include "features/tournaments/tournament_reward_popup.h"
#include "menu/lobby/surroundings.h"
#include "menu/shell/destinations.h"

namespace features {

void RegisterTournaments() {
  using engine::Register;
  Register<TournamentPageView, TournamentStatusView, TournamentCardView, TournamentFactView, TournamentRewardRowView,
           TournamentRewardItemView, TournamentCosmeticTileView, TournamentBracketColumnView, TournamentBracketLines,
           TournamentMatchView, TournamentTableRowView, TournamentLiveCardView, TournamentPlayerRowView,
           TournamentPodiumView>();
  Register<TournamentPasswordPopupView, TournamentRewardView, TournamentMatchPopupView, PlainMatchAlertView,
           CasterToolbarView>();
  menu::Destinations::Fill(menu::Destination::Tournaments,
                           {.open = &TournamentPanel::TryShow, .isOpen = &TournamentPanel::IsOpenNow});
  // The panel is fetched when the hook is called, so registering does not touch it.
  menu::LobbySurroundings::showTournament = [](const std::string& id) {
    TournamentPanel::Instance().ShowTournament(id);
  };
}

void FollowTournaments() {
  // The results are dropped, as these calls are made for the effect of Instance() itself.
  TournamentPanel::Instance();
  TournamentMatchNotifier::Instance();
  CasterOverlay::Instance();
}

}  // namespace features
