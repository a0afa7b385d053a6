/*
 * Holds the model and the view parts of the voice window. VoiceChoices keeps one champion's slots,
 * the line set in each and the key of the selected slot. The cell, tile and chip views are handed
 * data through Show and hold no link to the model, so they have to be shown again after it
 * changes. VoiceWindowView gathers the window's outer parts with the templates for cells and
 * tiles, and VoiceScreenSO names the resource that supplies the window template and the icons.
 */
#pragma once
// The parts of the voice window, and how its cells, tiles and chips look in each state.

#include "content/cosmetics/champion_voice_catalog.h"
#include "content/cosmetics/voice_slots.h"
#include "content/device/layouts.h"
#include "engine/ui/layout_group.h"
#include "features/common.h"
#include "net/wire/account_records.h"
#include "ui/style/rgb.h"

namespace ui {
// Declaring the badge is enough here because the tile only holds a Ref to it; code that uses the
// badge needs its own header.
class RarityBadge;
}

namespace features {

using content::ChampionVoiceSO, content::VoiceSlot, content::VoiceSlots;

// One champion's slots and lines, and what the player has put where. Without a connection only the lines that
// everybody has are owned, and nothing is kept.
class VoiceChoices {
 public:
  // Starts with a null champion and no slots, so Champion() has to be checked before it is
  // dereferenced.
  VoiceChoices() = default;
  explicit VoiceChoices(const content::PawnSO& champion);

  const content::PawnSO* Champion() const { return _pawn; }
  // The span looks into _slots and must not be kept once this object is assigned to or destroyed.
  std::span<const VoiceSlot> Slots() const { return _slots; }
  const VoiceSlot* Usable(std::string_view key) const;  // none for a slot that is disabled
  // Looked up by key on each call, so the result can be null even after Select, for instance when
  // the slot is disabled.
  const VoiceSlot* Selected() const { return Usable(_sel); }
  // Keeps the key instead of the slot's address, so a selection can't dangle when the vector of
  // slots is replaced. Whether the slot is usable is checked later, in Selected().
  void Select(const VoiceSlot& slot) { _sel = slot.Key; }

  static bool Owns(const ChampionVoiceSO* line);
  content::ChampionVoiceCatalog::Voices Voices() const;  // without secret ones: owned first, then the rarest
  // Takes a pointer so that what Selected() or Usable() returns can be passed straight on.
  const ChampionVoiceSO* LineIn(const VoiceSlot* slot) const;
  void Put(const VoiceSlot& slot, const ChampionVoiceSO* line);  // none empties it
  void Save() const;
  void Reload();

 private:
  // Not owned; the champion has to outlive these choices.
  const content::PawnSO* _pawn = nullptr;
  std::vector<VoiceSlot> _slots;
  net::VoicesBySlot _set;
  std::string _sel;
};

struct VoiceColors {
  static constexpr Color Gold = ui::Rgb(0xF0CF7A), Muted = ui::Rgb(0x7F89B8), ChipOffBorder = ui::Rgb(0x2E3B78),
                         ChipOffText = ui::Rgb(0xC9D3FF), OnGold = ui::Rgb(0x231806), CellBg = ui::Rgb(0x141E4C),
                         CellEdge = ui::Rgb(0x33418A), Warn = ui::Rgb(0xFF7A1A);
};

class VoiceSlotCellView : public Component {
 public:
  static constexpr float VoiceMaxInGame = 3;  // seconds; longer lines keep the others waiting

  Ref<Button> button;
  Ref<Graphic> background, border, dashedBorder, rarityStripe, iconFrame;
  Ref<Picture> icon;
  Ref<Text> categoryText, titleText, voiceText, rarityText;
  // Repeats the public parts declared above; private state such as _bounce stays out of it. A new
  // part belongs in both places.
  FIELDS(VoiceSlotCellView, button, background, border, dashedBorder, rarityStripe, iconFrame, icon, categoryText,
         titleText, voiceText, rarityText)

  void Show(const VoiceSlot& slot, const ChampionVoiceSO* line, bool isSelected);
  void ShowAsTarget();  // of a drag
  void Bounce();

