#pragma once
// On phones, puts another template in the place of a screen that stands in a scene, and carries the scene's wiring
// over. Parts are paired by their places, components by their types.

#include "engine/assets/template.h"
#include "engine/objects/object.h"

namespace ui {

class MobilePrefabSwap : public engine::Component {
 public:
  using Unmapped = std::vector<std::string>;  // a line for each thing that has no counterpart

  engine::Ref<engine::Template> mobilePrefab;
  FIELDS(MobilePrefabSwap, mobilePrefab)

  static inline int LastRetargeted = 0;  // references of the scene that now lead into the variant
  static inline int LastCopied = 0;      // references into the scene that the variant got
  static inline engine::Ref<engine::Object> LastMobileInstance;

  static Unmapped Swap(engine::Object& desktop, engine::Ref<engine::Template> variantPrefab, bool apply);
  static int CountUnmapped(engine::Object& desktop, engine::Ref<engine::Template> variantPrefab,
                           Unmapped* report = nullptr);

  void Created() override;

 private:
  static inline bool _swapping = false;
};

}  // namespace ui
