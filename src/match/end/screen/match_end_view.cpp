/*
 * Runs the end screen: Show stores the request and the rewards, dresses everything for the outcome
 * and starts Intro, which moves the crest, drops the cards and fades in the buttons. _req.td and
 * _req.ktk choose the two variants, and a duel has neither. Rewards may also arrive later through
 * SetRewards or SetTDRewards; while the intro runs they are mostly just stored, and its last steps
 * bring the cards and the level bar up to date. A change of language writes the texts anew without
 * restarting the intro.
 */
#include "match/end/screen/match_end_view.h"

#include "match/end/ended_match.h"
#include "match/end/kill_the_king/match_end_ktk_view.h"
#include "match/end/screen/end_buttons.h"
#include "match/end/screen/match_end_backdrop.h"
#include "match/end/screen/match_end_td_view.h"
#include "match/end/screen/outcome_tint.h"
#include "match/end/screen/parts.h"
#include "match/end/screen/reward_cards.h"
#include "match/orchestration/game_manager.h"
#include "ui/loc/loc.h"
#include "ui/motion/ease.h"
#include "ui/style/neon_text.h"

namespace match {

using ui::Ease;

FIELDS_OF(MatchEndView, resultSkeleton, victoryAnimation, defeatAnimation, drawAnimation, resultText, subtitleText,
          extraText, resultNeon, dim, resultGlow, dimAlpha, glowAlpha, rewardsRoot, levelRoot, questsRoot, questsTitle,
          questsText, buttons, td, ktk, backdrop, content, bottomRoot, bottomFades, cardsDelay, levelDelay,
          buttonsDelay, bottomDelay, backdropDelay, backdropFadeSeconds, crestStartY, crestStartScale, crestRestY,
          crestRestScale, crestMoveDelay, crestMoveSeconds, raiseVictory, raiseDraw, raiseDefeat)

void MatchEndView::Created() {
  // The authored place, which ApplyTD shifts from and returns to, so it has to be read before any
  // shift.
  _rewardsHome = PositionOf(rewardsRoot);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &MatchEndView::WriteAnew);
}

void MatchEndView::WriteAnew() {
  if (!IsOn()) return;
  // The request that comes back may lack the callback, so it is put in again for the next change
  // of language. ask is a copy, because the assignment replaces the one in _req.
  if (auto ask = _req.anew) {
    _req = ask();
    _req.anew = ask;
  }
  SetText(resultText, _req.resultText);
  ShowSubtitle();
  RefreshButtons();
  ShowQuests();
  FillCards(false);
  if (levelRoot) levelRoot->Write();
  if (IsKtk()) ktk->Write(*_req.ktk);
  if (_req.td && td) td->Show(*_req.td, MatchEndScreenSO::Load()->ThemeFor(_req.outcome));
}

// Skeletons follow the match's speed, which this one has to ignore.
void MatchEndView::Frame() {
  // At double speed the skeleton gets 0.5, which evens out. At a standstill there is nothing to
  // divide by, and the last value stays.
  if (resultSkeleton && engine::TimeScale() > 0) resultSkeleton->timeScale = 1 / engine::TimeScale();
}

bool MatchEndView::IsKtk() const { return _req.ktk && ktk; }

float MatchEndView::Raise() const {
  return IsKtk() ? 0 : ResultLook::Of(_req.outcome, raiseVictory, raiseDefeat, raiseDraw);
}

// --- dressing -------------------------------------------------------------------------------------------------------

void MatchEndView::Show(EndRequest request, const MatchRewards& rewards) {
  _req = std::move(request);
  _rewards = rewards;
  _lobbyLabel.clear();
  SetOpacity(this, 1);
  engine::GroupOf(object()).blocksPointer = true;

  // The request's own colours come first; ApplyTheme paints over them if the config colours by
  // result.
  ShowTitle(_req.resultColor);
  if (backdrop) backdrop->SetColors(_req.resultColor, _req.resultColor, NeonFace(_req.resultColor));
  ShowSubtitle();
  SetExtraText("");
  PlayCrest(resultSkeleton, ResultLook::Of(_req.outcome, victoryAnimation, defeatAnimation, drawAnimation));
  const MatchEndScreenSO& config = *MatchEndScreenSO::Load();
  const ResultTheme& theme = config.ThemeFor(_req.outcome);
  if (config.colorByResult) ApplyTheme(theme);

  // What a duel needs. ApplyTD overrides both for a level, so it has to come later.
  SetActive(rewardsRoot, _req.rewardsExpected);
  SetActive(levelRoot, _req.rewardsExpected);
  ShowQuests();
  ApplyTD(theme);
  ApplyKtk(theme);
  SetPosition(bottomRoot, {0, Raise()});
  RefreshButtons();
  // Comes last, since the intro poses and fills parts whose visibility, places and data are
  // settled above.
  _intro.Restart(*this, Intro());
}

