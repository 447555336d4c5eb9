// Which colliders lie near a point, and where lines and bodies meet them.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/obstacles/colliders.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/collision/collision_push_out.h"
#include "title/collision/collision_query.h"
#include "title/collision/collision_shape.h"
#include "title/hero/animations.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/matrix.h"
#include "title/models/model_collision_query.h"
#include "title/models/model_instance.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/rooms/room_table.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/list_records.h"

namespace title {

namespace {

// What comes after the 750th entry is dropped without notice. Room parts are gathered first, then
// objects, then characters, so in a crowded place the later kinds are the ones that are lost.
constexpr u32 gather_limit = 750;

/// The room and its neighbours, up to the first one that is more than a link away.
std::span<RoomNeighbour> near_rooms(RoomRecord& room) {
    // Relies on the neighbours being sorted by depth: with depths 0, 1, 1, 2, 1 the first three
    // are returned and the last is missed. The span looks into the room's own array and copies
    // nothing.
    const std::span all(room.neighbours, room.neighbour_count);
    return all.first(std::ranges::find_if(all, [](const RoomNeighbour& each) { return each.depth > 1; }) - all.begin());
}

void add(GatherBuffer& buffer, u32& count, const GatherEntry& entry) {
    if (count < gather_limit) {
        buffer.entries[count++] = entry;
    }
}

// Compares squares to save the root: a reach of 5 takes a distance of 4, as 16 is below 25. At a
// distance of exactly the reach the two only touch and do not count as near.
bool is_near(const Vec3& point, const Vec3& centre, f32 reach) {
    return distance_squared(point, centre) < reach * reach;
}

// No distance is tested for the object as a whole; that is done for each model in its tree. A null
// `excluded` leaves nobody out.
void gather_objects(const Vec3& point, f32 radius, GatherBuffer& buffer, u32& count, Ptr<NamedObject> excluded) {
    for (const ColliderEntry& entry : object_colliders.first(*object_collider_count)) {
        if (entry.object != excluded) {
            collider_gather_frame_tree(point, radius, entry.object->frame, entry.object, GatherEntry::solid_object,
                                       buffer, count);
        }
    }
}

}  // namespace

constexpr Array<ColliderEntry, 50> passable_colliders{held<0x341B98>};  // only the first one is gathered
constexpr Ptr<u32> passable_collider_count{0x341B88};

// collider_list_rebuild_all must have filled the lists for the current room. The steps share a
// running count, which goes into buffer.count at the end, and collider_gather_models has to come
// first because it starts to write at entry 0.
GUEST_FUNCTION(sub_000D9A00, collider_gather);
u32 collider_gather(const Vec3& point, f32 radius, GatherBuffer& buffer, Ptr<NamedObject> excluded) {
    buffer.count = 0;
    u32 count = collider_gather_models(point, radius, buffer, *current_room);
    gather_objects(point, radius, buffer, count, excluded);
    for (const ColliderEntry& entry : character_colliders.first(*character_collider_count)) {
        // Here the sphere round the character's volume counts, whereas collider_gather_in_room
        // takes the one round the half extents of the object.
        if (entry.object != excluded && is_near(point, entry.body_centre, radius + entry.body_radius)) {
            add(buffer, count, {GatherEntry::Kind(entry.kind), nullptr, entry.object});
        }
    }
    for (const ColliderEntry& entry : passable_colliders.first(*passable_collider_count)) {
        if (entry.object != excluded) {
            // Added without a test of distance, however far away it is.
            add(buffer, count, {GatherEntry::passable_object, nullptr, entry.object});
            break;
        }
    }
    return buffer.count = count;
}

// Only the models come from the given room and its neighbours. Objects and characters still come
// from the lists that were built round the current room, and passable objects are left out.
GUEST_FUNCTION(sub_000D9B70, collider_gather_in_room);
u32 collider_gather_in_room(Ptr<RoomRecord> room, const Vec3& point, f32 radius, GatherBuffer& buffer,
                            Ptr<NamedObject> excluded) {
    buffer.count = 0;
    u32 count = collider_gather_models(point, radius, buffer, room);
    gather_objects(point, radius, buffer, count, excluded);
    for (const ColliderEntry& entry : character_colliders.first(*character_collider_count)) {
        if (entry.object != excluded && is_near(point, entry.centre, radius + entry.radius)) {
            add(buffer, count, {GatherEntry::Kind(entry.kind), nullptr, entry.object});
        }
    }
    return buffer.count = count;
}

GUEST_FUNCTION(sub_000D98B0, collider_gather_models);
// Without a room nothing is gathered and the result is 0. The count starts at 0 here, so earlier
// entries in the buffer are overwritten.
u32 collider_gather_models(const Vec3& point, f32 radius, GatherBuffer& buffer, Ptr<RoomRecord> room) {
    u32 count = 0;
    if (room) {
        for (const RoomNeighbour& neighbour : near_rooms(*room)) {
            collider_gather_room_models(neighbour.room, point, radius, buffer, count);
        }
    }
    return count;
}

GUEST_FUNCTION(sub_000D97F0, collider_gather_room_models);
void collider_gather_room_models(Ptr<RoomRecord> room, const Vec3& point, f32 radius, GatherBuffer& buffer,
                                 u32& count) {
    for (const RoomInstance& instance : items(room->instances, room->instance_count)) {
        // The frame is tested first because an instance may have none, and the hidden flag is read
        // from it. The null owner and the frame in the entry make later queries test its triangles
        // and not a body.
        if (instance.frame && is_near(point, instance.world_centre, radius + instance.radius) &&
            !instance.frame->is(SceneFrame::hidden)) {
            add(buffer, count, {GatherEntry::room_part, instance.frame, nullptr});
        }
    }
}

// A hidden frame cuts off everything below it. Children are entered before their parent, and each
// model gets an entry of its own, so one object may fill several. The centre is taken into the
// world but the radius is added as it is.
GUEST_FUNCTION(sub_000D9910, collider_gather_frame_tree);
void collider_gather_frame_tree(const Vec3& point, f32 radius, Ptr<SceneFrame> frame, Ptr<NamedObject> object,
                                GatherEntry::Kind kind, GatherBuffer& buffer, u32& count) {
    if (frame->is(SceneFrame::hidden)) {
        return;
    }
    scene_frame_for_each_child(frame, own_parts_only, [&](Ptr<SceneFrame> child) {
        collider_gather_frame_tree(point, radius, child, object, kind, buffer, count);
    });
    if (frame->type == *model_node_type &&
        is_near(point, transform(frame->centre.xyz(), scene_frame_world(frame)), radius + frame->radius)) {
        add(buffer, count, {kind, frame, object});
    }
}

// Leaves the hits in the shared list of the collision query. With a cursor it also writes the
// running total after each entry that has a frame: hits of 3, 0 and 5 in a list that was empty
// give 3, 3 and 8. Entries without a frame write nothing, so the numbers do not run parallel to
// the buffer.
GUEST_FUNCTION(sub_000D9770, collider_gather_collect_triangles);
void collider_gather_collect_triangles(const Mat4& placement, const Vec3& extents, const GatherBuffer& buffer,
                                       Ptr<u16>* cursor) {
    for (const GatherEntry& entry : std::span(buffer.entries, buffer.count)) {
        if (!entry.frame) {
            continue;
        }
        model_collision_query_box(entry.frame.as<ModelInstance>(), placement, extents, scene_frame_world(entry.frame));
        if (cursor) {
            *(*cursor)++ = static_cast<u16>(*collision_hit_count);
        }
    }
}

GUEST_FUNCTION(sub_000D9430, collider_list_rebuild_all);
// The counts are cleared before the room is tested, so that without a current room the lists are
// empty and not those of the last one. The spheres of characters are as of this call: they do not
// follow somebody who moves later.
void collider_list_rebuild_all() {
    *object_collider_count = *passable_collider_count = *character_collider_count = 0;
    if (!*current_room) {
        return;
    }
    for (const RoomNeighbour& neighbour : near_rooms(**current_room)) {
        RoomRecord& room = *neighbour.room;
        for (ListHead* objects : {&room.updated_objects, &room.idle_objects, &room.class_4_objects}) {
            collider_list_add_objects(Ptr<ListHead>::of(*objects));
        }
    }
}

namespace {

/// Of the five values from 1 on some mean the same: those for which the game jumps to the same place in its code.
constexpr Array<const u32, 5> places_of_shown{0xD9418};

// Both values must be 1 to 5, as each is used as an index after taking off one;
// collider_list_add_objects sorts out 0 and larger values before it calls this.
bool means(u8 shown, u8 wanted) {
    return places_of_shown[shown - 1] == places_of_shown[wanted - 1];
}

// An entry that finds the list full is dropped. The capacity is given by hand and must not exceed
// the size of the array behind `list`.
template <u32 capacity>
void append(Ptr<ColliderEntry> list, Ptr<u32> count, const ColliderEntry& entry) {
    if (*count < capacity) {
        list[(*count)++] = entry;
    }
}

}  // namespace

GUEST_FUNCTION(sub_000D9290, collider_list_add_objects);
void collider_list_add_objects(Ptr<ListHead> objects) {
    for (const Ptr<NamedObject> object : records<NamedObject>(*objects)) {
        const u8 shown = object->shown;
        // Masking both flags and comparing with `placed` tests two things at once: the object has
        // to be placed and must not be switched off.
        if ((object->flags & (NamedObject::placed | NamedObject::switched_off)) != NamedObject::placed ||
            shown == ShownAs::nothing || shown > places_of_shown.size()) {
            continue;
        }
        // The spheres stay empty for shapes and passable objects, whose gathering does not read
        // them.
        ColliderEntry entry{object, 1, {}, 0, {}, 0};
        if (means(shown, ShownAs::shape)) {
            append<50>(object_colliders, object_collider_count, entry);
        } else if (means(shown, ShownAs::body)) {
            const Mat4& world = scene_frame_world(object->frame);
            entry.body_centre = transform(object->volume.centre, world);
            // The radius is the diagonal of the half extents, so the sphere encloses the whole box
            // however it is turned: 3, 4 and 12 give 13.
            entry.body_radius = static_cast<f32>(length(object->volume.half_extents));
            entry.centre = transform(object->centre, world);
            entry.radius = static_cast<f32>(length(object->half_extents));
            append<150>(character_colliders, character_collider_count, entry);
        } else {
            append<50>(passable_colliders, passable_collider_count, entry);
        }
    }
}

namespace {

/// The body of an object without a shape, as a box in the world.
ColliderBox body_of(const NamedObject& object) {
    const VolumeDef& volume = object.volume;
    Mat4 box = volume_place(volume);
    // For other shapes the volume's own turn is dropped before the object's placement is applied,
    // so the box still turns with the object.
    if (volume.shape != VolumeDef::box) {
        mat4_reset_rotation(box);
    }
    return {box * scene_frame_world(object.frame), volume_half_extents(volume), {}, {}};
}

/// Lets queries pass through surfaces that face a direction of the world, for a shape that is turned.
void set_cone(const Vec3& direction, f32 angle, const Mat4& shape) {
    // The triangles are tested in the space of the shape, so the direction has to be turned into
    // it. With an angle of 0 it goes through untouched: it may be zero, as in the query that
    // line_hits makes, and could not be normalised.
    collision_query_set_cone(angle == 0 ? direction : normalised(unrotate(direction, shape)), angle);
}

/// A line that gets shorter with each hit.
struct SegmentSearch {
    // `start` stays and `end` moves to each hit, so a later entry can only be hit nearer to the
    // start. The last hit stored is therefore the nearest, whatever the order of the entries.
    Vec3 start, end;
    SegmentHit& hit;

