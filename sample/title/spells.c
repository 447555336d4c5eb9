// What src/title/spells reads.
#include "title/title_data.h"

// The branch of code that starts a spell, by spell from 1 on: spells 1, 2, 5, 8, 10 and 12 have their own.
enum { NO_SPELL = 0xC28A0 };
TITLE_DATA(0xC28A8, u32[12],
           {0xC2758, 0xC27E2, NO_SPELL, NO_SPELL, 0xC27F7, NO_SPELL, NO_SPELL, 0xC2829, NO_SPELL, 0xC283E, NO_SPELL,
            0xC2853});
// Which three models release a spell, also by spell from 1 on
TITLE_DATA(0xC3558, u8[10], {0, 1, 4, 4, 2, 4, 4, 2, 4, 3});
// Releasing a charged spell: when its sound begins, which of four sounds it has, and whether it flies
TITLE_DATA(0xC36B4, u32[3], {0xC35ED, 0xC35F2, 0xC35FA});
TITLE_DATA(0xC36C0, u8[12], {[1] = 2});
TITLE_DATA(0xC3AC0, u32[5], {0xC3710, 0xC3718, 0xC3720, 0xC3728, 0xC3730});
TITLE_DATA(0xC3AD4, u8[12], {0, 4, 4, 4, 1, 4, 4, 2, 4, 3, 4, 4});
TITLE_DATA(0xC3AE0, u32[2], {0xC3800, 0xC3810});
TITLE_DATA(0xC3AE8, u8[12], {[1] = 1});

// Seconds, by spell from 0 on: until it is lit, until it is charged, and until it has faded; and the frame of the
// release at which it leaves
typedef struct {
    u32 unknown_0;
    f32 launch, full_charge;
    u32 unknown_12[2];
    f32 charge, charged_launch, end;
    u32 launch_frame, unknown_36;
} Timing;
TITLE_DATA(0x2180F4, Timing[13],
           {[0 ... 12] = {
                .launch = 0.4, .full_charge = 1.5, .charge = 1.5, .charged_launch = 0.3, .end = 0.5, .launch_frame = 9}});

TITLE_DATA(0x1FAEF0, char[], "tall shooter 2");                 // tall shooter 2 name
TITLE_DATA(0x1FAF08, char[], "tall shooter 1");                 // tall shooter 1 name
TITLE_DATA(0x21ADC0, f32[3], {0, 1, 0});                        // effect up
TITLE_DATA(0x21AE9C, const char* [2], { " hit 1", " hit 2" });  // aimed companion suffixes