 private:
  void ShowLine(const VoiceSlot& slot, const ChampionVoiceSO* line, bool isTooLong);
  void ShowIcon(const VoiceSlot& slot);

  engine::SequenceHandle _bounce;
};

// Passes the pointer's entry on to whoever sets Enter. Leaving isn't reported.
struct VoiceHover : Component, engine::HoverHandler {
  std::function<void()> Enter;
  void PointerEnter(engine::PointerEvent&) override {
    // Calling an empty std::function throws, so a hover that nobody listens to is skipped.
    if (Enter) Enter();
  }
};

class VoiceTileView : public Component {
 public:
  Ref<Button> button, playButton;
  Ref<Graphic> background, border;
  Ref<Object> waveform, waveBarTemplate, rarityRow, lockGroup, checkMark;
  Ref<Text> nameText, durationText, sourceText;
  FIELDS(VoiceTileView, button, playButton, background, border, waveform, waveBarTemplate, rarityRow, lockGroup,
         checkMark, nameText, durationText, sourceText)

  void Show(const ChampionVoiceSO& line, bool isChecked);
  // Null until the tile has been given a line.
  const ChampionVoiceSO* Voice() const { return _voice; }
  // Dereferences _voice, so the tile needs a line first. The wave is built for that line's own
  // duration.
  void MoveWaveform() { _waving.Restart(*this, Wave(_voice->Duration())); }

  void Created() override;
  // A tile can be disabled in the middle of a wave, so the bars are put to rest here without
  // counting on the wave to reach its end.
  void Disabled() override { RestWaveform(); }

 private:
  void ShowBadge(bool isOwned);
  Sequence Wave(float seconds);
  void RestWaveform();

  // Borrowed from the catalogue side; the tile never frees it.
  const ChampionVoiceSO* _voice = nullptr;
  std::vector<Ref<engine::LayoutElement>> _bars;
  Ref<ui::RarityBadge> _badge;
  engine::SequenceHandle _waving;
};

struct VoiceChipView : Component {
  Ref<Button> button;
  Ref<Graphic> background, border;
  Ref<Text> label;
  FIELDS(VoiceChipView, button, background, border, label)

  void Show(std::string_view text, bool isSelected);
};

struct VoiceWindowView : Component {
  Ref<Group> canvasGroup;
  Ref<Button> backdrop, closeButton, unmuteButton, previewReplay, previewClose;
  Ref<Object> window, slotsContent, rowTemplate, muteBar, previewPanel, dragLayer;
  Ref<Text> titleText, countText, groupLabelTemplate, hintText, previewTitle, previewDescription, previewVoice;
  Ref<VoiceSlotCellView> slotTemplate;
  Ref<engine::LayoutElement> previewLayout;
  Ref<engine::RawPicture> previewImage;
  std::vector<Ref<VoiceChipView>> filters;
  Ref<engine::Grid> tilesGrid;
  Ref<VoiceTileView> tileTemplate;
  FIELDS(VoiceWindowView, canvasGroup, backdrop, closeButton, unmuteButton, previewReplay, previewClose, window,
         slotsContent, rowTemplate, muteBar, previewPanel, dragLayer, titleText, countText, groupLabelTemplate,
         hintText, previewTitle, previewDescription, previewVoice, slotTemplate, previewLayout, previewImage, filters,
         tilesGrid, tileTemplate)

  static float PopScale(float t);  // of what appears, from 0 to 1
};

// The templates and icons of the voice window: assets/VoiceScreen.json.
struct VoiceScreenSO : content::ScreenAsset<VoiceScreenSO> {
  static constexpr std::string_view ResourcePath = "VoiceScreen";
  Ref<engine::Template> windowTemplate, collectionButton;
  Ref<Sprite> selectIcon, duelIcon, deathIcon, reviveIcon, evolveIcon, regicideIcon, killIcon, banIcon, pickIcon;
  FIELDS(VoiceScreenSO, windowTemplate, collectionButton, selectIcon, duelIcon, deathIcon, reviveIcon, evolveIcon,
         regicideIcon, killIcon, banIcon, pickIcon)
};

}  // namespace features
