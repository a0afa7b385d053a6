// The game can make everything that the content wants to see on the screen.

#include <doctest/doctest.h>

#include <set>

#include "base/log.h"
#include "content/catalogues.h"
#include "content/files/visit.h"
#include "engine/assets/template.h"
#include "match/board/table.h"

TEST_CASE("every template that the content names can be made") {
  SetUpMatchAssets();

  std::set<std::string> templates;
  // Visit calls this for the values inside each asset. Types are compared by address, and only a
  // TemplateId may be cast to a Name and collected; the set drops duplicates.
  auto collect = [&templates](const base::Type& type, void* value, const base::Json&) {
    if (&type == &base::typeOf<content::TemplateId>) templates.insert(static_cast<base::Name*>(value)->String());
  };
  content::Catalogues& all = content::Get();
  for (content::PawnSO& pawn : all.pawnAssets) content::Visit(base::typeOf<content::PawnSO>, &pawn, {}, collect);
  for (content::MapData& map : all.maps) content::Visit(base::typeOf<content::MapData>, &map, {}, collect);
  content::Visit(base::typeOf<content::BoatDatabase>, &all.boats, {}, collect);
  content::Visit(base::typeOf<content::RidozDatabase>, &all.ridoz, {}, collect);
  // A field without a template leaves an empty name, which can't be loaded.
  templates.erase("");
  // Guards the loop below, which would pass without a check if the visit found nothing.
  CHECK(templates.size() > 400);

  base::LogCapture log;
  for (const std::string& path : templates) {
    CAPTURE(path);
    engine::Ref<engine::Template> made = engine::Load<engine::Template>(path);
    CHECK((made && made->Prototype()));
  }
  // Catches complaints about templates that are made in spite of them.
  CHECK(log.Text() == "");
}
