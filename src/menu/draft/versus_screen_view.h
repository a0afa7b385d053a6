#pragma once
// "UI/VersusScreen"

#include "engine/skeleton/skeleton_graphic.h"
#include "menu/draft/title_rarity_badge.h"
#include "ui/identity/avatar_border_view.h"

namespace menu {

struct VersusTrophyView : Component {
  Ref<Object> pop, sheen;
  Ref<Picture> icon;
  Ref<Text> nameText;
  FIELDS(VersusTrophyView, pop, icon, sheen, nameText)
};

struct VersusPlayerBlock {
  Ref<Object> identity, avatarRoot, nameRoot, titleFxLayer, statsRoot, trophiesRoot, ridozRoot;
  Ref<ui::AvatarView> avatar;
  Ref<Text> nameText, eloText, recordText, ridozLabel, ridozName;
  Ref<TitleRarityBadge> title;
  Ref<VersusTrophyView> trophyTemplate;
  Ref<engine::SkeletonGraphic> ridoz;
  Vec2 ridozBox{220, 240};
  FIELDS(VersusPlayerBlock, identity, avatarRoot, avatar, nameRoot, nameText, titleFxLayer, title, statsRoot, eloText,
         recordText, trophiesRoot, trophyTemplate, ridozRoot, ridoz, ridozBox, ridozLabel, ridozName)
};

struct VersusScreenView : Component {
  Ref<Group> group;
  Ref<Object> stage, backgroundSpin, outro, shake, halfBlue, halfRed, vortexBlue, vortexRed, kingBlue, kingRed, seam;
  Ref<Picture> kingBlueImage, kingRedImage;
  Ref<Object> vsRoot, vsVortexLeft, vsVortexRight, vsSparks, vsRing, vsText, center, countdownFill, flash, whiteout;
  std::vector<Ref<Object>> vsGrow;
  std::vector<Ref<Graphic>> vsStars;
  Ref<Text> modeLabel, countdownText;
  VersusPlayerBlock blue, red;
  FIELDS(VersusScreenView, group, stage, backgroundSpin, outro, shake, halfBlue, halfRed, vortexBlue, vortexRed,
         kingBlue, kingRed, kingBlueImage, kingRedImage, seam, vsRoot, vsGrow, vsVortexLeft, vsVortexRight, vsSparks,
         vsRing, vsText, vsStars, center, modeLabel, countdownText, countdownFill, blue, red, flash, whiteout)
};

}  // namespace menu
