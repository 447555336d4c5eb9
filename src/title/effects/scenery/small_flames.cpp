// Flames of candles and lamps: sprites that stand on their points and change their size all the time.
#include "title/effects/scenery/small_flames.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/facing_matrix.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Draws flickering quads at a list of points in the world, or a single one at the effect's own
// place when it has no list. The draw callback works in two passes: first it enters the effect in
// the draw list, then, called with draw_now, it draws. All live effects share one material, which
// the first creation prepares and the last destruction releases, so each effect must be counted up
// and down exactly once.
constexpr Ptr<EffectMaterial> flicker_material{0x351558};  // while there are small flames

GUEST_FUNCTION(sub_000F6270, small_flames_create);
Ptr<SmallFlames> small_flames_create(Ptr<char> name) {
    const auto effect = effect_create<SmallFlames>(name, small_flames_node_type);
    // An effect that could not be created is not counted, since no small_flames_destroy would
    // count it down again.
    if (effect && (*small_flames_count)++ == 0) {
        effect_material_init(*flicker_material, Text{0x20BFB0, "flicker.tga"}, BlendMode::add);
    }
    return effect;
}

GUEST_FUNCTION(sub_000F63A0, small_flames_destroy);
void small_flames_destroy(Ptr<SmallFlames> effect) {
    if (--*small_flames_count == 0) {
        effect_material_release(*flicker_material);
    }
    heap_free(effect->points);
    effect->points = nullptr;
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_000F62E0, small_flames_add_point);
void small_flames_add_point(Ptr<SmallFlames> effect, const Vec3& position) {
    constexpr u32 growth = 10, limit = 0xFFFF;
    if (effect->point_count == effect->point_capacity) {
        const u32 capacity = effect->point_capacity + growth;
        const u32 size = capacity * sizeof(Vec3);
        // The capacity is a u16 and grows by tens up to 65530; the next step, 65540, is over the
        // limit and is treated like a lack of memory. The result is tested before it is stored, so
        // on failure the old points stay and only the new one is dropped.
        const auto points = capacity > limit ? nullptr
                            : effect->points ? heap_resize(effect->points, size)
                                             : heap_allocate(size);
        if (!points) {
            return;
        }
        effect->points = points.as<Vec3>();
        effect->point_capacity = static_cast<u16>(capacity);
    }
    effect->points[effect->point_count++] = position;
}

GUEST_FUNCTION(sub_000F6380, small_flames_has_points);
bool small_flames_has_points(Ptr<SmallFlames> effect) {
    return effect->point_count != 0;
}

/// Daylight outshines the flames.
static bool is_dark_enough() {
    if (!*is_level_by_day) {
        return true;
    }
    switch (*current_level) {
        case Level::day_1:
        case Level::day_2:
        case Level::day_3:
        case Level::day_4:
        case Level::day_5:
        case Level::day_6:
            return false;
        // A level outside the list shows its flames even when is_level_by_day is set.
        default:
            return true;
    }
}

/// Texture coordinates: lower left, lower right, upper left, upper right.
constexpr Array<const Vec2, 4> flicker_corners{0x21AF1C};

static void draw_flame(Ptr<SmallFlames> effect, const Vec3& place, u32 index = 0) {
    constexpr Number least{0x1FAF30, 0.7}, spread{0x1FB5FC, 0.3}, half_height{0x1FAC6C, 10};
    // Each flame takes three numbers in a row, for its alpha, width and height: flame 2 uses 6, 7
    // and 8. Flames of one effect therefore do not share a number.
    u32 number = 3 * index;
    const auto random = [&] { return flicker(effect, number++) * spread + least; };
    Mat4 matrix = *facing_matrix;
    matrix.translation() = place;
    render_set_world(matrix);
    const CurrentMaterial material(*flicker_material);
    const u32 colour = effect_colour(1, 1, 1, random());
    // The width counts to each side of the middle, while the height starts at 0, so the flame
    // changes size without leaving its foot. If flicker gives 0.5 for both, the factor is 0.85 and
    // the flame is 8.5 across and 17 high.
    const f32 width = static_cast<f32>(random() * 5);
    const f32 height = static_cast<f32>(random() * half_height * 2);
    const auto corner = [&](f32 x, f32 y, u32 texture) {
        return BatchVertex{{x, y, 0}, colour, flicker_corners[texture]};
    };
    const BatchVertex lower_right = corner(width, 0, 1), upper_left = corner(-width, height, 2);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (const BatchVertex& vertex :
         {corner(-width, 0, 0), lower_right, upper_left, upper_left, lower_right, corner(width, height, 3)}) {
        run.add(vertex);
    }
}

GUEST_FUNCTION(sub_000F63F0, small_flames_draw);
void small_flames_draw(Ptr<SmallFlames> effect, const Mat4& matrix, bool draw_now) {
    if (!is_dark_enough()) {
        return;
    }
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    render_reset_draw_state();
    // Only here does the matrix place a flame; listed points are already in the world and do not
    // move with the effect.
    if (!effect->points) {
        draw_flame(effect, matrix.translation());
    }
    for (u32 i = 0; i < effect->point_count; ++i) {
        draw_flame(effect, effect->points[i], i);
    }
}

}  // namespace title
