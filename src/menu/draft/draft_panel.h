/*
 * Declares the draft page's component, which holds the current draft, the local player's choice
 * and the helpers for grid, pictures and sounds. Whole drafts come in through Init and
 * ApplyDraftState, not single changes. IsPlayable asks whether the panel is on, not read-only and
 * has an unfinished draft; MayChoose adds that the choice isn't submitted yet.
 */
#pragma once
// The player's side of the blind draft. The server keeps its rules and its time; this sends the choices and shows what
// came of them.

#include "menu/draft/draft_grid.h"
#include "menu/draft/draft_showcases.h"
#include "menu/draft/draft_sounds.h"
#include "menu/shell/scene/draft_intro.h"

namespace menu {

class DraftPanel : public DraftScreen {
 public:
  static constexpr float DraftCompleteShowcaseSeconds = 5, AutoDraftStepSeconds = 0.25f;

  std::string screenPath = "UI/DraftScreen";
  Ref<Object> screenCanvas;
  Ref<engine::Template> pawnCirclePrefab, olderPage;  // that one, where there is no such screen
  FIELDS(DraftPanel, screenPath, screenCanvas, pawnCirclePrefab, olderPage)

  void SetReadOnly(bool isReadOnly, std::int64_t serverClockOffsetMs, std::function<void()> quit) override;
  void Init(const Draft& draft, const std::string& localPlayerId, const std::string& gameId,
            const std::string& localName, const std::string& opponentName) override;
  void ApplyDraftState(const Draft& draft) override;
  // _draft is tested before it is dereferenced, so a panel that has no draft yet answers false.
  bool IsPlayable() const override { return IsOn() && !_readOnly && _draft && !_draft->IsComplete; }
  void DebugStartRandomDraft() override;

  void OnCircleClicked(base::Name pawnId);
  void OnButtonActionClicked();

  void Frame() override;
  void Disabled() override;

 private:
  DraftSides Sides() const;
  // Once isSubmitted is set this is false even though the draft itself is still playable.
  bool MayChoose() const { return IsPlayable() && !_choice.isSubmitted; }
  const content::SkinSO* SkinFor(Champion pawn, bool isRed) const;

  void EnsureScreen();
  void ShowPlayers(const std::string& localName, const std::string& opponentName);
  void Listen();
  void OnDraftPhaseResult(const Draft& draft);
  void TakeOwnChoice();
  void UpdateForPhase();
  void WriteAnew();
  void UpdateSlots();
  void UpdateButton();
  void Submit(ui::SoundPicker sound);
  Sequence ShowEndAfterReveal();
  float SecondsUntilMatch() const;

  void ShowTime(float secondsLeft, float of, bool mayBeUrgent);
  void TickAutoDraft();

  Ref<DraftControls> _controls;
  DraftGrid _grid;
  DraftShowcases _showcases;
  DraftSounds _sounds;

  Draft _draft;
  std::string _gameId;
  base::Name _localPlayerId;
  DraftChoice _choice;
  // Optional, so that "not completed" can be told apart from a time of 0.
  std::optional<double> _completedAt;
  bool _endShown = false;

  bool _readOnly = false;
  std::int64_t _serverClockOffsetMs = 0;
  std::function<void()> _onQuit;

  bool _autoDraft = false;
  double _autoDraftNextAt = 0;
};

}  // namespace menu
