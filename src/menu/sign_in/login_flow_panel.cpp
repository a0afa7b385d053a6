/*
 * Creates the sign-in panel, either inside the connection scene or as an overlay above the menus,
 * and passes calls on to the parts of its LoginFlow. Create spawns the layout and calls Init,
 * which builds the flow and connects the buttons; the other methods rely on that flow being there.
 * The overlay flag decides the rest: an overlay can be closed and survives a change of scene,
 * while the panel in the scene has a title and figures that follow the current page.
 */
#include "menu/sign_in/login_flow_panel.h"

#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "menu/shell/destinations.h"
#include "menu/sign_in/flow/account_pages.h"
#include "menu/sign_in/flow/code_page.h"
#include "menu/sign_in/flow/guest_pages.h"
#include "menu/sign_in/flow/upgrade_pages.h"
#include "menu/sign_in/motion/title_tween.h"
#include "net/network_manager.h"

namespace menu {
namespace {

using engine::Template;

// Reads the view from the layout's prototype, so that skin and font can be lent out without any
// panel being spawned.
const LoginFlowView* DesktopView() {
  Ref<Template> layout = engine::Load<Template>(LoginFlowPanel::PrefabPath);
  return layout ? layout->Prototype()->Get<LoginFlowView>() : nullptr;
}

}  // namespace

// Both are defined here because the header only declares LoginFlow, and the unique_ptr needs the
// complete type to destroy it.
LoginFlowPanel::LoginFlowPanel() = default;
LoginFlowPanel::~LoginFlowPanel() = default;

bool LoginFlowPanel::IsAvailable() { return DesktopView(); }
const ui::GoldButtonSkin* LoginFlowPanel::GoldButton() { return DesktopView() ? &DesktopView()->goldButton : nullptr; }
Ref<engine::Font> LoginFlowPanel::DisplayFont() { return DesktopView() ? DesktopView()->displayFont : nullptr; }

// --- creation ---

LoginFlowPanel* LoginFlowPanel::CreateInScene(engine::Part canvas) { return Create(canvas, false); }

LoginFlowPanel* LoginFlowPanel::OpenOverlay() {
  // An overlay that is already open is returned as it is, so a second call doesn't stack another
  // one on top.
  if (_overlay || !IsAvailable()) return Overlay();
  engine::Object* canvas = engine::Spawn("UI/LoginFlowOverlay");
  if (canvas) canvas->SurviveScenes();
  _overlay = Create(canvas, true);
  return Overlay();
}

LoginFlowPanel* LoginFlowPanel::Create(engine::Part canvas, bool overlay) {
  Ref<Template> layout = engine::LoadForDevice<Template>(PrefabPath);
  if (!layout || !canvas) return nullptr;
  auto& panel = engine::Spawn(layout, canvas)->Add<LoginFlowPanel>();
  panel.Init(overlay);
  return &panel;
}

void LoginFlowPanel::Init(bool overlay) {
  _flow = std::make_unique<LoginFlow>(*this, overlay);
  const LoginFlowView& view = _flow->view;
  SetActive(view.dimBackground, overlay);
  for (auto later : {view.upgradeLaterButton, view.crownedLaterButton, view.crownWaitLaterButton})
    WhenClicked(later, *this, &LoginFlowPanel::Close);
  WhenClicked(view.crownedShopButton, *this, &LoginFlowPanel::OpenShop);
  WhenClicked(view.troubleRetryButton, *this, [this] { OnRetry.Raise(); });
  WhenClicked(view.troubleLoginLink, *this, [this] {
    net::NetworkManager::Instance().Disconnect();
    // ShowFirst clears the history, so Back can't return to the trouble page.
    _flow->pages.ShowFirst(Page::Login, Direction::Backward);
  });
  if (overlay) return;
  auto& title = object().Add<TitleTween>();
  title.FindTitle(view.titleSmallScale, view.titleSmallRise);
  engine::Ref<engine::Object> figures = world().FindObject("BesideTheWelcome");
  WhileAlive(_flow->pages.entered, [&title, figures](Page page) {
    title.TweenTitle(page == Page::Welcome);
    SetActive(figures, page == Page::Welcome);
  });
}

// --- over the menus ---

void LoginFlowPanel::OpenGuestUpgrade() {
  if (LoginFlowPanel* panel = OpenOverlay()) panel->_flow->upgrade.Open();
}

void LoginFlowPanel::ShowStarterGold(bool isGuest, int starterGold, int offer) {
  // A guest is shown the offer, anybody else the gold received: a guest with 0 gold and an offer
  // of 100 sees 100. Below 1 no overlay is opened.
  int amount = isGuest ? offer : starterGold;
  if (amount < 1) return;
  if (LoginFlowPanel* panel = OpenOverlay()) panel->_flow->upgrade.ShowStarterGold(isGuest, amount);
}

void LoginFlowPanel::Close() {
  // The parent is the canvas that OpenOverlay spawned for this panel, so it has to go too. In the
  // connection scene this does nothing.
  if (_flow->isOverlay) engine::Destroy(object().Parent() ? object().Parent() : &object());
}

// In the connection scene Escape means going back, so it counts only while the back button is
// active.
bool LoginFlowPanel::CanCloseOnEscape() const { return _flow->isOverlay || IsActive(_flow->view.backButton); }

void LoginFlowPanel::CloseOnEscape() {
  if (!_flow->isOverlay) return _flow->pages.Back();
  // While an answer is awaited Escape does nothing, so the form isn't destroyed under the request.
  if (!_flow->form.IsBusy()) Close();
}

void LoginFlowPanel::OpenShop() {
  Close();
  Destinations::Open(Destination::Shop);
}

// --- in the connection scene ---

void LoginFlowPanel::BeginConnectionFlow() { _flow->account.BeginConnectionFlow(); }
void LoginFlowPanel::ShowLoading(const std::string& message) { _flow->pages.ShowLoading(message); }
void LoginFlowPanel::ShowPseudo() { _flow->pseudo.Show(); }
void LoginFlowPanel::ShowTrouble() { _flow->pages.ShowFirst(Page::Trouble); }
bool LoginFlowPanel::IsInTrouble() const { return _flow->pages.IsOn(Page::Trouble); }

}  // namespace menu
