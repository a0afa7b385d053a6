/*
 * Runs the one voice window, which is spawned on the first Open, hidden by Close and filled anew
 * by Show for a champion. Clicks, hovers and drops arrive through callbacks wired in Build and
 * WireTile. A change goes into the choices first, is then saved and drawn, and is last made
 * audible, on the stage for in-game slots or alone for the others. Slots, shelf and stage refer to
 * the same choices object, so a redraw shows its present state.
 */
#include "features/voices/window/voice_window_panel.h"

#include "base/log.h"
#include "engine/objects/world.h"
#include "features/collection/champion_collection_panel.h"
#include "features/owned/drag_source.h"
#include "features/voices/voice_director.h"
#include "features/voices/window/voice_lists.h"
#include "features/voices/window/voice_window_view.h"
#include "menu/shell/scene/menu_status.h"
#include "net/network_manager.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/phone/mobile_zooms.h"
#include "ui/phone/screen_edges.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using ui::Loc, ui::SoundManager, ui::Sounds, ui::UiSfx;

// The order of the members matters: the initializers bind references to members above them. For
// the same reason Parts must stay where it was made, and Show assigns new choices into the
// existing member.
struct VoiceWindowPanel::Parts {
  VoiceWindowView& view;
  VoiceChoices choices;
  VoiceSlotColumn slots{view, choices};
  VoiceShelf shelf{view, choices};
  VoicePreviewStage stage{view, choices};
  VoiceDrag drag{view, slots, stage};
};

VoiceWindowPanel::VoiceWindowPanel() = default;
// Defined here because unique_ptr needs the complete Parts to destroy it.
VoiceWindowPanel::~VoiceWindowPanel() = default;

// --- making it --------------------------------------------------------------------------------------------------

void VoiceWindowPanel::Create() {
  // On failure _instance stays empty, so the next Open tries again.
  Ref<VoiceScreenSO> screen = VoiceScreenSO::Load();
  if (!screen || !screen->windowTemplate)
    return base::LogWarning("[Voix] VoiceScreen ou son modèle de fenêtre est introuvable.");
  Object& window = menu::UnderTopBar::Spawn(screen->windowTemplate);
  window.SetActive(false);
  _instance = &window.Add<VoiceWindowPanel>();
  _instance->Build(window.GetOrAdd<VoiceWindowView>());
}

void VoiceWindowPanel::Build(VoiceWindowView& view) {
  _v = &view;
  _parts.reset(new Parts{view});
  if (view.muteBar) _muteBarPlace = view.muteBar->transform().AnchoredPosition();
  WhenClicked(view.closeButton, *this, &VoiceWindowPanel::Close);
  WhenClicked(view.backdrop, *this, &VoiceWindowPanel::Close);
  WhenClicked(view.unmuteButton, *this, &VoiceWindowPanel::Unmute);
  _parts->slots.Clicked = [this](const std::string& key) { OnSlotClick(key); };
  _parts->shelf.TileMade = [this](VoiceTileView& tile) { WireTile(tile); };
  _parts->stage.MustKeepQuiet = [this] { return _parts->drag.IsOverNothing(); };
  _parts->drag.Audition = [this](Line line) { PlayVoice(line); };
  _parts->drag.Dropped = [this](Slot slot, Line line) { slot ? Assign(slot, line) : Draw(); };
}

// The handlers ask the tile for its voice when they fire, so a tile that is shown again with
// another line needs no new wiring. A line that is not owned can be heard but not dragged.
void VoiceWindowPanel::WireTile(VoiceTileView& tile) {
  WhenClicked(tile.playButton, tile, [this, &tile] { PlayVoice(tile.Voice()); });
  WhenClicked(tile.button, tile, [this, &tile] { OnTileClick(tile.Voice()); });
  tile.object().Add<VoiceHover>().Enter = [this, &tile] { OnTileHover(tile.Voice()); };
  auto& source = tile.object().Add<WardrobeDragSource>();
  VoiceDrag& drag = _parts->drag;
  source.CanDrag = [&tile] { return VoiceChoices::Owns(tile.Voice()); };
  source.Began = [&drag, &tile](engine::PointerEvent& event) { drag.BeginDrag(tile, event.position); };
  source.Moved = [&drag](engine::PointerEvent& event) { drag.MoveDrag(event.position); };
  source.Ended = [&drag](engine::PointerEvent&) { drag.EndDrag(false); };
}

// --- opening and closing ----------------------------------------------------------------------------------------

