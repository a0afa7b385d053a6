#pragma once
// The windows that the tour of the menu opens and points into. Their features fill them in their `Register…`.

#include <functional>

#include "features/common.h"

namespace features {

struct TourWindow {
  std::function<bool()> tryShow, isOpen;
  std::function<void()> close;
  std::function<Object*(std::string_view part)> rect;  // none for a part that isn't shown
};

class TourWindows {
 public:
  static inline TourWindow lessons;   // for the keys "lessons:PART"
  static inline TourWindow training;  // "champtraining:PART"

  // Opens the window of this key, and closes another that it has opened before. Whether it opened one just now.
  bool Sync(std::string_view key);
  static Object* ResolveWindowTarget(std::string_view key);

 private:
  static const TourWindow* WindowOf(std::string_view key);

  const TourWindow* _opened = nullptr;
};

}  // namespace features
