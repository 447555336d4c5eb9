// What src/title/collision reads.
#include "title/title_data.h"

TITLE_DATA(0x31CE34, f32[3][3], {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}});  // box axes
