// The ribbons exist while there is an effect of the class. Each effect has a trail of its own.
#include "title/effects/ribbons/hoop_ribbons.h"

#include <algorithm>
#include <span>
#include <vector>

#include "guest/substitute.h"
#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/branching_bolts.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/ribbons/ribbon_trail.h"
#include "title/effects/turning_arcs.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/models/model_definition.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Draws turning ribbons around the effect and a tube of light along the way it has moved. The
// ribbons are one array, filled for the first effect, borrowed by later ones and freed with the
// last, as hoop_ribbons_count tells. Trail points are linked from newest_point through older, with
// -1 as the end, so a start must reset these links. Command and update handle the phase, while the
// draw turns the ribbons and adds, ages and shows the trail points.
static void empty_trail(HoopRibbons& effect) {
    for (TrailPoint& point : effect.trail) {
        point.is_used = false;
        point.older = -1;
    }
    effect.newest_point = -1;
    effect.draw_count = 0;
}

static void hoop_ribbons_command(Ptr<HoopRibbons> effect, EffectCommand command, f32 value) {
    phased_effect_command_start_stop(effect, command, value);
    if (command == EffectCommand::start) {
        // Without this, a restarted effect would join its new place to the trail of its last run.
        // It also begins the count of quiet draws again.
        empty_trail(*effect);
    }
}
GUEST_FUNCTION(sub_001262B0, hoop_ribbons_command);

/// Red, green, blue, 0 to 255; two for each colour_set from 2 down to 0, between which the colour of a
/// ribbon lies.
constexpr Array<const Vec3, 6> ribbon_colours{0x21B028};

// Fills one ribbon with random measures. A random number of 0.5 throughout would give radius 60,
// half width 22.5, height -40, end height -25 and turn speed 1.25.
static void create_ribbon(HoopRibbon& ribbon) {
    constexpr Number least_radius{0x1FAC10, 50}, radius_spread{0x1FBF9C, 20}, half_width{0x1FAE78, 15},
        speed_spread{0x1FAC3C, 1.5}, height_range{0x1FD058, 40}, half_height_range{0x1FBF9C, 20}, depth{0x204FA8, 80},
        end_height_spread{0x1FAC6C, 10}, least_last{0x201130, 0.9}, last_spread{0x1FABE4, 0.2};
    constexpr f64 length = 3, least_speed = 0.5;
    ribbon.angle = random_f32() * effect_half_turn;
    ribbon.length = length;
    ribbon.radius = least_radius + random_f32() * radius_spread;
    ribbon.half_width = (1 + random_f32()) * half_width;
    ribbon.height = random_f32() * depth - depth;
    ribbon.end_height = ribbon.height + (1 + random_f32()) * end_height_spread;
    ribbon.turn_speed = least_speed + random_f32() * speed_spread;
    // One mix serves the three colour sets, so a ribbon keeps its relative place between the two
    // end colours whichever set an effect picks.
    const f32 mix = random_f32();
    for (int set = 0; set < 3; ++set) {
        // The table is read from its end: set 0 takes entries 4 and 5, set 1 takes 2 and 3, set 2
        // takes 0 and 1.
        const Ptr<const Vec3> ends = ribbon_colours + 2 * (2 - set);
        const Vec3 colour = interpolate(ends[0], ends[1], mix) * colour_unit;
        ribbon.colours[set] = {colour.x, colour.y, colour.z, 1};
    }
    ribbon.outer_height = random_f32() * height_range - half_height_range;
    ribbon.inner_height = random_f32() * height_range - half_height_range;
    ribbon.unknown_84 = least_last + random_f32() * last_spread;
}

constexpr Ptr<s32> shared_ribbon_count{0x354548};         // 75
constexpr Ptr<Ptr<HoopRibbon>> shared_ribbons{0x35454C};  // of all such effects; null without one

