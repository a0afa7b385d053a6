#pragma once
// How the players of a tournament show up in its panes.

#include "features/tournaments/page/drawing.h"

namespace features::tournament_page {

enum class Showing { InList, OnPodium };  // there they are larger, and move
void PaintPlayer(const Player& player, Ref<TournamentFace> face, Ref<Text> name, Showing showing = Showing::InList);
// False where there is no picture: the disc with the initial stays then.
bool ShowPortrait(TournamentFace& face, const std::string& avatarId, const std::string& borderId, float scale,
                  bool isAnimated);
void StyleName(Ref<Text> name, const std::string& nameStyleId, bool isAnimated);
Color DiscColorOf(std::string_view pseudo);  // the same on every device

// Changes with all that rows of players show: they are too dear to be built anew with every refresh.
std::string PlayersSig(const Detail& detail);

}  // namespace features::tournament_page
