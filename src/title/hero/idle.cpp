// The hero's idle moments.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/idle.h"

#include <string>
#include <string_view>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/glance_table.h"
#include "title/creatures/opponents/quake_creature.h"
#include "title/files/file_path.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/touching/action_triggers.h"
#include "title/hero/walking/focus_stance.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/spells/spell_buttons.h"
#include "title/system/hero_state.h"
#include "title/system/list_records.h"

namespace title {

namespace {

constexpr f32 idle_rate = 30;  // frames in a second
// Serves both to build the name to load, such as "idle 8", and to find that model again among the
// hero's models. No other model of his may begin with it.
constexpr std::string_view idle_model_prefix = "idle ";

/// The model of the last idle moment, which stays with the others of the hero until the next one.
Ptr<MultiPartModel> find_idle_model(const ActorRecord& hero) {
    for (const Ptr<MultiPartModel> model : records<MultiPartModel>(hero.models.models)) {
        if (std::string_view(model->name).starts_with(idle_model_prefix)) {
            return model;
        }
    }
    return nullptr;
}

void start_idling(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr s32 variants = 15;
    // The old model has to go before the new one is made, because find_idle_model returns the
    // first match and could otherwise pick the old one.
    if (const Ptr<MultiPartModel> last = find_idle_model(*hero)) {
        multi_part_model_release(last);
    }
    // The product is cut to a whole number: a draw of 0.5 gives 7.5, then 7, then variant 8. Draws
    // from 0 to just below 1 cover 1 to 15.
    const s32 variant = 1 + static_cast<s32>(random_f32() * variants);
    const FileFolder folder(animation_folder);
    multi_part_model_create_for_object(hero, GuestText(std::string(idle_model_prefix) + std::to_string(variant)));
    // The model may still be loading, so passes_time starts the animation in a later update.
    controller->scratch<HeroIdleState>().plays = false;
}
GUEST_SUBSTITUTE(sub_0008B9F0, start_idling);

/// He passes the time with an animation, once it is loaded. True when it is over.
bool passes_time(Ptr<ActorRecord> hero, HeroIdleState& idle) {
    const Ptr<MultiPartModel> model = find_idle_model(*hero);
    // A missing model ends the idling at once, so he cannot get stuck in it. One that is still
    // loading keeps him waiting, and one that has been started ends it when he is no longer
    // animated.
    if (idle.plays || !model || model_is_loading(model)) {
        return !model || (idle.plays && !actor_is_animated(hero));
    }
    idle.plays = true;
    multi_part_model_play_whole(model, PlayMode::once, idle_rate, hero_blend);
    return false;
}

void idle(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    const bool is_over = passes_time(hero, controller->scratch<HeroIdleState>());
    hero_action_trigger_scan(hero);
    hero_spell_button_dispatch(hero, controller);
    // The scan or the spell buttons may have moved him to another state, which the choices below
    // must not overwrite.
    if (controller->state != HeroState::idling) {
        return;
    }
    // The cast control goes before the end of the animation and the stick when they fall into the
    // same update.
    if (pad_control(cast_control).press) {
        controller->state = HeroState::start_aiming;
        hero_focus_stance_choose_target(*controller);
    } else if (is_over || stick_is_pushed() || *quake_is_on) {
        controller->state = HeroState::start_on_foot;
    }
}
GUEST_SUBSTITUTE(sub_0008BAF0, idle);

Vec3 eyes_of(Ptr<ActorRecord> hero) {
    // Without a pose or a head node the index is negative, and his position stands in for his
    // eyes.
    const s32 head = hero->models.pose ? pose_object_find_node(hero->models.pose, head_name) : -1;
    return head < 0 ? actor_position(hero) : transform(hero_node_place(hero, head), scene_frame_world(hero->frame));
}

/// The nearest object with a skeleton before him, mostly a character; null without one.
Ptr<NamedObject> find_character(Ptr<ActorRecord> hero) {
    constexpr f64 range = 600;
    const Vec3 eyes = eyes_of(hero), ahead = scene_frame_world(hero->frame).axis(2);
    Ptr<NamedObject> nearest;
    // Starts as the square of the range, 360000, and then holds that of the nearest find, so one
    // comparison serves as both limit and search, without square roots.
    f64 least = range * range;
    for (const auto colliders :
         {character_colliders.first(*character_collider_count), object_colliders.first(*object_collider_count)}) {
        for (const ColliderEntry& entry : colliders) {
            if (!entry.object->models.pose || entry.object == hero) {
                continue;
            }
            const Vec3 way = scene_frame_world(entry.object->frame).translation() - eyes;
            // A positive product means that the object lies in the half space before him; one
            // exactly beside him does not count. Of two equally near objects the first one stays.
            if (length_squared(way) < least && dot(way, ahead) > 0) {
                nearest = entry.object;
                least = length_squared(way);
            }
        }
    }
    return nearest;
}

/// He looks at whom he meets.
void glance(Ptr<ActorRecord> hero, Ptr<HeroController>) {
    constexpr s32 whole_object = -1;
    // The search runs anew at each call, so his gaze moves on when somebody else comes nearer. The
    // table entry is only emptied when nobody is found, and none is made for that.
    if (const Ptr<NamedObject> object = find_character(hero)) {
        glance_table_set_target(hero, object, whole_object);
    } else if (const Ptr<GlanceEntry> entry = glance_table_find(hero, 0)) {
        entry->target = nullptr;  // his head turns back
    }
}
GUEST_SUBSTITUTE(sub_00090420, glance);

}  // namespace

}  // namespace title
