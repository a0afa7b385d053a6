/*
 * Fills and shows the one story popup, spawning it when first needed.
 */
#include "features/collection/sheet/lore_popup.h"

namespace features {

void LorePopup::Open(std::string_view title, std::string_view body) {
  if (!_view) _view = engine::Spawn<LorePopupView>(ResourcePath);
  if (!_view) return base::LogWarning("[LorePopup] " + std::string(ResourcePath) + " introuvable.");
  SetText(_view->title, title);
  SetText(_view->body, body);
  SetActive(_view, true);
  ScrollToTop(_view->scroll);
}

bool LorePopup::CloseIfOpen() {
  // Read before Close, after which the answer would be lost.
  bool wasOpen = IsOpen();
  Close();
  return wasOpen;
}

void ScrollToTop(Ref<engine::ScrollView> scroll) {
  if (!scroll) return;
  // The new text changes the content's height, so the layout must be current before the position
  // is set.
  engine::RebuildLayout(scroll);
  scroll->SetPosition({0, 1});
}

}  // namespace features
