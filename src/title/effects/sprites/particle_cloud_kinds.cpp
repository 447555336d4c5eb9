// The kinds of particles of the clouds.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/effects/sprites/particle_cloud_kinds.h"

#include <optional>

#include "guest/substitute.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/particles/particle_controls.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/hero/controller.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

/// A number of a kind: a known one, or one that stands in the image.
class Amount {
  public:
    // Both constructors convert implicitly, so the tables below can mix plain numbers with numbers
    // of the image.
    constexpr Amount(f64 value) : value_(value) {}
    constexpr Amount(Number stored) : stored_(stored) {}
    // The image is read at each use and not when the tables are built, which lets them be
    // constexpr. A null pointer marks a plain number.
    operator f64() const { return stored_ ? *stored_ : value_; }

  private:
    f64 value_ = 0;
    Ptr<const f32> stored_;
};

/// Random numbers from the least one up to that and the spread.
struct Range {
    Amount least;
    Amount spread = 0;

    // A range without spread takes no random number, so the sequence that later draws see does not
    // shift. With {-1, 2}, a random 0.25 gives -0.5.
    f64 draw() const { return spread == 0 ? f64{least} : random_f32() * spread + least; }
};

/// Random places or directions.
struct Box {
    Amount half_width;  // x and z lie as far to both sides
    Range height;
    bool is_ball = false;  // they lie on a ball of this radius instead
    Range radius = {1};
    std::optional<Amount> width = {};  // twice half_width, unless the image has a number of its own

    Vec3 draw() const {
        // Half width and width can come from separate numbers of the image. For the directions of
        // kind 1 they are 0.2 and 0.4, so a random 0.75 gives 0.1.
        const f64 edge = width ? f64{*width} : 2 * half_width;
        const auto side = [&] { return random_f32() * edge - half_width; };
        // Braces fix the order of evaluation, and with it which random number goes to x, height
        // and z. Plain call arguments would not.
        const Vec3 place{side(), height.draw(), side()};
        // On a ball only the proportions of the box matter, since the length is replaced by the
        // radius. The default radius of 1 yields unit directions.
        return is_ball ? normalised(place) * radius.draw() : place;
    }
};

/// Start values and parameters of a kind.
struct Kind {
    // The tables fill these fields mostly by position, so a field added or moved in the middle
    // shifts the values of every kind.
    u32 place_count;
    Box places;
    u32 direction_count;
    Box directions;
    Range grey;
    Amount alpha;
    Range size;
    f32 parameter_1;
    f32 least_speed;
    f32 greatest_speed;
    Vec4 colour_rates;
    Vec2 size_rates;
    f32 emission_rate;
    // Without a value the acceleration is not set at all, as for kind 6; kinds 11 and 12 set it to
    // 0 explicitly.
    std::optional<f32> lift;  // acceleration upwards
    u32 colour_count = 1;
    u32 size_count = 1;
};

// Makes the shape block, fills its lists with random start values and then sets the parameters.
// The counts that size the block also bound the loops, so the two must stay the same.
void fill(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params, const Kind& kind) {
    const Ptr<ParticleShapeBlock> shape =
        particle_shape_block_create(kind.place_count, kind.direction_count, kind.colour_count, kind.size_count, 1);
    *shape_slot = shape;
    // The slot has been written by now, so the caller finds null there, and the parameters stay
    // untouched.
    if (!shape) {
        return;
    }
    for (Vec3& place : items(shape->offsets, kind.place_count)) {
        place = kind.places.draw();
    }
    for (Vec3& direction : items(shape->velocities, kind.direction_count)) {
        direction = kind.directions.draw();
    }
    for (Vec4& colour : items(shape->colours, kind.colour_count)) {
        // One draw serves red, green and blue, so the result is grey without a tint.
        const f32 grey = kind.grey.draw(), alpha = kind.alpha;
        colour = {grey, grey, grey, alpha};
    }
    for (Vec2& size : items(shape->sizes, kind.size_count)) {
        // The same half edge for both sides keeps the particle square.
        const f32 half_edge = kind.size.draw();
        size = {half_edge, half_edge};
    }
    *shape->rectangles = {0, 0, 1, 1};

    // Clearing comes before the setters, so what they store is not wiped again.
    particle_params_clear_slots(params);
    particle_params_set_spin(params, 0);
    particle_params_set_parameter_1(params, kind.parameter_1);
    particle_params_set_speed_range(params, kind.least_speed, kind.greatest_speed);
    const Vec4& rates = kind.colour_rates;
    particle_params_set_colour_rates(params, rates.x, rates.y, rates.z, rates.w);
    particle_params_set_size_rates(params, kind.size_rates.x, kind.size_rates.y);
    particle_params_set_emission_rate(params, kind.emission_rate);
    if (kind.lift) {
        particle_params_set_acceleration(params, 0, 0, *kind.lift, 0);
    }
}

