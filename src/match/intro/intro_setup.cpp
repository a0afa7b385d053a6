/*
 * Registers the components that the opening of a match uses, in one call.
 */
#include "match/intro/intro_setup.h"

#include "match/intro/game_intro_controller.h"
#include "match/intro/going_to_game_panel.h"
#include "match/versus/intro_versus_view.h"

namespace match {

void RegisterIntro() { engine::Register<GameIntroController, IntroVersusView, GoingToGamePanel>(); }

}  // namespace match
