// All glowing parts pulse together.
#include "title/lights/object_glow.h"

#include <algorithm>
#include <bit>

#include "guest/substitute.h"
#include "title/drawing/render_light.h"
#include "title/effects/effect_list.h"
#include "title/files/resource_cache.h"
#include "title/lights/scene_lights.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/objects/named_object_bounds.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

// Keeps a packed list of glowing room parts, each with an ambient light of its own, and fades and
// turns them. object_glow_add appends a record and hands out its index, by which update_part later
// finds the part, links the light to it and sets its strength. object_glow_update moves two phases
// that all parts share: the first gives glow_pulse, the second the angle of turning. A frame needs
// object_glow_store_place before it is turned, because turn reads the place back from the frame.
static constexpr Text glow_light_name{0x20AF24, "child"};

static std::span<GlowRecord> all_glows() {
    return object_glows.first(*glow_count);
}

constexpr Ptr<f32> first_glow_phase{0x34EC80};  // 0 to 1, of glow_pulse

GUEST_FUNCTION(sub_000EE5B0, object_glow_reset);
// Does not touch the lights of the records it drops; destroying them is up to
// object_glow_shutdown.
void object_glow_reset() {
    *glow_count = 0;
    *first_glow_phase = 0;
    *second_glow_phase = 0;
}

GUEST_FUNCTION(sub_000EE5D0, object_glow_shutdown);
void object_glow_shutdown() {
    for (const GlowRecord& glow : all_glows()) {
        scene_frame_destroy(glow.light);
    }
    *glow_count = 0;
}

GUEST_FUNCTION(sub_000EE600, object_glow_release_level);
void object_glow_release_level(Ptr<LevelSlot> level) {
    // The records that stay close the gaps in their old order, so an index from object_glow_add
    // holds only until a record before it is removed. The predicate runs once for each record, so
    // each light is destroyed once.
    const auto rest = std::ranges::remove_if(all_glows(), [=](const GlowRecord& glow) {
        if (glow.level == level) {
            scene_frame_destroy(glow.light);
        }
        return glow.level == level;
    });
    *glow_count -= static_cast<u32>(rest.size());
}

GUEST_FUNCTION(sub_000EE6A0, object_glow_add);
u32 object_glow_add(Ptr<RoomInstance> instance) {
    constexpr u32 none = 0xFFFFFFFF;
    // The light is created only if there is room for its record, so a full list leaves no light
    // without an owner.
    const Ptr<LightNode> light =
        *glow_count < u32{object_glows.size()}
            ? light_node_create(glow_light_name, {.kind = LightParams::ambient, .colour = {1, 1, 1}, .alpha = 1})
            : nullptr;
    if (!light) {
        return none;
    }
    light_node_set_exclusion_mask(light, scene_light_mask);
    // The glow starts dark, and belongs to the level slot that is current at this moment.
    object_glows[*glow_count] = {instance, light, 0, *current_level_slot};
    return (*glow_count)++;
}

static void advance(f32& phase, f64 step) {
    phase = static_cast<f32>(phase + step);
    // Takes off one whole turn and keeps the rest: 0.98 and a step of 0.05 give 0.03. Steps above
    // 1 could leave the phase outside its range.
    if (phase > 1) {
        phase -= 1;
    }
}

GUEST_FUNCTION(sub_000EE760, object_glow_update);
void object_glow_update() {
    constexpr Number turning_rate{0x1FABBC, 0.05}, range{0x1FAC38, 0.1}, middle{0x201130, 0.9};
    advance(*first_glow_phase, *effect_frame_time);
    advance(*second_glow_phase, turning_rate * *effect_frame_time);
    // A phase of 0.25 gives the sine 1 and so a pulse of 1, a phase of 0.75 gives 0.8.
    const f32 angle = static_cast<f32>(*first_glow_phase * effect_full_turn);
    *glow_pulse = static_cast<f32>(math_sine(angle) * range + middle);
}

