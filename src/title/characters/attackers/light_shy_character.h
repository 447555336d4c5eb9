// A character who retreats from the hero's light spell and is worn down by it.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/records.h"
#include "title/spells/spell_cast.h"

namespace title {

/// Record of the character that backs away from light.
struct LightShyRecord {
    enum State : s32 {
        beginning = 0,
        acting = 1,
        walking_back = 2,
        walk_back_start = 3,
        worn_down = 4,
        leaving_count = 5,
        vanishing = 6,
        ending_walk = 7,
        choosing_side = 8,
        turning = 9,
        turning_other_way = 10,
    };

    f32 walk_size;  // size of the walker's window in world units
    Ptr<NavGrid> grid;
    State state;
    ActionRecord action;
    u8 unknown_700[8];
    f32 endurance;                         // steps of light that it still stands
    Ptr<f32> start_endurance;              // property of the character
    Ptr<f32> wear_interval;                // property of the character: seconds of light for each step
    f32 wear_time;                         // seconds of light since the last step
    Vec3 retreat;                          // place behind it to which it walks
    Ptr<EffectObject> effect;              // shows its end; null: none
    CharacterModelSlot first_turn_model;   // turns to a hero on its one side
    CharacterModelSlot second_turn_model;  // turns to a hero on its other side
    b8 shows_icon;                         // the first such character shows the timed icon
    u8 unknown_757[3];
};
static_assert(sizeof(LightShyRecord) == 760);

/// Makes the record of a light-shy character, adds its walker and models, counts it and may show the timed icon.
void light_shy_character_create(Ptr<ActorRecord> character);

/// No longer counts a character that leaves before it is worn down: the fight would wait for it in vain.
void light_shy_character_uncount(Ptr<ActorRecord> character);

/// Releases the models and the walker of a light-shy character and frees its record.
void light_shy_character_release(Ptr<ActorRecord> character);

/// Lets the next such characters be counted, and share the timed icon, from the beginning.
void light_shy_characters_forget();

/// Sets the walk target some steps behind the character; true when that place is walkable.
bool light_shy_character_find_retreat(Ptr<ActorRecord> character, LightShyRecord& record);

/// Takes one point per period off the character and the timed icon, and starts its end when none is left.
void light_shy_character_wear_down(Ptr<ActorRecord> character, LightShyRecord& record);

/// True when the hero stands near, faces the character and his light spell shines; then also wears it down.
bool light_shy_character_is_lit(Ptr<ActorRecord> character, CastPhase cast_phase, LightShyRecord& record);

/// Runs a light-shy character for one frame: its action, its retreat, its end, and its placement.
void light_shy_character_update(Ptr<ActorRecord> character);

inline constexpr Ptr<s32> light_shy_count{0x33ED7C};  // light-shy characters that are not worn down

}  // namespace title
