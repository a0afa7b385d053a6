#pragma once
// Rows or cells that are made when first needed, and hidden when not.

#include "features/common.h"

namespace features {

template <class View>
class ReusedViews {
 public:
  // `wire` gets each new one with its index. None are shown without a model and a parent.
  template <class Wire>
  void Show(std::size_t count, Ref<View> model, Part parent, std::string_view name, Wire wire) {
    _shown = model && parent ? count : 0;
    for (std::size_t index = _views.size(); index < _shown; ++index) {
      _views.push_back(engine::Clone(model, parent, std::string(name) + std::to_string(index))->template Get<View>());
      wire(*_views.back(), index);
    }
    for (std::size_t index = 0; index < _views.size(); ++index) SetActive(_views[index], index < _shown);
  }
  std::size_t Count() const { return _shown; }
  View& operator[](std::size_t index) const { return *_views[index]; }

 private:
  std::vector<Ref<View>> _views;
  std::size_t _shown = 0;
};

}  // namespace features
