#pragma once
// Shows which music plays, beside the other things of the top bar: in full, short, or not at all where these leave too
// little room.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/pointer_event.h"
#include "ui/sound/music_player.h"

namespace ui {

struct NowPlayingView;
class NowPlayingAuthorLink;
class SoundManager;

class NowPlayingWidget : public engine::Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  std::vector<engine::Ref<engine::Object>> leftObstacles;
  FIELDS(NowPlayingWidget, (leftObstacles, engine::MayMiss))

  enum class Mode { Full, Compact, Hidden };
  Mode CurrentMode() const { return _mode; }

  void Refresh();
  void ToggleMute();

  void Created() override;
  void Enabled() override;
  void Frame() override;
  void Disabled() override;
  void PointerEnter(engine::PointerEvent&) override;
  void PointerExit(engine::PointerEvent&) override;
  void PointerClick(engine::PointerEvent&) override;

 private:
  void Hook();
  void OnMusic(base::Ref<const MusicEntry> entry);
  Mode ChooseMode() const;
  void ShowWave();
  void ShowMarquee();
  bool IsMuted() const;
  double Now() const;

  engine::Ref<NowPlayingView> _view;
  engine::Ref<SoundManager> _sound;
  base::Ref<const MusicEntry> _shown;
  engine::Ref<NowPlayingAuthorLink> _authorLink, _tooltipLink;
  Mode _mode = Mode::Full;
  float _width = 0, _marqueeClock = 0;
  double _hoverUntil = 0, _tapTooltipUntil = 0, _toastUntil = 0;
  bool _hover = false;
};

// The parts of the chip that shows the music, with its measures and colours.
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

// Makes the text beside it a link, underlined under the pointer.
class NowPlayingAuthorLink : public engine::Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  base::Color normal{154 / 255.0f, 166 / 255.0f, 214 / 255.0f, 1}, hover{233 / 255.0f, 196 / 255.0f, 106 / 255.0f, 1};
  FIELDS(NowPlayingAuthorLink, normal, hover)

  static engine::Ref<NowPlayingAuthorLink> On(engine::Ref<engine::Text> text, base::Color normal, base::Color hover);
  void SetUrl(std::string_view url);  // none: plain text

  void PointerEnter(engine::PointerEvent&) override { SetOver(!_url.empty()); }
  void PointerExit(engine::PointerEvent&) override { SetOver(false); }
  void PointerClick(engine::PointerEvent&) override;
  void Disabled() override { SetOver(false); }

 private:
  void SetOver(bool isOver);
  std::string _url;
};

}  // namespace ui
