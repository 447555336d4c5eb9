// Steers and moves the flying hero and keeps him near his path.
#pragma once

#include <functional>

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Tells how bad a point of a path is.
using PathScore = std::function<f64(const Vec3& point)>;

/// Looks before and behind a parameter for a better point, in ever smaller steps, and returns the parameter there.
f32 path_search(Ptr<CurvePath> path, f32 parameter, const PathScore& score);

/// Moves the path parameter to the place nearest to the hero and pulls him back when he strays from the path.
inline constexpr Original<void(FlightRecord& flight, Mat4& hero_matrix)> flight_steering_follow_path{0x0006D490};

/// Turns the stick into turning and speed, moves the hero and chooses his flight animation.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_free_update{0x0006FCB0};

/// Lets the hero drift off a surface with fading speed until his animation ends, then goes back to free
/// flight.
void flight_bounce_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Lets the hero glide on with damped turning until his animation ends, then goes back to free flight.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_glide_on_update{
    0x00070F40};

inline constexpr Ptr<Ptr<TypePath>> hero_path{held<0x332678>};  // path near which the hero is kept

/// 7 when the hero is held back at the border of the flying area.
inline constexpr Ptr<s32> circuit_state{0x335FD4};

inline constexpr Ptr<f32> flight_value_147{0x335FE4};  // read by command 147
inline constexpr Ptr<s32> flight_was_restarted{0x335FEC};
inline constexpr Ptr<f32> hero_path_parameter{0x33600C};  // place on hero_path next to the hero
inline constexpr Ptr<s32> follows_hero_path{0x336010};    // not 0: hero_path_parameter is kept up to date
inline constexpr Ptr<s32> turns_to_hero_path{0x336014};   // not 0: the hero is pulled back to hero_path
inline constexpr Ptr<s32> flight_number_100{0x33604C};    // 100 after a restart; its use is not known

}  // namespace title
