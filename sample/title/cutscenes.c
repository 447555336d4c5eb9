// What src/title/cutscenes reads.
#include "title/title_data.h"

TITLE_DATA(0xCE2F0, u32[3], {0xCE2C8, 0xCE2D8, 0xCE2EA});  // shadow texture cases: 256, 512, no change
TITLE_DATA(0xCE2FC, u8[41], {0, 1, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2,
                             2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2});  // for cutscenes 3 to 43
TITLE_DATA(0xCE354, u32[2], {0xCE34B, 0xCE350});                                            // restore, no change
TITLE_DATA(0xCE35C, u8[40], {0, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1,
                             1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1});  // for cutscenes 4 to 43
TITLE_DATA(0xD0B94, u32[20],
           {0xCFB44, 0xCFC0A, 0xCFCE2, 0xCFF5A, 0xD0287, 0xD02C1, 0xD03C9, 0xD0433, 0xD04C2, 0xD04FF,
            0xD055B, 0xD05C6, 0xD060A, 0xD0812, 0xD08F1, 0xD0961, 0xD09C3, 0xD0A5E, 0xD0A77, 0xD0B83});  // timelines
TITLE_DATA(
    0xD0BE4, u8[43],
    {0,  1,  2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12, 13, 14, 15, 16, 17, 19, 19, 19, 19,
     19, 19, 19, 19, 19, 19, 19, 19, 19, 19, 19, 19, 19, 19, 19, 19, 18, 19, 19, 19, 19});  // for cutscenes 1 to 43
TITLE_DATA(0xD382C, u32[24], {0xD1D3F, 0xD1F4A, 0xD1F6A, 0xD2182, 0xD2D9F, 0xD2DFD, 0xD2E15, 0xD2E60, 0xD2EBE,
                              0xD3017, 0xD3230, 0xD32AB, 0xD33DB, 0xD33FB, 0xD342F, 0xD349D, 0xD34EF, 0xD3586,
                              0xD359E, 0xD35B6, 0xD35FE, 0xD362B, 0xD366D, 0xD380D});  // opening actions
TITLE_DATA(
    0xD388C, u8[43],
    {23, 23, 9,  23, 23, 23, 23, 8,  23, 8,  0,  4,  23, 13, 5,  7,  11, 14, 15, 16, 17, 18,
     23, 23, 23, 23, 23, 23, 23, 23, 23, 23, 23, 23, 23, 23, 23, 23, 23, 23, 23, 23, 23});  // for cutscenes 1 to 43
TITLE_DATA(0xD3D54, u32[14],
           {0xD3900, 0xD39CB, 0xD3A2C, 0xD3A33, 0xD3A4B, 0xD3A69, 0xD3AA1, 0xD3B76, 0xD3C6D, 0xD3C7C, 0xD3C95, 0xD3D29,
            0xD3D2E, 0xD3D33});  // closing actions
TITLE_DATA(0xD3D8C, u8[37],
           {13, 6,  13, 6,  0,  1,  2,  3,  4,  5,  7,  8,  9,  10, 11, 12, 13, 13, 13,
            13, 13, 13, 13, 13, 13, 13, 13, 13, 13, 13, 13, 13, 13, 13, 13, 13, 13});  // for cutscenes 7 to 43
