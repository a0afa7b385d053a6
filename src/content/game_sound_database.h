/*
 * Declares the game's sounds from a single list of names, SOUND_SLOTS, which the struct expands
 * into members and FIELDS_OF expands again into their field descriptions. A slot's name is
 * therefore at once a C++ member, its key in the content file and, through UseRecordedSounds, the
 * default path of its clip. The file's values go in first; UseRecordedSounds then names the clips
 * that are still unset.
 */
#pragma once
// The named sounds of the game, one for each situation. A sound has the name of its slot; a slot without one is silent.

#include <vector>

#include "content/sound_entry.h"

namespace content {

// To add a sound, add its name here; the member and its description follow. Names must differ from
// each other and from the other members, and stand bare, without initialisers, because the list
// also serves as macro arguments. Each line but the last ends in a backslash, and a line comment
// before one would swallow the rest of the list. Renaming a slot changes its key and default path
// too: evolveGold stands for "sounds/evolveGold", so the content file and the recording have to
// follow.
#define SOUND_SLOTS                                                                                                    \
  pawnMoveStep, deathGeneric, deathKing, duelSmoke, duelClash, duelWin, duelDraw, evolveSilver, evolveGold, resurrect, \
      lyeGaiaResurrect, orbCollect, orbSpawn, energySteal, summonSpawn, displacement, damageGeneric, shieldAbsorb,     \
      effectApplyGeneric, effectExpireGeneric, pawnReveal, timerAppear, timerTick, turnStart, turnSubmit, victory,     \
      defeat, puzzleSuccess, puzzleFail, hudButtonHover, hudButtonClick, hudActionCancel, chestHover, chestOpen,       \
      chestOpenCommon, chestOpenRare, chestOpenEpic, matchFound, matchAccept, matchDecline, draftAppear,               \
      draftPhaseBan, draftPhasePick, draftBanLoop, draftPickLoop, draftChampionHover, draftChampionClick,              \
      draftValidateHover, draftConfirmBan, draftConfirmPick, draftMyBanRevealed, draftOpponentBanRevealed,             \
      draftMyPickRevealed, draftOpponentPickRevealed, draftTimerTick, draftTimeout, draftComplete, introCameraZoom,    \
      introBandBlue, introBandRed, introVsCharge, introVsImpact, introBandsSplit, introBoatArrival, introKingJump,     \
      introKingLand, introPawnAppear, introRidozPortal, introRidozAppear, introOrbsAppear, versusHalvesIn,             \
      versusKingsRise, versusCharge, versusImpact, versusPlayerInfo, versusTitle, versusTrophy, versusRidoz,           \
      versusCountdownTick, versusExit, turnResolutionStart, turnUnsubmit, opponentReady, opponentUnready,              \
      actionQueued, actionInvalid, pawnSelect, moveQueued, spellButtonHover, spellSelect, spellQueued,                 \
      selectionCancel, energySpend, energyGainTick, evolveQueued, reviveOpen, reviveChoose, timerLastSeconds,          \
      timerExpired, phaseChange, skipResolution, emoteWheelOpen, emoteWheelHover, opponentDisconnected,                \
      opponentReconnected, connectionLost, connectionBack, surrenderArm, surrenderConfirm, draw, endCardDrop,          \
      endCountTick, endXpFill, endLevelUp, reportOpen, backToLobby, uiHover, uiClick, uiBack, uiTab, uiToggle,         \
      uiSliderRelease, uiConfirm, uiError, windowOpen, windowClose, pageChange, sceneTransition, notificationPip,      \
      toastInfo, buildingHover, buildingClick, buildingMenuOpen, buildingLocked, playButtonHover, searchStart,         \
      searchCancel, searchBannerShow, matchPopupTick, matchCancelled, lobbyPlayerJoin, lobbyPlayerLeave,               \
      lobbyDisbanded, lobbySettingChange, friendRequestReceived, friendRequestSent, friendAccepted, friendRemoved,     \
      friendOnline, chatMessageReceived, chatMessageSent, inviteReceived, inviteSent, inviteAccepted, inviteDeclined,  \
      tournamentRegistered, tournamentStart, tournamentMatchReady, tournamentReward, tournamentEliminated,             \
      levelUpAppear, levelUpImpact, levelUpTick, levelUpCardAppear, levelUpClaim, rewardClaim, currencyGain,           \
      questCardFlip, questRewardFly, questSeal, questProgressToast, achievementUnlocked, seasonRewardAppear,           \
      chestCardFly, chestCardReveal, purchaseClick, purchaseSuccess, purchaseFail, rarityRevealCommon,                 \
      rarityRevealRare, rarityRevealEpic, rarityRevealLegendary, diamondsCredited, equip, wardrobeRotate,              \
      collectionChampionSelect, collectionSkinChange, settingsOpen, settingsClose, settingsTab, settingsChoice,        \
      settingsToggle, volumeSample, logoutArm, loginSuccess, loginError, crownDrop, starterGold, puzzleRetry,          \
      puzzleNext, puzzleLoaded, puzzleStar, puzzleNewRecord, puzzleWings, puzzleCrowdCheer, puzzleCrowdAww,            \
      puzzleLastTurn, sprintGo, sprintSuccess, sprintFail, sprintRetry, sprintTick, sprintTimeUp, sprintFlag,          \
      sprintRecord, editorTilePlace, editorTileErase, editorUnitPickup, editorUnitPlace, editorUnitRemove,             \
      editorStateAdd, editorStateFull, editorTest, editorSolutionValidated, editorSave, editorPublish, editorError,    \
      ratingStar, puzzleNotification, tutoBubble, tutoNext, tutoEnd, ridozTalk, lessonChapter, lessonDone,             \
      lessonFakeClick, lessonKeyPress, profileCardFlip, profileCardFlipBack, achievementHover, achievementTitleSet,    \
      achievementTitleRemove, achievementShowcaseAdd, achievementShowcaseRemove, tdWaveStart, tdEnemySpawn,            \
      farmChickenBlack, farmChickenBrown, farmChickenGrey, farmChickenWhite, farmChickenSpeckled, farmCowBlack,        \
      farmCowBlackWhite, farmCowBrown, farmCowFawn, farmCowBrownWhite, farmChoirStart, farmChoirSuccess, farmChoirFail

struct GameSoundDatabase {
  // Expands to one declaration with many names, SoundEntry pawnMoveStep, deathGeneric and so on,
  // so each slot is a plain member that code reaches without a lookup.
  SoundEntry SOUND_SLOTS;
  // UseRecordedSounds passes over this list and the next, since it looks for fields that are a
  // SoundEntry themselves. An entry without a clip stays without one.
  std::vector<SoundEntry> moveSwooshes;  // one of them for each step; without any, `pawnMoveStep`
  std::vector<SoundEntry> introCometSpawnLocal;
  float duelClashDelay = 0;  // seconds from the cards' appearance, like the next two
  float duelWinDelay = 0;
  float duelDrawDelay = 0;

  // Defined by FIELDS_OF, where the members outside SOUND_SLOTS are named by hand. A new one, such
  // as another delay, must be added there too, or the reader will not know its key.
  static std::span<const base::Field> DescribedFields();
  // Sets a clip only where it is empty, so a second call changes nothing. It cannot tell a slot
  // that was left out from one written without a clip: both get the default path.
  void UseRecordedSounds();  // for the slots that the file leaves out
};

}  // namespace content
