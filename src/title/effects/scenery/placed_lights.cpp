// Points that draw nothing. Most are light sources, by which characters and objects are lit.
#include "title/effects/scenery/placed_lights.h"

#include "title/effects/effect_list.h"
#include "title/lights/room_light_data.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"

namespace title {

// Holds light sources as data and draws none of them. An effect is either a single source,
// described by its own flags, colour and strength, or the owner of an array of points; a point
// count of zero selects the first. Points arrive as a ready array or are appended one by one, and
// the flag setters write to a point or to the effect by the same rule.
GUEST_FUNCTION(sub_000F8720, placed_lights_create);
Ptr<PlacedLights> placed_lights_create(Ptr<char> name) {
    const auto effect = effect_object_create(name, *placed_lights_node_type, sizeof(PlacedLights)).as<PlacedLights>();
    if (effect) {
        // The update callback is a handler that does nothing, since the sources do not change by
        // themselves.
        effect->update = AnyCallback(empty_handler).as<void(Ptr<EffectObject>)>();
        effect->colour = {1, 1, 1};
        effect->strength = effect->unknown_260 = 1;
    }
    return effect;
}

GUEST_FUNCTION(sub_000F8960, placed_lights_destroy);
void placed_lights_destroy(Ptr<PlacedLights> effect) {
    heap_free(effect->points);
    effect->points = nullptr;
    effect_list_remove(effect);
}

// The effect still enters the draw list, but the call back from it does nothing.
GUEST_FUNCTION(sub_000F8990, placed_lights_draw);
void placed_lights_draw(Ptr<PlacedLights> effect, const Mat4& matrix, bool draw_now) {
    if (!draw_now) {
        draw_list_add(effect, matrix);
    }
}

// The old array is freed first, so the new one must be a different array. It must come from the
// same heap, because it is later resized or freed there. The capacity equals the count, so the
// next appended point makes the array grow.
GUEST_FUNCTION(sub_000F8790, placed_lights_set_points);
void placed_lights_set_points(Ptr<PlacedLights> effect, u16 count, Ptr<LightDataRecord> points) {
    heap_free(effect->points);
    effect->point_count = effect->point_capacity = count;
    effect->points = points;
}

/// Makes room for one more point.
static bool grow(PlacedLights& effect) {
    constexpr u32 growth = 10, limit = 0xFFFF;
    const u32 capacity = effect.point_capacity + growth;
    const u32 size = capacity * sizeof(LightDataRecord);
    // The capacity is stored in 16 bits: growing from 65530 would give 65540, which is refused. On
    // failure the old array and its capacity stay in use.
    const auto points = capacity > limit ? nullptr
                        : effect.points  ? heap_resize(effect.points, size)
                                         : heap_allocate(size);
    if (points) {
        effect.points = points.as<LightDataRecord>();
        effect.point_capacity = static_cast<u16>(capacity);
    }
    return bool{points};
}

GUEST_FUNCTION(sub_000F87C0, placed_lights_add_point);
u32 placed_lights_add_point(Ptr<PlacedLights> effect, const Vec3& position, const Vec3& direction) {
    // If there is no room, nothing is appended and the unchanged count is returned, an index that
    // belongs to no point.
    if (effect->point_count == effect->point_capacity && !grow(*effect)) {
        return effect->point_count;
    }
    effect->points[effect->point_count] = {
        .flags = 0, .position = position, .direction = direction, .colour = {1, 1, 1}, .strength = 1};
    return effect->point_count++;
}

// While there are points, an index past the end is ignored; without points the index does not
// matter and the effect's own flags change. Other bits are kept: clearing 0x4 in 0x5 leaves 0x1.
template <u16 flag>
static void set_flag(Ptr<PlacedLights> effect, u32 point, u32 on) {
    if (effect->point_count && point >= effect->point_count) {
        return;
    }
    u16& flags = effect->point_count ? effect->points[point].flags : effect->light_flags;
    flags = static_cast<u16>(on ? flags | flag : flags & ~flag);
}

// Group b has the bit 0x1 and group a the bit 0x2, against the order of their letters.
GUEST_FUNCTION(sub_000F89B0, placed_lights_show_in_group_b);
void placed_lights_show_in_group_b(Ptr<PlacedLights> effect, u32 point, u32 on) {
    set_flag<0x1>(effect, point, on);
}

GUEST_FUNCTION(sub_000F8A00, placed_lights_show_in_group_a);
void placed_lights_show_in_group_a(Ptr<PlacedLights> effect, u32 point, u32 on) {
    set_flag<0x2>(effect, point, on);
}

GUEST_FUNCTION(sub_000F8A50, placed_lights_set_property_flag);
void placed_lights_set_property_flag(Ptr<PlacedLights> effect, u32 point, u32 on) {
    set_flag<0x4>(effect, point, on);
}

GUEST_FUNCTION(sub_000F8AA0, placed_lights_set_loader_flag);
void placed_lights_set_loader_flag(Ptr<PlacedLights> effect, u32 point, u32 on) {
    set_flag<0x8>(effect, point, on);
}

}  // namespace title
