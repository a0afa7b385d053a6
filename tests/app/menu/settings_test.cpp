/*
 * Drives the settings window by scripted clicks and checks what arrives behind it: in the stored
 * settings, the screen, the sound and the account. Tests of the window open it first, because its
 * view is looked up anew at each use and has to exist by then. Others call the graphics settings
 * directly and need only a running game. Several write a stored value or a state by hand, to begin
 * from a situation that clicks alone would hardly reach.
 */
#include "account/cognito_auth_service.h"
#include "app/menu/in_menu.h"
#include "base/storage.h"
#include "engine/graphics/screen.h"
#include "match/input/player_input_controller.h"
#include "ui/settings/graphics_settings_manager.h"
#include "ui/settings/settings_tabs.h"
#include "ui/settings/ui_scale_settings.h"
#include "ui/sound/sound_manager.h"

using base::StoredSettings, engine::DeviceEvent, ui::UiScaleSettings;
using Graphics = ui::GraphicsSettingsManager;

namespace {

// Dereferences what it finds, so the settings must have been opened in the current world.
ui::SettingsPanelView& View() { return *engine::World::Current().Find<ui::SettingsPanelView>(); }

}  // namespace

TEST_CASE("vertical sync and a frame limit exclude each other, also at the start") {
  InMenu game;
  game.Do("click Options; click 60");
  CHECK(Graphics::GetFpsLimit() == 60);
  CHECK(!View().vsyncSwitch->IsOn());
  CHECK(!IsActive(View().fpsHint));
  // The label has a no-break space before the percent sign, and the script must name it just so.
  game.Do("click vsyncSwitch; click 65\u00A0%");
  CHECK(View().fpsChoice->Selected() == 3);
  CHECK(IsActive(View().fpsHint));
  CHECK(engine::CurrentScreen().worldScale == 0.65f);

  // Vertical sync is still on from the click above, so the store now holds both. At launch the
  // limit wins, and the 0 is written back; the default of 1 makes a missing entry fail the check.
  StoredSettings().SetInt(Graphics::PREF_FPS_LIMIT, 30);
  Graphics::ApplyOnLaunch();
  CHECK(!Graphics::IsVSyncEnabled());
  CHECK(StoredSettings().Int(Graphics::PREF_VSYNC, 1) == 0);
  // A scale that makes no sense becomes full size, not the smallest one.
  Graphics::SetRenderScale(-4);
  CHECK(engine::CurrentScreen().worldScale == 1);
}

TEST_CASE("of each size of screen the fastest is offered") {
  RunningGame game;
  // The two entries of 1920x1080 become one with 144 hertz, which leaves three sizes with this one
  // in the middle.
  Graphics::Resolutions list =
      Graphics::Distinct({{1920, 1080, 60}, {800, 600, 60}, {1920, 1080, 144}, {2560, 1440, 60}});
  REQUIRE(list.size() == 3);
  CHECK(list[1].hertz == 144);
  StoredSettings().SetInt(Graphics::PREF_RES_W, 800);
  StoredSettings().SetInt(Graphics::PREF_RES_H, 600);
  CHECK(Graphics::GetCurrentResolutionIndex(list) == 1);  // a window has its own size
  // Without its own entry the answer is the last index, here 1 of two. An empty list has no index
  // to give, hence -1.
  list.erase(list.begin() + 1);
  CHECK(Graphics::GetCurrentResolutionIndex(list) == 1);
  CHECK(Graphics::GetCurrentResolutionIndex({}) == -1);
  CHECK(Graphics::MakeRefreshRate(60.5f) == 60);
}

TEST_CASE("a borderless window has the size of the screen, and forgets the one that was chosen") {
  RunningGame game;
  // Stores a size first, so that there is something to forget when the mode changes.
  Graphics::SetResolution({800, 600, 60});
  Graphics::SetDisplayMode(2);
  CHECK(Graphics::GetCurrentDisplayMode() == 2);
  CHECK_FALSE(StoredSettings().Has(Graphics::PREF_RES_W));
  CHECK(Graphics::GetDistinctResolutions().size() == 1);
  CHECK(Graphics::FromFullScreenMode(engine::ScreenMode::Maximized) == 1);
}

TEST_CASE("a volume is the square of its slider, and comes back after muting") {
  InMenu game;
  game.Do("click Options; click tabAudio");
  ui::SettingsVolumeRow& row = *View().musicVolume;
  auto volume = [] { return ui::SoundManager::Instance().Volume(ui::Volumes::Music); };
  row.slider->Set(0.4f);
  // 0.4 times 0.4 is 0.16, while the text shows the slider's place in percent, not the volume.
  CHECK(volume() == doctest::Approx(0.16));
  CHECK(row.valueText->text == "40");
  row.muteButton->Invoke();
  CHECK(row.valueText->text == "0");
  row.muteButton->Invoke();
  // Compared exactly: the slider gets its old value back, not one worked out again through the
  // square and its root.
  CHECK(row.slider->value == 0.4f);
}

TEST_CASE("music that was silenced beside its title shows as silent in the settings, and comes back there") {
  InMenu game;
  auto& sound = ui::SoundManager::Instance();
  // 0.16 is the square of 0.4, so the row has to come back with 40.
  sound.SetVolume(ui::Volumes::Music, 0.16f);
  sound.SetMusicMuted(true);
  game.Do("click Options; click tabAudio");
  ui::SettingsVolumeRow& row = *View().musicVolume;
  CHECK(row.valueText->text == "0");
  // The row was opened when the music was already silent, so it never saw the slider at 40 itself
  // and has to take that from the sound manager.
  row.muteButton->Invoke();
  CHECK(row.valueText->text == "40");
  CHECK_FALSE(sound.MusicMuted());
  CHECK(sound.Volume(ui::Volumes::Music) == doctest::Approx(0.16));
}

