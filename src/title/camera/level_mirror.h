// Shows reflections on mirror and water surfaces by drawing the scene a second time through a camera of their own.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Reserves the next vertex of the open batch and writes its position; the mirror surface uses it.
inline constexpr Original<void(const Vec3& position), Registers<ESI>> level_mirror_emit_vertex{0x000EFA40};

/// In its levels, creates the camera of the mirror whose plane is given by three level objects.
inline constexpr Original<void()> object_mirror_create{0x000EFA70};

/// In its levels, destroys that mirror's camera.
inline constexpr Original<void()> object_mirror_release{0x000EFAB0};

/// In its levels, finds the mirror surface and works out its plane from three level objects.
inline constexpr Original<void()> object_mirror_load{0x000EFAE0};

/// In its levels, draws the reflected scene and then the mirror surface.
inline constexpr Original<void()> object_mirror_draw{0x000EFE80};

/// In its levels, creates the camera of the mirror whose plane is given by three fixed points.
inline constexpr Original<void()> point_mirror_create{0x000F0430};

/// In its levels, destroys that mirror's camera.
inline constexpr Original<void()> point_mirror_release{0x000F04B0};

/// In its levels, finds the mirror surface and works out its plane from three fixed points.
inline constexpr Original<void()> point_mirror_load{0x000F0510};

/// In its levels, draws the reflected scene and then the mirror surface.
inline constexpr Original<void()> point_mirror_draw{0x000F0870};

}  // namespace title
