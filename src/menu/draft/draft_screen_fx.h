/*
 * Declares the component that animates the draft screen and the state it keeps for each side. The
 * king skins, skinFor and PendingHint are inputs written from outside; Show, Clear and SetSteps
 * are called as the draft moves on, and Frame adds the idle motion. _sides is indexed by the red
 * flag, so blue is 0 and red is 1.
 */
#pragma once
// All that moves on the draft screen: the two showcases, the bar of steps, and the line-ups at the end.

#include <array>

#include "menu/draft/champions.h"
#include "menu/draft/draft_screen_view.h"

namespace menu {

class DraftScreenFx : public Component {
 public:
  // Swap and Lock serve a choice in hand, Ban and Pick a reveal, and Still has no animation.
  enum class Look { Swap, Lock, Still, Ban, Pick };
  struct SideState {
    // Empty while the king stands there.
    base::Name pawnId;
    Look look = Look::Still;
    // One handle per side, so restarting one side leaves the other's sequence running.
    engine::SequenceHandle anim;
    bool thinking = false;
  };
  struct LineUp {
    std::vector<Champion> picks;
    Champion ban = nullptr;
  };
  static constexpr Color Gold{0.949f, 0.7843f, 0.4157f, 1};
  static constexpr float KingFigureHeight = 860, KingFeetFromZoneTop = 1230;

  Ref<DraftScreenView> view;
  std::function<const content::SkinSO*(Champion, bool isRed)> skinFor;
  const content::SkinSO *KingBlue = nullptr, *KingRed = nullptr;
  std::string PendingHint;  // for the blue side, when a ban has faded

  void Init();
  // Dereferences view, so it needs one to be set.
  const DraftSideView& Side(bool red) const { return view->Player(red); }
  const SideState& State(bool red) const { return _sides[red]; }
  base::Name ShownPawnId(bool red) const { return _sides[red].pawnId; }

  void Show(bool red, Champion pawn, Look look, std::string_view label, Color labelColor);
  void Clear(bool red, std::string_view hint = {});
  void SetActionStyle(bool ban);
  void SetThinking(bool red, bool on);
  void SetSteps(int bans, int picks, int current, bool complete);
  void StampSlot(Ref<Object> slot);

  // draft_end_showcase.cpp
  void ShowEnd(const LineUp& blue, const LineUp& red, float seconds);
  void WriteEnd(const LineUp& blue, const LineUp& red);
  void HideEnd();
  void FinishEndForPreview();

  void Created() override { Init(); }
  void Frame() override;

 private:
  const content::SkinSO* SkinOf(Champion pawn, bool red) const;
  void SetPlate(const DraftSideView& side, Champion pawn, std::string_view label, Color labelColor);
  Sequence Perform(bool red, Look look);
  void ShowKing(bool red, std::string_view hint);

  void AddCards(const std::vector<Champion>& pawns, Part parent, Ref<DraftEndCardView> pattern, bool red);
  Sequence EndIntro(float seconds);

  std::array<SideState, 2> _sides;
  std::vector<Ref<DraftStepView>> _steps;
  // Null when no step is current, as in a complete draft.
  Ref<DraftStepView> _currentStep;
  std::vector<Ref<DraftEndCardView>> _cards;
  engine::SequenceHandle _endAnim;
};

}  // namespace menu
