// Lets the hero get onto a vertical course, ride up and down on it, and step off.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/hero_state.h"

namespace title {

/// Scratch area of the state in which the hero is on a vertical course. More may follow.
struct HeroTravelState {
    enum Phase : u8 {
        gliding_on = 0,
        standing = 1,
        riding = 2,
        gliding_off = 3,
        ending_below = 4,
        ending_above = 5,
        gliding_on_from_top = 6,
    };
    enum Direction : u8 { up = 1, down = 255 };

    Mat4 stand_pose;        // at the end of the glide onto the course
    Mat4 glide_difference;  // stand_pose minus glide_start, element by element
    Mat4 glide_start;
    Phase phase;
    b8 ride_is_reversed;
    u8 unknown_194[90];
    f32 ride_height;  // negative: down
    Mat4 ride_pose;
    f32 upper_end;  // height in the world
    u8 unknown_356[4];
    Ptr<SceneFrame> course;
    u8 unknown_364[4];
    Mat4 upper_pose;
    Mat4 lower_pose;
    Direction transfer_direction;  // to the upper or the lower placement
    u8 unknown_497[3];
};
static_assert(offsetof(HeroTravelState, transfer_direction) == 496);

/// How the hero gets onto a vertical course.
struct TravelPose {
    enum Kind : u8 { beside = 0, on_top = 1 };

    b8 is_allowed;  // the hero stands right to take the pose
    u8 unknown_1[15];
    Mat4 pose;
    Kind kind;
    f32 upper_end;  // height in the world
    f32 lower_end;
    Ptr<SceneFrame> course;
    u8 unknown_96[128];
};
static_assert(sizeof(TravelPose) == 224);

/// Computes the pose on top of a vertical course and tells whether the hero stands right to take it.
bool hero_vertical_travel_pose_on_top(Ptr<ActorRecord> hero, Ptr<HeroController>, Ptr<SceneFrame> course,
                                      TravelPose& pose);

/// Computes the pose beside a vertical course and tells whether the hero stands right to take it.
bool hero_vertical_travel_pose_beside(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<SceneFrame> course,
                                      TravelPose& pose);

/// Puts the hero onto a vertical course from its top or its side and starts the matching animation.
void hero_vertical_travel_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Notes the direction and, between the two ends of the course, starts the transfer to the upper (1) or lower (-1)
/// placement.
void hero_vertical_travel_start_transfer(Ptr<ActorRecord> hero, Ptr<HeroController> controller, s32 direction);

/// Fades the picture out, moves the hero and the camera to the other placement and fades in again.
void hero_vertical_travel_update_transfer(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Ends a transfer that the hero has left for another state: the picture comes back, and he stays where he is.
void hero_vertical_travel_cancel_transfer(HeroState state);

/// Lets the hero glide onto a vertical course, ride it with the stick and leave it at either end.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_vertical_travel_update{
    0x0008EE40};

enum class TransferStep : u8 { none = 0, start = 1, fading = 2 };  // the picture fades out, and he is elsewhere
inline constexpr Ptr<TransferStep> transfer_step{0x337FA4};

}  // namespace title
