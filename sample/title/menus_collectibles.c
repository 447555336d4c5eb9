// What src/title/menus/collectibles reads.
#include "title/title_data.h"

/// Name of an item's picture; the game keeps more in it.
typedef struct {
    u32 item;
    const char* name;
    u32 unused[2];
} PictureEntry;

TITLE_DATA(0x3CDDC, u32[11],
           {0x3CD02, 0x3CD02, 0x3CC45, 0x3CC45, 0x3CB88, 0x3CB88, 0x3CACA, 0x3CACA, 0x3CA0D, 0x3CA0D,
            0x3C951});                                                                // rating entries
TITLE_DATA(0x3E984, u32[4], {0x3E830, 0x3E87A, 0x3E830, 0x3E8C0});                    // notice button entries
TITLE_DATA(0x410CC, u32[6], {0x41043, 0x41058, 0x41061, 0x4107A, 0x410A5, 0x410BA});  // script presentation entries
TITLE_DATA(0x45190, u32[5], {0x439DB, 0x43D02, 0x44022, 0x44342, 0x44662});           // progress page entries
TITLE_DATA(0x457F4, u32[9],
           {0x4574D, 0x4576B, 0x4577F, 0x45784, 0x45789, 0x4578E, 0x45793, 0x45798,
            0x4579D});                                                             // inventory confirm entries
TITLE_DATA(0x45818, u8[17], {8, 4, 3, 1, 2, 6, 5, 0, 0, 0, 0, 0, 0, 0, 0, 0, 7});  // inventory confirm cases
TITLE_DATA(0x37FB4, u32[7], {0x37CA0, 0x37CB0, 0x37CC0, 0x37CD0, 0x37CE0, 0x37CF0, 0x37D00});  // presentation kinds

