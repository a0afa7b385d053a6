#pragma once
// The layer in which sparks, rings and confetti fly. Places count from the screen's upper left corner, y downwards.

#include <functional>
#include <list>

#include "engine/ui/picture.h"
#include "match/common.h"
#include "ui/style/rgb.h"

namespace match {

// Things to do at given moments, and over given times. Whatever runs may add more, or clear them all.
class Timeline {
 public:
  using Action = std::function<void()>;
  using Step = std::function<void(float /*0 to 1*/)>;

  float Now() const { return _now; }
  void At(float at, Action run) { _events.push_back({at, std::move(run)}); }
  void Tween(float start, float dur, Step step, Action end = {}) {
    _tweens.push_back({start, dur, std::move(step), std::move(end)});
  }
  void Advance(float seconds);
  void Clear();  // it begins at 0 again

 private:
  struct Ev {
    float at;
    Action run;
  };
  struct Tw {
    float start, dur;
    Step step;
    Action end;
  };
  bool Run(Action action);  // false when it cleared the timeline
  std::list<Ev> _events;
  std::list<Tw> _tweens;
  float _now = 0;
  int _timesCleared = 0;
};

inline void PlaceAt(engine::Part part, Vec2 place) { engine::SetPosition(part, {place.x, -place.y}); }

class EndEffects : public Component {
 public:
  static constexpr std::size_t MaxParticles = 600;
  Ref<Object> fxLayer, flashTemplate, shockTemplate, plusTemplate, sparkTemplate;
  Ref<engine::Picture> particleTemplate;
  Ref<engine::Sprite> starShape;
  Color goldParticle = ui::Rgb(0xFFE08A);
  FIELDS(EndEffects, fxLayer, flashTemplate, shockTemplate, plusTemplate, sparkTemplate, particleTemplate, starShape,
         goldParticle)

  Timeline timeline;

  void Burst(Vec2 place, Color color, int count);
  void Slam(Vec2 place, float size, Color light);
  void Fly(Vec2 from, Vec2 to, Timeline::Action arrived);
  void Finale(float y, Color light);
  void Pop(Ref<Object> part);

  void Advance(float seconds);
  void Stop();  // the timeline is empty and at 0 again

 private:
  struct Particle {
    Vec2 p, v;
    float g = 0, life = 0;
    Color c;
    bool star = false;
    float age = 0, rot = 0, vr = 0;
    Ref<engine::Picture> img;
  };
  using Show = std::function<void(Object& effect, float k)>;
  void Spawn(Ref<Object> original, Vec2 place, float seconds, Show show, Timeline::Action end = {});
  void Emit(Particle particle, float size);
  bool Move(Particle& particle, float dt);  // whether it still lives
  void Recycle(Ref<engine::Picture> image);

  std::vector<Particle> _parts;
  std::vector<Ref<engine::Picture>> _pool;
  std::vector<Ref<Object>> _spawned;
};

}  // namespace match
