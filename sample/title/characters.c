// What src/title/characters reads.
#include "title/title_data.h"

TITLE_DATA(0x9D75C, u32[8],
           {0x9D4F5, 0x9D58F, 0x9D67E, 0x9D5BC, 0x9D62E, 0x9D754, 0x9D6C0, 0x9D720});  // cloud puffer
TITLE_DATA(0x5845C, u32[9],
           {0x57C99, 0x57D21, 0x57D92, 0x57F34, 0x58210, 0x5822B, 0x58122, 0x581C9, 0x581FA});  // guarding character
TITLE_DATA(0x63FB4, u32[8],
           {0x63D85, 0x63DCB, 0x63E7C, 0x63EA1, 0x63F50, 0x63FAC, 0x63FAC, 0x63F05});  // vanishing character
TITLE_DATA(0x598BC, u32[11],
           {0x58F2D, 0x58FC6, 0x596F7, 0x59858, 0x59731, 0x5981F, 0x598B4, 0x59079, 0x59422, 0x5939C,
            0x5923F});  // throwing character
// Which piece of the game's code each phase of a character takes, from the first phase on.
TITLE_DATA(0x58C80, u32[14],
           {0x58649, 0x58AA4, 0x58785, 0x58737, 0x58A05, 0x588A4, 0x588F6, 0x58843, 0x589BB, 0x58963, 0x587A7, 0x58B05,
            0x58B7D, 0x58C64});                                                                // pacing character
TITLE_DATA(0x59E48, u32[7], {0x59A20, 0x59B05, 0x59C6D, 0x59CF5, 0x59D46, 0x59D97, 0x59DE5});  // standing character

// The same for each kind of action, in the order of ActionKind: its update and its begin.
TITLE_DATA(0xAF900, u32[20],
           {0xAF83A, 0xAF846, 0xAF867, 0xAF870, 0xAF852, 0xAF879, 0xAF8E6, 0xAF882, 0xAF89D, 0xAF88B,
            0xAF894, 0xAF8C1, 0xAF8E6, 0xAF8A6, 0xAF8AF, 0xAF8B8, 0xAF8CA, 0xAF8D3, 0xAF8DC, 0xAF85E});
TITLE_DATA(0xAFB50, u32[20],
           {0xAFA23, 0xAFA2F, 0xAFA5F, 0xAFA6F, 0xAFA3F, 0xAFA7F, 0xAFA8F, 0xAFA9F, 0xAFACF, 0xAFAAF,
            0xAFABF, 0xAFB0F, 0xAFB49, 0xAFADF, 0xAFAEF, 0xAFAFF, 0xAFB1F, 0xAFB2F, 0xAFB3F, 0xAFA4F});

// The pieces of code that strollers take by their states, from 15 on, and those that scripts send along a path, from 163
TITLE_DATA(0xACA9C, u32[10],
           {0xABC9C, 0xAC1C1, 0xAC3FC, 0xAC463, 0xAC716, 0xAC880, 0xAC90E, 0xAC80A, 0xAC930, 0xABC5B});
TITLE_DATA(0xADE1C, u32[12],
           {0xACE88, 0xACED6, 0xACEF2, 0xAD27C, 0xAD2EA, 0xAD519, 0xAD880, 0xAD8E4, 0xAD9AB, 0xACD90, 0xADC83,
            0xADC83});

// How long the lines of patrols stay: the cases, and which of them each language from 3 on takes
TITLE_DATA(0xA7108, u32[3], {0xA6FE4, 0xA6FEE, 0xA6FF8});
TITLE_DATA(0xA7114, u8[9], {[0 ... 8] = 2});
TITLE_DATA(0xA90AC, u32[3], {0xA8FA6, 0xA8FB0, 0xA8FBA});
TITLE_DATA(0xA90B8, u8[9], {[0 ... 8] = 2});

