/*
 * Opens the sign-in scene on a page given by name. A helper object waits until the login panel
 * stands on its welcome or login page, then jumps to the page asked for. Names for windows and
 * panels outside the login flow are handled one by one; the rest are read as values of Page.
 */
#include "app/benches/pages.h"

#include "engine/assets/values.h"
#include "engine/objects/world.h"
#include "menu/sign_in/connection_controller.h"
#include "menu/sign_in/flow/code_page.h"
#include "menu/sign_in/login_flow_panel.h"
#include "menu/sign_in/terms_window.h"
#include "net/account/account_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"

namespace app {
namespace {

using menu::LoginFlowPanel, menu::Page;

void ShowPage(menu::LoginFlow& flow, Page page) {
  // These pages are opened through the panel's own entry points, so they return before the sample
  // address and name are filled in.
  if (page == Page::Upgrade) return LoginFlowPanel::OpenGuestUpgrade();
  if (page == Page::Crowned || page == Page::CrownWait)
    return LoginFlowPanel::ShowStarterGold(page == Page::CrownWait, 500, 500);
  flow.code.Expect(menu::CodeMode::Signup, "mirabelle@example.org");
  SetText(flow.view.resetInfoText, ui::Loc::T("code.authpanel.un_code_a_ete_envoye_a_n_0", flow.pendingEmail));
  SetText(flow.view.guestNameText, "GUEST271828");
  flow.pages.Show(page);
}

void Show(engine::World& world, const std::string& name) {
  LoginFlowPanel& panel = *world.Find<LoginFlowPanel>();
  auto& scene = *world.Find<menu::ConnectionController>();
  Page page = Page::Welcome;
  if (name == "Terms") {
    menu::TermsWindow::Show(true, false, {});
  } else if (name == "Update") {
    // Raises the result of a version check directly, so no server has to refuse the version.
    net::NetworkManager::Instance().account.OnVersionCheckResult.Raise(false, "0.7.0");
  } else if (name == "Older" || name == "Name") {
    // The flow's panel is hidden first, so that the scene's older panels aren't covered by it.
    SetActive(panel, false);
    SetActive(name == "Older" ? engine::Part(scene.authPanel) : scene.usernamePanel, true);
  } else {
    engine::ReadValue(base::typeOf<Page>, &page, name);
    ShowPage(panel.Flow(), page);
  }
}

struct Usher : engine::Component {
  engine::Sequence ShowWhenAsked(std::string name) {
    // Looks the panel up again on each check, because the scene may not have it yet.
    co_await engine::Until([this] {
      auto* panel = world().Find<LoginFlowPanel>();
      return panel && (panel->Flow().pages.IsOn(Page::Welcome) || panel->Flow().pages.IsOn(Page::Login));
    });
    Show(world(), name);
  }
};

}  // namespace

void ShowSignIn(engine::World& world, const std::string& page) {
  world.scenes().Load("SceneConnection");
  engine::Object& object = world.Create("Usher");
  object.SurviveScenes();
  Usher& usher = object.Add<Usher>();
  usher.Start(usher.ShowWhenAsked(page));
}

}  // namespace app
