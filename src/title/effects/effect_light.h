// Coloured lights that follow an effect, and light rooms, the hero or single objects.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/records.h"
#include "title/scene/light_node.h"

namespace title {

/// Effect that owns one coloured light.
struct EffectLight : EffectObject {
    LightParams params;   // handed to the light itself by effect_light_apply
    Ptr<LightNode> node;  // the light itself; owned
    u32 is_attached;      // it shines on something
    u8 unknown_284[4];
};
static_assert(sizeof(EffectLight) == 288);

inline constexpr Ptr<u32> effect_light_node_type{0x35267C};
inline constexpr Ptr<u32> effect_light_users{0x352680};

/// Update callback of an effect's light: keeps its renderer light at the light's place, and a light of the hero's at
/// most a fixed distance from him.
inline constexpr Original<void(Ptr<EffectLight> light)> effect_light_update{0x000FCF40};

/// Creates a light as an effect object with its renderer light from nine light words and returns it; it shines on
/// nothing yet.
inline constexpr Original<Ptr<EffectLight>(Ptr<char> name, const LightParams& params)> effect_light_create{0x000FD0D0};

/// Destroy callback: destroys the renderer light and takes the light out of the effect list.
inline constexpr Original<void(Ptr<EffectLight> light)> effect_light_destroy{0x000FD140};

/// Stores how far the light reaches; it shows after effect_light_apply.
inline constexpr Original<void(Ptr<EffectLight> light, f32 reach)> effect_light_set_reach{0x000FD170};

/// Stores the light's colour; it shows after effect_light_apply.
inline constexpr Original<void(Ptr<EffectLight> light, f32 red, f32 green, f32 blue, f32 alpha)>
    effect_light_set_colour{0x000FD190};

/// Hands the light's nine words to the renderer.
inline constexpr Original<void(Ptr<EffectLight> light)> effect_light_apply{0x000FD1D0};

/// Lets the light shine on every room of the level, or on none of them any more; a light that is attached already is
/// not attached again.
inline constexpr Original<void(Ptr<EffectLight> light, bool attach)> effect_light_attach_to_rooms{0x000FD1F0};

/// Lets the light shine on the hero and his named companions, or no longer; level 9 has three more companions.
inline constexpr Original<void(Ptr<EffectLight> light, bool attach)> effect_light_attach_to_hero_group{0x000FD270};

/// Lets the light shine on one level object, or no longer; objects marked as unlit are left out.
inline constexpr Original<void(Ptr<EffectLight> light, Ptr<NamedObject> target, bool attach)>
    effect_light_attach_to_object{0x000FD3F0};

/// Switches the light on or off without changing what it is attached to.
inline constexpr Original<void(Ptr<EffectLight> light, bool on)> effect_light_switch{0x000FD440};

/// Tells whether the light was last attached to something rather than detached.
inline constexpr Original<bool(Ptr<EffectLight> light)> effect_light_is_attached{0x000FD480};

/// Registers the light node type on first use and counts the use.
inline constexpr Original<void()> effect_light_register{0x000FD490};

/// Drops a use of the light node type and frees it with the last one.
inline constexpr Original<void()> effect_light_unregister{0x000FD4E0};

}  // namespace title
