// What a player reads whose multiworld needs him: each sentence tells him what to do.
#pragma once

namespace ap::advice {

// These texts name files and settings literally. If debug.env, connection.toml, saves/archipelago
// or one of the RECOMP_AP settings gets another name, the sentences have to change with it.
inline constexpr char no_address[] =
    "The multiworld server's address makes no sense: write it into debug.env like localhost:38281 and start again.";
inline constexpr char no_answer[] =
    "No multiworld server answers: wait until it runs, or correct its address in debug.env and start again.";
inline constexpr char no_proof[] =
    "The multiworld server can't prove who it is: correct its address in debug.env and start again, or ask its host.";
// The compiler joins the two literals without a gap, so the first must end in a space.
inline constexpr char no_secure_line[] =
    "The multiworld server has no secure line: if others may read your password, write ws:// before its address in "
    "debug.env and start again.";

inline constexpr char half_address[] =
    "The multiworld needs both RECOMP_AP_SERVER and RECOMP_AP_SLOT in debug.env: write them there and start again.";
// The escaped quotes are part of what the player types: the TOML file needs them around the
// password.
inline constexpr char wrong_password[] =
    "Wrong multiworld password: write password = \"...\" into saves/archipelago/connection.toml and start again.";
inline constexpr char wrong_slot[] =
    "The multiworld has no slot of your name: correct RECOMP_AP_SLOT in debug.env and start again.";
inline constexpr char wrong_game[] =
    "Your slot in the multiworld is for another game: correct RECOMP_AP_SLOT in debug.env and start again.";
// Three catalog cases are kept apart because the cure differs: here it belongs to another slot,
// below it is damaged or not there at all.
inline constexpr char wrong_catalog[] =
    "Your slot was made from another catalog.json: put that one into saves/archipelago and start again.";
inline constexpr char damaged_catalog[] =
    "The catalog.json in saves/archipelago is damaged: put that of your slot there once more and start again.";
inline constexpr char missing_catalog[] =
    "Most of what you find is not counted: put the catalog.json of your slot into saves/archipelago and start again.";
// For a refusal that none of the texts above explains; only the host can help.
inline constexpr char refused[] = "The multiworld server does not let this program in: ask its host why.";

inline constexpr char cannot_save[] =
    "What you find for the multiworld cannot be saved: make room on the disk, or let the game write to its folder.";

}  // namespace ap::advice
