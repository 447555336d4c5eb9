// Collects see-through objects during a frame, draws them from back to front at its end and brackets each rendered
// frame.
#pragma once

#include "guest/guest.h"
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

/// Makes room for so many records; run at start-up.
void draw_list_allocate(u32 capacity);

/// Begins and ends a frame on the screen, or on a texture. Without a colour the picture is not cleared.
void draw_list_frame_begin(const Vec4* clear_colour, Ptr<TextureRecord> target);
void draw_list_frame_end();

/// Lets a see-through object be drawn when the list is flushed, and returns the number of records. A full list drops
/// it.
u32 draw_list_add(Ptr<SceneFrame> object, const Mat4& world);

/// Draws the objects of the list, from the farthest to the nearest, and empties it.
void draw_list_flush();

/// Sorts a chain of records by falling depth, and returns its first. Those of equal depth keep their order.
Ptr<DrawRecord> draw_list_sort(Ptr<DrawRecord> first);

/// The frame's place at this moment, between that of the last tick and that of this one.
void scene_frame_interpolated_matrix(Ptr<SceneFrame> frame, Mat4& out);

/// Whether an object's bounding box lies, at least in part, on the inner side of all planes. Planes look outwards and
/// are in the camera's space. They come in groups, which make no difference here.
bool draw_list_box_visible(Ptr<SceneFrame> object, const Mat4& world, u32 group_count, Ptr<u32> plane_counts,
                           Ptr<Vec4> planes);

// The fourteen words from drawn_triangle_count (primitive_batch.h) on are cleared at the end of each frame.
inline constexpr Ptr<u32> drawn_model_count{0x36EAAC};  // in this frame
inline constexpr Ptr<u32> culled_node_count{0x36EAB4};  // frames out of view, in this frame
inline constexpr Ptr<u32> draw_record_count{0x36EAF0};

/// The place of scene_camera; not to be taken for the renderer's view matrix.
inline constexpr Ptr<Mat4> scene_camera_world{0x36EB00};

inline constexpr Ptr<Ptr<DrawRecord>> draw_records{0x36EB48};  // see-through things of this frame

/// Applied behind every world matrix while is_mirrored is set.
inline constexpr Ptr<Mat4> mirror_matrix{0x36EB50};

}  // namespace title
