#pragma once
// Who plays right now, and who takes part.

#include "features/tournaments/page/drawing.h"

namespace features::tournament_page {

void RenderLive(const Drawing& page);

class PlayersPane {
 public:
  void Render(const Drawing& page);

 private:
  std::string _playersSig;
};

}  // namespace features::tournament_page
