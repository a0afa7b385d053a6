/*
 * Plays a slot's scene on the preview board and speaks the line at its moment in it. RunPreview
 * records the slot and a tried line, unfolds the panel if it was folded, then starts the picture,
 * the words and a timed voice routine. Each completed cycle of the controller starts that routine
 * afresh, which keeps sound and picture together. The slot pointer doubles as the open flag, so it
 * is set before those steps and cleared first on closing.
 */
#include "features/voices/window/voice_preview_stage.h"

#include "features/spell_demo/spell_preview_controller.h"
#include "features/voices/voice_director.h"
#include "features/voices/voice_preview_scenarios.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"
#include "ui/style/colored_text.h"

namespace features {
namespace {

using ui::Loc;

constexpr std::string_view cycleLink = "cycle";

void SpeakUnlessMuted(const ChampionVoiceSO* line) {
  if (!VoiceDirector::VoicesMuted()) VoiceDirector::PlayPreview(line);
}

}  // namespace

VoicePreviewStage::VoicePreviewStage(VoiceWindowView& view, const VoiceChoices& choices)
    : _view(view), _choices(choices) {
  WhenClicked(view.previewClose, view, [this] { ClosePreview(false); });
  WhenClicked(view.previewReplay, view, [this] {
    if (_pvSlot) RunPreview(*_pvSlot, _pvOverride);
  });
}

// A slot outside the game or a disabled one leaves a running preview untouched. The slot is kept
// by address, so it must outlive the preview.
void VoicePreviewStage::RunPreview(const VoiceSlot& slot, const ChampionVoiceSO* tried) {
  constexpr float popSeconds = 0.45f, whileOpening = 0.35f;
  if (!slot.InGame() || slot.Disabled) return;
  // Read before _pvSlot is set, since IsOpen looks at that pointer. An open stage changes scene
  // without unfolding again.
  bool wasOpen = IsOpen();
  _pvSlot = &slot;
  _pvOverride = tried;
  if (!wasOpen) {
    _pvAnim.Restart(_view, AnimatePreview(true));
    _pop.Restart(_view, ui::RealTween(popSeconds, [image = _view.previewImage](float t) {
                   SetScale(image, VoiceWindowView::PopScale(t));
                 }));
  }
  PlayScene();
  DrawWords();
  ScheduleVoice(wasOpen ? 0 : whileOpening);
}

// The controller has other users, so it is stopped only if this stage was open; the spoken line is
// stopped in either case. With no animation to run, the folded state is set by hand.
void VoicePreviewStage::ClosePreview(bool instant) {
  bool wasOpen = std::exchange(_pvSlot, nullptr);
  _pvOverride = nullptr;
  _pvVoice.Stop();
  _view.Disconnect(cycleLink);
  if (wasOpen && _preview) _preview->StopPreview();
  VoiceDirector::StopPreview();
  if (wasOpen && !instant && _view.IsOn()) return _pvAnim.Restart(_view, AnimatePreview(false));
  _pvAnim.Stop();
  SetPreviewT(0);
  SetActive(_view.previewPanel, false);
}

void VoicePreviewStage::PlayScene() {
  auto scene = VoicePreviewScenarios::For(_choices.Champion(), _pvSlot);
  if (!_preview) _preview = SpellPreviewController::InScene(_view.world());
  SetActive(_view.previewImage, _preview && scene);
  if (!_preview) return;
  if (!scene) return _preview->StopPreview();
  _view.WhileAlive(
      _preview->CycleCompleted, [this] { OnPreviewCycle(); }, cycleLink);
  _preview->Paused = false;  // the collection may have left it so
  // The height can be zero, which must not become a divisor; 580 by 290 gives 2.
  if (Vec2 size = _view.previewImage ? _view.previewImage->transform().Size() : Vec2{}; size.y > 0)
    _preview->SetViewAspect(size.x / size.y);
  _preview->PreviewScenario(scene->Scenario);
  SetTexture(_view.previewImage, _preview->PreviewTexture());
}

// --- words ------------------------------------------------------------------------------------------------------

void VoicePreviewStage::DrawWords() const {
  if (!_pvSlot) return;
  SetText(_view.previewTitle, VoiceSlots::Title(*_pvSlot));
  SetText(_view.previewDescription, VoiceSlots::Description(*_pvSlot));
  SetText(_view.previewVoice, VoiceWords());
}

std::string VoicePreviewStage::VoiceWords() const {
  if (VoiceDirector::VoicesMuted())
    return ui::Colored(Loc::TOr("voice.preview.muted", "Voix coupées dans les Réglages"), ui::Rgb(0xFF8C9B));
  const ChampionVoiceSO* line = Line();
  if (!line) return Loc::TOr("voice.preview.none", "Voix : muet");
  Color accent = content::CosmeticRarityInfo::Border(line->rarity);
  std::string words =
      Loc::TOr("voice.preview.voice", "Voix : {0}", ui::Colored(content::ChampionVoiceCatalog::NameOf(line), accent));
  // Trying the very line that the slot holds adds no trial mark.
  return line == _choices.LineIn(_pvSlot) ? words : words + " " + Loc::TOr("voice.preview.trial", "(essai)");
}

// --- speaking in time -------------------------------------------------------------------------------------------

void VoicePreviewStage::OnPreviewCycle() {
  if (IsOpen() && !MustKeepQuiet()) ScheduleVoice(0);
}

void VoicePreviewStage::ScheduleVoice(float extra) {
  VoiceDirector::StopPreview();
  _pvVoice.Restart(_view, VoiceRoutine(extra));
}

// The cast line is spoken only if it fits in before the slot's own line. With CastVoiceAt 0.5 and
// VoiceAt 2 the gap is 1.5: a cast line of 1.2 seconds is heard at 0.5, one of 1.8 is left out.
// The extra delay goes into the first wait alone, as the second counts from there.
Sequence VoicePreviewStage::VoiceRoutine(float extra) {
  auto scene = VoicePreviewScenarios::For(_choices.Champion(), _pvSlot);
  if (!scene) co_return;
  float gap = scene->VoiceAt - scene->CastVoiceAt;
  const ChampionVoiceSO* castLine = _choices.LineIn(_choices.Usable(scene->CastSlotKey));
  if (castLine && castLine->Duration() <= gap) {
    co_await engine::RealSeconds(scene->CastVoiceAt + extra);
    SpeakUnlessMuted(castLine);
    co_await engine::RealSeconds(gap);
  } else {
    co_await engine::RealSeconds(scene->VoiceAt + extra);
  }
  SpeakUnlessMuted(Line());
}

// --- unfolding --------------------------------------------------------------------------------------------------

Sequence VoicePreviewStage::AnimatePreview(bool open) {
  SetActive(_view.previewPanel, true);
  if (open) co_await ui::RealTween(0.55f, [this](float t) { SetPreviewT(ui::Ease::OutBack(t, 1.2f)); });
  else co_await ui::RealTween(0.3f, [this](float t) { SetPreviewT(1 - t * t); });
  SetActive(_view.previewPanel, open);
}

// 0 is folded and 1 unfolded: at 0.5 the panel is 145 high with alpha 0.8, and the tiles are 159
// tall. OutBack passes 1 for a moment, which the height follows and the alpha does not.
void VoicePreviewStage::SetPreviewT(float e) const {
  if (_view.previewLayout) _view.previewLayout->preferred.y = std::max(0.f, PreviewHeight * e);
  if (_view.previewPanel) GroupOf(*_view.previewPanel).alpha = base::Clamp(1.6f * e, 0.f, 1.f);
  if (_view.tilesGrid) _view.tilesGrid->cell.y = TileTall + (TileShort - TileTall) * e;
}

}  // namespace features