// Patrols that catch by touch: the pieces of code, and which of them each state from 176 on takes
TITLE_DATA(0xA88BC, u32[15],
           {0xA7381, 0xA7418, 0xA79AB, 0xA7C01, 0xA7DE2, 0xA80D2, 0xA836A, 0xA860A, 0xA873C, 0xA7653, 0xA76F2, 0xA78E3,
            0xA879E, 0xA7B05, 0xA87FD});
TITLE_DATA(0xA88F8, u8[110],
           {0, 1, 2, 3, 4, 5, 6, 14, 14, 7, 8, 14, 14, 9, 10, 11, 12, [17 ... 108] = 14, [109] = 13});

// Patrols that catch by reach: the same from state 193 on, and what they do when they have stopped in a chase
TITLE_DATA(0xAA4B8, u32[14],
           {0xA92E9, 0xA933A, 0xA9764, 0xA999F, 0xA9AFD, 0xA9D9B, 0xAA007, 0xAA2AB, 0xAA33F, 0xA9561, 0xA968E, 0xAA395,
            0xA98C3, 0xAA3FB});
TITLE_DATA(0xAA4F0, u8[93],
           {0, 1, 2, 3, 4, 5, 6, 13, 13, 7, 8, 13, 13, 9, 10, 11, [16 ... 91] = 13, [92] = 12});
TITLE_DATA(0xAA550, u32[4], {0xA9CD7, 0xA9CD7, 0xA9D5C, 0xA9D47});

// The same for a hit in each kind of action, and for the states of a watching character.
TITLE_DATA(0xAAC34, u32[20],
           {0xAAA67, 0xAAB65, 0xAA93E, 0xAA966, 0xAA9A2, 0xAA8FA, 0xAA952, 0xAA98E, 0xAAA14, 0xAAA67,
            0xAA9D0, 0xAAA3C, 0xAA97A, 0xAAA25, 0xAAA25, 0xAAA25, 0xAAA4D, 0xAAA58, 0xAAB57, 0xAAA67});
TITLE_DATA(0xAE96C, u32[12],
           {0xAE0BF, 0xAE10F, 0xAE18A, 0xAE1CE, 0xAE20F, 0xAE249, 0xAE2BB, 0xAE283, 0xAE5FD, 0xAE662, 0xAE5B0,
            0xAE6DC});

