#pragma once

#include "features/common.h"

namespace features {

// A copy of a hidden pattern, shown at the end of a list.
template <class View>
View& AddCopy(Ref<View> pattern, Part list) {
  Object& copy = *Clone(pattern, list);
  copy.SetActive(true);
  if constexpr (std::is_same_v<View, Object>) return copy;
  else return *copy.Get<View>();
}

}  // namespace features
