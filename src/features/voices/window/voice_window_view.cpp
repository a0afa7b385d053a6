/*
 * Keeps one champion's choice of lines in memory and paints the cells, tiles and chips of the
 * window. VoiceChoices takes the saved lines by slot from the wardrobe, Put changes that working
 * set, and Save sends it back whole. The views make no choice themselves: their Show methods are
 * handed what to display and set the look for both the on and the off case, so a cell or tile can
 * be shown again with other content.
 */
#include "features/voices/window/voice_window_view.h"

#include <numbers>

#include "base/text.h"
#include "content/device/art.h"
#include "features/parts.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/identity/rarity_badge.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {
namespace {

using content::ChampionVoiceCatalog, content::CosmeticRarityInfo, net::NetworkManager, ui::Loc, ui::Rgb;

// 0 at both ends and 1 in the middle, so a bounce built on it starts and ends at normal size.
float Arch(float t) { return std::sin(std::numbers::pi_v<float> * t); }

Ref<Sprite> IconOf(const VoiceSlot& slot) {
  using Screen = VoiceScreenSO;
  // Each key is paired with a member pointer, so a sprite is read from the loaded screen only for
  // the key that matches. Slots not listed fall back to their spell's icon, or to none.
  constexpr std::pair<std::string_view, Ref<Sprite> Screen::*> icons[] = {
      {VoiceSlots::Kill, &Screen::killIcon},         {VoiceSlots::Select, &Screen::selectIcon},
      {VoiceSlots::DuelWin, &Screen::duelIcon},      {VoiceSlots::Death, &Screen::deathIcon},
      {VoiceSlots::Revive, &Screen::reviveIcon},     {VoiceSlots::Evolve, &Screen::evolveIcon},
      {VoiceSlots::Regicide, &Screen::regicideIcon}, {VoiceSlots::Ban, &Screen::banIcon},
      {VoiceSlots::Pick, &Screen::pickIcon}};
  for (const auto& [key, icon] : icons)
    if (slot.Key == key) return (*Screen::Load()).*icon;
  return slot.Spell ? content::Load(slot.Spell->icon) : nullptr;
}

std::string SourceOf(const ChampionVoiceSO& line) {
  // A line with both marks counts as a tournament one.
  if (line.tournament) return Loc::TOr("voice.source.tournament", "Tournois");
  if (line.killTheKing) return Loc::TOr("voice.source.ktk", "Kill the King");
  return Loc::TOr("voice.source.chests", "Coffres et récompenses");
}

}  // namespace

VoiceChoices::VoiceChoices(const content::PawnSO& champion) : _pawn(&champion), _slots(VoiceSlots::For(&champion)) {
  Reload();
}

// The result points into _slots and is good only until this object is assigned or destroyed.
// Unknown and disabled keys both give null.
const VoiceSlot* VoiceChoices::Usable(std::string_view key) const {
  auto found = std::ranges::find(_slots, key, &VoiceSlot::Key);
  return found == _slots.end() || found->Disabled ? nullptr : &*found;
}

bool VoiceChoices::Owns(const ChampionVoiceSO* line) {
  return line && NetworkManager::Instance().ownership.IsVoiceOwned(line->Id());
}

ChampionVoiceCatalog::Voices VoiceChoices::Voices() const {
  ChampionVoiceCatalog::Voices lines = ChampionVoiceCatalog::ForPawn(_pawn->pawnId);
  const NetworkManager& network = NetworkManager::Instance();
  std::erase_if(lines, [&network](const ChampionVoiceSO* line) { return network.ownership.IsVoiceHidden(line->Id()); });
  // Owned lines come first, then higher rarity, then the name, so an owned line of low rarity
  // stands before a locked one of high rarity. Ties keep the order they had in the catalogue's
  // list.
  std::ranges::stable_sort(lines, [](const ChampionVoiceSO* a, const ChampionVoiceSO* b) {
    if (Owns(a) != Owns(b)) return Owns(a);
    if (a->rarity != b->rarity) return a->rarity > b->rarity;
    return base::CompareAlphabetically(ChampionVoiceCatalog::NameOf(a), ChampionVoiceCatalog::NameOf(b)) < 0;
  });
  return lines;
}