TITLE_DATA(0x1FB144, char[], "menus\\back.wav");      // page sound name 2
TITLE_DATA(0x1FB184, char[], "menus\\move.wav");      // page sound name 1
TITLE_DATA(0x1FB528, f32, 572.0);                     // next arrow right
TITLE_DATA(0x1FB538, f32, 354.0);                     // previous arrow x
TITLE_DATA(0x1FB5C0, f32, 114.0);                     // thumbnail copy right
TITLE_DATA(0x1FCF70, char[], "notice 6");             // notice 6 key
TITLE_DATA(0x1FCF88, char[], "notice 5");             // notice 5 key
TITLE_DATA(0x1FCFA4, char[], "notice 4");             // notice 4 key
TITLE_DATA(0x1FCFC0, char[], "notice 3");             // notice 3 key
TITLE_DATA(0x1FCFE0, char[], "notice 2");             // notice 2 key
TITLE_DATA(0x1FD000, char[], "notice 1");             // notice 1 key
TITLE_DATA(0x2004A8, char[], "back");                 // page back animation name
TITLE_DATA(0x2004B4, char[], "forward");              // page forward animation name
TITLE_DATA(0x2004C0, f32, 0.0);                       // presentation page y
TITLE_DATA(0x2004C4, f32, 0.0);                       // presentation page x
TITLE_DATA(0x2004C8, char[], "page");                 // presentation page name
TITLE_DATA(0x2004D4, char[], "%s page.mdl");          // presentation page file format
TITLE_DATA(0x2004EC, char[], "%s.skl");               // presentation skeleton format
TITLE_DATA(0x200500, char[], "close");                // closing animation name
TITLE_DATA(0x200508, char[], "open");                 // opening animation name
TITLE_DATA(0x200510, char[], "inside");               // presentation inside name
TITLE_DATA(0x20051C, char[], "%s inside.mdl");        // presentation inside file format
TITLE_DATA(0x200534, f32, 0.0);                       // presentation cover y
TITLE_DATA(0x200538, f32, 0.0);                       // presentation cover x
TITLE_DATA(0x20053C, char[], "cover");                // presentation cover name
TITLE_DATA(0x200548, char[], "%s cover.mdl");         // presentation cover file format
TITLE_DATA(0x200560, char[], "used item 35.tga");     // used item 35 picture name
TITLE_DATA(0x20057C, char[], "used item 48.tga");     // used item 48 picture name
TITLE_DATA(0x20059C, char[], "card %d first line");   // first card line format
TITLE_DATA(0x2005B8, char[], "card %d second line");  // second card line format
TITLE_DATA(0x2005D4, f32, -184.0);                    // closed presentation distance
TITLE_DATA(0x2005D8, f32, -104.0);                    // open presentation distance
TITLE_DATA(0x2005DC, char[], "%s.tga");               // card picture format
TITLE_DATA(0x2005E8, char[], "about rank 8");         // rank 8 text key
TITLE_DATA(0x2005F8, char[], "about rank 7");         // rank 7 text key
TITLE_DATA(0x200608, char[], "about rank 6");         // rank 6 text key
TITLE_DATA(0x200618, char[], "about rank 5");         // rank 5 text key
TITLE_DATA(0x200628, char[], "about rank 4");         // rank 4 text key
TITLE_DATA(0x200638, char[], "about rank 3");         // rank 3 text key
TITLE_DATA(0x200648, char[], "about rank 2");         // rank 2 text key
TITLE_DATA(0x20065C, char[], "about rank 1");         // rank 1 text key
TITLE_DATA(0x200670, char[], "rank 8");               // rank 8 key
TITLE_DATA(0x20067C, char[], "rank 7");               // rank 7 key
TITLE_DATA(0x200688, char[], "rank 6");               // rank 6 key
TITLE_DATA(0x200694, char[], "rank 5");               // rank 5 key
TITLE_DATA(0x2006A0, char[], "rank 4");               // rank 4 key
TITLE_DATA(0x2006AC, char[], "rank 3");               // rank 3 key
TITLE_DATA(0x2006B8, char[], "rank 2");               // rank 2 key
TITLE_DATA(0x2006C4, char[], "rank 1");               // rank 1 key
TITLE_DATA(0x200FA4, f32, 60.0);                      // page hint y 3
TITLE_DATA(0x200FE8, f32, 48.0);                      // button label offset
TITLE_DATA(0x200FEC, char[], "trade");                // trade button key
TITLE_DATA(0x200FF8, char[], "leave_page");           // presentation caption key
TITLE_DATA(0x201008, char[], "leave_screen");         // screen caption key
TITLE_DATA(0x201020, char[], "light 2");              // direction light name
TITLE_DATA(0x20103C, char[], "book");                 // grid presentation model name
TITLE_DATA(0x20104C, char[], "book");                 // card presentation model name
TITLE_DATA(0x20105C, char[], "book");                 // marked presentation model name
TITLE_DATA(0x20106C, char[], "book");                 // item presentation model name
TITLE_DATA(0x20107C, char[], "book");                 // spell presentation model name
TITLE_DATA(0x201090, char[], "book");                 // plain presentation model name
TITLE_DATA(0x2010A0, char[], "leaf");                 // second presentation model name
TITLE_DATA(0x2010AC, char[], "show camera");          // presentation camera name
TITLE_DATA(0x2010C0, char[], "keep_card");            // trade accept key
TITLE_DATA(0x2010D0, char[], "trade_question");       // trade question key
TITLE_DATA(0x2010E4, char[], "trade_prompt");         // trade prompt key
TITLE_DATA(0x2010F4, char[], "%s: %d");               // card copies format
TITLE_DATA(0x201100, char[], "copies");               // card copies key
TITLE_DATA(0x201110, char[], "%d/101");               // owned cards format
TITLE_DATA(0x201118, f32, 540.0);                     // next arrow left
TITLE_DATA(0x201124, char[], "page");                 // page key
TITLE_DATA(0x201138, char[], "card_album");           // album heading key
TITLE_DATA(0x201154, char[], "marked heading");       // marked heading key
TITLE_DATA(0x201170, char[], "item detail right");    // item detail right key
TITLE_DATA(0x20119C, char[], "item detail left");     // item detail left key
TITLE_DATA(0x2011C8, char[], "item detail heading");  // item detail heading key
TITLE_DATA(0x2011E4, char[], "grid heading");         // grid heading key
TITLE_DATA(0x2011FC, char[], "discoveries");          // tracked entries heading key
TITLE_DATA(0x20120C, char[], "read");                 // read hint key
TITLE_DATA(0x201240, char[], "held_items");           // held items heading key
TITLE_DATA(0x201250, char[], "look_at");              // open hint key
TITLE_DATA(0x201260, char[], "item %d");              // unnamed item format
TITLE_DATA(0x201268, char[], "assign");               // assign hint key
TITLE_DATA(0x201274, f32, 212.0);                     // held item count x
TITLE_DATA(0x201288, char[], "inventory");            // inventory heading key
TITLE_DATA(0x2012B4, char[], "map");                  // map heading key
TITLE_DATA(0x2012C8, char[], "%d%s");                 // challenge count format
TITLE_DATA(0x2012D0, char[], "x");                    // challenge count ending
TITLE_DATA(0x2012D4, char[], "set_out");              // task event hint key
TITLE_DATA(0x2012DC, char[], "set_out");              // task event other hint key
TITLE_DATA(0x2012EC, f32, 20.0);                      // task icon rise
TITLE_DATA(0x2012F0, char[], "tasks");                // tasks heading key
TITLE_DATA(0x20142C, char[], "records");              // progress book heading key
TITLE_DATA(0x201578, char[], "entry 1");              // first inventory name key
TITLE_DATA(0x201594, char[], "entry1.tex");           // first inventory picture name
TITLE_DATA(0x2015B8, char[], "menus\\back.wav");      // page sound name 6
TITLE_DATA(0x2015E0, char[], "menus\\confirm.wav");   // page sound name 5
TITLE_DATA(0x201604, char[], "menus\\confirm.wav");   // page sound name 4
TITLE_DATA(0x201624, char[], "menus\\move.wav");      // page sound name 3
TITLE_DATA(0x20164C, char[], "hud\\pad.tga");         // icon picture name 6
TITLE_DATA(0x201668, char[], "hud\\chest.tga");       // icon picture name 5
TITLE_DATA(0x201680, char[], "hud\\emblem.tga");      // icon picture name 3
TITLE_DATA(0x2016A4, char[], "hud\\done.tga");        // icon picture name 2
TITLE_DATA(0x2016C0, char[], "hud\\task.tga");        // icon picture name 1
TITLE_DATA(0x2016D8, char[], "hud\\corner.tga");      // corner panel name
TITLE_DATA(0x2016F0, char[], "hud\\cursor.tga");      // cursor frame name
TITLE_DATA(0x201708, char[], "hud\\slot.tga");        // slot frame name
TITLE_DATA(0x201720, char[], "hud\\slot.tga");        // first slot picture name
TITLE_DATA(0x20174C, char[], "ui\\barred.tga");       // dimmed flight name
TITLE_DATA(0x201764, char[], "card back.tga");        // fourth album picture name
TITLE_DATA(0x201778, char[], "small card.tga");       // owned card thumbnail name
TITLE_DATA(0x20178C, char[], "card gap.tga");         // missing card thumbnail name
TITLE_DATA(0x20179C, char[], "card back.tga");        // unknown card picture name
TITLE_DATA(0x2017BC, char[], "marker.tga");           // map marker name
TITLE_DATA(0x2017EC, char[], "best_score");           // best score key
TITLE_DATA(0x2017F8, char[], "flight challenge");     // best score record key
TITLE_DATA(0x201818, char[], "the");                  // best score title key
TITLE_DATA(0x201824, char[], "flight");               // best score second title key
TITLE_DATA(0x201830, char[], "fire challenge");       // fire record key
TITLE_DATA(0x201844, char[], "cutting challenge");    // cutting record key
TITLE_DATA(0x201860, char[], "bounce challenge");     // bounce record key
TITLE_DATA(0x20187C, f32, 323.0);                     // rating box left
TITLE_DATA(0x201880, f32, 353.0);                     // rating box right
TITLE_DATA(0x201884, char[], "rating");               // rating heading key
TITLE_DATA(0x201890, char[], "light challenge");      // light record key
TITLE_DATA(0x2018A0, f32, 0.2);                       // map hero scale z
TITLE_DATA(0x2018A4, f32, 10.0);                      // map hero origin z
TITLE_DATA(0x2018A8, f32, 0.1);                       // map hero scale x
TITLE_DATA(0x2018AC, f32, 0.0);                       // map hero origin x
TITLE_DATA(0x2018B0, f32, 576.0);                     // right arrow left
TITLE_DATA(0x2018B4, f32, 608.0);                     // right arrow right
TITLE_DATA(0x211940, u32[6], {0, 1, 0, 1, 0, 1});     // grid entry names
TITLE_DATA(0x211D08, PictureEntry[8],
           {{.item = 1, .name = "ui\\knock.tga"},
            {.item = 2, .name = "ui\\light.tga"},
            {.item = 12, .name = "ui\\unlock.tga"},
            {.item = 8, .name = "ui\\bounce.tga"},
            {.item = 5, .name = "ui\\cut.tga"},
            {.item = 10, .name = "ui\\fire.tga"},
            {.item = 32, .name = "ui\\fly.tga"}});                          // item pictures
TITLE_DATA(0x2119C8, const char* [3], { "map.tga" });                       // map pictures: one, and the end
TITLE_DATA(0x211B20, const char* [7], { 0, [1 ... 6] = "card back.tga" });  // finished entry picture names
TITLE_DATA(0x211B3C, const char* [7], { 0, [1 ... 6] = "card back.tga" });  // tracked entry picture names
TITLE_DATA(0x211B58, const char* [101], { [0 ... 100] = "hud\\card" });     // card picture names
TITLE_DATA(0x211CEC, u32[6], {1, 2, 12, 8, 5, 10});                         // spell book spells
TITLE_DATA(0x211DF8, s32[64],
           {0,  1,  2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21,
            22, 23, 24, 25, 26, 27, 28, 29, 30, 31, 32, 33, 34, 35, 36, 37, 38, 39, 40, 41, -1, -1,
            -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1});  // task book tasks
TITLE_DATA(0x3308E4, f32[3], {-2036, 2618, -1818});  // where the harbour lies on its map: left, right, offset z
