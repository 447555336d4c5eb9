// What src/title/minigames reads.
#include "title/title_data.h"

TITLE_DATA(0x6255C, u32[8],
           {0x62324, 0x6232A, 0x62330, 0x62336, 0x6233D, 0x62344, 0x6234B, 0x62351});  // steps of the board's cursor
// first board part suffix; the others lie behind it
TITLE_DATA(0x205210, char[], "gate start");           // gate start name
TITLE_DATA(0x2123B8, u8[64], {0, 1, 2, 3, 4, 5, 6, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0,
                              0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0,
                              0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 7, 0, 9, 8, 0, 0});  // board start layout
TITLE_DATA(0x212460, f32[7], {0, 10, 20, 30, 40, 50, 60});                                   // checkpoint parameters
TITLE_DATA(0x21248C, f32, 0.01);  // yaw push
TITLE_DATA(0x214CF0, f32, 0.2);                                                              // flight repeat blend
TITLE_DATA(0x21AD2C, const char* [10], {
    "score0.tga", "score1.tga", "score2.tga", "score3.tga", "score4.tga", "score5.tga", "score6.tga", "score7.tga",
        "score8.tga", "score9.tga"
});  // score digit names
TITLE_DATA(0x21AD54, const char* [11], {
    "gauge0.tga", "gauge1.tga", "gauge2.tga", "gauge3.tga", "gauge4.tga", "gauge5.tga", "gauge6.tga", "gauge7.tga",
        "gauge8.tga", "gauge9.tga", "gauge10.tga"
});  // score gauge names
