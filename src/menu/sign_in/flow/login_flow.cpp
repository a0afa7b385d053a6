/*
 * Sets up the sign-in flow by adding its components to the panel's object and then joining the
 * parts to the flow.
 */
#include "menu/sign_in/flow/login_flow.h"

#include "menu/sign_in/flow/account_pages.h"
#include "menu/sign_in/flow/code_page.h"
#include "menu/sign_in/flow/guest_pages.h"
#include "menu/sign_in/flow/upgrade_pages.h"
#include "menu/sign_in/login_flow_panel.h"

namespace menu {

LoginFlow::LoginFlow(LoginFlowPanel& owner, bool overlay)
    : panel(owner),
      isOverlay(overlay),
      view(owner.object().GetOrAdd<LoginFlowView>()),
      pages(owner.object().Add<LoginPages>()),
      form(owner.object().Add<LoginForm>()),
      account(owner.object().Add<AccountPages>()),
      code(owner.object().Add<CodePage>()),
      guest(owner.object().Add<GuestPages>()),
      pseudo(owner.object().Add<PseudoPage>()),
      upgrade(owner.object().Add<UpgradePages>()) {
  // Joining waits until every reference above is bound, because a part's Wire reaches the view and
  // the other parts through the flow.
  for (LoginFlowPart* part : owner.object().AllInChildren<LoginFlowPart>(engine::Inactive::Include)) part->Join(*this);
}

}  // namespace menu
