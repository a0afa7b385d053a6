/*
 * Lights the chosen mode of the rail and dims the others, easing towards the look Set has asked
 * for. Set just stores the choice and the lock; Frame does the moving. Clicks leave through Picked
 * and don't change the selection here, so the listener has to answer with Set.
 */
#include "menu/shell/bars/lobby_mode_rail_view.h"

#include "menu/shell/approach.h"
#include "ui/style/ui_text_size.h"

namespace menu {

void LobbyModeRailView::Wire() {
  // Created and Set both come here, in either order; a second wiring would raise Picked twice for
  // a click.
  if (std::exchange(_wired, true)) return;
  for (int i = 0; i < entries.size(); ++i)
    WhenClicked(entries[i].button, *this, [this, i] {
      if (!_locked) Picked.Raise(i);
    });
}

void LobbyModeRailView::SetTexts(const std::vector<std::string>& titles, const std::vector<std::string>& subs) {
  for (std::size_t i = 0; i < entries.size(); ++i) {
    // A list that is too short leaves the remaining texts as they are.
    if (i < titles.size()) SetText(entries[i].title, titles[i]);
    if (i < subs.size()) SetText(entries[i].sub, subs[i]);
  }
}

void LobbyModeRailView::Set(int selected, bool locked) {
  Wire();
  _selected = selected;
  _locked = locked;
  SetAlpha(group, locked ? lockedAlpha : 1);
  if (group) group->isInteractable = !locked;
  for (const Entry& entry : entries) SetInteractable(entry.button, !locked);
}

void LobbyModeRailView::Frame() {
  for (int i = 0; i < entries.size(); ++i) Animate(entries[i], i == _selected);
}

void LobbyModeRailView::Animate(const Entry& entry, bool isOn) {
  // Each step starts from the value now on screen, so a change of selection midway continues
  // without a jump.
  const Approach move(14, CalmDelta());
  auto tint = [&](Ref<Graphic> graphic, Color on, Color off) {
    if (graphic) graphic->color = move(graphic->color, isOn ? on : off);
  };
  tint(entry.ring, ringOn, ringOff);
  tint(entry.icon, iconOn, iconOff);
  tint(entry.title, titleOn, titleOff);
  tint(entry.sub, subOn, subOff);
  for (Ref<Graphic> light : {entry.glow, entry.band})
    if (light) light->color.a = move(light->color.a, isOn ? 1 : 0);
  if (entry.title)
    ui::UiTextSize::Set(entry.title, move(entry.title->maxSize, isOn ? selectedTitleSize : otherTitleSize));
  if (!entry.circle) return;
  float side = move(entry.circle->transform().Size().x, isOn ? selectedCircle : otherCircle);
  SetSize(entry.circle, {side, side});
}

}  // namespace menu
