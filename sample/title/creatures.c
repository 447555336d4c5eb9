// What src/title/creatures reads.
#include "title/title_data.h"

TITLE_DATA(0x68B04, u8[17], {0, 1, 2, 4, 5, 6, 7, 8, 9, 3, 9, 9, 9, 9, 9, 9, 9});  // reaction case numbers
TITLE_DATA(0x69350, u8[17], {8, 2, 0, 3, 4, 5, 6, 7, 8, 1, 8, 8, 8, 8, 8, 8, 8});  // creature start numbers
TITLE_DATA(0x9E078, u32[4], {0x9DF78, 0x9DF80, 0x9DF78, 0x9DF80});  // hands from which the spell opponent casts
TITLE_DATA(0x9F52C, u32[17],
           {0x9ED8A, 0x9EDB0, 0x9EDC7, 0x9EDFD, 0x9EEDF, 0x9EF57, 0x9EFF3, 0x9F009, 0x9F288, 0x9F0D7, 0x9F1EC, 0x9F18D,
            0x9F31A, 0x9F3EC, 0x9F063, 0x9F0B1, 0x9F3BE});         // his states
TITLE_DATA(0x204CA4, f32[11], {1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0});  // set piece rotation
TITLE_DATA(0x204E68, f64, 9.0);                                    // crab shot turn start frame
TITLE_DATA(0x207420, char[], "shake");                             // quake effect property
TITLE_DATA(0x207710, f64, 20.0);                                   // opponent turn end frame
TITLE_DATA(0x207718, f64, 10.0);                                   // opponent turn start frame
TITLE_DATA(0xC5450, u32[5], {0xC5034, 0xC50AA, 0xC53A5, 0xC5421, 0xC525A});  // standing attacker
TITLE_DATA(0x207998, char[], "shot time");                         // shot time property
TITLE_DATA(0x2123A8, f32[4], {60, 40, 20, 0});                     // encounter health steps, from stage 1 on
