// Collects see-through objects during a frame, draws them from back to front at its end and brackets each rendered
// frame.
#pragma once

#include "guest/guest.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_transform.h"
#include "title/records.h"

namespace title {

/// Entry of the sorted list of see-through objects.
struct DrawRecord {
    f32 depth;  // of the object's centre in the camera's space; sorted as an unsigned number
    Ptr<DrawRecord> next;
    Ptr<SceneFrame> object;
    u8 unknown_12[4];
    Mat4 world;
    u32 is_mirrored;  // what the global of that name was when the record was added
    u8 unknown_84[12];
};
static_assert(sizeof(DrawRecord) == 96);

// The fourteen words from drawn_triangle_count (primitive_batch.h) on are cleared at the end of each frame.
inline constexpr Ptr<u32> drawn_node_count{0x36EAA8};   // frames that were not hidden, in this frame
inline constexpr Ptr<u32> drawn_model_count{0x36EAAC};  // in this frame
inline constexpr Ptr<u32> hidden_node_count{0x36EAB0};  // in this frame
inline constexpr Ptr<u32> culled_node_count{0x36EAB4};  // frames out of view, in this frame
inline constexpr Ptr<u32> draw_record_count{0x36EAF0};

/// The place of scene_camera; not to be taken for the renderer's view matrix.
inline constexpr Ptr<Mat4> scene_camera_world{0x36EB00};

inline constexpr Ptr<u32> draw_record_capacity{0x36EB44};
inline constexpr Ptr<Ptr<DrawRecord>> draw_records{0x36EB48};  // see-through things of this frame

/// Applied behind every world matrix while is_mirrored is set.
inline constexpr Ptr<Mat4> mirror_matrix{0x36EB50};

/// Allocates the array of deferred draw records at start-up and notes its capacity.
inline constexpr Original<void(u32 capacity)> draw_list_allocate{0x00177A60};

/// Tests an object's bounding box against clipping planes; returns false when any plane rejects it.
inline constexpr Original<bool(Ptr<SceneFrame> object, const Mat4& world, u32 group_count, Ptr<u32> plane_counts,
                               Ptr<Vec4> planes)>
    draw_list_box_visible{0x00177A90};

/// Sorts the deferred objects back to front, draws each through its node type and empties the list.
inline constexpr Original<void()> draw_list_flush{0x00177BD0};

/// Begins a rendered frame on the screen or a texture, with a clear colour or none, and empties the draw list.
inline constexpr Original<void(const Vec4* clear_colour, Ptr<TextureRecord> target)> draw_list_frame_begin{0x00177C70};

/// Ends and presents a rendered frame and clears the draw counters.
inline constexpr Original<void()> draw_list_frame_end{0x00177C90};

/// Gives a frame's world matrix blended between the last two ticks for smooth drawing.
inline constexpr Original<void(Ptr<SceneFrame> frame, Mat4& out)> scene_frame_interpolated_matrix{0x00177CE0};

/// Defers an object to the sorted pass with a copy of its matrix and returns the new count; a full list drops it.
inline constexpr Original<u32(Ptr<SceneFrame> object, const Mat4& world)> draw_list_add{0x00177D80};

/// Relinks a chain of records in falling order of their keys and returns the first.
inline constexpr Original<Ptr<DrawRecord>(Ptr<DrawRecord> first)> draw_list_sort{0x00182BD0};

}  // namespace title
