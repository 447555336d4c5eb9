// The first texture is for large shadows, the others are for all.
#include "title/shadows/shadow_texture_pool.h"

#include <algorithm>

#include "title/drawing/render_device.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"
#include "title/shadows/shadow_pass.h"
#include "title/shadows/shadow_record.h"

namespace title {

namespace {

constexpr u32 texture_limit = 16, usual_edge = 256, usual_count = 7, usual_bits = 16;

constexpr Array<Ptr<TextureRecord>, 15> shadow_textures{0x355B80};  // all but the first

Ptr<TextureRecord>& texture(u32 index) {
    return index ? shadow_textures[index - 1] : *first_shadow_texture;
}

constexpr Ptr<u32> saved_shadow_limit{0x355B74};     // shadow_limit before the textures were made
constexpr Ptr<u32> shadow_texture_format{0x21B104};  // nv2a::FormatCode
constexpr Ptr<u32> shadow_textures_exist{0x355B78};

void create_textures() {
    *saved_shadow_limit = *shadow_limit;
    *shadow_limit = std::min(*shadow_texture_count, texture_limit);
    for (u32 i = 0; i < *shadow_limit; ++i) {
        const u32 edge = i ? *shadow_texture_edge : usual_edge;
        texture(i) = texture_record_create_blank(edge, edge, *shadow_texture_format);
    }
    *take_shadow_texture = shadow_texture_pool_take;
    *return_shadow_texture = shadow_texture_pool_return;
    *shadow_textures_exist = 1;
}

void release_textures() {
    render_device_finish();
    shadow_instance_destroy_all();
    *shadow_limit = *saved_shadow_limit;
    *take_shadow_texture = nullptr;
    *return_shadow_texture = nullptr;
    for (u32 i = 0; i < texture_limit; ++i) {
        if (texture(i)) {
            texture_record_release(texture(i));
            texture(i) = nullptr;
        }
    }
    *shadow_textures_exist = 0;
}

void set_size(u32 edge, u32 count) {
    shadow_texture_pool_set(false);
    *shadow_texture_edge = edge;
    *shadow_texture_count = count;
    shadow_texture_pool_set(true);
}

}  // namespace

constexpr Array<u32, 16> shadow_texture_marks{0x355B30};  // the textures that are lent, the first first

GUEST_FUNCTION(sub_0013B460, shadow_texture_pool_set);
void shadow_texture_pool_set(bool create) {
    if (*shadow_textures_exist) {
        release_textures();
    }
    std::ranges::fill(shadow_texture_marks, 0);
    if (create) {
        create_textures();
    }
}

GUEST_FUNCTION(sub_0013B5E0, shadow_texture_pool_create);
void shadow_texture_pool_create() {
    *shadow_texture_format = usual_bits;
    set_size(usual_edge, usual_count);
}

GUEST_FUNCTION(sub_0013B610, shadow_texture_pool_release);
void shadow_texture_pool_release() {
    shadow_texture_pool_set(false);
}

constexpr Ptr<u32> saved_shadow_texture_edge{0x21B108};   // comes back when a cutscene ends
constexpr Ptr<u32> saved_shadow_texture_count{0x21B10C};  // from before the cutscene

GUEST_FUNCTION(sub_0013B620, shadow_texture_pool_resize);
void shadow_texture_pool_resize(u32 edge, u32 count) {
    *saved_shadow_texture_edge = *shadow_texture_edge;
    *saved_shadow_texture_count = *shadow_texture_count;
    set_size(edge, count);
}

GUEST_FUNCTION(sub_0013B660, shadow_texture_pool_restore);
void shadow_texture_pool_restore() {
    set_size(*saved_shadow_texture_edge, *saved_shadow_texture_count);
}

GUEST_FUNCTION(sub_0013B390, shadow_texture_pool_take);
Ptr<TextureRecord> shadow_texture_pool_take(Ptr<ShadowInstance> shadow) {
    const Ptr<ShadowParams> params = shadow->params;
    if (params && params->texture_size <= 1) {
        return *light_spell_picture;
    }
    const bool is_large = params && params->texture_size >= usual_edge;
    for (u32 i = 0; i < texture_limit; ++i) {
        const u32 index = is_large ? i : texture_limit - 1 - i;
        if (texture(index) && !shadow_texture_marks[index]) {
            shadow_texture_marks[index] = 1;
            return texture(index);
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_0013B420, shadow_texture_pool_return);
void shadow_texture_pool_return(Ptr<ShadowInstance> shadow) {
    for (u32 i = 0; i < texture_limit; ++i) {
        if (texture(i) && texture(i) == shadow->texture) {
            shadow_texture_marks[i] = 0;
        }
    }
}

}  // namespace title
