#include "base/files.h"

#include <doctest/doctest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <optional>
#include <set>

#include "base/log.h"
#include "base/secrets.h"
#include "base/storage.h"

namespace {

// An empty folder that is gone after the test.
struct Folder {
  std::string path = std::filesystem::temp_directory_path().string() + "/quenvale-test-" + std::to_string(getpid());
  Folder() { std::filesystem::create_directory(path); }
  ~Folder() { std::filesystem::remove_all(path); }
  std::string operator/(const char* name) const { return path + "/" + name; }
};

}  // namespace

TEST_CASE("a file is written whole or not at all") {
  Folder folder;
  std::string path = folder / "deep/er/note.txt", content("a\0b\n", 4);
  CHECK_FALSE(base::ReadFile(path));
  CHECK(base::WriteFile(path, content));
  CHECK(base::WriteFile(path, content + content));
  CHECK(base::ReadFile(path) == content + content);
  CHECK(base::ListFiles(folder / "deep/er") == std::vector<std::string>{"note.txt"});
  CHECK(base::ListFiles(folder / "none").empty());

  base::LogCapture log;
  std::filesystem::create_directory(folder / "taken");
  CHECK_FALSE(base::WriteFile(folder / "taken", "x"));
  CHECK(log.Has("taken"));
  CHECK(base::ListFiles(folder.path).empty());  // nothing is left beside it
}

TEST_CASE("names from outside stay inside") {
  CHECK(base::JoinInside("assets", "chests/gold.png") == "assets/chests/gold.png");
  CHECK(base::JoinInside("assets", "..gold") == "assets/..gold");
  for (std::string_view name : {"", "/etc/passwd", "../x", "a/../../x", "a/..", "a//b", "./a", "."})
    CHECK_MESSAGE(!base::JoinInside("assets", name), name);
  CHECK_FALSE(base::JoinInside("assets", std::string_view("a\0b", 3)));
}

TEST_CASE("settings outlive the run, with the caller's value for all else") {
  Folder folder;
  {
    base::Storage settings(folder / "settings.json");
    CHECK(settings.Text("name", "Ada") == "Ada");
    settings.SetText("name", "Zoé \"Z\" \xFF");
    settings.SetInt("muted", 1);
    settings.SetFloat("volume", 0.1f);
    settings.SetInt("gone", 1);
    settings.Remove("gone");
    CHECK(settings.Flush());
  }
  base::Storage settings(folder / "settings.json");
  CHECK(settings.Text("name") == "Zoé \"Z\" \uFFFD");
  CHECK(settings.Int("muted") == 1);
  CHECK(settings.Float("volume") == 0.1f);
  CHECK_FALSE(settings.Has("gone"));
  CHECK(settings.Int("name", 7) == 7);
  CHECK(settings.Text("muted", "x") == "x");
}

TEST_CASE("a list of ids in the settings has no gaps, whoever wrote it") {
  Folder folder;
  base::Storage settings(folder / "settings.json");
  using Ids = std::vector<std::string>;
  CHECK(settings.Ids("seen").empty());
  CHECK(settings.Ids("seen", "huz") == Ids{"huz"});
  settings.SetIds("seen", std::set<std::string>{"b", "a"});
  CHECK(settings.Text("seen") == "a,b");
  settings.SetText("seen", ",a,,b,");
  CHECK(settings.Ids("seen") == Ids{"a", "b"});
}

TEST_CASE("settings leave with their player and come back with him; those of the device stay") {
  constexpr std::string_view ofDevice[] = {"Volume"};
  Folder folder;
  std::optional<base::Storage> settings(folder / "preferences.json");
  auto give = [&](const std::string& player) {
    settings->GiveTo(player, ofDevice);
    settings.emplace(folder / "preferences.json");  // as if the program had been killed right after
    return settings->Text("medals", "none") + "," + settings->Text("Volume.Music");
  };
  settings->SetText("medals", "first");  // before anybody had signed in
  settings->SetText("Volume.Music", "loud");
  CHECK(give("Ann") == "first,loud");
  CHECK(give("Bob") == "none,loud");
  settings->SetText("medals", "Bob's");
  settings->SetText("Volume.Music", "low");
  CHECK(give("") == "none,low");
  settings->SetText("medals", "nobody's");
  CHECK(give("Ann") == "first,low");
  CHECK(give("Cleo") == "none,low");
  CHECK(give("") == "nobody's,low");
  CHECK(give("Bob") == "Bob's,low");
}

TEST_CASE("broken settings are kept aside, unreadable ones are left alone") {
  Folder folder;
  base::LogCapture log;
  base::WriteFile(folder / "settings.json", "{\"name\": \"Ad");
  base::Storage settings(folder / "settings.json");
  CHECK(settings.Text("name", "x") == "x");
  settings.SetInt("new", 1);
  CHECK(settings.Flush());
  auto files = base::ListFiles(folder.path);
  REQUIRE(files.size() == 2);
  CHECK(files[1].starts_with("settings.json.broken-"));
  CHECK(base::ReadFile(folder / files[1].c_str()) == "{\"name\": \"Ad");
  CHECK(log.Has("(line 1)"));

  if (getuid() == 0) return;  // root reads everything
  chmod((folder / "settings.json").c_str(), 0);
  base::Storage locked(folder / "settings.json");
  locked.SetInt("new", 2);
  CHECK_FALSE(locked.Flush());
}

TEST_CASE("secrets in a file are their owner's alone; without a place they last for the run") {
  Folder folder;
  {
    base::Secrets secrets(base::Secrets::Place::File, folder.path);
    CHECK(secrets.Set("token", "t"));
    CHECK(secrets.Set("email", "e"));
  }
  struct stat about;
  REQUIRE(stat((folder / "secrets.json").c_str(), &about) == 0);
  CHECK((about.st_mode & 0777) == 0600);
  base::Secrets again(base::Secrets::Place::File, folder.path);
  CHECK(again.Remove("email"));
  CHECK(again.Get("token") == "t");
  CHECK_FALSE(again.Get("email"));

  base::Secrets brief(base::Secrets::Place::Nowhere, folder.path);
  CHECK_FALSE(brief.Set("token", "t"));
  CHECK(brief.Get("token") == "t");
  CHECK_FALSE(brief.AreKept());
}
