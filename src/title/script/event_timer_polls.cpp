// Intervals and distances stand in the bindings.
#include "title/script/event_timer_polls.h"

#include <bit>

#include "title/actors/actor_record.h"
#include "title/input/pad_feedback.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model.h"
#include "title/objects/named_objects.h"
#include "title/objects/pickup_object.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/value_reading.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Each poll routine here takes one binding, tests a condition on its target or the hero, and posts
// through event_binding_post when it holds. The binding carries all state between polls: its
// watched field is read as a clock time, as the last animation frame or as the address of a float,
// depending on the routine. Timed routines first compare that time with the game clock, and most
// then set the next one. One-shot routines switch their binding off instead.
// event_pass_poll_object calls them for active bindings whose target has a visible frame, so they
// use the target without a null test.
f32 watched_time(const EventBinding& binding) {
    return std::bit_cast<f32>(binding.watched);
}

// Counts from the present clock, not from the time that was due. A check due at 10.0 but made at
// 10.3 with an interval of 2 comes round again after 12.3, and missed intervals are not made up.
void look_again_after(EventBinding& binding, f32 interval) {
    binding.watched = std::bit_cast<u32>(interval + *game_clock);
}

bool is_time(const EventBinding& binding) {
    return *game_clock > watched_time(binding);
}

void post_hero(Ptr<EventBinding> binding) {
    event_binding_post(binding, hero_actor->address);
}

const Vec3& position(Ptr<NamedObject> object) {
    return scene_frame_world(object->frame).translation();
}

/// Posts when the hero is on the wanted side of the distance.
void poll_distance(Ptr<EventBinding> binding, bool wants_near) {
    if (!*hero_actor || !is_time(*binding)) {
        return;
    }
    // Squares are compared, which spares a root: a reach of 5 is tested as 25. A hero at exactly
    // that distance counts as near, not far.
    const f64 reach = value_number(binding->first_parameter);
    const f64 squared = distance_squared(position(*hero_actor), position(binding->target));
    if (wants_near ? squared <= reach * reach : squared > reach * reach) {
        post_hero(binding);
    }
    // Set whether or not an event was posted, so the distance is sampled just once per interval.
    look_again_after(*binding, value_number(binding->second_parameter));
}

void fire_once(Ptr<EventBinding> binding) {
    event_binding_post(binding, 0);
    // event_pass_poll_object skips inactive bindings, which is what makes the event happen once.
    binding->is_active = false;
}

}  // namespace

GUEST_FUNCTION(sub_000548B0, event_poll_value_empty);
void event_poll_value_empty(Ptr<EventBinding> binding) {
    // An address of 0 means there is no value to watch.
    const Ptr<f32> value{binding->watched};
    if (value && *value <= 0) {
        fire_once(binding);
    }
}

constexpr Ptr<Ptr<NamedObject>> matched_target{held<0x356714>};  // nothing writes it

GUEST_FUNCTION(sub_000548E0, event_poll_target_match);
void event_poll_target_match(Ptr<EventBinding> binding) {
    if (binding->target == *matched_target) {
        fire_once(binding);
    }
}

GUEST_FUNCTION(sub_00054910, event_poll_hero_near);
void event_poll_hero_near(Ptr<EventBinding> binding) {
    poll_distance(binding, true);
}

GUEST_FUNCTION(sub_000549A0, event_poll_hero_far);
void event_poll_hero_far(Ptr<EventBinding> binding) {
    poll_distance(binding, false);
}

GUEST_FUNCTION(sub_00054A30, event_poll_vibration_zone);
void event_poll_vibration_zone(Ptr<EventBinding> binding) {
    constexpr f32 duration = 0.5f;  // seconds
    // The check time is only read in this routine, not moved on as in poll_distance.
    if (!*hero_actor || !is_time(*binding)) {
        return;
    }
    const f32 reach = value_number(binding->first_parameter);
    const f64 from_target = distance(position(*hero_actor), position(binding->target));
    if (from_target <= reach) {
        post_hero(binding);
        // Keeps a reach of 0 out of the division. With a reach of 8 and a distance of 2 the
        // strength is 6 / 8 = 0.75; at the edge it is 0.
        if (reach > 0) {
            pad_rumble(static_cast<f32>((reach - from_target) / reach), duration);
        }
    }
}

GUEST_FUNCTION(sub_00054AE0, event_poll_timer);
void event_poll_timer(Ptr<EventBinding> binding) {
    if (is_time(*binding)) {
        post_hero(binding);
        look_again_after(*binding, value_number(binding->first_parameter));
    }
}

// ---- Animation frames ----

/// Pickups show a model that they have borrowed.
static Ptr<AnimPlayRecord> pickup_animation(const PickupObject& pickup) {
    // This number marks a pickup without a model and must be ruled out before it is used as an
    // index.
    constexpr s32 none = 255;
    if (!pickup.model_set || pickup.current_model == none) {
        return nullptr;
    }
    const Ptr<MultiPartModel> model = pickup.model_set->models[pickup.current_model].models.current;
    return model ? model->pose_animation : nullptr;
}

/// The playing part of the target's animation, when it is the named one; else null.
static Ptr<AnimPlayRecord> watched_animation(const EventBinding& binding) {
    const Ptr<NamedObject> target = binding.target;
    const Ptr<MultiPartModel> model = target->models.last_played;
    const Ptr<char> name = value_text(binding.first_parameter);
    if (!target->frame || target->frame->is(SceneFrame::hidden) || !model || !name || !text_equals(model->name, name) ||
        !model->part_count) {
        return nullptr;
    }
    const Ptr<AnimPlayRecord> animation = model->parts->part;
    if (animation && target->kind == NamedObject::pickup) {
        return pickup_animation(*target.as<PickupObject>());
    }
    return animation;
}

GUEST_FUNCTION(sub_00054B20, event_poll_animation_frame);
void event_poll_animation_frame(Ptr<EventBinding> binding) {
    const Ptr<AnimPlayRecord> animation = watched_animation(*binding);
    if (!animation) {
        return;
    }
    const bool is_backward =
        animation->play_mode == PlayMode::once_backward || animation->play_mode == PlayMode::loop_backward;
    const f32 direction = is_backward ? -1.0f : 1.0f;
    const f32 first = animation->first_frame, last = animation->last_frame;
    // Lies one frame outside the range, so that the starting frame itself can count as passed.
    const f32 before_start = is_backward ? last + 1 : first - 1;
    const f32 frame = static_cast<f32>(math_floor_to_int(static_cast<f32>(anim_play_record_get_frame(animation))));
    f32 previous = watched_time(*binding);
    // Direction turns backward play into rising numbers. Going forward from 18 to 2 means the
    // animation has wrapped; a stored frame outside the range cannot belong to this lap either.
    const bool is_new_lap = previous < first || previous > last || frame * direction < previous * direction;
    if (is_new_lap) {
        previous = before_start;
    }
    const f32 wanted = value_number(binding->second_parameter);
    // The wanted frame must lie after the previous frame and no later than this one, so skipped
    // frames still count. Forward from 8 to 11 passes 10; backward from 12 to 9 does too, as -12 <
    // -10 <= -9.
    if (frame != previous && previous * direction < wanted * direction && wanted * direction <= frame * direction) {
        event_binding_post(binding, 0);
    }
    binding->watched = std::bit_cast<u32>(frame);
}

}  // namespace title
