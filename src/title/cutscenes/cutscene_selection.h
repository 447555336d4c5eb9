// Makes a cutscene current by name, waits for its actors, starts its sound and changes level after it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Opens the sound of the episode, which waits for its start.
inline constexpr Original<void()> cutscene_stream_open{0x000CEA80};

/// Starts the sound of the episode.
void cutscene_stream_start();

/// Makes the named cutscene current (-1 when unknown).
void cutscene_select_by_name(Ptr<char> name);
void cutscene_select_by_name_unhooked(Ptr<char> name);

/// Changes to the level that follows the cutscene episode of a cutscene level.
void cutscene_change_level_after();

/// Tells whether the hero's room and all actors of the episode are loaded.
bool cutscene_actors_are_ready();

/// Called with 1 when an episode begins and with 0 when it ends; not explained yet.
inline constexpr Original<void(u32 on)> cutscene_intro_switch{0x000CED80};

/// Helper of the movie routines; neither it nor its arguments are explained yet.
inline constexpr Original<void()> cutscene_movie_part{0x000CF410};

/// Called with 0 at every level or cutscene start; not explained yet.
inline constexpr Original<void(u32 mode)> cutscene_intro_prepare{0x000CF730};

/// Called at the end of an episode; not explained yet.
inline constexpr Original<void()> cutscene_subtitles_end{0x000CFA30};

/// Makes a cutscene current and, for cutscenes 12 to 14, releases their named props and frees all deferred frames.
void cutscene_prepare(Ptr<char> name);

/// Makes a cutscene current and, for cutscenes 12 to 14, reloads the unloaded parts of the current room.
void cutscene_restore_room(Ptr<char> name);

/// Helper of the episode set-up that trims names; neither it nor its arguments are explained yet.
inline constexpr Original<void()> cutscene_actor_name_part{0x000D15B0};

/// Helper of the episode set-up; neither it nor its arguments are explained yet.
inline constexpr Original<void()> cutscene_actor_setup_part{0x000D1690};

inline constexpr Ptr<b8> cutscene_stream_is_started{0x33FA28};
inline constexpr Ptr<Ptr<SoundStream>> cutscene_stream{0x33FEE8};  // null without sound
inline constexpr Ptr<s32> current_cutscene{0x33FEF4};              // -1: unknown name

/// Cutscenes 8 to 10 have a group whose members look as always, and no mouth moves in them.
inline bool cutscene_has_group() {
    return *current_cutscene >= 8 && *current_cutscene <= 10;
}

/// Cutscenes 12 to 14 play in a room that is taken apart for them.
inline bool cutscene_takes_room_apart() {
    return *current_cutscene >= 12 && *current_cutscene <= 14;
}

/// By cutscene number; level n from 32 to 74 plays number n - 31.
inline constexpr Array<const Ptr<char>, 44> cutscene_names{0x218888};

inline constexpr Ptr<const u32> cutscene_count{0x218938};

}  // namespace title
