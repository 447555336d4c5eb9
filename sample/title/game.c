// What src/title/game reads: what the game does in each of its top-level states.
#include "title/title_data.h"
#include "title_functions.h"

enum { HARBOUR = 6, ENDING = 75 };  // the states in which a new game begins and ends

static void do_nothing(void) {}

TITLE_DATA(0x21BB70, const char* [70],
           { [HARBOUR - 6] = "harbour.lev", [ENDING - 6] = "ending.lev" });  // level names, from state 6 on

// Each state has one of six actions for its end, its begin and its frames. State 5 begins a level again.
enum { OPENING, MOVIE, FRONTEND, CREDITS, LEVEL, NOTHING };
#define STATES \
    { OPENING, FRONTEND, CREDITS, NOTHING, NOTHING, [5 ... 30] = LEVEL, MOVIE, [32 ... 73] = LEVEL, CREDITS }

TITLE_DATA(0x14962C, u8[75], STATES);
TITLE_DATA(0x149690, u8[75], STATES);
TITLE_DATA(0x1496F4, u8[75], STATES);
TITLE_DATA(0x149614, Function* [6],
           { opening_sequence_exit, do_nothing, frontend_state_exit, credits_roll_exit, level_state_exit, 0 });
TITLE_DATA(0x149678, Function* [6],
           { opening_sequence_enter, do_nothing, frontend_state_enter, credits_roll_enter, level_state_enter, 0 });
TITLE_DATA(0x1496DC, Function* [6], {
    opening_sequence_update, opening_sequence_update_movie, frontend_state_update, credits_roll_update, level_state_frame,
        0
});
