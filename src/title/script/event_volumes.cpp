// What lies exactly on the border of a volume is outside.
#include "title/script/event_volumes.h"

#include "title/actors/actor_record.h"
#include "title/level_files/object_type_file.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_pass.h"

namespace title {

// Answers whether a point or a binding's target lies in a volume, with strict comparisons that
// leave the border outside. Points are first brought into the box's own axes, while targets are
// only shifted by the centre.
static bool is_within(const Vec3& from_centre, const Vec3& half_extents) {
    return half_extents.x > std::abs(from_centre.x) && half_extents.y > std::abs(from_centre.y) &&
           half_extents.z > std::abs(from_centre.z);
}

GUEST_FUNCTION(sub_00053E90, event_volume_contains_point);
bool event_volume_contains_point(Ptr<VolumeDef> volume, const Vec3& point) {
    return is_within(event_volume_local_point(*volume, point), volume->half_extents);
}

Vec3 event_volume_local_point(const VolumeDef& volume, const Vec3& point) {
    return untransform(point, volume_place(volume));
}

GUEST_FUNCTION(sub_00053FB0, event_volume_contains_target);
bool event_volume_contains_target(Ptr<EventBinding> binding) {
    const Ptr<VolumeDef> volume{binding->watched};
    if (!volume) {
        return false;
    }
    const Vec3 from_centre = scene_frame_world(binding->target->frame).translation() - volume->centre;
    switch (volume->shape) {
        case VolumeDef::ball:
            // Widening the first factor makes the whole product f64.
            return f64{volume->half_extents.x} * volume->half_extents.x > length_squared(from_centre);
        case VolumeDef::box:
            // A box of half extents 4, 1, 1 turned a quarter about y does not hold a target 3
            // along world z here, as 3 > 1, though event_volume_contains_point would accept it.
            return is_within(from_centre, volume->half_extents);
        default:
            return false;
    }
}

GUEST_FUNCTION(sub_00054080, event_poll_ledge_volume);
void event_poll_ledge_volume(Ptr<EventBinding> binding) {
    // A miss leaves both values untouched, and among several hits the last binding polled wins.
    if (event_volume_contains_target(binding)) {
        *second_ledge_test = true;
        *ledge_volume = Ptr<VolumeDef>{binding->watched};
    }
}

}  // namespace title
