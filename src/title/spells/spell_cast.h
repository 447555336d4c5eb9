// Takes a spell of the hero from aiming over charging to its release.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace CastPhases {
enum CastPhase : s32 {
    idle = 0,
    starting = 1,
    aiming = 2,
    charging = 3,
    releasing = 4,
    recovering = 5,
};
}  // namespace CastPhases
using CastPhases::CastPhase;

/// Times of one spell and of its effects.
struct SpellTiming {
    u8 unknown_0[4];
    f32 launch_time;       // seconds; effects get 1 / time as their rate
    f32 full_charge_time;  // seconds
    u8 unknown_12[8];
    f32 charge_time;          // seconds by which the strength of a charge is measured
    f32 charged_launch_time;  // seconds; that of the light spell is used for all spells
    f32 end_time;             // seconds in which the effect fades
    s32 launch_frame;         // frame of the release animation after which the spell leaves
    u8 unknown_36[4];
};
static_assert(sizeof(SpellTiming) == 40);

inline constexpr f32 cast_animation_rate = 24;  // frames in a second

/// Lets the animation of a cast go on while it fades, over those of what the hero does next.
void spell_cast_fade_animation(Ptr<ActorRecord> hero, Ptr<PoseAnimation> animation);

/// Starts the effect of the spell that is cast, and stops the one that shows where it will start.
void spell_cast_start_effects(HeroController& controller, bool is_charged);

/// Lets the effects of a cast fade in the time of its spell: that of the spell, and the one that charges it comes back.
void spell_cast_fade_effects(HeroController& controller, bool stops_spell = true);

/// Posts an event to every watched object within reach of the hero while his light spell shines.
void spell_cast_light_nearby();

/// Runs the spell of the hero for one frame through start, aim, charge, release and recovery, with its effects and
/// rumble.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> spell_cast_update{0x000C2A50};

/// 1 or another number: casting is to be blocked, in one of two looks.
inline constexpr Ptr<u32> cast_block_request{0x33ED60};

inline constexpr Ptr<u32> cast_unblock_request{0x33ED64};  // not 0: casting is to be allowed again
inline constexpr Ptr<u32> casting_is_blocked{0x33ED78};    // spells turn against the hero

inline constexpr Array<const SpellTiming, 13> spell_timings{0x2180F4};  // by spell

}  // namespace title
