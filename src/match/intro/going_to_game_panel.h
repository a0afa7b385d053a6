#pragma once
// Presents both players with their kings when a match is found, before its draft: on the versus screen where there is
// one, else in a layout of its own, "UI/GoingToGame".

#include "content/pawns/skin_so.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "match/common.h"
#include "net/wire/lobby_records.h"

namespace match {

// The menu's versus screen, at the root of its object.
struct VersusPresenter : Component {
  struct PlayerData {
    std::string userId, name, avatarId, borderId, nameStyleId;
    Ref<engine::Sprite> king;
    const content::SkinSO* kingSkin = nullptr;
    std::string ridozId;
    std::optional<net::PlayerStatsInfo> stats;
  };
  static inline VersusPresenter* (*Create)() = nullptr;  // set by the menu; gives none where it can't

  virtual engine::Group* Group() = 0;
  virtual Sequence Play(PlayerData blue, PlayerData red, float duration, std::string mode) = 0;
};

// A player's title and pinned achievements.
struct ShowcasePresenter : Component {
  static inline ShowcasePresenter* (*Create)(Object& parent, bool compact) = nullptr;  // as above

  virtual void Bind(const std::string& userId, bool animateIn) = 0;
};

class GoingToGamePanel : public Component {
 public:
  static constexpr bool needsRectangle = true;

  Ref<engine::Text> BlueName, RedName;
  Ref<engine::Picture> ImageRoiBlue, ImageRoiRed;
  std::int32_t statsSizePercent = 45;
  Ref<engine::SkeletonGraphic> skeletonGraphic;
  std::string animationName;
  Ref<Object> blueShowcaseAnchor, redShowcaseAnchor;
  float showcaseOffsetY = -175;  // from the name, without an anchor
  Ref<engine::Group> canvasGroup;
  float splashDurationSeconds = 10;  // real time
  FIELDS(GoingToGamePanel, BlueName, RedName, ImageRoiBlue, ImageRoiRed, statsSizePercent, skeletonGraphic,
         animationName, blueShowcaseAnchor, redShowcaseAnchor, showcaseOffsetY, canvasGroup, splashDurationSeconds)

  struct Side {
    std::string name;
    Ref<engine::Sprite> king;
    const content::SkinSO* kingSkin = nullptr;
    std::optional<net::PlayerStatsInfo> stats;
  };
  Sequence Play(Side local, Side opponent, bool isTdMulti, std::string opponentUserId, std::string mode = {});

  VersusPresenter* Versus();     // made when it is first asked for, and tried only once
  engine::Group* CanvasGroup();  // that the menu shows and fades

  void Destroyed() override { engine::Destroy(_versus); }

 private:
  void ShowOwnLayout(const Side& local, const Side& opponent, bool isTdMulti);
  std::string NameWithStats(const Side& side, bool isTdMulti) const;
  void PlaceShowcases(const std::string& blueUserId, const std::string& redUserId);
  ShowcasePresenter* PlaceShowcase(Ref<Object> anchor, Ref<engine::Text> name);

  Ref<VersusPresenter> _versus;
  bool _versusTried = false;
  Ref<ShowcasePresenter> _blueShowcase, _redShowcase;
};

}  // namespace match
