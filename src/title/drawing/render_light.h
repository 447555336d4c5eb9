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
    f32 strength;  // of a point or spot light its reach, of fog its density
    f32 begin;     // of linear fog; of a spot light the angle of its inner cone
    f32 end;       // of linear fog; of a spot light the angle of its outer cone
};
static_assert(sizeof(LightParams) == 36);

/// A light as the renderer switches it on, made from nine light words.
struct LightRecord : LightParams {
    s32 slot;  // number of the graphics library's light while it is on, else -1
};
static_assert(sizeof(LightRecord) == 40);

inline constexpr Ptr<Ptr<LightRecord>> lights_in_force{0x35A9E0};  // 8 entries; by slot
inline constexpr Ptr<bool> fog_is_blocked{0x35AA40};               // since the last render_reset_draw_state

/// Sum of all ambient lights: red, green, blue, alpha; 255 is full.
inline constexpr Ptr<Vec4> ambient_light_sum{0x35AA44};

inline constexpr Ptr<const f32> cone_angle_scale{0x20F1DC};  // of the two cone angles of a spot light

/// Sets the default material and switches lighting off.
inline constexpr Original<void()> render_set_default_material{0x0015E8E0};

/// Makes a light record from nine light words; it starts switched off.
inline constexpr Original<Ptr<LightRecord>(const LightParams& params)> render_light_create{0x0015E980};

/// Copies nine light words into a record and leaves its slot alone.
inline constexpr Original<void(Ptr<LightRecord> record, const LightParams& params)> render_light_copy{0x0015E9B0};

/// Sends the sum of all ambient lights to Direct3D.
inline constexpr Original<void()> render_apply_ambient{0x0015E9D0};

/// Switches an ambient light, a Direct3D light or the fog on or off; the frame matrix places a light and may be null
/// when switching off.
inline constexpr Original<void(Ptr<LightRecord> record, const Mat4* frame, bool on)> render_light_switch{0x0015EA90};

/// Switches off all lights, the ambient sum and the fog before a group of draws.
inline constexpr Original<void()> render_reset_draw_state{0x0015F030};

/// Switches lighting on or off under the render lock.
inline constexpr Original<void(bool on)> render_enable_lighting{0x0015F0C0};

/// Switches the fog on or off; it stays off after a draw-state reset.
inline constexpr Original<void(bool on)> render_enable_fog{0x0015F100};

/// Switches a light off and frees its record.
inline constexpr Original<void(Ptr<LightRecord> record)> render_light_destroy{0x0015F140};

}  // namespace title
