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
inline constexpr Original<void(Ptr<LevelEffectObject> object)> level_effect_free_particles{0x00064790};

/// Makes the particle buffer and its particles again unless the emitter is a kept one.
inline constexpr Original<void(Ptr<LevelEffectObject> object)> level_effect_restart_particles{0x00064820};

/// Frees the particle buffer of a level effect.
inline constexpr Original<void(Ptr<LevelEffectObject> object)> level_effect_free_particles_always{0x00064930};

/// Makes the particle buffer and its particles again.
inline constexpr Original<void(Ptr<LevelEffectObject> object)> level_effect_restart_particles_always{0x00064940};

/// Destroys the emitter or animated value of a level effect.
inline constexpr Original<void(Ptr<LevelEffectObject> object)> level_effect_release{0x000649D0};

/// Gives the animated value its settings from the object's properties and starts its animation.
inline constexpr Original<void(Ptr<LevelEffectObject> object)> level_effect_configure_value{0x000649F0};

/// Makes a level effect that is drawn by a mesh panel and returns it.
inline constexpr Original<Ptr<LevelEffectObject>(Ptr<NamedObject> source, Ptr<NamedObject> parent)>
    level_effect_create_panel{0x00064C70};

/// Makes a level effect that is drawn by an element array and returns it.
inline constexpr Original<Ptr<LevelEffectObject>(Ptr<NamedObject> source)> level_effect_create_elements{0x00064EE0};

/// Gives the particle emitter its settings from the object's properties.
inline constexpr Original<void(Ptr<LevelEffectObject> object)> level_effect_configure_emitter{0x00065060};

}  // namespace title
