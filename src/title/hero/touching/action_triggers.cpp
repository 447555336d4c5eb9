// Fires the level's triggers around the hero when the player presses the action control.
#include "title/hero/touching/action_triggers.h"

#include "title/actors/actor_record.h"
#include "title/hero/update.h"
#include "title/input/active_pad.h"
#include "title/level_files/object_type_file.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/event_volumes.h"
#include "title/script/value_reading.h"

namespace title {

static bool is_near(const EventBinding& binding, const Vec3& hero) {
    const f32 reach = value_number(binding.first_parameter);
    return reach > distance(scene_frame_world(binding.target->frame).translation(), hero);
}

static bool is_in_volume(const EventBinding& binding) {
    const Ptr<VolumeDef> volume{binding.watched};
    if (!volume) {
        return false;
    }
    const Vec3& place = scene_frame_world(binding.target->frame).translation();
    switch (volume->shape) {
        case VolumeDef::ball:
            return f64{volume->half_extents.x} * volume->half_extents.x > length_squared(place - volume->centre);
        case VolumeDef::box:
            return event_volume_contains_point(volume, place);
        default:
            return false;
    }
}

/// A damaged event file can give the events of the action control the number of one that is polled. What a poll routine
/// watches need not be a volume.
static bool is_polled(const EventBinding& binding) {
    return binding.type < *event_type_count && (*event_types)[binding.type].poll;
}

GUEST_FUNCTION(sub_00084E80, hero_action_trigger_scan);
void hero_action_trigger_scan(Ptr<ActorRecord> hero) {
    if (pad_control(action_control).press == 0) {
        return;
    }
    *action_is_taken = true;
    const Vec3 place = scene_frame_world(hero->frame).translation();
    for (const LevelSlot& level : level_slots.first(*level_slot_count)) {
        for (const Ptr<EventBinding> binding : items(level.bindings, level.binding_count)) {
            if (!binding->target || is_polled(*binding)) {
                continue;
            }
            if ((binding->type == *action_near_object_event && is_near(*binding, place)) ||
                (binding->type == *action_in_volume_event && is_in_volume(*binding))) {
                event_binding_post(binding, 0);
            }
        }
    }
}

}  // namespace title