// Turns each table into a function of its own. A build callback receives only the slot and the
// parameters, so the kind has to be part of its type.
template <const Kind& kind>
void build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    fill(shape_slot, params, kind);
}

// Numbers of the image that several kinds share
constexpr Number tenth{0x1FAC38, 0.1}, fifth{0x1FABE4, 0.2}, quarter{0x1FB5F4, 0.25}, three_tenths{0x204A38, 0.3},
    two_fifths{0x1FB5EC, 0.4}, four_fifths{0x1FAC2C, 0.8}, ten{0x1FAC6C, 10}, fifteen{0x1FB4D4, 15},
    smoke_size{0x1FAE78, 15}, twenty{0x1FBF9C, 20}, forty{0x1FC8B0, 40}, fifty{0x1FABD0, 50};

constexpr Range both_ways{-1, 2};
// Picks a point in a cube from -1 to 1 and moves it to distance 1, which gives directions to all
// sides, somewhat denser towards the corners of the cube.
constexpr Box all_around{1, both_ways, true};

// clang-format off
constexpr Kind
    kind_1{5, {1, both_ways}, 5, {.half_width = fifth, .height = {1}, .width = two_fifths}, {0.5}, 0.5, {5},
           0.1f, 100, 100, {0, 0, 0, -0.25f}, {40, 40}, 35, -80},
    kind_2{30, {1, {0, Number{0x1FABB8, 100}}}, 30, all_around, {0.5}, 0.5, {5},
           2, 20, 50, {0, 0, 0, -0.25f}, {20, 20}, 100, -40},
    kind_3{40, {1, {0, Number{0x1FAB38, 300}}}, 30, all_around, {two_fifths}, two_fifths, {fifteen},
           2, 20, 50, {0, 0, 0, -0.15f}, {30, 30}, 1000, -40};
// clang-format on

}  // namespace

GUEST_FUNCTION(sub_001138C0, build<kind_1>);
GUEST_FUNCTION(sub_00113A70, build<kind_2>);
GUEST_FUNCTION(sub_00113C30, build<kind_3>);

// The shape comes from burst_kind_fill instead of a table. The setters follow it, so their values
// hold over those it may have stored. The negative gravity goes where fill passes the lift, and so
// pulls downwards.
static void build_kind_14(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    constexpr f32 size_rate = -15, gravity = -300;
    constexpr Number two{0x1FA9FC, 2}, four{0x1FBE38, 4}, six{0x20127C, 6};
    burst_kind_fill(shape_slot, params, {two, four, six, smoke_size}, size_rate);
    particle_params_set_parameter_1(params, 0.1f);
    particle_params_set_speed_range(params, 100, 400);
    particle_params_set_emission_rate(params, 10000);
    particle_params_set_acceleration(params, 0, 0, gravity, 0);
}
GUEST_FUNCTION(sub_00115510, build_kind_14);

// ---- Kinds for images without the game's own code ----

