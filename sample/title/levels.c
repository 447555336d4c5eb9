// What src/title/levels reads.
#include "title/title_data.h"

TITLE_DATA(0x200AB0, char[], "r12l");                  // hub room 12 12 name
TITLE_DATA(0x200ABC, char[], "r12m");                  // hub room 12 13 name
TITLE_DATA(0x200B74, char[], "r7a");                   // hub room 7 1 name
TITLE_DATA(0x200B90, char[], "r6a");                   // hub room 6 1 name
TITLE_DATA(0x200BAC, char[], "r5a");                   // hub room 5 1 name
TITLE_DATA(0x200BF0, char[], "r2a");                   // hub room 2 1 name
TITLE_DATA(0x200C18, char[], "r3a");                   // hub room 3 1 name
TITLE_DATA(0x200C28, char[], "r3b");                   // hub room 3 2 name
TITLE_DATA(0x200C8C, char[], "r9d");                   // hub room 9 4 name
TITLE_DATA(0x200C9C, char[], "r9e");                   // hub room 9 5 name
TITLE_DATA(0x200CB4, char[], "r9f");                   // hub room 9 6 name
TITLE_DATA(0x200CD4, char[], "r9h");                   // hub room 9 8 name
TITLE_DATA(0x200CF4, char[], "r9k");                   // hub room 9 11 name
TITLE_DATA(0x200D04, char[], "r9l");                   // hub room 9 12 name
TITLE_DATA(0x200D14, char[], "r9i");                   // hub room 9 9 name
TITLE_DATA(0x200D28, char[], "r9j");                   // hub room 9 10 name
TITLE_DATA(0x200D3C, char[], "r9b");                   // hub room 9 2 name
TITLE_DATA(0x200D4C, char[], "r9c");                   // hub room 9 3 name
TITLE_DATA(0x200D60, char[], "r11a");                  // hub room 11 1 name
TITLE_DATA(0x200D88, char[], "r11b");                  // hub room 11 2 name
TITLE_DATA(0x200E18, char[], "r5b");                   // hub room 5 2 name
TITLE_DATA(0x200E90, char[], "r8f");                   // hub room 8 6 name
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
TITLE_DATA(0x20D608, char[], "r8g");                   // hub room 8 7 name
TITLE_DATA(0x20D63C, char[], "r8e");                   // hub room 8 5 name
TITLE_DATA(0x20D64C, char[], "r8d");                   // hub room 8 4 name
TITLE_DATA(0x20D65C, char[], "r8c");                   // hub room 8 3 name
TITLE_DATA(0x20D66C, char[], "r11d");                  // hub room 11 4 name
TITLE_DATA(0x20D690, char[], "r10a");                  // hub room 10 1 name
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
