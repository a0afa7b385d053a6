#pragma once
// All of a player in one block of 960 x 300: plate, avatar, border, name and a line below it.
//
//   <identity-block id="rival" red="yes" scale="0.5"/>          rival->Show({.username = name, .plateId = plate});

#include "engine/text/text.h"
#include "ui/identity/avatar_border_view.h"
#include "ui/identity/plate_view.h"

namespace ui {

// What is empty or unknown shows as it does for a new player.
struct PlayerLook {
  std::string username, avatarId, borderId, nameStyleId, plateId;
  std::string sub;  // a level, a rating; without it the name stands in the middle
};

struct PlateComposite : engine::Component {
  static constexpr bool needsRectangle = true;
  engine::Ref<PlateView> plate;
  engine::Ref<AvatarView> avatar;
  engine::Ref<engine::Text> nameText, subText;
  bool red = false;  // mirrored
  bool animated = true;
  float subScale = 1;  // of the line below the name, on a small block
  FIELDS(PlateComposite, plate, avatar, nameText, subText, red, animated, subScale)

  // A new block that fits into `root`, in place of the one it had. Its texts take the font of `textTemplate`.
  static engine::Ref<PlateComposite> Build(engine::Part root, const PlayerLook& look, bool red, bool animated,
                                           engine::Ref<engine::Text> textTemplate = {});
  void Show(const PlayerLook& look);
  void Replay(float delay);

 private:
  void PlaceText(engine::Ref<engine::Text> label, base::Rect area);
};

}  // namespace ui