void VoiceWindowPanel::Open(const content::PawnSO* champion) {
  if (!champion) return;
  if (!_instance) Create();
  if (_instance) _instance->Show(*champion);
}

void VoiceWindowPanel::CloseIfOpen() {
  if (_instance) _instance->Close();
}

void VoiceWindowPanel::Show(const content::PawnSO& champion) {
  // Both end before the choices are replaced, since the stage points at a slot inside the old
  // ones.
  _parts->drag.EndDrag(true);
  _parts->stage.ClosePreview(true);
  _parts->choices = VoiceChoices(champion);
  _parts->shelf.ResetFilter();
  if (!std::exchange(_open, true)) SoundManager::Sfx(&Sounds::windowOpen);
  object().SetActive(true);
  ui::SetShown(_v->canvasGroup, true);

  _place.Enter(*this, [this] {
    // Close clears _open, so it is read first to report whether there was a window to close.
    bool wasOpen = _open;
    Close();
    return wasOpen;
  });
  WhileEnabled(net::NetworkManager::Instance().wardrobe.OnVoicesChanged, &VoiceWindowPanel::OnVoicesChanged, "voices");
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &VoiceWindowPanel::BuildAndDraw, "language");
  if (auto* collection = world().Find<ChampionCollectionPanel>()) collection->StopSpellPreviewForVoices();

  // Must precede the pop, which multiplies by _scale: at 0.8 the window starts from 0.86 * 0.8 =
  // 0.688.
  FitUnderTopBar();
  BuildAndDraw();
  _pop.Restart(*this,
               ui::RealTween(0.28f, [this](float t) { SetScale(_v->window, _scale * VoiceWindowView::PopScale(t)); }));
}

void VoiceWindowPanel::Close() {
  if (!std::exchange(_open, false)) return;
  _parts->drag.EndDrag(true);
  _parts->stage.ClosePreview(true);
  SoundManager::Sfx(&Sounds::windowClose);
  _place.Leave(*this);
  object().SetActive(false);
}

void VoiceWindowPanel::Frame() {
  if (_place.HasMenuMovedOn() || menu::MenuStatus::IsDrafting()) return Close();  // or it would go on speaking below
  // The mute state is polled here, and the bar is redrawn only on a difference.
  if (_v->muteBar && IsActive(_v->muteBar) != VoiceDirector::VoicesMuted()) DrawMuteBar();
}

void VoiceWindowPanel::Resized() { FitUnderTopBar(); }

// Shrinks the window to the room under the top bar but never enlarges it. On 1920 x 1080 with no
// unsafe edges and ExtraTop 0, inset is 74, side 16 and bottom 8, which leaves 1888 x 982: a
// window of 1600 x 1100 is scaled by about 0.89 and placed at y = -33. The larger unsafe side
// counts for both, which keeps the window centred.
void VoiceWindowPanel::FitUnderTopBar() {
  constexpr float gap = 16;
  float inset = 74 + ui::MenuBarGrowth::ExtraTop;
  engine::Edges unsafe = ui::UnsafeEdges(transform().Size());
  float side = std::max(unsafe.left, unsafe.right) + gap, bottom = std::max(unsafe.bottom, gap / 2);
  if (_v->backdrop) _v->backdrop->transform().SetOffsets({}, {0, -inset});
  if (!_v->window) return;
  Vec2 room = transform().Size() - Vec2{2 * side, inset + gap + bottom}, size = _v->window->transform().Size();
  _scale = std::min({1.f, room.y / size.y, room.x / size.x});
  SetScale(_v->window, _scale);
  SetPosition(_v->window, {0, (bottom - inset) / 2});
}

// --- choosing ---------------------------------------------------------------------------------------------------

void VoiceWindowPanel::OnSlotClick(const std::string& key) {
  Slot slot = _parts->choices.Usable(key);
  if (!slot) return;
  _parts->choices.Select(*slot);
  UiSfx::Replace(&Sounds::uiTab);
  Draw();
  Present(slot);
}

// With no slot selected, or a line that is not owned, the click only plays it. Otherwise a
// different line is put into the slot, while the line already there is taken out, which leaves the
// slot mute.
void VoiceWindowPanel::OnTileClick(Line line) {
  VoiceChoices& choices = _parts->choices;
  Slot slot = choices.Selected();
  if (!slot || !VoiceChoices::Owns(line)) return PlayVoice(line);
  if (choices.LineIn(slot) != line) return Assign(slot, line);
  choices.Put(*slot, nullptr);
  Save(slot);
  if (_parts->stage.IsOpen()) Present(slot);  // the tap has just tried the line there
}

