/*
 * Switches between full pages, popups and external surfaces, and keeps the history that leads back
 * through them. Opening a page or surface closes the popup, leaves what was on the screen and
 * pushes that onto `_history`; going back pops it again. `_currentPage` stays set beneath a
 * surface, so returning to it needs no transition. Popups stay out of the history and are tracked
 * by `_activePopup` alone. After each change the back strip, top bar and map-only objects are
 * brought in line with this state.
 */
#include "menu/shell/navigation/menu_navigator.h"

#include "engine/assets/template.h"
#include "menu/shell/card/profile_part.h"
#include "menu/shell/card/profile_plate_clearance.h"
#include "menu/shell/menu_slots.h"
#include "menu/shell/navigation/menu_onboarding_chrome.h"
#include "menu/shell/phone/mobile_menu_chrome.h"
#include "menu/shell/scene/menu_status.h"
#include "menu/shell/slug.h"
#include "ui/linters.h"
#include "ui/loc/localized_text.h"
#include "ui/settings/settings_panel.h"
#include "ui/sound/ui_sfx.h"

namespace menu {

using ui::Loc, ui::Sounds, ui::UiSfx;

static std::string TitleKey(const std::string& pageName) { return "menu.title." + Slug(pageName); }
static std::string TitleOf(const std::string& pageName) {
  return Loc::TOr(TitleKey(pageName), Loc::TOr(pageName, pageName));
}

// Looks into every template, inactive objects included. Popups are skipped because the back strip
// shows no title for them; a text under the page's own name is enough too.
std::vector<std::string> LintPageTitles() {
  std::vector<std::string> lines;
  for (const std::string& path : engine::TemplatePaths())
    if (auto file = engine::Load<engine::Template>(path))
      for (AuthoredPage* one : file->Prototype()->AllInChildren<AuthoredPage>(engine::Inactive::Include))
        if (!one->isPopup && !Loc::Has(TitleKey(one->page)) && !Loc::Has(one->page))
          lines.push_back(ui::FaultAt(one->object(), "its title wants the text \"" + TitleKey(one->page) + "\""));
  return lines;
}

void MenuNavigator::Created() {
  _instance = this;
  // The slots are filled before pages are collected, so that pages inside the spawned templates
  // are found as well.
  if (auto* slots = object().Get<MenuSlots>())
    for (Ref<Object> widget : slots->Fill()) mapOnlyObjects.push_back(widget);
  for (AuthoredPage* authored : object().AllInChildren<AuthoredPage>(engine::Inactive::Include))
    _pages.push_back({authored->page, authored->object(), authored->isPopup, authored->hideBackgroundTopBar});
  ArrangeChrome();
  // The navigator writes this text itself, and a localized text on the same object would compete
  // with it.
  if (pageNameText) engine::Remove(pageNameText->object().Get<ui::LocalizedText>());
  WhenClicked(backButton, *this, &MenuNavigator::GoBack);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &MenuNavigator::Rename);
  WhileAlive(ui::SettingsPanel::OnOpened, [](Object& window) { MenuOnboardingChrome::RaiseAbove(window); });
}

void MenuNavigator::ArrangeChrome() {
  MobileMenuChrome::Install(object());
  Object *bar = object().Find("TopbarParentSafeScreen"), *card = object().Find("ProfilePartMap");
  if (!card) return;
  // Puts the bar after the card: with the bar at 2 and the card at 5, the bar goes to 5 and the
  // card slips to 4.
  if (bar && bar->SiblingIndex() < card->SiblingIndex()) bar->SetSiblingIndex(card->SiblingIndex());
  card->GetOrAdd<ProfilePlateClearance>();
}

void MenuNavigator::Started() {
  // Loops over a copy, so the list may change while pages are hidden. The home page may be among
  // them, which is why it is shown only afterwards.
  for (const MenuPage& page : std::vector(_pages)) PageFades::HideNow(page.pageObject);
  _currentPage = homePage;
  SetActive(homePage, true);
  PageFades::SetOpacity(homePage, 1);
  Refresh();
}

// --- pages ---

const MenuPage* MenuNavigator::FindPage(std::string_view pageName) const {
  auto found = std::ranges::find(_pages, pageName, &MenuPage::pageName);
  return found == _pages.end() ? nullptr : &*found;
}

const MenuPage* MenuNavigator::CurrentRecord() const {
  auto found = std::ranges::find(_pages, _currentPage, &MenuPage::pageObject);
  // Without the null check, an empty `_currentPage` would match a record whose object has gone.
  return found == _pages.end() || !_currentPage ? nullptr : &*found;
}

