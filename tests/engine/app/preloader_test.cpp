/*
 * Reads a template ahead and tells from the log which skeletons were opened, since each of them is
 * broken and complains. Templates a and b refer to each other, so the test would not end if
 * Preloader followed circles for ever.
 */
#include "engine/app/preloader.h"

#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/assets/template.h"
#include "engine/authored_files.h"
#include "engine/objects/component_type.h"
#include "engine/skeleton/skeleton_asset.h"

using namespace engine;

namespace {

struct Troupe : Component {
  std::vector<Ref<SkeletonAsset>> puppets;
  Ref<Template> next;
  FIELDS(Troupe, puppets, next)
};

}  // namespace

TEST_CASE("a template is preloaded with all that its parts refer to, also through others and in circles") {
  // A broken skeleton complains when it is read.
  AuthoredFiles files({{"one.skeleton", "{"},
                       {"two.skeleton", "{"},
                       {"other.skeleton", "{"},
                       {"a.xml", "<object><troupe puppets='one' next='b'/></object>"},
                       {"b.xml", "<troupe puppets='one|two' next='a'/>"}});
  RegisterSkeletons();
  Register<Troupe>();
  Ref<Template> source = Load<Template>("a");
  REQUIRE(source);
  base::LogCapture log;
  Preloader().Read(source);
  CHECK(log.Text().find("one.skeleton") != std::string::npos);
  CHECK(log.Text().find("two.skeleton") != std::string::npos);
  // Nothing refers to this one, so it must not be read.
  CHECK(log.Text().find("other.skeleton") == std::string::npos);
}
