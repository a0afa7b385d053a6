#pragma once
// What moves around a chest by itself: rays that turn behind it, motes that rise, dots that circle it.

#include "features/shop/chests/chest_look.h"

namespace features {

class ChestAmbience : public Component {
 public:
  Ref<Graphic> ambient;
  Ref<Picture> vignette;
  std::vector<Ref<Graphic>> rayLayers;
  Ref<Object> orbitRoot, motesRoot;
  Ref<Graphic> orbitDotTemplate, moteTemplate;
  FIELDS(ChestAmbience, ambient, vignette, rayLayers, orbitRoot, orbitDotTemplate, motesRoot, moteTemplate)

  float raySpeed = 1;  // times their usual one

  void Dress(const ChestFx& fx);
  void DimRays(float part);  // that is left of them
  void TurnOrbit(float radians);
  void HideOrbit();

  void Created() override;
  void Frame() override;

 private:
  struct Mote {
    Ref<Graphic> graphic;
    float speed, phase, x;
  };
  void SetUpMotes();
  void SetUpOrbit();
  void MoveMotes();

  ChestFx _fx{};
  std::vector<Mote> _motes;  // both are kept from chest to chest
  std::vector<Ref<Graphic>> _orbitDots;
  float _orbitAngle = 0;
};

}  // namespace features
