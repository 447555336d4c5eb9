// Turns sprites into squares before the camera, thousands at a time.
#include "title/drawing/sprite_batch.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "hle/d3d8_calls.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texcoord_layer.h"
#include "title/system/heap.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// Moves sprites into the camera's space on the CPU and writes four vertices for each into one of
// two vertex buffers, which Direct3D draws as quads under identity transforms. Successive draws
// append to the same buffer: batched_sprite_count says how far it is filled, and sprite_run_begin
// where the current draw's part starts. A full buffer is drawn and exchanged for the other, whose
// next lock waits. The buffers must be acquired before a draw, and the render lock guards the
// drawing.
constexpr u32 sprite_limit = 6000;  // in one buffer
constexpr u32 corner_count = 4;
constexpr u32 vertex_format = 0x142;  // as SpriteVertex

/// A sprite that the camera sees.
struct VisibleSprite {
    Vec3 centre;  // in the camera's space
    u32 index;
};

/// Finds the sprites in front of the camera, in the order in which they are drawn.
void find_visible(std::vector<VisibleSprite>& visible, u32 count, Ptr<u8> elements, u32 flags, u32 stride) {
    const Mat4 to_camera = flags & SpriteFlag::in_world ? *view_transform : *world_transform * *view_transform;
    const bool is_sorted = flags & SpriteFlag::sorted;
    const f64 farthest = farthest_sprite;
    visible.clear();
    for (u32 index = count; index-- > 0;) {
        const auto& sprite = *guest::host<const Sprite>(elements.address + index * stride);
        if (sprite.half_width > 0) {
            const Vec3 centre = transform(sprite.position, to_camera);
            // A sorted list takes depth 0 and ends at farthest_sprite; an unsorted one leaves out
            // depth 0 and has no far limit.
            if (is_sorted ? centre.z >= 0 && centre.z <= farthest : centre.z > 0) {
                visible.push_back({centre, index});
            }
        }
    }
    if (is_sorted) {
        // The loop above ran from the last index to the first. Reversed and then stably sorted,
        // equally far sprites come in rising index order, and the farthest come first so that
        // nearer ones blend over them.
        std::ranges::reverse(visible);  // those that are equally far keep their order
        std::ranges::stable_sort(visible, std::ranges::greater(),
                                 [](const VisibleSprite& sprite) { return sprite.centre.z; });
    }
}

constexpr Array<const Vec2, 32> sprite_turns{0x21CCA8};  // sine and cosine of each turning step

/// Writes the sprite's corners.
void write(SpriteVertex* vertices, const Sprite& sprite, const Vec3& centre, u32 turn) {
    f32 x = sprite.half_width, y = sprite.half_height;
    Vec2 corners[corner_count] = {{-x, -y}, {-x, y}, {x, y}, {x, -y}};
    // The turned corners are quarter turns of one another, so one sine and one cosine yield all
    // four. With half sizes 2, sine 1 and cosine 0, sum and difference are both 2, and the corner
    // at (-2, -2) moves to (2, -2).
    if (turn) {
        x *= sprite_turns[turn].x;
        y *= sprite_turns[turn].y;
        const f32 sum = x + y, difference = x - y;
        corners[0] = {difference, -sum};
        corners[1] = {-sum, -difference};
        corners[2] = {-difference, sum};
        corners[3] = {sum, difference};
    }
    const Vec2 &begin = sprite.texture_begin, &end = sprite.texture_end;
    const Vec2 texture[corner_count] = {begin, {begin.x, end.y}, end, {end.x, begin.y}};
    for (u32 i = 0; i < corner_count; ++i) {
        vertices[i] = {{centre.x + corners[i].x, centre.y + corners[i].y, centre.z}, sprite.colour, texture[i]};
    }
}

bool must_wait = false;  // the buffers have changed since the last lock

