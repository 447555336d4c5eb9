// An opponent who fires a beam, throws parts at the hero and blocks his spells.
#pragma once

#include "guest/guest.h"
#include "title/navigation/curve_follower.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Thing that the opponent in the beam duel throws.
struct DuelProp {
    enum PartState : u8 {
        at_rest = 0,
        broken_with_base = 1,
        rising = 2,  // from its place, before it flies by itself
        thrown = 3,  // by the opponent
        flying_by_itself = 4,
        broken = 5,            // by itself
        renewed = 6,           // in its place again
        hidden = 7,            // until it is renewed
        launch_is_asked = 10,  // it rises from launch_time on
    };

    Ptr<NamedObject> base;       // stays where it is
    Ptr<SceneFrame> whole_base;  // hidden once the base is broken; the other frames below it are the pieces
    u8 unknown_8[8];
    Ptr<NamedObject> missile;       // can be thrown
    Ptr<SceneFrame> whole_missile;  // hidden once the missile is broken
    u8 unknown_24[8];
    Mat4 missile_placement;          // to which a reset takes the missile
    Ptr<ObjectSound> missile_sound;  // of its breaking
    PartState missile_state;
    u8 unknown_101[95];
    f32 wait_time;                // seconds until the missile is renewed
    f32 clock;                    // seconds, from 0 when the missile is to be launched or renewed
    f32 launch_time;              // game clock
    Ptr<ObjectSound> base_sound;  // of its breaking
    u8 unknown_212[4];
    b8 base_is_broken;
    u8 unknown_217[7];
};
static_assert(sizeof(DuelProp) == 224);

/// Its mirror image: two frames that are hidden with its parts.
struct DuelPropReflection {
    Ptr<SceneFrame> follows_base;     // hidden whenever whole_base of the slot is
    Ptr<SceneFrame> follows_missile;  // hidden whenever whole_missile of the slot is
    Ptr<DuelProp> slot;
};
static_assert(sizeof(DuelPropReflection) == 12);

/// Record of the opponent in the beam duel.
struct BeamOpponent {
    enum State : u8 {
        idle = 0,
        standing = 1,
        walking = 2,
        firing_beam = 3,
        has_blocked = 4,  // a spell
        reeling = 5,
        throwing = 6,
        returning = 7,  // to his grid
        turning = 8,
        walking_to_slot = 9,
    };

    enum Model {
        walk = 0,  // also while the hero holds the caught beam
        stand = 1,
        fire = 3,
        first_block = 5,  // two, by block_side
        reel = 10,        // from a hit
        throw_part = 12,
    };

    u8 unknown_0[20];
    b8 is_active;  // he takes part in the duel
    u8 unknown_21[11];
    Ptr<MultiPartModel> models[14];  // by Model
    Vec3 block_points[2];            // in his own space, by block_side: where a blocked spell ends
    Vec3 hand_points[2];             // in his own space: between them he holds what he throws
    u32 block_frames[2];             // last frame of the block animations
    u8 unknown_144[8];
    Ptr<ObjectSound> catch_sound;   // once, when the hero catches the beam
    Ptr<ObjectSound> hold_sound;    // while the hero holds the beam
    Ptr<ObjectSound> let_go_sound;  // when the hold ends
    u8 unknown_164[4];
    Ptr<NavGrid> grid;
    Ptr<WalkerRecord> walker;
    Ptr<WalkerRecord> second_walker;  // its use is not known
    s32 turned_node;                  // node of his model that turns to the hero; -1: none
    Ptr<EffectObject> beam_effect;    // shines while he gets ready to fire
    u8 unknown_188[8];
    Ptr<EffectObject> throw_effects[2];
    Ptr<EffectObject> returned_beam_effect;  // launched when the hero lets the beam go in time
    b8 needs_set_up;                         // until his models are loaded
    State state;
    u8 reel_step;  // 0 to 2
    Vec3 position;
    u8 unknown_224[4];
    f32 heading;      // radians
    f32 state_time;   // seconds
    f32 state_delay;  // 1 to 2 seconds, drawn for walking and turning
    u8 unknown_240;
    f32 unknown_244;  // this and its neighbours are cleared when he begins to fire
    u8 unknown_248;
    u8 beam_step;         // 1 once the beam has left
    s32 block_side;       // 0 or 1
    b8 missile_has_left;  // the one that he throws
    Ptr<DuelProp> slot;   // to which he walks or whose missile he throws
    f32 lift;             // 0 to 1: how far it has risen from its base to his hands
    Vec3 slot_place;      // of the base of that slot, in the world
    CurveFollower curve;  // way back to his grid
    f32 turned_heading;   // radians; his heading while he turns
    u8 unknown_428[116];
    DuelProp slots[6];
    DuelPropReflection mirrored_frames[2];
    u8 unknown_1912[4];
    f32 glow;  // above 0.01 the opponent glows during the duel
    b8 beam_can_be_caught;
    f32 hold_time;          // seconds for which the hero has held the beam; -1: he does not
    b8 button_is_released;  // the hero may press the button to catch the beam
    b8 catch_has_failed;    // the hero was too late
    f32 throw_time;         // divides the rate of the throw animation; property
    u8 decision_mark;       // 255 once he has decided how to attack; its use is not known
    u8 unknown_1937[7];
    b8 resets_to_throw;  // the next reset lets him throw at once
    u8 unknown_1945[7];
    Mat4 start_placement;  // to which a reset takes him
    Vec3 start_position;
    f32 start_heading;  // radians
};
static_assert(sizeof(BeamOpponent) == 2032);

