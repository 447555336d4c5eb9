// A track is the draw handler of the model instance whose materials it changes.
#include "title/models/animation/material_variant_track.h"

#include <algorithm>

#include "title/maths/scalar_math.h"
#include "title/models/model_instance.h"
#include "title/system/heap.h"

namespace title {

// Sets a model instance's material variant from a list that is indexed by the current animation
// frame. Registration has to come before creation, because it stores the type number with which
// tracks are created. From then on the type's handlers do the work: one picks the variant, one
// reports the last frame, and one frees the list.
constexpr Ptr<u32> material_variant_use_count{0x374640};
constexpr Ptr<u32> material_variant_track_type{0x37463C};  // type of the typed objects that pick material variants

GUEST_FUNCTION(sub_00183910, material_variant_track_register);
void material_variant_track_register() {
    if ((*material_variant_use_count)++ == 0) {
        *material_variant_track_type = typed_object_register_type({.evaluate = material_variant_track_update,
                                                                   .last_frame = material_variant_track_last_frame,
                                                                   .release_object = material_variant_track_destroy});
    }
}

GUEST_FUNCTION(sub_00183860, material_variant_track_create);
Ptr<MaterialVariantTrack> material_variant_track_create(u8 count, Ptr<u8> variants) {
    const u16 type = static_cast<u16>(*material_variant_track_type);
    const auto track = typed_object_create_with_member(type, sizeof(MaterialVariantTrack)).as<MaterialVariantTrack>();
    // The count is written only once the list exists, as the update takes a count other than 0 to
    // mean that there are variants to read.
    if (track && (track->variants = heap_new<u8>(count))) {
        track->variant_count = count;
        std::copy_n(variants.get(), count, track->variants.get());
    }
    return track;
}

GUEST_FUNCTION(sub_001838D0, material_variant_track_update);
bool material_variant_track_update(Ptr<MaterialVariantTrack> track, Ptr<ModelInstance> instance, const Mat4*) {
    if (track->variant_count) {
        const s32 frame = math_round_to_int(static_cast<f32>(anim_play_current_get_frame(track)));
        const s32 last_frame = static_cast<s32>(track->variant_count) - 1;
        // With 4 variants the last index is 3: frame 7 picks the variant at 3, and a negative
        // frame the one at 0.
        instance->material_variant = track->variants[std::clamp(frame, 0, last_frame)];
    }
    return true;
}

GUEST_FUNCTION(sub_001838C0, material_variant_track_last_frame);
u16 material_variant_track_last_frame(Ptr<TypedInstance> member) {
    // Frames count from 0, so 4 variants end at frame 3. For an empty list the cast wraps to
    // 65535.
    return static_cast<u16>(member->object.as<MaterialVariantTrack>()->variant_count - 1);
}

GUEST_FUNCTION(sub_001838B0, material_variant_track_destroy);
void material_variant_track_destroy(Ptr<MaterialVariantTrack> track) {
    // Only the copied list is freed here, not the track itself.
    heap_free(track->variants);
}

}  // namespace title
