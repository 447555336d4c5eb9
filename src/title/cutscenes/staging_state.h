// Opens and closes the staging of a cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Opens a staged cutscene; the first one clears all marks of the scene.
void staging_state_open();

/// Closes one level of cutscene staging and, with the last one, releases the lights and effects that the staging
/// created.
void staging_state_close();

inline constexpr Ptr<b8> lamps_are_lit{0x346FF4};
inline constexpr Ptr<b8> duel_effects_are_tied{0x347007};
inline constexpr Ptr<Ptr<EffectObject>> target_glow{held<0x34700C>};  // effect at the object that is shot at
inline constexpr Ptr<b8> aura_is_added{0x347018};

/// Effects that a staged cutscene has created.
inline constexpr Array<Ptr<EffectObject>, 7> staged_effects{held<0x34701C>};

/// Lights that a staged cutscene has created.
inline constexpr Array<Ptr<LightNode>, 7> staged_lights{held<0x347048>};

inline constexpr Ptr<Ptr<EffectObject>> room_effect{held<0x34709C>};  // effect in the camera's room
inline constexpr Ptr<b8> duel_wipe_has_begun{0x3470B0};

/// Not 0 while a staged cutscene runs: effects then fly from and to aim_node_name.
inline constexpr Ptr<u32> staged_cutscene_user_count{0x3470D4};

inline constexpr Text opponent_duel_effect_name{0x2075EC, "duel effect 2"};  // tied to the opponent
inline constexpr Text hero_duel_effect_name{0x2075FC, "duel effect 1"};      // tied to the hero
inline constexpr Text aura_object_name{0x20A0C8, "zone"};                    // object and its zone effect

}  // namespace title
