/*
 * Holds the references and sizes that a lesson's HUD template gives to the code, listed in FIELDS
 * under their member names. The chapter row is a type of its own because it is cloned once per
 * chapter.
 */
#pragma once
// The parts of assets/lessons/hud.xml.

#include "features/common.h"

namespace features {

struct LessonChapterRowView : Component {
  static constexpr bool needsRectangle = true;
  Ref<Graphic> box;
  Ref<Text> number, label;
  FIELDS(LessonChapterRowView, box, number, label)
};

struct LessonHudView : Component {
  static constexpr bool needsRectangle = true;
  Ref<Object> titlePlate;
  Ref<Text> titleText;
  Ref<Object> pause;
  // Both are marked MayMiss, so check them before use.
  Ref<Button> backButton, quitButton;
  Ref<Object> track;
  Ref<LessonChapterRowView> chapterTemplate;
  float chapterRowHeight = 28, chapterRowWidth = 420;
  Ref<Object> key;
  Ref<Text> keyText;
  // The width is a minimum, and a long label widens the key.
  float keyHeight = 56, keyMinWidth = 160;
  Ref<Graphic> ripple;
  Ref<Object> cursor;
  FIELDS(LessonHudView, titlePlate, titleText, pause, (backButton, MayMiss), (quitButton, MayMiss), track,
         chapterTemplate, chapterRowHeight, chapterRowWidth, key, keyText, keyHeight, keyMinWidth, ripple, cursor)
};

}  // namespace features
