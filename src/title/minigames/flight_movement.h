// Keeps the flying hero out of walls and inside the flying area, and lets him bounce, hover and touch down.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace SurfaceFlags {
/// What the flying hero has met.
enum SurfaceFlag : u32 {
    near_ground = 0x1,
    wall = 0x2,
    ground = 0x4,
    undo = 0x8,  // with wall: he stays where he was
};
}  // namespace SurfaceFlags
using SurfaceFlags::SurfaceFlag;

/// Moves the flying hero's matrix out of walls and returns the SurfaceFlags of what he met.
inline constexpr Original<u32(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Mat4& matrix)>
    flight_surface_probe{0x0006A9E0};

/// Tells whether a place lies outside the closed circuit within which the hero may fly.
inline constexpr Original<bool(FlightRecord& flight, const Mat4& matrix)> flight_circuit_is_outside{0x0006AEE0};

/// Notes how far the flying hero has strayed outside the circuit.
inline constexpr Original<void(FlightRecord& flight, Mat4& matrix)> flight_circuit_hold_back{0x0006B0C0};

/// Lets the hero bob in place with the loaded animation until the player steers.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_random_animation_update{
    0x0006B540};

/// Starts the hero's bounce off a surface.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_bounce_start{0x0006B720};

/// Sets the hero upright on the ground when the landing animation has ended.
void flight_landing_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Pulls the flying hero back when he is farther from the path's line than the radius; changes the axis.
void flight_movement_hold_to_path(Ptr<FlightRecord> flight, Mat4& matrix, Vec3& axis, const Vec3& point, f32 radius);

inline constexpr Ptr<f32> flight_ground_height{0x334FE8};  // below the flying hero

}  // namespace title
