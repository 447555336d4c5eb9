// Puts actors on the ground and tells whether they can see the hero or a point.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Turns a direction toward another by at most an angle in radians.
void actor_direction_turn_toward(const Vec3& target, Vec3& direction, f32 max_turn);

/// Tells whether nothing stands between the actor and the hero.
bool actor_sees_hero(Ptr<ActorRecord> actor);

/// Tells whether nothing but the given object stands between the actor and a point.
bool actor_sees_point(Ptr<ActorRecord> actor, const Vec3& point, Ptr<ActorRecord> object);

/// Puts an actor's matrix on the ground below it, limits the height change and tilts the up vector when one is given.
void actor_ground_align(Ptr<ActorRecord> actor, Mat4& matrix, Vec3& position, f32 lift = 0, Vec3* up = nullptr,
                        f32 step = 0, f32 turn = 0);

/// As the ground alignment, from a fixed start height and always limiting a non-zero step.
void actor_ground_align_strict(Ptr<ActorRecord> actor, Mat4& matrix, Vec3& position, f32 lift, Vec3* up, f32 step,
                               f32 turn);

/// Puts the actor's scene frame on the ground of its room.
void actor_ground_align_frame(Ptr<ActorRecord> actor, f32 lift);

}  // namespace title
