// What src/title/actors reads.
#include "title/title_data.h"
#include "title_functions.h"

// How each behaviour state begins, goes on and ends
TITLE_DATA(0x212078, Function* [67][3], {
    [3] = {turning_object_enter, turning_object_update},
    [7] = {simple_character_create_stroller, simple_character_update_stroller, simple_character_release},
    [17] = {hero_controller_create, hero_update, hero_controller_destroy},
    [19] = {pickup_object_reset, pickup_object_update}, [37] = {prop_object_create, prop_object_update},
    [38] = {patrolling_creature_create, patrolling_creature_update, character_state_end_with_walker},
});

