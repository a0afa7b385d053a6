/*
 * Fills the column that describes the selected champion: name, story, numbers and spells.
 * CollectionSheet::Show remembers the champion, which the voice button and the story popup read
 * later, and passes it on to the stats row. The stats give their hover chips ready-made
 * explanations that share one popup, while CollectionSpells shows the spell its caller has chosen.
 * The long story opens in a single view that is reused between champions.
 */
#include "features/collection/champion_sheet.h"

#include "content/device/art.h"
#include "features/collection/champion_collection_panel.h"
#include "features/owned/holdings.h"
#include "features/parts.h"
#include "features/spell_demo/spell_preview_controller.h"
#include "ui/loc/loc.h"
#include "ui/tooltip/rich_tooltip_builder.h"
#include "ui/tooltip/tooltip_manager.h"

namespace features {

using ui::Loc;

// Only phones choose a tab here; elsewhere both the story and the other parts keep the visibility
// they were laid out with.
void CollectionSheet::Created() {
  if (engine::IsPhone()) ShowGameplay();
}

void CollectionSheet::Show(const content::PawnSO& champion) {
  _champion = &champion;
  SetText(championNameText, champion.LocalizedName());
  SetText(loreTitleText, engine::IsPhone() ? Loc::TOr("mobile.lore.title_read_all", "HISTOIRE  ›  TOUT LIRE")
                                           : Loc::TOr("collection.lore_title", "HISTOIRE"));
  std::string lore = champion.LocalizedLore();
  // A story that is empty or only blanks gives way to the short description.
  SetText(descriptionText, base::Trim(lore).empty() ? champion.LocalizedDescription() : lore);
  ScrollToTop(loreScroll);
  if (statsRow) statsRow->Show(champion);
  RefreshVoiceButton();
}

// Does nothing until a champion has been shown. The button is spawned once, beside the name, and
// afterwards only refreshed and placed again, so this may be called whenever ownership changes.
void CollectionSheet::RefreshVoiceButton() {
  if (!_champion || !championNameText || !VoiceEntrance::Template) return;
  if (!_voiceButton) _voiceButton = engine::Spawn(VoiceEntrance::Template(), championNameText->object().Parent());
  VoiceEntrance* entrance = _voiceButton ? _voiceButton->Get<VoiceEntrance>() : nullptr;
  if (!entrance) return;
  _voiceButton->Rename("VoiceButton");
  entrance->Refresh(_champion, Holdings::Owns(*_champion));
  entrance->PlaceAfter(championNameText);
}

void CollectionSheet::ShowTab(bool lore) {
  for (Ref<Object> part : gameplayParts) SetActive(part, !lore);
  SetActive(lorePanel, lore);
  if (tabGameplay) tabGameplay->SetSelected(!lore);
  if (tabLore) tabLore->SetSelected(lore);
  if (lore) ScrollToTop(loreScroll);
}

void CollectionSheet::OpenLorePopup() {
  // Takes the body from the text on display, so the popup also shows the description where there
  // is no story.
  if (_champion && descriptionText) LorePopup::Open(_champion->LocalizedName(), descriptionText->text);
}

// --- its numbers ---

void CollectionStats::Show(const content::PawnSO& champion) {
  // Each of these three chips needs at least one value text, and the evolution chip two: at()
  // throws where one is missing.
  SetText(mobilityChip.values.at(0), std::to_string(champion.mobility));
  SetText(duelChip.values.at(0), std::to_string(champion.duelScore));
  SetText(reviveChip.values.at(0), std::to_string(champion.respawnCost));
  ShowEvolutionCosts(champion);

  // The explanations are put together here with the champion's name in them, so a change of
  // champion or language reaches the tooltips only through another Show.
  std::string name = champion.LocalizedName();
  Explain(mobilityChip, Loc::TOr("collection.stat.mobility", "MOBILITÉ"),
          Loc::TOr("collection.stat.mobility_desc", "Nombre de cases que {0} parcourt en un déplacement.", name));
  Explain(duelChip, Loc::TOr("collection.stat.duel", "SCORE DE DUEL"),
          Loc::TOr("collection.stat.duel_desc",
                   "Quand deux unités finissent sur la même case, la plus haute gagne et l'autre meurt."),
          Loc::TOr("collection.stat.duel_note", "À chaque montée de niveau, {0} gagne +1 en duel.", name));
  Explain(reviveChip, Loc::TOr("collection.stat.revive", "RÉSURRECTION"),
          Loc::TOr("collection.stat.revive_desc", "Coût en énergie pour que ton roi ramène {0} à la vie après sa mort.",
                   name));
  Explain(evolutionCost, Loc::TOr("collection.stat.levelup", "MONTÉE DE NIVEAU"),
          Loc::TOr("collection.stat.levelup_desc",
                   "Coût en énergie pour passer au niveau 2, puis au niveau 3. Chaque niveau débloque un sort."),
          Loc::TOr("collection.stat.levelup_note", "Chaque montée de niveau donne +1 en duel."));
}

// Each cost stands beside the mark of its level, and goes with it.
void CollectionStats::ShowEvolutionCosts(const content::PawnSO& champion) {
  std::array costs{champion.evolutionCostSilver, champion.evolutionCostGold};
  for (std::size_t level = 0; level < costs.size(); ++level) {
    Ref<Text> cost = evolutionCost.values.at(level);
    SetText(cost, std::to_string(costs[level]));
    // Hides the parent, so that the level's mark goes too. With costs 3 and 99 the first stays,
    // the second disappears and the chip can still be hovered; with 0 and 99 the hover goes as
    // well.
    SetActive(cost->object().Parent(), IsRealEvolutionCost(costs[level]));
  }
  SetActive(evolutionCost.hover, std::ranges::any_of(costs, &IsRealEvolutionCost));
}

// The chip's hover and icon must both be set. The content is captured by value, with the icon's
// sprite and colour as they are now, so it stays valid after this call.
void CollectionStats::Explain(const Chip& chip, std::string title, std::string description, std::string note) {
  ui::RichTooltipContent content{.Icon = chip.icon->sprite,
                                 .IconTint = chip.icon->color,
                                 .IconSize = 36,
                                 .Title = std::move(title),
                                 .Description = std::move(description),
                                 .Note = std::move(note)};
  chip.hover->Content = [content] { return content; };
  chip.hover->Popup = [this] {
    // Made on the first hover and then shared by all four chips, each of which fills it with its
    // own content.
    if (!_popup) _popup = CollectionTooltips::CreatePopup(ui::TooltipManager::Instance(), "StatTooltip");
    return _popup;
  };
}

// --- its spells ---

void ShowSpellButtons(std::span<const SpellButtonUI> slots, const content::PawnSO& champion, std::size_t chosen) {
  for (std::size_t i = 0; i < slots.size(); ++i) {
    SetActive(slots[i].button, i < champion.spells.size());
    // Hidden slots have no spell behind them, so the icon is read only within the champion's list.
    if (i < champion.spells.size()) SetSprite(slots[i].spellIconImage, content::Load(champion.spells[i].icon));
    for (Ref<Object> mark : slots[i].whileChosen) SetActive(mark, i == chosen);
  }
}

// Looks only at spells that have a button. Where the first is passive and the second is not, the
// result is 1.
std::size_t CollectionSpells::FirstActiveSpell(const content::PawnSO& champion) const {
  for (std::size_t i = 0; i < std::min(champion.spells.size(), spellButtons.size()); ++i)
    if (!champion.spells[i].IsPassive) return i;
  return 0;
}

void CollectionSpells::Show(const content::PawnSO& champion, std::size_t chosen) {
  // An index past the last spell gives no spell, which hides the tooltip host instead of leaving
  // the previous champion's text there.
  const content::SpellSO* spell = chosen < champion.spells.size() ? &champion.spells[chosen] : nullptr;
  ShowSpellButtons(spellButtons, champion, chosen);
  SetActive(playPreviewButton, SpellPreviewController::HasPreview(&champion, spell));
  SetActive(spellTooltipHost, spell);
  if (spell && spellTooltipHost) spellTooltipHost->Show(ui::RichTooltipBuilder::Spell(*spell, nullptr));
}

// --- its whole story ---

void LorePopup::Open(std::string_view title, std::string_view body) {
  // Spawned only while no view exists; later calls replace the texts of the same one.
  if (!_view) _view = engine::Spawn<LorePopupView>(ResourcePath);
  if (!_view) return base::LogWarning("[LorePopup] " + std::string(ResourcePath) + " introuvable.");
  SetText(_view->title, title);
  SetText(_view->body, body);
  SetActive(_view, true);
  ScrollToTop(_view->scroll);
}

// The state is read before closing, because afterwards it would be false in any case. The result
// tells the caller whether there was a popup to close.
bool LorePopup::CloseIfOpen() {
  bool wasOpen = IsOpen();
  Close();
  return wasOpen;
}

}  // namespace features
