#pragma once
// What lies over a match while a lesson runs: its title and chapters, the ways back and out, and the cursor that shows
// each gesture. It keeps the player's own clicks from the match.

#include "features/common.h"

namespace features {

struct ArenaLessonsConfigSO;

struct LessonChapterRowView : Component {
  static constexpr bool needsRectangle = true;
  Ref<Graphic> box;
  Ref<Text> number, label;
  FIELDS(LessonChapterRowView, box, number, label)
};

// The parts of assets/lessons/hud.xml.
struct LessonHudView : Component {
  static constexpr bool needsRectangle = true;
  Ref<Object> titlePlate;
  Ref<Text> titleText;
  Ref<Object> pause;
  Ref<Button> backButton, quitButton;
  Ref<Object> track;
  Ref<LessonChapterRowView> chapterTemplate;
  float chapterRowHeight = 28, chapterRowWidth = 420;
  Ref<Object> key;
  Ref<Text> keyText;
  float keyHeight = 56, keyMinWidth = 160;
  Ref<Graphic> ripple;
  Ref<Object> cursor;
  FIELDS(LessonHudView, titlePlate, titleText, pause, (backButton, MayMiss), (quitButton, MayMiss), track,
         chapterTemplate, chapterRowHeight, chapterRowWidth, key, keyText, keyHeight, keyMinWidth, ripple, cursor)
};

class LessonHud : public Component {
 public:
  static constexpr Color Gold{0.831373f, 0.650980f, 0.309804f, 1}, GoldText{0.941176f, 0.811765f, 0.478431f, 1};
  static constexpr Color Muted{0.666667f, 0.701961f, 0.839216f, 1}, Dim{0.427451f, 0.470588f, 0.650980f, 1};
  static constexpr Color SegOff{0.121569f, 0.168627f, 0.360784f, 1};

  static LessonHud& Create(const ArenaLessonsConfigSO* config);
  Object& Root() const { return _view ? _view->object() : object(); }
  base::Event<> OnBackClicked, OnQuitClicked;

  void SetTitle(std::string_view text);
  void SetChapters(std::span<const std::string> titles);
  void SetChapter(int index);
  void SetQuitVisible(bool isVisible);
  void MakeRoom(bool isNeeded);          // where title and chapters stand
  void StandBeside(engine::Part pawns);  // the chapters, where that column reaches down to them
  void SetPaused(bool isPaused);         // a turn stands still

  // Places are pixels of the screen.
  using Place = std::function<Vec2()>;
  Sequence MoveCursor(Place target, float duration);  // and keeps it there while the view moves
  void Ripple();
  void HideCursor();
  Sequence ShowKey(std::string label, Vec2 screenPoint, float seconds);
  Vec2 ScreenToLocal(Vec2 screen) const;  // from the lower left corner

  void Late() override;

 private:
  void Build(const ArenaLessonsConfigSO* config);
  void StayBelowBar();

  Ref<LessonHudView> _view;
  float _trackX = 0, _lowered = 0;
  Vec2 _titlePlace;
  Place _cursorTarget;  // none while it is on its way
  std::vector<Ref<LessonChapterRowView>> _rows;
  engine::SequenceHandle _ripple;
};

// How a shown click moves, on the screen and in the world.
Sequence GlideCursor(Ref<Object> cursor, Vec2 from, Vec2 target, float seconds);
Sequence RippleOut(Ref<Graphic> ripple, float firstScale, float lastScale);

}  // namespace features
