// Changes the material of a model instance frame by frame from a stored list, as for blinking or glowing parts.
#pragma once

#include "guest/guest.h"
#include "title/models/anim_play_record.h"
#include "title/records.h"
#include "title/scene/typed_object.h"

namespace title {

/// Picks a model instance's material variant frame by frame.
struct MaterialVariantTrack : TypedObject {
    AnimPlayRecord play;  // its only member
    u32 variant_count;
    Ptr<u8> variants;  // material variant for each frame; owned
};
static_assert(sizeof(MaterialVariantTrack) == 84);

/// Type of the typed objects that pick material variants.
inline constexpr Ptr<u32> material_variant_track_type{0x37463C};

inline constexpr Ptr<u32> material_variant_use_count{0x374640};

/// Creates an animated object that picks a model instance's material variant frame by frame, with its own copy of the
/// list.
inline constexpr Original<Ptr<TypedObject>(u8 count, Ptr<u8> variants)> material_variant_track_create{0x00183860};

/// Type handler: frees the object's copy of the variant list before the object is freed.
inline constexpr Original<void(Ptr<TypedObject> track)> material_variant_track_destroy{0x001838B0};

/// Type handler: returns the number of list elements minus 1.
inline constexpr Original<u16(Ptr<AnimPlayRecord> member)> material_variant_track_last_frame{0x001838C0};

/// Type handler: stores the variant for the current frame position in the model instance before it is drawn.
inline constexpr Original<bool(Ptr<TypedObject> track, Ptr<ModelInstance> instance, const Mat4* matrix)>
    material_variant_track_update{0x001838D0};

/// Registers the typed-object type of material variant tracks on the first call and counts every call.
inline constexpr Original<void()> material_variant_track_register{0x00183910};

}  // namespace title
