// What src/title/progress reads.
#include "title/title_data.h"

TITLE_DATA(0x246A4, u32[2], {0x2469D, 0x246A0});  // return point entries: kept, not kept
TITLE_DATA(0x246AC, u8[26],
           {0, 0, 0, 1, 0, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 1, 1, 1, 1, 0});  // return point cases
TITLE_DATA(0x2AB3C, u32[4], {0x2AAF9, 0x2AB05, 0x2AB11, 0x2AAF9});  // region entries: Europe on most platforms
TITLE_DATA(0x2AD10, u32[6], {0x2AC20, 0x2AC40, 0x2AC60, 0x2AC80, 0x2ACA0, 0x2ACC0});  // slot name entries

// What the save machine takes for an answer, by state.
TITLE_DATA(0x2B2DC, u32[22], {0x2AF80, 0x2AF92, 0x2AFB1, 0x2AFD2, 0x2AFFD, 0x2B026, 0x2B051, 0x2B06D,
                              0x2B07E, 0x2B07F, 0x2B0A8, 0x2B0C6, 0x2B0DE, 0x2B106, 0x2B125, 0x2B13B,
                              0x2B151, 0x2B178, 0x2B190, 0x2B1A6, 0x2B1CC, 0x2B210});  // answer first entries
TITLE_DATA(0x2B334, u8[47],
           {8,  8, 8, 15, 8, 8, 8, 8, 1, 8, 12, 8, 8, 8, 8, 8,  14, 11, 8, 8,  8, 14, 13, 8,
            14, 1, 8, 8,  8, 8, 8, 8, 8, 8, 8,  8, 8, 8, 8, 10, 8,  2,  8, 14, 8, 8,  8});  // answer first cases
TITLE_DATA(0x2B364, u32[4], {0x2B07E, 0x2B07E, 0x2B07E, 0x2AFA6});                          // answer second entries
TITLE_DATA(0x2B374, u32[6], {0x2B210, 0x2B130, 0x2AFE7, 0x2B074, 0x2B0F9, 0x2B090});        // answer third entries
TITLE_DATA(0x2B38C, u32[6], {0x2B07E, 0x2B210, 0x2B07E, 0x2B07E, 0x2AFF2, 0x2B0EE});        // answer fourth entries
TITLE_DATA(0x2B3A4, u32[9],
           {0x2B07E, 0x2B1FC, 0x2B21B, 0x2B22A, 0x2B235, 0x2B25E, 0x2B287, 0x2B2B0, 0x2B2BB});  // answer fifth entries
TITLE_DATA(0x2B3C8, u8[202], {3, 2, [99] = 4, 5, 6});                                           // answer fifth cases

// What the save machine does, by state.
TITLE_DATA(0x2E2EC, u32[11],
           {0x2B9F0, 0x2BA1E, 0x2BA93, 0x2BBF5, 0x2BD32, 0x2BD3C, 0x2BFA2, 0x2C022, 0x2C2D2, 0x2C594,
            0x2E2CD});  // save first entries
TITLE_DATA(0x2E318, u8[22],
           {0, 1, 10, 2, 10, 10, 3, 4, 10, 5, 10, 6, 10, 7, 10, 10, 8, 10, 10, 10, 10, 9});  // save first cases
TITLE_DATA(0x2E69C, u32[13],
           {0x2CA42, 0x2CA51, 0x2CA60, 0x2CA6F, 0x2CA7E, 0x2CA8D, 0x2CA9C, 0x2CAAB, 0x2CABA, 0x2CAC9, 0x2CAD8, 0x2CC2A,
            0x2E2CD});  // save second entries
TITLE_DATA(0x2E6D0, u8[21],
           {0, 1, 4, 5, 9, 6, 2, 8, 3, 12, 12, 12, 12, 12, 12, 7, 12, 8, 11, 12, 10});  // save second cases
