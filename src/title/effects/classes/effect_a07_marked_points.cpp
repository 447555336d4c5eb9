// Points that draw nothing. Most are light sources, by which characters and objects are lit.
#include "title/effects/classes/effect_a07_marked_points.h"

#include "title/effects/effect_list.h"
#include "title/lights/room_light_data.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"

namespace title {

// Manages an effect that holds an array of light source records and draws nothing itself. Without
// points the effect counts as one source, which is why it is created white with strength 1 and why
// the flag setters then change its own flags. The effect owns the array: effect_a07_set_points
// replaces it, effect_a07_add_point enlarges it, and effect_a07_destroy frees it.
GUEST_FUNCTION(sub_000F8720, effect_a07_create)
Ptr<EffectA07> effect_a07_create(Ptr<char> name) {
    const auto effect = effect_object_create(name, *effect_a07_node_type, sizeof(EffectA07)).as<EffectA07>();
    if (effect) {
        effect->update = AnyCallback(empty_handler).as<void(Ptr<EffectObject>)>();
        effect->colour = {1, 1, 1};
        effect->strength = effect->unknown_260 = 1;
    }
    return effect;
}

GUEST_FUNCTION(sub_000F8960, effect_a07_destroy)
void effect_a07_destroy(Ptr<EffectA07> effect) {
    heap_free(effect->points);
    effect->points = nullptr;
    effect_list_remove(effect);
}

// The first call queues the effect with its matrix; the call back with draw_now set does nothing.
GUEST_FUNCTION(sub_000F8990, effect_a07_draw)
void effect_a07_draw(Ptr<EffectA07> effect, const Mat4& matrix, bool draw_now) {
    if (!draw_now) {
        draw_list_add(effect, matrix);
    }
}

// Frees the old array first, so the array it already holds must not be passed in. The new one has
// to come from the same heap, and as it counts as full, the next added point enlarges it.
GUEST_FUNCTION(sub_000F8790, effect_a07_set_points)
void effect_a07_set_points(Ptr<EffectA07> effect, u16 count, Ptr<LightDataRecord> points) {
    heap_free(effect->points);
    effect->point_count = effect->point_capacity = count;
    effect->points = points;
}

/// Makes room for one more point.
static bool grow(EffectA07& effect) {
    constexpr u32 growth = 10, limit = 0xFFFF;
    const u32 capacity = effect.point_capacity + growth;
    const u32 size = capacity * sizeof(LightDataRecord);
    // The counts are 16 bits wide, so a capacity of 65530 + 10 = 65540 is refused. On any failure
    // the array and capacity stay as they were.
    const auto points = capacity > limit ? nullptr
                        : effect.points  ? heap_resize(effect.points, size, 1, true)
                                         : heap_allocate(size, 1, true);
    if (points) {
        effect.points = points.as<LightDataRecord>();
        effect.point_capacity = static_cast<u16>(capacity);
    }
    return bool{points};
}

GUEST_FUNCTION(sub_000F87C0, effect_a07_add_point)
u32 effect_a07_add_point(Ptr<EffectA07> effect, const Vec3& position, const Vec3& direction) {
    if (effect->point_count == effect->point_capacity && !grow(*effect)) {
        // A failure returns the unchanged count, one past the last index, which set_flag ignores
        // as long as there are points.
        return effect->point_count;
    }
    effect->points[effect->point_count] = {
        .flags = 0, .position = position, .direction = direction, .colour = {1, 1, 1}, .strength = 1};
    return effect->point_count++;
}

template <u16 flag>
static void set_flag(Ptr<EffectA07> effect, u32 point, u32 on) {
    // The index is checked only when there are points; without them any index means the effect
    // itself.
    if (effect->point_count && point >= effect->point_count) {
        return;
    }
    u16& flags = effect->point_count ? effect->points[point].flags : effect->light_flags;
    // Any value of on but 0 sets the bit, and other bits are kept: clearing 0x4 in 0x5 leaves 0x1.
    flags = static_cast<u16>(on ? flags | flag : flags & ~flag);
}

GUEST_FUNCTION(sub_000F89B0, effect_a07_set_flag_01)
void effect_a07_set_flag_01(Ptr<EffectA07> effect, u32 point, u32 on) {
    set_flag<0x1>(effect, point, on);
}

GUEST_FUNCTION(sub_000F8A00, effect_a07_set_flag_02)
void effect_a07_set_flag_02(Ptr<EffectA07> effect, u32 point, u32 on) {
    set_flag<0x2>(effect, point, on);
}

GUEST_FUNCTION(sub_000F8A50, effect_a07_set_flag_04)
void effect_a07_set_flag_04(Ptr<EffectA07> effect, u32 point, u32 on) {
    set_flag<0x4>(effect, point, on);
}

GUEST_FUNCTION(sub_000F8AA0, effect_a07_set_flag_08)
void effect_a07_set_flag_08(Ptr<EffectA07> effect, u32 point, u32 on) {
    set_flag<0x8>(effect, point, on);
}

}  // namespace title
