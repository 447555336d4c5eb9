// While a script holds the hero, the player cannot move him.
#include "title/script/commands/script_hero.h"

#include "title/actors/actor_record.h"
#include "title/actors/glance_table.h"
#include "title/actors/prop_object.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/hold.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hud/context_action.h"
#include "title/level_files/object_type_file.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/hero_veil.h"
#include "title/objects/level_box_list.h"
#include "title/objects/named_objects.h"
#include "title/objects/timed_object_list.h"
#include "title/progress/progress_block.h"
#include "title/rooms/door_link.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/list_records.h"

namespace title {

// Script commands that act on the hero, on what he is offered, and on objects and rooms around
// him. Those that need the hero's controller fetch it anew on each call and do without their
// effect when there is none. Commands that return a bool are waits: false keeps the script at the
// instruction, true lets it go on. Holding and resuming belong together, as do locking and
// unlocking the context action; the state between the two calls lives in the hero's code and in
// shared variables, not here.
SCRIPT_COMMAND(sub_0004BBE0, script_hero_knock_down);
void script_hero_knock_down() {
    hero_knock_down_start();
}

SCRIPT_COMMAND(sub_0004C030, script_hero_hold);
bool script_hero_hold() {
    const Ptr<HeroController> hero = hero_controller_get();
    // While the hero is still in this first state, the hold is put off and the script asks again
    // later.
    if (hero && hero->state == HeroState::start_on_foot) {
        return false;
    }
    if (hero) {
        hero_hold_start();
    }
    // Also reached without a hero, so that a script does not wait for one who is not there.
    return true;
}

SCRIPT_COMMAND(sub_0004C050, script_hero_resume);
void script_hero_resume() {
    if (hero_controller_get()) {
        hero_hold_end();
    }
}

// Needs both a controller and a loaded first model; without either, neither the state nor the
// animation changes.
SCRIPT_COMMAND(sub_0004CF90, script_hero_loop_animation);
void script_hero_loop_animation() {
    const Ptr<HeroController> hero = hero_controller_get();
    if (hero && hero_models[0].model) {
        // This is the state in which script_hero_hold keeps waiting, so a hold asked for
        // afterwards begins only once the hero has left it.
        hero->state = HeroState::start_on_foot;
        multi_part_model_play_whole(hero_models[0].model, PlayMode::loop, 24, 0);
    }
}

SCRIPT_COMMAND(sub_0004CFD0, script_hero_cast_knock_back);
void script_hero_cast_knock_back() {
    if (const Ptr<HeroController> hero = hero_controller_get()) {
        const SpellCastRequest request{.spell = Spell::knock_back, .control = 0, .flags = 1};
        spell_cast_request(*hero_actor, hero, &request);
    }
}

SCRIPT_COMMAND(sub_0004BF60, script_scenery_switch_add);
void script_scenery_switch_add(Ptr<char> unused_1, Ptr<char> unused_2, Ptr<char> item) {
    // A name that no room item bears is dropped here, so no switch is added for it. The first two
    // names are passed on but not examined.
    if (room_table_find_instance(item)) {
        timed_object_add_switch(unused_1, unused_2, item);
    }
}

SCRIPT_COMMAND(sub_0004C060, script_object_glance_start);
void script_object_glance_start(Ptr<NamedObject> object, Ptr<NamedObject> target, Ptr<char> node_name) {
    const Ptr<PoseObject> pose = target->models.pose;
    // The node stays -1 when the target has no pose or the name is empty; the glance then has no
    // particular node. The target itself must exist, since its models are read first.
    const s32 node = pose && *node_name ? pose_object_find_node(pose, node_name) : -1;
    glance_table_set_target(object, target == object ? hero_actor->as<NamedObject>() : target, node);
}

SCRIPT_COMMAND(sub_0004C0B0, script_object_glance_set_mode_3);
void script_object_glance_set_mode_3(Ptr<NamedObject> object) {
    glance_table_set_mode(object, 3);
}

SCRIPT_COMMAND(sub_0004C0D0, script_item_name_list_add);
void script_item_name_list_add(Ptr<char> item) {
    set_down_list_add(item);
}

SCRIPT_COMMAND(sub_0004C270, script_object_timed_motion_add);
void script_object_timed_motion_add(Ptr<NamedObject> object) {
    timed_object_add_motion(object);
}

SCRIPT_COMMAND(sub_0004C290, script_box_list_add);
void script_box_list_add(Ptr<VolumeDef> box) {
    level_box_list_add(box);
}

SCRIPT_COMMAND(sub_0004C4B0, script_followed_object_stop);
void script_followed_object_stop(Ptr<NamedObject> object) {
    followed_object_stop(object);
}

SCRIPT_COMMAND(sub_0004D1D0, script_followed_object_restart);
void script_followed_object_restart(Ptr<NamedObject> object) {
    followed_object_restart(object);
}

SCRIPT_COMMAND(sub_0004CBB0, script_object_status_wait);
bool script_object_status_wait(Ptr<ActorRecord> object) {
    // Only some behaviour states keep an address there.
    const auto status = object->state_path.as<u8>();
    // The order of the tests matters: the byte is read only after its address is known to be set
    // and mapped. An object without a usable status counts as done, so the script is not held up
    // by it.
    return !status || !guest::memory_is_mapped(status.address, sizeof(u8)) || *status == 1;
}

SCRIPT_COMMAND(sub_0004D4E0, script_room_objects_notify);
void script_room_objects_notify(Ptr<VolumeDef> volume) {
    constexpr u32 farthest = 2;
    const Ptr<RoomRecord> centre = *current_room;
    // The loop ends at the first neighbour deeper than 2 instead of skipping it, so it relies on
    // the list being sorted by depth. With depths 0, 1, 2, 3, the first three rooms are visited.
    // Without a current room nothing happens.
    for (u32 i = 0; centre && i < centre->neighbour_count && centre->neighbours[i].depth <= farthest; ++i) {
        const Ptr<RoomRecord> room = centre->neighbours[i].room;
        // A room that is not completely set up is passed over, but the rooms behind it in the list
        // still get their turn.
        if (!room_is_ready(room) || !room->is_finalised) {
            continue;
        }
        for (const Ptr<NamedObject> object : records<NamedObject>(room->updated_objects)) {
            if (object->behaviour_state == Behaviour::changeling) {
                // The shape of the volume serves as the plain number that is handed to each
                // changeling.
                character_class_notify(object, static_cast<u32>(volume->shape));
            }
        }
    }
}

SCRIPT_COMMAND(sub_0004C7A0, script_hero_veil_put_on);
void script_hero_veil_put_on() {
    hero_veil_put_on();
}

SCRIPT_COMMAND(sub_0004C7B0, script_hero_veil_take_off);
void script_hero_veil_take_off() {
    hero_veil_take_off();
}

SCRIPT_COMMAND(sub_000489C0, script_context_action_set);
void script_context_action_set(s32 action) {
    constexpr s32 not_at_doors = 19;
    // An offer made by a door takes precedence over this one action. The command leaves before it
    // touches the lock or the present offer.
    if (action == not_at_doors && door_offer->is_offered) {
        return;
    }
    // The lock is set before the offer is made, so the slide is offered with the lock already on.
    // It is not released here; script_context_action_unlock does that.
    if (action == ContextAction::slide) {
        *context_action_is_locked = true;
    }
    context_action_offer(static_cast<ContextAction>(action));
}

// Clears only the lock; the action offered at the moment stays as it is.
SCRIPT_COMMAND(sub_00048A00, script_context_action_unlock);
void script_context_action_unlock() {
    *context_action_is_locked = false;
}

}  // namespace title
