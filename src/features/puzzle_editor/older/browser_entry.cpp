/*
 * Fills one row of a puzzle list from its data and wires the buttons to the actions handed in.
 * SetupOwn and SetupPublic both start with ApplyShared for the texts, badge and comments, then
 * give the same few buttons different meanings. StatsLine joins small parts, each of which is
 * empty when it has nothing to tell. Its result is rich text, so names typed by players are
 * escaped on the way in.
 */
#include "features/puzzle_editor/older/browser_entry.h"

#include "engine/text/rich_text.h"
#include "features/community/puzzle_words.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using base::Format, core::PuzzleData, core::PuzzleStatus, engine::EscapeRich, ui::Loc;
using Entry = PuzzleBrowserEntry;

// Decides both whether the id is shown and whether the owner may hide the puzzle.
bool IsListed(const PuzzleData& data) {
  return data.Status == PuzzleStatus::Published || data.Status == PuzzleStatus::Validated;
}

// Hidden, rejected and withdrawn puzzles differ in word but share a colour. Any status not named
// here is shown as a draft.
std::pair<std::string, Color> Badge(PuzzleStatus status) {
  switch (status) {
    case PuzzleStatus::Published: return {Loc::T("code.puzzlebrowserentry.publie"), Entry::PublishedColor};
    case PuzzleStatus::Validated: return {Loc::T("code.puzzlebrowserentry.valide"), Entry::ValidatedColor};
    case PuzzleStatus::Hidden: return {Loc::T("code.puzzlebrowserentry.masque"), Entry::HiddenColor};
    case PuzzleStatus::Rejected: return {Loc::T("code.puzzlebrowserentry.refuse"), Entry::HiddenColor};
    case PuzzleStatus::Withdrawn: return {Loc::T("code.puzzlebrowserentry.retire"), Entry::HiddenColor};
    default: return {Loc::TOr("mypz.status.draft", "BROUILLON"), Entry::DraftColor};
  }
}

std::string AuthorPart(const PuzzleData& data) {
  // Without escaping, a name containing a tag such as <b> would restyle the rest of the line.
  return data.OwnerUsername.empty() ? "" : Loc::T("code.puzzlebrowserentry.par_0", EscapeRich(data.OwnerUsername));
}

std::string VotesPart(const PuzzleData& data) {
  // With no ratings there is no average, so a dash stands in rather than a misleading 0. Otherwise
  // the score is rounded: 3.4 shows as 3.
  auto average = [&](float score) { return data.RatingsCount > 0 ? Format("{0:F0}", score) : "—"; };
  return Format("<color=#A0A8B5>{0}</color>  <color=#A0A8B5>{1}</color>  D:{2}  ★:{3}",
                Loc::T("puzzlebrowser.completions", data.CompletionsCount),
                ui::LocFormat::Plural(data.RatingsCount, "mypz.votes"), average(data.RatingDifficulty),
                average(data.RatingInterest));
}

std::string RecordPart(const PuzzleData& data) {
  int record = PuzzleWords::AbsoluteRecord(data);
  // A record below 1 means that there is none yet.
  return record < 1 ? "" : Loc::T("puzzle.record_line", record, EscapeRich(PuzzleWords::RecordHolder(data)));
}

std::string OwnResultPart(const PuzzleData& data) {
  // Rated is asked first, so a puzzle both completed and rated shows only the rated wording;
  // either way the player's best turns are given.
  if (data.YouRated) return Loc::T("code.puzzlebrowserentry.note_0_t", data.YourBestTurns);
  return data.YouCompleted ? Loc::T("code.puzzlebrowserentry.complete_0_t", data.YourBestTurns) : "";
}

}  // namespace

std::string PuzzleBrowserEntry::StatsLine(const PuzzleData& data) {
  if (data.Status == PuzzleStatus::Draft) return "";
  return AuthorPart(data) + VotesPart(data) + RecordPart(data) + OwnResultPart(data);
}

void PuzzleBrowserEntry::SetupOwn(const PuzzleData& data, const OwnActions& actions) {
  ApplyShared(data, actions.onComments);
  // The same action serves drafts and all other puzzles; only the label changes from editing to
  // viewing.
  Offer(editButton, actions.onEdit);
  SetText(editLabel, data.Status == PuzzleStatus::Draft ? Loc::T("code.puzzlebrowserentry.editer")
                                                        : Loc::TOr("puzzlebrowser.view", "Voir"));
  Offer(duplicateButton, actions.onDuplicate);
  SetText(duplicateLabel, Loc::T("puzzlebrowser.duplicate"));
  Offer(deleteButton, actions.onDelete);
  // In the owner's list the play button is the hide button. It appears only with an action to run
  // and a puzzle that is listed.
  Offer(playButton, actions.onHide, actions.onHide && IsListed(data));
  SetText(playLabel, Loc::T("puzzlebrowser.hide"));
}

void PuzzleBrowserEntry::SetupPublic(const PuzzleData& data, const PublicActions& actions) {
  ApplyShared(data, actions.onComments);
  // Public rows have no edit or delete, so both are switched off outright.
  SetActive(editButton, false);
  SetActive(deleteButton, false);
  Offer(playButton, actions.onPlay);
  SetText(playLabel, Loc::T("puzzlebrowser.play"));
  // Here the duplicate button exports instead, and is shown only if the caller supplied that
  // action.
  Offer(duplicateButton, actions.onExportAssets, actions.onExportAssets != nullptr);
  SetText(duplicateLabel, "→ SO");
}

void PuzzleBrowserEntry::ApplyShared(const PuzzleData& data, const Action& onComments) {
  SetText(nameText, data.DisplayName.empty() ? Loc::T("puzzle.unnamed") : data.DisplayName);
  SetActive(idText, IsListed(data));
  if (!data.PuzzleId.empty()) SetText(idText, PuzzleWords::ShortId(data));
  // Below 1 no solution is known; 12 shows as "12T".
  SetText(turnsText, data.BestSolutionTurns < 1 ? "—" : Format("{0}T", data.BestSolutionTurns));
  auto [status, color] = Badge(data.Status);
  SetText(statusBadgeText, status);
  SetColor(statusBadgeBg, color);
  SetText(statsText, StatsLine(data));
  // Drafts have no comments button, even when an action is given.
  Offer(commentsButton, onComments, onComments && data.Status != PuzzleStatus::Draft);
  SetText(commentsCountText, std::to_string(data.CommentsCount));
}

// Showing and wiring are separate: a button without an action is still shown unless isShown says
// otherwise, and then does nothing when clicked.
void PuzzleBrowserEntry::Offer(Ref<Button> button, const Action& action, bool isShown) {
  SetActive(button, isShown);
  if (action) WhenClicked(button, *this, action);
}

}  // namespace features
