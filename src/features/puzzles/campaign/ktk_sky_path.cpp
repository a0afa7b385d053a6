/*
 * Lays out a campaign's levels on a sine wave, paints their state and scrolls the strip that holds
 * them. Show is the way in: it rebuilds tiles and lines when the number of levels has changed,
 * then binds the tiles again, so new stars or another selection need no rebuild. PlaceOf gives the
 * positions for tiles, lines and scrolling alike. Animated scrolls share _scrolling, while Frame
 * drifts the nebulae with the current scroll and bobs the tile kept in _floating.
 */
#include "features/puzzles/campaign/ktk_sky_path.h"

#include <numbers>

#include "base/maths.h"
#include "base/random.h"
#include "features/puzzles/campaign/kill_the_king_screen_so.h"
#include "features/puzzles/tile_path.h"
#include "match/end/screen/parts.h"
#include "ui/motion/ease.h"
#include "ui/style/ui_text_size.h"

namespace features {

constexpr float fullTurn = 2 * std::numbers::pi_v<float>;

// A locked level takes the locked sprite even when it is an orb, yet keeps the orb's width.
void KtkNodeView::Bind(const Level& level) {
  Ref<KillTheKingScreenSO> screen = KillTheKingScreenSO::Load();
  Ref<Sprite> sprite = !level.isOpen ? screen->tileLocked : level.isOrb ? screen->tileOrb : screen->tileLight;
  SetSprite(tile, sprite);
  SetSize(tile, PathTileSize(sprite, level.isOrb ? orbTileWidth : tileWidth));
  SetColor(tile, !level.isOpen ? tileLockedColor : level.isSelected ? tileSelectedColor : tileColor);
  SetActive(selectedGlow, level.isOpen && level.isSelected);
  match::ShowLine(numberText, level.isOpen ? std::to_string(level.number) : "");
  ui::UiTextSize::Set(numberText, level.isOrb ? orbNumberSize : numberSize);
  SetActive(lockIcon, !level.isOpen);
  SetActive(starsRow, level.isOpen);
  for (int i = 0; i < std::ssize(stars); ++i) SetColor(stars[i], i < level.stars ? starOnColor : starOffColor);
  SetColor(ribbonBorder, level.isSelected ? ribbonBorderSelectedColor : ribbonBorderColor);
  SetText(nameText, level.puzzle ? level.puzzle->LocalizedName() : "?");
  SetColor(nameText, level.isOpen ? nameColor : nameLockedColor);
  SetActive(halo, level.isFloating);
  // Bob leaves a tile alone once it no longer floats, so the offset it left is cleared here.
  if (!level.isFloating) SetPosition(floatRoot, {});
}

// --- the path ---

void KtkSkyPath::Created() {
  // A step is 0.6 of the view, 1152 of 1920. It counts from the scroll of the moment, so a click
  // during an animation goes on from the point reached.
  WhenClicked(prevButton, *this, [this] { AnimateScroll(CurrentScroll() - 0.6f * ViewportWidth()); });
  WhenClicked(nextButton, *this, [this] { AnimateScroll(CurrentScroll() + 0.6f * ViewportWidth()); });
  // DriftNebulae moves the uv past the edge of the picture, which needs textures that wrap.
  for (const auto& nebula : {nebulaBack, nebulaFront})
    if (nebula && nebula->texture)
      nebula->texture->SetOptions({.wrapX = engine::Wrap::Repeat, .wrapY = engine::Wrap::Repeat});
}

// y is negative downwards: index 0 lies at (230, -520), index 1 at about (430, -663).
Vec2 KtkSkyPath::PlaceOf(int index) const {
  float i = static_cast<float>(index);
  return {pathLeft + nodeSpacing * i, -(waveCenterY + waveAmplitude * std::sin(waveStep * i))};
}

void KtkSkyPath::BuildSky(int count) {
  if (!skyContent || !nodesLayer || !nodeTemplate) return;
  nodesLayer->ClearChildren();
  if (linesLayer) linesLayer->ClearChildren();
  _nodes.clear();
  _lines.clear();
  // Ten levels end at x 2030, which makes the content 2790 wide. With no levels, max keeps the
  // index at 0.
  SetSize(skyContent, {PlaceOf(std::max(0, count - 1)).x + pathRightPadding, skyContent->transform().Size().y});
  for (int i = 0; i < count; ++i) {
    auto* node = match::ShownCopy(nodeTemplate, nodesLayer, base::Format("Level{0}", i + 1))->Get<KtkNodeView>();
    SetPosition(node, PlaceOf(i));
    WhenClicked(node->button, *node, [this, i] { levelClicked.Raise(i); });
    _nodes.push_back(node);
    if (i > 0) _lines.push_back(AddPathSegment(lineTemplate, linesLayer, PlaceOf(i - 1), PlaceOf(i)));
  }
}

void KtkSkyPath::Show(const PuzzleListSO& list, const CampaignStars& stars, int selected) {
  // The list needs at least as many puzzles as there are levels in stars, since one index reads
  // both.
  if (stars.Count() != std::ssize(_nodes)) BuildSky(stars.Count());
  _floating = nullptr;
  for (int i = 0; i < std::ssize(_nodes); ++i) {
    if (i == stars.FirstBlocking()) _floating = _nodes[i];
    _nodes[i]->Bind({.puzzle = list.puzzles[i],
                     .number = i + 1,
                     .stars = stars.ofLevel[i],
                     .isOpen = stars.IsUnlocked(i),
                     .isOrb = orbEvery >= 1 && (i + 1) % orbEvery == 0,
                     .isSelected = i == selected,
                     .isFloating = i == stars.FirstBlocking()});
  }
  for (std::size_t i = 0; i < _lines.size(); ++i) {
    // Line i runs from level i to level i + 1, so it lights up with the first star of the level it
    // leaves.
    bool isLit = stars.ofLevel[i] > 0;
    PaintPathSegment(_lines[i], isLit ? lineLitColor : lineColor, isLit ? lineLitWidth : lineWidth);
  }
}

// --- scrolling ---

float KtkSkyPath::ViewportWidth() const { return skyScroll ? ViewportSize(*skyScroll).x : 1920; }

float KtkSkyPath::CurrentScroll() const { return -match::PositionOf(skyContent).x; }

float KtkSkyPath::ClampScroll(float x) const {
  return skyContent ? base::Clamp(x, 0.0f, skyContent->transform().Size().x - ViewportWidth()) : 0;
}

void KtkSkyPath::SetScroll(float x) { SetPosition(skyContent, {-ClampScroll(x), match::PositionOf(skyContent).y}); }

void KtkSkyPath::ScrollToLevel(int index, bool animate) {
  if (index < 0 || index >= std::ssize(_nodes)) return;
  // ClampScroll reads sizes, so the layout is brought up to date before the target is worked out.
  engine::RebuildLayout(*this);
  if (animate) return AnimateScroll(PlaceOf(index).x - focusX);
  _scrolling.Stop();
  // Index 5 lies at x 1230 and gives a scroll of 530. Index 0 gives -470, which the clamp raises
  // to 0.
  SetScroll(PlaceOf(index).x - focusX);
}

void KtkSkyPath::AnimateScroll(float to) {
  if (skyScroll) skyScroll->Stop();
  // The target is clamped before the tween starts, so the easing runs out at the edge instead of
  // being cut off there.
  _scrolling.Restart(*this,
                     match::RealTween(ScrollAnimSeconds, [this, from = CurrentScroll(), to = ClampScroll(to)](float t) {
                       SetScroll(base::Lerp(from, to, base::Smoothstep(t)));
                     }));
}

// --- what moves by itself ---

void KtkSkyPath::Frame() {
  float time = static_cast<float>(engine::Time().realTime);
  DriftNebulae(time);
  if (_floating) Bob(*_floating, time);
}

void KtkSkyPath::DriftNebulae(float time) {
  if (nebulaTileWidth <= 0) return;
  // A scroll of 2400 shifts the back by 840 and the front by 1176. Dividing by the tile width
  // turns this into repeats of the picture.
  float shift = CurrentScroll() * nebulaParallax, back = nebulaTileWidth, front = nebulaTileWidth * 1.3f;
  if (nebulaBack)
    nebulaBack->uv = {(shift - time * nebulaBackSpeed) / back, 0, nebulaBack->transform().Size().x / back, 1};
  if (nebulaFront)
    nebulaFront->uv = {(shift * 1.4f - time * nebulaFrontSpeed) / front, 1, nebulaFront->transform().Size().x / front,
                       -1};
}

void KtkSkyPath::Bob(KtkNodeView& node, float time) {
  // The wave runs from -1 to 1, which lifts the tile between 0 and floatAmplitude and takes the
  // halo's alpha from 0.2 to 0.9. The lower limit of 0.1 keeps a period of 0 from dividing by
  // zero.
  float wave = std::sin(fullTurn * time / std::max(0.1f, floatPeriod));
  SetPosition(node.floatRoot, {0, (0.5f * wave + 0.5f) * floatAmplitude});
  SetScale(node.halo, 1 + 0.1f * wave);
  SetAlpha(node.halo, 0.55f + 0.35f * wave);
}

Sequence KtkShootingStars::Fall() {
  base::Random& random = base::SharedRandom();
  // The first wait may be as short as 1 second; from the second round on minDelay is the lower
  // limit.
  for (float soonest = 1;; soonest = minDelay) {
    SetActive(streak, false);
    co_await engine::RealSeconds(random.Between(soonest, maxDelay));
    Rect sky = transform().Rect();
    Vec2 from{random.Between(sky.x + 0.3f * sky.width, sky.Right()), random.Between(sky.Center().y, sky.Top() - 40)};
    // At 24 degrees and 700 units this is about (639, 285). It is subtracted below, so the streak
    // falls to the left.
    Vec2 way = Vec2{std::cos(angle * fullTurn / 360), std::sin(angle * fullTurn / 360)} * distance;
    SetActive(streak, true);
    SetAngle(streak, angle);
    co_await match::RealTween(duration, [this, from, way](float t) {
      SetPosition(streak, from - way * t);
      SetAlpha(streak, ui::Ease::Flash(t, 0.15f));
    });
  }
}

}  // namespace features
