#include "features/quests/window/quest_window_panel.h"

#include "content/device/device_platform.h"
#include "engine/objects/world.h"
#include "features/quests/window/quest_screen.h"
#include "features/quests/window/quest_table.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/navigation/menu_page_layout.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/sound_manager.h"

namespace features {

using menu::MenuNavigator;
using ui::SoundManager, ui::Sounds;

QuestWindowPanel& QuestWindowPanel::Instance() {
  if (!_instance) engine::World::Current().Create("QuestWindowPanel").Add<QuestWindowPanel>();
  return *_instance;
}

void QuestWindowPanel::Created() {
  if (_instance) return Destroy(object());
  _instance = this;
  object().SurviveScenes();
  WhileAlive(world().scenes().loaded, [this](const std::string&, engine::Scenes::Mode) { Hide(); });
}

bool QuestWindowPanel::IsAvailable() {
  Ref<QuestScreenSO> screen = QuestScreenSO::Load();
  return screen && screen->panelPrefab;
}

bool QuestWindowPanel::TryShow() {
  if (!IsAvailable()) return false;
  Instance().Show();
  return true;
}

bool QuestWindowPanel::IsOpen() const {
  if (!_isPage) return IsActive(_table);
  return _table && MenuNavigator::Instance() && MenuNavigator::Instance()->IsPageActive(PageName);
}

bool QuestWindowPanel::Build() {
  if (_table) return true;
  Ref<QuestScreenSO> screen = QuestScreenSO::Load();
  Object* root = Spawn(content::DevicePlatform::Pick(screen->panelPrefab, screen->panelPrefabMobile), object());
  if (!root) return false;
  _isPage = menu::MenuPageLayout::TryMount(root, PageName);
  _wasOpen = false;
  if (!_isPage) root->SetActive(false);
  _table = root->Add<QuestTable>();
  _table->SetUp(_isPage);
  WhenClicked(root->Get<QuestWindowView>()->closeButton, *this, &QuestWindowPanel::Hide, "close");
  return true;
}

void QuestWindowPanel::Show() {
  if (!IsAvailable() || !Build()) return;
  if (_isPage) {
    if (MenuNavigator* navigator = MenuNavigator::Instance()) navigator->OpenPage(PageName);
  } else {
    if (!IsOpen()) SoundManager::Sfx(&Sounds::windowOpen);
    SetActive(_table, true);
  }
  _wasOpen = true;
  _table->Open(true);
  QuestManager::Refresh();
  if (_isPage) return;
  Ref<Group> group = GroupOf(_table->object());
  _table->Start(ui::RealTween(0.18f, [group](float alpha) { SetAlpha(group, alpha); }));
}

void QuestWindowPanel::Hide() {
  if (!IsOpen()) return;
  _wasOpen = false;
  _table->Close();
  if (_isPage) return MenuNavigator::Instance()->GoBack();
  SoundManager::Sfx(&Sounds::windowClose);
  SetActive(_table, false);
}

// A page also comes and goes by the menu's history.
void QuestWindowPanel::Frame() {
  if (!_isPage || !_table || IsOpen() == _wasOpen) return;
  _wasOpen = !_wasOpen;
  if (_wasOpen) _table->Open(false);
  else _table->Close();
}

}  // namespace features
