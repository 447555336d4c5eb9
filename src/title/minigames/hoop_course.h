// Sets hoops ahead of the flying hero and counts those that he passes or misses.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Goes one hoop distance further along the path and gives the placement of a hoop there.
void hoop_course_place_next(Mat4& out);

/// Turns a placement round, as hoops stand against the way of who flies through them.
void hoop_face_back(Mat4& placement);

/// Lets the current hoop grow and places all of them, with their wobble.
void hoop_course_pose();

/// Scores a hit or a miss when the hero crosses the plane of the current hoop; false while he has not.
bool hoop_course_judge(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Puts a hoop to the front of the row, where it begins to grow.
void hoop_course_renew(s32 index);

/// The index of the hoop behind that one.
s32 hoop_course_next(s32 index);

/// Gives the hero the speed that his streak of hoops has earned.
void flight_set_streak_speed(FlightRecord& flight);

/// Poses the hoops; when the hero crosses the current one, scores a hit or a miss and moves that hoop to the end of the
/// row.
void hoop_course_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Sets three hoops along one of two paths, chosen by the name, shows the score panel and starts the course.
void hoop_course_start(Ptr<char> name);

inline constexpr Ptr<s32> course_is_idle{0x2124B0};  // 0 while the hoop course runs
inline constexpr Ptr<s32> hoop_score{0x332700};      // 0 to 99
inline constexpr Ptr<Ptr<TypePath>> hoop_path{held<0x332780>};

inline constexpr Ptr<s32> hoop_streak{0x335F74};          // 0 to 5
inline constexpr Ptr<s32> boost_is_enabled{0x336008};     // a full streak gives a boost
inline constexpr Ptr<f32> hoop_path_parameter{0x33601C};  // place of the last hoop on hoop_path
inline constexpr Ptr<f32> next_hoop_distance{0x336020};   // hoop_spacing, or the way to the next hoop after a start

namespace ScorePanelModes {
enum ScorePanelMode : s32 {
    resets_at_end = -1,  // of the flight
    last_score = 0,
    best_score = 1,  // is kept, too
};
}
using ScorePanelModes::ScorePanelMode;
inline constexpr Ptr<ScorePanelMode> score_panel_mode{0x336024};

inline constexpr Ptr<s32> course_checkpoint{0x336060};  // 0 to 3; added to the type of the bonus event
inline constexpr Ptr<s32> bonus_hit_count{0x336090};    // hoops hit since the start

/// Also the name that chooses the first hoop path; only its first five letters are compared.
inline constexpr Text swarm_hoop_prefix{0x205378, "hoops"};

inline constexpr Text second_hoop_path_name{0x2053F0, "second path"};
inline constexpr Text hoop_name_prefix{0x205400, "hoop"};  // put before the numbers of the hoops

}  // namespace title
