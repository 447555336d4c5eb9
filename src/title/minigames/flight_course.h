// Finds the hoops of a flight course, shows them one by one and puts them away.
#pragma once

#include <span>

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Hoop of a flight course.
struct CourseEntry {
    enum Flag : u32 {
        bobs = 0x2,
        sways = 0x4,
        other_kinds = 0x18,  // two, which are not explained yet
    };

    Ptr<NamedObject> object;  // null when the level has none
    u32 flags;
    u8 unknown_8[8];
    Mat4 placement;
    f32 scale;   // of the hoop as it is drawn
    f32 colour;  // number of a colour, by the name of its property
    f32 wobble_size;
    f32 wobble_rate;   // radians in a tick of course_clock
    f32 wobble_phase;  // radians
    u8 unknown_100[12];
};
static_assert(sizeof(CourseEntry) == 112);

/// Ten entries, the first is not used; where they lie is not known.
inline constexpr Ptr<Ptr<CourseEntry>> course_entries{0x2124B4};
constexpr u32 hoop_limit = 9;

/// All entries that can hold a hoop, from the one with index 1 on.
std::span<CourseEntry> course_hoops();

/// Makes a hoop appear fresh, with its effect and the look of the difficulty.
void flight_course_show_hoop(s32 index);

/// Makes a hoop appear and takes its plane as the next one to cross.
void flight_course_aim_at_hoop(s32 index);

/// Stops a running hoop course: puts its hoops back to their places and hides them.
void flight_course_stop();

/// Fills the course list with the level's numbered hoops of that name, hides them and resets the counters.
void flight_course_build(Ptr<char> prefix);

/// Moves the flying hero one step along his small circling bob.
void flight_bob_step(FlightRecord& flight, Mat4& matrix);

inline constexpr Ptr<s32> wanted_hoop_count{0x2124B8};    // hoops through which the course cycles
inline constexpr Ptr<s32> hoop_count{0x332734};           // hoops that the level has
inline constexpr Ptr<Vec3> hoop_plane_normal{0x334FD8};   // of the next hoop
inline constexpr Ptr<f32> hoop_plane_distance{0x334FE4};  // hoop_plane_normal times the place of the hoop
inline constexpr Ptr<s32> course_clock{0x335FF8};         // ticks, moves the wobbling hoops
inline constexpr Ptr<s32> current_hoop{0x335FFC};         // entry of the next hoop to fly through, from 1 on

}  // namespace title