const ChampionVoiceSO* VoiceChoices::LineIn(const VoiceSlot* slot) const {
  // A disabled slot counts as mute even if the set has an entry for it.
  auto found = slot && !slot->Disabled ? _set.find(slot->Key) : _set.end();
  return found == _set.end() ? nullptr : ChampionVoiceCatalog::Get(found->second);
}

// A mute slot has no entry at all, which is what LineIn looks for.
void VoiceChoices::Put(const VoiceSlot& slot, const ChampionVoiceSO* line) {
  if (line) _set[slot.Key] = line->Id();
  else _set.erase(slot.Key);
}

void VoiceChoices::Save() const {
  NetworkManager::Instance().wardrobe.SaveVoiceSlots(_pawn->pawnId.String(), net::VoicesBySlot(_set));
}

// Replaces the working set, so a Put without a Save is lost.
void VoiceChoices::Reload() { _set = NetworkManager::Instance().wardrobe.GetVoiceSlots(_pawn->pawnId.String()); }

// Starts at 0.86, is about 1.025 at t = 0.5 and ends at 1, so the window overshoots slightly and
// settles.
float VoiceWindowView::PopScale(float t) { return 1 + 0.12f * (1 - t) * Arch(t) - 0.14f * (1 - t) * (1 - t); }

// --- slots ------------------------------------------------------------------------------------------------------

void VoiceSlotCellView::Show(const VoiceSlot& slot, const ChampionVoiceSO* line, bool isSelected) {
  // This only warns: the line stays in the slot. Slots outside the game are not measured.
  bool isTooLong = line && slot.InGame() && line->Duration() > VoiceMaxInGame;
  SetText(categoryText, base::Upper(VoiceSlots::Category(slot)));
  SetText(titleText, VoiceSlots::Title(slot));
  ShowLine(slot, line, isTooLong);
  ShowIcon(slot);
  // Exactly one of the two borders is switched on. Selection beats the warning colour on the
  // border, while the text still warns.
  SetActive(dashedBorder, !line && !isSelected);
  SetActive(border, line || isSelected);
  SetColor(border, isSelected ? VoiceColors::Gold : isTooLong ? VoiceColors::Warn : VoiceColors::CellEdge);
  SetInteractable(button, !slot.Disabled);
  GroupOf(object()).alpha = slot.Disabled ? 0.42f : 1;
  SetScale(object(), 1);
}

void VoiceSlotCellView::ShowLine(const VoiceSlot& slot, const ChampionVoiceSO* line, bool isTooLong) {
  if (slot.Disabled) SetText(voiceText, Loc::TOr("voice.slot.no_voice", "Pas de voix"));
  else if (!line) SetText(voiceText, Loc::TOr("voice.slot.mute", "Muet"));
  else if (isTooLong) SetText(voiceText, Loc::TOr("voice.slot.too_long", "plus de 3 s, longue en partie"));
  else SetText(voiceText, ChampionVoiceCatalog::NameOf(line));
  SetColor(voiceText, !line ? VoiceColors::Muted : isTooLong ? VoiceColors::Warn : Color{});
  if (voiceText) voiceText->italic = !line;

  SetActive(rarityText, line);
  SetActive(rarityStripe, line);
  // Without a line the background must be put back, or the cell would keep the tint of the line
  // before.
  if (!line) return SetColor(background, VoiceColors::CellBg);
  Color accent = CosmeticRarityInfo::Border(line->rarity);
  SetText(rarityText, base::Upper(CosmeticRarityInfo::Name(line->rarity)));
  SetColor(rarityText, accent);
  SetColor(rarityStripe, accent);
  SetColor(background, base::Lerp(VoiceColors::CellBg, accent, 0.16f));
}

void VoiceSlotCellView::ShowIcon(const VoiceSlot& slot) {
  struct Look {
    Color tint, frame;
    float inset;
  };
  constexpr Look ban{Rgb(0xFF6B7D), Rgb(0x3A0D1A), 16}, pick{VoiceColors::Gold, Rgb(0x3A2C0D), 16},
      other{{}, Rgb(0x0D1540), 7};
  const Look& look = slot.Key == VoiceSlots::Ban ? ban : slot.Key == VoiceSlots::Pick ? pick : other;
  SetColor(iconFrame, look.frame);
  if (!icon) return;
  icon->sprite = IconOf(slot);
  icon->color = look.tint;
  icon->transform().SetOffsets({look.inset, look.inset}, {-look.inset, -look.inset});
  SetActive(icon, static_cast<bool>(icon->sprite));
}

