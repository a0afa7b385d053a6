/*
 * Creates the exit menu from its prefab, fills it for the player's account and sets its panel
 * under the button that called it. Toggle is the way in: it closes a menu that is open, or spawns
 * one and hands both actions to Open. A choice goes through Choose, which closes the menu before
 * it acts.
 */
#include "menu/shell/bars/exit_menu.h"

#include "account/cognito_auth_service.h"
#include "engine/assets/template.h"
#include "engine/assets/theme.h"
#include "engine/graphics/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "menu/shell/navigation/menu_onboarding_chrome.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/style/gold_button_style.h"

namespace menu {

using ui::Loc;

void ExitMenu::Toggle(Part anchor, Action onLogout, Action onQuit) {
  if (_open) return _open->Close();
  Ref<engine::Template> source = engine::LoadForDevice<engine::Template>(PrefabPath);
  engine::Canvas* canvas = CanvasOf(anchor);
  Object* made = source && anchor ? Spawn(source, canvas ? &canvas->Root() : nullptr) : nullptr;
  // Stays empty if the prefab, the anchor or the component on the prefab is missing; all three
  // cases end in the same log entry.
  _open = made ? made->Get<ExitMenu>() : nullptr;
  if (!_open)
    return base::LogError("[ExitMenu] Prefab Resources/UI/ExitMenu introuvable : menu de sortie indisponible.");
  _open->Open(*anchor.Get(), std::move(onLogout), std::move(onQuit));
  MenuOnboardingChrome::RaiseAbove(made);
}

void ExitMenu::Open(Object& anchor, Action onLogout, Action onQuit) {
  ui::GoldButtonStyle::Stretch(transform());
  SetText(logoutTitle, account::CognitoAuthService::IsAuthenticated()
                           ? Loc::TOr("code.exitmenu.se_deconnecter", "Se déconnecter")
                           : Loc::T("login.sign_in"));
  SetText(logoutHint, Loc::TOr("code.exitmenu.se_deconnecter_hint", "Retour à l'écran de connexion"));
  SetText(quitTitle, Loc::TOr("code.exitmenu.quitter_le_jeu", "Quitter le jeu"));
  SetText(quitHint, Loc::TOr("code.exitmenu.quitter_le_jeu_hint", "Ferme Quenvale"));
  // Comes after the usual hint because it overwrites it with the warning.
  if (account::CognitoAuthService::IsLostOnExit()) {
    SetText(quitHint, Loc::TOr("account.lost_on_exit", "En quittant, tu perds ta progression."));
    SetColor(quitHint, engine::ThemeColor("alert"));
  }
  WhenClicked(blocker, *this, &ExitMenu::Close);
  WhenClicked(logoutButton, *this, [this, onLogout] { Choose(onLogout); });
  WhenClicked(quitButton, *this, [this, onQuit] { Choose(onQuit); });
  if (!panel) return;
  Place(anchor);
  // The button is held by reference and tested, as it may be gone before the menu is.
  WhileAlive(engine::ScreenChanged(), [this, button = Ref<Object>(&anchor)] {
    if (button) Place(*button);
  });
  Start(ui::RealTween(0.14f, [box = Ref<Group>(GroupOf(*panel))](float t) {
    // Fast at first, then slowing: at t = 0.5 it gives 0.75, hence a scale of 0.985.
    float eased = 1 - (1 - t) * (1 - t);
    SetAlpha(box, eased);
    SetScale(box, 0.94f + 0.06f * eased);
  }));
}

void ExitMenu::Place(Object& anchor) {
  // The button's rectangle is read next, so pending layout changes must be settled first.
  engine::RebuildLayouts(world());
  Rect button = anchor.transform().Rect();
  Vec2 corner = LocalToLocal(anchor, {button.Right(), button.y}, object());
  Vec2 centre = LocalToLocal(anchor, button.Center(), object());
  // Keeps the panel's right edge at least 30 beyond the button's centre, to leave room for the
  // notch. With the centre at 400 and the corner at 420, the edge is 430 and the notch sits at
  // -30.
  float right = std::max(corner.x, centre.x + 30);
  panel->transform().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  panel->transform().SetPivot({1, 1});
  SetPosition(panel, {right, corner.y - gap});
  if (!notch) return;
  notch->transform().SetAnchors({1, 1}, {1, 1});
  notch->transform().SetPivot({0.5f, 0});
  // The notch stands on its lower edge, sunk by 3 so that no gap shows.
  SetPosition(notch, {centre.x - right, -3});
}

// The action is a copy, so it doesn't depend on the handler that goes with the closed menu. An
// empty one just closes.
void ExitMenu::Choose(Action action) {
  Close();
  if (action) action();
}

}  // namespace menu
