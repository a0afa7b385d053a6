// Controls that sound by themselves, music, messages.
#include "app/benches/pages.h"
#include "engine/assets/template.h"
#include "engine/ui/button.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/now_playing_widget.h"
#include "ui/sound/sound_manager.h"
#include "ui/sound/ui_sfx.h"

namespace app {
namespace {

using engine::Ref, ui::SoundManager;

// A block that can be pushed against the chip of the music.
struct PushedBlock : engine::Component, engine::DragHandler {
  // Adds only the sideways part of the movement, so the block keeps its height while it is pushed
  // along.
  void Drag(engine::PointerEvent& event) override {
    transform().SetPosition(transform().Position() + base::Vec3{event.delta.x, 0});
  }
};

// Created uses the references at once, so they must be set by then; nothing in this struct assigns
// them.
struct SoundsPage : engine::Component {
  Ref<engine::Button> menuMusic, gameMusic, noMusic, error, notice, special;
  Ref<ui::NowPlayingWidget> music;
  Ref<PushedBlock> block;
  FIELDS(SoundsPage, menuMusic, gameMusic, noMusic, error, notice, special, music, block)

  void Created() override {
    // Spawned before the buttons are wired, because their actions go through
    // SoundManager::Instance().
    engine::Spawn("UI/SoundManager");
    // Makes the block one of the things on the left that the music chip has to mind.
    music->leftObstacles.push_back(block->object());
    // Ties each action to a button, with this page passed along as the owner. The actions
    // themselves capture nothing.
    auto when = [this](Ref<engine::Button> button, auto act) { engine::WhenClicked(button, *this, act); };
    when(menuMusic, [] { SoundManager::Instance().PlayMenuMusic(); });
    when(gameMusic, [] { SoundManager::Instance().PlayGameMusic(); });
    when(noMusic, [] { SoundManager::Instance().StopMusic(); });
    when(error, [] { ui::ErrorToast::ShowMessage("Ce sort n'est pas encore prêt."); });
    // Uses the same toast as the error above, told apart by the last argument, false. Both texts
    // go through Loc::TOr, with the French words as the fallback.
    when(notice, [] {
      ui::ErrorToast::ShowMessage(ui::Loc::TOr("toast.title.reconnect", "Reconnexion"),
                                  ui::Loc::TOr("reconnect.opponent_back", "Ton adversaire est revenu dans la partie."),
                                  false);
    });
    when(special, [] { ui::UiSfx::Replace(&ui::Sounds::rewardClaim); });
  }
};

}  // namespace

void ShowSounds(engine::World&, const std::string&) { engine::Spawn("bench/sounds"); }
void RegisterSoundsPage() { engine::Register<PushedBlock, SoundsPage>(); }

}  // namespace app
