// Builds the particle effects and animated effects that levels place, from their properties, and frees and renews them
// with their room.
#pragma once

#include "guest/guest.h"
#include "title/objects/named_objects.h"
#include "title/records.h"

namespace title {

/// Level object with a particle effect or an animated effect.
struct LevelEffectObject : NamedObject {
    Ptr<TypedObject> handler;  // ParticleEmitter or AnimatedValue that its panel shows; null when it could not be made
    u8 unknown_224[12];
};
static_assert(sizeof(LevelEffectObject) == 236);

/// Frees the particle buffer of a level effect unless its emitter is one of the four kept ones.
void level_effect_free_particles(Ptr<LevelEffectObject> object);

/// Makes the particle buffer and its particles again unless the emitter is a kept one.
void level_effect_restart_particles(Ptr<LevelEffectObject> object);

/// Frees the particle buffer of a level effect.
void level_effect_free_particles_always(Ptr<LevelEffectObject> object);

/// Makes the particle buffer and its particles again.
void level_effect_restart_particles_always(Ptr<LevelEffectObject> object);

/// Destroys the emitter or animated value of a level effect.
void level_effect_release(Ptr<LevelEffectObject> object);

/// Gives the animated value its settings from the object's properties and starts its animation. Only the game's own
/// code knows which property goes where.
inline constexpr Original<void(Ptr<LevelEffectObject> object)> level_effect_configure_value{0x000649F0};

/// Makes a level effect that is drawn by a mesh panel and returns it.
Ptr<LevelEffectObject> level_effect_create_panel(Ptr<NamedObject> source, Ptr<NamedObject> parent);

/// Makes a level effect that is drawn by an element array and returns it.
Ptr<LevelEffectObject> level_effect_create_elements(Ptr<NamedObject> source);

/// Gives the particle emitter its settings from the object's properties.
void level_effect_configure_emitter(Ptr<LevelEffectObject> object);

inline constexpr Text kept_particle_1_name{0x204AE0, "kept 1"};

inline constexpr Text unspawned_emitter_1_name{0x204BB4, "none 1"};  // of a particle kind that gets no emitter
inline constexpr Text emitter_property{0x204BC0, "emitter"};         // name of the particle kind
inline constexpr Text effect_kind_property{0x204BCC, "kind"};        // 2: a particle emitter, else an animated value
inline constexpr Text effect_count_property{0x204BD4, "count"};      // of particles or elements
inline constexpr Text emission_rate_property{0x204BF0, "rate"};

inline constexpr Text width_rate_property{0x204C20, "dw"};
inline constexpr Text red_rate_property{0x204C30, "dr"};
inline constexpr Text greatest_speed_property{0x204C40, "top speed"};

}  // namespace title
