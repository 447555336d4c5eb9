// Objects that lay a texture on the surfaces around them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"
#include "title/system/released.h"

namespace title {

/// Scene frame that draws a texture on the surfaces around an object.
struct GroundShade : SceneFrame {
    f32 built_x;  // where it stood when its geometry was built; 10000 or so: never
    f32 built_z;
    u16 element_counts[2];  // of both arrays
    Ptr<void> elements[2];  // owned; null: none
    Vec3 world_centre;      // of its bounds, in the world
    u8 unknown_256[12];
    Ptr<RoomRecord> room;  // set whenever it is queued
};
static_assert(sizeof(GroundShade) == 272);

/// Creates a ground shade without geometry; this also empties the draw queue and the room list.
Ptr<GroundShade> ground_shade_create(Ptr<char> name);

/// Destroy callback of the node type: frees the object's geometry.
void ground_shade_destroy(Ptr<GroundShade> object);

/// Draw callback of the node type: queues the object for this frame's draw pass.
void ground_shade_queue(Ptr<GroundShade> object, const Mat4& matrix, bool deferred);

/// Adds the models of a frame tree that lie near a point, height aside, and have a part that is not see-through. The
/// array must have room for them all. Returns the new count.
u32 ground_shade_gather_models(Ptr<SceneFrame> frame, Ptr<Ptr<ModelInstance>> models, u32 count, const Vec3& point,
                               f32 extra);

/// Rebuilds the geometry of queued objects that have moved, draws them all and empties the queue.
inline constexpr Original<void()> ground_shade_draw_all{0x000E5750};

/// Makes an object's geometry from the surfaces around it.
inline constexpr Original<void(Ptr<GroundShade> object)> ground_shade_geometry_build{0x000E5980};

/// Draws the geometry of one object.
inline constexpr Original<void(Ptr<GroundShade> object)> ground_shade_draw{0x000E5C80};

/// Notes a room just switched on, whose ground shades must be rebuilt once it is loaded.
void ground_shade_add_room(Ptr<RoomRecord> room);

/// Frees the geometry of all ground shades in a frame tree.
void ground_shade_reset_tree(Ptr<SceneFrame> frame);

/// Returns the first ground shade in a frame tree, or 0.
Ptr<GroundShade> ground_shade_find(Ptr<SceneFrame> frame);

/// Frees the geometry of all ground shades of a room.
void ground_shade_reset_room(Ptr<RoomRecord> room);

/// First user: registers the node type and loads the texture.
void ground_shade_init();

/// Last user: releases the texture and the node type.
void ground_shade_shutdown();

/// Releases the ground shades that hang under an object's frame.
void ground_shade_detach(Ptr<NamedObject> object);
void ground_shade_detach_entry(Ptr<NamedObject> object);

/// Creates a ground shade for an object whose class asks for one, and hangs it under its frame. Only the image knows
/// the class.
inline constexpr Original<void(Ptr<NamedObject> object)> ground_shade_attach{0x0013B990};

/// Rooms just switched on, whose objects are built anew.
inline constexpr Array<Ptr<RoomRecord>, 100> ground_shade_rooms{held<0x3471A8>};

inline constexpr Ptr<u32> ground_shade_node_type{0x347338};
inline constexpr Ptr<Ptr<ResourceRecord>> ground_shade_texture{0x3477F0};
inline constexpr Ptr<s32> ground_shade_queue_count{0x3477F4};
inline constexpr Ptr<u32> ground_shade_room_count{0x3477F8};

}  // namespace title
