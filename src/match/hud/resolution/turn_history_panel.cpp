/*
 * Shows the past turns as a list that folds open and replays events on the board while a line is
 * pointed at. The manager's records are first sorted into shared Turn objects, which later
 * rebuilds reuse; each rebuild then clears the content and makes every header and section again. A
 * section gets a fill callback that creates its contents, turns making phases and phases making
 * rows. Which sections are open is held as string keys in _expandedSections, not in the widgets,
 * so it outlasts a rebuild.
 */
#include "match/hud/resolution/turn_history_panel.h"

#include <ranges>

#include "engine/ui/pointers.h"
#include "match/hud/resolution/history_entry_ui.h"
#include "match/hud/resolution/history_row.h"
#include "match/hud/resolution/history_section.h"
#include "match/hud/widgets/hud_icon_button.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "ui/loc/localization_manager.h"
#include "ui/pointer/input_helper.h"

namespace match {
namespace {

using engine::MayMiss;

const MatchInfo& Match() { return GameManager::Instance(); }

// Null when the prefab is unset, nothing was spawned or the spawned object has no such View, so a
// caller has to test the result.
template <class View>
View* SpawnView(Ref<engine::Template> prefab, Object& parent) {
  Object* made = prefab ? Spawn(prefab, parent) : nullptr;
  return made ? made->Get<View>() : nullptr;
}

// The height recorded before the turn wins. An entry without one, below 1, takes that of the
// current board, or 0 when there is no current state.
int BoardHeightOf(const TurnHistoryEntry& turn) {
  if (turn.PreState.BoardHeight >= 1) return turn.PreState.BoardHeight;
  return Match().CurrentState() ? Match().CurrentState()->BoardHeight : 0;
}

// Null for a turn without events, so SortTurns can tell two such turns apart by their number
// alone.
std::shared_ptr<core::TurnEvent> FirstOf(const core::TurnEvents& events) {
  return events.empty() ? nullptr : events.front();
}

// Stands for all that happened in a phase.
HistoryDisplayEntry SummaryOf(int turnNumber, const HistoryLines& lines) {
  std::vector<int> indices;
  for (const HistoryDisplayEntry& line : lines) std::ranges::copy(line.EventIndices, std::back_inserter(indices));
  // Lines may share events, and unique drops only neighbours that are equal, so the sort has to
  // come first: {4, 2} and {2, 7} become {2, 4, 7}.
  std::ranges::sort(indices);
  indices.erase(std::ranges::unique(indices).begin(), indices.end());
  return {.TurnNumber = turnNumber, .EventIndices = std::move(indices)};
}

}  // namespace

FIELDS_OF(TurnHistoryPanel, (historyManager, MayMiss), panelRoot, contentParent, (toggleButton, MayMiss), scrollbarRect,
          viewportRect, (panelPastilleBlue, MayMiss), (panelPastilleRed, MayMiss), turnHeaderPrefab,
          categoryHeaderPrefab, turnSectionPrefab, phaseSectionPrefab, moveEntryPrefab, evolveEntryPrefab,
          spellEntryPrefab, duelEntryPrefab, passiveEntryPrefab, energyEntryPrefab, expandDuration, sectionEdgePadding,
          phaseRailInset, phaseTintAlpha, phaseHeaderColor, phaseCountColor, turnBodyColor, threadOffColor,
          threadOffTextColor, localTeamColor, opponentTeamColor, teamTintAlpha, stampKillColor, stampControlColor,
          stampSupportColor, stampNeutralColor, evolveIcon, resurrectIcon, effectDeathIcon, effectDamageIcon,
          effectHealIcon, effectMovedIcon, effectSilenceIcon, effectStunIcon)

// --- opening and closing ----------------------------------------------------------------------------------------

void TurnHistoryPanel::Enabled() {
  // Emptying _turns makes the next SortTurns sort every entry again instead of reusing lines made
  // under the old language. A closed panel needs no more than that, since opening it rebuilds.
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, [this] {
    _turns.clear();
    if (_isOpen) RebuildPanel();
  });
  if (toggleButton) WhileEnabled(toggleButton->clicked, &TurnHistoryPanel::Toggle);
  Listen();
}

void TurnHistoryPanel::Started() {
  Listen();  // the match may have come after this
  SetActive(panelRoot, _isOpen);
  PositionPanel();
}

