// Freezes the hero while somebody needs him still, and gives him back as he was.
#include "title/hero/hold.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/actors/glance_table.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/carrying/carry.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/touching/grip_push.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

bool is_walking(Ptr<ActorRecord> hero) {
    constexpr HeroModel walks[] = {HeroModel::walking,        HeroModel::running,       HeroModel::aiming,
                                   HeroModel::stepping_right, HeroModel::stepping_left, HeroModel::stepping_forward,
                                   HeroModel::stepping_back};
    return std::ranges::any_of(walks,
                               [&](HeroModel model) { return hero_models[model].model == hero->models.last_played; });
}

void show_carried_object(HeroController& controller, bool visible) {
    if (controller.state == HeroState::carrying) {
        scene_frame_set_visible(controller.scratch<HeroCarryState>().object->frame, visible);
    }
}

void sound_pushed_object(HeroController& controller, bool plays) {
    if (controller.state == HeroState::pushing) {
        hero_grip_push_sound(controller.scratch<GripMoveState>(), plays);
    }
}

/// What he has thrown flies on while he is held, and the text about what he has found goes away. Who has got off what
/// he flew on has lost the animations for flying.
void keep_what_went_on(const HeroController& controller) {
    if (controller.flight.state == FlightRecord::waiting_for_models) {
        kept_controller->flight.state = controller.flight.state;
    }
    kept_controller->thrown = controller.thrown;
    kept_controller->notice_is_pending = controller.notice_is_pending;
    kept_controller->notice_time = controller.notice_time;
    kept_controller->notice_serial = controller.notice_serial;
}

constexpr Ptr<f32> kept_animation_time{0x33E070};  // of a hero whom a script holds
constexpr Ptr<u32> kept_animation{0x33E078};       // play mode

void keep_animation(const MultiPartModelDef& models) {
    *kept_model = models.last_played;
    if (models.last_played) {
        *kept_animation_time = static_cast<f32>(multi_part_model_get_frame(models.last_played));
        *kept_animation = multi_part_model_is_playing(models.last_played);
    }
}

/// The animation goes on where it was, once for each hold. Its model may have gone with the room in which he was held:
/// then it is over, whatever a script has let him play since.
void resume_animation(MultiPartModelDef& models) {
    constexpr f32 rate = 24;
    const Ptr<MultiPartModel> model = *kept_model;
    *kept_model = nullptr;
    if (model && multi_part_def_has_model(models, model)) {
        multi_part_model_play_whole(model, PlayMode(*kept_animation), rate, 0);
        multi_part_model_set_frame(model, *kept_animation_time);
    } else if (model) {
        multi_part_model_stop(models.last_played);
    }
}

}  // namespace

GUEST_FUNCTION(sub_0008BC40, hero_hold_start);
void hero_hold_start() {
    const Ptr<ActorRecord> hero = *held_hero;
    const Ptr<HeroController> controller = hero ? hero->controller.as<HeroController>() : nullptr;
    if (!controller) {
        return;
    }
    const bool is_casting =
        controller->state == HeroState::unlocking || controller->state == HeroState::releasing_spell;
    if (is_casting && !(hero->flags & NamedObject::switched_off)) {
        *hold_is_requested = true;  // his frame holds him when the spell is over
        return;
    }
    spell_cast_end(hero, controller);
    show_carried_object(*controller, false);
    sound_pushed_object(*controller, false);
    *hold_is_requested = false;
    if (controller->state != HeroState::held) {
        glance_table_remove(hero);
        if (hero_models[HeroModel::standing].model && is_walking(hero)) {
            hero_play(HeroModel::standing, PlayMode::loop);
        }
        *kept_controller = *controller;
        controller->state = HeroState::held;
        keep_animation(hero->models);  // not what a script lets him play later: his state waits for the end of this one
    }
}

GUEST_FUNCTION(sub_0008BD80, hero_hold_end);
void hero_hold_end() {
    const Ptr<ActorRecord> hero = *held_hero;
    const Ptr<HeroController> controller = hero ? hero->controller.as<HeroController>() : nullptr;
    if (!controller) {
        return;
    }
    *hold_is_requested = false;
    if (controller->state == HeroState::held) {
        keep_what_went_on(*controller);
        *controller = *kept_controller;
    }
    show_carried_object(*controller, true);
    sound_pushed_object(*controller, true);
    resume_animation(hero->models);
    switch (controller->state) {
        case HeroState::start_idling:
        case HeroState::idling:
        case HeroState::on_foot:
            controller->state = HeroState::start_on_foot;
            break;
        case HeroState::releasing_spell:  // the wish to hold him has ended before his spell
            spell_cast_end(hero, controller);
            break;
        default:
            break;
    }
}

}  // namespace title
