// What src/title/hud reads.
#include "title/title_data.h"

TITLE_DATA(0x1FA78C, char[], "bean 17");              // bean 17 name
TITLE_DATA(0x1FA7A0, char[], "bean 16");              // bean 16 name
TITLE_DATA(0x1FA7B4, char[], "bean 15");              // bean 15 name
TITLE_DATA(0x1FA7C8, char[], "bean 14");              // bean 14 name
TITLE_DATA(0x1FA7DC, char[], "bean 13");              // bean 13 name
TITLE_DATA(0x1FA7F0, char[], "bean 12");              // bean 12 name
TITLE_DATA(0x1FA804, char[], "bean 11");              // bean 11 name
TITLE_DATA(0x1FA818, char[], "bean 10");              // bean 10 name
TITLE_DATA(0x1FA82C, char[], "bean 9");               // bean 9 name
TITLE_DATA(0x1FA840, char[], "bean 8");               // bean 8 name
TITLE_DATA(0x1FA854, char[], "bean 7");               // bean 7 name
TITLE_DATA(0x1FA868, char[], "bean 6");               // bean 6 name
TITLE_DATA(0x1FA87C, char[], "bean 5");               // bean 5 name
TITLE_DATA(0x1FA890, char[], "bean 4");               // bean 4 name
TITLE_DATA(0x1FA8A4, char[], "bean 3");               // bean 3 name
TITLE_DATA(0x1FA8B8, char[], "bean 2");               // bean 2 name
TITLE_DATA(0x1FA8CC, char[], "bean 1");               // bean 1 name
TITLE_DATA(0x1FA8E0, char[], "hud\\");                // hud picture folder
TITLE_DATA(0x1FA8EC, char[], "bean caption 17");      // bean 17 caption key
TITLE_DATA(0x1FA8FC, char[], "bean caption 16");      // bean 16 caption key
TITLE_DATA(0x1FA90C, char[], "bean caption 15");      // bean 15 caption key
TITLE_DATA(0x1FA91C, char[], "bean caption 14");      // bean 14 caption key
TITLE_DATA(0x1FA92C, char[], "bean caption 13");      // bean 13 caption key
TITLE_DATA(0x1FA93C, char[], "bean caption 12");      // bean 12 caption key
TITLE_DATA(0x1FA94C, char[], "bean caption 11");      // bean 11 caption key
TITLE_DATA(0x1FA95C, char[], "bean caption 10");      // bean 10 caption key
TITLE_DATA(0x1FA96C, char[], "bean caption 9");       // bean 9 caption key
TITLE_DATA(0x1FA97C, char[], "bean caption 8");       // bean 8 caption key
TITLE_DATA(0x1FA98C, char[], "bean caption 7");       // bean 7 caption key
TITLE_DATA(0x1FA99C, char[], "bean caption 6");       // bean 6 caption key
TITLE_DATA(0x1FA9AC, char[], "bean caption 5");       // bean 5 caption key
TITLE_DATA(0x1FA9BC, char[], "bean caption 4");       // bean 4 caption key
TITLE_DATA(0x1FA9CC, char[], "bean caption 3");       // bean 3 caption key
TITLE_DATA(0x1FA9DC, char[], "bean caption 2");       // bean 2 caption key
TITLE_DATA(0x1FA9EC, char[], "bean caption 1");       // bean 1 caption key
TITLE_DATA(0x1FAA00, f32, 0.84);                      // count colour green
TITLE_DATA(0x1FAA04, f32, 0.32);                      // count colour blue
TITLE_DATA(0x1FAA08, char[], "%d");                   // number format
TITLE_DATA(0x1FAAE0, char[], "inner panel.tga");      // timed icon inner panel name
TITLE_DATA(0x1FAAF4, char[], "wide panel.tga");       // timed icon wide panel name
TITLE_DATA(0x1FAB04, char[], "bar.tga");              // timed icon bar name
TITLE_DATA(0x1FAB20, f32, 304.0);                     // timed icon bar left
TITLE_DATA(0x1FADAC, char[], "cast");                 // needed cast property
TITLE_DATA(0x1FADB8, char[], "target 2.3");           // focus node 2 object 3
TITLE_DATA(0x1FAE58, char[], "scenery 105");          // never focused object name
TITLE_DATA(0x1FAF40, char[], "hud\\run counts.tga");  // run counter picture name
TITLE_DATA(0x1FAFE0, char[], "runner3.tga");          // chase bar picture 4 name
TITLE_DATA(0x1FAFF4, char[], "runner2.tga");          // chase bar picture 3 name
TITLE_DATA(0x1FB000, char[], "runner1.tga");          // chase bar picture 2 name
TITLE_DATA(0x1FB010, char[], "track.tga");            // chase bar picture 1 name
TITLE_DATA(0x1FB4BC, char[], "continue");             // continue hint key
TITLE_DATA(0x1FB55C, f32, 640.0);                     // screen width
TITLE_DATA(0x1FB560, char[], "%s");                   // text format
TITLE_DATA(0x1FBC6C, char[], "archives\\menus.arc");  // frontend archive name
TITLE_DATA(0x1FC220, char[], "quest 33 3");           // quest text 33 key 3
TITLE_DATA(0x1FC240, char[], "quest 33 2");           // quest text 33 key 2
TITLE_DATA(0x1FC260, char[], "quest 33 1");           // quest text 33 key 1
TITLE_DATA(0x1FC280, char[], "quest 32 3");           // quest text 32 key 3
TITLE_DATA(0x1FC2A0, char[], "quest 32 2");           // quest text 32 key 2
TITLE_DATA(0x1FC2C0, char[], "quest 32 1");           // quest text 32 key 1
TITLE_DATA(0x1FC2E0, char[], "%s %s %s");             // quest text 31 format
TITLE_DATA(0x1FC2EC, char[], "quest 31 a");           // quest text 31 first key
TITLE_DATA(0x1FC308, char[], "quest 31 b");           // quest text 31 second key
TITLE_DATA(0x1FC324, char[], "quest 31 c");           // quest text 31 third key
TITLE_DATA(0x1FC340, char[], "quest 30");             // quest text 30 key
TITLE_DATA(0x1FC350, char[], "quest 29");             // quest text 29 key
TITLE_DATA(0x1FC364, char[], "quest 28");             // quest text 28 key
TITLE_DATA(0x1FC378, char[], "quest 27 3");           // quest text 27 key 3
TITLE_DATA(0x1FC390, char[], "quest 27 2");           // quest text 27 key 2
TITLE_DATA(0x1FC3A8, char[], "quest 27 1");           // quest text 27 key 1
TITLE_DATA(0x1FC3C0, char[], "quest_26");             // quest text 26 key
TITLE_DATA(0x1FC3D8, char[], "quest_25");             // quest text 25 key
TITLE_DATA(0x1FC3EC, char[], "quest 23 3");           // quest text 23 key 3
TITLE_DATA(0x1FC400, char[], "quest 23 2");           // quest text 23 key 2
TITLE_DATA(0x1FC414, char[], "quest 23 1");           // quest text 23 key 1
TITLE_DATA(0x1FC428, char[], "quest 22 3");           // quest text 22 key 3
TITLE_DATA(0x1FC43C, char[], "quest 22 2");           // quest text 22 key 2
TITLE_DATA(0x1FC450, char[], "quest 22 1");           // quest text 22 key 1
TITLE_DATA(0x1FC464, char[], "quest 24");             // quest text 24 key
TITLE_DATA(0x1FC478, char[], "quest 21");             // quest text 21 key
TITLE_DATA(0x1FC490, char[], "quest 20");             // quest text 20 key
TITLE_DATA(0x1FC4A4, char[], "quest 19");             // quest text 19 key
TITLE_DATA(0x1FC4B8, char[], "quest 18 3");           // quest text 18 key 3
TITLE_DATA(0x1FC4D0, char[], "quest 18 2");           // quest text 18 key 2
TITLE_DATA(0x1FC4E8, char[], "quest 18 1");           // quest text 18 key 1
TITLE_DATA(0x1FC500, char[], "quest 37");             // quest text 37 key
TITLE_DATA(0x1FC518, char[], "quest 17");             // quest text 17 key
TITLE_DATA(0x1FC528, char[], "quest 16");             // quest text 16 key
TITLE_DATA(0x1FC544, char[], "quest 15");             // quest text 15 key
TITLE_DATA(0x1FC55C, char[], "quest 14");             // quest text 14 key
TITLE_DATA(0x1FC56C, char[], "quest 13");             // quest text 13 key
TITLE_DATA(0x1FC580, char[], "quest 12");             // quest text 12 key
TITLE_DATA(0x1FC594, char[], "quest 11");             // quest text 11 key
TITLE_DATA(0x1FC5AC, char[], "quest 10");             // quest text 10 key
TITLE_DATA(0x1FC5C4, char[], "quest 9");              // quest text 9 key
TITLE_DATA(0x1FC5D4, char[], "quest 8");              // quest text 8 key
TITLE_DATA(0x1FC5F0, char[], "quest 7");              // quest text 7 key
TITLE_DATA(0x1FC608, char[], "quest 6");              // quest text 6 key
TITLE_DATA(0x1FC61C, char[], "quest_5");              // quest text 5 key
TITLE_DATA(0x1FC630, char[], "quest 4");              // quest text 4 key
TITLE_DATA(0x1FC648, char[], "quest 3");              // quest text 3 key
TITLE_DATA(0x1FC660, char[], "quest 2");              // quest text 2 key
TITLE_DATA(0x1FC674, char[], "quest 1");              // quest text 1 key
TITLE_DATA(0x1FC684, char[], "quest 0");              // quest text 0 key
TITLE_DATA(0x1FC6BC, char[], "quest_notice");         // quest notice title key
TITLE_DATA(0x1FC6DC, char[], "hud\\strip.tga");       // counter strip picture name
TITLE_DATA(0x1FC6FC, char[], "hud\\item9.tga");       // inventory picture 9 name
TITLE_DATA(0x1FC720, char[], "hud\\item8.tga");       // inventory picture 8 name
TITLE_DATA(0x1FC744, char[], "hud\\item7.tga");       // inventory picture 7 name
TITLE_DATA(0x1FC768, char[], "hud\\item6.tga");       // inventory picture 6 name
TITLE_DATA(0x1FC78C, char[], "hud\\item5.tga");       // inventory picture 5 name
TITLE_DATA(0x1FC7B0, char[], "hud\\item4.tga");       // inventory picture 4 name
TITLE_DATA(0x1FC7D4, char[], "hud\\item3.tga");       // inventory picture 3 name
TITLE_DATA(0x1FC7F8, char[], "hud\\item2.tga");       // inventory picture 2 name
TITLE_DATA(0x1FC81C, char[], "hud\\item1.tga");       // inventory picture 1 name
TITLE_DATA(0x1FC840, char[], "hud\\item0.tga");       // inventory picture 0 name
TITLE_DATA(0x1FD034, char[], "notice.tga");           // notice picture name
TITLE_DATA(0x1FD044, char[], "notice");               // notice heading key
TITLE_DATA(0x1FD054, f32, 4.0);                       // spell button inset x
TITLE_DATA(0x200F8C, f32, 36.0);                      // spell button inset bottom
TITLE_DATA(0x200FA8, f32, 158.0);                     // health bar offset 3
TITLE_DATA(0x2037E4, char[], "talk2");                // caption script 2 name
TITLE_DATA(0x2037EC, char[], "talk1");                // caption script 1 name
TITLE_DATA(0x207D70, char[], "roll%d");               // roll key format 3
TITLE_DATA(0x207D84, char[], "roll0%d");              // roll key format 2
TITLE_DATA(0x207D9C, char[], "roll00%d");             // roll key format 1
TITLE_DATA(0x207DC0, f32, 420.0);                     // roll bottom band
TITLE_DATA(0x207DC4, f32, 500.0);                     // roll line limit
TITLE_DATA(0x208B2C, char[], "level 19 object");      // level 19 focus object name
TITLE_DATA(0x20B000, char[], "panel");                // overlay panel text
TITLE_DATA(0x20B014, f32, 620.0);                     // overlay panel right
TITLE_DATA(0x20B018, f32, 450.0);                     // overlay panel bottom
TITLE_DATA(0x20C16C, f32, -64.0);                     // focus marker low corner
TITLE_DATA(0x20E598, f32, 0.05);                      // action caption fade step
TITLE_DATA(0x20E59C, char[], "ui\\barred.tga");       // no flight picture name
TITLE_DATA(0x20E5B4, char[], "extra.tga");            // action hud extra picture name
TITLE_DATA(0x20E5D0, char[], "frame5.tga");           // button frame 5 name
TITLE_DATA(0x20E5E8, char[], "frame4.tga");           // button frame 4 name
TITLE_DATA(0x20E600, char[], "frame3.tga");           // button frame 3 name
TITLE_DATA(0x20E618, char[], "frame2.tga");           // button frame 2 name
TITLE_DATA(0x20E630, char[], "frame1.tga");           // button frame 1 name
TITLE_DATA(0x20E648, char[], "every");                // action 45 picture name
TITLE_DATA(0x20E658, char[], "act36");                // action 36 picture name
TITLE_DATA(0x20E668, char[], "act35");                // action 35 picture name
TITLE_DATA(0x20E678, char[], "act34");                // action 34 picture name
TITLE_DATA(0x20E680, char[], "fly");                  // flight picture name
TITLE_DATA(0x20E68C, char[], "unlock");               // unlock spell picture name
TITLE_DATA(0x20E698, char[], "bounce");               // bounce spell picture name
TITLE_DATA(0x20E6A4, char[], "act6");                 // action 6 picture name
TITLE_DATA(0x20E730, char[], "panel3.tga");           // action hud panel 3 name
TITLE_DATA(0x20E748, char[], "panel2.tga");           // action hud panel 2 name
TITLE_DATA(0x20E75C, char[], "panel1.tga");           // action hud panel 1 name
TITLE_DATA(0x20E93C, f32, 112.0);                     // health bar height
TITLE_DATA(0x20E940, char[], "_grow");                // health growth suffix
TITLE_DATA(0x20E950, char[], "fill.tga");             // health fill picture name
TITLE_DATA(0x20E964, char[], "frame.tga");            // health frame picture name
TITLE_DATA(0x20E978, char[], "focus.tga");            // focus marker picture name
TITLE_DATA(0x20E98C, f32, 1000000.0);                 // focus range 1
TITLE_DATA(0x20E990, f32, 640000.0);                  // focus range 2
TITLE_DATA(0x20E994, f32, 360000.0);                  // focus range 3
TITLE_DATA(0x20E998, char[], "middle type 3");        // focus range 2 type 3
TITLE_DATA(0x20E9B4, char[], "middle type 2");        // focus range 2 type 2
TITLE_DATA(0x20E9D0, char[], "middle type 1");        // focus range 2 type 1
TITLE_DATA(0x20E9E4, char[], "far type 3");           // focus range 1 type 3
TITLE_DATA(0x20E9FC, char[], "far type 2");           // focus range 1 type 2
TITLE_DATA(0x20EA14, char[], "far type 1");           // focus range 1 type 1
TITLE_DATA(0x20EA2C, f32, 40000.0);                   // focus height test distance
TITLE_DATA(0x20EA30, char[], "head");                 // focus node 1 name
TITLE_DATA(0x20EA38, char[], "body");                 // focus node 2 name
TITLE_DATA(0x20EA40, char[], "target 2.2");           // focus node 2 object 2
TITLE_DATA(0x20EA50, char[], "target 1.6");           // focus node 1 object 6
TITLE_DATA(0x20EA80, char[], "target 1.5");           // focus node 1 object 5
TITLE_DATA(0x20EAB0, char[], "target 1.4");           // focus node 1 object 4
TITLE_DATA(0x20EAD0, char[], "target 1.3");           // focus node 1 object 3
TITLE_DATA(0x20EAEC, char[], "target 1.2");           // focus node 1 object 2
TITLE_DATA(0x20EB0C, char[], "target 1.1");           // focus node 1 object 1
TITLE_DATA(0x20EB2C, f32, 704.0);                     // focus greatest screen position
TITLE_DATA(0x20EB30, f32, 2000.0);                    // focus greatest depth
TITLE_DATA(0x210F60, const char* [12], {
    "bag0.tga", "bag1.tga", "bag2.tga", "bag3.tga", "bag4.tga", "bag5.tga", "big0.tga", "big1.tga", "big2.tga",
        "big3.tga", "big4.tga", "big5.tga"
});  // bean bag picture names
TITLE_DATA(0x210F90, const char* [13], {
    "icon0.tga", "icon1.tga", "icon2.tga", "icon3.tga", "icon4.tga", "icon5.tga", "icon6.tga", 0, "icon8.tga",
        "icon9.tga", "icon10.tga", "icon11.tga", "icon12.tga"
});  // timed icon names; the eighth has no picture
TITLE_DATA(0x211704, const char* [7], {
    "caption 0", "caption 1", "caption 2", "caption 3", "caption 4", "caption 5", "caption 6"
});  // caption page keys
TITLE_DATA(0x21BC90, f32[16][2],
           {{550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0},
            {550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0},
            {550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0},
            {550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0}});  // action button places
TITLE_DATA(0x21BDB0, f32[16][2],
           {{550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0},
            {550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0},
            {550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0},
            {550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0}});  // action button second places
TITLE_DATA(0x21BE30, f32[16][2],
           {{550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0},
            {550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0},
            {550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0},
            {550.0, 30.0},
            {582.0, 62.0},
            {550.0, 94.0},
            {518.0, 62.0}});  // action button third places
