// Keeps the table of a level's objects and finds them by name.
#pragma once

#include "guest/guest.h"
#include "title/level_files/object_type_file.h"
#include "title/models/multi_part_model.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

namespace ObjectClasses {
/// Classes of placed objects whose number code asks for; level files set them.
enum ObjectClass : u8 {
    collectible = 4,   // once taken, it stays away
    acting_plain = 5,  // a plain object that acts in each frame
    particles = 6,     // freed while their room sleeps, but for some that are kept
    sound = 8,
    camera_passes = 12,
    freed_particles = 24,  // always freed while their room sleeps
    respawn_point = 42,
    hidden_collectible = 52,  // lies hidden until something brings it out
    unclimbable = 77,
    slippery = 79,   // no running jump starts from it, and the hero mounts it only after pressing against it
    platform = 81,   // what the hero pushes can go on it from any height
    spell_fog = 82,  // spells fly through its particles; it keeps the volume that the level gave it
    socket = 86,     // takes an object that the hero carries
    card_place = 88,
    container = 93,       // stays opened
    answering_prop = 94,  // when a spell strikes it, somebody else is hit
    bounce_trap = 95,     // throws the hero up for a while, once the bounce spell has struck it
    other_head = 98,      // the head has another name in its model
    hurled = 104,         // opponents of the large fights throw it at the hero
    lure = 105,
    easy_hopper = 106,      // a hopper that the hero catches wherever he meets it
    liftable = 109,         // a character whom the hero can take up
    paid_card_place = 110,  // costs ten beans
    way_mark = 113,         // whoever starts in its volume goes to it
    emitter = 255,
};
}  // namespace ObjectClasses
using ObjectClasses::ObjectClass;

namespace Behaviours {
/// Places in the table of behaviour states; scripts also use others, whose meaning only the table tells.
enum Behaviour : s32 {
    none = 0,
    actor = 1,
    level_effect = 2,
    collectible = 3,
    plain_object = 4,
    hero = 17,
    pickup = 19,
    bean_taker = 27,  // the hero loses beans when it hits him
    changeling = 31,
    path_guard = 35,
    prop = 37,
    grid_creature = 43,  // on a walk grid, facing a place
    thrower = 47,
    standing_guard = 59,
    cloud_puffer = 61,
    borrowed = 67,  // by a staged scene
};
}  // namespace Behaviours
using Behaviours::Behaviour;

/// Common head of every level object; ActorRecord continues it.
struct NamedObject {
    /// How it is released.
    enum Kind : u8 {
        plain = 0,
        actor = 1,
        level_effect = 3,
        collectible = 4,
        light = 7,
        sound = 8,
        pickup = 10,
    };

    enum Flag : u8 {
        freezes_with_room = 0x1,
        switched_off = 0x2,
        owner_is_off = 0x4,
        frozen = 0x8,
        no_focus_target = 0x10,
        placed = 0x20,  // its box is measured
    };

    ListNode node;   // in a list of its room or of the root object
    Ptr<char> name;  // owned by the level's string pool
    Kind kind;
    ObjectClass class_number;
    u8 flags;
    u8 shown;                                 // non-zero while it is meant to be visible
    u8 default_shown;                         // what showing it restores in shown
    Ptr<ResourceRecord> definition_resource;  // holds one use of it
    Ptr<ObjectTypeDef> definition;            // shared by all objects of the type
    /// Its own values, one for each per-instance property in order of the definition; null without any.
    Ptr<PropertyValue> property_values;
    Ptr<EventBinding> event_bindings;  // one for each event link of the definition
    Ptr<SceneFrame> frame;             // null when it has none
    Behaviour behaviour_state;         // set by behaviour_state_set only
    Vec3 half_extents;                 // of its box, in its own space
    u8 unknown_60[4];
    Vec3 centre;       // of its box, in its own space
    f32 centre_w;      // fourth value behind the centre, added with it to a target point
    VolumeDef volume;  // its box or ball in its own space
    u16 table_index;   // place in the table of named objects; its parts follow there
    u8 hook_count;
    u8 model_part_count;
    Ptr<Ptr<TypedObject>> hooks;         // records that hang frames on model nodes, released with the object
    Ptr<Ptr<TypedObject>> model_parts;   // made with its model, released with the object
    MultiPartModelDef models;            // last_played is what the actor shows now
    Ptr<ParticleEmitterRecord> emitter;  // of class 255 only
    Ptr<SceneFrame> attach_frame;        // frame it hangs on; tells its room when it has no frame
};
static_assert(sizeof(NamedObject) == 220);

/// Returns the first level object of that name, or null. Understands the names that begin with the player's keyword.
Ptr<NamedObject> named_object_find(Ptr<char> name);

/// Names of the object that all others of a level belong to: in the level itself, and in one that is loaded beside it.
inline constexpr Text level_root_name{0x201B58, "upper level"};
inline constexpr Text sub_level_root_name{0x201B48, "lower level"};

inline constexpr Text hero_prefix{0x1FBE70, "myself_"};  // seven characters; names a part of the hero
inline constexpr Text hero_keyword{0x1FBE78, "myself"};  // six characters; names the hero

}  // namespace title
