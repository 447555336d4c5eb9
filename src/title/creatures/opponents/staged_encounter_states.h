// Runs the eighteen states of the opponent in the staged encounter.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// What he does in his states and while he is idle, only the game's own code knows.

/// Idle behaviour while EncounterData::uses_second_idle is not set.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<EncounterData> data, Ptr<HeroController> hero)>
    staged_encounter_idle{0x0005B6A0};

/// Idle behaviour while it is set.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<EncounterData> data, Ptr<HeroController> hero)>
    staged_encounter_idle_otherwise{0x0005B750};

/// Second of two small variations of the idle behaviour.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<EncounterData> data)> staged_encounter_vary_idle_otherwise{
    0x0005B960};

/// First of two small variations of the idle behaviour.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<EncounterData> data)> staged_encounter_vary_idle{
    0x0005BB60};

/// Tells whether one of the character's four running ring effects has reached the hero.
bool staged_encounter_ring_hits_hero(EncounterData& data);

/// Greets while the character is active.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<EncounterData> data)> staged_encounter_greet{0x0005BF90};

/// Behaviour of the engaged character unless he idles or recovers.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<HeroController> hero)> staged_encounter_engage{0x0005D7D0};

/// Runs the character's eighteen states, timers, ring effects and hits on the hero for one frame.
inline constexpr Original<void(Ptr<ActorRecord> object)> staged_encounter_update{0x0005DC30};

/// A ring has reached the hero and his hit message is still set.
inline constexpr Ptr<b8> encounter_hits_hero{0x331C09};

inline constexpr Ptr<u32> encounter_ring{0x331C0C};  // 0 to 3: the ring that runs; 4: all have run

}  // namespace title
