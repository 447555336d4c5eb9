// The lights that Direct3D has, the sum of the ambient ones, and the fog.
#include "title/drawing/render_light.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <limits>

#include "hle/d3d8_calls.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_state.h"
#include "title/maths/scalar_math.h"
#include "title/system/heap.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// Marks a light that Direct3D does not have. Otherwise a record's slot and its place in
// lights_in_force agree, and both are changed together.
constexpr s32 no_slot = -1;

// Channels already run from 0 to 255 here and are clamped, so that 300 gives 255 and does not wrap
// round.
u32 colour_word(const Vec4& colour) {
    const auto byte = [](f32 channel) { return static_cast<u32>(std::clamp(math_round_to_int(channel), 0, 255)); };
    return byte(colour.w) << 24 | byte(colour.x) << 16 | byte(colour.y) << 8 | byte(colour.z);
}

void switch_fog_on(const LightParams& fog) {
    enum { exponential = 1, exponential_squared = 2, linear = 3 };
    const Vec3 colour = fog.colour * 255;
    render_state_set(colour_word({colour.x, colour.y, colour.z, 255}), hle::render_fog_colour);
    // A fall-off outside 1 to 3 switches the fog off, and the remaining fog states are left as
    // they were.
    const bool is_known = fog.fall_off >= exponential && fog.fall_off <= linear;
    render_state_set(is_known, hle::render_fog);
    if (!is_known) {
        return;
    }
    render_state_set(fog.fall_off, hle::render_fog_mode);
    if (fog.fall_off == linear) {
        // Render states are 32-bit words, so the float's bits are passed on; a plain conversion
        // would turn 0.5 into 0.
        render_state_set(std::bit_cast<u32>(fog.begin), hle::render_fog_start);
        render_state_set(std::bit_cast<u32>(fog.end), hle::render_fog_end);
    } else {
        render_state_set(std::bit_cast<u32>(fog.strength), hle::render_fog_density);
    }
}

constexpr Ptr<Vec4> ambient_light_sum{0x35AA44};  // sum of all ambient lights: red, green, blue, alpha; 255 is full

// Switching off subtracts what switching on added, so the light's values must not change in
// between. The sum may exceed 255 and is clamped only in colour_word: two white lights of strength
// 1 make 510, and 255 rightly remains when one goes.
void add_ambient(const LightParams& light, f32 sign) {
    const f32 strength = sign * light.strength * 255;
    Vec4& sum = *ambient_light_sum;
    sum += Vec4{light.colour.x, light.colour.y, light.colour.z, light.alpha} * strength;
    for (f32* const channel : {&sum.x, &sum.y, &sum.z, &sum.w}) {
        *channel = std::max(*channel, 0.0f);  // after a reset, which switches no ambient light off
    }
    render_apply_ambient();
}

/// The light at its place in the world, as Direct3D takes it.
hle::GraphicsLight graphics_light(const LightParams& params, const Mat4& frame) {
    using Type = nv2a::LightType;
    // Strength scales the colour but not the alpha value. Direct3D gets the product, so a change
    // of strength shows only when the light is set anew.
    const Vec3 colour = params.colour * params.strength;
    hle::GraphicsLight light{
        .type = params.kind == LightParams::directional ? Type::directional
                : params.kind == LightParams::point     ? Type::point
                                                        : Type::spot,
        .diffuse = {colour.x, colour.y, colour.z, params.alpha},
        .position = frame.translation(),
        .direction = frame.axis(2),
        .range = std::sqrt(std::numeric_limits<f32>::max()),
        .falloff = 1,
    };
    // Beyond its range a light would add less than a 256th of its colour.
    enum { linear = 1, quadratic = 2 };
    constexpr Number range_of_strength{0x1FAB24, 256};
    // With strength 4 the quadratic range is the root of 1024, 32, where 4 / 32² is a 256th; the
    // linear one is 1024, where 4 / 1024 is the same.
    const f64 range = params.strength * range_of_strength;
    if (params.fall_off == quadratic) {
        light.attenuation2 = 1;
        light.range = static_cast<f32>(std::sqrt(range));
    } else if (params.fall_off == linear) {
        light.attenuation1 = 1;
        light.range = static_cast<f32>(range);
    } else {
        // Without fall-off the light keeps its full strength and the largest range, set above.
        light.attenuation0 = 1;
    }
    if (params.kind == LightParams::spot) {
        // Turns degrees into radians: 90 becomes about 1.5708. For a spot light, begin and end
        // hold the cone angles; for fog the same fields are distances.
        constexpr Number cone_angle_scale{0x20F1DC, 0.017453292};  // of the two cone angles of a spot light
        light.inner_angle = params.begin * cone_angle_scale;
        light.outer_angle = params.end * cone_angle_scale;
    }
    return light;
}

