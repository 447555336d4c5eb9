// What src/title/menus reads.
#include "title/title_data.h"

TITLE_DATA(0x1FB60C, char[], "%s %d");                 // save text format 5
TITLE_DATA(0x1FB618, char[], "%s %d");                 // save text format 4
TITLE_DATA(0x1FB624, char[], "%s %d");                 // save text format 2
TITLE_DATA(0x1FB630, char[], "%s %d");                 // save text format 3
TITLE_DATA(0x1FB63C, char[], "%s %d");                 // save text format 1
TITLE_DATA(0x1FB660, char[], "s0");                    // save text language key
TITLE_DATA(0x1FB66C, char[], "%d");                    // number format 2
TITLE_DATA(0x1FB830, char[], "s12");                   // save text 12 key
TITLE_DATA(0x2018E0, char[], "save3");                 // save picture name format 3
TITLE_DATA(0x2018F8, char[], "save2");                 // save picture name format 2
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
