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
TITLE_DATA(0x1FB55C, f32, 640.0);                     // screen width
TITLE_DATA(0x200FA8, f32, 158.0);                     // health bar offset 3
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
