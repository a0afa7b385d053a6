/*
 * Opens, closes and fills the options window and switches its tabs. Wire, run on enabling or
 * opening, builds Parts from the view on the same object; Parts holds the tabs and the exits,
 * which all work on that one view. Open and Toggle go through Effective first, which on phones
 * yields a second panel spawned from the mobile prefab, while Close covers both panels. A change
 * of language refills the texts, and each frame drives the exits.
 */
#include "ui/settings/settings_panel.h"

#include "account/cognito_auth_service.h"
#include "engine/objects/world.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/settings/settings_exits.h"
#include "ui/settings/settings_tabs.h"
#include "ui/sound/ui_sfx.h"
#include "ui/style/gold_button_style.h"
#include "ui/widgets/scene_transition.h"

namespace ui {

using engine::Object, engine::Ref;

struct SettingsPanel::Parts {
  struct Page {
    Tab tab;
    Ref<SettingsToggleItem> item;
    Ref<Object> page;
  };
  std::array<Page, 4> Pages() const {
    return {{{Tab::Graphics, view.tabGraphics, view.pageGraphics},
             {Tab::Audio, view.tabAudio, view.pageAudio},
             {Tab::Language, view.tabLanguage, view.pageLanguage},
             {Tab::Account, view.tabAccount, view.pageAccount}}};
  }

  // These two references must stay ahead of the tabs: members are initialised in the order of
  // declaration, and the initialisers below use them.
  SettingsPanel& panel;
  SettingsPanelView& view;
  GraphicsTab graphics{view};
  AudioTab audio{view};
  LanguageTab language{view};
  AccountTab account{panel, view};
  SettingsExits exits{panel, view};
};

SettingsPanel::SettingsPanel() = default;
SettingsPanel::~SettingsPanel() = default;

SettingsPanel* SettingsPanel::OfScene() {
  for (SettingsPanel* panel : engine::World::Current().All<SettingsPanel>(engine::Inactive::Include))
    if (panel->object().Scene() == engine::ActiveScene()) return panel;
  return nullptr;
}

SettingsPanel& SettingsPanel::Effective() {
  // The flag keeps the phone's copy from spawning a copy of itself.
  if (_isMobileInstance || !mobilePrefab || !engine::IsPhone()) return *this;
  if (_mobile) return *_mobile;
  Object* made = Spawn(mobilePrefab, object().Parent());
  _mobile = made ? made->Get<SettingsPanel>() : nullptr;
  if (!_mobile) return *this;
  _mobile->_isMobileInstance = true;
  // Copied before the first Open of the copy, because ShowsAccount decides by it whether the
  // account tab appears.
  _mobile->showLeaveButton = showLeaveButton;
  made->SetActive(false);
  made->MoveAfter(object());
  return *_mobile;
}

void SettingsPanel::Wire() {
  auto* view = object().Get<SettingsPanelView>();
  // Both Enabled and Open come here. Once Parts exists nothing is wired again, so a click has one
  // handler; without a view the panel stays without Parts.
  if (_parts || !view) return;
  _parts.reset(new Parts{*this, *view});
  WhenClicked(view->closeButton, *this, &SettingsPanel::Close);
  for (const Parts::Page& page : _parts->Pages())
    WhenClicked(page.item ? page.item->button : nullptr, *this, [this, tab = page.tab] {
      // Compared before SelectTab overwrites _tab, so a click on the tab already shown doesn't ask
      // for the tab sound.
      if (tab != _tab) UiSfx::Replace(&Sounds::settingsTab);
      SelectTab(tab);
    });
}

void SettingsPanel::Open() {
  if (SettingsPanel& effective = Effective(); &effective != this) return effective.Open();
  Wire();
  if (!_parts) return object().SetActive(true);
  GoldButtonStyle::Stretch(transform());
  // Opening starts afresh, even if the window is already open: no exit is armed and the first tab
  // shows.
  _parts->exits.Disarm();
  _parts->audio.Fill();
  FillTexts();
  SetActive(_parts->view.tabAccount, ShowsAccount());
  SelectTab(Tab::Graphics);
  // Asked before the object is activated, or the window would always count as open and the sound
  // would be left out.
  if (!object().IsActiveSelf()) UiSfx::Replace(&Sounds::settingsOpen);
  object().SetActive(true);
  object().MoveLast();
  OnOpened.Raise(object());
}

void SettingsPanel::Close() {
  if (_mobile) _mobile->Close();
  if (_parts) _parts->exits.Disarm();
  if (object().IsActiveSelf()) UiSfx::Replace(&Sounds::settingsClose);
  object().SetActive(false);
}

void SettingsPanel::Toggle() { IsActive(Effective()) ? Close() : Open(); }

void SettingsPanel::FillTexts() {
  if (!_parts) return;
  _parts->graphics.Fill();
  _parts->language.Fill();
  if (ShowsAccount()) _parts->account.Fill();
  _parts->exits.Fill();
}

void SettingsPanel::SelectTab(Tab tab) {
  // A request for the account tab while it is hidden falls back to Graphics, so its page can't
  // show without its tab.
  _tab = tab == Tab::Account && !ShowsAccount() ? Tab::Graphics : tab;
  if (!_parts) return;
  _parts->exits.DropSignOut();
  for (const Parts::Page& page : _parts->Pages()) {
    SetActive(page.page, page.tab == _tab);
    if (page.item) page.item->SetSelected(page.tab == _tab);
  }
}

bool SettingsPanel::ShowsAccount() const {
  return !showLeaveButton && engine::ActiveScene() != ConnectionScene && account::CognitoAuthService::IsAuthenticated();
}

void SettingsPanel::Enabled() {
  Wire();
  WhileEnabled(LocalizationManager::OnLanguageChanged, &SettingsPanel::FillTexts);
}

void SettingsPanel::Frame() {
  if (_parts) _parts->exits.Update();
}

void SettingsButton::Started() {
  WhenClicked(button, *this, [this] {
    if (SettingsPanel* settings = panel ? panel.Get() : SettingsPanel::OfScene()) settings->Open();
  });
}

void SignOutAndLeave() {
  // The session and the connection end before the sign-in scene is loaded.
  account::CognitoAuthService::SignOut();
  net::NetworkManager::Instance().Disconnect();
  SoundManager::Instance().PlayMenuMusic();
  SceneTransition::Load(SettingsPanel::ConnectionScene);
}

}  // namespace ui
