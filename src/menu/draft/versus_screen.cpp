/*
 * Runs the versus screen from a single start time: each frame works out the seconds passed, plays
 * the sounds whose moments were crossed and draws the picture for that time. The two halves draw
 * their own players, while this class draws the centre, the countdown and the exit. Titles and
 * trophies depend on displays that may arrive late, so they are applied at the start and again
 * whenever one changes. A preview takes the same path at a chosen time, without sound.
 */
#include "menu/draft/versus_screen.h"

#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "menu/draft/poses.h"
#include "net/network_manager.h"
#include "net/social/player_displays.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace menu {

using net::NetworkManager, ui::Loc, ui::Sounds;

// Callers must allow for null. The screen comes back inactive, and Play switches it on.
VersusScreen* VersusScreen::Create() {
  auto source = engine::LoadForDevice<engine::Template>("UI/VersusScreen");
  if (!source) {
    base::LogWarning("[Versus] The template UI/VersusScreen is missing: ./play --lint tells what is wrong with it.");
    return nullptr;
  }
  Object& root = engine::World::Current().Create("VersusScreenCanvas");
  auto& canvas = root.Add<engine::Canvas>();
  canvas.order = SortingOrder;
  canvas.scaling = engine::Scaling::Expand;
  auto& screen = root.Add<VersusScreen>();
  screen.Adopt(*Spawn(source, root)->Get<VersusScreenView>());
  root.SetActive(false);
  return &screen;
}

VersusScreen& VersusScreen::AttachForPreview(VersusScreenView& view) {
  auto& screen = view.object().Add<VersusScreen>();
  screen.Adopt(view);
  return screen;
}

void VersusScreen::Adopt(VersusScreenView& view) {
  _v = &view;
  // The order is fixed: index 0 is blue and 1 is red wherever the halves are addressed singly.
  _halves = {{view, false}, {view, true}};
  // Read before anything is drawn, because DrawImpact moves this part and always adds its offset
  // to the home position.
  _shakeHome = HomeOf(view.shake);
}

void VersusScreen::Enabled() {
  // Changes that come before Run are skipped here, since Run applies whatever is known by then.
  // Later ones get the current clock, so that a title can still enter on time or appear at once.
  WhileEnabled(NetworkManager::Instance().displays.Changed, [this](const net::PlayerDisplayInfo& display) {
    for (VersusHalf& half : _halves)
      if (_running && half.UserId() == display.userId) half.ApplyDisplay(Clock());
  });
}

Sequence VersusScreen::Play(PlayerData blue, PlayerData red, float duration, std::string mode) {
  // Frame and the display callback stay idle while the halves are being refilled.
  _running = false;
  SetActive(*this, true);
  ui::SetShown(Group(), true);
  Fill(blue, red, std::max(ShortestDuration, duration), mode);
  NetworkManager::Instance().displays.Request({blue.userId, red.userId}, true);
  Start(SettleMascots());
  Run(0, true);
  // The sequence ends with the duration, but the screen stays up and running until Hide.
  co_await engine::RealSeconds(_duration);
}

// Takes the duration as given, without the lower limit of Play, and asks for no displays, so only
// those already known are shown. Mascots are fitted at once, and the title effects are carried to
// their badges by hand.
void VersusScreen::PreviewAt(const PlayerData& blue, const PlayerData& red, float t, float duration) {
  Fill(blue, red, duration, {});
  for (VersusHalf& half : _halves) half.FitRidoz();
  Run(t, false);
  for (VersusHalf& half : _halves)
    if (half.Block().title) half.Block().title->LateFollowNow();
}

void VersusScreen::Hide() {
  _running = false;
  SetActive(*this, false);
}

void VersusScreen::Fill(const PlayerData& blue, const PlayerData& red, float duration, const std::string& mode) {
  _duration = duration;
  float stageHeight = _v->stage ? _v->stage->transform().Size().y : 0;
  _halves[0].Fill(blue, stageHeight);
  _halves[1].Fill(red, stageHeight);
  SetText(_v->modeLabel, mode.empty() ? Loc::TOr("versus.mode_ranked", "DUEL ROYAL") : mode);
}

void VersusScreen::Run(float from, bool isAudible) {
  // Moving the start back makes Clock begin at `from`: with 3, the first frame already counts as
  // three seconds in.
  _start = engine::Time().realTime - from;
  _running = true;
  _audible = isAudible;
  // A value before zero leaves every cue still to come, and -1 shown seconds forces the countdown
  // text to be written.
  _lastCueT = -1;
  _shownSeconds = -1;
  for (VersusHalf& half : _halves) half.ApplyDisplay(from);
  Tick(from);
}

// A skeleton has its bounds after its first pose.
Sequence VersusScreen::SettleMascots() {
  co_await engine::NextFrame();
  for (VersusHalf& half : _halves) {
    half.FitRidoz();
    half.ShowOffRidoz();
  }
}

// The subtraction is done in double and narrowed afterwards, so a long running time does not make
// the clock coarse.
float VersusScreen::Clock() const { return static_cast<float>(engine::Time().realTime - _start); }

void VersusScreen::Frame() {
  if (!_running || !_v) return;
  if (_audible) PlayCues(Clock());
  // Must follow PlayCues, which needs the time of the previous frame to see what was crossed.
  _lastCueT = Clock();
  Tick(Clock());
}

