#pragma once
// The pages of the main menu and the way back through them. The map is the home page; a full page takes its place, a
// popup lies over it, and a surface stands for a window that somebody else runs.
//
//   if (MenuNavigator* navigator = MenuNavigator::Instance()) navigator->OpenPage("Collection");

#include <list>

#include "menu/shell/bars/topbar_controller.h"
#include "menu/shell/navigation/back_handlers.h"
#include "menu/shell/navigation/page_fades.h"
#include "ui/escape/escape_router.h"

namespace menu {

struct MenuPage {
  std::string pageName;  // its title is the text "menu.title." + its slug, or that whose key it is, or the name itself
  Ref<Object> pageObject;
  bool isPopup = false, hideBackgroundTopBar = false;
};

// Makes its object a page, if it is on the menu's canvas from the start: <rect page="Boutique" group="yes">.
struct AuthoredPage : Component {
  static constexpr std::string_view attribute = "page";
  std::string page;
  bool isPopup = false, hideBackgroundTopBar = false;
  FIELDS(AuthoredPage, page, isPopup, hideBackgroundTopBar)
};

std::vector<std::string> LintPageTitles();  // for `--lint`: authored pages without one

// Each of its functions may be absent.
struct ExternalSurface : base::Tracked {
  std::function<std::string()> Label;
  std::function<void()> OnEnter, OnExit;
  std::function<bool()> OnBack;  // true: it went back by itself and stays
  bool PassThroughOnBack = false;  // on the way back only `OnEnter` runs, and the entry below it takes over
};

class MenuNavigator : public Component, public ui::BackNavigation {
 public:
  static constexpr int stepOrder = -20;  // before those who open pages in their first frame
  Ref<Object> homePage, retourPanel;
  Ref<Button> backButton;
  Ref<Text> pageNameText;
  float transitionDuration = 0.25f;
  Ref<TopbarController> topbar;
  std::vector<Ref<Object>> mapOnlyObjects;
  FIELDS(MenuNavigator, homePage, retourPanel, backButton, pageNameText, transitionDuration, topbar, mapOnlyObjects)

  static MenuNavigator* Instance() { return _instance.Get(); }
  static inline BackHandlerList BackHandlers;

  void RegisterPage(std::string_view pageName, Ref<Object> pageObject, bool hideBackgroundTopBar = false);
  bool HasPage(std::string_view pageName) const;
  void OpenPage(std::string_view pageName) { Open(pageName, false); }
  void OpenPageAsRoot(std::string_view pageName) { Open(pageName, true); }  // back leads home from it
  void ClosePopup();
  Ref<ExternalSurface> OpenExternalSurface(ExternalSurface surface);  // kept while the way back leads through it
  void SetExternalLabel(std::string_view label);
  void GoBack();
  bool TryGoBack() override;  // false where there is no way back
  bool CanGoBack() const { return _activePopup || _activeSurface || !_history.empty(); }
  void AddMapOnlyObject(Ref<Object> object);

  bool IsPageActive(std::string_view pageName) const;
  Object* CurrentPage() const { return _currentPage.Get(); }  // under a surface, too
  ExternalSurface* ActiveSurface() const { return _activeSurface.Get(); }
  Object* SharedProfile() const;  // the player card
  Object* BackButtonRect() const { return Part(backButton).Get(); }

  void Created() override;
  void Started() override;

 private:
  struct Entry {  // one of the two
    Ref<Object> page;
    Ref<ExternalSurface> surface;
  };
  const MenuPage* FindPage(std::string_view pageName) const;
  const MenuPage* CurrentRecord() const;
  void ArrangeChrome();

  void Open(std::string_view pageName, bool asRoot);
  void OpenFullPage(Ref<Object> page, bool asRoot);
  void OpenPopup(Ref<Object> popup);
  void ClosePopupImmediate();
  void EnterSurface(Ref<ExternalSurface> surface, bool pushCurrent);
  Entry LeaveCurrent();  // exits a surface; what was on the screen
  void ResetHistoryFor(Ref<Object> page);
  void PopHistory();
  void SwitchTo(Ref<Object> page);

  void Refresh();
  void Rename();  // in a new language
  void UpdateBackStrip();
  void ApplyMapOnlyVisibility();

  static inline Ref<MenuNavigator> _instance;
  std::vector<MenuPage> _pages;
  std::vector<Entry> _history;
  Ref<Object> _currentPage, _activePopup;
  Ref<ExternalSurface> _activeSurface;
  std::list<ExternalSurface> _surfaces;
  std::string _surfaceLabel;
  PageFades _fades{*this};
};

}  // namespace menu
