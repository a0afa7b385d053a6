#pragma once
// The player's account: names, terms, bans, what is known of the profile, and the progress in puzzles and solo tower
// defence.

#include <map>

#include "base/descriptor.h"
#include "net/wire/absent.h"

namespace net {

using Progress = std::map<std::string, int>;               // the best medal or difficulty by puzzle or level
using VoicesBySlot = std::map<std::string, std::string>;   // voice lines
using VoiceLoadout = std::map<std::string, VoicesBySlot>;  // by champion
// When each part of what is worn was put on, in Unix milliseconds. A client names the parts, the server keeps them for
// the player's other devices.
using ChosenAt = std::map<std::string, std::int64_t>;

struct VersionCheck {
  static constexpr std::string_view type = "versionCheck";
  bool compatible = false;
  std::string minVersion;
  FIELDS(VersionCheck, compatible, minVersion)
};

// The server writes its own record of a user, by the same keys.
struct ProfileResult {
  static constexpr std::string_view type = "profileResult";
  Text username;
  bool hasProfile = false;
  std::optional<bool> isGuest;
  std::optional<int> termsVersion;
  std::string ageBracket;
  bool hasSeenOnboarding = false;
  int level = 0;
  int xp = 0;
  int xpForNextLevel = 0;
  int eloRating = 0;
  int gold = 0;
  int diamonds = 0;
  Text avatarId;
  Text borderId;
  Text nameStyleId;
  Text plateId;
  Text kingSkinId;
  Text ridozId;
  Text boatId;
  std::vector<std::string> selectedEmoteIds;
  Text startEmoteId;
  Text deathEmoteId;
  Text duelEmoteId;
  Text killEmoteId;
  std::vector<std::string> selectedChampions;
  std::vector<std::string> selectedChampionSkins;
  std::vector<std::string> selectedChampionSlotSkins;
  std::optional<VoiceLoadout> voiceLoadout;
  ChosenAt chosenAt;
  Progress completedPuzzles;
  Progress completedTDLevels;
  static std::span<const base::Field> DescribedFields();
};

struct UsernameResult {
  static constexpr std::string_view type = "usernameResult";
  bool success = false;
  Text error;
  Text username;
  FIELDS(UsernameResult, success, error, username)
};

struct CheckUsernameResult {
  static constexpr std::string_view type = "checkUsernameResult";
  Text username;
  bool available = false;
  FIELDS(CheckUsernameResult, username, available)
};

struct UsernameChanged {  // by somebody else
  static constexpr std::string_view type = "usernameChanged";
  std::string username;
  FIELDS(UsernameChanged, username)
};

struct GuestSetupResult {
  static constexpr std::string_view type = "guestSetupResult";
  bool success = false;
  Text username;
  FIELDS(GuestSetupResult, success, username)
};

struct GuestUpgradeResult {
  static constexpr std::string_view type = "guestUpgradeResult";
  bool success = false;
  Text error;
  Text username;
  std::optional<int> gold;
  std::optional<int> starterGold;
  FIELDS(GuestUpgradeResult, success, error, username, gold, starterGold)
};

struct TermsResult {
  static constexpr std::string_view type = "termsResult";
  bool success = false;
  FIELDS(TermsResult, success)
};

struct OnboardingMarked {
  static constexpr std::string_view type = "onboardingMarked";
  std::optional<bool> isGuest;
  std::optional<int> starterGold;
  std::optional<int> starterGoldOffer;  // what a guest would get for an account
  std::optional<int> gold;
  FIELDS(OnboardingMarked, isGuest, starterGold, starterGoldOffer, gold)
};

struct AccountBanned {
  static constexpr std::string_view type = "accountBanned";
  std::string reason;
  std::string until;              // a date, or "permanent"
  std::string scope = "account";  // or "network"
  FIELDS(AccountBanned, reason, until, scope)
};

// --- what the player wears ----------------------------------------------------------------------------

struct CosmeticsSaved : NoKeys {
  static constexpr std::string_view type = "cosmeticsSaved";
};

struct VoiceLoadoutSaved {
  static constexpr std::string_view type = "voiceLoadoutSaved";
  std::optional<VoicesBySlot> voiceSlots;
  std::string voicePawnId;
  FIELDS(VoiceLoadoutSaved, voiceSlots, voicePawnId)
};

// --- progress -----------------------------------------------------------------------------------------

struct PuzzleProgressUpdated {
  static constexpr std::string_view type = "puzzleProgressUpdated";
  std::string puzzleId;
  int medal = 0;
  FIELDS(PuzzleProgressUpdated, puzzleId, medal)
};

struct PuzzleProgressSynced {
  static constexpr std::string_view type = "puzzleProgressSynced";
  Progress completedPuzzles;
  FIELDS(PuzzleProgressSynced, completedPuzzles)
};

struct TDProgressUpdated {
  static constexpr std::string_view type = "tdProgressUpdated";
  std::string levelId;
  int tdDifficulty = 0;
  FIELDS(TDProgressUpdated, levelId, tdDifficulty)
};

struct TDProgressSynced {
  static constexpr std::string_view type = "tdProgressSynced";
  Progress completedTDLevels;
  FIELDS(TDProgressSynced, completedTDLevels)
};

}  // namespace net
