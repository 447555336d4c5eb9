// A launcher takes turns with its targets, which fly off as bolts.
#include "title/effects/scenery/effect_launcher.h"

#include <algorithm>

#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/spells/fire_spell_charge.h"
#include "title/effects/sprites/particle_ball.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/sound/object_sound.h"
#include "title/spells/bolt_slots.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

// Fires one of up to three target effects at a steady rate. Each update first looks for targets
// still missing, then counts the time and, when a shot is due, launches an idle target unless the
// launcher cannot be seen from the room of the camera. Size, acceleration and speed are only
// stored by their setters and reach a target when it is launched.
GUEST_FUNCTION(sub_000F7010, effect_launcher_create);
Ptr<EffectLauncher> effect_launcher_create(Ptr<char> name) {
    constexpr Number usual_rate{0x1FB5EC, 0.4};
    const auto effect = effect_create<EffectLauncher>(name, effect_launcher_node_type);
    if (effect) {
        effect->rate = usual_rate;
        effect->speed = effect->size = 1;
        effect->unread_argument = 1;
        effect->update = effect_launcher_update;
        // Begins at a random point of the interval, 0 to 2.5 seconds at the usual rate, so
        // launchers created together do not fire in step. The rate has to be set before this.
        effect->timer = static_cast<f32>(random_f32() / effect->rate);
    }
    return effect;
}

GUEST_FUNCTION(sub_000F6F30, effect_launcher_set_size);
void effect_launcher_set_size(Ptr<EffectLauncher> effect, f32 size) {
    effect->size = size;
}

GUEST_FUNCTION(sub_000F6F50, effect_launcher_set_acceleration);
void effect_launcher_set_acceleration(Ptr<EffectLauncher> effect, f32 value) {
    effect->acceleration = value;
}

GUEST_FUNCTION(sub_000F6F70, effect_launcher_set_speed);
void effect_launcher_set_speed(Ptr<EffectLauncher> effect, f32 speed) {
    effect->speed = speed;
}

GUEST_FUNCTION(sub_000F6F90, effect_launcher_set_unread_argument);
void effect_launcher_set_unread_argument(Ptr<EffectLauncher> effect, s32 value) {
    effect->unread_argument = value;
}

// ---- Rooms from which a launcher cannot be seen ----

namespace {

// One row for each room of the camera, with the rooms whose launchers it cannot see. Places not
// filled stay null, and is_same matches null with nothing.
struct Blind {
    Ptr<char> view;
    Ptr<char> launchers[3];
};
constexpr Text room_1{0x20A920, "r9"}, room_2{0x20C014, "r10"}, room_3{0x20C010, "r11"}, room_4{0x20621C, "r12"};
// A row counts in one direction only: r11 lists r10, but r10 does not list r11. Only the first row
// for a view is looked at, so a room needs its whole list in one row.
constexpr Blind blind_rooms[] = {
    {room_1, {room_2, room_4}},
    {room_2, {room_1}},
    {room_3, {room_4, room_2}},
    {room_4, {room_3, room_2, room_1}},
    {Text{0x20C00C, "r13"}, {room_1, room_2}},
    {Text{0x20C008, "r14"}, {room_1, room_2}},
    {Text{0x20C004, "r15"}, {room_2}},
    {Text{0x20C000, "r16"}, {room_2}},
    {Text{0x20BFFC, "r17"}, {room_1, room_2}},
};

/// The name of the room in which a frame is; null outside of all rooms.
Ptr<char> room_name_of(Ptr<SceneFrame> frame) {
    const Ptr<RoomRecord> room = frame ? room_find_by_frame(frame) : nullptr;
    return room ? room->frame->name : nullptr;
}

bool is_same(Ptr<char> name, Ptr<char> other) {
    return name && other && text_equals(name, other);
}

// Applies to the fire lesson alone. A camera or launcher outside of all rooms has no name, so it
// counts as in sight.
bool is_out_of_sight(Ptr<char> view, Ptr<char> launcher) {
    if (*current_level != Level::fire_lesson) {
        return false;
    }
    const auto row = std::ranges::find_if(blind_rooms, [=](const Blind& blind) { return is_same(view, blind.view); });
    return row != std::end(blind_rooms) &&
           std::ranges::any_of(row->launchers, [=](Ptr<char> name) { return is_same(launcher, name); });
}

void find_targets(EffectLauncher& effect) {
    for (int i = 0; i < 3; ++i) {
        // A target once found is kept and not looked up again; an empty place is tried anew in
        // each update.
        const Ptr<NamedObject> target = effect.targets[i] || !effect.object
                                            ? nullptr
                                            : named_object_find_part(effect.object, launcher_target_suffixes[i]);
        if (target) {
            effect.targets[i] = target->frame.as<EffectObject>();
            fire_spell_charge_set_rays(effect.targets[i], target.address);
            // The sound is looked up only in the moment its target is found, and may be missing.
            effect.sounds[i] = named_object_find_part(target, Text{0x20BFD0, " sound"}).as<ObjectSound>();
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_000F6BF0, effect_launcher_update);
void effect_launcher_update(Ptr<EffectLauncher> effect) {
    const Ptr<char> view_room = room_name_of(*view_camera);
    // Stands before the test for hidden, so that a hidden launcher collects its targets too.
    find_targets(*effect);
    // The rate is a divisor below, so 0 or less switches the launcher off.
    if (effect->is(SceneFrame::hidden) || !(effect->rate > 0)) {
        return;
    }
    // Time counts half while the camera is in r9: at a rate of 0.4 a shot comes after 5 seconds
    // instead of 2.5.
    effect->timer += *effect_frame_time * (is_same(view_room, room_1) ? 0.5f : 1.0f);
    if (effect->timer > 1 / effect->rate) {
        // Reset even when the shot is then held back, so none are saved up for the moment the
        // launcher comes into sight.
        effect->timer = 0;
        if (!is_out_of_sight(view_room, room_name_of(effect))) {
            effect_launcher_fire(effect);
        }
    }
}

GUEST_FUNCTION(sub_000F6B60, effect_launcher_fire);
void effect_launcher_fire(Ptr<EffectLauncher> effect) {
    // Tested here as well, since this function can be called without the update.
    if (effect->is(SceneFrame::hidden)) {
        return;
    }
    int chosen = -1;
    for (int i = 0; i < 3; ++i) {
        // A later idle target replaces an earlier one: with 0 and 2 idle, 2 is launched. If none
        // is idle, chosen stays -1 and nothing happens.
        chosen = bolt_slot_is_idle(effect->targets[i]) ? i : chosen;
    }
    const Ptr<EffectObject> target = chosen < 0 ? nullptr : effect->targets[chosen];
    if (!target) {
        return;
    }
    particle_ball_set_scale(target.as<ParticleBall>(), effect->size);
    particle_ball_set_launch_value(target.as<ParticleBall>(), effect->acceleration);
    bolt_slot_launch(effect, target, nullptr, 0, effect->speed);
    if (effect->sounds[chosen]) {
        object_sound_attach(effect->sounds[chosen]);
    }
}

}  // namespace title
