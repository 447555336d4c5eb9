// Throws the hero along a fixed arc until he lands.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Places the hero's frame so that his root node stands at the take-off point.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<LaunchFlightState> flight)> hero_launched_flight_place_root{
    0x0009B950};

/// Starts the launched flight with its fixed direction and speed and keeps the take-off point.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<LaunchFlightState> flight)> hero_launched_flight_enter{
    0x0009BA10};

/// Flies the hero for one frame; 1 when the landing has finished, else 0.
inline constexpr Original<u32(Ptr<ActorRecord> hero, Ptr<LaunchFlightState> flight)> hero_launched_flight_step{
    0x0009BB40};

}  // namespace title
