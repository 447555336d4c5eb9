// The kinds of particles of the clouds.
#include "title/effects/sprites/particle_cloud_kinds.h"

#include "guest/substitute.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/particles/particle_controls.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/sprites/particle_cloud_texts.h"
#include "title/hero/controller.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

/// Random numbers from the least one up to that and the spread.
struct Range {
    f64 least;
    f64 spread = 0;

    f64 draw() const { return spread == 0 ? least : random_f32() * spread + least; }
};

/// Random places or directions.
struct Box {
    Range across;  // x and z
    Range up;
    bool is_ball = false;  // they lie on a ball of this radius instead
    Range radius = {1};

    Vec3 draw() const {
        const Vec3 place{across.draw(), up.draw(), across.draw()};
        return is_ball ? normalised(place) * radius.draw() : place;
    }
};

/// Start values and parameters of a kind.
struct Kind {
    u32 place_count;
    Box places;
    u32 direction_count;
    Box directions;
    Vec4 colour;
    f64 size;
    f32 parameter_1;
    f32 least_speed;
    f32 greatest_speed;
    f32 alpha_rate;
    Vec2 size_rates;
    f32 emission_rate;
    f32 lift;               // acceleration upwards
    Vec4 last_colour = {};  // with more than one colour
    u32 colour_count = 1;
};

void fill(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params, const Kind& kind) {
    const Ptr<ParticleShapeBlock> shape =
        particle_shape_block_create(kind.place_count, kind.direction_count, kind.colour_count, 1, 1);
    *shape_slot = shape;
    if (!shape) {
        return;
    }
    for (Vec3& place : items(shape->offsets, kind.place_count)) {
        place = kind.places.draw();
    }
    for (Vec3& direction : items(shape->velocities, kind.direction_count)) {
        direction = kind.directions.draw();
    }
    for (u32 i = 0; i < kind.colour_count; ++i) {
        const f32 share = static_cast<f32>(i) / static_cast<f32>(kind.colour_count);
        shape->colours[i] = kind.colour + (kind.last_colour - kind.colour) * share;
    }
    *shape->sizes = {kind.size, kind.size};
    *shape->rectangles = {0, 0, 1, 1};

    particle_params_clear_slots(params);
    particle_params_set_parameter_2(params, 0);
    particle_params_set_parameter_1(params, kind.parameter_1);
    particle_params_set_speed_range(params, kind.least_speed, kind.greatest_speed);
    particle_params_set_colour_rates(params, 0, 0, 0, kind.alpha_rate);
    particle_params_set_size_rates(params, kind.size_rates.x, kind.size_rates.y);
    particle_params_set_emission_rate(params, kind.emission_rate);
    particle_params_set_slot_1(params, 0, 0, kind.lift, 0);
}

constexpr Range both_ways{-1, 2};

}  // namespace

static void particle_kind_1_build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    fill(shape_slot, params,
         {.place_count = 5,
          .places = {both_ways, both_ways},
          .direction_count = 5,
          .directions = {{-0.2f, 0.4f}, {1}},
          .colour = {0.5f, 0.5f, 0.5f, 0.5f},
          .size = 5,
          .parameter_1 = 0.1f,
          .least_speed = 100,
          .greatest_speed = 100,
          .alpha_rate = -0.25f,
          .size_rates = {40, 40},
          .emission_rate = 35,
          .lift = -80});
}
GUEST_FUNCTION(sub_001138C0, particle_kind_1_build);

static void particle_kind_2_build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    constexpr Ptr<const f32> height{0x1FABB8};
    fill(shape_slot, params,
         {.place_count = 30,
          .places = {both_ways, {0, *height}},
          .direction_count = 30,
          .directions = {both_ways, both_ways, true},
          .colour = {0.5f, 0.5f, 0.5f, 0.5f},
          .size = 5,
          .parameter_1 = 2,
          .least_speed = 20,
          .greatest_speed = 50,
          .alpha_rate = -0.25f,
          .size_rates = {20, 20},
          .emission_rate = 100,
          .lift = -40});
}
GUEST_FUNCTION(sub_00113A70, particle_kind_2_build);

static void particle_kind_3_build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    constexpr f32 grey = 0.4f;
    constexpr Ptr<const f32> height{0x1FAB38}, size{0x1FB4D4};
    fill(shape_slot, params,
         {.place_count = 40,
          .places = {both_ways, {0, *height}},
          .direction_count = 30,
          .directions = {both_ways, both_ways, true},
          .colour = {grey, grey, grey, grey},
          .size = *size,
          .parameter_1 = 2,
          .least_speed = 20,
          .greatest_speed = 50,
          .alpha_rate = -0.15f,
          .size_rates = {30, 30},
          .emission_rate = 1000,
          .lift = -40});
}
GUEST_FUNCTION(sub_00113C30, particle_kind_3_build);

// ---- Kinds for images without the game's own code ----

/// Places, directions and colours of these kinds are guesses; the other values are the game's.
template <const Kind& kind>
static void build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    fill(shape_slot, params, kind);
}

static constexpr Box upwards{{-0.2, 0.4}, {0.3, 0.2}, true}, steeply_upwards{{-0.25, 0.5}, {0.5}, true};
static constexpr Vec4 white{1, 1, 1, 1}, grey{0.5f, 0.5f, 0.5f, 1};

