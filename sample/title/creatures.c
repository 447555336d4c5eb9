// What src/title/creatures reads.
#include "title/title_data.h"

TITLE_DATA(0x68B04, u8[17], {0, 1, 2, 4, 5, 6, 7, 8, 9, 3, 9, 9, 9, 9, 9, 9, 9});  // reaction case numbers
TITLE_DATA(0x69350, u8[17], {8, 2, 0, 3, 4, 5, 6, 7, 8, 1, 8, 8, 8, 8, 8, 8, 8});  // creature start numbers
TITLE_DATA(0x9E078, u32[4], {0x9DF78, 0x9DF80, 0x9DF78, 0x9DF80});  // hands from which the spell opponent casts
TITLE_DATA(0x9F52C, u32[17],
           {0x9ED8A, 0x9EDB0, 0x9EDC7, 0x9EDFD, 0x9EEDF, 0x9EF57, 0x9EFF3, 0x9F009, 0x9F288, 0x9F0D7, 0x9F1EC, 0x9F18D,
            0x9F31A, 0x9F3EC, 0x9F063, 0x9F0B1, 0x9F3BE});         // his states
TITLE_DATA(0x204484, char[], "hop");                               // hop model name
TITLE_DATA(0x204494, f32, 0.8975979);                              // hop point angle
TITLE_DATA(0x204498, char[], "hop radius");                        // hop radius property
TITLE_DATA(0x2044A8, char[], "run path");                          // run path property
TITLE_DATA(0x2044B4, f32, 18.0);                                   // hop last frame
TITLE_DATA(0x2044B8, char[], "hop caught");                        // hopper sound suffix
TITLE_DATA(0x204504, char[], "throw target");                      // encounter throw target name
TITLE_DATA(0x20451C, char[], "throw start");                       // encounter throw start name
TITLE_DATA(0x204534, char[], "hit17");                             // thrower strike volume 17
TITLE_DATA(0x204540, char[], "hit16");                             // thrower strike volume 16
TITLE_DATA(0x20454C, char[], "hit15");                             // thrower strike volume 15
TITLE_DATA(0x204558, char[], "hit14");                             // thrower strike volume 14
TITLE_DATA(0x204580, char[], "hit1");                              // thrower strike volume 1
TITLE_DATA(0x204588, f32, 0.26);                                   // thrower turn unit
TITLE_DATA(0x2045D4, char[], "_ring2");                            // thrower ring 2 suffix
TITLE_DATA(0x2045E4, char[], "_ring1");                            // thrower ring 1 suffix
TITLE_DATA(0x20467C, char[], "h11");                               // helper model 11 suffix
TITLE_DATA(0x204688, char[], "h10");                               // helper model 10 suffix
TITLE_DATA(0x204710, char[], "_h2");                               // thrower helper 2 suffix
TITLE_DATA(0x20471C, char[], "_hand");                             // thrower hand object suffix
TITLE_DATA(0x20472C, char[], "_companion");                        // thrower companion suffix
TITLE_DATA(0x204768, char[], "count");                             // thrower count property
TITLE_DATA(0x2047A0, char[], "encounter 1");                       // encounter first object name
TITLE_DATA(0x2047AC, f32, 0.3);                                    // thrower right cosine
TITLE_DATA(0x2047B0, f32, -0.3);                                   // thrower left cosine
TITLE_DATA(0x2047C4, f32, 25.0);                                   // quake stamp end
TITLE_DATA(0x2047D4, f32, 20.0);                                   // quake stamp begin
TITLE_DATA(0x204C68, char[], "sound frames");                      // sound frames property
TITLE_DATA(0x204C78, char[], "sound 3");                           // third timed sound suffix
TITLE_DATA(0x204C80, char[], "sound 2");                           // second timed sound suffix
TITLE_DATA(0x204C88, char[], "sound 1");                           // first timed sound suffix
TITLE_DATA(0x204CA0, f32, 5.0);                                    // set piece path end
TITLE_DATA(0x204CA4, f32[11], {1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0});  // set piece rotation
TITLE_DATA(0x204CD0, char[], "traveller");                         // set piece traveller suffix
TITLE_DATA(0x204CDC, char[], "way");                               // set piece path name
TITLE_DATA(0x204CF8, char[], "models/second/");                    // set piece model folder
TITLE_DATA(0x204D0C, char[], "first model");                       // set piece first model name
TITLE_DATA(0x204D1C, char[], "second");                            // set piece second name
TITLE_DATA(0x204DC0, char[], "great crab");                        // special crab name
TITLE_DATA(0x204DCC, char[], "eye");                               // crab volume name
TITLE_DATA(0x204DDC, char[], "c13");                               // crab model 13 name
TITLE_DATA(0x204DE8, char[], "c12");                               // crab model 12 name
TITLE_DATA(0x204DF4, char[], "c11");                               // crab model 11 name
TITLE_DATA(0x204DFC, char[], "c10");                               // crab model 10 name
TITLE_DATA(0x204E08, char[], "c8");                                // crab model 8 name
TITLE_DATA(0x204E10, char[], "c7");                                // crab model 7 name
TITLE_DATA(0x204E28, char[], "c5");                                // crab model 5 name
TITLE_DATA(0x204E30, char[], "c4");                                // crab model 4 name
TITLE_DATA(0x204E34, char[], "c2");                                // crab model 2 name
TITLE_DATA(0x204E3C, char[], "c1");                                // crab model 1 name
TITLE_DATA(0x204E68, f64, 9.0);                                    // crab shot turn start frame
TITLE_DATA(0x204E70, f32, 200.0);                                  // crab slide speed
TITLE_DATA(0x204E74, f32, 3.0);                                    // crab turn speed
TITLE_DATA(0x204E78, f32, 0.05);                                   // crab landing turn step
TITLE_DATA(0x204E7C, f32, -0.33333334);                            // crab tumble braking
TITLE_DATA(0x204E80, f32, 0.6666667);                              // crab tumble speed factor
TITLE_DATA(0x204E84, f32, 150.0);                                  // crab least shot distance
TITLE_DATA(0x204EA8, char[], "release");                           // release animation property
TITLE_DATA(0x204EF0, char[], "spill");                             // spill animation property
TITLE_DATA(0x204F00, char[], "weak reaction");                     // weak animation property
TITLE_DATA(0x204F14, char[], "strong reaction");                   // strong animation property
TITLE_DATA(0x204F34, char[], "stand in%d");                        // stand in format
TITLE_DATA(0x204F40, char[], "spilled item");                      // spilled item property
TITLE_DATA(0x204F50, char[], "part d%d");                          // spill part 4 format
TITLE_DATA(0x204F5C, char[], "part c%d");                          // spill part 3 format
TITLE_DATA(0x204F68, char[], "p_%");                               // spill part 2 format
TITLE_DATA(0x204F6C, char[], "lnk");                               // linked name property
TITLE_DATA(0x204F70, char[], "part%d");                            // spill part 1 format
TITLE_DATA(0x204F78, char[], "lot");                               // second spill root name
TITLE_DATA(0x204F7C, char[], "creature number");                   // creature number property
TITLE_DATA(0x205120, char[], "struck");                            // stand in sound suffix
TITLE_DATA(0x205610, char[], "m10");                               // quake model 10 suffix
TITLE_DATA(0x2060B0, f32, 150.0);                                  // opponent speed
TITLE_DATA(0x206454, char[], "_swap");                             // swap effect suffix
TITLE_DATA(0x20646C, char[], "glow 2");                            // opponent second effect name
TITLE_DATA(0x20647C, char[], "glow 1");                            // opponent effect name
TITLE_DATA(0x206488, char[], "orb");                               // opponent idle object name
TITLE_DATA(0x2064E4, char[], "hand 2");                            // opponent second hand name
TITLE_DATA(0x2064F4, char[], "hand 1");                            // opponent first hand name
TITLE_DATA(0x206594, char[], "hide 4");                            // opponent hiding object 4 name
TITLE_DATA(0x2065A0, char[], "hide 3");                            // opponent hiding object 3 name
TITLE_DATA(0x2065AC, char[], "hide 2");                            // opponent hiding object 2 name
TITLE_DATA(0x2065B8, char[], "hide 1");                            // opponent hiding object 1 name
TITLE_DATA(0x2065C4, char[], "_end");                              // opponent third sound suffix
TITLE_DATA(0x2065D0, f32, 36.0);                                   // opponent swap frame
TITLE_DATA(0x2065D4, char[], "_mid");                              // opponent second sound suffix
TITLE_DATA(0x2065E4, char[], "_begin");                            // opponent first sound suffix
TITLE_DATA(0x206D60, f32, -0.05);                                  // negative turn step
TITLE_DATA(0x206D64, f32, 0.05);                                   // turn step
TITLE_DATA(0x207318, char[], "quaker");                            // quake creature name
TITLE_DATA(0x207320, char[], "quaker 2");                          // carrying quake creature name
TITLE_DATA(0x20732C, char[], "m11");                               // quake model 11 suffix
TITLE_DATA(0x207334, char[], "quake zone");                        // quake zone name
TITLE_DATA(0x207348, char[], "pause");                             // quake pause suffix
TITLE_DATA(0x207354, char[], "_emitter2");                         // quake emitter 2 suffix
TITLE_DATA(0x20736C, char[], "_emitter1");                         // quake emitter 1 suffix
TITLE_DATA(0x207388, char[], "station4");                          // quake station 4 name
TITLE_DATA(0x207398, char[], "station3");                          // quake station 3 name
TITLE_DATA(0x2073A8, char[], "station2");                          // quake station 2 name
TITLE_DATA(0x2073B8, char[], "station1");                          // quake station 1 name
TITLE_DATA(0x2073C8, f32, 1.0);                                    // quake level 13 value 3
TITLE_DATA(0x2073CC, f32, 1.0);                                    // quake level 13 value 1
TITLE_DATA(0x2073D0, char[], "_ring");                             // quake ring suffix
TITLE_DATA(0x2073E0, char[], "m8");                                // quake model 8 suffix
TITLE_DATA(0x2073EC, char[], "m9");                                // quake model 9 suffix
TITLE_DATA(0x2073F0, char[], "m5");                                // quake model 5 suffix
TITLE_DATA(0x2073F8, char[], "m7");                                // quake model 7 suffix
TITLE_DATA(0x207400, char[], "m6");                                // quake model 6 suffix
TITLE_DATA(0x207408, char[], "react");                             // quake reaction suffix
TITLE_DATA(0x207410, char[], "stamp");                             // quake stamp suffix
TITLE_DATA(0x20741C, f32, 18.0);                                   // quake start frame
TITLE_DATA(0x207420, char[], "shake");                             // quake effect property
TITLE_DATA(0x2076BC, char[], "rock");                              // first thrown part name
TITLE_DATA(0x2076C4, char[], "duel scenery");                      // duel scenery name
TITLE_DATA(0x2076E0, char[], "opponent start");                    // duel opponent start name
TITLE_DATA(0x2076F4, char[], "hero start");                        // duel hero start name
TITLE_DATA(0x207710, f64, 20.0);                                   // opponent turn end frame
TITLE_DATA(0x207718, f64, 10.0);                                   // opponent turn start frame
TITLE_DATA(0x207720, f32, 25.0);                                   // throw release frame b
TITLE_DATA(0x207730, char[], "fail two");                          // failed catch effect suffix
TITLE_DATA(0x20773C, char[], "fail one");                          // failed catch second effect suffix
TITLE_DATA(0x207748, char[], "held long");                         // overheld effect suffix
TITLE_DATA(0xC5450, u32[5], {0xC5034, 0xC50AA, 0xC53A5, 0xC5421, 0xC525A});  // standing attacker
TITLE_DATA(0x207984, char[], "one");                               // quick attacker mark
TITLE_DATA(0x207988, char[], "range");                             // attack range property
TITLE_DATA(0x207990, char[], "strike");                            // strike range property
TITLE_DATA(0x207998, char[], "shot time");                         // shot time property
TITLE_DATA(0x2079A4, char[], "shot %d");                           // attacker sound format
TITLE_DATA(0x2079B0, char[], "%s shot");                           // attacker effect format
TITLE_DATA(0x207BE8, char[], "prop");                              // thrower prop name
TITLE_DATA(0x207BF0, char[], "thrown prop");                       // thrower prop file
TITLE_DATA(0x207C08, char[], "props\\");                           // thrower prop folder
TITLE_DATA(0x207C18, char[], "_marker");                           // thrower marker suffix
TITLE_DATA(0x207C38, char[], "h9");                                // helper model 9 suffix
TITLE_DATA(0x207C44, char[], "h8");                                // helper model 8 suffix
TITLE_DATA(0x207C50, char[], "h7");                                // helper model 7 suffix
TITLE_DATA(0x207C5C, char[], "hit13");                             // thrower strike volume 13
TITLE_DATA(0x207C68, char[], "hit12");                             // thrower strike volume 12
TITLE_DATA(0x207C74, char[], "hit11");                             // thrower strike volume 11
TITLE_DATA(0x207C80, char[], "hit10");                             // thrower strike volume 10
TITLE_DATA(0x207C8C, char[], "hit9");                              // thrower strike volume 9
TITLE_DATA(0x207C98, char[], "hit8");                              // thrower strike volume 8
TITLE_DATA(0x207CA4, char[], "hit7");                              // thrower strike volume 7
TITLE_DATA(0x207CB0, char[], "hit6");                              // thrower strike volume 6
TITLE_DATA(0x207CBC, char[], "hit5");                              // thrower strike volume 5
TITLE_DATA(0x207CC8, char[], "hit4");                              // thrower strike volume 4
TITLE_DATA(0x207CD4, char[], "hit3");                              // thrower strike volume 3
TITLE_DATA(0x207CE0, char[], "hit2");                              // thrower strike volume 2
TITLE_DATA(0x207CEC, char[], "thrower 2");                         // thrower 2 name
TITLE_DATA(0x207D10, char[], "thrower 1");                         // thrower 1 name
TITLE_DATA(0x207D24, char[], "hand");                              // thrower hand node name
TITLE_DATA(0x207D2C, char[], "_h1");                               // thrower helper 1 suffix
TITLE_DATA(0x207D34, char[], "range");                             // thrower range property
TITLE_DATA(0x207D44, char[], "t6");                                // thrower model 6 suffix
TITLE_DATA(0x207D50, char[], "t5");                                // thrower model 5 suffix
TITLE_DATA(0x2123A8, f32[4], {60, 40, 20, 0});                     // encounter health steps, from stage 1 on
