#pragma once
// The parts of the chip that shows the music, with its measures and colours.

#include "engine/text/text.h"
#include "engine/ui/button.h"

namespace ui {

struct NowPlayingView : engine::Component {
  template <class T>
  using Ref = engine::Ref<T>;

  Ref<engine::Object> chip;
  Ref<engine::Graphic> chipFill, chipBorder;
  std::vector<Ref<engine::Graphic>> waveBars;
  Ref<engine::Object> meta, titleViewport;  // seen at full width only
  Ref<engine::Text> titleText, authorText;
  Ref<engine::Button> speakerButton;
  Ref<engine::Object> speakerOn, speakerOff;
  Ref<engine::Object> tooltip;
  Ref<engine::Text> tooltipTitle, tooltipAuthor;
  Ref<engine::Object> toast;
  Ref<engine::Text> toastTitle, toastAuthor;

  float fullWidth = 355, compactWidth = 93;
  float clearance = 14;                          // to what stands on the left
  float waveMinHeight = 6, waveMaxHeight = 24;
  base::Color waveColor, titleColor, authorColor, authorHoverColor, mutedColor;
  base::Color borderColor, mutedBorderColor;
  float toastSeconds = 4, tooltipTapSeconds = 3, tooltipHoverGrace = 0.35f;
  float marqueeSpeed = 28, marqueePause = 1.4f;  // units a second, seconds at each end

  NowPlayingView();
  static std::span<const base::Field> DescribedFields();
};

}  // namespace ui
