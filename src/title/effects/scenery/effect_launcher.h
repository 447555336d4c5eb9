// Fires the effects of a level's invisible launchers at a steady rate, with their sounds.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/records.h"

namespace title {

struct EffectLauncher : EffectObject {
    f32 timer;                     // seconds since it fired
    f32 rate;                      // shots in a second; 0: none
    f32 speed;                     // of fired effects
    f32 size;                      // that a fired effect gets
    s32 unread_argument;           // launch argument that no routine reads
    f32 acceleration;              // that a fired effect gets
    Ptr<NamedObject> object;       // its own level object, after which targets are named
    Ptr<EffectObject> targets[3];  // particle balls that it fires; null until found
    Ptr<ObjectSound> sounds[3];    // of the targets
    u8 unknown_292[12];
};
static_assert(sizeof(EffectLauncher) == 304);

/// Behind the name of a launcher: its targets.
inline constexpr Ptr<char> launcher_target_suffixes[] = {Text{0x20BFD8, " target 1"}, Text{0x20BFE4, " target 2"},
                                                         Text{0x20BFF0, " target 3"}};

/// Fires once: launches a target effect that is free with the stored size and speed and plays its sound; nothing while
/// hidden.
void effect_launcher_fire(Ptr<EffectLauncher> effect);

/// Update callback: finds the named targets and fires at a steady rate, on level 20 only where the camera may see it.
void effect_launcher_update(Ptr<EffectLauncher> effect);

/// Sets the size that a fired effect gets (size).
void effect_launcher_set_size(Ptr<EffectLauncher> effect, f32 size);

/// Sets the acceleration that a fired effect gets (acceleration).
void effect_launcher_set_acceleration(Ptr<EffectLauncher> effect, f32 value);

/// Sets the speed of fired effects (speed).
void effect_launcher_set_speed(Ptr<EffectLauncher> effect, f32 speed);

/// Stores a launch argument that no routine reads (unread_argument).
void effect_launcher_set_unread_argument(Ptr<EffectLauncher> effect, s32 value);

/// Creates an invisible launcher with the standard rate and a random start phase and returns it.
Ptr<EffectLauncher> effect_launcher_create(Ptr<char> name);

inline constexpr Ptr<u32> effect_launcher_node_type{0x3515C0};

}  // namespace title
