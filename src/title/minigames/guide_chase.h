// Lets the flying hero chase a guide that drops hoops while a swarm clings to him and drains his health.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

constexpr u32 skipped_point_limit = 128;

/// Lets the hero fly on from restart_place, and the camera with him.
void flight_put_back(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Finds the place of the hero on his track and keeps the guide a set lead ahead of it.
inline constexpr Original<void(FlightRecord& flight, const Mat4& hero_matrix)> guide_chase_move_guide{0x0006D810};

/// Runs the guide chase for one frame: guide, dropped hoops, swarm, health and the restart at a checkpoint.
inline constexpr Original<void(Ptr<NamedObject> guide, Ptr<ActorRecord> hero, Ptr<HeroController> controller)>
    swarm_course_update{0x0006ED40};

inline constexpr Ptr<f32> guide_lead{0x2124C0};        // lead of the guide on the path of the hero
inline constexpr Ptr<f32> guide_lead_goal{0x2124C4};   // that guide_lead moves to
inline constexpr Ptr<s32> next_placed_hoop{0x2124D4};  // index of the hoop that the guide places next

/// One for each of the 45 members, as in the other arrays of the swarm.
inline constexpr Ptr<Ptr<Vec3>> swarm_velocities{0x33263C};

inline constexpr Ptr<Ptr<s32>> swarm_timers{0x33267C};                // frames until a member may latch on or lets go
inline constexpr Ptr<Ptr<Ptr<NamedObject>>> swarm_objects{0x332708};  // 45; null: no swarm is set up
inline constexpr Ptr<Mat4> restart_place{0x332740};                   // where the hero and the swarm start again
inline constexpr Ptr<Ptr<Ptr<MultiPartModel>>> swarm_models{0x332788};
inline constexpr Ptr<Ptr<s32>> swarm_animation_flags{0x3327B8};      // 1 once the animation of a member runs
inline constexpr Ptr<Ptr<SceneFrame>> restart_room{held<0x3327D0>};  // root frame of the room of restart_place

/// Of each member.
enum class SwarmMode : u32 { flies_freely, comes_nearer, hangs_on_hero };
inline constexpr Ptr<Ptr<SwarmMode>> swarm_modes{0x334FEC};

/// From the hero to a member that hangs on him, in his own space.
inline constexpr Ptr<Ptr<Vec3>> swarm_offsets{0x335004};

/// Points of the path at which the guide places no hoop; ends with -1, which may stand behind the last one.
inline constexpr Ptr<s32> skipped_points{0x335D60};

inline constexpr Ptr<Ptr<f32>> swarm_angles{0x335F64};           // radians on the circle that a member flies
inline constexpr Ptr<Ptr<TypePath>> hero_track{held<0x335F6C>};  // along which the hero flies in the swarm course
inline constexpr Ptr<s32> dropped_hoop_count{0x336000};          // hoops that the guide has placed in all
inline constexpr Ptr<f32> hero_track_parameter{0x336018};        // place of the hero on hero_track

/// Hoops placed since the start, up to wanted_hoop_count.
inline constexpr Ptr<s32> placed_hoop_count{0x336048};

/// Grows louder as the hero comes nearer to the guide; null: none.
inline constexpr Ptr<Ptr<ObjectSound>> guide_sound{held<0x3360C4>};

inline constexpr Ptr<s32> guide_is_near{0x3360C8};

}  // namespace title
