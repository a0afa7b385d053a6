#pragma once
// The options window: "UI/Settings", one in each scene. Every change counts at once.
//
//   <hud-button settingsButton="yes"/>      opens the one of its scene

#include <functional>

#include "engine/assets/template.h"
#include "engine/ui/button.h"

namespace ui {

// The match that the window's footer leads out of; found in the world.
struct RunningMatch {
  virtual bool CanForfeit() const = 0;
  virtual void RequestForfeit() = 0;
  virtual void Leave() = 0;
  virtual std::string LeaveLabel() const = 0;
  virtual std::string LeaveWarning() const = 0;  // what ends for good, without being a forfeit; empty: nothing

 protected:
  ~RunningMatch() = default;
};

// Where the account tab leads; the sign-in screens fill these.
struct AccountLinks {
  std::function<void()> openGuestUpgrade, openTerms, openNotice;
};

class SettingsPanel : public engine::Component {
 public:
  enum class Tab { Graphics, Audio, Language, Account };
  static constexpr std::string_view ConnectionScene = "SceneConnection";

  bool showLeaveButton = true;  // in place of the account tab
  engine::Ref<engine::Template> mobilePrefab;
  FIELDS(SettingsPanel, showLeaveButton, mobilePrefab)

  SettingsPanel();
  ~SettingsPanel() override;

  static SettingsPanel* OfScene();
  static inline base::Event<engine::Object&> OnOpened;
  static inline AccountLinks Links;

  SettingsPanel& Effective();  // on phones their own variant, made on first use
  void Open();
  void Close();
  void Toggle();
  void SelectTab(Tab tab);
  bool ShowsAccount() const;

  void Enabled() override;
  void Frame() override;

 private:
  struct Parts;
  void Wire();
  void FillTexts();

  std::unique_ptr<Parts> _parts;  // none without a view
  engine::Ref<SettingsPanel> _mobile;
  bool _isMobileInstance = false;
  Tab _tab = Tab::Graphics;
};

struct SettingsButton : engine::Component {
  engine::Ref<engine::Button> button;
  engine::Ref<SettingsPanel> panel;  // none: that of the scene
  FIELDS(SettingsButton, button, (panel, engine::MayMiss))

  void Started() override;
};

// Forgets the session, hangs up and goes back to the sign-in.
void SignOutAndLeave();

}  // namespace ui
