/*
 * Moves and scales the title between a big pose, read from where it stands when it is looked up,
 * and a small one derived from that. FindTitle has to run first, as TweenTitle does nothing
 * without a title.
 */
#include "menu/sign_in/motion/title_tween.h"

#include "engine/objects/world.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"

namespace menu {
namespace {

constexpr float tweenSeconds = 0.8f;

engine::Object* TitleIn(engine::World& world) {
  for (engine::Object* root : world.Roots())
    if (root->Name() == "Title") return root;
  return engine::Part(world.Find<TitleAnimController>(engine::Inactive::Include)).Get();
}

}  // namespace

void TitleTween::FindTitle(float smallScale, float smallRise) {
  _title = TitleIn(world());
  if (!_title) return;
  _big = Now();
  // With smallScale 0.5 and smallRise 2, a title of scale 1 at height 3 gets 0.5 at height 5.
  _small = {_big.position + base::Vec3{0, smallRise, 0}, _big.scale * smallScale};
}

TitleTween::Pose TitleTween::Now() const { return {_title->transform().Position(), _title->transform().LocalScale()}; }

void TitleTween::TweenTitle(bool big) {
  if (!_title) return;
  // Starting from the present pose lets a tween be turned round halfway without a jump. The title
  // is tested in each step, because it may be gone before the tween ends.
  auto place = [title = _title, from = Now(), to = big ? _big : _small](float k) {
    if (!title) return;
    float eased = ui::Ease::InOut(k);
    title->transform().SetPosition(from.position * (1 - eased) + to.position * eased);
    title->transform().SetLocalScale(from.scale * (1 - eased) + to.scale * eased);
  };
  _tween.Restart(*this, ui::RealTween(tweenSeconds, place));
}

}  // namespace menu
