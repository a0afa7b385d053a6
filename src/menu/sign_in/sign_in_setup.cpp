/*
 * Makes the sign-in components known to the engine and connects the settings panel to the guest
 * upgrade and the legal pages.
 */
#include "menu/menu_setup.h"

#include "menu/sign_in/connection_controller.h"
#include "menu/sign_in/first_match_offer.h"
#include "menu/sign_in/flow/login_flow.h"
#include "menu/sign_in/forms/fields.h"
#include "menu/sign_in/login_flow_panel.h"
#include "menu/sign_in/motion/login_rise.h"
#include "menu/sign_in/motion/title_tween.h"
#include "menu/sign_in/terms_window.h"
#include "ui/settings/settings_panel.h"

namespace menu {

void RegisterSignIn() {
  engine::Register<AuthPanel, Bareheaded, ConnectionController, FirstMatchOffer, KeyboardCursor, LoginCrownDrop,
                   LoginFlowView, LoginRise, TermsWindowView, TitleAnimController, UsernamePanel>();
  // The whole struct is assigned, so a link that is not named here falls back to its default and
  // loses what was set before.
  ui::SettingsPanel::Links = {.openGuestUpgrade = &LoginFlowPanel::OpenGuestUpgrade,
                              .openTerms = [] { LegalLinks::Open(LegalDoc::Terms); },
                              .openNotice = [] { LegalLinks::Open(LegalDoc::Notice); }};
}

}  // namespace menu
