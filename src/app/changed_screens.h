#pragma once
// A screen that got another size and language while it stood there, against the same screen begun with both: names the
// texts that it wouldn't show then, and what wouldn't lie where it does.

#include <string>
#include <vector>

namespace engine {
class World;
}

namespace app {

// A line for each thing that is seen: where it is (parts of the interface in pixels, others in the world's units), how
// large, its line in a template, its path and, of a text, the words. Tabs stand between them.
std::string ListPlaces(engine::World& world);

using Standing = std::vector<std::string>;  // what that has listed at one moment

// All of them in a program's output. The other lines stay in it.
std::vector<Standing> TakePlaces(std::string& output);

// A line for each fault. `fresh` are some looks at the start in the new size and language: what differs between them
// does so by itself, and isn't compared. Nor are texts that are others than before the change.
std::vector<std::string> CompareChanged(const Standing& before, const Standing& changed,
                                        const std::vector<Standing>& fresh);

}  // namespace app