// During a drag a hover does nothing, as the drag has its own sound. For an in-game slot it is
// heard only on an open stage; it never opens one.
void VoiceWindowPanel::OnTileHover(Line line) {
  Slot slot = _parts->choices.Selected();
  if (!slot || !line || _parts->drag.IsDragging()) return;
  if (!slot->InGame()) PlayVoice(line);
  else if (_parts->stage.IsOpen()) _parts->stage.RunPreview(*slot, line);
}

// Clicks and drops meet here, so ownership is checked before anything is changed. Selecting the
// slot lets a drop on another slot move the selection there. The slot must not be null.
void VoiceWindowPanel::Assign(Slot slot, Line line) {
  if (!VoiceChoices::Owns(line)) return Draw();
  _parts->choices.Put(*slot, line);
  _parts->choices.Select(*slot);
  Save(slot);
  Present(slot);
}

void VoiceWindowPanel::Save(Slot changed) {
  _parts->choices.Save();
  UiSfx::Replace(&Sounds::equip);
  Draw();
  if (VoiceSlotCellView* cell = _parts->slots.CellOf(changed)) cell->Bounce();
}

void VoiceWindowPanel::OnVoicesChanged() {
  // A change that arrives during a drag is not loaded. Reload replaces only the lines by slot, so
  // slot pointers stay valid.
  if (_parts->drag.IsDragging()) return;
  _parts->choices.Reload();
  Draw();
}

// --- listening --------------------------------------------------------------------------------------------------

void VoiceWindowPanel::Present(Slot slot) {
  if (slot->InGame()) return _parts->stage.RunPreview(*slot);
  // This has to come before PlayVoice, because closing also stops the director's preview line.
  if (_parts->stage.IsOpen()) _parts->stage.ClosePreview(false);  // it would go on with the slot before
  PlayVoice(_parts->choices.LineIn(slot));
}

void VoiceWindowPanel::PlayVoice(Line line) {
  constexpr float shakeSeconds = 0.35f;
  if (!line) return;
  if (VoiceDirector::VoicesMuted())
    return _shake.Restart(*this, ui::RealTween(shakeSeconds, [this](float t) {
      // The swing is at most 6 and fades to 0 at t = 1. It is measured from the remembered place,
      // so a shake restarted midway does not shift the bar for good.
      SetPosition(_v->muteBar, _muteBarPlace + Vec2{(1 - t) * std::sin(60 * t * shakeSeconds) * 6, 0});
    }));
  VoiceDirector::PlayPreview(line);
  if (VoiceTileView* tile = _parts->shelf.TileOf(line)) tile->MoveWaveform();
}

void VoiceWindowPanel::Unmute() {
  using ui::Volumes;
  SoundManager& sounds = SoundManager::Instance();
  // Only a volume near zero is reset: with Master at 0 and Voice at 0.5, Voice keeps its 0.5.
  for (Volumes::Kind kind : {Volumes::Master, Volumes::Voice})
    if (sounds.Volume(kind) < 0.01f) sounds.SetVolume(kind, Volumes::Initial(kind));
  DrawMuteBar();
}

// --- drawing ----------------------------------------------------------------------------------------------------

void VoiceWindowPanel::BuildAndDraw() {
  _parts->slots.Build();
  Draw();
}

void VoiceWindowPanel::Draw() {
  const VoiceChoices& choices = _parts->choices;
  SetText(_v->titleText,
          Loc::TOr("voice.window.title", "VOIX DE {0}", base::Upper(choices.Champion()->LocalizedName())));
  _parts->slots.Draw();
  _parts->shelf.Draw();
  if (Slot slot = choices.Selected())
    SetText(_v->hintText,
            Loc::TOr("voice.hint.slot",
                     "Survole une réplique pour l'essayer sur <b>{0}</b>. Glisse-la ou clique-la pour la poser.",
                     VoiceSlots::Title(*slot)));
  else
    SetText(_v->hintText,
            Loc::TOr("voice.hint.none", "Choisis un emplacement à gauche, ou glisse une réplique dessus."));
  DrawMuteBar();
}

// The stage's words mention the muting too, so both are refreshed together.
void VoiceWindowPanel::DrawMuteBar() {
  SetActive(_v->muteBar, VoiceDirector::VoicesMuted());
  _parts->stage.DrawWords();
}

}  // namespace features