// Called from Enabled and again from Started, so a manager that could not be found the first time
// is looked for once more.
void TurnHistoryPanel::Listen() {
  if (!historyManager) historyManager = world().Find<TurnHistoryManager>();
  if (historyManager) WhileEnabled(historyManager->OnHistoryUpdated, &TurnHistoryPanel::OnHistoryUpdated, "history");
  // The panel closes before a turn is resolved, which also cancels a replay on the board. Toggle
  // only flips the state, so without the test a closed panel would open here.
  WhileEnabled(
      GameManager::Instance().OnPreTurnResolution,
      [this](const GameState&) {
        if (_isOpen) Toggle();
      },
      "resolution");
  RefreshToggleState();
}

void TurnHistoryPanel::OnHistoryUpdated() {
  RefreshToggleState();
  if (_isOpen) RebuildPanel();
}

// Changes only the look of the button: it is dimmed without a manager or with an empty history,
// but Toggle still works.
void TurnHistoryPanel::RefreshToggleState() {
  if (auto* look = toggleButton ? toggleButton->object().Get<HudIconButton>() : nullptr)
    look->SetDimmed(!historyManager || historyManager->History().empty());
}

void TurnHistoryPanel::Toggle() {
  _isOpen = !_isOpen;
  // The side must be known first: _panelOnRight picks the pastille below and the padded edge of
  // each section in the rebuild.
  if (_isOpen) PositionPanel();
  SetActive(panelRoot, _isOpen);
  // The pastille on the panel's own side gives way while the panel is open: the red one on the
  // right, the blue one on the left.
  SetActive(_panelOnRight ? panelPastilleRed : panelPastilleBlue, !_isOpen);
  if (_isOpen) {
    // Each opening starts folded except for the newest turn, which Connect opens whatever the set
    // holds.
    _expandedSections.clear();
    RebuildPanel();
  } else if (historyManager) {
    historyManager->CancelReplay();
  }
}

void TurnHistoryPanel::PositionPanel() {
  constexpr float usualWidth = 300;
  // "player1" gets the panel on the right edge of the screen, anyone else on the left. The anchors
  // run from 0 to 1 vertically, so it spans the full height.
  _panelOnRight = Match().LocalPlayerId() == "player1";
  float side = _panelOnRight ? 1 : 0, width = transform().Size().x;
  transform().SetAnchors({side, 0}, {side, 1});
  transform().SetPivot({side, 0.5f});
  // The width measured before the anchors moved is kept; a width of zero is replaced by the usual
  // one.
  transform().SetSizeDelta({width > 0 ? width : usualWidth, 0});
  PositionScrollbar();
}

// On the edge of the screen, beside the list.
void TurnHistoryPanel::PositionScrollbar() {
  constexpr float usualWidth = 20;
  // Without a scrollbar the usual width still counts, so the viewport below leaves the same strip
  // free.
  float side = _panelOnRight ? 1 : 0, width = scrollbarRect ? scrollbarRect->transform().Size().x : usualWidth;
  if (scrollbarRect) {
    engine::Transform& bar = scrollbarRect->transform();
    bar.SetAnchors({side, 0}, {side, 1});
    bar.SetPivot({side, 0.5f});
    // The factor side puts the bar inside the edge in both cases. With a width of 20 it spans -20
    // to 0 on the right and 0 to 20 on the left.
    bar.SetOffsets({-width * side, 0}, {width * (1 - side), 0});
  }
  if (viewportRect) {
    engine::Transform& list = viewportRect->transform();
    // The list gives up just the strip that the bar takes: at a width of 20 its right offset is
    // -20 on the right side, its left offset 20 on the left side. The vertical offsets stay as
    // they were.
    list.SetOffsets({width * (1 - side), list.OffsetMin().y}, {-width * side, list.OffsetMax().y});
  }
}

// --- the list ---------------------------------------------------------------------------------------------------

void TurnHistoryPanel::RebuildPanel() {
  if (!contentParent) return;
  contentParent->ClearChildren();
  // Puts the content back at its origin, so a scrolled list doesn't keep its old offset after a
  // rebuild.
  SetPosition(contentParent, {});
  if (!historyManager) return;
  TakePhaseColors();
  SortTurns();
  // The history runs from old to new, so it is walked backwards to put the newest on top. The
  // comparison is by pointer, and back() is only reached when there is at least one turn.
  for (const TurnRef& turn : _turns | std::views::reverse) AddTurn(turn, turn == _turns.back());
}

