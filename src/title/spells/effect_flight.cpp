// Flying effects hang beside the hero, so that they are drawn wherever he goes.
#include "title/spells/effect_flight.h"

#include "title/actors/actor_record.h"
#include "title/collision/colliders.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/effect_path.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/swept_hit_probe.h"
#include "title/system/game_state.h"
#include "title/system/shared_values.h"

namespace title {

static Ptr<SceneFrame> parent_of(Ptr<SceneFrame> frame) {
    const Ptr<ParentLink> link = frame->parent_link();
    return link ? link->frame : nullptr;
}

void effect_flight_begin(EffectControllerSlot& slot, f32 rate, const f32* height) {
    const Ptr<EffectObject> effect = slot.effect;
    slot.home = parent_of(effect);
    if (slot.home) {
        scene_frame_unlink(slot.home, effect);
    }
    if (const Ptr<SceneFrame> parent = *hero_actor ? parent_of((*hero_actor)->frame) : nullptr) {
        constexpr u32 link_flags = 8;
        scene_frame_attach_as_local(parent, effect, link_flags);
    }
    Mat4 place;
    effect_path_get_matrix(Ptr<EffectControllerSlot>::of(slot), place);
    if (height) {
        place.translation().y = *height;
    }
    scene_frame_place(effect, place, false);
    scene_frame_skip_blend(effect);
    effect_object_command(effect, EffectCommand::start, rate);
    slot.state = FlightStates::flying;
}

void effect_flight_move(EffectControllerSlot& slot, Vec3& from, Vec3& to) {
    from = scene_frame_world(slot.effect).translation();
    const auto pointer = Ptr<EffectControllerSlot>::of(slot);
    effect_path_step(pointer);
    Mat4 place;
    effect_path_get_matrix(pointer, place);
    scene_frame_place(slot.effect, place, false);
    to = place.translation();
}

/// Names the effect whose hit is tested, for the length of a scope.
class TestedEffect {
  public:
    explicit TestedEffect(const EffectControllerSlot& slot) {
        *strike_hit_routine = slot.hit_routine;
        *strike_hit_argument = slot.hit_argument;
        *strike_aiming_actor = slot.aiming_actor;
    }
    ~TestedEffect() {
        *strike_hit_routine = nullptr;
        *strike_hit_argument = 0;
    }
    TestedEffect(const TestedEffect&) = delete;
    TestedEffect& operator=(const TestedEffect&) = delete;
};

bool effect_flight_has_hit(EffectControllerSlot& slot, const Vec3& from, const Vec3& to) {
    constexpr f32 radius = 0;
    SegmentHit hit{};
    const TestedEffect tested(slot);
    const bool has_hit = effect_path_hit_test(Ptr<EffectControllerSlot>::of(slot), from, to, radius, hit);
    if (has_hit && slot.hit_routine) {
        slot.hit_routine.as<void(u32)>()(slot.hit_argument);
    }
    return has_hit;
}

bool effect_flight_strikes(EffectControllerSlot& slot, const Vec3& from, const Vec3& to) {
    const TestedEffect tested(slot);
    return swept_hit_probe_run(slot.effect, from, to, nullptr, 0);
}

bool effect_flight_is_too_far(const EffectControllerSlot& slot, const Vec3& place) {
    return distance_squared(slot.start.xyz(), place) > *shared_number_209FD4;
}

void effect_flight_end(EffectControllerSlot& slot, EffectCommand command, f32 rate) {
    effect_object_command(slot.effect, command, rate);
    slot.state = FlightStates::ending;
}

bool effect_flight_return(EffectControllerSlot& slot) {
    const Ptr<EffectObject> effect = slot.effect;
    if (effect_object_get_state(effect) != EffectStates::idle) {
        return false;
    }
    if (slot.home) {
        if (const Ptr<SceneFrame> parent = parent_of(effect)) {
            scene_frame_unlink(parent, effect);
        }
        scene_frame_attach(slot.home, effect, 0);
    }
    slot.state = FlightStates::ready;
    return true;
}

}  // namespace title
