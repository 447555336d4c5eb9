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
TITLE_DATA(0x1FAE7C, char[], "_launch");               // launch place suffix
TITLE_DATA(0x2008A4, char[], "slope 1");               // sloping room 1 name
TITLE_DATA(0x200FBC, f32, 14.0);                       // prize weight 1
TITLE_DATA(0x200FC8, char[], "fill 21");               // item 21 fill property
TITLE_DATA(0x200FD8, char[], "fill 26");               // item 26 fill property
TITLE_DATA(0x2048EC, char[], "hero\\");                // animation folder
TITLE_DATA(0x204A84, char[], "stride");                // run stride property
TITLE_DATA(0x204CEC, char[], "card");                  // card property
TITLE_DATA(0x205444, f32, -500.0);                     // launched flight low height
TITLE_DATA(0x205598, char[], "eye");                   // peek node name
TITLE_DATA(0x205754, char[], "crate");                 // plain object type
TITLE_DATA(0x205764, char[], "creature");              // socket object type
TITLE_DATA(0x205828, char[], "notice 7");              // notice key 7
TITLE_DATA(0x205840, char[], "notice 6");              // notice key 6
TITLE_DATA(0x205858, char[], "notice 5");              // notice key 5
TITLE_DATA(0x205870, char[], "notice 4");              // notice key 4
TITLE_DATA(0x205888, char[], "notice 3");              // notice key 3
TITLE_DATA(0x2058A0, char[], "notice 2");              // notice key 2
TITLE_DATA(0x2058B8, char[], "notice 1");              // notice key 1
TITLE_DATA(0x2058D0, f32, 0.35);                       // greatest swing
TITLE_DATA(0x2058D4, f32, -0.35);                      // least swing
TITLE_DATA(0x2058DC, char[], "distance");              // reward distance property
TITLE_DATA(0x2058E8, char[], "first");                 // item 33 object type
TITLE_DATA(0x2058F4, char[], "vessel");                // reward item frame name
TITLE_DATA(0x205900, f32, 0.25);                       // push space offset
TITLE_DATA(0x205904, f32, -0.7);                       // wall facing limit
TITLE_DATA(0x205908, f32, 0.85);                       // landing height share
TITLE_DATA(0x20590C, char[], "railing");               // slippery wall name
TITLE_DATA(0x205928, f32, 22500.0);                    // action object reach squared
TITLE_DATA(0x20592C, char[], "no carrying");           // carry volume name
TITLE_DATA(0x205948, char[], "prize");                 // prize property
TITLE_DATA(0x205950, f32, 2500.0);                     // card reach squared
TITLE_DATA(0x205954, char[], "_cover");                // prize cover suffix
TITLE_DATA(0x20595C, char[], "card 2");                // card second model name
TITLE_DATA(0x20596C, char[], "card 1");                // card first model name
TITLE_DATA(0x205978, char[], "give");                  // prize script name
TITLE_DATA(0x205990, char[], "take item");             // receive model name
TITLE_DATA(0x20599C, char[], "offset");                // prize offset property
TITLE_DATA(0x2059A8, char[], "prize 10");              // prize 10 name
TITLE_DATA(0x2059B8, char[], "prize 9");               // prize 9 name
TITLE_DATA(0x2059CC, char[], "prize 8");               // prize 8 name
TITLE_DATA(0x2059D8, char[], "prize 7");               // prize 7 name
TITLE_DATA(0x2059F0, char[], "prize 5");               // prize 5 name
TITLE_DATA(0x2059FC, char[], "prize 4");               // prize 4 name
TITLE_DATA(0x205A04, char[], "prize 3");               // prize 3 name
TITLE_DATA(0x205A14, char[], "prize 2");               // prize 2 name
TITLE_DATA(0x205A20, char[], "prize 1");               // prize 1 name
TITLE_DATA(0x205A2C, char[], "prize 0");               // prize 0 name
TITLE_DATA(0x205A3C, char[], "sure prize");            // sure prize property
TITLE_DATA(0x205A50, char[], "count");                 // sure prize count property
TITLE_DATA(0x205A5C, char[], "prize card");            // card prize name
TITLE_DATA(0x205A78, char[], "search 4");              // search model 4 name
TITLE_DATA(0x205A8C, char[], "search 3");              // search model 3 name
TITLE_DATA(0x205A9C, char[], "search 2");              // search model 2 name
TITLE_DATA(0x205AAC, char[], "search 1");              // search model 1 name
TITLE_DATA(0x205AB8, char[], "reach");                 // side reach property
TITLE_DATA(0x205AC4, char[], "gives");                 // held object property
TITLE_DATA(0x205ACC, char[], "taken");                 // taken property
TITLE_DATA(0x205AD8, char[], "variant");               // held variant property
TITLE_DATA(0x205AE4, char[], "second held object 2");  // held second model name
TITLE_DATA(0x205AFC, char[], "first held object");     // held first model name
TITLE_DATA(0x205B10, char[], "second");                // item 34 object type
TITLE_DATA(0x205B1C, char[], "pushable");              // pushable property
TITLE_DATA(0x205B28, char[], "direction");             // launch direction property
TITLE_DATA(0x205B34, char[], "force");                 // launch strength property
TITLE_DATA(0x205B3C, f32, 0.0);                        // no jump height
TITLE_DATA(0x205B44, f32, 1000.0);                     // no jump z
TITLE_DATA(0x205B48, f32, 1000.0);                     // no jump x
TITLE_DATA(0x205B54, f32, 0.7853982);                  // turned body angle
TITLE_DATA(0x205B60, char[], "narrow room");           // short throw room name
TITLE_DATA(0x205B70, char[], "hero%s.anm");            // cast animation format
TITLE_DATA(0x205B7C, char[], "cast after");            // cast animation 3 name
TITLE_DATA(0x205B8C, char[], "cast aim");              // cast animation 2 name
TITLE_DATA(0x205BA0, char[], "cast");                  // cast animation 1 name
TITLE_DATA(0x205BA8, char[], "barrier 3");             // barrier 3 volume name
TITLE_DATA(0x205BC0, char[], "barrier 2");             // barrier 2 volume name
TITLE_DATA(0x205BD8, char[], "barrier 1");             // barrier 1 volume name
TITLE_DATA(0x205BF0, char[], "smooth");                // no hanging room name
TITLE_DATA(0x205BFC, char[], "lava");                  // deadly ground name
TITLE_DATA(0x205C08, char[], "gait 3 from");           // gait 3 property
TITLE_DATA(0x205C1C, char[], "gait 2 from");           // gait 2 property
TITLE_DATA(0x205C30, char[], "fall damage");           // landing damage property
TITLE_DATA(0x205C40, char[], "hit damage");            // effect damage property
TITLE_DATA(0x205C50, char[], "swing 4");               // swing node 4 name
TITLE_DATA(0x205C5C, char[], "swing 3");               // swing node 3 name
TITLE_DATA(0x205C68, char[], "swing 2");               // swing node 2 name
TITLE_DATA(0x205C74, char[], "swing 1");               // swing node 1 name
TITLE_DATA(0x205C80, char[], "safe fall");             // safe fall property
TITLE_DATA(0x205C8C, char[], "slope");                 // steepest slope property
TITLE_DATA(0x205C98, char[], "cast spell");            // cast spell property
TITLE_DATA(0x205CA8, char[], "may charge");            // charge gate property
TITLE_DATA(0x205CBC, char[], "shock 2");               // second shock effect name
TITLE_DATA(0x205CC8, char[], "shock effect");          // shock effect name
TITLE_DATA(0x205D00, char[], "hero room 3");           // hero room 3 name
TITLE_DATA(0x205D38, char[], "charge effect");         // charge effect name
TITLE_DATA(0x205D4C, char[], "thrown");                // thrown suffix
TITLE_DATA(0x205D58, char[], "stride 1");              // gait 1 stride property
TITLE_DATA(0x205D64, char[], "pace 2");                // gait 2 stride property
TITLE_DATA(0x205D6C, char[], "aim 3");                 // stance 3 stride property
TITLE_DATA(0x205D74, char[], "aim stride 2");          // stance 2 stride property
TITLE_DATA(0x205D8C, char[], "aim stride 1");          // stance 1 stride property
TITLE_DATA(0x205E08, char[], "belt");                  // standing node name
TITLE_DATA(0x205E10, char[], "second hand");           // second hand name
TITLE_DATA(0x205E30, char[], "touch frame");           // mount touch property
TITLE_DATA(0x205E44, char[], "ledge distance 2");      // mount distance 2 property
TITLE_DATA(0x205E58, char[], "ledge distance 1");      // mount distance 1 property
TITLE_DATA(0x205E6C, char[], "stop frame 3");          // stop frame 3 property
TITLE_DATA(0x205E7C, char[], "stop frame 2");          // stop frame 2 property
TITLE_DATA(0x205E8C, char[], "stop frame 1");          // stop frame 1 property
TITLE_DATA(0x205EB4, char[], "grip");                  // grip node name
TITLE_DATA(0x205EBC, char[], "has barrier");           // barrier property
TITLE_DATA(0x205ECC, char[], "socket sound");          // socket sound suffix
TITLE_DATA(0x205EDC, f32, 100.0);                      // course top drop
TITLE_DATA(0x205EE0, f32, 2500.0);                     // course side reach squared
TITLE_DATA(0x205F40, char[], "first challenge");       // first challenge key
TITLE_DATA(0x205F58, char[], "challenge");             // challenge item name
TITLE_DATA(0x205F68, char[], "prize card pack");       // card pack prize name
TITLE_DATA(0x205F88, char[], "card pack");             // card pack name
TITLE_DATA(0x205FA0, char[], "single card");           // card name
TITLE_DATA(0x205FB0, char[], "prize 30");              // item 30 prize name
TITLE_DATA(0x205FD0, char[], "item 30 b");             // item 30 second name
TITLE_DATA(0x205FE8, char[], "item 30");               // item 30 name
TITLE_DATA(0x205FFC, char[], "prize 31");              // item 31 prize name
TITLE_DATA(0x206014, char[], "item 31");               // item 31 name
TITLE_DATA(0x206024, char[], "prize 19");              // item 19 prize name
TITLE_DATA(0x206044, char[], "item 19");               // item 19 name
TITLE_DATA(0x206058, char[], "prize 18");              // item 18 prize name
TITLE_DATA(0x206078, char[], "item 18");               // item 18 name
TITLE_DATA(0x2060A4, f32, 0.01);                       // wall turn limit
TITLE_DATA(0x2060B8, char[], "prize 20");              // item 20 prize name
TITLE_DATA(0x2060D0, char[], "prize 16");              // item 16 prize name
TITLE_DATA(0x2060E8, char[], "prize 17 d");            // item 17 prize 4 name
TITLE_DATA(0x206104, char[], "prize 17 c");            // item 17 prize 3 name
TITLE_DATA(0x206120, char[], "prize 17 b");            // item 17 prize 2 name
TITLE_DATA(0x206138, char[], "prize 17 a");            // item 17 prize 1 name
TITLE_DATA(0x206160, char[], "too few");               // too few beans script
TITLE_DATA(0x206170, char[], "paid");                  // beans paid script
TITLE_DATA(0x20617C, char[], "flight 1");              // first flight music name
TITLE_DATA(0x206198, char[], "flight 2");              // flight music name
TITLE_DATA(0x2061B4, f32, -0.02);                      // health drain
TITLE_DATA(0x2061B8, char[], "ride");                  // level 9 ride script
TITLE_DATA(0x2061E8, char[], "shop");                  // bean room name
TITLE_DATA(0x2061F4, f32, 1.0);                        // sloping room angle
TITLE_DATA(0x2061FC, char[], "steep room 2");          // steep room 2 name
TITLE_DATA(0x206220, char[], "steep1");                // steep room 1 name
TITLE_DATA(0x206228, f32, 0.8);                        // usual room angle
TITLE_DATA(0x20622C, char[], "attic");                 // few models room name
TITLE_DATA(0x206234, char[], "frame");                 // edge guard room name
TITLE_DATA(0x206248, char[], "ramp");                  // special slide room name
TITLE_DATA(0x206254, char[], "%s_f");                  // first frame format
TITLE_DATA(0x20625C, f32, 10000.0);                    // follower near distance squared
TITLE_DATA(0x206260, f32, -1.5);                       // follower bounce
TITLE_DATA(0x206264, f32, -1500.0);                    // follower fall limit
TITLE_DATA(0x206278, f32, 0.7);                        // ledge normal limit
TITLE_DATA(0x206290, f32, -900.0);                     // ledge catch speed
TITLE_DATA(0x206294, f32, -1500.0);                    // launched flight fall limit
TITLE_DATA(0x2062A4, char[], "hand part");             // hidden hand part name
TITLE_DATA(0x2062B4, char[], "lift variant");          // lift variant property
TITLE_DATA(0x2062C4, char[], "kind 5 e");              // lift kind 5 name 5
TITLE_DATA(0x2062DC, char[], "kind 5 d");              // lift kind 5 name 4
TITLE_DATA(0x2062EC, char[], "kind 5 c");              // lift kind 5 name 3
TITLE_DATA(0x2062FC, char[], "kind 5 b");              // lift kind 5 name 2
TITLE_DATA(0x20630C, char[], "kind 5 a");              // lift kind 5 name 1
TITLE_DATA(0x206320, char[], "kind 2");                // lift kind 2 name
TITLE_DATA(0x206334, char[], "kind 4");                // lift kind 4 name
TITLE_DATA(0x206348, char[], "kind 3 b");              // lift kind 3 name 2
TITLE_DATA(0x206358, char[], "kind 3 a");              // lift kind 3 name 1
TITLE_DATA(0x206368, char[], "kind 6");                // lift kind 6 name
TITLE_DATA(0x206378, char[], "scrape");                // push sound suffix
TITLE_DATA(0x206388, f32, 0.5);                        // launch direction z
TITLE_DATA(0x20638C, f32, 0.5);                        // launch direction x
TITLE_DATA(0x206390, char[], "safe place");            // safe place name
TITLE_DATA(0x2063A4, char[], "pit");                   // danger place name
TITLE_DATA(0x2063AC, char[], "fall sound 2");          // knock down sound 2 name
TITLE_DATA(0x2063BC, char[], "fall sound 1");          // knock down sound 1 name
TITLE_DATA(0x2063CC, char[], "music room");            // kept music room name
TITLE_DATA(0x2063D8, f32, 20.0);                       // thrown rest speed
TITLE_DATA(0x207758, char[], "carried 8");             // carried effect 8 suffix
TITLE_DATA(0x207764, char[], "carried 7");             // carried effect 7 suffix
TITLE_DATA(0x207774, char[], "carried 6");             // carried effect 6 suffix
TITLE_DATA(0x207784, char[], "carried 5");             // carried effect 5 suffix
TITLE_DATA(0x207790, char[], "carried 4");             // carried effect 4 suffix
TITLE_DATA(0x2077A0, char[], "carried 2");             // carried effect 2 suffix
TITLE_DATA(0x2077AC, char[], "carried 1");             // carried effect 1 suffix
TITLE_DATA(0x20E938, f32, 0.05);                       // hero health rate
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
            [97 ... 98] = ALWAYS("carry"),
            [99] = ALWAYS("carry stand"),
            [100] = ALWAYS("carry stroll"),
            [101] = ALWAYS("carry walk"),
            [102] = ALWAYS("carry run"),
            [113] = ALWAYS("take"),
            [123 ... 136] = ALWAYS("cast")});
