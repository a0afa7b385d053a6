/*
 * Matches a key's prefix to a registered window, opens or closes that window for the tour, and
 * finds parts inside it.
 */
#include "features/tutorials/onboarding/tour_windows.h"

#include "base/text.h"

namespace features {

const TourWindow* TourWindows::WindowOf(std::string_view key) {
  std::string lower = base::Lower(key);
  const TourWindow* window = lower.starts_with("lessons:")         ? &lessons
                             : lower.starts_with("champtraining:") ? &training
                                                                   : nullptr;
  return window && window->tryShow ? window : nullptr;
}

bool TourWindows::Sync(std::string_view key) {
  const TourWindow* wanted = WindowOf(key);
  // _opened holds only a window that Sync itself has opened. One that was open already is never
  // recorded, so the tour doesn't close it.
  if (_opened && _opened != wanted) std::exchange(_opened, nullptr)->close();
  if (!wanted || wanted->isOpen() || !wanted->tryShow()) return false;
  _opened = wanted;
  return true;
}

Object* TourWindows::ResolveWindowTarget(std::string_view key) {
  const TourWindow* window = WindowOf(key);
  return window && window->isOpen() ? window->rect(key.substr(key.find(':') + 1)) : nullptr;
}

}  // namespace features
