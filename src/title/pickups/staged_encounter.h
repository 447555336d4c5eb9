// Prepares the opponent of one large encounter and helps the hero with thrown items as his health falls.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the linked item appear and throws it towards its target point.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<EncounterData> data)> staged_encounter_throw_start{
    0x0005B080};

/// Follows the hero's health through five thresholds and helps him at each fall: throws the item or sends the hopper
/// running.
inline constexpr Original<void()> staged_encounter_check_health{0x0005B210};

/// Flies the thrown item and awards item 34 when the hero reaches it after its landing.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<EncounterData> data)> staged_encounter_throw_update{
    0x0005B2A0};

/// Releases the character's models and its record when its behaviour state ends.
inline constexpr Original<void(Ptr<ActorRecord> object)> staged_encounter_destroy{0x0005B460};

/// Puts the character into state 16.
inline constexpr Original<void(Ptr<EncounterData> data)> staged_encounter_set_state_16{0x0005BF80};

/// Belongs to the update at 0x5DC30; not explained yet.
inline constexpr Original<void()> staged_encounter_helper_a{0x0005C0A0};

/// Belongs to the update at 0x5DC30; not explained yet.
inline constexpr Original<void()> staged_encounter_helper_b{0x0005C3F0};

/// Belongs to the update at 0x5DC30; not explained yet.
inline constexpr Original<void()> staged_encounter_helper_c{0x0005C520};

/// Chooses mode 3, 4 or 5 from the character's remaining count and advances the timer of the current mode.
inline constexpr Original<void(Ptr<EncounterData> data, bool count_time)> staged_encounter_mode_update{0x0005CC50};

/// Puts the level's encounter back to its start.
inline constexpr Original<void()> staged_encounter_reset{0x0005CD40};

/// Clears the encounter's effect step and one flag when a level is entered.
inline constexpr Original<void()> staged_encounter_clear_steps{0x0005CDE0};

/// Builds the character's record with its models, attached parts and linked objects when its behaviour state begins.
inline constexpr Original<void(Ptr<ActorRecord> object)> staged_encounter_create{0x0005CDF0};

}  // namespace title
