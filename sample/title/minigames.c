// What src/title/minigames reads.
#include "title/title_data.h"

TITLE_DATA(0x6255C, u32[8],
           {0x62324, 0x6232A, 0x62330, 0x62336, 0x6233D, 0x62344, 0x6234B, 0x62351});  // steps of the board's cursor
TITLE_DATA(0x1FAF54, char[], "marker.tga");           // score marker name
TITLE_DATA(0x1FAF64, char[], "lower bar.tga");        // score lower bar name
TITLE_DATA(0x1FAFB4, char[], "centre.tga");           // score centre name
TITLE_DATA(0x1FAFC4, char[], "upper bar.tga");        // score upper bar name
TITLE_DATA(0x203D50, f32, 1000.0);                    // path search step
TITLE_DATA(0x2047E4, char[], "BOARD_SQUARE_%d");      // square text key format
TITLE_DATA(0x2047F8, char[], "BOARD_PIECE_TEXT_3");   // piece kind 3 text key
TITLE_DATA(0x20480C, char[], "voice 3");              // piece kind 3 voice suffix
TITLE_DATA(0x204818, char[], "board piece kind 3");   // piece kind 3 name
TITLE_DATA(0x20482C, char[], "BOARD_PIECE_TEXT_2");   // piece kind 2 text key
TITLE_DATA(0x204840, char[], "voice 2");              // piece kind 2 voice suffix
TITLE_DATA(0x20484C, char[], "board piece kind 2");   // piece kind 2 name
TITLE_DATA(0x204860, char[], "BOARD_PIECE_TEXT_1");   // piece kind 1 text key
TITLE_DATA(0x204874, char[], "voice 1");              // piece kind 1 voice suffix
TITLE_DATA(0x204880, char[], "board piece kind 1");   // piece kind 1 name
TITLE_DATA(0x204894, char[], " v");                   // square voice ending
// first board part suffix; the others lie behind it
TITLE_DATA(0x204950, char[], "piece 1\0piece 2\0piece 3\0piece 4\0piece 5\0piece 6\0piece 7\0piece 8\0piece 9");
TITLE_DATA(0x204A20, char[], "camera");               // last board part suffix
TITLE_DATA(0x204A28, char[], "burst");                // piece hit effect suffix
TITLE_DATA(0x204A30, char[], "crash");                // piece hit sound suffix
TITLE_DATA(0x204A3C, char[], "refused");              // move refused sound suffix
TITLE_DATA(0x204A54, char[], "board light");          // board marker class
TITLE_DATA(0x204A60, char[], "marker");               // board marker name
TITLE_DATA(0x204A68, char[], "board");                // board room name
TITLE_DATA(0x204FB0, char[], "hoop part 3");          // hoop frame 3 name
TITLE_DATA(0x204FC0, char[], "hoop part 2");          // hoop frame 2 name
TITLE_DATA(0x204FD0, char[], "hoop part 1");          // hoop frame 1 name
TITLE_DATA(0x204FE0, char[], "phase");                // wobble phase property
TITLE_DATA(0x204FE8, char[], "wobble");               // wobble rate property
TITLE_DATA(0x204FFC, char[], "%s%d");                 // hoop name format
TITLE_DATA(0x205004, f32, 500.0);                     // course 4 lead
TITLE_DATA(0x20500C, f32, 5.0);                       // least bank speed
TITLE_DATA(0x205014, f32, 0.5);                       // bank speed factor
TITLE_DATA(0x205024, f32, 0.0);                       // circuit centre x
TITLE_DATA(0x205028, f32, 0.0);                       // circuit centre z
TITLE_DATA(0x20502C, char[], "flight border");        // circuit path name
TITLE_DATA(0x205044, f32, 0.01);                      // path offset gain
TITLE_DATA(0x205050, char[], "flight_idle_%d");       // flight animation format
TITLE_DATA(0x205068, f32, 5.0);                       // bounce rise
TITLE_DATA(0x205074, f32, -0.1);                      // bounce heading
TITLE_DATA(0x20509C, f32, 1.5);                       // flight start factor
TITLE_DATA(0x2050A0, f32, -0.7853982);                // start lowest pitch
TITLE_DATA(0x2050A8, char[], "flight sound 6");       // flight sound 6 suffix
TITLE_DATA(0x2050BC, char[], "flight sound 5");       // flight sound 5 suffix
TITLE_DATA(0x2050CC, char[], "flight sound 4");       // flight sound 4 suffix
TITLE_DATA(0x2050DC, char[], "flight sound 3");       // flight sound 3 suffix
TITLE_DATA(0x2050F0, char[], "flight sound 2");       // flight sound 2 suffix
TITLE_DATA(0x205104, char[], "bounce");               // flight sound 1 suffix
TITLE_DATA(0x205110, f32, 1.0);                       // fast start value
TITLE_DATA(0x205114, f32, -0.5);                      // fast lowest pitch
TITLE_DATA(0x205118, f32, 0.5);                       // fast highest pitch
TITLE_DATA(0x20511C, char[], "tr");                   // trail effect suffix
TITLE_DATA(0x205128, char[], "gate trail");           // gate guide effect suffix
TITLE_DATA(0x205134, char[], "guide 2");              // gate guide name
TITLE_DATA(0x20513C, char[], "hoop a");               // course 1 hoop prefix
TITLE_DATA(0x205148, char[], "trick");                // guide trick model name
TITLE_DATA(0x205150, char[], "guide_fly");            // guide fly model name
TITLE_DATA(0x205160, char[], "characters\\g1\\");     // course 1 model folder
TITLE_DATA(0x205174, f32, 10.0);                      // course 1 guide speed
TITLE_DATA(0x205178, char[], "guide path 1");         // course 1 path name
TITLE_DATA(0x205188, char[], "guide 1");              // course 1 guide name
TITLE_DATA(0x205198, char[], "chased4");              // chased fourth model name
TITLE_DATA(0x2051A4, char[], "chased3");              // chased slow model name
TITLE_DATA(0x2051B0, char[], "chased2");              // chased trick model name
TITLE_DATA(0x2051BC, char[], "chased1");              // chased fly model name
TITLE_DATA(0x2051C8, char[], "characters\\g4\\");     // course 4 model folder
TITLE_DATA(0x2051DC, char[], "chase path 1");         // course 4 path name
TITLE_DATA(0x2051F0, char[], "chase path 2");         // course 4 second path name
TITLE_DATA(0x205204, char[], "guide 4");              // course 4 guide name
TITLE_DATA(0x205210, char[], "gate start");           // gate start name
TITLE_DATA(0x205220, char[], "characters\\rider\\");  // companion model folder
TITLE_DATA(0x205238, char[], "flight rider");         // second flyer name
TITLE_DATA(0x205248, char[], "hoop b");               // course 2 hoop prefix
TITLE_DATA(0x205254, char[], "characters\\gate3\\");  // gate model folder 3
TITLE_DATA(0x205270, char[], "characters\\gate2\\");  // gate model folder 2
TITLE_DATA(0x20528C, char[], "characters\\gate1\\");  // gate model folder 1
TITLE_DATA(0x2052A8, char[], "gate d%d");             // gate name format 4
TITLE_DATA(0x2052B4, char[], "gate c%d");             // gate name format 3
TITLE_DATA(0x2052C0, char[], "gate b%d");             // gate name format 2
TITLE_DATA(0x2052D0, char[], "gate a%d");             // gate name format 1
TITLE_DATA(0x2052E4, char[], "characters\\g2\\");     // course 2 model folder
TITLE_DATA(0x205300, char[], "gate prop");            // course 2 prop name
TITLE_DATA(0x20530C, char[], "gate path 4");          // gate path 4 name
TITLE_DATA(0x205324, char[], "gate path 3");          // gate path 3 name
TITLE_DATA(0x20533C, char[], "gate path 2");          // gate path 2 name
TITLE_DATA(0x205354, char[], "gate path 1");          // gate path 1 name
TITLE_DATA(0x205374, f32, 600.0);                     // start guide speed
TITLE_DATA(0x205378, char[], "hoops");                // swarm hoop prefix
TITLE_DATA(0x205380, char[], "characters\\swarm\\");  // swarm model folder
TITLE_DATA(0x205398, char[], "swarm %d");             // swarm name format
TITLE_DATA(0x2053A4, char[], "characters\\g3\\");     // course 3 model folder
TITLE_DATA(0x2053BC, char[], "fx");                   // swarm effect suffix
TITLE_DATA(0x2053C0, char[], "hero track");           // hero track name
TITLE_DATA(0x2053D0, f32, 0.1);                       // flight panel time base
TITLE_DATA(0x2053D8, f32, 30000.0);                   // first hoop spacing
TITLE_DATA(0x2053DC, char[], "first path");           // first hoop path name
TITLE_DATA(0x2053EC, f32, 45000.0);                   // second hoop spacing
TITLE_DATA(0x2053F0, char[], "second path");          // second hoop path name
TITLE_DATA(0x205400, char[], "hoop");                 // hoop name prefix
TITLE_DATA(0x205438, f32, 0.001);                     // course clock scale
TITLE_DATA(0x20543C, f32, 1.0);                       // course 1 speed factor
TITLE_DATA(0x205440, f32, 100.0);                     // icon lead scale
TITLE_DATA(0x205448, char[], "restart %c");           // checkpoint name format
TITLE_DATA(0x205458, f32, 1000.0);                    // swarm hurry distance
TITLE_DATA(0x20545C, f32, 60.0);                      // swarm latch distance
TITLE_DATA(0x205460, f32, 50.0);                      // swarm close margin
TITLE_DATA(0x205478, f32, 0.05);                      // pitch lower pull
TITLE_DATA(0x20547C, f32, 0.05);                      // pitch upper pull
TITLE_DATA(0x205490, f32, -0.001);                    // pitch pull
TITLE_DATA(0x209ED4, char[], "score gate.tga");       // score gate name
TITLE_DATA(0x209EE8, char[], "score icon.tga");       // score icon name
TITLE_DATA(0x209EF8, char[], "right icon.tga");       // score right icon name
TITLE_DATA(0x209F10, char[], "left icon.tga");        // score left icon name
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