TITLE_DATA(0x1FAE9C, char[], "patrol 1");        // silent patrol name 1
TITLE_DATA(0x1FAEB8, char[], "patrol 2");        // silent patrol name 2
TITLE_DATA(0x1FAEE4, char[], "patrol 3");        // special patrol name
TITLE_DATA(0x200EE4, char[], "quiet");           // quiet room name
TITLE_DATA(0x200F94, f32, 12.0);                 // patrol launch frame
TITLE_DATA(0x2043E0, char[], "guard volume");    // guard volume name
TITLE_DATA(0x2043F0, char[], "damage");          // damage property
TITLE_DATA(0x204404, f32, 160000.0);             // guard range squared
TITLE_DATA(0x204408, char[], "pace");            // pace property
TITLE_DATA(0x204420, char[], "wait");            // throw wait property
TITLE_DATA(0x204430, char[], "_gone");           // defeat effect suffix
TITLE_DATA(0x204440, f64, -0.05);                // throw turn back limit
TITLE_DATA(0x204448, f64, 0.05);                 // throw turn step
TITLE_DATA(0x204450, f32, 980.0);                // throw fall
TITLE_DATA(0x204458, char[], "_held");           // held object suffix
TITLE_DATA(0x204460, char[], "missile");         // thrown object property
TITLE_DATA(0x20446C, char[], "calm");            // second extra model
TITLE_DATA(0x204474, char[], "rage");            // first extra model
TITLE_DATA(0x20447C, f32, 40000.0);              // reaction range squared
TITLE_DATA(0x204A8C, char[], "vanish 3");        // vanishing third property
TITLE_DATA(0x204A98, char[], "vanish 2");        // vanishing second property
TITLE_DATA(0x204AA8, char[], "vanish 1");        // vanishing first property
TITLE_DATA(0x204ABC, char[], "vanish");          // vanishing effect suffix
TITLE_DATA(0x204DD0, char[], "linked grid");     // linked grid property
TITLE_DATA(0x2054B0, char[], "captor%d");        // captor picture format
TITLE_DATA(0x2054D8, char[], "captor 2");        // captor second suffix
TITLE_DATA(0x2054E4, char[], "capt 1");          // captor first suffix
TITLE_DATA(0x2054EC, char[], "count interval");  // captor interval property
TITLE_DATA(0x205500, char[], "count start");     // captor start property
TITLE_DATA(0x205520, char[], "ground");          // captor ground property
TITLE_DATA(0x205550, char[], "class 3");         // self class 3 property
TITLE_DATA(0x20555C, char[], "handler");         // object handler extra suffix
TITLE_DATA(0x20559C, char[], "shade");           // light shy effect suffix
TITLE_DATA(0x2055AC, char[], "sound%d");         // dazzled sound format
TITLE_DATA(0x205640, char[], "walk-in tar");     // walk in place name
TITLE_DATA(0x20564C, char[], "arrive");          // walk in extra suffix
TITLE_DATA(0x205654, char[], "walk idle");       // walk variant suffix
TITLE_DATA(0x205660, f64, 2500.0);               // walk in arrival distance
TITLE_DATA(0x205668, char[], "reaction");        // reaction suffix
TITLE_DATA(0x2056F8, char[], "extra");           // linked grid model
TITLE_DATA(0x206270, f32, 22500.0);              // catch distance squared, from the ground to the hero's middle
TITLE_DATA(0x20629C, char[], "down");            // is down property
TITLE_DATA(0x2063DC, char[], "loot");            // seven model part suffix
TITLE_DATA(0x20643C, char[], "walk 2");          // second character model
TITLE_DATA(0x206448, char[], "walk 1");          // first character model
TITLE_DATA(0x2067EC, char[], "chase");           // chase track name
TITLE_DATA(0x20680C, char[], "search");          // search track name
TITLE_DATA(0x20682C, char[], "room 3");          // music room name 3
TITLE_DATA(0x206840, char[], "room 2");          // music room name 2
TITLE_DATA(0x206850, char[], "caught");          // caught track name
TITLE_DATA(0x206870, char[], "facing");          // facing property
TITLE_DATA(0x206888, char[], "launch a");        // launch key first
TITLE_DATA(0x2068A0, char[], "launch b");        // launch key second
TITLE_DATA(0x2068B8, char[], "launch voice");    // launch voice key special
TITLE_DATA(0x2068CC, char[], "search v 3");      // search voice key special 3
TITLE_DATA(0x2068E0, char[], "search t 3");      // search text key special 3
TITLE_DATA(0x2068F0, char[], "search v 2");      // search voice key special 2
TITLE_DATA(0x206904, char[], "search t 2");      // search text key special 2
TITLE_DATA(0x206914, char[], "search v 1");      // search voice key special 1
TITLE_DATA(0x206928, char[], "search t 1");      // search text key special 1
TITLE_DATA(0x206938, char[], "chase voice 2");   // chase voice key special 2
TITLE_DATA(0x20694C, char[], "chase text 2");    // chase text key special 2
TITLE_DATA(0x206960, char[], "chase voice 1");   // chase voice key special 1
TITLE_DATA(0x206974, char[], "chase text 1");    // chase text key special 1
TITLE_DATA(0x206988, char[], "caught voice 3");  // caught voice key special 3
TITLE_DATA(0x20699C, char[], "caught text 3");   // caught text key special 3
TITLE_DATA(0x2069B0, char[], "caught voice 2");  // caught voice key special 2
TITLE_DATA(0x2069C4, char[], "caught text 2");   // caught text key special 2
TITLE_DATA(0x2069D8, char[], "caught voice 1");  // caught voice key special 1
TITLE_DATA(0x2069EC, char[], "caught text 1");   // caught text key special 1
TITLE_DATA(0x206A00, char[], "search a 9");      // search key first 9
TITLE_DATA(0x206A18, char[], "search a 8");      // search key first 8
TITLE_DATA(0x206A30, char[], "search a 7");      // search key first 7
TITLE_DATA(0x206A48, char[], "search a 6");      // search key first 6
TITLE_DATA(0x206A60, char[], "search a 5");      // search key first 5
TITLE_DATA(0x206A78, char[], "search a 4");      // search key first 4
TITLE_DATA(0x206A90, char[], "search a 3");      // search key first 3
TITLE_DATA(0x206AA8, char[], "search a 2");      // search key first 2
TITLE_DATA(0x206AC0, char[], "search a 1");      // search key first 1
TITLE_DATA(0x206AD8, char[], "chase a 2");       // chase key first 2
TITLE_DATA(0x206AEC, char[], "chase a 1");       // chase key first 1
TITLE_DATA(0x206B04, char[], "caught a 7");      // caught key first 7
TITLE_DATA(0x206B1C, char[], "caught a 6");      // caught key first 6
TITLE_DATA(0x206B30, char[], "caught a 5");      // caught key first 5
TITLE_DATA(0x206B44, char[], "caught a 4");      // caught key first 4
TITLE_DATA(0x206B58, char[], "caught a 3");      // caught key first 3
TITLE_DATA(0x206B6C, char[], "caught a 2");      // caught key first 2
TITLE_DATA(0x206B80, char[], "caught a 1");      // caught key first 1
TITLE_DATA(0x206B98, char[], "search b 9");      // search key second 9
TITLE_DATA(0x206BB0, char[], "search b 8");      // search key second 8
TITLE_DATA(0x206BC8, char[], "search b 7");      // search key second 7
TITLE_DATA(0x206BE0, char[], "search b 6");      // search key second 6
TITLE_DATA(0x206BF8, char[], "search b 5");      // search key second 5
TITLE_DATA(0x206C10, char[], "search b 4");      // search key second 4
TITLE_DATA(0x206C28, char[], "search b 3");      // search key second 3
TITLE_DATA(0x206C40, char[], "search b 2");      // search key second 2
TITLE_DATA(0x206C58, char[], "search b 1");      // search key second 1
TITLE_DATA(0x206C70, char[], "chase b 2");       // chase key second 2
TITLE_DATA(0x206C84, char[], "chase b 1");       // chase key second 1
TITLE_DATA(0x206C9C, char[], "caught b 6");      // caught key second 6
TITLE_DATA(0x206CB0, char[], "caught b 5");      // caught key second 5
TITLE_DATA(0x206CC4, char[], "caught b 4");      // caught key second 4
TITLE_DATA(0x206CD8, char[], "caught b 3");      // caught key second 3
TITLE_DATA(0x206CEC, char[], "caught b 2");      // caught key second 2
TITLE_DATA(0x206D00, char[], "caught b 1");      // caught key second 1
TITLE_DATA(0x206D18, char[], "launch text");     // launch text key special
TITLE_DATA(0x206D28, char[], "voice");           // voice property
TITLE_DATA(0x206D30, char[], " effect");         // patrol effect suffix
TITLE_DATA(0x206D48, char[], "patrol mark");     // unread patrol property
TITLE_DATA(0x206D68, char[], "guard_search_6"); // reach search key 6
TITLE_DATA(0x206D7C, char[], "guard_search_5"); // reach search key 5
TITLE_DATA(0x206D90, char[], "guard_search_4"); // reach search key 4
TITLE_DATA(0x206DA4, char[], "guard_search_3"); // reach search key 3
TITLE_DATA(0x206DBC, char[], "guard_search_2"); // reach search key 2
TITLE_DATA(0x206DD4, char[], "guard_search_1"); // reach search key 1
TITLE_DATA(0x206DEC, char[], "guard_chase_3");  // reach chase key 3
TITLE_DATA(0x206E04, char[], "guard_chase_2");  // reach chase key 2
TITLE_DATA(0x206E1C, char[], "guard_chase_1");  // reach chase key 1
TITLE_DATA(0x206E30, char[], "guard_caught_4"); // reach caught key 4
TITLE_DATA(0x206E44, char[], "guard_caught_3"); // reach caught key 3
TITLE_DATA(0x206E58, char[], "guard_caught_2"); // reach caught key 2
TITLE_DATA(0x206E70, char[], "guard_caught_1"); // reach caught key 1
TITLE_DATA(0x206E88, f32, 0.6);                  // side turn cosine
TITLE_DATA(0x206FA0, char[], "defeat frames");   // defeat frames property
TITLE_DATA(0x206FB8, char[], "join path");       // join path property
TITLE_DATA(0x206FC8, f32, 0.03);                 // side turn step
TITLE_DATA(0x206FD0, f64, -0.1);                 // negative facing tolerance
TITLE_DATA(0x206FD8, f32, 90000.0);              // wait distance squared
TITLE_DATA(0x206FDC, char[], "watch angle");     // watch angle property
TITLE_DATA(0x206FEC, char[], "turn size");       // late radius property
TITLE_DATA(0x206FFC, char[], "watching node");   // watching node property
TITLE_DATA(0x2070C4, char[], "strict ground");   // strict ground property
TITLE_DATA(0x2070D8, char[], "models\\");        // linked grid folder
TITLE_DATA(0x2070E4, char[24][20],
           {"exchange 4", "exchange 3", "exchange 2", "exchange 1", "greeting 4", "greeting 3",
            "greeting 2", "greeting 1", "refusal 4",  "refusal 3",  "refusal 2",  "refusal 1",
            "unread 7",   "unread 6",   "unread 5",   "unread 4",   "unread 3",   "unread 2",
            "unread 1",   "remark 5",   "remark 4",   "remark 3",   "remark 2",   "remark 1"});  // card line keys
