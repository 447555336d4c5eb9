// Two cutscenes with a glow: one at a target that somebody shoots at, one in the camera's room. The game runs its own
// code for them.
#include "title/actors/actor_record.h"
#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/staged_events.h"
#include "title/cutscenes/staged_scenes.h"
#include "title/cutscenes/staging_state.h"
#include "title/effects/effect_names.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/effect_spawn.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// The target

Ptr<NamedObject> find_target() {
    return named_object_find(Text{0x208B2C, "level 19 object"});
}

void create_target_glow() {
    constexpr Text glow_class_name{0x20A3EC, "glow"};
    *target_glow = effect_create_by_name(glow_class_name, glow_class_name);
    // The glow is already stored in target_glow, where the later stop event and
    // staging_state_close find it.
    effect_object_command(*target_glow, EffectCommand::start, 1);
    // Without a target the glow exists but hangs nowhere. It is not created again, since its
    // pointer is set.
    if (const Ptr<NamedObject> target = find_target()) {
        staged_frame_hang(target->frame, *target_glow);
    }
}

void shoot_at_target() {
    const auto shooter = named_object_find(Text{0x208AA4, "l28_2"}).as<ActorRecord>();
    const Ptr<EffectObject> charge = effect_part_find(shooter, Text{0x20A3BC, " bolt"});
    const Ptr<NamedObject> target = find_target();
    // Only local variables have been set so far, so a missing charge or target leaves the shared
    // aiming state untouched.
    if (!charge || !target || !target->frame) {
        return;
    }
    // The aim is set up between this stop and the launch. The aim point is the world position of
    // the target's frame plus its centre, added without turning it with the frame.
    effect_object_command(charge, EffectCommand::stop, 1);
    *aiming_actor = shooter;
    *aim_point_owner = target;
    *aim_point = scene_frame_world(target->frame).translation() + target->centre;
    // The launch gets no target as an argument, so the aiming state has to be complete before it.
    // Afterwards only aim_point_owner is cleared; aiming_actor and aim_point keep their values.
    effect_object_launch_plain(charge, nullptr);
    *aim_point_owner = nullptr;
}

}  // namespace

void staged_target_shoot() {
    // The glow comes before the events, so that the last of them has something to stop. With the
    // ticks written here the charge starts past 150, the shot follows past 260, and the glow stops
    // past 320.
    if (*cutscene_clock > 0 && !*target_glow) {
        create_target_glow();
    }
    staged_events_run({
        {Ptr<b8>{0x347038}, Number{0x206D5C, 150},
         [] {
             staged_effects_command({Text{0x20A3D0, "shooter charge"}}, EffectCommand::start, 0.4f);
         }},
        {Ptr<b8>{0x347019}, Number{0x1FB564, 260}, shoot_at_target},
        {Ptr<b8>{0x347004}, Number{0x20A3B8, 320}, [] { effect_object_command(*target_glow, EffectCommand::stop, 1); }},
    });
}

namespace {

// The room

void start_glow() {
    effect_object_command(*room_effect, EffectCommand::start, 1);
}

void stop_glow() {
    effect_object_command(*room_effect, EffectCommand::stop, 1);
}

void centre_glow() {
    // The event that calls this comes even if no room was found and no glow created.
    if (*room_effect) {
        scene_frame_place(*room_effect, identity);
    }
}

void create_room_glow() {
    // The room is the camera's at this moment; the glow stays there if the camera moves on.
    // Without a room the pointer stays null, and staged_room_glow tries again in the next frame.
    const Ptr<RoomRecord> room = room_find_by_frame(*view_camera);
    *room_effect = room ? effect_create_by_name(Text{0x20A39C, "room glow"}, Text{0x20A3B4, "rg"}) : nullptr;
    if (*room_effect) {
        centre_glow();
        scene_frame_attach(room->frame, *room_effect, SceneLink::is_visitor);
        start_glow();
    }
}

}  // namespace

void staged_room_glow() {
    constexpr Number creation_tick{0x1FB500, 310};
    // These two ticks have no value in the source and are read from the game's memory at each
    // call.
    constexpr Ptr<const f64> second_start_tick{0x20A380}, third_start_tick{0x20A378};
    if (*cutscene_clock > creation_tick && !*room_effect) {
        create_room_glow();
    }
    // The list is not sorted by tick: the stop at 572 stands behind the one at 600. When one frame
    // makes several events due, they run in the order written, so the last one decides whether the
    // glow is on.
    staged_events_run({
        {Ptr<b8>{0x3470D0}, Number{0x1FABCC, 400}, centre_glow},
        {Ptr<b8>{0x347070}, Number{0x207314, 600}, stop_glow},
        {Ptr<b8>{0x3470D2}, *second_start_tick, start_glow},
        {Ptr<b8>{0x347073}, Number{0x1FB528, 572}, stop_glow},
        {Ptr<b8>{0x34707C}, *third_start_tick, start_glow},
        {Ptr<b8>{0x347071}, Number{0x207A20, 650}, stop_glow},
    });
}

}  // namespace title