TITLE_DATA(0x2E814, u32[9],
           {0x2CF8A, 0x2CF99, 0x2CFA8, 0x2CFB7, 0x2CFC6, 0x2CFD5, 0x2CFE4, 0x2CFF3, 0x2D002});  // save third entries
TITLE_DATA(0x2E880, u32[7],
           {0x2D180, 0x2D190, 0x2D1A0, 0x2D1B0, 0x2D1C0, 0x2D1D0, 0x2D1E0});  // slot name variant entries
TITLE_DATA(0x2E89C, u32[9],
           {0x2D5B2, 0x2D64E, 0x2D965, 0x2DD4A, 0x2DD55, 0x2DD60, 0x2DD6B, 0x2DF28, 0x2E2CD});  // save fourth entries
TITLE_DATA(0x2E8C0, u8[202], {0, 1, 7, 6, [4 ... 101] = 8, 2, [103 ... 198] = 8, 3, 4, 5});     // save fourth cases
TITLE_DATA(0x42190, u32[27], {0x41D44, 0x41E00, 0x41E13, 0x41E26, 0x41E39, 0x41E94, 0x41EBD, 0x41ECD, 0x41EDD, 0x41EED,
                              0x41EFD, 0x41F0D, 0x41F1D, 0x41F2D, 0x41F55, 0x41F7D, 0x41FA5, 0x41FCD, 0x41FF5, 0x4201D,
                              0x4202D, 0x4203D, 0x4204D, 0x42073, 0x42085, 0x420A9, 0x420F1});  // item award entries
TITLE_DATA(0x421FC, u8[48], {1,  2,  26, 3,  4,  26, 26, 26, 6,  26, 7,  8,  9,  26, 10, 26,
                             26, 25, 26, 5,  11, 12, 20, 26, 22, 23, 0,  26, 26, 26, 26, 26,
                             21, 0,  0,  13, 14, 15, 16, 17, 18, 0,  24, 0,  0,  19, 0,  0});  // item award cases
TITLE_DATA(0x51B50, u32[26],
           {0x51344, 0x5145D, 0x515FD, 0x518FA, 0x51959, 0x5145D, 0x51344, 0x51361, 0x512D5,
            0x5130A, 0x512D5, 0x5130A, 0x515FD, 0x51773, 0x516E1, 0x517AC, 0x51B2F, 0x51A0D,
            0x516E1, 0x518AE, 0x51773, 0x5145D, 0x51361, 0x515FD, 0x51B2F, 0x51B2F});  // save space entries
TITLE_DATA(0x51BB8, u32[6], {0x514D5, 0x514E4, 0x514F3, 0x51521, 0x51547, 0x5156D});   // save space query entries
TITLE_DATA(0x51BD0, u8[15], {2, 5, 5, 3, 1, 1, 2, 2, 5, 5, 5, 5, 5, 2, 0});            // save space query cases
TITLE_DATA(0x51DCC, u32[5], {0x51CB0, 0x51CE7, 0x51D1E, 0x51D3A, 0x51DB5});            // save space message entries
TITLE_DATA(0x51DE0, u8[23],
           {3, 0, 4, 4, 4, 1, 1, 1, 1, 4, 0, 4, 4, 4, 2, 4, 4, 2, 4, 4, 4, 4, 4});  // save space message cases
TITLE_DATA(0x3808C, u32[3], {0x38020, 0x38040, 0x38060});                           // inventory group cases
TITLE_DATA(0x38098, u8[16], {0, 0, 0, 0, 0, 0, 2, 1, 1, 1, 1, 1, 1, 2, 2, 0});      // inventory groups

