// What src/title/collision reads.
#include "title/title_data.h"

TITLE_DATA(0x31CE34, f32[3][3], {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}});  // box axes
TITLE_DATA(0xD9418, u32[5],
           {0xD92E0, 0xD9330, 0xD92E0, 0xD93E0, 0xD93E0});  // what is collidable: with a shape, with a body, passable
