// See-through things must be drawn after what lies behind them, so they wait in a list until the rest is there.
#include "title/scene/scene_draw_list.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <numeric>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_transform.h"
#include "title/maths/matrix.h"
#include "title/scene/scene_frame.h"
#include "title/system/frame_clock.h"
#include "title/system/heap.h"

namespace title {

// Queues see-through objects with their world matrix and depth, then sorts and draws them in one
// go, and also supplies the blended matrices and the box test that drawing needs. Records fill a
// fixed array in the order they are added and are chained by pointers, so sorting relinks them
// without moving them. The array must be allocated once before use; after that each frame runs
// from begin through adding and flushing to end. The mirror flag is global state that is saved
// with each record and restored after the flush.
static constexpr u32 draw_counter_count = 14;

constexpr Ptr<u32> draw_record_capacity{0x36EB44};

GUEST_FUNCTION(sub_00177A60, draw_list_allocate);
void draw_list_allocate(u32 capacity) {
    *draw_records = heap_new<DrawRecord>(capacity);
    *draw_record_capacity = *draw_records ? capacity : 0;
}

GUEST_FUNCTION(sub_00177C70, draw_list_frame_begin);
void draw_list_frame_begin(const Vec4* clear_colour, Ptr<TextureRecord> target) {
    render_frame_begin(clear_colour, target);
    *draw_record_count = 0;
    *scene_is_mirrored = 0;
}

GUEST_FUNCTION(sub_00177C90, draw_list_frame_end);
void draw_list_frame_end() {
    render_frame_end();
    std::fill_n(drawn_triangle_count.get(), draw_counter_count, 0);
}

GUEST_FUNCTION(sub_00177D80, draw_list_add);
u32 draw_list_add(Ptr<SceneFrame> object, const Mat4& world) {
    if (*draw_record_count >= *draw_record_capacity) {
        return *draw_record_count;
    }
    const Ptr<DrawRecord> record = *draw_records + *draw_record_count;
    record->object = object;
    record->world = world;
    // Only the centre counts: it goes from the object's space to the world and from there into the
    // camera's space.
    record->depth = untransform(transform(object->centre.xyz(), world), *scene_camera_world).z;
    record->is_mirrored = *scene_is_mirrored;
    // The chain follows the array for now; the last record points past the end until
    // draw_list_flush closes it.
    record->next = record + 1;
    return ++*draw_record_count;
}

GUEST_FUNCTION(sub_00177BD0, draw_list_flush);
void draw_list_flush() {
    if (*draw_record_count == 0) {
        return;
    }
    const u32 was_mirrored = *scene_is_mirrored;
    (*draw_records)[*draw_record_count - 1].next = nullptr;
    for (Ptr<DrawRecord> record = draw_list_sort(*draw_records); record; record = record->next) {
        // A type may have no draw callback, as the portal type has none.
        if (const auto draw = node_types[record->object->type].draw.as<NodeDraw>()) {
            *scene_is_mirrored = record->is_mirrored;
            // The true tells the callback that it is called from the list. A record added at this
            // point would lie outside the sorted chain and be lost when the count is cleared.
            draw(record->object, record->world, true);
        }
    }
    *scene_is_mirrored = was_mirrored;
    *draw_record_count = 0;
}

/// Sorts the chain by one byte of the depth.
static Ptr<DrawRecord> sort_by_byte(Ptr<DrawRecord> first, u32 shift) {
    struct {
        Ptr<DrawRecord> first, last;
    } buckets[256]{};
    for (Ptr<DrawRecord> record = first; record; record = record->next) {
        // The bits of floats that are not negative sort like the numbers themselves: 1.0 is
        // 0x3F800000 and 2.0 is 0x40000000. Negative depths have the top bit set and so come out
        // as the largest.
        auto& bucket = buckets[std::bit_cast<u32>(record->depth) >> shift & 0xFF];
        (bucket.last ? bucket.last->next : bucket.first) = record;
        bucket.last = record;
    }
    Ptr<DrawRecord> sorted;
    // Each filled bucket is put before the lower ones, so the highest byte ends up first. Setting
    // the next of its last record also replaces the old chaining.
    for (const auto& bucket : buckets) {
        if (bucket.last) {
            bucket.last->next = sorted;
            sorted = bucket.first;
        }
    }
    return sorted;
}

GUEST_FUNCTION(sub_00182BD0, draw_list_sort);
Ptr<DrawRecord> draw_list_sort(Ptr<DrawRecord> first) {
    // Goes from the lowest byte to the highest. Each pass keeps the order of equal bytes, so the
    // work of earlier passes survives: 1.5 (0x3FC00000) and 1.0 (0x3F800000) are parted in the
    // third pass and stay so in the fourth.
    for (u32 shift = 0; shift < 32; shift += 8) {
        first = sort_by_byte(first, shift);
    }
    return first;
}

GUEST_FUNCTION(sub_00177CE0, scene_frame_interpolated_matrix);
void scene_frame_interpolated_matrix(Ptr<SceneFrame> frame, Mat4& out) {
    scene_frame_sync(frame);
    if (frame->stamp == *frame_stamp && !scene_frame_has_jumped(*frame)) {
        // At a fraction of 0.25 this is three quarters of the previous place and one quarter of
        // the new one. Jumps are left out because a blend of opposed axes would shrink towards
        // nothing.
        mat4_weighted_sum(out, frame->previous_world(), 1 - *frame_fraction, frame->world(), *frame_fraction);
    } else {
        out = frame->world();
    }
    if (*scene_is_mirrored) {
        out = out * *mirror_matrix;
    }
}

GUEST_FUNCTION(sub_00177A90, draw_list_box_visible);
bool draw_list_box_visible(Ptr<SceneFrame> object, const Mat4& world, u32 group_count, Ptr<u32> plane_counts,
                           Ptr<Vec4> planes) {
    // Leads from the camera's space through the world into the object's, where the box is parallel
    // to the axes and each plane can be tested with its half extents alone.
    const Mat4 from_camera = *scene_camera_world * rigid_inverse(world);
    const Vec3& half = object->half_extents.xyz();
    const u32* const counts = plane_counts.get();
    const u32 plane_count = std::accumulate(counts, counts + group_count, 0u);
    return std::none_of(planes.get(), (planes + plane_count).get(), [&](const Vec4& plane) {
        const Vec3 normal = rotate(plane.xyz(), from_camera);
        // Moving the origin changes the offset: a point has the same distance from the plane in
        // both spaces.
        const f32 distance = plane.w - static_cast<f32>(dot(from_camera.translation(), normal));
        const f32 reach = half.y * std::fabs(normal.y) + half.x * std::fabs(normal.x) + half.z * std::fabs(normal.z);
        // The box is out when even its nearest corner is beyond the plane: a reach of 2 with the
        // centre 3 beyond gives -1. Touching counts as visible, and so does a box tested against
        // no planes.
        return reach - (distance + static_cast<f32>(dot(object->centre.xyz(), normal))) < 0;
    });
}

}  // namespace title
