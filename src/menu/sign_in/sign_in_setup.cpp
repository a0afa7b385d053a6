#include "menu/sign_in/sign_in_setup.h"

#include "menu/sign_in/connection_controller.h"
#include "menu/sign_in/first_match_offer.h"
#include "menu/sign_in/forms/keyboard_cursor.h"
#include "menu/sign_in/legal_links.h"
#include "menu/sign_in/login_flow_panel.h"
#include "menu/sign_in/login_flow_view.h"
#include "menu/sign_in/motion/bareheaded.h"
#include "menu/sign_in/motion/login_crown_drop.h"
#include "menu/sign_in/motion/login_rise.h"
#include "menu/sign_in/motion/title_anim_controller.h"
#include "menu/sign_in/terms_window_view.h"
#include "ui/settings/settings_panel.h"

namespace menu {

void RegisterSignIn() {
  engine::Register<AuthPanel, Bareheaded, ConnectionController, FirstMatchOffer, KeyboardCursor, LoginCrownDrop,
                   LoginFlowView, LoginRise, TermsWindowView, TitleAnimController, UsernamePanel>();
  ui::SettingsPanel::Links = {.openGuestUpgrade = &LoginFlowPanel::OpenGuestUpgrade,
                              .openTerms = [] { LegalLinks::Open(LegalDoc::Terms); },
                              .openNotice = [] { LegalLinks::Open(LegalDoc::Notice); }};
}

}  // namespace menu
