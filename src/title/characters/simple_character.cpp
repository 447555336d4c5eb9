// Characters whose only record is that of their action.
#include "title/characters/simple_character.h"

#include <algorithm>
#include <bit>

#include "title/actors/action_record.h"
#include "title/actors/actor_contact.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_awareness.h"
#include "title/characters/character_action.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Gives a character its action record and runs it. A create function allocates the record, adds
// the path, walker or property that its kind needs, and then calls character_action_begin. The
// record hangs on the character's controller, where the update and release functions find it; when
// memory ran out the controller is null and they do nothing. A character with a walker has to give
// it up before its record is freed.
Ptr<ActionRecord> action_of(Ptr<ActorRecord> character) {
    return character->controller.as<ActionRecord>();
}

/// The character's new action, ready to begin; null when there is no memory.
Ptr<ActionRecord> make_action(Ptr<ActorRecord> character, ActionKind kind) {
    const auto action = heap_new<ActionRecord>();
    // Stored even when it is null, so that the update and release functions can tell that there is
    // no action.
    character->controller = action;
    if (action) {
        action_record_construct(character, *action);
        action->kind = kind;
    }
    return action;
}

void begin(Ptr<ActorRecord> character, ActionKind kind) {
    if (const Ptr<ActionRecord> action = make_action(character, kind)) {
        character_action_begin(character, *action);
    }
}

void begin_on_path(Ptr<ActorRecord> character, ActionKind kind) {
    if (const Ptr<ActionRecord> action = make_action(character, kind)) {
        // The path goes in before the action begins, so that it is already there for the
        // beginning.
        action->path = character->walk_path;
        character_action_begin(character, *action);
    }
}

/// The range that a script gave the character's walk.
f32 walk_range(Ptr<ActorRecord> character) {
    // The bits are taken over as they stand, not converted: 0x3F800000 means a range of 1.0, where
    // a conversion would give 1065353216.
    return std::bit_cast<f32>(character->walk_value);
}

/// Lets the character walk on its grid, and see as far as the range on all sides.
void add_walker(Ptr<ActorRecord> character, ActionRecord& action, f32 range) {
    constexpr f64 most_cells = 100;  // more than any window holds
    const Ptr<NavGrid> grid = action.grid = character->walk_grid;
    // Written as negations so that a NaN is turned away too. A cell size of zero would divide by
    // zero below, and a negative range would give a negative window. The grid stays in the action
    // even when no walker is added.
    if (!grid || !(grid->cell_size > 0) || !(range >= 0)) {
        return;
    }
    // An even number of cells, half of them to each side. A range of 550 on cells of 100 gives
    // 5.5, cut to 5, so the window is 10. The limit applies before the cast, since a huge quotient
    // would not fit an s32, and it keeps the window at 200 or less.
    action.window_size = 2 * static_cast<s32>(std::min(f64{range} / grid->cell_size, most_cells));
    action.walker = walker_table_add(*level_walkers, action.window_size, grid, character);
}

void begin_on_grid(Ptr<ActorRecord> character, ActionKind kind) {
    if (const Ptr<ActionRecord> action = make_action(character, kind)) {
        add_walker(character, *action, walk_range(character));
        character_action_begin(character, *action);
    }
}

/// It walks as far as it can notice the hero.
void begin_in_sight(Ptr<ActorRecord> character, ActionKind kind) {
    if (const Ptr<ActionRecord> action = make_action(character, kind)) {
        // Awareness can be absent; the action then begins without a walker. It is read only after
        // make_action has constructed the record.
        if (action->awareness) {
            add_walker(character, *action, action->awareness->side_range);
        }
        character_action_begin(character, *action);
    }
}

}  // namespace

GUEST_FUNCTION(sub_000AFBA0, simple_character_create_idler);
void simple_character_create_idler(Ptr<ActorRecord> character) {
    begin(character, ActionKind::stand_and_idle);
}

