// A folder of its own, in which a test runs as the program does in the player's.
#pragma once

#include "support/temporary_folder.h"

class WorkingFolder : public TemporaryFolder {
  public:
    WorkingFolder() : before_(std::filesystem::current_path()) { std::filesystem::current_path(path); }
    ~WorkingFolder() { std::filesystem::current_path(before_); }

  private:
    std::filesystem::path before_;
};
