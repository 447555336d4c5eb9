// What src/title/drawing reads.
#include "title/title_data.h"

// Supplies the fixed values that drawing reads, each placed at the address in its first argument.
// The early tables hold code addresses that a small number selects: a colour, an alpha, a blend, a
// comparison or a filter. State tables, screen scales, picture extensions and the sines of turned
// sprites follow. Position carries the meaning throughout, and many tables end exactly where the
// next begins, so neither order nor length can change alone. Here, entries 18 to 24 share one
// branch.
TITLE_DATA(0x15DFD8, u32[25],
           {0x15ceb6, 0x15cf5b, 0x15cfec, 0x15d072, 0x15d15c, 0x15d2a8, 0x15d429, 0x15d547, 0x15d5ba,
            0x15d62d, 0x15d66a, 0x15d6ba, 0x15d71a, 0x15d74a, 0x15d7cd, 0x15d8bf, 0x15d966, 0x15ccd4,
            0x15da39, 0x15da39, 0x15da39, 0x15da39, 0x15da39, 0x15da39, 0x15da39});  // colour presets
TITLE_DATA(0x15E03C, u32[14],
           {0x15da53, 0x15dad7, 0x15dadb, 0x15daf3, 0x15db1e, 0x15db49, 0x15db97, 0x15dbdc, 0x15dc02, 0x15dc63,
            0x15dc8e, 0x15dcb6, 0x15dd01, 0x15dd2b});  // alpha presets
// Runs in step with the 25 colour presets and picks one of the 14 alpha branches, so values must
// stay within 0 to 13. Preset 8 holds 12, which leads to 0x15dd01; presets 18 to 24 all hold 13,
// the last branch.
TITLE_DATA(0x15E074, u8[25], {1, 2, 3, 4, 5, 6,  7,  8,  12, 9,  10, 11, 5,
                              4, 8, 2, 2, 0, 13, 13, 13, 13, 13, 13, 13});  // alpha preset indices
// The branches lie 12 bytes apart, but not in index order: entry 7 is 0x15ddac, above entries 8
// and 9. The address therefore can't be worked out from the index.
TITLE_DATA(0x15E090, u32[12],
           {0x15dd40, 0x15dd4c, 0x15dd58, 0x15dd64, 0x15dd70, 0x15dd7c, 0x15dd88, 0x15ddac, 0x15dd94, 0x15dda0,
            0x15ddb8, 0x15ddc4});  // source blends
// Unlike the source blends, these run in index order, entry i being 0x15dde0 + 12 * i; entry 11 is
// 0x15de64.
TITLE_DATA(0x15E0C0, u32[12],
           {0x15dde0, 0x15ddec, 0x15ddf8, 0x15de04, 0x15de10, 0x15de1c, 0x15de28, 0x15de34, 0x15de40, 0x15de4c,
            0x15de58, 0x15de64});  // destination blends
TITLE_DATA(0x15E0F0, u32[7],
           {0x15dea4, 0x15de8c, 0x15deb0, 0x15de80, 0x15de98, 0x15debc, 0x15dec8});          // depth comparisons
TITLE_DATA(0x15E18C, u32[6], {0x15e120, 0x15e15c, 0x15e12c, 0x15e144, 0x15e138, 0x15e150});  // minify filters
// Only filter 0 has a branch of its own; 1 to 5 share the other, though the minify table tells all
// six apart.
TITLE_DATA(0x15E1A4, u32[6], {0x15e170, 0x15e17c, 0x15e17c, 0x15e17c, 0x15e17c, 0x15e17c});  // magnify filters
TITLE_DATA(0x1FB1D8, u32[10],
           {0x800, 0x800, 0x800, 0x800, 0x800, 0x800, 0x800, 0x800, 0x800, 0x400});  // stage state change bits
// The first 10 states set 0x2000 and the remaining 34 set 0x4000, so a state's position decides
// which bit it raises.
TITLE_DATA(0x1FB200, u32[44],
           {0x2000, 0x2000, 0x2000, 0x2000, 0x2000, 0x2000, 0x2000, 0x2000, 0x2000, 0x2000, 0x4000, 0x4000,
            0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000,
            0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000,
            0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000, 0x4000});  // render state change bits