void VersusScreen::PlayCues(float t) {
  // Each moment fires once, in the frame that crosses it: with 0.85 before and 0.91 now, 0.9 is
  // due. A long frame may fire several.
  auto passed = [&](float moment) { return _lastCueT < moment && t >= moment; };
  auto cue = [](bool isDue, ui::SoundPicker sound) {
    if (isDue) ui::SoundManager::Sfx(sound);
  };
  const VersusHalf &blue = _halves[0], &red = _halves[1];
  cue(passed(0.1f), &Sounds::versusHalvesIn);
  cue(passed(0.45f), &Sounds::versusKingsRise);
  cue(passed(0.72f), &Sounds::versusCharge);
  cue(passed(0.9f), &Sounds::versusImpact);
  cue(passed(1.2f) || passed(1.6f), &Sounds::versusPlayerInfo);
  for (const VersusHalf& half : _halves)
    cue(passed(half.TitleMoment()) && IsActive(half.Block().title), &Sounds::versusTitle);
  // Trophies with the same index on both sides share one sound, so the loop runs to the longer
  // row; the third sounds at 2.28 s.
  for (std::size_t i = 0; i < std::max(blue.TrophyCount(), red.TrophyCount()); ++i)
    cue(passed(2 + 0.14f * static_cast<float>(i)), &Sounds::versusTrophy);
  cue(passed(2.3f) && (IsActive(blue.Block().ridozRoot) || IsActive(red.Block().ridozRoot)), &Sounds::versusRidoz);
  // With a duration of 10 these fall at 7, 8 and 9 seconds, the last together with the exit.
  for (float left : {3.0f, 2.0f, 1.0f}) cue(passed(_duration - left), &Sounds::versusCountdownTick);
  cue(passed(_duration - 1), &Sounds::versusExit);
}

// --- the picture at a time ---

void VersusScreen::Tick(float t) {
  // The whirl follows real time and not t, so two previews of the same moment may differ in their
  // angles.
  DrawWhirl();
  for (VersusHalf& half : _halves) half.Draw(t);
  DrawImpact(t);
  DrawCountdown(t);
  // The exit fills the last second: halfway through, the eased value is 0.125, so most of the
  // whitening comes at the very end.
  float gone = Ease::InCubic(Clamp01(t - (_duration - 1)));
  SetScale(_v->outro, 1 + 0.15f * gone);
  SetOpacity(_v->whiteout, gone);
}

void VersusScreen::DrawWhirl() {
  const VersusScreenView& v = *_v;
  // Seconds for one turn; a negative period turns the part the other way.
  const std::pair<Part, float> periods[] = {{v.backgroundSpin, 140}, {v.vortexBlue, 26},   {v.vortexRed, -14},
                                            {v.vsVortexLeft, 9},     {v.vsVortexRight, 9}, {v.vsRing, 26},
                                            {v.vsSparks, -14}};
  for (const auto& [part, period] : periods) Spin(part, period);
  for (std::size_t i = 0; i < v.vsStars.size(); ++i)
    Twinkle(v.vsStars[i], RealNow() + 0.55f * static_cast<float>(i), 2.4f, 0.75f);
}

void VersusScreen::DrawImpact(float t) {
  const VersusScreenView& v = *_v;
  float drawn = Ease::K(t, 0.72f, 0.45f);
  if (v.seam) v.seam->transform().SetLocalScale({1, Ease::OutCubic(drawn), 1});
  SetOpacity(v.seam, 1.6f * drawn);
  SetOpacity(v.flash, 0.85f * Ease::Flash(Ease::K(t, 0.92f, 0.7f), 0.12f));

  float slam = Ease::K(t, 0.9f, 0.55f), grown = Ease::K(t, 1.05f, 0.6f);
  SetScale(v.vsText, Land(slam, 3.2f, 0.9f, 0.6f));
  // The text is opaque after 0.22 s, before it lands at 0.33 s.
  SetOpacity(v.vsText, slam / 0.4f);
  for (Ref<Object> part : v.vsGrow) {
    SetScale(part, Lerp(0.2f, 1.0f, Ease::OutBack(grown, 1.4f)));
    SetOpacity(part, grown);
  }

  float h = Ease::K(t, 1.02f, 0.38f);
  // Afterglow is 0 at both ends, so the part lies exactly at home before the impact and after it.
  SetPosition(v.shake, _shakeHome + Vec2{16 * std::sin(38 * h), 10 * std::cos(31 * h)} * Afterglow(h));
}

void VersusScreen::DrawCountdown(float t) {
  const VersusScreenView& v = *_v;
  float titled = Ease::K(t, 1.35f, 0.8f), shown = Ease::K(t, 1.5f, 0.55f);
  if (v.modeLabel) v.modeLabel->characterSpacing = 90 - 58 * Ease::OutCubic(titled);
  SetAlpha(v.modeLabel, titled);

  // Rounding up keeps 1 on show until the time is over. An infinite or NaN duration gives 0, as it
  // could not be converted to an int.
  int seconds = std::isfinite(_duration) ? static_cast<int>(std::max(0.0f, std::ceil(_duration - t))) : 0;
  // The text is built only when the whole second changes, not in every frame.
  if (std::exchange(_shownSeconds, seconds) != seconds)
    SetText(v.countdownText, Loc::TOr("versus.draft_in", "La draft commence dans <b>{0} s</b>", seconds));
  SetAlpha(v.countdownText, shown);
  if (!v.countdownFill) return;
  // The bar is empty at one second before the end, when the exit starts: 1.4 + (10 - 2.4) = 9. The
  // floor of 0.5 keeps the length positive for short previews.
  v.countdownFill->transform().SetLocalScale({1 - Ease::K(t, 1.4f, std::max(0.5f, _duration - 2.4f)), 1, 1});
  SetOpacity(v.countdownFill->Parent(), shown);
}

}  // namespace menu
