#include "features/community/mine/my_puzzles_view.h"

namespace features {

void MyPuzzlesView::ShowStatus(Part pill, Ref<Text> label, core::PuzzleStatus status) const {
  using enum core::PuzzleStatus;
  auto show = [&](std::string_view key, std::string_view french, const PuzzleBoxColors& colors) {
    SetText(label, ui::Loc::TOr(key, french));
    PuzzleSocialUtil::PaintBox(pill, label, colors);
  };
  switch (status) {
    case Published:
      return show("mypz.status.testing", "EN TEST", {testFill, testBorder, testText});
    case Validated:
      return show("mypz.status.validated", "VALIDÉ", Valid());
    case Hidden:
      return show("mypz.status.hidden", "MASQUÉ", {hiddenFill, hiddenBorder, hiddenText});
    case Rejected:
      return show("mypz.status.rejected", "REFUSÉ", Refused());
    case Withdrawn:
      return show("mypz.status.withdrawn", "RETIRÉ", Refused());
    default:
      return show("mypz.status.draft", "BROUILLON", {draftFill, draftBorder, draftText});
  }
}

}  // namespace features
