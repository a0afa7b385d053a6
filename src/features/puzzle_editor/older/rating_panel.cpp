/*
 * Drives the vote panel shown after a puzzle is solved. ShowWaiting puts up a provisional text
 * with the controls hidden and the vote blanked; Configure then replaces it once the completion is
 * known, and decides whether voting is possible. Vote reads the sliders and the comment directly,
 * so the widgets themselves hold the vote and no copy is kept. Sliders and labels may be absent,
 * and a missing slider counts as the middle score.
 */
#include "features/puzzle_editor/older/rating_panel.h"

#include "engine/text/rich_text.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using core::PuzzleData, engine::Slider, ui::Loc;

constexpr int lowestScore = 1, middleScore = 50, highestScore = 100;

// The cast drops the fraction, so a slider at 62.8 counts as 62.
int ScoreOn(Ref<Slider> slider) { return slider ? static_cast<int>(slider->value) : middleScore; }

}  // namespace

void OlderRatingPanel::ShowWaiting(const PuzzleData& played, int turns) {
  SetText(ratingTitleText, Loc::T("code.puzzleeditorui.bravo_nresolu_en_0_t", turns));
  SetText(ratingSubtitleText, Loc::T("common.saving"));
  SetText(ratingViewCommentsCountText, std::to_string(played.CommentsCount));
  ShowControls(false);
  // Blanks what was entered for an earlier puzzle, so that Configure can tell whether the player
  // has begun a vote on this one.
  Fill({});
}

void OlderRatingPanel::Configure(const PuzzleData&, int turns, const Completion& completion) {
  // Without a subtitle field, the reason why an own puzzle can't be rated goes under the title
  // instead.
  bool titleTellsAll = !ratingSubtitleText && IsOwn(completion);
  SetText(ratingTitleText, Title(turns, completion) + (titleTellsAll ? "\n" + Subtitle(completion) : ""));
  SetText(ratingSubtitleText, Subtitle(completion));
  ShowControls(CanRate(completion));
  SetText(submitLabel, completion.AlreadyRated ? Loc::T("code.puzzleeditorui.mettre_a_jour_ma_note")
                                               : Loc::T("code.puzzleeditorui.envoyer_la_note"));
  // If the player has moved difficulty to 70 while waiting and the answer brings an earlier 40,
  // the 70 stays.
  bool hasBegun =
      Comment() || ScoreOn(ratingDifficultySlider) != middleScore || ScoreOn(ratingInterestSlider) != middleScore;
  if (!hasBegun) Fill(completion);  // an answer that comes late leaves the player's vote alone
}

void OlderRatingPanel::Fill(const Completion& completion) {
  SetText(commentInput, net::OrEmpty(completion.YourComment));
  StartSlider(ratingDifficultySlider, ratingDifficultyValue, completion.YourDifficulty, "difficulty");
  StartSlider(ratingInterestSlider, ratingInterestValue, completion.YourInterest, "interest");
}

std::optional<PuzzleVote> OlderRatingPanel::Vote() const {
  return PuzzleVote{ScoreOn(ratingDifficultySlider), ScoreOn(ratingInterestSlider), Comment()};
}

std::string OlderRatingPanel::Title(int turns, const Completion& completion) {
  std::string banner = completion.NewRecord ? Loc::T("puzzle.new_record_banner") : "";
  // A record below 1 turn means there is none to show, and the line is left out.
  std::string record = RecordOf(completion) >= 1 ? "\n" + BuildRecordLine(completion) : "";
  return banner + Loc::T("code.puzzleeditorui.bravo_resolu_en_0_t", turns) + record;
}

std::string OlderRatingPanel::Subtitle(const Completion& completion) {
  if (IsOwn(completion)) return Loc::T("code.puzzleeditorui.c_est_ton_puzzle_tu_ne_peux_pas_te_noter_t");
  return completion.AlreadyRated ? Loc::TOr("puzzleeditor.change_rating", "<b>Modifie ta note :</b>")
                                 : Loc::T("code.puzzleeditorui.note_ce_puzzle");
}

std::string OlderRatingPanel::BuildRecordLine(const Completion& completion) {
  int authors = completion.BestSolutionTurns;
  std::string creation = authors >= 1 ? Loc::T("code.puzzleeditorui.creation_0_t", authors) : "";
  // The name is escaped because the line is rich text: markup in a player's name must show as
  // plain characters. An empty name becomes "?".
  std::string holder = engine::EscapeRich(net::UnlessEmpty(completion.RecordHolder).value_or("?"));
  return Loc::T("code.puzzleeditorui.0_record_1_t_par_2", creation, RecordOf(completion), holder);
}

void OlderRatingPanel::ShowControls(bool areShown) {
  for (Part part : std::initializer_list<Part>{ratingSlidersGroup, ratingDifficultySlider, ratingInterestSlider,
                                               commentInput, submitButton})
    SetActive(part, areShown);
}

void OlderRatingPanel::StartSlider(Ref<Slider> slider, Ref<Text> label, int earlier, std::string_view link) {
  if (!slider) return;
  slider->min = lowestScore;
  slider->max = highestScore;
  // An earlier score below 1 stands for no vote, so 0 starts at 50 while 40 starts at 40.
  SetValue(slider, static_cast<float>(earlier < lowestScore ? middleScore : earlier));
  // Reads through ScoreOn, so the label shows the same whole number that Vote returns.
  auto show = [slider, label](float) { SetText(label, std::to_string(ScoreOn(slider))); };
  show(slider->value);
  // Fill can run several times on one panel; the link names the subscription of each slider, the
  // same on each run.
  WhileAlive(slider->changed, show, link);
}

}  // namespace features
