#pragma once
// One of the three places for a star, and how a star comes into it and moves there.

#include "engine/graphics/graphic.h"
#include "match/common.h"
#include "match/end/kill_the_king/end_effects.h"
#include "ui/style/rgb.h"

namespace match {

class StarSlot : public Component {
 public:
  Ref<engine::Graphic> halo, socket, rubyHighlight;
  Ref<Object> star, ring;
  float ghostAlpha = 0.26f;
  Color haloColor = ui::Rgb(0xFFC94A, 115);
  FIELDS(StarSlot, halo, socket, rubyHighlight, star, ring, ghostAlpha, haloColor)

  void Reset(Vec2 place, float size);
  Vec2 Place() const { return _place; }
  float Size() const { return _size; }

  void Open(Timeline& timeline, float at);
  void ShowGhost(Timeline& timeline, float at);  // held before, missed this time
  void WinAgain(Timeline& timeline, float at);
  void FlyIn(Timeline& timeline, float at, Vec2 from);

  void Give(float now) { _fx.giveT = now; }
  void Wave(float now) { _fx.waveT = now; }
  void Idle(float now) { _fx.idleT = now; }
  void Animate(float now);

 private:
  struct SlotFx {
    bool isResting = false;  // won, and arrived
    float giveT = -1, waveT = -1, haloT = -1, idleT = -1;  // when each began; below 0: not yet
  };
  void Win(Timeline& timeline, float at, float seconds, Timeline::Step step);
  void NewStarStep(Vec2 from, float t);

  SlotFx _fx;
  Vec2 _place;
  float _size = 0;
};

}  // namespace match
