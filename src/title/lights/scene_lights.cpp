// Each light's strength follows three fades: its own, that of the light spell, and that of what is near the hero.
#include "title/lights/scene_lights.h"

#include <algorithm>
#include <cstring>
#include <string>

#include "title/drawing/render_light.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_object_bounds.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/light_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/shadows/shadow_record.h"
#include "title/shadows/shadow_texture_pool.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/log_once.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Keeps two lists of lights, filled up to their counts: named lights, which hang on the room
// models of the same name, and object lights, which hang on one object's frame. Calls from outside
// change only targets, such as a light's is_on bit, proximity_is_high and light_spell_burns;
// scene_light_update then moves the fades towards them and writes the strengths to the light
// nodes. The main light stands apart from both lists: scene_light_load_level makes it, and it is
// linked to the holder's frame as long as the spell burns. scene_light_init has to come before
// lights are added, as it sets both counts to 0.
constexpr Number light_blend_step{0x1FABDC, 0.02};

std::span<NamedLight> all_named() {
    return named_lights.first(*named_light_count);
}

std::span<ObjectLight> all_object_lights() {
    return object_lights.first(*object_light_count);
}

/// What the rays of the light picture are like at first: half of them are long, half go round.
void scatter_rays() {
    constexpr Number least_short_length{0x205464, 0.15};
    constexpr Number length_range{0x204A38, 0.3}, short_length_range{0x1FAC38, 0.1};
    constexpr Number half_swing{0x1FB5F4, 0.25};
    constexpr Number half_spread{0x1FB608, 0.6};
    constexpr Number spread{0x1FB5A0, 1.2};
    // Twice this number has to fit into light_spell_rays, which holds 50.
    constexpr u32 half = 25;
    const auto random = [](f64 range, f64 begin) { return static_cast<f32>(range * random_f32() + begin); };
    for (u32 i = 0; i < 2 * half; ++i) {
        LightSpellRay& ray = light_spell_rays[i];
        if (i < half) {
            ray.angle = random(spread, -half_spread);
            // half_spread serves as the least length here as well: long rays measure 0.6 to 0.9,
            // within 0.6 radians to either side.
            ray.length = random(length_range, half_spread);
        } else {
            ray.angle = random(effect_full_turn, 0);
            // Short rays measure 0.15 to 0.25 and may point anywhere in the whole turn.
            ray.length = random(short_length_range, least_short_length);
        }
        ray.swing = random(0.5, -half_swing);
        ray.phase = static_cast<f32>(random_f32());
    }
}

// Takes the pointer by reference to clear it in its owner, so that a second call for the same
// light does nothing.
void destroy(Ptr<LightNode>& light) {
    if (light) {
        scene_frame_destroy(light);
        light = nullptr;
    }
}

/// Takes the lights of a level out of a list, and keeps the others in their order.
template <class Light>
void release_lights_of(Ptr<LevelSlot> level, std::span<Light> lights, u32& count) {
    const auto rest = std::ranges::remove_if(lights, [=](Light& light) {
        const bool goes = light.level == level;
        if (goes) {
            destroy(light.light);
        }
        return goes;
    });
    // remove_if moves the kept lights to the front and returns the tail that is left over. Of five
    // lights with two of this level, rest has two and the count becomes 3. What lies behind the
    // count is stale and is not read, as all_named and all_object_lights end at the count.
    count -= static_cast<u32>(rest.size());
}

/// Calls a function with each of the lights and the room's models of its name.
template <class Function>
void for_each_lit_part(const RoomRecord& room, std::span<NamedLight> lights, Function function) {
    // Several parts may bear the same name, so the function can be called more than once for one
    // light. Parts without a frame, or whose frame is no model, are passed over.
    for (const RoomInstance& part : items(room.instances, room.instance_count)) {
        if (!part.frame || part.frame->type != *model_node_type) {
            continue;
        }
        for (NamedLight& light : lights) {
            if (text_equals(light.name, part.name)) {
                function(light, part.frame);
            }
        }
    }
}

void light_part(NamedLight& light, Ptr<SceneFrame> part) {
    scene_frame_unlink(part, light.light);  // a room that is left through a door can be switched on twice
    scene_frame_link_add(part, light.light, SceneLink::to_light);
    // The part gets every mask bit but the highest, which is the one that scene_light_add_named
    // gives to the node as its exclusion mask.
    named_object_set_light_mask(part, all_other_lights);
    light.frame = part;
}

}  // namespace

