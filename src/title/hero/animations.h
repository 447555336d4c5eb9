// Loads and drops the hero's 150 animation models by feature and level, and sets the hero's values anew whenever he
// enters another room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

namespace HeroModels {
/// Slots of hero_models that code names.
enum HeroModel : u32 {
    standing = 0,
    walking_slowly = 1,
    walking = 2,
    running = 3,
    mounting_low_ledge = 4,
    mounting_high_ledge = 5,
    gripping = 6,
    holding = 7,  // what he pushes
    push_start = 8,
    push = 9,
    push_end = 10,
    letting_go = 11,
    pull_start = 12,
    pull = 13,
    pull_end = 14,
    crossing = 15,
    second_crossing = 16,
    jumping_off = 17,
    in_air = 18,
    landing_roll = 19,
    landing = 20,  // from a flight
    hanging = 21,
    climbing_up = 22,
    shifting_to_wall = 23,  // from a ledge
    dropping = 24,
    grabbing_ledge = 25,
    leaving_wall = 26,  // backward: turning his back to it
    wall_step = 27,
    second_wall_step = 28,
    peeking = 29,  // round the end of the wall; backward: back to his place
    watching = 30,
    casting_round_wall = 31,
    second_peeking = 32,  // to the other side
    second_watching = 33,
    second_casting_round_wall = 34,
    at_wall = 35,
    aiming = 36,
    stepping_right = 37,
    stepping_left = 38,
    stepping_forward = 39,  // while he aims
    stepping_back = 40,
    failed_dodge = 41,
    first_dodge = 42,  // of four
    thrown_back = 46,
    getting_up = 47,
    carry_start = 97,
    putting_down = 98,
    carry_standing = 99,
    carry_walking_slowly = 100,
    carry_walking = 101,
    carry_running = 102,
    carry_losing = 103,
    ride_end = 105,
    ride_start = 106,
    riding = 107,
    ride_step = 108,
    taking_card = 112,
    searching = 113,
    sliding_object = 116,
    collapsing = 117,
    collapsing_from_hit = 118,
    throwing = 119,
    taking_off = 120,
    launched = 121,
    attached = 122,
    taking_other_card = 137,
    reward = 138,
    second_jumping_off = 143,
    second_in_air = 144,
    shocked = 145,
};
}  // namespace HeroModels
using HeroModels::HeroModel;

/// File and use of one of the hero's 150 animation models.
struct HeroModelRow {
    char name[52];  // of the model's file
    u32 uses;       // mask: for what the hero needs it
    u32 levels;     // mask: bit 0: level 6, bit 1: level 8, bit 3: level 7; all other levels ask for any bit
};
static_assert(sizeof(HeroModelRow) == 60);

/// Loaded animation model of the hero and its rate.
struct HeroModelSlot {
    Ptr<MultiPartModel> model;  // null while it is not loaded
    u8 first_frame;             // value of a property of the hero, 0 without one
    u8 last_frame;
    u8 rate;      // frames in a second
    b8 is_ready;  // the three values are set
};
static_assert(sizeof(HeroModelSlot) == 8);

/// Returns the feature masks of all loaded rows, combined.
u32 hero_animations_get_mask();

/// Forgets all models and the room, at the start of a level.
void hero_animations_clear();

/// Gives all models back.
void hero_animations_release();

/// Loads the models that the mask asks for in this level and releases those it does not name.
void hero_animations_select(Ptr<ActorRecord> owner, u32 feature_mask);

/// True when every matching model is ready; a row without a model passes only with allow_missing.
bool hero_animations_ready(u32 feature_mask, bool allow_missing);

/// True once no file of a matching model is still being read; names in the log those that have none.
bool hero_animations_settled(u32 feature_mask);

/// Takes over models that have been loaded. In another room he has other ones, and other measures for steps and the
/// camera.
void hero_animations_update();

/// Repeats the update until all loaded models of the mask are ready.
void hero_animations_wait(u32 feature_mask);

inline constexpr Array<HeroModelSlot, 150> hero_models{held<0x217230>};  // animations of the hero, by slot

/// Part of the hero's height that a step may have; chosen by the room.
inline constexpr Ptr<f32> step_share{0x337F64};

/// On which the hero can walk, radians; chosen by the room.
inline constexpr Ptr<f32> steepest_ground{0x337FF0};

/// The hero does not step over edges; chosen by the room.
inline constexpr Ptr<b8> edge_guard_is_on{0x33E138};

inline constexpr Ptr<b8> jumps_are_allowed{0x33E139};  // running jumps from edges; chosen by the room

/// Root frame of the room for which hero_models were selected.
inline constexpr Ptr<Ptr<SceneFrame>> hero_models_room{held<0x33E13C>};

/// The hero cannot mount frames with movement mark 0; chosen by the room.
inline constexpr Ptr<b8> marked_tops_are_closed{0x33E145};

/// Row i belongs to slot i of hero_models.
inline constexpr Array<const HeroModelRow, 150> hero_model_rows{0x214F08};

}  // namespace title
