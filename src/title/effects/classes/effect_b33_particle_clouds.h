// Shows fourteen kinds of particle clouds that levels, spells and cutscenes place and switch.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/records.h"

namespace title {

/// Effect of class B33. Shows fourteen kinds of particle clouds that levels, spells and cutscenes place and switch.
struct EffectB33 : CommandedEffect {
    Ptr<MeshPanelNode> panel;  // shows the particles; its handler is their emitter; owned
    u8 unknown_276[12];
};
static_assert(sizeof(EffectB33) == 288);

inline constexpr Ptr<u32> effect_b33_node_type{0x353940};
inline constexpr Ptr<u32> effect_b33_users{0x353944};

/// Makes the node that shows the particles, with a stopped emitter of the named kind, and returns it.
inline constexpr Original<Ptr<MeshPanelNode>(Ptr<char> definition_name, Ptr<char> texture_name, bool additive,
                                             u32 particle_count)>
    effect_b33_create_panel{0x001157C0};

/// State query: always returns 1, so the effect never counts as finished.
inline constexpr Original<u32(Ptr<EffectObject> effect)> effect_b33_get_state{0x00115910};

/// Command 1 starts the particle emitter, command 4 stops it; the value is not used.
inline constexpr Original<void(Ptr<EffectB33> effect, EffectCommand command, f32 value)> effect_b33_command{0x00115920};

/// Creates a B33 effect that emits particles of kind 1.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_1{0x00115960};

/// Creates a B33 effect that emits particles of kind 2.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_2{0x001159C0};

/// Creates a B33 effect that emits particles of kind 3.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_3{0x00115A20};

/// Creates a B33 effect that emits particles of kind 4.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_4{0x00115A80};

/// Creates a B33 effect that emits particles of kind 5 and starts it.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_5{0x00115AE0};

/// Creates a B33 effect that emits particles of kind 6.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_6{0x00115B50};

/// Creates a B33 effect that emits particles of kind 7.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_7{0x00115BB0};

/// Creates a B33 effect that emits particles of kind 8.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_8{0x00115C10};

/// Creates a B33 effect that emits particles of kind 9; they follow its place but not its turns.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_9{0x00115C70};

/// Creates a B33 effect that emits particles of kind 10; they follow its place but not its turns.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_10{0x00115CD0};

/// Creates a B33 effect that emits particles of kind 11.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_11{0x00115D30};

/// Creates a B33 effect that emits particles of kind 12 and starts it.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_12{0x00115D90};

/// Creates a B33 effect that emits particles of kind 13.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_13{0x00115E00};

/// Creates a B33 effect that emits particles of kind 14.
inline constexpr Original<Ptr<EffectB33>(Ptr<char> name)> effect_b33_create_kind_14{0x00115E60};

/// Destroy callback: destroys the emitter and the particle node.
inline constexpr Original<void(Ptr<EffectB33> effect)> effect_b33_destroy{0x00115EC0};

/// Draw callback: queues the effect, or when called back draws the particles of kinds 9 and 10 at its place; the scene
/// draws the others.
inline constexpr Original<void(Ptr<EffectB33> effect, const Mat4& matrix, bool draw_now)> effect_b33_draw{0x00115EF0};

/// Registers effect class B33 on first use together with its fourteen particle kinds and counts the use.
inline constexpr Original<void()> effect_b33_register{0x00115FA0};

/// Drops a use of effect class B33 and frees its node type and particle kinds with the last one.
inline constexpr Original<void()> effect_b33_unregister{0x00116120};

}  // namespace title
