#pragma once
// The report's small board: a token for each pawn, which glides from turn to turn, and a skull where one fell.

#include "engine/ui/panel.h"
#include "engine/ui/picture.h"
#include "match/end/report/report_story.h"

namespace match {

struct MatchReportTokenView : Component {
  Ref<engine::Graphic> ring;
  Ref<engine::Picture> portrait;
  FIELDS(MatchReportTokenView, ring, portrait)
};

class MatchReportBoard : public Component {
 public:
  Ref<Object> tilesRoot, tokensRoot, skullsRoot;  // the board lies around their middles
  Ref<engine::Graphic> tileTemplate, energyTileMarker;
  Ref<MatchReportTokenView> tokenTemplate;
  Ref<engine::Picture> skullMarker;
  Color tileColor = ui::Rgb(0x2F4184), spawnTileColor = ui::Rgb(0x3E54A0);
  float tokenScale = 1.05f, tokenMoveSeconds = 0.5f;
  FIELDS(MatchReportBoard, tilesRoot, tokensRoot, skullsRoot, tileTemplate, energyTileMarker, tokenTemplate,
         skullMarker, tileColor, spawnTileColor, tokenScale, tokenMoveSeconds)

  void BuildBoard(std::shared_ptr<const ReportStory> story);
  void PlaceTokens(int index, bool instant);
  Vec2 TileCenter(Position tile) const;

 private:
  struct Token {
    Name pawnId;
    Ref<MatchReportTokenView> view;
    Vec2 from, to;
  };
  bool StartsAbove() const;
  void BuildTiles();
  void BuildTokens();
  Object* Lay(engine::Part original, engine::Part layer, float side, Vec2 place, std::string_view name = {}) const;
  void Glide(float k);
  void PlaceSkulls(int index);
  std::optional<Position> PlaceOfFall(const core::MatchMoment& loss, int index) const;

  std::shared_ptr<const ReportStory> _story;  // none where there is no board to draw
  bool _flipY = false;
  float _tile = 0;
  std::vector<Token> _tokens;
  engine::SequenceHandle _glide;
};

}  // namespace match