TITLE_DATA(0x1FBE14, char[], "%d/%d/%d");         // date format
TITLE_DATA(0x1FBE20, char[], "%s:%s:%s");         // time format
TITLE_DATA(0x1FBE48, char[], "companions");       // shared object name
TITLE_DATA(0x1FCD60, char[], "games");            // single save name
TITLE_DATA(0x1FCD74, char[], "locale.txt");       // locale file name
TITLE_DATA(0x1FCDE0, char[], "Game 1");           // slot 1 name
TITLE_DATA(0x1FCDEC, char[], "Game 2");           // slot 2 name
TITLE_DATA(0x1FCDF8, char[], "Game 3");           // slot 3 name
TITLE_DATA(0x1FCE04, char[], "Game 1 g");         // slot 1 name 7
TITLE_DATA(0x1FCE14, char[], "Game 2 g");         // slot 2 name 7
TITLE_DATA(0x1FCE24, char[], "Game 3 g");         // slot 3 name 7
TITLE_DATA(0x1FCE34, char[], "Save 1");           // slot 1 name 6
TITLE_DATA(0x1FCE3C, char[], "Save 2");           // slot 2 name 6
TITLE_DATA(0x1FCE44, char[], "Save 3");           // slot 3 name 6
TITLE_DATA(0x1FCE4C, char[], "Game 1 e");         // slot 1 name 5
TITLE_DATA(0x1FCE60, char[], "Game 2 e");         // slot 2 name 5
TITLE_DATA(0x1FCE74, char[], "Game 3 e");         // slot 3 name 5
TITLE_DATA(0x1FCE88, char[], "Game 1 d");         // slot 1 name 4
TITLE_DATA(0x1FCE98, char[], "Game 2 d");         // slot 2 name 4
TITLE_DATA(0x1FCEA8, char[], "Game 3 d");         // slot 3 name 4
TITLE_DATA(0x1FCEB8, char[], "Game 1 c");         // slot 1 name 3
TITLE_DATA(0x1FCEC8, char[], "Game 2 c");         // slot 2 name 3
TITLE_DATA(0x1FCED8, char[], "Game 3 c");         // slot 3 name 3
TITLE_DATA(0x1FCEE8, char[], "Game 1 b");         // slot 1 name 2
TITLE_DATA(0x1FCEF8, char[], "Game 2 b");         // slot 2 name 2
TITLE_DATA(0x1FCF08, char[], "Game 3 b");         // slot 3 name 2
TITLE_DATA(0x1FCF18, char[], "Game 1 h");         // slot 1 name 8
TITLE_DATA(0x1FCF2C, char[], "Game 2 h");         // slot 2 name 8
TITLE_DATA(0x1FCF40, char[], "Game 3 h");         // slot 3 name 8
TITLE_DATA(0x1FE2D0, char[], "tracked entry 6");  // tracked entry 6 key
TITLE_DATA(0x1FE2E4, char[], "tracked entry 5");  // tracked entry 5 key
TITLE_DATA(0x1FE2FC, char[], "tracked entry 4");  // tracked entry 4 key
TITLE_DATA(0x1FE314, char[], "tracked entry 3");  // tracked entry 3 key
TITLE_DATA(0x1FE32C, char[], "tracked entry 2");  // tracked entry 2 key
TITLE_DATA(0x1FE344, char[], "track");            // tracked entry 0 key
TITLE_DATA(0x1FE34C, char[], "tracked entry 1");  // tracked entry 1 key
TITLE_DATA(0x1FE368, char[], "grid text 6");      // grid description 6 key
TITLE_DATA(0x1FE37C, char[], "grid text 4");      // grid description 4 key
TITLE_DATA(0x1FE394, char[], "grid text 5");      // grid description 5 key
TITLE_DATA(0x1FE3AC, char[], "grid text 3");      // grid description 3 key
TITLE_DATA(0x1FE3C4, char[], "grid text 2");      // grid description 2 key
TITLE_DATA(0x1FE3D8, char[], "grid text 1");      // grid description 1 key
TITLE_DATA(0x1FE3F0, char[],
           "entry name __________13\0entry name __________12\0entry name ______11\0entry name ______10\0entry name "
           "_______9\0entry name _______8\0entry name _______7\0entry name _______6\0entry name _______5\0entry name "
           "_______4\0entry name _______3\0entry name _______2\0entry name _______1");  // entry name keys
