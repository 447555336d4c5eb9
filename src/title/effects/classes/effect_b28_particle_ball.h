// Lets particles appear on a ball round an object, with a sound, until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class B28. Lets particles appear on a ball round an object, with a sound, until the effect is stopped.
struct EffectB28 : CommandedEffect {
    Ptr<NamedObject> object;  // whose sound goes with the effect; null: none
    EffectState state;
    f32 progress;  // since the last command, 0 to 1
    f32 rate;      // progress in a second
    f32 scale;     // of the ball and of the particles
    EffectMaterial material;
    EffectGeometry sprites;         // 150, one for each particle
    Ptr<FadingParticle> particles;  // one for each sprite; owned
    f32 emission_timer;             // seconds since a particle appeared
    Vec4 colour;                    // red, green, blue, alpha
    Ptr<f32> volume_half_width;     // in the level object's volume; null without a level object, as the next three
    Ptr<f32> volume_half_height;
    Ptr<f32> volume_half_depth;
    Ptr<f32> volume_centre_z;
    f32 launch_value;  // counter_acceleration of the bolt that it becomes, in units of 400
    u8 unknown_452[12];
};
static_assert(sizeof(EffectB28) == 464);

inline constexpr Ptr<u32> effect_b28_node_type{0x353918};  // node type
inline constexpr Ptr<u32> effect_b28_users{0x35391C};

inline constexpr Ptr<char> ball_sound_suffix{0x20C37C};  // behind the name of the owner

/// State query: returns the word +276, the run state of B28, B43 and others; 0 means stopped.
inline constexpr Original<u32(Ptr<EffectObject> effect)> effect_b28_get_state{0x0010F820};

/// Command 1 starts emitting with the sound of the owner, command 3 stops both and lets the particles run out.
inline constexpr Original<void(Ptr<EffectB28> effect, EffectCommand command, f32 value)> effect_b28_command{0x0010F830};

/// Writes the size of the emitter into its level object and makes a stopped emitter idle once its last particle is
/// gone.
inline constexpr Original<void(Ptr<EffectB28> effect)> effect_b28_update{0x0010F910};

/// Destroy callback: frees the array at +408, the vertices at +388 and the material at +292; B63 uses it too.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b28_destroy{0x0010FA20};

/// Draw callback: queues a running effect, or when called back makes, ages and draws the particles.
inline constexpr Original<void(Ptr<EffectB28> effect, const Mat4& matrix, bool draw_now)> effect_b28_draw{0x0010FA60};

/// Sets the factor of the ball and of the particle size.
inline constexpr Original<void(Ptr<EffectObject> effect, f32 scale)> effect_b28_set_scale{0x0010FEB0};

/// Stores the value that the launch of the effect reads as its acceleration.
inline constexpr Original<void(Ptr<EffectObject> effect, f32 value)> effect_b28_set_launch_value{0x0010FED0};

/// Returns the value that was stored for the launch of the effect.
inline constexpr Original<f64(Ptr<EffectB28> effect)> effect_b28_get_launch_value{0x0010FEF0};

/// Builds a stopped B28 effect with its 150 particles and returns it.
inline constexpr Original<Ptr<EffectB28>(Ptr<char> name, u32 node_type, u32 size)> effect_b28_construct{0x0010FF70};

/// Creates a B28 effect, an emitter whose particles appear on a ball and shrink.
inline constexpr Original<Ptr<EffectB28>(Ptr<char> name)> effect_b28_create{0x00110050};

}  // namespace title
