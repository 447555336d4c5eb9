// Switches the scene's lights, ambient light and fog on and off and resets them before each group of draws.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Nine words of a light: kind, colour, fall-off, strength and two more.
struct LightParams {
    enum Kind : u32 {
        ambient = 0,
        directional = 1,
        point = 2,
        spot = 3,
        fog = 4,
    };

    Kind kind;
    Vec3 colour;  // red, green, blue, 0 to 1
    f32 alpha;    // of the colour
    /// Of a point or spot light 0: none, 1: linear, 2: square; of fog 1: exponential, 2: exponential squared, 3:
    /// linear, else none.
    u32 fall_off;
    f32 strength;  // of a light at a distance of 1, of fog its density
    f32 begin;     // of linear fog; of a spot light the angle of its inner cone
    f32 end;       // of linear fog; of a spot light the angle of its outer cone
};
static_assert(sizeof(LightParams) == 36);

/// A light as the renderer switches it on, made from nine light words.
struct LightRecord : LightParams {
    s32 slot;  // number of the graphics library's light while it is on, else -1
};
static_assert(sizeof(LightRecord) == 40);

/// Makes a light record, which starts switched off; null when there is no memory.
Ptr<LightRecord> render_light_create(const LightParams& params);
void render_light_destroy(Ptr<LightRecord> record);

/// Changes what a light is like from the next time on that it is switched on.
void render_light_copy(Ptr<LightRecord> record, const LightParams& params);

/// Switches a light, an ambient light or the fog on or off. The matrix places a light; a ninth one is not shown.
void render_light_switch(Ptr<LightRecord> record, const Mat4* frame, bool on);

/// Switches all lights and the fog off, and keeps the fog from being enabled again.
void render_reset_draw_state();

void render_enable_lighting(bool on);
void render_enable_fog(bool on);

void render_set_default_material();

/// Gives Direct3D the sum of all ambient lights.
void render_apply_ambient();

inline constexpr Ptr<b8> fog_is_blocked{0x35AA40};  // since the last render_reset_draw_state

}  // namespace title
