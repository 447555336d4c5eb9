// The hero's health runs to where damage and healing send it, a little in each frame.
#include "title/hero/hurt/health.h"

#include <algorithm>

#include "title/system/player_progress.h"

namespace title {

constexpr Number one_bar{0x1FABB8, 100}, greatest_maximum{0x1FABD8, 300};

GUEST_FUNCTION(sub_00152130, hero_health_reset);
void hero_health_reset() {
    player_progress->health = player_progress->maximum_health = *hero_health_target = static_cast<f32>(one_bar);
}

GUEST_FUNCTION(sub_00152160, hero_health_raise_maximum);
void hero_health_raise_maximum() {
    f32 &health = player_progress->health, &maximum = player_progress->maximum_health;
    if (maximum < greatest_maximum) {
        maximum = static_cast<f32>(maximum + one_bar);
        health = static_cast<f32>(health + one_bar);
        *hero_health_target = health;
        *hero_maximum_health_has_grown = true;
    }
}

constexpr Ptr<f32> hero_health_per_frame{0x357AE8};  // in a frame, until the target is reached

GUEST_FUNCTION(sub_001521B0, hero_health_change);
void hero_health_change(f32 bars) {
    constexpr Number hero_health_rate{0x20E938, 0.05};  // share of a change of health that is carried out in one frame
    f32& health = player_progress->health;
    const f32 maximum = player_progress->maximum_health;
    f64 change = bars * one_bar;
    if (health + change > maximum) {
        change = f64{maximum} - health;
    }
    *hero_health_per_frame = static_cast<f32>(change * hero_health_rate);
    *hero_health_target = static_cast<f32>(health + change);
    if (health < 0) {
        health = 0;
    }
    if (health > maximum) {
        health = maximum;
    }
}

GUEST_FUNCTION(sub_00152240, hero_health_get);
f64 hero_health_get() {
    return player_progress->health;
}

GUEST_FUNCTION(sub_00152250, hero_health_update);
void hero_health_update() {
    const f32 maximum = player_progress->maximum_health;
    f32& health = player_progress->health;
    health = std::min(std::max(health, 0.0f), maximum);
    *hero_health_target = std::max(*hero_health_target, 0.0f);
    // Who falls with three full bars comes back with half a bar more. He would never reach that, and the last change,
    // if it was a loss, would go on until he has no health left.
    const f32 target = std::min(*hero_health_target, maximum);
    if (target < health) {
        health = std::max(health + *hero_health_per_frame, target);
    } else if (target > health) {
        health = std::min(health + *hero_health_per_frame, target);
    }
}

}  // namespace title
