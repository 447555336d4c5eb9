// A creature that hops and runs through the level and gives an item when the hero catches it.
#pragma once

#include "guest/guest.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/records.h"

namespace title {

/// Record of the hopping creature.
struct HopperBlock {
    enum State : u8 {
        idle = 1,
        hopping = 2,
        presenting = 3,
        running = 4,
        landing = 5,
    };

    Ptr<MultiPartModel> idle_model;
    Ptr<MultiPartModel> moving_model;
    Ptr<MultiPartModel> presentation_start_model;  // set from outside, as the other two of the presentation
    Ptr<MultiPartModel> presentation_model;        // repeats while the hero can catch it
    Ptr<MultiPartModel> presentation_end_model;
    Vec3 hop_points[7];  // in the world, on a circle around its home
    State state;
    Vec3 position;
    f32 heading;            // radians
    TurnAndRunSegment hop;  // way to the next hop point
    f32 hop_progress;       // 0 to 1 along hop
    f32 state_time;         // seconds
    f32 idle_wait;          // seconds, 2 to 4
    f32 hopping_time;       // seconds, 2 to 4
    u8 hop_point;           // index of the last one chosen
    Vec3 up;
    u8 presentation_step;     // 0 to 3: waits for the last animation, start, repeating, end
    f32 run_parameter;        // along run_path
    Ptr<CurvePath> run_path;  // null: it cannot run
    b8 animation_is_started;  // else the next update starts it once both models are loaded
    u8 unknown_245[3];
};
static_assert(sizeof(HopperBlock) == 248);

/// Makes the hopper appear and sends it running along its path.
void hopper_start_run(Ptr<ActorRecord> hopper);

/// Builds the hopper's block with its seven hop points and loads its two models when its behaviour state begins.
void hopper_create(Ptr<ActorRecord> hopper);

/// Starts a hop to a random hop point other than the last one.
void hopper_start_hop(Ptr<ActorRecord> hopper, HopperBlock& block);

/// Runs the hopper for one frame, and gives the hero its prize when he catches it.
void hopper_update(Ptr<ActorRecord> hopper);

/// Releases the hopper's two models and frees its block.
void hopper_destroy(Ptr<ActorRecord> hopper);

inline constexpr Text hop_radius_property{0x204498, "hop radius"};  // of the circle of hop points

}  // namespace title
