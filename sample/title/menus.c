// What src/title/menus reads.
#include "title/title_data.h"

TITLE_DATA(0x1FB478, char[], "menu_hint");             // menu hint key
TITLE_DATA(0x1FB490, char[], "load_game");             // replacing row key
TITLE_DATA(0x1FB4A0, char[], "Load");                  // replaced row text
TITLE_DATA(0x1FB4AC, char[], "saved_games");           // saved games row key
TITLE_DATA(0x1FB4D0, f32, 392.0);                      // main menu x language 2
TITLE_DATA(0x1FB4D8, f32, 1.4);                        // chosen row scale
TITLE_DATA(0x1FB4EC, f32, 0.64);                       // row green
TITLE_DATA(0x1FB4FC, f32, 37.0);                       // main menu row height
TITLE_DATA(0x1FB504, f32, 295.0);                      // main menu y
TITLE_DATA(0x1FB508, char[], "menus\\%s.tga");         // logo format
TITLE_DATA(0x1FB524, char[], "ui");                    // frontend text name
TITLE_DATA(0x1FB53C, char[], "menus\\gallery%d.tga");  // gallery picture format
TITLE_DATA(0x1FB568, char[], " / ");                   // answer separator
TITLE_DATA(0x1FB570, f32, 280.0);                      // question box height
TITLE_DATA(0x1FB578, char[], "no");                    // no key
TITLE_DATA(0x1FB580, char[], "accept");                // accept key
TITLE_DATA(0x1FB588, char[], "keep_options");          // keep options key
TITLE_DATA(0x1FB5A4, f32, -0.025);                     // sound level step down
TITLE_DATA(0x1FB60C, char[], "%s %d");                 // save text format 5
TITLE_DATA(0x1FB618, char[], "%s %d");                 // save text format 4
TITLE_DATA(0x1FB624, char[], "%s %d");                 // save text format 2
TITLE_DATA(0x1FB630, char[], "%s %d");                 // save text format 3
TITLE_DATA(0x1FB63C, char[], "%s %d");                 // save text format 1
TITLE_DATA(0x1FB654, char[], "empty_slot");            // save text 1 key
TITLE_DATA(0x1FB660, char[], "s0");                    // save text language key
TITLE_DATA(0x1FB66C, char[], "%d");                    // number format 2
TITLE_DATA(0x1FB670, char[], "choose_game");           // save text 2 key
TITLE_DATA(0x1FB67C, char[], "reading_slots");         // save text 3 key
TITLE_DATA(0x1FB6CC, char[], "save notice");           // save notice key
TITLE_DATA(0x1FB704, char[], "slot_damaged");          // damaged slot key
TITLE_DATA(0x1FB73C, char[], "disk_is_full");          // save text 4 key
TITLE_DATA(0x1FB760, char[], "saving_game");           // save text 5 key
TITLE_DATA(0x1FB774, char[], "loading_game");          // save text 6 key
TITLE_DATA(0x1FB78C, char[], "load");                  // save text 7 key
TITLE_DATA(0x1FB794, char[], "delete");                // save text 8 key
TITLE_DATA(0x1FB7AC, char[], "back");                  // button hint key
TITLE_DATA(0x1FB7B4, char[], "try again");             // save retry key
TITLE_DATA(0x1FB7D0, char[], "game_is_deleted");       // save text 9 key
TITLE_DATA(0x1FB808, char[], "delete_this_game");      // save text 10 key
TITLE_DATA(0x1FB81C, char[], "load_this_game");        // save text 11 key
TITLE_DATA(0x1FB830, char[], "s12");                   // save text 12 key
TITLE_DATA(0x1FB834, char[], "select");                // select caption key
TITLE_DATA(0x1FB84C, char[], "go_on");                 // save text 13 key
TITLE_DATA(0x1FB8A8, char[], "yes");                   // yes key
TITLE_DATA(0x1FB8AC, char[], "no");                    // save no key
TITLE_DATA(0x1FB8C4, char[], "slot_is_empty");         // save text 14 key
TITLE_DATA(0x1FB8D8, char[], "menus\\empty.tga");      // second slider name
TITLE_DATA(0x1FB8F8, char[], "menus\\full.tga");       // first slider name
TITLE_DATA(0x1FB91C, char[], "menus\\right.tga");      // right arrow name
TITLE_DATA(0x1FB938, char[], "menus\\left.tga");       // left arrow name
TITLE_DATA(0x1FB954, char[], "menus\\trigger_r.tga");  // right button name 3
TITLE_DATA(0x1FB97C, char[], "menus\\trigger_l.tga");  // left button name 3
TITLE_DATA(0x1FB9A4, char[], "menus\\trigger_r.tga");  // right button name 2
TITLE_DATA(0x1FB9C8, char[], "menus\\trigger_l.tga");  // left button name 2
TITLE_DATA(0x1FB9EC, char[], "menus\\trigger_r.tga");  // right button name 1
TITLE_DATA(0x1FBA04, char[], "menus\\trigger_l.tga");  // left button name 1
TITLE_DATA(0x1FBA1C, char[], "menus\\buttons.tga");    // buttons name 3
TITLE_DATA(0x1FBA88, char[], "menus\\still.tga");      // undrawn name
TITLE_DATA(0x1FBA9C, char[], "menus\\backdrop.tga");   // backdrop name
TITLE_DATA(0x1FBABC, char[], "menus\\english.tga");    // language picture name 12
TITLE_DATA(0x1FBADC, char[], "menus\\english.tga");    // language picture name 11
TITLE_DATA(0x1FBAF8, char[], "menus\\english.tga");    // language picture name 10
TITLE_DATA(0x1FBB18, char[], "menus\\english.tga");    // language picture name 9
TITLE_DATA(0x1FBB38, char[], "menus\\english.tga");    // language picture name 8
TITLE_DATA(0x1FBB58, char[], "menus\\english.tga");    // language picture name 7
TITLE_DATA(0x1FBB78, char[], "menus\\english.tga");    // language picture name 6
TITLE_DATA(0x1FBB94, char[], "menus\\english.tga");    // language picture name 5
TITLE_DATA(0x1FBBB4, char[], "menus\\english.tga");    // language picture name 4
TITLE_DATA(0x1FBBD0, char[], "menus\\english.tga");    // language picture name 3
TITLE_DATA(0x1FBBF0, char[], "menus\\english.tga");    // language picture name 2
TITLE_DATA(0x1FBC10, char[], "menus\\english.tga");    // language picture name 0
TITLE_DATA(0x1FBC30, char[], "menus\\german.tga");     // language picture name 1
TITLE_DATA(0x1FBC50, char[], "menus\\english.tga");    // language picture name 13
TITLE_DATA(0x20111C, char[], "%s %d");                 // numbered text format
TITLE_DATA(0x201810, char[], "%s %s");                 // two text format
TITLE_DATA(0x2018E0, char[], "save3");                 // save picture name format 3
TITLE_DATA(0x2018F8, char[], "save2");                 // save picture name format 2
TITLE_DATA(0x201914, char[], "hud\\inventory16.tga");  // save picture name format 1
TITLE_DATA(0x201934, char[], "replace_this_game");     // save text 15 key
TITLE_DATA(0x201954, char[], "game_is_saved");         // save text 16 key
TITLE_DATA(0x201974, char[], "deleting_game");         // save text 17 key
TITLE_DATA(0x201994, char[], "go on");                 // save give up key
TITLE_DATA(0x2019AC, char[], "save_failed");           // save text 18 key
TITLE_DATA(0x2019C8, char[], "s19");                   // save text 19 key
TITLE_DATA(0x201A28, char[], "s20");                   // save text 20 key
TITLE_DATA(0x201A38, char[], "s21");                   // save text 21 key
TITLE_DATA(0x201A48, char[], "s22");                   // save text 22 key
TITLE_DATA(0x201A5C, char[], "s23");                   // save text 23 key
TITLE_DATA(0x201A74, char[], "s24");                   // save text 24 key
TITLE_DATA(0x201A88, char[], "s25");                   // save text 25 key
TITLE_DATA(0x201A90, char[], "s26");                   // save text 26 key
TITLE_DATA(0x201AA8, char[], "s27");                   // save text 27 key
TITLE_DATA(0x201ABC, char[], "s28");                   // save text 28 key
TITLE_DATA(0x20AFFC, f32, 230.0);                      // choice panel compact centre
TITLE_DATA(0x20E770, char[], "menus\\still.tga");      // still picture name
TITLE_DATA(0x20E794, char[], "menus\\title.tga");      // title picture name
TITLE_DATA(0x20E7B4, char[], "menus\\title.tga");      // title picture name language 2
TITLE_DATA(0x20E934, f32, 4.5);                        // still fade time
TITLE_DATA(0x211028, u32, 1);                          // first frontend page
TITLE_DATA(0x21102C, const char* [4],
           { "menus\\confirm.wav", "menus\\move.wav", "menus\\back.wav", "menus\\level.wav" });  // menu sound names
