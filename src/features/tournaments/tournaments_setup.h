#pragma once

namespace features {

void RegisterTournaments();
void FollowTournaments();  // after the first scene: the page, the alerts and the caster's overlay

}  // namespace features