GUEST_FUNCTION(sub_000EE7F0, object_glow_store_place);
void object_glow_store_place(Ptr<SceneFrame> frame) {
    const Vec3 place = scene_frame_world(frame).translation();
    // The fields hold integers, so the bits of the floats are stored unchanged, and turn reads
    // them back in the same way.
    frame->extra[0] = std::bit_cast<u32>(place.x);
    frame->extra[2] = std::bit_cast<u32>(place.z);
}

/// Places the frame with a rotation of its own.
static void turn(Ptr<SceneFrame> frame, const Vec3& axis) {
    // The angle comes from the phase itself and is not added to the last one, so rounding errors
    // do not pile up.
    const Vec3 angles = axis * static_cast<f32>(*second_glow_phase * effect_full_turn);
    Mat4 place = scene_frame_world(frame);
    mat4_set_euler_angles(place, angles.x, angles.y, angles.z);
    place.translation().x = std::bit_cast<f32>(frame->extra[0]);
    place.translation().z = std::bit_cast<f32>(frame->extra[2]);
    scene_frame_place(frame, place);
}

GUEST_FUNCTION(sub_000EE830, object_glow_turn_x);
void object_glow_turn_x(Ptr<SceneFrame> frame) {
    turn(frame, {1, 0, 0});
}

GUEST_FUNCTION(sub_000EE8A0, object_glow_turn_y);
void object_glow_turn_y(Ptr<SceneFrame> frame) {
    turn(frame, {0, 1, 0});
}

// ---- For images without the game's own code ----

/// Hangs the light on the part once its model is there.
static void link_light(const GlowRecord& glow, Ptr<SceneFrame> part) {
    // A part that is no model node, or whose model is not there yet, stays without a link, and
    // update_part tries again at its next call.
    const ResourceUse<ModelResource> model(part->type == *model_node_type ? part.as<ModelInstance>()->file : nullptr);
    if (model) {
        scene_frame_link_add(part, glow.light, SceneLink::to_light);
        named_object_set_light_mask(part, all_other_lights);
    }
}

/// The part itself stands still, since the hero may stand on it. What hangs on it turns, and what hangs on that
/// tumbles. Which frames turn in which way, only the game knows.
static void turn_frames(Ptr<SceneFrame> part) {
    scene_frame_for_each_child(part, own_parts_only, [=](Ptr<SceneFrame> upright) {
        // The upright frame is turned before the places of its children are stored, so that they
        // are carried along with it.
        object_glow_store_place(upright);
        object_glow_turn_y(upright);
        scene_frame_for_each_child(upright, own_parts_only, [=](Ptr<SceneFrame> tumbling) {
            object_glow_store_place(tumbling);
            object_glow_turn_x(tumbling);
        });
    });
}

static void update_part(u32 index, u32 on) {
    constexpr Number brightness_step{0x1FABBC, 0.05};
    // This also turns away 0xFFFFFFFF, which object_glow_add returns when it has no record to
    // give.
    if (index >= *glow_count || !object_glows[index].instance->frame) {
        return;
    }
    GlowRecord& glow = object_glows[index];
    const Ptr<SceneFrame> part = glow.instance->frame;
    if (!part->links[SceneLink::to_light]) {
        link_light(glow, part);
    }
    const f64 step = brightness_step;  // in a tick
    // A full fade takes about 20 calls at 0.05 each.
    const f64 brightness = std::clamp(on ? glow.brightness + step : glow.brightness - step, 0.0, 1.0);
    // At either end the clamp gives back the old value, so the frames turn only while the glow is
    // changing.
    if (brightness != glow.brightness) {
        glow.brightness = static_cast<f32>(brightness);
        turn_frames(part);
    }
    light_node_set_params(glow.light, {.kind = LightParams::ambient,
                                       .colour = on ? Vec3{1, 1, 1} : Vec3{},
                                       .alpha = on ? 1.0f : 0.0f,
                                       .strength = glow.brightness * *glow_pulse});
}
GUEST_SUBSTITUTE(sub_000EE910, update_part);

}  // namespace title