    bool test_shape(const GatherEntry& entry, const Vec3& direction, f32 angle) {
        const Mat4& shape = scene_frame_world(entry.frame);
        // The line is brought into the space of the shape rather than every triangle into the
        // world. Only the point and the corners of a hit are taken back.
        Vec3 local_end = untransform(end, shape), point{}, normal;
        CollisionHit triangle{};
        set_cone(direction, angle, shape);
        if (!model_collision_query_nearest_hit(entry.frame.as<ModelInstance>(), untransform(start, shape), local_end,
                                               point, &normal, &triangle)) {
            return false;
        }
        for (Vec4& corner : triangle.corners) {
            corner.xyz() = transform(corner.xyz(), shape);
            corner.w = 1;
        }
        end = transform(point, shape);
        hit = {entry.owner, entry.frame, triangle, end};
        return true;
    }

    bool test_body(const GatherEntry& entry) {
        const ColliderBox body = body_of(*entry.owner);
        const Vec3 from = untransform(start, body.world);
        Vec3 point;
        if (!collision_shape_segment_hits_box(from, untransform(end, body.world), body.half_extents, &point)) {
            return false;
        }
        end = transform(point, body.world);
        // The null frame tells a hit on a body from one on a shape.
        hit = {entry.owner, nullptr, side_of(body, point), end};
        return true;
    }

