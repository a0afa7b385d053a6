#pragma once
// What is stored for the device, whoever plays on it; a name stands for all that begin with it. Every other setting is
// its player's: it leaves with him and comes back with him.

#include <string_view>

namespace net {

inline constexpr std::string_view deviceSettings[] = {
    "Developer.", "Legal.", "Server.", "Quenvale.DeviceId",
    "Quenvale.HiddenChampions",  // from everybody
    "Graphics_", "Music_Muted", "Quenvale.Language", "Quenvale.UiScale", "Volume_", "Window.Place",
    // Who was here.
    "LastEmail", "quenvale_guest_", "quenvale_username",
    // What still has to reach the server: each entry names its player, or belongs to the next who signs in.
    "quenvale.has_seen_onboarding_without_account", "quenvale.pending_puzzle_sync", "quenvale.pending_td_progress",
    "quenvale.puzzle_post", "quenvale.sprint_post", "quenvale.unsaved_", "quenvale.unsent_"};

}  // namespace net
