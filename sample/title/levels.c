// What src/title/levels reads.
#include "title/title_data.h"

TITLE_DATA(0x1FABF8, char[], "stairs");                // hub floors room name
TITLE_DATA(0x200840, char[], "s2");                    // sinking level room b name
TITLE_DATA(0x200844, char[], "s3");                    // sinking level room c name
TITLE_DATA(0x20084C, char[], "s8");                    // sinking level room h name
TITLE_DATA(0x200854, char[], "s7");                    // sinking level room g name
TITLE_DATA(0x20085C, char[], "s6");                    // sinking level room f name
TITLE_DATA(0x200864, char[], "s5");                    // sinking level room e name
TITLE_DATA(0x200874, char[], "r13c");                  // hub room 13 3 name
TITLE_DATA(0x20087C, char[], "s6");                    // sub level room 6 name
TITLE_DATA(0x200880, char[], "sub c");                 // sub level room 3 name
TITLE_DATA(0x20088C, char[], "sub b");                 // sub level room 2 name
TITLE_DATA(0x200898, char[], "sub d");                 // sub level room 4 name
TITLE_DATA(0x2008B4, char[], "sub");                   // sub level room 5 name
TITLE_DATA(0x2008BC, char[], "r13g");                  // hub room 13 7 name
TITLE_DATA(0x2008C4, char[], "r13a");                  // hub room 13 1 name
TITLE_DATA(0x2008E0, char[], "r13e");                  // hub room 13 5 name
TITLE_DATA(0x2008F8, char[], "sub i");                 // sub level room 9 name
TITLE_DATA(0x200908, char[], "sub g");                 // sub level room 7 name
TITLE_DATA(0x200938, char[], "s1");                    // sinking level room a name
TITLE_DATA(0x200AB0, char[], "r12l");                  // hub room 12 12 name
TITLE_DATA(0x200ABC, char[], "r12m");                  // hub room 12 13 name
TITLE_DATA(0x200AE8, char[], "gallery");               // live picture room name
TITLE_DATA(0x200B74, char[], "r7a");                   // hub room 7 1 name
TITLE_DATA(0x200B90, char[], "r6a");                   // hub room 6 1 name
TITLE_DATA(0x200BAC, char[], "r5a");                   // hub room 5 1 name
TITLE_DATA(0x200BBC, char[], "r4b");                   // hub room 4 2 name
TITLE_DATA(0x200BF0, char[], "r2a");                   // hub room 2 1 name
TITLE_DATA(0x200C00, char[], "r2b");                   // hub room 2 2 name
TITLE_DATA(0x200C18, char[], "r3a");                   // hub room 3 1 name
TITLE_DATA(0x200C28, char[], "r3b");                   // hub room 3 2 name
TITLE_DATA(0x200C8C, char[], "r9d");                   // hub room 9 4 name
TITLE_DATA(0x200C9C, char[], "r9e");                   // hub room 9 5 name
TITLE_DATA(0x200CB4, char[], "r9f");                   // hub room 9 6 name
TITLE_DATA(0x200CC4, char[], "r9g");                   // hub room 9 7 name
TITLE_DATA(0x200CD4, char[], "r9h");                   // hub room 9 8 name
TITLE_DATA(0x200CF4, char[], "r9k");                   // hub room 9 11 name
TITLE_DATA(0x200D04, char[], "r9l");                   // hub room 9 12 name
TITLE_DATA(0x200D14, char[], "r9i");                   // hub room 9 9 name
TITLE_DATA(0x200D28, char[], "r9j");                   // hub room 9 10 name
TITLE_DATA(0x200D3C, char[], "r9b");                   // hub room 9 2 name
TITLE_DATA(0x200D4C, char[], "r9c");                   // hub room 9 3 name
TITLE_DATA(0x200D60, char[], "r11a");                  // hub room 11 1 name
TITLE_DATA(0x200D88, char[], "r11b");                  // hub room 11 2 name
TITLE_DATA(0x200DD4, char[], "r02");                   // first cut room name
TITLE_DATA(0x200E18, char[], "r5b");                   // hub room 5 2 name
TITLE_DATA(0x200E90, char[], "r8f");                   // hub room 8 6 name
TITLE_DATA(0x204D28, char[], "companion");             // circling companion name
TITLE_DATA(0x205368, char[], "flight");                // hero flight part suffix
TITLE_DATA(0x205CE0, char[], "gear 5");                // hero equipment 5 suffix
TITLE_DATA(0x205CF0, char[], "gear 4");                // hero equipment 4 suffix
TITLE_DATA(0x205EEC, char[], "gear 7");                // hero equipment 7 suffix
TITLE_DATA(0x207498, char[], "duel part 4");           // hero level 29 part 4 suffix
TITLE_DATA(0x2074A8, char[], "duel part 3");           // hero level 29 part 3 suffix
TITLE_DATA(0x2074B8, char[], "duel part 2");           // hero level 29 part 2 suffix
TITLE_DATA(0x2074C8, char[], "duel part 1");           // hero level 29 part 1 suffix
TITLE_DATA(0x2085A0, char[], "companion 1");           // first companion name
TITLE_DATA(0x208AC4, char[], "carried lamp");          // carried lamp name
TITLE_DATA(0x208DE4, char[], "ribbon");                // companion frame name
TITLE_DATA(0x2093DC, char[], "r11c");                  // hub room 11 3 name
TITLE_DATA(0x2095F4, char[], "water");                 // surface part name
TITLE_DATA(0x209978, char[], "clouds 1");              // circling effect class
TITLE_DATA(0x209984, char[], "fx");                    // circling effect name
TITLE_DATA(0x209988, char[], "triad3");                // circling object 3 name
TITLE_DATA(0x209990, char[], "triad2");                // circling object 2 name
TITLE_DATA(0x209998, char[], "triad1");                // circling object 1 name
TITLE_DATA(0x2099A0, char[], "_rise");                 // watched rise sound suffix
TITLE_DATA(0x2099B0, char[], "_sound");                // watched sound suffix
TITLE_DATA(0x2099C0, char[], "watched 2");             // second watched name
TITLE_DATA(0x2099CC, char[], "watched 1");             // first watched name
TITLE_DATA(0x2099D8, char[], "rd");                    // circling room d name
TITLE_DATA(0x2099DC, char[], "re");                    // circling room e name
TITLE_DATA(0x2099E0, char[], "rc");                    // circling room c name
TITLE_DATA(0x2099E4, char[], "ra");                    // circling room a name
TITLE_DATA(0x2099F0, f32, 0.5);                        // circling turn growth
TITLE_DATA(0x2099F4, f32, 0.5);                        // circling turn speed
TITLE_DATA(0x209A0C, char[], "tracked part 3");        // third tracked instance name
TITLE_DATA(0x209A34, char[], "tracked part 2");        // second tracked instance name
TITLE_DATA(0x209A5C, char[], "room 9");                // tracked room name
TITLE_DATA(0x209A68, char[], "side 9");                // unlinked neighbour 9 name
TITLE_DATA(0x209A74, char[], "side 8");                // unlinked neighbour 8 name
TITLE_DATA(0x209A80, char[], "side 7");                // unlinked neighbour 7 name
TITLE_DATA(0x209A8C, char[], "side 6");                // unlinked neighbour 6 name
TITLE_DATA(0x209A98, char[], "side 5");                // unlinked neighbour 5 name
TITLE_DATA(0x209AA4, char[], "side 4");                // unlinked neighbour 4 name
TITLE_DATA(0x209AB0, char[], "side 3");                // unlinked neighbour 3 name
TITLE_DATA(0x209ABC, char[], "side 2");                // unlinked neighbour 2 name
TITLE_DATA(0x209AC8, char[], "hall");                  // unlinked room name
TITLE_DATA(0x209AD4, char[], "side 1");                // unlinked neighbour 1 name
TITLE_DATA(0x209AE0, char[], "lift");                  // sinking part name
TITLE_DATA(0x209AE8, char[], "s4");                    // sinking level room d name
TITLE_DATA(0x209AEC, char[], "sky");                   // view attached part name
TITLE_DATA(0x209AF4, char[], "f6");                    // fixup neighbour 6 name
TITLE_DATA(0x209AF8, char[], "f5");                    // fixup neighbour 5 name
TITLE_DATA(0x209AFC, char[], "f4");                    // fixup neighbour 4 name
TITLE_DATA(0x209B00, char[], "f3");                    // fixup neighbour 3 name
TITLE_DATA(0x209B04, char[], "f2");                    // fixup neighbour 2 name
TITLE_DATA(0x209B08, char[], "f0");                    // fixup room name
TITLE_DATA(0x209B0C, char[], "f1");                    // fixup neighbour 1 name
TITLE_DATA(0x209B44, char[], "part b");                // hero hidden frame 2 name
TITLE_DATA(0x20A80C, char[], "empty");                 // level 20 effect class
TITLE_DATA(0x20B248, char[], "l20_3");                 // level 20 lit object 3 name
TITLE_DATA(0x20B2F4, char[], "l20_5");                 // level 20 lit object 5 name
TITLE_DATA(0x20B3A8, char[], "l20_1");                 // level 20 lit object 1 name
TITLE_DATA(0x20BC80, char[], "l9_1");                  // level 9 light name
TITLE_DATA(0x20BE54, char[], "l20_4");                 // level 20 lit object 4 name
TITLE_DATA(0x20BEE4, char[], "l20_2");                 // level 20 lit object 2 name
TITLE_DATA(0x20BF0C, char[], "shell effect");          // shell effect name
TITLE_DATA(0x20BF1C, char[], "level20");               // level 20 effect name
TITLE_DATA(0x20D334, char[], "objects");               // objects profile name
TITLE_DATA(0x20D340, char[], "drawing");               // draw profile name
TITLE_DATA(0x20D34C, char[], "scripts");               // scripts profile name
TITLE_DATA(0x20D354, char[], "all");                   // frame profile name
TITLE_DATA(0x20D358, char[], "shadow.tga");            // shadow picture name
TITLE_DATA(0x20D36C, char[], "archives\\common.arc");  // common archive path
TITLE_DATA(0x20D39C, char[], "archives\\ex.arc");      // extra archive path
TITLE_DATA(0x20D3B0, char[], "_lv.arc");               // archive ending
TITLE_DATA(0x20D3C0, char[], "stage");                 // long level prefix
TITLE_DATA(0x20D3D0, char[], "lev");                   // short level prefix
TITLE_DATA(0x20D3D4, char[], "archives\\");            // archive folder
TITLE_DATA(0x20D420, char[], "r4a");                   // hub room 4 1 name
TITLE_DATA(0x20D438, char[], "r8a");                   // hub room 8 1 name
TITLE_DATA(0x20D460, char[], "r2d");                   // hub room 2 4 name
TITLE_DATA(0x20D46C, char[], "r2f");                   // hub room 2 6 name
TITLE_DATA(0x20D478, char[], "r2e");                   // hub room 2 5 name
TITLE_DATA(0x20D490, char[], "r2c");                   // hub room 2 3 name
TITLE_DATA(0x20D4E8, char[], "r3c");                   // hub room 3 3 name
TITLE_DATA(0x20D4F4, char[], "r3d");                   // hub room 3 4 name
TITLE_DATA(0x20D500, char[], "r3e");                   // hub room 3 5 name
TITLE_DATA(0x20D578, char[], "r4d");                   // hub room 4 4 name
TITLE_DATA(0x20D584, char[], "r4c");                   // hub room 4 3 name
TITLE_DATA(0x20D5AC, char[], "r5c");                   // hub room 5 3 name
TITLE_DATA(0x20D5D8, char[], "r8h");                   // hub room 8 8 name
TITLE_DATA(0x20D608, char[], "r8g");                   // hub room 8 7 name
TITLE_DATA(0x20D62C, char[], "r8b");                   // hub room 8 2 name
TITLE_DATA(0x20D63C, char[], "r8e");                   // hub room 8 5 name
TITLE_DATA(0x20D64C, char[], "r8d");                   // hub room 8 4 name
TITLE_DATA(0x20D65C, char[], "r8c");                   // hub room 8 3 name
TITLE_DATA(0x20D66C, char[], "r11d");                  // hub room 11 4 name
TITLE_DATA(0x20D690, char[], "r10a");                  // hub room 10 1 name
TITLE_DATA(0x20D6A4, char[], "r13b");                  // hub room 13 2 name
TITLE_DATA(0x20D6C8, char[], "r12g");                  // hub room 12 7 name
TITLE_DATA(0x20D6E4, char[], "r12h");                  // hub room 12 8 name
TITLE_DATA(0x20D6F4, char[], "r12i");                  // hub room 12 9 name
TITLE_DATA(0x20D704, char[], "r12k");                  // hub room 12 11 name
TITLE_DATA(0x20D714, char[], "r12f");                  // hub room 12 6 name
TITLE_DATA(0x20D724, char[], "r12j");                  // hub room 12 10 name
TITLE_DATA(0x20D734, char[], "r12e");                  // hub room 12 5 name
TITLE_DATA(0x20D740, char[], "r12n");                  // hub room 12 14 name
TITLE_DATA(0x20D750, char[], "r12d");                  // hub room 12 4 name
TITLE_DATA(0x20D760, char[], "r12c");                  // hub room 12 3 name
TITLE_DATA(0x20D774, char[], "r12b");                  // hub room 12 2 name
TITLE_DATA(0x20D7A4, char[], "r12a");                  // hub room 12 1 name
TITLE_DATA(0x20D7E4, char[], "r11e");                  // hub room 11 5 name
TITLE_DATA(0x20D7F0, char[], "r11f");                  // hub room 11 6 name
TITLE_DATA(0x20D804, char[], "sub h");                 // sub level room 8 name
TITLE_DATA(0x20D834, char[], "sky");                   // sky room name
TITLE_DATA(0x20D83C, char[], "r13h");                  // hub room 13 8 name
TITLE_DATA(0x20D844, char[], "r13f");                  // hub room 13 6 name
TITLE_DATA(0x20D84C, char[], "r13d");                  // hub room 13 4 name
TITLE_DATA(0x20D85C, char[], "sky model b");           // second sky model name
TITLE_DATA(0x20D878, char[], "sky model a");           // first sky model name
TITLE_DATA(0x20D894, char[], "stand-in");              // hub stand in name
TITLE_DATA(0x20D8AC, char[], "picture");               // hidden picture name
TITLE_DATA(0x20D8BC, char[], "facing 5");              // facing model 5 name
TITLE_DATA(0x20D8C8, char[], "facing 4");              // facing model 4 name
TITLE_DATA(0x20D8D8, char[], "facing 3");              // facing model 3 name
TITLE_DATA(0x20D8E8, char[], "facing 2");              // facing model 2 name
TITLE_DATA(0x20D8F4, char[], "facing 1");              // facing model 1 name
TITLE_DATA(0x20D900, f32, 1.0);                        // hub stand in scale
TITLE_DATA(0x20D904, f32, 0.7);                        // hub stand in facing
TITLE_DATA(0x20DA3C, char[], "loading icon.tga");      // loading icon picture name
TITLE_DATA(0x20DA54, char[], "spare");                 // hero spare part suffix
TITLE_DATA(0x20DA60, char[], "first part");            // hero level 6 part suffix
TITLE_DATA(0x20DA70, char[], "part c");                // hero hidden frame 3 name
TITLE_DATA(0x20DA78, char[], "other places");          // second hero target root name
TITLE_DATA(0x20DA98, char[], "places");                // hero target root name
TITLE_DATA(0x20DAA8, char[], "is stage");              // long prefix property
TITLE_DATA(0x20DAB4, f32, 516.0);                      // loading bar length
TITLE_DATA(0x20DAB8, char[], "loading bar.tga");       // loading bar picture name
TITLE_DATA(0x20DAD4, char[], "loading.tga");           // loading picture name
TITLE_DATA(0x20DFBC, char[], "patch 8");               // patched room 8 name
TITLE_DATA(0x20DFC8, char[], "patch 7");               // patched room 7 name
TITLE_DATA(0x20DFD4, char[], "patch 6");               // patched room 6 name
TITLE_DATA(0x20DFE0, char[], "patch 5");               // patched room 5 name
TITLE_DATA(0x20DFEC, char[], "patch 3");               // patched room 3 name
TITLE_DATA(0x20DFF8, char[], "patch 4");               // patched room 4 name
TITLE_DATA(0x20E004, char[], "patch 1");               // patched room 1 name
TITLE_DATA(0x20E010, char[], "patch 2");               // patched room 2 name
TITLE_DATA(0x20E01C, char[], "gear 6");                // hero equipment 6 suffix
TITLE_DATA(0x20E030, char[], "gear 3");                // hero equipment 3 suffix
TITLE_DATA(0x20E040, char[], "gear 2");                // hero equipment 2 suffix
TITLE_DATA(0x20E04C, char[], "gear 1");                // hero equipment 1 suffix
TITLE_DATA(0x21B7F0, s32[64],
           {0,  1,  -1, -1, -1, -1, -1, -1, 1,  0,  2,  -1, -1, -1, -1, -1, 2,  1,  3,  -1, -1, -1,
            -1, -1, 3,  2,  4,  -1, -1, -1, -1, -1, 4,  3,  5,  -1, -1, -1, -1, -1, 5,  4,  6,  -1,
            -1, -1, -1, -1, 6,  5,  7,  -1, -1, -1, -1, -1, 7,  6,  -1, -1, -1, -1, -1, -1});  // hub floor bands
TITLE_DATA(0x21B8F8, u32[76],
           {0,   0,   0,   0,   0,   0,   200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200,
            200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200,
            200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200,
            200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200, 200});  // expected object counts
TITLE_DATA(
    0x21BA30, u32[76],
    {0,   0,   0,   0,   0,   0,   300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300,
     300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300,
     300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300,
     300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300, 300});  // expected instance counts