void MatchEndView::ShowSubtitle() {
  SetText(subtitleText, _req.td ? _req.td->subtitle : _req.ktk ? "" : MatchSubtitle(GameManager::Instance()));
}

void MatchEndView::ShowTitle(Color color) {
  SetText(resultText, _req.resultText);
  SetColor(resultText, color);
  if (resultNeon) resultNeon->SetColors(NeonFace(color), color);
}

void MatchEndView::ApplyTheme(const ResultTheme& theme) {
  ShowTitle(theme.accent);
  // A secondary colour with alpha 0 counts as not set, and light takes its place.
  if (backdrop) backdrop->SetColors(theme.accent, theme.secondary.a > 0 ? theme.secondary : theme.light, theme.light);
  SetColor(dim, theme.dark.WithAlpha(dimAlpha));
  SetColor(resultGlow, theme.accent.WithAlpha(glowAlpha));
  OutcomeTint::Dress(object(), theme);
  if (rewardsRoot) rewardsRoot->UseWhiteAmounts();
}

void MatchEndView::ApplyTD(const ResultTheme& theme) {
  // Back home first, since an earlier level may have left the cards shifted.
  SetPosition(rewardsRoot, _rewardsHome);
  SetActive(td, _req.td.has_value());
  if (!_req.td) return;
  SetActive(levelRoot, false);
  SetActive(rewardsRoot, _req.td->rewardsVisible);
  if (!td) return;
  td->Show(*_req.td, theme);
  if (_req.td->showDifficulties) SetPosition(rewardsRoot, _rewardsHome - Vec2{0, td->rewardsShift});
}

void MatchEndView::ApplyKtk(const ResultTheme& theme) {
  if (!ktk) return;
  // Stopped whatever the new request is, so that an earlier play does not run on under a duel.
  ktk->Stop();
  SetActive(ktk, IsKtk());
  if (IsKtk()) ktk->Play(*_req.ktk, _req.outcome, theme, content);
}

void MatchEndView::RefreshButtons() {
  if (!buttons) return;
  if (_req.td) buttons->ShowForLevel(_req);
  else if (IsKtk()) ktk->PinListBadge(buttons->ShowForPuzzle(*_req.ktk));
  else buttons->ShowForDuel(_req, _lobbyLabel.empty() ? WayBackLabel(GameManager::Instance()) : _lobbyLabel);
}

void MatchEndView::SetLobbyLabel(const std::string& label) {
  // Kept so that a later RefreshButtons writes it again instead of the usual way back; Show clears
  // it.
  _lobbyLabel = label;
  if (buttons && buttons->lobbyButton) SetText(buttons->lobbyButton->label, label);
}

void MatchEndView::SetExtraText(const std::string& text) { ShowLine(extraText, text); }

// --- the intro ------------------------------------------------------------------------------------------------------