// Only those that are new: a long match has thousands of events.
void TurnHistoryPanel::SortTurns() {
  // Losses are counted for one viewer, so another viewer makes all sorted turns stale. _viewerId
  // has to be set before the loop, because Sort reads it.
  if (Name viewerId = Match().ViewerId(); viewerId != _viewerId) {
    _viewerId = viewerId;
    _turns.clear();
  }
  std::vector<TurnRef> turns;
  for (const TurnHistoryEntry& recorded : historyManager->History()) {
    // If turn 5 is replaced, it is sorted afresh while turns 1 to 4 keep their objects. Turn owns
    // its first event, so a new event cannot reuse that address and be taken for the known one.
    auto known = std::ranges::find_if(_turns, [&](const TurnRef& turn) {
      return turn->number == recorded.TurnNumber && turn->firstEvent == FirstOf(recorded.Result.Events);
    });
    turns.push_back(known == _turns.end() ? Sort(recorded) : *known);
  }
  // Turns that have left the history drop out here, though a section's callback may still keep one
  // alive.
  _turns = std::move(turns);
}

// Needs historyManager to be set and _viewerId to be current; SortTurns sees to the second and
// RebuildPanel to the first.
TurnHistoryPanel::TurnRef TurnHistoryPanel::Sort(const TurnHistoryEntry& recorded) const {
  const core::TurnEvents& events = recorded.Result.Events;
  Turn turn{FirstOf(events), recorded.TurnNumber, BoardHeightOf(recorded), CountDeaths(recorded, _viewerId),
            GroupByPhase(historyManager->GetCategorizedEntries(recorded.TurnNumber), events)};
  return std::make_shared<Turn>(std::move(turn));
}

void TurnHistoryPanel::AddTurn(const TurnRef& turn, bool isNewest) {
  auto* header = SpawnView<HistoryTurnHeader>(turnHeaderPrefab, *contentParent);
  if (header) header->Show(turn->number, turn->lines, turn->losses, isNewest, *this);
  std::string key = base::Format("turn_{0}", turn->number);
  HistorySection* section = AddSection(turnSectionPrefab, key, turnBodyColor, *contentParent);
  if (!section) return;
  // Must be set before Connect, which may expand the section at once. The callback shares
  // ownership of the turn, so it stays usable after SortTurns has replaced _turns.
  section->fill = [this, section, turn, isNewest] {
    // Empty phases are skipped but not counted out, because the index also picks the phase name in
    // AllPhases.
    for (std::size_t i = 0; i < turn->lines.size(); ++i)
      if (!turn->lines[i].empty()) AddPhase(turn, i, isNewest, section->object());
  };
  Connect(header, *section, key, isNewest);
}

// Runs from the turn section's fill callback. Pointing at the phase header replays the events of
// all its lines together, while each row below replays its own.
void TurnHistoryPanel::AddPhase(const TurnRef& turn, std::size_t phaseIndex, bool isNewest, Object& parent) {
  std::string_view phase = ResolutionPhaseFeed::AllPhases[phaseIndex];
  const HistoryLines& lines = turn->lines[phaseIndex];
  auto* header = SpawnView<HistoryPhaseHeader>(categoryHeaderPrefab, parent);
  if (header) {
    header->Show(phaseIndex, lines.size(), *this);
    ReplayOnHover(header->object(), SummaryOf(turn->number, lines));
  }
  Color color = ColorOf(phase);
  std::string key = base::Format("cat_{0}_{1}", turn->number, phase);
  HistorySection* section = AddSection(phaseSectionPrefab, key, color.WithAlpha(phaseTintAlpha), parent);
  if (!section) return;
  // Comes after AddSection, so that the inset is compared with a left padding that may already
  // include the edge padding.
  AddPhaseRail(*section, color);
  section->fill = [this, section, turn, phaseIndex, color] {
    for (const HistoryDisplayEntry& line : turn->lines[phaseIndex])
      AddRow(line, turn->boardHeight, color, section->object());
  };
  Connect(header, *section, key, isNewest);
}

// A category without a prefab gives no row, and the other lines are still shown.
void TurnHistoryPanel::AddRow(const HistoryDisplayEntry& entry, int boardHeight, Color phaseColor, Object& parent) {
  auto* row = SpawnView<HistoryRow>(GetPrefabForCategory(entry.Category), parent);
  if (!row) return;
  row->Show(entry, {*this, Match().ViewerId(), boardHeight, phaseColor});
  ReplayOnHover(row->object(), entry);
}

