// Four wavering bands between a place and a target, each of two ribbons that cross.
#include "title/effects/spells/wavering_band.h"

#include <algorithm>
#include <vector>

#include "title/actors/actor_record.h"
#include "title/creatures/opponents/beam_opponent_parts.h"
#include "title/cutscenes/staging_state.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/effects/spells/wavering_band_glows.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/beam_effects.h"
#include "title/system/game_state.h"

namespace title {

// Keeps a phased effect with two lights, and draws four bands from below its place to a target.
// The command starts the phase and attaches the lights, the update lets them follow and detaches
// them when the fade has ended, and the draw does the rest: it sets the level of the lights, moves
// the scroll on and builds the ribbons anew. A draw without draw_now just queues the effect. The
// bands need a target with a frame, while the glows can also show without them.
static void wavering_band_command(Ptr<WaveringBand> effect, EffectCommand command, f32 value) {
    phased_effect_command_start_stop(effect, command, value);
    if (command == EffectCommand::start) {
        // Attaches what wavering_band_update detaches at the end of a fade, so a new start has to
        // do it again.
        effect_light_begin(effect->room_light);
        effect_light_attach_to_hero_group(effect->hero_light);
        // The hero light begins with 0, until light_up sets it in a draw.
        effect_light_set_reach(effect->hero_light, 0);
        effect_light_apply(effect->hero_light);
    }
}
GUEST_FUNCTION(sub_00130EC0, wavering_band_command);

static void wavering_band_update(Ptr<WaveringBand> effect) {
    effect_light_follow(effect->room_light, effect);
    effect_light_follow(effect->hero_light, effect);
    // The lights are detached here, at the end of the fade, and not at the stop, since light_up
    // still shines them early in the stopping phase.
    if (phase_fade(*effect)) {
        effect_light_detach_from_rooms(effect->room_light);
        effect_light_detach_from_hero_group(effect->hero_light);
        effect->state = EffectState::idle;
    }
}
GUEST_FUNCTION(sub_00130F80, wavering_band_update);

static Ptr<WaveringBand> wavering_band_create(Ptr<char> name) {
    const auto effect = effect_create<WaveringBand>(name, wavering_band_node_type);
    if (effect) {
        effect->update = wavering_band_update;
        effect->get_state = phased_effect_get_state;
        effect->command = wavering_band_command;
        effect_material_init(effect->band_material, wavering_band_texture_name, BlendMode::add);
        effect_material_init_glow(effect->glow_material);
        // The scroll runs downwards from 1 in draw_bands and wraps there.
        effect->scroll = 1;
        effect->room_light = effect_light_create_for(effect);
        effect->hero_light = effect_light_create_for(effect, LightParams::ambient, Text{0x20C768, " light2"});
    }
    return effect;
}
GUEST_FUNCTION(sub_001312B0, wavering_band_create);

GUEST_FUNCTION(sub_001312D0, wavering_band_destroy);
void wavering_band_destroy(Ptr<WaveringBand> effect) {
    effect_light_destroy_of(effect, effect->room_light);
    effect_light_destroy_of(effect, effect->hero_light);
    effect_material_release(effect->glow_material);
    effect_material_release(effect->band_material);
    // Comes last, as the calls before it still use the fields of the effect.
    effect_list_remove(effect);
}

/// The lights come late and go early.
static void light_up(WaveringBand& effect) {
    constexpr Number brightness{0x1FB5FC, 0.3}, light_begin{0x201130, 0.9}, light_end{0x1FAC38, 0.1};
    constexpr f64 hero_light_strength = 0.5;
    // Running, the lights stay dark up to a progress of 0.9; stopping, they go dark from 0.1 on.
    // So 0.95 is lit while running, 0.05 is lit while stopping, and 0.5 is dark in both.
    const bool is_dark = (effect.state == EffectState::running && !(effect.progress > light_begin)) ||
                         (effect.state == EffectState::stopping && !(effect.progress < light_end));
    // A flicker of 0.5 gives 0.3 * 0.5 + 0.3 = 0.45; the second 0.3 is what remains at a flicker
    // of 0.
    const f32 level = brightness * flicker(Ptr<WaveringBand>::of(effect)) + brightness;
    const Vec4 colour{level, level, level, 0};
    effect_light_set(effect.room_light, colour, is_dark ? 0 : f64{effect_light_reach});
    effect_light_set(effect.hero_light, colour, is_dark ? 0 : hero_light_strength);
}

// Finds the end of the bands: the aim node of the hero, the band node of another target during a
// staged cutscene, or else a point 100 above the place of the target. The caller has checked that
// the target and its frame exist.
static Vec3 aim_at(const WaveringBand& effect) {
    constexpr Number height{0x20C834, 100};  // above the place of a target that is not the hero
    const bool is_hero = effect.target == *hero_actor;
    Mat4 place;
    scene_frame_interpolated_matrix(effect.target->frame, place);
    // Puts the room light at the target, whereas wavering_band_update lets it follow the effect.
    scene_frame_place(effect.room_light, place);
    if (!is_hero && !*staged_cutscene_user_count) {
        return place.translation() + Vec3{0, height, 0};
    }
    // Set beforehand because drawn_node_place leaves it alone when the node is not found; the
    // bands then lead to the place of the frame, and the result needs no check.
    Vec3 node = place.translation();
    drawn_node_place(effect.target, is_hero ? hero_aim_node_name : band_node_name, node);
    return node;
}

namespace {

struct BandPoint {
    Vec3 place;
    u32 colour;
    f32 along;  // the band, 0 to 1
};

struct Band {
    Vec3 begin, end;
    Vec3 side;       // across the band, level
    f32 scroll;      // of all bands
    f32 own_scroll;  // 0 to 1
};

constexpr Vec3 down{0, -1, 0};
// Taken to both sides of the middle, so a ribbon is 10 wide where its side vector has length 1.
constexpr f32 half_width = 5;

/// How far the band is from the straight line between its ends, to the side and downwards.
Vec2 waver(const Band& band, f64 along) {
    // These are two and three full turns. Whole turns matter: when a scroll wraps by 1, the sines
    // come out the same and the band does not jump.
    constexpr Number slow{0x20C738, 12.566371}, fast{0x20C830, 18.849556};  // radians over the length of the band
    constexpr f64 weight = 5;
    // Two sines of weight 5 and two of weight 10 add up to at most 30 on either axis.
    constexpr Number shared_weight{0x1FAC6C, 10};
    // As the scroll falls, the waves of forth run towards the end of the band and those of back
    // towards its begin.
    const f64 forth = along + band.own_scroll, back = 1 - along + band.own_scroll;
    const f64 shared_forth = along + band.scroll, shared_back = 1 - along + band.scroll;
    return {(math_sine(forth * slow) + math_sine(back * fast)) * weight +
                (math_sine(shared_back * fast) + math_sine(shared_forth * slow)) * shared_weight,
            (math_sine(forth * fast) + math_sine(back * slow)) * weight +
                (math_sine(shared_back * slow) + math_sine(shared_forth * fast)) * shared_weight};
}

void draw_ribbon(std::span<const BandPoint> points, const Vec3& side) {
    constexpr Number texture_edge{0x1FB4F0, 0.95};
    // Opened once per call, so the two ribbons of a band are separate strips.
    const PrimitiveRun run(PrimitiveKind::triangle_strip);
    for (const BandPoint& point : points) {
        run.add({point.place - side, point.colour, {point.along, 0}});
        run.add({point.place + side, point.colour, {point.along, texture_edge}});
    }
}

/// It is lit from its begin, as far as the effect has faded in.
void draw_band(const WaveringBand& effect, const Band& band) {
    constexpr int calm_points = 10;  // the band leaves its begin undisturbed
    // The calm stretch is counted in points, so it covers a quarter of the band with 40 segments
    // but half of it with 20.
    const int segments = *scene_is_mirrored ? 20 : 40;
    // Dark is black, which adds nothing to the picture with the additive band material.
    const u32 lit = effect_colour(0.5, 0.5, 1, 1), dark = effect_colour(0, 0, 0, 1);
    std::vector<BandPoint> points;
    // Includes the last index, so 40 segments have 41 points and along reaches exactly 1.
    for (int i = 0; i <= segments; ++i) {
        const f32 along = static_cast<f32>(i) / segments;
        // The waver grows from 0 at point 0 through a half at point 5 to its full size from point
        // 10 on. It is not damped at the far end, so the four bands arrive spread around the
        // target point.
        const Vec2 offset = waver(band, along) * (std::min(i, calm_points) / f32{calm_points});
        points.push_back({interpolate(band.begin, band.end, along) + band.side * offset.x + down * offset.y,
                          phase_strength(effect) < along ? dark : lit, along});
    }
    draw_ribbon(points, band.side * half_width);
    draw_ribbon(points, down * half_width);
}

void draw_bands(WaveringBand& effect, const Vec3& place) {
    constexpr int band_count = 4;
    constexpr Number scroll_speed{0x1FABE4, 0.2}, distance{0x1FB5F4, 0.25}, drop{0x1FBC88, 30};
    // Advanced in the draw: 0.2 in a second of frame time, a full round in five.
    effect.scroll -= *effect_frame_time * scroll_speed;
    if (effect.scroll < 0) {
        effect.scroll += 1;
    }
    render_reset_draw_state();
    // The points are already in world coordinates.
    render_set_world(identity);
    const CurrentMaterial material(effect.band_material);
    Band band{.begin = place - Vec3{0, drop, 0}, .end = aim_at(effect), .scroll = effect.scroll};
    // Level and at right angles to the band, but not of unit length for a sloping one: at 30
    // degrees from the vertical it is 0.5, which halves the sideways waver and the width of that
    // ribbon.
    band.side = cross(down, normalised(band.end - band.begin));
    for (int i = 0; i < band_count; ++i) {
        // Spaces the bands a quarter apart. With a scroll of 0.6 they get 0.6, 0.85, 0.1 and 0.35,
        // the last two after wrapping.
        band.own_scroll = i * distance + effect.scroll;
        if (band.own_scroll > 1) {
            band.own_scroll -= 1;
        }
        draw_band(effect, band);
    }
}

}  // namespace

GUEST_FUNCTION(sub_00131310, wavering_band_draw);
void wavering_band_draw(Ptr<WaveringBand> effect, const Mat4& matrix, bool draw_now) {
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    // light_up and draw_bands rely on this test, as aim_at reads the target and its frame
    // unchecked.
    const bool has_band = effect->state != EffectState::idle && effect->target && effect->target->frame;
    if (has_band) {
        light_up(*effect);
        draw_bands(*effect, matrix.translation());
    }
    // A hold time above 0 is enough for the glows, even when the effect is idle or has no target.
    if (const f64 hold_time = beam_opponent_get_hold_time(); has_band || hold_time > 0) {
        wavering_band_draw_glows(*effect, hold_time);
    }
}

}  // namespace title
