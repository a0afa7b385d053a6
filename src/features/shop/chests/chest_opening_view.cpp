/*
 * Writes the chest window's texts, colours, buttons and queue pips from plain values that the
 * caller passes in. ShowClosed resets the window for a new chest, and SetHeader, SetAction and
 * ShowQueue then change single areas of it. Frame lets the keyboard press whatever action was set
 * last.
 */
#include "features/shop/chests/chest_opening_view.h"

#include "engine/ui/devices.h"
#include "features/parts.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::Loc;

std::string SourceLabel(std::string_view source) {
  if (source == "quest") return Loc::TOr("chest.source.quest", "Récompense de quête");
  if (source == "admin") return Loc::TOr("chest.source.admin", "Cadeau de l'équipe Quenvale");
  if (source == "td") return Loc::TOr("chest.source.td", "Parcours Tower Defense");
  if (source == "tournament") return Loc::TOr("chest.source.tournament", "Récompense de tournoi");
  if (source == "level") return Loc::TOr("chest.source.level", "Passage de niveau");
  if (source == "shop") return Loc::TOr("chest.source.shop", "Achat en boutique");
  if (source == "season") return Loc::TOr("chest.source.season", "Classement de saison");
  return "";
}

}  // namespace

// The order matters: SetHeader hides the tier row that ShowTier brings back, and HideButtons hides
// the hint that the last line shows.
void ChestOpeningView::ShowClosed(const ChestLook& look, std::string_view source) {
  carousel->Clear();
  stage->ShowClosed(look);
  SetHeader(SourceLabel(source), look.Name());
  ShowTier(look);
  HideButtons();
  SetActive(hintText, true);
}

void ChestOpeningView::SetHeader(std::string_view caption, std::string_view title) {
  SetText(captionText, base::Upper(caption));
  SetText(titleText, title);
  SetActive(tierRow, false);
}

void ChestOpeningView::ShowTier(const ChestLook& look) {
  SetActive(tierRow, true);
  SetText(tierText, look.TierLabel());
  SetColor(tierText, base::Lerp(look.fx.accent, Color{}, 0.25f));
  SetColor(tierPlate, look.fx.accent.WithAlpha(0.16f));
  SetColor(tierPlateEdge, look.fx.accent);
}

// The click handler is replaced along with the label, and a button that was disabled becomes
// clickable again.
void ChestOpeningView::SetAction(std::string_view label, std::function<void()> onClick, int count) {
  WhenClicked(actionButton, *this, std::move(onClick), "action");
  SetActive(actionButton, true);
  SetInteractable(actionButton, true);
  SetText(actionLabel, base::Upper(label));
  SetActive(actionCount, count > 0);
  SetText(actionCountText, std::to_string(count));
}

void ChestOpeningView::HideButtons() {
  for (Part part : {Part(actionButton), Part(skipButton), Part(hintText)}) SetActive(part, false);
}

void ChestOpeningView::ShowQueue(int count) {
  SetActive(queueRoot, count >= 2);
  // The row stops at MostQueuePips, so 12 chests show 8 pips. Pips beyond the current number are
  // hidden and kept for later.
  int shown = std::min(count, MostQueuePips);
  while (std::ssize(_queuePips) < shown) _queuePips.emplace_back(ShowCopy(queuePipTemplate, queuePips, "Pip"));
  for (int i = 0; i < std::ssize(_queuePips); ++i) {
    SetActive(_queuePips[i], i < shown);
    // The first pip gets the filled sprite, the others the empty one.
    if (Ref<Sprite> sprite = i ? queuePipEmpty : queuePipFilled) SetSprite(_queuePips[i], sprite);
  }
}

void ChestOpeningView::Frame() {
  using engine::Input, engine::Key;
  bool isPressed = Input()[Key::Space].wentDown || Input()[Key::Enter].wentDown || Input()[Key::KeypadEnter].wentDown;
  // Goes through CanInteract, so a disabled button ignores the keys as it ignores clicks.
  if (isPressed && actionButton && actionButton->CanInteract()) actionButton->Invoke();
}

}  // namespace features
