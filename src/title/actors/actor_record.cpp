// Where an actor is.
#include "title/actors/actor_record.h"

#include "title/scene/scene_frame.h"

namespace title {

Vec3 actor_position(Ptr<ActorRecord> actor) {
    return transform(actor->volume.centre, scene_frame_world(actor->frame));
}

// Height 0 is taken in the frame's own space before the transform, so a leaning frame also moves
// the foot sideways.
Vec3 actor_foot(Ptr<ActorRecord> actor) {
    const Vec3& centre = actor->volume.centre;
    return transform({centre.x, 0, centre.z}, scene_frame_world(actor->frame));
}

Mat4 actor_body_place(const ActorRecord& actor) {
    Mat4 place = scene_frame_world(actor.frame);
    // Only the translation changes. The centre is transformed with the frame's own matrix before
    // the result overwrites part of it.
    place.translation() = transform(actor.volume.centre, place);
    return place;
}

}  // namespace title
