#pragma once
// What a player reports to the moderators, and the small button that begins it.

#include <string>
#include <string_view>

#include "engine/ui/pointer_event.h"
#include "features/common.h"

namespace features {

struct ReportTarget {
  std::string Kind;                      // "chat", "player", "puzzle" or "comment"
  std::string TargetUserId, TargetName;  // the player, or the author
  std::string PuzzleId, PuzzleName;
  std::string MessageId;
  std::string Preview;

  using Words = const std::string&;
  static ReportTarget Chat(Words userId, Words name, Words messageId, Words content) {
    return {.Kind = "chat", .TargetUserId = userId, .TargetName = name, .MessageId = messageId, .Preview = content};
  }
  static ReportTarget Player(Words userId, Words name) {
    return {.Kind = "player", .TargetUserId = userId, .TargetName = name, .Preview = name};
  }
  static ReportTarget Puzzle(Words puzzleId, Words puzzleName, Words ownerId, Words ownerName) {
    return {"puzzle", ownerId, ownerName, puzzleId, puzzleName, "", puzzleName};
  }
  static ReportTarget Comment(Words puzzleId, Words puzzleName, Words userId, Words name, Words comment) {
    return {"comment", userId, name, puzzleId, puzzleName, "", comment};
  }

  bool IsReportable() const;
  static bool IsSelf(std::string_view userId);
  static bool SameId(std::string_view a, std::string_view b);
};

// Gives anything that a player wrote a small button to report it: under the mouse, and always on phones.
//
//   ReportHoverButton::Attach(row, [target] { return target; }, {1, 0.5f}, {1, 0.5f}, {-12, 0});
class ReportHoverButton : public Component, public engine::HoverHandler {
 public:
  static constexpr std::string_view ResourcePath = "UI/ReportHoverButton";
  static constexpr float TouchAlpha = 0.55f;
  using Target = std::function<ReportTarget()>;  // asked anew each time; an empty one has no button

  // A host that has a button keeps it where it is, for the new target. None without a host or the template.
  static ReportHoverButton* Attach(Part host, Target target, Vec2 anchor, Vec2 pivot, Vec2 offset);
  Object* ButtonRect() const { return _button.Get(); }
  void FollowTextEnd(Ref<Text> text, float gap);
  void StopFollow() { _follow = nullptr; }
  void StandInsteadOf(Ref<Object> other) { _instead = other; }  // which is back when the button is gone

  void Enabled() override { Hover(false); }
  void Late() override;
  void PointerEnter(engine::PointerEvent&) override { Hover(true); }
  void PointerExit(engine::PointerEvent&) override { Hover(false); }

 private:
  static ReportHoverButton* Create(Object& host, Vec2 anchor, Vec2 pivot, Vec2 offset);
  void Hover(bool isOver);
  void Refresh();
  void PlaceAfterText();
  void OnClick();

  Target _target;
  Ref<Object> _button, _instead;
  bool _hover = false;
  Ref<Text> _follow;
  float _followGap = 0;
};

}  // namespace features
