#include "features/features_setup.h"

#include "features/achievements/achievements_setup.h"
#include "features/action_prototype/action_prototype_setup.h"
#include "features/collection/collection_setup.h"
#include "features/puzzles/puzzle_play_setup.h"
#include "features/community/community_setup.h"
#include "features/profile/profile_setup.h"
#include "features/ladder/ladder_setup.h"
#include "features/lessons/lessons_setup.h"
#include "features/puzzle_editor/puzzle_editor_setup.h"
#include "features/news/news_setup.h"
#include "features/quests/quests_setup.h"
#include "features/shop/shop_setup.h"
#include "features/social/social_setup.h"
#include "features/throne_room/throne_room_setup.h"
#include "features/tournaments/tournaments_setup.h"
#include "features/tower_defence/tower_defence_setup.h"
#include "features/training/training_setup.h"
#include "features/tutorials/tutorials_setup.h"
#include "features/trailer_studio/trailer_studio_setup.h"
#include "features/voices/voices_setup.h"
#include "features/wardrobe/wardrobe_setup.h"

namespace features {

void RegisterFeatures() {
  RegisterActionPrototype();
  RegisterTrailerStudio();
  RegisterCollection();
  RegisterCommunity();
  RegisterProfile();
  RegisterQuests();
  RegisterNews();
  RegisterLadder();
  RegisterAchievements();
  RegisterShop();
  RegisterPuzzlePlay();
  RegisterPuzzleEditor();
  RegisterWardrobe();
  RegisterVoices();
  RegisterThroneRoom();
  RegisterTournaments();
  RegisterTowerDefence();
  RegisterLessons();
  RegisterSocial();
  RegisterTutorials();
  RegisterTraining();
}

}  // namespace features
