/*
 * Moves the particles of a reveal and draws them into one mesh. Advance ages and moves what Add
 * has put in, drops what has reached its maxLife and marks the mesh, from which Fill draws the
 * rest.
 */
#include "ui/identity/reveal_particles.h"

#include "ui/identity/layers.h"
#include "ui/motion/ease.h"

namespace ui {

using namespace engine;

void RevealParticles::Advance(float seconds) {
  for (Particle& particle : _live) {
    particle.life += seconds;
    if (particle.kind == Kind::Confetti) particle.vel.x += std::sin(3 * (particle.life + particle.spin)) * 40 * seconds;
    // Drag that doesn't depend on the frame rate: after a second 0.08 of the speed is left, be it
    // in one step or in two of half a second with a factor of about 0.283 each.
    if (particle.kind == Kind::Spark) particle.vel = particle.vel * std::pow(0.08f, seconds);
    particle.pos += particle.vel * seconds;
  }
  std::erase_if(_live, [](const Particle& particle) { return particle.life >= particle.maxLife; });
  MarkMesh();
}

void RevealParticles::Clear() {
  _live.clear();
  MarkMesh();
}

void RevealParticles::Fill(Mesh& mesh) {
  for (const Particle& particle : _live)
    if (dot && particle.kind != Kind::Confetti)
      AddPlacedSprite(mesh, *dot, {-0.5f, -0.5f, 1, 1}, Placed(particle.pos, 0, particle.size),
                      particle.color.WithAlpha(Ease::Flash(particle.life / particle.maxLife, 0.12f)));
  // Confetti are plain coloured quads, so they come in a second pass without a sprite, after the
  // dots.
  mesh.Use(nullptr);
  for (const Particle& particle : _live) {
    if (particle.kind != Kind::Confetti) continue;
    // Half the size, because the corners run from -1 to 1.
    Affine place = Placed(particle.pos, -360 * particle.life * particle.spin, particle.size / 2);
    auto corner = [&](float x, float y) { return Vertex{place.Apply({x, y}), {}, particle.color}; };
    mesh.AddQuad(corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1));
  }
}

}  // namespace ui