GUEST_FUNCTION(sub_000AFBE0, simple_character_create_watcher);
void simple_character_create_watcher(Ptr<ActorRecord> character) {
    if (const Ptr<ActionRecord> action = make_action(character, ActionKind::watch_and_react)) {
        constexpr Text watching_node_property{0x206FFC, "watching node"};  // node that turns to the hero
        // Only the pointer is kept, so the text of the property has to last as long as the action
        // uses it.
        action->watching_node_name = named_object_get_property(character, watching_node_property).as<Ptr<char>>();
        character_action_begin(character, *action);
    }
}

GUEST_FUNCTION(sub_000AFE90, simple_character_create_hero_follower);
void simple_character_create_hero_follower(Ptr<ActorRecord> character) {
    begin_on_grid(character, ActionKind::hero_follow);
}

GUEST_FUNCTION(sub_000AFF00, simple_character_create_hero_fleer);
void simple_character_create_hero_fleer(Ptr<ActorRecord> character) {
    begin_on_grid(character, ActionKind::hero_flee);
}

GUEST_FUNCTION(sub_000AFC60, simple_character_create_stroller);
void simple_character_create_stroller(Ptr<ActorRecord> character) {
    begin_on_path(character, ActionKind::path_stroll);
}

GUEST_FUNCTION(sub_000AFF90, simple_character_create_path_guard);
void simple_character_create_path_guard(Ptr<ActorRecord> character) {
    if (const Ptr<ActionRecord> action = make_action(character, ActionKind::path_guard)) {
        action->path = character->walk_path;
        action->stands_on_ground = true;
        add_walker(character, *action, walk_range(character));
        character_action_begin(character, *action);
    }
}

GUEST_FUNCTION(sub_000B0010, simple_character_create_placed);
void simple_character_create_placed(Ptr<ActorRecord> character) {
    if (const Ptr<ActionRecord> action = make_action(character, ActionKind::begin_only)) {
        action->path = character->walk_path;
        add_walker(character, *action, walk_range(character));
        character_action_begin(character, *action);
    }
}

GUEST_FUNCTION(sub_000B00C0, simple_character_create_group_fleer);
void simple_character_create_group_fleer(Ptr<ActorRecord> character) {
    begin_in_sight(character, ActionKind::group_flee);
}

GUEST_FUNCTION(sub_000B0130, simple_character_create_wanderer);
void simple_character_create_wanderer(Ptr<ActorRecord> character) {
    begin_in_sight(character, ActionKind::wander_flee);
}

GUEST_FUNCTION(sub_000B01A0, simple_character_create_waypoint_follower);
void simple_character_create_waypoint_follower(Ptr<ActorRecord> character) {
    begin_on_path(character, ActionKind::waypoint_follow);
}

GUEST_FUNCTION(sub_000B5CC0, simple_character_create_chaser);
void simple_character_create_chaser(Ptr<ActorRecord> character) {
    if (const Ptr<ActionRecord> action = make_action(character, ActionKind::timed_chase)) {
        add_walker(character, *action, walk_range(character));
        character_action_begin(character, *action);
        // add_walker adds none when the grid is absent or the cell size or range is unusable, and
        // then there is no window to take a grid from.
        if (action->walker) {
            nav_grid_settle_point(action->walker->window.grid, action->position);
        }
        action->stands_on_ground = true;
    }
}

GUEST_FUNCTION(sub_000AFDB0, simple_character_create_scripted_walker);
void simple_character_create_scripted_walker(Ptr<ActorRecord> character) {
    begin_on_path(character, ActionKind::scripted_path_walk);
}

GUEST_FUNCTION(sub_000AFD40, simple_character_create_single_walker);
void simple_character_create_single_walker(Ptr<ActorRecord> character) {
    // Made without make_action, so action_record_construct does not run here: beyond what heap_new
    // sets up, the record gets just the path, the speed and the kind.
    const auto action = heap_new<ActionRecord>();
    character->controller = action;
    if (action) {
        action->path = character->walk_path;
        action->walk_speed = named_object_get_property(character, walk_speed_property).as<f32>();
        action->kind = ActionKind::single_path_walk;
        character_action_begin(character, *action);
    }
}

