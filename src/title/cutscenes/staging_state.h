// Opens and closes the staging of a cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<b8> lamps_are_lit{0x346FF4};
inline constexpr Ptr<Ptr<SceneFrame>> flicker_group_7{held<0x346FF8, 3>};  // one of the three is shown at a time
inline constexpr Ptr<b8> target_glow_has_stopped{0x347004};
inline constexpr Ptr<b8> hall_lamps_are_lit{0x347006};
inline constexpr Ptr<b8> duel_effects_are_tied{0x347007};
inline constexpr Ptr<b8> first_wipe_has_ended{0x347008};
inline constexpr Ptr<Ptr<EffectObject>> target_glow{held<0x34700C>};  // effect at the object that is shot at
inline constexpr Ptr<b8> first_wipe_has_begun{0x347010};
inline constexpr Ptr<b8> scenery_return_is_prepared{0x347011};
inline constexpr Ptr<b8> hero_beam_is_fired{0x347012};
inline constexpr Ptr<b8> aura_is_added{0x347018};
inline constexpr Ptr<b8> charge_is_launched{0x347019};

/// Effects that a staged cutscene has created.
inline constexpr Ptr<Ptr<EffectObject>> staged_effects{held<0x34701C, 7>};

inline constexpr Ptr<b8> charge_is_started{0x347038};
inline constexpr Ptr<b8> duel_charges_are_started{0x347039};
inline constexpr Ptr<Ptr<SceneFrame>> flicker_group_4{held<0x34703C, 3>};  // one of the three is shown at a time

/// Lights that a staged cutscene has created.
inline constexpr Ptr<Ptr<LightNode>> staged_lights{held<0x347048, 7>};

inline constexpr Ptr<Ptr<SceneFrame>> flicker_group_8{held<0x347064, 3>};  // one of the three is shown at a time
inline constexpr Ptr<b8> room_effect_has_stopped{0x347070};
inline constexpr Ptr<b8> room_effect_has_stopped_finally{0x347071};
inline constexpr Ptr<b8> first_sparks_have_stopped{0x347072};
inline constexpr Ptr<b8> room_effect_has_stopped_again{0x347073};
inline constexpr Ptr<b8> hung_effect_is_placed{0x347074};
inline constexpr Ptr<b8> scenery_change_is_prepared{0x347075};
inline constexpr Ptr<b8> duel_objects_are_off{0x347076};
inline constexpr Ptr<b8> opponent_beam_is_fired{0x347077};
inline constexpr Ptr<b8> flicker_groups_are_found{0x347078};
inline constexpr Ptr<b8> second_sparks_are_started{0x34707A};
inline constexpr Ptr<b8> duel_effects_have_stopped{0x34707B};
inline constexpr Ptr<b8> room_effect_is_started_finally{0x34707C};
inline constexpr Ptr<Ptr<SceneFrame>> flicker_group_6{held<0x347080, 3>};  // one of the three is shown at a time
inline constexpr Ptr<b8> scenery_has_returned{0x34708C};
inline constexpr Ptr<b8> hung_effect_is_started{0x34708D};
inline constexpr Ptr<Ptr<SceneFrame>> flicker_group_3{held<0x347090, 3>};  // one of the three is shown at a time
inline constexpr Ptr<Ptr<EffectObject>> room_effect{held<0x34709C>};       // effect in the camera's room
inline constexpr Ptr<b8> duel_effects_are_started{0x3470A0};
inline constexpr Ptr<Ptr<SceneFrame>> flicker_group_5{held<0x3470A4, 3>};  // one of the three is shown at a time
inline constexpr Ptr<b8> duel_wipe_has_begun{0x3470B0};
inline constexpr Ptr<b8> scenery_has_changed{0x3470B1};
inline constexpr Ptr<Ptr<SceneFrame>> flicker_group_2{held<0x3470B4, 3>};  // one of the three is shown at a time
inline constexpr Ptr<b8> absent_object_is_back{0x3470C0};
inline constexpr Ptr<Ptr<SceneFrame>> flicker_group_1{held<0x3470C4, 3>};  // one of the three is shown at a time
inline constexpr Ptr<b8> room_effect_is_centred{0x3470D0};
inline constexpr Ptr<b8> second_sparks_have_stopped{0x3470D1};

/// Not 0 while a staged cutscene runs: effects then fly from and to aim_node_name.
inline constexpr Ptr<u32> staged_cutscene_user_count{0x3470D4};

inline constexpr Ptr<char> opponent_duel_effect_name{0x2075EC};  // tied to the opponent
inline constexpr Ptr<char> hero_duel_effect_name{0x2075FC};      // tied to the hero
inline constexpr Ptr<char> aura_object_name{0x20A0C8};           // object and its zone effect

/// Opens a staged cutscene; the first one clears all marks of the scene.
void staging_state_open();

/// Closes one level of cutscene staging and, with the last one, releases the lights and effects that the staging
/// created.
void staging_state_close();

}  // namespace title
