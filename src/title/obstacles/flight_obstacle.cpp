// What flies is tested as a line, from where it was to where it will be.
#include "title/obstacles/flight_obstacle.h"

namespace title {

bool flight_obstacle_find(Ptr<NamedObject> thing, const Vec3& from, const Vec3& to, SegmentHit& hit, f32 reach) {
    const GuestLocal<GatherBuffer> colliders;
    collider_gather(from, reach, *colliders, thing);
    SegmentQuery query{};
    query.start = {from.x, from.y, from.z, 1};
    query.end = {to.x, to.y, to.z, 1};
    query.colliders = colliders;
    return collider_segment_query(query, hit);
}

}  // namespace title
