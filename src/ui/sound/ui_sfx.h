#pragma once
// Makes every control sound by itself, when the mouse enters it and when it is clicked. A control may ask for another
// sound, a component beside it may make its own (own_sounds.h), and a click handler may play one in its place:
//
//   <button uiSfxOverride.kind="Back">
//   UiSfx::Replace(&Sounds::purchaseClick);

#include "engine/objects/component.h"
#include "ui/sound/sound_manager.h"

namespace engine {
class Selectable;
}

namespace ui {

struct UiSfxOverride : engine::Component {
  enum class Kind { Default, None, Back, Tab, Confirm, Custom };
  Kind kind = Kind::Default;
  content::SoundEntry custom;
  bool noHover = false;
  FIELDS(UiSfxOverride, kind, custom, noHover)
};
ENUM(UiSfxOverride::Kind, Default, None, Back, Tab, Confirm, Custom)

class UiSfx : public engine::Component {
 public:
  static constexpr int stepOrder = 900;  // behind all that answers to clicks in this frame

  static void Boot();  // after the first scene
  static void Replace(SoundPicker picker);
  static void ReplaceHover(SoundPicker picker);
  static void SuppressClick();

  void Late() override;

 private:
  static inline engine::Ref<UiSfx> _instance;
  static inline std::int64_t _clickHandledFrame = -1, _hoverHandledFrame = -1;

  void Hover(base::Vec2 place);
  void Release(base::Vec2 place);
  bool SoundsOnHover(const engine::Selectable& control) const;
  static void PlayClick(const engine::Selectable& control);
  engine::Selectable* SelectableUnder(base::Vec2 place) const;

  engine::Ref<engine::Selectable> _hovered, _pressed;
  base::Vec2 _pressPlace, _lastPointer{-1, -1};
  double _lastHoverTime = 0;
};

}  // namespace ui
