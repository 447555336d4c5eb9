// Puts patrols back on their path, and lures them away from it.
#include "title/characters/patrols/patrol_path.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/characters/patrols/contact_patrol.h"
#include "title/characters/patrols/patrol.h"
#include "title/characters/patrols/patrol_signals.h"
#include "title/characters/patrols/reach_patrol.h"
#include "title/effects/commanded_effect.h"
#include "title/maths/curve_path.h"
#include "title/objects/named_object_properties.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

/// Clears what both kinds remember, and begins at the point of the path that is nearest.
static void restart(ActionRecord& action) {
    // Both kinds pass through here, so only the fields of PatrolData may be touched; what belongs
    // to one kind is cleared by its own restart function.
    auto& data = action.data<PatrolData>();
    data.heard_count = 0;
    data.heard_time = 0;
    action.sight_time = 0;
    action.sight_limit = 2;
    // Without a path the old parameter stays as it was.
    if (action.path) {
        data.path_parameter = static_cast<f32>(curve_path_find_nearest(action.path, action.position, 5));
    }
}

// The state, the flags and alert_time of this kind are set here, and the shared part follows in
// restart. The patrol is not moved: it goes on from where it stands, at the nearest point of its
// path.
GUEST_FUNCTION(sub_000A8A40, patrol_path_restart_reach_kind);
void patrol_path_restart_reach_kind(Ptr<ActorRecord>, Ptr<ActionRecord> action) {
    *hero_is_caught = *reach_has_knocked_down = false;
    action->state = ActionState::reach_start;
    auto& data = action->data<ReachPatrolData>();
    data.unknown_232[0] = 0;
    data.alert_time = 0;
    data.has_caught = false;
    restart(*action);
}

/// Puts a patrol at the first point of its path, where it faces as a script or its property says.
static void place_at_first_point(Ptr<ActorRecord> character, ActionRecord& action, ContactPatrolData& data) {
    // A facing of zero in x and z counts as not set, whatever its y is. Only then is the property
    // read, so a direction given through patrol_path_set_facing wins.
    if (data.facing.x == 0 && data.facing.z == 0) {
        if (const auto facing = named_object_get_property(character, Text{0x206870, "facing"}).as<Vec4>()) {
            data.facing = *facing;
        }
    }
    action.heading = data.walk_heading = heading_of(data.facing.xyz());
    // The caller must have checked that the path exists and has at least one point.
    action.position = action.path->points[0].xyz();
    // Replaces the nearest point that restart may have found, since the patrol now stands at the
    // very beginning.
    data.path_parameter = data.last_path_parameter = 0;

    // The frame has to follow action.position at once, and skipping the blend keeps the jump from
    // being drawn as a movement.
    scene_frame_place_at(character->frame, action.position);
    scene_frame_skip_blend(character->frame);
}

GUEST_FUNCTION(sub_000A6130, patrol_path_restart_contact_kind);
void patrol_path_restart_contact_kind(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    *hero_is_caught = false;
    action->state = ActionState::contact_start;
    auto& data = action->data<ContactPatrolData>();
    // A patrol without an effect object gets only the new state: its times, flags and path
    // parameter stay.
    if (data.effect) {
        effect_object_command(data.effect, EffectCommand::stop, 1);
        data.alert_time = 0;
        data.has_launched = data.has_caught = *contact_has_knocked_down = false;
        restart(*action);
    }
    // This must come after restart, which would otherwise overwrite the path parameter set for the
    // first point.
    if (data.stands_still && action->path && action->path->point_count > 0) {
        place_at_first_point(character, *action, data);
    }
}

GUEST_FUNCTION(sub_000A6E20, patrol_path_set_facing);
void patrol_path_set_facing(Ptr<ActionRecord> action, const Vec4& facing) {
    action->data<ContactPatrolData>().facing = facing;
}

/// Whether a patrol goes to look at a place: it is neither there nor far away.
static bool is_lured(const ActionRecord& action, const Vec3& place) {
    // Both limits are exclusive. A place 30 away in x and 40 in z is 50 apart and lures; one at 15
    // and 20 is exactly 25 apart and does not.
    constexpr Number least{0x205010, 25}, greatest{0x206884, 500};
    // Height is left out, so a place straight above or below counts as 0 apart.
    const f64 apart = length(Vec2{place.x - action.position.x, place.z - action.position.z});
    return apart > least && apart < greatest;
}

GUEST_FUNCTION(sub_000A63B0, patrol_path_lure_contact_kind);
void patrol_path_lure_contact_kind(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    const Ptr<ParentLink> link = character->frame->parent_link();
    const Ptr<SceneFrame> parent = link ? link->frame : nullptr;
    // The patrol and the hero must hang from the same parent frame; two null parents count as the
    // same.
    if (*hero_is_in_quiet_room || *hero_is_caught || parent != *hero_parent_frame ||
        !is_lured(*action, *contact_alert_point)) {
        return;
    }
    // Only a patrol that is starting, walking, idling or returning lets itself be lured. In other
    // states, such as a chase, it keeps what it is doing.
    switch (action->state) {
        case ActionState::contact_start:
        case ActionState::contact_walking:
        case ActionState::contact_idling:
        case ActionState::contact_return_start:
        case ActionState::contact_returning:
            action->state = ActionState::contact_alerted;
            break;
        default:
            break;
    }
}

GUEST_FUNCTION(sub_000A8B60, patrol_path_lure_reach_kind);
// Here the distance alone decides, so the state is replaced whatever it was.
void patrol_path_lure_reach_kind(Ptr<ActorRecord>, Ptr<ActionRecord> action) {
    if (is_lured(*action, *reach_alert_point)) {
        action->state = ActionState::reach_alerted;
    }
}

}  // namespace title
