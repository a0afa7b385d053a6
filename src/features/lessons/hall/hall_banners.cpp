/*
 * Hangs a row of banners, one for each lesson in the catalog, and keeps them moving. Build fits
 * their width to the row, hangs and dresses them, writes their words and then places the coffer
 * and the zone around the row. Later, Select marks one banner and scrolls to it, while Animate
 * eases the banners towards the place that choice gives them. Whether a lesson is unlocked is
 * noted once, in Hang, so a change shows only when the hall is built anew.
 */
#include "features/lessons/hall/hall_banners.h"

#include "base/maths.h"
#include "base/text.h"
#include "engine/objects/clock.h"
#include "engine/ui/fitter.h"
#include "features/lessons/previews/lesson_preview_scenes.h"
#include "features/parts.h"

namespace features {

void HallBanners::Build(std::string_view unsealedId) {
  int count = static_cast<int>(ArenaLessonCatalog::All().size());
  // 6 lessons give 1190 / 6 - 20, about 178; 5 would give 218 and are held to 196. The max keeps
  // an empty catalog from dividing by zero.
  float width = std::min(_view.bannerMaxWidth, _view.bannerRowWidth / std::max(count, 1) - _view.bannerGap);
  float step = width + _view.bannerGap;
  for (int i = 0; _view.bannerTemplate && i < count; ++i) Hang(i, _view.bannerLeft + step * i, width);
  // The lesson just seen starts without its seal, which HallChest then brings down in its stamp
  // animation.
  for (const Banner& banner : _banners) Dress(banner, banner.Def->Completed() && banner.Def->Id != unsealedId);
  Write();
  PlaceNeighbours(step * count - _view.bannerGap);
}

void HallBanners::Write() {
  for (const Banner& banner : _banners) {
    const LessonBannerView& parts = *banner.parts;
    // The same title goes to both labels, as Dress shows one or the other.
    for (Ref<Text> title : {parts.title, parts.lockedTitle}) SetText(title, base::Upper(banner.Def->Title()));
    SetText(parts.duration, base::Upper(banner.Def->Duration()));
  }
}

void HallBanners::Hang(int index, float x, float width) {
  const ArenaLessonDef& lesson = ArenaLessonCatalog::All()[index];
  bool isUnlocked = ArenaLessonCatalog::IsUnlocked(index);
  LessonBannerView& parts = *ShowCopy(_view.bannerTemplate, _view.hallContent ? _view.hallContent : _view.inner);
  parts.object().Rename("Banner " + lesson.Roman);
  PinInHall(parts, {x, _view.bannerTop}, {width, isUnlocked ? _view.bannerHeight : _view.bannerLockedHeight});
  SetSize(parts.cloth, {width, isUnlocked ? _view.bannerHeight - 20 : _view.bannerLockedHeight - 30});
  WhenClicked(parts.button, parts, [this, index] { clicked.Raise(index); });
  // The height is read after PinInHall has placed the banner, as Move measures the drop from it.
  // The lesson is kept by address, so the catalog must stay where it is.
  _banners.push_back({&lesson, index, parts, isUnlocked, parts.transform().AnchoredPosition().y});
}

void HallBanners::Dress(const Banner& banner, bool isSealed) const {
  const LessonBannerView& parts = *banner.parts;
  SetSprite(parts.cloth, banner.isUnlocked ? _config->bannerSprite : _config->bannerLockedSprite);
  SetText(parts.number, banner.Def->Roman);
  SetColor(parts.number, banner.isUnlocked ? HallColors::GoldText : HallColors::LockedNumber);
  for (Part part : {Part(parts.lockIcon), Part(parts.lockedTitle)}) SetActive(part, !banner.isUnlocked);
  for (Part part : {Part(parts.miniFrame), Part(parts.title), Part(parts.duration)}) SetActive(part, banner.isUnlocked);
  SetActive(parts.seal, isSealed);
  SetActive(parts.nextFlag, banner.isUnlocked && !banner.Def->Completed());
  if (banner.isUnlocked) ShowMiniature(banner);
}

void HallBanners::ShowMiniature(const Banner& banner) const {
  const LessonBannerView& parts = *banner.parts;
  const ArenaLessonsConfigSO::LessonPreview* preview = _config->PreviewFor(banner.Def->Id);
  // A poster needs both a texture in the config and a picture in the banner to show it; otherwise
  // the drawn miniature takes its place, and Animate draws it for as long as it is active.
  Ref<engine::Texture> poster = preview && parts.poster ? preview->poster : nullptr;
  SetActive(parts.poster, static_cast<bool>(poster));
  SetActive(parts.mini, !poster);
  SetTexture(parts.poster, poster);
  if (poster)
    parts.poster->object().GetOrAdd<engine::AspectFitter>().aspect = poster->Size().x / std::max(poster->Height(), 1);
  else if (parts.mini) parts.mini->Init(_config);
}

void HallBanners::PlaceNeighbours(float rowWidth) const {
  // This zone is also what TutorialRect gives for "banners"; it reaches 8 past the row on either
  // side and starts 12 above it.
  PinInHall(_view.bannersZone, {_view.bannerLeft - 8, _view.bannerTop - 12}, {rowWidth + 16, _view.bannerHeight + 10});
  // The left margin is repeated on the right: a row of 1170 makes the content 2 * 56 + 1170 = 1282
  // wide.
  if (_view.hallScroll && _view.hallScroll->IsEnabled() && _view.hallContent)
    SetSize(_view.hallContent, {2 * _view.bannerLeft + rowWidth, _view.hallContent->transform().Size().y});
  if (!_view.coffer || !_view.cofferFollowsBanners) return;
  engine::Transform& coffer = _view.coffer->transform();
  float middle = _view.bannerLeft + rowWidth + _view.bannerGap + _view.cofferAfterBanners;
  // Only x is new. The coffer's own upper edge is turned into the downward y that PinInHall
  // expects, which holds for a coffer anchored to the top of its parent.
  PinInHall(_view.coffer, {middle - coffer.Size().x / 2, -coffer.OffsetMax().y}, coffer.Size());
}

// Null where no banner has this id, as when there was no template to hang.
Object* HallBanners::SealOf(std::string_view lessonId) const {
  for (const Banner& banner : _banners)
    if (banner.Def->Id == lessonId) return banner.parts->seal.Get();
  return nullptr;
}

void HallBanners::Select(int index) {
  _selected = index;
  for (const Banner& banner : _banners) {
    bool isLit = banner.Index == index && _config->bannerSelectedSprite;
    // Locked banners keep the cloth that Dress gave them, even when chosen.
    if (banner.isUnlocked)
      SetSprite(banner.parts->cloth, isLit ? _config->bannerSelectedSprite : _config->bannerSprite);
  }
  CenterBanner(index);
}

// Scrolls so that the banner's middle meets the viewport's, as a share of the hidden width.
// Content of 1282 in a viewport of 800 hides 482; a middle at 740 gives (740 - 400) / 482, about
// 0.71. Banners near the ends clamp to 0 or 1. With 1 or less hidden there is nothing to scroll,
// and the division is avoided.
void HallBanners::CenterBanner(int index) const {
  Ref<engine::ScrollView> scroll = _view.hallScroll;
  if (!scroll || !scroll->IsEnabled() || !scroll->content || !scroll->viewport || index >= std::ssize(_banners)) return;
  float scale = scroll->content->transform().LocalScale().x, seen = scroll->viewport->transform().Size().x;
  float hidden = scroll->content->transform().Size().x * scale - seen;
  if (hidden <= 1) return;
  const engine::Transform& banner = _banners[index].parts->transform();
  float middle = banner.OffsetMin().x + banner.Size().x / 2;
  scroll->SetPosition({base::Clamp01((middle * scale - seen / 2) / hidden), scroll->Position().y});
}

// Neighbours take turns in drawing their miniatures.
void HallBanners::Animate() {
  for (const Banner& banner : _banners) {
    if (IsActive(banner.parts->mini) && (engine::Time().frame + banner.Index) % 2 == 0) {
      double length = LessonPreviewScenes::Length(banner.Def->Id);
      // Taken from the clock rather than counted up, so skipping every second frame does not slow
      // the scene. The 1.7 s for each index keep neighbours out of step.
      double t = base::Repeat(engine::Time().realTime + banner.Index * 1.7, length);
      LessonPreviewScenes::Draw(banner.Def->Id, *banner.parts->mini, static_cast<float>(t), true);
    }
    Move(banner);
  }
}

void HallBanners::Move(const Banner& banner) const {
  engine::Transform& rect = banner.parts->transform();
  bool isSelected = banner.Index == _selected;
  // A share of the remaining way, not a fixed speed: at 60 frames a second about a sixth each
  // frame, so the banner slows as it arrives.
  float pull = static_cast<float>(engine::Time().realDelta) * 10;
  Vec2 at = rect.AnchoredPosition();
  rect.SetAnchoredPosition({at.x, base::Lerp(at.y, banner.BaseY - (isSelected ? _view.selectedDrop : 0), pull)});
  if (!base::Approximately(_view.selectedScale, 1))
    rect.SetLocalScale(base::Lerp(rect.LocalScale().x, isSelected ? _view.selectedScale : 1, pull));
  // Banners with the flag sway, the index shifting their phase; the others are set back to 0.
  double sway = IsActive(banner.parts->nextFlag) ? std::sin(engine::Time().realTime * 1.3 + banner.Index) * 1.2 : 0;
  SetAngle(banner.parts->cloth, static_cast<float>(sway));
}

}  // namespace features
