/*
 * Shows the current music as a chip that shrinks or hides when space runs out, with a tooltip, a
 * toast and a mute button. Events from the sound manager end in Refresh, which writes texts, links
 * and colours. Frame decides everything that depends on time or space: the mode, the width, the
 * wave, the scrolling title and what is visible. Pointer handlers and OnMusic therefore just set
 * flags and deadlines, which Frame reads.
 */
#include "ui/sound/now_playing_widget.h"

#include <array>
#include <numbers>

#include "base/maths.h"
#include "engine/app/device.h"
#include "engine/objects/world.h"
#include "ui/loc/loc.h"
#include "ui/notice/free_room.h"
#include "ui/phone/root_space.h"
#include "ui/sound/sound_manager.h"
#include "ui/style/rgb.h"

namespace ui {
namespace {

// One offset per bar, so that they don't move in step; a seventh bar would begin again with the
// first offset.
constexpr std::array wavePhase{0.0, 1.3, 2.4, 0.7, 1.9, 0.3};
// At the default widths, going from 93 to 355 takes about 0.19 seconds.
constexpr float widthSpeed = 1400;  // units a second

}  // namespace

// All deadlines here are set and compared on this one clock.
double NowPlayingWidget::Now() const { return world().clock().realTime; }
bool NowPlayingWidget::IsMuted() const { return _sound && _sound->MusicMuted(); }

void NowPlayingWidget::Created() {
  _view = object().Get<NowPlayingView>();
  if (!_view) return;
  engine::WhenClicked(_view->speakerButton, *this, &NowPlayingWidget::ToggleMute);
  SetActive(_view->tooltip, false);
  // Lets the pointer land on the tooltip itself, which holds a link.
  if (auto* back = _view->tooltip ? _view->tooltip->Get<engine::Graphic>() : nullptr) back->isPointerTarget = true;
  SetActive(_view->toast, false);
  _authorLink = NowPlayingAuthorLink::On(_view->authorText, _view->authorColor, _view->authorHoverColor);
  _tooltipLink = NowPlayingAuthorLink::On(_view->tooltipAuthor, _view->authorColor, _view->authorHoverColor);
  _width = _view->fullWidth;
}

void NowPlayingWidget::Enabled() { WhileEnabled(LocalizationManager::OnLanguageChanged, &NowPlayingWidget::Refresh); }
void NowPlayingWidget::Disabled() { _sound = nullptr; }  // its events end by themselves

// --- what plays ---

void NowPlayingWidget::Hook() {
  // Disabled empties _sound, so the first frame after enabling subscribes anew and catches up with
  // whatever changed meanwhile.
  if (_sound) return;
  _sound = SoundManager::Instance();
  WhileEnabled(_sound->MusicChanged, &NowPlayingWidget::OnMusic, "music");
  WhileEnabled(
      _sound->MusicMutedChanged, [this](bool) { Refresh(); }, "mute");
  // Set directly and not through OnMusic, so music that is already playing raises no toast.
  _shown = _sound->CurrentMusic();
  Refresh();
}

void NowPlayingWidget::OnMusic(base::Ref<const MusicEntry> entry) {
  // A toast is due only when one piece replaces another directly. After a moment without music,
  // _shown is empty and the next piece comes without one.
  bool isOther = _shown && entry && _shown != entry;
  _shown = entry;
  Refresh();
  if (!isOther || !_view->toast) return;
  SetText(_view->toastTitle, entry->DisplayTitle());
  SetText(_view->toastAuthor, entry->author);
  SetActive(_view->toastAuthor, !entry->author.empty());
  // Only the deadline is set; Frame shows the toast when the mode and the tooltip allow it.
  _toastUntil = Now() + _view->toastSeconds;
}

void NowPlayingWidget::ToggleMute() {
  if (_sound) _sound->SetMusicMuted(!_sound->MusicMuted());
}

void NowPlayingWidget::Refresh() {
  // The title may be another one now, so its scrolling starts over with the rest at the beginning.
  _marqueeClock = 0;
  if (!_view) return;
  bool isMuted = IsMuted();
  std::string title = _shown ? _shown->DisplayTitle() : "", author = _shown ? _shown->author : "",
              url = _shown ? _shown->authorUrl : "";
  SetText(_view->titleText, isMuted ? Loc::TOr("music.muted", "Musique coupée") : title);
  SetColor(engine::Ref<engine::Graphic>(_view->titleText), isMuted ? _view->authorColor : _view->titleColor);
  // While muted, the first line says so and the title moves down to the author's line. That line
  // is then no link, while the tooltip keeps title, author and link.
  SetText(_view->authorText, isMuted ? title : author);
  SetText(_view->tooltipTitle, title);
  SetText(_view->tooltipAuthor, author);
  if (_authorLink) _authorLink->SetUrl(isMuted ? "" : url);
  if (_tooltipLink) _tooltipLink->SetUrl(url);
  SetActive(_view->speakerOn, !isMuted);
  SetActive(_view->speakerOff, isMuted);
  SetColor(_view->chipBorder, isMuted ? _view->mutedBorderColor : _view->borderColor);
  for (const auto& bar : _view->waveBars) SetColor(bar, isMuted ? _view->mutedColor : _view->waveColor);
}

// --- how much of it shows ---

NowPlayingWidget::Mode NowPlayingWidget::ChooseMode() const {
  const engine::Object* parent = object().Parent();
  if (!parent || !parent->transform().IsRectangle()) return Mode::Full;
  RootSpace space(*parent);
  // Empty means that nothing stands in the way, and the chip gets its full width.
  std::optional<float> obstacle;
  auto look = [&](const engine::Object* other) {
    // Keeps the edge furthest to the right; inactive objects take no room.
    if (other && other->IsActive()) obstacle = std::max(obstacle.value_or(-1e9f), space.RightOf(*other));
  };
  for (const auto& other : leftObstacles) look(other.Get());
  look(FreeRoom::Uppermost());
  if (!obstacle) return Mode::Full;
  // With the chip's right edge at 900 and a clearance of 14, an obstacle ending at 500 leaves 386,
  // enough for 355: full. One ending at 700 leaves 186: compact. One ending at 800 leaves 86, less
  // than 93: hidden.
  float available = space.RightOf(*_view->chip) - *obstacle - _view->clearance;
  return available >= _view->fullWidth ? Mode::Full : available >= _view->compactWidth ? Mode::Compact : Mode::Hidden;
}

void NowPlayingWidget::Frame() {
  Hook();
  if (!_view || !_view->chip) return;
  _mode = _shown ? ChooseMode() : Mode::Hidden;
  SetActive(_view->chip, _mode != Mode::Hidden);
  // At full width the title is readable in the chip, so the tooltip belongs to the compact mode.
  // Hovering, the grace after it, or a recent click keeps it open.
  bool showsTooltip = _mode == Mode::Compact && (_hover || Now() < _hoverUntil || Now() < _tapTooltipUntil);
  SetActive(_view->tooltip, showsTooltip);
  // The tooltip takes precedence, and the toast's time runs on behind it.
  SetActive(_view->toast, _mode != Mode::Hidden && !showsTooltip && Now() < _toastUntil);
  if (_mode == Mode::Hidden) return;

  float step = widthSpeed * static_cast<float>(world().clock().realDelta);
  _width = base::MoveTowards(_width, _mode == Mode::Compact ? _view->compactWidth : _view->fullWidth, step);
  engine::Transform& chip = _view->chip->transform();
  chip.SetSize({_width, chip.Size().y});
  // Title and author wait until the chip is within one unit of its full width, so they don't show
  // while it is still growing.
  bool showsMeta = _mode == Mode::Full && _width >= _view->fullWidth - 1;
  SetActive(_view->meta, showsMeta);
  ShowWave();
  if (showsMeta) ShowMarquee();
}

void NowPlayingWidget::ShowWave() {
  for (std::size_t i = 0; i < _view->waveBars.size(); ++i) {
    if (!_view->waveBars[i]) continue;
    // Each bar swings faster than the one before, at 6.5, 8.2, 9.9 and so on; the result lies
    // between 0 and 1.
    double wave = std::sin(Now() * (1.7 * static_cast<double>(i) + 6.5) + wavePhase[i % wavePhase.size()]) * 0.5 + 0.5;
    // A moving bar stays between 0.2 and 1. At the default heights of 6 and 24, the muted level of
    // 0.1 gives a height of 7.8, below any moving bar.
    float level = IsMuted() ? 0.1f : static_cast<float>(wave) * 0.8f + 0.2f;
    engine::Transform& bar = _view->waveBars[i]->transform();
    float height = base::Lerp(_view->waveMinHeight, _view->waveMaxHeight, level);
    bar.SetLocalScale({1, height / _view->waveMaxHeight, 1});  // another size would lay out the top bar in each frame
  }
}

// A title that is too long moves to its end and jumps back, with a rest at each end.
void NowPlayingWidget::ShowMarquee() {
  if (!_view->titleText || !_view->titleViewport) return;
  float overflow = _view->titleText->PreferredSize().x - _view->titleViewport->transform().Size().x, x = 0;
  if (overflow > 1 && !IsMuted()) {
    _marqueeClock += static_cast<float>(world().clock().realDelta);
    // The lower bound of 1 keeps a speed of zero from dividing by zero.
    float travel = overflow / std::max(_view->marqueeSpeed, 1.0f);
    // Time since the first rest ended, negative during it. With an overflow of 56, a speed of 28
    // and a pause of 1.4, a round takes 4.8 seconds: at 0.5 the title rests at 0, at 2.4 it stands
    // at -28, and at 4 the clamp holds it at -56.
    float moving = std::fmod(_marqueeClock, 2 * _view->marqueePause + travel) - _view->marqueePause;
    x = -base::Clamp(moving * _view->marqueeSpeed, 0.0f, overflow);
  }
  engine::Transform& title = _view->titleText->transform();
  // Also reached when the title fits or the music is muted; x is 0 then and undoes an earlier
  // shift.
  title.SetAnchoredPosition({x, title.AnchoredPosition().y});
}

// --- pointer ---

void NowPlayingWidget::PointerEnter(engine::PointerEvent&) { _hover = true; }

void NowPlayingWidget::PointerExit(engine::PointerEvent&) {
  _hover = false;
  // The tooltip outlasts the pointer a little, so there is time to move onto it.
  if (_view) _hoverUntil = Now() + _view->tooltipHoverGrace;
}

void NowPlayingWidget::PointerClick(engine::PointerEvent&) {
  if (_view && _mode == Mode::Compact) _tapTooltipUntil = Now() + _view->tooltipTapSeconds;
}

NowPlayingView::NowPlayingView()
    : waveColor(Rgb(0xE9C46A)),
      titleColor(Rgb(0xFFF0C2)),
      authorColor(Rgb(0x9AA6D6)),
      authorHoverColor(waveColor),
      mutedColor(Rgb(0x6B7399)),
      borderColor(Rgb(0xE9C46A, 128)),
      mutedBorderColor(Rgb(0x9AA6D6, 90)) {}

FIELDS_OF(NowPlayingView, chip, chipFill, chipBorder, waveBars, meta, titleViewport, titleText, authorText,
          speakerButton, speakerOn, speakerOff, tooltip, tooltipTitle, tooltipAuthor, toast, toastTitle, toastAuthor,
          fullWidth, compactWidth, clearance, waveMinHeight, waveMaxHeight, waveColor, titleColor, authorColor,
          authorHoverColor, mutedColor, borderColor, mutedBorderColor, toastSeconds, tooltipTapSeconds,
          tooltipHoverGrace, marqueeSpeed, marqueePause)

engine::Ref<NowPlayingAuthorLink> NowPlayingAuthorLink::On(engine::Ref<engine::Text> text, base::Color normal,
                                                           base::Color hover) {
  if (!text) return nullptr;
  auto& link = text->object().GetOrAdd<NowPlayingAuthorLink>();
  link.normal = normal;
  link.hover = hover;
  return link;
}

void NowPlayingAuthorLink::SetUrl(std::string_view url) {
  _url = url;
  if (auto* text = object().Get<engine::Text>()) {
    text->isPointerTarget = !_url.empty();
    // Refresh sets the address again on each change of music, mute or language; passing on the
    // underline keeps a hovered link from flickering back to plain.
    SetOver(!_url.empty() && text->underline);
  }
}

void NowPlayingAuthorLink::SetOver(bool isOver) {
  auto* text = object().Get<engine::Text>();
  if (!text) return;
  text->underline = isOver;
  text->color = isOver ? hover : normal;
}

void NowPlayingAuthorLink::PointerClick(engine::PointerEvent&) { engine::OpenAddress(_url); }

}  // namespace ui
