// Runs the hero's ordinary frame on the ground: the order of its steps and every way into another state.
#pragma once

#include "guest/guest.h"
#include "title/hero/walking/footing.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::on_foot, in which the hero stands, walks and runs.
struct HeroLocomotionState {
    enum Gait : u32 {
        standing = 0,
        walking_slowly = 1,
        walking = 2,
        running = 3,
    };

    f32 speed;  // units a second
    Gait playing_gait;
    Gait last_gait;                 // that of the frame before; a gait has to last two frames
    u32 playing_model;              // index in hero_models
    Ptr<SceneFrame> touched_frame;  // last contact of this frame's move
    HeroFooting footing;            // while it is restricted, he only stands and walks
    f32 idle_time;                  // seconds since the stick was moved
    u8 stop_frames;                 // frames without a move after the stick was released
    u8 unknown_93[11];
    u8 wall_frames;               // frames in a row in which he pressed against an object of class 79, at most 10
    u32 run_frames;               // 0 to 13: rises while he runs, falls otherwise
    f32 turn;                     // part of the wanted direction that points to his side, -1 to 1
    Ptr<SceneFrame> last_ground;  // what he last stood on; null: only plain ground so far
};
static_assert(sizeof(HeroLocomotionState) == 120);

/// Starts HeroState::on_foot: standing animation, cleared gait and timers, body size, spell parts and offered action.
void hero_locomotion_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Runs HeroState::on_foot: the hero stands, walks and runs under stick control and leaves for other states.
void hero_locomotion_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Object at which an effect runs when the ground throws the hero.
inline constexpr Text launch_place_suffix{0x1FAE7C, "_launch"};

}  // namespace title
