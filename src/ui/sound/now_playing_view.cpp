/*
 * Sets the default colours of the music chip and lists the fields that describe it; the other
 * defaults stand in the header.
 */
#include "ui/sound/now_playing_view.h"

#include "ui/style/rgb.h"

namespace ui {

NowPlayingView::NowPlayingView()
    : waveColor(Rgb(0xE9C46A)),
      titleColor(Rgb(0xFFF0C2)),
      authorColor(Rgb(0x9AA6D6)),
      authorHoverColor(waveColor),
      mutedColor(Rgb(0x6B7399)),
      borderColor(Rgb(0xE9C46A, 128)),
      mutedBorderColor(Rgb(0x9AA6D6, 90)) {}

FIELDS_OF(NowPlayingView, chip, chipFill, chipBorder, waveBars, meta, titleViewport, titleText, authorText, speakerButton,
          speakerOn, speakerOff, tooltip, tooltipTitle, tooltipAuthor, toast, toastTitle, toastAuthor, fullWidth, compactWidth,
          clearance, waveMinHeight, waveMaxHeight, waveColor, titleColor, authorColor, authorHoverColor, mutedColor,
          borderColor, mutedBorderColor, toastSeconds, tooltipTapSeconds, tooltipHoverGrace, marqueeSpeed, marqueePause)

}  // namespace ui