    /// The side of a box on which a point lies, as a triangle that faces outwards.
    static CollisionHit side_of(const ColliderBox& box, const Vec3& point) {
        // The side is the axis on which the point lies furthest out for the size of the box. With
        // half extents 2, 1, 4 and the point 1, -1, 2 the shares are 0.5, -1 and 0.5, so it is the
        // second axis, and the sign turns it downwards.
        const f32 shares[] = {point.x / box.half_extents.x, point.y / box.half_extents.y, point.z / box.half_extents.z};
        const auto side = std::ranges::max_element(shares, {}, [](f32 share) { return std::fabs(share); }) - shares;
        const Vec3 out = box.world.axis(static_cast<int>(side)) * (shares[side] < 0 ? -1.0f : 1.0f);
        // `second` is made from `out` and `first` so that the cross product of the two edges
        // points along `out`. The triangle gives the plane and its facing; its size has nothing to
        // do with the box.
        const Vec3 first = box.world.axis((side + 1) % 3), second = cross(out, first);
        const Vec3 corner = transform(point, box.world);
        CollisionHit triangle{};
        triangle.corners[0].xyz() = corner;
        triangle.corners[1].xyz() = corner + first;
        triangle.corners[2].xyz() = corner + second;
        return triangle;
    }
};

// The excluded surfaces and the cone are shared state of the collision queries, so they are put
// back after the loop; otherwise the next query would inherit them.
bool find_hit(const SegmentQuery& query, SegmentHit& hit) {
    SegmentSearch search{query.start.xyz(), query.end.xyz(), hit};
    *query_excluded_surfaces = query.excluded_surfaces;
    bool is_hit = false;
    for (const GatherEntry& entry : std::span(query.colliders->entries, query.colliders->count)) {
        if (entry.frame) {
            // The test stands before `|| is_hit` so that it always runs. The other way round, the
            // first hit would end the search and a nearer one would be missed.
            is_hit = search.test_shape(entry, query.direction, query.angle) || is_hit;
        } else if (entry.owner && entry.kind != GatherEntry::passable_object) {
            is_hit = search.test_body(entry) || is_hit;
        }
    }
    *query_excluded_surfaces = 0;
    collision_query_set_cone({}, 0);
    // Without a hit this is the far end of the line, so `point` can be used in either case.
    hit.point = search.end;
    return is_hit;
}
GUEST_SUBSTITUTE(sub_000DACA0, find_hit);

bool test_line(const Vec3& from, const Vec3& to, GatherBuffer& buffer, SegmentHit& hit, u8) {
    SegmentQuery query{};
    query.start.xyz() = from;
    query.end.xyz() = to;
    query.colliders = Ptr<GatherBuffer>::of(buffer);
    // A separate record is used because find_hit writes the point even on a miss, and here the
    // caller's hit must stay untouched then. The last parameter is not read.
    SegmentHit found{};
    if (!find_hit(query, found)) {
        return false;
    }
    hit = found;
    return true;
}
GUEST_SUBSTITUTE(sub_000DA940, test_line);

/// The way out of several things at once.
class PushOut {
  public:
    /// `front` is where the side that he touches faces.
    void add(const Vec3& way, const Vec3& front) { pushes_.push_back({way, front}); }

