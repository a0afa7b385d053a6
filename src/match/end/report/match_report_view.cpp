/*
 * Runs the report window: it shares one story among the header, teams, board and curve, and moves
 * them together from turn to turn. Buttons, arrow keys and clicks on the graph go through GoTo,
 * which stops playback, while playback itself calls SetTurn directly. SetTurn is where the turn
 * changes and is kept in range. A change of language rebuilds the story and returns to the same
 * turn.
 */
#include "match/end/report/match_report_view.h"

#include "engine/ui/devices.h"
#include "match/end/report/match_report_board.h"
#include "match/end/report/match_report_team.h"
#include "match/end/report/report_story.h"
#include "match/end/screen/parts.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/identity/styled_name.h"
#include "ui/loc/loc.h"

namespace match {

using engine::Key, ui::Loc;

// --- the graph --------------------------------------------------------------------------------------------------

void MatchReportCurve::Created() {
  if (!graph) return;
  WhileAlive(graph->TurnHovered, &MatchReportCurve::ShowTooltip);
  WhileAlive(graph->HoverEnded, &MatchReportCurve::HideTooltip);
}

void MatchReportCurve::Show(std::shared_ptr<const ReportStory> story) {
  _story = std::move(story);
  HideTooltip();
  if (!graph) return;
  std::vector<float> values;
  for (const core::MomentumTurn& turn : _story->Momentum()) values.push_back(turn.Delta);
  std::vector<MomentumGraph::Mark> marks;
  // The marks are seen from the viewer's side: a fallen pawn of anyone else counts as mine.
  for (const core::MatchMoment& loss : _story->Losses())
    marks.push_back({.turn = _story->IndexOfTurn(loss.Turn),
                     .mine = loss.TargetPlayerId != _story->context.me,
                     .king = loss.TargetTemplate.Text() == "king"});
  // Must come before the labels, because it can change maxAbs, and it sets the count that places
  // the turns.
  graph->SetData(std::move(values), std::move(marks));
  SetText(axisTopLabel, Signed(base::Round(graph->maxAbs)));
  SetText(axisBottomLabel, Signed(-base::Round(graph->maxAbs)));
  LabelTurns();
}

// In a long match numbers are left out, so that none covers another.
void MatchReportCurve::LabelTurns() {
  if (!turnLabelsRoot || !turnLabelTemplate) return;
  turnLabelsRoot->ClearChildren();
  // At least 1, so that a graph without width can't cause a division by zero below.
  float room = std::max(graph->XOf(1) - graph->XOf(0), 1.0f);
  int every = std::max(1, static_cast<int>(std::ceil(turnLabelTemplate->transform().Size().x / room)));
  for (int index = 0; index < graph->Count(); index += every) {
    Object& label = *ShownCopy(turnLabelTemplate, turnLabelsRoot);
    label.Get<engine::Text>()->text = std::to_string(_story->Snapshot(index).Turn);
    Vec2 below{graph->XOf(index), graph->PlotBottom() - 15};
    label.transform().SetLocalPosition(engine::LocalToLocal(graph, below, turnLabelsRoot));
  }
}

void MatchReportCurve::ShowTooltip(int index, Vec2 point) {
  constexpr float aside = 18, above = 8;
  if (!tooltip || !tooltipText || !_story) return;
  SetText(tooltipText, _story->Tooltip(index));
  SetActive(tooltip, true);
  RebuildLayout(tooltip);
  Object& parent = *tooltip->Parent();
  Vec2 place = engine::LocalToLocal(graph, {point.x, graph->transform().Rect().Top()}, parent);
  float width = tooltip->transform().Size().x;
  // The box goes to the right of the point if it fits inside the parent, otherwise to the left by
  // its own width and the same gap.
  bool fitsRight = place.x + aside + width <= parent.transform().Rect().Right();
  tooltip->transform().SetLocalPosition(place + Vec2{fitsRight ? aside : -aside - width, above});
}

// --- the players ------------------------------------------------------------------------------------------------

void MatchReportPlayerView::Show(const ReportPlayer& player, const std::string& tag, Color tagColor, Color ringColor) {
  const net::NetworkManager& network = net::NetworkManager::Instance();
  // The avatar and the ring are alternatives: the ring shows only when no sprite is found for the
  // avatar.
  bool hasAvatar = static_cast<bool>(ui::AvatarImageUtil::SpriteOf(player.avatarId));
  SetActive(avatar, hasAvatar);
  SetActive(avatarRing, !hasAvatar);
  if (avatarRing) avatarRing->borderColor = ringColor;
  std::string border = network.ownership.ResolveBorderId(player.borderId);
  if (avatar) avatar->Show(player.avatarId, border);

  SetText(nameText, player.name);
  std::string style = network.ownership.ResolveNameStyleId(player.nameStyleId);
  ui::StyledName::Apply(nameText, style, true);
  ShowLine(infoText, ReportStory::PlayerLine(player));
  SetText(tagText, tag);
  SetColor(tagBackground, tagColor);
}

// Listed here rather than in the header, where the board and team types are only declared.
FIELDS_OF(MatchReportView, leftPlayer, rightPlayer, leftTeam, rightTeam, board, curve, resultText, resultSubText,
          opponentSideText, captionText, playLabel, lobbyLabel, closeButton, prevButton, playButton, nextButton,
          endButton, lobbyButton, playStepSeconds)

// --- the window -------------------------------------------------------------------------------------------------

void MatchReportView::Created() {
  WhenClicked(closeButton, *this, &MatchReportView::Close);
  WhenClicked(lobbyButton, *this, &MatchReportView::Leave);
  WhenClicked(playButton, *this, &MatchReportView::TogglePlay);
  WhenClicked(prevButton, *this, [this] { GoTo(_turn - 1); });
  WhenClicked(nextButton, *this, [this] { GoTo(_turn + 1); });
  // The largest int stands for the end, as SetTurn cuts it down to the last turn.
  WhenClicked(endButton, *this, [this] { GoTo(std::numeric_limits<int>::max()); });
  if (curve && curve->graph) WhileAlive(curve->graph->TurnClicked, &MatchReportView::GoTo);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &MatchReportView::WriteAnew);
}