/// Prepares the grid cells around the opponent for a path search.
inline constexpr Original<void(Ptr<BeamOpponent> controller, Ptr<WalkerRecord> walker)> beam_opponent_prepare_walk{
    0x000BDC50};

/// Returns the slot that the opponent is to use next, or 0.
inline constexpr Original<Ptr<DuelProp>(Ptr<ActorRecord> opponent, Ptr<BeamOpponent> controller)>
    beam_opponent_choose_slot{0x000BDF80};

/// Sends the opponent to a slot when there is a path.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<BeamOpponent> controller, Ptr<DuelProp> slot)>
    beam_opponent_walk_to_prop{0x000BE0C0};

/// True once the models are loaded; does the one-time set-up of nodes, frame counts and rest animations when they are.
inline constexpr Original<bool(Ptr<ActorRecord> opponent, Ptr<BeamOpponent> controller)> beam_opponent_is_ready{
    0x000BE1C0};

/// Lets the opponent block a spell of the hero who faces him: aims the spell at his left or right anchor point and
/// plays the block.
void beam_opponent_block_cast();

/// Lets the opponent throw a thing at the hero.
void beam_opponent_throw(Ptr<ActorRecord> opponent, Ptr<BeamOpponent> controller, Ptr<DuelProp> slot);

/// Lets a thing fly at the hero.
void duel_missile_launch(DuelProp& slot, DuelProp::PartState state);

/// Lets all things that rest rise and fly at the hero by themselves, one after the other within seconds.
void beam_opponent_launch_parts(Ptr<BeamOpponent> controller);

/// Starts a walk to a place on a way around the hero; true when there is a path.
inline constexpr Original<bool(Ptr<BeamOpponent> controller, const Vec3& goal)> beam_opponent_start_walk{0x000BF210};

/// Lets the opponent turn to the hero and fire his beam.
void beam_opponent_fire(Ptr<ActorRecord> opponent, Ptr<BeamOpponent> controller);

/// First step of the state in which the opponent reels from a hit.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<BeamOpponent> controller)> beam_opponent_struck_step{
    0x000BF330};

/// Per-frame step between the hold timer and the behaviour state.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<BeamOpponent> controller)> beam_opponent_step_after_hold{
    0x000BF7F0};

/// Per-frame step between the slots and the hold timer.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<BeamOpponent> controller)> beam_opponent_step_before_hold{
    0x000BFB50};

/// Lets the opponent go back along a curve to a place where he can walk.
void beam_opponent_return_to_grid(Ptr<ActorRecord> opponent, Ptr<BeamOpponent> controller);

/// Flies the launched missile of a slot and hits the hero or the slot part that it meets.
inline constexpr Original<void(Ptr<ActorRecord> opponent, Ptr<BeamOpponent> controller, DuelProp& slot)>
    beam_opponent_update_slot{0x000C03E0};

/// Moves the six things that can be thrown.
void beam_opponent_update_slots(Ptr<ActorRecord> opponent, Ptr<BeamOpponent> controller);

/// A frame of the opponent: the things that he throws, a beam that he has caught, what he does, and where he stands.
inline constexpr Original<void(Ptr<ActorRecord> opponent)> beam_opponent_update{0x000C0E90};

inline constexpr Ptr<Ptr<ActorRecord>> beam_opponent{held<0x33ED50>};  // null: none

/// Likewise; also one of the eight carried effects.
inline constexpr Text failed_catch_second_effect_suffix{0x20773C, "fail one"};

inline constexpr Text beam_opponent_name{0x2087F0, "headband"};  // of his object

}  // namespace title