GUEST_FUNCTION(sub_000AFF70, simple_character_update);
void simple_character_update(Ptr<ActorRecord> character) {
    if (const Ptr<ActionRecord> action = action_of(character)) {
        character_action_update(character, *action);
    }
}

GUEST_FUNCTION(sub_000B01E0, simple_character_update_on_ground);
void simple_character_update_on_ground(Ptr<ActorRecord> character) {
    if (const Ptr<ActionRecord> action = action_of(character)) {
        character_action_update(character, *action);
        // Comes after the update, so that the frame is aligned with the lift as the update left
        // it.
        actor_ground_align_frame(character, action->lift);
    }
}

/// Whether a step of a strolling character, from one state to another, ends where the hero is.
static bool runs_into_hero(Ptr<ActorRecord> character, ActionState from, ActionState to) {
    // Joining the path and strolling along it are the states that count, and both the old and the
    // new one must be among them. A character that begins or ends the frame in another state is
    // not held back.
    const auto is_on_way = [](ActionState state) {
        return state == ActionState::stroll_joining || state == ActionState::strolling;
    };
    const Ptr<ActorRecord> hero = *hero_actor;
    if (!hero || !is_on_way(from) || !is_on_way(to) || *camera_mode == CameraMode::timed_shot) {
        return false;
    }
    // He is off while the player looks through his eyes, but he still stands there.
    const bool is_there =
        !(hero->flags & NamedObject::switched_off) || (*camera_mode == CameraMode::look_around && from == to);
    // In look_around, a hero who is switched off still blocks a frame that stays in one state, but
    // not one that changes from joining to strolling.
    return is_there && actor_contact_test(hero, character);
}

GUEST_FUNCTION(sub_000AFCA0, simple_character_update_stroller);
void simple_character_update_stroller(Ptr<ActorRecord> character) {
    const Ptr<ActionRecord> action = action_of(character);
    if (!action) {
        return;
    }
    // A copy of the whole record, since the update changes it in place and the step can be judged
    // only afterwards.
    const ActionRecord before = *action;
    character_action_update(character, *action);
    if (runs_into_hero(character, before.state, action->state)) {
        // Putting back the whole copy would also restore the slot from before the update and so
        // lose track of a model loaded during it.
        const CharacterModelSlot idle_model = action->idle_model;  // it may just have been loaded
        *action = before;
        action->idle_model = idle_model;
    }
}

GUEST_FUNCTION(sub_000AFDF0, simple_character_update_scripted_walker);
void simple_character_update_scripted_walker(Ptr<ActorRecord> character) {
    simple_character_update_stroller(character);
}

GUEST_FUNCTION(sub_000AFC30, simple_character_release);
void simple_character_release(Ptr<ActorRecord> character) {
    if (const Ptr<ActionRecord> action = action_of(character)) {
        // Has to come before the record is freed, because it works on the record.
        character_model_release_body(character, *action);
        simple_character_free(character);
    }
}

GUEST_FUNCTION(sub_000B0210, simple_character_release_twin);
void simple_character_release_twin(Ptr<ActorRecord> character) {
    simple_character_release(character);
}

GUEST_FUNCTION(sub_000B0090, simple_character_release_with_walker);
void simple_character_release_with_walker(Ptr<ActorRecord> character) {
    if (const Ptr<ActionRecord> action = action_of(character)) {
        // The walker is reached through the record, so it leaves the table before
        // simple_character_release frees that record.
        walker_table_remove(*level_walkers, action->walker);
        simple_character_release(character);
    }
}

GUEST_FUNCTION(sub_000AFD90, simple_character_free);
void simple_character_free(Ptr<ActorRecord> character) {
    heap_free(character->controller);
    // With the pointer null, a further update or release finds no action and does nothing.
    character->controller = nullptr;
}

GUEST_FUNCTION(sub_000B9F00, simple_character_free_second_block);
void simple_character_free_second_block(Ptr<ActorRecord> object) {
    // This block hangs on state_path and not on the controller, so an action record is left alone.
    heap_free(object->state_path);
    object->state_path = nullptr;
}

}  // namespace title
