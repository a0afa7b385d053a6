/*
 * Demonstrates one spell in a window that fits itself between its neighbours. Play sets up the
 * theatre, legend and texts and fades the window in; Close fades it out and ends in Hide, which
 * stops the theatre and gives back what was covered. _isVisible turns false as soon as closing
 * begins, before the fade is over. Frame keeps gliding the window to its place, so it follows
 * neighbours that open or move.
 */
#include "features/collection/preview/preview_window.h"

#include "base/storage.h"
#include "content/device/art.h"
#include "features/collection/places.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/tooltip/rich_tooltip_builder.h"

namespace features {

using ui::Loc, ui::RichTooltipBuilder;

void SpellPreviewWindow::Play(const content::PawnSO& champion, std::size_t spellIndex, base::Name casterSkinId) {
  // An index past the champion's spells becomes a null spell instead of a read out of range.
  const content::SpellSO* spell = spellIndex < champion.spells.size() ? &champion.spells[spellIndex] : nullptr;
  if (!SpellPreviewController::HasPreview(&champion, spell)) return Hide();
  if (!_theatre) _theatre = SpellPreviewController::InScene(world());
  if (!_theatre) return;
  object().SetActive(true);
  // A window that was not visible jumps to its place; an open one is left to glide there in Frame.
  if (!_isVisible) Place(1);
  // Subscribed before PreviewSpell, so that a StepChanged raised during that call is not missed.
  if (legend) legend->Follow(*_theatre);
  _theatre->PreviewSpell(&champion, spell, casterSkinId);
  SetTexture(spellPreviewImage, _theatre->PreviewTexture());
  Fill(champion, spellIndex);
  // Another spell chosen in an open window changes the content without a new fade.
  if (!std::exchange(_isVisible, true)) _fade.Restart(*this, Fade(1));
}

void SpellPreviewWindow::Close() {
  if (std::exchange(_isVisible, false)) _fade.Restart(*this, Fade(0));
}

void SpellPreviewWindow::Hide() {
  // The voice window plays on the same stage while this one is away.
  if (_theatre && object().IsActiveSelf()) _theatre->StopPreview();
  _isVisible = false;
  YieldTo(false);
  // Also brings covered back to full opacity, which matters when the window goes without a fade.
  SetOpacity(0);
  object().SetActive(false);
}

Sequence SpellPreviewWindow::Fade(float to) {
  float from = group ? group->alpha : to;
  // The time shrinks with the distance: closing from an opacity of 0.4 takes 0.25 * 0.4 = 0.1
  // seconds.
  co_await engine::Tween(fadeDuration * std::abs(to - from),
                         [=, this](float t) { SetOpacity(base::Lerp(from, to, t)); });
  if (to == 0) Hide();
}

// What would look out beside it in parts leaves meanwhile.
void SpellPreviewWindow::SetOpacity(float alpha) const {
  SetAlpha(group, alpha);
  if (covered) GroupOf(*covered).alpha = 1 - alpha;
}

void SpellPreviewWindow::Fill(const content::PawnSO& champion, std::size_t spellIndex) {
  constexpr Color withoutPreview{0.45f, 0.45f, 0.52f, 0.8f};
  const content::SpellSO& spell = champion.spells[spellIndex];
  Color phaseColor;
  SetSprite(previewSpellIcon, content::Load(spell.icon));
  SetText(previewSpellName, spell.LocalizedName());
  SetText(previewSpellLevel, RichTooltipBuilder::SpellPhase(spell, phaseColor));
  SetColor(previewSpellLevel, phaseColor);

  ShowSpellButtons(previewSpellTabs, champion, spellIndex);
  // Tabs and spells may differ in number, so only pairs that exist are touched.
  for (std::size_t i = 0; i < std::min(previewSpellTabs.size(), champion.spells.size()); ++i) {
    bool hasPreview = SpellPreviewController::HasPreview(&champion, &champion.spells[i]);
    SetInteractable(previewSpellTabs[i].button, hasPreview);
    SetColor(previewSpellTabs[i].spellIconImage, hasPreview ? Color{} : withoutPreview);
  }
  if (spellTipHost) spellTipHost->Show(RichTooltipBuilder::Spell(spell, nullptr));
  ShowFold();
}

void SpellPreviewWindow::TogglePreviewTip() {
  base::Storage& settings = base::StoredSettings();
  settings.SetInt(FoldPrefKey, settings.Int(FoldPrefKey) == 1 ? 0 : 1);
  settings.Flush();
  // ShowFold reads the setting back, so it has to come after the write. Only the value 1 means
  // folded.
  ShowFold();
}

void SpellPreviewWindow::ShowFold() {
  bool isFolded = base::StoredSettings().Int(FoldPrefKey) == 1;
  SetActive(spellTipHost, !isFolded);
  YieldTo(!isFolded);
  SetText(foldLabel, isFolded ? Loc::TOr("collection.preview_show_desc", "Description")
                              : Loc::TOr("collection.preview_hide_desc", "Masquer"));
}

void SpellPreviewWindow::YieldTo(bool isTold) const {
  if (!rightNeighbour) return;
  // Hidden by opacity, so their active state is untouched. Inactive ones are included, or they
  // would show the same words once switched on.
  for (InlineTooltip* same : rightNeighbour->AllInChildren<InlineTooltip>(engine::Inactive::Include))
    GroupOf(same->object()).alpha = isTold ? 0 : 1;
}

void SpellPreviewWindow::Frame() {
  constexpr float glide = 14;
  // Makes the glide independent of the frame rate: 1/60 second gives a share of about 0.21, and
  // two such frames go as far as one of 1/30.
  Place(1 - std::exp(-glide * ui::RealDelta()));
  Vec2 view = spellPreviewImage ? spellPreviewImage->transform().Size() : Vec2{};
  // An image without height would mean a division by zero.
  if (_theatre && view.x > 0 && view.y > 0) _theatre->SetViewAspect(view.x / view.y);
}

SpellPreviewWindow::Span SpellPreviewWindow::PlaceBetween(float left, float right) const {
  float room = right - left - 2 * previewWindowMargin;
  // Left 300 and right 1400 with margins of 20 leave 1060. The width stops at 900 and half of the
  // spare 160 goes to each side, so x is 400. With too little room the window keeps its minimum
  // width and reaches further right.
  float width = base::Clamp(room, previewWindowMinWidth, previewWindowMaxWidth);
  return {left + previewWindowMargin + std::max(0.0f, (room - width) / 2), width};
}

// Goes this share of the way to where there is room.
void SpellPreviewWindow::Place(float share) {
  if (!window) return;
  Rect all = transform().Rect();
  // Subtracting all.x turns a position into a distance from this object's left edge. An inactive
  // left neighbour takes no room.
  float left = IsActive(leftNeighbour) ? RectIn(*leftNeighbour, object()).Right() - all.x : 0;
  float right = rightNeighbour ? RectIn(*rightNeighbour, object()).x - all.x : all.width;
  Span wanted = PlaceBetween(std::max(left, UnsafeRim(object()).left), right);

  auto towards = [share](float from, float to) {
    float next = base::Lerp(from, to, share);
    // A glide by shares only ever comes nearer, so the last half unit is taken in one step.
    return std::abs(to - next) < 0.5f ? to : next;
  };
  engine::Transform& frame = window->transform();
  frame.SetAnchoredPosition({towards(frame.AnchoredPosition().x, wanted.x), frame.AnchoredPosition().y});
  frame.SetSizeDelta({towards(frame.SizeDelta().x, wanted.width), frame.SizeDelta().y});
  // Judged by the width reached so far, so the tools move during the glide and not ahead of it.
  PlaceTools(frame.SizeDelta().x < oneRowWidth);
}

// Beside an open list they would leave no room for the spell's name, nor the mascot for what is said.
void SpellPreviewWindow::PlaceTools(bool isNarrow) {
  Object* place = (isNarrow ? toolsBelow : toolsBeside).Get();
  // Place comes here every frame, so nothing happens unless the tools have to change sides.
  if (!tools || !place || tools->Parent() == place) return;
  tools->SetParent(place);
  SetActive(toolsBelow, isNarrow);
  SetActive(mascot, !isNarrow);
}

}  // namespace features
