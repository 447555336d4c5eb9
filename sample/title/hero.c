// What src/title/hero reads.
#include "title/title_data.h"

// What he can do with an object: the branches of code, and that of each class from 4 on. Classes 10 to 13 take the
// first four, and 14 the seventh; 88 and 110 hold cards, and 109 can be lifted.
TITLE_DATA(0x83900, u32[8], {0x83530, 0x835C0, 0x83620, 0x83700, 0x83740, 0x83780, 0x837C0, 0x83800});
TITLE_DATA(0x83920, u8[107],
           {[0 ... 5] = 7, 0, 1, 2, 3, 6, [11 ... 83] = 7, 4, [85 ... 104] = 7, 5, 4});
// Contact notice: the groups of code, and that of each class from 25 on. Classes 30 to 33 take one of the first four.
TITLE_DATA(0x8403C, u32[5], {0x83D48, 0x83E70, 0x83E98, 0x83EB0, 0x83F40});
TITLE_DATA(0x84050, u8[87], {[0 ... 4] = 4, 0, 1, 2, 3, [9 ... 86] = 4});
// Stance: what leads to the model and to the quick move of each direction.
TITLE_DATA(0x8899C, u32[4], {0x87A40, 0x87A48, 0x87A50, 0x87A58});
TITLE_DATA(0x889AC, u32[4], {0x88700, 0x88708, 0x88710, 0x88718});
TITLE_DATA(0x205D00, char[], "hero room 3");           // hero room 3 name
TITLE_DATA(0x2060A4, f32, 0.01);                       // wall turn limit
TITLE_DATA(0x206278, f32, 0.7);                        // ledge normal limit
TITLE_DATA(0x214E18, f32[60],
           {0,    2.1,  4.3,  6.4,  8.5,  10.5, 12.6, 14.6, 16.5, 18.4, 20.3, 22.1, 23.9, 25.5, 27.1,
            28.7, 30.1, 31.5, 32.7, 33.9, 35,   36,   36.9, 37.6, 38.3, 38.9, 39.3, 39.6, 39.9, 40,
            40,   39.9, 39.6, 39.3, 38.9, 38.3, 37.6, 36.9, 36,   35,   33.9, 32.7, 31.5, 30.1, 28.7,
            27.1, 25.5, 23.9, 22.1, 20.3, 18.4, 16.5, 14.6, 12.6, 10.5, 8.5,  6.4,  4.3,  2.1,  0});  // shock heights
TITLE_DATA(0x2176E0, f32[12],
           {0.0, 10.0, 22.0, 35.0, 48.0, 60.0, 71.0, 81.0, 89.0, 95.0, 99.0, 100.0});  // landing roll distances

// How he takes things up: the slot of his animation, and its frames from which on he holds the thing, has it no more,
// and may walk on
typedef struct {
    u32 slot, unused;
    u8 grip, release, free, unused_too;
} Lift;
TITLE_DATA(0x217710, Lift[4], {[0 ... 2] = {113, 0, 10, 18, 20}, [3] = {97, 0, 10, 18, 20}});

// Parts that a mask shows: a suffix of the hero's name, the mask, and what the game notes there
typedef struct {
    char suffix[32];
    u32 mask, object, is_on;
} Part;
TITLE_DATA(0x217740, Part[56], {[0 ... 55] = {"unused part"}});

// His animations, by slot: name, and what he needs them for
typedef struct {
    char name[52];
    u32 uses, levels;
} Animation;
#define ALWAYS(name) \
    { name, ~0u, ~0u }
TITLE_DATA(0x214F08, Animation[150],
           {[0] = ALWAYS("stand"),
            [1] = ALWAYS("stroll"),
            [2] = ALWAYS("walk"),
            [3] = ALWAYS("run"),
            [17 ... 18] = ALWAYS("in air"),
            [19 ... 20] = ALWAYS("landing"),
            [36] = ALWAYS("stand"),
            [37 ... 40] = ALWAYS("walk"),
            [41] = ALWAYS("dodge"),
            [42] = ALWAYS("dodge left"),
            [43] = ALWAYS("dodge right"),
            [44] = ALWAYS("dodge ahead"),
            [45] = ALWAYS("dodge back"),
            [97 ... 98] = ALWAYS("carry"),
            [99] = ALWAYS("carry stand"),
            [100] = ALWAYS("carry stroll"),
            [101] = ALWAYS("carry walk"),
            [102] = ALWAYS("carry run"),
            [113] = ALWAYS("take"),
            [123 ... 136] = ALWAYS("cast")});
