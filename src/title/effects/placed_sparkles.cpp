// Level content adds points while the level is set up. Then the list is closed and drawn as it is.
#include "title/effects/placed_sparkles.h"

#include "title/drawing/material_block.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_list.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

// Keeps a list of sprites at fixed places of a level and draws them with one shared texture.
// placed_sparkle_open_list starts an empty list, placed_sparkle_add grows it, and
// placed_sparkle_close_list makes the buffer, texture and material that drawing needs. After that,
// placed_sparkle_update_all moves the turns on and placed_sparkle_draw_all draws, both through
// functions that take any span of sparkles. The state lives at fixed guest addresses, and
// placed_sparkle_release gives back what the list owns.
constexpr Ptr<u32> placed_sparkle_count{0x349060};

static std::span<PlacedSparkle> all_points() {
    return items(*placed_sparkles, *placed_sparkle_count);
}

// Packs alpha into the top byte, then red, green and blue. Each channel is rounded down, so {1,
// 0.5, 0, 1} gives 0xFFFF7F00, as 0.5 * 255 = 127.5 becomes 127.
static u32 packed(const Vec4& colour) {
    const auto byte = [](f32 channel) { return static_cast<u32>(math_floor_to_int(channel * 255)) & 0xFF; };
    return byte(colour.w) << 24 | byte(colour.x) << 16 | byte(colour.y) << 8 | byte(colour.z);
}

constexpr Ptr<Ptr<BufferRecord>> placed_sparkle_buffer{0x349004};  // null: the list is not closed yet

GUEST_FUNCTION(sub_000E7B90, placed_sparkle_open_list);
// Frees nothing, so an earlier list has to go through placed_sparkle_release first.
void placed_sparkle_open_list() {
    *placed_sparkles = nullptr;
    *placed_sparkle_buffer = nullptr;
    *placed_sparkle_count = 0;
    *placed_sparkle_list_is_open = 1;
}

GUEST_FUNCTION(sub_000E7BF0, placed_sparkle_add);
// A closed list returns 0. The first point added returns 1.
u32 placed_sparkle_add(const Vec3& position, const Vec2& half_size, const Vec4& colour) {
    if (*placed_sparkle_list_is_open != 1) {
        return 0;
    }
    const u32 count = *placed_sparkle_count;
    // The array grows by one record for each point, to 132 bytes for the third. It may move, so no
    // pointer to a point should be kept across an add.
    const auto points = *placed_sparkles ? heap_resize(*placed_sparkles, (count + 1) * sizeof(PlacedSparkle))
                                         : heap_new<PlacedSparkle>().as<void>();
    // Pointer and count are still unchanged here, so a failed allocation shows as a count that has
    // not risen.
    if (!points) {
        return count;
    }
    *placed_sparkles = points.as<PlacedSparkle>();
    (*placed_sparkles)[count] = {.position = position,
                                 .colour = packed(colour),
                                 .texture_begin = {0, 0},
                                 .texture_end = {1, 1},
                                 .half_width = half_size.x,
                                 .half_height = half_size.y,
                                 .turn = 0};
    return *placed_sparkle_count = count + 1;
}

/// The texture, with its fetch counted; null and not counted while it is not there.
static Ptr<TextureRecord> fetch_for_long(Ptr<ResourceRecord> record) {
    const ResourceUse<TextureRecord> texture(record);
    if (texture) {
        // This count outlasts the function, and placed_sparkle_release takes it back.
        ++record->fetch_count;
    }
    return texture;
}

constexpr Ptr<Ptr<ResourceRecord>> placed_sparkle_texture{0x349064};
constexpr Ptr<MaterialBlock> placed_sparkle_material{0x349008};
constexpr Ptr<Ptr<TextureRecord>> placed_sparkle_texture_data{0x34905C};  // also in the material

GUEST_FUNCTION(sub_000E7D40, placed_sparkle_close_list);
void placed_sparkle_close_list() {
    // An empty list stays open and gets no buffer. A second call stops here too, or it would
    // replace the buffer and acquire the texture again.
    if (*placed_sparkle_count == 0 || *placed_sparkle_buffer) {
        return;
    }
    *placed_sparkle_buffer = buffer_record_create(*placed_sparkle_count);
    file_path_set_prefix(empty_text);
    *placed_sparkle_texture = resource_acquire(sparkle_name);
    const Ptr<TextureRecord> texture = fetch_for_long(*placed_sparkle_texture);
    *placed_sparkle_material = {.colours = MaterialBlock::texture_by_colour,
                                .alphas = MaterialBlock::texture_by_colour,
                                .textures = {texture},
                                .clamping = {MaterialBlock::clamped},
                                .source_blend = MaterialBlock::in_full,
                                .destination_blend = MaterialBlock::in_full};
    *placed_sparkle_texture_data = texture;
    *placed_sparkle_list_is_open = 0;
}

GUEST_FUNCTION(sub_000E7BB0, placed_sparkle_release);
void placed_sparkle_release() {
    heap_free(*placed_sparkles);
    // A buffer proves that the list was closed, so only then is there a texture to release.
    if (*placed_sparkle_buffer) {
        buffer_record_destroy(*placed_sparkle_buffer);
        // Null means that the fetch was never counted. The count goes down before the record is
        // released.
        if (*placed_sparkle_texture_data) {
            --(*placed_sparkle_texture)->fetch_count;
        }
        resource_release(*placed_sparkle_texture);
    }
}

GUEST_FUNCTION(sub_000E7E00, placed_sparkle_draw_all);
void placed_sparkle_draw_all() {
    sparkles_draw(all_points(), *placed_sparkle_material, *placed_sparkle_buffer);
}

GUEST_FUNCTION(sub_000E7E90, placed_sparkle_update_all);
void placed_sparkle_update_all() {
    sparkles_flicker(all_points());
}

void sparkles_flicker(std::span<PlacedSparkle> sparkles) {
    constexpr Number last_turn{0x20A980, 31};
    // No whole step may be due in a frame, and then nothing turns.
    for (u32 steps = effect_whole_frame_steps(); steps > 0; --steps) {
        for (PlacedSparkle& sparkle : sparkles) {
            // Adds 0 or 1 with even odds. From 31 the next rise gives 32, which wraps to 0.
            sparkle.turn += random_u32() % 2 == 0;
            if (sparkle.turn > last_turn) {
                sparkle.turn = 0;
            }
        }
    }
}

// The buffer must have been made for as many sparkles as the span holds, since no count is passed
// on to the sprite batch.
void sparkles_draw(std::span<PlacedSparkle> sparkles, const MaterialBlock& material, Ptr<BufferRecord> buffer) {
    if (sparkles.empty()) {
        return;
    }
    Mat4 camera;
    scene_frame_interpolated_matrix(*view_camera, camera);
    render_set_view(*view_camera, camera);
    render_use_whole_viewport();
    render_set_world(identity);
    material_block_apply(material);
    sprite_batch_draw_standard(buffer, Ptr<PlacedSparkle>::of(sparkles.front()), SpriteFlag::in_world);
}

}  // namespace title