/// Returns where the next sprite's vertices go. The other buffer is waited for: in a frame with more sprites than fit
/// into one, it still holds some that are not drawn.
SpriteVertex* lock_buffer() {
    // The first lock after a swap uses the flag up. Later ones only append behind vertices that
    // may still be being drawn, as hle::lock_no_overwrite promises.
    const u32 flags = std::exchange(must_wait, false) ? 0 : hle::lock_without_flush | hle::lock_no_overwrite;
    return hle::d3d_vertex_buffer_lock(*sprite_buffer, flags).as<SpriteVertex>().get() +
           corner_count * *batched_sprite_count;
}

constexpr Ptr<u32> sprite_run_begin{0x35CE08};  // first sprite that is not drawn yet

void draw_pending() {
    // The run's start is not moved on here: sprite_batch_draw sets it anew, and sprite_batch_swap
    // clears it. With a start of 10 and a count of 25, 60 vertices are drawn from vertex 40 on.
    if (const u32 count = *batched_sprite_count - *sprite_run_begin) {
        constexpr u32 quads = 8;
        render_bind_vertices(*sprite_buffer, sizeof(SpriteVertex), vertex_format);
        hle::d3d_draw_vertices(quads, corner_count * *sprite_run_begin, corner_count * count);
    }
}

}  // namespace

GUEST_FUNCTION(sub_00166910, sprite_batch_draw);
void sprite_batch_draw(Ptr<BufferRecord> list, Ptr<void> elements, u32 flags, u32 stride) {
    if (!list || list->count == 0 || !elements || !*sprite_buffer) {
        return;
    }
    const TitleLockScope lock(render_lock);
    // Transforms already in force stay; otherwise all four stages get plain coordinates, scaled
    // where a stage counts in texels.
    if (!*transforms_in_force) {
        texcoord_layers_apply(0, nullptr);
    }
    static std::vector<VisibleSprite>& visible = *new std::vector<VisibleSprite>;  // guarded by the render lock
    find_visible(visible, list->count, elements.as<u8>(), flags, stride);
    const bool is_prepared = flags & SpriteFlag::prepared;
    // sprite_batch_begin enters the render lock once more, besides the scope's hold, and the end
    // of this method leaves it. With SpriteFlag::prepared, lock and transforms are the caller's to
    // put back.
    if (!is_prepared) {
        sprite_batch_begin();
    }

    *sprite_run_begin = *batched_sprite_count;
    SpriteVertex* vertices = lock_buffer();
    for (const VisibleSprite& seen : visible) {
        // With 5990 sprites batched and 25 visible, 10 fill the buffer and are drawn, then 15 go
        // to the start of the other one.
        if (*batched_sprite_count == sprite_limit) {
            draw_pending();
            sprite_batch_swap();
            vertices = lock_buffer();
        }
        const auto& sprite = *guest::host<const Sprite>(elements.address + seen.index * stride);
        const u32 turn = flags & SpriteFlag::turned ? seen.index : sprite.turn;
        // An index may lie beyond the table, so the remainder wraps it: sprite 33 gets step 1.
        write(vertices, sprite, seen.centre, turn % sprite_turns.size());
        vertices += corner_count;
        ++*batched_sprite_count;
    }
    draw_pending();
    // A buffer that ends up exactly full is changed at once, so the next lock does not begin
    // behind its last vertex.
    if (*batched_sprite_count == sprite_limit) {
        sprite_batch_swap();
    }

    if (!is_prepared) {
        hle::d3d_set_transform(hle::transform_world, *world_transform);
        hle::d3d_set_transform(hle::transform_view, *view_transform);
        title_lock_leave(render_lock);
    }
}

GUEST_FUNCTION(sub_00167340, sprite_batch_draw_standard);
void sprite_batch_draw_standard(Ptr<BufferRecord> list, Ptr<void> elements, u32 flags) {
    sprite_batch_draw(list, elements, flags, sizeof(Sprite));
}

