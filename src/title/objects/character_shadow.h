// Gives characters and objects their projected shadows.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Object that casts a shadow of its own.
struct CharacterShadowEntry {
    enum Flag : u16 {
        on_request = 0x2,  // the light is placed only when that is asked for
        requested = 0x4,
    };

    Ptr<NamedObject> object;
    Ptr<LightNode> light;  // that throws the shadow; null for a free entry
    u16 use_count;
    u16 flags;
};
static_assert(sizeof(CharacterShadowEntry) == 12);

constexpr u32 character_shadow_limit = 100;
inline constexpr Array<CharacterShadowEntry, character_shadow_limit> character_shadows{held<0x355BC0>};

void character_shadows_create();
void character_shadows_release();

/// Lets an object, or the named part of it, cast a shadow, or counts one more use of it. Does nothing when too many
/// objects have one. The first argument has no meaning.
void character_shadow_add(Ptr<NamedObject> context, Ptr<NamedObject> object, Ptr<char> part_name);

/// Drops one use of an object's shadow, which goes with the last one, and returns the uses left.
u32 character_shadow_remove(Ptr<NamedObject> context, Ptr<NamedObject> object, Ptr<char> part_name);

/// Sets from which distance the object's shadow fades, where it ends, and flags of ShadowParams.
void character_shadow_set_parameters(Ptr<NamedObject> object, f32 near_distance, f32 far_distance, s32 flags);

/// Places the lights of all objects that can be seen, and draws their shadows' pictures.
void character_shadows_update();
void character_shadows_render();

/// Lets the shadows that are placed only on request be placed once more.
void character_shadows_request(u32 value);

/// Forgets the pictures of all shadows.
void character_shadow_release_images();

/// Filter of the shadow renderer: only what stands in a room casts a shadow.
bool character_shadow_filter(Ptr<LightNode> light, Ptr<SceneFrame> caster);

/// Callback of the shadow renderer that treats fourteen named level objects specially; its arguments and tests are not
/// settled.
inline constexpr Original<void()> character_shadow_level_callback{0x0013B690};

/// Places the light that casts an object's shadow in line with the level light next to it; true when it was placed.
inline constexpr Original<bool(Ptr<NamedObject> object, Ptr<LightNode> light)> character_shadow_place{0x0013C1A0};

/// The two inner steps of that, whose arguments are not settled.
inline constexpr Original<void()> character_shadow_find_light{0x0013BDA0};
inline constexpr Original<void()> character_shadow_get_position{0x0013C110};

/// Given with the last request to place shadows again.
inline constexpr Ptr<u32> shadow_request_value{0x356074};

}  // namespace title
