#include "ui/sound/now_playing_view.h"

namespace ui {

static base::Color FromBytes(float r, float g, float b, float a = 255) { return base::Color{r, g, b, a} * (1 / 255.0f); }

NowPlayingView::NowPlayingView()
    : waveColor(FromBytes(233, 196, 106)),
      titleColor(FromBytes(255, 240, 194)),
      authorColor(FromBytes(154, 166, 214)),
      authorHoverColor(waveColor),
      mutedColor(FromBytes(107, 115, 153)),
      borderColor(FromBytes(233, 196, 106, 128)),
      mutedBorderColor(FromBytes(154, 166, 214, 90)) {}

FIELDS_OF(NowPlayingView, chip, chipFill, chipBorder, waveBars, meta, titleViewport, titleText, authorText, speakerButton,
          speakerOn, speakerOff, tooltip, tooltipTitle, tooltipAuthor, toast, toastTitle, toastAuthor, fullWidth, compactWidth,
          clearance, waveMinHeight, waveMaxHeight, waveColor, titleColor, authorColor, authorHoverColor, mutedColor,
          borderColor, mutedBorderColor, toastSeconds, tooltipTapSeconds, tooltipHoverGrace, marqueeSpeed, marqueePause)

}  // namespace ui
