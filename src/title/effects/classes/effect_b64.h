// Keeps the turning ribbons of the flight course's hoops and the trail that such an effect leaves behind.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command 1 shows the effect with an empty trail, command 4 lets it fade out, both at the given rate.
inline constexpr Original<void(Ptr<EffectB64> effect, u32 command, f32 value)> effect_b64_command{0x001262B0};

/// Builds an idle B64 effect without a trail and returns it; the first one also makes the 75 random ribbons that all of
/// them share.
inline constexpr Original<Ptr<EffectB64>(Ptr<char> name, u32 node_type, u32 size)> effect_b64_construct{0x00126340};

/// Creates a B64 effect, turning ribbons of light that can leave a trail behind.
inline constexpr Original<Ptr<EffectB64>(Ptr<char> name)> effect_b64_create{0x001266B0};

/// Destroy callback: releases the material, and frees the shared ribbons with the last effect of the class.
inline constexpr Original<void(Ptr<EffectB64> effect)> effect_b64_destroy{0x001266D0};

/// Works out the direction and the side of the trail between a new point and the next older one; an oldest point takes
/// both over.
inline constexpr Original<void(Ptr<TrailPoint> point, Ptr<TrailPoint> older, const Mat4& matrix)>
    effect_b64_orient_point{0x00126710};

/// Adds the two vertices of a trail point to the open batch, as bright as its life allows.
inline constexpr Original<void(Ptr<TrailPoint> point, u32 unused_1, u32 unused_2, const Vec3& direction, f32 along_1,
                               f32 along_2, f32 side_1, f32 side_2, const Vec3& colour, f32 width)>
    effect_b64_emit_point{0x001267A0};

/// Switches the trail on, or with 0 off, and returns the value; the hoops of the flight course use it.
inline constexpr Original<s32(Ptr<EffectB64> effect, s32 on)> effect_b64_set_trail{0x00127290};

/// Registers effect class B64 on first use and counts the use.
inline constexpr Original<void()> effect_b64_register{0x001272A0};

/// Drops a use of effect class B64 and frees its node type with the last one.
inline constexpr Original<void()> effect_b64_unregister{0x00127300};

}  // namespace title
