// Changes the material of a model instance frame by frame from a stored list, as for blinking or glowing parts.
#pragma once

#include "guest/guest.h"
#include "title/models/animation/anim_play_record.h"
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

/// Registers the tracks' type on the first call; counts every call.
void material_variant_track_register();

/// Creates a track with its own copy of the list. As a model instance's draw handler, it chooses the instance's
/// materials.
Ptr<MaterialVariantTrack> material_variant_track_create(u8 count, Ptr<u8> variants);

// Handlers of the tracks' type

bool material_variant_track_update(Ptr<MaterialVariantTrack> track, Ptr<ModelInstance> instance, const Mat4* world);
u16 material_variant_track_last_frame(Ptr<TypedInstance> member);
void material_variant_track_destroy(Ptr<MaterialVariantTrack> track);

}  // namespace title
