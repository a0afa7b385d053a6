#pragma once
// One player on the versus band: avatar, name and rating on a plate that unrolls.

#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "match/common.h"
#include "match/versus/player_info.h"

namespace ui {
class PlateView;
}

namespace match {

class VersusBlock {
 public:
  Ref<Object> root;
  Ref<engine::Group> group;
  Ref<Object> plate, shine;  // the plain ones, where the player's own plate can't be made
  Ref<engine::Graphic> plateImage;
  Ref<engine::Picture> avatar;
  Ref<engine::Text> nameText, nameShadow, subText;
  FIELDS(VersusBlock, root, group, plate, shine, plateImage, avatar, nameText, nameShadow, subText)

  void Fill(const PlayerInfo& info);  // where it stands then is its rest
  void Draw(Vec2 offset, float alpha, float deploy, float shineProgress) const;

 private:
  void FillTexts(const PlayerInfo& info) const;
  void MakePlate(const PlayerInfo& info);
  void PlaceInPlate(Ref<engine::Text> text, base::Rect area, Vec2 shift = {}) const;
  void StyleName(const std::string& nameStyleId) const;
  void DrawPlainPlate(float deploy, float shineProgress) const;

  Ref<ui::PlateView> _plateView;
  Vec2 _rest;
};

}  // namespace match
