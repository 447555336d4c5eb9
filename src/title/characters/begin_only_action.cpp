// Places a character and leaves the rest to its class.
#include "title/characters/begin_only_action.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/characters/action_steps.h"

namespace title {

GUEST_FUNCTION(sub_000AE9A0, begin_only_action_enter);
void begin_only_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    action->state = ActionState::begin_only;
    action->position = actor_foot(character);
    const Vec3& half = character->volume.half_extents;
    action->data<BeginOnlyData>().goal_distance = action_goal_distance(*action, {half.x, half.y});
}

}  // namespace title
