/*
 * Declares the factories that hand lessons out as owning base-class pointers, which lets the
 * lesson classes stay local to their source files.
 */
#pragma once
// Each call makes a lesson anew.

#include <memory>

namespace features {

// Code that destroys a returned pointer needs the full type.
class ArenaLesson;

std::unique_ptr<ArenaLesson> MakeLessonSelection();
std::unique_ptr<ArenaLesson> MakeLessonRevive();
std::unique_ptr<ArenaLesson> MakeLessonDuel();
std::unique_ptr<ArenaLesson> MakeLessonOrbs();
std::unique_ptr<ArenaLesson> MakeLessonSpellOrder();
std::unique_ptr<ArenaLesson> MakeLessonStates();
std::unique_ptr<ArenaLesson> MakeLessonMirror();

}  // namespace features