TITLE_DATA(0x1FE4FC, char[], "entry name 0");                                           // first entry name key
TITLE_DATA(0x1FE510, char[],
           "entry ___________13\0entry ___________12\0entry _______11\0entry _______10\0entry ________9\0entry "
           "________8\0entry ________7\0entry ________6\0entry ________5\0entry ________4\0entry ________3\0entry "
           "________2\0entry ________1");  // entry description keys
TITLE_DATA(0x1FE5E8, char[], "entry 0");   // first entry description key
TITLE_DATA(0x1FE5F4, char[],
           "line _______________101\0line _______________100\0line ________________99\0line ________________98\0line "
           "________________97\0line ________________96\0line ________________95\0line ________________94\0line "
           "________________93\0line ________________92\0line ________________91\0line ________________90\0line "
           "________________89\0line ________________88\0line ________________87\0line ________________86\0line "
           "________________85\0line ________________84\0line ________________83\0line ________________82\0line "
           "________________81\0line ________________80\0line ________________79\0line ________________78\0line "
           "________________77\0line ________________76\0line ________________75\0line ________________74\0line "
           "________________73\0line ________________72\0line ________________71\0line ________________70\0line "
           "________________69\0line ________________68\0line ________________67\0line ________________66\0line "
           "________________65\0line ________________64\0line ________________63\0line ________________62\0line "
           "________________61\0line ________________60\0line ________________59\0line ________________58\0line "
           "________________57\0line ________________56\0line ________________55\0line ________________54\0line "
           "________________53\0line ________________52\0line ________________51\0line ________________50\0line "
           "________________49\0line ________________48\0line ________________47\0line ________________46\0line "
           "________________45\0line ________________44\0line ________________43\0line ________________42\0line "
           "________________41\0line ________________40\0line ________________39\0line ________________38\0line "
           "________________37\0line ________________36\0line ________________35\0line ________________34\0line "
           "________________33\0line ________________32\0line ________________31\0line ________________30\0line "
           "____________29\0line ____________28\0line ____________27\0line ____________26\0line ____________25\0line "
           "____________24\0line ____________23\0line ____________22\0line ____________21\0line ____________20\0line "
           "____________19\0line ____________18\0line ____________17\0line ____________16\0line ____________15\0line "
           "____________14\0line ____________13\0line ____________12\0line ____________11\0line ____________10\0line "
           "_____________9\0line _____________8\0line _____________7\0line _____________6\0line _____________5\0line "
           "_____________4\0line _____________3\0line _____________2");  // card second line keys