TITLE_DATA(0x1FAC48, char[], "cellar");                                                // narrow bounds room name
TITLE_DATA(0x1FAC60, f32, 1.5);                                                        // default x scale
TITLE_DATA(0x1FACD8, f32, 2.0);                                                        // default y scale
TITLE_DATA(0x1FACE0, char[], "worn 8");                                                // worn effect 8 name
TITLE_DATA(0x1FACF4, char[], "worn 7");                                                // worn effect 7 name
TITLE_DATA(0x1FAD08, char[], "worn 6");                                                // worn effect 6 name
TITLE_DATA(0x1FAD1C, char[], "worn 5");                                                // worn effect 5 name
TITLE_DATA(0x1FAD30, char[], "worn 4");                                                // worn effect 4 name
TITLE_DATA(0x1FAD48, char[], "worn 3");                                                // worn effect 3 name
TITLE_DATA(0x1FAD5C, char[], "worn 2");                                                // worn effect 2 name
TITLE_DATA(0x1FAD70, char[], "worn 1");                                                // worn effect 1 name
TITLE_DATA(0x1FADA0, char[], "worn1");                                                 // worn frame 1 name
TITLE_DATA(0x1FAF1C, char[], "head");                                                  // head word
TITLE_DATA(0x1FC89C, char[], "%s%d");                                                  // numbered name format
TITLE_DATA(0x1FC8AC, f32, 110.0);                                                      // cutscene bar height
TITLE_DATA(0x200954, char[], "room b");                                                // closing room b name
TITLE_DATA(0x200E24, char[], "r05");                                                   // first meeting room name
TITLE_DATA(0x200E30, char[], "r06");                                                   // second meeting room name
TITLE_DATA(0x200E44, char[], "r07");                                                   // third meeting room name
TITLE_DATA(0x200E6C, char[], "r12");                                                   // gathering room name
TITLE_DATA(0x2045A8, char[], "companion 2");                                           // second companion name
TITLE_DATA(0x205048, f32, 100.0);                                                      // flickering light reach spread
TITLE_DATA(0x2054A8, char[], "look");                                                  // expression frame name
TITLE_DATA(0x2075E0, char[], "duellist");                                              // duel opponent second name
TITLE_DATA(0x2075EC, char[], "duel effect 2");                                         // opponent duel effect name
TITLE_DATA(0x2075FC, char[], "duel effect 1");                                         // hero duel effect name
TITLE_DATA(0x207A20, f32, 650.0);                                                      // room effect last end tick
TITLE_DATA(0x207E88, char[], "brief");                                                 // brief object name
TITLE_DATA(0x207F18, char[], "after");                                                 // changing frame name
TITLE_DATA(0x207F58, char[], "hook");                                                  // hung effect parent name
TITLE_DATA(0x207FB4, char[], "lamp owner 1");                                          // lamp owner 1 name
TITLE_DATA(0x207FC4, char[], "l21");                                                   // lamp lit object 21 name
TITLE_DATA(0x207FEC, char[], "loose ribbon");                                          // replaced object name
TITLE_DATA(0x2080CC, char[], "gone9");                                                 // vanishing object 9 name
TITLE_DATA(0x208130, char[], "back2");                                                 // returning object 2 name
TITLE_DATA(0x208168, char[], "back5");                                                 // returning object 5 name
TITLE_DATA(0x20817C, char[], "sitter_b");                                              // second sitter word
TITLE_DATA(0x208190, char[], "sitter_a");                                              // first sitter word
TITLE_DATA(0x2081BC, char[], "guest_b");                                               // second walker word
TITLE_DATA(0x2081DC, char[], "face 1");                                                // first changing face name
TITLE_DATA(0x2081EC, char[], "guest_a");                                               // first walker word
TITLE_DATA(0x2081FC, char[], "listener_0");                                            // sitter base name
TITLE_DATA(0x208208, char[], "visitor_0");                                             // walker base name
TITLE_DATA(0x2082E8, char[], "arrival 1");                                             // first arriving object name
TITLE_DATA(0x2082F8, char[], "arrival 2");                                             // second arriving object name
TITLE_DATA(0x20830C, char[], "prop c");                                                // closing prop c name
TITLE_DATA(0x208330, char[], "closing 2");                                             // second closing frame name
TITLE_DATA(0x20833C, char[], "closing 4");                                             // fourth closing frame name
TITLE_DATA(0x208348, char[], "closing 1");                                             // first closing frame name
TITLE_DATA(0x208354, char[], "closing 3");                                             // third closing frame name
TITLE_DATA(0x208360, char[], "middle 2");                                              // second middle frame name
TITLE_DATA(0x20836C, char[], "middle 1");                                              // first middle frame name
TITLE_DATA(0x20838C, char[], "opening 1");                                             // first opening frame name
TITLE_DATA(0x2083A8, char[], "gone10");                                                // vanishing object 10 name
TITLE_DATA(0x2083C8, char[], "prop a");                                                // closing prop a name
TITLE_DATA(0x2083F4, char[], "guest");                                                 // duel guest name
TITLE_DATA(0x208434, char[], "gate");                                                  // garden gate name
TITLE_DATA(0x208440, char[], "garden");                                                // garden props name
TITLE_DATA(0x2084D8, char[], "lamp");                                                  // garden lamp name
TITLE_DATA(0x208540, char[], "back1");                                                 // returning object 1 name
TITLE_DATA(0x208570, char[], "speaker");                                               // expressive object name
TITLE_DATA(0x208758, char[], "opening 2");                                             // chained opening cutscene name
TITLE_DATA(0x2087D0, char[], "lip");                                                   // lip word
TITLE_DATA(0x2087D8, char[], "face");                                                  // face name
TITLE_DATA(0x2087FC, char[], "neck");                                                  // face word 9
TITLE_DATA(0x20880C, char[], "hair");                                                  // face word 8
TITLE_DATA(0x20881C, char[], "hair");                                                  // face word 7
TITLE_DATA(0x20882C, char[], "ear");                                                   // face word 6
TITLE_DATA(0x208834, char[], "jaw");                                                   // face word 5
TITLE_DATA(0x208840, char[], "chin");                                                  // face word 4
TITLE_DATA(0x208850, char[], "cheek");                                                 // face word 3
TITLE_DATA(0x208864, char[], "nose");                                                  // face word 2
TITLE_DATA(0x208874, char[], "brow");                                                  // face word 1
TITLE_DATA(0x208880, char[], "hands");                                                 // hand name
TITLE_DATA(0x20888C, char[], "hand");                                                  // hand word
TITLE_DATA(0x208898, char[], "coat");                                                  // second kept part name
TITLE_DATA(0x2088A4, char[], "body");                                                  // first kept part name
TITLE_DATA(0x2088B0, char[], "eye");                                                   // kept part word
TITLE_DATA(0x2088B4, char[], "mute 2");                                                // second silent actor name
TITLE_DATA(0x2088C0, char[], "mute 1");                                                // first silent actor name
TITLE_DATA(0x2088CC, char[], "TALKER7");                                               // talker 7 word
TITLE_DATA(0x2088E0, char[], "TALKER6");                                               // talker 6 word
TITLE_DATA(0x2088F4, char[], "TALKER5");                                               // talker 5 word
TITLE_DATA(0x208900, char[], "TALKER4");                                               // talker 4 word
TITLE_DATA(0x20890C, char[], "TALKER3");                                               // talker 3 word
TITLE_DATA(0x208920, char[], "TALKER2");                                               // talker 2 word
TITLE_DATA(0x208930, char[], "TALKER1");                                               // talker 1 word
TITLE_DATA(0x208A78, char[], "worn5");                                                 // worn frame 5 name
TITLE_DATA(0x208A80, char[], "worn4");                                                 // worn frame 4 name
TITLE_DATA(0x208A88, char[], "worn3");                                                 // worn frame 3 name
TITLE_DATA(0x208A94, char[], "worn2");                                                 // worn frame 2 name
TITLE_DATA(0x208AB0, char[], "fisher");                                                // first bare actor name
TITLE_DATA(0x208ABC, char[], "%s_%d");                                                 // numbered part format
TITLE_DATA(0x208AEC, char[], "%s-%d");                                                 // barred name format
TITLE_DATA(0x208AF4, char[], "%s%02d");                                                // two digit name format
TITLE_DATA(0x208AFC, char[], "SCENE_");                                                // cutscene name mark
TITLE_DATA(0x208B04, char[], "cutscenes/%s/");                                         // folder of an episode
TITLE_DATA(0x208C70, char[], "follower");                                              // following object name
TITLE_DATA(0x208CF4, char[], "face 2");                                                // second changing face name
TITLE_DATA(0x208D04, char[], "r03");                                                   // second cut room name
TITLE_DATA(0x208D14, char[], "late object 3");                                         // late object 3 name
TITLE_DATA(0x208D28, char[], "late object 2");                                         // late object 2 name
TITLE_DATA(0x208D3C, char[], "late object 1");                                         // late object 1 name
TITLE_DATA(0x208D50, char[], "calm face 2");                                           // second calm face name
TITLE_DATA(0x208D60, char[], "calm face 1");                                           // first calm face name
TITLE_DATA(0x208D74, char[], "gone8");                                                 // vanishing object 8 name
TITLE_DATA(0x208D80, char[], "gone7");                                                 // vanishing object 7 name
TITLE_DATA(0x208D8C, char[], "gone6");                                                 // vanishing object 6 name
TITLE_DATA(0x208D98, char[], "gone5");                                                 // vanishing object 5 name
TITLE_DATA(0x208DA4, char[], "gone4");                                                 // vanishing object 4 name
TITLE_DATA(0x208DB0, char[], "gone3");                                                 // vanishing object 3 name
TITLE_DATA(0x208DBC, char[], "gone2");                                                 // vanishing object 2 name
TITLE_DATA(0x208DD0, char[], "gone1");                                                 // vanishing object 1 name
TITLE_DATA(0x208DF0, char[], "r20");                                                   // overlook room name
TITLE_DATA(0x208DF8, char[], "gaze");                                                  // second expression frame name
TITLE_DATA(0x208E04, char[], "whole");                                                 // broken object name
TITLE_DATA(0x208E14, char[], "shard8");                                                // shard 8 name
TITLE_DATA(0x208E1C, char[], "shard7");                                                // shard 7 name
TITLE_DATA(0x208E24, char[], "shard6");                                                // shard 6 name
TITLE_DATA(0x208E2C, char[], "shard5");                                                // shard 5 name
TITLE_DATA(0x208E34, char[], "shard4");                                                // shard 4 name
TITLE_DATA(0x208E3C, char[], "shard3");                                                // shard 3 name
TITLE_DATA(0x208E44, char[], "shard2");                                                // shard 2 name
TITLE_DATA(0x208E4C, char[], "shard1");                                                // shard 1 name
TITLE_DATA(0x208E54, char[], "opening 2");                                             // second opening frame name
TITLE_DATA(0x208E68, char[], "back18");                                                // returning object 18 name
TITLE_DATA(0x208E70, char[], "back17");                                                // returning object 17 name
TITLE_DATA(0x208E7C, char[], "back16");                                                // returning object 16 name
TITLE_DATA(0x208E94, char[], "back15");                                                // returning object 15 name
TITLE_DATA(0x208EA8, char[], "back14");                                                // returning object 14 name
TITLE_DATA(0x208EBC, char[], "back13");                                                // returning object 13 name
TITLE_DATA(0x208ED4, char[], "back12");                                                // returning object 12 name
TITLE_DATA(0x208EEC, char[], "back11");                                                // returning object 11 name
TITLE_DATA(0x208F00, char[], "back10");                                                // returning object 10 name
TITLE_DATA(0x208F14, char[], "back9");                                                 // returning object 9 name
TITLE_DATA(0x208F28, char[], "back8");                                                 // returning object 8 name
TITLE_DATA(0x208F3C, char[], "back7");                                                 // returning object 7 name
TITLE_DATA(0x208F50, char[], "back6");                                                 // returning object 6 name
TITLE_DATA(0x208F68, char[], "back4");                                                 // returning object 4 name
TITLE_DATA(0x208F7C, char[], "back3");                                                 // returning object 3 name
TITLE_DATA(0x208F90, char[], "flick%02d");                                             // flicker frame format
TITLE_DATA(0x208F9C, char[], "before");                                                // changing object name
TITLE_DATA(0x208FA8, char[], "leader");                                                // leading object name
TITLE_DATA(0x208FB8, char[], "early");                                                 // early frame name
TITLE_DATA(0x208FCC, char[], "late");                                                  // late frame name
TITLE_DATA(0x208FDC, f32, 100.0);                                                      // frame change tick
TITLE_DATA(0x208FFC, char[], "released part 12");                                      // released part 12 name
TITLE_DATA(0x209018, char[], "released part 11");                                      // released part 11 name
TITLE_DATA(0x209034, char[], "released part 10");                                      // released part 10 name
TITLE_DATA(0x209054, char[], "released part 09");                                      // released part 9 name
TITLE_DATA(0x209070, char[], "released part 08");                                      // released part 8 name
TITLE_DATA(0x20908C, char[], "released part 07");                                      // released part 7 name
TITLE_DATA(0x2090A8, char[], "released part 06");                                      // released part 6 name
TITLE_DATA(0x2090C4, char[], "released part 05");                                      // released part 5 name
TITLE_DATA(0x2090E0, char[], "released part 04");                                      // released part 4 name
TITLE_DATA(0x2090F8, char[], "released part 03");                                      // released part 3 name
TITLE_DATA(0x209110, char[], "released part 02");                                      // released part 2 name
TITLE_DATA(0x209260, char[], "door leaf");                                             // turned door part name
TITLE_DATA(0x20928C, char[], "barrier");                                               // meeting barrier part name
TITLE_DATA(0x2092D0, char[], "light c");                                               // closing light c name
TITLE_DATA(0x2092DC, char[], "light b");                                               // closing light b name
TITLE_DATA(0x2092E8, char[], "light a");                                               // closing light a name
TITLE_DATA(0x2092F4, char[], "flame b");                                               // closing flame b name
TITLE_DATA(0x209304, char[], "flame a");                                               // closing flame a name
TITLE_DATA(0x209318, char[], "part f");                                                // closing part f name
TITLE_DATA(0x209330, char[], "part e");                                                // closing part e name
TITLE_DATA(0x209344, char[], "part d");                                                // closing part d name
TITLE_DATA(0x209358, char[], "part c");                                                // closing part c name
TITLE_DATA(0x20936C, char[], "part b");                                                // closing part b name
TITLE_DATA(0x209380, char[], "part a");                                                // closing part a name
TITLE_DATA(0x2093A0, char[], "panel b");                                               // cutscene 10 part b name
TITLE_DATA(0x2093B4, char[], "panel a");                                               // cutscene 10 part a name
TITLE_DATA(0x2093C4, char[], "shutter");                                               // cutscene 10 room part name
TITLE_DATA(0x209410, char[], "scaffold");                                              // closing single part name
TITLE_DATA(0x20942C, char[], "prop b");                                                // closing prop b name
TITLE_DATA(0x20943C, char[], "load");                                                  // carrier load name
TITLE_DATA(0x2095D4, char[], "lamp owner 6");                                          // lamp owner 6 name
TITLE_DATA(0x209684, char[], "lamp owner 5");                                          // lamp owner 5 name
TITLE_DATA(0x209698, char[], "lamp owner 4");                                          // lamp owner 4 name
TITLE_DATA(0x2096AC, char[], "lamp owner 3");                                          // lamp owner 3 name
TITLE_DATA(0x2096C0, char[], "lamp owner 7");                                          // lamp owner 7 name
TITLE_DATA(0x2096D0, char[], "lamp owner 2");                                          // lamp owner 2 name
TITLE_DATA(0x209714, char[], "l22");                                                   // lamp lit object 22 name
TITLE_DATA(0x20971C, char[], "glass");                                                 // garden lamp part name
TITLE_DATA(0x2098CC, char[], "leaf");                                                  // hub leaves name
TITLE_DATA(0x2098EC, char[], "stone");                                                 // hub stones name
TITLE_DATA(0x209908, char[], "hub part c");                                            // hub part c name
TITLE_DATA(0x209924, char[], "hub part b");                                            // hub part b name
TITLE_DATA(0x20995C, char[], "%d");                                                    // episode number format
TITLE_DATA(0x209960, char[], "%s.seq");                                                // episode file format
TITLE_DATA(0x209968, char[], "scene_%s");                                              // cutscene folder format
TITLE_DATA(0x209974, f32, 600.0);                                                      // ending cutscene length
TITLE_DATA(0x20A0C8, char[], "zone");                                                  // zone object name
TITLE_DATA(0x20A0D0, char[], "l23");                                                   // lamp lit object 23 name
TITLE_DATA(0x20A0D8, char[], "l20");                                                   // lamp lit object 20 name
TITLE_DATA(0x20A0F4, char[], "l19");                                                   // lamp lit object 19 name
TITLE_DATA(0x20A104, char[], "l18");                                                   // lamp lit object 18 name
TITLE_DATA(0x20A118, char[], "l17");                                                   // lamp lit object 17 name
TITLE_DATA(0x20A120, char[], "l16");                                                   // lamp lit object 16 name
TITLE_DATA(0x20A134, char[], "l15");                                                   // lamp lit object 15 name
TITLE_DATA(0x20A148, char[], "l14");                                                   // lamp lit object 14 name
TITLE_DATA(0x20A15C, char[], "l13");                                                   // lamp lit object 13 name
TITLE_DATA(0x20A170, char[], "l12");                                                   // lamp lit object 12 name
TITLE_DATA(0x20A18C, char[], "l11");                                                   // lamp lit object 11 name
TITLE_DATA(0x20A1A0, char[], "l10");                                                   // lamp lit object 10 name
TITLE_DATA(0x20A1B4, char[], "l9");                                                    // lamp lit object 9 name
TITLE_DATA(0x20A1C8, char[], "l8");                                                    // lamp lit object 8 name
TITLE_DATA(0x20A1DC, char[], "l7");                                                    // lamp lit object 7 name
TITLE_DATA(0x20A1E4, char[], "l6");                                                    // lamp lit object 6 name
TITLE_DATA(0x20A1F8, char[], "l5");                                                    // lamp lit object 5 name
TITLE_DATA(0x20A20C, char[], "l3");                                                    // lamp lit object 3 name
TITLE_DATA(0x20A214, char[], "l2");                                                    // lamp lit object 2 name
TITLE_DATA(0x20A21C, char[], "l1");                                                    // lamp lit object 1 name
TITLE_DATA(0x20A224, char[], "lamp light %d");                                         // lamp light name format
TITLE_DATA(0x20A234, char[], "lamp %d");                                               // lamp effect name format
TITLE_DATA(0x20A248, f32, 2.0);                                                        // first lamp z
TITLE_DATA(0x20A24C, f32, 5.0);                                                        // first lamp y
TITLE_DATA(0x20A254, char[], "lamp");                                                  // lamp parent name
TITLE_DATA(0x20A25C, f32, 120.0);                                                      // scenery change tick
TITLE_DATA(0x20A260, char[], "scene b2");                                              // second scenery 2 name
TITLE_DATA(0x20A278, char[], "scene b1");                                              // second scenery 1 name
TITLE_DATA(0x20A28C, char[], "scene a2");                                              // first scenery 2 name
TITLE_DATA(0x20A2A0, char[], "scene a1");                                              // first scenery 1 name
TITLE_DATA(0x20A2B0, f32, 500.0);                                                      // duel effects end tick
TITLE_DATA(0x20A2B4, char[], " 2");                                                    // second charge suffix
TITLE_DATA(0x20A2B8, char[], " 1");                                                    // first charge suffix
TITLE_DATA(0x20A2BC, f32, 420.0);                                                      // duel charges tick
TITLE_DATA(0x20A2C0, char[], "sparks 2 right");                                        // second spark 2 name
TITLE_DATA(0x20A2DC, char[], "sparks 2 left");                                         // second spark 1 name
TITLE_DATA(0x20A2F4, char[], "sparks 1 right");                                        // first spark 2 name
TITLE_DATA(0x20A30C, char[], "sparks 1 left");                                         // first spark 1 name
TITLE_DATA(0x20A324, f32, 250.0);                                                      // duel wipe tick
TITLE_DATA(0x20A328, f32, 200.0);                                                      // hall lamps tick
TITLE_DATA(0x20A32C, f32, 150.0);                                                      // hero beam tick
TITLE_DATA(0x20A330, f32, 100.0);                                                      // opponent beam tick
TITLE_DATA(0x20A33C, f32, 50.0);                                                       // duel effects begin tick
TITLE_DATA(0x20A340, char[], "aside 3");                                               // duel hidden object 3 name
TITLE_DATA(0x20A354, char[], "aside 2");                                               // duel hidden object 2 name
TITLE_DATA(0x20A360, char[], "aside 1");                                               // duel hidden object 1 name
TITLE_DATA(0x20A378, f64, 600.5);                                                      // room effect last begin tick
TITLE_DATA(0x20A380, f64, 500.5);                                                      // room effect second begin tick
TITLE_DATA(0x20A39C, char[], "room glow");                                             // room effect class name
TITLE_DATA(0x20A3B4, char[], "rg");                                                    // room effect name
TITLE_DATA(0x20A3B8, f32, 320.0);                                                      // target glow end tick
TITLE_DATA(0x20A3BC, char[], " bolt");                                                 // launched effect suffix
TITLE_DATA(0x20A3D0, char[], "shooter charge");                                        // shooter charge name
TITLE_DATA(0x20A3F8, char[], "absent");                                                // absent object name
TITLE_DATA(0x20A408, char[], "flicker 8 c");                                           // flicker group 8 frame 3 name
TITLE_DATA(0x20A424, char[], "flicker 8 b");                                           // flicker group 8 frame 2 name
TITLE_DATA(0x20A440, char[], "flicker 8 a");                                           // flicker group 8 frame 1 name
TITLE_DATA(0x20A45C, char[], "flicker 7 c");                                           // flicker group 7 frame 3 name
TITLE_DATA(0x20A478, char[], "flicker 7 b");                                           // flicker group 7 frame 2 name
TITLE_DATA(0x20A494, char[], "flicker 7 a");                                           // flicker group 7 frame 1 name
TITLE_DATA(0x20A4B0, char[], "flicker 6 c");                                           // flicker group 6 frame 3 name
TITLE_DATA(0x20A4CC, char[], "flicker 6 b");                                           // flicker group 6 frame 2 name
TITLE_DATA(0x20A4E8, char[], "flicker 6 a");                                           // flicker group 6 frame 1 name
TITLE_DATA(0x20A504, char[], "flicker 5 c");                                           // flicker group 5 frame 3 name
TITLE_DATA(0x20A520, char[], "flicker 5 b");                                           // flicker group 5 frame 2 name
TITLE_DATA(0x20A53C, char[], "flicker 5 a");                                           // flicker group 5 frame 1 name
TITLE_DATA(0x20A558, char[], "flicker 4 c");                                           // flicker group 4 frame 3 name
TITLE_DATA(0x20A574, char[], "flicker 4 b");                                           // flicker group 4 frame 2 name
TITLE_DATA(0x20A590, char[], "flicker 4 a");                                           // flicker group 4 frame 1 name
TITLE_DATA(0x20A5AC, char[], "flicker 3 c");                                           // flicker group 3 frame 3 name
TITLE_DATA(0x20A5C4, char[], "flicker 3 b");                                           // flicker group 3 frame 2 name
TITLE_DATA(0x20A5DC, char[], "flicker 3 a");                                           // flicker group 3 frame 1 name
TITLE_DATA(0x20A5F4, char[], "flicker 2 c");                                           // flicker group 2 frame 3 name
TITLE_DATA(0x20A60C, char[], "flicker 2 b");                                           // flicker group 2 frame 2 name
TITLE_DATA(0x20A624, char[], "flicker 2 a");                                           // flicker group 2 frame 1 name
TITLE_DATA(0x20A63C, char[], "flicker 1 c");                                           // flicker group 1 frame 3 name
TITLE_DATA(0x20A654, char[], "flicker 1 b");                                           // flicker group 1 frame 2 name
TITLE_DATA(0x20A66C, char[], "flicker 1 a");                                           // flicker group 1 frame 1 name
TITLE_DATA(0x20A684, f32, 300.0);                                                      // flickering light least reach
TITLE_DATA(0x20A688, char[], "flicker");                                               // flickering light name
TITLE_DATA(0x20A694, char[], "fire place elsewhere");  // flickering light second owner name
TITLE_DATA(0x20A6B0, char[], "fire place");            // flickering light owner name
TITLE_DATA(0x20A6BC, char[], "hung elsewhere");        // hung effect second name
TITLE_DATA(0x20A6D4, char[], "hung");                  // hung effect name
TITLE_DATA(0x20A6DC, f32, 200.0);                      // first wipe end tick
TITLE_DATA(0x20A6E0, f32, 100.0);                      // first wipe begin tick
TITLE_DATA(0x20A6E4, char[], "unlit 3");               // unlit object 3 name
TITLE_DATA(0x20A6F0, char[], "unlit 2");               // unlit object 2 name
TITLE_DATA(0x20A6FC, char[], "unlit 1");               // unlit object 1 name
TITLE_DATA(0x20A708, char[], "hall14");                // hall lamp 14 name
TITLE_DATA(0x20A718, char[], "hall13");                // hall lamp 13 name
TITLE_DATA(0x20A728, char[], "hall12");                // hall lamp 12 name
TITLE_DATA(0x20A738, char[], "hall11");                // hall lamp 11 name
TITLE_DATA(0x20A740, char[], "hall10");                // hall lamp 10 name
TITLE_DATA(0x20A748, char[], "hall9");                 // hall lamp 9 name
TITLE_DATA(0x20A750, char[], "hall8");                 // hall lamp 8 name
TITLE_DATA(0x20A758, char[], "hall7");                 // hall lamp 7 name
TITLE_DATA(0x20A760, char[], "hall6");                 // hall lamp 6 name
TITLE_DATA(0x20A768, char[], "hall5");                 // hall lamp 5 name
TITLE_DATA(0x20A770, char[], "hall4");                 // hall lamp 4 name
TITLE_DATA(0x20A778, char[], "hall3");                 // hall lamp 3 name
TITLE_DATA(0x20A780, char[], "hall2");                 // hall lamp 2 name
TITLE_DATA(0x20A788, char[], "hall1");                 // hall lamp 1 name
TITLE_DATA(0x20C150, char[], "point_00");              // swinging point name
TITLE_DATA(0x20C844, f32, 3.1415927);                  // swing half wave
TITLE_DATA(0x20F424, char[], ".xmv");                  // movie ending
TITLE_DATA(0x20FDFC, char[], "key");                   // camera key keyword
TITLE_DATA(0x20FE04, char[], "keys");                  // camera keys section
TITLE_DATA(0x20FE10, char[], "face");                  // sequence part 4 keyword
TITLE_DATA(0x20FE1C, char[], "view");                  // sequence part 1 keyword
TITLE_DATA(0x20FE28, char[], "light");                 // sequence part 3 keyword
TITLE_DATA(0x20FE38, char[], "actor");                 // sequence part 2 keyword
TITLE_DATA(0x20FE44, char[], "prop");                  // sequence part 0 keyword
TITLE_DATA(0x20FE50, char[], "first");                 // sequence second keyword
TITLE_DATA(0x218888, const char* [44], { [6] = "ride", [18] = "finale", [36] = "parting" });  // cutscene names
TITLE_DATA(0x218938, u32, 44);                                                                // cutscene count
TITLE_DATA(0x21AD04, u16[7], {30, 90, 150, 210, 270, 330, 390});                              // subtitle ticks
TITLE_DATA(0x21AD14, u16[7], {40, 100, 160, 220, 280, 340, 400});  // subtitle ticks language 5
TITLE_DATA(0x21B0F0, u8[4], {11, 12, 13, 14});                     // first swinging list
TITLE_DATA(0x21B0F4, u8[7], {21, 22, 23, 24, 25, 26, 27});         // second swinging list
