#pragma once
// A sound manager in a world, and what it plays.

#include <algorithm>

#include "engine/objects/world.h"
#include "engine/sound/audio_source.h"
#include "ui/sound/sound_manager.h"

// With the game's own sounds: the asset roots have to hold them.
struct Heard {
  engine::World& world;
  ui::SoundManager& manager;

  explicit Heard(engine::World& where) : world(where), manager(Prepare(where)) {}
  static ui::SoundManager& Prepare(engine::World& world) {
    engine::RegisterSounds();
    engine::Object& object = world.Create("Sounds");
    object.SetActive(false);
    auto& manager = object.Add<ui::SoundManager>();
    manager.menuMusic.clip = "music/menu";
    manager.gameMusic.clip = "music/match";
    manager.gameMusic.volume = 0.8f;
    manager.gameMusic.title = "Marche";
    object.SetActive(true);
    return manager;
  }

  std::vector<engine::AudioSource*> Sources() const { return world.All<engine::AudioSource>(); }
  engine::AudioSource& Find(std::string_view clip) const {
    auto sources = Sources();
    return **std::ranges::find_if(sources, [&](auto* source) { return source->clip && source->clip->Path() == clip; });
  }
  // The effects and voices that sound now, oldest source first; they are silent afterwards.
  std::string Take() const {
    std::string names;
    for (engine::AudioSource* source : Sources()) {
      if (source->group == engine::SoundGroup::Music || !source->IsPlaying()) continue;
      names += (names.empty() ? "" : " ") + std::string(source->clip->Name());
      source->Stop();
    }
    return names;
  }
};