    /// Of pushes that point the same way only the longest one counts.
    Vec3 sum() const {
        // Collects the furthest push each way on every axis. Pushes of 2, 3 and -1 along x give a
        // low of -1 and a high of 3, together 2: equal directions do not add up, opposite ones
        // work against each other. Without pushes the sum is zero.
        Vec3 low{}, high{};
        for (const Push& push : pushes_) {
            if (!leads_past_edge(push)) {
                low = {std::min(low.x, push.way.x), std::min(low.y, push.way.y), std::min(low.z, push.way.z)};
                high = {std::max(high.x, push.way.x), std::max(high.y, push.way.y), std::max(high.z, push.way.z)};
            }
        }
        return low + high;
    }

  private:
    struct Push {
        Vec3 way, front;
    };

    static bool leads_off_front(const Push& push) {
        // The push counts as leading off the front when it is within about 32 degrees of the
        // normal, on either side of the surface. `front` has to be of length 1 for this.
        constexpr f64 cosine = 0.85;
        return std::fabs(dot(push.way, push.front)) > cosine * length(push.way);
    }

    /// A wall may go on in a further triangle, straight or round a pillar, whose edge would hold up who slides along
    /// it. The push that leads him off the wall is enough there.
    bool leads_past_edge(const Push& push) const {
        // Allows about 53 degrees between two sides. Neighbouring sides of such a pillar are 45
        // degrees apart, with a cosine of 0.71, and count as one wall; those at a right angle do
        // not.
        constexpr f64 cosine = 0.6;  // between the sides of a pillar that has eight
        return !leads_off_front(push) && std::ranges::any_of(pushes_, [&](const Push& other) {
            return leads_off_front(other) && dot(other.front, push.front) > cosine;
        });
    }

