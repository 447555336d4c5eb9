// Gives characters and objects their projected shadows.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Object that casts a shadow of its own.
struct CharacterShadowEntry {
    Ptr<NamedObject> object;  // who casts the shadow
    Ptr<LightNode> light;     // that draws the shadow; null for a free entry
    u16 use_count;
    u16 flags;  // bit 1: placed on request only; bit 2: placement requested
};
static_assert(sizeof(CharacterShadowEntry) == 12);

inline constexpr Ptr<CharacterShadowEntry> character_shadows{0x355BC0};  // 100 entries

/// Cleared at level set-up, used by character_shadow_level_callback.
inline constexpr Ptr<u32> shadow_level_state{0x356070};

/// Given with the last request to place shadows again.
inline constexpr Ptr<u32> shadow_request_value{0x356074};

inline constexpr Ptr<const f32> shadow_size_scale{0x20CA54};  // from a script's numbers to shadow parameters

inline constexpr Ptr<char> character_shadow_name{0x20CA50};

/// Callback of the shadow renderer that treats fourteen named level objects specially; its arguments and tests are not
/// settled.
inline constexpr Original<void()> character_shadow_level_callback{0x0013B690};

/// Callback of the shadow renderer: accepts a shadow only when its caster lies in a room.
inline constexpr Original<bool(Ptr<LightNode> light, Ptr<SceneFrame> caster)> character_shadow_filter{0x0013B880};

/// Installs the two shadow callbacks and empties the shadow table.
inline constexpr Original<void()> character_shadows_create{0x0013B8B0};

/// Removes the two shadow callbacks and releases every shadow light.
inline constexpr Original<void()> character_shadows_release{0x0013B8F0};

/// Renders the shadow images of all casters in active rooms.
inline constexpr Original<void()> character_shadows_render{0x0013B9F0};

/// Gives an object, or the named sub-frame of it, a projected shadow, or counts one more use of it.
inline constexpr Original<void(Ptr<NamedObject> context, Ptr<NamedObject> object, Ptr<char> part_name)>
    character_shadow_add{0x0013BAE0};

/// Drops one use of an object's shadow, releases it with the last one and returns the uses left.
inline constexpr Original<u32(Ptr<NamedObject> context, Ptr<NamedObject> object, Ptr<char> part_name)>
    character_shadow_remove{0x0013BC50};

/// Sets the shadow parameters that the shadow renderer keeps for an object.
inline constexpr Original<void(Ptr<NamedObject> object, f32 near_distance, f32 far_distance, s32 flags)>
    character_shadow_set_parameters{0x0013BCF0};

/// Chooses the light of the level's light table that casts an object's shadow; its arguments and tests are not settled.
inline constexpr Original<Ptr<void>(Ptr<NamedObject> object)> character_shadow_find_light{0x0013BDA0};

/// Reads the world position of the object's model node from which its shadow falls.
inline constexpr Original<void(Ptr<NamedObject> object, Vec3& out)> character_shadow_get_position{0x0013C110};

/// Places the light that casts an object's shadow in line with the level light next to it; true when it was placed.
inline constexpr Original<bool(Ptr<NamedObject> object, Ptr<LightNode> light)> character_shadow_place{0x0013C1A0};

/// Places the shadow lights of all casters that are shown in active rooms.
inline constexpr Original<void()> character_shadows_update{0x0013C650};

/// Releases all shadow images of the shadow renderer.
inline constexpr Original<void()> character_shadow_release_images{0x0013C6F0};

/// Asks for one more placement of the shadows that are placed only on request.
inline constexpr Original<void(u32 value)> character_shadows_request{0x0013C700};

}  // namespace title
