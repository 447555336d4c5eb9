// Carries the hero along an animation onto a ledge, across from an edge, or up to an object that he slides.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of state 12, in which the hero crosses from an edge to another spot.
struct HeroGapJumpState {
    Mat4 start;
    Mat4 target;
    Mat4 delta;             // from the start, moved by the animation, to the target; element by element
    u32 mode;               // as in the EdgeTarget
    Ptr<SceneFrame> frame;  // on which the target lies
    u8 unknown_200[8];
    Mat4 frame_world;  // place of the frame when the target was found
    Mat4 placement;    // the hero's, relative to the frame
};
static_assert(sizeof(HeroGapJumpState) == 336);

/// Scratch area of state 6, in which the hero mounts a ledge.
struct HeroMountState {
    Mat4 target;
    Mat4 start;
    Mat4 moved_target;      // the target less what the animation itself carries him
    Mat4 delta;             // from the start to the moved target, element by element
    u32 mode;               // as in the LedgeTarget
    Ptr<SceneFrame> frame;  // that the ledge belongs to
    u8 unknown_264[8];
    Mat4 frame_world;  // place of the frame when the ledge was found
    Mat4 placement;    // the hero's, relative to the frame
};
static_assert(sizeof(HeroMountState) == 400);

/// Scratch area of state 52, in which the hero pushes an object aside.
struct HeroSlideState {
    bool is_in_place;
    Ptr<SceneFrame> frame;  // of the object
    u8 index;               // in script list 3
    u8 unknown_9[7];
    Mat4 start;
    Mat4 delta;  // from the start to the target, element by element
    Mat4 target;
    Mat4 frame_world;  // place of the object at the start
    bool is_stopped;   // the state does nothing more
    u8 unknown_273[3];
};
static_assert(sizeof(HeroSlideState) == 276);

/// The hero's place relative to hero_support; null while he only stands on it.
inline constexpr Ptr<Ptr<Mat4>> hero_support_placement{0x356580};

/// Starts hero state 6, in which he mounts the ledge that the wall contact found.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_ledge_enter{
    0x0007F2E0};

/// Runs hero state 6: carries him along the animation onto the ledge, also when the ledge moves.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_ledge_update{
    0x0007F3F0};

/// Starts hero state 12, in which he crosses from an edge to the spot found by the edge target search.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_edge_enter{
    0x00080530};

/// Runs hero state 12: carries him along the animation to the spot, also when the ground there moves.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_edge_update{
    0x00080640};

/// Starts hero state 52, in which he steps up to an object of script list 3.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_slide_enter{
    0x00082DC0};

/// Runs hero state 52: moves him to the object and, late in the animation, sets it sliding.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_animated_move_slide_update{
    0x00082E80};

}  // namespace title
