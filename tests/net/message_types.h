#pragma once

// All that the client knows.
inline constexpr const char* messageTypes[] = {
    "accountBanned", "achievementDisplay", "achievements", "achievementsUnlocked", "actionResult", "actionsReceived",
    "appealResult", "boardViewResult", "cancelResult", "castBacklogTurn", "casterActions", "changeGameModeError",
    "chatHistory", "chatMessageReceived", "chatMessageSent", "chatReadConfirmed", "checkUsernameResult", "chestList",
    "chestOpened", "cosmeticsSaved", "currencyResult", "draftComplete", "draftForfeit", "draftPhaseResult",
    "draftWaiting", "friendOffline", "friendOnline", "friendRemoved", "friendRequestAccepted",
    "friendRequestDeclined", "friendRequestReceived", "friendRequestResponded", "friendRequestSent", "friendsList",
    "gameEnd", "gameReady", "gameResume", "gameStart", "guestSetupResult", "guestUpgradeResult", "inventoryResult",
    "inviteCancelled", "inviteDeclined", "inviteReceived", "inviteSent", "levelUp", "lobbyCosmeticsUpdated",
    "lobbyCreated", "lobbyDisbanded", "lobbyJoined", "lobbyRestored", "lobbyStartPending", "lobbyUpdated",
    "matchAcceptanceUpdate", "matchDeclined", "matchFound", "matchHistory", "matchRewards", "matchmaking",
    "matchmakingResumed", "myPuzzles", "newsList", "onboardingMarked", "onlineCount", "opponentActionCount",
    "opponentDisconnected", "opponentEmote", "opponentReady", "opponentReconnected", "opponentSpeed",
    "opponentSubmitted", "opponentUnready", "playerDisplays", "playerProfile", "pong", "profileResult",
    "publicPuzzles", "purchaseResult", "puzzle", "puzzleCampaign", "puzzleComments", "puzzleCompletionRecorded",
    "puzzleDeleted", "puzzleDuplicated", "puzzleError", "puzzleHidden", "puzzleMilestoneClaimed",
    "puzzleNotification", "puzzleNotifications", "puzzleNotificationsRead", "puzzleProgressSynced",
    "puzzleProgressUpdated", "puzzlePublished", "puzzleRatingRecorded", "puzzleSubmitted", "questClaimResult",
    "questsResult", "rankingPage", "rankingResult", "replayData", "reportResult", "searchPlayerResult",
    "seasonRewardClaimed", "shopResult", "spectateEnded", "spectateError", "spectateStart", "spectatorEmote",
    "spectatorSeatRefused", "spectatorSeats", "sprintError", "sprintLeaderboard", "sprintPuzzle", "sprintResultSaved",
    "tdMultiGameStart", "tdMultiTurnResult", "tdProgressSynced", "tdProgressUpdated", "tdRewardClaimed",
    "tdRewardConfig", "tdRewardPending", "tdRewards", "termsResult", "timerStarted", "timerSync", "tournamentDetail",
    "tournamentFinished", "tournamentList", "tournamentLobbyError", "tournamentLobbyState", "tournamentMatchReady",
    "tournamentMatchResult", "tournamentRegistration", "tournamentStarted", "turnResult", "usernameChanged",
    "usernameResult", "versionCheck", "voiceLoadoutSaved", "xpGained"};
