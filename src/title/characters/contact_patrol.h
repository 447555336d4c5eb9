// Runs the patrols that look for the hero, chase, and catch by touch with an effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a patrol that catches the hero with a launched effect.
struct ContactPatrolData {
    f32 walk_heading;         // heading when it left its path; nothing reads it
    Vec3 path_position;       // last position on the path
    f32 path_parameter;       // point number and fraction
    f32 last_path_parameter;  // at which it comes back to the path
    u8 unknown_24[200];
    u32 heard_count;           // frames in which it heard the hero; it reacts from the sixth on
    f32 heard_time;            // seconds since it last heard him
    Ptr<EffectObject> effect;  // part of the character; null: it cannot launch and scripts do not lure it
    bool has_launched;         // the effect is on its way to the hero
    f32 alert_time;            // seconds since the last alert
    bool has_caught;           // the effect has hit the hero
    bool has_second_voice;     // takes the second set of lines
    f32 line_time;             // seconds since its line began
    bool stands_still;         // its path has one point only
    u8 unknown_253;
    bool has_special_lines;  // bears the one name that has lines of its own
    Vec4 facing;             // direction in which it stands at a single point; x and z 0: from a property
    u32 line_number;         // speech_count when its line began
};
static_assert(sizeof(ContactPatrolData) == 276);

inline constexpr Ptr<f32> patrol_line_time{0x2180E4};  // seconds a patrol's line stays; set by language

/// Where alerted contact patrols go to look; scripts set it too.
inline constexpr Ptr<Vec3> contact_alert_point{0x33E280};

inline constexpr Ptr<bool> contact_has_knocked_down{0x33E28C};  // a contact patrol has knocked the hero down

/// Last patrol that began or caught the hero; his effects alert it where they hit.
inline constexpr Ptr<Ptr<ActionRecord>> alerted_patrol{0x33E6D0};

inline constexpr Ptr<bool> hero_is_in_quiet_room{0x33E93C};
inline constexpr Ptr<Ptr<ActorRecord>> speaking_patrol{0x33E940};  // whose line is shown; null: none

/// Frame that the hero hangs below; patrols elsewhere do not notice him.
inline constexpr Ptr<Ptr<SceneFrame>> hero_parent_frame{0x33E944};

inline constexpr Ptr<const f32> patrol_launch_frame{0x200F94};  // animation frame at which a patrol launches its effect

inline constexpr Ptr<char> silent_patrol_name_1{0x1FAE9C};  // a patrol of this name speaks no lines
inline constexpr Ptr<char> silent_patrol_name_2{0x1FAEB8};  // a patrol of this name speaks no lines
inline constexpr Ptr<char> special_patrol_name{0x1FAEE4};   // a patrol of this name has lines of its own

/// While the hero is in this room, patrols do not go where they heard him.
inline constexpr Ptr<char> quiet_room_name{0x200EE4};

inline constexpr Ptr<char> voice_property{0x206D28};          // not 0: the character takes the second set of lines
inline constexpr Ptr<char> patrol_effect_suffix{0x206D30};    // part of a patrol that it launches at the hero
inline constexpr Ptr<char> unread_patrol_property{0x206D48};  // above 0.5 sets a flag that nothing reads

/// Starts a patrol that catches by touch: reads its properties, wakes its effect object and finds its place in the
/// group.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> contact_patrol_enter{0x000A6F50};

/// Runs a patrol that walks its path, looks where it saw or heard the hero, chases, and catches the hero with its
/// effect object.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> contact_patrol_update{0x000A7120};

}  // namespace title
