// A swirl of bands and particles that takes its colour from the level, and has other effects start with it.
#include "title/effects/rays/light_beams.h"

#include <algorithm>
#include <span>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Draws turning bands around a centre with particles rising among them, lights the rooms and
// passes its commands on to up to two other effects. A start looks those effects up, attaches the
// light and asks for a new centre; a hold begins the fade. The update moves the phase and the
// light and ends the effect, while the draw takes the centre, turns the bands and moves the
// particles. The band colours are picked by level at creation, the light's colour at each draw.
constexpr std::size_t inner_band_count = 11;

// The levels that choose colours; all others have blue.
constexpr u32 first_coloured_level = Level::light_lesson, coloured_level_count = 12;

/// Colours of the bands in a level. Those of the outer ones lie between two.
struct BandColours {
    u32 place;  // in the game's own code
    Vec3 inner;
    Vec3 outer[2];
};

// The subtraction is unsigned, so a level below the first coloured one becomes a huge number and
// falls outside the table, as do those above it. Without a match the last row, blue, is used.
BandColours band_colours() {
    constexpr Ptr<const u32> entries{0x127D50};
    constexpr Ptr<const u8> cases{0x127D68};  // for each level
    constexpr Number lowest{0x1FB5F4, 0.25}, dimness{0x1FB5FC, 0.3}, brightness{0x1FB608, 0.6}, highest{0x1FAC2C, 0.8};
    const f32 low = lowest, dim = dimness, middle = brightness, high = highest;
    const BandColours rows[] = {
        {0x12782E, {high, middle, dim}, {{1, 1, 0}, {1, 1, 1}}},
        {0x1278BF, {low, 1, low}, {{0.5, 0, 1}, {0, 1, 0}}},
        {0x12795B, {middle, middle, middle}, {{1, 0, 1}, {0, 1, 0}}},
        {0x1279DF, {1, low, low}, {{0, 0, 1}, {1, 1, 0}}},
        {0x127A79, {1, low, low}, {{0, 0, 1}, {1, 0, 0}}},
        {0x127B07, {low, low, 1}, {{1, 0, 1}, {1, 1, 0}}},
    };
    const BandColours* row =
        find_case(rows, entries, items(cases, coloured_level_count), *current_level - first_coloured_level);
    return row ? *row : rows[5];
}

Vec3 light_colour() {
    constexpr Vec3 colours[] = {{1, 1, 0}, {0, 1, 0}, {1, 1, 1}, {1, 0, 0}, {1, 0, 1}, {0, 0, 1}};
    constexpr Ptr<const u32> entries{0x128B7C};
    constexpr Ptr<const u8> cases{0x128B94};  // for each level
    const u32 level = *current_level - first_coloured_level;
    // The range is tested first, because cases is indexed directly. A zero at the head of entries
    // also leads to the default blue.
    const Vec3* colour =
        level < coloured_level_count && *entries ? find_ranked(colours, entries, cases[level]) : nullptr;
    return colour ? *colour : colours[5];
}

// Gives null for a null name, for an owner that is not in the level and for an owner without such
// a part, so callers need only one test.
Ptr<EffectObject> find_driven_effect(Ptr<char> owner_name) {
    // Behind the name of the object that a driven effect belongs to.
    constexpr Text driven_effect_suffix{0x20C6A8, " beam"};
    const Ptr<NamedObject> owner = owner_name ? named_object_find(owner_name) : nullptr;
    return owner ? effect_part_find(owner, driven_effect_suffix) : nullptr;
}

/// The object whose effect starts together with this one; null where the level has none.
Ptr<char> driven_effect_owner() {
    struct Owner {
        u32 place;  // in the game's own code
        Ptr<char> name;
    };
    constexpr Owner owners[] = {{0x1273FC, Text{0x20B5FC, "s146"}},
                                {0x127403, Text{0x208AE0, "carrier"}},
                                {0x12740A, Text{0x20C6B0, "beam source"}},
                                {0x127436, nullptr}};
    constexpr Ptr<const u32> entries{0x1274EC};
    constexpr Ptr<const u8> levels{0x1274FC};  // from level 6 to 20
    constexpr u32 first_level = 6, level_count = 15;
    // Null can come from two sides: a level outside 6 to 20 finds no row, and the last row has no
    // name.
    const Owner* owner = find_case(owners, entries, items(levels, level_count), *current_level - first_level);
    return owner ? owner->name : nullptr;
}