TITLE_DATA(0x2072C4, char[], "stand");                                                           // card standing model
TITLE_DATA(0x2072CC, char[], "fidg2");                                                           // card fidget model 2
TITLE_DATA(0x2072D4, char[], "fidg1");                                                           // card fidget model 1
TITLE_DATA(0x207940, char[], "turn two");  // second turn model name
TITLE_DATA(0x20794C, char[], "turn one");  // first turn model name
TITLE_DATA(0x207958, f32, 0.1);            // light shy turn step

TITLE_DATA(0xC4860, u32[11],
           {0xC43AE, 0xC43D2, 0xC446D, 0xC442D, 0xC46C3, 0xC46FC, 0xC4791, 0xC450A, 0xC4557, 0xC45EF,
            0xC4661});  // light-shy character

// Which piece of the game's code each state of an action takes. Where states share pieces, a second table tells which.
TITLE_DATA(0x77644, u32[11],
           {0x75ECF, 0x76013, 0x76397, 0x76676, 0x7703E, 0x77168, 0x77195, 0x771C8, 0x77282, 0x7747D,
            0x76ACF});  // group
TITLE_DATA(0xAF1E4, u32[11],
           {0xAEBB4, 0xAEC17, 0xAECD7, 0xAED73, 0xAEE0B, 0xAEF9B, 0xAEFF0, 0xAF047, 0xAF0CD, 0xAEED3,
            0xAF0EF});  // group flee