// A known name gets the new object, a known object gets the new name, and anything else becomes a
// new record. The page is hidden unless it is the current one, whose title may just have changed.
void MenuNavigator::RegisterPage(std::string_view pageName, Ref<Object> pageObject, bool hideBackgroundTopBar) {
  if (pageName.empty() || !pageObject) return;
  auto known = std::ranges::find(_pages, pageName, &MenuPage::pageName);
  auto renamed = std::ranges::find(_pages, pageObject, &MenuPage::pageObject);
  if (known != _pages.end()) known->pageObject = pageObject;
  else if (renamed != _pages.end()) renamed->pageName = pageName;
  else _pages.push_back({std::string(pageName), pageObject, false, hideBackgroundTopBar});
  if (pageObject != _currentPage) PageFades::HideNow(pageObject);
  else UpdateBackStrip();
}

bool MenuNavigator::HasPage(std::string_view pageName) const {
  const MenuPage* page = FindPage(pageName);
  return page && page->pageObject;
}

bool MenuNavigator::IsPageActive(std::string_view pageName) const {
  // While a surface is active no page counts as active, though `CurrentPage` still returns the one
  // beneath.
  return !_activeSurface && HasPage(pageName) && FindPage(pageName)->pageObject == _currentPage;
}

void MenuNavigator::Open(std::string_view pageName, bool asRoot) {
  if (!HasPage(pageName)) return;
  const MenuPage& page = *FindPage(pageName);
  if (page.isPopup) OpenPopup(page.pageObject);
  else OpenFullPage(page.pageObject, asRoot);
}

void MenuNavigator::OpenFullPage(Ref<Object> page, bool asRoot) {
  if (page == _currentPage && !_activeSurface) {
    if (asRoot) ResetHistoryFor(page);
    return UpdateBackStrip();
  }
  ClosePopupImmediate();
  Entry previous = LeaveCurrent();
  if (asRoot) ResetHistoryFor(page);
  else if (previous.page || previous.surface) _history.push_back(previous);
  // Reached when a surface covered this very page: it is still current, so there is nothing to
  // fade.
  if (page == _currentPage) return Refresh();
  UiSfx::Replace(&Sounds::pageChange);
  SwitchTo(page);
}

// A root page gets the home page as its only way back; for the home page itself the history stays
// empty.
void MenuNavigator::ResetHistoryFor(Ref<Object> page) {
  _history.clear();
  if (homePage && page != homePage) _history.push_back({.page = homePage});
}

void MenuNavigator::SwitchTo(Ref<Object> page) {
  Ref<Object> outgoing = std::exchange(_currentPage, page);
  // `_currentPage` is already the new page here, because `Refresh` reads it.
  Refresh();
  _fades.Cross(outgoing, page, transitionDuration);
}

// --- popups ---

void MenuNavigator::OpenPopup(Ref<Object> popup) {
  if (popup != _activePopup) {
    ClosePopupImmediate();
    UiSfx::Replace(&Sounds::pageChange);
  }
  _activePopup = popup;
  _fades.FadePopup(popup, true, transitionDuration);
}

void MenuNavigator::ClosePopup() {
  if (!_activePopup) return;
  // `_activePopup` has to be null before `UpdateBackStrip`, which does nothing while a popup is
  // open.
  _fades.FadePopup(std::exchange(_activePopup, nullptr), false, transitionDuration);
  UpdateBackStrip();
}

void MenuNavigator::ClosePopupImmediate() {
  if (!_activePopup) return;
  // A fade still running could otherwise go on changing the popup after it is hidden.
  _fades.StopPopupFade();
  PageFades::HideNow(std::exchange(_activePopup, nullptr));
  UpdateBackStrip();
}

// --- surfaces ---

Ref<ExternalSurface> MenuNavigator::OpenExternalSurface(ExternalSurface surface) {
  // Surfaces that are neither active nor in the history are dropped here, on the next opening, and
  // not when they are left. The list keeps the others at their addresses, which the references
  // rely on.
  std::erase_if(_surfaces, [this](ExternalSurface& one) {
    return &one != _activeSurface.Get() && !std::ranges::count(_history, Ref(one), &Entry::surface);
  });
  Ref<ExternalSurface> kept = _surfaces.emplace_back(std::move(surface));
  EnterSurface(kept, true);
  return kept;
}

void MenuNavigator::EnterSurface(Ref<ExternalSurface> surface, bool pushCurrent) {
  ClosePopupImmediate();
  Entry previous = LeaveCurrent();
  // `OnExit` of the previous surface may open yet another one, whose clean-up drops this one while
  // it is neither active nor in the history.
  if (!surface) return Refresh();  // the one before took it along
  if (pushCurrent && (previous.page || previous.surface)) _history.push_back(previous);
  _activeSurface = surface;
  _surfaceLabel = surface->Label ? surface->Label() : "";
  UpdateBackStrip();
  // The state is complete before `OnEnter` runs, so it may set the label or navigate. The copy
  // keeps the function alive even if the surface is dropped meanwhile.
  if (auto enter = surface->OnEnter) enter();
}

