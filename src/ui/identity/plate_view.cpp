/*
 * Shows a plate in its block and plays its entrance. SetPlate lays the art from PlateArt over the
 * still picture, the film and the shine, and prefers a film to moving layers. PlayDeploy starts a
 * clock that Frame carries through the unrolling and then the light; SetDeploy and SetShine stop
 * this clock and set one stage by hand.
 */
#include "ui/identity/plate_view.h"

#include "base/log.h"
#include "content/cosmetics/identity_catalogue.h"
#include "ui/identity/paint_image.h"

namespace ui {
namespace {

using namespace engine;

bool CanBeShown(const Film& film, const std::string& plateId) {
  VideoDecoder decoder;
  decoder.Take(film.frames.front());
  if (Image picture; decoder.ShowLast(picture)) return true;
  base::LogWarning("[PlateView] video illisible pour " + plateId + " : its first picture is broken (image fixe)");
  return false;
}

// How far right a name may reach on plates listed here; on others NameRect ends it at 770.
constexpr std::pair<std::string_view, float> nameRights[] = {
    {"sakura", 655}, {"ombre", 725},        {"champion", 730}, {"trophee", 730},      {"finaliste", 730},
    {"dragon", 735}, {"ktk_couronne", 735}, {"eclipse", 745},  {"ktk_roideche", 745},
};

Texture& BandTexture() {
  constexpr int width = 64;
  static Texture& texture =
      *new Texture("PlateShineBand", PaintImage(width, 1, [](int x, int) {
                     // Alpha forms a triangle: about 0.59 in the two middle columns, falling to
                     // about 0.01 at both ends.
                     return Color{1, 244 / 255.f, 214 / 255.f, 0.6f * (1 - std::abs(2 * (x + 0.5f) / width - 1))};
                   }));
  return texture;
}

// One coordinate of a cubic Bezier curve from 0 to 1, with a and b as those of its two control
// points.
float Bez(float a, float b, float t) { return 3 * (1 - t) * (1 - t) * t * a + 3 * (1 - t) * t * t * b + t * t * t; }

}  // namespace

bool PlateFilm::Show(Ref<VideoClip> clip, Ref<Sprite> shape, const std::string& plateId) {
  std::shared_ptr<const Film> film = screen && clip ? clip->Open() : nullptr;
  bool plays = film && CanBeShown(*film, plateId);
  SetActive(this, plays);
  SetActive(screen, false);
  // Stops the player before its target is freed. This runs for a null clip too, so changing to a
  // plate without a film ends the old one.
  if (_player) _player->Stop();
  _texture.reset();
  if (!plays) return false;

  SetSprite(object().Get<Picture>(), shape);
  _texture = std::make_unique<Texture>("PlateVideo_" + plateId, Image(film->width, film->height));
  _player = object().GetOrAdd<VideoPlayer>();
  _player->clip = clip;
  _player->target = screen->texture = _texture.get();
  _player->Play();
  return true;
}

void PlateFilm::Frame() {
  if (_player && _player->FrameNumber() > 0) SetActive(screen, true);
}

Ref<PlateView> PlateView::Create(Part parent, std::string_view plateId, bool red, bool animated) {
  PlateView* view = Spawn<PlateView>("elements/plate", parent);
  if (!view) return nullptr;
  view->transform().SetAnchors({0, 1}, {0, 1});
  view->transform().SetPivot({0, 1});
  // Both flags must be set before SetPlate, which chooses the pictures and the mirroring by them.
  view->red = red;
  view->animated = animated;
  view->SetPlate(plateId);
  return view;
}

void PlateView::SetPlate(std::string_view id) {
  plateId = id;
  PlateArt art = PlateArt::Of(plateId, red);
  SetSprite(image, art.still);
  SetSprite(shine, art.shape);
  SetColor(image, {});
  for (Part picture : {Part(image), Part(film), Part(shine)}) {
    SetPosition(picture, art.corner);
    SetSize(picture, art.size);
  }
  Ref<VideoClip> clip = animated && art.moving ? Load<VideoClip>(art.film) : nullptr;
  bool isFilmed = film && film->Show(clip, art.shape, plateId);
  // Layers move when the plate is animated and no film plays; null clears those of the plate
  // before.
  if (motion) motion->Show(animated && !isFilmed ? art.moving : nullptr, art.fit);
  SetTexture(band, &BandTexture());
  if (mirror) mirror->transform().SetLocalScale({red ? -1.f : 1.f, 1, 1});
  SetPosition(avatarBacking, BlockToAnchored(AvatarCenterLocal()));
  SetPosition(avatarAnchor, BlockToAnchored(AvatarCenterLocal()));
}

Rect PlateView::Clip(Rect rect) const {
  // For "sakura" NameRect ends at 655 instead of 770, so its width shrinks from 468 to 353. The
  // floor of 10 keeps the width positive.
  rect.width = std::max(10.f, std::min(rect.Right(), NameRightFor(plateId)) - rect.x);
  return rect;
}

Rect PlateView::Mirror(bool red, Rect rect) {
  // NameRect, from 302 to 770, starts at 960 - 770 = 190 when mirrored, with its width unchanged.
  if (red) rect.x = BlockSize.x - rect.Right();
  return rect;
}

float PlateView::NameRightFor(std::string_view plateId) {
  if (const content::IdentityItem* plate = content::PlateCatalog().Get(plateId))
    for (auto [kind, right] : nameRights)
      if (kind == plate->Kind) return right;
  return NameRect.Right();
}

void PlateView::PlayDeploy(float delay) {
  // A delay is a negative start: until the clock reaches 0 the plate stays folded and the light
  // hidden.
  _clock = -std::max(delay, 0.f);
  ShowDeploy(0);
  ShowShine(-1);
}

void PlateView::SetDeploy(float k) {
  _clock.reset();
  ShowDeploy(k);
}

void PlateView::SetShine(float u) {
  _clock.reset();
  ShowShine(u);
}

void PlateView::Frame() {
  if (!_clock) return;
  float t = *_clock += static_cast<float>(Time().realDelta);
  ShowDeploy(t / DeployDuration);
  // At t = 0.96 the plate is fully open and the light is halfway, (0.96 - 0.66) / 0.6 = 0.5. The
  // last step has u at 1 or more, which hides the light before the clock is dropped.
  ShowShine((t - DeployDuration) / ShineDuration);
  if (t >= DeployDuration + ShineDuration) _clock.reset();
}

void PlateView::ShowDeploy(float k) {
  if (!deploy) return;
  deploy->alpha = CubicBezier(0.2f, 0.8f, 0.3f, 1, k);
  // The eased alpha also drives the width: 0 gives 0.15 of it, 0.5 gives 0.575 and 1 the whole.
  deploy->transform().SetLocalScale({base::Lerp(DeployFromScale, 1.f, deploy->alpha), 1, 1});
}

void PlateView::ShowShine(float u) {
  bool shines = shine && u > 0 && u < 1;
  SetActive(shine, shines);
  if (!shines) return;
  Vec2 center{base::Lerp(ShineFromX, ShineToX, CubicBezier(0.42f, 0, 0.58f, 1, u)), AvatarCenter.y};
  // The band's position is relative to the shine, so the shine's own is taken off. At u = 0.5 the
  // centre is at 480, the middle of the block.
  SetPosition(band, BlockToAnchored(center) - shine->transform().AnchoredPosition());
}

// Finds the t at which the curve reaches x by halving the range 24 times, then returns its y. This
// needs x1 and x2 within 0 to 1, so that x does not fall as t grows.
float PlateView::CubicBezier(float x1, float y1, float x2, float y2, float x) {
  if (x <= 0 || x >= 1) return base::Clamp01(x);
  float low = 0, high = 1, t = 0;
  for (int halving = 0; halving < 24; ++halving) {
    t = (low + high) / 2;
    (Bez(x1, x2, t) < x ? low : high) = t;
  }
  return Bez(y1, y2, t);
}

}  // namespace ui
