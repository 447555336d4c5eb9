// Puts actors on the ground and tells whether they can see the hero or a point.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Turns a direction toward another by at most an angle in radians.
inline constexpr Original<void(const Vec3& target, Vec3& direction, f32 max_turn)> actor_direction_turn_toward{
    0x000A2E60};

/// Tells whether nothing stands between the actor and the hero.
inline constexpr Original<bool(Ptr<ActorRecord> actor)> actor_sees_hero{0x000A3010};

/// Tells whether nothing but the given object stands between the actor and a point.
inline constexpr Original<bool(Ptr<ActorRecord> actor, const Vec3& point, Ptr<ActorRecord> object)> actor_sees_point{
    0x000A3130};

/// Puts an actor's matrix on the ground below it, limits the height change and tilts the up vector when one is given.
inline constexpr Original<void(Ptr<ActorRecord> actor, Mat4& matrix, Vec3& position, f32 lift, Vec3* up, f32 step,
                               f32 turn)>
    actor_ground_align{0x000A3220};

/// As the ground alignment, from a fixed start height and always limiting a non-zero step.
inline constexpr Original<void(Ptr<ActorRecord> actor, Mat4& matrix, Vec3& position, f32 lift, Vec3* up, f32 step,
                               f32 turn)>
    actor_ground_align_strict{0x000A35C0};

/// Puts the actor's scene frame on the ground of its room.
inline constexpr Original<void(Ptr<ActorRecord> actor, f32 lift)> actor_ground_align_frame{0x000A38E0};

}  // namespace title
