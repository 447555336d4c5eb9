// What src/title/effects/screen reads.
#include "title/title_data.h"

TITLE_DATA(0x1FB558, f32, 480.0);                                        // screen height
TITLE_DATA(0x21AED0, f32[3][3], {{0, 0, 0}, {0, 0, 100}, {100, 0, 0}});  // second mirror points
