#pragma once
// The turns so far, the newest on top, each by its phases. Pointing at a line plays it again on the board.

#include "base/containers.h"
#include "engine/assets/template.h"
#include "engine/ui/button.h"
#include "match/hud/resolution/history_look.h"
#include "match/hud/resolution/history_phases.h"
#include "ui/escape/escape_router.h"

namespace match {

struct HistoryHeader;
class HistorySection;
class TurnHistoryManager;

class TurnHistoryPanel : public Component, public HistoryLook, public ui::Closable {
 public:
  static constexpr bool needsRectangle = true;

  Ref<TurnHistoryManager> historyManager;  // looked for where the scene does not set it
  Ref<Object> panelRoot, contentParent, scrollbarRect, viewportRect;
  Ref<engine::Button> toggleButton;
  Ref<Object> panelPastilleBlue, panelPastilleRed;
  Ref<engine::Template> turnHeaderPrefab, categoryHeaderPrefab, turnSectionPrefab, phaseSectionPrefab;
  Ref<engine::Template> moveEntryPrefab, evolveEntryPrefab, spellEntryPrefab, duelEntryPrefab, passiveEntryPrefab,
      energyEntryPrefab;
  float expandDuration = 0.25f;
  std::int32_t sectionEdgePadding = 12, phaseRailInset = 24;
  static std::span<const base::Field> DescribedFields();

  void Toggle();
  bool IsOpen() const { return _isOpen; }
  OPERATIONS(TurnHistoryPanel, Toggle)

  void Enabled() override;
  void Started() override;
  void Late() override;
  bool CanCloseOnEscape() const override { return _isOpen; }
  void CloseOnEscape() override { Toggle(); }
  engine::Part EscapeWindow() const override { return panelRoot; }

 private:
  struct Turn {  // what its header and its section are filled from
    std::shared_ptr<core::TurnEvent> firstEvent;  // a turn that is played again has another one
    int number = 0, boardHeight = 0;
    Losses losses;
    LinesByPhase lines;
  };
  using TurnRef = std::shared_ptr<const Turn>;  // sections that open later hold on to it

  void Listen();
  void OnHistoryUpdated();
  void RefreshToggleState();
  void PositionPanel();
  void PositionScrollbar();

  void RebuildPanel();
  void SortTurns();
  TurnRef Sort(const TurnHistoryEntry& recorded) const;
  void AddTurn(const TurnRef& turn, bool isNewest);
  void AddPhase(const TurnRef& turn, std::size_t phaseIndex, bool isNewest, Object& parent);
  void AddRow(const HistoryDisplayEntry& entry, int boardHeight, Color phaseColor, Object& parent);
  HistorySection* AddSection(Ref<engine::Template> prefab, const std::string& key, Color background, Object& parent);
  void AddPhaseRail(HistorySection& section, Color color) const;
  void Connect(Ref<HistoryHeader> header, HistorySection& section, const std::string& key, bool opensAtOnce);
  Ref<engine::Template> GetPrefabForCategory(HistoryCategory category) const;

  void ReplayOnHover(Object& part, HistoryDisplayEntry entry);
  void OnEntryHoverEnter(const HistoryDisplayEntry& entry);
  void OnEntryHoverExit();

  bool _isOpen = false, _panelOnRight = false;
  std::vector<TurnRef> _turns;  // in the order of the history
  Name _viewerId;               // for whom they were sorted
  base::OrderedSet<> _expandedSections;
};

}  // namespace match
