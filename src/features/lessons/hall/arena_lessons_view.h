/*
 * Holds the references and layout numbers that the hall's code works from, plus the helper that
 * places parts in it. ArenaLessonsView describes the window and LessonBannerView one banner copied
 * from its bannerTemplate; HallBanners and HallChest read both sizes and parts from here. The
 * numbers have defaults, so changing one shifts what is computed from it, such as the coffer's
 * place after the banner row.
 */
#pragma once
// The parts of assets/lessons/hall.xml and of its banners.

#include "engine/graphics/video_player.h"
#include "engine/ui/scroll_view.h"
#include "features/lessons/hud/lesson_hud.h"
#include "features/lessons/previews/lesson_diorama.h"
#include "ui/escape/escape_router.h"
#include "ui/style/rgb.h"

namespace features {

struct HallColors {
  static constexpr Color Gold = ui::Rgb(0xD4A64F), GoldText = ui::Rgb(0xF0CF7A), Brown = ui::Rgb(0x231806),
                         TextLight = ui::Rgb(0xE9E4D4), Muted = ui::Rgb(0xAAB3D6), Dim = ui::Rgb(0x6D78A6),
                         LockedButton = ui::Rgb(0x2A3563), LockedNumber = ui::Rgb(0x4A557F);
};

// One template serves both states: HallBanners shows lockIcon and lockedTitle on a locked lesson,
// and miniFrame, title and duration on an open one. The miniature is either the poster or the
// drawn mini.
struct LessonBannerView : Component {
  static constexpr bool needsRectangle = true;
  Ref<Picture> cloth;
  Ref<Button> button;
  Ref<Text> number;
  Ref<Object> lockIcon;
  Ref<Text> lockedTitle;
  Ref<Object> miniFrame;
  Ref<engine::RawPicture> poster;
  Ref<LessonDiorama> mini;
  Ref<Text> title, duration;
  Ref<Object> seal, nextFlag;
  FIELDS(LessonBannerView, cloth, button, number, lockIcon, lockedTitle, miniFrame, poster, mini, title, duration, seal,
         nextFlag)
};

struct ArenaLessonsView : ui::ClosableView {
  static constexpr bool needsRectangle = true;
  Ref<Object> window, inner;

  Ref<Object> hallContent;
  Ref<engine::ScrollView> hallScroll;
  Ref<LessonBannerView> bannerTemplate;
  Ref<Object> bannersZone;
  // bannerRowWidth counts a gap behind the last banner as well, so 6 lessons share 1190 as 6 steps
  // of about 198.3.
  float bannerLeft = 56, bannerGap = 20, bannerMaxWidth = 196, bannerRowWidth = 1190, bannerTop = 162;
  // selectedDrop is how far the chosen banner sinks. At a selectedScale of 1 HallBanners leaves
  // the scale alone.
  float bannerHeight = 350, bannerLockedHeight = 190, selectedDrop = 14, selectedScale = 1;

  Ref<Object> coffer;
  bool cofferFollowsBanners = true;
  // Measured from one gap behind the last banner to the middle of the coffer, not to its edge.
  float cofferAfterBanners = 250;
  Ref<Picture> chest;
  // The middle of the chest's bobbing, which goes 3 up and 3 down.
  float chestRestY = -34;
  Ref<Object> locksRoot;
  Ref<Picture> lockTemplate;
  Ref<Text> cofferLine, cofferPrize, cofferReward;
  Ref<Button> claimButton;
  Ref<Graphic> claimGlow;
  bool glowWhenClaimable = false;
  float claimableChestScale = 1;

  Ref<Object> stageFrame, stage;
  Ref<LessonDiorama> dioramaHost;
  Ref<engine::RawPicture> video;
  Ref<engine::VideoPlayer> player;
  Vec2 bubblePosition{96, 34}, bubbleSize{860, 230};
  float bubbleScale = 0.56f;
  Ref<engine::SkeletonGraphic> narrator;  // with the plain bubble, where there is no tutorial's to copy
  Ref<Object> sayBubble;
  Ref<Text> sayText;

  Ref<Text> numberText, lessonTitle, description;
  Ref<Object> chapterList;
  Ref<LessonChapterRowView> chapterTemplate;
  float chapterRowMax = 24, chapterListHeight = 144;
  Ref<Text> durationText;
  Ref<Button> watchButton;
  Ref<Graphic> watchImage;
  Ref<Text> watchText;
  float watchFontSize = 26, watchLockedFontSize = 18;
  Ref<Text> hintText;
  // Where hallContent is missing, the banners hang in inner; without hallScroll, choosing a banner
  // scrolls nothing.
  FIELDS_AFTER(ui::ClosableView, ArenaLessonsView, window, inner, (hallContent, MayMiss), (hallScroll, MayMiss),
               bannerTemplate, bannersZone, bannerLeft, bannerGap, bannerMaxWidth, bannerRowWidth, bannerTop,
               bannerHeight, bannerLockedHeight, selectedDrop, selectedScale, coffer, cofferFollowsBanners,
               cofferAfterBanners, chest, chestRestY, locksRoot, lockTemplate, cofferLine, cofferPrize, cofferReward,
               claimButton, claimGlow, glowWhenClaimable, claimableChestScale, stageFrame, stage, dioramaHost, video,
               player, bubblePosition, bubbleSize, bubbleScale, narrator, sayBubble, sayText, numberText, lessonTitle,
               description, chapterList, chapterTemplate, chapterRowMax, chapterListHeight, durationText, watchButton,
               watchImage, watchText, watchFontSize, watchLockedFontSize, hintText)
};

// Counted from the upper left corner of its parent, y downwards.
inline void PinInHall(Part part, Vec2 place, Vec2 size) {
  if (!part) return;
  engine::Transform& rect = part->transform();
  rect.SetAnchors({0, 1}, {0, 1});
  rect.SetAnchoredPosition({place.x + rect.Pivot().x * size.x, -place.y - (1 - rect.Pivot().y) * size.y});
  rect.SetSize(size);
}

}  // namespace features