constexpr Array<Ptr<LightRecord>, 8> lights_in_force{0x35A9E0};  // by slot

void switch_light_on(Ptr<LightRecord> record, const Mat4& frame) {
    const std::span slots = lights_in_force;
    const auto slot = std::ranges::find(slots, Ptr<LightRecord>{});
    // A light that is already on is not set again, even with another frame. When all eight slots
    // are taken, the light stays without one and is not drawn with.
    if (record->slot != no_slot || slot == slots.end()) {
        return;
    }
    *slot = record;
    record->slot = static_cast<s32>(slot - slots.begin());
    hle::d3d_set_light(record->slot, graphics_light(*record, frame));
    hle::d3d_enable_light(record->slot, true);
    render_state_set(true, hle::render_lighting);
}

void switch_light_off(Ptr<LightRecord> record) {
    if (record->slot != no_slot) {
        hle::d3d_enable_light(record->slot, false);
        lights_in_force[record->slot] = nullptr;
        record->slot = no_slot;
    }
}

}  // namespace

// Sends each kind its own way: ambient lights go into one sum, fog into render states, and the
// others into a slot. The frame matters only when such a light is switched on; null puts it at the
// origin, unrotated.
GUEST_FUNCTION(sub_0015EA90, render_light_switch);
void render_light_switch(Ptr<LightRecord> record, const Mat4* frame, bool on) {
    const TitleLockScope lock(render_lock);
    if (record->kind == LightParams::ambient) {
        add_ambient(*record, on ? 1 : -1);
        if (on) {
            render_state_set(true, hle::render_lighting);
        }
    } else if (!on) {
        switch_light_off(record);
    } else if (record->kind == LightParams::fog) {
        switch_fog_on(*record);
    } else if (record->kind <= LightParams::spot) {
        switch_light_on(record, frame ? *frame : identity);
    }
}

GUEST_FUNCTION(sub_0015E9D0, render_apply_ambient);
void render_apply_ambient() {
    const TitleLockScope lock(render_lock);
    render_state_set(colour_word(*ambient_light_sum), hle::render_ambient);
}

GUEST_FUNCTION(sub_0015F030, render_reset_draw_state);
// Fog stays blocked afterwards: render_enable_fog cannot switch it on until fog_is_blocked is
// cleared.
void render_reset_draw_state() {
    const TitleLockScope lock(render_lock);
    *fog_is_blocked = true;
    // Each pointer is copied out of the array, so switch_light_off may set its place to null
    // during the loop.
    for (const Ptr<LightRecord> light : lights_in_force) {
        if (light) {
            switch_light_off(light);
        }
    }
    *ambient_light_sum = {};
    render_state_set(0, hle::render_ambient);
    render_state_set(false, hle::render_lighting);
    render_state_set(false, hle::render_fog);
}

GUEST_FUNCTION(sub_0015F0C0, render_enable_lighting);
void render_enable_lighting(bool on) {
    const TitleLockScope lock(render_lock);
    render_state_set(on, hle::render_lighting);
}

GUEST_FUNCTION(sub_0015F100, render_enable_fog);
void render_enable_fog(bool on) {
    const TitleLockScope lock(render_lock);
    render_state_set(on && !*fog_is_blocked, hle::render_fog);
}

// Lighting is left off, so the material has no effect until a light is switched on or
// render_enable_lighting is called.
GUEST_FUNCTION(sub_0015E8E0, render_set_default_material);
void render_set_default_material() {
    constexpr Number power{0x1FBF9C, 20};
    const TitleLockScope lock(render_lock);
    hle::d3d_set_material({.diffuse = {1, 1, 1, 1}, .ambient = {0.5f, 0.5f, 0.5f, 1}, .power = power});
    render_state_set(false, hle::render_lighting);
}

GUEST_FUNCTION(sub_0015E980, render_light_create);
Ptr<LightRecord> render_light_create(const LightParams& params) {
    const Ptr<LightRecord> record = heap_new<LightRecord>();
    if (record) {
        render_light_copy(record, params);
        // render_light_copy does not touch the slot, so it is set here; a random value would make
        // the light seem to be on.
        record->slot = no_slot;
    }
    return record;
}

// Only the parameters are copied and the slot stays, so a light in force remains registered.
// Direct3D keeps the old values until the light is switched off and on again.
GUEST_FUNCTION(sub_0015E9B0, render_light_copy);
void render_light_copy(Ptr<LightRecord> record, const LightParams& params) {
    static_cast<LightParams&>(*record) = params;
}

GUEST_FUNCTION(sub_0015F140, render_light_destroy);
void render_light_destroy(Ptr<LightRecord> record) {
    if (record) {
        // Switched off before its memory is freed, or lights_in_force would keep a pointer to it.
        // No frame is needed for that.
        render_light_switch(record, nullptr, false);
        heap_free(record);
    }
}

}  // namespace title
