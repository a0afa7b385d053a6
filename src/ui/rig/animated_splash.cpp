/*
 * Puts an animated skeleton in the place of a picture whose sprite belongs to a skin with moving
 * art. Refresh finds or creates the splash below the picture, and Show loads the skeleton, fits it
 * and disables the picture, which stays the source of size and colour. Late then follows the
 * picture each frame, and an enabled picture tells it that a screen has changed something.
 * Specials start on appearing, on a click or by the ambient timer, and lead back to idle.
 */
#include "ui/rig/animated_splash.h"

#include "base/random.h"
#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "ui/sound/sound_manager.h"

namespace ui {

using engine::Ref, engine::Picture;

static AnimatedSplash* SplashOf(Ref<Picture> image, engine::Inactive inactive) {
  return image ? image->object().InChildren<AnimatedSplash>(inactive) : nullptr;
}

// --- for screens ---

const content::SkinSO* AnimatedSplash::SkinOf(const Picture& image) {
  return image.sprite ? content::Get().pawns.FindAnimatedBySplash(image.sprite->Path()) : nullptr;
}

void AnimatedSplash::Refresh(Ref<Picture> image, float ambientMin, float ambientMax, bool playAppear) {
  if (!image) return;
  const content::SkinSO* skin = SkinOf(*image);
  AnimatedSplash* splash = SplashOf(image, engine::Inactive::Include);
  // Hidden splashes count too, so that one is used again instead of a second being added.
  if (!skin) {
    if (splash) splash->Hide();
    return;
  }
  if (!splash) {
    splash = &image->object().AddChild("AnimatedSplash").Add<AnimatedSplash>();
    splash->_image = image;
  }
  splash->_ambientMin = ambientMin;
  // A maximum below the minimum is raised to it: with 5 and 0 the special comes every 5 seconds.
  splash->_ambientMax = std::max(ambientMin, ambientMax);
  splash->Show(*skin, playAppear);
}

void AnimatedSplash::PlayAppear(Ref<Picture> image) {
  AnimatedSplash* splash = SplashOf(image, engine::Inactive::Skip);
  if (splash && splash->_skin) splash->PlaySpecial();
}

void AnimatedSplash::SetInteractive(Ref<Picture> image, bool on) {
  AnimatedSplash* splash = SplashOf(image, engine::Inactive::Include);
  if (!splash) return;
  splash->_isInteractive = on;
  if (splash->_skeleton) splash->_skeleton->isPointerTarget = on;
}

bool AnimatedSplash::ClickAt(engine::Part root, const engine::PointerEvent& event) {
  if (!root) return false;
  for (AnimatedSplash* splash : root->AllInChildren<AnimatedSplash>()) {
    if (!splash->_skin || !splash->_skeleton || !engine::ContainsPixel(splash->_skeleton, event.position)) continue;
    // A click during a special does not restart it but still counts as taken.
    if (!splash->SpecialPlaying()) splash->PlaySpecial();
    return true;
  }
  return false;
}

// --- showing ---

void AnimatedSplash::Show(const content::SkinSO& skin, bool playAppear) {
  // Has to be read before the lines below activate the object and set the skin.
  bool isNew = !object().IsActive() || !_skin;
  // Only an enabled picture is asked, as one that is disabled is already being replaced by the
  // skeleton.
  if (_image && _image->IsEnabled()) _forwardsClicks = _image->isPointerTarget;
  object().SetActive(true);
  bool isOther = _skin != &skin || !_skeleton;
  _skin = &skin;
  if (!_skeleton) MakeSkeleton();
  auto data = engine::Load<engine::SkeletonAsset>(skin.animatedSplash.Text());
  if (isOther || _skeleton->skeleton != data) {
    if (skin.animatedSplashMaterial)
      _skeleton->material = engine::Load<engine::Material>(skin.animatedSplashMaterial.Text());
    SetSkeletonData(_skeleton, data, Idle);
  }
  // Forces Fit to work even at an unchanged size, since frame and origin differ from skin to skin.
  _fittedSize = {-1, -1};
  Fit();
  if (playAppear && (isNew || isOther)) PlaySpecial();
  if (!_image) return;
  _skeleton->color = _image->color;
  _image->SetEnabled(false);
}

void AnimatedSplash::MakeSkeleton() {
  _skeleton = object().AddChild("Skeleton").Add<engine::SkeletonGraphic>();
  _skeleton->isPointerTarget = _isInteractive;
  _skeleton->object().Add<AnimatedSplashClick>().owner = this;
}

void AnimatedSplash::Hide() {
  _skin = nullptr;
  // A picture without a sprite stays off, so no blank rectangle appears.
  if (_image) _image->SetEnabled(static_cast<bool>(_image->sprite));
  object().SetActive(false);
}

// Lays the square frame that the skeleton was drawn in over the picture.
void AnimatedSplash::Fit() {
  if (!_image || !_skin || !_skeleton || _image->transform().Size() == _fittedSize) return;
  _fittedSize = _image->transform().Size();
  transform().SetAnchors({0, 0}, {1, 1});
  transform().SetPivot({0.5f, 0.5f});
  transform().SetOffsets({}, {});

  float frame = std::max(_skin->animatedSplashFramePx, 1.0f);
  // A picture of 512 by 256 with a frame of 1024 gives 0.5 and 0.25; if it keeps its aspect, both
  // become 0.25.
  base::Vec2 scale = _fittedSize / frame;
  if (_image->keepsAspect) scale.x = scale.y = std::min(scale.x, scale.y);
  engine::Transform& place = _skeleton->transform();
  place.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  place.SetPivot({0.5f, 0.5f});
  place.SetSizeDelta({frame, frame});
  place.SetLocalScale({scale.x, scale.y, 1});
  // The origin counts from the frame's lower left corner, the anchor from its middle: with a frame
  // of 1000, an origin of 500, 0 and scale 0.5, the skeleton sits at 0, -250.
  place.SetAnchoredPosition(scale * (_skin->animatedSplashOrigin - base::Vec2{frame, frame} / 2));
}

// --- specials ---

const engine::Animation* AnimatedSplash::SpecialOf(const engine::SkeletonData& data) {
  if (const engine::Animation* exact = data.FindAnimation(Special)) return exact;
  // Without an exact match the first animation whose name begins that way will do.
  auto first =
      std::ranges::find_if(data.animations, [](const auto& animation) { return animation.name.starts_with(Special); });
  return first == data.animations.end() ? nullptr : &*first;
}

void AnimatedSplash::PlaySpecial() {
  engine::Skeleton* pose = _skeleton ? _skeleton->Pose() : nullptr;
  if (!pose) return;
  // Every special, clicked ones too, draws the next ambient time anew, counted from its start.
  _nextAmbient = world().clock().realTime + base::SharedRandom().Between(_ambientMin, _ambientMax);
  const engine::Animation* special = SpecialOf(pose->Data());
  if (!special) {
    Play(_skeleton, Idle, true, SplashMix);
    return;
  }
  Play(_skeleton, special->name, false, SplashMix);
  // Idle has to follow in the queue, as Late starts an ambient special only from idle.
  Queue(_skeleton, Idle, true, 0, SplashMix);
  if (_skin) SoundManager::Instance().PlaySound(_skin->animatedSplashSpecialSound);
}

bool AnimatedSplash::SpecialPlaying() const {
  engine::AnimationState* state = _skeleton ? _skeleton->State() : nullptr;
  engine::TrackEntry* entry = state ? state->Current() : nullptr;
  return entry && entry->Name().starts_with(Special) && !entry->IsComplete();
}

void AnimatedSplash::PointerClick(engine::PointerEvent&) {
  if (_isInteractive) PlaySpecial();
}

void AnimatedSplash::ClickSkeleton(engine::PointerEvent& event) {
  // With ambient specials on, a click here starts none, but the picture still gets it if it was a
  // pointer target.
  if (_isInteractive && _ambientMin <= 0 && !SpecialPlaying()) PlaySpecial();
  if (_forwardsClicks && _image) engine::Click(_image, event);
}

// --- every frame ---

void AnimatedSplash::Late() {
  if (!_skin) return;
  if (_image && _image->IsEnabled()) {  // a screen gave it another sprite
    // With the same skin the running animation goes on and only the picture is disabled again; any
    // other sprite ends the splash until the next Refresh.
    if (SkinOf(*_image) != _skin) return Hide();
    _image->SetEnabled(false);
  }
  if (_ambientMin > 0 && world().clock().realTime >= _nextAmbient && _skeleton && _skeleton->Animation() == Idle)
    PlaySpecial();
  // Copied each frame, so fading the disabled picture fades the skeleton.
  if (_image && _skeleton) _skeleton->color = _image->color;
  Fit();
}

}  // namespace ui
