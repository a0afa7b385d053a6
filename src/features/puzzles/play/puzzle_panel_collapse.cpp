/*
 * Lets a tap on the tab fold the panel on phones. SetupMobileOnce prepares the controls and opens
 * the way for Apply, which sets label, mascot and arrow from the shared wish and from whether
 * folding is allowed now. A tap only flips the wish and raises an event.
 */
#include "features/puzzles/play/puzzle_panel_collapse.h"

#include "engine/assets/asset.h"
#include "menu/shell/phone/phone_canvas.h"
#include "ui/loc/localized_text.h"
#include "ui/phone/root_space.h"

namespace features {

void PuzzlePanelCollapse::SetupMobileOnce(std::initializer_list<Ref<Button>> playButtons) {
  // Until this has passed once, Apply returns at once and _canFold stays false, so nothing counts
  // as collapsed.
  if (_mobileReady || !engine::IsPhone() || !mobileCollapsible) return;
  _mobileReady = true;
  for (const Ref<Button>& button : playButtons)
    if (button) SetSize(button, {button->transform().Size().x, mobileButtonHeight});
  SetScale(titleTab, mobileTabScale);
  SetInteractable(titleTab, true);
  WhenClicked(titleTab, *this, &PuzzlePanelCollapse::ToggleMobileCollapse);
  SetSprite(chevron, menu::MobileMenuChromeSO::Load().puzzleChevron);
}

void PuzzlePanelCollapse::Apply(bool isPuzzleOn) {
  if (!_mobileReady) return;
  _canFold = isPuzzleOn;
  // The label names what a tap will do, so a folded panel offers the details and an open one the
  // collapse.
  if (tabLabel)
    tabLabel->object().GetOrAdd<ui::LocalizedText>().SetKey(!_canFold  ? "hud.puzzle.tab"
                                                            : IsWanted ? "mobile.puzzle.details"
                                                                       : "mobile.puzzle.collapse");
  SetActive(mascot, !MobileCollapsedNow());
  SetActive(chevron, _canFold && chevron && chevron->sprite && tabLabel);
  constexpr float arrowRoom = 32;
  // The label moves left by half the arrow's room, 16, to keep label and arrow centred together.
  ui::SetX(tabLabel, IsActive(chevron) ? -arrowRoom / 2 : 0);
  if (IsActive(chevron)) PlaceMobileChevron();
}

void PuzzlePanelCollapse::ToggleMobileCollapse() {
  if (!_canFold) return;
  IsWanted = !IsWanted;
  // Nothing is redrawn here; the new state shows when Apply is next called.
  toggled.Raise();
}

// Unturned it points to the right. It is a child of the label, whose letters stand in the middle.
void PuzzlePanelCollapse::PlaceMobileChevron() {
  float room = tabLabel->transform().Size().x, letters = std::min(tabLabel->PreferredSize().x, room);
  SetAngle(chevron, IsWanted ? 270 : 90);
  // The arrow stands 22 past the last letter: letters 100 wide put it at 50 + 22 = 72. Without a
  // measured width the whole label's width is taken.
  SetPosition(chevron, {(letters > 0.01f ? letters : room) / 2 + 22, 0});
}

}  // namespace features