// Sets the counts to 0 without destroying a node, so lights of an earlier level must have gone
// through scene_light_shutdown before. The main light is not made here but in
// scene_light_load_level.
GUEST_FUNCTION(sub_000ED510, scene_light_init);
void scene_light_init() {
    constexpr u32 side = 256, bits = 16;
    *proximity_is_high = 0;
    *proximity_light_level = 0;
    *light_spell_burns = 0;
    *light_spell_level = 0;
    *named_light_count = *object_light_count = 0;
    *light_spell_picture = texture_record_create_blank(side, side, bits);
    // Without a texture the pointer stays null and the lights work all the same.
    if (*light_spell_picture) {
        texture_record_set_filter(*light_spell_picture, 1, 1);
    }
    scatter_rays();
    *light_spell_holder = nullptr;
    *next_light_spell_strength = 1;
}

GUEST_FUNCTION(sub_000ED610, scene_light_shutdown);
void scene_light_shutdown() {
    if (*light_spell_picture) {
        texture_record_release(*light_spell_picture);
        *light_spell_picture = nullptr;
    }
    // Both lists are walked before the counts are cleared, because the spans take their length
    // from them.
    for (NamedLight& light : all_named()) {
        destroy(light.light);
    }
    for (ObjectLight& light : all_object_lights()) {
        destroy(light.light);
    }
    *named_light_count = *object_light_count = 0;
}

GUEST_FUNCTION(sub_000ED680, scene_light_release_level);
// Compares slots by address with the one that current_level_slot held when the light was added.
void scene_light_release_level(Ptr<LevelSlot> level) {
    release_lights_of(level, all_named(), *named_light_count);
    release_lights_of(level, all_object_lights(), *object_light_count);
}

GUEST_FUNCTION(sub_000ED990, scene_light_load_level);
void scene_light_load_level() {
    // A hair less than a quarter turn, which is 1.5707963.
    constexpr f32 down_angle = 1.570795f;
    *scene_main_light =
        light_node_create(Text{0x20AEFC, "main light"}, {.kind = LightParams::directional, .strength = 1});
    if (*scene_main_light) {
        Mat4 down = identity;
        mat4_set_euler_angles(down, down_angle, 0, 0);
        scene_frame_place(*scene_main_light, down);
    }
}

GUEST_FUNCTION(sub_000EDA20, scene_light_reset);
// Leaves a null pointer behind, after which scene_light_set_spell_burns stores its flag but links
// nothing.
void scene_light_reset() {
    destroy(*scene_main_light);
}

// ---- Lights ----

constexpr Text scene_light_name{0x20AEF8, "lit"};  // of the frames of named lights and object lights

GUEST_FUNCTION(sub_000EE470, scene_light_add_named);
void scene_light_add_named(Ptr<char> name, u32, u32 needs_flag) {
    // At most 31 characters pass, which leaves room for the closing zero in the 32 bytes that
    // strcpy fills below.
    if (std::strlen(&*name) >= sizeof(NamedLight::name)) {
        return log_once(std::string("[LIGHT] a part's name is too long to light it: ") + name.get());
    }
    const auto has_name = [=](NamedLight& light) { return text_equals(light.name, name); };
    // A name that exists keeps its light as it is, even if needs_flag differs this time. Both
    // checks come before the node is created, so nothing has to be given back.
    if (*named_light_count >= u32{named_lights.size()} || std::ranges::any_of(all_named(), has_name)) {
        return;
    }
    const Ptr<LightNode> node =
        light_node_create(scene_light_name, {.kind = LightParams::ambient, .colour = {1, 1, 1}, .alpha = 1});
    if (!node) {
        return;
    }
    light_node_set_exclusion_mask(node, scene_light_mask);
    NamedLight& light = named_lights[(*named_light_count)++];
    // Writes the whole entry, since a removed light may have left its values there: frame becomes
    // null, brightness 0 and is_on clear. The name has to be copied afterwards, as this clears it
    // too.
    light = {.flags = static_cast<u16>(needs_flag ? NamedLight::needs_flag : 0),
             .light = node,
             .level = *current_level_slot};
    std::strcpy(light.name, &*name);
    // Rooms that are active already had their callback before this light existed, so it is hung on
    // their parts here. Other rooms do it in scene_light_room_activated. The span holds the new
    // light alone, which leaves the links of the others untouched.
    for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
        if (room->is_active) {
            for_each_lit_part(*room, {&light, 1}, light_part);
        }
    }
}

