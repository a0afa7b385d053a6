/*
 * Declares the rating screen built from two plain sliders with number labels. ShowWaiting comes
 * first, Configure follows with the completion, and Vote can be read from then on. The comment
 * field, the submit button and its label are inherited from PuzzleRatingScreen.
 */
#pragma once
// Two sliders and a comment, where the vote card is missing.

#include "engine/ui/slider.h"
#include "features/puzzle_editor/rating/puzzle_rating.h"

namespace features {

class OlderRatingPanel : public PuzzleRatingScreen {
 public:
  Ref<Text> ratingTitleText, ratingSubtitleText, ratingDifficultyValue, ratingInterestValue;
  Ref<Text> ratingViewCommentsCountText;
  Ref<Object> ratingSlidersGroup;
  Ref<engine::Slider> ratingDifficultySlider, ratingInterestSlider;
  FIELDS_AFTER(PuzzleRatingScreen, OlderRatingPanel, ratingTitleText, ratingSubtitleText, ratingSlidersGroup,
               ratingDifficultySlider, ratingDifficultyValue, ratingInterestSlider, ratingInterestValue,
               ratingViewCommentsCountText)

  void ShowWaiting(const core::PuzzleData& played, int turns) override;
  void Configure(const core::PuzzleData& played, int turns, const Completion& completion) override;
  // Here it holds a value even if nothing was touched: 50, 50 and whatever Comment gives.
  std::optional<PuzzleVote> Vote() const override;

 private:
  static std::string Title(int turns, const Completion& completion);
  static std::string Subtitle(const Completion& completion);
  static std::string BuildRecordLine(const Completion& completion);
  void Fill(const Completion& completion);
  void ShowControls(bool areShown);
  // An `earlier` below the lowest score starts the slider in the middle.
  void StartSlider(Ref<engine::Slider> slider, Ref<Text> label, int earlier, std::string_view link);
};

}  // namespace features