void start(LightBeams& effect, f32 value) {
    constexpr Number rate{0x1FABE4, 0.2};
    // The running phase goes at a fifth of the value given.
    phase_begin(effect, EffectState::running, value * rate);
    effect.takes_new_centre = true;
    // Looked up anew at each start, since the level and its objects may have changed since the
    // last one.
    effect.driven_effects[0] = find_driven_effect(driven_effect_owner());
    constexpr Text second_owner{0x20BE1C, "s017"};
    const bool has_second = *current_level == Level::day_0;
    effect.driven_effects[1] = has_second ? find_driven_effect(second_owner) : nullptr;
    effect_light_detach_from_rooms(effect.light);  // there may be others by now
    effect_light_attach_to_rooms(effect.light);
    effect_light_apply(effect.light);
    effect.light_is_attached = true;
}

void command_driven_effects(LightBeams& effect, EffectCommand command, f32 value) {
    for (Ptr<EffectObject>& driven : effect.driven_effects) {
        // A driven effect may have been removed since the start. Its pointer is therefore looked
        // for among the live effects before it is used, and a vanished one is dropped until the
        // next start.
        if (driven && std::ranges::count(live_effects.first(*effect_count), driven) > 0) {
            effect_object_command(driven, command, value);
        } else {
            driven = nullptr;
        }
    }
}

}  // namespace

// The start has to find the driven effects before the command can be passed on to them. A hold
// reaches them as a stop, and other commands are ignored.
static void light_beams_command(Ptr<LightBeams> effect, EffectCommand command, f32 value) {
    if (command == EffectCommand::start) {
        start(*effect, value);
        command_driven_effects(*effect, EffectCommand::start, value);
    } else if (command == EffectCommand::hold) {  // this class fades out then
        phase_begin(*effect, EffectState::holding, value);
        command_driven_effects(*effect, EffectCommand::stop, value);
    }
}
GUEST_FUNCTION(sub_00127330, light_beams_command);

static void light_beams_update(Ptr<LightBeams> effect) {
    constexpr Number light_distance{0x1FB4D4, 15};
    if (effect->state == EffectState::idle) {
        return;
    }
    // The fade comes first in the condition so that it moves on at every update. Its end is not
    // enough: the effect stays active until the last particle is gone. Particles rise and end in
    // light_beams_draw, so going idle takes draws as well as updates.
    if (phase_fade_two_ways(*effect) && effect_geometry_count_live(effect->sprites) == 0) {
        effect_light_detach_from_rooms(effect->light);
        effect->light_is_attached = false;
        effect->state = EffectState::idle;
        effect->progress = 0;
        return;
    }
    if (effect->light) {
        Mat4 place = scene_frame_world(effect);
        // Holds the light off the effect's own place along its third axis, so it follows when the
        // node moves or turns.
        place.translation() += place.axis(2) * light_distance;
        scene_frame_place(effect->light, place);
    }
}
GUEST_FUNCTION(sub_00127510, light_beams_update);

// With random numbers of 0.5 an inner band gets a radius of 72.5, a half height of 6, a height of
// 50 and a speed of 1.25. An outer one has the same radius but 3.6, 30 and 0.75, and half the
// length. Both kinds use six random numbers, so the sequence does not depend on the kind.
static void create_band(BeamBand& band, bool is_inner) {
    constexpr Number least_radius{0x1FAC10, 50}, least_half_height{0x2060A0, 3.5}, height_range{0x1FAC68, 120},
        half_height_range{0x1FABF0, 30}, inner_height{0x1FD058, 40}, speed_spread{0x1FAC3C, 1.5},
        outer_share{0x1FB608, 0.6};
    constexpr f64 length = 3, half_height_spread = 5;
    constexpr Number band_radius_spread{0x2060AC, 45};  // random part of the radius of a band
    const f64 share = is_inner ? 1 : f64{outer_share};
    band.angle = random_f32() * effect_half_turn;
    // An angle in radians, as draw_band adds it to the band's own angle: an inner band covers
    // almost half a circle.
    band.length = is_inner ? length : length / 2;
    band.radius = least_radius + random_f32() * band_radius_spread;
    band.half_height = (least_half_height + random_f32() * half_height_spread) * share;
    band.height = random_f32() * height_range - half_height_range;
    band.turn_speed = (0.5 + random_f32() * speed_spread) * share;
    const BandColours colours = band_colours();
    Vec3 colour = colours.inner;
    if (is_inner) {
        band.height += random_f32() * inner_height;
    } else {
        // One random number blends all three channels, so the colour lies on the straight line
        // between the two.
        colour = interpolate(colours.outer[0], colours.outer[1], random_f32());
    }
    band.colour = {colour.x, colour.y, colour.z, 1};
}