// clang-format off
static constexpr Kind
    kind_4{5, {{-2, 4}, {-2, 4}}, 10, upwards, {0.8f, 0.8f, 0.8f, 0.3f}, 15,
           0, 25, 50, -0.15f, {15, 15}, 15, -4},
    kind_5{20, {{-20, 40}, {-2, 4}}, 5, {both_ways, {0.2}, true}, {0.3f, 0.3f, 0.3f, 0.2f}, 5,
           0, 5, 35, -0.1f, {15, 15}, 15, -40},
    kind_6{10, {both_ways, both_ways}, 10, {both_ways, both_ways, true}, {1, 0.6f, 0.2f, 1}, 7,
           0, 60, 90, 0, {-15, -15}, 40, 0, {1, 0.9f, 0.5f, 1}, 10},
    kind_7{5, {{-2, 4}, {-2, 4}}, 10, upwards, {0.5f, 0.5f, 0.5f, 0.5f}, 15,
           0, 45, 70, -0.15f, {15, 15}, 15, 20},
    kind_9{10, {both_ways, both_ways, true, {30, 30}}, 20, steeply_upwards, grey, 14,
           0, 500, 900, 0, {-130, -130}, 100, -350, white, 10},
    kind_10{10, {both_ways, both_ways, true, {10, 15}}, 20, steeply_upwards, grey, 10,
            0, 50, 100, 0, {-60, -60}, 100, -50, white, 10},
    kind_11{10, {both_ways, both_ways, true, {40, 60}}, 20, steeply_upwards, {0.5f, 0.5f, 0.5f, 0.8f}, 40,
            0, 250, 450, -0.35f, {0, 0}, 50, 0, {0.7f, 0.7f, 0.7f, 0.8f}, 10},
    kind_12{10, {both_ways, both_ways, true, {40, 60}}, 20, upwards, {0.5f, 0.5f, 0.5f, 0.1f}, 40,
            0, 50, 100, -0.05f, {0, 0}, 25, 0, {0.8f, 0.8f, 0.8f, 0.2f}, 10},
    kind_13{20, {{-50, 100}, {-2, 4}}, 5, {both_ways, {0.2}, true}, {0.3f, 0.3f, 0.3f, 0.2f}, 5,
            1, 5, 35, -0.1f, {15, 35}, 50, -40};
// clang-format on

GUEST_SUBSTITUTE(sub_00113DF0, build<kind_4>);
GUEST_SUBSTITUTE(sub_00113FC0, build<kind_5>);
GUEST_SUBSTITUTE(sub_001142D0, build<kind_6>);
GUEST_SUBSTITUTE(sub_001147D0, build<kind_7>);
GUEST_SUBSTITUTE(sub_001149A0, build<kind_9>);
GUEST_SUBSTITUTE(sub_00114BF0, build<kind_10>);
GUEST_SUBSTITUTE(sub_00114E40, build<kind_11>);
GUEST_SUBSTITUTE(sub_001150C0, build<kind_12>);
GUEST_SUBSTITUTE(sub_00115340, build<kind_13>);

static void build_kind_14(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    constexpr f32 size_rate = -15, gravity = -300;
    constexpr Ptr<const f32> two{0x1FA9FC}, four{0x1FBE38}, six{0x20127C}, fifteen{0x1FAE78};
    burst_kind_fill(shape_slot, params, {two, four, six, fifteen}, size_rate);
    particle_params_set_parameter_1(params, 0.1f);
    particle_params_set_speed_range(params, 100, 400);
    particle_params_set_emission_rate(params, 10000);
    particle_params_set_slot_1(params, 0, 0, gravity, 0);
}
GUEST_SUBSTITUTE(sub_00115510, build_kind_14);

// ---- Kind 5 is what the hero stirs up along a wall ----

static Ptr<CloudEmitterData> data_of(Ptr<ParticleEmitter> emitter) {
    return Ptr<CloudEmitterData>{emitter->control};
}

static Vec3 place_of(Ptr<SceneFrame> node) {
    Mat4 world;
    scene_frame_interpolated_matrix(node, world);
    return world.translation();
}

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

static void particle_kind_5_update(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4*) {
    constexpr f32 emission_rate = 25;
    f32 rate = 0;
    if (const Ptr<CloudEmitterData> data = data_of(emitter)) {
        const Vec3 place = place_of(node);
        const bool is_at_wall = *hero_actor && hero_controller_get()->state == HeroStates::at_wall;
        if (is_at_wall && distance(place, data->last_position) > *emitting_least_step) {
            rate = emission_rate;
        }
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

std::array<NamedKind, 14> named_kinds() {
    return {{{particle_kind_1_name, particle_kind_1_build},
             {particle_kind_2_name, particle_kind_2_build},
             {particle_kind_3_name, particle_kind_3_build},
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
             {particle_kind_14_name, particle_kind_14_build}}};
}

}  // namespace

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

void particle_clouds_release() {
    for (const NamedKind& kind : named_kinds()) {
        particle_def_unregister(kind.name);
    }
    commanded_effects_release();
}

}  // namespace title