TITLE_DATA(0x1FEEE4, char[], "line 1");                                  // first card second line key
TITLE_DATA(
    0x1FEEF0, char[],
    "card text __________________101\0card text __________________100\0card text ___________________99\0card text "
    "___________________98\0card text ___________________97\0card text ___________________96\0card text "
    "___________________95\0card text ___________________94\0card text ___________________93\0card text "
    "___________________92\0card text ___________________91\0card text ___________________90\0card text "
    "___________________89\0card text ___________________88\0card text ___________________87\0card text "
    "___________________86\0card text ___________________85\0card text ___________________84\0card text "
    "___________________83\0card text ___________________82\0card text ___________________81\0card text "
    "___________________80\0card text ___________________79\0card text ___________________78\0card text "
    "___________________77\0card text ___________________76\0card text ___________________75\0card text "
    "___________________74\0card text ___________________73\0card text ___________________72\0card text "
    "___________________71\0card text ___________________70\0card text ___________________69\0card text "
    "___________________68\0card text ___________________67\0card text ___________________66\0card text "
    "___________________65\0card text ___________________64\0card text ___________________63\0card text "
    "___________________62\0card text ___________________61\0card text ___________________60\0card text "
    "___________________59\0card text ___________________58\0card text ___________________57\0card text "
    "___________________56\0card text ___________________55\0card text ___________________54\0card text "
    "___________________53\0card text _______________52\0card text _______________51\0card text "
    "_______________50\0card text _______________49\0card text _______________48\0card text _______________47\0card "
    "text _______________46\0card text _______________45\0card text _______________44\0card text "
    "_______________43\0card text _______________42\0card text _______________41\0card text _______________40\0card "
    "text _______________39\0card text _______________38\0card text _______________37\0card text "
    "_______________36\0card text _______________35\0card text _______________34\0card text _______________33\0card "
    "text _______________32\0card text _______________31\0card text _______________30\0card text "
    "_______________29\0card text _______________28\0card text _______________27\0card text _______________26\0card "
    "text _______________25\0card text _______________24\0card text _______________23\0card text "
    "_______________22\0card text _______________21\0card text _______________20\0card text _______________19\0card "
    "text _______________18\0card text _______________17\0card text _______________16\0card text "
    "_______________15\0card text _______________14\0card text _______________13\0card text _______________12\0card "
    "text _______________11\0card text _______________10\0card text ________________9\0card text "
    "________________8\0card text ________________7\0card text ________________6\0card text ________________5\0card "
    "text ________________4\0card text ________________3\0card text ________________2");  // card description keys
TITLE_DATA(0x1FFAA4, char[], "card text 1");                                              // first card description key
TITLE_DATA(0x1FFAB8, char[],
           "card ___________101\0card ___________100\0card ____________99\0card ____________98\0card "
           "____________97\0card ____________96\0card ____________95\0card ____________94\0card ____________93\0card "
           "____________92\0card ____________91\0card ____________90\0card ____________89\0card ____________88\0card "
           "____________87\0card ____________86\0card ____________85\0card ____________84\0card ____________83\0card "
           "____________82\0card ____________81\0card ____________80\0card ____________79\0card ____________78\0card "
           "____________77\0card ____________76\0card ____________75\0card ____________74\0card ____________73\0card "
           "____________72\0card ____________71\0card ____________70\0card ____________69\0card ____________68\0card "
           "____________67\0card ____________66\0card ____________65\0card ____________64\0card ____________63\0card "
           "____________62\0card ____________61\0card ____________60\0card ____________59\0card ____________58\0card "
           "____________57\0card ____________56\0card ____________55\0card ____________54\0card ____________53\0card "
           "________52\0card ________51\0card ________50\0card ________49\0card ________48\0card ________47\0card "
           "________46\0card ________45\0card ________44\0card ________43\0card ________42\0card ________41\0card "
           "________40\0card ________39\0card ________38\0card ________37\0card ________36\0card ________35\0card "
           "________34\0card ________33\0card ________32\0card ________31\0card ________30\0card ________29\0card "
           "________28\0card ________27\0card ________26\0card ________25\0card ________24\0card ________23\0card "
           "________22\0card ________21\0card ________20\0card ________19\0card ________18\0card ________17\0card "
           "________16\0card ________15\0card ________14\0card ________13\0card ________12\0card ________11\0card "
           "________10\0card _________9\0card _________8\0card _________7\0card _________6\0card _________5\0card "
           "_________4\0card _________3\0card _________2");                        // card name keys
