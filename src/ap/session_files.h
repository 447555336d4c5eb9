// Remembers checks and received items in files, so that a later run goes on where the last one ended.
#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <vector>

#include "guest/types.h"

namespace ap {

/// The folder of all these files.
std::filesystem::path saves_folder();

/// The password of the player's room, which he has written into connection.toml; empty without one. From then on
/// only he can read that file.
std::string read_password();

/// What one slot has done in one room of the server.
struct Session {
    std::string seed;  // the room's
    std::string slot;
    std::vector<s64> given;  // items, in the order in which they came
    std::set<s64> checked;   // locations
    bool has_won = false;    // the goal is reached

    /// Begins where the session's file has ended. One that cannot be read is put aside.
    void load();

    /// Writes the file; false when the old one stays.
    bool save() const;

    std::filesystem::path path() const;
};

/// The session that the player goes on with while no server says otherwise: the slot's last one. Without any it is
/// empty, and has no slot.
Session last_session(const std::string& slot);

/// Read and write the checks that were made while no session was there.
std::vector<s64> load_pending(const std::string& slot);
bool save_pending(const std::string& slot, const std::vector<s64>& pending);

}  // namespace ap
