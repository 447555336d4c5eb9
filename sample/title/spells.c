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

TITLE_DATA(0x1FADDC, char[], "answering prop 3");               // answering prop 3 name
TITLE_DATA(0x1FAE1C, char[], "answering prop 2");               // answering prop 2 name
TITLE_DATA(0x1FAE3C, char[], "answering prop 1");               // answering prop 1 name
TITLE_DATA(0x1FAEF0, char[], "tall shooter 2");                 // tall shooter 2 name
TITLE_DATA(0x1FAF08, char[], "tall shooter 1");                 // tall shooter 1 name
TITLE_DATA(0x205F04, char[], "spell 12");                       // spell 12 effect suffix
TITLE_DATA(0x2077B8, char[], "spell effect 6");                 // spell effect 6 name
TITLE_DATA(0x2077CC, char[], "spell effect 5");                 // spell effect 5 name
TITLE_DATA(0x2077E0, char[], "spell effect 4");                 // spell effect 4 name
TITLE_DATA(0x2077F4, char[], "linked effect");                  // linked spell effect name
TITLE_DATA(0x207808, char[], "spell effect 3");                 // spell effect 3 name
TITLE_DATA(0x20781C, char[], "spell effect 2");                 // spell effect 2 name
TITLE_DATA(0x207834, char[], "spell effect 1");                 // spell effect 1 name
TITLE_DATA(0x207848, char[], "first spell");                    // first spell gate property
TITLE_DATA(0x2078C8, char[], "blocked effect");                 // blocked cast effect name
TITLE_DATA(0x2078DC, char[], "release 4");                      // release sound 4 suffix
TITLE_DATA(0x2078EC, char[], "release 3");                      // release sound 3 suffix
TITLE_DATA(0x207900, char[], "release 1");                      // release sound 1 suffix
TITLE_DATA(0x209FD0, f32, 0.6);                                 // unlock burst green
TITLE_DATA(0x209FD8, char[], "unlock 4");                       // unlock spell effect 4 name
TITLE_DATA(0x209FEC, char[], "unlock 3");                       // unlock spell effect 3 name
TITLE_DATA(0x20A000, char[], "unlock 2");                       // unlock spell effect 2 name
TITLE_DATA(0x20A014, char[], "unlock 1");                       // unlock spell effect 1 name
TITLE_DATA(0x20A034, char[], "crate");                          // low target type
TITLE_DATA(0x20A03C, char[], "hand");                           // aim node name
TITLE_DATA(0x20A04C, char[], "beam");                           // beam effect name
TITLE_DATA(0x20A060, char[], "hero hand");                      // hero aim node name
TITLE_DATA(0x20A790, char[], "near effect 2");                  // second meter effect name
TITLE_DATA(0x20A7A8, char[], "near effect 1");                  // first meter effect name
TITLE_DATA(0x20A7BC, char[], "cut");                            // spell 5 effect name
TITLE_DATA(0x20A918, f32, 25000000.0);                          // bolt range squared
TITLE_DATA(0x20A91C, f32, -500.0);                              // bolt floor height
TITLE_DATA(0x20A920, char[], "r9");                             // bolt floor room name
TITLE_DATA(0x20A924, char[], "burst");                          // burst panel name
TITLE_DATA(0x20A92C, char[], "burst.tga");                      // burst texture name
TITLE_DATA(0x20A940, char[], "burst");                          // bolt burst particle name
TITLE_DATA(0x20A950, char[], "knock 4");                        // knock back effect 4 name
TITLE_DATA(0x20A95C, char[], "knock 3");                        // knock back effect 3 name
TITLE_DATA(0x20A968, char[], "knock 2");                        // knock back effect 2 name
TITLE_DATA(0x20A974, char[], "knock 1");                        // knock back effect 1 name
TITLE_DATA(0x20ABD4, char[], "lob b1");                         // aimed second effect 1 name
TITLE_DATA(0x20ABE0, char[], "lob a1");                         // aimed effect 1 name
TITLE_DATA(0x20ABEC, char[], "lob b2");                         // aimed second effect 2 name
TITLE_DATA(0x20ABF8, char[], "lob a2");                         // aimed effect 2 name
TITLE_DATA(0x20AC04, char[], "lob b3");                         // aimed second effect 3 name
TITLE_DATA(0x20AC10, char[], "lob a3");                         // aimed effect 3 name
TITLE_DATA(0x20AC1C, char[], "fire 4");                         // fire effect 4 name
TITLE_DATA(0x20AC30, char[], "fire 3");                         // fire effect 3 name
TITLE_DATA(0x20AC44, char[], "fire 2");                         // fire effect 2 name
TITLE_DATA(0x20AC58, char[], "fire 1");                         // fire effect 1 name
TITLE_DATA(0x20BF4C, char[], "projectile 1");                   // first projectile name
TITLE_DATA(0x20BF60, char[], "projectile 2");                   // second projectile name
TITLE_DATA(0x20BF74, char[], "projectile 3");                   // third projectile name
TITLE_DATA(0x20C86C, char[], "ring");                           // fifth prepared effect class
TITLE_DATA(0x20C87C, char[], "fourth");                         // fourth prepared effect name
TITLE_DATA(0x20C884, char[], "third");                          // third prepared effect name
TITLE_DATA(0x20C88C, char[], "second");                         // second prepared effect name
TITLE_DATA(0x20C894, char[], "spark");                          // prepared effect class
TITLE_DATA(0x20C8A4, char[], "first");                          // first prepared effect name
TITLE_DATA(0x20C8AC, char[], "effects.");                       // placed effect prefix
TITLE_DATA(0x20C8B8, char[], "lent effect 6");                  // found effect 6 name
TITLE_DATA(0x20C8CC, char[], "lent effect 5");                  // found effect 5 name
TITLE_DATA(0x20C8E0, char[], "lent effect 2");                  // found effect 2 name
TITLE_DATA(0x20C8F4, char[], "lent effect 3");                  // found effect 3 name
TITLE_DATA(0x20C908, char[], "lent effect 4");                  // found effect 4 name
TITLE_DATA(0x20C91C, char[], "lent effect 1");                  // found effect 1 name
TITLE_DATA(0x21ADC0, f32[3], {0, 1, 0});                        // effect up
TITLE_DATA(0x21AE9C, const char* [2], { " hit 1", " hit 2" });  // aimed companion suffixes
