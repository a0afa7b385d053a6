#pragma once
// How the players of a tournament show up in its panes.

#include "features/tournaments/page/drawing.h"

namespace features::tournament_page {

enum class Showing { InList, OnPodium };  // there they are larger, and move
void PaintPlayer(const Player& player, Ref<ui::PlayerFace> face, Ref<Text> name, Showing showing = Showing::InList);
Color DiscColorOf(std::string_view pseudo);  // the same on every device

// Changes with all that rows of players show: they are too dear to be built anew with every refresh.
std::string PlayersSig(const Detail& detail);

}  // namespace features::tournament_page
