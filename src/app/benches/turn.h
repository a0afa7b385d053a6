#pragma once

#include <string>
#include <vector>

namespace engine {
class Object;
class World;
}// namespace engine

namespace match {
struct RecordedTurn;
}

namespace app {

// Plays a turn over and over: TURN.json, scenes in a .txt, or the demonstration of a spell, "narkuss banana".
void ShowTurn(engine::World& world, const std::string& of);
// The same for turns that follow each other, until the object is destroyed.
engine::Object& ShowTurns(engine::World& world, std::vector<match::RecordedTurn> turns);

}  // namespace app
