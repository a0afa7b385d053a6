/*
 * Runs the registration of the features one after another in a single call, which has to come
 * before templates that use their components are built.
 */
#include "features/features_setup.h"

namespace features {

void RegisterFeatures() {
  RegisterActionPrototype();
  RegisterTrailerStudio();
  RegisterOwned();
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
