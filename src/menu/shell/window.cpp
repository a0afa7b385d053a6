/*
 * Builds a window from its template when it is first opened, then shows it either as a page of the
 * MenuNavigator or as an object that is switched on and off. OpenAs and Close call the hooks
 * Opened and Closed. _wasShown keeps the state the hooks were last told of, so that Late notices
 * when the navigator has changed a page by itself.
 */
#include "menu/shell/window.h"

#include "base/log.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/navigation/menu_page_layout.h"
#include "ui/sound/sound_manager.h"

namespace menu {

using ui::SoundManager, ui::Sounds;

bool AnyWindow::Build(const content::Layouts& look) {
  // Once the root has been destroyed, the next opening gets past this line and builds a new view.
  if (_root) return true;
  _root = look ? engine::Spawn(look.ForDevice(), object()) : nullptr;
  if (!_root) return base::LogError(base::Format("[{0}] Its screen names no window template.", object().Name())), false;
  _isPage = !_pageName.empty() && MenuPageLayout::TryMount(_root, _pageName);
  _wasShown = false;
  WhileAlive(
      world().scenes().loaded, [this](const std::string& scene, auto) { OnSceneLoaded(scene); }, "scene");
  TakeView(*_root);
  Built();
  if (!_isPage) _root->SetActive(false);
  return true;
}

bool AnyWindow::OpenAs(const content::Layouts& look, std::string_view pageName) {
  _pageName = pageName;
  if (!Build(look)) return false;
  bool wasShown = IsShown();
  // Set before the page opens, so that Late doesn't take this opening for a way back and call
  // CameBack as well.
  _wasShown = true;
  if (_isPage) {
    MenuNavigator::Instance()->OpenPage(_pageName);
  } else if (!wasShown) {
    if (!_isSilent) SoundManager::Sfx(&Sounds::windowOpen);
    _root->SetActive(true);
  }
  if (!wasShown) Opened();
  return true;
}

bool AnyWindow::IsShown() const {
  if (!_isPage) return IsActive(_root);
  return _root && MenuNavigator::Instance() && MenuNavigator::Instance()->IsPageActive(_pageName);
}

void AnyWindow::Close() {
  MenuNavigator* navigator = MenuNavigator::Instance();
  if (IsShown()) {
    // Cleared before the page goes, or Late would call Closed a second time.
    _wasShown = false;
    Closed();
    if (_isPage) return navigator->GoBack();
    if (!_isSilent) SoundManager::Sfx(&Sounds::windowClose);
    _root->SetActive(false);
  }
  // Steps back from the profile only if that is still the active surface. The field is cleared
  // first, so another Close finds nothing to leave.
  if (!_profile || !navigator || navigator->ActiveSurface() != _profile.Get()) return;
  _profile = nullptr;
  navigator->GoBack();
}

// A window of another scene would stay one in the menu.
void AnyWindow::OnSceneLoaded(const std::string& scene) {
  Close();
  if (!_isPage && (_goesWithScene || (!_pageName.empty() && scene == "MainMenu"))) Destroy(_root);
}

// Pages also come and go by the menu's history.
void AnyWindow::Late() {
  if (!_isPage || !_root || IsShown() == _wasShown) return;
  _wasShown = !_wasShown;
  _wasShown ? CameBack() : Closed();
}

}  // namespace menu
