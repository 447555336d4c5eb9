// What stands exactly on the border of a volume is neither inside nor outside.
#include "title/script/event_volume_polls.h"

#include <initializer_list>

#include "title/actors/actor_record.h"
#include "title/files/file_stream.h"
#include "title/hero/controller.h"
#include "title/hero/hurt/knock_down.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/object_type_file.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_pass.h"
#include "title/script/event_volumes.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

// Tests where a binding's target stands and posts the binding's event when the place fits. The
// inside, outside and hazard polls sort the position into a side, where none covers the border and
// unknown shapes and so matches neither wanted side. The prompt polls ask
// event_volume_contains_target instead, which ignores a box's turn. No poll remembers its last
// result, so an event is posted again on each call while its condition holds.
enum class Side { none, inside, outside };

Side side_of_ball(const VolumeDef& volume, const Vec3& point) {
    // A ball keeps its radius in half_extents.x. Squares are compared to save the root: with
    // radius 5, a squared distance of 24 is inside, 25 is none and 26 is outside.
    const f64 radius = volume.half_extents.x, squared = length_squared(point - volume.centre);
    return squared < radius * radius ? Side::inside : squared > radius * radius ? Side::outside : Side::none;
}

Side side_of_box(const VolumeDef& volume, const Vec3& point) {
    const Vec3 local = event_volume_local_point(volume, point);
    const f32 x = std::abs(local.x), y = std::abs(local.y), z = std::abs(local.z);
    const Vec3& half = volume.half_extents;
    if (x < half.x && y < half.y && z < half.z) {
        return Side::inside;
    }
    // One axis beyond its half extent is enough for outside. With half extents 2, 1, 3 the local
    // point (2, 0, 0) gives none and (2.5, 0, 0) gives outside.
    return x > half.x || y > half.y || z > half.z ? Side::outside : Side::none;
}

const Vec3& position_of_target(const EventBinding& binding) {
    return scene_frame_world(binding.target->frame).translation();
}

void poll_side(Ptr<EventBinding> binding, Side wanted) {
    const Ptr<VolumeDef> volume{binding->watched};
    if (!volume) {
        return;
    }
    // A flying hero raises neither the inside nor the outside event; other targets are tested
    // whatever the hero does.
    if (binding->target == *hero_actor) {
        const HeroState state = hero_controller_get()->state;
        if (state == HeroState::start_flying || state == HeroState::flying) {
            return;
        }
    }
    const Vec3& position = position_of_target(*binding);
    const Side side = volume->shape == VolumeDef::ball  ? side_of_ball(*volume, position)
                      : volume->shape == VolumeDef::box ? side_of_box(*volume, position)
                                                        : Side::none;
    if (side == wanted) {
        event_binding_post(binding, 0);
    }
}

bool hero_is_in_state(std::initializer_list<HeroState> states) {
    return std::ranges::count(states, hero_controller_get()->state) != 0;
}

bool action_is_pressed() {
    return pad_control(action_control).press != 0;
}

/// Offers a context action while the hero has nothing else to do.
void poll_prompt(Ptr<EventBinding> binding, Ptr<b8> prompt_is_wanted) {
    // The prompt is requested even without a press, and the flag is only ever raised here, never
    // lowered.
    if (hero_is_in_state({HeroState::on_foot, HeroState::idling}) && event_volume_contains_target(binding)) {
        *prompt_is_wanted = true;
        if (action_is_pressed()) {
            event_binding_post(binding, 0);
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_00054CD0, event_poll_volume_inside);
void event_poll_volume_inside(Ptr<EventBinding> binding) {
    poll_side(binding, Side::inside);
}

GUEST_FUNCTION(sub_00055000, event_poll_volume_outside);
void event_poll_volume_outside(Ptr<EventBinding> binding) {
    poll_side(binding, Side::outside);
}

GUEST_FUNCTION(sub_00054EA0, event_poll_hazard_box);
void event_poll_hazard_box(Ptr<EventBinding> binding) {
    const Ptr<VolumeDef> volume{binding->watched};
    // The knock-down state must still have its default value, so one under way is not started
    // again. The shape is not looked at: any volume counts as a turned box.
    if (*knock_down_state == KnockDownState{} && volume &&
        side_of_box(*volume, position_of_target(*binding)) == Side::inside) {
        event_binding_post(binding, 0);
        hero_knock_down_start();
    }
}

GUEST_FUNCTION(sub_000551C0, event_poll_prompt_6);
void event_poll_prompt_6(Ptr<EventBinding> binding) {
    poll_prompt(binding, prompt_6_is_wanted);
}

GUEST_FUNCTION(sub_00055220, event_poll_prompt_37);
void event_poll_prompt_37(Ptr<EventBinding> binding) {
    poll_prompt(binding, prompt_37_is_wanted);
}

GUEST_FUNCTION(sub_00055280, event_poll_prompt_3);
void event_poll_prompt_3(Ptr<EventBinding> binding) {
    // Unlike poll_prompt, this also accepts the two start states.
    if (!event_volume_contains_target(binding) ||
        !hero_is_in_state({HeroState::start_on_foot, HeroState::on_foot, HeroState::start_idling, HeroState::idling})) {
        return;
    }
    *prompt_3_is_wanted = true;
    if (action_is_pressed()) {
        // The cast is ended before the event is posted.
        spell_cast_end(*hero_actor, hero_controller_get());
        event_binding_post(binding, 0);
    }
}

}  // namespace title