Sequence MatchEndView::Intro() {
  const float buttonsAt = IsKtk() ? ktk->ButtonsAt() : buttonsDelay;
  // With the defaults this is max(2 + 0.5, 2.25 + 0.75) = 3 seconds, enough for the buttons to
  // fade in and the crest to come to rest.
  const float end = std::max(buttonsAt + 0.5f, crestMoveDelay + crestMoveSeconds);
  if (backdrop) backdrop->FadeIn(backdropDelay, backdropFadeSeconds);
  if (levelRoot) levelRoot->Stop();
  bool areCardsFilled = false, isLevelStarted = false;
  for (float e = 0; e < end; e += static_cast<float>(engine::Time().realDelta)) {
    // The exchange lets this step and the next happen once each, on the first frame past their
    // delays.
    if (e >= cardsDelay && !std::exchange(areCardsFilled, true)) FillCards(_rewards.has);
    if (e >= levelDelay && !std::exchange(isLevelStarted, true)) AnimateLevel(0.3f);
    if (rewardsRoot) rewardsRoot->Drop(e - cardsDelay);
    Pose(e, buttonsAt);
    co_await engine::NextFrame();
  }
  if (rewardsRoot) rewardsRoot->Settle();
  // A time beyond every delay puts the parts on their end values, wherever the last frame stopped.
  Pose(std::numeric_limits<float>::max(), buttonsAt);
  // A long frame can jump past the delay and leave the cards unfilled. Those of a level are filled
  // again in any case, because SetTDRewards leaves visible cards alone while the intro runs.
  if (!areCardsFilled || _req.td) FillCards(false);
  if (!isLevelStarted) AnimateLevel(0);
  CatchUpWithRewards();
}

void MatchEndView::Pose(float e, float buttonsAt) {
  PoseCrest(e);
  for (Ref<Object> part : bottomFades) SetOpacity(part, Ease::K(e, bottomDelay, 0.45f));
  SetOpacity(levelRoot, Ease::K(e, levelDelay, 0.4f));
  if (buttons) buttons->SetAlpha(Ease::K(e, buttonsAt, 0.4f));
}

void MatchEndView::PoseCrest(float e) {
  float moved = base::Smoothstep(Ease::K(e, crestMoveDelay, crestMoveSeconds));
  // Heights count down, so taking off Raise lifts the crest by as much as bottomRoot goes up: a
  // victory rests at 394 - 52 = 342.
  float restY = IsKtk() ? ktk->KtkRestY(_req.outcome) : crestRestY - Raise();
  SetPosition(resultSkeleton, {PositionOf(resultSkeleton).x, -base::Lerp(crestStartY, restY, moved)});
  SetScale(resultSkeleton, base::Lerp(crestStartScale, IsKtk() ? ktk->crestRestScale : crestRestScale, moved));
}

// --- rewards: they come before the intro, during it or after it -----------------------------------------------------

void MatchEndView::SetRewards(const MatchRewards& rewards) {
  _rewards = rewards;
  ShowQuests();
  // During the intro storing is enough: FillCards reads _rewards when its time comes, and the
  // intro ends by catching up.
  if (IsIntroDone()) CatchUpWithRewards();
}

void MatchEndView::SetTDRewards(int gold, int xp) {
  if (!_req.td || (gold < 1 && xp < 1)) return;
  _req.td->gold = gold;
  _req.td->xp = xp;
  _req.td->rewardsVisible = true;
  // FillCards skips hidden cards, so those that appear only now hold nothing of this level yet and
  // are filled at once, even during the intro.
  bool wereHidden = !IsActive(rewardsRoot);
  SetActive(rewardsRoot, true);
  if (IsIntroDone() || wereHidden) FillCards(false);
}

void MatchEndView::CatchUpWithRewards() {
  // Cards and bar are compared apart, so that a change of the rating alone does not replay the
  // bar.
  if (_rewards != _onCards) FillCards(false);
  if (_rewards.xp != _xpOnBar) AnimateLevel(0);
}

void MatchEndView::FillCards(bool animate) {
  // Noted even if the cards are hidden, which then counts as caught up.
  _onCards = _rewards;
  if (!IsActive(rewardsRoot)) return;
  if (_req.td) rewardsRoot->Fill(*_req.td, animate);
  else rewardsRoot->Fill(_rewards, animate);
}

void MatchEndView::ShowQuests() {
  const std::vector<std::string>& quests = _rewards.completedQuests;
  SetActive(questsRoot, _req.rewardsExpected && !quests.empty());
  SetText(questsTitle, ui::LocFormat::Plural(static_cast<int>(quests.size()), "matchend.quests"));
  SetText(questsText, base::Join(quests, "\n"));
}

void MatchEndView::AnimateLevel(float delay) {
  _xpOnBar = _rewards.xp;
  if (levelRoot && !IsKtk()) levelRoot->AnimateLevel(_rewards.xp, delay);
}

}  // namespace match