MenuNavigator::Entry MenuNavigator::LeaveCurrent() {
  // Cleared before `OnExit` runs, so that navigating from there doesn't exit the same surface
  // twice.
  Ref<ExternalSurface> surface = std::exchange(_activeSurface, nullptr);
  if (!surface) return {.page = _currentPage};
  _surfaceLabel.clear();
  if (auto exit = surface->OnExit) exit();
  return {.surface = surface};
}

void MenuNavigator::SetExternalLabel(std::string_view label) {
  if (!_activeSurface) return;
  _surfaceLabel = label;
  SetText(pageNameText, label);
}

// --- back ---

bool MenuNavigator::TryGoBack() {
  if (MenuStatus::IsDrafting()) return false;  // its screen lies over all pages
  if (BackHandlers.Ask()) return UiSfx::Replace(&Sounds::uiBack), true;
  if (!CanGoBack()) return false;
  GoBack();
  return true;
}

// One step back goes to the first taker: a handler, the popup, the surface's own `OnBack`, then
// the history.
void MenuNavigator::GoBack() {
  if (BackHandlers.Ask()) return UiSfx::Replace(&Sounds::uiBack);
  if (CanGoBack()) UiSfx::Replace(&Sounds::uiBack);
  if (_activePopup) return ClosePopup();
  if (auto back = _activeSurface ? _activeSurface->OnBack : nullptr; back && back()) return;
  LeaveCurrent();
  PopHistory();
}

// With the history [home, shop, S] and S passing through, S and shop are both popped: `OnEnter` of
// S runs, but shop is what becomes current. An empty history yields an empty entry, which only
// refreshes.
void MenuNavigator::PopHistory() {
  auto pop = [this] {
    Entry top = _history.empty() ? Entry{} : _history.back();
    if (!_history.empty()) _history.pop_back();
    return top;
  };
  Entry entry = pop();
  std::function<void()> passThrough;
  if (entry.surface && entry.surface->PassThroughOnBack) {
    passThrough = entry.surface->OnEnter;
    entry = pop();
  }
  if (entry.surface) EnterSurface(entry.surface, false);
  if (passThrough) passThrough();
  if (entry.surface) return;
  if (entry.page && entry.page != _currentPage) SwitchTo(entry.page);
  else Refresh();
}

// --- what surrounds the pages ---

void MenuNavigator::Refresh() {
  UpdateBackStrip();
  const MenuPage* page = CurrentRecord();
  if (topbar) topbar->SetBackgroundVisible(!page || !page->hideBackgroundTopBar);
  ApplyMapOnlyVisibility();
}

void MenuNavigator::UpdateBackStrip() {
  if (_activePopup) return;
  // A page other than home counts as away only if there is history to return to.
  bool isAway = _activeSurface || (_currentPage != homePage && !_history.empty());
  SetActive(retourPanel, isAway);
  if (topbar) topbar->SetPageMode(isAway);
  if (!isAway) return;
  const MenuPage* page = CurrentRecord();
  // `LeaveCurrent` clears the label, so an unregistered page gets an empty title.
  if (_activeSurface || !page) SetText(pageNameText, _surfaceLabel);
  else SetText(pageNameText, TitleOf(page->pageName));
}

void MenuNavigator::Rename() {
  if (_activeSurface && _activeSurface->Label) _surfaceLabel = _activeSurface->Label();
  UpdateBackStrip();
}

void MenuNavigator::AddMapOnlyObject(Ref<Object> object) {
  if (!object || std::ranges::count(mapOnlyObjects, object)) return;
  mapOnlyObjects.push_back(object);
  ApplyMapOnlyVisibility();
}

void MenuNavigator::ApplyMapOnlyVisibility() {
  // Under a surface these objects stay as they are; the `Refresh` on returning to a page catches
  // up.
  if (_activeSurface) return;
  bool isHome = !_currentPage || _currentPage == homePage;
  for (Ref<Object> one : std::vector(mapOnlyObjects)) SetActive(one, isHome);
}

Object* MenuNavigator::SharedProfile() const {
  auto found = std::ranges::find_if(mapOnlyObjects, [](Ref<Object> one) { return one && one->Get<ProfilePart>(); });
  return found == mapOnlyObjects.end() ? nullptr : found->Get();
}

}  // namespace menu
