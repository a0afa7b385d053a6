/*
 * Joins the volume rows of the settings window to the sound manager. One table pairs each row with
 * its volume kind and perhaps a sample, and both the constructor and Fill walk it, passing over
 * rows the view lacks. A moved slider is squared into a volume, handed to the sound manager and
 * shown by the row; Fill goes the other way with the square root.
 */
#include "ui/settings/settings_tabs.h"

#include "content/catalogues.h"
#include "ui/sound/sound_manager.h"

namespace ui {
namespace {

struct Channel {
  engine::Ref<SettingsVolumeRow> SettingsPanelView::*row;
  Volumes::Kind kind;
  SoundPicker sample = nullptr;  // heard when the slider is let go
};
constexpr Channel channels[] = {{&SettingsPanelView::masterVolume, Volumes::Master},
                                {&SettingsPanelView::musicVolume, Volumes::Music},
                                {&SettingsPanelView::sfxVolume, Volumes::Sfx, &Sounds::uiClick},
                                {&SettingsPanelView::voiceVolume, Volumes::Voice, &Sounds::volumeSample}};

void PlaySample(const Channel& channel) {
  const content::SoundEntry& entry = content::Get().sounds.*channel.sample;
  SoundManager::Instance().PlaySound(entry.clip, entry.volume, channel.kind == Volumes::Voice);
}

void Wire(SettingsVolumeRow& row, const Channel& channel) {
  static constexpr float quietest = 0.05f;
  engine::Slider& slider = *row.slider;
  row.WhileAlive(slider.changed, [&](float place) {
    // Music pulled down to silence is muted and keeps its volume: with lastAudible at 0.8 the
    // manager still gets 0.8 × 0.8 = 0.64, which Fill can turn back into a place.
    bool mutesMusic = channel.kind == Volumes::Music && place <= SettingsVolumeRow::Silent;
    if (channel.kind == Volumes::Music) SoundManager::Instance().SetMusicMuted(mutesMusic);
    // The speaker beside its title brings the music back, too.
    SoundManager::Instance().SetVolume(channel.kind, AudioTab::SliderToVolume(mutesMusic ? row.lastAudible : place));
    row.Refresh();
  });
  // A row left at 0.01 comes back at 0.05, so the button always makes a difference.
  WhenClicked(row.muteButton, row,
              [&] { slider.Set(slider.value > SettingsVolumeRow::Silent ? 0 : std::max(row.lastAudible, quietest)); });
  // Refresh leaves lastAudible alone during a drag, so the new place is taken over here.
  slider.object().GetOrAdd<SliderReleaseSfx>().OnReleased = [&] {
    row.Refresh();
    if (channel.sample) PlaySample(channel);
  };
}

}  // namespace

AudioTab::AudioTab(SettingsPanelView& view) : _view(view) {
  for (const Channel& channel : channels)
    if (SettingsVolumeRow* row = (view.*channel.row).Get(); row && row->slider) Wire(*row, channel);
}

void AudioTab::Fill() {
  for (const Channel& channel : channels) {
    SettingsVolumeRow* row = (_view.*channel.row).Get();
    if (!row) continue;
    // The volume goes in before the zero for muted music, so that Refresh can note its place as
    // lastAudible.
    SetValue(row->slider, VolumeToSlider(SoundManager::Instance().Volume(channel.kind)));
    row->Refresh();
    if (channel.kind != Volumes::Music || !SoundManager::Instance().MusicMuted()) continue;
    SetValue(row->slider, 0);  // the row remembers what its speaker brings back
    row->Refresh();
  }
}

}  // namespace ui