static Ptr<LightBeams> light_beams_create(Ptr<char> name) {
    const auto effect = effect_create<LightBeams>(name, light_beams_node_type);
    if (effect) {
        effect->update = light_beams_update;
        effect->get_state = phased_effect_get_state;
        effect->command = light_beams_command;
        effect_material_init(effect->band_material, Text{0x20C6E0, "beam.tga"}, BlendMode::add);
        effect->band_count = effect_records_create(effect->bands, 20);
        const std::span bands = items(effect->bands, effect->band_count);
        // The first 11 bands are inner ones and the other 9 outer ones. turn_bands and draw_band
        // also go by the index, so the order of the records matters.
        for (std::size_t i = 0; i < bands.size(); ++i) {
            create_band(bands[i], i < inner_band_count);
        }
        effect_material_init(effect->particle_material, Text{0x20C6C4, "beam particle.tga"}, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        // More than are needed at once: a particle takes 200 / 60, about 3.3 seconds, to rise, and
        // with one every 0.05 seconds some 67 are alive.
        effect_geometry_create(effect->sprites, 150, SpriteFlag::turned | SpriteFlag::in_world);
        effect->light = effect_light_create_for(effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_00127D80, light_beams_create);

GUEST_FUNCTION(sub_00127DA0, light_beams_destroy);
// Bands, sprites and materials are reached through the effect, so they are given back before it
// leaves the list.
void light_beams_destroy(Ptr<LightBeams> effect) {
    effect_light_destroy_of(effect, effect->light);
    heap_free(effect->bands);
    effect_geometry_destroy(effect->sprites);
    effect_material_release(effect->particle_material);
    effect_material_release(effect->band_material);
    effect_list_remove(effect);
}

namespace {

f32 strength_of(const LightBeams& effect) {
    return effect.state == EffectState::running ? effect.progress : 1 - effect.progress;
}

// The effect is const, yet the angles change, because the bands lie behind a pointer.
void turn_bands(const LightBeams& effect) {
    constexpr Number inner_speed{0x1FB4D4, 15}, begin_speed{0x20C358, 3.5}, outer_speed{0x2060A0, 3.5};
    constexpr std::size_t fast_band_count = 10;
    constexpr f64 slowing_down = 5;
    const bool begins = effect.state == EffectState::running;
    // Slows from 8.5 at the start through 6 at half the progress to 3.5, which is also the speed
    // afterwards, so there is no jump when the state changes.
    const f64 speed = begins ? (1 - effect.progress) * slowing_down + begin_speed : f64{outer_speed};
    const std::span bands = items(effect.bands, effect.band_count);
    for (std::size_t i = 0; i < bands.size(); ++i) {
        // The first ten bands keep the fast speed throughout. The eleventh turns with the outer
        // ones, although it is made as an inner one.
        turn_on(bands[i].angle, bands[i].turn_speed * (i < fast_band_count ? f64{inner_speed} : speed));
    }
}

void move_particles(LightBeams& effect) {
    constexpr Number period{0x1FABBC, 0.05}, width{0x1FABCC, 400}, half_width{0x1FAF34, 200}, depth{0x1FABA8, 200},
        fading{0x20A984, 0.005}, rise{0x1FB690, 60};
    constexpr f64 least_size = 4;
    const auto random_size = [] { return static_cast<f32>((1 + random_f32()) * least_size); };
    const Vec3& centre = effect.ring_centre;
    // The timer is asked first so that it also runs on during the fade, when nothing is emitted.
    bool emits = emission_is_due(effect.emission_timer, period) && effect.state == EffectState::running;
    for (Sprite& sprite : effect.sprites) {
        // At most one particle is emitted in a call, in the first free slot. With no slot free
        // this emission is lost. A new particle does not move until the next call.
        if (sprite.is_free() && emits) {
            sprite.position = {centre.x - half_width + random_f32() * width, centre.y - depth,
                               centre.z - half_width + random_f32() * width};
            sprite.half_width = random_size();
            sprite.half_height = random_size();
            sprite.set_colour(1, 1, 1, 1);
            emits = false;
        } else if (!sprite.is_free()) {
            // Goes from 0 at the bottom to 1 after a rise of 200. At 100 the light is 0.5, and in
            // a fade with a strength of 0.75 it is 0.375.
            const f64 risen = (sprite.position.y - (centre.y - depth)) * fading;
            const f64 light = (1 - risen) * (effect.state == EffectState::running ? 1 : strength_of(effect));
            sprite.position.y += *effect_frame_time * rise;
            sprite.set_colour(light, light, light, 1);
            if (risen > 1) {
                // A width of zero marks the slot as free for a later emission and takes it out of
                // the live count that the update waits for.
                sprite.half_width = 0;
            }
        }
    }
}

void draw_band(const LightBeams& effect, const BeamBand& band, bool is_wide, const PrimitiveRun& run) {
    constexpr Number step{0x1FAC38, 0.1}, wide{0x1FAC3C, 1.5}, first_width{0x204FAC, 2.5};
    constexpr int segment_count = 10;
    const f64 strength = strength_of(effect);
    // The bands close in from 2.5 times their radius to 1 while running, then shrink from 1 to 0
    // in the fade, so both parts meet at the same size. A radius of 60 is 105 at half the running
    // progress, or 157.5 for a wide band.
    const f64 size = effect.state == EffectState::running ? first_width - effect.progress * wide : strength;
    const f64 radius = band.radius * size * (is_wide ? f64{wide} : 1);
    const auto corner = [&](int segment, bool is_top) -> BatchVertex {
        // Brightness grows along the band from black at segment 0 to full strength at segment 10.
        // As the material adds its colour, the black end cannot be seen.
        const f64 along = segment * step, light = along * strength;
        const Vec4& colour = band.colour;
        return {
            ring_point(radius, band.angle + band.length * along, band.height + (is_top ? 1 : -1) * band.half_height),
            effect_colour(colour.x * light, colour.y * light, colour.z * light, colour.w),
            {along, is_top ? 0.0f : 1.0f}};
    };
    // Ten quads need eleven edges; each shares its edge with the next one, so the band has no
    // gaps.
    for (int i = 0; i < segment_count; ++i) {
        run.add_quad(corner(i, true), corner(i + 1, true), corner(i + 1, false), corner(i, false));
    }
}

void draw_bands(LightBeams& effect) {
    constexpr std::size_t wide_band_count = 10;
    const CurrentMaterial material(effect.band_material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    const std::span bands = items(effect.bands, effect.band_count);
    for (std::size_t i = 0; i < bands.size(); ++i) {
        draw_band(effect, bands[i], i < wide_band_count, run);
    }
}

}  // namespace

GUEST_FUNCTION(sub_00127E00, light_beams_draw);
void light_beams_draw(Ptr<LightBeams> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number beam_light_reach{0x20C6FC, 600};  // of their light at full strength
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    const Vec3 colour = light_colour();
    // The light's reach follows the strength: 150 at a quarter of it.
    effect_light_set(effect->light, {colour.x, colour.y, colour.z, 0}, strength_of(*effect) * beam_light_reach);
    // Has to come before the particles move, since they are emitted around this centre and measure
    // their rise from it.
    if (effect->takes_new_centre) {
        effect->ring_centre = effect_place(effect, matrix).translation();
        effect->takes_new_centre = false;
    }
    // While play is suspended the picture stands still, but it is still drawn below.
    if (!shell_query_is_play_suspended()) {
        turn_bands(*effect);
        move_particles(*effect);
    }
    render_reset_draw_state();
    Mat4 place = identity;
    // The corners of the bands are laid around the origin, and this matrix carries them to the
    // centre.
    place.translation() = effect->ring_centre;
    render_set_world(place);
    sprites_draw(effect->particle_material, effect->sprites);
    draw_bands(*effect);
}

}  // namespace title
