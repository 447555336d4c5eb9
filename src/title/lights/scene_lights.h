// Lets marked parts of the rooms light up while the hero's light spell burns.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Ray in the picture that the light spell throws on the ground.
struct LightSpellRay {
    f32 length;  // by its range; how the rays are drawn is not known
    f32 angle;   // radians; by its range
    f32 swing;   // -0.25 to 0.25; by its range
    f32 phase;   // 0 to 1
};
static_assert(sizeof(LightSpellRay) == 16);

/// Light that scripts add and switch by name.
struct NamedLight {
    enum Flag : u16 {
        needs_flag = 0x2,  // shines while proximity_is_high is set, otherwise while it is clear
        is_on = 0x4,
    };

    char name[32];  // also that of the room items on which it hangs
    u16 flags;
    Ptr<SceneFrame> frame;  // room item it hangs on; null while there is none
    Ptr<LightNode> light;   // owned
    f32 brightness;         // 0 to 1, follows is_on
    Ptr<LevelSlot> level;   // with which it is removed
};
static_assert(sizeof(NamedLight) == 52);

/// Light that shines on a named object while the light spell burns.
struct ObjectLight {
    Ptr<NamedObject> object;
    Ptr<LightNode> light;  // hangs on the object's frame; owned
    Ptr<LevelSlot> level;  // with which it is removed
};
static_assert(sizeof(ObjectLight) == 12);

/// Empty the lists of lights and make the light picture, and give all that back at level end.
void scene_light_init();
void scene_light_shutdown();

/// Removes the named and object lights of a level that is unloaded.
void scene_light_release_level(Ptr<LevelSlot> level);

/// Creates the main light, which points straight down and hangs on nothing yet, and destroys it at level end.
void scene_light_load_level();
void scene_light_reset();

/// Registers the two room callbacks, which hang each named light on the parts of its name, and take it off again.
void scene_light_add_callbacks();
void scene_light_room_activated(Ptr<RoomRecord> room, u32 user);
void scene_light_room_deactivated(Ptr<RoomRecord> room, u32 user);

/// Moves the fades on by one tick and sets the strength of every named and object light.
void scene_light_update();

/// Hangs a scene light on an object that has none yet; at most six.
void scene_light_add_object(Ptr<NamedObject> object);

/// Adds a named light, off at first, unless that name or 200 lights exist. It shines while proximity_is_high is set, or
/// while it is clear.
void scene_light_add_named(Ptr<char> name, u32 unused, u32 needs_flag);

/// Switches all named lights of that name on or off.
void scene_light_switch_named(Ptr<char> name, u32 on);

/// Tells whether the light spell burns and a named light of that name is on; an empty name asks for the spell alone.
bool scene_light_is_named_on(Ptr<char> name);

/// Bring up one half of the named lights and take the other half down.
void scene_light_set_proximity_high();
void scene_light_set_proximity_low();

/// Tells that the light spell burns, or is out. All scene lights shine only by it.
void scene_light_set_spell_burns(u32 burns);

/// The strength that the light spell gets when it is next lit, which level 12 weakens, and the one that it got last.
void scene_light_set_strength(f32 strength);
f64 scene_light_get_strength();

/// Returns the light picture.
Ptr<TextureRecord> scene_light_get_texture();

/// In the masks of lights that shine on a model: the scene lights, and all others.
inline constexpr u32 scene_light_mask = 0x80000000, all_other_lights = 0x7FFFFFFF;

/// Object on whose frame the main light hangs; null until it is found.
inline constexpr Ptr<Ptr<NamedObject>> light_spell_holder{held<0x34BD1C>};

inline constexpr Ptr<f32> light_spell_strength{0x34BD24};  // with which the light spell was last lit

inline constexpr Ptr<u32> light_spell_burns{0x34BD28};

/// Shines straight down from light_spell_holder while the light spell burns.
inline constexpr Ptr<Ptr<LightNode>> scene_main_light{held<0x34BD2C>};

inline constexpr Array<ObjectLight, 6> object_lights{held<0x34BD30>};

inline constexpr Ptr<f32> next_light_spell_strength{0x34BD78};  // with which the light spell is lit the next time

inline constexpr Ptr<f32> proximity_light_level{0x34BD7C};  // 0 to 1, follows proximity_is_high
inline constexpr Array<NamedLight, 200> named_lights{held<0x34BD80>};
inline constexpr Array<LightSpellRay, 50> light_spell_rays{0x34E628};  // of light_spell_picture
inline constexpr Ptr<f32> light_spell_level{0x34E948};                 // 0 to 1, follows light_spell_burns
inline constexpr Ptr<u32> named_light_count{0x34E94C};
inline constexpr Ptr<u32> object_light_count{0x34E950};

}  // namespace title
