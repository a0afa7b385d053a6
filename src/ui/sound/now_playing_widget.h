#pragma once
// Shows which music plays, beside the other things of the top bar: in full, short, or not at all where these leave too
// little room.

#include <functional>

#include "engine/ui/pointer_event.h"
#include "ui/sound/music_entry.h"

namespace ui {

struct NowPlayingView;
class NowPlayingAuthorLink;
class SoundManager;

class NowPlayingWidget : public engine::Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  std::vector<engine::Ref<engine::Object>> leftObstacles;
  FIELDS(NowPlayingWidget, (leftObstacles, engine::MayMiss))
  static inline std::function<engine::Object*()> VisibleBanner;  // another one, that comes and goes: the search for a match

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

}  // namespace ui
