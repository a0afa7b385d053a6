/*
 * Holds the references that the versus layout fills in and declares the class that works one
 * player's half of it. The view only stores parts; each half picks its own side from it at
 * construction and keeps the resting positions it later draws from.
 */
#pragma once
// "UI/VersusScreen", and one player's half of it: what it shows of him, and how that enters.

#include "engine/skeleton/skeleton_graphic.h"
#include "match/intro/going_to_game_panel.h"
#include "menu/draft/title_rarity_badge.h"
#include "ui/identity/avatar_border_view.h"

namespace menu {

// One trophy card; ApplyDisplay clones it from the template for each showcase pin that has an id.
struct VersusTrophyView : Component {
  Ref<Object> pop, sheen;
  Ref<Picture> icon;
  Ref<Text> nameText;
  FIELDS(VersusTrophyView, pop, icon, sheen, nameText)
};

struct VersusPlayerBlock {
  // The title's effects are moved under titleFxLayer and then follow the badge from there.
  Ref<Object> identity, avatarRoot, nameRoot, titleFxLayer, statsRoot, trophiesRoot, ridozRoot, ridozShadow;
  Ref<ui::AvatarView> avatar;
  Ref<Text> nameText, eloText, recordText, ridozLabel, ridozName;
  Ref<TitleRarityBadge> title;
  Ref<VersusTrophyView> trophyTemplate;
  Ref<engine::SkeletonGraphic> ridoz;
  // The most room the mascot may take; it is scaled to touch the nearer limit.
  Vec2 ridozBox{220, 240};
  FIELDS(VersusPlayerBlock, identity, avatarRoot, avatar, nameRoot, nameText, titleFxLayer, title, statsRoot, eloText,
         recordText, trophiesRoot, trophyTemplate, ridozRoot, ridozShadow, ridoz, ridozBox, ridozLabel, ridozName)
};

struct VersusScreenView : Component {
  Ref<Group> group;
  Ref<Object> stage, backgroundSpin, outro, shake, halfBlue, halfRed, vortexBlue, vortexRed, kingBlue, kingRed, seam;
  Ref<Picture> kingBlueImage, kingRedImage;
  Ref<Object> vsRoot, vsVortexLeft, vsVortexRight, vsSparks, vsRing, vsText, center, countdownFill, flash, whiteout;
  // These parts grow together with one timing, while the stars below twinkle staggered by their
  // index.
  std::vector<Ref<Object>> vsGrow;
  std::vector<Ref<Graphic>> vsStars;
  Ref<Text> modeLabel, countdownText;
  VersusPlayerBlock blue, red;
  FIELDS(VersusScreenView, group, stage, backgroundSpin, outro, shake, halfBlue, halfRed, vortexBlue, vortexRed,
         kingBlue, kingRed, kingBlueImage, kingRedImage, seam, vsRoot, vsGrow, vsVortexLeft, vsVortexRight, vsSparks,
         vsRing, vsText, vsStars, center, modeLabel, countdownText, countdownFill, blue, red, flash, whiteout)
};

// Fill comes first, since it sets the user id by which ApplyDisplay looks up the display. Draw may
// then be called with any time, in any order.
class VersusHalf {
 public:
  using PlayerData = match::VersusPresenter::PlayerData;
  static constexpr float KingFigureHeight = 720, KingFeetLift = 40;

  VersusHalf(const VersusScreenView& view, bool isRed);

  void Fill(const PlayerData& player, float stageHeight);
  // The clock decides whether the title still makes its entrance or is shown at once.
  void ApplyDisplay(float clock);  // title and trophies, once they are known
  // Needs a skeleton that has been posed; until it can be measured, the mascot keeps its plain
  // scale.
  void FitRidoz();
  void ShowOffRidoz();
  void Draw(float t);

  const std::string& UserId() const { return _userId; }
  const VersusPlayerBlock& Block() const { return _block; }
  // Seconds on the screen's clock; the title's sound uses the same value, so picture and sound
  // stay together.
  float TitleMoment() const { return _isRed ? 1.75f : 1.45f; }
  std::size_t TrophyCount() const { return _trophies.size(); }

 private:
  void ShowIdentity(const PlayerData& player);
  void ShowRidoz(const std::string& ridozId);
  void ClearTrophies();
  void DrawKing(float t);
  void DrawTrophy(const VersusTrophyView& card, float t);

  bool _isRed;
  VersusPlayerBlock _block;
  Ref<Object> _half, _king;
  Ref<Picture> _kingImage;
  // Resting places to which Draw adds its offsets; the king's height is set anew by each Fill.
  Vec2 _halfHome, _kingHome, _ridozHome;
  std::string _userId;
  std::vector<Ref<VersusTrophyView>> _trophies;
};

// Gives zero for a missing part, so optional parts need no check by the caller.
Vec2 HomeOf(Part part);

}  // namespace menu