TITLE_DATA(0xAF210, u8[176], {0, 1, 2, 3, 4, 5, 6, 7, 8, [9 ... 174] = 10, [175] = 9});
TITLE_DATA(0xAF7A0, u32[10],
           {0xAF311, 0xAF36F, 0xAF61E, 0xAF432, 0xAF467, 0xAF576, 0xAF5FC, 0xAF61E, 0xAF4C9,
            0xAF51E});  // waypoint follow
TITLE_DATA(0xB1A2C, u32[16],
           {0xB112C, 0xB1194, 0xB136B, 0xB15D2, 0xB16F9, 0xB12CC, 0xB1758, 0xB17D5, 0xB17E4, 0xB184B, 0xB197B, 0xB187F,
            0xB18FC, 0xB197B, 0xB197B, 0xB191C});  // dash patrol
TITLE_DATA(0xB2794, u32[11],
           {0xB1FC1, 0xB1BD5, 0xB1D58, 0xB2088, 0xB210A, 0xB23C7, 0xB245E, 0xB250C, 0xB23FF, 0xB2320,
            0xB25D1});  // bobbing chaser
TITLE_DATA(0xB27C0, u8[30], {0, 1, 2, 3, 4, 10, 10, 5, [8 ... 12] = 10, 6, 7, 8, [16 ... 28] = 10, [29] = 9});
TITLE_DATA(0xB325C, u32[12],
           {0xB288D, 0xB28F9, 0xB2A0F, 0xB312E, 0xB2E20, 0xB2B79, 0xB2C37, 0xB3108, 0xB3048, 0xB30DD,
            0xB2F91});  // wander flee
