/*
 * Declares how to open the hall of lessons in a given state and how to film its previews.
 */
#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

void ShowLessonHall(engine::World& world, const std::string& state);
void RecordLessonPreviews(engine::World& world, const std::string& folderAndLessons);

}  // namespace app
