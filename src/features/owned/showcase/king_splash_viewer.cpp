/*
 * Shows one splash at a time from a list, with a strip of thumbnails to jump by. Open spawns the
 * view, takes over the list and calls Wire, which hooks up the controls, builds the strip and
 * draws. Arrow buttons and keys go through Step, thumbnails straight to Turn; Turn moves _index
 * and Show redraws from it. Close tells the caller which item was shown last.
 */
#include "features/owned/showcase/king_splash_viewer.h"

#include "content/catalogues.h"
#include "engine/ui/devices.h"
#include "features/parts.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "ui/identity/rarity_icon.h"
#include "ui/loc/localization_manager.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/rig/animated_splash.h"
#include "ui/sound/ui_sfx.h"
#include "ui/style/rgb.h"

namespace features {

using menu::MenuNavigator, ui::SoundManager, ui::Sounds;

// A missing host or view, or an empty list, leaves a viewer that is already open alone. Otherwise
// the old one closes first, so its callback runs before the new one exists. An unknown startId
// starts at the first item.
void KingSplashViewer::Open(Part host, Ref<engine::Template> view, std::vector<Item> items, std::string_view startId,
                            OnClose onClose) {
  if (!host || !view || items.empty()) return;
  if (_open) _open->Close();
  auto start = std::ranges::find(items, startId, &Item::id);
  KingSplashViewer& viewer = engine::Spawn(view, host)->GetOrAdd<KingSplashViewer>();
  // Must be worked out before the list is moved away, as start points into it.
  viewer._index = start == items.end() ? 0 : static_cast<std::size_t>(start - items.begin());
  viewer._items = std::move(items);
  viewer._onClose = std::move(onClose);
  viewer.Wire();
  _open = viewer;
}

void KingSplashViewer::Wire() {
  constexpr float fadeSeconds = 0.18f;
  WhenClicked(prevButton, *this, [this] { Step(-1); });
  WhenClicked(nextButton, *this, [this] { Step(+1); });
  WhenClicked(closeButton, *this, &KingSplashViewer::Close);
  SetActive(closeButton, !MenuNavigator::Instance() || !IsActive(MenuNavigator::Instance()->BackButtonRect()));
  MenuNavigator::BackHandlers.Add(*this, [this] { return Close(), true; });
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &KingSplashViewer::Show);
  // Kept before the first Show paints over it.
  if (backLight) _defaultLight = backLight->color;
  BuildStrip();
  Start(ui::RealTween(fadeSeconds, [group = group](float t) { SetAlpha(group, t); }));
  SoundManager::Sfx(&Sounds::windowOpen);
  Show();
}

void KingSplashViewer::BuildStrip() {
  constexpr Color locked{0.5f, 0.5f, 0.55f};
  for (const Item& item : _items) {
    KingSplashThumb* thumb = ShowCopy(thumbTemplate, strip, item.id);
    if (!thumb) return;
    SetSprite(thumb->portrait, item.portrait ? item.portrait : item.splash);
    SetColor(thumb->portrait, item.owned ? Color{} : locked);
    SetActive(thumb->lockMark, !item.owned);
    ui::RarityIcon::AttachCorner(thumb->rarityCorner, item.rarity, 16);
    // No item is skipped, so the count of thumbs before the push is also the item's index.
    WhenClicked(thumb->button, *this, [this, index = _thumbs.size()] { Turn(index); });
    _thumbs.push_back(thumb);
  }
}

// Wraps at both ends: of 5 items, back from 0 gives (0 - 1 + 5) % 5 = 4, and on from 4 gives 10 %
// 5 = 0. Adding count keeps the remainder from going negative; count must not be 0.
void KingSplashViewer::Step(int direction) {
  int count = static_cast<int>(_items.size());
  Turn(static_cast<std::size_t>((static_cast<int>(_index) + direction + count) % count));
}

void KingSplashViewer::Turn(std::size_t index) {
  // The same index, as with a single item, makes no sound and redraws nothing.
  if (std::exchange(_index, index) == index) return;
  ui::UiSfx::Replace(&Sounds::uiTab);
  Show();
}

void KingSplashViewer::Show() {
  constexpr Color locked{0.62f, 0.62f, 0.7f};
  const Item& item = _items[_index];
  ShowSprite(splash, item.splash ? item.splash : item.portrait);
  SetColor(splash, item.owned ? Color{} : locked);
  ui::AnimatedSplash::Refresh(splash);
  SetColor(backLight, item.backLight.a > 0 ? item.backLight : _defaultLight);
  // A portrait standing in for a missing splash gets no hint.
  SetActive(hint, item.splash && content::Get().pawns.FindAnimatedBySplash(item.splash->Path()));
  const content::PawnSO& king = *content::Get().pawns.kingPawn;
  SetText(nameText, base::Upper(king.GetLocalizedSkinName(king.GetSkin(item.id))));
  SetActive(lockedText, !item.owned);
  SetActive(badge, item.rarity.has_value());
  if (badge && item.rarity) badge->Set(*item.rarity);
  SetActive(prevButton, _items.size() > 1);
  SetActive(nextButton, _items.size() > 1);
  for (std::size_t i = 0; i < _thumbs.size(); ++i) {
    SetColor(_thumbs[i]->border, i == _index ? Color{} : ui::Rgb(0x2A3566));
    SetScale(_thumbs[i], i == _index ? 1.08f : 1);
  }
}

void KingSplashViewer::Frame() {
  // Both arrows pressed in one frame cancel out.
  int step = engine::Input()[engine::Key::Right].wentDown - engine::Input()[engine::Key::Left].wentDown;
  if (step != 0 && !_items.empty() && ui::EscapeRouter::LeavesKeysTo(object())) Step(step);
}

void KingSplashViewer::Close() {
  // Button, back, Escape and Open can each lead here; the guard lets the callback run once.
  if (object().IsDoomed()) return;
  MenuNavigator::BackHandlers.Remove(*this);
  SoundManager::Sfx(&Sounds::windowClose);
  Destroy(object());
  if (_onClose) _onClose(_items[_index].id);
}

}  // namespace features