TITLE_DATA(0xB328C, u8[136], {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, [10 ... 134] = 11, [135] = 10});
TITLE_DATA(0xB426C, u32[19],
           {0xB3586, 0xB35E4, 0xB368D, 0xB3724, 0xB3759, 0xB377F, 0xB37D7, 0xB3BF1, 0xB3C39, 0xB3996, 0xB3A0A, 0xB3EC2,
            0xB3F42, 0xB3F98, 0xB404A, 0xB4186, 0xB3D12, 0xB3DC9, 0xB407B});  // hero follow
TITLE_DATA(0xB4A54, u32[11],
           {0xB4417, 0xB447A, 0xB4563, 0xB4620, 0xB46C9, 0xB474C, 0xB47C5, 0xB4803, 0xB489E, 0xB48F4,
            0xB497A});  // hero flee
TITLE_DATA(0xB5B94, u32[18],
           {0xB4C6B, 0xB4CBC, 0xB4DFF, 0xB4E76, 0xB4E9C, 0xB501D, 0xB521F, 0xB545B, 0xB5583, 0xB55BD, 0xB5843, 0xB58E0,
            0xB5969, 0xB56C3, 0xB574A, 0xB598A, 0xB4F5D, 0xB59EA});  // path guard
TITLE_DATA(0xB5BDC, u8[226],
           {0, 1, 2, 17, 3, 4, 5, 6, 7, 8, 9, 10, 17, 11, 12, 17, 17, 13, 14, 15, [20 ... 224] = 17, [225] = 16});
TITLE_DATA(0xB71D4, u32[21],
           {0xB5F0C, 0xB5FE8, 0xB6129, 0xB6556, 0xB65A2, 0xB61C5, 0xB6263, 0xB65C8, 0xB6648, 0xB6E8C, 0xB6F4E,
            0xB6978, 0xB69D6, 0xB6B10, 0xB6B5F, 0xB6C54, 0xB6FCA, 0xB705C, 0xB6E2D, 0xB68B3, 0xB707E});  // timed chase
TITLE_DATA(0xB7228, u8[156],
           {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 20, 18, [20 ... 154] = 20, [155] = 19});
TITLE_DATA(0xC8B5C, u32[24], {0xC7B23, 0xC7B7E, 0xC7C10, 0xC7EDC, 0xC7F28, 0xC7C6B, 0xC7D27, 0xC7F49,
                              0xC7FF0, 0xC81E3, 0xC8224, 0xC8A3F, 0xC8783, 0xC8ADE, 0xC87C1, 0xC8385,
                              0xC83D4, 0xC84EB, 0xC859C, 0xC8601, 0xC8982, 0xC8A14, 0xC888C, 0xC87D9});  // roam chase
TITLE_DATA(
    0xC8BBC, u8[76],
    {0,        1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 23, 14, [24 ... 74] = 23,
     [75] = 22});
