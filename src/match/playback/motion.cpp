#include "match/playback/motion.h"

#include "engine/graphics/graphic.h"
#include "engine/objects/object.h"

namespace match::playback {

Sequence FadeOutAndDestroy(Ref<Object> object, float seconds) {
  struct Shown {
    Ref<engine::Graphic> graphic;
    float alpha;
  };
  std::vector<Shown> all;
  if (object)
    for (engine::Graphic* graphic : object->AllInChildren<engine::Graphic>()) all.push_back({graphic, graphic->color.a});
  if (!all.empty())
    co_await Animate(object, seconds, [&all](Object&, float k) {
      for (const Shown& shown : all) engine::SetAlpha(shown.graphic, shown.alpha * (1 - k));
    });
  engine::Destroy(object);
}

Sequence DelayedFadeOutAndDestroy(Ref<Object> object, float delay, float seconds) {
  co_await engine::Seconds(delay);
  co_await FadeOutAndDestroy(object, seconds);
}

}  // namespace match::playback