// Only states 57 to 75 have a method; the zeros around them keep the index equal to the state
// number.
TITLE_DATA(0x1FB2B0, u32[92],
           {0,       0,       0,       0,       0,       0,       0,       0,       0,       0,       0,       0,
            0,       0,       0,       0,       0,       0,       0,       0,       0,       0,       0,       0,
            0,       0,       0,       0,       0,       0,       0,       0,       0,       0,       0,       0,
            0,       0,       0,       0,       0,       0,       0,       0,       0,       0,       0,       0,
            0,       0,       0,       0,       0,       0,       0,       0,       0,       0x40354, 0x4033C, 0x40304,
            0x40300, 0x40340, 0x40344, 0x40348, 0x4035C, 0x40310, 0x4037C, 0x40358, 0x40374, 0x40378, 0x40364, 0x40368,
            0x4036C, 0x40360, 0x40350, 0x4034C, 0,       0,       0,       0,       0,       0,       0,       0,
            0,       0,       0,       0,       0,       0,       0,       0});  // render state methods
TITLE_DATA(0x20AD18, f32, 1.5707964);                                            // quarter turn
TITLE_DATA(0x20F1C8, f32, 0.004);                                                // picture offset y step
TITLE_DATA(0x20F1CC, f32, 0.96);                                                 // viewport height scale
// This is 1 / 480.
TITLE_DATA(0x20F1D0, f32, 0.0020833334);                                         // screen height inverse
TITLE_DATA(0x20F1D4, f32, 207.0);                                                // disc error top
// Pi / 180, which turns degrees into radians: 90 gives 1.5707964, the quarter turn above.
TITLE_DATA(0x20F1DC, f32, 0.017453293);                                          // cone angle scale
// This is -1 / 240: a height of 480 becomes -2, the full span from 1 down to -1, and the sign
// turns y upwards. The x scale below is 1 / 320, so 640 becomes 2.
TITLE_DATA(0x20F45C, f32, -0.004166667);                                         // screen y scale
TITLE_DATA(0x20F460, f32, 0.003125);                                             // screen x scale
// The extensions carry no dot. "tga" also begins "tgac", so only a comparison that includes the
// closing zero tells the two apart.
TITLE_DATA(0x20FE8C, char[], "pic");                                             // image extension
TITLE_DATA(0x20FE90, char[], "tga");                                             // tga extension
TITLE_DATA(0x20FE94, char[], "bmp");                                             // bmp extension
TITLE_DATA(0x20FE98, char[], "tgac");                                            // compiled texture extension
// The first nine values step by 56 and the last nine are all 56, so each strip starts where the
// one before ends, and together they reach 448 + 56 = 504.
TITLE_DATA(0x21C63C, f32[18],
           {0.0, 56.0, 112.0, 168.0, 224.0, 280.0, 336.0, 392.0, 448.0, 56.0, 56.0, 56.0, 56.0, 56.0, 56.0, 56.0, 56.0,
            56.0});                     // disc error strips
TITLE_DATA(0x21C684, u32, 0xFFFFFFFF);  // last frame fence
// Entry i holds the sine and cosine of i * 11.25 degrees, so 32 entries make a full circle and
// entry 32 would be entry 0 again. Entry 4 is 45 degrees, entry 8 a quarter turn, and entry i + 16
// is entry i negated.
TITLE_DATA(0x21CCA8, f32[32][2],
           {{0.0, 1.0},
            {0.1950903, 0.9807853},
            {0.3826834, 0.9238795},
            {0.5555702, 0.8314696},
            {0.7071068, 0.7071068},
            {0.8314696, 0.5555702},
            {0.9238795, 0.3826834},
            {0.9807853, 0.1950903},
            {1.0, 0.0},
            {0.9807853, -0.1950903},
            {0.9238795, -0.3826834},
            {0.8314696, -0.5555702},
            {0.7071068, -0.7071068},
            {0.5555702, -0.8314696},
            {0.3826834, -0.9238795},
            {0.1950903, -0.9807853},
            {0.0, -1.0},
            {-0.1950903, -0.9807853},
            {-0.3826834, -0.9238795},
            {-0.5555702, -0.8314696},
            {-0.7071068, -0.7071068},
            {-0.8314696, -0.5555702},
            {-0.9238795, -0.3826834},
            {-0.9807853, -0.1950903},
            {-1.0, 0.0},
            {-0.9807853, 0.1950903},
            {-0.9238795, 0.3826834},
            {-0.8314696, 0.5555702},
            {-0.7071068, 0.7071068},
            {-0.5555702, 0.8314696},
            {-0.3826834, 0.9238795},
            {-0.1950903, 0.9807853}});                                                       // sprite turns
TITLE_DATA(0x21CDA8, u32[8], {0, 0x10000, 0x20000, 0x20000, 0x30000, 0x30000, 0x10000, 0});  // texcoord sources
// Stage i uses transform i + 2, so stage 0 takes 2 and stage 3 takes 5.
TITLE_DATA(0x21CDC8, u32[4], {2, 3, 4, 5});                                                  // stage transforms
// A gamma of 1 leaves colour levels as they are.
TITLE_DATA(0x31CF84, f32, 1.0f);                                                             // tga gamma
