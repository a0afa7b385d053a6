#pragma once
// What each feature registers, and what it begins once the first scene stands.

namespace features {

void RegisterFeatures();  // all of them: templates know their components from then on

void RegisterAchievements();
void RegisterActionPrototype();
void RegisterCollection();  // with the theatre of the spell demonstrations
void RegisterCommunity();
void RegisterLadder();
void RegisterLessons();
void RegisterNews();
void RegisterOwned();  // what the screens of belongings share
void RegisterProfile();
void RegisterPuzzleEditor();
void RegisterPuzzlePlay();  // lists of puzzles, the sprint, the campaign
void RegisterQuests();
void RegisterShop();
void RegisterSocial();
void RegisterThroneRoom();
void RegisterTournaments();
void RegisterTowerDefence();
void RegisterTrailerStudio();
void RegisterTraining();
void RegisterTutorials();
void RegisterVoices();
void RegisterWardrobe();

// After the first scene.
void AwaitSeasonRewards();
void CreateRewardWindows();
void CreateVoiceDirector();  // matches look for it in the world
void DeliverPuzzles();       // that the server has not heard of yet
void FollowTournaments();    // the page, the alerts and the caster's overlay
void TrackFriendRequests();  // these four count for the pips of the menu
void TrackNewAvatars();
void TrackNewThroneItems();
void TrackPuzzleNotifications();

}  // namespace features