TITLE_DATA(0x2001BC, char[], "card 1");                                            // first card name key
TITLE_DATA(0x2001C4, char[], "about_12");                                          // spell 12 description key
TITLE_DATA(0x2001E4, char[], "about_10");                                          // spell 10 description key
TITLE_DATA(0x200204, char[], "about_8");                                           // spell 8 description key
TITLE_DATA(0x200224, char[], "about_5");                                           // spell 5 description key
TITLE_DATA(0x200244, char[], "about_2");                                           // spell 2 description key
TITLE_DATA(0x200260, char[], "about_1");                                           // spell 1 description key
TITLE_DATA(0x200280, char[], "about_12");                                          // item 12 description key
TITLE_DATA(0x2002A4, char[], "about_10");                                          // item 10 description key
TITLE_DATA(0x2002C8, char[], "about_8");                                           // item 8 description key
TITLE_DATA(0x2002EC, char[], "about_5");                                           // item 5 description key
TITLE_DATA(0x200310, char[], "about_2");                                           // item 2 description key
TITLE_DATA(0x200330, char[], "about_1");                                           // item 1 description key
TITLE_DATA(0x200354, char[], "item_43");                                           // item 43 name key
TITLE_DATA(0x200360, char[], "item_42");                                           // item 42 name key
TITLE_DATA(0x200368, char[], "item_41");                                           // item 41 name key
TITLE_DATA(0x200374, char[], "item_40");                                           // item 40 name key
TITLE_DATA(0x200380, char[], "item_39");                                           // item 39 name key
TITLE_DATA(0x200388, char[], "item_38");                                           // item 38 name key
TITLE_DATA(0x200398, char[], "item_34");                                           // item 34 name key
TITLE_DATA(0x2003B4, char[], "item_32");                                           // item 32 name key
TITLE_DATA(0x2003C0, char[], "item_31");                                           // item 31 name key
TITLE_DATA(0x2003CC, char[], "item_30");                                           // item 30 name key
TITLE_DATA(0x2003DC, char[], "item_33");                                           // item 33 name key
TITLE_DATA(0x2003F4, char[], "item_21");                                           // item 21 name key
TITLE_DATA(0x2003FC, char[], "item_20");                                           // item 20 name key
TITLE_DATA(0x200408, char[], "item_19");                                           // item 19 name key
TITLE_DATA(0x200418, char[], "item_18");                                           // item 18 name key
TITLE_DATA(0x200428, char[], "item_16");                                           // item 16 name key
TITLE_DATA(0x200438, char[], "item_12");                                           // item 12 name key
TITLE_DATA(0x200448, char[], "item_10");                                           // item 10 name key
TITLE_DATA(0x200458, char[], "item_9");                                            // item 9 name key
TITLE_DATA(0x20046C, char[], "item_8");                                            // item 8 name key
TITLE_DATA(0x20047C, char[], "item_5");                                            // item 5 name key
TITLE_DATA(0x20048C, char[], "item_2");                                            // item 2 name key
TITLE_DATA(0x200498, char[], "item_1");                                            // item 1 name key
TITLE_DATA(0x2017CC, char[], "had that");                                          // quest item 2 again key
TITLE_DATA(0x2018B8, char[], "shop refusal 1");                                    // too few beans key 1
TITLE_DATA(0x2018CC, char[], "shop refusal 2");                                    // too few beans key 2
TITLE_DATA(0x2037FC, char[], "ten or more blocks free");                           // free blocks many key
TITLE_DATA(0x203818, char[], "1 blocks free");                                     // free blocks 1 key
TITLE_DATA(0x203830, char[], "2 blocks free");                                     // free blocks 2 key
TITLE_DATA(0x203848, char[], "3 blocks free");                                     // free blocks 3 key
TITLE_DATA(0x203860, char[], "4 blocks free");                                     // free blocks 4 key
TITLE_DATA(0x203878, char[], "5 blocks free");                                     // free blocks 5 key
TITLE_DATA(0x203890, char[], "6 blocks free");                                     // free blocks 6 key
TITLE_DATA(0x2038A8, char[], "7 blocks free");                                     // free blocks 7 key
TITLE_DATA(0x2038C0, char[], "8 blocks free");                                     // free blocks 8 key
TITLE_DATA(0x2038D8, char[], "9 blocks free");                                     // free blocks 9 key
TITLE_DATA(0x2038F0, char[], "please wait");                                       // save space wait key
TITLE_DATA(0x203904, char[], "second save notice");                                // save space notice key
TITLE_DATA(0x203918, char[], "task_41");                                           // task 41 key
TITLE_DATA(0x203934, char[], "task_40");                                           // task 40 key
TITLE_DATA(0x203950, char[], "task_39");                                           // task 39 key
TITLE_DATA(0x203970, char[], "task_38");                                           // task 38 key
TITLE_DATA(0x20398C, char[], "task_37");                                           // task 37 key
TITLE_DATA(0x2039A8, char[], "task_36");                                           // task 36 key
TITLE_DATA(0x2039C4, char[], "task_35");                                           // task 35 key
TITLE_DATA(0x2039E0, char[], "task_34");                                           // task 34 key
TITLE_DATA(0x2039FC, char[], "task_33");                                           // task 33 key
TITLE_DATA(0x203A18, char[], "task_32");                                           // task 32 key
TITLE_DATA(0x203A34, char[], "task_31");                                           // task 31 key
TITLE_DATA(0x203A50, char[], "task_30");                                           // task 30 key
TITLE_DATA(0x203A6C, char[], "task_29");                                           // task 29 key
TITLE_DATA(0x203A88, char[], "task_28");                                           // task 28 key
TITLE_DATA(0x203AA4, char[], "task_27");                                           // task 27 key
TITLE_DATA(0x203ABC, char[], "task_26");                                           // task 26 key
TITLE_DATA(0x203AD4, char[], "task_25");                                           // task 25 key
TITLE_DATA(0x203AEC, char[], "task_24");                                           // task 24 key
TITLE_DATA(0x203B00, char[], "task_22");                                           // task 22 key
TITLE_DATA(0x203B18, char[], "task_21");                                           // task 21 key
TITLE_DATA(0x203B2C, char[], "task_20");                                           // task 20 key
TITLE_DATA(0x203B44, char[], "task_19");                                           // task 19 key
TITLE_DATA(0x203B5C, char[], "task_18");                                           // task 18 key
TITLE_DATA(0x203B74, char[], "task_17");                                           // task 17 key
TITLE_DATA(0x203B8C, char[], "task_16");                                           // task 16 key
TITLE_DATA(0x203B9C, char[], "task_15");                                           // task 15 key
TITLE_DATA(0x203BB4, char[], "task_14");                                           // task 14 key
TITLE_DATA(0x203BCC, char[], "task_13");                                           // task 13 key
TITLE_DATA(0x203BE8, char[], "task_12");                                           // task 12 key
TITLE_DATA(0x203C00, char[], "task_11");                                           // task 11 key
TITLE_DATA(0x203C18, char[], "task_10");                                           // task 10 key
TITLE_DATA(0x203C30, char[], "task_9");                                            // task 9 key
TITLE_DATA(0x203C44, char[], "task_8");                                            // task 8 key
TITLE_DATA(0x203C60, char[], "task_7");                                            // task 7 key
TITLE_DATA(0x203C78, char[], "task_5");                                            // task 5 key
TITLE_DATA(0x203C90, char[], "task_4");                                            // task 4 key
TITLE_DATA(0x203CA8, char[], "task_3");                                            // task 3 key
TITLE_DATA(0x203CC0, char[], "task_2");                                            // task 2 key
TITLE_DATA(0x203CD8, char[], "task_1");                                            // task 1 key
TITLE_DATA(0x203CF4, char[], "task_0");                                            // task 0 key
TITLE_DATA(0x203D08, char[], "menus\\confirm.wav");                                // task sound name
TITLE_DATA(0x203D28, char[], "hud\\new task.tga");                                 // task panel name
TITLE_DATA(0x20F464, char[], "savemeta.xbx");                                      // save description file
TITLE_DATA(0x20F474, char[], "saveimage.xbx");                                     // save picture file
TITLE_DATA(0x20F484, char[], "U:");                                                // save drive
TITLE_DATA(0x2116D4, const char* [3],
           {"hud\\inventory16.tga", "hud\\inventory16.tga", "hud\\inventory16.tga"});  // save picture names