namespace {

// How places, directions, colours and sizes are mixed is a guess; the other values are the game's.

constexpr Number thirty{0x1FABF0, 30}, least_thirty{0x1FBC88, 30}, fourteen{0x2047D8, 14}, sixty{0x1FAC54, 60};
constexpr Range both_ways_twice{-2, 4};
// The ratio of height to half width sets the steepness. With half width 0.25 and height 1, a
// direction leans at most about 19 degrees from the vertical; with 0.1 it is about 8. A fixed
// height of 0.2 against sides of up to 1 gives mostly flat directions. The ball far_around has
// radii from 60 to 100.
constexpr Box outwards{1, {fifth}, true}, outwards_and_up{1, {three_tenths, fifth}, true},
    far_around{1, both_ways, true, {sixty, forty}}, steeply_up{quarter, {1}, true},
    nearly_straight_up{tenth, {1}, true};

// clang-format off
constexpr Kind
    kind_4{5, {2, both_ways_twice}, 10, outwards_and_up, {four_fifths}, 0.3f, {smoke_size},
           0, 25, 50, {0, 0, 0, -0.15f}, {15, 15}, 15, -4},
    kind_5{20, {twenty, both_ways_twice}, 5, outwards, {three_tenths}, fifth, {5},
           0, 5, 35, {0, 0, 0, -0.1f}, {15, 15}, 15, -40},
    kind_6{10, {1, both_ways}, 10, all_around, {1}, 1, {5, Number{0x200FB4, 7}},
           0, 60, 90, {0.01f, -10, 0.01f, 0}, {-15, -15}, 40, std::nullopt, 10, 4},
    kind_7{5, {2, both_ways_twice}, 10, outwards_and_up, {0.5}, 0.5, {smoke_size},
           0, 45, 70, {0, 0, 0, -0.15f}, {15, 15}, 15, 20},
    kind_9{10, {1, both_ways, true, {least_thirty, thirty}}, 20, steeply_up, {0.5, 0.5}, 1, {fourteen, fourteen},
           0, 500, 900, {}, {-130, -130}, 100, -350, 10, 4},
    kind_10{10, {1, both_ways, true, {ten, fifteen}}, 20, steeply_up, {0.5, 0.5}, 1, {ten, ten},
            0, 50, 100, {}, {-60, -60}, 100, -50, 10, 4},
    kind_11{10, far_around, 20, steeply_up, {0.5, fifth}, four_fifths, {forty, forty},
            0, 250, 450, {0, 0, 0, -0.35f}, {0, 0}, 50, 0, 10, 4},
    kind_12{10, far_around, 20, nearly_straight_up, {0.5, tenth}, four_fifths, {forty, forty},
            0, 50, 100, {0, 0, 0, -0.05f}, {0, 0}, 25, 0, 10, 4},
    kind_13{20, {fifty, both_ways_twice}, 5, outwards, {three_tenths}, fifth, {5},
            1, 5, 35, {0, 0, 0, -0.1f}, {15, 35}, 50, -40};
// clang-format on

constexpr Ptr<const Vec3> particle_kind_6_colours{0x21AFAC};  // two; its particles have colours between them

// Lets fill make everything first and then replaces the grey, keeping the alpha of 1. One random
// number blends all three channels, so each of the ten colours lies on the line between the two of
// the image; 0.5 gives the middle.
void build_kind_6(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    fill(shape_slot, params, kind_6);
    // Null when fill could not make the block.
    if (const Ptr<ParticleShapeBlock> shape = *shape_slot) {
        for (Vec4& colour : items(shape->colours, kind_6.colour_count)) {
            colour.xyz() = interpolate(particle_kind_6_colours[0], particle_kind_6_colours[1], random_f32());
        }
    }
}

}  // namespace

// These builders go in as substitutes, while those of kinds 1, 2, 3 and 14 are given as functions.
// The table in named_kinds refers to them through names such as particle_kind_4_build.
GUEST_SUBSTITUTE(sub_00113DF0, build<kind_4>);
GUEST_SUBSTITUTE(sub_00113FC0, build<kind_5>);
GUEST_SUBSTITUTE(sub_001142D0, build_kind_6);
GUEST_SUBSTITUTE(sub_001147D0, build<kind_7>);
GUEST_SUBSTITUTE(sub_001149A0, build<kind_9>);
GUEST_SUBSTITUTE(sub_00114BF0, build<kind_10>);
GUEST_SUBSTITUTE(sub_00114E40, build<kind_11>);
GUEST_SUBSTITUTE(sub_001150C0, build<kind_12>);
GUEST_SUBSTITUTE(sub_00115340, build<kind_13>);

// ---- Kind 5 is what the hero stirs up along a wall ----

static Ptr<CloudEmitterData> data_of(Ptr<ParticleEmitter> emitter) {
    return Ptr<CloudEmitterData>{emitter->control};
}

