#pragma once
// The sign-in screen: in the connection scene, and over the menus for a guest's upgrade and the starter gold.
//
//   LoginFlowPanel::OpenGuestUpgrade();
//
// Each subject of its pages is a component beside it (see flow/login_flow.h).

#include "engine/objects/object.h"
#include "ui/escape/escape_router.h"

namespace engine {
class Font;
}
namespace ui {
struct GoldButtonSkin;
}

namespace menu {

struct LoginFlow;

class LoginFlowPanel : public engine::Component, public ui::Closable {
 public:
  static constexpr std::string_view PrefabPath = "UI/LoginFlowPanel";

  static bool IsAvailable();
  static const ui::GoldButtonSkin* GoldButton();  // none without the layout
  static engine::Ref<engine::Font> DisplayFont();

  // --- over the menus ---
  static LoginFlowPanel* Overlay() { return _overlay.Get(); }  // none while it is closed
  static LoginFlowPanel* OpenOverlay();
  static void OpenGuestUpgrade();
  static void ShowStarterGold(bool isGuest, int starterGold, int offer);
  void Close();
  bool CanCloseOnEscape() const override;
  void CloseOnEscape() override;

  // --- in the connection scene ---
  static LoginFlowPanel* CreateInScene(engine::Part canvas);  // none without canvas or layout
  void BeginConnectionFlow();
  void ShowLoading(const std::string& message);
  void ShowPseudo();
  void ShowTrouble();  // the game server can't be reached
  bool IsInTrouble() const;
  base::Event<> OnAuthenticated;
  base::Event<const std::string&> OnPseudoChosen;
  base::Event<> OnRetry;  // after trouble

  LoginFlowPanel();
  ~LoginFlowPanel() override;
  LoginFlow& Flow() { return *_flow; }

 private:
  static LoginFlowPanel* Create(engine::Part canvas, bool overlay);
  void Init(bool overlay);
  void OpenShop();

  static inline engine::Ref<LoginFlowPanel> _overlay;
  std::unique_ptr<LoginFlow> _flow;
};

}  // namespace menu
