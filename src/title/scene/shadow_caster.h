// Walks the scene to mark, measure and draw shadow casters and to find what lies near a shadow.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> shadow_caster_count{0x36EEA8};   // models drawn into shadow textures
inline constexpr Ptr<u32> shadow_texture_draws{0x370D00};  // counts on without end

/// Marks or unmarks a frame tree as casting shadows.
inline constexpr Original<void(Ptr<SceneFrame> frame, bool on)> shadow_caster_mark{0x001799D0};

/// Adds the model frames of a tree that lie near a segment to the array, at most 256, and returns the new count.
inline constexpr Original<u32(Ptr<SceneFrame> frame, Ptr<Ptr<SceneFrame>> found, u32 count, const Vec3& start,
                              const Vec3& end, f32 radius)>
    shadow_receiver_gather{0x00179A20};

/// Widens a box in the shadow's view space by the bounds of every model in a frame tree.
inline constexpr Original<void(Ptr<SceneFrame> frame, Vec3& minimum, Vec3& maximum, const Mat4& view)>
    shadow_caster_measure{0x00179FE0};

/// Draws the marked casters of a frame tree with the shadow material.
inline constexpr Original<void(Ptr<SceneFrame> frame)> shadow_caster_draw{0x0017A1C0};

}  // namespace title