HistorySection* TurnHistoryPanel::AddSection(Ref<engine::Template> prefab, const std::string& key, Color background,
                                             Object& parent) {
  auto* section = SpawnView<HistorySection>(prefab, parent);
  if (!section || !section->column) return nullptr;
  section->object().Rename("Section_" + key);
  SetColor(section->background, background);
  // The extra space goes on the side of the screen edge, on top of the template's own padding. It
  // doesn't add up over rebuilds, because each section is spawned anew.
  engine::Edges& padding = section->column->padding;
  (_panelOnRight ? padding.right : padding.left) += static_cast<float>(sectionEdgePadding);
  return section;
}

void TurnHistoryPanel::AddPhaseRail(HistorySection& section, Color color) const {
  auto inset = static_cast<float>(phaseRailInset);
  // The larger value wins instead of the sum. With the default inset of 24, a left padding of 12
  // becomes 24 and one of 32 stays; the rail itself is placed at 12, half the inset.
  section.column->padding.left = std::max(section.column->padding.left, inset);
  SetPosition(section.phaseRail, {inset / 2, 0});
  SetColor(section.phaseRail, color.WithAlpha(0.8f));
}

// What the player opened stays open when the list is made anew.
void TurnHistoryPanel::Connect(Ref<HistoryHeader> header, HistorySection& section, const std::string& key,
                               bool opensAtOnce) {
  // One path for the first state and for later clicks, so the set, the arrow and the section
  // change together. Header and section are held as Ref and tested, since either may be missing.
  auto show = [this, header, section = Ref(section), key](bool isExpanded, float seconds) {
    if (isExpanded) _expandedSections.Add(key);
    else _expandedSections.Remove(key);
    if (header) header->UpdateArrow(isExpanded);
    if (section) section->SetExpanded(isExpanded, seconds);
  };
  // No animation on a rebuild. A section that opens at once also enters the set, so it stays open
  // when a newer turn arrives.
  show(opensAtOnce || _expandedSections.Contains(key), 0);
  if (header)
    WhenClicked(header->button, *header, [this, show, key] { show(!_expandedSections.Contains(key), expandDuration); });
}

Ref<engine::Template> TurnHistoryPanel::GetPrefabForCategory(HistoryCategory category) const {
  switch (category) {
    case HistoryCategory::Mouvements: return moveEntryPrefab;
    case HistoryCategory::Evolutions: return evolveEntryPrefab;
    case HistoryCategory::Sorts: return spellEntryPrefab;
    case HistoryCategory::Duels: return duelEntryPrefab;
    case HistoryCategory::Passifs: return passiveEntryPrefab;
    case HistoryCategory::Energie: return energyEntryPrefab;
  }
  return nullptr;
}

// --- on the board -----------------------------------------------------------------------------------------------

// Rows tell that they are left also while the scene is taken down.
void TurnHistoryPanel::ReplayOnHover(Object& part, HistoryDisplayEntry entry) {
  part.GetOrAdd<HistoryEntryUI>().Setup(
      std::move(entry), [this](const HistoryDisplayEntry& pointedAt) { OnEntryHoverEnter(pointedAt); },
      [panel = Ref(this)] {
        if (panel) panel->OnEntryHoverExit();
      });
}

void TurnHistoryPanel::OnEntryHoverEnter(const HistoryDisplayEntry& entry) {
  if (historyManager) historyManager->StartReplay(entry.TurnNumber, entry.EventIndices);
}

// Leaving a line ends the replay with a linger, whereas closing the panel or releasing beside it
// uses the plain CancelReplay.
void TurnHistoryPanel::OnEntryHoverExit() {
  if (historyManager) historyManager->CancelReplayWithLinger();
}

// A tap beside the rows ends the one that is active on a phone. Whoever then goes on with the match doesn't wait until
// the past has left the board.
void TurnHistoryPanel::Late() {
  if (!_isOpen) return;
  Vec2 pointer = ui::InputHelper::PointerPosition();
  if (HistoryEntryUI::HasMobileActive() && ui::InputHelper::PrimaryPressed()) {
    // The search goes up through the parents, so a tap on a text or icon inside a row counts as a
    // tap on the row.
    const Object* tapped = world().System<engine::Pointers>().Find(pointer);
    if (!tapped || !tapped->InParents<HistoryEntryUI>()) HistoryEntryUI::DismissMobileActive();
  }
  // The press has already dismissed an active row outside the list, so the release can cancel its
  // replay. While a row is still active the replay goes on.
  bool isBeside = ui::InputHelper::PrimaryReleased() && panelRoot && !ContainsPixel(*panelRoot, pointer);
  if (isBeside && historyManager && !HistoryEntryUI::HasMobileActive()) historyManager->CancelReplay();
}

}  // namespace match
