#pragma once
// A store that outlives the server that wrote it, and is gone after the test.

#include <unistd.h>

#include <filesystem>

#include "clients.h"

struct StoreFile {
  std::string path = std::filesystem::temp_directory_path().string() + "/quenvale-store-" + std::to_string(getpid());
  StoreFile() { Remove(); }
  ~StoreFile() { Remove(); }
  void Remove() const {
    for (const char* part : {"", "-wal", "-shm", "-journal"}) std::filesystem::remove(path + part);
  }
  server::Settings Settings() const {
    server::Settings settings = Clients::Defaults();
    settings.store = path;
    return settings;
  }
};