GUEST_FUNCTION(sub_000ED7B0, scene_light_add_object);
void scene_light_add_object(Ptr<NamedObject> object) {
    if (!object || !object->frame || *object_light_count >= u32{object_lights.size()} ||
        std::ranges::count(all_object_lights(), object, &ObjectLight::object)) {
        return;
    }
    const Ptr<LightNode> node = light_node_create(
        scene_light_name, {.kind = LightParams::directional, .colour = {0, 1, 0}, .alpha = 1, .strength = 1});
    if (!node) {
        return;
    }
    // Tilts the up direction slightly. Were it exactly (0, 1, 0), its cross product with (0, -1,
    // 0) would be zero and give no first axis; with the slant it is about 0.0014 long and can be
    // normalised.
    constexpr Number slant{0x204C64, 0.001};
    const Vec3 up{slant, 1, slant};
    Mat4 place = identity;
    place.axis(0) = normalised(cross(up, {0, -1, 0}));
    place.axis(1) = normalised(cross(place.axis(0), up));
    place.axis(2) = up;
    scene_frame_place(node, place);
    scene_frame_skip_blend(node);
    object_lights[(*object_light_count)++] = {object, node, *current_level_slot};
    scene_frame_link_add(object->frame, node, SceneLink::to_light);
}

GUEST_FUNCTION(sub_000EDA40, scene_light_switch_named);
void scene_light_switch_named(Ptr<char> name, u32 on) {
    for (NamedLight& light : all_named()) {
        if (text_equals(light.name, name)) {
            // Changes this one bit and keeps needs_flag. The brightness follows in
            // scene_light_update, in about 50 ticks from dark to full.
            light.flags = static_cast<u16>(on ? light.flags | NamedLight::is_on : light.flags & ~NamedLight::is_on);
        }
    }
}

GUEST_FUNCTION(sub_000EDA90, scene_light_is_named_on);
bool scene_light_is_named_on(Ptr<char> name) {
    // Asks for the bit and not for the brightness, so the answer is yes as soon as the light is
    // switched on, while it is still dark.
    return *light_spell_burns && (!*name || std::ranges::any_of(all_named(), [=](NamedLight& light) {
        return light.flags & NamedLight::is_on && text_equals(light.name, name);
    }));
}

// ---- Rooms ----

GUEST_FUNCTION(sub_000ED970, scene_light_add_callbacks);
void scene_light_add_callbacks() {
    room_callback_add(scene_light_room_activated, scene_light_room_deactivated, 0);
}

GUEST_FUNCTION(sub_000ED3D0, scene_light_room_activated);
void scene_light_room_activated(Ptr<RoomRecord> room, u32) {
    for_each_lit_part(*room, all_named(), light_part);
}

GUEST_FUNCTION(sub_000ED470, scene_light_room_deactivated);
void scene_light_room_deactivated(Ptr<RoomRecord> room, u32) {
    for_each_lit_part(*room, all_named(), [](NamedLight& light, Ptr<SceneFrame> part) {
        scene_frame_unlink(part, light.light);
        // A null frame makes scene_light_update pass over the light.
        light.frame = nullptr;
    });
}

// ---- Every tick ----

/// Moves a value of 0 to 1 towards one of its ends.
static f32 faded(f32 value, bool up, f64 step) {
    // The clamp makes the fade end exactly at 0 or 1: 0.99 and a step of 0.02 give 1, not 1.01.
    return static_cast<f32>(std::clamp(up ? value + step : value - step, 0.0, 1.0));
}

