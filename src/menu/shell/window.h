#pragma once
// A window of the menus. There is one of each: built when it is first opened, kept through the scenes, closed by each
// new one. Where it has the name of a page, it is one of the main menu's, and a window over all other scenes.
//
//   class QuestWindowPanel : public menu::Window<QuestWindowPanel, QuestWindowView> {
//    public:
//     static constexpr std::string_view ObjectName = "QuestWindowPanel", PageName = "menu.page.quests";
//     static content::Layouts Look() { return content::Layouts::Of(&QuestScreenSO::panelPrefab, …); }
//     void Show() { if (Open()) …; }
//   };
//
// Where no asset names its template, `Look` gives `{engine::Load<engine::Template>("quests/window")}`.
// Its view is a `ui::ClosableView`: the close button and Escape close it, and the dimmed screen around it if that is a
// `dimButton`.

#include "content/device/layouts.h"
#include "menu/common.h"
#include "ui/widgets/lasting.h"

namespace menu {

struct ExternalSurface;

class AnyWindow : public Component {
 public:
  virtual void Close();
  void Late() override;
  void Destroyed() override { engine::Destroy(_root); }  // a page stands elsewhere, and would call who is gone

 protected:
  virtual void TakeView(Object& root) = 0;
  virtual void Built() {}     // there is a new view: a page goes with its scene
  virtual void Opened() {}    // it was closed before
  virtual void CameBack() {}  // as a page, by the menu's way back
  virtual void Closed() {}

  bool OpenAs(const content::Layouts& look, std::string_view pageName);  // false: it has no template
  bool IsShown() const;
  bool IsPage() const { return _isPage; }

  Ref<ExternalSurface> _profile;  // that it has opened, and that leads back to it
  bool _isSilent = false;         // where it is one face of a screen that changes them
  bool _goesWithScene = false;    // a window whose view holds nothing that isn't shown anew when it opens

 private:
  bool Build(const content::Layouts& look);
  void OnSceneLoaded(const std::string& scene);

  std::string_view _pageName;
  Ref<Object> _root;
  bool _isPage = false, _wasShown = false;
};

template <class Self, class View>
class Window : public ui::Lasting<Self, AnyWindow> {
 public:
  static bool IsAvailable() { return static_cast<bool>(Self::Look()); }
  static bool IsOpen() { return Window::HasInstance() && Window::Instance().IsShown(); }
  static bool IsOpenNow() { return IsOpen(); }
  static void Hide() {
    if (Window::HasInstance()) Window::Instance().Close();
  }
  static bool TryShow() {
    if (Self::IsAvailable()) Window::Instance().Show();
    return Self::IsAvailable();
  }

 protected:
  bool Open() {
    if constexpr (requires { Self::PageName; }) return this->OpenAs(Self::Look(), Self::PageName);
    else return this->OpenAs(Self::Look(), {});
  }
  Ref<View> _view;

 private:
  void TakeView(Object& root) override {
    _view = root.GetOrAdd<View>();
    WhenClicked(_view->closeButton, *this, &Window::Hide, "close");
    if constexpr (requires { _view->dimButton; }) WhenClicked(_view->dimButton, *this, &Window::Hide, "dim");
  }
};

}  // namespace menu
