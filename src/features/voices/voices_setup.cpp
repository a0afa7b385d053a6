/*
 * Connects the voice features to the engine, the match and the lobby. RegisterVoices registers
 * components and records and fills in callbacks, so that the match and the lobby can ask for lines
 * through them; CreateVoiceDirector brings the director into being by asking for its instance.
 */
#include "features/features_setup.h"

#include "features/voices/collection_voice_button.h"
#include "features/voices/voice_director.h"
#include "features/voices/window/voice_window_view.h"
#include "match/input/pawn_selection.h"
#include "menu/lobby/surroundings.h"

namespace features {

void RegisterVoices() {
  engine::Register<CollectionVoiceButton, VoiceChipView, VoiceSlotCellView, VoiceTileView, VoiceWindowView>();
  engine::RegisterRecords<VoiceScreenSO>("the voice window", "");
  // The template is looked up at each call, not now, and is null if the screen asset doesn't load.
  VoiceEntrance::Template = [] {
    Ref<VoiceScreenSO> screen = VoiceScreenSO::Load();
    return screen ? screen->collectionButton : nullptr;
  };
  match::PawnSelection::requestVoice = [](base::Name playerId, base::Name championId) {
    return VoiceDirector::RequestIfIdle(VoicePriority::SelectLocal, playerId, championId.Text(),
                                        content::VoiceSlots::Select);
  };
  menu::LobbySurroundings::speakInDraft = &VoiceDirector::RequestDraft;
}

void CreateVoiceDirector() { VoiceDirector::Instance(); }

}  // namespace features
