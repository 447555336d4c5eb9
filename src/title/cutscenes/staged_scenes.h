// The larger staged cutscenes. Each of these functions runs one of them, in every frame.
#pragma once

namespace title {

// staged_duel.cpp
void staged_duel_begin();
void staged_duel_end();

// staged_flicker.cpp
void staged_fire_flicker();
void staged_groups_flicker();

// staged_glows.cpp
void staged_target_shoot();
void staged_room_glow();

// staged_lamps.cpp
void staged_lamps_light();

}  // namespace title