// The vertices are already in the camera's space, so any other transform would move them twice.
// The render lock is still held on return.
GUEST_FUNCTION(sub_00166870, sprite_batch_begin);
void sprite_batch_begin() {
    title_lock_enter(render_lock);
    hle::d3d_set_transform(hle::transform_world, identity);
    hle::d3d_set_transform(hle::transform_view, identity);
    render_enable_lighting(false);
    render_enable_fog(false);
}

constexpr Ptr<u32> sprite_buffer_is_new{0x35CE04};  // set at each change of buffers
constexpr Ptr<Ptr<hle::GraphicsResource>> second_sprite_buffer{0x369618};
constexpr Ptr<Ptr<hle::GraphicsResource>> first_sprite_buffer{0x35CE00};

// Both counters go back to 0, so sprites still pending must be drawn before.
GUEST_FUNCTION(sub_001668E0, sprite_batch_swap);
void sprite_batch_swap() {
    *batched_sprite_count = *sprite_run_begin = 0;
    *sprite_buffer_is_new = must_wait = true;
    *sprite_buffer = *sprite_buffer == *second_sprite_buffer ? *first_sprite_buffer : *second_sprite_buffer;
}

constexpr Ptr<s32> sprite_buffer_users{0x369620};

GUEST_FUNCTION(sub_00166760, sprite_batch_acquire);
void sprite_batch_acquire() {
    if (*sprite_buffer_users == 0) {
        constexpr u32 buffer_size = sprite_limit * corner_count * sizeof(SpriteVertex);
        *first_sprite_buffer = hle::d3d_vertex_buffer_create(buffer_size);
        *second_sprite_buffer = hle::d3d_vertex_buffer_create(buffer_size);
        *sprite_buffer = *first_sprite_buffer;
        *sprite_run_begin = *batched_sprite_count = 0;
    }
    ++*sprite_buffer_users;
}

GUEST_FUNCTION(sub_001667E0, sprite_batch_release);
void sprite_batch_release() {
    // A release without an acquire changes nothing. After the last one sprite_buffer is null,
    // which makes sprite_batch_draw return at once.
    if (*sprite_buffer_users > 0 && --*sprite_buffer_users == 0) {
        hle::d3d_resource_release(std::exchange(*first_sprite_buffer, nullptr));
        hle::d3d_resource_release(std::exchange(*second_sprite_buffer, nullptr));
        *sprite_buffer = nullptr;
    }
}

GUEST_FUNCTION(sub_00166820, buffer_record_create);
Ptr<BufferRecord> buffer_record_create(u32 count) {
    const Ptr<BufferRecord> record = heap_new<BufferRecord>();
    if (record) {
        record->count = count;
    }
    return record;
}

GUEST_FUNCTION(sub_00166840, buffer_record_destroy);
void buffer_record_destroy(Ptr<BufferRecord> record) {
    if (record) {
        heap_free(record->contents);
        heap_free(record);
    }
}

bool Sprite::is_free() const {
    constexpr Number minus_least_width{0x20A048, -0.0001};
    constexpr Number least_width{0x1FAB18, 0.0001};
    return half_width < least_width && half_width > minus_least_width;
}

void Sprite::set_size(f64 half) {
    half_width = half_height = half;
}

/// A colour byte; unlike those of other vertices it is not rounded, but cut off.
static u32 colour_byte(f64 channel) {
    // A channel of 0.5 gives 127.5 and so 127.
    return static_cast<u32>(static_cast<f32>(std::clamp(channel, 0.0, 1.0) * 255));
}

void Sprite::set_colour(f64 red, f64 green, f64 blue, f64 alpha) {
    colour = colour_byte(alpha) << 24 | colour_byte(red) << 16 | colour_byte(green) << 8 | colour_byte(blue);
}

// The factor is applied before each channel is clamped: 0.7 at strength 2 ends at 1, not 1.4.
void Sprite::set_colour(const Vec4& full, f64 strength) {
    set_colour(full.x * strength, full.y * strength, full.z * strength, full.w * strength);
}

void Sprite::set_alpha(f64 alpha) {
    colour = colour_byte(alpha) << 24 | (colour & 0xFFFFFF);
}

}  // namespace title