static Ptr<HoopRibbons> hoop_ribbons_create(Ptr<char> name) {
    constexpr s32 usual_colours = 2;
    const auto effect = effect_create<HoopRibbons>(name, hoop_ribbons_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = hoop_ribbons_command;
        effect_material_init(effect->material, Text{0x20C68C, "hoop ribbon.tga"}, BlendMode::blend,
                             MaterialFlag::usual | MaterialFlag::repeats);
        // The count is raised for each effect that was created, but the ribbons are made just when
        // it was 0 before. hoop_ribbons_destroy lowers it again, so both must stay in step.
        if ((*hoop_ribbons_count)++ == 0) {
            *shared_ribbon_count = effect_records_create(*shared_ribbons, 75);
            std::ranges::for_each(items(*shared_ribbons, *shared_ribbon_count), create_ribbon);
        }
        // Borrowed from the shared array; the effect must not free it, as others may be using it.
        effect->ribbons = *shared_ribbons;
        effect->ribbon_count = *shared_ribbon_count;
        effect->colour_set = usual_colours;
        empty_trail(*effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_001266B0, hoop_ribbons_create);

GUEST_FUNCTION(sub_001266D0, hoop_ribbons_destroy);
void hoop_ribbons_destroy(Ptr<HoopRibbons> effect) {
    // The first test keeps the count from falling below 0. The ribbons are freed when the last
    // effect goes, and the cleared pointer shows that there are none.
    if (*hoop_ribbons_count > 0 && --*hoop_ribbons_count == 0) {
        heap_free(*shared_ribbons);
        *shared_ribbons = nullptr;
    }
    material_effect_destroy(effect);
}

GUEST_FUNCTION(sub_00127290, hoop_ribbons_set_trail);
void hoop_ribbons_set_trail(Ptr<HoopRibbons> effect, s32 has_trail) {
    // Does nothing for null or for an effect of another class, whose memory has no such field.
    if (effect && effect->type == *hoop_ribbons_node_type) {
        effect->has_trail = has_trail;
    }
}

/// Finds the directions of a new point. The oldest one takes them over.
static void hoop_ribbons_orient_point(TrailPoint& point, TrailPoint& older, const Mat4& matrix) {
    // Points back along the trail, from the new point to the one before. The two places must
    // differ for this to have a direction, which the least step in add_point provides.
    point.up = normalised(older.position - point.position);
    point.side = cross(matrix.axis(2), point.up);
    // The oldest point has no predecessor to take a direction from, so it gets that of its
    // successor.
    if (older.older < 0) {
        older.side = point.side;
        older.up = point.up;
    }
}
GUEST_FUNCTION(sub_00126710, hoop_ribbons_orient_point);

/// Adds the two corners that a ribbon of the trail has at a point. They lie in a plane of two directions.
static void hoop_ribbons_emit_point(const TrailPoint& point, u32 /*unused*/, u32 /*unused*/, const Vec3& up,
                                    f32 first_up, f32 second_up, f32 first_side, f32 second_side, const Vec3& colour,
                                    f32 width) {
    constexpr Number brightness{0x205494, 1.2}, dark_life{0x1FAC38, 0.1}, scale{0x1FABA8, 200};
    // Life 0.5 gives 0.5 * 1.2 - 0.1 = 0.5. Below a life of about 0.083 the result would be
    // negative and is held at 0, which adds no light in the blending that draw_trail sets.
    const f64 light = std::max(point.life * brightness - dark_life, 0.0);
    const u32 packed = effect_colour(colour.x * light, colour.y * light, colour.z * light, 0);
    // With the width of 0.02 from draw_trail and scale 1 this is a distance of 4 from the middle
    // of the trail.
    const f32 distance = width * scale;
    const auto add = [&](f32 upward, f32 sideways) {
        primitive_batch_next_vertex();
        **batch_vertex = {point.position + (up * upward + point.side * sideways) * distance, packed};
    };
    add(first_up, first_side);
    add(second_up, second_side);
}
GUEST_FUNCTION(sub_001267A0, hoop_ribbons_emit_point);

// The game's own drawing is not known in all its formulas.

namespace {

void draw_ribbons(HoopRibbons& effect) {
    const CurrentMaterial material(effect.material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    const std::span ribbons = items(effect.ribbons, effect.ribbon_count);
    for (std::size_t i = 0; i < ribbons.size(); ++i) {
        HoopRibbon& ribbon = ribbons[i];
        // The angle lies in the shared ribbon, so a turn made by one effect shows in the others,
        // too.
        turn_on(ribbon.angle, ribbon.turn_speed / 2);
        arc_draw(run, effect, i, ribbon.angle, ribbon.length, [&](f64 along) -> ArcBorder {
            const Vec4& colour = ribbon.colours[effect.colour_set];
            // At full strength, a colour with w of 1 has alpha 0.25 where along is 0.5.
            const f64 alpha = colour.w * along * phase_strength(effect) / 2;
            // The stored radius counts twice: radius 60 and half width 22.5 put the borders at
            // 142.5 and 97.5.
            return {{ribbon.radius * 2 + ribbon.half_width, ribbon.radius * 2 - ribbon.half_width},
                    {ribbon.outer_height, ribbon.inner_height},
                    effect_colour(colour.x, colour.y, colour.z, alpha)};
        });
    }
}

void add_point(HoopRibbons& effect, const Mat4& matrix) {
    constexpr Number least_step{0x1FABC8, 0.01};
    const Vec3& place = matrix.translation();
    // A trail without points takes the first place at once; the test for that must come first, as
    // -1 is no index. Later places count if they are more than 0.01 from the newest point, so an
    // effect at rest does not fill the trail.
    const bool has_moved =
        effect.newest_point < 0 || distance(effect.trail[effect.newest_point].position, place) > least_step;
    // An effect that is stopping gets no new points, while move_trail still ages the old ones.
    if (effect.state != EffectState::running || !has_moved) {
        return;
    }
    TrailPoint* const point = trail_extend(effect.trail, effect.newest_point, place);
    // There may be no new point. A first one has no predecessor and stays without directions until
    // the second arrives.
    if (point && point->older >= 0) {
        hoop_ribbons_orient_point(*point, effect.trail[point->older], matrix);
    }
}

void move_trail(HoopRibbons& effect, const Mat4& matrix) {
    constexpr s32 last_count = 100, quiet_draws = 20;
    // Counted in frame steps and held at 100. It goes on during a pause, because it stands before
    // the return below.
    effect.draw_count = std::min(effect.draw_count + static_cast<s32>(effect_whole_frame_steps()), last_count);
    const bool is_paused = *game_state == GameState::paused || *game_state == GameState::collectibles;
    // In a pause or while the camera is held the trail neither grows nor ages, so it is still
    // there afterwards.
    if (is_paused || *camera_hold) {
        return;
    }
    if (effect.has_trail && effect.draw_count > quiet_draws) {
        add_point(effect, matrix);
    }
    // Does not depend on has_trail, so a trail that is switched off ages away instead of staying
    // as it was.
    trail_age(effect.trail, effect.newest_point);
}

/// The trail has the strongest channels of its ribbons. Which of both numbers a channel has is assumed.
Vec3 trail_colour(const HoopRibbons& effect) {
    constexpr Number strong{0x1FABB8, 100}, weak{0x1FB690, 60};  // 0 to 255
    const Vec4& ribbon = effect.ribbons[0].colours[effect.colour_set];
    const f32 strongest = std::max({ribbon.x, ribbon.y, ribbon.z});
    // A channel equal to the strongest counts as strong: {0.8, 0.3, 0.3} becomes 100, 60, 60
    // before scaling, and a grey ribbon gives 100 in each channel.
    const auto channel = [&](f32 light) { return (light == strongest ? f64{strong} : f64{weak}) * colour_unit; };
    return {channel(ribbon.x), channel(ribbon.y), channel(ribbon.z)};
}

/// The trail is a hose of light, as thick as its effect is large.
void draw_trail(const HoopRibbons& effect, f32 scale) {
    constexpr int side_count = 20;
    constexpr f32 width = 0.02f;
    const Vec3 colour = trail_colour(effect);
    // The points are places in the world, whereas the ribbons were drawn with the effect's matrix,
    // which is still set.
    render_set_world(identity);
    // Source and destination both count in full, so the trail adds its light to the picture.
    // Without culling, the inner faces of the tube show as well.
    material_block_apply({.source_blend = MaterialBlock::in_full,
                          .destination_blend = MaterialBlock::in_full,
                          .culling = MaterialBlock::cull_nothing});
    // Each side is a strip of its own along the whole trail. It ends at the angle at which the
    // next begins, so neighbours share an edge.
    for (int i = 0; i < side_count; ++i) {
        const f64 begin = i * band_step, end = (i + 1) * band_step;
        const PrimitiveRun run(PrimitiveKind::triangle_strip);
        for (s32 index = effect.newest_point; index >= 0; index = effect.trail[index].older) {
            const TrailPoint& point = effect.trail[index];
            // The up of a point runs along the trail, so the cross product takes its place as the
            // first direction. Together with side it spans the plane across the trail in which the
            // ring of corners lies.
            hoop_ribbons_emit_point(point, 0, 0, cross(point.up, point.side), math_cosine(begin), math_cosine(end),
                                    math_sine(begin), math_sine(end), colour, width * scale);
        }
    }
}

void draw(Ptr<HoopRibbons> effect, const Mat4& matrix, bool draw_now) {
    // The ribbons are needed for the trail, too, since trail_colour reads the first of them.
    if (!effect_draws_now(effect, matrix, draw_now) || !effect->ribbons) {
        return;
    }
    render_reset_draw_state();
    render_set_world(matrix);
    draw_ribbons(*effect);
    if (*scene_is_mirrored) {  // the trail is where the effect was, not its mirror image
        return;
    }
    move_trail(*effect, matrix);
    // A trail of one point has no length and no directions yet, so it takes two linked points to
    // draw it.
    if (effect->newest_point >= 0 && effect->trail[effect->newest_point].older >= 0) {
        // The length of the first axis is the scale of the effect, which sets the thickness of the
        // tube.
        draw_trail(*effect, length(matrix.axis(0)));
    }
}
GUEST_SUBSTITUTE(sub_001269C0, draw);

}  // namespace

}  // namespace title
