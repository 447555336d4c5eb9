// Where an actor is.
#include "title/actors/actor_record.h"

#include "title/scene/scene_frame.h"

namespace title {

Vec3 actor_position(Ptr<ActorRecord> actor) {
    return transform(actor->volume.centre, scene_frame_world(actor->frame));
}

}  // namespace title
