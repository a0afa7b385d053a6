#pragma once
// A player in lists and on podiums: his avatar in its border or, without one, a disc with his initial.
//
//   <player-face id="rival" size="60 60"/>

#include "engine/text/text.h"
#include "engine/ui/panel.h"
#include "engine/ui/picture.h"

namespace ui {

struct PlayerFace : engine::Component {
  engine::Ref<engine::Graphic> circle;
  engine::Ref<engine::Text> initial;
  engine::Ref<engine::Panel> ring;
  engine::Ref<engine::Picture> portrait;
  FIELDS(PlayerFace, circle, initial, ring, portrait)

  void ShowInitial(std::string_view username);
  // False where there is no picture: the disc stays then.
  bool ShowPortrait(const std::string& avatarId, const std::string& borderId, float scale, bool isAnimated);
};

void StyleName(engine::Ref<engine::Text> name, const std::string& nameStyleId, bool isAnimated);

}  // namespace ui