static Vec3 place_of(Ptr<SceneFrame> node) {
    Mat4 world;
    scene_frame_interpolated_matrix(node, world);
    return world.translation();
}

// Remembers where the node is at the start, so that the first update measures a real step and not
// the distance from the origin.
static void particle_kind_5_spawn(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node) {
    const auto data = heap_new<CloudEmitterData>();
    emitter->control = data.address;
    if (data) {
        data->last_position = place_of(node);
    }
}
GUEST_FUNCTION(sub_00114180, particle_kind_5_spawn);

static void particle_kind_5_release(Ptr<ParticleEmitter> emitter) {
    heap_free(data_of(emitter));
}
GUEST_FUNCTION(sub_001141E0, particle_kind_5_release);

// Emits only while the hero is at a wall and the node moves fast enough, and sets the rate to 0
// otherwise, also when there is no data. The rate is written in each update, so the 15 that the
// table gives kind 5 does not last.
static void particle_kind_5_update(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4*) {
    constexpr f32 emission_rate = 25;
    f32 rate = 0;
    if (const Ptr<CloudEmitterData> data = data_of(emitter)) {
        // Distance in a 60th of a second above which a node emits the particles of kind 5.
        constexpr Number emitting_least_step{0x20C438, 8};
        const Vec3 place = place_of(node);
        // The hero is tested first, so the controller is not asked for while there is none.
        const bool is_at_wall = *hero_actor && hero_controller_get()->state == HeroState::at_wall;
        // The limit grows with the length of the frame: two steps need a distance above 16, so the
        // same speed counts at any frame rate.
        if (is_at_wall && distance(place, data->last_position) > emitting_least_step * effect_frame_steps()) {
            rate = emission_rate;
        }
        // Kept up to date away from the wall too; otherwise the first update back at a wall would
        // measure the whole way since the last one.
        data->last_position = place;
    }
    particle_params_set_emission_rate(Ptr<ParticleParams>::of(emitter->params), rate);
}
GUEST_FUNCTION(sub_00114200, particle_kind_5_update);

// ---- All kinds ----

namespace {

struct NamedKind {
    Ptr<char> name;
    AnyCallback build;
};

// Registering and unregistering both walk this table, so a kind added here is covered by both.
// Kind 8 shares the builder of kind 7 and differs only in its name.
std::array<NamedKind, 14> named_kinds() {
    return {{{particle_kind_1_name, build<kind_1>},
             {particle_kind_2_name, build<kind_2>},
             {particle_kind_3_name, build<kind_3>},
             {particle_kind_4_name, particle_kind_4_build},
             {particle_kind_5_name, particle_kind_5_build},
             {particle_kind_6_name, particle_kind_6_build},
             {particle_kind_7_name, particle_kind_7_build},
             {particle_kind_8_name, particle_kind_7_build},
             {particle_kind_9_name, particle_kind_9_build},
             {particle_kind_10_name, particle_kind_10_build},
             {particle_kind_11_name, particle_kind_11_build},
             {particle_kind_12_name, particle_kind_12_build},
             {particle_kind_13_name, particle_kind_13_build},
             {particle_kind_14_name, build_kind_14}}};
}

}  // namespace

// Registers the kinds before setting the handlers, which refer to kind 5 by name. Its spawn,
// update and release handlers belong together: the first makes the data, the second uses it and
// the last frees it.
void particle_clouds_acquire() {
    commanded_effects_acquire();
    for (const NamedKind& kind : named_kinds()) {
        particle_def_register(kind.name, kind.build);
    }
    particle_def_set_update_handler(particle_kind_5_name, particle_kind_5_update);
    particle_def_set_spawn_handler(particle_kind_5_name, particle_kind_5_spawn);
    particle_def_set_release_handler(particle_kind_5_name, particle_kind_5_release);
    particle_def_set_control_setter(particle_kind_5_name, particle_control_set);
    particle_def_set_control_getter(particle_kind_5_name, particle_control_get);
}

// Undoes the acquiring in reverse: the kinds go first, and the commanded effects that were
// acquired before them go last.
void particle_clouds_release() {
    for (const NamedKind& kind : named_kinds()) {
        particle_def_unregister(kind.name);
    }
    commanded_effects_release();
}

}  // namespace title
