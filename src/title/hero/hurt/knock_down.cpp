// Fades the screen when the hero is knocked down, takes the partly spent health and brings him back.
#include "title/hero/hurt/knock_down.h"

#include <algorithm>

#include "title/actors/actor_animation.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/camera/camera_manager.h"
#include "title/camera/follow_camera.h"
#include "title/creatures/thrower_actions.h"
#include "title/drawing/render_device.h"
#include "title/effects/screen/screen_fade.h"
#include "title/effects/screen/screen_tint.h"
#include "title/files/resource_loader.h"
#include "title/hero/controller.h"
#include "title/hero/hold.h"
#include "title/hero/hurt/health.h"
#include "title/hero/update.h"
#include "title/hero/walking/placement.h"
#include "title/hud/context_action.h"
#include "title/hud/inventory_hud.h"
#include "title/hud/quest_item_notice.h"
#include "title/hud/timed_icon.h"
#include "title/level_files/level_object_loader.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/value_reading.h"
#include "title/sound/music_cue.h"
#include "title/sound/sound_emitter.h"
#include "title/special_levels/hub_frame.h"
#include "title/special_levels/sinking_part.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"

namespace title {

constexpr Number health_of_unit{0x1FABB8, 100};  // 100
constexpr f32 fade_time = 1;                     // seconds

GUEST_FUNCTION(sub_00091030, hero_knock_down_update_collapse);
void hero_knock_down_update_collapse(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr f32 safe_time = 5;  // seconds
    if (controller->state != HeroState::collapsing || actor_is_animated(hero)) {
        return;
    }
    post_to_bindings(*health_gone_event, [&](const EventBinding& binding) { return binding.target == hero; });
    controller->state = HeroState::knocked_down;
    hero_knock_down_start();
    actor_hold_start(hero->message, safe_time, 1, 0);
}

GUEST_FUNCTION(sub_000916F0, hero_camera_effect_stop);
void hero_camera_effect_stop() {
    if (*drain_time > -1) {
        screen_tint_stop();
        *drain_time = -1;
    }
}

GUEST_FUNCTION(sub_0009C420, hero_knock_down_cancel);
void hero_knock_down_cancel() {
    *knock_down_state = KnockDownState::none;
}

bool hero_is_brought_back() {
    return *knock_down_state != KnockDownState::none;
}

/// The hero keeps his whole units of health. A full one counts as spent.
static void take_partial_unit() {
    constexpr Number units_of_health{0x1FABC8, 0.01}, loss_factor{0x205484, -0.01};
    constexpr u8 unit = 100;
    constexpr f32 least_rest = 1;

    const f32 health = player_progress->health;
    const f32 spent_and_kept = health * units_of_health;  // rounded, so that full units stay whole
    u8 units = static_cast<u8>(spent_and_kept);
    if (static_cast<u8>(static_cast<s32>(health)) % unit == 0 && units != 0) {
        --units;
    }
    *kept_health_units = units;
    const f64 loss = health - (units * health_of_unit + least_rest);
    if (loss > 0) {
        hero_health_change(static_cast<f32>(loss * loss_factor));
    }
}

constexpr Ptr<b8> respawns_at_matrix{0x33E195};       // the hero is put at respawn_matrix instead of at respawn_point
constexpr Ptr<b8> knock_down_takes_health{0x33E228};  // the rest of a unit of health is lost

GUEST_FUNCTION(sub_0009C430, hero_knock_down_start);
void hero_knock_down_start(bool take_health, Callback<void()> completed) {
    if (completed || *knock_down_state == KnockDownState::none) {
        *knock_down_callback = completed;  // who has knocked him down before still waits for the end
    }
    *knock_down_state = KnockDownState::darkening;
    screen_fade_start_to_black(fade_time);
    *respawns_at_matrix = false;
    *knock_down_takes_health = take_health;
    if (take_health) {
        take_partial_unit();
    }
    spell_cast_end(*hero_actor, hero_controller_get());
}

namespace {

/// Moves the hero to another room at once. What he has hung from or stood on no longer carries him.
void put_hero(Ptr<SceneFrame> room, const Mat4& place) {
    const Ptr<SceneFrame> frame = (*hero_actor)->frame;
    hero_support_forget();
    scene_frame_change_parent(frame, room);
    scene_frame_place(frame, place);
    scene_frame_skip_blend(frame);
}

/// The hero is not brought back before these have been heard to their end.
bool is_heard(Ptr<char> name) {
    const Ptr<NamedObject> sound = named_object_find(name);
    return sound && !(sound->flags & NamedObject::frozen) &&
           sound_emitter_is_heard(sound->frame.as<SoundEmitterObject>());
}

void restore_health() {
    constexpr Number rest{0x1FABD0, 50};
    if (*knock_down_takes_health) {
        player_progress->health = static_cast<f32>(*kept_health_units * health_of_unit + rest);
        *hero_health_target = player_progress->health;
    }
}

/// On which the hero hangs at respawn_matrix; nobody is known to set it.
constexpr Ptr<Ptr<SceneFrame>> respawn_room_frame{held<0x33E220>};

/// Who flew gets off first, also when a camera shot has held him since, and the picture stays black until he can walk.
/// For his course and the level's scripts the flight has not ended: they may let him try again as soon as he is back.
bool stands_again(Ptr<HeroController> controller) {
    const bool is_held = controller->state == HeroState::held;
    if ((is_held ? kept_controller : controller)->state != HeroState::flying) {
        spell_cast_end(*hero_actor, controller);  // he may have cast another while the picture darkened
        controller->state = HeroState::start_on_foot;
    } else if (controller->flight.state != FlightRecord::waiting_for_models) {
        flight_get_off(*hero_actor, controller);
    } else {
        flight_landing_finish(*hero_actor, controller);
    }
    return controller->state == HeroState::start_on_foot;
}

void bring_back() {
    if (!screen_fade_await_black(fade_time) || is_heard(Text{0x2063BC, "fall sound 1"}) ||
        is_heard(Text{0x2063AC, "fall sound 2"})) {
        return;
    }
    if (const Ptr<HeroController> controller = hero_controller_get(); controller && !stands_again(controller)) {
        return;
    }
    restore_health();
    hero_camera_effect_stop();
    hero_knock_down_check_place();

    const Ptr<NamedObject> point = *level_respawn_point;
    const Ptr<RoomRecord> room = point && point->frame ? room_find_by_frame(point->frame) : nullptr;
    const bool is_barred = *respawns_at_matrix || (point && point->flags & NamedObject::switched_off);
    if (room && !(is_barred && *respawn_room_frame)) {  // even a barred point is better than the place of his fall
        put_hero(room->frame, scene_frame_world(point->frame));
        room_file_object(*hero_actor);
    } else {
        hero_knock_down_place_at_respawn();
    }
    *knock_down_state = KnockDownState::moved;
}

/// Loads and shows the rooms around his new place before the picture comes back.
void settle_rooms() {
    timed_icon_restart();
    context_action_offer(ContextAction::none);
    room_table_update();
    render_device_finish();
    resource_tick_unloads();
    resource_tick_unloads();
    if (*inventory_level) {
        hub_frame_update_floor_band();
    }
    room_table_update();
    room_table_release_frames();
    follow_camera_place();
    const bool looks_around = *camera_mode == CameraMode::look_around;
    camera_manager_request_mode(CameraMode::follow);
    if (looks_around) {
        camera_manager_update();  // shows him: nobody hears of a hidden hero that he is back
    }
}

void post_return(Ptr<char> room_name) {
    post_to_bindings(*hero_respawn_event, [&](const EventBinding& binding) {
        const Ptr<char> name = value_text(binding.first_parameter);
        return !name || text_equals(name, room_name);
    });
    event_post(*hero_respawn_event, *root_object, (*root_object).address);
    event_post(*knock_down_over_event, nullptr, 0);
}

/// A door through which he did not get may have put these rooms away, and nothing else brings them back.
void restore_rooms(Ptr<RoomRecord> here) {
    const auto is_gone = [](const RoomInstance& instance) { return !instance.frame; };
    if (here->is_active && std::ranges::any_of(items(here->instances, here->instance_count), is_gone)) {
        room_create_instances(here);
        room_table_force_update();
    }
}

void go_on() {
    // The music goes on when the hero is brought back in this room.
    constexpr Text kept_music_room_name{0x2063CC, "music room"};
    if (!*current_room) {
        return;
    }
    if (!(*current_room)->is_ready) {
        restore_rooms(*current_room);
        return;
    }
    if (*current_level == Level::cutting_lesson) {
        thrower_reset();
    }
    settle_rooms();
    if (*knock_down_callback) {
        (*knock_down_callback)();
    }
    screen_fade_start_to_picture(fade_time);

    const Ptr<SceneFrame> room = scene_frame_parent((*hero_actor)->frame);
    const Ptr<char> room_name = room ? room->name : empty_text;
    if (!text_equals(room_name, kept_music_room_name)) {
        music_cue_enable();
        music_cue_clear_global();
    }
    post_return(room_name);
    *knock_down_state = KnockDownState::none;
    quest_item_notice_open_late();
}

}  // namespace

GUEST_FUNCTION(sub_0009C6C0, hero_knock_down_update);
void hero_knock_down_update() {
    switch (*knock_down_state) {
        case KnockDownState::darkening:
            bring_back();
            break;
        case KnockDownState::moved:
            go_on();
            break;
        default:
            break;
    }
}

constexpr Ptr<Mat4> respawn_matrix{0x33E1E0};  // nobody is known to set it

GUEST_FUNCTION(sub_0009C510, hero_knock_down_place_at_respawn);
void hero_knock_down_place_at_respawn() {
    if (*respawn_room_frame) {
        put_hero(*respawn_room_frame, *respawn_matrix);
    }
}

GUEST_FUNCTION(sub_0009C570, hero_knock_down_check_place);
void hero_knock_down_check_place() {
    constexpr Number reach_squared{0x2063A0, 800};
    constexpr Text danger_place_name{0x2063A4, "pit"};  // object of the cutting lesson
    // Object of the cutting lesson at which the hero is put when he was near danger_place_name.
    constexpr Text safe_place_name{0x206390, "safe place"};
    if (*current_level != Level::cutting_lesson || !*current_room ||
        !text_equals((*current_room)->frame->name, sinking_level_room_b_name)) {
        return;
    }
    const Ptr<NamedObject> danger = named_object_find(danger_place_name);
    const Ptr<NamedObject> safe_place = named_object_find(safe_place_name);
    if (danger && safe_place &&
        reach_squared > distance_squared(actor_position(*hero_actor), scene_frame_world(danger->frame).translation())) {
        scene_frame_place((*hero_actor)->frame, scene_frame_world(safe_place->frame));
        scene_frame_skip_blend((*hero_actor)->frame);
    }
}

}  // namespace title
