#pragma once
// What the command line names: a scene, a template, a test bench.

#include "engine/app/game.h"
#include "engine/app/options.h"
#include "engine/objects/object.h"

namespace engine {

// A name that isn't there is a UsageFault with those that come close.
void CheckNames(const Game& game, const Options& options);
const Bench& FindBench(const Game& game, std::string_view name);

void LoadFirstScene(const Game& game, const Options& options, World& world);
void Show(const Game& game, const Options& options, World& world);  // in that scene, when all is running
void ShowTemplate(World& world, std::string_view path);  // on a canvas, or before a camera that fits it
std::string ListAll(const Game& game);

}  // namespace engine
