// Puts the hero into the air for the flight minigame and brings him back to his feet.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// The hero's flight.
struct FlightRecord {
    enum State : s32 {
        reset = 0,
        taking_off = 1,
        flying = 2,
        landing = 3,
        touching_down = 4,
        hover_start = 5,
        hovering = 6,
        drifting_off = 7,
        drift_start = 8,         // a bounce off a surface
        waiting_for_models = 9,  // for walking
        gliding_on = 10,         // on a boost
        finishing = 11,          // stands, and waits for models
    };

    enum Flag : u32 {
        second_animations = 0x1,  // chooses among those for hovering
        animation_bits = 0x3,
        may_get_off = 0x20,  // the player may end the flight
        start_flags = 0xF0,
        took_off_fast = 0x100,
        is_fast = 0x200,
        flies_freely = 0x1000,
        on_course = 0x4000,  // of type 2 or 3
        drifts = 0x8000,     // cleared by a bounce
    };

    enum Boost : u32 {
        no_boost = 0,
        streak_boost = 1,  // from a full streak of hoops
        kept_boost = 2,    // until the next timed state ends
    };

    enum Contact : u32 {
        dives_into_ground = 0x1,
        touches_surface = 0x2,
        move_was_undone = 0x4,
        is_near_ground = 0x8,
        can_get_off = 0x10,  // slow enough near the ground
    };

    State state;
    u32 flags;
    f32 speed;
    f32 unknown_12;
    f32 yaw;         // radians
    f32 yaw_rate;    // radians in a frame
    f32 pitch;       // radians
    f32 pitch_rate;  // radians in a frame
    f32 bank;        // radians
    f32 last_bank;   // that of the last frame
    Boost boost;
    u32 idle_frames;  // for which the player has not steered
    Vec3 path_point;  // his place on the path is looked for near it
    u32 unknown_60[4];
    f32 unknown_76;
    f32 bob_phase;    // radians
    Vec3 air_offset;  // by which bobbing has moved the hero
    f32 unknown_96;
    Ptr<MultiPartModel> random_model;          // null: none
    u32 random_model_plays;                    // 1 once its animation has begun
    Ptr<MultiPartModel> playing_random_model;  // copy of random_model
    Ptr<HeroModelSlot> animation;              // model slot whose animation plays
    f32 unknown_116;
    f32 unknown_120;
    f32 streak_speed;  // grows with each hoop in a row
    f32 unknown_128[2];
    Vec3 velocity;  // added to his position in each step; fades after a bounce
    u32 contacts;
};
static_assert(sizeof(FlightRecord) == 152);

constexpr u32 flight_sound_count = 6;

/// Gives the hero's flight record its first values.
void flight_reset_hero(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Puts the hero into the air in the given mode (0, 1, 2, 3 or 6).
void flight_start(Ptr<ActorRecord> hero, s32 mode);

/// Ends the flight, with the dismount animation when asked, and hides the score panel.
void flight_end(Ptr<ActorRecord> hero, s32 dismount);

/// Puts away what the hero flies on. He stands there until the animations are loaded with which he walks.
void flight_get_off(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Ends the sounds that go on in a flight, so that the next one begins them anew.
void flight_silence();

/// Grows and moves the hoops of the gate course and the swarm course and tests the hero's passes.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_course_run_hoops{
    0x0006E180};

inline constexpr Number flight_start_value_128{0x1FAC2C, 0.8};  // both of unknown_128

/// Third number of the command that sets the speeds; its use is not known.
inline constexpr Ptr<f32> flight_value_3{0x212480};

inline constexpr Ptr<f32> flight_value_4{0x212484};     // fourth number of that command
inline constexpr Ptr<f32> streak_speed_gain{0x212488};  // flight speed that each hoop in a row adds
inline constexpr Ptr<f32> yaw_push{0x21248C};           // gained by yaw_rate in a frame, with the stick at its end
inline constexpr Ptr<f32> yaw_rate_limit{0x212490};     // radians in a frame
inline constexpr Ptr<f32> pitch_push{0x212494};         // the same for pitch_rate
inline constexpr Ptr<f32> pitch_rate_limit{0x212498};   // radians in a frame
inline constexpr Ptr<f32> base_flight_speed{0x21249C};  // without a streak of hoops
inline constexpr Ptr<f32> highest_pitch{0x2124A0};      // radians
inline constexpr Ptr<f32> lowest_pitch{0x2124A4};       // radians
inline constexpr Ptr<f32> hoop_scale{0x2124E0};         // largest scale of the current hoop

/// Its frame is the effect behind the hero; may be null.
inline constexpr Ptr<Ptr<NamedObject>> hero_trail{held<0x3327C8>};

inline constexpr Ptr<s32> restart_countdown{0x335FCC};      // frames until the checkpoint's event is enabled
inline constexpr Ptr<s32> flight_difficulty{0x335FD0};      // 0 to 2
inline constexpr Ptr<s32> flight_sound_is_on{0x335FD8};     // a sound of the free flight has been started
inline constexpr Ptr<s32> flight_is_swarm_chase{0x335FE0};  // the hero chases the guide of the swarm
inline constexpr Ptr<s32> flight_is_requested{0x335FE8};    // a flight begins in the next frame

/// Of the hero; the first is that of a bounce; null where there is none.
inline constexpr Array<Ptr<ObjectSound>, flight_sound_count> flight_sounds{held<0x3360D0>};

inline constexpr Text trail_effect_suffix{0x20511C, "tr"};  // object of the hero or guide with the effect behind him

}  // namespace title
