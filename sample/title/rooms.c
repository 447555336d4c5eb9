// What src/title/rooms reads.
#include "title/title_data.h"

TITLE_DATA(0x208FE0, char[], "skipped 2 abcdefghijklmnopq");         // released part 13 name
TITLE_DATA(0x209128, char[], "skipped 1 abcdefghijklm");             // released part 1 name
TITLE_DATA(0x209940, char[], "kept model 4");                        // kept instance 4 name
TITLE_DATA(0x209B3C, f32, 10000.0);                                  // door reach squared
TITLE_DATA(0x209B98, f32, 0.75);                                     // door swing shape
TITLE_DATA(0x209BC4, char[], "sounds\\door_closes.wav");             // door closing sound
TITLE_DATA(0x209BE8, char[], "sounds\\door_opens.wav");              // door opening sound
TITLE_DATA(0x209C0C, char[], "second door closes.wav");              // second door closing sound
TITLE_DATA(0x209C28, char[], "second door opens.wav");               // second door opening sound
TITLE_DATA(0x209C44, char[], "door hall-tower");                     // second special door name
TITLE_DATA(0x209C60, char[], "special door closes.wav");             // special door closing sound
TITLE_DATA(0x209C84, char[], "special door opens.wav");              // special door opening sound
TITLE_DATA(0x209CAC, char[], "door 1 abcdefghijklmnopqrstuvwxyza");  // special door prefix
TITLE_DATA(0x209CD0, char[], "%s-%s");                               // door portal format
TITLE_DATA(0x209CE0, char[], "door ");                               // door prefix
TITLE_DATA(0x209CE8, f64, 0.2);                                      // door closing sound amount
TITLE_DATA(0x20E058, char[], "rom");                                 // room extension
TITLE_DATA(0x20E05C, char[], "kept model 9");                        // kept instance 9 name
TITLE_DATA(0x20E088, char[], "kept model 8");                        // kept instance 8 name
TITLE_DATA(0x20E0B4, char[], "kept model 7");                        // kept instance 7 name
TITLE_DATA(0x20E0CC, char[], "kept model 6");                        // kept instance 6 name
TITLE_DATA(0x20E0E4, char[], "kept model 5");                        // kept instance 5 name
TITLE_DATA(0x20E104, char[], "kept model 3");                        // kept instance 3 name
TITLE_DATA(0x20E11C, char[], "kept model 2");                        // kept instance 2 name
TITLE_DATA(0x20E130, char[], "kept model 1");                        // kept instance 1 name
TITLE_DATA(0x20E148, char[], "friend");                              // frozen apart name
TITLE_DATA(0x20E154, char[], "skipped 8 abcdefghijklmnop");          // skipped instance 8 prefix
TITLE_DATA(0x20E170, char[], "skipped 7 abcdefghijklmnopq");         // skipped instance 7 prefix
TITLE_DATA(0x20E18C, char[], "skipped 6 abcdefghijklmnopq");         // skipped instance 6 prefix
TITLE_DATA(0x20E1A8, char[], "skipped 5 abcdefghijklmnopq");         // skipped instance 5 prefix
TITLE_DATA(0x20E1C4, char[], "skipped 4 abcdefghijklmnopqr");        // skipped instance 4 prefix
TITLE_DATA(0x20E1E4, char[], "skipped 3 abcdefghijklmnop");          // skipped instance 3 prefix
TITLE_DATA(0x20E200, char[], "%s.rom");                              // room file format
TITLE_DATA(0x20E208, char[], "exit");                                // no respawn point name
TITLE_DATA(0x20E214, char[], "closed room");                         // short sighted room name
