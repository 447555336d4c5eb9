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

/// Starts a patrol that catches by touch: reads its properties, wakes its effect object and finds its place in the
/// group.
void contact_patrol_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs a patrol that walks its path, looks where it saw or heard the hero, chases, and catches the hero with its
/// effect object.
void contact_patrol_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Lets a patrol play its casting animation, start its effect object and speak a line.
void patrol_effect_start(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Where alerted contact patrols go to look; scripts set it too.
inline constexpr Ptr<Vec3> contact_alert_point{0x33E280};

inline constexpr Ptr<b8> contact_has_knocked_down{0x33E28C};  // a contact patrol has knocked the hero down

inline constexpr Ptr<b8> hero_is_in_quiet_room{0x33E93C};

/// Frame that the hero hangs below; patrols elsewhere do not notice him.
inline constexpr Ptr<Ptr<SceneFrame>> hero_parent_frame{held<0x33E944>};

inline constexpr Number patrol_launch_frame{0x200F94, 12};  // animation frame at which a patrol launches its effect

}  // namespace title
