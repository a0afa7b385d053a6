/*
 * Declares the row with its widgets and the sets of callbacks its owner passes in. One of the two
 * Setup methods is called per row, depending on whose list it stands in.
 */
#pragma once
// A row of the older lists of puzzles. It is filled once.

#include <functional>

#include "core/model/puzzle_data.h"
#include "features/common.h"

namespace features {

class PuzzleBrowserEntry : public Component {
 public:
  using Action = std::function<void()>;
  // An empty onHide or onComments also hides its button; the other three buttons show regardless.
  struct OwnActions {
    Action onEdit, onDuplicate, onDelete, onHide, onComments;
  };
  // An empty onExportAssets or onComments hides its button, while play is always shown.
  struct PublicActions {
    Action onPlay, onComments, onExportAssets;
  };
  static constexpr Color DraftColor{0.55f, 0.58f, 0.66f, 1}, PublishedColor{0.3f, 0.55f, 0.98f, 1};
  // HiddenColor also marks rejected and withdrawn puzzles.
  static constexpr Color ValidatedColor{0.94f, 0.81f, 0.48f, 1}, HiddenColor{0.36f, 0.36f, 0.4f, 1};

  Ref<Text> nameText, idText, statusBadgeText, turnsText, statsText, commentsCountText;
  Ref<Graphic> statusBadgeBg;
  // playButton and duplicateButton change their role with the Setup method, which is why their
  // labels are set there.
  Ref<Button> editButton, duplicateButton, deleteButton, playButton, commentsButton;
  Ref<Text> editLabel, duplicateLabel, playLabel;
  FIELDS(PuzzleBrowserEntry, nameText, idText, statusBadgeText, statusBadgeBg, turnsText, statsText, editButton,
         editLabel, duplicateButton, duplicateLabel, deleteButton, playButton, playLabel, commentsButton,
         commentsCountText)

  void SetupOwn(const core::PuzzleData& data, const OwnActions& actions);
  void SetupPublic(const core::PuzzleData& data, const PublicActions& actions);
  static std::string StatsLine(const core::PuzzleData& data);  // rich text

 private:
  void ApplyShared(const core::PuzzleData& data, const Action& onComments);
  void Offer(Ref<Button> button, const Action& action, bool isShown = true);
};

}  // namespace features
