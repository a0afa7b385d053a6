#pragma once
// Where the deeds happen that achievements count. None of these knows of achievements.

namespace server {

class AchievementBook;
class Careers;
class PuzzleShelf;
class Referee;
class ShopDesk;
class SprintBoard;
class Users;

struct AchievementSources {
  Users& users;
  Careers& careers;
  ShopDesk& shop;
  PuzzleShelf& puzzles;
  SprintBoard& sprints;
  Referee& tournaments;
};
void FeedAchievements(AchievementBook& book, const AchievementSources& from);

}  // namespace server
