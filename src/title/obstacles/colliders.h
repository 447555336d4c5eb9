// Gathers what can be run into near a point, and finds where lines and bodies meet it.
#pragma once

#include "guest/guest.h"
#include "title/collision/collision_query.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

// Flags of triangles.

constexpr u32 passable_surface = 0x100;   // takes no room from bodies; the hero walks on it however steep it is
constexpr u32 forbidden_surface = 0x400;  // the hero does not go there on his own

/// Body that is tested against the colliders near it.
struct BodyMoveRecord {
    Ptr<ActorRecord> mover;  // may be null
    Ptr<Mat4> placement;     // of the body, moved in place
    Vec3 half_extents;
    Ptr<const GatherBuffer> colliders;
    /// Result: how far the body was moved; 0 when it still overlaps something.
    Vec3 shift;
    u32 pass_limit;                                        // 1: only tests whether the body fits
    f32 steepest_ground;                                   // radians; 0: none
    Callback<bool(Ptr<ContactNotice> notice)> on_contact;  // may be null
    u8 unknown_48[4];
    Ptr<CollisionHit> triangle;  // gets the last triangle touched; may be null
    u32 excluded_surfaces;       // 0x100 or 0x500: handed to the collision query
    u32 surfaces_without_cone;   // mask of surface flags
    u8 unknown_64[8];
};
static_assert(sizeof(BodyMoveRecord) == 72);

/// Entry of the per-frame lists of colliders.
struct ColliderEntry {
    Ptr<NamedObject> object;
    u32 kind;  // always 1
    // The rest is only set in character_colliders.
    Vec3 body_centre;  // in the world
    f32 body_radius;   // length of the half sizes of its body
    Vec3 centre;       // of its box, in the world
    f32 radius;        // length of the half sizes of its box
};
static_assert(sizeof(ColliderEntry) == 40);

/// Who moves and what he touches, as contact callbacks get it.
struct ContactNotice {
    Ptr<ActorRecord> mover;
    Ptr<GatherEntry> touched;  // without an owner for plain geometry
};
static_assert(sizeof(ContactNotice) == 8);

/// Thing near a point: frame, collider and owner.
struct GatherEntry {
    enum Kind : u32 {
        passable_object = 0,
        solid_object = 1,
        room_part = 9,
    };

    Kind kind;
    Ptr<SceneFrame> frame;   // with the shape; null for a plain box
    Ptr<NamedObject> owner;  // null for parts of a room
};
static_assert(sizeof(GatherEntry) == 12);

/// Up to 750 things near a point that can be run into.
struct GatherBuffer {
    GatherEntry entries[750];
    u8 unknown_9000[12];
    u32 count;
};
static_assert(sizeof(GatherBuffer) == 9016);

/// What a line has hit: collider, object, triangle and place.
struct SegmentHit {
    Ptr<NamedObject> object;  // owner of the collider; may be null
    Ptr<SceneFrame> frame;    // null for a plain box
    CollisionHit triangle;
    Vec3 point;
};
static_assert(sizeof(SegmentHit) == 84);

/// Line that is tested against the gathered colliders.
struct SegmentQuery {
    Vec4 start;
    Vec4 end;
    Ptr<const GatherBuffer> colliders;
    u8 unknown_36[4];
    Vec3 direction;         // against which surfaces are measured
    f32 angle;              // radians from the direction within which surfaces count; 0: all count
    u32 excluded_surfaces;  // mask of surface flags that the line passes through
};
static_assert(sizeof(SegmentQuery) == 60);

/// Enters the collidable objects of one room list in the frame's collider lists.
void collider_list_add_objects(Ptr<ListHead> objects);

/// Makes the three collider lists of this frame anew from the rooms around the hero.
void collider_list_rebuild_all();

/// Adds the triangles of all gathered models near a box to the open query, and writes a running count for each model at
/// the cursor, if there is one, which moves on.
void collider_gather_collect_triangles(const Mat4& placement, const Vec3& extents, const GatherBuffer& buffer,
                                       Ptr<u16>* cursor);

/// Adds the model instances of one room that reach into a sphere.
void collider_gather_room_models(Ptr<RoomRecord> room, const Vec3& point, f32 radius, GatherBuffer& buffer, u32& count);

/// Gathers the model instances near a point from a room and its direct neighbours and returns their number.
u32 collider_gather_models(const Vec3& point, f32 radius, GatherBuffer& buffer, Ptr<RoomRecord> room);

/// Adds the models of an object's frame tree that reach into a sphere, children first.
void collider_gather_frame_tree(const Vec3& point, f32 radius, Ptr<SceneFrame> frame, Ptr<NamedObject> object,
                                GatherEntry::Kind kind, GatherBuffer& buffer, u32& count);

/// Gathers all colliders near a point, except one object, and returns their number.
u32 collider_gather(const Vec3& point, f32 radius, GatherBuffer& buffer, Ptr<NamedObject> excluded);

/// Gathers the colliders near a point as seen from a given room, without list B.
u32 collider_gather_in_room(Ptr<RoomRecord> room, const Vec3& point, f32 radius, GatherBuffer& buffer,
                            Ptr<NamedObject> excluded);

/// Pushes a body out of the gathered colliders in up to the given number of passes; true when it is free.
inline constexpr Original<bool(BodyMoveRecord& record)> collider_body_resolve{0x000D9DD0};

/// Tests a segment against the gathered colliders and fills the hit record.
inline constexpr Original<bool(const Vec3& from, const Vec3& to, GatherBuffer& buffer, SegmentHit& hit, u8 flag)>
    collider_segment_test{0x000DA940};

/// Finds the nearest gathered surface that a segment meets, if wished only surfaces facing one way.
inline constexpr Original<bool(const SegmentQuery& query, SegmentHit& hit)> collider_segment_query{0x000DACA0};

/// What a straight line through the world hits first among the colliders.
bool line_hits(const Vec3& from, const Vec3& to, const GatherBuffer& colliders, SegmentHit& hit);

inline constexpr Array<ColliderEntry, 150> character_colliders{held<0x340418>};  // with their places in the world
inline constexpr Ptr<u32> object_collider_count{0x341B8C};
inline constexpr Ptr<u32> character_collider_count{0x341B90};
inline constexpr Array<ColliderEntry, 50> object_colliders{held<0x342368>};  // whose frames carry the shape

}  // namespace title