TITLE_DATA(0x21103C, s32, 3);                                                                    // last gallery picture
TITLE_DATA(0x211140, char[2][16], {"first_switch", "look"});                                     // control option keys
TITLE_DATA(0x211160, char[2][16], {"reversed", "normal"});                                       // control value keys
TITLE_DATA(0x211180, char[2][16], {"vibration", "subtitles"});                                   // switch option keys
TITLE_DATA(0x2111A0, char[2][16], {"off", "on"});                                                // switch value keys
TITLE_DATA(0x2111E0, char[], "gallery");                                                         // gallery caption key
TITLE_DATA(0x211520, const char* [17], {
    "logo", "logo", "logo", "logo", "logo", "logo", "logo", "logo", "logo", "logo", "logo", "logo", "logo", "logo",
        "logo", "logo", "logo"
});                                                // logo names
TITLE_DATA(0x211564, f32[4], {1, 1, 0.5, 1});      // prompt highlight colour
TITLE_DATA(0x211574, f32[4], {0.8, 0.8, 0.6, 1});  // prompt normal colour
TITLE_DATA(0x2118E0, char[], "pause_hint");        // pause hint key
TITLE_DATA(0x211900, const char* [3],
           { "menus\\move.wav", "menus\\confirm.wav", "menus\\back.wav" });  // pause sound names
TITLE_DATA(0x211EFC, f32[4], {1, 1, 0.5, 1});                                // level save highlight colour
TITLE_DATA(0x211F0C, f32[4], {0.8, 0.8, 0.6, 1});                            // level save normal colour
