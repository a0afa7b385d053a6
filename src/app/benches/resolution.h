#pragma once
// What tells a turn, in matches that two hasty computer players have played.

#include <string>

#include "net/wire/replay_payload.h"

namespace engine {
class World;
}

namespace app {

void ShowHistory(engine::World& world, const std::string& turns);   // open, after so many turns
void ShowSpellOrder(engine::World& world, const std::string& turns);
void ShowPhaseBar(engine::World& world, const std::string& phase);  // the turn stands still there
void ShowReplay(engine::World& world, const std::string& file);     // a "replayData" message; an example without one

// The same one as long as the rules stay: a dozen turns at least, up to a win.
net::ReplayPayload ExampleMatch();

}  // namespace app
