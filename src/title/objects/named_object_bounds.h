// Measures the box and the volume of a level object from its models.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const f32> bounds_start_maximum{0x1FBE68};  // below every coordinate of a model

inline constexpr Ptr<char> bounds_volume_name{0x1FBE58};  // volume of a definition that replaces the measured box

/// Widens a box by the models of a frame tree in the reference matrix's space.
inline constexpr Original<void(Ptr<SceneFrame> frame, Vec3& minimum, Vec3& maximum, const Mat4& reference)>
    named_object_grow_bounds{0x00024A70};

/// Computes an object's local bounds from its models and sets its volume.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_measure{0x00024C60};

/// Stores the light exclusion mask in every model instance of a frame tree.
inline constexpr Original<void(Ptr<SceneFrame> frame, u32 mask)> named_object_set_light_mask{0x00024D40};

}  // namespace title
