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

/// Creates a light that shines on nothing yet; null when there is no memory.
Ptr<EffectLight> effect_light_create(Ptr<char> name, const LightParams& params);

/// Creates a dark light for an effect, named after it, and hangs it on the effect; null when there is no memory.
Ptr<EffectLight> effect_light_create_for(Ptr<EffectObject> effect, LightParams::Kind kind = LightParams::point,
                                         Ptr<char> name_suffix = Text{0x20C1B0, " light"});
void effect_light_destroy_of(Ptr<EffectObject> effect, Ptr<EffectLight> light);

// All that follow do nothing without a light.

/// Lets a light shine on all rooms, dark at first.
void effect_light_begin(Ptr<EffectLight> light);

/// Switches a light on while its effect shows, and off while it does not.
void effect_light_follow(Ptr<EffectLight> light, Ptr<EffectObject> effect);

/// Changes how the light shines, at once.
void effect_light_set(Ptr<EffectLight> light, const Vec4& colour, f32 reach);

/// The same in three steps; the changes show after the last.
void effect_light_set_colour(Ptr<EffectLight> light, f32 red, f32 green, f32 blue, f32 alpha);
void effect_light_set_reach(Ptr<EffectLight> light, f32 reach);
void effect_light_apply(Ptr<EffectLight> light);

/// Let the light shine on all rooms of the level, on the hero and his companions, or on one object that may be lit; or
/// no longer.
void effect_light_attach_to_rooms(Ptr<EffectLight> light, bool attach = true);
void effect_light_attach_to_hero_group(Ptr<EffectLight> light, bool attach = true);
void effect_light_attach_to_object(Ptr<EffectLight> light, Ptr<NamedObject> target, bool attach = true);

inline void effect_light_detach_from_rooms(Ptr<EffectLight> light) {
    effect_light_attach_to_rooms(light, false);
}
inline void effect_light_detach_from_hero_group(Ptr<EffectLight> light) {
    effect_light_attach_to_hero_group(light, false);
}
bool effect_light_is_attached(Ptr<EffectLight> light);

/// Switches the light on or off without changing what it is attached to.
void effect_light_switch(Ptr<EffectLight> light, bool on);

void effect_light_register();
void effect_light_unregister();

inline constexpr Ptr<u32> effect_light_node_type{0x35267C};

}  // namespace title