TEST_CASE("music that was silenced in the settings comes back beside its title, as loud as before") {
  InMenu game;
  auto& sound = ui::SoundManager::Instance();
  sound.SetVolume(ui::Volumes::Music, 0.16f);
  // Pulls the slider down to silence instead of pressing the button. The volumes on the way down
  // must not replace the 0.16 that comes back later.
  game.Do("click Options; click tabAudio; drag musicVolume/rect/slider/rect/handle musicVolume/rect/muteButton");
  CHECK(sound.MusicMuted());
  sound.SetMusicMuted(false);
  CHECK(sound.Volume(ui::Volumes::Music) == doctest::Approx(0.16));
}

TEST_CASE("another language shows at once, in the window and on the map") {
  InMenu game;
  game.Do("click Options; click tabLanguage; click Lang_de");
  for (const char* text : {"EINSTELLUNGEN", "Königspalast", "Willkommen, Ann!"}) CHECK(game.Shows(text));
  // This tab is opened only after the change, so its texts must take the new language as well.
  game.Do("click tabGraphics");
  CHECK(game.Shows("Vollbild"));
}

TEST_CASE("signing out takes two clicks within four seconds, on the same tab") {
  InMenu game;
  // The second click comes too late and counts as a first one again.
  game.Do("click Options; click tabAccount; click logoutButton; wait 4.1; click logoutButton");
  // Clicking the tab forgets that first click. Otherwise the next click, half a second later,
  // would already sign out.
  game.Do("click tabAccount; wait 0.5; click logoutButton; click logoutButton");  // a double click is one
  CHECK(account::CognitoAuthService::IsAuthenticated());
  game.Do("wait 0.6; click logoutButton");
  CHECK(!account::CognitoAuthService::IsAuthenticated());
  CHECK(!game.network().IsConnected());
  game.Reach("SceneConnection");
  game.Do("key Escape");
  CHECK(!game.IsActive("SettingsPanel"));
  // Nobody is signed in any more, so the window opens without the account's tab.
  game.Do("click Options");
  CHECK((game.IsActive("tabLanguage") && !game.IsActive("tabAccount")));
}

TEST_CASE("addresses are masked") {
  // The first letter stays, counted in characters and not in bytes, as the é shows. A single
  // letter has nothing to hide, and nine hidden letters become five dots.
  for (auto [address, shown] :
       {std::pair{"", ""}, {"a@b.c", "a@b.c"}, {"éa@b.c", "é•@b.c"}, {"abcdefghij@b.c", "a•••••@b.c"}})
    CHECK(ui::AccountTab::MaskEmail(address) == shown);
}

TEST_CASE("in a match the interface is scaled when the slider is let go") {
  RunningGame game({.scene = "Game"});
  game.Do("wait 1; click BtnOpenSettings");
  CHECK(!IsActive(View().tabAccount));
  // Taken before the drag, as the track itself would move if the interface were scaled under the
  // pointer.
  auto corners = View().uiScaleSlider->handle->Parent()->transform().Corners();
  auto point = [&](DeviceEvent::Kind kind, float scale) {
    // The track runs from 0.8 to 1.3, so 1.1 lies at 0.3 / 0.5, or 60 percent of its length.
    float x = base::Lerp(corners[0].x, corners[2].x, (scale - 0.8f) / 0.5f);
    engine::Input().Add({.kind = kind, .position = {x, (corners[0].y + corners[2].y) / 2}});
    game.Run(0.05);
  };
  point(DeviceEvent::Down, 0.85f);
  point(DeviceEvent::Move, 1.1f);
  point(DeviceEvent::Move, 1.23f);
  CHECK(View().uiScaleValue->text == "104\u00A0%");  // more would cover the plan
  CHECK(UiScaleSettings::Value() == 1);
  point(DeviceEvent::Up, 1.23f);
  // The stored value is the chosen 1.23 on the nearest step of 0.05, not the smaller one that fits
  // this screen.
  CHECK(UiScaleSettings::Value() == doctest::Approx(1.25));

  // 0.825 and 0.875 lie halfway between two steps and go to 16 and 18 steps of 0.05. Whatever is
  // above the range ends at 1.3.
  for (auto [value, snapped] : {std::pair{0.825f, 0.8}, {0.875f, 0.9}, {1.02f, 1.0}, {2.0f, 1.3}})
    CHECK(UiScaleSettings::Snap(value) == doctest::Approx(snapped));
}

TEST_CASE("Escape that drops a selection doesn't open the settings") {
  RunningGame game({.scene = "Game"});
  game.Run(1);
  // Set by hand, which spares the test a real selection. The first Escape is used up by it, and
  // only the second reaches the settings.
  game.world().Find<match::PlayerInputController>()->CurrentState = match::InputState::PawnSelected;
  game.Do("key Escape");
  CHECK(!game.world().FindObject("SettingsPanel"));
  game.Do("key Escape");
  CHECK(game.world().FindObject("SettingsPanel"));
}

TEST_CASE("a phone has a settings window of its own, without the rows of a desktop's window") {
  InMenu game({.isPhone = true});
  game.Do("click Options");
  CHECK(View().window->transform().LocalScale().x > 1);
  CHECK(!IsActive(View().rowResolution));
  game.Do("key Escape");
  CHECK(!game.IsActive("SettingsPanel"));
}
