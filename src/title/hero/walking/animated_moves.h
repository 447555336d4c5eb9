// Carries the hero along an animation onto a ledge, across from an edge, or up to an object that he slides.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::crossing, in which the hero crosses from an edge to another spot.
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

/// Scratch area of HeroState::mounting, in which the hero mounts a ledge.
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

/// Scratch area of HeroState::sliding_object, in which the hero pushes an object aside.
struct HeroSlideState {
    b8 is_in_place;
    Ptr<SceneFrame> frame;  // of the object
    u8 index;               // in sliding_places
    u8 unknown_9[7];
    Mat4 start;
    Mat4 delta;  // from the start to the target, element by element
    Mat4 target;
    Mat4 frame_world;  // place of the object at the start
    b8 is_stopped;     // the state does nothing more
    u8 unknown_273[3];
};
static_assert(sizeof(HeroSlideState) == 276);

// Each move has one function that starts it and one that runs it in every frame.

/// He mounts the ledge that the wall contact found. He moves with it.
void hero_animated_move_ledge_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);
void hero_animated_move_ledge_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// He jumps from an edge to the spot that the search for one found. He moves with the ground there.
void hero_animated_move_edge_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);
void hero_animated_move_edge_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// He steps up to one of sliding_places and, late in the animation, sets it sliding.
void hero_animated_move_slide_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);
void hero_animated_move_slide_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// The hero's place relative to hero_support; null while he only stands on it.
inline constexpr Ptr<Ptr<Mat4>> hero_support_placement{0x356580};

}  // namespace title
