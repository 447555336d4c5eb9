// Lets marked parts of the rooms light up while the hero's light spell burns.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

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
    char name[32];          // also that of the room items on which it hangs
    u16 flags;              // bit 1: shines while proximity_is_high is set, otherwise while it is clear; bit 2: on
    Ptr<SceneFrame> frame;  // room item it hangs on; null while there is none
    Ptr<LightNode> light;   // owned
    f32 brightness;         // 0 to 1, follows bit 2 of flags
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

/// Object on whose frame the main light hangs; null until it is found.
inline constexpr Ptr<Ptr<NamedObject>> light_spell_holder{0x34BD1C};

/// 256 x 256; what the main light throws on the ground.
inline constexpr Ptr<Ptr<TextureRecord>> light_spell_picture{0x34BD20};

inline constexpr Ptr<f32> light_spell_strength{0x34BD24};  // with which the light spell was last lit

/// 1 while the light spell (class B53) burns, else 0; never an object.
inline constexpr Ptr<u32> light_carrier{0x34BD28};

/// Shines straight down from light_spell_holder while the light spell burns.
inline constexpr Ptr<Ptr<LightNode>> scene_main_light{0x34BD2C};

inline constexpr Ptr<ObjectLight> object_lights{0x34BD30};  // 6 entries

/// That the light spell gets when it is next lit.
inline constexpr Ptr<f32> next_light_spell_strength{0x34BD78};

inline constexpr Ptr<f32> proximity_light_level{0x34BD7C};       // 0 to 1, follows proximity_is_high
inline constexpr Ptr<NamedLight> named_lights{0x34BD80};         // 200 entries
inline constexpr Ptr<LightSpellRay> light_spell_rays{0x34E628};  // 50 entries; of light_spell_picture
inline constexpr Ptr<f32> light_spell_level{0x34E948};           // 0 to 1, follows light_carrier
inline constexpr Ptr<u32> named_light_count{0x34E94C};
inline constexpr Ptr<u32> object_light_count{0x34E950};

inline constexpr Ptr<char> scene_light_name{0x20AEF8};  // of the frames of named lights and object lights
inline constexpr Ptr<char> main_light_name{0x20AEFC};   // of its frame

/// Hangs each named light on the parts of its name when a room is switched on.
inline constexpr Original<void(Ptr<RoomRecord> room, u32 user)> scene_light_room_activated{0x000ED3D0};

/// Takes the named lights off the parts of a room that is switched off.
inline constexpr Original<void(Ptr<RoomRecord> room, u32 user)> scene_light_room_deactivated{0x000ED470};

/// Empties the lists of lights, makes the light picture and fills its 50 random spots.
inline constexpr Original<void()> scene_light_init{0x000ED510};

/// Releases the light picture and destroys all named and object lights.
inline constexpr Original<void()> scene_light_shutdown{0x000ED610};

/// Removes the named and object lights of a level that is unloaded.
inline constexpr Original<void(Ptr<LevelSlot> level)> scene_light_release_level{0x000ED680};

/// Hangs a scene light on an object that has none yet; at most six.
inline constexpr Original<void(Ptr<NamedObject> object)> scene_light_add_object{0x000ED7B0};

/// Registers the two room callbacks.
inline constexpr Original<void()> scene_light_add_callbacks{0x000ED970};

/// Creates the main light, which points straight down and hangs on nothing yet.
inline constexpr Original<void()> scene_light_load_level{0x000ED990};

/// Destroys the main light at level end.
inline constexpr Original<void()> scene_light_reset{0x000EDA20};

/// Returns the light picture for the shadow renderer.
inline constexpr Original<Ptr<TextureRecord>()> scene_light_get_texture{0x000EDA30};

/// Switches all named lights of that name on or off.
inline constexpr Original<void(Ptr<char> name, u32 on)> scene_light_switch_named{0x000EDA40};

/// Tells whether the light spell burns and a named light of that name is on; an empty name asks for the spell alone.
inline constexpr Original<bool(Ptr<char> name)> scene_light_is_named_on{0x000EDA90};

/// Sets the flag that brings up one half of the named lights and takes the other half down.
inline constexpr Original<void()> scene_light_set_global_flag{0x000EDB00};

/// Clears that flag.
inline constexpr Original<void()> scene_light_clear_global_flag{0x000EDB10};

/// Tells the module that the light spell (effect B53) burns (not 0) or is out (0); all scene lights shine only by it.
inline constexpr Original<void(u32 carrier)> scene_light_set_carrier{0x000EDB20};

/// Moves the fades on by one frame and sets the strength of every named and object light.
inline constexpr Original<void()> scene_light_update{0x000EE1A0};

/// Stores the strength that the light spell gets when it is next lit; level 12 weakens it.
inline constexpr Original<void(f32 strength)> scene_light_set_strength{0x000EE430};

/// Returns the strength with which the light spell was last lit.
inline constexpr Original<f64()> scene_light_get_strength{0x000EE460};

/// Adds a named light, off at first, unless that name or 200 lights exist; it shines while the global flag is set, or
/// while it is clear.
inline constexpr Original<void(Ptr<char> name, u32 unused, u32 needs_flag)> scene_light_add_named{0x000EE470};

}  // namespace title
