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
TITLE_DATA(0x20A378, f64, 600.5);                                                      // room effect last begin tick
TITLE_DATA(0x20A380, f64, 500.5);                                                      // room effect second begin tick
TITLE_DATA(0x218888, const char* [44], { [6] = "ride", [18] = "finale", [36] = "parting" });  // cutscene names
TITLE_DATA(0x218938, u32, 44);                                                                // cutscene count
TITLE_DATA(0x21AD04, u16[7], {30, 90, 150, 210, 270, 330, 390});                              // subtitle ticks
TITLE_DATA(0x21AD14, u16[7], {40, 100, 160, 220, 280, 340, 400});  // subtitle ticks language 5
TITLE_DATA(0x21B0F0, u8[4], {11, 12, 13, 14});                     // first swinging list
TITLE_DATA(0x21B0F4, u8[7], {21, 22, 23, 24, 25, 26, 27});         // second swinging list