GUEST_FUNCTION(sub_000EE1A0, scene_light_update);
void scene_light_update() {
    constexpr Number fading_step{0x1FB4F4, 0.02};
    const f64 step = fading_step;  // in a tick
    // Done in every tick of such a level, so a call of scene_light_set_proximity_low does not last
    // there.
    if (level_is_beam_duel()) {
        *proximity_is_high = 1;
        *proximity_light_level = 1;
    }
    *proximity_light_level = faded(*proximity_light_level, *proximity_is_high != 0, step);
    *light_spell_level = faded(*light_spell_level, *light_spell_burns != 0, step);
    for (NamedLight& light : all_named()) {
        // The brightness stands still meanwhile. A light that is switched while its room is
        // inactive begins to fade once it hangs on a part again.
        if (!light.frame) {
            continue;
        }
        light.brightness = faded(light.brightness, light.flags & NamedLight::is_on, light_blend_step);
        // The two kinds cross-fade. With brightness 1, spell level 0.5 and proximity level 0.3, a
        // light with needs_flag gets 0.15 and one without it 0.35.
        const f32 share = light.flags & NamedLight::needs_flag ? *proximity_light_level : 1 - *proximity_light_level;
        light_node_set_params(light.light, {.kind = LightParams::ambient,
                                            .colour = {1, 1, 1},
                                            .strength = light.brightness * *light_spell_level * share});
    }
    // Five times the spell level reaches 1 at a level of 0.2, so these lights are full after some
    // 10 ticks, and begin to dim only in the last 10 when the spell goes out.
    for (const ObjectLight& light : all_object_lights()) {
        light_node_set_params(light.light, {.kind = LightParams::directional,
                                            .colour = {0, 1, 0},
                                            .strength = std::min(5 * *light_spell_level, 1.0f)});
    }
}

// ---- The light spell ----

GUEST_FUNCTION(sub_000EDB00, scene_light_set_proximity_high);
// Sets only the target; proximity_light_level needs about 50 ticks from one end to the other.
void scene_light_set_proximity_high() {
    *proximity_is_high = 1;
}

GUEST_FUNCTION(sub_000EDB10, scene_light_set_proximity_low);
void scene_light_set_proximity_low() {
    *proximity_is_high = 0;
}

/// Lets the main light throw the light picture on the ground.
static void light_ground(Ptr<SceneFrame> holder) {
    constexpr f32 near_distance = 1950, far_distance = 2600;
    constexpr u16 own_texture = 1;
    constexpr u8 flags = 35;
    *light_spell_strength = *next_light_spell_strength;
    *next_light_spell_strength = 1;
    shadow_params_set(holder, near_distance, far_distance, own_texture);
    scene_frame_link_add(holder, *scene_main_light, SceneLink::to_shadow_light);
    shadow_params_mark_all();
    shadow_params_set_flags(holder, flags);
    // This strength holds for one lighting: next_light_spell_strength is back at 1 by now, unless
    // scene_light_set_strength is called again.
    shadow_params_set_intensity(holder, *light_spell_strength);
}

GUEST_FUNCTION(sub_000EDB20, scene_light_set_spell_burns);
// Acts only on a change, so a repeated call neither links the main light twice nor uses up the
// next strength. The flag is stored last because the comparisons need its old value.
void scene_light_set_spell_burns(u32 burns) {
    const Ptr<SceneFrame> holder = *light_spell_holder ? (*light_spell_holder)->frame : nullptr;
    if (holder && *scene_main_light) {
        if (!*light_spell_burns && burns) {
            light_ground(holder);
        } else if (*light_spell_burns && !burns) {
            // The main light leaves at once, whereas the named lights fade out with
            // light_spell_level.
            scene_frame_unlink(holder, *scene_main_light);
        }
    }
    *light_spell_burns = burns;
}

GUEST_FUNCTION(sub_000EE430, scene_light_set_strength);
// Does not touch a spell that burns already. In the bounce lesson 1 becomes 0.9.
void scene_light_set_strength(f32 strength) {
    constexpr Number share_in_bounce_lesson{0x201130, 0.9};
    const f64 share = *current_level == Level::bounce_lesson ? f64{share_in_bounce_lesson} : 1;
    *next_light_spell_strength = static_cast<f32>(strength * share);
}

GUEST_FUNCTION(sub_000EE460, scene_light_get_strength);
f64 scene_light_get_strength() {
    return *light_spell_strength;
}

GUEST_FUNCTION(sub_000EDA30, scene_light_get_texture);
// Null before scene_light_init, after scene_light_shutdown, or when the texture could not be
// created.
Ptr<TextureRecord> scene_light_get_texture() {
    return *light_spell_picture;
}

}  // namespace title
