// Shadows live as long as somebody asks for them; their parameters stay until the caster is gone.
#include "title/shadows/shadow_record.h"

#include <algorithm>

#include "title/drawing/texcoord_layer.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame_placement.h"
#include "title/shadows/shadow_caster.h"
#include "title/shadows/shadow_pass.h"
#include "title/system/heap.h"
#include "title/system/released.h"

namespace title {

namespace {

// Two packed tables are kept here, one of parameters for each caster and one of pointers to live
// shadows, along with the light, camera and projection that all shadows share. A shadow points
// into the table of parameters, so whatever moves those records must renew the pointers. Textures
// are either made and released here or borrowed through a pair of callbacks. Set-up comes before
// all other use, and clean-up ends it.
constexpr Number farthest_caster{0x1FBE6C, 10000};

// The span has the length of this moment, so it is asked for anew after a count has changed.
auto all_params() {
    return shadow_params.first(*shadow_params_count);
}
auto all_shadows() {
    return live_shadows.first(*shadow_count);
}

// Only the live part of the table is gone through. The pass later drops each shadow whose light or
// caster is null.
const Holder casters_and_lights{[] {
    for (const Ptr<ShadowInstance> shadow : all_shadows()) {
        forget_released(*shadow);
    }
}};

}  // namespace

constexpr Ptr<u32> unused_shadow_word{0x370D18};  // only cleared

GUEST_FUNCTION(sub_00179AF0, shadow_record_set_up);
// Overwrites counts and pointers without freeing what they stood for, so a second run needs a
// clean-up before it. Callbacks and the filter must be installed after this, since it clears them.
void shadow_record_set_up() {
    *shadow_count = *chosen_shadow_count = *shadow_params_count = *unused_shadow_word = 0;
    *shadow_colour = {0.5f, 0.5f, 0.5f};
    *shadow_factor = 1;
    *shadow_light = light_node_create(Text{0x20FDB8, "shadow light"},
                                      {.kind = LightParams::ambient, .colour = {1, 1, 1}, .alpha = 1, .strength = 1});
    *shadow_level_callback = nullptr;
    *take_shadow_texture = nullptr;
    *return_shadow_texture = nullptr;
    *shadow_filter = nullptr;
    *shadow_picture = nullptr;
    shadow_caster_set_up_materials();
    *shadow_camera = camera_node_create(Text{0x20FDA4, "shadow camera"});
    constexpr u32 by_place = 3;
    *shadow_projection = texcoord_layer_create(by_place);
}

GUEST_FUNCTION(sub_00179C40, shadow_record_clean_up);
// The light, camera and projection are gone afterwards, so set-up must run again before the next
// shadow.
void shadow_record_clean_up() {
    heap_free(*shadow_projection);
    scene_frame_destroy(*shadow_camera);
    // Textures may go back through return_shadow_texture here, so that callback must still work at
    // this point.
    shadow_instance_destroy_all();
    scene_frame_destroy(*shadow_light);
}

GUEST_FUNCTION(sub_00179900, shadow_record_set_colour);
// The pass draws white less this colour, times the strength: 0.2 becomes 0.8 at full strength, so
// lower values darken more. Shadows with their own picture don't use it.
void shadow_record_set_colour(f32 red, f32 green, f32 blue) {
    *shadow_colour = {red, green, blue};
}

constexpr Ptr<const f32> default_shadow_strength{0x31CF7C};

GUEST_REGISTERS(sub_00179930, shadow_instance_create, EDI);
// The new shadow is not in the live table yet; the caller puts it there. Null means that there was
// no memory.
Ptr<ShadowInstance> shadow_instance_create(Ptr<ShadowParams> params, Ptr<LightNode> light, Ptr<SceneFrame> caster) {
    constexpr u32 default_texture_size = 256, bits_of_texel = 16;
    const auto shadow = heap_new<ShadowInstance>();
    if (!shadow) {
        return nullptr;
    }
    shadow->light = light;
    shadow->caster = caster;
    // The pass drops a shadow whose last request is more than one frame old, so a new one must
    // start with the current frame.
    shadow->last_request = *shadow_frame;
    shadow->params = params;
    shadow->distance = farthest_caster;
    shadow->unknown_212 = 1;
    // Copied once: a later change of the parameters' strength doesn't reach this shadow, while
    // their intensity is read at each drawing.
    shadow->strength = params ? params->strength : *default_shadow_strength;
    // With a callback for textures the shadow starts without one, and the pass takes one when it
    // chooses the shadow.
    if (!*take_shadow_texture) {
        const u32 size = params ? params->texture_size : default_texture_size;
        shadow->texture = texture_record_create_blank(size, size, bits_of_texel);
    }
    return shadow;
}

// The callback decides at the time of release where the texture goes, so it should not be changed
// while shadows hold textures of the other kind.
void shadow_instance_release_texture(Ptr<ShadowInstance> shadow) {
    if (!*return_shadow_texture) {
        texture_record_release(shadow->texture);
    } else if (shadow->texture) {
        (*return_shadow_texture)(shadow);
    }
    // Cleared last, because the callback finds the texture in the shadow. Null also tells the pass
    // to take a new one.
    shadow->texture = nullptr;
}

// Leaves the live table alone, so the caller must take the pointer out or lower the count.
void shadow_instance_destroy(Ptr<ShadowInstance> shadow) {
    heap_free(shadow->buffer);
    shadow_instance_release_texture(shadow);
    heap_free(shadow);
}

GUEST_FUNCTION(sub_00179D30, shadow_instance_destroy_all);
void shadow_instance_destroy_all() {
    std::ranges::for_each(all_shadows(), shadow_instance_destroy);
    *shadow_count = *chosen_shadow_count = 0;
}

GUEST_FUNCTION(sub_00179CE0, shadow_instance_free_buffers);
void shadow_instance_free_buffers(Ptr<SceneFrame> caster) {
    for (const Ptr<ShadowInstance> shadow : all_shadows()) {
        // One caster has a shadow for each light that asks, so the search goes on after a match.
        if (shadow->caster == caster) {
            heap_free(std::exchange(shadow->buffer, nullptr));
        }
    }
}

// The result points into the table and holds only until a record is removed.
Ptr<ShadowParams> shadow_params_find(Ptr<SceneFrame> caster) {
    const auto params = std::ranges::find(all_params(), caster, &ShadowParams::caster);
    return params != all_params().end() ? Ptr<ShadowParams>::of(*params) : nullptr;
}

GUEST_FUNCTION(sub_00179DA0, shadow_params_set);
// A caster that has a record already only gets new distances; its texture size, strength and flags
// stay. Null means that the table is full.
Ptr<ShadowParams> shadow_params_set(Ptr<SceneFrame> caster, f32 near_distance, f32 far_distance, u16 texture_size) {
    Ptr<ShadowParams> params = shadow_params_find(caster);
    if (!params) {
        if (*shadow_params_count >= shadow_params_limit) {
            return nullptr;
        }
        params = shadow_params + (*shadow_params_count)++;
        *params = {.caster = caster,
                   .texture_size = texture_size,
                   .strength = *default_shadow_strength,
                   .intensity = 1,
                   .unknown_24 = 1,
                   .flags = ShadowParams::is_marked};
    }
    // Between these distances a shadow fades: with 10 and 30, a caster at 20 has (30 - 20) / (30 -
    // 10) = 0.5 of its strength.
    params->near_distance = near_distance;
    params->far_distance = far_distance;
    return params;
}

GUEST_FUNCTION(sub_00179F30, shadow_params_set_intensity);
void shadow_params_set_intensity(Ptr<SceneFrame> caster, f32 intensity) {
    if (const Ptr<ShadowParams> params = shadow_params_find(caster)) {
        params->intensity = intensity;
        params->is_changed = true;
    }
}

GUEST_FUNCTION(sub_00179F70, shadow_params_set_flags);
void shadow_params_set_flags(Ptr<SceneFrame> caster, u8 flags) {
    constexpr u32 settable = ShadowParams::has_square_picture | ShadowParams::unknown_flag_2 |
                             ShadowParams::at_any_distance | ShadowParams::has_no_picture;
    if (const Ptr<ShadowParams> params = shadow_params_find(caster)) {
        // Other bits, such as is_marked, are kept, and 0 clears just the settable ones.
        params->flags = (params->flags & ~settable) | (flags & settable);
    }
}

GUEST_FUNCTION(sub_00179F10, shadow_params_mark_all);
void shadow_params_mark_all() {
    for (ShadowParams& params : all_params()) {
        params.flags |= ShadowParams::is_marked;
    }
}

GUEST_FUNCTION(sub_00179E80, shadow_params_remove);
void shadow_params_remove(Ptr<SceneFrame> caster) {
    const Ptr<ShadowParams> removed = shadow_params_find(caster);
    if (!removed) {
        return;
    }
    // The end lies behind the old last record: of 5 records 4 remain, and end is shadow_params +
    // 5. Removing the second copies the third to fifth one place down, front to back, so none is
    // overwritten before it is read.
    const Ptr<ShadowParams> end = shadow_params + --*shadow_params_count + 1;
    std::copy((removed + 1).get(), end.get(), removed.get());
    for (const Ptr<ShadowInstance> shadow : all_shadows()) {
        // This must follow the move and the lower count. Shadows of the removed caster get null
        // and go on with defaults.
        shadow->params = shadow_params_find(shadow->caster);  // the records behind the removed one have moved
    }
}

}  // namespace title
