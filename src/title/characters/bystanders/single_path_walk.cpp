// The character begins at the first point of its path and walks to the last one.
#include "title/characters/bystanders/single_path_walk.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_step.h"
#include "title/characters/action_steps.h"
#include "title/maths/curve_path.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

/// The speed can change on the way.
static SinglePathWalkData& refresh(ActionRecord& action) {
    // Both entry and update go through here, so a changed property takes effect in the next frame.
    auto& data = action.data<SinglePathWalkData>();
    data.walk_speed = action_speed(action.walk_speed);
    return data;
}

GUEST_FUNCTION(sub_000C4890, single_path_walk_enter);
void single_path_walk_enter(Ptr<ActorRecord>, Ptr<ActionRecord> action) {
    action->state = single_walk_start;
    refresh(*action);
}

// Goes from single_walk_start to single_walking to single_walk_over, with at most one change a
// frame. The first frame with a path only puts the character on its first point; steps begin in
// the next one. Without a path it waits in the first state.
GUEST_FUNCTION(sub_000C48B0, single_path_walk_update);
void single_path_walk_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    SinglePathWalkData& data = refresh(*action);
    const Ptr<CurvePath> path = action->path;
    if (action->state == single_walk_start && path) {
        data.path_progress = 0;
        action->position = path->points[0].xyz();
        action->state = single_walking;
    } else if (action->state == single_walking) {
        character_step_path(character, action, data.path_progress);
        // Past the end no step is taken any more, and the character is placed again in each frame
        // where it came to rest.
        if (data.path_progress > static_cast<f32>(path->point_count)) {
            action->state = single_walk_over;
        }
    }
    const Vec3& centre = character->volume.centre;
    Mat4 place;
    actor_transform_build(place, {centre.x, 0, centre.z}, action->position, action->heading, nullptr);
    scene_frame_move(character->frame, place);
}

}  // namespace title