// Writes the open report again in the new language. Texts already put into the context can't be
// translated, so they are asked for anew where the context offers that.
void MatchReportView::WriteAnew() {
  if (!_story || !IsOn()) return;
  ReportContext context = _story->context;
  if (context.anew) {
    // Taken out before the context is overwritten and put back afterwards, so that the next change
    // of language can use it too.
    auto anew = std::move(context.anew);
    context = anew();
    context.anew = std::move(anew);
  }
  // Show jumps to the last turn, so the reader's place is remembered here. Playback doesn't
  // resume.
  int turn = _turn;
  Show(std::make_shared<const ReportStory>(_story->report, std::move(context), _story->config));
  SetTurn(turn, true);
}

void MatchReportView::Show(std::shared_ptr<const ReportStory> story) {
  _story = std::move(story);
  const ReportContext& context = _story->context;
  FillHeader();
  if (leftTeam) leftTeam->Show(*_story, context.me);
  if (rightTeam) rightTeam->Show(*_story, context.them);
  if (board) board->BuildBoard(_story);
  if (curve) curve->Show(_story);
  SetText(lobbyLabel,
          context.lobbyLabel.empty() ? Loc::TOr("matchend.back_to_lobby", "RETOUR AU LOBBY") : context.lobbyLabel);
  // Stopped before the turn is set, so that playback of an earlier story can't go on in this one.
  // The turn comes last because it needs the board and the graph already filled.
  StopPlay();
  SetTurn(_story->LastTurn(), true);
}

void MatchReportView::FillHeader() {
  constexpr Color theirTag = ui::Rgb(0x34467E);
  const ReportContext& context = _story->context;
  const MatchEndScreenSO& config = _story->config;
  std::string win = Loc::TOr("matchreport.tag.win", "VICTOIRE"), loss = Loc::TOr("matchreport.tag.loss", "DÉFAITE");
  std::string draw = Loc::TOr("matchreport.tag.draw", "ÉGALITÉ");
  if (leftPlayer)
    leftPlayer->Show(context.mePlayer, ResultLook::Of(context.outcome, win, loss, draw),
                     context.tagColor.value_or(context.resultColor), config.meColor);
  // Win and loss are swapped here, since the outcome is told from the viewer's side.
  if (rightPlayer)
    rightPlayer->Show(context.themPlayer, ResultLook::Of(context.outcome, loss, win, draw), theirTag, config.themColor);
  SetText(resultText, context.resultText);
  SetColor(resultText, context.resultColor);
  SetText(opponentSideText, context.themPlayer.name);
  SetColor(opponentSideText, config.themColor);
}

void MatchReportView::SetTurn(int index, bool instant) {
  if (!_story) return;
  // Callers may pass any index: going back from turn 0 asks for -1 and stays at 0.
  int before = std::exchange(_turn, base::Clamp(index, 0, _story->LastTurn()));
  // When the turn hasn't changed there is no move to animate, so the tokens are placed at once.
  if (board) board->PlaceTokens(_turn, instant || _turn == before);
  if (curve && curve->graph) curve->graph->SetCursor(_turn);
  SetText(captionText, _story->Caption(_turn));
  SetText(resultSubText, _story->Subline(_turn));
}

void MatchReportView::GoTo(int index) {
  StopPlay();
  SetTurn(index, false);
}

void MatchReportView::TogglePlay() {
  if (_playing.IsRunning() || !_story) return StopPlay();
  // Playing from the last turn starts over at the first.
  if (_turn >= _story->LastTurn()) SetTurn(0, true);
  SetText(playLabel, Loc::TOr("matchreport.pause", "PAUSE"));
  _playing = Start(PlayOn());
}

Sequence MatchReportView::PlayOn() {
  // The turn on show gets its full time before the first step. From turn 0 to a last turn of 4, at
  // one second a step, turn 4 appears after 4 seconds and playback ends after 5.
  co_await engine::RealSeconds(playStepSeconds);
  while (_turn < _story->LastTurn()) {
    // GoTo would stop this very sequence.
    SetTurn(_turn + 1, false);
    co_await engine::RealSeconds(playStepSeconds);
  }
  StopPlay();
}

void MatchReportView::StopPlay() {
  _playing.Stop();
  SetText(playLabel, Loc::TOr("matchreport.play", "LECTURE"));
}

void MatchReportView::Leave() {
  Close();
  // The local copy keeps the story and its callback alive during the call, even if the callback
  // replaces the story in this view.
  if (auto story = _story; story && story->context.onLobby) story->context.onLobby();
}

void MatchReportView::Frame() {
  // If both keys go down in one frame, left wins.
  if (engine::Input()[Key::Left].wentDown) GoTo(_turn - 1);
  else if (engine::Input()[Key::Right].wentDown) GoTo(_turn + 1);
}

}  // namespace match
