#pragma once
// The walls of a room that is drawn with sprites. Pictures that stand there once are furniture and lie inside it;
// copies that lie edge to edge are floor or wallpaper, and the one around the middle tells how far the room goes.

#include "match/common.h"

namespace match {

std::optional<base::Rect> FindRoomBox(const Object& scenery, Vec2 middle);

}  // namespace match