// Lasts until the next Show, which sets borders and scale again.
void VoiceSlotCellView::ShowAsTarget() {
  SetScale(object(), 1.04f);
  SetActive(dashedBorder, false);
  SetActive(border, true);
  SetColor(border, VoiceColors::Gold);
}

void VoiceSlotCellView::Bounce() {
  _bounce.Restart(*this, ui::RealTween(0.25f, [this](float t) { SetScale(object(), 1 + 0.08f * Arch(t)); }));
}

// --- lines ------------------------------------------------------------------------------------------------------

void VoiceTileView::Created() {
  constexpr int barCount = 14;
  SetActive(waveBarTemplate, false);
  // The template is tested in the loop condition, so without one there are no bars and the
  // waveform loops have nothing to move.
  for (int i = 0; waveBarTemplate && i < barCount; ++i) {
    Object& bar = *ShowCopy(waveBarTemplate, waveform);
    bar.Rename("Bar" + std::to_string(i));
    _bars.push_back(&bar.GetOrAdd<engine::LayoutElement>());
  }
  RestWaveform();
}

void VoiceTileView::Show(const ChampionVoiceSO& line, bool isChecked) {
  constexpr Color ownedGround = Rgb(0x283365), lockedGround = Rgb(0x1E264E), lockedEdge = Rgb(0x2F3A6E);
  // Set before ShowBadge, which reads the rarity from it.
  _voice = &line;
  bool isOwned = VoiceChoices::Owns(&line);
  Color accent = CosmeticRarityInfo::Border(line.rarity);
  object().Rename("Voice_" + line.Id());
  SetText(nameText, ChampionVoiceCatalog::NameOf(&line));
  SetActive(durationText, isOwned);
  SetText(durationText, base::FormatNumber(line.Duration(), "0.0") + " s");
  SetColor(border, isOwned ? base::Lerp(accent, ownedGround, 0.25f) : lockedEdge);
  SetColor(background, isOwned ? ownedGround : lockedGround);
  SetActive(lockGroup, !isOwned);
  SetText(sourceText, SourceOf(line));
  SetActive(checkMark, isChecked);
  for (auto bar : _bars) SetColor(bar->object().Get<Graphic>(), isOwned ? accent : accent.WithAlpha(0.35f));
  ShowBadge(isOwned);
  GroupOf(object()).alpha = isOwned ? 1 : 0.62f;
}

// The badge is made the first time the tile shows an owned line, then reused; a locked line only
// hides it.
void VoiceTileView::ShowBadge(bool isOwned) {
  if (isOwned && rarityRow && !_badge)
    _badge = ui::RarityBadge::Create(rarityRow, _voice->rarity, ui::BadgeSize::Small);
  SetActive(_badge, isOwned);
  if (!isOwned || !_badge) return;
  _badge->Set(_voice->rarity);
  ui::RarityBadge::Align(_badge, rarityRow, engine::Align::Left);
}

// Neighbouring bars are 1.3 radians apart and move between 6 and 38. Multiplying t by seconds
// keeps the speed at 14 radians a second, so a longer line waves longer, not slower.
Sequence VoiceTileView::Wave(float seconds) {
  co_await ui::RealTween(seconds, [this, seconds](float t) {
    for (std::size_t i = 0; i < _bars.size(); ++i)
      _bars[i]->preferred.y = (0.5f + 0.5f * std::sin(1.3f * static_cast<float>(i) + 14 * t * seconds)) * 32 + 6;
  });
  RestWaveform();
}

// The heights look uneven but are the same each time: bars 0, 1 and 2 get 8, 26.5 and 15, and the
// remainder keeps them below 38.
void VoiceTileView::RestWaveform() {
  for (std::size_t i = 0; i < _bars.size(); ++i)
    if (_bars[i]) _bars[i]->preferred.y = static_cast<float>(i * 37 % 60) / 60 * 30 + 8;
}

void VoiceChipView::Show(std::string_view text, bool isSelected) {
  SetText(label, text);
  SetColor(label, isSelected ? VoiceColors::OnGold : VoiceColors::ChipOffText);
  // When the chip is off, the gold stays but is fully transparent.
  SetColor(background, VoiceColors::Gold.WithAlpha(isSelected ? 1 : 0));
  SetColor(border, isSelected ? VoiceColors::Gold : VoiceColors::ChipOffBorder);
}

}  // namespace features
