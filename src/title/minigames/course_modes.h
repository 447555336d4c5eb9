// Moves the thing that the flying hero chases along its own path, and puts a hero who is stuck back on his.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Moves a place along a path and turns it that way; returns the direction.
Vec3 guide_fly_along(Ptr<TypePath> path, f32& parameter, f32 speed, Mat4& place);

/// Turns a place to a direction, without bank, and returns its yaw.
f32 face_along(Mat4& place, const Vec3& direction);

/// Moves the guide along guide_path, with its bank in turns, and returns its direction.
Vec3 guide_move(Ptr<NamedObject> guide, f32 speed);

/// Moves the chased object along its path at a speed that fits its lead over the hero, with four animations.
inline constexpr Original<void(Ptr<NamedObject> guide, Ptr<ActorRecord> hero, Ptr<HeroController> controller)>
    chase_course_update{0x0006A390};

/// Moves the chased object ahead of the hero, ends the course when he is too far behind, and puts him back on his path
/// when he is stuck.
inline constexpr Original<void(Ptr<NamedObject> guide, Ptr<ActorRecord> hero, Ptr<HeroController> controller)>
    guided_course_update{0x0006E890};

inline constexpr Ptr<f32> course_object_speed{0x21247C};  // of the guided course

/// Bank of the guide for each radian that it turns in a frame.
inline constexpr Ptr<f32> guide_bank_gain{0x2124C8};

/// Of the chased object; in the swarm course the speed of the hero.
inline constexpr Ptr<f32> guide_speed{0x2124CC};

inline constexpr Ptr<f32> guide_speed_blend{0x2124D0};  // share of the wanted speed in the guided course; rises to 1

inline constexpr Number start_speed_blend{0x1FAC38, 0.1};  // initial guide_speed_blend

/// Frames for which the hero has hardly moved in the guided course.
inline constexpr Ptr<s32> stuck_frame_count{0x335FF0};

inline constexpr Ptr<s32> hero_is_put_back{0x335FF4};  // not 0: the stuck hero is being put back on his path
inline constexpr Ptr<s32> flight_fade_runs{0x336004};  // the picture fades because the hero is put back

/// What the guide of the guided course does; in other courses 1 once its only animation has begun.
inline constexpr Ptr<s32> guide_animation_phase{0x336030};

inline constexpr Ptr<s32> guide_animation_wait{0x336034};  // frames until guide_trick_model plays
inline constexpr Ptr<f32> guide_path_parameter{0x336038};  // place of the guide on guide_path

/// Radians, in the last frame; the guided course and the chase keep their bank here.
inline constexpr Ptr<f32> guide_last_yaw{0x33603C};

inline constexpr Ptr<f32> guide_last_bank{0x336040};  // radians, in the last frame

/// Flight speed is held between this and 0x205010 before it makes the bank.
inline constexpr Number least_bank_speed{0x20500C, 5};

}  // namespace title
