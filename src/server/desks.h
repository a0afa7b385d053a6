#pragma once
// Desks that keep nothing from one request to the next. The parts have to last as long as the actions.

#include <functional>

#include "server/desk_parts.h"

namespace server {

struct User;

// The best medal that a player has won on each puzzle and lesson, and the tiers that these reach in campaigns. Puzzles
// are played on the player's device, so a medal is taken on trust; each tier is paid once.
void AnswerCampaigns(const DeskParts& parts);

// Solo tower defence: the hardest tier that a player has won on each level, and what first wins bring. Levels, too, are
// taken on trust; each reward is given once.
void AnswerCourses(const DeskParts& parts);

// The news are a file that may change while the server runs. Their keys are the client's business.
void AnswerNews(const DeskParts& parts);

// What players wear. Others may see them, and have to be told.
void AnswerWardrobe(const DeskParts& parts, const std::function<void(const User&)>& onDressed);

// What clients report of tutorials and modes, for us to read. Nobody is answered.
void KeepTelemetry(const DeskParts& parts);

}  // namespace server