    // All pushes are kept until sum() because each has to be compared with the others, including
    // those that are added after it.
    std::vector<Push> pushes_;
};

/// Who moves hears of each thing he touches, and can answer that it is not in his way.
bool is_in_the_way(const BodyMoveRecord& body, const GatherEntry& entry) {
    // Without a callback everything is in the way.
    if (!body.on_contact) {
        return true;
    }
    const GuestLocal<ContactNotice> notice;
    const GuestLocal<GatherEntry> touched(entry);
    *notice = {body.mover, touched};
    return body.on_contact(notice);
}

/// A little smaller than the body: it would be pushed right through the ground on which it just stands.
Vec3 pushed_size(const BodyMoveRecord& body) {
    constexpr f32 margin = 0.01f;
    return body.half_extents - Vec3{margin, margin, margin};
}

bool touches_shape(const BodyMoveRecord& body, const GatherEntry& entry, PushOut& out) {
    const Mat4& shape = scene_frame_world(entry.frame);
    // find_overlaps begins the query once for all entries, so the hits pile up in one list. If 4
    // are known and there are 6 afterwards, numbers 4 and 5 belong to this shape.
    const u32 known = *collision_hit_count;
    set_cone({0, 1, 0}, body.steepest_ground, shape);
    model_collision_query_filtered_box(entry.frame.as<ModelInstance>(), *body.placement, pushed_size(body), shape,
                                       body.excluded_surfaces);
    // The callback is asked only when there are new hits. If it declines, they stay in the list
    // but add no push.
    if (*collision_hit_count == known || !is_in_the_way(body, entry)) {
        return false;
    }
    for (const CollisionHit& hit : items(*collision_hits, *collision_hit_count).subspan(known)) {
        const Vec3 &a = hit.corners[0].xyz(), &b = hit.corners[1].xyz(), &c = hit.corners[2].xyz();
        // push_out is given in the space of the body and is turned into the world here. The front
        // comes from the order of the corners.
        out.add(-rotate(hit.push_out, *body.placement), normalised(cross(b - a, c - a)));
        if (body.triangle) {
            *body.triangle = hit;
        }
    }
    return true;
}

bool touches_body(const BodyMoveRecord& body, const GatherEntry& entry, PushOut& out) {
    const GuestLocal<ColliderBox> other(body_of(*entry.owner));
    // The order matters: the mover's own body is left out first, and the callback hears only of
    // what overlaps. Passable objects are sorted out last, so the mover is told of touching them
    // although they do not push him.
    if (entry.owner == body.mover.as<NamedObject>() ||
        !collision_push_out_box(*body.placement, pushed_size(body), other) || !is_in_the_way(body, entry) ||
        entry.kind == GatherEntry::passable_object) {
        return false;
    }
    const Vec3 way = -rotate(other->push_out, *body.placement);
    // The push serves as its own front, so it always counts as leading off it and is not left out
    // as one past an edge.
    out.add(way, normalised(way));
    return true;
}

/// Looks for all that a body overlaps where it is; false when there is nothing.
bool find_overlaps(const BodyMoveRecord& body, PushOut& out) {
    // This value may have been set by someone further up and is put back at the end, whereas the
    // cone and the excluded surfaces are simply cleared.
    const u32 earlier_surfaces = *surfaces_without_cone;
    *surfaces_without_cone = body.surfaces_without_cone;
    collision_query_begin(true, 0, true);
    bool is_touched = false;
    for (const GatherEntry& entry : std::span(body.colliders->entries, body.colliders->count)) {
        if (entry.frame) {
            // As in find_hit, the call comes first so that an earlier contact does not keep the
            // remaining entries from being tested.
            is_touched = touches_shape(body, entry, out) || is_touched;
        } else if (entry.owner) {
            is_touched = touches_body(body, entry, out) || is_touched;
        }
    }
    collision_query_set_cone({}, 0);
    collision_query_end();
    *surfaces_without_cone = earlier_surfaces;
    *query_excluded_surfaces = 0;
    return is_touched;
}

// One push may lead into something else, so it is repeated until a pass finds no overlap. Success
// needs that last look: with a limit of 3 there can be two pushes and a third pass that finds
// nothing. The colliders are not gathered anew in between, so the buffer must also cover the
// places to which the pushes may lead.
bool push_body_out(BodyMoveRecord& body) {
    const Vec3 start = body.placement->translation();
    for (u32 pass = 0; pass < body.pass_limit; ++pass) {
        PushOut out;
        if (!find_overlaps(body, out)) {
            // The sum of all passes, for a caller that wants to know how far the body was moved;
            // zero when it was free from the start.
            body.shift = body.placement->translation() - start;
            return true;
        }
        body.placement->translation() += out.sum();
    }
    // When the passes run out the body goes back to where it was, so a half finished push is not
    // left behind.
    body.placement->translation() = start;
    body.shift = {};
    return false;
}
GUEST_SUBSTITUTE(sub_000D9DD0, push_body_out);

}  // namespace

// The query is otherwise zero: no direction, no angle and no excluded surfaces, so surfaces count
// whichever way they face.
bool line_hits(const Vec3& from, const Vec3& to, const GatherBuffer& colliders, SegmentHit& hit) {
    SegmentQuery line{};
    line.start = {from.x, from.y, from.z, 1};
    line.end = {to.x, to.y, to.z, 1};
    line.colliders = Ptr<const GatherBuffer>::of(colliders);
    return collider_segment_query(line, hit);
}

}  // namespace title
