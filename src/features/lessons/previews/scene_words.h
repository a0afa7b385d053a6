/*
 * Gives the scenes their shared colours, helpers of place and shape, and Moment, which turns the
 * seconds of the loop into progress from 0 to 1. A scene keeps no state: it takes a Moment, works
 * out each position and alpha from it and hands them to the diorama, so any time can be drawn
 * without the ones before it.
 */
#pragma once
// What the drawn previews are written with.

#include "base/maths.h"
#include "base/text.h"
#include "features/lessons/previews/lesson_diorama.h"
#include "ui/loc/loc.h"
#include "ui/style/rgb.h"

namespace features::preview_scene {

using base::Clamp01, base::Format, base::Lerp, base::Upper, ui::Loc, ui::Rgb;
using Board = LessonDiorama::Board;
using Tiles = std::initializer_list<core::Position>;

constexpr int blueTeam = 0, redTeam = 1;
constexpr Color Gold = Rgb(0xD4A64F), GoldText = Rgb(0xF0CF7A), Cream = Rgb(0xFFF0C2), Blue = Rgb(0x4F8FE0),
                Red = Rgb(0xD9544A), Cyan = Rgb(0x78D2FF);
constexpr Color Night{0.047f, 0.078f, 0.2f}, Frost{0.7f, 0.9f, 1};

// Slow at both ends and even in the middle: 0.25 gives 0.125, 0.5 stays 0.5, 0.75 gives 0.875.
constexpr float Ease(float x) { return x < 0.5f ? 2 * x * x : 1 - (2 - 2 * x) * (2 - 2 * x) / 2; }

// Seconds into the loop.
struct Moment {
  float seconds = 0;

  // Lets a scene compare and reckon with the time as a plain number.
  operator float() const { return seconds; }
  bool Within(float from, float to) const { return seconds > from && seconds < to; }
  // Stays 0 before and 1 after the stretch. The ends must differ, as their distance divides.
  float Seg(float from, float to) const { return Clamp01((seconds - from) / (to - from)); }
  float Eased(float from, float to) const { return Ease(Seg(from, to)); }
  // Fades in over the first stretch and out over the second.
  float Shown(float in, float full, float out, float gone) const { return Seg(in, full) * (1 - Seg(out, gone)); }
};

// Up and to the right, in widths of a tile.
inline Vec2 Up(const Board& b, Vec2 place, float up, float right = 0) { return place + Vec2{right, -up} * b.Tw; }

inline void DrawShield(LessonDiorama& d, const Board& b, Vec2 feet, float alpha) {
  d.Sprite("shield", d.Hex(), Up(b, feet, 0.45f), Vec2{0.9f, 1.05f} * b.Tw, {0.5f, 0.7f, 1, alpha});
}

void DrawSelect(LessonDiorama& d, Moment t, bool mini);
void DrawDuel(LessonDiorama& d, Moment t, bool mini);
void DrawOrbs(LessonDiorama& d, Moment t, bool mini);
void DrawOrder(LessonDiorama& d, Moment t, bool mini);
void DrawStates(LessonDiorama& d, Moment t, bool mini);

}  // namespace features::preview_scene
