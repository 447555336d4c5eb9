// Runs the patrols that look for the hero, chase, and catch by touch with an effect.
#pragma once

#include "guest/guest.h"
#include "title/characters/patrols/patrol.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// ActionRecord data of a patrol that catches the hero with a launched effect.
struct ContactPatrolData : PatrolData {
    Ptr<EffectObject> effect;  // part of the character; null: it cannot launch and scripts do not lure it
    b8 has_launched;           // the effect is on its way to the hero
    f32 alert_time;            // seconds since the last alert
    b8 has_caught;             // the effect has hit the hero
    b8 has_second_voice;       // takes the second set of lines
    f32 line_time;             // nothing reads it, nor line_number
    b8 stands_still;           // its path has one point only
    b8 is_marked;              // by a property; nothing reads it
    b8 has_special_lines;      // bears the one name that has lines of its own
    Vec4 facing;               // direction in which it stands at a single point; x and z 0: from a property
    u32 line_number;
};
static_assert(sizeof(ContactPatrolData) == 276);

/// Where alerted contact patrols go to look; scripts set it too.
inline constexpr Ptr<Vec3> contact_alert_point{0x33E280};

inline constexpr Ptr<b8> contact_has_knocked_down{0x33E28C};  // a contact patrol has knocked the hero down

inline constexpr Ptr<b8> hero_is_in_quiet_room{0x33E93C};

/// Frame that the hero hangs below; patrols elsewhere do not notice him.
inline constexpr Ptr<Ptr<SceneFrame>> hero_parent_frame{held<0x33E944>};

inline constexpr Ptr<const f32> patrol_launch_frame{0x200F94};  // animation frame at which a patrol launches its effect

inline constexpr Ptr<char> silent_patrol_name_1{0x1FAE9C};  // a patrol of this name speaks no lines
inline constexpr Ptr<char> silent_patrol_name_2{0x1FAEB8};  // a patrol of this name speaks no lines
inline constexpr Ptr<char> special_patrol_name{0x1FAEE4};   // a patrol of this name has lines of its own

/// While the hero is in this room, patrols do not go where they heard him.
inline constexpr Ptr<char> quiet_room_name{0x200EE4};

inline constexpr Ptr<char> patrol_effect_suffix{0x206D30};    // part of a patrol that it launches at the hero
inline constexpr Ptr<char> unread_patrol_property{0x206D48};  // above 0.5 sets a flag that nothing reads

/// Starts a patrol that catches by touch: reads its properties, wakes its effect object and finds its place in the
/// group.
void contact_patrol_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs a patrol that walks its path, looks where it saw or heard the hero, chases, and catches the hero with its
/// effect object.
void contact_patrol_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Lets a patrol play its casting animation, start its effect object and speak a line.
void patrol_effect_start(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
